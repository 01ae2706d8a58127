"""The way of a player into the game and out of it. Any account may play, and begins without a role. Some words in its
name bring adventures:

    veteran     has a high and rich role already           moved      has to log in at another server first
    locked      may not play                               silent     isn't let into the game, and isn't told why
    crowded     waits in a queue for some seconds          lost       loses the connection when it asks for its roles
"""
import secrets

from features.places import TOWN
from model import Refusal, on, pack, request

LINE = 1
QUEUE = 3  # players before a new one
NAMES = {0: "Bo Jin Tao Wen Lei Han Chen Feng Gang Hao Jun Kun Long Ming Peng Qiang Rong Shan Tian Wei Yong Zhen".split(),
         1: "Mei Lin Yue An Xia Lan Ai Chun Dan Fang Hong Hua Jia Juan Li Min Na Ping Qing Shu Ting Xue Ying Yun".split()}
TAKEN = "Ann"
LOCKED, MOVED = 5, 15  # results of a login


class Accounts:
    def __init__(self):
        self.keys = {}  # of those whom the login server let in
        self.started = set()  # who have logged in there since they last entered: their games have heard of nothing yet
        self.moved = set()
        self.away = set()  # who have said that they go offline for a while
        self.queues = {}  # by link: the timer of its next place
        self.proposed = None  # the last name


@request("pingServer", before_entry=True)
def ping(link, clock):
    link.send(0x1101, pack("u32", clock))


@request("pelkLogin", reply=0x1005, before_entry=True)
def log_in(link, account, *_):
    accounts = link.world.state(Accounts)
    if not account:
        raise Refusal("Please enter your account.", LOCKED)
    if "locked" in account:
        raise Refusal("This account is locked until tomorrow.", LOCKED)
    if "moved" in account and account not in accounts.moved:
        accounts.moved.add(account)
        return link.send(0x1005, pack("str u16", *link.address), MOVED)
    accounts.moved.discard(account)
    accounts.started.add(account)
    key = accounts.keys[account] = secrets.token_hex(8)
    link.send(0x1005, pack("str=Welcome str str u16 str u32=7 str=Lotus str=lotus str=invite", account, *link.address, key))


@request("validateClient", before_entry=True)
def validate(link, account, key):
    away = link.world.state(Accounts).away
    link.send(0x104A, pack("u8", account not in away))  # whether the player sees his role before he enters
    away.discard(account)
    link.send(0x200F, result=0 if link.world.state(Accounts).keys.get(account) == key else 2)


def tell_role(link, account):
    if role := link.world.role_of(account):
        area = role.last_map.area if role.last_map else TOWN
        return link.send(0x2003, pack("u32 u32 str u8 u16", role.id, LINE, role.name, role.gender, area.id))
    link.send(0x2003, pack("u32=0 u32 str= u8=0 u16 u8:recommended=2 u8:nation=1", LINE, TOWN.id))


def queue(link, account, place):
    if not place:
        return tell_role(link, account)
    link.send(0x2003, pack("u32 u32", place, place * 60), 4)
    link.world.state(Accounts).queues[link] = link.world.after(1, queue, link, account, place - 1)


@request("getRoles", before_entry=True)
def list_roles(link, line, account, channel):
    if "lost" in account:
        return link.close()
    queue(link, account, QUEUE if "crowded" in account else 0)


@request("cancelQueue", before_entry=True)
def leave_queue(link):
    if timer := link.world.state(Accounts).queues.pop(link, None):
        timer.cancel()
    link.send(0x202A)


@request("randomRoleName", before_entry=True)
def propose_name(link, gender):
    world, names = link.world, NAMES.get(gender, NAMES[0])
    accounts = world.state(Accounts)
    free = [name for name in names if not world.role_named(name) and name != accounts.proposed]
    accounts.proposed = world.random.choice(free or names)
    link.send(0xD051, pack("str", accounts.proposed))


@request("CreateRole", before_entry=True)
def create_role(link, account, name, gender, _, is_random, nation):
    if name.lower() == TAKEN.lower() or link.world.role_named(name):
        return link.send(0x2001, result=3)
    if not name:
        return link.send(0x2001, pack("u32 str", 0, "Your role needs a name."), 1)
    role = link.world.create_role(name, gender, nation, account)
    link.world.tell("made_by_player", role)
    link.send(0x2001, pack("u32 str", role.id, "Welcome to the island"))


@request("enterGame", before_entry=True)
def enter_game(link, account, *_):
    world = link.world
    role = world.role_of(account)
    if not role or "silent" in account:
        raise Refusal(result=9)
    if other := role.link:
        other.send(0x2028)  # "your account is played elsewhere"
        leave(role)
        other.close()
    started = world.state(Accounts).started
    if account in started:
        started.remove(account)
        role.told.clear()
    world.tell("entering", role)
    link.role, role.link = role, link
    role.send(0x2007, "str= u32 str u16", role.id, role.name, role.level)
    role.send(0x2101, "raw", role.role_data())
    role.move_to(role.last_map or TOWN, role.last_map and role.tile)
    world.tell("entered_world", role)


@request("exitGame")
def exit_game(role):
    role.send(0x2009)
    leave(role)


@request("offLine")
def go_away(role):
    role.world.state(Accounts).away.add(role.account)


@on("link_lost")
def leave(role):
    role.link.role = None
    role.link = None
    if role.map:
        role.map.remove(role)
    role.world.tell("left_world", role)
