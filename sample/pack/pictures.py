"""Single pictures, drawn from the descriptions in source/pictures."""
import tomllib

import drawing
import image_sets
import textures

LARGE = 500  # pixels; from here on the edges are smooth enough with half the care


def build(source):
    for path in sorted((source / "pictures").glob("*.toml")):
        description = tomllib.loads(path.read_text())
        for name, text in description["pictures"].items():
            size, *shapes = text.strip().splitlines()
            width, height = (int(side) for side in size.split("x"))
            picture = drawing.draw(width, height, shapes, description["palette"], 2 if width > LARGE else 4)
            yield name, textures.jpeg(picture, "#000000") if name.endswith(".jpg") else image_sets.png(picture)
