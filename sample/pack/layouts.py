"""GUI-XML layouts, each from a file of layouts/. A line is a widget: its element or short form, its name, place and
size, its text, and the attributes that differ from those of looks.toml. What stands further to the right lies in the
widget above it:

    window shop 640x460 "Tower shop" close=guanbi1
        tab all|gear|props 24,52 120x40 "All|Gear|Props"
        list goods 24,96 -48x280
        row line 0,0 580x72 visible=false
            slot icon# 8,c 56x56 *3
            label price r150,c 120x28 "0" color=gold align=right
            button buy r12,c 120x44 "Buy"
        UEImageBox coin 24,b24 32x32 imageAtlas=icon/coin

    forms       are in forms.toml, with their options; "icon/coin" is a brick of an image set, "card" a frame of looks.toml
    place       x,y from the upper left of the widget around; r12 and b24 count from its right and bottom, c is its middle
    size        -48 is that of the widget around less 48, -0 all of it
    repeats     "*3" with "#" in the names (from=1), or names parted by "|"; texts parted by "|" go one to each. They stand
                side by side, gap=8 apart; columns=1 puts them below each other, any other number in a grid
    text        size=18, color=gold (or rrggbb), align=left, center or right
"""
import re
import shlex
import xml.etree.ElementTree as xml
from dataclasses import dataclass, field

from image_sets import numbered_blocks

PACKAGE = "com.v2q.studio.ui.edit.gui."
ROOT = "pelkui/"
SCREEN = (960, 640)
PLACE = re.compile(r"(c|r?-?[\d.]+),(c|b?-?[\d.]+)")
SIZE = re.compile(r"(-?[\d.]+)x(-?[\d.]+)")
ALIGNMENTS = {"left": "L_C", "center": "C_C", "right": "R_C"}


def brick_references(source):
    """How layouts name the bricks of each image set: by file, set and number."""
    references = {}
    for description in source.descriptions("resources"):
        file = next((file for file in description["files"] if file.startswith(ROOT + "res/")), None)
        for name, images in description.get("images", {}).items() if file else ():
            for number, brick, *_ in numbered_blocks(images):
                references[f"{name}/{brick}"] = f"#{file.removeprefix(ROOT + 'res/')}|{name}|{number}"
    return references


@dataclass
class Line:
    kind: str
    name: str
    place: tuple = ("0", "0")
    size: tuple = None
    times: int = 1
    settings: dict = field(default_factory=dict)
    inner: list = field(default_factory=list)


def parse_line(text):
    kind, name, *words = shlex.split(text)
    line = Line(kind, name, times=name.count("|") + 1)
    for word in words:
        if setting := re.fullmatch(r"(\w+)=(.*)", word, re.DOTALL):
            line.settings[setting[1]] = setting[2]
        elif f'"{word}"' in text:
            line.settings["text"] = word
        elif place := PLACE.fullmatch(word):
            line.place = place.groups()
        elif size := SIZE.fullmatch(word):
            line.size = size.groups()
        elif re.fullmatch(r"\*\d+", word):
            line.times = int(word[1:])
        else:
            raise ValueError(f"what is {word} in: {text.strip()}")
    return line


def parse(text):
    """The outermost lines, with those inside them."""
    outermost = []
    around = [(-1, outermost)]
    for row in text.splitlines():
        if not row.strip() or row.lstrip().startswith("#"):
            continue
        depth = len(row) - len(row.lstrip())
        while around[-1][0] >= depth:
            around.pop()
        line = parse_line(row)
        around[-1][1].append(line)
        around.append((depth, line.inner))
    return outermost


def length(word, room):
    return round(room + float(word) if word.startswith("-") else float(word))


def position(word, extent, room):
    if word == "c":
        return (room - extent) // 2
    return round(room - extent - float(word[1:]) if word[0] in "rb" else float(word))


