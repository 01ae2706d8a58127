#!/usr/bin/python3
"""Plays with the demo of the engine layer: fingers, keys, text, a message box, and a GL context that is lost and made
again in the middle. The picture must come out as the kept one each time. The first back key ends the typing, the second one
the demo."""
import pathlib
import sys
import tempfile

from scripted import expect_picture, play

STEPS = """
wait 20
drag 800 300 800 200 10
tap 60 340
wait 2
picture box.png
tap 500 500
pinch 460 500 440 500 500 500 520 500 10
text Hallo 你好吗
key delete
{lost}
wait 30
picture end.png
minimise
wait 2
restore
key back
key back
wait 1000000
"""
LOG = ["demo: list at 100", "demo: button pressed", "demo: gem 2.00 wide", "demo: in the background"]

kept = pathlib.Path(__file__).parent
for lost in "wait 1", "lose-context":
    with tempfile.TemporaryDirectory() as folder:
        log = play(f"{sys.argv[1]}/engine_demo", STEPS.format(lost=lost), folder)
        for line in LOG:
            if line not in log:
                raise SystemExit(f"not in the log: {line}\n{log}")
        expect_picture(f"{folder}/box.png", kept / "demo_box.png")
        expect_picture(f"{folder}/end.png", kept / "demo_end.png")
