#!/usr/bin/python3
"""Pulls a list through its forty pages, one of which never comes at first, and back from the last one. Turns the pages of
another list by pulls and by its buttons, and tries the menu, the grid and the combo counter."""
import pathlib
import re
import sys
import tempfile

from scripted import expect_picture, play

ROOT = pathlib.Path(__file__).resolve().parents[3]
sys.path.insert(0, str(ROOT / "sample/server"))
sys.dont_write_bytecode = True  # the build watches that folder
import full_mail_box
import game_server

MAIL_LIST = 0x4804
PAGES, LOST = 40, 20
PULL_UP, PULL_DOWN = "drag 600 500 600 60 4", "drag 600 150 600 500 4"


def turn(pull, page):
    return f"{pull}\nuntil 10 inbox has page {page}\nwait 32\n"


def steps():
    yield "until 10 inbox has page 0\nwait 40\npicture first.png\n"
    for page in range(1, PAGES):
        if page == LOST:
            # While the list waits for the page, it can't be pulled; then the player has it back.
            yield f"{PULL_UP}\nwait 300\n{PULL_UP}\npicture waits.png\nwait 360\npicture back.png\n"
        yield turn(PULL_UP, page)
    yield f"{PULL_UP}\nwait 60\npicture last.png\n"
    yield f"{PULL_DOWN}\nuntil 10 inbox has page {PAGES - 2}\nwait 12\npicture slides.png\n"
    # The archive has two pages at a time.
    yield "tap 100 170\nuntil 10 archive shows page 0\n"
    yield f"{PULL_UP}\nwait 60\n{PULL_UP}\nuntil 10 archive shows page 2\n"
    yield "tap 600 110\nuntil 10 archive shows page 1\nwait 40\ntap 600 250\nwait 2\npicture archive.png\n"
    yield "tap 100 222\nwait 2\ntap 100 274\ntap 430 300\ntap 330 200\nwait 20\npicture gems.png\n"


def lose_one(answer):
    requests = iter(range(1 << 30))
    return lambda link, request: next(requests) != LOST and answer(link, request)


server = game_server.GameServer()
server.answers[MAIL_LIST] = lose_one(full_mail_box.mail_list)
kept = pathlib.Path(__file__).parent
with tempfile.TemporaryDirectory() as folder:
    log = play(f"{sys.argv[1]}/list_gallery", "".join(steps()), folder, [str(server.port)])
    asked = [int(page) for page in re.findall("inbox asks for page (.*)", log)]
    if asked != [*range(LOST + 1), *range(LOST, PAGES), PAGES - 2]:
        raise SystemExit(f"the inbox asked for {asked}")
    for picture in "first", "waits", "back", "last", "slides", "archive", "gems":
        expect_picture(f"{folder}/{picture}.png", kept / f"list_{picture}.png")
