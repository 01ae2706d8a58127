"""The item mall, the tailor's fashion mall, and the quick purchase of potions."""
import collections
import dataclasses

from features import mail
from features.catalogue import (ARMOUR, BLUE_POTION, CAP, CASKET, GOWN, HERB, LOLLIPOP, ORE, PEACH, RED_POTION, SANDALS,
                                SIGNET, STAFF, WINGS)
from features.meditation import PEARL, STONE
from features.runes import RUNE_KINDS, RUNES
from model import BACK, CRYSTALS, DIAMONDS, FASHION_CLOTHES, MONEY, Refusal, npc, on, request, template
from wire import pack

ROBE = template(2802, "Twilight Robe", part=FASHION_CLOTHES, look=302, icon=2802, quality=4, price=0)
NIGHT_WINGS = template(2803, "Night Wings", part=BACK, look=2, icon=2803, quality=5, price=0)
HUNTING_DRESS = template(2807, "Hunting Dress", part=FASHION_CLOTHES, look=303, icon=2807, quality=3, price=0)
TAILOR = npc(2801, "Madam Su", "Tailor", model=3008, traits={"use": 1 << 25})

DIAMOND_AREA, MONEY_AREA, COSTUME_AREA, DRESS_AREA, EXTRA_AREA = range(1, 6)
PIECE, SET = 1, 3
GOODS = """u16:id str:name u8:quality str= u8=0 u32=0 u32:price u8=0 u8=0 u16:icon u8=0 u16=0 u16:items[u32 str u16]
    u8:kind u16:pieces[u8 u16 u8] u8:with_dialog u32:count u16=0 u8:can_buy u8:can_gift u16:level u32:sold u32:days
    u8:exchange u8:gender u16:limit u16:bought u32:sale u32:hot"""


@dataclasses.dataclass(eq=False)
class Goods:
    id: int  # its hundreds are its area
    things: list
    price: int
    count: int = 1
    kind: int = 0
    name: str = ""
    limit: int = 0
    level: int = 1
    days: int = 0
    hot: bool = False
    sale: bool = False

    def __post_init__(self):
        self.area, self.name = self.id // 100, self.name or self.things[0].name

    def record(self, role):
        first, exchange = self.things[0], self.area == DRESS_AREA
        return pack(GOODS, self.id, self.name, first.quality, self.price, 2805 if self.kind == SET else first.icon,
                    [(thing.id, thing.name, self.count) for thing in self.things], self.kind,
                    [(thing.part, thing.look, 1) for thing in self.things if self.kind], not self.kind, self.count,
                    not exchange, self.area == EXTRA_AREA or self.hot, self.level, role.world.state(Sales)[self.id], self.days,
                    exchange, role.gender, self.limit, role.state(Sales)[self.id], self.sale, self.hot)


class Sales(collections.Counter):
    """By goods: of a role, or of the whole world."""


SHELVES = {goods.id: goods for goods in [
    Goods(101, [CASKET], 40, limit=3, sale=True), Goods(102, [PEACH], 5, count=5, hot=True), Goods(103, [LOLLIPOP], 50, count=50),
    Goods(104, [STAFF], 900), Goods(105, [ORE], 8, count=10), Goods(106, [HERB], 6, count=10),
    Goods(107, [ARMOUR], 1200), Goods(108, [PEARL], 15, level=40),
    Goods(201, [RED_POTION], 200, count=10), Goods(202, [BLUE_POTION], 200, count=10), Goods(203, [CAP], 1500),
    Goods(204, [SANDALS], 1200), Goods(205, [STONE], 100),
    *(Goods(number, [RUNES[kind, 1]], 500) for number, kind in enumerate(RUNE_KINDS, 206)),
    Goods(301, [GOWN], 120, kind=PIECE, days=7), Goods(302, [ROBE], 300, kind=PIECE, days=30),
    Goods(303, [HUNTING_DRESS], 90, kind=PIECE, days=7), Goods(304, [NIGHT_WINGS], 800, kind=PIECE),
    Goods(401, [GOWN, WINGS], 150, kind=SET, name="Blossom Set"), Goods(402, [ROBE], 60, kind=PIECE),
    Goods(403, [NIGHT_WINGS], 110, kind=PIECE), Goods(404, [HUNTING_DRESS], 45, kind=PIECE),
    Goods(405, [CASKET], 20, limit=10),
    Goods(501, [SIGNET], 2500, hot=True), Goods(502, [CASKET], 350, count=10),
]}


