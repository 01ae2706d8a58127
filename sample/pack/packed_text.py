"""Packed texts: what lies in source/packed keeps its name, but ".xml" becomes ".yq"."""
import struct
import zlib


def pack(data):
    return struct.pack("<I", len(data)) + zlib.compress(data)


def build(source):
    folder = source / "packed"
    for path in sorted(p for p in folder.rglob("*") if p.is_file()):
        name = path.relative_to(folder).as_posix()
        yield name.removesuffix(".xml") + ".yq" if name.endswith(".xml") else name, pack(path.read_bytes())
