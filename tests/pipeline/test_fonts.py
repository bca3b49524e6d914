"""Checks the fonts that were built against the real tables."""
import unittest

from fontTools.ttLib import TTFont

from pipeline import scripts
from pipeline.project import Project

# Drawn by code or typed by players, so no table vouches for them.
BEYOND_TABLES = {"cn": "↑ 09%Éñ ğİış Жё ệư かナ 张張", "ja": "↑ 09%A かナ漢", "ko": "↑ 09%A 한국어", "tr": "↑ 09%A ğİış"}


class Fonts(unittest.TestCase):
    def test_every_character_has_a_glyph_in_every_font_that_can_show_it(self):
        project = Project()
        used = scripts.in_tables(project.files("tables", "*.xml"))
        for row in project.wanted_of("font"):
            code = row.name.split("_")[1]
            with self.subTest(row.name), TTFont(project.output / row.home / row.name) as font:
                lacking = {c for c in used[code] | set(BEYOND_TABLES[code]) if ord(c) not in font.getBestCmap()}
                self.assertEqual("".join(sorted(lacking)), "")

    def test_the_licence_lies_beside_the_fonts_with_the_copyright_of_each(self):
        project = Project()
        licence = (project.output / "fonts/OFL.txt").read_text()
        self.assertIn("PERMISSION & CONDITIONS", licence)
        for row in project.wanted_of("font"):
            with self.subTest(row.name), TTFont(project.output / row.home / row.name) as font:
                for holder in font["name"].getDebugName(0).splitlines():
                    self.assertIn(holder, licence)