def goods_of(number):
    if number not in SHELVES:
        raise Refusal("That isn't for sale.")
    return SHELVES[number]


def pay_in_gems(role, price):
    """Crystals go first."""
    crystals = min(price, role.purse[CRYSTALS])
    role.pay(DIAMONDS, price - crystals)
    role.pay(CRYSTALS, crystals)


def charge(role, purchases):
    """For all of {goods: count} at once, or for nothing."""
    if len(areas := {goods.area for goods in purchases}) != 1:
        raise Refusal("These aren't sold together.")
    for goods, count in purchases.items():
        if count < 1 or (goods.limit and role.state(Sales)[goods.id] + count > goods.limit):
            raise Refusal("You can't buy that many.")
    price = sum(goods.price * count for goods, count in purchases.items())
    if MONEY_AREA in areas:
        role.pay(MONEY, price)
    elif DRESS_AREA not in areas:
        pay_in_gems(role, price)
    elif role.bag.count(LOLLIPOP) < price:
        raise Refusal("You don't have enough lollipops.")
    else:
        role.take(LOLLIPOP, price)
    for goods, count in purchases.items():
        role.state(Sales)[goods.id] += count
        role.world.state(Sales)[goods.id] += count


def sell(role, purchases):
    things = [(thing, goods.count * count) for goods, count in purchases.items() for thing in goods.things]
    role.need_room(things)
    charge(role, purchases)
    for thing in things:
        role.give(*thing)


def quote(chosen):
    currency = "lollipops" if chosen[0].area == DRESS_AREA else "diamonds"
    return f"Buy {' and '.join(goods.name for goods in chosen)} for {sum(goods.price for goods in chosen)} {currency}?"


@request("requestShoppingKindList")
def list_kinds(role):
    role.send(0x4E01, "u16[u16 str= str= str=] u16=0 str", [(DIAMOND_AREA,), (MONEY_AREA,)], "Caskets are on sale this week.")


@request("requestShoppingDetail")
def list_goods(role, area):
    role.send(0x4E03, "u16 str= u16[raw]", area, [goods.record(role) for goods in SHELVES.values() if goods.area == area])


@request("getDressOption")
def list_dress_options(role):
    role.send(0x4E0D, "u8=0")


@request("shopItemBuy")
def buy(role, number, count):
    sell(role, {(goods := goods_of(number)): count})
    role.send(0x4E07, "str", f"You have bought {goods.name}.")


@request("shopItemBuyConfirm")
def quote_goods(role, number, count):
    role.send(0x4E13, "str", quote([goods_of(number)] * max(count, 1)))


@request("shopDressBuyInfo")
def quote_outfit(role, numbers):
    role.send(0x4E11, "str", quote([goods_of(number) for number in numbers or [0]]))


@request("shopDressBuy")
def buy_outfit(role, numbers):
    sell(role, collections.Counter(map(goods_of, numbers)))
    role.send(0x4E0B, "str", "The outfit is yours.")


@request("shopSend")
def send_present(role, number, count, name):
    if not (receiver := role.world.role_named(name)):
        raise Refusal("Nobody has that name.")
    charge(role, {(goods := goods_of(number)): count})
    mail.send(receiver, role.name, "A present for you!", [(thing, goods.count * count) for thing in goods.things])
    role.send(0x4E09, "str", "Your present is on its way.")


# ---- Potions ----

POTION_OFFERS = {1: (RED_POTION, 20, 400, False), 2: (RED_POTION, 99, 15, True),
                 3: (BLUE_POTION, 20, 400, False), 4: (BLUE_POTION, 99, 15, True)}  # count, price, in diamonds


@on("entered_world")
def offer_potions(role):
    """They are offered to those who have no stack left."""
    role.send(0x34C8, "u32[u16 u32 u32 u8 u32 u32 u8 u32=1 str]", [
        (kind.sub_type, number, kind.icon, kind.quality, price, count, in_diamonds, kind.name)
        for number, (kind, count, price, in_diamonds) in POTION_OFFERS.items()])


@request("reqHMItemBuy")
def buy_potions(role, number):
    if number not in POTION_OFFERS:
        raise Refusal("That isn't for sale.")
    kind, count, price, in_diamonds = POTION_OFFERS[number]
    role.need_room([(kind, count)])
    pay_in_gems(role, price) if in_diamonds else role.pay(MONEY, price)
    role.give(kind, count)
    role.send(0x4E17, "str", f"You have bought {count} potions.")
