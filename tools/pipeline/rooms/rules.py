"""What makes a room fair. Generated rooms and those laid by hand answer to the same rules."""
import math

from . import room as model

SAFE_DISTANCE = 6  # cells between the start and any enemy
IN_SIGHT = 10  # rows above the start that a 9:16 screen shows when the room opens
BOSS_IN_SIGHT = IN_SIGHT - 3  # a boss is up to four tall
WAY_WIDTH = 4  # safe cells in every row
MOST_COVERED = 0.22
BREEDS_AT_ITS_SIDE = "cake-main"
CLINGS_TO_WALLS = "cookie"


def faults(room, roster):
    """The rules that the room breaks, in words; lazily, as the generator wants only the first."""
    yield from layout_faults(room)
    if unknown := set(room.enemies.values()) - set(roster):
        yield f"there is no enemy {min(unknown)}"
        return
    for cell, id in room.enemies.items():
        yield from place_faults(room, cell, roster[id])
    yield from sight_faults(room, room.enemies)
    ranks = {roster[id].rank for id in room.enemies.values()}
    wanted = {model.Kind.ELITE: model.Rank.ELITE, model.Kind.BOSS: model.Rank.BOSS}.get(room.kind, model.Rank.NORMAL)
    if max(ranks, default=model.Rank.NORMAL) != wanted:
        yield f"its strongest enemy must be of rank {wanted.name.lower()}"


def layout_faults(room):
    if taken := kept_free(room) & room.obstacles.keys():
        yield f"{min(taken)} must stay free for the start, the drops, the doors or a landing boss"
    if len(room.obstacles) > MOST_COVERED * room.rows * room.columns:
        yield "it is too crowded to dodge in"
    # Moving thorns sink now and then, so a way may lead over them; over fixed ones it must not.
    safe = {cell for cell in room.cells() if room.obstacles.get(cell) in (None, model.MOVING_THORN)}
    for row in range(room.rows):
        if sum((row, column) in safe for column in range(room.columns)) < WAY_WIDTH:
            yield f"row {row} leaves too narrow a way"
    if cut_off := safe - reachable(room.start, safe):
        yield f"{min(cut_off)} cannot be reached unharmed"
    solid = {cell for cell, sign in room.obstacles.items() if sign in model.SOLID}
    for row, column in solid:
        for side in (column - 1, column + 1):
            if (row + 1, side) in solid and not {(row, side), (row + 1, column)} & solid:
                yield f"{(row, column)} meets another obstacle at a corner, which looks like a gap but is none"


def place_faults(room, cell, enemy):
    """Why this enemy may not stand on this cell."""
    who = f"{enemy.name} at {cell}"
    if cell in room.obstacles:
        yield f"{who} stands in an obstacle"
    if math.dist(cell, room.start) < SAFE_DISTANCE:
        yield f"{who} is too near the start"
    if any(other != cell and other in room.enemies for other in model.around(cell)):
        yield f"{who} touches another enemy"
    if enemy.rank == model.Rank.BOSS and cell[0] - room.start[0] > BOSS_IN_SIGHT:
        yield f"{who} would enter above the screen"
    if enemy.rank == model.Rank.BOSS or enemy.name == BREEDS_AT_ITS_SIDE:
        if not all(room.holds(other) and other not in room.obstacles for other in model.around(cell)):
            yield f"{who} needs free floor all around"
    if enemy.name == CLINGS_TO_WALLS:
        if cell[1] not in (0, room.columns - 1) or any(column == cell[1] for _, column in room.obstacles):
            yield f"{who} needs a side wall without obstacles"


def sight_faults(room, posts):
    """Why enemies on these cells would leave the player guessing when the room opens."""
    hidden = sum(row - room.start[0] > IN_SIGHT for row, _ in posts)
    if room.novice and hidden:
        yield "a novice must see every enemy from the start"
    elif 2 * hidden > len(posts):
        yield "more than half of its enemies stand above the screen"


def kept_free(room):
    start_rows = range(room.start[0] + 3)
    cells = {(row, room.middle + side) for row in start_rows for side in (-1, 0, 1)}
    cells |= {(room.rows - 4, room.middle + side) for side in range(-2, 3)}
    cells |= {(room.rows - 1, column) for column in range(room.columns)}
    if room.kind == model.Kind.BOSS:
        corners = [(row, column) for row in (3, room.rows - 4) for column in (3, room.columns - 4)]
        cells.update(corners, model.around((room.rows // 2, room.middle)))
    return cells


def reachable(start, cells):
    found, front = {start}, [start]
    while front:
        row, column = front.pop()
        for cell in ((row + 1, column), (row - 1, column), (row, column + 1), (row, column - 1)):
            if cell in cells and cell not in found:
                found.add(cell)
                front.append(cell)
    return found
