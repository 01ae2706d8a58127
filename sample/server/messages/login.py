"""The way of a player into the game. Any account may play, and begins without a role. Some words in its name bring
adventures:

    locked      may not play                               moved      has to log in at another server first
    crowded     waits in a queue for some seconds          silent     isn't let into the game, and isn't told why
    lost        loses the connection when it asks for its roles
"""
import itertools
import secrets
import threading

import wire
from messages import player

LINE = 6
QUEUE = 3  # players before a new one
NAMES = {0: ["Bo", "Jin", "Tao", "Wen", "Lei", "Han"], 1: ["Mei", "Lin", "Yue", "An", "Xia", "Lan"]}
TAKEN = "Ann"

numbers = itertools.count(1001)
keys = {}  # of those whom the login server let in, by account
roles = {}  # by account: number, name and sex
moved = set()


class Refusal:
    """Results of a login."""
    LOCKED, MOVED = 5, 15


def here(link):
    return link.connection.getsockname()


def log_in(link, request):
    account = request["uid"]
    if not account:
        return link.send(0x1005, wire.pack("str", "Please enter your account."), Refusal.LOCKED)
    if "locked" in account:
        return link.send(0x1005, wire.pack("str", "This account is locked until tomorrow."), Refusal.LOCKED)
    if "moved" in account and account not in moved:
        moved.add(account)
        return link.send(0x1005, wire.pack("str u16", *here(link)), Refusal.MOVED)
    moved.discard(account)
    keys[account] = secrets.token_hex(8)
    link.send(0x1005, wire.pack("str str str u16 str u32 str str str", "Welcome", account, *here(link), keys[account], 7,
                                "Lotus", "", ""))


def validate(link, request):
    link.send(0x104A, wire.pack("u8", 1))  # the player sees his role before he enters
    link.send(0x200F, result=0 if keys.get(request["account"]) == request["token"] else 2)


def tell_role(link, account):
    number, name, sex = roles.get(account, (0, "", 0))
    proposal = b"" if number else wire.pack("u8 u8", 2, 1)
    link.send(0x2003, wire.pack("u32 u32 str u8 u16", number, LINE, name, sex, 101) + proposal)


def queue(link, account):
    for place in range(QUEUE, 0, -1):
        link.send(0x2003, wire.pack("u32 u32", place, place * 60), 4)
        if link.left_queue.wait(1):
            return
    tell_role(link, account)


def list_roles(link, request):
    account = request["account"]
    if "lost" in account:
        return link.close()
    if "crowded" not in account:
        return tell_role(link, account)
    link.left_queue = threading.Event()
    threading.Thread(target=queue, args=[link, account], daemon=True).start()


def leave_queue(link, request):
    if hasattr(link, "left_queue"):
        link.left_queue.set()
    link.send(0x202A)


def propose_name(link, request):
    link.send(0xD051, wire.pack("str", secrets.choice(NAMES.get(request["sex"], NAMES[0]))))


def create_role(link, request):
    name = request["role_name"]
    if name in (TAKEN, *(known for _, known, _ in roles.values())):
        return link.send(0x2001, result=3)
    if not name:
        return link.send(0x2001, wire.pack("u32 str", 0, "Your role needs a name."), 1)
    number = next(numbers)
    roles[request["account"]] = number, name, request["sex"]
    link.send(0x2001, wire.pack("u32 str", number, "Welcome to the island"))


def enter_game(link, request):
    account = request["account"]
    if "silent" in account:
        return link.send(0x2007, wire.pack("str", ""), 9)
    number, name, sex = roles.get(account, (1001, "Ann", 1))
    link.send(0x2007, wire.pack("str u32 str u16", "", number, name, player.LEVEL))
    player.enter_game(link, name, sex)


ANSWERS = {0x1002: log_in, 0x200E: validate, 0x2002: list_roles, 0x2029: leave_queue, 0xD050: propose_name,
           0x2000: create_role, 0x2006: enter_game}
