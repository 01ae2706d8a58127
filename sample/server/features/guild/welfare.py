"""What a guild gives its members: a shop, skills and red packets."""
import collections

from features.catalogue import BLUE_POTION, CASKET, HERB, ORE, PEACH, RED_POTION
from features.functions import GUILD, MENU
from features.guild.growth import EFFECTS, MADE_UP_PAUSE, SCHOOL, STORE, Works
from features.guild.halls import guild_of, guilds, membership
from model import MONEY, Refusal, bonus, command, every, glad, point, request

RED_PACKETS_POINT = 204
FULL_SHELF = 20
# By id: the item, its price in merit and in funds, and the level of the store that has it.
GOODS = {1: (PEACH, 20, 40, 1), 2: (RED_POTION, 10, 20, 1), 3: (BLUE_POTION, 10, 20, 1), 4: (HERB, 25, 50, 1),
         5: (ORE, 40, 80, 2), 6: (CASKET, 200, 400, 3)}
# By id: the name, what it does, the attribute and what each level adds.
SKILLS = {1: ("Tiger Fist", "Attack", "attack", 6), 2: ("Iron Shirt", "Defence", "defence", 4),
          3: ("Crane Breath", "Life", "max_hp", 60), 4: ("Still Mind", "Mana", "max_mp", 30)}
SHARE = 500  # coins, of a red packet


class Stores:
    def __init__(self):
        self.stock = collections.Counter({2: 10, 3: 10})
        self.packets = {}  # by id: the giver, the number of shares, and who has taken one


class Learnt(collections.Counter):
    """The levels of a role's skills."""


@request("reqLegionWelfareInfo")
def list_facilities(role):
    levels = membership(role)[0].state(Works).levels
    role.send(0x38A1, "u16[u8 u8 u8 str]", [(2, levels[STORE], 1, ""),
                                            (3, levels[SCHOOL], role.level >= 15, "Opens at level 15")])


# ---- The shop ----


@every(MADE_UP_PAUSE)
def stock_shelves(world):
    """Of guilds where no player may do it."""
    for guild in guilds(world):
        if not any(member.is_played and member.may("build") for member in guild.members):
            guild.state(Stores).stock = collections.Counter(dict.fromkeys(GOODS, FULL_SHELF))


def shelves(guild, stocking):
    stock, level = guild.state(Stores).stock, guild.state(Works).levels[STORE]
    return [(kind.id, kind.icon, kind.name, kind.quality, funds if stocking else merit, level >= needed,
             f"Store level {needed}", FULL_SHELF - stock[number] if stocking else stock[number], number)
            for number, (kind, merit, funds, needed) in GOODS.items()]


@request("reqLegionShopInfo")
def list_goods(role):
    guild, member = membership(role)
    role.send(0x38A3, "u32 u16[u32 u32 str u8 u32 u8 str u16 u32 u8]", member.merit,
              [(*row, row[-1] == 1) for row in shelves(guild, stocking=False)])


@request("reqLegionShopStockInfo")
def list_stock(role):
    guild, _ = membership(role)
    role.send(0x38A5, "u32 u16[u32 u32 str u8 u32 u8 str u16 u32]", guild.funds, shelves(guild, stocking=True))


def offer(guild, number, count, most):
    if number not in GOODS or GOODS[number][3] > guild.state(Works).levels[STORE] or not 0 < count <= most:
        raise Refusal("There aren't so many.")
    return GOODS[number]


@request("reqLegionShopGetItem")
def buy(role, _, count, number):
    guild, member = membership(role)
    stock = guild.state(Stores).stock
    kind, price, *_ = offer(guild, number, count, stock[number])
    if member.merit < price * count:
        raise Refusal("You don't have enough merit.")
    role.give(kind, count)
    member.merit -= price * count
    stock[number] -= count
    role.send(0x38A7, "u32 u32 u16", member.merit, number, stock[number])


@request("reqLegionShopItemStock")
def restock(role, _, count, number):
    guild, _ = membership(role, "build")
    stock = guild.state(Stores).stock
    guild.spend(offer(guild, number, count, FULL_SHELF - stock[number])[2] * count)
    stock[number] += count
    role.send(0x38A9, "u32 u32 u16", guild.funds, number, FULL_SHELF - stock[number])


# ---- Skills ----


def skill_state(role, number):
    """Its level, the price of the next, and what it gives."""
    level = role.state(Learnt)[number]
    return level, 50 * (level + 1), f"{SKILLS[number][1]} +{SKILLS[number][3] * level}"


@request("reqLegionSkillInfo")
def list_skills(role):
    rows = []
    for number, (name, what, _, gain) in SKILLS.items():
        level, price, effect = skill_state(role, number)
        rows.append((number, number, name, level, price, f"+{gain} {what.lower()} a level", effect))
    role.send(0x38AB, "u32 u16[u32 u32 str u8 u32 str str]", membership(role)[1].merit, rows)


def learn(role, number):
    guild, member = membership(role)
    if number not in SKILLS or role.state(Learnt)[number] >= EFFECTS[SCHOOL] * guild.state(Works).levels[SCHOOL]:
        raise Refusal("The school teaches no more of that.")
    price = skill_state(role, number)[1]
    if member.merit < price:
        raise Refusal("You don't have enough merit.")
    member.merit -= price
    role.state(Learnt)[number] += 1
    role.refresh()
    return member


@request("reqLegionSkillGet")
def learn_skill(role, number):
    role.send(0x38AD, "u32 u32 u8 u32 str", learn(role, number).merit, number, *skill_state(role, number))


@bonus
def skill_bonus(role):
    return {SKILLS[number][2]: SKILLS[number][3] * level for number, level in role.state(Learnt).items()}


# ---- Red packets ----


@command("guildpacket", "Guild")
def put_out_packet(role):
    """: somebody puts out a red packet for your guild"""
    guild, _ = membership(role)
    guild.state(Stores).packets[role.world.new_id()] = guild.members[0].name, 5, set()


@point(RED_PACKETS_POINT, GUILD, MENU)
def shares(role):
    guild = guild_of(role)
    packets = guild.state(Stores).packets.values() if guild else ()
    return sum(role.id not in takers and len(takers) < most for _, most, takers in packets)


@request("reqLegionRedpackList")
def list_packets(role):
    role.send(0x38C2, "u16[u64 str u16 u16]",
              [(number, giver, shares, 0 if role.id in takers else shares - len(takers))
               for number, (giver, shares, takers) in membership(role)[0].state(Stores).packets.items()])


@request("robLegionRedpack")
def take_share(role, number):
    _, shares, takers = membership(role)[0].state(Stores).packets.get(number, ("", 0, ()))
    if role.id in takers or len(takers) >= shares:
        raise Refusal("Nothing in it is left for you.")
    takers.add(role.id)
    role.earn(MONEY, SHARE)
    role.send(0x38C0, "str", glad(f"You take {SHARE} coins."))
