#!/usr/bin/python3
"""The client's start with updates: it fetches what is missing and reaches the login, goes on after it was killed, and ends
in a box when something is wrong. Packs that were on the disk are there afterwards."""
import concurrent.futures
import hashlib
import pathlib
import shutil
import socket
import subprocess
import sys
import tempfile
import time

from PIL import Image

import client
import scripted

BUILD = sys.argv[1]
KEPT = pathlib.Path(__file__).parent
BOX = (246, 186, 714, 454)

OK = "tap 480 405\n"


def check(condition, message):
    if not condition:
        raise SystemExit(message)


def packs(folder):
    """What is on the disk, by its digest."""
    root = pathlib.Path(folder, "Pelk/res/res_etc")
    return {str(path.relative_to(root)): hashlib.md5(path.read_bytes()).hexdigest() for path in root.rglob("*.patch")}


def promised(server):
    return {pack.path.removeprefix("res_etc/"): hashlib.md5(pack.patch).hexdigest() for pack in server.packs}


def downloads(server):
    return [(path, wanted) for path, wanted in server.asked if path.endswith(".zip")]


def box(folder, name):
    """The box in the middle of a picture is the kept one."""
    cut = pathlib.Path(folder, f"{name}_box.png")
    Image.open(f"{folder}/{name}.png").crop(BOX).save(cut)
    scripted.expect_picture(cut, KEPT / f"update_{name}.png")


def fetches_all(folder):
    """The folder is what the cases with trouble start with."""
    server = client.UpdateServer(size=1000, seconds=0)
    client.play(BUILD, client.TO_THE_LOGIN, folder, server.port)
    check(packs(folder) == promised(server), f"{packs(folder)} are there, {promised(server)} were promised")
    check(len(downloads(server)) == 1, f"one pack was missing, {downloads(server)} were fetched")
    log = client.play(BUILD, client.TO_THE_LOGIN, folder, server.port)
    check("changeScene: download" not in log, "all was there, and was fetched again")


def goes_on_after_a_kill(folder):
    server = client.UpdateServer(size=1_000_000, seconds=6)
    path = pathlib.Path(folder, "Pelk/res", server.packs[1].path + ".zip")
    script = pathlib.Path(folder, "wait.txt")
    script.write_text(client.TO_THE_LOGIN)
    running = subprocess.Popen([f"{BUILD}/pelk", "--offscreen", "--data", folder, "--script", script, "--package",
                                client.package(BUILD, server.port, folder)], stderr=subprocess.DEVNULL)
    while running.poll() is None and not (path.exists() and path.stat().st_size > 100_000):
        time.sleep(0.05)
    running.kill()
    running.wait()
    there = path.stat().st_size
    check(there < len(server.packs[1].zip), "it was killed too late")
    server.wishes.clear()
    client.play(BUILD, client.TO_THE_LOGIN, folder, server.port)
    check(downloads(server)[-1][1] == f"bytes={there}-", f"{there} bytes were there, {downloads(server)} was asked")
    check(packs(folder) == promised(server), "the pack has suffered")


def ends_in_a_box(folder, name, steps, port):
    before = packs(folder)
    client.play(BUILD, f"{steps}wait 5\npicture {name}.png\n", folder, port)
    box(folder, name)
    check(before and packs(folder) == before, f"{name}: {before} were there, {packs(folder)} are left")


def has_trouble(trouble, steps):
    return lambda folder: ends_in_a_box(folder, trouble, steps,
                                        client.UpdateServer(size=1000, seconds=0, trouble=trouble).port)


def finds_nobody(folder):
    with socket.socket() as nobody:
        nobody.bind(("127.0.0.1", 0))
        ends_in_a_box(folder, "refused", client.TO_THE_UPDATE + "until 60 Json Complete: 35\n", nobody.getsockname()[1])


def tries_again(folder):
    server = client.UpdateServer(size=100_000, seconds=0, trouble="cut")
    broken = "until 60 downloading failed\nwait 5\n"
    steps = f"{client.TO_THE_PACKS}{broken}picture cut.png\n{OK}{broken}{OK}until 60 changeScene: login\n"
    client.play(BUILD, steps, folder, server.port)
    box(folder, "cut")
    check(len(downloads(server)) == 3, f"each try goes on where the last one broke off: {downloads(server)}")
    check(packs(folder) == promised(server), "the pack has suffered")


ON_AN_EMPTY_DISK = [goes_on_after_a_kill, tries_again]
WITH_PACKS = [
    has_trouble("forced", client.TO_THE_UPDATE + "until 60 channel id\n"),
    has_trouble("manifest", client.TO_THE_PACKS + "until 60 downloading result :1\n"),
    has_trouble("digest", client.TO_THE_PACKS + "until 60 check md5 failed\n"),
    has_trouble("space", client.TO_THE_PACKS + "until 60 changeScene: download\n"),
    finds_nobody,
]

with tempfile.TemporaryDirectory() as place, concurrent.futures.ThreadPoolExecutor(4) as pool:
    folder = pathlib.Path(place)
    started = []
    for number, case in enumerate(ON_AN_EMPTY_DISK):
        (folder / f"empty{number}").mkdir()
        started.append(pool.submit(case, folder / f"empty{number}"))
    (folder / "first").mkdir()
    fetches_all(folder / "first")
    for number, case in enumerate(WITH_PACKS):
        started.append(pool.submit(case, shutil.copytree(folder / "first", folder / f"copy{number}")))
    for case in started:
        case.result()
