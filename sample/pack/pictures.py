"""Single pictures, drawn from the descriptions in source/pictures."""
import drawing
import image_sets
import textures
from sources import Job

LARGE = 500  # pixels; from here on the edges are smooth enough with half the care


def drawn(name, text, palette):
    size, *shapes = text.strip().splitlines()
    width, height = (int(side) for side in size.split("x"))
    picture = drawing.draw(width, height, shapes, palette, 2 if width > LARGE else 4)
    yield name, textures.jpeg(picture, "#000000") if name.endswith(".jpg") else image_sets.png(picture)


def build(source):
    for description in source.descriptions("pictures"):
        for name, text in description["pictures"].items():
            yield Job(drawn, name, text, description.get("palette", {}))
