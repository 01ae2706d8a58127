"""GUI-XML layouts, each from a file of source/layouts. A line is a widget: its element, name, place and size, and the
attributes that differ from those of looks.toml. What stands further to the right lies in the widget above it:

    UERoot purse 300x60 uiAnchor=TOP_RIGHT layout=card
        UEImageBox coin 10,14 32x32 imageAtlas=icon/coin
        UELabel amount 50,10 200x40 text="12 000"

"icon/coin" is a brick of an image set that the layouts' folder has, and "card" a frame of looks.toml."""
import shlex
import tomllib
import xml.etree.ElementTree as xml

from image_sets import numbered_blocks

PACKAGE = "com.v2q.studio.ui.edit.gui."
ROOT = "pelkui/"


def brick_references(source):
    """How layouts name the bricks of each image set: by file, set and number."""
    references = {}
    for description in source.descriptions("resources"):
        file = next((file for file in description["files"] if file.startswith(ROOT + "res/")), None)
        for name, images in description.get("images", {}).items() if file else ():
            for number, brick, *_ in numbered_blocks(images):
                references[f"{name}/{brick}"] = f"#{file.removeprefix(ROOT + 'res/')}|{name}|{number}"
    return references


class Looks:
    def __init__(self, source):
        looks = tomllib.loads((source / "layouts/looks.toml").read_text())
        self.frames, self.widgets = looks["frames"], looks["widgets"]
        self.bricks = brick_references(source)

    def text(self, value):
        return str(value).lower() if isinstance(value, bool) else self.bricks.get(value, str(value))

    def widget(self, line):
        kind, name, *words = shlex.split(line)
        settings = self.widgets["all"] | self.widgets.get(kind, {}) | {"name": name}
        for word in words:
            key, given, value = word.partition("=")
            if given:
                settings[key] = value
            else:
                separator, keys = ("x", ("width", "height")) if "x" in word else (",", ("x", "y"))
                settings |= zip(keys, word.split(separator))
        element = xml.Element(PACKAGE + kind)
        for key, value in settings.items():
            if "layout" in key:
                frame = {name: self.text(setting) for name, setting in self.frames[value].items()}
                xml.SubElement(element, key, frame)
            else:
                element.set(key, self.text(value))
        return element

    def layout(self, text):
        root = xml.Element("file")
        parents = [(-1, root)]
        for line in text.splitlines():
            if not line.strip() or line.lstrip().startswith("#"):
                continue
            depth = len(line) - len(line.lstrip())
            while parents[-1][0] >= depth:
                parents.pop()
            element = self.widget(line)
            parents[-1][1].append(element)
            parents.append((depth, xml.SubElement(element, "childs")))
        xml.indent(root[0])
        return xml.tostring(root[0], "utf-8", xml_declaration=True)


def build(source):
    looks = Looks(source)
    for name, path in source.files("layouts", "*.txt"):
        yield ROOT + name.removesuffix(".txt") + ".gui.xml", looks.layout(path.read_text())
