"""What lies behind the gates: the pages of the dungeons, the ways in, and the lists of entrances."""
import dataclasses
import math

from features import team
from features.catalogue import ARMOUR, CASKET, ORE, RED_POTION, SASH, SIGNET, STAFF, SWORD
from features.friends import was_here_lately
from features.meditation import STONE
from features.places import FIELD, TOWN
from features.walking import first_exit
from model import AREAS, MONEY, Gate, Refusal, area, command, on, pack, plain, request

PLAIN, MATCH, GRADED = range(3)  # the kinds of pages
HOT_SPRING = 52
RUNS_A_DAY = 5
OPEN_FOR = 2 * 3600  # seconds, whenever one asks
QUEUE_SECONDS, VOTE_SECONDS = 4, 20
BESIDE = 6  # tiles from his leader: there a follower does as he likes
REWARDS = "u16[u32 u32 u16]"


@dataclasses.dataclass(frozen=True, eq=False)
class Dungeon:
    area: object
    page: int = PLAIN
    picture: int = 1
    rewards: tuple = (SWORD, CASKET)
    levels: tuple = (1, 99)
    price: int = 0  # coins
    capacity: int = 5
    big_world: bool = False
    arena: bool = False
    grade: str = ""

    @property
    def shown_rewards(self):
        return [(kind.id, kind.icon, kind.quality) for kind in self.rewards]


DUNGEONS, GATES = {}, []


def dungeon(number, name, ground="cave", sub_kind=0, **fields):
    DUNGEONS[number] = Dungeon(area(number, name, ground, kind=1, sub_kind=sub_kind, instance=number), **fields)
    return DUNGEONS[number]


def gate(where, tile, to):
    GATES.append((where, made := Gate(tile, dungeon=to.area.id, id=to.area.id, name_picture=to.area.id)))
    return made


def behind(entrance):
    """A graded page has several."""
    place = DUNGEONS[entrance.dungeon]
    return HOLLOWS if place in HOLLOWS else [place]


# Here the game shows how to fight: its guide goes by the area, its script by the instance.
FIRST = DUNGEONS[2812] = Dungeon(area(2812, "Willow Burrow", "cave", kind=1, sub_kind=0, instance=107),
                                 rewards=(RED_POTION, SASH), levels=(10, 99))
SHRINE = dungeon(3301, "Sunken Shrine", rewards=(SWORD, SASH, CASKET, RED_POTION, STONE))
FORT = dungeon(3302, "Bandit Fort", page=MATCH, picture=2, rewards=(STAFF, ARMOUR, ORE), levels=(10, 80), price=500)
HOLLOWS = [dungeon(3303 + index, "Frost Hollow", page=GRADED, picture=3 + index, grade=grade, rewards=rewards)
           for index, (grade, rewards) in enumerate((("Frost Boar's den", (ORE, RED_POTION)),
                                                     ("The wolves' hall", (SASH, CASKET, ORE)),
                                                     ("The ice dragon's lair", (SIGNET, ARMOUR, STAFF, CASKET))))]
BIG_WORLD = dungeon(3310, "The Big World", "field", 103, page=MATCH, picture=5, rewards=(SIGNET, CASKET), levels=(20, 99),
                    price=1000, capacity=30, big_world=True)
ARENA = dungeon(3311, "The Arena", "field", 104, page=MATCH, picture=2, rewards=(CASKET,), capacity=6, arena=True)

FIRST_GATE = gate(TOWN, (20, 37), FIRST)
SHRINE_GATE = gate(TOWN, TOWN.ground.spots["shrine"], SHRINE)
FORT_GATE = gate(TOWN, (58, 52), FORT)
HOLLOW_GATE = gate(FIELD, (52, 40), HOLLOWS[0])
BIG_WORLD_GATE = gate(TOWN, (72, 45), BIG_WORLD)
ARENA_GATE = gate(TOWN, (34, 52), ARENA)


class Visits:
    def __init__(self):
        self.day, self.today = None, {}  # by dungeon
        self.came_from = None  # a map and a tile
        self.queue = None  # a timer
        self.call = None  # of his team into a dungeon: which, the question, and when its time is up


@on("map_made")
def set_gates(where):
    where.gates += [each for home, each in GATES if where.area is home]


def dungeon_with(number):
    """Any other area that is a dungeon is a plain one."""
    if number in DUNGEONS:
        return DUNGEONS[number]
    if number in AREAS and AREAS[number].entry.get("kind") == 1:
        return Dungeon(AREAS[number])
    raise Refusal("You can't go in there.")


def runs_left(role, place):
    visits = role.state(Visits)
    if visits.day != role.world.day:
        visits.day, visits.today = role.world.day, {}
    return RUNS_A_DAY - visits.today.get(place.area.name, 0)


# ---- Pages ----


def plain_page(role, place):
    return pack("u32 u32 u32 str str u16[u32 u32 u32=0 u16] u32 u32=0 u32=0 u32", place.area.id, runs_left(role, place),
                RUNS_A_DAY, f"{place.levels[0]} and above", place.area.name, place.shown_rewards, place.picture, OPEN_FOR)


