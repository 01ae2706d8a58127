#!/usr/bin/python3
"""Plays with the panel gallery: a bag with the keypad over it and a trader in its place, each closed while it still
moves; dialogs of three priorities and one over a black screen; warnings, notices, and a wait that nobody answers. All of
it again with a GL context that was lost."""
import pathlib
import sys
import tempfile

from scripted import expect_picture, play

STEPS = """
wait 10
tap 90 605
wait 6
picture growing.png
tap 627 217
wait 4
picture leaving.png
wait 30
tap 90 605
wait 40
{lost}
tap 660 430
wait 40
tap 390 233
tap 480 311
picture keypad.png
tap 570 467
wait 30
tap 660 494
wait 40
tap 715 195
wait 20
tap 404 370
picture trader.png
tap 584 424
wait 5
tap 858 104
wait 40
picture bag.png
tap 748 134
wait 40

tap 250 605
wait 30
picture help.png
tap 370 426
wait 90
picture join.png
tap 480 426
wait 10
picture rest.png
tap 590 426
wait 10
tap 410 605
wait 20
picture lost.png
tap 370 426
wait 10

tap 570 605
wait 75
picture warnings.png
wait 240
tap 730 605
wait 10
picture notices.png
wait 330
tap 880 605
wait 30
tap 90 605
picture waiting.png
wait 110
picture answerless.png
"""
STORY = ["buy and don't ask", "no", "join", "yes", "reconnect", "no answer to 2101"]

kept = pathlib.Path(__file__).parent
for lost in "wait 1", "lose-context":
    with tempfile.TemporaryDirectory() as folder:
        steps = STEPS.format(lost=lost)
        log = play(f"{sys.argv[1]}/panel_gallery", steps, folder)
        story = [line.split("gallery: ")[1] for line in log.splitlines() if "gallery: " in line]
        if story != STORY:
            raise SystemExit(f"the gallery told {story}\n{log}")
        for picture in (line.split()[1] for line in steps.splitlines() if line.startswith("picture")):
            expect_picture(f"{folder}/{picture}", kept / f"panel_{picture}")
