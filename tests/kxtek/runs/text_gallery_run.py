#!/usr/bin/python3
"""Reads a letter and answers it: taps on links and pictures, a dragged text, a name cut to eight characters, a message
of two lines. The GL context is lost once on the way, and the pictures must come out the same. At the end the letter
closes itself from inside a tap."""
import pathlib
import sys
import tempfile

from scripted import expect_picture, play

STEPS = """
wait 5
tap 220 92
tap 180 140
wait 2
picture letter.png
drag 400 250 400 130 10
tap 700 40
text Li 李雷@home
key delete
key return
tap 700 200
text Dear mayor, 镇长好！ I found your letter beside the old well and read it.
key return
text 宝石在这里。
{lost}
wait 3
picture answer.png
tap 100 410
tap 70 237
wait 2
picture closed.png
"""
LOG = """
gallery: link npc:7
gallery: link item:12
gallery: keyboard opens for the name
gallery: keyboard closes for the name
gallery: name Li 李雷@h
gallery: keyboard opens for the message
gallery: keyboard closes for the message
gallery: link close
""".strip()

kept = pathlib.Path(__file__).parent
for lost in "wait 1", "lose-context":
    with tempfile.TemporaryDirectory() as folder:
        log = play(f"{sys.argv[1]}/text_gallery", STEPS.format(lost=lost), folder)
        heard = "\n".join(line[2:] for line in log.splitlines() if "gallery:" in line)
        if heard != LOG:
            raise SystemExit(f"the gallery told\n{heard}\ninstead of\n{LOG}")
        for picture in "letter", "answer", "closed":
            expect_picture(f"{folder}/{picture}.png", kept / f"text_{picture}.png")
