"""The view behind the login: the pictures of source/landscape.toml in the colours of each time of the day."""
import drawing
import image_sets
from sources import Job, read_toml


def lines_at(text, time):
    for line in filter(None, text.strip().splitlines()):
        if line.startswith("@"):
            times, line = line[1:].split(" ", 1)
            if time not in times.split(","):
                continue
        yield line


def drawn(name, lines, palette):
    size, *shapes = lines
    if shapes:
        yield name, image_sets.png(drawing.draw(*(int(side) for side in size.split("x")), shapes, palette, 2))


def build(source):
    landscape = read_toml(source / "landscape.toml")
    for time, palette in landscape["times"].items():
        for name, text in landscape["pictures"].items():
            yield Job(drawn, f"fonts/{time}/{name}", list(lines_at(text, time)), palette)
