"""The unit of work that a step hands to the builder."""
import inspect
import sys
from dataclasses import dataclass
from functools import cache as once
from pathlib import Path
from typing import Callable

from . import cache


@dataclass(frozen=True)
class Job:
    """`make(*arguments)` answers {path in the output: bytes} and reads no file but the `inputs`.

    It runs in another process, and only when its code, its arguments or the content of an input is new.
    """

    name: str  # unique; shown with errors
    make: Callable
    arguments: tuple
    inputs: tuple = ()

    def key(self, sources):
        arguments = repr(self.arguments).replace(str(sources), "")  # so that checkouts share results
        contents = [part for path in self.inputs for part in (path.name, path.read_bytes())]
        return cache.key_of(self.name, code_key(self.make.__module__), arguments, *contents)

    def result(self, key):
        return cache.remembered(key, lambda: self.make(*self.arguments))


@once
def code_key(module_name):
    """A digest of a module and of all modules of the pipeline that it imports as modules."""
    files = set()

    def visit(module):
        if module.__name__.startswith(__package__ + ".") and module.__file__ not in files:
            files.add(module.__file__)
            for _, imported in inspect.getmembers(module, inspect.ismodule):
                visit(imported)

    visit(sys.modules[module_name])
    return cache.key_of(*(Path(file).read_bytes() for file in sorted(files)))
