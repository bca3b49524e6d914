"""Which room gets which number, and how hard each deck is. The figures to tune are at the top."""
import dataclasses
import itertools
from dataclasses import dataclass

from .. import AssetError
from . import drawing, generator, rules
from . import room as model

SEED = 1
MOTIFS = "motifs.txt"


@dataclass(frozen=True)
class Theme:
    native: int  # leads half of the map's rooms
    native_elite: int
    guests: tuple  # join from difficulty 2
    pit_share: float
    moving_share: float


THEMES = {
    1: Theme(83, 81, (10, 180), 0.3, 0.2),
    2: Theme(90, 91, (50, 190), 0.25, 0.1),
    3: Theme(100, 101, (150, 190), 0.65, 0.5),
    4: Theme(120, 121, (180, 60), 0.45, 0.3),
    5: Theme(130, 131, (60, 50), 0.3, 0.4),
    6: Theme(60, 61, (150, 10), 0.4, 0.8),
    7: Theme(70, 71, (10, 50), 0.35, 0.5),
}
# Any map can come in any chapter, so the fierce kinds enter only as mystery enemies, which follow the chapter.
EVERYWHERE = (20, 40, 110)
ELITES = {1: (11, 21, 41, 111), 2: (11, 21, 41, 51, 61, 111, 181, 191), 3: (21, 31, 41, 51, 71, 151, 171, 181, 191)}

# By difficulty; a point of HP takes a new mage half a second.
ROWS = {1: range(13, 16), 2: range(14, 18), 3: range(15, 20)}
MOTIF_COUNT = {1: range(1, 3), 2: range(2, 4), 3: range(2, 5)}
NORMAL_HP = {1: range(17, 27), 2: range(27, 38), 3: range(38, 51)}
ELITE_HP = {1: range(28, 42), 2: range(42, 56), 3: range(56, 76)}
MYSTERY_CHANCE = {1: 0.6, 2: 0.75, 3: 0.9}

NOVICE_MAPS = (2, 3)  # the first run's rooms of map 1 are laid by hand
NOVICE_COUNT = {model.Kind.NORMAL: 8, model.Kind.ELITE: 3}
NOVICE_HP_SHARE = 0.8
# The ten rooms before the queen, each as (leaders, followers).
GAUNTLET = [
    (170, (70, 110)), (30, (60, 50)), (190, (180, 20)), (150, (170, 40)), (130, (83, 10)),
    (120, (30, 110)), (90, (100, 70)), (180, (10, 170)), (70, (190, 30)), (60, (120, 100)),
]  # fmt: skip
GAUNTLET_HP = range(56, 70)

ROOM_COUNT = 900
DECK_IDS = [*range(1, 500), *range(601, 701), *range(801, 901)]  # 500 is as wide as a boss room, so it stays empty
BOSS_IDS = range(501, 550)
GAUNTLET_IDS = range(551, 561)
PEACEFUL = [
    model.Room(598, model.Kind.FINISH),
    model.Room(599, model.Kind.BAR, rows=20),
    model.Room(600, model.Kind.LOBBY, rows=19),
]
# Dealt over and over: three normal rooms to an elite one, for every map and difficulty.
DEAL = list(itertools.product([model.Kind.NORMAL] * 3 + [model.Kind.ELITE], THEMES, ROWS))


def all_rooms(sources, roster, seed=SEED):
    """All rooms in order. `sources` are the files of assets/rooms; a number that nothing uses gets an empty room."""
    texts = {path.name: path.read_text(encoding="utf-8") for path in sources}
    motifs = generator.read_motifs(texts.pop(MOTIFS))
    rooms = {room.id: room for room in PEACEFUL} | laid_by_hand(texts.values(), roster)
    maker = generator.Generator(seed, motifs, roster, rooms.values())

    arenas = itertools.cycle([rooms[id] for id in BOSS_IDS if id in rooms])
    for id in BOSS_IDS:
        if id not in rooms:
            rooms[id] = dataclasses.replace(next(arenas), id=id)

    for id, (leader, followers) in zip(GAUNTLET_IDS, GAUNTLET):
        room = model.Room(id, map=7, difficulty=3)
        changes = dict(leaders=(leader,), leader_count=2, followers=followers, mystery_chance=0, hp=GAUNTLET_HP)
        rooms[id] = rooms.get(id) or maker.furnish(room, dataclasses.replace(brief_for(room), **changes))

    novices = {(kind, map, level): NOVICE_COUNT[kind] for kind, map, level in DEAL if map in NOVICE_MAPS and level < 3}
    for id, deck in zip(DECK_IDS, itertools.cycle(DEAL)):
        if id not in rooms:
            novices[deck] = novices.get(deck, 0) - 1
            room = model.Room(id, *deck, novice=novices[deck] >= 0)
            rooms[id] = maker.furnish(room, brief_for(room))

    return [rooms.get(id) or model.Room(id) for id in range(1, ROOM_COUNT + 1)]


def laid_by_hand(texts, roster):
    rooms = {}
    for room in itertools.chain.from_iterable(map(drawing.read_rooms, texts)):
        if room.id in rooms:
            raise AssetError(f"room {room.id} is laid twice")
        if faults := list(rules.faults(room, roster)):
            raise AssetError(f"room {room.id}: " + "; ".join(faults))
        rooms[room.id] = room
    return rooms


def brief_for(room):
    theme, level = THEMES[room.map], room.difficulty
    others = EVERYWHERE + (theme.guests if level > 1 and not room.novice else ())
    if room.kind == model.Kind.ELITE:
        elites = ELITES[1 if room.novice else level]
        leaders = elites + (theme.native_elite,) * (len(elites) // 2)
        leader_count, hp = (2 if level == 3 else 1), ELITE_HP[level]
    else:
        leaders, leader_count, hp = others + (theme.native,) * len(others), 2, NORMAL_HP[level]
    if room.novice:
        hp = range(int(hp.start * NOVICE_HP_SHARE), int(hp.stop * NOVICE_HP_SHARE))
    return generator.Brief(
        rows=ROWS[level],
        motifs=MOTIF_COUNT[level],
        thorny_motifs=0 if room.novice else level - 1,
        pit_share=theme.pit_share,
        moving_share=theme.moving_share,
        leaders=leaders,
        leader_count=leader_count,
        followers=others,
        mystery_chance=MYSTERY_CHANCE[level],
        hp=hp,
    )
