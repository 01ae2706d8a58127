#!/usr/bin/python3
"""Walks over the island of the scene demo, leaves it and comes again. The pictures must come out as the kept ones, and
whoever left the island takes all of it along."""
import pathlib
import re
import sys
import tempfile

from scripted import expect_picture, play

STEPS = """
wait 40
tap 796 204
wait 40
picture walk.png
until 20 demo: at
tap 730 240
until 20 demo: at
tap 730 220
until 20 demo: at
tap 590 320
until 20 demo: at
wait 30
picture gate.png
key menu
wait 5
key menu
wait 5
tap 436 34
until 20 demo: at
tap 400 50
until 20 demo: at
tap 380 120
until 20 demo: at
tap 460 220
until 20 demo: at
wait 20
picture sky.png
key menu
wait 1
key menu
"""

kept = pathlib.Path(__file__).parent
with tempfile.TemporaryDirectory() as folder:
    log = play(f"{sys.argv[1]}/scene_demo", STEPS, folder)
    counts = re.findall("elsewhere: (.*)", log)
    if len(counts) != 3 or set(counts) != {"1 nodes, 0 particles, 0 cells, 0 KiB of textures"}:
        raise SystemExit(f"something stayed behind: {counts}\n{log}")
    for picture in "walk", "gate", "sky":
        expect_picture(f"{folder}/{picture}.png", kept / f"scene_{picture}.png")
