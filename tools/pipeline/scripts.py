"""Which characters each font must hold: the common ones of its languages, and whatever the tables say."""
import string
from xml.etree import ElementTree

# The languages that are drawn with font_CODE_title and font_CODE_text. Numbers and names of languages are
# drawn with the "cn" fonts whatever the language is.
LANGUAGES_OF_FONT = {
    "cn": ("cn", "tc", "en", "po", "it", "fr", "es", "ru", "vn", "ja", "tr"),
    "ja": ("ja",),
    "ko": ("ko",),
    "tr": ("tr",),
}
LANGUAGES = {language for languages in LANGUAGES_OF_FONT.values() for language in languages}


def _span(first, last):
    return "".join(map(chr, range(first, last + 1)))


def _of_code_page(codec, first, last):
    """National standards list their everyday characters in one run of two-byte codes."""
    decoded = (code.to_bytes(2, "big").decode(codec, "ignore") for code in range(first, last + 1))
    return "".join(text for text in decoded if len(text) == 1 and not text.isascii())


LATIN = _span(0x20, 0x7E) + _span(0xA0, 0x17F)
KERNED = string.ascii_letters + string.digits + ".,'’-:" + "àáâãçèéêíñóôõöúüğışÇÉİÖŞÜ"
SIGNS = "–—‘’“”„•…‰€₩₫₺₽™←↑→↓∞★☆♥♪、。〈〉《》「」『』【】〜・￥" + _span(0xFF01, 0xFF5E) + "\u3000"
VIETNAMESE = "ƠơƯư" + _span(0x1EA0, 0x1EF9)
CYRILLIC = _span(0x400, 0x45F) + "Ґґ№"
KANA = _span(0x3041, 0x3096) + _span(0x30A1, 0x30FC) + "々"


def common(code):
    """Nicknames are free text, so a font holds more than the tables need. Rarer ones come from the system."""
    if code == "cn":
        simplified, traditional = _of_code_page("gb2312", 0xB0A1, 0xD7F9), _of_code_page("big5", 0xA440, 0xC67E)
        own = VIETNAMESE + CYRILLIC + KANA + simplified + traditional
    elif code == "ja":
        own = KANA + _of_code_page("euc_jp", 0xB0A1, 0xCFD3)
    elif code == "ko":
        own = _span(0x3131, 0x3163) + _of_code_page("euc_kr", 0xB0A1, 0xC8FE)
    else:
        own = ""
    return set(LATIN + SIGNS + own)


def in_tables(paths):
    """{font code: the characters of all texts in the tables that its fonts can come to show}"""
    by_language = {language: set() for language in LANGUAGES}
    for path in paths:
        try:
            rows = ElementTree.parse(path).getroot()
        except ElementTree.ParseError:
            continue  # the table's own job tells of it
        for row in rows:
            for column, text in row.attrib.items():
                for language in _languages_of(path.name, column, row.attrib):
                    by_language[language].update(text)
    return {
        code: {character for language in languages for character in by_language[language] if character >= " "}
        for code, languages in LANGUAGES_OF_FONT.items()
    }


def _languages_of(table, column, row):
    if (table, column) in [("player_mission.xml", "description"), ("nega_artifact_config.xml", "rank_text")]:
        return LANGUAGES  # one text for all
    suffix = column.rpartition("_")[2]
    return [suffix if suffix in LANGUAGES else "cn"]
