"""Small pictures from a few lines of text. Each line is a shape, painted over those before it:

    oval 20,22 14,13 skin edge=ink       centre and radii
    box 4,4 24,10,3 red>wine             corner, size and radius of the corners
    poly 0,0 10,4 0,8 gold               straight sides
    blob 2,2 20,6 12,18 #4060a0          the same points with smooth sides
    line 0,0 5,5 9,2 ink width=2         open and straight
    curve 0,0 5,5 9,2 ink width=2        open and smooth
    text 40,12 "Sold" red size=18        bold, about its middle; "fit" squeezes it to a width
    sign 32,32 "🍑" size=48              a coloured sign of the emoji font

The colour is a name of the palette or #rrggbb; "a>b" runs from the top to the bottom. "edge" outlines a shape, "width"
is that of lines and edges, "alpha" 0 to 1, "soft" the radius of a blur, "turn" degrees about the shape's middle. A line
that begins with "in" shows only inside the last shape without it.
"""
import functools
import math
import re

from PIL import Image, ImageChops, ImageDraw, ImageFilter, ImageFont

LETTERS = "DejaVuSans-Bold.ttf"
SIGNS, SIGN_SIZE = "NotoColorEmoji.ttf", 109  # the one size that it has


def smooth(points, closed):
    """A curve through the points."""
    count = len(points)
    result = []
    for i in range(count if closed else count - 1):
        a, b, c, d = (points[j % count] if closed else points[min(max(j, 0), count - 1)] for j in range(i - 1, i + 3))
        for step in range(8):
            t = step / 8
            result.append(tuple(
                0.5 * (2 * q + (r - p) * t + (2 * p - 5 * q + 4 * r - s) * t * t + (3 * q - p - 3 * r + s) * t ** 3)
                for p, q, r, s in zip(a, b, c, d)))
    return result if closed else result + [points[-1]]


def oval(centre, radii, start=0, sweep=360):
    steps = max(40, round(max(radii) / 2))
    angles = [math.radians(start + sweep * i / steps) for i in range(steps if sweep == 360 else steps + 1)]
    return [(centre[0] + radii[0] * math.cos(a), centre[1] + radii[1] * math.sin(a)) for a in angles]


def box(corner, size):
    (x, y), (width, height, *radius) = corner, size
    r = radius[0] if radius else 0
    if not r:
        return [(x, y), (x + width, y), (x + width, y + height), (x, y + height)]
    corners = ((x + width - r, y + r, 270), (x + width - r, y + height - r, 0), (x + r, y + height - r, 90),
               (x + r, y + r, 180))
    return [point for cx, cy, start in corners for point in oval((cx, cy), (r, r), start, 90)]


OUTLINES = {
    "oval": lambda points: oval(*points),
    "box": lambda points: box(*points),
    "poly": lambda points: points,
    "blob": lambda points: smooth(points, True),
    "line": lambda points: points,
    "curve": lambda points: smooth(points, False),
}
OPEN = ("line", "curve")


def rgb(name, palette):
    value = palette.get(name, name)
    return tuple(int(value[i:i + 2], 16) for i in (1, 3, 5))


def paint(box, bounds, colour, palette):
    """A piece of the canvas in a colour; one that runs does so within the bounds."""
    size = box[2] - box[0], box[3] - box[1]
    top, _, bottom = colour.partition(">")
    if not bottom:
        return Image.new("RGB", size, rgb(top, palette))
    first, last = (Image.new("RGB", size, rgb(name, palette)) for name in (top, bottom))
    run = Image.new("L", size, 255)
    start, height = bounds[1] - box[1], max(1, bounds[3] - bounds[1])
    run.paste(0, (0, 0, size[0], start))
    run.paste(Image.linear_gradient("L").resize((size[0], height)), (0, start))
    return Image.composite(last, first, run)


def turned(points, degrees):
    xs, ys = [x for x, _ in points], [y for _, y in points]
    cx, cy = (min(xs) + max(xs)) / 2, (min(ys) + max(ys)) / 2
    cos, sin = math.cos(math.radians(degrees)), math.sin(math.radians(degrees))
    return [(cx + (x - cx) * cos - (y - cy) * sin, cy + (x - cx) * sin + (y - cy) * cos) for x, y in points]


@functools.cache
def font(name, size):
    return ImageFont.truetype(name, size)