class Looks:
    def __init__(self, source):
        self.frames, self.widgets, self.colours, self.forms = {}, {}, {}, {}
        for looks in source.descriptions("layouts"):
            for table in ("frames", "widgets", "colours", "forms"):
                getattr(self, table).update(looks.get(table, {}))
        self.bricks = brick_references(source)

    def text(self, value):
        return str(value).lower() if isinstance(value, bool) else self.bricks.get(value, str(value))

    def spelled_out(self, kind, settings):
        """Size, colour and alignment of the text, as this kind of widget calls them."""
        for key, value in settings.items():
            if key == "size":
                yield from {"textFont": f"Helvetica-Bold,{value},0", "textFontSize": value, "text_size": value}.items()
            elif key == "color":
                yield "unfocusTextColor" if "Button" in kind else "textColor", "ff" + self.colours.get(value, value)
            elif key == "align":
                yield "text_anchor", ALIGNMENTS[value]
            else:
                yield "Text" if key == "text" and kind in ("UETextBox", "UETextInput") else key, value

    def element(self, kind, settings):
        element = xml.Element(PACKAGE + kind)
        defaults = self.widgets["all"] | self.widgets.get(kind, {})
        for key, value in (defaults | dict(self.spelled_out(kind, settings))).items():
            if "layout" in key:
                xml.SubElement(element, key, {name: self.text(entry) for name, entry in self.frames[value].items()})
            else:
                element.set(key, self.text(value))
        xml.SubElement(element, "childs")
        return element

    def widget(self, kind, settings):
        """Of an element or a form. What a form has no option for goes to its first line."""
        if kind.startswith("UE"):
            return self.element(kind, settings)
        options = dict(self.forms[kind])
        lines = options.pop("lines")
        options |= {key: settings.pop(key) for key in list(options) if key in settings}
        first, = parse(lines.format(**{key: shlex.quote(str(value)) for key, value in options.items()}))
        if first.size and "width" not in settings:
            settings |= zip(("width", "height"), map(int, first.size))
        element = self.widget(first.kind, first.settings | settings)
        self.fill(element, first.inner, None)
        return element

    def fill(self, parent, lines, number):
        room = (int(parent.get("width", 0)), int(parent.get("height", 0)))
        for line in lines:
            for element, own_number in self.repeats(line, room, number):
                self.fill(element, line.inner, own_number)
                parent.find("childs").append(element)

    def repeats(self, line, room, number):
        """The widgets of a line, each with what "#" stands for in and below it."""
        settings = dict(line.settings)
        first, gap = int(settings.pop("from", 1)), int(settings.pop("gap", 8))
        columns = int(settings.pop("columns", line.times))
        if line.size:
            settings |= zip(("width", "height"), map(length, line.size, room))
        for index in range(line.times if line.name else 0):
            own = first + index if line.times > 1 else number
            one = settings | {"name": line.name}
            for key in ("name", "text"):
                if key in one and own is not None:
                    parts = one[key].split("|") if line.times > 1 else [one[key]]
                    one[key] = parts[index % len(parts)].replace("#", str(own))
            element = self.widget(line.kind, one)
            counts = (min(columns, line.times), -(-line.times // columns))
            steps = (index % columns, index // columns)
            for axis, extent, word, count, step, space in zip("xy", ("width", "height"), line.place, counts, steps, room):
                stride = int(element.get(extent, 0)) + gap
                if axis not in settings:
                    element.set(axis, str(position(word, stride * count - gap, space) + stride * step))
            yield element, own

    def layout(self, text):
        file = self.element("UERoot", dict(zip(("width", "height"), SCREEN)))
        lines = parse(text)
        self.fill(file, lines, None)
        root = file.find("childs")[0]
        xml.indent(root)
        return xml.tostring(root, "utf-8", xml_declaration=True)


def build(source):
    looks = Looks(source)
    for name, path in source.files("layouts", "*.txt"):
        try:
            yield ROOT + name.removesuffix(".txt") + ".gui.xml", looks.layout(path.read_text())
        except (KeyError, ValueError) as error:
            raise SystemExit(f"pack: {path}: {error!r}") from None
