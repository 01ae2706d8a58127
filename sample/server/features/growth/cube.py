"""The magic cube: it devours shards, gathers soul points that wake secret realms, and opens its shop when it is lucky."""
import math

from features.catalogue import CASKET, HERB, LOLLIPOP, ORE, PEACH
from features.dungeon_gates import Visits
from features.growth.supplies import FEATHER, SHARD, SPIRIT_BOOK, SPIRIT_FIRE
from model import DIAMONDS, MONEY, Refusal, area, bonus, glad, on, request, species
from model.items import ATTRIBUTE_NAMES
from wire import pack

MEAL, MEAL_EXP, LEVEL_EXP, TOP = 2, 40, 100, 99
RICH_MEAL_PRICE, REFRESH_PRICE, REFRESHES = 10, 20, 3  # diamonds; times
SOULS_OF_A_MEAL, WAKING_SOULS, MOST_REALMS = 5, 10, 6
SHOP_SECONDS, REALM_SECONDS = 3700, 240
GAINS = {"attack": (0, 6), "max_hp": (0, 40), "defence": (2, 4), "crit": (10, 10)}  # from which level on, and for each
REALMS = [area(3001 + index, name, "cave", kind=1, instance=3001 + index)
          for index, name in enumerate(("Whispering Wood", "Cinder Pit", "Silent Peak"))]
KEEPER = species(3001, "Realm Keeper", 2001, level=16, hp=2500, attack=60, experience=1200, aggressive=True, boss=True,
                 drops=((CASKET, 1),))
GOODS = [(SPIRIT_FIRE, 20, 500, MONEY), (SPIRIT_BOOK, 2, 30, DIAMONDS), (FEATHER, 10, 800, MONEY), (SHARD, 10, 15, DIAMONDS),
         (LOLLIPOP, 1, 10, DIAMONDS), (PEACH, 5, 300, MONEY), (ORE, 10, 400, MONEY), (HERB, 10, 250, MONEY)]


class Cube:
    def __init__(self):
        self.level = self.exp = self.souls = self.shop_closes = self.refreshes = 0
        self.goods = {}  # by slot
        self.realms = []  # its number in REALMS, and when it ends


def gains_at(level):
    return {name: each * (level - first) for name, (first, each) in GAINS.items() if level > first}


@bonus
def gains(role):
    return gains_at(role.state(Cube).level)


def seconds_to(role, moment):
    return max(0, math.ceil(moment - role.world.now))


def awake(role):
    cube = role.state(Cube)
    cube.realms = [(number, end) for number, end in cube.realms if seconds_to(role, end)]
    return cube.realms


def record(role):
    cube = role.state(Cube)
    now, later = ([(ATTRIBUTE_NAMES[name], value) for name, value in gains_at(level).items()]
                  for level in (cube.level, cube.level + 1))
    top = cube.level == TOP
    return pack("u32 u8 u32 u32 u32 u32 u8 u32=0 u8=0 u32 u8[str u32] u32 u8[str u32] u32 u32 u32", role.bag.count(SHARD),
                cube.level, cube.exp, 0 if top else LEVEL_EXP, RICH_MEAL_PRICE, MEAL, len(awake(role)),
                seconds_to(role, cube.shop_closes), now, cube.souls, [] if top else later, SHARD.id, SHARD.quality, SHARD.icon)


@request("getMagicCubeInfo")
def tell(role):
    role.send(0x7B01, "raw", record(role))


def check_meal(role):
    if role.state(Cube).level == TOP:
        raise Refusal("The cube has had enough.")
    if role.bag.count(SHARD) < MEAL:
        raise Refusal(f"You need {MEAL} x {SHARD.name}.")


def feed(role, lucky):
    """Returns the multiplier in hundredths, 0 for none, and the experience."""
    cube, multiplier = role.state(Cube), role.world.random.choice((150, 200)) * lucky
    role.take(SHARD, MEAL)
    exp = MEAL_EXP * (multiplier or 100) // 100
    cube.level, cube.exp = divmod(min(cube.level * LEVEL_EXP + cube.exp + exp, TOP * LEVEL_EXP), LEVEL_EXP)
    cube.souls += SOULS_OF_A_MEAL
    if lucky and not seconds_to(role, cube.shop_closes):
        cube.shop_closes, cube.refreshes = role.world.now + SHOP_SECONDS, REFRESHES
        restock(role)
    return multiplier, exp


