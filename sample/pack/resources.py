"""The content editor's resource files, each from one description in source/resources. "files" in it names what it
becomes: ".bin", ".xml" and ".yq" are the three forms. The pictures lie beside them."""
import puppet
import resource_forms as forms
import terrain
from image_sets import drawn_bricks, image_set
from sources import Job, read_toml

BOX_KINDS = ("map", "atk", "def", "ext")


def pair(text):
    return tuple(int(value) for value in text.replace("x", ",").split(","))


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


def read_motion(animation, figure, sizes, zoom=1):
    """The frames of a puppet. "boxes" hold for all of them."""
    motion, view = figure["motions"][animation["motion"]], figure[animation.get("view", "front")]
    _, boxes, alpha = read_frame(animation.get("boxes", ""))
    for frame in range(motion["frames"]):
        parts = puppet.frame_of(view, motion, frame, sizes, animation.get("mirrored", False), zoom)
        yield [(brick, x, y, "NONE", *numbers) for brick, x, y, *numbers in parts], boxes, alpha


def rows_of(rows, boxes):
    """The animations of a figure that walks about: two for each action, first from behind, then from the front."""
    for row in range(rows["count"]):
        motion = rows.get(str(row if row % 2 else row - 1), "wait")
        # The first one looks to the upper left, all others from behind to the upper right, unless the figure says so.
        yield {"name": str(row), "motion": motion, "boxes": boxes, "view": "back" if row % 2 else "front",
               "mirrored": row == 1 or row % 2 == 1 and "backsLookLeft" in rows}


def sprite(index, name, source, pictures, figure, zoom):
    record = forms.Sprite(index, name, source["images"], source.get("blend", ""), source.get("complex", False),
                          lines=source.get("lines", []))
    sizes = {brick: [length // zoom for length in picture.size] for brick, picture in pictures.items()}
    numbers = {brick: number for number, brick in enumerate(pictures)}
    parts, scene_frames, boxes, box_frames = Numbered(), Numbered(), Numbered(), Numbered()
    animations = source.get("animations") or rows_of(figure["rows"], source.get("boxes", ""))
    for animation in animations:
        if "frames" in animation:
            described = (read_frame(line) for line in animation["frames"].strip().splitlines())
        else:
            described = read_motion(animation, figure, sizes, zoom)
        frames = []
        for shown, touched, alpha in described:
            scene = scene_frames.of(tuple(parts.of(part) for part in shown))
            touch = tuple(box_frames.of(tuple(boxes.of(box) for box in touched[kind])) for kind in BOX_KINDS)
            frames.append(forms.Frame(scene, touch, alpha))
        record.animations.append((animation["name"], frames))
    record.parts = [forms.Part(numbers[brick], x, y, forms.TRANSFORMS.index(trans), *values)
                    for brick, x, y, trans, *values in parts]
    record.boxes = [(mask, *(length * zoom for length in box)) for mask, *box in boxes]
    record.scene_frames, record.box_frames = list(scene_frames), list(box_frames)
    return record


# ---- Maps and worlds ----

BLOCKED = 0x00FF0000


def tile_map(index, name, source, bricks, land):
    """A layer is a picture of signs, and the legend says which brick a sign is and how it lies. With "columns" the map
    shows all bricks in their order. Otherwise it shows the land."""
    if "legend" in source:
        legend = {}
        for sign, meaning in source["legend"].items():
            brick, trans = (meaning.split() + ["NONE"])[:2]
            legend[sign] = bricks.index(brick), forms.TRANSFORMS.index(trans), 0
        layers = [[[legend.get(sign, terrain.NOTHING) for sign in row] for row in layer.strip("\n").splitlines()]
                  for layer in source["layers"]]
    elif "columns" in source:
        cells = [(number, 0, 0) for number in range(len(bricks))]
        layers = [[cells[i:i + source["columns"]] for i in range(0, len(cells), source["columns"])]]
    else:
        layers = terrain.layers(land, bricks)
    return forms.Map(index, name, source["images"], pair(source["cell"]), layers,
                     [tuple(block) for block in source.get("blocks", [])])


def things_of(source, cell, land, pictures):
    """What the description lists, and what its signs say for the land. "tile" names a brick."""
    things = {kind: list(source.get(kind, [])) for kind in forms.THINGS}
    for y, row in enumerate(land.rows):
        for x, sign in enumerate(row):
            if thing := source.get("signs", {}).get(sign):
                foot = {"x": x * cell[0] + cell[0] // 2, "y": (y + 1) * cell[1] - 4}
                things[thing["kind"]].append({"id": f"{x},{y}"} | thing | foot)
    for thing in things["unit_image"]:
        if "tile" in thing:
            thing["tile_id"] = list(pictures[thing["img_name"]]).index(thing["tile"])
    return {kind: [{"index": i, **thing} for i, thing in enumerate(entries)] for kind, entries in things.items()}


def world(index, name, source, land, pictures):
    """Nobody walks where the land has one of the "closed" signs. Other cells hold their type of ground."""
    cell, types = pair(source["cell"]), source.get("ground_types", {})
    columns = [[BLOCKED if row[x] in source["closed"] else types.get(row[x], 0) for row in land.rows]
               for x in range(land.width)]
    return forms.World(index, name, cell, (land.width * cell[0], land.height * cell[1]), columns,
                       things_of(source, cell, land, pictures), [tuple(link) for link in source.get("links", [])],
                       source.get("data", ""))


def resource(source, figures):
    """The records, and the pictures by their names in the resource's folder. With "zoom" puppets are that much larger."""
    record, files, pictures, zoom = forms.Resource(), {}, {}, source.get("zoom", 1)
    figure = source if "motions" in source else figures.get(source.get("figure"))
    land = terrain.Land(source["land"]) if "land" in source else None
    for i, (name, images) in enumerate(source.get("images", {}).items()):
        pictures[name] = drawn_bricks(images, source.get("palette", {}), zoom)
        images_record, its_files = image_set(i, name, images["form"], pictures[name])
        record.images.append(images_record)
        files |= its_files
    for i, (name, entry) in enumerate(source.get("sprites", {}).items()):
        record.sprites.append(sprite(i, name, entry, pictures[entry["images"]], figure, zoom))
    for i, (name, entry) in enumerate(source.get("maps", {}).items()):
        record.maps.append(tile_map(i, name, entry, list(pictures[entry["images"]]), land))
    for i, (name, entry) in enumerate(source.get("worlds", {}).items()):
        record.worlds.append(world(i, name, entry, land, pictures))
    return record, files


def read_figures(source):
    return {path.stem: read_toml(path) for path in source.paths("figures", "*.toml")}


def written(file, record):
    """In the form that the file's ending asks for."""
    return next(write for ending, write in forms.FORMS.items() if file.endswith(ending))(record)


def files_of(description, names, figures):
    """The resource in each of its files, and its pictures beside the first."""
    record, pictures = resource(description, figures)
    for name in names:
        yield name, written(name, record)
    folder = names[0].rpartition("/")[0]
    for name, data in pictures.items():
        yield f"{folder}/{name}", data


def job(description, names, figures):
    its_figure = {name: figure for name, figure in figures.items() if name == description.get("figure")}
    return Job(files_of, description, names, its_figure)


def build(source):
    figures = read_figures(source)
    return (job(description, description["files"], figures) for description in source.descriptions("resources"))
