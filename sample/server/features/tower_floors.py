"""What the towers share: a fight on a floor, the blessings of friends, and the damage ranking of dungeons."""
import collections
import pathlib

from features.catalogue import HERB, SIGNET
from features.death import revive
from features.dungeon_gates import note_way_back
from features.fight import Rules
from features.friends import friends_of, is_online
from features.recharge import hand_over
from model import CATALOGUE, DIAMONDS, Monster, Refusal, Role, area, on, request

DATA = pathlib.Path(__file__).resolve().parents[2] / "features" / "towers"
LING_LONG, WAR_GOD = 0, 1
TOWER_KIND = 100
HERO_TILE, FOE_TILE = (54, 18), (57, 16)
WAY_OUT, WAY_ON = (50, 18), (56, 13)  # the game tells the gates by their columns
ASKING_PAUSE, MOST_BLESSINGS = 60, 5


def tower(number, name):
    return area(number, name, "cave", kind=1, sub_kind=TOWER_KIND, instance=number)


@on("admitting")
def keep_mates_out(_role, place):
    if place.entry.get("sub_kind") == TOWER_KIND:
        raise Refusal("Everybody climbs the towers alone.")


class Bout:
    """The fight on one map."""

    def __init__(self):
        self.begin = self.end = None  # function(role), function(role, won)
        self.count = ()  # the message that begins the countdown
        self.since = 0
        self.gates = ()  # that are open, by their tiles


def enter_floor(role, place, begin, end, *count):
    """The game counts down; then the fight begins. `count` is the message that asks for it."""
    if not role.map.fields.get("kind"):
        note_way_back(role)
    where = role.world.open(place)
    bout, rules = where.state(Bout), where.state(Rules)
    bout.begin, bout.end, bout.count = begin, end, count
    rules.reward = lambda winner, monster: finish(where, winner, True)
    rules.offer_revival = lambda loser, killer: finish(where, role, loser is not role)
    role.move_to(where, HERO_TILE)


@on("entered_map")
def count_down(role):
    """Who loses the link meanwhile comes back to a new count, or to the gates."""
    if (bout := role.map.state(Bout)).begin:
        role.send(*bout.count)
    tell_gates(role)


@on("event_done")
def begin_fight(role, event):
    bout = role.map.state(Bout)
    if begin := bout.begin:
        bout.begin, bout.since = None, role.world.now
        begin(role)


def finish(where, role, won):
    bout = where.state(Bout)
    if not (end := bout.end) or role.map is not where:
        return
    bout.end = None
    for monster in where.all(Monster) if not won else ():
        monster.friendly = True
    if role.dead:
        revive(role)
    end(role, won)


def open_gates(role, go_on, leave):
    role.map.state(Bout).gates = (WAY_OUT, WAY_ON) if go_on else (WAY_OUT,)
    tell_gates(role)
    role.map.on_exit = lambda role: go_on(role) if go_on and role.tile[0] > (WAY_OUT[0] + WAY_ON[0]) / 2 else leave(role)


def tell_gates(role):
    for tile in role.map.state(Bout).gates:
        role.send(0x9019, "u16=0 u8=0 str=Gate u16 u16", *tile)


def grant(role, things):
    """(template id, count) each."""
    hand_over(role, [(CATALOGUE[number], count) for number, count in things], "The towers", "Your reward")


# ---- Blessings ----


class Blessings:
    def __init__(self):
        self.given = {LING_LONG: [], WAR_GOD: []}
        self.asked = {LING_LONG: set(), WAR_GOD: set()}
        self.next_asking = {LING_LONG: 0, WAR_GOD: 0}


def cool_down(role, kind):
    return max(0, round(role.state(Blessings).next_asking[kind] - role.world.now))


@request("reqGetLingLongTowerRank")
def list_blessings(role, kind):
    givers = role.state(Blessings).given[min(kind, WAR_GOD)]
    role.send(0x4368, "u8 u16[u32 str]", kind, [(giver.id, "Good luck!") for giver in givers])


@request("reqGetLingLongTowerBuff", reply=0x4302)
def ask_friends(role, kind):
    kind, blessings = min(kind, WAR_GOD), role.state(Blessings)
    if cool_down(role, kind):
        raise Refusal("You have only just asked.")
    blessings.next_asking[kind] = role.world.now + ASKING_PAUSE
    blessings.asked[kind] = {friend for friend in friends_of(role) if is_online(friend)} - set(blessings.given[kind])
    asked = sorted(blessings.asked[kind], key=lambda friend: friend.id)
    for friend in asked:
        friend.send(0x4383, "u8 u32 str", kind, role.id, role.name)
    if made_up := next((friend for friend in asked if not friend.account), None):
        role.world.after(2, bless, made_up, kind, role.id)
    role.world.tell("blessings_changed", role, kind)


@request("reqGetLingLongTowerBuff2", reply=0x4302)
def bless(friend, kind, climber_id):
    climber = friend.world.roles.get(climber_id)
    if not climber or friend not in climber.state(Blessings).asked.get(kind, ()):
        return
    blessings = climber.state(Blessings)
    blessings.asked[kind].remove(friend)
    if len(blessings.given[kind]) < MOST_BLESSINGS:
        blessings.given[kind].append(friend)
    climber.send(0x436A, "u8=0 str", friend.name)
    climber.world.tell("blessings_changed", climber, kind)


# ---- Who does most damage in a dungeon ----


class Damage(collections.Counter):
    pass


@on("hurt")
def rank_damage(unit, attacker, amount):
    where = unit.map
    if not isinstance(attacker, Role) or not where.fields.get("kind") or where.fields.get("sub_kind", 0) >= TOWER_KIND:
        return
    damage = where.state(Damage)
    damage[attacker] += amount
    order = [role for role, _ in damage.most_common()]
    for role in where.players:
        role.send(0x43D8, "u16[str u32] str u16 u32", [(each.name, damage[each]) for each in order[:3]], role.name,
                  order.index(role) + 1 if role in order else 0, damage[role])


# ---- Chests. What the others held is the game's to know. ----


def open_chest(role, reply, prize):
    role.need_room([(prize, 1)])
    role.give(prize)
    role.send(reply, "u8=0 u8=1 u32 u32 u16=1 u16", prize.id, prize.icon, prize.quality)


@request("reqGetWizardReward")
def open_silver_chest(role):
    open_chest(role, 0x4D0D, HERB)


@request("reqGetLingLongTowerReward")
def open_gold_chest(role):
    role.pay(DIAMONDS, 50)
    open_chest(role, 0x436E, SIGNET)
