"""The ".tex" page of an atlas; engine/FORMATS.md describes it."""
import struct

import numpy
import zstandard

from . import packing

ENCIPHERED = 1


def encode(image, key=()):
    body = zstandard.ZstdCompressor(level=9).compress(packing.premultiplied(image))
    if key:
        body = (numpy.frombuffer(body, numpy.uint8) ^ key_stream(key, len(body))).tobytes()
    return b"STEX" + struct.pack("<III", image.width, image.height, ENCIPHERED if key else 0) + body


def key_stream(key, length):
    """XTEA in counter mode, all blocks at once."""
    v0 = numpy.arange((length + 7) // 8, dtype=numpy.uint32)
    v1 = numpy.zeros_like(v0)
    total = 0
    for _ in range(32):
        v0 += (((v1 << 4) ^ (v1 >> 5)) + v1) ^ numpy.uint32((total + key[total & 3]) & 0xFFFFFFFF)
        total = (total + 0x9E3779B9) & 0xFFFFFFFF
        v1 += (((v0 << 4) ^ (v0 >> 5)) + v0) ^ numpy.uint32((total + key[(total >> 11) & 3]) & 0xFFFFFFFF)
    return numpy.stack([v0, v1], axis=1).astype("<u4").view(numpy.uint8).ravel()[:length]
