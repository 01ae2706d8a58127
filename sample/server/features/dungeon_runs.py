"""A run through a dungeon: its events, its spoils, death and the score."""
import collections

from features.death import revive
from features.dungeon_gates import DUNGEONS, Visits, leave
from features.fight import Rules
from features.places import BANDIT, CAVE_BOAR, SLIME_KING
from model import DIAMONDS, MONEY, Refusal, every, on, request

ARRIVAL, BOSS = 1, 3  # events that the script knows; any other is a wave
# Each event, and who comes with it.
EVENTS = {ARRIVAL: None, 2: (BANDIT, "first_hall", 2), 4: (CAVE_BOAR, "second_hall", 3), BOSS: (SLIME_KING, "last_hall", 1)}
TIME_LIMIT, TIME_TO_REVIVE = 600, 30  # seconds
REST = 1  # between two events: a game that saw the next monsters at once would take them for the last ones
REVIVAL_PRICES = (0, 10, 20)  # diamonds
REVIVE_HERE = 3
EXPERIENCE, COINS = 2000, 800


class Run:
    def __init__(self):
        self.event = None  # none: this map has no run; 0: it is cleared
        self.rests = False  # until the next event
        self.ends = None
        self.unpaid = set()  # who has taken part, also while his link is down
        self.revivals = collections.Counter()


class Spoils:
    def __init__(self):
        self.counts = collections.Counter()  # by template
        self.held_back = False  # the bag had no room for them

    def record(self):
        return [(kind.id, kind.icon, count, kind.quality, 0) for kind, count in self.counts.items()]


def tell_spoils(role, code):
    role.send(code, "u16[u32 u32 u16 u16 u8]", role.state(Spoils).record())
    if has_run(role.map):
        role.send(0x43B1, "u32", len(role.state(Spoils).counts))  # for the button's red point


def offer_spoils(role):
    spoils = role.state(Spoils)
    if spoils.counts and not role.map.fields.get("kind"):
        spoils.held_back = False
        tell_spoils(role, 0x43B3)


def has_run(where):
    place = DUNGEONS.get(where.area.id)
    return place and not (place.big_world or place.arena)


@on("entered_map")
def arrive(role):
    where = role.map
    offer_spoils(role)
    if not has_run(where):
        return
    run = where.state(Run)
    if role.dead:  # since before his link broke
        role.send(0x9903, "u64 u64=0", role.unit_id)
        offer_revival(role, None)
    if run.event == 0:
        return finish(role)
    run.unpaid.add(role)
    run.ends = run.ends or role.world.now + TIME_LIMIT
    role.send(0x439B, "u32 u16 u16", max(int(run.ends - role.world.now), 0), *where.ground.spots["last_hall"])
    if run.event and is_fought_out(where, run.event):
        end_event(role, run.event)  # whoever was to report it has lost his link
    elif run.event:
        role.send(0x4391, "u32", run.event)
    elif run.event is None:
        rules = where.state(Rules)
        rules.reward, rules.offer_revival, rules.choose_revival = take_spoils, offer_revival, choose_revival
        where.on_exit = leave
        begin(where, ARRIVAL)


@on("entering")
def begin_outside(role):
    """The time of his run was up while he was away."""
    ends, visits = role.last_map and role.last_map.state(Run).ends, role.state(Visits)
    if not ends or role.world.now < ends:
        return
    role.hp = role.hp or role.max_hp
    (role.last_map, tile), visits.came_from = visits.came_from or (None, None), None
    if tile:
        role.place(tile)


def is_fought_out(where, event):
    """The games count the fallen until they are gone."""
    return bool(EVENTS.get(event)) and not where.all(EVENTS[event][0])


def begin(where, event):
    where.state(Run).event, where.state(Run).rests = event, False
    if event == BOSS:
        where.send(0x439A)
    where.send(0x4391, "u32", event)
    if EVENTS[event]:
        kind, spot, count = EVENTS[event]
        for _ in range(count):
            where.spawn(kind, where.ground.near(where.ground.spots[spot], count - 1, where.world.random))


@request("noticeEventDone")
def end_event(role, event):
    role.world.tell("event_done", role, event)
    where, run, order = role.map, role.map.state(Run), list(EVENTS)
    if not run.event or run.rests or event != run.event and not is_fought_out(where, run.event):
        return  # others have reported it, or he came later and is behind them
    if run.event != BOSS:
        run.rests = True
        return role.world.after(REST, begin, where, order[order.index(run.event) + 1])
    run.event, where.closed = 0, True
    for player in where.players:
        finish(player)


def finish(role):
    """At the end of the run, or when he comes back after it."""
    where = role.map
    role.send(0x9019, "u16=0 u8=0 str=Exit u16 u16", *where.ground.spots["last_hall"])
    if role in where.state(Run).unpaid:
        where.state(Run).unpaid.remove(role)
        clear(role, DUNGEONS[where.area.id])


def clear(role, place):
    role.gain_experience(EXPERIENCE)
    role.earn(MONEY, COINS)
    role.state(Spoils).counts.update(place.rewards)
    role.send(0x4317, "u32=0 u32=0 u32=0 str= u16[u8 u32] u16[u32=0 u32 u32=1 u16]", [(1, EXPERIENCE), (2, COINS)],
              [(kind.icon, kind.quality) for kind in place.rewards])
    role.world.tell("cleared", role, place)


@request("getDungeonPlayerNum")
def count_players(role):
    role.send(0x43DA, "u16", len(role.map.players))


# ---- Spoils ----


def take_spoils(role, monster):
    kind = monster.species.drops[0][0]
    role.state(Spoils).counts[kind] += 1
    role.send(0x43B0, "u32 str u16 u32 u16=1 u32=0 u8=0", kind.icon, kind.name, kind.quality, kind.id)
    tell_spoils(role, 0x43C6)  # in place of the list to which the game has just added it
    role.gain_experience(monster.species.experience)


@request("isinDungeon")
def list_spoils(role):
    if has_run(role.map):
        tell_spoils(role, 0x43C6)


@request("getDungeonTempAward")
def claim_spoils(role):
    """What the bag has no room for is offered again when it has, and on the next map."""
    spoils = role.state(Spoils)
    spoils.held_back = True
    for kind in list(spoils.counts):
        role.give(kind, spoils.counts[kind])
        del spoils.counts[kind]
    spoils.held_back = False
    role.send(0x43B5)


@every(1)
def offer_what_was_held_back(world):
    for role in world.players:
        spoils = role.state(Spoils)
        if role.map and spoils.held_back and role.has_room(spoils.counts.items()):
            offer_spoils(role)


# ---- Death ----


def offer_revival(role, killer):
    used = role.map.state(Run).revivals[role]
    price = REVIVAL_PRICES[min(used, len(REVIVAL_PRICES) - 1)]
    role.send(0x3707, "u32 u8=0 str u16 str= u16 u16", TIME_TO_REVIVE, killer.name if killer else "",
              len(REVIVAL_PRICES) - used, used, price)
    role.send(0x43B2, "u16 u16", used + 1, len(REVIVAL_PRICES) + 1)


def choose_revival(role, choice):
    revivals = role.map.state(Run).revivals
    if choice != REVIVE_HERE:
        return leave(role)
    if revivals[role] >= len(REVIVAL_PRICES):
        raise Refusal("You can't revive here any more.")
    role.pay(DIAMONDS, REVIVAL_PRICES[revivals[role]])
    revivals[role] += 1
    revive(role)


@on("leaving_dungeon")
def wake(role):
    if role.dead:
        revive(role)
