"""Rooms as the table that the game reads."""
from . import room as model

MAPS_WITH_THREE_BLOCKS = (2, 3)


def to_xml(rooms, roster):
    lines = [element(room, roster) for room in rooms]
    return "\n".join(['<?xml version="1.0" encoding="UTF-8"?>', "<guankias>", *lines, "</guankias>", ""])


def element(room, roster):
    obstacles = [(model.OBSTACLES.index(sign), look(room, sign), *cell) for cell, sign in room.obstacles.items()]
    enemies = [(roster[id].rank.value, id, *cell) for cell, id in room.enemies.items()]
    attributes = dict(
        guankia=room.id,
        row=room.rows,
        column=room.columns,
        map_id=room.map,
        difficulty_id=room.difficulty,
        guankia_type=room.kind.value,
        novice_mode=int(room.novice),
        obstacles=packed(obstacles),
        enemies=packed(enemies),
    )
    return "<guankia " + " ".join(f'{name}="{value}"' for name, value in attributes.items()) + " />"


def look(room, sign):
    """Which of its pictures an obstacle gets: one for each sort in a room, so that shapes read as a whole."""
    looks = {model.MOVING_THORN: 1, model.BLOCK: 3 if room.map in MAPS_WITH_THREE_BLOCKS else 2}.get(sign, 2)
    return 1 + sum(map(int, str(room.id))) % looks  # not the number itself: a deck's numbers are evenly spaced


def packed(entries):
    return "_".join(",".join(map(str, entry)) for entry in sorted(entries, reverse=True))
