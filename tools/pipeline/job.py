"""The unit of work that a step hands to the builder."""
import ast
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
    """A digest of a module and of all files of the pipeline that it imports anything from, however indirectly."""
    files = set()

    def visit(path):
        if path not in files:
            files.add(path)
            for imported in _imports_of(path):
                visit(imported)

    visit(Path(sys.modules[module_name].__file__))
    return cache.key_of(*(path.read_bytes() for path in sorted(files)))


def _imports_of(path):
    """The files behind the relative imports. The text tells them: an imported constant does not know its home."""
    for node in ast.walk(ast.parse(path.read_bytes())):
        if isinstance(node, ast.ImportFrom) and node.level:
            source = path.parents[node.level - 1].joinpath(*(node.module or "").split("."))
            for name in node.names:
                yield _file_of(source / name.name) or _file_of(source)


def _file_of(module):
    return next((path for path in (module / "__init__.py", module.with_suffix(".py")) if path.is_file()), None)
