#!/usr/bin/python3
"""Turns the pages of the figure viewer. The pictures must come out as the kept ones, and a flash ends by itself."""
import pathlib
import sys
import tempfile

from scripted import expect_picture, play

# Frames until each picture, and whether the page is turned then.
PICTURES = {"actions": (20, True), "attacks": (14, True), "others": (14, True), "monsters": (20, True),
            "flash": (14, False), "map": (60, True), "panel": (40, True)}

kept = pathlib.Path(__file__).parent
steps = "".join(f"wait {frames}\npicture {name}.png\n" + "tap 10 10\n" * turns
                for name, (frames, turns) in PICTURES.items())
with tempfile.TemporaryDirectory() as folder:
    log = play(f"{sys.argv[1]}/figure_viewer", steps, folder)
    if log.count("viewer: the flash has ended") != 1:
        raise SystemExit(f"the flash stayed\n{log}")
    for name in PICTURES:
        expect_picture(f"{folder}/{name}.png", kept / f"figure_{name}.png")
