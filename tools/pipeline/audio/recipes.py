"""What a recipe can say. The annotation of a setting is the function that reads it; the README gives its meaning."""
import math
from dataclasses import dataclass

from .notation import note

WAVES = ("sine", "triangle", "square", "saw", "noise")
VOWELS = {"a": (800, 1200), "e": (480, 1900), "i": (300, 2300), "o": (480, 820), "u": (330, 720)}  # formants, Hz


def number(least, most):
    def read(text):
        try:
            value = float(text)
        except ValueError:
            value = math.nan
        if not least <= value <= most:
            raise ValueError(f"'{text}' is no number from {least} to {most}")
        return value

    return read


def one_of(choices):
    def read(text):
        if text not in choices:
            raise ValueError(f"'{text}' is none of {', '.join(choices)}")
        return choices[text]

    return read


def several(read, separator):
    return lambda text: tuple(map(read, text.split(separator)))


def curve(read):
    return several(read, ">")


seconds, span, share = number(0, 20), number(0.001, 20), number(0, 1)
decibels, semitones, frequency = number(-60, 12), number(-48, 48), number(20, 16000)
factor, yes_or_no = number(0.05, 40), one_of({"yes": True, "no": False})


@dataclass(frozen=True)
class Layer:
    """One wave with its envelope. An instrument is a tuple of them."""

    wave: object
    gain: decibels = 0
    ratio: factor = 1
    hz: curve(frequency) = ()
    bend: curve(semitones) = (0,)
    glide: seconds = 0
    attack: span = 0.003
    decay: seconds = 0
    release: seconds = 0
    shape: curve(share) = (1,)
    vibrato: semitones = 0
    tremolo: share = 0
    rate: curve(number(0.1, 200)) = (5.2,)
    chorus: number(0, 100) = 0
    partials: several(share, ",") = ()
    cutoff: curve(frequency) = (5000,)
    bloom: seconds = 0
    damp: number(0, 200) = 0
    vowel: curve(one_of(VOWELS)) = ()
    width: number(0.02, 5) = 1


@dataclass(frozen=True)
class Stroke:
    """A line of an effect: an instrument plays a note, or a row of them."""

    layers: object
    notes: object
    gain: decibels = 0
    at: seconds = 0
    hold: span = 0.2
    every: curve(span) = (0.06,)
    until: seconds = 0
    climb: curve(semitones) = (0,)
    swell: curve(decibels) = (0,)
    scatter: semitones = 0
    backwards: yes_or_no = False


@dataclass(frozen=True)
class Effect:
    strokes: object = ()
    gain: decibels = 0
    pitch: semitones = 0
    stretch: factor = 1
    backwards: yes_or_no = False
    room: share = 0.12
    fade: share = 0.3


@dataclass(frozen=True)
class Voice:
    """A line of a piece: an instrument plays a pattern over and over, or a melody of each part."""

    layers: object
    plays: object  # a Phrase, or the name of a melody
    gain: decibels = 0
    during: several(number(1, 99), ",") = ()
    low: note = 60
    pitch: semitones = 0
    legato: number(0.05, 8) = 0.95
    strum: seconds = 0
    pan: number(-1, 1) = 0
    room: share = 1


@dataclass(frozen=True)
class Piece:
    phrases: object = None  # {(part, "chords" or the name of a melody): Phrase}
    voices: object = ()
    form: several(str, ",") = ("A",)
    gain: decibels = 0
    beats: number(1, 12) = 4
    swing: number(0.5, 0.75) = 0.5
    room: share = 0.3
    echo: span = 1.6
