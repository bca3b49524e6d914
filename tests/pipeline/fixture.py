import os
import tempfile
import unittest
from pathlib import Path
from unittest import mock

from pipeline import steps
from pipeline.project import Project


def drawing(width, height, body):
    return f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}">{body}</svg>'


class ProjectTest(unittest.TestCase):
    """An empty project with a cache of its own. It has no fonts, which are slow to make."""

    def setUp(self):
        self.folder = Path(self.enterContext(tempfile.TemporaryDirectory()))
        self.enterContext(mock.patch.dict(os.environ, XDG_CACHE_HOME=str(self.folder / "cache")))
        self.addCleanup(steps.STEPS.__setitem__, slice(None), list(steps.STEPS))
        steps.STEPS.remove(steps.fonts)
        self.project = Project(self.folder / "assets", self.folder / "out")
        self.list()

    def write(self, name, text):
        path = self.project.sources / name
        path.parent.mkdir(parents=True, exist_ok=True)
        path.write_text(text, encoding="utf-8")
        return path

    def list(self, *rows):
        lines = [row.replace(" ", "\t", 4) for row in ["kind name home size shows", *rows]]
        self.write("list.tsv", "\n".join(lines))

    def outputs(self):
        files = self.project.output.rglob("[!.]*.*")
        return sorted(path.relative_to(self.project.output).as_posix() for path in files)
