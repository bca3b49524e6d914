"""Reads recipe files. Every fault is found here, where its file and line are known."""
import re
from contextlib import contextmanager
from dataclasses import dataclass, fields, replace

from .. import AssetError
from . import notation
from .recipes import WAVES, Effect, Layer, Piece, Stroke, Voice, factor
from .score import MELODIES, SECOND_VOICE


@dataclass
class Line:
    """`word word name=value name=value: bars`"""

    path: object
    number: int
    words: list
    settings: dict
    bars: str

    @contextmanager
    def blamed(self):
        try:
            yield
        except ValueError as error:
            raise AssetError(f"{self.path.parent.name}/{self.path.name}:{self.number}: {error}") from error

    def applied_to(self, recipe):
        """The recipe with those of the line's settings that it knows. They are used up."""
        changes = {}
        for field in fields(recipe):
            if field.type is not object and field.name in self.settings:
                changes[field.name] = field.type(self.settings.pop(field.name))
        return replace(recipe, **changes)


def read_all(paths):
    """{name: (file, Effect or Piece)}. All files share their instruments."""
    blocks = [block for path in paths for block in _blocks(path)]
    instruments, found = {}, {}
    for head, body in sorted(blocks, key=lambda block: block[0].words[0] != "instrument"):
        with head.blamed():
            if len(head.words) != 2 or head.words[0] not in ("instrument", "sound", "music"):
                raise ValueError("expected 'instrument NAME', 'sound NAME' or 'music NAME'")
            kind, name = head.words
            if name in (instruments if kind == "instrument" else found):
                raise ValueError(f"there already is a recipe for {name}")
            if not body and "like" not in head.settings:
                raise ValueError(f"{name} plays nothing")
            if kind == "instrument":
                instruments[name] = tuple(_layer(line) for line in body)
            elif kind == "sound":
                found[name] = head.path, _effect(head, body, instruments, found)
            else:
                found[name] = head.path, _piece(head, body, instruments)
        for line in [head, *body]:
            with line.blamed():
                if line.settings:
                    raise ValueError(f"there is no setting '{next(iter(line.settings))}' here")
    return found


def _blocks(path):
    """[(a line at the margin, the indented ones below it)]"""
    blocks = []
    for number, text in enumerate(path.read_text(encoding="utf-8").splitlines(), 1):
        if not (text := re.sub(r"(^|\s)#.*", "", text).rstrip()):
            continue
        front, _, bars = text.partition(":")
        words = [word for word in front.split() if "=" not in word]
        line = Line(path, number, words, dict(word.split("=", 1) for word in front.split() if "=" in word), bars)
        with line.blamed():
            if not words:
                raise ValueError("a line begins with a word that says what it is")
            if not text[0].isspace():
                blocks.append((line, []))
            elif blocks:
                blocks[-1][1].append(line)
            else:
                raise ValueError("an indented line belongs below an instrument, a sound or a music")
    return blocks


def _layer(line):
    with line.blamed():
        if len(line.words) != 1 or line.words[0] not in WAVES:
            raise ValueError(f"a layer is one of {', '.join(WAVES)}, with settings")
        return line.applied_to(Layer(line.words[0]))


def _with_instrument(line, player, instruments):
    """A Stroke or Voice with the line's settings. Those that it does not know go to each layer of its instrument."""
    name = line.words[0]
    if name not in WAVES and name not in instruments:
        raise ValueError(f"there is no instrument '{name}'")
    player, ring = line.applied_to(player), factor(line.settings.pop("ring", "1"))
    for_layers, layers = line.settings, []
    for layer in instruments.get(name, [Layer(name)]):
        line.settings = dict(for_layers)
        layers.append(line.applied_to(replace(layer, decay=layer.decay * ring)))
    return replace(player, layers=tuple(layers))


def _effect(head, body, instruments, found):
    effect = Effect()
    if like := head.settings.pop("like", None):
        _, effect = found.get(like, (None, None))
        if not isinstance(effect, Effect):
            raise ValueError(f"there is no sound {like} above")
    strokes = list(effect.strokes)
    for line in body:
        with line.blamed():
            notes = tuple(map(notation.note, line.words[1:] or ["C5"]))
            strokes.append(_with_instrument(line, Stroke((), notes), instruments))
    return head.applied_to(replace(effect, strokes=tuple(strokes)))


def _piece(head, body, instruments):
    piece, phrases = head.applied_to(Piece()), {}
    written = [line for line in body if line.words[0] in ("chords", *MELODIES)]
    for line in written:
        with line.blamed():
            if len(line.words) != 2 or line.words[1] not in piece.form:
                raise ValueError(f"expected '{line.words[0]} PART: bars' with a part of the form")
            kind, part = line.words
            read = notation.chord if kind == "chords" else notation.note
            phrases[part, kind] = notation.phrase(line.bars, read, phrases.get((part, kind), notation.Phrase((), 0)))
    for part in piece.form:
        if (part, "chords") not in phrases or not any(step.start == 0 for step in phrases[part, "chords"].steps):
            raise ValueError(f"the part {part} has no chord to begin with")
    for line in written:
        kind, part = line.words
        with line.blamed():
            if (bars := phrases[part, kind].bars) != (chords := phrases[part, "chords"].bars):
                raise ValueError(f"the {kind} of {part} has {bars} bars, its chords have {chords}")

    piece = replace(piece, phrases=phrases)
    if not (voices := tuple(_voice(line, piece, instruments) for line in body if line not in written)):
        raise ValueError("no instrument plays")
    return replace(piece, voices=voices)


def _voice(line, piece, instruments):
    with line.blamed():
        if len(line.words) != 1:
            raise ValueError("expected 'INSTRUMENT settings: what it plays'")
        plays = line.bars.strip()
        if plays not in (*MELODIES, SECOND_VOICE):
            plays = notation.phrase(plays, notation.note_or_sign)
        voice = _with_instrument(line, Voice((), plays), instruments)
        places = range(1, len(piece.form) + 1)
        for place in voice.during or places:
            if place not in places:
                raise ValueError(f"the form has no place {place:g}")
            part, melody = piece.form[int(place) - 1], MELODIES[0] if plays == SECOND_VOICE else plays
            if isinstance(plays, str) and (part, melody) not in piece.phrases:
                raise ValueError(f"the part {part} has no {melody}")
        return voice
