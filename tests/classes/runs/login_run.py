#!/usr/bin/python3
"""Ways of players into the game: a new one is sent to another server, queues, makes a role and enters; he finds his account
filled in at the next start; others are refused or lose their connection."""
import pathlib
import sys
import tempfile
import threading

from PIL import Image

import client
import scripted
import game_server

BUILD = sys.argv[1]
KEPT = pathlib.Path(__file__).parent

ACCOUNT, PASSWORD, CONFIRM = "tap 460 363\n", "tap 460 457\n", "tap 480 538\n"
READ_NOTICES = "until 20 notices have come\nwait 5\n"
ENTER = "tap 480 586\n"
OK = "wait 5\ntap 480 402\nwait 5\n"
NAME, DICE, MAN, CREATE = "tap 460 600\n", "tap 602 600\n", "tap 852 192\n", "tap 844 590\n"
PLAY = "tap 480 602\n"
TO_THE_GAME = "until 20 changeScene: loading\nwait 60\npicture loading.png\nuntil 60 on the map Lotus Town\nwait 5\n"

# What doesn't move in the pictures of the stages: their panels.
PANELS = {
    "account": (256, 280, 704, 584), "notices": (166, 240, 794, 620), "queue": (256, 270, 704, 524),
    "camps": (22, 116, 210, 388), "figures": (766, 116, 938, 294), "filled": (256, 280, 704, 584),
    "locked": (256, 206, 704, 444), "silent": (256, 206, 704, 444), "lost": (256, 206, 704, 444),
}


def check(condition, message):
    if not condition:
        raise SystemExit(message)


def log_in(account):
    return f"{ACCOUNT}text {account}\n{PASSWORD}text secret12\n{CONFIRM}{READ_NOTICES}"


def look(name):
    return f"picture {name}.png\n"


def judge(folder, *names):
    for name in names:
        cut = pathlib.Path(folder, f"{name}_panel.png")
        Image.open(f"{folder}/{name}.png").convert("RGB").crop(PANELS[name]).save(cut)
        scripted.expect_picture(cut, KEPT / f"login_{name}.png")


def play(steps, folder):
    return client.play(BUILD, client.TO_THE_LOGIN + "wait 30\n" + steps, folder, updates.port)


def new_player(folder):
    """His account has two adventures."""
    requests.clear()
    play(f"""{look("account")}{log_in("movedcrowded")}{look("notices")}{ENTER}
until 20 receive 1005 15
until 20 receive 1005 0
until 20 receive 2003 4
wait 5
{look("queue")}
until 20 receive d051 0
wait 30
{look("camps")}
{NAME}key delete
key delete
key delete
key delete
text Rowan
{MAN}wait 60
{look("figures")}{CREATE}until 20 receive 2001 0
wait 10
{look("preview")}{PLAY}{TO_THE_GAME}{look("map")}until 20 receive 1101 0
""", folder)
    judge(folder, "account", "notices", "queue", "camps", "figures")
    for _ in range(3):
        closed.acquire(timeout=10)  # the login server twice, and the game server
    role = game.world.role_of("movedcrowded")
    check((role.name, role.gender) == ("Rowan", 0), f"the typed name is lost: {role.name}, {role.gender}")
    check(requests.count("randomRoleName") == 1, "a typed name needs no other one")
    check(requests[-1] == "pingServer", f"the player doesn't stay connected: {requests}")


def next_start(folder):
    play(f"{look('filled')}{CONFIRM}{READ_NOTICES}{ENTER}until 20 receive 2003 0\nwait 5\n{PLAY}{TO_THE_GAME}", folder)
    judge(folder, "filled")


def unlucky_players(folder):
    play(f"""{log_in("locked")}{ENTER}until 20 receive 1005 5
wait 5
{look("locked")}{OK}{log_in("silent")}{ENTER}until 20 receive d051 0
wait 5
{CREATE}until 20 receive 2001 0
wait 5
{PLAY}until 20 receive 2007 9
wait 5
{look("silent")}{OK}{log_in("lost")}{ENTER}until 20 connection result:2
wait 5
{look("lost")}{OK}{look("menu")}""", folder)
    judge(folder, "locked", "silent", "lost")


requests, closed = [], threading.Semaphore(0)


def note(entry):
    requests.extend(entry.get("readings", []))
    if entry["event"] == "closed":
        closed.release()


game = game_server.GameServer(log=note)
updates = client.UpdateServer(size=1000, seconds=0, game_port=game.port)
with tempfile.TemporaryDirectory() as folder:
    new_player(folder)
    next_start(folder)
with tempfile.TemporaryDirectory() as folder:
    unlucky_players(folder)
