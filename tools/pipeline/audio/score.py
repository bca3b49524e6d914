"""Works out which notes a voice of a piece plays, and when."""
import math
from bisect import bisect_right
from dataclasses import dataclass

from . import notation
from .notation import Step, above

MELODIES = ("tune", "answer")
SECOND_VOICE = "second"  # follows the tune on the tones of the chord below it
SOFT_HIT_GAIN, OFFBEAT_GAIN, DOWNBEAT_GAIN = -7, -1.5, 1


@dataclass(frozen=True)
class Note:
    """Start and length are in bars from the start of the piece."""

    start: float
    length: float
    pitches: tuple
    gain: float


def bars_of(piece):
    return sum(piece.phrases[part, "chords"].bars for part in piece.form)


def notes_of(piece, voice):
    chords = [step for _, part, first in _places(piece) for step in _moved(piece.phrases[part, "chords"].steps, first)]
    changes, bars = [step.start for step in chords], bars_of(piece)

    def chord_at(bar):
        return chords[bisect_right(changes, (bar + 1e-6) % bars) - 1].what

    for place, part, first in _places(piece):
        if voice.during and place not in voice.during:
            continue
        for step in _moved(_steps_in(piece, part, voice.plays), first):
            if voice.plays == SECOND_VOICE:
                pitches = [max(above(step.what - 14, tone) for tone in chord_at(step.start).tones)]
            else:
                pitches = _pitches(step.what, voice.low, chord_at(step.start), chord_at(step.start + step.length))
            start, end = _swung(piece, step.start), _swung(piece, step.start + step.length)
            yield Note(start, end - start, tuple(pitch + voice.pitch for pitch in pitches), _accent(piece, step))


def _places(piece):
    """(place in the form, its part, its first bar)"""
    first = 0
    for place, part in enumerate(piece.form, 1):
        yield place, part, first
        first += piece.phrases[part, "chords"].bars


def _moved(steps, bars):
    return [Step(step.start + bars, step.length, step.what) for step in steps]


def _steps_in(piece, part, plays):
    if isinstance(plays, str):
        return piece.phrases[part, MELODIES[0] if plays == SECOND_VOICE else plays].steps
    bars = piece.phrases[part, "chords"].bars
    return [step for first in range(0, bars, plays.bars) for step in _moved(plays.steps, first) if step.start < bars]


def _pitches(what, low, chord, next_chord):
    if isinstance(what, int):
        return [what]
    if what == notation.WHOLE_CHORD:
        return chord.voicing(low)
    if what == notation.LEADING_NOTE:
        return [above(low, next_chord.bass) - 1]
    if what in notation.CHORD_STEPS:
        octave, tone = divmod(notation.CHORD_STEPS.index(what), 3)
        return [chord.voicing(low)[tone] + 12 * octave]
    if what in notation.BASS_STEPS:
        tone = {"3": chord.tones[1], "5": chord.tones[2]}.get(what, chord.bass)
        return [above(low, tone) + 12 * (what == "8")]
    return [low]


def _swung(piece, bar):
    """The first half of every beat takes the share `swing` of it."""
    rest, beat = math.modf(bar * piece.beats)
    rest = 2 * rest * piece.swing if rest < 0.5 else 1 - 2 * (1 - rest) * (1 - piece.swing)
    return (beat + rest) / piece.beats


def _accent(piece, step):
    beat = round(step.start % 1 * piece.beats, 6)
    stress = DOWNBEAT_GAIN if beat == 0 else OFFBEAT_GAIN if beat % 1 else 0
    return stress + SOFT_HIT_GAIN * (step.what == notation.SOFT_HIT)
