"""Portraits of the people who walk the maps, a line each in the files of portraits/: the name in the package, the size, how
much of the person shows, the colour behind him, and who he is.

    heads/3001.png     50x50    face none 3001       a model's number
    halves/nv.png      280x340  half purple woman2   a hero, with the kind of weapon

The hero's nodding head in the HUD is made here too.
"""
from PIL import Image, ImageChops

import drawing
import icons
import image_sets
import resources
import still
import townsfolk
import wardrobe
from sources import Job, read_toml

# What the picture's height shows of a standing figure: from where to where above its feet.
CUTS = {"face": (115, 49), "half": (120, 20), "whole": (120, -6)}
HELD = ("weapon", "shield", "tool")
WEAPONS = {1: "glaive", 2: "worn/sword", 3: "worn/staff"}
HEADS = {"man1": ("nanqiang", "nanqiang"), "man2": ("nandao", "nancike"), "man3": ("nanzhang", "nanzhang"),
         "woman1": ("nvqiang", "nvqiang"), "woman2": ("nvdao", "nvcike"), "woman3": ("nvzhang", "nvzhang")}


def cast(source):
    """By name: the descriptions of what each wears."""
    clothes = dict(wardrobe.clothes(read_toml(source / "resources/avatar_001001.toml"), read_toml(source / "wardrobe.toml")))
    heroes = {f"{gender}{kind}": (clothes[first + 100 * (kind - 1)], read_toml(source / f"resources/{weapon}.toml"))
              for gender, first in (("man", 1001), ("woman", 101001)) for kind, weapon in WEAPONS.items()}
    folk = {str(number): (person,) for number, person in townsfolk.people(source)}
    return heroes | folk | {"1": (read_toml(source / "resources/gardener.toml"),)}


def portrait(name, size, cut, colour, human, worn):
    (width, height), (top, bottom) = size, CUTS[cut]
    front = {part: place for part, place in human["front"].items() if cut != "face" or part not in HELD}
    if "tool" in front:
        front["tool"] = front["tool"] | {"turn": -32}  # away from the face
    zoom = height // (top - bottom) + 1
    figure = still.standing(wardrobe.whole("wait", human["motions"]["wait"], {"front": front}, *worn, zoom=zoom))
    feet, reach = figure.width / 2, (top - bottom) * zoom * width / height / 2
    picture = figure.resize(size, Image.LANCZOS, (feet - reach, feet - top * zoom, feet + reach, feet - bottom * zoom))
    if colour != "none":
        plate = f"box 2,2 {width - 4},{height - 4},{width / 14}"
        glow = f"in oval {width / 2},{height * 0.4} {width / 3},{width / 3} #ffffff alpha=0.35 soft={width / 10}"
        behind = drawing.draw(width, height, [f"{plate} {icons.COLOURS[colour]}", glow], {})
        picture.putalpha(ImageChops.multiply(picture.getchannel("A"), behind.getchannel("A")))
        behind.alpha_composite(picture)
        behind.alpha_composite(drawing.draw(width, height, [f"{plate} edge=#eebf55 width={max(1.5, width / 80)}"], {}))
        picture = behind
    yield name, image_sets.png(picture)


def nodding_head(name, clothes):
    bricks = [block for images in clothes["images"].values() for block in images["bricks"].strip().split("\n\n")
              if block.split()[0] in ("head", "scarf")]
    return {
        "palette": clothes["palette"], "images": {name: {"form": "group", "bricks": "\n\n".join(bricks)}},
        "sprites": {name: {"images": name, "complex": True, "animations": [{"name": "idle", "motion": "idle"}]}},
        "front": {"scarf": {"brick": "scarf", "pivot": [16, 7], "at": [0, 21]},
                  "head": {"brick": "head", "pivot": [26, 52], "at": [0, 20]}},
        "motions": {"idle": {"frames": 48, "head": {"turn": [0, 2, 0, -2], "y": [0, -1, 0, -1]}}}}


def build(source):
    people, human = cast(source), resources.read_figures(source)["human"]
    for line in source.lines("portraits", "*.txt"):
        name, size, cut, colour, who = line.split()
        yield Job(portrait, name, tuple(int(side) for side in size.split("x")), cut, colour, human, people[who])
    for who, (folder, name) in HEADS.items():
        yield resources.job(nodding_head(name, people[who][0]), [f"uieffect/pelk_touxiang/{folder}/touxiang.xml"], {})
