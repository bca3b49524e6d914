import dataclasses
import statistics
import unittest
from collections import Counter
from xml.etree import ElementTree

from pipeline import AssetError
from pipeline.project import Project
from pipeline.rooms import drawing, plan, rules, table
from pipeline.rooms.room import Kind, Room, read_roster
from pipeline.steps.rooms import sources

ENEMY_TABLE, *GRIDS = sources(Project())
ROSTER = read_roster(ENEMY_TABLE)
MACARON, GOLD_MACARON, CAKE_TOWER, COOKIE, PUDDING = 40, 41, 51, 60, 12


def line(sign, row, columns):
    return {(row, column): sign for column in columns}


class Rules(unittest.TestCase):
    def faults(self, **changes):
        room = dataclasses.replace(Room(1, enemies={(10, 5): MACARON}), **changes)
        return "; ".join(rules.faults(room, ROSTER))

    def test_each_unfair_room_is_told_why(self):
        nook = {(5, 0): "#", (5, 1): "#", (6, 1): "#", (7, 1): "#", (7, 0): "#"}
        crowd = {cell: "#" for row in (3, 4, 5, 6, 7) for cell in line("#", row, range(7))}
        cases = [
            ("must stay free", dict(obstacles={(1, 4): "^"})),  # beside the start
            ("must stay free", dict(obstacles={(9, 7): "~"})),  # where a drop falls
            ("must stay free", dict(obstacles={(12, 2): "#"})),  # at a door
            ("must stay free", dict(kind=Kind.BOSS, enemies={(10, 6): PUDDING}, obstacles={(3, 9): "#"})),
            ("too crowded", dict(obstacles=crowd)),
            ("too narrow", dict(obstacles=line("~", 5, range(8)))),
            ("(6, 0) cannot be reached", dict(obstacles=nook)),
            ("(6, 0) cannot be reached", dict(obstacles=nook | {(6, 1): "^"})),
            ("at a corner", dict(obstacles={(5, 3): "#", (6, 2): "~"})),
            ("stands in an obstacle", dict(obstacles={(10, 5): "*"})),
            ("too near the start", dict(enemies={(5, 4): MACARON})),
            ("above the screen", dict(kind=Kind.BOSS, enemies={(8, 6): PUDDING})),
            ("more than half", dict(enemies={(10, 5): MACARON, (11, 1): MACARON, (11, 9): MACARON})),
            ("a novice must see", dict(novice=True, enemies={(10, 5): MACARON, (11, 1): MACARON})),
            ("touches another", dict(enemies={(10, 5): MACARON, (11, 6): MACARON})),
            ("needs a side wall", dict(enemies={(10, 5): COOKIE})),
            ("needs a side wall", dict(enemies={(10, 0): COOKIE}, obstacles={(4, 0): "#"})),
            ("needs free floor", dict(kind=Kind.ELITE, enemies={(10, 0): CAKE_TOWER})),
            ("of rank elite", dict(kind=Kind.ELITE)),
            ("of rank normal", dict(enemies={(10, 5): GOLD_MACARON})),
            ("no enemy 9", dict(enemies={(10, 5): 9})),
        ]
        self.assertEqual(self.faults(obstacles=nook | {(6, 1): "*"}), "")
        self.assertEqual(self.faults(enemies={(10, 5): MACARON, (11, 1): MACARON}), "")
        for reason, changes in cases:
            with self.subTest(changes):
                self.assertIn(reason, self.faults(**changes))


class Grids(unittest.TestCase):
    ROOM = Room(7, Kind.ELITE, 2, 3, True, 14, {(4, 1): "#", (5, 9): "~"}, {(10, 3): GOLD_MACARON})

    def test_a_grid_reaches_the_table_with_its_top_row_last(self):
        text = drawing.draw(self.ROOM)
        self.assertEqual(text.splitlines()[4], ". . . a . . . . . . .")
        written = ElementTree.fromstring(table.to_xml(drawing.read_rooms("// note\n" + text), ROSTER))[0].attrib
        expected = dict(guankia="7", row="14", column="11", map_id="2", difficulty_id="3", guankia_type="1")
        self.assertEqual(written, dict(expected, novice_mode="1", obstacles="2,2,5,9_0,2,4,1", enemies="2,41,10,3"))

    def test_slips_of_the_pen_stop_the_build(self):
        text = drawing.draw(self.ROOM)
        cases = [
            ("a heading reads", text.replace("elite", "elit")),
            ("rows of one width", text + " ."),
            ("13 cells wide", text.replace("elite", "boss")),
            ("what a is", text.replace("a=", "b=")),
            ("laid twice", text + "\n\n" + text),
            ("of rank elite", text.replace("=41", "=40")),
        ]
        for reason, faulty in cases:
            with self.subTest(reason), self.assertRaisesRegex(AssetError, reason):
                plan.laid_by_hand([faulty], ROSTER)


class TheGamesRooms(unittest.TestCase):
    @classmethod
    def setUpClass(cls):
        cls.rooms = plan.all_rooms(GRIDS, ROSTER)
        cls.dealt = [cls.rooms[id - 1] for id in plan.DECK_IDS]

    def test_all_are_fair(self):
        self.assertEqual([room.id for room in self.rooms], list(range(1, 901)))
        self.assertEqual([(room.id, fault) for room in self.rooms for fault in rules.faults(room, ROSTER)], [])

    def test_no_two_look_alike(self):
        self.assertEqual(len({room.layout for room in self.dealt}), len(self.dealt))

    def test_the_seed_alone_decides(self):
        self.assertEqual(plan.all_rooms(GRIDS, ROSTER), self.rooms)
        self.assertNotEqual(plan.all_rooms(GRIDS, ROSTER, plan.SEED + 1), self.rooms)

    def test_decks_last_a_chapter_and_grow_harder(self):
        for map in range(1, 8):
            for kind, least in ((Kind.NORMAL, 8), (Kind.ELITE, 3)):
                means = []
                for level in (1, 2, 3):
                    deck = [room for room in self.dealt if (room.kind, room.map, room.difficulty) == (kind, map, level)]
                    totals = [sum(ROSTER[id].hp for id in room.enemies.values()) for room in deck]
                    means.append(statistics.mean(totals))
                    with self.subTest(map=map, kind=kind, level=level):
                        self.assertGreaterEqual(len(deck), least)
                        self.assertGreater(min(totals), 0)
                        self.assertEqual(any(room.novice for room in deck), map <= 3 and level <= 2)
                self.assertEqual(means, sorted(means))

    def test_every_boss_has_a_room_and_jellies_come_in_pairs(self):
        bosses = {enemy.id for enemy in ROSTER.values() if enemy.rank == 3}
        casts = [Counter(id for id in room.enemies.values() if id in bosses) for room in self.rooms[500:550]]
        self.assertEqual({entry for cast in casts for entry in cast.items()}, {(id, 1 + (id == 82)) for id in bosses})
        self.assertEqual(casts[-1], {502: 1})
