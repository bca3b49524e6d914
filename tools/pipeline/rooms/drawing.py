"""Rooms and motifs as the text that designers write: paragraphs of a heading and a grid, top row first."""
import re
import string

from .. import AssetError
from . import room as model

HEADING = re.compile(r"room (\d+): (\w+), map (\d+), difficulty (\d)(, novice)?(?:; (.+))?")
FLOOR = "."


def paragraphs(text):
    """(heading, {cell: sign} of all but the floor, rows, columns) for each paragraph."""
    text = re.sub(r"^//.*\n", "", text, flags=re.MULTILINE)
    for paragraph in filter(str.strip, re.split(r"\n\s*\n", text)):
        heading, *lines = paragraph.strip().splitlines()
        grid = [line.split() for line in reversed(lines)]
        if len({len(signs) for signs in grid}) != 1:
            raise AssetError(f"{heading}: needs rows of one width")
        cells = {(row, column): sign for row, signs in enumerate(grid) for column, sign in enumerate(signs)}
        yield heading, {cell: sign for cell, sign in cells.items() if sign != FLOOR}, len(grid), len(grid[0])


def read_rooms(text):
    return [read_room(*paragraph) for paragraph in paragraphs(text)]


def read_room(heading, signs, rows, columns):
    match = HEADING.fullmatch(heading)
    if not match or match[2].upper() not in model.Kind.__members__:
        raise AssetError(f'{heading}: a heading reads "room 7: normal, map 1, difficulty 2, novice; a=40 b=110"')
    room = model.Room(int(match[1]), model.Kind[match[2].upper()], int(match[3]), int(match[4]), bool(match[5]), rows)
    if columns != room.columns:
        raise AssetError(f"room {room.id}: must be {room.columns} cells wide")
    legend = {letter: int(id) for letter, id in re.findall(r"(\w)=(\d+)", match[6] or "")}
    for cell, sign in signs.items():
        if sign in legend:
            room.enemies[cell] = legend[sign]
        elif sign in set(model.OBSTACLES):
            room.obstacles[cell] = sign
        else:
            raise AssetError(f"room {room.id}: the heading does not say what {sign} is")
    return room


def draw(room):
    """The text that read_rooms reads, so that a generated room can be taken over by hand."""
    letters = dict(zip(sorted(set(room.enemies.values())), string.ascii_lowercase))
    heading = f"room {room.id}: {room.kind.name.lower()}, map {room.map}, difficulty {room.difficulty}"
    if room.novice:
        heading += ", novice"
    if letters:
        heading += "; " + " ".join(f"{letter}={id}" for id, letter in letters.items())
    signs = room.obstacles | {cell: letters[id] for cell, id in room.enemies.items()}
    grid = [" ".join(signs.get((row, column), FLOOR) for column in range(room.columns)) for row in range(room.rows)]
    return "\n".join([heading, *reversed(grid)])
