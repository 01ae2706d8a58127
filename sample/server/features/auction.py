"""The auction house: lots of made-up sellers and of players. Somebody buys what is fairly priced, after a while."""
import dataclasses
import itertools

from features import catalogue as things
from features import mail
from features.item_detail import described
from features.mail import hand_over
from model import BELT, BOOTS, CLOTHES, CONSUMABLE, HELMET, MONEY, RING, WEAPON, Refusal, pack, request

TAX, CHEAP_PERCENT, HOURS = 5, 50, 24
SLOTS, MOST_EXTRA_SLOTS = 4, 6
SOLD_AFTER = 120  # seconds
NOTHING_FOUND = 13
HOUSE_NAME = "The auction house"
QUALITIES = {1: "Any", 2: "Good", 3: "Rare", 4: "Epic", 5: "Legendary"}
LEVELS = ["Any", "1-9", "10-29", "30-39", "40-60"]
# As in the game's AuctionHouseConfig.ini.
CATEGORIES = {"All": [], "Weapons": ["Glaives", "Blades", "Staffs"], "Armour": ["Caps", "Clothes", "Boots", "Belts", "Rings"],
              "Supplies": ["Potions", "Food"], "Materials": []}
ARMOUR_PARTS = [HELMET, CLOTHES, BOOTS, BELT, RING]
WARES = [things.GLAIVE, things.SWORD, things.STAFF, things.TUNIC, things.ARMOUR, things.CAP, things.SANDALS, things.SASH,
         things.SIGNET, things.RED_POTION, things.BLUE_POTION, things.PEACH, things.ORE, things.HERB, things.TUSK,
         things.LOLLIPOP]


def fee(count, price):
    """As in AuctionLua.lua."""
    return price // 50 + -(-count // 10)


