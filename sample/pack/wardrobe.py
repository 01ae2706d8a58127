"""Everything that people wear, from the first of each kind: clothes in other colours and for women, the women's copies
of weapons, and large sheets of all of it for panels."""
import copy
import re
import tomllib

import resources

SHEET = "v2q/avatar/item_{:06}/output/item.xml.bin"
LARGE_SHEET = "v2q/avatar1/item_{:06}/output/item.xml.bin"


def numbered(description, number):
    """The clothes' two sprites get the names that belong to their number."""
    names = {"001001": f"{number + 1000:06}", "101001": f"{number + 101000:06}"}
    for kind in ("images", "sprites"):
        description[kind] = {names[name]: thing for name, thing in description[kind].items()}
    for sprite in description["sprites"].values():
        sprite["images"] = names[sprite["images"]]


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


def role(first):
    """The man in two sheets that lie one over the other; he greets, and then he waits."""
    blocks = first["images"]["001001"]["bricks"].strip().split("\n\n")
    for part, file, is_head in (("body", "body/output/body.xml", False), ("head", "head1/output/head.xml", True)):
        bricks = "\n\n".join(block for block in blocks if block.startswith("head") == is_head)
        animations = [{"name": motion, "motion": motion} for motion in ("greet", "wait")]
        yield f"role/role_001/{file}", {
            "figure": first["figure"], "palette": first["palette"], "images": {part: {"form": "group", "bricks": bricks}},
            "sprites": {part: {"images": part, "complex": True, "animations": animations}}}


# ---- Twice as large ----


def larger_text(text):
    """Of places and sizes in drawings and boxes. Lines get wider, too."""
    def twice(match):
        return f"{float(match[0]) * 2:g}"

    lines = []
    for line in text.splitlines():
        line = re.sub(r"(?<![#\w.])-?[\d.]+(?=[,x]\S)|(?<=[\d][,x])-?[\d.]+|(?<=width=)[\d.]+|(?<=soft=)[\d.]+", twice, line)
        if "width=" not in line and re.search(r"edge=|^(in )?(line|curve) ", line):
            line += " width=2.6"
        lines.append(line)
    return "\n".join(lines)


def larger(thing):
    """Of a puppet and its motions."""
    if isinstance(thing, dict):
        return {key: larger_value(value) if key in ("pivot", "at", "x", "y") else larger(value)
                for key, value in thing.items()}
    return thing


def larger_value(value):
    return [larger_value(entry) for entry in value] if isinstance(value, list) else value * 2


def larger_description(description):
    description = copy.deepcopy(description)
    for images in description["images"].values():
        images["bricks"] = larger_text(images["bricks"])
    for sprite in description["sprites"].values():
        if "boxes" in sprite:
            sprite["boxes"] = larger_text(sprite["boxes"])
    return description


def build(source):
    figures = resources.read_figures(source)
    large_figures = {name: larger(figure) for name, figure in figures.items()}
    wardrobe = tomllib.loads((source / "wardrobe.toml").read_text())
    sheets = {}
    for path in sorted((source / "resources").rglob("*.toml")):
        description = tomllib.loads(path.read_text())
        if match := re.match(r"v2q/avatar/item_(\d+)/", description["files"][0]):
            sheets[int(match[1])] = description
    for file, description in role(sheets[1001]):
        yield from resources.files_of(description, [file], figures)
    made = dict(clothes(sheets[1001], wardrobe))
    made |= {number + 100000: weapon for number, weapon in sheets.items() if 4000 <= number < 5000}
    for number, description in made.items():
        if number not in sheets:
            yield from resources.files_of(description, [SHEET.format(number)], figures)
    for number, description in (sheets | made).items():
        yield from resources.files_of(larger_description(description), [LARGE_SHEET.format(number)], large_figures)
