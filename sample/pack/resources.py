"""The content editor's resource files, each from one description in source/resources. "files" in it names what it
becomes: ".bin", ".xml" and ".yq" are the three forms. The pictures lie beside them."""
import io
import tomllib

from PIL import Image

import drawing
import resource_forms as forms

BOX_KINDS = ("map", "atk", "def", "ext")


def pair(text):
    return tuple(int(value) for value in text.replace("x", ",").split(","))


def png(image):
    data = io.BytesIO()
    image.save(data, "PNG")
    return data.getvalue()


# ---- Image sets ----


def drawn_bricks(description, palette):
    """Blocks of lines: the brick's name and size, then its shapes."""
    bricks = {}
    for block in description.strip().split("\n\n"):
        head, *shapes = block.splitlines()
        name, size = head.split()
        bricks[name] = drawing.draw(*pair(size), shapes, palette)
    return bricks


def arranged(pictures, side):
    """Pages of places, the highest pictures first. Each picture has a pixel of room around it."""
    pages, x, y, row = [{}], 0, 0, 0
    for name, picture in sorted(pictures.items(), key=lambda entry: (-entry[1].height, entry[0])):
        width, height = picture.width + 2, picture.height + 2
        if x + width > side:
            x, y, row = 0, y + row, 0
        if y + height > side:
            pages.append({})
            x, y, row = 0, 0, 0
        pages[-1][name] = x + 1, y + 1
        x, row = x + width, max(row, height)
    return pages


def page_image(pictures, places, side):
    """Around each picture its own border goes on, for filters look one pixel further."""
    page = Image.new("RGBA", (side, side))
    for name, (x, y) in places.items():
        picture = pictures[name]
        page.paste(picture.resize((picture.width + 2, picture.height + 2), Image.NEAREST), (x - 1, y - 1))
        page.paste(picture, (x, y))
    return page