def is_lucky(role):
    return role.world.random.randrange(5) == 0


@request("magicSwallow")
def devour(role, rich):
    check_meal(role)
    if rich:
        role.pay(DIAMONDS, RICH_MEAL_PRICE)
    closes = role.state(Cube).shop_closes
    gain = feed(role, bool(rich) or is_lucky(role))
    role.refresh(announce=False)
    role.send(0x7B03, "u16 u32 u8=0 u8 u8=0 u8=0 raw", *gain, role.state(Cube).shop_closes != closes, record(role))


@request("magicOneKeySwallow")
def devour_all(role):
    """The meals of one multiplier make one line."""
    check_meal(role)
    lines = {}
    while role.bag.count(SHARD) >= MEAL and role.state(Cube).level < TOP:
        multiplier, exp = feed(role, is_lucky(role))
        lines.setdefault(multiplier, []).append(exp)
    role.refresh(announce=False)
    role.send(0x7B0F, "u8=0 u8=0 u16[u16 u16 u16] raw",
              [(multiplier, len(meals), sum(meals)) for multiplier, meals in sorted(lines.items())], record(role))


# ---- Secret realms ----


def tell_realms(role, code):
    realms = [(REALMS[number].id, REALMS[number].name, number + 1, seconds_to(role, end), role.level) for number, end in awake(role)]
    role.send(code, "u32 u8[u32 u8=0 str u32 u32 u32] u32 u32 u32 u8", WAKING_SOULS, realms, role.state(Cube).souls,
              CASKET.id, CASKET.icon, CASKET.quality)


@request("getMagicMijing")
def list_realms(role):
    tell_realms(role, 0x7B05)


@request("wakeupMagicMijing")
def wake(role):
    cube = role.state(Cube)
    if len(awake(role)) == MOST_REALMS:
        raise Refusal("No more realms can be awake.")
    if cube.souls < WAKING_SOULS:
        raise Refusal("You have too few soul points.")
    cube.souls -= WAKING_SOULS
    number = len(cube.realms) % len(REALMS)
    role.state(Visits).today.pop(REALMS[number].name, None)  # paid for anew
    cube.realms.append((number, role.world.now + REALM_SECONDS))
    tell_realms(role, 0x7B07)


@on("admitting")
def check_awake(role, place):
    if place in REALMS and all(REALMS[number] is not place for number, _ in awake(role)):
        raise Refusal("That realm sleeps.")


@on("map_made")
def post_keeper(where):
    if where.area in REALMS:
        where.closed = True  # a mate wakes one of his own
        where.spawn(KEEPER, where.ground.spots["first_hall"])


# ---- The shop ----


def restock(role):
    role.state(Cube).goods = dict(enumerate(role.world.random.sample(GOODS, 6), 1))


def open_shop(role):
    if not seconds_to(role, role.state(Cube).shop_closes):
        raise Refusal("The shop has closed.")
    return role.state(Cube)


def shop_record(role):
    cube = open_shop(role)
    goods = [(slot, kind.id, count, price, currency != MONEY, kind.icon, role.bag.count(kind), kind.name, kind.text, kind.quality)
             for slot, (kind, count, price, currency) in cube.goods.items()]
    return pack("u32 u8 u8[u8 u32 u32 u32 u8 u32 u32 str str u8] u32", seconds_to(role, cube.shop_closes), cube.refreshes,
                goods, REFRESH_PRICE)


@request("getMagicCubeShop")
def show_shop(role):
    role.send(0x7B09, "raw", shop_record(role))


@request("magicShopBuy")
def buy(role, slot):
    goods = open_shop(role).goods
    if slot not in goods:
        raise Refusal("That is sold out.")
    kind, count, price, currency = goods[slot]
    role.need_room([(kind, count)])
    role.pay(currency, price)
    role.give(kind, count)
    del goods[slot]
    role.send(0x7B0B, "raw str", shop_record(role), glad(f"You have bought {kind.name}."))


@request("refreshShop")
def refresh(role):
    cube = open_shop(role)
    if not cube.refreshes:
        raise Refusal("The shop has nothing else.")
    role.pay(DIAMONDS, REFRESH_PRICE)
    cube.refreshes -= 1
    restock(role)
    role.send(0x7B0D, "raw", shop_record(role))
