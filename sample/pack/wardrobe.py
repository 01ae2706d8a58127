"""Everything that people wear, from the first of each kind: clothes in other colours and for women, the women's copies
of weapons, and large sheets of all of it for panels."""
import copy
import re

import image_sets
import resources
import still
from sources import Job, read_toml

SHEET = "v2q/avatar/item_{:06}/output/item.xml.bin"
LARGE_SHEET = "v2q/avatar1/item_{:06}/output/item.xml.bin"
PICTURES = {"cj_man_body": "nand", "cj_woman_body": "nvda"}


def numbered(description, number):
    """The clothes' two sprites get the names that belong to their number."""
    names = {"001001": f"{number + 1000:06}", "101001": f"{number + 101000:06}"}
    for kind in ("images", "sprites"):
        description[kind] = {names[name]: thing for name, thing in description[kind].items()}
    for sprite in description["sprites"].values():
        sprite["images"] = names[sprite["images"]]


def renumbered(weapon, number):
    (images,), (sprite,), name = weapon["images"].values(), weapon["sprites"].values(), f"{number:06}"
    return weapon | {"images": {name: images}, "sprites": {name: sprite | {"images": name}}}


def replaced(bricks, others):
    """Those that the others have by the same name."""
    new = {block.split()[0]: block for block in others.strip().split("\n\n")}
    return "\n\n".join(new.get(block.split()[0], block) for block in bricks.strip().split("\n\n"))


def clothes(first, wardrobe):
    for gender in (0, 1):
        for number, colours in wardrobe["clothes"].items():
            description = copy.deepcopy(first)
            if gender:
                description["palette"] |= wardrobe["woman"]["palette"]
                for images in description["images"].values():
                    images["bricks"] = replaced(images["bricks"], wardrobe["woman"]["bricks"])
            description["palette"] |= colours
            numbered(description, int(number))
            yield gender * 100000 + 1000 + int(number), description


# ---- One sheet for a whole person ----


def whole(name, motion, human, *worn, zoom=1):
    """Plays one motion."""
    return {
        "palette": {colour: value for thing in worn for colour, value in thing.get("palette", {}).items()},
        "images": {name: {"form": "group", "bricks": "\n\n".join(
            images["bricks"].strip() for thing in worn for images in thing["images"].values())}},
        "sprites": {name: {"images": name, "complex": True, "animations": [{"name": name, "motion": name}]}},
        "front": human["front"], "motions": {name: motion}, "zoom": zoom}


def people(human, man, woman, glaive, staff):
    """Who can be chosen for a new role, with the middle at the origin, and who runs while the game loads."""
    pose = human["motions"]["wait"] | {"frames": 40, "hips": {"y": 55}}
    for name, *worn in (("cj_man_body", man, glaive), ("cj_woman_body", woman, staff)):
        yield f"v2q/effect/{name}/output/{name}.xml", whole(name, pose, human, *worn, zoom=4)
    # He is small and runs inside the bar: the tip stands right above it.
    run = human["motions"]["run"]
    run = run | {"size": 0.42, "hips": {"y": [y + 56 for y in run["hips"]["y"]]}}
    yield "load/effect/loading_man.xml", whole("loading_man", run, human, man)


def role(man):
    """The man in two sheets that lie one over the other; he greets, and then he waits."""
    blocks = man["images"]["001001"]["bricks"].strip().split("\n\n")
    for part, file, is_head in (("body", "body/output/body.xml", False), ("head", "head1/output/head.xml", True)):
        bricks = "\n\n".join(block for block in blocks if block.startswith("head") == is_head)
        animations = [{"name": motion, "motion": motion} for motion in ("greet", "wait")]
        yield f"role/role_001/{file}", {
            "figure": man["figure"], "palette": man["palette"], "images": {part: {"form": "group", "bricks": bricks}},
            "sprites": {part: {"images": part, "complex": True, "animations": animations}}}


def portrait(name, description):
    yield f"pelkui/res/picture/chuangjue/{name}.png", image_sets.png(still.still(description))


def build(source):
    figures = resources.read_figures(source)
    wardrobe = read_toml(source / "wardrobe.toml")
    sheets = {}
    for description in source.descriptions("resources"):
        if match := re.match(r"v2q/avatar/item_(\d+)/", description["files"][0]):
            sheets[int(match[1])] = description
    made = dict(clothes(sheets[1001], wardrobe))
    choice = people(figures["human"], made[1001], made[101101], sheets[4001], sheets[4003])
    for file, description in (*role(sheets[1001]), *choice):
        yield resources.job(description, [file], figures)
        for name in PICTURES.keys() & description["sprites"].keys():
            yield Job(portrait, PICTURES[name], description)
    made |= {4001 + 100 * kind: renumbered(sheets[4000 + kind], 4001 + 100 * kind) for kind in (1, 2, 3)}  # to choose from
    made |= {number + 100000: weapon for number, weapon in (sheets | made).items() if 4000 <= number < 5000}
    for number, description in made.items():
        if number not in sheets:
            yield resources.job(description, [SHEET.format(number)], figures)
    for number, description in (sheets | made).items():
        yield resources.job(description | {"zoom": 2}, [LARGE_SHEET.format(number)], figures)
