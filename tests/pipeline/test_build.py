import importlib
import itertools
import plistlib
import random
import struct
import sys
from unittest import mock

import zstandard
from fixture import ProjectTest, drawing
from PIL import Image

from pipeline import AssetError, builder, cache, job, packing, report, texture

RED = drawing(20, 10, '<rect width="20" height="10" fill="#f00"/>')
DOT = drawing(100, 80, '<rect x="30" y="50" width="10" height="10" fill="#00f" opacity="0.5"/>')


class Build(ProjectTest):
    def test_atlas_is_trimmed_premultiplied_and_bordered(self):
        self.write("pictures/home/tile.svg", RED)
        self.write("pictures/home/dot.svg", DOT)
        builder.build(self.project)

        frames = plistlib.loads((self.project.output / "res/plist/home.plist").read_bytes())["frames"]
        data = (self.project.output / "res/plist/home.tex").read_bytes()
        magic, width, height, flags = struct.unpack_from("<4sIII", data)
        self.assertEqual((magic, flags), (b"STEX", 0))
        page = Image.frombytes("RGBA", (width, height), zstandard.decompress(data[16:]))

        x, y, *size = map(int, frames["dot.png"]["rect"].split())
        self.assertEqual((size, frames["dot.png"]["size"], frames["dot.png"]["offset"]), ([12, 12], "100 80", "29 49"))
        self.assertEqual(page.getpixel((x + 1, y + 1)), (0, 0, 128, 128))
        x, y, *size = map(int, frames["tile.png"]["rect"].split())
        self.assertEqual(size, [20, 10])
        self.assertEqual(page.crop((x - 4, y - 4, x + 24, y + 14)).getcolors(), [(28 * 18, (255, 0, 0, 255))])

    def test_only_changes_are_made_and_stale_files_go(self):
        self.write("pictures/home/a.svg", RED)
        loose = self.write("pictures/res/image/b.svg", RED)
        self.write("tables/t.xml", "<root/>")
        self.assertEqual(len(builder.build(self.project)), 3)
        self.assertEqual(builder.build(self.project), [])

        self.write("pictures/home/a.svg", DOT)
        self.write("tables/t.xml", "<root/>")  # touched, but the same
        loose.unlink()
        self.assertEqual(builder.build(self.project), ["atlas home"])
        self.assertEqual(self.outputs(), ["res/plist/home.plist", "res/plist/home.tex", "res/xml/t.xml"])

        (self.project.output / "res/xml/t.xml").unlink()
        self.assertEqual(builder.build(self.project), ["res/xml/t.xml"])

    def test_an_upgraded_package_makes_all_anew(self):
        self.assertRegex(cache.installed_versions().decode(), r"(?s)fonts-mplus\t\d.*lame\t\d.*librsvg2-bin\t\d")
        self.write("pictures/home/a.svg", RED)
        builder.build(self.project)
        with mock.patch.object(cache, "installed_versions", lambda: b"librsvg2-bin 99"):
            self.assertEqual(builder.build(self.project), ["atlas home"])

    def test_the_key_of_code_follows_every_sort_of_import(self):
        step = "from . import whole\nfrom .named import SIZE\ndef make():\n    from .late import helper"
        modules = {"__init__": "", "step": step, "named": "from .deep import SIZE", "deep": "SIZE = 1"}
        for name in [*modules, "whole", "late", "other"]:
            self.write(f"trial/{name}.py", modules.get(name, ""))
        self.enterContext(mock.patch.object(sys, "path", [str(self.project.sources)]))
        self.enterContext(mock.patch.dict(sys.modules))
        importlib.import_module("trial.step")

        for name, counts in [("whole", True), ("named", True), ("deep", True), ("late", True), ("other", False)]:
            before = job.code_key.__wrapped__("trial.step")
            self.write(f"trial/{name}.py", modules.get(name, "") + "\nCHANGED = 1")
            self.assertEqual(job.code_key.__wrapped__("trial.step") != before, counts, name)

    def test_a_broken_source_fails_every_run_and_spares_the_rest(self):
        self.write("pictures/home/torn.svg", RED[:40])
        self.write("tables/t.xml", "<root/>")
        for _ in range(2):
            with self.assertRaisesRegex(AssetError, "torn.svg"):
                builder.build(self.project)
        self.assertEqual(self.outputs(), ["res/xml/t.xml"])

    def test_pictures_never_overlap_and_pages_keep_their_limit(self):
        sides = random.Random(1)
        pictures = {i: Image.new("RGBA", (sides.randint(1, 90), sides.randint(1, 90)), "red") for i in range(60)}
        pictures[60] = Image.new("RGBA", (50, 300), "red")
        pages, placed = packing.pack(pictures, side=256)

        self.assertEqual([page.size for page in pages if max(page.size) > 256], [(58, 308)])
        for a, b in itertools.combinations(placed.values(), 2):
            gaps = [max(a.rect[i] - b.rect[i] - b.rect[i + 2], b.rect[i] - a.rect[i] - a.rect[i + 2]) for i in (0, 1)]
            self.assertTrue(a.page != b.page or max(gaps) >= 8)

    def test_cipher_gives_the_published_answer(self):
        self.assertEqual(struct.unpack("<II", texture.key_stream((0, 0, 0, 0), 8)), (0xDEE9D4D8, 0xF7131ED9))

    def test_report(self):
        self.list("picture a.png home 20x10 -", "picture b.png home 9x9 -", "picture c.png res/x|res/y 100x80 -")
        self.write("pictures/home/a.svg", drawing(20, 12, "<text>no</text>"))
        self.write("pictures/res/x/c.svg", DOT)
        self.write("pictures/common/b.svg", RED)
        result = report.make(self.project)

        self.assertEqual(result.missing, {"home": ["b.png"], "res/y": ["c.png"]})
        self.assertEqual(result.unasked, ["pictures/common/b.svg (b.png)"])
        self.assertEqual(
            result.faults, ["pictures/home/a.svg is 20x12, the list says 20x10", "pictures/home/a.svg uses <text>"]
        )
