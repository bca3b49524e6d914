"""Puts notes together, in a room and at an even loudness. Results have one row of samples for each channel."""
import math
from dataclasses import replace
from functools import cache as once

import numpy as np

from . import score, synth
from .synth import RATE, along, amplitude, ramp

# In dB below full scale. Five copies of an effect may start at once, on top of the music.
EFFECT_LOUDNESS, EFFECT_PEAK = -16, -6
MUSIC_LOUDNESS, MUSIC_PEAK = -21, -2.5
MOST_SQUEEZE, DIP = 8, 4  # dB; blocks on either side of a peak
EFFECT_ECHO = 0.7  # seconds
RUMBLE = 40  # Hz
FADE_IN, LEAST_FADE_OUT = 0.002, 0.005
LOOSE_TIME, LOOSE_GAIN = 0.003, 0.7  # how far a player strays, in seconds and dB


def effect(recipe, seconds):
    count = round(seconds * RATE)
    dry = np.zeros(math.ceil(seconds + EFFECT_ECHO) * RATE)  # the room dies away before the loop comes round
    for number, stroke in enumerate(recipe.strokes):
        for at, samples in _strike(stroke, recipe, np.random.default_rng(number)):
            heard = dry[round(at * RATE) : count][: len(samples)]
            heard += samples[: len(heard)]
    sound = _in_room(dry[None], dry * recipe.room, EFFECT_ECHO)[0, :count]

    time = np.arange(count) / RATE
    sound *= ramp(time[::-1] / max(recipe.fade * seconds, LEAST_FADE_OUT))
    sound = sound[::-1] if recipe.backwards else sound
    sound = sound * ramp(time / FADE_IN) * ramp(time[::-1] / LEAST_FADE_OUT)
    return _levelled(sound[None], synth.loudness(sound), EFFECT_LOUDNESS + recipe.gain, EFFECT_PEAK)


def music(piece, seconds):
    """A loop: what still rings at its end is heard at its start."""
    count = round(seconds * RATE)
    bar = seconds / score.bars_of(piece)
    dry, to_room = np.zeros((2, count), np.float32), np.zeros(count, np.float32)
    play = once(synth.play)
    for number, voice in enumerate(piece.voices):
        random, track = np.random.default_rng(number), np.zeros(count, np.float32)
        is_held = any(layer.release or not layer.decay for layer in voice.layers)
        for note in score.notes_of(piece, voice):
            hold = round(note.length * bar * voice.legato, 2) if is_held else 0
            gain = amplitude(voice.gain + note.gain + random.normal(0, LOOSE_GAIN)) / len(note.pitches) ** 0.5
            at = note.start * bar + random.normal(0, LOOSE_TIME)
            for i, pitch in enumerate(note.pitches):
                _add_around(track, round((at + i * voice.strum) * RATE), play(voice.layers, pitch, hold) * gain)
        angle = (voice.pan + 1) * np.pi / 4
        dry += np.float32([[np.cos(angle)], [np.sin(angle)]]) * track
        to_room += track * (voice.room * piece.room)
    sound = _in_room(dry, to_room, piece.echo)
    by_second = np.resize(sound.mean(axis=0), (math.ceil(seconds), RATE))  # short transforms are much faster
    loudness = synth.filtered(by_second, synth.hearing).std()
    return _levelled(sound, loudness, MUSIC_LOUDNESS + piece.gain, MUSIC_PEAK)


def _strike(stroke, recipe, random):
    """(time, samples) of each note of a stroke."""
    times, stretch = _times(stroke, random), recipe.stretch
    layers = [replace(layer, decay=layer.decay * stretch, glide=layer.glide * stretch) for layer in stroke.layers]
    for i, (at, progress) in enumerate(zip(times, np.linspace(0, 1, len(times)))):
        shift = recipe.pitch + along(stroke.climb, progress) + stroke.scatter * random.uniform(-1, 1)
        pitch = stroke.notes[i % len(stroke.notes)]
        samples = synth.play(layers, pitch, stroke.hold * stretch, shift, random.integers(2**31))
        samples = samples * amplitude(stroke.gain + along(stroke.swell, progress))
        yield at * stretch, samples[::-1] if stroke.backwards else samples


def _times(stroke, random):
    """Once for each note, or over and over up to `until`."""

    def gap(progress):
        return along(stroke.every, progress) * (random.uniform(0.6, 1.4) if stroke.scatter else 1)

    if stroke.until <= stroke.at:
        return np.cumsum([stroke.at, *map(gap, np.linspace(0, 1, len(stroke.notes) - 1))])
    times, at = [], stroke.at
    while at < stroke.until + 1e-6:
        times.append(at)
        at += gap((at - stroke.at) / (stroke.until - stroke.at))
    return times


def _add_around(loop, at, samples):
    while len(samples):
        heard = loop[at % len(loop) :][: len(samples)]
        heard += samples[: len(heard)]
        at, samples = 0, samples[len(heard) :]


def _in_room(dry, to_room, echo):
    """Adds the room's answer, another for each channel, and takes out the rumble that no small speaker plays."""
    count = dry.shape[1]
    hz = np.fft.rfftfreq(count, 1 / RATE)
    sent = np.fft.rfft(to_room) * hz**2 / (hz**2 + 200**2)  # a bass in the room is mud
    no_rumble = hz**2 / (hz**2 - RUMBLE**2 - 1.414j * RUMBLE * hz)  # causal: nothing sounds before its note
    spectra = [np.fft.rfft(row) + sent * np.fft.rfft(_room(echo, i), count) for i, row in enumerate(dry)]
    return np.array([np.fft.irfft(spectrum * no_rumble, count) for spectrum in spectra])


def _room(echo, seed):
    """The answer of a room to a click: noise whose high part dies sooner. It passes middle tones at gain 1."""
    time = np.arange(round(echo * RATE)) / RATE
    noise = np.random.default_rng(seed).standard_normal(2 * RATE)
    answer = np.zeros(len(time))
    for centre, lasts in [(300, 1), (1200, 0.85), (4000, 0.5)]:
        band = synth.filtered(noise, lambda hz: np.exp(-np.log2((hz + 1) / centre) ** 2 / 1.5))
        answer += np.resize(band, len(time)) * np.exp(-synth.SILENCE * time / (echo * lasts))
    answer *= ramp((time - 0.012) / 0.02)
    middle = np.abs(np.fft.rfft(answer, RATE))[300:2000]  # one value for each Hz
    return answer / max(np.sqrt(np.mean(middle**2)), 1e-9)


def _levelled(sound, loudness, wanted, peak):
    """At the wanted loudness, unless that would squeeze the peaks by more than MOST_SQUEEZE."""
    highest = max(np.abs(sound).max(), 1e-9)
    sound = sound * min(amplitude(wanted) / max(loudness, 1e-9), amplitude(peak + MOST_SQUEEZE) / highest)

    # The gain dips around each peak, and is down by the time that the peak comes.
    starts = np.arange(0, sound.shape[1], synth.BLOCK)
    gains = amplitude(peak) / np.maximum(np.maximum.reduceat(np.abs(sound).max(axis=0), starts), amplitude(peak))
    gains = np.min([np.roll(gains, by) for by in range(-DIP - 1, DIP + 2)], axis=0)
    gains = np.mean([np.roll(gains, by) for by in range(-DIP, DIP + 1)], axis=0)
    return sound * np.interp(np.arange(sound.shape[1]), starts + synth.BLOCK / 2, gains)
