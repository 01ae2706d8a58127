"""The content editor's resource files in their three forms, written from one set of records."""
import json
import struct
from dataclasses import dataclass, field
from xml.sax.saxutils import escape, quoteattr

TRANSFORMS = ("NONE", "R_90", "R_180", "R_270", "MIRROR", "MR_90", "MR_180", "MR_270")
ANCHORS = ("L_T", "C_T", "R_T", "L_C", "C_C", "R_C", "L_B", "C_B", "R_B")


@dataclass
class Images:
    index: int
    name: str
    tile: bool
    info: str
    clips: list  # (x, y, width, height, text)
    ending: str = "png"
    split: int = 0
    size: tuple = (0, 0)


@dataclass
class Part:
    brick: int
    x: int
    y: int
    trans: int = 0
    alpha: float = 1.0
    rotate: float = 0.0
    scale_x: float = 1.0
    scale_y: float = 1.0


@dataclass
class Frame:
    parts: int  # a scene frame
    boxes: tuple  # collision frames for map, attack, defence and extra boxes
    alpha: float = 1.0


@dataclass
class Sprite:
    index: int
    name: str
    images: str
    blend: str = ""
    complex: bool = False
    parts: list = field(default_factory=list)
    scene_frames: list = field(default_factory=list)  # lists of part numbers
    boxes: list = field(default_factory=list)  # (mask, x, y, width, height)
    box_frames: list = field(default_factory=list)  # lists of box numbers
    animations: list = field(default_factory=list)  # (name, frames)
    lines: list = field(default_factory=list)


@dataclass
class Map:
    index: int
    name: str
    images: str
    cell: tuple  # pixels
    layers: list  # rows of cells (brick, transform, flags)
    block_types: list = field(default_factory=list)  # (mask, x1, y1, x2, y2, width, height)

    @property
    def size(self):
        return len(self.layers[0][0]), len(self.layers[0])


@dataclass
class World:
    index: int
    name: str
    cell: tuple
    size: tuple  # pixels
    terrain: list  # columns of cells
    things: dict = field(default_factory=dict)  # kind, as below, to dicts of its fields
    links: list = field(default_factory=list)  # (start, end)
    data: str = ""


@dataclass
class Resource:
    images: list = field(default_factory=list)
    sprites: list = field(default_factory=list)
    maps: list = field(default_factory=list)
    worlds: list = field(default_factory=list)


# What stands in a world, in the order of the binary form: the fields behind "index". All are 32-bit numbers but for
# texts, codes by name and the event's long id.
TEXTS = {"spr_name", "map_name", "img_name", "id", "images", "spr_data", "map_data", "img_data", "path_data",
         "region_data", "event_name", "event_file", "event_data"}
CODES = {"anchor": ANCHORS, "trans": TRANSFORMS}
THINGS = {
    "unit_sprite": "spr_name id images animate_id frame_id x y priority spr_data",
    "unit_map": "map_name id images x y priority map_data",
    "unit_image": "img_name id tile_id x y priority anchor trans img_data",
    "waypoint": "x y path_data",
    "region": "x y width height region_data",
    "music": "x y width height music_data interval randomNum iscirculate",
    "event": "id event_name event_file x y event_data",
}


def value_of(kind, thing, name):
    is_text = name in TEXTS and (kind, name) != ("event", "id")
    return thing.get(name, "" if is_text else CODES[name][0] if name in CODES else 0)


# ---- The binary form ----

VERSION = 0x01000002


def text(value):
    data = value.encode()
    return struct.pack("<H", len(data)) + data


def ints(*values):
    return struct.pack(f"<{len(values)}i", *values)


def listed(entries, write):
    return ints(len(entries)) + b"".join(write(entry) for entry in entries)


def number_list(numbers):
    return ints(len(numbers)) + struct.pack(f"<{len(numbers)}h", *numbers)


def binary_images(images):
    clips = b"".join(b"\1" + ints(*clip[:4]) + text(clip[4]) if clip[2] else b"\0" for clip in images.clips)
    return (ints(images.index) + text(images.name) + ints(len(images.clips)) + clips + text(images.ending)
            + struct.pack("?", images.tile) + text(images.info) + ints(*images.size, images.split) + text(""))


