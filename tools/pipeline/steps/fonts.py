"""The game's fonts, put together from installed ones: a heavy face for titles and a calm one for running text."""
import io

from fontTools.fontBuilder import FontBuilder
from fontTools.ttLib import newTable
from fontTools.ttLib.tables._g_l_y_f import Glyph
from fontTools.ttLib.tables._k_e_r_n import KernTable_format_0

from .. import cache, glyphs, scripts
from ..job import Job, code_key

KINDS = ("font",)
ASCENT, DESCENT = 970, -230  # capitals and Chinese characters stand in the middle of such a line
LEAST_KERNING = 8
LICENCE = "OFL.txt"
REGIONAL_FORMS = {"ja": 0, "ko": 1, "cn": 2, "tr": 2}  # the faces of a collection


def sources_of(code, face):
    """The one for Latin letters, and the one for the rest. Narrow letters let captions fit buttons."""
    index = REGIONAL_FORMS[code]
    if face == "title":
        return (
            glyphs.Source("mplus/Mplus2-Black.otf", radius=105, narrowing=0.92),
            glyphs.Source("noto/NotoSansCJK-Black.ttc", radius=62, index=index),
        )
    return (
        glyphs.Source("mplus/Mplus2-Bold.otf", radius=72, narrowing=0.93),
        glyphs.Source("noto/NotoSansCJK-Bold.ttc", radius=54, index=index),
    )


def _fonts():
    return {f"font_{code}_{face}.ttf": (code, face) for code in scripts.LANGUAGES_OF_FONT for face in ("title", "text")}


def offers(project):
    return {("fonts", name): project.sources / "tables" for name in _fonts()}


def jobs(project):
    used = scripts.in_tables(project.files("tables", "*.xml"))
    for name, (code, face) in _fonts().items():
        rare = "".join(sorted(used[code] - scripts.common(code)))
        yield Job(f"fonts/{name}", make, (name, code, face, rare))
    licence = project.sources / "fonts" / LICENCE
    yield Job(f"fonts/{LICENCE}", make_licence, (licence,), (licence,))


def faults(project):
    return []


def make(name, code, face, rare):
    latin, rest = sources_of(code, face)
    common = "".join(sorted(scripts.common(code)))
    first_choice = scripts.LATIN + scripts.VIETNAMESE + "–—‘’“”„•€₺₫"
    # The common characters are slow to round and never change: a new word in a table must not repeat that.
    letters = _taken(latin, rare) | _taken(rest, common) | _taken(rest, rare) | _taken(latin, first_choice)
    kerning = glyphs.kerning(latin, scripts.KERNED)
    family = f"Sugarspell {face.title()} {code.upper()}"
    return {f"fonts/{name}": _assemble(family, letters, kerning, _notices([latin, rest]))}


def make_licence(path):
    sources = [source for code, face in _fonts().values() for source in sources_of(code, face)]
    holders = sorted(set(_notices(sources)["copyright"].splitlines()))
    return {f"fonts/{LICENCE}": "\n".join([*holders, "", path.read_text()]).encode()}


def _taken(source, characters):
    key = cache.key_of(code_key(glyphs.__name__), source, characters)
    return cache.remembered(key, lambda: glyphs.take(source, characters)) if characters else {}


def _notices(sources):
    """The sources' licence asks that their copyright and its own text go with every derived font."""
    tables = [glyphs.open_font(source)["name"] for source in sources]
    return {
        field: "\n".join(filter(None, (table.getDebugName(number) for table in tables)))
        for field, number in [("copyright", 0), ("licenseDescription", 13)]
    }


def _assemble(family, letters, kerning, notices):
    names = {character: f"u{ord(character):05X}" for character in sorted(letters)}
    entries = {".notdef": (b"", glyphs.EM // 2, 0)} | {names[character]: letters[character] for character in names}

    builder = FontBuilder(glyphs.EM, isTTF=True)
    builder.setupGlyphOrder(list(entries))
    builder.setupCharacterMap({ord(character): name for character, name in names.items()})
    builder.setupGlyf({name: Glyph(data) for name, (data, _, _) in entries.items()}, calcGlyphBounds=False)
    builder.setupHorizontalMetrics({name: (advance, left) for name, (_, advance, left) in entries.items()})
    builder.setupHorizontalHeader(ascent=ASCENT, descent=DESCENT, advanceWidthMax=2 * glyphs.EM)
    builder.setupNameTable({"familyName": family, "styleName": "Regular", **notices}, mac=False)
    builder.setupOS2(sTypoAscender=ASCENT, sTypoDescender=DESCENT, usWinAscent=ASCENT, usWinDescent=-DESCENT)
    builder.setupPost(keepGlyphNames=False)

    pairs = KernTable_format_0()
    pairs.coverage = 1  # horizontal
    pairs.kernTable = {
        (names[left], names[right]): change for (left, right), change in kerning.items() if abs(change) >= LEAST_KERNING
    }
    builder.font["kern"] = kern = newTable("kern")
    kern.version, kern.kernTables = 0, [pairs]

    # Working out bounds would unpack every glyph again; generous ones serve as well.
    builder.font.recalcBBoxes = builder.font.recalcTimestamp = False
    builder.updateHead(created=0, modified=0, xMin=-500, yMin=-500, xMax=2000, yMax=1500)
    builder.font["maxp"].maxPoints, builder.font["maxp"].maxContours = 2000, 100
    file = io.BytesIO()
    builder.save(file)
    return file.getvalue()
