"""The scenes that the game is played in, from the files in maps/, which the stand-in server reads too.

A map is drawn with the island's bricks and those of maps/scenery.toml. It may bring a "palette" and "bricks" that stand
in for them. Places are tiles. In "land", beyond the signs of terrain.py: "x" is land that nobody walks on, ":" is marsh.

    area, scene, music    numbers; a scene has one world for each of the server's areas that lie on it
    effects               particle effects: number, x, y
    regions               of music
    exits, fly_points, spots    for the server
"""
import copy
import sys

from PIL import Image

import image_sets
import resources
import terrain
from sources import Job, read_toml

TILE = 32
SCENE = "v2q/scene/scene_{:06}"
PROJECT = "v2q/project.v2q.save/scenes"
WORLD_MAP = "pelkui/res/picture/map"
MINIMAP_SCALE, WORLD_MAP_SCALE = 8, 4
TURNS = (None, Image.ROTATE_270, Image.ROTATE_180, Image.ROTATE_90, Image.FLIP_LEFT_RIGHT, Image.TRANSPOSE,
         Image.FLIP_TOP_BOTTOM, Image.TRANSVERSE)
DISTANT = (("islet", 0.72, 0.02, "relative=0.4"), ("crag", 0.02, 0.05, "relative=0.3"), ("cloud", 0.1, 0.02, "speed=0.4"),
           ("wisp", 0.55, 0.08, "speed=0.7"), ("cloud", 0.8, 0.88, "speed=0.5"), ("wisp", 0.02, 0.92, "speed=0.6"))


def with_bricks(bricks, others):
    """Each of the others takes the place of its namesake, or comes last."""
    blocks = (block for text in (bricks, others) for block in text.strip().split("\n\n") if block)
    return "\n\n".join({block.split()[0]: block for block in blocks}.values())


def world_of(plan, scenery, island):
    rows = plan["land"].strip("\n").splitlines()
    signs = dict(island["worlds"]["000001"]["signs"])
    for sign, name in scenery["signs"].items():
        signs[sign] = ({"kind": "unit_sprite", "spr_name": name, "images": "moving"} if name in scenery["sprites"] else
                       {"kind": "unit_image", "img_name": "plants", "tile": name, "anchor": "C_B"})
    return {
        "cell": f"{TILE}x{TILE}", "closed": scenery["closed"], "ground_types": scenery["ground_types"], "signs": signs,
        "unit_map": [{"map_name": "ground", "id": "ground", "images": "ground"},
                     {"map_name": "sky", "id": "sky", "images": "sky"}],
        "unit_image": [{"img_name": "distance", "id": f"{name} {number}", "tile": name, "priority": -2,
                        "x": int(x * len(rows[0]) * TILE), "y": int(y * len(rows) * TILE), "img_data": f"{name};{moves}"}
                       for number, (name, x, y, moves) in enumerate(() if plan.get("dungeon") else DISTANT)],
        "music": [dict(zip(("x", "y", "width", "height"), (TILE * n for n in region["corner"] + region["size"])),
                       music_data=region["music"], interval=10, iscirculate=1) for region in plan["regions"]]}


def description_of(plan, scenery, island, areas):
    """`areas` are (id, kind of map). The game looks for the background of a dungeon in another layer."""
    description = copy.deepcopy(island) | {"land": plan["land"]}
    for more in (scenery, plan):
        description["palette"] |= more.get("palette", {})
        for name, bricks in more.get("bricks", {}).items():
            description["images"][name]["bricks"] = with_bricks(description["images"][name]["bricks"], bricks)
    for table in ("sprites", "motions"):
        description[table] |= scenery[table]
    description |= {name: scenery[name] for name in scenery["sprites"]}
    description["worlds"] = {}
    for number, kind in areas:
        world = description["worlds"][f"{number:06}"] = world_of(plan, scenery, island)
        world["unit_map"][-1]["priority"] = -4 if kind == 1 else -2
    return description


def painted(description):
    """The whole map as one picture, without its sky."""
    bricks = {name: image_sets.drawn_bricks(description["images"][name], description["palette"])
              for name in ("ground", "plants", "moving")}
    land, ground = terrain.Land(description["land"]), list(bricks["ground"].values())
    picture = Image.new("RGBA", (land.width * TILE, land.height * TILE))
    for layer in terrain.layers(land, list(bricks["ground"])):
        for y, row in enumerate(layer):
            for x, (number, turn, _) in enumerate(row):
                if number >= 0:
                    brick = ground[number].transpose(TURNS[turn]) if turn else ground[number]
                    picture.alpha_composite(brick, (x * TILE, y * TILE))
    signs = next(iter(description["worlds"].values()))["signs"]
    for y, row in enumerate(land.rows):
        for x, thing in ((x, signs[sign]) for x, sign in enumerate(row) if sign in signs):
            brick = bricks["plants"][thing["tile"]] if "tile" in thing else bricks["moving"][thing["spr_name"]]
            picture.alpha_composite(brick, (x * TILE + (TILE - brick.width) // 2, (y + 1) * TILE - brick.height))
    return picture


def small_maps(description, minimap, area, backdrop):
    """For the minimap, the world map, and the map's place in its region."""
    land = painted(description)
    picture = Image.alpha_composite(Image.new("RGBA", land.size, backdrop), land)
    yield minimap, image_sets.png(picture.reduce(MINIMAP_SCALE))
    yield f"{WORLD_MAP}/{area:06}.png", image_sets.png(picture.reduce(WORLD_MAP_SCALE))
    yield f"{WORLD_MAP}/land{area}.png", image_sets.png(land.reduce(MINIMAP_SCALE))


def placed_effects(plan):
    effects = "".join(f"<com.vard.rpg.scene.Effect><name>{number}</name><x>{x * TILE}</x><y>{y * TILE}</y><z>0</z>"
                      f"<template__effect__id>{number}</template__effect__id></com.vard.rpg.scene.Effect>\n"
                      for number, x, y in plan["effects"])
    return (f"<scenes><com.vard.rpg.scene.Scene><scene__units>\n{effects}</scene__units></com.vard.rpg.scene.Scene>"
            "</scenes>\n").encode()


def areas_of_server(source):
    sys.dont_write_bytecode = True
    sys.path.append(str(source.sample / "server"))
    from model import AREAS, registry
    registry.load_features()
    return AREAS.values()


def build(source):
    island, scenery = read_toml(source / "resources/island.toml"), read_toml(source / "maps/scenery.toml")
    all_areas, listed = areas_of_server(source), ["000001.xml?name=000001"]
    for plan in (plan for plan in source.descriptions("maps") if "land" in plan):
        folder, effects = SCENE.format(plan["scene"]), f"{plan['scene']:06}.xml"
        areas = sorted((area.id, area.entry.get("kind", 0)) for area in all_areas if area.ground.scene == plan["scene"])
        yield resources.job(description_of(plan, scenery, island, areas), [f"{folder}/output/scene.xml.bin"], {})
        yield Job(small_maps, description_of(plan, scenery, island, areas[:1]), f"{folder}/0.png",
                  plan["area"], "#171230" if plan.get("dungeon") else "#a9d2f2")
        yield f"{PROJECT}/{effects}", placed_effects(plan)
        listed += [f"{effects}?name={number:06}" for number, _ in areas]
    yield f"{PROJECT}/scene.list", "".join(f"{line}\n" for line in listed).encode()
