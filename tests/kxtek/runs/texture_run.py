#!/usr/bin/python3
"""One picture from PNG, JPEG, PVR and a packed container, through each path scheme: it must look the same everywhere,
come back after a lost GL context, and change while the program runs when a newer patch archive comes in."""
import pathlib
import sys
import tempfile

from PIL import Image, ImageChops, ImageStat

from scripted import difference, expect_picture, play

STEPS = """
wait 5
picture first.png
lose-context
wait 2
picture back.png
tap 480 500
wait 2
picture night.png
lose-context
wait 2
picture night_back.png
"""
COLUMNS, ROWS = (230, 410, 590, 770), (16, 112, 208, 304)

with tempfile.TemporaryDirectory() as folder:
    log = play(f"{sys.argv[1]}/texture_demo", STEPS, folder)
    if "texture demo: night" not in log:
        raise SystemExit(f"the second patch archive didn't load\n{log}")
    for picture, again in ("first", "back"), ("night", "night_back"):
        if difference(f"{folder}/{picture}.png", f"{folder}/{again}.png", 0) > 0:
            raise SystemExit(f"{picture} changed when the GL context was lost")

    picture = Image.open(f"{folder}/first.png").convert("RGB")
    cells = {(x, y): picture.crop((x, y, x + 128, y + 64)) for x in COLUMNS for y in ROWS}
    for place, cell in cells.items():
        mean = sum(ImageStat.Stat(ImageChops.difference(cell, cells[230, 16])).mean) / 3
        if mean > 3:
            raise SystemExit(f"the picture at {place} differs by {mean:.1f} from the PNG")
    kept = pathlib.Path(__file__).parent
    expect_picture(f"{folder}/first.png", kept / "texture_day.png")
    expect_picture(f"{folder}/night.png", kept / "texture_night.png")
