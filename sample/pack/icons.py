"""Icons and lettering, a line each in the files of icons/: the name in the package, the size, the kind and the rest.

    icons/101.png      64x64   tile blue 🍑      a sign on a square with round corners
    hud/bag.png        72x72   disc red 🎒       on a medal with a golden rim; "glaive" stands for the one that no sign shows
    hud/lock.png       32x32   bare 🔒           alone
    icons/102.png      64x64   thing 🍑          alone, with room for the frame of an item slot
    icons/103.png      64x64   flask red         a potion
    icons/104.png      64x64   glaive steel      a blade on a pole
    hud/money.png      18x18   coin gold         with a square hole
    slots/green.png    64x64   plate green       the square without a sign; "rim" is its edge alone
    fonts/victory.png  240x64  word gold Victory!
    map/task.png       32x88   raised gold ?     a word in the upper half, with room below it
    fonts/digits.png   13x18   strip white /0123456789      one cell of this size for each character
"""
import drawing
import image_sets
from sources import Job

COLOURS = {
    "grey": "#8d949c>#4a5058", "green": "#6cc070>#27683a", "blue": "#62a8ec>#234e96", "purple": "#b784ec>#552c96",
    "orange": "#f8b04c>#b4541a", "red": "#e46a54>#8a2420", "brown": "#a5794e>#503422", "jade": "#58b8a0>#1f5c58",
    "night": "#46586a>#1a232d", "gold": "#fff0a8>#eaa62e", "white": "#ffffff>#e4e4e4",
    "steel": "#dfe6ec>#8d97a2",
}
DROPPED_SIZE = 56, 56
INK = "#2e1c16"


def bare(width, height, sign, share=0.96):
    return [f'sign {width / 2},{height / 2} "{sign}" size={min(width, height) * share}']


def tile(width, height, rest):
    colour, sign = rest.split()
    return [f"box 0.5,0.5 {width - 1},{height - 1},{width / 8} {COLOURS[colour]} edge={INK} width=1",
            f"in oval {width / 2},{height / 2} {width / 3},{height / 3} #ffffff alpha=0.3 soft={width / 8}",
            *bare(width, height, sign, 0.74)]


def thing(width, height, sign):
    return bare(width, height, sign, 0.72)


def flask(width, height, colour):
    unit = width / (40 if width > 40 else 30)  # a large one leaves room for the frame of an item slot

    def at(x, y):
        return f"{width / 2 + x * unit},{height / 2 + y * unit}"

    def size(*sides):
        return ",".join(str(side * unit) for side in sides)

    return [f"box {at(-3.5, -14)} {size(7, 5, 1.5)} {COLOURS['brown']} edge={INK}",
            f"box {at(-4, -10)} {size(8, 7, 1)} #dcecf2 edge={INK}",
            f"oval {at(0, 4)} {size(10.5, 10)} #dcecf2",
            f"in box {at(-11, -1.5)} {size(22, 16)} {COLOURS[colour]}",
            f"in oval {at(-5, 2)} {size(1.6, 3.4)} #ffffff alpha=0.7 turn=20",
            f"oval {at(0, 4)} {size(10.5, 10)} edge={INK}"]


def glaive(width, height, colour, share=1):
    """As the figures carry it. No sign shows one."""
    def at(*points):
        return " ".join(f"{width / 2 + (x / 72 - 0.5) * long},{height / 2 + (y / 72 - 0.5) * long}" for x, y in points)

    long = min(width, height) * share
    pole, blade = at((9, 66), (40, 35)), at((35, 35), (35, 35), (40, 29), (37, 23), (37, 23), (44, 23), (53, 11), (54, 1), (54, 1),
                                            (64, 11), (63, 23), (55, 33), (45, 35), (40, 39), (40, 39))
    return [f"line {pole} {INK} width={long / 10}", f"line {pole} #a5794e width={long / 18}",
            f"blob {blade} {COLOURS[colour]} edge={INK} width={long / 36}", f"line {at((34, 33), (42, 41))} #eaa62e width={long / 14}"]


def coin(width, height, colour):
    x, y, radius = width / 2, height / 2, width * 0.44
    return [f"oval {x},{y} {radius},{radius} {COLOURS[colour]} edge={INK} width={max(1, width / 24)}",
            f"oval {x},{y} {radius * 0.76},{radius * 0.76} edge=#9c6a2c width={max(0.8, width / 28)}",
            f"box {x - radius * 0.3},{y - radius * 0.3} {radius * 0.6},{radius * 0.6} {INK}"]


def plate(width, height, colour):
    return [f"box 1,1 {width - 2},{height - 2},{width / 12} {COLOURS[colour]}",
            f"in box 0,0 {width},{height} #10161c alpha=0.5",
            f"in oval {width / 2},{height / 2} {width / 3},{height / 3} #ffffff alpha=0.22 soft={width / 8}"]


def rim(width, height, colour):
    return [f"box 1.5,1.5 {width - 3},{height - 3},{width / 12} edge={COLOURS[colour].split('>')[0]} width=2.4"]


def disc(width, height, rest):
    colour, sign = rest.split()
    x, y = width / 2, height / 2
    return [f"oval {x},{y} {x - 1},{y - 1} {COLOURS['gold']} edge={INK}",
            f"oval {x},{y} {x * 0.86},{y * 0.86} {COLOURS[colour]} edge={INK} width=1",
            f"in oval {x},{y * 0.6} {x * 0.6},{y * 0.4} #ffffff alpha=0.25 soft={width / 16}",
            *(glaive(width, height, "steel", 0.68) if sign == "glaive" else bare(width, height, sign, 0.6))]


def lettering(x, width, height, colour, text, size=0.82, inked=1):
    """`size` is the font's, as a share of the height; `inked` the share of the text's length that its strokes span."""
    edge = max(1, height / 18)
    return (f'text {x},{height / 2} "{text}" {COLOURS[colour]} size={height * size} fit={(width - 2 * edge) / inked} '
            f"edge={INK} width={edge}")


def word(width, height, rest):
    return [lettering(width / 2, width, height, *rest.split(maxsplit=1))]


def raised(width, height, rest):
    return word(width, height / 2, rest)


def strip(width, height, rest):
    """Digits fill their cells, or a number would fall apart into single ones."""
    colour, characters = rest.split(maxsplit=1)
    return [lettering(width * (i + 0.5), width, height, colour, character, size=1.06, inked=0.88)
            for i, character in enumerate(characters)]


KINDS = {kind.__name__: kind for kind in (bare, thing, flask, glaive, coin, tile, plate, rim, disc, word, raised, strip)}


def icon(line):
    name, size, kind, rest = line.split(maxsplit=3)
    width, height = (int(side) for side in size.split("x"))
    shapes = KINDS[kind](width, height, rest)
    cells = len(shapes) if kind == "strip" else 1
    picture = drawing.draw(width * cells, height, shapes, {})
    yield name, image_sets.png(picture)
    if name.startswith("icons/"):  # an item looks the same when it lies on the ground
        yield f"mini_{name}", image_sets.png(picture.resize(DROPPED_SIZE))


def build(source):
    return (Job(icon, line) for line in source.lines("icons", "*.txt"))
