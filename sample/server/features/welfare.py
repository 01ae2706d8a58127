"""What the welfare hub hands out: login rewards, sign-in, gift codes, compensations and blessings."""
import dataclasses
import itertools

from features.catalogue import BLUE_POTION, CAP, CASKET, HERB, ORE, PEACH, RED_POTION, SASH, SIGNET, TUSK
from features.functions import TOOL_BAR
from features.hud import TOOL_BAR_ENTRIES, WELFARE
from model import CRYSTALS, MONEY, Refusal, command, on, plain, point, request

HUB, LOGIN_AWARD, BLESSINGS, COMPENSATION = 450, 400, 401, 456
TOOL_BAR_ENTRIES[WELFARE] = [41, LOGIN_AWARD, BLESSINGS, 451, 452, 454, 459]
HOUR, DAY = 3600, 86400


def hand_over(role, things):
    """[(template, count)]; a full bag refuses before anything is given."""
    role.need_room(things)
    for kind, count in things:
        role.give(kind, count)


def slots(things):
    return [(kind.id, kind.icon, count, kind.quality) for kind, count in things]


# ---- Days in a row ----

DAILY_GIFTS = [[(PEACH, 3), (RED_POTION, 5)], [(ORE, 4), (BLUE_POTION, 5), (HERB, 2)]]
MILESTONES = {7: [(CASKET, 1), (CAP, 1)], 15: [(CASKET, 2), (SASH, 1)], 30: [(CASKET, 3), (SIGNET, 1)]}
GIFT_LIST = "u8[u32 u32 u32 u8]"


@dataclasses.dataclass
class Streak:
    days: int = 0
    last_day: int = None


def daily_gift(days):
    return DAILY_GIFTS[days % len(DAILY_GIFTS)]


@on("created")
def offer_login_award(role):
    role.data["login_reward"] = 1


def tell_streak(role, code):
    streak = role.state(Streak)
    taken = streak.last_day == role.world.day
    today = streak.days - taken
    milestone = next((days for days in MILESTONES if days > streak.days), max(MILESTONES))
    role.send(code, f"{GIFT_LIST} {GIFT_LIST} u8 {GIFT_LIST} u8 u8", slots(daily_gift(today)), slots(daily_gift(today + 1)),
              milestone, slots(MILESTONES[milestone]), streak.days, int(taken))


request("getContinueLoginConfig")(lambda role: tell_streak(role, 0x532B))
request("getContinueLoginConfigFirst")(lambda role: tell_streak(role, 0x532F))


@request("getContinueLoginAward")
def take_login_award(role):
    streak = role.state(Streak)
    if streak.last_day == role.world.day or not role.data["login_reward"]:
        raise Refusal("Come back tomorrow.")
    hand_over(role, daily_gift(streak.days) + MILESTONES.get(streak.days + 1, []))
    streak.days, streak.last_day = streak.days + 1, role.world.day
    role.data["login_reward"] = int(streak.days < max(MILESTONES))
    role.send(0x532D)


@on("new_day")
def break_streaks(world):
    for role in world.roles.values():
        streak = role.state(Streak)
        if role.data["login_reward"] and streak.last_day != world.day - 1:
            streak.days = 0


@point(LOGIN_AWARD, HUB, TOOL_BAR)
def login_awards(role):
    return int(role.data["login_reward"] and role.state(Streak).last_day != role.world.day)


# ---- Sign-in ----

CURRENCY_TYPES = {MONEY: 2, CRYSTALS: 3}
CYCLE = [(PEACH, 2), (MONEY, 500), (ORE, 5), (RED_POTION, 10), (CRYSTALS, 10), (HERB, 5), (CASKET, 1)] * 4


@dataclasses.dataclass
class Signed:
    count: int = 0
    last_day: int = None


def sign_in_cell(day, what, count):
    vip = day // 7 + 1 if day % 7 == 6 else 0
    if isinstance(what, int):
        return 0, "", 0, count, 0, vip, CURRENCY_TYPES[what]
    return what.id, what.name, what.icon, count, what.quality, vip, 1


@request("reqSignInData")
def tell_sign_in(role):
    signed = role.state(Signed)
    done = signed.last_day == role.world.day
    if signed.count == len(CYCLE) and not done:
        signed.count = 0
    role.send(0x5324, "u8=0 u8 u8 u8[u32 str u32 u32 u8 u8 u8]", signed.count, int(done),
              [sign_in_cell(day, *reward) for day, reward in enumerate(CYCLE)])