def slot_cost(bought, more):
    return 5 * (more * bought + more * (more + 1) // 2)


def set_aside(role, item_id, count):
    """Takes goods out of the bag, to sell them. A whole stack stays the item that it is."""
    item = role.item(item_id)
    if item.pack is not role.bag or not item.tradable or item.locked or not 0 < count <= item.count:
        raise Refusal("You can't sell that.")
    goods = item if count == item.count else role.world.make(item.template, count)
    role.take(item, count)
    return goods


@dataclasses.dataclass(eq=False)
class Lot:
    id: int
    seller: object
    item: object
    price: int
    opens: float = 0  # from when on it can be bought
    ends: float = 0

    @property
    def place(self):
        """Its category and sub-category."""
        item = self.item
        if item.part == WEAPON:
            return 1, item.weapon_type
        if item.part in ARMOUR_PARTS:
            return 2, ARMOUR_PARTS.index(item.part) + 1
        return (3, 1 if item.sub_type else 2) if item.type == CONSUMABLE else (4, 0)

    def record(self, seconds):
        bargain = 10 * self.price < 8 * self.item.market_price * self.item.count
        return pack("u64 raw u8 u32 str= u32 u8 u8=0 u8", self.id, self.item.record(slot=False), seconds <= 0,
                    max(int(seconds), 0), self.price, self.item.level, bargain)


class House:
    def __init__(self):
        self.lots, self.numbers, self.stocked = {}, itertools.count(1), False

    def add(self, *values, **fields):
        lot = Lot(next(self.numbers), *values, **fields)
        self.lots[lot.id] = lot
        return lot


class Seller:
    def __init__(self):
        self.extra_slots = 0


def house(world):
    found = world.state(House)
    if not found.stocked:
        found.stocked = True
        for number, kind in enumerate(WARES * 3):
            item = world.make(kind, min(kind.stack, 5 + number))
            found.add(world.population[number % len(world.population)], item,
                      item.market_price * item.count * (7 + number * 5 % 7) // 10,
                      opens=world.now + 300 * (number % 20 == 6))
    return found


def lots_of(role):
    return [lot for lot in house(role.world).lots.values() if lot.seller is role]


def lot_with_id(role, number):
    if number not in house(role.world).lots:
        raise Refusal("These goods are gone.")
    return house(role.world).lots[number]


def free_slots(role):
    return SLOTS + role.state(Seller).extra_slots - len(lots_of(role))


def page_of(lots, page, size, seconds):
    pages = -(-len(lots) // size)
    page = min(page, max(pages - 1, 0))
    return pack("u32 u32 u8[raw]", pages, page, [lot.record(seconds(lot)) for lot in lots[page * size:(page + 1) * size]])


@request("isAuctionOpening")
def tell_open(role):
    role.send(0x403C)


@request("searchSet")
def tell_terms(role):
    extra = role.state(Seller).extra_slots
    role.send(0x400D, "u16 u8=0 u8=0 u8 u8 u8 u8 u16 u16 u8[u8 str] u8[u8 str u8[str] u8[u8 str]]", TAX, SLOTS + extra,
              free_slots(role), MOST_EXTRA_SLOTS, extra, CHEAP_PERCENT, HOURS, list(QUALITIES.items()),
              [(number, name, LEVELS, list(enumerate(subs, 1))) for number, (name, subs) in enumerate(CATEGORIES.items(), 1)])


SORT_KEYS = [lambda lot: lot.item.name, lambda lot: lot.item.level, lambda lot: lot.item.count,
             lambda lot: lot.price / lot.item.count, lambda lot: lot.price]


@request("marketSearch")
def search(role, page, size, category, sub_category, _, quality, lowest, highest, sort, text):
    lots = [lot for lot in house(role.world).lots.values()
            if lot.seller is not role and category in (0, lot.place[0]) and sub_category in (0, lot.place[1])
            and quality in (0, lot.item.quality) and lowest <= lot.item.level <= (highest or 255)
            and text.lower() in lot.item.name.lower()]
    if not lots:
        raise Refusal("Nobody sells that.", NOTHING_FOUND)
    lots.sort(key=SORT_KEYS[((sort or 7) - 1) // 2 % len(SORT_KEYS)], reverse=sort > 0 and sort % 2 == 0)
    role.send(0x4005, "raw", page_of(lots, page, size or 1, lambda lot: lot.opens - role.world.now))


@request("onSaleInfo")
def tell_own(role, size, page):
    role.send(0x4009, "u8=0 raw", page_of(lots_of(role), page, size or 1, lambda lot: lot.ends - role.world.now))


@request("onSaleDetail")
def tell_detail(role, number):
    role.send(0x4011, "raw", described(role, lot_with_id(role, number).item))


@request("getItemName")
def tell_name(role, item_id):
    item = role.item(item_id)
    role.send(0x404C, "str", f"{item.name} +{item.refine}" if item.refine else "")


def settle(world, lot):
    del house(world).lots[lot.id]
    lot.seller.earn(MONEY, lot.price - lot.price * TAX // 100)
    mail.tell(lot.seller, f"Your {lot.item.name} has been sold.", lot.seller.hint, HOUSE_NAME)
    lot.seller.send(0x403D)


def find_buyer(world, lot):
    if lot.id in house(world).lots and lot.price <= 2 * lot.item.market_price * lot.item.count:
        settle(world, lot)


def send_home(world, lot):
    if house(world).lots.pop(lot.id, None):
        mail.send(lot.seller, HOUSE_NAME, f"Nobody has bought your {lot.item.name}.", goods=[lot.item])


@request("auctionBuy")
def buy(role, number, count):
    lot = lot_with_id(role, number)
    if lot.seller is role or count != lot.item.count or lot.opens > role.world.now:
        raise Refusal("These goods can't be bought yet.")
    role.need_room([(lot.item.template, count)])
    role.pay(MONEY, lot.price)
    hand_over(role, lot.item)
    settle(role.world, lot)
    role.send(0x4007)


@request("auctionOnSale")
def sell(role, item_id, count, price, _):
    if not free_slots(role):
        raise Refusal("You have no free slot.")
    if role.purse[MONEY] < fee(count, price):
        raise Refusal("You can't pay the fee.")
    item = set_aside(role, item_id, count)
    role.pay(MONEY, fee(count, price))
    lot = house(role.world).add(role, item, price, ends=role.world.now + HOURS * 3600)
    role.world.after(SOLD_AFTER, find_buyer, role.world, lot)
    role.world.after(HOURS * 3600, send_home, role.world, lot)
    role.send(0x4001)


@request("cancelAuction")
def withdraw(role, number):
    lot = lot_with_id(role, number)
    if lot.seller is not role:
        raise Refusal("These aren't your goods.")
    hand_over(role, lot.item)
    del house(role.world).lots[number]
    role.send(0x4003)


@request("onBBTangKC")
def buy_slots(role, more):
    seller = role.state(Seller)
    if seller.extra_slots + more > MOST_EXTRA_SLOTS:
        raise Refusal("There aren't so many slots.")
    role.take(things.LOLLIPOP, slot_cost(seller.extra_slots, more))
    seller.extra_slots += more
    role.send(0x403F, "u16", more)
