"""Holds the code against language.xml, and every translation in the tables against its English."""
import re
import unittest
from pathlib import Path
from unicodedata import east_asian_width
from xml.etree import ElementTree

from pipeline.scripts import LANGUAGES

ROOT = Path(__file__).resolve().parents[2]
TABLES = ROOT / "assets" / "tables"

STRING = r'"(?:[^"\\\n]|\\.)*"'
COMMENT_OR_LITERAL = re.compile(rf"//.*|'(?:[^'\\\n]|\\.)'|({STRING}(?:\s*{STRING})*)")
# Chinese that is no text for the player: log lines, analytics events, file names, the words of table cells.
NOT_SHOWN = re.compile(r'LogUtil::|writeLog|->event\(|\bWord<|\.png"|\.mp3"')
# How those texts begin that stay Chinese on purpose, in a file that translates others.
SHOWN_AS_WRITTEN = ("1.这里的甜品们", "普通模式", "困难模式", "无尽模式", "挑战模式",
                    "客服邮箱", "用户协议", "隐私政策", "测试插屏", "展示成功", "展示失败")

# The toasts whose text is put together before it is shown.
PREPARED_TOASTS = {"升到%d级", "通关或者达到%d级解锁", "通关后解锁"}
LONGEST_TOAST = 26  # letters; a Chinese, Japanese or Korean one counts twice


def strings_with_chinese(code):
    """(text, its statement before it, its whole statement)"""
    for match in COMMENT_OR_LITERAL.finditer(code):
        text = "".join(piece[1:-1] for piece in re.findall(STRING, match[1] or ""))
        if re.search("[\u4e00-\u9fff]", text):
            start, end = code.rfind(";", 0, match.start()) + 1, code.find(";", match.end())
            yield text.replace("\\n", "\n").replace('\\"', '"'), code[start : match.start()], code[start:end]


def texts_to_translate(code):
    """Where getText() is handed a variable, any Chinese of that file may be in it."""
    is_indirect = re.search(r'LanguageService::getText\((?!\s*")', code)
    return [
        text
        for text, before, statement in strings_with_chinese(code)
        if re.search(r"LanguageService::getText\(\s*$", before) or (is_indirect and not NOT_SHOWN.search(statement))
    ]


def sources():
    for path in (ROOT / "Classes").rglob("*.[ch]*"):
        yield path.name, path.read_text(encoding="utf-8")


def rows_by_key():
    """Of language.xml, by the text as the code writes it."""
    rows = ElementTree.parse(TABLES / "language.xml").getroot()
    return {row.get("cn").replace("[n]", "%d").replace("[text]", "%s"): row for row in rows}


def cells():
    """(table, English, {language: translation}) for every translated cell"""
    for path in sorted(TABLES.glob("*.xml")):
        for row in ElementTree.parse(path).getroot():
            for column, english in row.attrib.items():
                if column == "en" or column.endswith("_en"):
                    yield path.name, english, {code: row.get(column[:-2] + code, "") for code in LANGUAGES - {"cn"}}


def marks(text):
    """What the code fills in, highlights or cuts at."""
    return sorted(re.findall(r"\[\w+\]|【N%】|\bvalue|[()#]", text))


class Translations(unittest.TestCase):
    maxDiff = None

    def test_every_text_of_the_code_has_a_row(self):
        keys = rows_by_key()
        asked = {(file, text) for file, code in sources() for text in texts_to_translate(code)}
        self.assertIn(("GameModeFeatureMgr.cpp", "第%d层"), asked, "direct calls are no longer seen")
        self.assertIn(("GameModeFeatureMgr.cpp", "元帅"), asked, "texts in arrays are no longer seen")
        missing = [(file, text) for file, text in asked if text not in keys and not text.startswith(SHOWN_AS_WRITTEN)]
        self.assertEqual(sorted(missing), [], "no row in language.xml")

    def test_toasts_can_be_read_in_their_second(self):
        toasts = PREPARED_TOASTS | {
            text
            for _, code in sources()
            for text, before, _ in strings_with_chinese(code)
            if re.search(r"(showToast\w+|\brefuse)\(", before)
        }
        self.assertLessEqual({"购买成功", "没有位置了"}, toasts, "toasts are no longer seen")
        rows = rows_by_key()
        texts = [rows[toast].get(code) for toast in sorted(toasts) for code in LANGUAGES - {"cn"}]
        too_long = [text for text in texts if sum(1 + (east_asian_width(c) == "W") for c in text) > LONGEST_TOAST]
        self.assertEqual(too_long, [])

    def test_translations_keep_placeholders_and_highlights(self):
        faults = [
            (table, code, text or english)
            for table, english, texts in cells()
            for code, text in texts.items()
            if marks(text) != marks(english) or bool(text) != bool(english)
        ]
        self.assertEqual(faults, [])

    def test_no_phrase_is_left_in_english(self):
        """A single word may well be the same in two languages."""
        faults = [
            (table, code, text)
            for table, english, texts in cells()
            for code, text in texts.items()
            if code != "en" and text == english and re.search("[a-z] [A-Za-z]", english)
        ]
        self.assertEqual(faults, [])