def binary_sprite(sprite):
    def part(p):
        return struct.pack("<hhhib6f", p.x, p.y, 0, p.brick, p.trans, p.alpha, p.rotate, p.scale_x, p.scale_y, 0, 0)

    def animation(entry):
        name, frames = entry
        return text(name) + listed(frames, lambda f: struct.pack("<5hf", f.parts, *f.boxes, f.alpha) + text(""))

    return (ints(sprite.index) + text(sprite.name) + text(sprite.images) + text(sprite.blend)
            + struct.pack("?", sprite.complex) + listed(sprite.parts, part) + listed(sprite.scene_frames, number_list)
            + listed(sprite.boxes, lambda box: struct.pack("<i4h", *box)) + listed(sprite.box_frames, number_list)
            + listed(sprite.animations, animation) + text("\n".join(sprite.lines)))


def binary_map(tiles):
    cells = [value for layer in tiles.layers for row in layer for cell in row for value in cell]
    return (ints(tiles.index) + text(tiles.name) + text(tiles.images) + ints(*tiles.size, *tiles.cell, len(tiles.layers))
            + listed(tiles.block_types, lambda block: ints(1, *block)) + ints(*cells) + text(""))


def binary_world(world):
    def thing(kind, entry):
        data = ints(entry["index"])
        for name in THINGS[kind].split():
            value = value_of(kind, entry, name)
            if name in CODES:
                value = CODES[name].index(value)
            if kind == "event" and name == "id":
                data += struct.pack("<q", value)
            else:
                data += text(value) if isinstance(value, str) else ints(value)
        if kind == "waypoint":
            data += listed([end for start, end in world.links if start == entry["index"]], ints)
        return data

    columns = world.terrain
    data = ints(world.index) + text(world.name)
    data += ints(len(columns), len(columns[0]), *world.cell, *world.size, *(cell for column in columns for cell in column))
    for kind in THINGS:
        data += listed(world.things.get(kind, []), lambda entry, kind=kind: thing(kind, entry))
    return data + text(world.data)


def to_binary(resource):
    return (b"CEFS" + struct.pack(">I", VERSION) + struct.pack("<q??", 0, False, False) + text("png")
            + b"CEIM" + listed(resource.images, binary_images) + b"CESP" + listed(resource.sprites, binary_sprite)
            + b"CEMP" + listed(resource.maps, binary_map) + b"CEWD" + listed(resource.worlds, binary_world))


# ---- The text forms ----


@dataclass
class Element:
    name: str
    attributes: dict = field(default_factory=dict)
    children: list = field(default_factory=list)
    text: object = None


def commas(values):
    return ",".join(str(value) for value in values)


def rows(lists):
    return "".join("{" + commas(values) + "}," for values in lists)


def strings(values):
    return "".join(f"{len(value.encode())},{value}," for value in values)


def images_element(images):
    clips = [Element("clip", {"index": i, "x": x, "y": y, "width": width, "height": height, "data": data})
             for i, (x, y, width, height, data) in enumerate(images.clips) if width]
    return Element("images", {
        "index": images.index, "name": images.name, "output_file": images.ending,
        "output_type": "tile" if images.tile else "group", "all_width": images.size[0], "all_height": images.size[1],
        "total_split": images.split, "size": len(images.clips)}, [Element("ImageInfo", text=images.info), *clips])


