"""Makes rooms by stacking motifs and posting enemies in mirrored pairs, until one passes the rules."""
import random
from dataclasses import dataclass

from .. import AssetError
from . import drawing, rules
from . import room as model

ATTEMPTS = 2000
ANY_SOLID, ANY_THORN = "X", "x"  # in a motif: the map decides which
FIRST_MOTIF_ROW = 3


@dataclass(frozen=True)
class Motif:
    signs: dict
    rows: int

    @property
    def thorny(self):
        return not set(self.signs.values()).isdisjoint(ANY_THORN + model.THORN + model.MOVING_THORN)


@dataclass(frozen=True)
class Brief:
    """What a room shall be like."""

    rows: range
    motifs: range
    thorny_motifs: int  # at most
    pit_share: float  # of the solid motifs; the others are blocks
    moving_share: float  # of the thorny motifs
    leaders: tuple  # one kind of these is always there ...
    leader_count: int  # ... this many times
    followers: tuple  # up to two kinds of these fill the room
    mystery_chance: float  # of mystery enemies as a further kind
    hp: range  # of all enemies together


def read_motifs(text):
    return [Motif(signs, rows) for _, signs, rows, _ in drawing.paragraphs(text)]


class Generator:
    """Furnishes rooms, no two with the same obstacles. Each room rolls its own dice, so an edit disturbs few others."""

    def __init__(self, seed, motifs, roster, existing_rooms):
        self.seed, self.motifs, self.roster = seed, motifs, roster
        self.used_layouts = {room.layout for room in existing_rooms}

    def furnish(self, room, brief):
        dice = random.Random(f"{self.seed}/{room.id}")
        for _ in range(ATTEMPTS):
            room.rows = dice.choice(brief.rows)
            room.obstacles, room.enemies = {}, {}
            if not self.lay_obstacles(room, brief, dice) or any(rules.layout_faults(room)):
                continue
            if room.layout not in self.used_layouts and self.post_enemies(room, brief, dice):
                self.used_layouts.add(room.layout)
                return room
        raise AssetError(f"room {room.id}: the motifs make no fair room of {brief}")

    def lay_obstacles(self, room, brief, dice):
        motifs = dice.sample(self.motifs, dice.choice(brief.motifs))
        # A free row between two motifs, and under the doors.
        spare_rows = room.rows - FIRST_MOTIF_ROW - sum(motif.rows + 1 for motif in motifs)
        if spare_rows < 0 or sum(motif.thorny for motif in motifs) > brief.thorny_motifs:
            return False
        # One lift from each equal share of the spare rows spreads the motifs over the room.
        lifts = [int((share + dice.random()) * (spare_rows + 1) / len(motifs)) for share in range(len(motifs))]
        bottom = FIRST_MOTIF_ROW
        for motif, lift in zip(motifs, lifts):
            material = {
                ANY_SOLID: model.PIT if dice.random() < brief.pit_share else model.BLOCK,
                ANY_THORN: model.MOVING_THORN if dice.random() < brief.moving_share else model.THORN,
            }
            upside_down, mirrored = dice.random() < 0.5, dice.random() < 0.5
            for (row, column), sign in motif.signs.items():
                cell = (bottom + lift + (motif.rows - 1 - row if upside_down else row), column)
                room.obstacles[room.mirror(cell) if mirrored else cell] = material.get(sign, sign)
            bottom += motif.rows + 1
        return True

    def post_enemies(self, room, brief, dice):
        leader = dice.choice(brief.leaders)
        if not self.post(room, leader, brief.leader_count, dice):
            return False
        kinds = dice.sample(brief.followers, min(2, len(brief.followers)))
        if dice.random() < brief.mystery_chance:
            kinds.insert(0, model.MYSTERY)
        target = dice.choice(brief.hp)
        turn = 0
        while (missing := target - self.hp(room)) > 0:
            id = kinds[turn % len(kinds)]
            if not self.post(room, id, 2 if missing > self.roster[id].hp else 1, dice):
                return False
            turn += 1
        return self.hp(room) < brief.hp.stop

    def post(self, room, id, count, dice):
        """Posts a mirrored pair, or one enemy on the middle line; one that clings to a wall stays there."""
        enemy = self.roster[id]
        on_middle = count == 1 and enemy.name != rules.CLINGS_TO_WALLS
        columns = [room.middle] if on_middle else range(room.middle)
        places = [(row, column) for row in range(room.rows - 1) for column in columns]
        dice.shuffle(places)
        for place in places:
            cells = [place, room.mirror(place)][:count]
            # Asked at every post, so that the leaders, who come first, are always in sight.
            if any(rules.sight_faults(room, [*room.enemies, *cells])):
                continue
            if not any(cell in room.enemies or any(rules.place_faults(room, cell, enemy)) for cell in cells):
                room.enemies.update(dict.fromkeys(cells, id))
                return True
        return False

    def hp(self, room):
        return sum(self.roster[id].hp for id in room.enemies.values())
