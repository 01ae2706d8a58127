"""The game's packets byte by byte, and the table of its requests.

A layout names the fields of a body, as in requests.txt: "u32:item_id u8=2 str u16[u64 u8[str]]". In what the server
writes, "raw" stands for bytes that are packed already.
"""
import functools
import pathlib
import re
import struct

INTEGERS = {"u8": "<B", "u16": "<H", "u32": "<I", "u64": "<Q", "s8": "<b", "s16": "<h", "s32": "<i", "s64": "<q"}
TEXT_END = b"\x45"
REQUEST_HEAD = struct.Struct("<HBBHIBB")  # length, version, priority, code, role, flag, result
REPLY_HEAD = struct.Struct("<HHB")  # length, code, result

TOKEN = re.compile(r"(?P<type>\w+)(:(?P<name>\w+))?(=(?P<value>[^\s\[\]]*))?(?P<opens>\[)?|\]")


class BadRequest(Exception):
    """The game sent what no table allows."""


class Field:
    def __init__(self, match):
        self.type = match["type"]
        if self.type not in (*INTEGERS, "str", "raw"):
            raise ValueError(f"no such type of field: {self.type}")
        self.name = match["name"] or ""
        self.fixed = match["value"] is not None
        self.value = match["value"] if self.type in ("str", "raw") or not self.fixed else int(match["value"], 0)
        self.entries = [] if match["opens"] else None


@functools.cache
def layout(text):
    groups = [[]]
    for match in TOKEN.finditer(text):
        if match[0] == "]":
            groups.pop()
            continue
        groups[-1].append(field := Field(match))
        if field.entries is not None:
            groups.append(field.entries)
    (fields,) = groups
    return fields


def write(fields, values, named):
    values, body = list(values), []
    for field in fields:
        if field.name in named:
            value = named[field.name]
        elif field.fixed:
            value = field.value
        elif values:
            value = values.pop(0)
        else:
            raise ValueError(f"no value for {field.type}:{field.name}")
        body.append(write_field(field, value))
    if values:
        raise ValueError(f"no field for {values}")
    return b"".join(body)


def write_field(field, value):
    if field.entries is not None:
        rows = list(value or ())
        return struct.pack(INTEGERS[field.type], len(rows)) + b"".join(write_row(field.entries, row) for row in rows)
    if field.type == "raw":
        return value or b""
    if field.type == "str":
        text = value.encode() if isinstance(value, str) else value
        return struct.pack("<H", len(text)) + text + TEXT_END
    return struct.pack(INTEGERS[field.type], int(value))


def write_row(fields, row):
    if isinstance(row, dict):
        return write(fields, (), row)
    return write(fields, row if isinstance(row, (list, tuple)) else [row], {})


def pack(text, /, *values, **named):
    """The bytes of a body. A field takes the value of its name, else the one that the layout gives it, else the next of
    `values`. A group takes a list of rows: tuples, dictionaries by name, or bare values. "u16=0[u32]" is empty."""
    fields = layout(text)
    if unknown := named.keys() - {field.name for field in fields}:
        raise ValueError(f"no field named {unknown}")
    return write(fields, values, named)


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


def open_values(fields, found):
    """Of what `read` has found, the values that the layout leaves open. A group is a list of tuples, or of bare values
    if its rows have one field."""
    found, values = iter(found), []
    for field in fields:
        _, _, value = next(found)
        if field.entries is not None:
            rows = [open_values(field.entries, found) for _ in range(value)]
            values.append([row[0] if len(row) == 1 else tuple(row) for row in rows])
        elif not field.fixed:
            values.append(value)
    return values


def unpack(text, body):
    """The opposite of `pack`, for the beginning of a body."""
    return open_values(layout(text), read(layout(text), body)[0])


class RequestTable:
    """What each request looks like."""

    def __init__(self, path=pathlib.Path(__file__).with_name("requests.txt")):
        self.layouts = {}  # {code: {name: fields}}
        self.signs = {}  # {name: "*" or "(*)"}, as the rows are marked
        for line in path.read_text().splitlines():
            if line and not line.startswith("#"):
                self.add(line)

    def add(self, line):
        """A row takes the place of one with the same code and name."""
        code, name, *fields = line.split(" ", 2)
        if mark := re.search(r"\(?\*\)?$", line):
            self.signs[name] = mark[0]
        self.layouts.setdefault(int(code, 16), {})[name] = layout(" ".join(fields))

    def names(self):
        return {name for layouts in self.layouts.values() for name in layouts}

    def readings(self, code, body):
        """Every way to read a body as {name: fields}; there are several where requests share a code."""
        found = {}
        reasons = []
        for name, fields in self.layouts.get(code, {}).items():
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
