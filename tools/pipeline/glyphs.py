"""Takes letters out of an installed font and softens their corners, as everything edible here has them."""
import cmath
import math
from dataclasses import dataclass
from functools import cache as once
from pathlib import Path

from fontTools.pens.cu2quPen import Cu2QuPen
from fontTools.pens.recordingPen import RecordingPen
from fontTools.pens.ttGlyphPen import TTGlyphPen
from fontTools.ttLib import TTFont

from . import AssetError

FONT_FOLDER = Path("/usr/share/fonts/opentype")
EM = 1000  # of all source fonts
LEAST_TURN = math.radians(25)  # a flatter bend is no corner


@dataclass(frozen=True)
class Source:
    file: str
    radius: int  # of the rounding; a little under half a stem makes its end round
    index: int = 0  # within a collection
    narrowing: float = 1


@once
def open_font(source):
    path = FONT_FOLDER / source.file
    if not path.exists():
        raise AssetError(f"{path.name} is not installed: run tools/setup")
    return TTFont(path, fontNumber=source.index, lazy=True)


def take(source, characters):
    """{character: (compiled TrueType glyph, advance, left bearing)} of those that the source has."""
    font = open_font(source)
    names, outlines = font.getBestCmap(), font.getGlyphSet()
    taken = {}
    for character in characters:
        if ord(character) in names:
            outline = outlines[names[ord(character)]]
            pen = TTGlyphPen(None)
            for contour in _contours(outline, source.narrowing):
                _draw(_rounded(contour, source.radius), Cu2QuPen(pen, 1.5, reverse_direction=True))
            glyph = pen.glyph()
            data = glyph.compile(None)
            taken[character] = (data, round(outline.width * source.narrowing), getattr(glyph, "xMin", 0))
    return taken


def kerning(source, characters):
    """{(left, right): change of the advance} from the source's pair positioning."""
    font = open_font(source)
    names = font.getBestCmap()
    letters = {names[ord(character)]: character for character in characters if ord(character) in names}
    positions = font["GPOS"].table
    features = [record.Feature for record in positions.FeatureList.FeatureRecord if record.FeatureTag == "kern"]
    pairs = {}
    for index in sorted({index for feature in features for index in feature.LookupListIndex}):
        for table in positions.LookupList.Lookup[index].SubTable:
            for left, right, value in _pairs(getattr(table, "ExtSubTable", table), letters):
                change = round(getattr(value, "XAdvance", 0) * source.narrowing)
                pairs.setdefault((letters[left], letters[right]), change)
    return pairs


def _pairs(table, names):
    for position, left in enumerate(table.Coverage.glyphs):
        if left in names and hasattr(table, "PairSet"):
            records = table.PairSet[position].PairValueRecord
            yield from ((left, pair.SecondGlyph, pair.Value1) for pair in records if pair.SecondGlyph in names)
        elif left in names and hasattr(table, "Class1Record"):
            row = table.Class1Record[table.ClassDef1.classDefs.get(left, 0)].Class2Record
            yield from ((left, right, row[table.ClassDef2.classDefs.get(right, 0)].Value1) for right in names)


def _contours(outline, narrowing):
    """Closed lists of segments; a segment is the two or four points of a line or a curve, as complex numbers."""
    recording = RecordingPen()
    outline.draw(recording)
    for operation, arguments in recording.value:
        points = [complex(x * narrowing, y) for x, y in arguments]
        if operation == "moveTo":
            contour, start, last = [], points[0], points[0]
        elif points:
            if points[-1] != last:
                contour.append((last, *points))
            last = points[-1]
        elif contour:
            yield contour + ([(last, start)] if last != start else [])


def _rounded(contour, radius):
    """Cuts both segments back at each outer corner and bridges the gap with a curve."""
    corners = [_turn(contour[i - 1], segment) > LEAST_TURN for i, segment in enumerate(contour)]
    cut = []
    for i, segment in enumerate(contour):
        at_start, at_end = corners[i], corners[(i + 1) % len(contour)]
        share = min(radius / abs(segment[-1] - segment[0]), 0.5 if at_start and at_end else 0.85)
        cut.append(_between(segment, share if at_start else 0, 1 - share if at_end else 1))
    result = []
    for i, segment in enumerate(cut):
        if corners[i]:
            result.append((cut[i - 1][-1], contour[i][0], segment[0]))
        if abs(segment[-1] - segment[0]) > 0.5:
            result.append(segment)
    return result


def _turn(before, after):
    """Positive at an outer corner: the ink lies to the left of a contour."""
    arriving = next(before[-1] - point for point in reversed(before) if point != before[-1])
    leaving = next(point - after[0] for point in after if point != after[0])
    return cmath.phase(leaving / arriving)


def _between(segment, start, end):
    def blossom(shares):
        points = segment
        for share in shares:
            points = [a + (b - a) * share for a, b in zip(points, points[1:])]
        return points[0]

    degree = len(segment) - 1
    return [blossom([start] * (degree - i) + [end] * i) for i in range(degree + 1)]


def _draw(contour, pen):
    pen.moveTo((contour[0][0].real, contour[0][0].imag))
    for segment in contour:
        draw = (pen.lineTo, pen.qCurveTo, pen.curveTo)[len(segment) - 2]
        draw(*((point.real, point.imag) for point in segment[1:]))
    pen.closePath()
