"""The content editor's particle effects and figures, from the short descriptions in source/templates.

A layer of an effect, the topmost first:

    image, sprite    what a particle shows: "resource sprite brick" or "resource sprite animation"
    blend            "SCREEN" adds light
    age              shortest and longest life
    count, every     born at once, and the ticks between two births
    capacity         most at a time
    stays            particles stay in the map when the effect moves on
    ring, rectangle  where they are born: two radii, or x, y, width and height; "border" keeps them near its edges
    origin, scale    of that shape
    direction        an angle, or "outward"
    speed, acceleration, damping    the last is what a tick leaves of the speed
    gravity, wind, vortex           pushes; a vortex has an angle and a force
    time             what changes "at" shares of the life: alpha, size, spin, and in the picture end_size, end_spin
"""
import math
from xml.sax.saxutils import escape

from puppet import turned
from resources import pair, read_figures, read_motion, rows_of

PROJECT = "v2q/project.v2q.save/objects"


def element(name, content, attributes=""):
    """Text, a number, a truth value or, in a list, further elements."""
    if isinstance(content, list):
        content = "\n" + "".join(content)
    else:
        content = escape(str(content).lower() if isinstance(content, bool) else str(content))
    return f"<{name}{attributes}>{content}</{name}>\n"


def elements(**fields):
    """In the files each "_" of a name is doubled."""
    return [element(name.replace("_", "__"), value) for name, value in fields.items()]


def of_kind(name, kind, content):
    return element(name, content, f' class="{kind}"')


def brick_sizes(sheet, sprite):
    """By name, in the order of the image set that the sprite is made of."""
    blocks = sheet["images"][sheet["sprites"][sprite]["images"]]["bricks"].strip().split("\n\n")
    return {name: pair(size) for name, size in (block.splitlines()[0].split() for block in blocks)}


# ---- Effects ----


def appearance(layer, resources):
    kind = "image" if "image" in layer else "sprite"
    project, sprite, name = layer[kind].split()
    fields = elements(cpj_project_name=project, cpj_sprite_name=sprite, res_type="EFFECT",
                      blend=layer.get("blend", "NORMAL"))
    if kind == "image":
        fields += elements(cpj_image_id=list(brick_sizes(resources[project], sprite)).index(name))
    else:
        names = [animation["name"] for animation in resources[project]["sprites"][sprite]["animations"]]
        fields += elements(sprite_anim=names.index(name), sprite_frame=0, auto_play=True)
    return of_kind("appearance", "com.vard.rpg.particle.ParticleAppearanceType$DisplayNode" + kind.title(), fields)


def origin_shape(layer):
    if "ring" in layer:
        fields = elements(**dict(zip(("radius1", "radius2"), layer["ring"])))
        return of_kind("origin__shape", "com.v2q.display.particle.OriginShape$Ring", fields)
    if "rectangle" in layer:
        fields = elements(**dict(zip("xywh", layer["rectangle"])), isBorder="border" in layer,
                          broderRange=layer.get("border", 0))
        return of_kind("origin__shape", "com.v2q.display.particle.OriginShape$Rectangle", fields)
    return ""


def time_node(name, node):
    """Only what the description names is switched on."""
    size, end_size = node.get("size", [1, 1]), node.get("end_size", [1, 1])
    return element(name, elements(
        position=node["at"], enable_alpha="alpha" in node, alpha=node.get("alpha", 1), enable_color=False, color=-1,
        enable_size="size" in node, scale_x=size[0], scale_y=size[1],
        enable_spin="spin" in node, spin=math.radians(node.get("spin", 0)),
        end_size="end_size" in node, scale_end_x=end_size[0], scale_end_y=end_size[1],
        end_spin="end_spin" in node, spin_end=node.get("end_spin", 0)))


def influences(layer):
    for name, fields in (("gravity", "xy"), ("wind", "xy"), ("vortex", ("angle", "force"))):
        if name in layer:
            first, second = layer[name]
            values = (math.radians(first) if name == "vortex" else first, second)
            yield element("com.v2q.display.particle.affects." + name.title(), elements(**dict(zip(fields, values))))


