"""What makes a guild grow: donations, buildings and levels."""
from features.catalogue import HERB, ORE, PEACH
from features.guild.halls import guilds, membership
from model import DIAMONDS, MONEY, Refusal, every, glad, on, pack, request

TOP_LEVEL = 5
HALL, STORE, SCHOOL = 1, 2, 3
EFFECTS = {HALL: 5, STORE: 1, SCHOOL: 5}  # of each level
HIGHEST = {HALL: 5, STORE: 3, SCHOOL: 5}  # levels; the store then has all its goods
NOT_NOW, CAN_RISE, AT_HIGHEST = range(3)
SHORT_OF_FUNDS, COOLING_DOWN = 81, 4  # results
COOL_DOWN, PRICE_OF_A_RESET = 3600, 10
MADE_UP_PAUSE = 600  # seconds between what made-up members do for a guild

# By kind: the guild level that opens it, the currency, the price, the merit and the funds that it brings.
COINS = 1
DONATIONS = {COINS: (1, MONEY, 1000, 50, 500), 3: (1, DIAMONDS, 20, 150, 2000), 5: (4, DIAMONDS, 100, 900, 12000)}
BOXES = {1: (1, [(PEACH, 2)]), 2: (5, [(PEACH, 3), (HERB, 2)]), 3: (10, [(PEACH, 5), (HERB, 3), (ORE, 3)])}
DONOR_TARGET = 10


class Works:
    def __init__(self):
        self.levels = dict.fromkeys(EFFECTS, 1)
        self.donors = set()  # the names of today's


class Donor:
    def __init__(self):
        self.ready_at = 0
        self.resets = 0
        self.claimed = set()


@on("new_day")
def forget_donations(world):
    for role in world.roles.values():
        role.state(Donor).__init__()
    for guild in guilds(world):
        guild.state(Works).donors.clear()


# ---- Donations ----


def donation_record(role):
    guild, member = membership(role)
    works, donor = guild.state(Works), role.state(Donor)
    wait = max(0, round(donor.ready_at - role.world.now))
    return pack("u32 u32 u32 u32 u8 u16[u8 u8 u32 u32 u32 u8=0] u32 u8 u8=0 u32 u32 u32 u32 u32 u16[u8 u32 u8 u8 u8[u32 u32 u32 u8]]",
                role.purse[MONEY], role.purse[DIAMONDS], member.merit, wait, wait > 0,
                [(kind, guild.level >= level, *rest) for kind, (level, _, *rest) in DONATIONS.items()],
                EFFECTS[HALL] * works.levels[HALL], works.levels[HALL], guild.level, guild.funds, level_price(guild),
                len(works.donors), DONOR_TARGET,
                [(box, donors, box in donor.claimed, len(works.donors) >= donors,
                  [(kind.id, count, kind.icon, kind.quality) for kind, count in things])
                 for box, (donors, things) in BOXES.items()])


@request("reqLegionContributeInfo")
def offer_donations(role):
    role.send(0x38AF, "raw", donation_record(role))


def take_donation(guild, member, kind):
    works, (*_, merit, funds) = guild.state(Works), DONATIONS[kind]
    member.merit += merit
    member.vitality += 10
    guild.funds += funds * (100 + EFFECTS[HALL] * works.levels[HALL]) // 100
    works.donors.add(member.name)


@every(MADE_UP_PAUSE)
def donate_too(world):
    """A made-up member of each guild."""
    for guild in guilds(world):
        donors = guild.state(Works).donors
        if others := [each for each in guild.members if each.online and not each.is_played and each.name not in donors]:
            take_donation(guild, others[0], COINS)


