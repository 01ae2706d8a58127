"""The sheets of NPCs and of people who fight as monsters, from folk.toml."""
import copy

import resources
import wardrobe
from sources import read_toml

SHEET = "v2q/actor/actor_{:06}/output/actor.xml.bin"
BOXES = "def -20,-104 40,104; map -14,-10 28,12"
MONSTER_ROWS = {"count": 39, "backsLookLeft": True, "3": "walk", "5": "guard", "7": "advance", "9": "run", "11": "hurt",
                "13": "hurt", "15": "fall", "17": "fall", "19": "strike", "21": "thrust", "23": "gather", "29": "cast",
                "31": "strike", "33": "thrust", "35": "cast", "37": "strike"}


def person(name, first, looks, human):
    blocks = "\n\n".join(images["bricks"].strip() for images in first["images"].values()).split("\n\n")
    blocks = [f"{block}\n{looks['head']}" if block.startswith("head ") and "head" in looks else block for block in blocks]
    blocks += [f"{held} 26x92\n{looks[held]}" for held in ("tool", "weapon") if held in looks]
    sprite = {"images": name, "complex": True, "boxes": BOXES}
    if not looks.get("fights"):
        sprite["animations"] = [{"name": motion, "motion": motion, "boxes": BOXES} for motion in ("wait", "greet")]
    figure = copy.deepcopy(human)
    figure["front"]["tool"]["turn"] = -32  # away from the face
    return figure | {
        "palette": first["palette"] | looks["palette"], "rows": MONSTER_ROWS, "sprites": {name: sprite},
        "images": {name: {"form": "group", "bricks": "\n\n".join(blocks)}}}


def people(source):
    """(number of the model, description)"""
    human = resources.read_figures(source)["human"]
    man = read_toml(source / "resources/avatar_001001.toml")
    clothes = dict(wardrobe.clothes(man, read_toml(source / "wardrobe.toml")))
    for number, looks in read_toml(source / "folk.toml").items():
        yield int(number), person(f"{int(number):06}", clothes[101001 if looks.get("woman") else 1001], looks, human)


def build(source):
    return (resources.job(description, [SHEET.format(number)], {}) for number, description in people(source))
