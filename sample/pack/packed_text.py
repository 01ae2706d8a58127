"""Packed texts: what lies in source/packed keeps its name, but ".xml" and ".txt" become ".yq"."""
import struct
import zlib


def pack(data):
    return struct.pack("<I", len(data)) + zlib.compress(data)


def build(source):
    folder = source / "packed"
    for path in sorted(p for p in folder.rglob("*") if p.is_file()):
        if path.suffix in (".xml", ".txt"):
            name = path.relative_to(folder).with_suffix(".yq")
        else:
            name = path.relative_to(folder)
        yield name.as_posix(), pack(path.read_bytes())
