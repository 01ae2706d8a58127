"""The view behind the login: the pictures of source/landscape.toml in the colours of each time of the day."""
import tomllib

import drawing
import image_sets


def lines_at(text, time):
    for line in filter(None, text.strip().splitlines()):
        if line.startswith("@"):
            times, line = line[1:].split(" ", 1)
            if time not in times.split(","):
                continue
        yield line


def build(source):
    landscape = tomllib.loads((source / "landscape.toml").read_text())
    for time, palette in landscape["times"].items():
        for name, text in landscape["pictures"].items():
            size, *shapes = lines_at(text, time)
            if shapes:
                picture = drawing.draw(*(int(side) for side in size.split("x")), shapes, palette, 2)
                yield f"fonts/{time}/{name}", image_sets.png(picture)
