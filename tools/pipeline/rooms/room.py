"""A room, and the enemies that can stand in one. A cell is (row, column), counted from the bottom left."""
from dataclasses import dataclass, field
from enum import IntEnum
from xml.etree import ElementTree

BLOCK, THORN, PIT, MOVING_THORN = OBSTACLES = "#^~*"  # in the order of the game's obstacle types
SOLID = BLOCK + PIT
MYSTERY = 1000  # the game draws an enemy of the chapter in its place


class Kind(IntEnum):
    NORMAL = 0
    ELITE = 1
    BOSS = 2
    BAR = 3
    LOBBY = 4
    FINISH = 5


class Rank(IntEnum):
    NORMAL = 1
    ELITE = 2
    BOSS = 3


@dataclass(frozen=True)
class Enemy:
    id: int
    name: str
    rank: Rank
    hp: float


def read_roster(path):
    """{id: Enemy} of the enemy table. A mystery enemy counts as an average normal one."""
    rows = [row.attrib for row in ElementTree.parse(path).getroot()]
    enemies = [Enemy(int(row["monster_id"]), row["name"], Rank(int(row["type"])), float(row["hp"])) for row in rows]
    return {enemy.id: enemy for enemy in enemies} | {MYSTERY: Enemy(MYSTERY, "mystery", Rank.NORMAL, 7)}


@dataclass
class Room:
    id: int
    kind: Kind = Kind.NORMAL
    map: int = 1
    difficulty: int = 1
    novice: bool = False
    rows: int = 13
    obstacles: dict = field(default_factory=dict)  # cell: one of OBSTACLES
    enemies: dict = field(default_factory=dict)  # cell: enemy id

    @property
    def columns(self):
        """The game works the width out by itself, in this way."""
        if self.id == 550:
            return 19
        if self.id == 600:
            return 17
        return 13 if self.kind == Kind.BOSS or 500 <= self.id < 550 else 11

    @property
    def middle(self):
        return self.columns // 2

    @property
    def start(self):
        return (2 if self.id == 550 else 0, self.middle)

    @property
    def layout(self):
        return frozenset(self.obstacles.items())

    def cells(self):
        return [(row, column) for row in range(self.rows) for column in range(self.columns)]

    def holds(self, cell):
        return 0 <= cell[0] < self.rows and 0 <= cell[1] < self.columns

    def mirror(self, cell):
        return (cell[0], self.columns - 1 - cell[1])


def around(cell):
    """The cell and its eight neighbours."""
    return [(cell[0] + up, cell[1] + right) for up in (-1, 0, 1) for right in (-1, 0, 1)]
