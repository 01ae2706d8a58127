"""Patch archives: each folder source/patches/NAME@VERSION becomes "res/NAME.patch". Its pictures.txt, if there is one,
lists more files as source/pictures/list.txt does."""
import hashlib
import struct

import textures


def text(value):
    data = value.encode()
    return struct.pack("<H", len(data)) + data


def archive(files, version):
    """files: name, as the game asks for it, to bytes."""
    index, data = b"", b""
    for name, content in files:
        name = "/" + name
        index += struct.pack("<qiiiiq", 0, 0, 0, len(data), len(content), version)
        index += text(name) + text(hashlib.md5(name.encode()).hexdigest().upper()) + text("")
        data += content
    body = b"KXEN" + struct.pack("<i", len(files)) + index + b"KXTR" + data + b"KXED"
    return b"KXHD" + struct.pack("<iq", 0, 16 + len(body)) + body


def build(source):
    for folder in sorted((source / "patches").iterdir()):
        name, version = folder.name.split("@")
        pictures = folder / "pictures.txt"
        files = [(path.relative_to(folder).as_posix(), path.read_bytes())
                 for path in sorted(folder.rglob("*")) if path.is_file() and path != pictures]
        if pictures.exists():
            files += textures.from_list(source, pictures.read_text())
        yield f"res/{name}.patch", archive(files, int(version))