@request("reqLegionContribute")
def donate(role, kind):
    guild, member = membership(role)
    donor = role.state(Donor)
    if kind not in DONATIONS or guild.level < DONATIONS[kind][0]:
        raise Refusal("The guild's level is too low for that.")
    if donor.ready_at > role.world.now:
        return role.send(0x38B1, "u32 u8", PRICE_OF_A_RESET, donor.resets, result=COOLING_DOWN)
    _, currency, price, *_ = DONATIONS[kind]
    role.pay(currency, price)
    was_short = guild.funds < level_price(guild)
    take_donation(guild, member, kind)
    donor.ready_at = role.world.now + COOL_DOWN
    role.send(0x38B1, "raw", donation_record(role))
    if was_short and guild.funds >= level_price(guild) and guild.level < TOP_LEVEL and member.may("build"):
        role.send(0x3877, "raw", level_record(guild))


@request("reqLegionContributeResetCD")
def reset_cool_down(role):
    role.pay(DIAMONDS, PRICE_OF_A_RESET)
    donor = role.state(Donor)
    donor.ready_at, donor.resets = 0, min(donor.resets + 1, 255)
    role.send(0x38B3, "u32", role.purse[DIAMONDS])


@request("reqLegionContributeCancel")
def keep_waiting(role):
    """The game expects no answer."""


@request("legionGetAward")
def claim_box(role, box):
    guild, _ = membership(role)
    claimed = role.state(Donor).claimed
    if box not in BOXES or box in claimed or len(guild.state(Works).donors) < BOXES[box][0]:
        raise Refusal("That box isn't yours to open.")
    role.need_room(BOXES[box][1])
    for kind, count in BOXES[box][1]:
        role.give(kind, count)
    claimed.add(box)
    role.send(0x38BE, "u8 str", box, glad("The box's things are in your bag."))


# ---- The guild's level ----


def level_price(guild):
    return 2000 + 1000 * guild.level


def level_record(guild):
    return pack("u32 u16 u16=1 str u16 u16=2 str u16 u32", guild.funds, guild.level, f"Level {guild.level}", guild.limit,
                f"Level {guild.level + 1}", guild.limit + 10, level_price(guild))


@request("0x3828 guildLevelUp")
def raise_level(role):
    guild, _ = membership(role, "build")
    if guild.level == TOP_LEVEL:
        raise Refusal("The guild is at its highest level.")
    guild.spend(level_price(guild))
    guild.level += 1
    role.send(0x3829, "raw", level_record(guild))


# ---- Buildings ----


def building_price(guild, building):
    return 2000 * guild.state(Works).levels[building]


def upgrade_state(guild, building):
    level = guild.state(Works).levels[building]
    if level == HIGHEST[building]:
        return AT_HIGHEST
    return CAN_RISE if level <= guild.level else NOT_NOW


def buildings_record(guild):
    return pack("u32 u16[u8 u32 str u8 u32 u16 u16]", guild.funds,
                [(building, building, f"Level {level}", upgrade_state(guild, building),
                  building_price(guild, building), EFFECTS[building] * level, EFFECTS[building] * (level + 1))
                 for building, level in guild.state(Works).levels.items()])


@request("reqLegionManagerInfo")
def list_buildings(role):
    role.send(0x382D, "raw", buildings_record(membership(role)[0]))


def missing_diamonds(role, building):
    """What would make up for the funds that the next level lacks."""
    guild, _ = membership(role, "build")
    if building not in HIGHEST or upgrade_state(guild, building) != CAN_RISE:
        raise Refusal("It can't be raised now.")
    return guild, max(0, -(-(building_price(guild, building) - guild.funds) // 100))


def build(role, guild, building):
    guild.funds = max(0, guild.funds - building_price(guild, building))
    guild.state(Works).levels[building] += 1
    role.send(0x382F, "raw u8=0", buildings_record(guild))


@request("reqLegionManagerLevelUp")
def raise_building(role, building):
    guild, diamonds = missing_diamonds(role, building)
    if diamonds:
        role.send(0x382F, "u32", diamonds, result=SHORT_OF_FUNDS)
    else:
        build(role, guild, building)


@request("reqLegionMoneyLevel", reply=0x382F)
def buy_building(role, building):
    guild, diamonds = missing_diamonds(role, building)
    role.pay(DIAMONDS, diamonds)
    build(role, guild, building)
