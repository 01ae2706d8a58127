"""Stalls in the streets of the town. Two made-up traders set up theirs side by side, and somebody buys the player's goods."""
import dataclasses

from features.auction import hand_over, set_aside
from features.catalogue import CAP, HERB, LOLLIPOP, ORE, PEACH, SASH, TUSK
from features.item_detail import described
from features.places import TOWN
from model import MONEY, Refusal, command, glad, on, pack, request

PLACES = {"west_street": "West street", "square": "The square", "east_street": "East street"}
REACH = 6  # tiles
SHELVES, OPEN_SHELVES, TAX = 8, 4, 3
RENT, SHELF_LOLLIPOPS, PROMOTION, DECORATION = 500, 10, 50, 100
OPEN_SECONDS, WAIT_SECONDS, SOLD_AFTER, TRADERS_COME_AFTER = 2 * 3600, 40, 100, 600
NEEDS_PLACE, MUST_RENT, IS_OPEN, NO_LOLLIPOPS = 1, 3, 4, 7  # results
EMPTY, ON_SALE, WAITING, LOCKED = 1, 2, 3, 5
RUNS_STALL, IN_COINS = 2, 1
TRADERS = {"Orchard": ((PEACH, 5), (HERB, 10), (TUSK, 4), (PEACH, 20)), "Ironware": ((ORE, 10), (CAP, 1), (SASH, 1))}
SHELF = "u32 u8 u32 u64 str u16 u32 u8 u32 u32 u8"


@dataclasses.dataclass(eq=False)
class Goods:
    item: object
    price: int
    opens: float = 0


class Stall:
    def __init__(self):
        self.rented, self.name, self.style = False, "Bargains", 0
        self.shelves = [None] * OPEN_SHELVES
        self.since = None  # while it stands
        self.was_left = False

    def goods(self, item_id):
        for goods in filter(None, self.shelves):
            if goods.item.id == item_id:
                return goods
        raise Refusal("These goods are gone.")

    def clear(self, goods):
        self.shelves[self.shelves.index(goods)] = None


def standing(role):
    if not role or role.state(Stall).since is None:
        raise Refusal("The stall has been taken down.")
    return role.state(Stall)


def shelf_rows(role):
    def row(number, goods):
        if not goods:
            return number, EMPTY, 0, 0, "", 0, 0, 0, 0, 0, 0
        item, wait = goods.item, max(round(goods.opens - role.world.now), 0)
        return (number, WAITING if wait else ON_SALE, number + 1, item.id, item.name, item.count, goods.price, item.quality,
                item.icon, wait, not wait and 10 * goods.price < 8 * item.market_price * item.count)

    shelves = role.state(Stall).shelves
    locked = [(number, LOCKED, 0, 0, "", 0, 0, 0, 0, 0, 0) for number in range(len(shelves), SHELVES)]
    return pack(f"u16[{SHELF}]", [row(*shelf) for shelf in enumerate(shelves)] + locked)


def own_view(role):
    return pack("str u8 raw", role.state(Stall).name, TAX, shelf_rows(role))


def experience(role):
    since = role.state(Stall).since
    return 0 if since is None else int(role.world.now - since)


def tell_shelves(role):
    if role.state(Stall).since is not None:
        role.send(0x1F24, "raw u32", own_view(role), experience(role))


def show_board(role):
    stall = role.state(Stall)
    posture = RUNS_STALL * (stall.since is not None)
    role.shown |= {"posture": posture, "stall_style": stall.style, "stall_name": stall.name}
    if role.map:
        role.map.send(0x9020, "u32 u8 u8 str", role.id, posture, stall.style, stall.name)


# ---- The traders ----


@on("world_made")
def expect_traders(world):
    world.after(TRADERS_COME_AFTER, bring_traders, world)


def bring_traders(world):
    x, y = TOWN.ground.spots["east_street"]
    for number, (name, wares) in enumerate(TRADERS.items()):
        if world.role_named(f"Trader {number + 1}"):
            continue
        trader = world.create_role(f"Trader {number + 1}", number, level=20)
        stall = trader.state(Stall)
        stall.name, stall.since = name, world.now
        stall.shelves = [Goods(world.make(kind, count), (2 + place) * kind.price * count)
                         for place, (kind, count) in enumerate(wares)]
        show_board(trader)
        world.map(TOWN).add(trader, (x - 8 + 5 * number, y + 1))


@command("traders", "Places")
def call_traders(role):
    """: two stalls are set up in the east street"""
    bring_traders(role.world)


# ---- The own stall ----


def is_at_place(role):
    return role.map.area is TOWN and any(max(abs(a - b) for a, b in zip(role.tile, TOWN.ground.spots[spot])) <= REACH
                                         for spot in PLACES)


def set_up(role):
    role.state(Stall).since = role.world.now
    show_board(role)
    role.send(0x1F01, "raw u32", own_view(role), OPEN_SECONDS)


@request("reqShowSkillUI")
def enter(role):
    stall = role.state(Stall)
    bring_traders(role.world)
    if stall.since is not None:
        role.send(0x1F01, result=IS_OPEN)
    elif not is_at_place(role):
        role.send(0x1F01, "u16[u32 str u8 u8]", [(TOWN.id, name, *TOWN.ground.spots[spot]) for spot, name in PLACES.items()],
                  result=NEEDS_PLACE)
    elif not stall.rented:
        role.send(0x1F01, "u8 u32 u16", IN_COINS, RENT, OPEN_SHELVES, result=MUST_RENT)
    else:
        set_up(role)


@request("reqBuySkill")
def rent(role, *_):
    if role.state(Stall).rented or not is_at_place(role):
        raise Refusal("You can't rent a stall now.")
    role.pay(MONEY, RENT)
    role.state(Stall).rented = True
    role.send(0x1F03, "raw", own_view(role))
    set_up(role)