class Canvas:
    def __init__(self, width, height, palette, scale):
        self.size = width * scale, height * scale
        self.palette = palette
        self.scale = scale
        self.image = Image.new("RGBA", self.size)
        self.inside = None

    def shape(self, line):
        quoted = re.search(r'"(.*)"', line)
        words = (line.replace(quoted[0], "") if quoted else line).split()
        clipped = words[0] == "in"
        kind, *words = words[clipped:]
        points = [tuple(float(value) for value in word.split(",")) for word in words if "," in word]
        options = dict(word.split("=") for word in words if "=" in word)
        colour = next((word for word in words if "," not in word and "=" not in word), None)
        if quoted:
            return {"text": self.text, "sign": self.sign}[kind](quoted[1], *points, colour, options)
        outline = turned(OUTLINES[kind](points), float(options.get("turn", 0)))
        outline = [(x * self.scale, y * self.scale) for x, y in outline]
        width = round(float(options.get("width", 1.3)) * self.scale)

        mask = Image.new("L", self.size)
        pen = ImageDraw.Draw(mask)
        if kind in OPEN:
            self.stroke(pen, outline, width)
        else:
            pen.polygon(outline, 255)
        if not clipped:
            self.inside = mask
        if colour:
            self.blend(mask, colour, options, clipped)
        if "edge" in options:
            mask = Image.new("L", self.size)
            self.stroke(ImageDraw.Draw(mask), outline + outline[:2], width)
            self.blend(mask, options["edge"], {}, clipped)

    def text(self, text, middle, colour, options):
        letters = font(LETTERS, round(float(options["size"]) * self.scale))
        length = letters.getlength(text)
        squeeze = min(1, float(options.get("fit", math.inf)) * self.scale / max(length, 1))
        edge = round(float(options.get("width", 1.3)) * self.scale)
        for stroke, its_colour in ((edge, options.get("edge")), (0, colour)):
            mask = Image.new("L", (math.ceil(self.size[0] / squeeze), self.size[1]))
            place = middle[0] * self.scale / squeeze, middle[1] * self.scale
            ImageDraw.Draw(mask).text(place, text, 255, letters, "mm", stroke_width=stroke)
            if its_colour:
                self.blend(mask.resize(self.size), its_colour, options, False)

    def sign(self, sign, middle, _colour, options):
        picture = Image.new("RGBA", (SIGN_SIZE * 2, SIGN_SIZE * 2))
        ImageDraw.Draw(picture).text((0, 0), sign, font=font(SIGNS, SIGN_SIZE), embedded_color=True)
        if not picture.getbbox():
            raise SystemExit(f"pack: the emoji font has no {sign}")
        picture = picture.crop(picture.getbbox()).rotate(-float(options.get("turn", 0)), Image.BICUBIC, expand=True)
        zoom = float(options["size"]) * self.scale / max(picture.size)
        picture = picture.resize([max(1, round(side * zoom)) for side in picture.size], Image.LANCZOS)
        layer = Image.new("RGBA", self.size)
        layer.paste(picture, [round(at * self.scale - side / 2) for at, side in zip(middle, picture.size)])
        self.image.alpha_composite(layer)

    @staticmethod
    def stroke(pen, points, width):
        pen.line(points, 255, width, "curve")
        for x, y in (points[0], points[-1]):
            pen.ellipse((x - width / 2, y - width / 2, x + width / 2, y + width / 2), 255)

    def blend(self, mask, colour, options, clipped):
        bounds = mask.getbbox()
        if not bounds:
            return
        soft = float(options.get("soft", 0)) * self.scale
        reach = math.ceil(soft * 3)
        box = (*(max(0, side - reach) for side in bounds[:2]),
               *(min(most, side + reach) for most, side in zip(self.size, bounds[2:])))
        mask = mask.crop(box)
        if soft:
            mask = mask.filter(ImageFilter.GaussianBlur(soft))
        if clipped:
            mask = ImageChops.multiply(mask, self.inside.crop(box))
        if "alpha" in options:
            alpha = float(options["alpha"])
            mask = mask.point(lambda value: round(value * alpha))
        layer = paint(box, bounds, colour, self.palette)
        layer.putalpha(mask)
        self.image.alpha_composite(layer, box[:2])


def draw(width, height, lines, palette, scale=4, zoom=1):
    """Drawn that much larger and then reduced: this makes smooth edges. The picture is `zoom` times as large as told."""
    canvas = Canvas(width, height, palette, scale * zoom)
    for line in lines:
        canvas.shape(line)
    # Reduced with the colours weighted by their alpha, or edges would darken.
    return canvas.image.convert("RGBa").reduce(scale).convert("RGBA")