def sprite_element(sprite):
    def number_lists(name, lists):
        return [Element(name, {"index": i, "data_size": len(values), "data": commas(values)})
                for i, values in enumerate(lists)]

    parts = [Element("scene_part", {"index": i, "tile": p.brick, "x": p.x, "y": p.y, "trans": p.trans,
                                    "alpha": p.alpha, "rotate": p.rotate, "scaleX": p.scale_x, "scaleY": p.scale_y})
             for i, p in enumerate(sprite.parts)]
    boxes = [Element("cd_part", dict(zip(("index", "mask", "x1", "y1", "width", "height"), (i, *box))))
             for i, box in enumerate(sprite.boxes)]
    names, frames = [name for name, _ in sprite.animations], [frames for _, frames in sprite.animations]
    table = {"names": strings(names), "counts": commas(len(row) for row in frames),
             "animates": rows([f.parts for f in row] for row in frames),
             "alpha": rows([f.alpha for f in row] for row in frames)}
    for kind, name in enumerate(("cd_map", "cd_atk", "cd_def", "cd_ext")):
        table[name] = rows([f.boxes[kind] for f in row] for row in frames)
    return Element("sprite", {
        "index": sprite.index, "name": sprite.name, "images_name": sprite.images, "scene_part_count": len(parts),
        "scene_frame_count": len(sprite.scene_frames), "cd_part_count": len(boxes),
        "cd_frame_count": len(sprite.box_frames), "animate_count": len(names), "output_blend": sprite.blend,
        "complexMode": sprite.complex},
        [Element("Append", {"data": strings(sprite.lines)}), *parts, *number_lists("scene_frame", sprite.scene_frames),
         *boxes, *number_lists("cd_frame", sprite.box_frames), Element("frames", table)])


def map_element(tiles):
    blocks = [Element("cd_part", dict(zip(("index", "mask", "x1", "y1", "x2", "y2", "width", "height"), (i, *block))))
              for i, block in enumerate(tiles.block_types)]
    matrices = ("tile_matrix", "flip_matrix", "flag_matrix")
    layers = [Element("layer", {"index": i} | {name: rows([cell[value] for cell in row] for row in layer)
                                               for value, name in enumerate(matrices)})
              for i, layer in enumerate(tiles.layers)]
    columns, lines = tiles.size
    return Element("map", {
        "index": tiles.index, "name": tiles.name, "images_name": tiles.images, "xcount": columns, "ycount": lines,
        "cellw": tiles.cell[0], "cellh": tiles.cell[1], "layer_count": len(layers), "cd_part_count": len(blocks)},
        [*blocks, *layers])


def world_element(world):
    things = [Element(kind, {"index": thing["index"]} | {name: value_of(kind, thing, name) for name in names.split()})
              for kind, names in THINGS.items() for thing in world.things.get(kind, [])]
    links = [Element("waypoint_link", {"start": start, "end": end}) for start, end in world.links]
    return Element("world", {
        "index": world.index, "name": world.name, "grid_x_count": len(world.terrain),
        "grid_y_count": len(world.terrain[0]), "grid_w": world.cell[0], "grid_h": world.cell[1],
        "width": world.size[0], "height": world.size[1], "data": world.data,
        "terrain": commas(cell for column in world.terrain for cell in column)}, [*things, *links])


def document(resource):
    return Element("output", children=[
        Element("IMAGE_TYPE", text="png"), Element("IMAGE_TILE", text=False), Element("IMAGE_GROUP", text=False),
        Element("level", children=[world_element(world) for world in resource.worlds]),
        Element("resource", children=[*map(images_element, resource.images), *map(map_element, resource.maps),
                                      *map(sprite_element, resource.sprites)])])


def plain(value):
    return str(value).lower() if isinstance(value, bool) else str(value)


def to_xml(element, indent=""):
    attributes = "".join(f" {name}={quoteattr(plain(value))}" for name, value in element.attributes.items())
    if element.text is not None:
        return f"{indent}<{element.name}{attributes}>{escape(plain(element.text))}</{element.name}>\n"
    if not element.children:
        return f"{indent}<{element.name}{attributes}/>\n"
    children = "".join(to_xml(child, indent + "  ") for child in element.children)
    return f"{indent}<{element.name}{attributes}>\n{children}{indent}</{element.name}>\n"


# Everything else may stand more than once in its parent and is a list there.
SINGLE = {"level", "resource", "images", "map", "sprite", "Append"}


def to_value(element):
    if element.text is not None:
        return element.text
    value = {"@" + name: attribute for name, attribute in element.attributes.items()}
    for child in element.children:
        if child.text is None and child.name not in SINGLE:
            value.setdefault(child.name, []).append(to_value(child))
        elif child.name in value:
            raise ValueError(f"the JSON form can't have a second {child.name}")
        else:
            value[child.name] = to_value(child)
    return value


FORMS = {
    ".bin": to_binary,
    ".xml": lambda resource: to_xml(document(resource)).encode(),
    ".yq": lambda resource: json.dumps(to_value(document(resource)), indent=1).encode(),
}
