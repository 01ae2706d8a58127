#!/usr/bin/python3
"""The client from its launch to the login: it rests while it is minimised, follows a logout that the Java side reports,
and keeps the settings for the next start."""
import pathlib
import re
import sys
import tempfile

import client
import scripted

BUILD = sys.argv[1]
KEPT = pathlib.Path(__file__).parent

# The logo shows for three seconds. The ten in the background don't count.
FIRST_START = """
wait 60
picture logo.png
minimise
wait 600
restore
wait 60
picture still.png
until 60 changeScene: version
tap 480 320
until 60 changeScene: login
wait 2
java com/pelk/Pelk logout ()V
wait 1
until 0 changeScene: login
"""
SECOND_START = "until 60 changeScene: version\ntap 480 320\nuntil 60 changeScene: login"


def states(log):
    """The scene states in their order."""
    if errors := [line for line in log.splitlines() if line.startswith("E ")]:
        raise SystemExit("\n".join(errors))
    return re.findall(r"changeScene: (.*)", log)


def expect(came, wanted):
    if came != wanted:
        raise SystemExit(f"came {came}, wanted {wanted}")


with tempfile.TemporaryDirectory() as folder:
    port = client.UpdateServer(size=1000, seconds=0).port
    log = client.play(BUILD, FIRST_START, folder, port)
    expect(states(log), ["version", "cg", "update", "download", "login", "login"])
    for picture in ("logo.png", "still.png"):
        scripted.expect_picture(f"{folder}/{picture}", KEPT / "start_logo.png")

    settings = pathlib.Path(folder, "Pelk/pelkset.ini")
    changed = settings.read_text().replace("TOUCHWHEEL = true", "TOUCHWHEEL = false")
    settings.write_text(changed)
    expect(states(client.play(BUILD, SECOND_START, folder, port)), ["version", "cg", "update", "login"])
    expect(settings.read_text(), changed)
