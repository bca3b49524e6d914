"""Turns the keys that people write into the straight lines that the engine plays: lists of (time, value)."""
import math

from .. import AssetError

SAMPLES_PER_SECOND = 120


def _back(t):
    return 1 + 2.7 * (t - 1) ** 3 + 1.7 * (t - 1) ** 2


EASES = {
    "smooth": lambda t: (1 - math.cos(math.pi * t)) / 2,
    "linear": lambda t: t,
    "in": lambda t: t * t,
    "out": lambda t: 1 - (1 - t) ** 2,
    "back": _back,
    "spring": lambda t: 1 - (1 - t) ** 2 * math.cos(4.5 * math.pi * t),
    "step": None,
}


def parse(text, rest, length):
    """`0.3`, or `0.1 -20 out, 0.4 0`, or `wave 5 2 0.25`. Before the first key stands the value `rest`."""
    words = text.split()
    if words[0] == "wave":
        return _wave(rest, length, *map(float, words[1:]))
    if len(words) == 1:
        return [(0, float(text))]

    points = []
    for key in text.split(","):
        time, value, ease = (key.split() + ["smooth"])[:3]
        time, value = float(time), float(value)
        if not points:
            points.append((0, value if time == 0 else rest))
        start, before = points[-1]
        if ease not in EASES:
            raise AssetError(f"{ease} is none of {', '.join(EASES)}")
        if not start <= time <= length:
            raise AssetError(f"the key at {time} is out of order or beyond the end")
        if ease == "step":
            points += [(time, before), (time, value)]
        else:
            seconds, way = time - start, value - before
            points += [(start + seconds * t, before + way * EASES[ease](t)) for t in _shares(seconds)]
            points[-1] = (time, value)
    return points


def thinned(points, tolerance):
    """Without the points that a straight line through the others misses by less than the tolerance."""
    if len(points) < 3:
        return points
    (start, first), (end, last) = points[0], points[-1]
    slope = (last - first) / (end - start) if end > start else 0
    miss, worst = max((abs(first + slope * (t - start) - v), i) for i, (t, v) in enumerate(points[1:-1], 1))
    if miss < tolerance or end == start:
        return [points[0], points[-1]]
    return thinned(points[: worst + 1], tolerance)[:-1] + thinned(points[worst:], tolerance)


def _wave(middle, length, height, count=1, lag=0):
    return [(t * length, middle + height * math.sin(2 * math.pi * (count * t - lag))) for t in [0, *_shares(length)]]


def _shares(seconds):
    count = max(1, round(seconds * SAMPLES_PER_SECOND))
    return [(i + 1) / count for i in range(count)]
