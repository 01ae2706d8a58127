"""Sprite sheets: a picture and the list of its frames, for each file of source/sheets. Its bricks are drawn as those of
image sets are; "hit" becomes the frame "hit.png"."""
import xml.etree.ElementTree as xml

from image_sets import drawn_bricks, image_set
from sources import Job, read_toml


def frame_list(clips):
    document = xml.Element("plist", version="1.0")
    sheet = xml.SubElement(document, "dict")
    xml.SubElement(sheet, "key").text = "frames"
    frames = xml.SubElement(sheet, "dict")
    for x, y, width, height, name in clips:
        xml.SubElement(frames, "key").text = f"{name}.png"
        frame = xml.SubElement(frames, "dict")
        xml.SubElement(frame, "key").text = "frame"
        xml.SubElement(frame, "string").text = f"{{{{{x},{y}}},{{{width},{height}}}}}"
    xml.indent(document)
    return xml.tostring(document, "utf-8", xml_declaration=True)


def files_of(name, sheet):
    record, pictures = image_set(0, name, "group", drawn_bricks(sheet, sheet["palette"]))
    yield f"{name}.plist", frame_list(record.clips)
    yield from pictures.items()


def build(source):
    for name, path in source.files("sheets", "*.toml"):
        yield Job(files_of, name.removesuffix(".toml"), read_toml(path))
