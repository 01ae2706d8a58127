"""Single pictures, drawn from source/pictures/drawn.toml."""
import tomllib

import drawing
import image_sets


def build(source):
    description = tomllib.loads((source / "pictures" / "drawn.toml").read_text())
    for name, text in description["pictures"].items():
        size, *shapes = text.strip().splitlines()
        width, height = (int(side) for side in size.split("x"))
        yield name, image_sets.png(drawing.draw(width, height, shapes, description["palette"]))
