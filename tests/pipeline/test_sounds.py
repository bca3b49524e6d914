import ctypes
import unittest

import numpy as np
from fixture import ProjectTest

from pipeline import AssetError, builder
from pipeline.audio import mixing, notation, reading, score, synth
from pipeline.audio.recipes import Layer
from pipeline.audio.synth import RATE
from pipeline.project import Project
from pipeline.steps import sounds

BAND = "instrument beep\n  sine\n"


def decoded(file):
    """The samples of an mp3 file's left channel, read as the game does: by libmpg123, gapless."""
    library = ctypes.CDLL("libmpg123.so.0")
    library.mpg123_new.restype = ctypes.c_void_p
    handle, blocks = ctypes.c_void_p(library.mpg123_new(None, None)), []
    stereo, signed_16, new_format = 2, 0xD0, -11
    library.mpg123_format_none(handle)
    library.mpg123_format(handle, ctypes.c_long(RATE), stereo, signed_16)
    library.mpg123_open_feed(handle)
    library.mpg123_feed(handle, file, ctypes.c_size_t(len(file)))
    block, size = ctypes.create_string_buffer(2**16), ctypes.c_size_t()
    while library.mpg123_read(handle, block, ctypes.c_size_t(2**16), ctypes.byref(size)) == new_format or size.value:
        blocks.append(block.raw[: size.value])
    library.mpg123_delete(handle)
    return np.frombuffer(b"".join(blocks), "<i2")[::2] / 32768


def spectrum(samples):
    """Of the first second, so that an index is a frequency. In dB below the strongest."""
    strengths = np.abs(np.fft.rfft(samples[:RATE] * np.blackman(RATE)))
    return 20 * np.log10(strengths / strengths.max() + 1e-12)


class Recipes(ProjectTest):
    def read(self, text):
        return reading.read_all([self.write("sounds/a.txt", text)])

    def test_a_loop_has_its_length_and_no_seam(self):
        self.list("music m.mp3 bgm 2 -")
        self.write("music/m.txt", "music m\n chords A: C\n sine attack=.5 release=1: . . . A4")
        builder.build(self.project)
        samples = decoded((self.project.output / "bgm/m.mp3").read_bytes())

        self.assertEqual(len(samples), 2 * RATE)
        seam = np.roll(samples, RATE // 2)[:RATE]
        self.assertGreater(seam[RATE // 2 :][:500].std(), 0.05, "the last note rings on into the start")
        # Differences take out the tone and leave the steps: a tick gives 0.2, the encoder's rounding under 0.01.
        self.assertLess(np.abs(np.diff(seam, 3)).max(), 0.02)

    def test_a_relative_is_transposed_and_stretched(self):
        found = self.read("sound a room=0\n sine A4 at=.2 hold=.5\nsound b like=a pitch=7 stretch=2")
        samples = mixing.effect(found["b"][1], 2)[0]
        self.assertAlmostEqual(np.argmax(np.abs(samples) > 0.01) / RATE, 0.4, delta=0.005)
        self.assertEqual(spectrum(samples[RATE // 3 :]).argmax(), 659)

    def test_a_recipe_always_gives_the_same_file(self):
        recipe = self.read("sound a\n noise decay=.1 until=.3 scatter=3")["a"][1]
        self.assertEqual(sounds.make("a", recipe, 0.5), sounds.make("a", recipe, 0.5))

    def test_voices_follow_the_chords_through_the_form(self):
        head = "music m form=A,B swing=.75 beats=2\n chords A: C/E\n chords B: Am7\n tune A: G5 -,E5\n tune B: . A5\n"
        for voice, wanted in [
            ("sine: tune", "0 G5, 0.875 E5, 1.5 A5"),
            ("sine during=1: second", "0 E5, 0.875 C5"),
            ("sine low=F2: 1 >", "0 E3, 0.5 G#2, 1 A2, 1.5 D#3"),
            ("sine low=D4: * d", "0 E4 G4 C5, 0.5 E5, 1 E4 G4 C5, 1.5 E5"),
            ("sine during=2 pitch=-12: x . | . x", "1 C3"),
        ]:
            piece = self.read(f"{head} {voice}")["m"][1]
            played = [(note.start, *note.pitches) for note in score.notes_of(piece, piece.voices[0])]
            rows = [words.split() for words in wanted.split(",")]
            self.assertEqual(played, [(float(start), *map(notation.note, notes)) for start, *notes in rows], voice)

    def test_a_fault_is_told_with_file_and_line(self):
        for text, message in [
            ("sound a\n boop C5", "4: there is no instrument 'boop'"),
            ("sound a\n beep H5", "4: 'H5' is no note"),
            ("sound a\n\n beep C#5 gian=3 # loud", "5: there is no setting 'gian'"),
            ("sound a\n beep hz=100>nan", "4: 'nan' is no number"),
            ("sound a like=b", "3: there is no sound b"),
            ("sound a\n beep\nsound a\n beep", "5: there already is"),
            ("instrument a\n sine decay=-1", "4: '-1' is no number"),
            ("music m\n chords A: C | Gx\n beep: x", "4: 'Gx' is no chord"),
            ("music m\n chords A: C | G\n tune A: C5\n beep: tune", "5: the tune of A has 1 bars"),
            ("music m form=A,B\n chords A: C\n beep: x", "3: the part B has no chord"),
            ("music m\n chords A: C\n beep: answer", "5: the part A has no answer"),
            ("music m\n chords A: C\n beep during=2: x", "5: the form has no place 2"),
            ("music m\n chords A: C\n beep: . -", "5: '-' has nothing to hold"),
        ]:
            with self.subTest(text), self.assertRaisesRegex(AssetError, f"^sounds/a.txt:{message}"):
                self.read(BAND + text)

    def test_a_fault_spares_the_other_steps(self):
        self.write("sounds/a.txt", "snound a")
        self.write("tables/t.xml", "<root/>")
        with self.assertRaisesRegex(AssetError, "a.txt:1"):
            builder.build(self.project)
        self.assertEqual(self.outputs(), ["res/xml/t.xml"])


class Synthesiser(unittest.TestCase):
    def test_a_high_bright_note_is_in_tune_and_does_not_alias(self):
        heard = spectrum(synth.play([Layer("saw", cutoff=(16000,))], notation.note("A6"), 1.5)[RATE // 10 :])
        self.assertEqual(heard.argmax(), 1760)
        off_harmonic = np.abs((np.arange(len(heard)) + 880) % 1760 - 880) > 30
        self.assertLess(heard[off_harmonic].max(), -70)


class Shipped(unittest.TestCase):
    def test_effects_have_their_length_low_peaks_and_quiet_ends(self):
        project = Project()
        seconds = {f"{row.home}/{row.name}": float(row.size) for row in project.wanted_of("sound")}
        for job in sounds.jobs(project):
            if job.name in seconds:
                with self.subTest(job.name):
                    samples = decoded(job.result(job.key(project.sources))[job.name])
                    self.assertEqual(len(samples), round(seconds[job.name] * RATE))
                    self.assertLess(np.abs(samples).max(), 0.6)
                    self.assertLess(np.abs(samples[[0, -1]]).max(), 0.02)
                    self.assertLess(abs(samples.mean()), 0.003)
                    self.assertGreater(synth.loudness(samples), synth.amplitude(-27))