def match_page(role, place):
    nations = [(1, 4), (2, 10), (3, 7)] if place.big_world else []
    return pack(f"u32 str u16 u16 u32 u32:players=2 u32 u32=0 {REWARDS} u32 u32:diamonds=0 u32 u32=0 u8:comments=0 raw u16 "
                "u8[u8 u16]", place.area.id, place.area.name, *place.levels, OPEN_FOR, place.capacity, place.shown_rewards,
                place.price, place.big_world, pack("u8=1 u8=0 u8=0 u16=0 u16=0" if place.arena else "u8=0"), bool(nations),
                nations)


def graded_page(role, place):
    grades = [(each.area.id, each.picture, each.grade, each.shown_rewards) for each in HOLLOWS]
    return pack(f"str u16 u16 u16 u32 u16[u32 u8=0 u32 str {REWARDS}]", place.area.name, runs_left(role, place), RUNS_A_DAY,
                place.capacity, OPEN_FOR, grades)


@request("getDungeon")
def show_page(role, number, _gate):
    place = dungeon_with(number)
    role.send(0x4393, "u8 raw", place.page, (plain_page, match_page, graded_page)[place.page](role, place))


@request("getDungeonDropInfo")
def describe(role, number):
    place = dungeon_with(number)
    role.send(0x43B9, f"str u16 u16 u32 u32 {REWARDS} u32 u32=0", place.area.name, *place.levels, place.capacity,
              place.picture, place.shown_rewards, place.price)


# ---- The ways in and out ----


def check(role, place):
    if role.state(Visits).queue:
        raise Refusal("You are in the queue already.")
    role.world.tell("admitting", role, place.area)  # whose place it is may refuse
    if not place.levels[0] <= role.level <= place.levels[1]:
        raise Refusal("Your level doesn't fit this place.")
    if runs_left(role, place) <= 0:
        raise Refusal("You have no runs left today.")


def admit(role, place):
    check(role, place)
    role.pay(MONEY, place.price)
    role.state(Visits).today[place.area.name] = RUNS_A_DAY - runs_left(role, place) + 1


def map_of_team(role, place):
    """Where one of its team is in this dungeon already, though his link may be broken for a moment."""
    maps = [mate.map or was_here_lately(mate) and mate.last_map for mate in team.mates_of(role)]
    return next((where for where in maps if where and where.area is place.area and not where.closed), None)


def note_way_back(role):
    role.state(Visits).came_from = role.map, role.tile


@on("entering_map")
def forget_way_back(role, where):
    """Who has walked out of a dungeon isn't behind its gate any more, though a road may lead him in again."""
    if not where.fields.get("kind"):
        role.state(Visits).came_from = None


def go_in(role, place):
    note_way_back(role)
    role.move_to(map_of_team(role, place) or role.world.open(place.area))


def end_queue(role, place):
    """Who has lost his link meanwhile keeps his place for as long as he may come back."""
    if not role.map and was_here_lately(role):
        role.state(Visits).queue = role.world.after(QUEUE_SECONDS, end_queue, role, place)
        return
    role.state(Visits).queue = None
    if role.map:
        go_in(role, place)


@request("enterUnderCity", reply=0x4302)
def enter_plainly(role, number, *_):
    if number == HOT_SPRING:
        return role.world.tell("hot_spring", role)
    admit(role, place := dungeon_with(number))
    go_in(role, place)


request("enterDungeonPve", reply=0x4302)(enter_plainly)


@request("enterDungeon", reply=0x4302)
def enter_matched(role, number, _gate, as_team):
    place = dungeon_with(number)
    if place is HOLLOWS[0]:  # a follower's gate names no other
        place = next((grade for grade in HOLLOWS if map_of_team(role, grade)), place)
    if role.map.fields.get("kind"):
        raise Refusal("You are in a dungeon already.")
    admit(role, place)
    if as_team:
        call_team(role, place)
    if as_team or place is not FORT or map_of_team(role, place):
        return go_in(role, place)
    groups = [[(0, 1, f"Level {role.level}", role.name)],
              [(index == 0, index == 0, f"Level {other.level}", other.name) for index, other in enumerate(role.world.population[:3])]]
    role.send(0x4394)
    role.send(0x4395, "u32=0 u32=0 u32=0 u16:place=1 u16 u16 u16[u16 u16[u8 u8 str str]]", len(groups), QUEUE_SECONDS,
              list(enumerate(groups, 1)))
    role.state(Visits).queue = role.world.after(QUEUE_SECONDS, end_queue, role, place)


def may_follow(mate, place):
    try:
        check(mate, place)
    except Refusal:
        return False
    return mate.purse[MONEY] >= place.price and mate.map and not mate.map.fields.get("kind")


def call_team(role, place):
    question, ends = f"{plain(role.name)} enters {place.area.name}. Come along?", role.world.now + VOTE_SECONDS
    for mate in team.mates_of(role):
        mate.state(Visits).call = place, question, ends
        tell_call(mate)