@request("OpenSkillAgain")
def reopen(role):
    standing(role)
    role.send(0x1F23, "raw u32", own_view(role), experience(role))


@request("AskCloseSkillUI")
def look_away(role):
    role.send(0x1F2A, "u32", experience(role))


def tell_rest(role):
    if any(role.state(Stall).shelves):
        role.hint("Your bag is full. The rest of the goods stays on the stall's shelves.")


def take_down(role):
    stall, earned = role.state(Stall), experience(role)
    for goods in filter(None, stall.shelves):
        if role.bag.free_slots():  # the rest stays for the next time
            hand_over(role, goods.item)
            stall.clear(goods)
    tell_rest(role)
    stall.since = None
    show_board(role)
    return earned


@request("AskCloseSkill")
def close(role):
    standing(role)
    earned = take_down(role)
    role.send(0x1F19, "u32", earned)
    role.gain_experience(earned)


@on("entering_map")
def leave_street(role, _):
    """Somebody who is taken elsewhere must be able to move there."""
    if role.state(Stall).since is not None:
        close(role)


@on("left_world")
def leave(role):
    if role.state(Stall).since is not None:
        role.gain_experience(take_down(role))
        role.state(Stall).was_left = True


@on("entered_world")
def tell_of_end(role):
    stall = role.state(Stall)
    if stall.was_left:
        stall.was_left = False
        role.warn("You were away, and your stall was taken down.")
        tell_rest(role)


@request("CheckWellSaleItem")
def describe_bag_item(role, slot):
    if slot not in role.bag.slots:
        raise Refusal("You don't have that.")
    role.send(0x1F0D, "raw u32", described(role, role.bag.slots[slot]), role.bag.slots[slot].market_price)


@request("CheckSaleItem")
def describe_own_goods(role, item_id):
    role.send(0x1F13, "raw", described(role, standing(role).goods(item_id).item))


def sell(owner, goods):
    owner.state(Stall).clear(goods)
    owner.earn(MONEY, goods.price - goods.price * TAX // 100)
    tell_shelves(owner)


def find_buyer(owner, goods):
    stall = owner.state(Stall)
    if stall.since is not None and goods in stall.shelves and goods.price <= 2 * goods.item.market_price * goods.item.count:
        sell(owner, goods)


@request("AskOnSale")
def stock(role, item_id, price, count):
    stall = standing(role)
    if None not in stall.shelves:
        raise Refusal("No shelf is free.")
    goods = Goods(set_aside(role, item_id, count), price, role.world.now + WAIT_SECONDS)
    stall.shelves[stall.shelves.index(None)] = goods
    role.world.after(WAIT_SECONDS, tell_shelves, role)
    role.world.after(SOLD_AFTER, find_buyer, role, goods)
    role.send(0x1F11, "str raw u32", glad("The goods are on the shelf."), own_view(role), experience(role))


@request("reqMoreTable")
def quote_shelf(role, _):
    role.send(0x1F09, "u8=0 u32 u16=1", SHELF_LOLLIPOPS)


@request("reqAskMoreTable")
def unlock_shelf(role, _):
    stall = standing(role)
    if len(stall.shelves) == SHELVES:
        raise Refusal("All shelves are yours.")
    if role.bag.count(LOLLIPOP) < SHELF_LOLLIPOPS:
        raise Refusal("You have too few lollipops.", NO_LOLLIPOPS)
    role.take(LOLLIPOP, SHELF_LOLLIPOPS)
    stall.shelves.append(None)
    role.send(0x1F0B, "raw u32 str", own_view(role), experience(role), glad("You have another shelf."))


@request("AskPushMoney")
def quote_promotion(role, _):
    role.send(0x1F15, "u8=0 u32", PROMOTION)


@request("AskPush")
def promote(role, item_id):
    goods = standing(role).goods(item_id)
    role.pay(MONEY, PROMOTION)
    for hearer in role.map.players:
        hearer.hint(f"{role.name} sells {goods.item.name} for {goods.price}!")
    role.send(0x1F17, "str", glad("The whole town has heard of it."))


@request("AskChangeName")
def rename(role, name):
    if not name.strip():
        raise Refusal("A stall needs a name.")
    standing(role).name = name
    role.send(0x1F26, "str str", name, glad("Your stall has its new name."))
    show_board(role)


@request("reqSkillDecoration")
def quote_decoration(role):
    role.send(0x1F05, "u32=1 u8 u32", IN_COINS, DECORATION)


@request("reqChangeDecoration")
def decorate(role):
    stall = standing(role)
    role.pay(MONEY, DECORATION)
    stall.style ^= 1
    show_board(role)
    role.send(0x1F07, "str", glad("Your board has a new look."))


# ---- Those of others ----


@request("AskOpenShop")
def visit(role, owner_id, code=0x1F1B):
    owner = role.world.roles.get(owner_id)
    role.send(code, "str u32 raw", standing(owner).name, owner_id, shelf_rows(owner))


@request("CheckBuyItem")
def describe_goods(role, owner_id, item_id):
    role.send(0x1F1D, "raw", described(role, standing(role.world.roles.get(owner_id)).goods(item_id).item))


@request("BuyItem")
def buy(role, owner_id, item_id, price, count):
    owner = role.world.roles.get(owner_id)
    goods = standing(owner).goods(item_id)
    if (price, count) != (goods.price, goods.item.count) or goods.opens > role.world.now:
        raise Refusal("That offer doesn't hold.")
    role.need_room([(goods.item.template, count)])
    role.pay(MONEY, price)
    hand_over(role, goods.item)
    sell(owner, goods)
    visit(role, owner_id, 0x1F21)
