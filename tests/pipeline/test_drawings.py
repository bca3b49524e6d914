"""Pictures that must fit what the game lays beside them, drawn as it shows them."""
import unittest

import numpy

from pipeline import svg
from pipeline.project import Project


def drawn(name):
    return svg.render_file(Project().sources / "pictures" / f"{name}.svg")


class Drawings(unittest.TestCase):
    def test_the_clouds_before_the_queens_wall_run_on_beside_and_below_it(self):
        wall, body = (drawn(f"game_map_100/map100_{name}") for name in ("battlefield_height", "building_body"))
        smaller = 2 / (2 * 1934 / 940)  # the wall is doubled, the body twice as wide as the map
        cloudy = range(270, wall.height - 2, 4)
        seam = [(x, y) for x in (1, wall.width - 2) for y in cloudy]
        seam += [(x, wall.height - 2) for x in range(1, wall.width, 20)]
        for x, y in seam:
            below = body.getpixel((round(470 + (x - wall.width / 2) * smaller), round(487 + y * smaller)))
            for here, there in zip(wall.getpixel((x, y)), below):
                self.assertAlmostEqual(here, there, delta=6, msg=(x, y))

    def test_icing_creeps_out_from_under_a_title_plate(self):
        for name, lower_edge in (("common/ui_common_title_bg", 155), ("common_big/ui_common_title_bg_long", 157)):
            pixels = numpy.asarray(drawn(name).convert("RGB"))[lower_edge:]
            thickness = (pixels.min(axis=2) > 180).sum(axis=0)
            icing = thickness[thickness > 0]
            self.assertGreater(len(icing), pixels.shape[1] / 2, name)
            self.assertLess(max(icing[0], icing[-1]), 4, name)

    def test_the_strip_across_the_bar_lies_in_the_floor(self):
        darkest, lightest = drawn("game_bar/bar_brick_1").convert("L").getextrema()
        strip = drawn("game_bar/bar_tick_brick").convert("L").getextrema()
        self.assertGreater(strip[0], darkest - 12)
        self.assertLess(strip[1], lightest + 12)