def particle_layer(layer, resources):
    direction = layer.get("direction", [0, 0])
    outward = direction == "outward"
    angle, angle_range = (0, 0) if outward else map(math.radians, direction)
    fields = elements(
        alias=layer.get("name", ""),
        particle_min_age=layer["age"][0], particle_max_age=layer["age"][1],
        particles_per_frame=layer.get("count", 1), particles_delay_frame=layer.get("every", 0),
        particles_capacity=layer["capacity"], particles_continued=layer.get("continued", True),
        is_local_coordinate=not layer.get("stays", False),
        origin_x=layer.get("origin", [0, 0])[0], origin_y=layer.get("origin", [0, 0])[1], origin_rotation_angle=0,
        origin_scale_x=layer.get("scale", [1, 1])[0], origin_scale_y=layer.get("scale", [1, 1])[1],
        spawn_orgin_angle=outward, spawn_angle=angle, spawn_angle_range=angle_range)
    for name in ("velocity", "acc", "damp"):
        word = {"velocity": "speed", "acc": "acceleration", "damp": "damping"}[name]
        value, spread = layer.get(word, [0, 0])
        fields += elements(**{f"spawn_{name}": value, f"spawn_{name}_range": spread})
    first, *inner, last = layer["time"]
    timeline = [time_node("start", first), element("nodes", [time_node("node", node) for node in inner]),
                time_node("end", last)]
    return element("layer", [appearance(layer, resources), origin_shape(layer), *fields,
                             element("timeline", timeline), element("affects", list(influences(layer)))])


def effect(number, source, resources):
    box = elements(**dict(zip(("x", "y", "width", "height"), source["bounds"])))
    layers = [particle_layer(layer, resources) for layer in source["layers"]]
    return element("com.vard.rpg.template.TEffect", [
        *elements(id=number, name=source["name"]),
        element("particles", [element("bounding__box", box), element("layers", layers)])])


# ---- Figures ----


def part(text, further=()):
    project, sprite = text.split()
    return elements(cpj_project_name=project, cpj_object_id=sprite, x=0, y=0, z=0) + list(further)


def places_along(sheet, sprite, brick, point, rows, figure):
    """Where a point of a brick lies in each frame of these rows."""
    sizes = brick_sizes(sheet, sprite)
    middle = [side // 2 for side in sizes[brick]]
    for row, animation in enumerate(rows_of(figure["rows"], "")):
        if row not in rows:
            continue
        for frame, (parts, *_) in enumerate(read_motion(animation, figure, sizes)):
            _, x, y, _, _, turn, *scale = next(part for part in parts if part[0] == brick)
            dx, dy = turned([(at - half) * factor for at, half, factor in zip(point, middle, scale)], turn)
            yield f"{row} {frame} {x + middle[0] + dx:.1f} {y + middle[1] + dy:.1f} 1"


def emitter(source, resources, figures):
    """A place is "animation frame x y z", and "hide" behind it."""
    texts, places = source.get("places", []), []
    if along := source.get("along"):
        sheet = resources[along["sheet"]]
        texts = places_along(**along | {"sheet": sheet, "figure": figures[sheet["figure"]]})
    for place in texts:
        *numbers, hide = (place + " show").split()[:6]
        fields = elements(**dict(zip(("anim", "frame", "x", "y", "z"), numbers)), hide=hide == "hide")
        places.append(element("com.vard.rpg.template.TAvatar_-FramePosition", fields))
    return element("particle", [*elements(effectID=source["effect"], priority=source.get("priority", 0),
                                          sync_anim=source.get("follows", False)), element("pos", places)])


def avatar(number, source, resources, figures):
    worn = element("sub__nodes", [element("part", part(text)) for text in source.get("wears", [])])
    body = [element("body", part(source["body"], [worn]))] if "body" in source else []
    return element("com.vard.rpg.template.TAvatar", [
        *elements(id=number, name=source["name"]), *body,
        element("particles", [emitter(entry, resources, figures) for entry in source.get("emitters", [])])])


def numbered(source, name):
    return (entry for file in source.descriptions("templates", name) for entry in file.items())


def build(source):
    figures = read_figures(source)
    resources = {description["files"][0].partition("/output/")[0].rpartition("/")[2]: description
                 for description in source.descriptions("resources")}
    for number, entry in numbered(source, "effects.toml"):
        yield f"{PROJECT}/teffect.obj/{number}.xml", element("effect", [effect(number, entry, resources)]).encode()
    for number, entry in numbered(source, "avatars.toml"):
        yield f"{PROJECT}/tavatar.obj/{number}.xml", element("avatar", [avatar(number, entry, resources, figures)]).encode()