@on("entered_world")
def tell_call(mate):
    """Also to who was away."""
    place, question, ends = mate.state(Visits).call or (None, "", 0)
    if mate.world.now < ends and may_follow(mate, place):
        mate.send(0x4303, "u32 u32 str", place.area.id, math.ceil(ends - mate.world.now), question)


@request("enterUnderCityVote", reply=0x4305)
def answer_call(role, number, agrees):
    role.state(Visits).call = None
    if not agrees:
        return role.send(0x4305, "str", "You stay behind.")
    if not map_of_team(role, place := dungeon_with(number)) or role.map.fields.get("kind"):
        raise Refusal("It is too late for that.")
    admit(role, place)
    role.send(0x4305, "str", "You go after your team.")
    go_in(role, place)


@on("summoned")
def go_along(role, where):
    """Into a dungeon as through its gate, unless a road leads there."""
    if not where.fields.get("kind") or where.exits:
        return
    if role.map.fields.get("kind"):
        raise Refusal("You are in a dungeon already.")
    if where.closed:
        raise Refusal("It is too late for that.")
    admit(role, dungeon_with(where.area.id))
    note_way_back(role)


def leads_to(gate, where):
    """The dungeons of a graded page have one name."""
    return gate.dungeon in AREAS and AREAS[gate.dungeon].name == where.area.name


def meeting_place(leader):
    """A map and a tile: the gate by which the leader has gone in, else his own place."""
    home, _ = leader.state(Visits).came_from or (leader.map, None)
    gate = next((gate for gate in home.gates if leads_to(gate, leader.map)), None)
    return (home, gate.tile) if gate else (leader.map, leader.tile)


@request("followLeader")
def find_leader(role):
    """Without an answer the follower stays where he is."""
    leader = team.team_of(role).leader if team.team_of(role) else role
    if leader is role or not leader.map and not was_here_lately(leader):
        raise Refusal("There is nobody to follow.")
    is_here = leader.map is role.map
    if not leader.map or is_here and role.tiles_to(leader) <= BESIDE or not is_here and leader.map.closed:
        return
    where, tile = (leader.map, leader.tile) if is_here else meeting_place(leader)
    if where is role.map or first_exit(role.map, where.area.id):
        role.send(0x240A, "u32:line=1 u32 u32 u32", where.area.id, *tile)


@request("cancleWaitDungeon")
def leave_queue(role, _dungeon=0):
    if timer := role.state(Visits).queue:
        timer.cancel()
    role.state(Visits).queue = None
    role.send(0x4397)


@request("leaveUnderCity")
def leave(role):
    visits = role.state(Visits)
    role.world.tell("leaving_dungeon", role)
    (where, tile), visits.came_from = visits.came_from or (TOWN, None), None
    role.move_to(where, tile)


# ---- The lists of entrances ----


def whereabouts(entrance):
    home = next(home for home, each in GATES if each is entrance)
    return home.name, home.id, *entrance.tile


@request("reqGetActivityMapPos")
def list_big_world(role):
    role.send(0x5421, "u16[str str str str u32 u16 u16 u8]",
              [("Levels {} to {}".format(*BIG_WORLD.levels), "Three nations, elites and a boss.", "All day",
                *whereabouts(BIG_WORLD_GATE), 2 if role.level >= BIG_WORLD.levels[0] else 0)])


@request("reqGetMobaActivityMapPos")
def list_stages(role, _activity):
    rows = []
    for entrance in (HOLLOW_GATE, FORT_GATE, ARENA_GATE):
        place = DUNGEONS[entrance.dungeon]
        rows.append((place.area.id, place.area.name, *place.levels, place.area.name, "All day", *whereabouts(entrance),
                     runs_left(role, place) < RUNS_A_DAY, 2 if place.levels[0] <= role.level <= place.levels[1] else 0))
    role.send(0x4F36, "u16[u32 str u16 u16 str str str u32 u16 u16 u8 u8 u16:rewards=0]", rows)


# ---- What only the server begins ----


@command("drops", "Fights")
def show_drops(role):
    """: the open choice of dungeons lists the drops"""
    role.send(0x4399, "u16[u32 u32=0 u16]", [(kind.icon, kind.quality) for kind in (SWORD, STAFF, ARMOUR, SASH, SIGNET)])


@command("invitable", "Fights")
def show_invitable(role):
    """: the open choice of dungeons lists who might come along"""
    role.send(0x439D, "u8=0 u16[u32 str str u8 u8]", [(other.id, other.name, f"Level {other.level}", index % 4, index == 4)
                                                      for index, other in enumerate(role.world.population[:6])])


@command("unqueue", "Fights")
def unqueue(role):
    """: you leave the queue of a dungeon"""
    leave_queue(role)


@command("remind", "News")
def remind(role, what="escort"):
    """[escort|meditation|towers|guild|stages|bigworld]: a reminder of that activity"""
    activities = {"escort": "the escort", "meditation": "meditation", "towers": "the towers", "guild": "the guild battle",
                  "stages": "the trials", "bigworld": "the big world"}
    if what not in activities:
        raise Refusal(f"Activities: {', '.join(activities)}.")
    role.send(0x4F37, "u8 str", list(activities).index(what) + 1, f"It is time for {activities[what]}. Take part?")
