#!/usr/bin/python3
"""Figures that nobody draws give their textures back after five seconds, and come back as they were."""
import pathlib
import re
import sys
import tempfile

from scripted import difference, expect_picture, play

STEPS = """
wait 20
picture first.png
tap 100 100
wait 290
picture without.png
wait 20
tap 100 100
wait 19
picture again.png
"""

with tempfile.TemporaryDirectory() as folder:
    log = play(f"{sys.argv[1]}/resource_demo", STEPS, folder)
    memory = [int(size) for size in re.findall(r"resource demo: (\d+) KiB of textures", log)]
    if len(memory) != 3 or memory[0] != memory[2] or memory[1] >= memory[0]:
        raise SystemExit(f"texture memory went {memory}\n{log}")
    if difference(f"{folder}/first.png", f"{folder}/again.png", 0) > 0:
        raise SystemExit("the figures came back changed")
    kept = pathlib.Path(__file__).parent
    expect_picture(f"{folder}/first.png", kept / "resource_figures.png")
    expect_picture(f"{folder}/without.png", kept / "resource_island.png")
