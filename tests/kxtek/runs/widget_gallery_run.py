#!/usr/bin/python3
"""Plays with the widget gallery: a flick, a tap on a row, a turned page, a gem carried from one box to another, one
dropped beside them, a moved note, and a list that closes itself. All of it again with a GL context that was lost."""
import pathlib
import sys
import tempfile

from scripted import expect_picture, play

STEPS = """
wait 40
drag 600 280 600 180 5
wait 90
tap 600 130
drag 900 150 800 150 20
wait 40
drag 50 430 380 430 15
drag 120 430 700 600 15
drag 600 430 700 500 15
{lost}
wait 1
picture used.png
drag 600 330 600 50 8
drag 600 330 600 50 8
drag 600 330 600 50 8
drag 600 330 600 50 8
wait 90
tap 600 320
wait 2
picture closed.png
"""
STORY = ["tap on Row 9", "page 1", "a gem for the chest", "tap on Close"]

kept = pathlib.Path(__file__).parent
for lost in "wait 1", "lose-context":
    with tempfile.TemporaryDirectory() as folder:
        log = play(f"{sys.argv[1]}/widget_gallery", STEPS.format(lost=lost), folder)
        story = [line.split("gallery: ")[1] for line in log.splitlines() if "gallery: " in line]
        if story != STORY:
            raise SystemExit(f"the gallery told {story}\n{log}")
        expect_picture(f"{folder}/used.png", kept / "widget_used.png")
        expect_picture(f"{folder}/closed.png", kept / "widget_closed.png")
