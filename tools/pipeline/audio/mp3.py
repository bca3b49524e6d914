"""Encodes with lame. The first frame of a file tells a decoder how many samples to leave out at either end."""
import subprocess
import tempfile
from pathlib import Path

import numpy as np

from .. import AssetError
from .synth import RATE

OVERLAP = 1152  # samples: one frame
GAPS, CHECKSUM = 21, 34  # places in lame's tag


def encode(sound, loops):
    """`sound` has a row of samples for each channel.

    A loop is encoded with its end before it and its start after it, both marked as to be left out.
    Otherwise the encoder would meet a step from silence at the seam and smear it into a tick.
    """
    if loops:
        sound = np.pad(sound, ((0, 0), (OVERLAP, OVERLAP)), mode="wrap")
    samples = np.round(sound.T * 32767).astype("<i2").tobytes()
    khz = str(RATE / 1000)
    source = ["-r", "-s", khz, "--bitwidth", "16", "--signed", "--little-endian", "-m", "j" if len(sound) == 2 else "m"]
    with tempfile.TemporaryDirectory() as folder:
        path = Path(folder) / "sound.mp3"  # the tag is written last, which a pipe does not allow
        command = ["lame", "--quiet", *source, "--resample", khz, "--noreplaygain", "-V", "4", "-", path]
        try:
            subprocess.run(command, input=samples, capture_output=True, check=True)
        except FileNotFoundError as error:
            raise AssetError("lame is not installed: run tools/setup") from error
        except subprocess.CalledProcessError as error:
            raise AssetError(f"lame: {error.stderr.decode().strip()}") from error
        return _without_overlap(path.read_bytes()) if loops else path.read_bytes()


def _without_overlap(file):
    data, tag = bytearray(file), file.index(b"LAME")
    gaps = int.from_bytes(data[tag + GAPS : tag + GAPS + 3], "big")  # 12 bits for the start, 12 for the end
    data[tag + GAPS : tag + GAPS + 3] = (gaps + (OVERLAP << 12) + OVERLAP).to_bytes(3, "big")
    data[tag + CHECKSUM : tag + CHECKSUM + 2] = _crc16(data[: tag + CHECKSUM]).to_bytes(2, "big")
    return bytes(data)


def _crc16(data):
    crc = 0
    for byte in data:
        crc ^= byte
        for _ in range(8):
            crc = crc >> 1 ^ 0xA001 * (crc & 1)
    return crc
