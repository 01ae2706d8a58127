"""The arena: the players and a made-up friend against as many made-up foes, until one camp has enough points."""
import collections

from features.catalogue import CASKET
from features.dungeon_gates import ARENA, leave
from features.fight import Rules
from features.places import BOAR
from features.recharge import hand_over
from features.walking import put_back
from model import Role, on

RED, BLUE = 1, 2
POINTS_A_FOE, POINTS_A_MONSTER, POINTS_TO_WIN = 10, 2, 30
FIRST_BLOOD, ANY_KILL = 1, 64
BEGINS_AFTER, LEAVES_AFTER = 3, 5  # seconds
FEWEST = 2  # in a camp
MADE_UP = {RED: ("Red Tao",), BLUE: ("Blue Mei", "Blue Kang", "Blue Ning", "Blue Jun")}


class Match:
    def __init__(self):
        self.sides = {}  # by role
        self.told = set()  # who knows the result, and has his prize
        self.points, self.kills, self.monsters, self.deaths = (collections.Counter() for _ in range(4))

    @property
    def over(self):
        return max(self.points.values(), default=0) >= POINTS_TO_WIN


def match_on(where):
    return where.state(Match) if where and where.area is ARENA.area else None


@on("entering_map")
def gather(role, where):
    if not (match := match_on(where)) or role in match.sides:
        return
    is_first = not match.sides
    match.sides[role] = RED
    fill_camps(where, match)
    if is_first:
        rules = where.state(Rules)
        rules.are_foes = lambda one, other: match.sides.get(one) != match.sides.get(other)
        rules.go_home = lambda fallen: put_back(fallen, where.area.start)
        for _ in range(3):
            where.spawn(BOAR, where.ground.near(where.ground.spots["slimes"], 3, role.world.random), returns=True)


def fill_camps(where, match):
    """Made-up fighters join until both are as strong."""
    world, heads = where.world, collections.Counter(match.sides.values())
    for side, names in MADE_UP.items():
        for number in range(heads[side], max(FEWEST, *heads.values())):
            fighter = world.create_role(f"{names[number % len(names)]} {len(world.roles)}", 1 - number % 2, level=20)
            match.sides[fighter] = side
            where.add(fighter, where.ground.near(where.area.start, 4, world.random))


@on("entered_map")
def arrive(role):
    if match := match_on(role.map):
        heads = collections.Counter(match.sides.values())
        role.map.send(0x43DC, "u8=0 u8 u8=1 u8 u8[u32 u8 u8 str u8]", heads[RED], heads[BLUE],
                      [(who.id, who.gender, who.weapon_type, who.name, side) for who, side in match.sides.items()])
        tell_score(role, match)
        if match.over:
            return finish(role, match)
        role.world.after(BEGINS_AFTER, call_to_fight, role, role.map)


def call_to_fight(role, where):
    if role.map is where:
        role.send(0x43DE, "u8=0 str", f"{POINTS_TO_WIN} points win!")


def tell_score(role, match):
    role.send(0x43DD, "u16 u16 u16 u16 u16", match.points[RED], match.points[BLUE], match.kills[role], match.monsters[role],
              match.deaths[role])


def score(where, match, role, points):
    if match.over:
        return
    match.points[match.sides[role]] += points
    where.closed = match.over
    for player in where.players:
        tell_score(player, match)
        if match.over:
            finish(player, match)


def finish(role, match):
    won = match.points[match.sides[role]] >= POINTS_TO_WIN
    if role not in match.told:
        match.told.add(role)
        role.hint("Your camp has won!" if won else "Your camp has lost.")  # a notice would cover the score
        if won:
            hand_over(role, [(CASKET, 1)], "The arena", "Your prize")
    leave_soon(role)


def leave_soon(role):
    where = role.map
    role.world.after(LEAVES_AFTER, lambda: role.map is where and leave(role))


@on("killed")
def count_monster(role, _monster):
    if match := match_on(role.map):
        match.monsters[role] += 1
        score(role.map, match, role, POINTS_A_MONSTER)


@on("died")
def count_fallen(role, killer):
    if not (match := match_on(role.map)):
        return
    match.deaths[role] += 1
    tell_score(role, match)
    if isinstance(killer, Role):
        role.map.send(0x43DB, "u32 u32 u8", killer.id, role.id, ANY_KILL if match.kills else FIRST_BLOOD)
        match.kills[killer] += 1
        score(role.map, match, killer, POINTS_A_FOE)
