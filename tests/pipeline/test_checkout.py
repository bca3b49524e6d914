import os
import shutil
import subprocess
import tempfile
import unittest
from pathlib import Path

from pipeline.project import CHECKOUT

# Configures without looking at anything, unless a package is missing; a build prints where its caches lie.
CMAKE = """#!/bin/sh
[ "$1" = --build ] && exec echo "$XDG_CACHE_HOME" "$CCACHE_DIR"
mkdir -p build/release
echo "CMAKE_HOME_DIRECTORY:INTERNAL=$PWD" >build/release/CMakeCache.txt
[ ! -e package-is-missing ] || exit 1
echo configured | tee build/release/build.ninja >&2
"""


class Checkout(unittest.TestCase):
    """tools/build in a checkout of its own, with a stand-in for cmake."""

    def setUp(self):
        self.folder = Path(self.enterContext(tempfile.TemporaryDirectory())).resolve()
        self.game = self.folder / "the game"
        (self.game / "tools").mkdir(parents=True)
        for name in ("build", "cache_folder"):
            shutil.copy(CHECKOUT / "tools" / name, self.game / "tools")
        cmake = self.folder / "cmake"
        cmake.write_text(CMAKE)
        cmake.chmod(0o755)

    def build(self, checkout):
        path = f"{self.folder}:{os.environ['PATH']}"
        environment = {"PATH": path, "HOME": str(self.folder), "XDG_CACHE_HOME": str(self.folder / "cache")}
        command = [checkout / "tools" / "build", "release"]
        return subprocess.run(command, env=environment, capture_output=True, text=True, check=True)

    def configures(self, checkout):
        return "configured" in self.build(checkout).stderr

    def test_each_place_is_configured_once(self):
        link, copy, moved = (self.folder / name for name in ("link", "copy", "moved"))
        link.symlink_to(self.game)

        self.assertTrue(self.configures(self.game))
        self.assertFalse(self.configures(self.game))
        self.assertFalse(self.configures(link))
        shutil.copytree(self.game, copy)
        self.assertTrue(self.configures(copy))
        self.assertFalse(self.configures(copy))
        copy.rename(moved)
        self.assertTrue(self.configures(moved))

    def test_a_copy_is_configured_until_that_succeeds(self):
        self.build(self.game)
        copy = shutil.copytree(self.game, self.folder / "copy")
        obstacle = copy / "package-is-missing"
        obstacle.touch()
        with self.assertRaises(subprocess.CalledProcessError):
            self.build(copy)
        obstacle.unlink()
        self.assertTrue(self.configures(copy))

    def test_a_cache_that_cannot_be_written_is_replaced(self):
        usual = self.folder / "cache"
        self.assertEqual(self.build(self.game).stdout, f"{usual} \n")
        for part in ("ccache", "sugarspell/assets"):
            (usual / part).rmdir()
            (usual / part).touch()
            own = self.game / "build" / "cache"
            self.assertEqual(self.build(self.game).stdout, f"{own} {own}/ccache\n", part)
            (usual / part).unlink()
            (usual / part).mkdir()