@request("reqSignIn")
def sign_in(role):
    signed = role.state(Signed)
    if signed.last_day == role.world.day or signed.count == len(CYCLE):
        raise Refusal("You have signed in today.")
    what, count = CYCLE[signed.count]
    (role.earn if isinstance(what, int) else role.give)(what, count)
    signed.count, signed.last_day = signed.count + 1, role.world.day
    role.send(0x5326)
    role.world.tell("signed_in", role)


# ---- Gift codes ----

CODES = {
    "LOTUS": [(PEACH, 5), (CASKET, 1)],
    "PLENTY": [(kind, 2) for kind in (PEACH, ORE, HERB, TUSK, RED_POTION, BLUE_POTION, CASKET)],
}


class UsedCodes(set):
    def __init__(self):
        super().__init__()


@request("cdKeyExchangeRQ")
def redeem(role, code):
    code, used = code.strip().upper(), role.state(UsedCodes)
    if code not in CODES:
        raise Refusal("There is no such code.")
    if code in used:
        raise Refusal("You have used this code already.")
    hand_over(role, CODES[code])
    used.add(code)
    role.send(0x4C0D, "u8=0 u16[u64=0 u32 u32 u32 u8]", slots(CODES[code]))
    role.praise("The gift is in your bag.")


# ---- Compensations ----

AMENDS = [(PEACH, 4), (ORE, 6), (CASKET, 1)]


class Compensations:
    def __init__(self):
        self.numbers = itertools.count(1)
        self.deadlines = {}  # by number


def open_compensations(role):
    return {number: end for number, end in role.state(Compensations).deadlines.items() if end > role.world.now}


@command("maintain", "News")
def compensate(role, count="1"):
    """[COUNT]: so many maintenances are made up for"""
    state = role.state(Compensations)
    for number in itertools.islice(state.numbers, int(count)):
        state.deadlines[number] = role.world.now + (2 * HOUR if number % 2 else 3 * DAY + HOUR)
    tell_compensation_flag(role)


@on("entered_world")
def tell_compensation_flag(role):
    if open_compensations(role):
        role.send(0x3C11, "u8=1")


@point(COMPENSATION, HUB, TOOL_BAR)
def compensations(role):
    return len(open_compensations(role))


@request("reqGetMaintainRewardInfo")
def list_compensations(role):
    role.send(0x3C13, "u16[u32 str u32=0 u32 u16[u32 u32 u16 u8]]", [
        (number, f"Maintenance {number}", int(end - role.world.now), slots(AMENDS))
        for number, end in open_compensations(role).items()])


@request("reqGetMaintainReward")
def take_compensation(role, number):
    if number not in open_compensations(role):
        raise Refusal("This compensation has run out.")
    hand_over(role, AMENDS)
    del role.state(Compensations).deadlines[number]
    role.send(0x3C15)


# ---- Blessings ----

BLESSING_PAY, BLESSING_REWARD = 200, 1000
BLESSED_LEVELS = range(10, 100, 5)


class Blessings:
    def __init__(self):
        self.offers = set()  # (role id, level)
        self.rewards = {}  # by id: the text


@on("levelled")
def offer_blessing(role):
    for other in role.world.players:
        if other is not role and role.level in BLESSED_LEVELS:
            other.state(Blessings).offers.add((role.id, role.level))
            other.send(0xD080, "u32 u32 str", role.id, role.level, f"{plain(role.name)} has reached level {role.level}!")


@request("sendBless")
def bless(role, blessed, level):
    state = role.state(Blessings)
    if (blessed, level) not in state.offers:
        raise Refusal("The moment has passed.")
    state.offers.remove((blessed, level))
    other = role.world.roles[blessed]
    state.rewards[blessed << 8 | level] = f"You blessed {other.name} at level {level}."
    role.send(0xD082)
    for paid in (role, other):
        paid.earn(MONEY, BLESSING_PAY)
        paid.send(0x5334, "u32", BLESSING_PAY)


@point(BLESSINGS, HUB, TOOL_BAR)
def blessing_rewards(role):
    return len(role.state(Blessings).rewards)


@request("giveupBless")
def give_up_blessing(role, blessed, level):
    role.state(Blessings).offers.discard((blessed, level))


@request("getBlessAwardInfo")
def list_blessing_rewards(role):
    role.send(0x5331, "u8[u64 str]", list(role.state(Blessings).rewards.items()))


@request("getBlessAward")
def take_blessing_reward(role, number):
    if not role.state(Blessings).rewards.pop(number, None):
        raise Refusal("You have taken this reward.")
    role.earn(MONEY, BLESSING_REWARD)
    role.send(0x5333, "u64", number)
