#!/usr/bin/python3
"""Reads what the game's texts show: taps the links of a story and of an item's description, lets three notices fall
until they are gone, and gives a name with signs of markup in the small dialog."""
import pathlib
import sys
import tempfile

from scripted import expect_picture, play

STEPS = """
wait 70
tap 368 127
tap 250 127
tap 650 126
wait 2
picture texts.png
tap 552 552
wait 60
picture notices.png
wait 400
tap 800 552
wait 20
tap 480 306
text <Tom> & 李雷
wait 2
picture dialog.png
tap 480 410
wait 20
tap 640 446
wait 2
picture greeting.png
"""
LINKS = ["place=7|", "id=12|", "name"]

kept = pathlib.Path(__file__).parent
with tempfile.TemporaryDirectory() as folder:
    log = play(f"{sys.argv[1]}/ui_text_gallery", STEPS, folder)
    heard = [line.split("gallery: link ")[1] for line in log.splitlines() if "gallery: link" in line]
    if heard != LINKS:
        raise SystemExit(f"the gallery heard of {heard} instead of {LINKS}")
    for picture in "texts", "notices", "dialog", "greeting":
        expect_picture(f"{folder}/{picture}.png", kept / f"ui_text_{picture}.png")
