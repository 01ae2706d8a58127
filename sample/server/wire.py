"""The game's packets byte by byte, and the table of its requests.

A layout names the fields of a body, as in requests.txt: "u32:item_id u8=2 str u16[u64 u8]".
"""
import pathlib
import re
import struct

INTEGERS = {"u8": "<B", "u16": "<H", "u32": "<I", "u64": "<Q", "s8": "<b", "s16": "<h", "s32": "<i"}
TEXT_END = b"\x45"
REQUEST_HEAD = struct.Struct("<HBBHIBB")  # length, version, priority, code, role, flag, result
REPLY_HEAD = struct.Struct("<HHB")  # length, code, result

FIELD = re.compile(r"(?P<type>\w+)(:(?P<name>\w+))?(?P<fixed>=(?P<value>[^\s\[]*))?(\[(?P<entries>[^\]]*)\])?")


class BadRequest(Exception):
    """The game sent what no table allows."""


class Field:
    def __init__(self, match):
        self.type = match["type"]
        self.name = match["name"] or ""
        self.fixed = match["fixed"] is not None
        self.value = match["value"] if self.type == "str" or not self.fixed else int(match["value"], 0)
        self.entries = None if match["entries"] is None else layout(match["entries"])


def layout(text):
    return [Field(match) for match in FIELD.finditer(text)]


def write(fields, values):
    """The bytes of a body; `values` gives those that the layout leaves open, and a list for each group of entries."""
    body = b""
    for field in fields:
        value = field.value if field.fixed else next(values)
        if field.entries is not None:
            rows = [row if isinstance(row, (list, tuple)) else [row] for row in value]
            body += struct.pack(INTEGERS[field.type], len(rows))
            body += b"".join(write(field.entries, iter(row)) for row in rows)
        elif field.type == "str":
            text = value.encode() if isinstance(value, str) else value
            body += struct.pack("<H", len(text)) + text + TEXT_END
        else:
            body += struct.pack(INTEGERS[field.type], value)
    return body


def pack(text, *values):
    return write(layout(text), iter(values))


def read(fields, body, at=0):
    """The fields of a body as (type, name, value), those of a group one after another behind their count, and where the
    last one ends."""
    found = []
    for field in fields:
        form = INTEGERS.get(field.type, "<H")
        try:
            (value,) = struct.unpack_from(form, body, at)
        except struct.error:
            raise BadRequest(f"ends within a {field.type}")
        at += struct.calcsize(form)
        if field.type == "str":
            text, end = body[at : at + value], body[at + value : at + value + 1]
            if end != TEXT_END:
                raise BadRequest("a text without its end byte")
            at += value + 1
            value = text.decode(errors="replace")
        if field.fixed and value != field.value:
            raise BadRequest(f"{value!r} in place of {field.value!r}")
        found.append((field.type, field.name, value))
        for _ in range(value if field.entries is not None else 0):
            entry, at = read(field.entries, body, at)
            found += entry
    return found, at


class RequestTable:
    """What each request looks like."""

    def __init__(self, path=pathlib.Path(__file__).with_name("requests.txt")):
        self.layouts = {}
        for line in path.read_text().splitlines():
            if line and not line.startswith("#"):
                self.add(line)

    def add(self, line):
        code, name, *fields = line.split(" ", 2)
        self.layouts.setdefault(int(code, 16), []).append((name, layout(" ".join(fields))))

    def readings(self, code, body):
        """Every way to read a body as {name: fields}; there are several where requests share a code."""
        found = {}
        reasons = []
        for name, fields in self.layouts.get(code, []):
            try:
                values, end = read(fields, body)
                if end != len(body):
                    raise BadRequest(f"{len(body) - end} bytes left over")
                found[name] = values
            except BadRequest as reason:
                reasons.append(f"{name}: {reason}")
        if not found:
            raise BadRequest("; ".join(reasons) or "no such request")
        return found
