"""Packed texts: what lies in source/packed keeps its name, but ".xml" and ".txt" become ".yq"."""
import re
import struct
import zlib

import pieces


def pack(data):
    return struct.pack("<I", len(data)) + zlib.compress(data)


def build(source):
    for name, data in pieces.merged(source.files("packed")).items():
        yield re.sub(r"\.(xml|txt)$", ".yq", name), pack(data)