def image_set(index, name, form, pictures):
    """The record, and its files by their names in the resource's folder. The form is "tile", "group" or, for a large
    picture in pieces, the side of a piece."""
    record = forms.Images(index, name, form == "tile", "png24", [])
    if form == "tile":
        record.clips = [(0, 0, *picture.size, brick) for brick, picture in pictures.items()]
        return record, {f"{name}/{i}.png": png(picture) for i, picture in enumerate(pictures.values())}

    side = form
    if form == "group":
        side = next(side for side in (1 << bits for bits in range(4, 12)) if len(arranged(pictures, side)) == 1)
    pages = arranged(pictures, side)
    columns = min(len(pages), 2)
    corners = [(i % columns, i // columns) for i in range(len(pages))]
    places = {brick: (x + column * side, y + row * side)
              for (column, row), page in zip(corners, pages) for brick, (x, y) in page.items()}
    record.clips = [(*places[brick], *picture.size, brick) for brick, picture in pictures.items()]
    images = [png(page_image(pictures, page, side)) for page in pages]
    if form == "group":
        return record, {f"{name}.png": images[0]}
    record.split = side
    record.size = columns * side, (corners[-1][1] + 1) * side
    return record, {f"{name}_{column}_{row}.png": image for (column, row), image in zip(corners, images)}


# ---- Sprites ----


class Numbered(dict):
    """Numbers equal things once."""

    def of(self, thing):
        return self.setdefault(thing, len(self))


def read_frame(line):
    """"hat 4,-50 turn=10; def -16,-60 32,60": the parts, the first on top, the boxes by kind, and the opacity."""
    parts, boxes, alpha = [], {kind: [] for kind in BOX_KINDS}, 1.0
    for item in filter(None, (item.strip() for item in line.split(";"))):
        name, *words = item.split()
        if name == "fade":
            alpha = float(words[0])
            continue
        options = dict(word.split("=") for word in words if "=" in word)
        points = [pair(word) for word in words if "=" not in word]
        if name in BOX_KINDS:
            boxes[name].append((int(options.get("mask", 1)), *points[0], *points[1]))
        else:
            parts.append((name, *points[0], options.get("trans", "NONE"), float(options.get("alpha", 1)),
                          float(options.get("turn", 0)), *(float(s) for s in options.get("scale", "1,1").split(","))))
    return parts, boxes, alpha


def sprite(index, name, source, bricks):
    record = forms.Sprite(index, name, source["images"], source.get("blend", ""), source.get("complex", False),
                          lines=source.get("lines", []))
    parts, scene_frames, boxes, box_frames = Numbered(), Numbered(), Numbered(), Numbered()
    for animation in source["animations"]:
        frames = []
        for line in animation["frames"].strip().splitlines():
            shown, touched, alpha = read_frame(line)
            scene = scene_frames.of(tuple(parts.of(part) for part in shown))
            touch = tuple(box_frames.of(tuple(boxes.of(box) for box in touched[kind])) for kind in BOX_KINDS)
            frames.append(forms.Frame(scene, touch, alpha))
        record.animations.append((animation["name"], frames))
    record.parts = [forms.Part(bricks.index(brick), x, y, forms.TRANSFORMS.index(trans), *numbers)
                    for brick, x, y, trans, *numbers in parts]
    record.scene_frames, record.boxes, record.box_frames = list(scene_frames), list(boxes), list(box_frames)
    return record


# ---- Maps and worlds ----

NOTHING = -1, 0, 0
BLOCKED = 0x00FF0000


def tile_map(index, name, source, bricks):
    """A layer is a picture of signs. The legend says which brick a sign is, and how it lies."""
    legend = {}
    for sign, meaning in source["legend"].items():
        brick, trans = (meaning.split() + ["NONE"])[:2]
        legend[sign] = bricks.index(brick), forms.TRANSFORMS.index(trans), 0
    layers = [[[legend.get(sign, NOTHING) for sign in row] for row in layer.strip("\n").splitlines()]
              for layer in source["layers"]]
    return forms.Map(index, name, source["images"], pair(source["cell"]), layers,
                     [tuple(block) for block in source.get("blocks", [])])


def world(index, name, source):
    """The ground is a picture, too: nobody walks where it has a "#"."""
    rows = source["ground"].strip("\n").splitlines()
    cell = pair(source["cell"])
    things = {kind: [{"index": i, **thing} for i, thing in enumerate(source.get(kind, []))] for kind in forms.THINGS}
    terrain = [[BLOCKED if row[x] == "#" else 0 for row in rows] for x in range(len(rows[0]))]
    return forms.World(index, name, cell, (len(rows[0]) * cell[0], len(rows) * cell[1]), terrain, things,
                       [tuple(link) for link in source.get("links", [])], source.get("data", ""))


def resource(source):
    """The records, and the pictures by their names in the resource's folder."""
    record, pictures, bricks = forms.Resource(), {}, {}
    for i, (name, images) in enumerate(source.get("images", {}).items()):
        drawn = drawn_bricks(images["bricks"], source.get("palette", {}))
        bricks[name] = list(drawn)
        images_record, files = image_set(i, name, images["form"], drawn)
        record.images.append(images_record)
        pictures |= files
    for i, (name, entry) in enumerate(source.get("sprites", {}).items()):
        record.sprites.append(sprite(i, name, entry, bricks[entry["images"]]))
    for i, (name, entry) in enumerate(source.get("maps", {}).items()):
        record.maps.append(tile_map(i, name, entry, bricks[entry["images"]]))
    for i, (name, entry) in enumerate(source.get("worlds", {}).items()):
        record.worlds.append(world(i, name, entry))
    return record, pictures


def build(source):
    for path in sorted((source / "resources").rglob("*.toml")):
        description = tomllib.loads(path.read_text())
        record, pictures = resource(description)
        for file in description["files"]:
            yield file, next(write for ending, write in forms.FORMS.items() if file.endswith(ending))(record)
        folder = description["files"][0].rpartition("/")[0]
        for name, data in pictures.items():
            yield f"{folder}/{name}", data
