"""Notes, chords and bars as recipes write them. A pitch is a number of semitones: 60 is C4, 69 sounds at 440 Hz."""
import re
from dataclasses import dataclass

LETTERS = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}
ACCIDENTALS = {"": 0, "#": 1, "b": -1}
QUALITIES = {
    "": (0, 4, 7),
    "m": (0, 3, 7),
    "dim": (0, 3, 6),
    "aug": (0, 4, 8),
    "sus": (0, 5, 7),
    "6": (0, 4, 7, 9),
    "m6": (0, 3, 7, 9),
    "7": (0, 4, 7, 10),
    "m7": (0, 3, 7, 10),
    "maj7": (0, 4, 7, 11),
    "m7b5": (0, 3, 6, 10),
    "dim7": (0, 3, 6, 9),
}
HOLD, REST = "-", "."
HIT, SOFT_HIT, WHOLE_CHORD, LEADING_NOTE = "x", "o", "*", ">"
BASS_STEPS, CHORD_STEPS = "1358", "abcdef"
SIGNS = {HIT, SOFT_HIT, WHOLE_CHORD, LEADING_NOTE, *BASS_STEPS, *CHORD_STEPS}


@dataclass(frozen=True)
class Chord:
    tones: tuple  # the root first
    bass: int

    def voicing(self, low):
        """Three tones, as close above `low` as they go, so that one chord leads smoothly to the next.

        A chord of four leaves its root to the bass.
        """
        return sorted(above(low, tone) for tone in self.tones[-3:])


@dataclass(frozen=True)
class Step:
    """Start and length are in bars."""

    start: float
    length: float
    what: object


@dataclass(frozen=True)
class Phrase:
    steps: tuple
    bars: int


def hertz(pitch):
    return 440 * 2 ** ((pitch - 69) / 12)


def above(low, tone):
    return low + (tone - low) % 12


def note(text):
    if not (match := re.fullmatch(r"([A-G])([#b]?)([0-8])", text)):
        raise ValueError(f"'{text}' is no note such as C5 or F#4")
    return LETTERS[match[1]] + ACCIDENTALS[match[2]] + 12 * (int(match[3]) + 1)


def note_or_sign(text):
    return text if text in SIGNS else note(text)


def chord(text):
    match = re.fullmatch(r"([A-G][#b]?)(\w*)(?:/([A-G][#b]?))?", text)
    if not match or match[2] not in QUALITIES:
        raise ValueError(f"'{text}' is no chord such as C, F#m7 or G/B")
    root = note(match[1] + "0")
    return Chord(tuple(root + step for step in QUALITIES[match[2]]), note((match[3] or match[1]) + "0"))


def phrase(text, read, before=Phrase((), 0)):
    """Bars between '|', which follow those of `before`. Words share their bar evenly; commas share a word."""
    steps, bars, sounding = list(before.steps), text.split("|"), False
    for number, bar in enumerate(bars, before.bars):
        if not (words := bar.split()):
            raise ValueError("a bar is empty")
        for place, word in enumerate(words):
            length = 1 / len(words) / len(word.split(","))
            for i, sign in enumerate(word.split(",")):
                if sign == HOLD and not sounding:
                    raise ValueError(f"'{HOLD}' has nothing to hold")
                if sign == HOLD:
                    steps[-1] = Step(steps[-1].start, steps[-1].length + length, steps[-1].what)
                elif sounding := sign != REST:
                    steps.append(Step(number + place / len(words) + i * length, length, read(sign)))
    return Phrase(tuple(steps), before.bars + len(bars))
