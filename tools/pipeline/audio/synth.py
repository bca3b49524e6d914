"""The sound of one note. Waves are sums of harmonics, of which none passes HIGHEST: nothing aliases."""
import numpy as np

from .notation import hertz

RATE = 44100
HIGHEST = 15000  # Hz
BLOCK = 64  # samples; a harmonic's strength is worked out once a block and glides in between
MOST_HARMONICS, FAINTEST = 48, 0.002
LOUDNESS_WINDOW = 0.15  # seconds, over which the ear adds up a short sound
SILENCE = np.log(1000)  # a decay ends 60 dB down
HARMONICS = {
    "sine": lambda k: 1.0 * (k == 1),
    "triangle": lambda k: k % 2 / k**2,
    "square": lambda k: k % 2 / k,
    "saw": lambda k: 1 / k,
}


def amplitude(decibels):
    return 10 ** (decibels / 20)


def along(curve, progress):
    """The values of a curve lie evenly between progress 0 and 1."""
    return np.interp(progress, np.linspace(0, 1, len(curve)), curve)


def ramp(progress):
    """From 0 to 1 without a corner."""
    progress = np.clip(progress, 0, 1)
    return progress * progress * (3 - 2 * progress)


def filtered(samples, response):
    """`response` answers the gain at frequencies. The samples count as a loop."""
    count = samples.shape[-1]
    return np.fft.irfft(np.fft.rfft(samples) * response(np.fft.rfftfreq(count, 1 / RATE)), count)


def hearing(hz):
    """About the weighting of broadcast loudness meters: deep tones count less, high ones 4 dB more."""
    return hz**2 / (hz**2 + 45**2) * np.sqrt((1500**2 + 2.5 * hz**2) / (1500**2 + hz**2))


def loudness(samples):
    """The weighted RMS of the loudest moment."""
    window = round(LOUDNESS_WINDOW * RATE)
    padded = np.pad(samples, (0, _power_of_two(max(len(samples), window + 1)) - len(samples)))
    energy = np.cumsum(filtered(padded, hearing) ** 2)
    return max(np.sqrt(max(energy[window], np.max(energy[window:] - energy[:-window])) / window), 1e-9)


def play(layers, pitch, hold, shift=0, seed=0):
    """The samples of a note that is held for some seconds. All notes are equally loud, so that gains tell the mix.

    `shift` transposes all layers, also those that ignore the pitch.
    """
    random = np.random.default_rng(seed)
    sounds = [_layer(layer, pitch, hold, shift, random) for layer in layers]
    total = np.zeros(max(map(len, sounds)), np.float32)
    for sound in sounds:
        total[: len(sound)] += sound
    return total / np.float32(loudness(total[: 2**16]))


def _power_of_two(least):
    return 1 << (least - 1).bit_length()


def _layer(layer, pitch, hold, shift, random):
    release = layer.release or 0.02
    duration = layer.attack + layer.decay if layer.decay else hold + release
    if layer.release:
        duration = min(duration, hold + release)
    edges = np.arange(int(duration * RATE / BLOCK) + 2) * BLOCK / RATE  # the times between blocks
    progress, glide = edges / duration, edges / (layer.glide or duration)
    wobble = 2 * np.pi * (np.cumsum(along(layer.rate, progress)) - layer.rate[0]) * BLOCK / RATE

    hz = np.exp(along(np.log(layer.hz), glide)) if layer.hz else hertz(pitch) * layer.ratio
    hz = hz * 2 ** ((shift + along(layer.bend, glide) + layer.vibrato * np.sin(wobble)) / 12)
    wave = _noise(layer, hz, random) if layer.wave == "noise" else _tone(layer, hz, edges, progress, random)

    level = amplitude(layer.gain) * along(layer.shape, progress) * (1 - layer.tremolo * np.cos(wobble / 2) ** 2)
    if layer.decay:
        level *= np.exp(-SILENCE * np.maximum(edges - layer.attack, 0) / layer.decay)
    time = np.arange(len(wave), dtype=np.float32) / RATE
    return wave * _between(level) * ramp(time / layer.attack) * ramp((duration - time) / min(release, duration))


def _between(values):
    """One value a block becomes one a sample."""
    values = values.astype(np.float32)
    return (values[:-1, None] + np.diff(values)[:, None] * (np.arange(BLOCK, dtype=np.float32) / BLOCK)).ravel()


def _tone(layer, hz, edges, progress, random):
    turns = np.cumsum(_between(hz), dtype=np.float64) / RATE
    phases = [turns]
    if layer.chorus:
        phases += [turns * 2 ** (side * layer.chorus / 1200) + random.random() for side in (-0.87, 1)]
    phases = [(2 * np.pi * (phase - np.floor(phase))).astype(np.float32) for phase in phases]
    weights = np.float32([0.8, 0.35, 0.35] if layer.chorus else [1])  # unequal, or they would cancel now and then

    wave = np.zeros(len(turns), np.float32)
    for harmonic, strength in enumerate(_spectrum(layer, hz, edges, progress), 1):
        if len(audible := np.flatnonzero(strength > FAINTEST)):
            strength = _between(strength[: audible[-1] + 2])
            end = len(strength)
            lead = 0.4 * harmonic * (harmonic - 1)  # harmonics in step would pile up to one spike a period
            sines = (weight * np.sin(harmonic * phase[:end] + lead) for weight, phase in zip(weights, phases))
            wave[:end] += strength * sum(sines)
    return wave


def _spectrum(layer, hz, edges, progress):
    """The strength of each harmonic (rows) over time (columns)."""
    k = np.arange(1, MOST_HARMONICS + 1)[:, None]
    strengths = np.array(layer.partials)[:, None] if layer.partials else HARMONICS[layer.wave](k)
    k = k[: np.flatnonzero(strengths).max(initial=0) + 1]
    hz = k * hz
    strengths = strengths[: len(k)] * np.exp(-layer.damp * (k - 1) * edges) * ramp((HIGHEST - hz) / 2000)
    if len(k) > 1:
        cutoff = np.exp(along(np.log(layer.cutoff), progress))
        if layer.bloom:
            cutoff *= 0.25 + 0.75 * ramp(edges / layer.bloom)
        strengths = strengths / (1 + np.square(hz / cutoff) * (hz / cutoff))
    if layer.vowel:
        formants = [along(curve, progress) for curve in zip(*layer.vowel)]
        strengths = strengths * (0.25 + sum(2 / (1 + ((hz - at) / (60 + at / 12)) ** 2) for at in formants))
    return strengths


def _noise(layer, hz, random):
    """A band of noise around the highest of the frequencies, played slower for the others like a tape."""
    top = min(hz.max(), HIGHEST)
    places = np.cumsum(_between(np.minimum(hz / top, 1)), dtype=np.float64)

    def band(at):
        at = np.maximum(at, 1)
        return np.exp(-2 * (np.log2(at / top) / layer.width) ** 2) / np.sqrt(at) * ramp((HIGHEST - at) / 4000)

    tape = filtered(random.standard_normal(_power_of_two(len(places) + 2048)), band)
    return np.interp(places, np.arange(len(tape)), tape * 0.7 / tape.std()).astype(np.float32)
