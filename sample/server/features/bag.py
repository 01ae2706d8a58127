"""What a role does with its things: using, wearing, selling, locking and tidying them, and opening cells for more."""
import math

from features.catalogue import CASKET, ORE, RED_POTION
from features.fight import heal
from features.potions import POTIONS, Flasks
from model import CONSUMABLE, DIAMONDS, EQUIPMENT, MONEY, Refusal, command, glad, request
from model.items import CATALOGUE
from wire import pack

TIDY_PAUSE = 10  # seconds
CELL_SECONDS = 1800  # until the next cell opens for nothing
CELL_FEE = 10  # diamonds
CASKET_HOLDS, CASKET_MONEY = {RED_POTION: 3, ORE: 2}, 200

USES = {}  # template: function(role, item, count), which takes what it uses up; it may return the message


def use_of(*kinds):
    """Says what using these items does."""
    def enter(function):
        USES.update(dict.fromkeys(kinds, function))
        return function
    return enter


class Housekeeping:
    def __init__(self):
        self.tidy_again = {}  # by pack
        self.waiting_since = None  # for the next cell


@request("reqOpenRoleBag")
def open_bag(role):
    role.send(0x251C)


@request("getGS")
def tell_gear_score(role):
    role.send(0x3518, "u32", sum(item.score for item in role.worn))


@request("achieventPoint", fallback=True)
def tell_points(role):
    role.send(0x3524, "u32=0")


# ---- Using ----


def consume(role, item, count):
    if item.template in POTIONS:
        slot, ready = POTIONS.index(item.template), role.state(Flasks).ready
        if role.world.now < ready[slot]:
            raise Refusal("You can't drink another one yet.")
        ready[slot] = role.world.now + item.cool_down
        role.send(0x2A07, "u16 u32", slot + 1, item.cool_down * 10)
    role.take(item, count)
    heal(role, hp=item.traits.get("hp", 0) * count, mp=item.traits.get("mp", 0) * count)
    return glad(f"You use {count} x {item.name}.")


def open_caskets(role, item, count):
    """Returns what the reply tells about them."""
    things = [(kind, each * count) for kind, each in CASKET_HOLDS.items()]
    role.need_room(things)
    role.take(item, count)
    for thing in things:
        role.give(*thing)
    role.earn(MONEY, CASKET_MONEY * count)
    return pack("u16[str u16] u32 u32=0 u32=0", [(kind.name, many) for kind, many in things], CASKET_MONEY * count)


@request("useItem")
def use(role, item_id, target, count):
    def answer(message, kind=0, contents=b"", result=0):
        role.send(0x2A01, "u32=0 u16 str u8 raw", count, message or "", kind, contents, result=result)

    try:
        item = role.item(item_id)
        effect = USES.get(item.template, consume if item.type == CONSUMABLE else None)
        if not count:
            raise Refusal("Choose at least one.")
        if role.dead:
            raise Refusal("Not while you are down.")
        if item.template is CASKET:
            return answer("", item.type, open_caskets(role, item, count))
        if not effect:
            raise Refusal("That can't be used.")
        answer(effect(role, item, count), item.type)
    except Refusal as refusal:
        answer(str(refusal), result=1)


# ---- Wearing ----


@request("equipSelf")
def wear(role, slot, item_id):
    item = role.item(item_id)
    if not role.handles(item):
        raise Refusal("You haven't taken up this kind of weapon.")
    role.wear(item)
    role.send(0x2803)


@request("fashionEquipSelf")
def wear_fashion(role, slot, item_id):
    role.wear(role.item(item_id))
    role.send(0x2814)


@request("unequipSelf")
def take_off(role, slot, item_id):
    if (item := role.item(item_id)).pack is not role.worn:
        raise Refusal("You don't wear that.")
    role.take_off(item)
    role.send(0x2805)


@request("hideFashion")
def show_fashion(role, shown):
    role.data["show_fashion"] = shown
    role.send(0x6817)
    role.map.send(0x6818, "u64 u8", role.unit_id, shown)


# ---- Selling and locking ----


def for_sale(role, item_id):
    item = role.item(item_id)
    if item.locked or not item.price or item.pack is role.worn:
        raise Refusal(f"{item.name} can't be sold.")
    return item


def sell(role, item, count):
    role.take(item, count)
    role.earn(MONEY, item.price * count)


@request("reqPackSaleItem")
def sell_some(role, item_id, count):
    if not count:
        raise Refusal("Choose at least one.")
    sell(role, for_sale(role, item_id), count)
    role.send(0x251F, "str", "Sold.")


@request("reqBatchSale")
def sell_several(role, item_ids):
    items = [for_sale(role, number) for number in dict.fromkeys(item_ids)]
    for item in items:
        sell(role, item, item.count)
    role.send(0x251A, "u16[u16]", [item.slot for item in items])


@request("reqEquipLock")
def lock(role, changes):
    for item, locked in [(role.item(number), locked) for number, locked in changes]:
        item.locked = bool(locked) and item.type == EQUIPMENT
        item.pack.changed(item)
    role.send(0x2523)


# ---- Tidying ----


def tidy(role, things, code):
    """Merges and sorts the stacks without a word; the reply brings the whole pack."""
    again = role.state(Housekeeping).tidy_again
    if (wait := again.get(things, 0) - role.world.now) > 0:
        return role.send(code, "str= u32", math.ceil(wait), result=1)
    again[things] = role.world.now + TIDY_PAUSE
    kept = []
    for item in sorted(things, key=lambda item: (item.type, -item.quality, item.template.id, -item.count)):
        if kept and kept[-1].template is item.template:
            moved = min(item.count, item.stack - kept[-1].count)
            kept[-1].count, item.count = kept[-1].count + moved, item.count - moved
        if item.count:
            item.slot = len(kept)
            kept.append(item)
    things.slots = dict(enumerate(kept))
    role.send(code, "raw u32", things.contents(), TIDY_PAUSE)


@request("trimPacksack")
def tidy_bag(role):
    tidy(role, role.bag, 0x2503)


@request("trimFashionPacksack")
def tidy_fashion(role):
    tidy(role, role.fashion, 0x6803)


# ---- Cells, counted from 1 ----


def free_cells(role):
    """How many locked cells time has paid for, and the seconds that the next one has waited."""
    own = role.state(Housekeeping)
    if own.waiting_since is None:
        own.waiting_since = role.world.now
    return map(int, divmod(role.world.now - own.waiting_since, CELL_SECONDS))


def fee_up_to(role, cell):
    if not role.bag.size < cell <= role.bag.most:
        raise Refusal("That cell can't be opened.")
    free, _ = free_cells(role)
    return max(0, cell - role.bag.size - free) * CELL_FEE


@request("reqBagUnLockTime")
def tell_next_cell(role):
    """The game asks whenever the bag is opened."""
    role.world.tell("bag_opened", role)
    free, waited = free_cells(role)
    if (cell := role.bag.size + free + 1) > role.bag.most:
        return role.send(0x2518, result=1)
    role.send(0x2518, "u16 u32 u32", cell, CELL_SECONDS - waited, CELL_SECONDS)


@request("addPackFee")
def quote_cells(role, cell):
    fee, count = fee_up_to(role, cell), cell - role.bag.size
    role.send(0x250C, "str", f"Open {count} more {'cell' if count == 1 else 'cells'} for {fee} diamonds?")


@request("addPack")
def open_cells(role, cell):
    if fee := fee_up_to(role, cell):
        role.pay(DIAMONDS, fee)
    own, count = role.state(Housekeeping), cell - role.bag.size
    own.waiting_since = min(role.world.now, own.waiting_since + count * CELL_SECONDS)
    role.bag.size = cell
    role.send(0x250E, "u8 u8=1", count)


# ---- About things, and about the role ----


@request("attributInfo")
def tell_details(role):
    level, attack, defence, crit = role.level, *(role.attributes[name] for name in ("attack", "defence", "crit"))
    role.send(0x3522, " ".join(["u32"] * 20), 10 + 2 * level, 8 + level, 8 + level, 6 + level,
              *[attack, attack * 6 // 5] * 2, crit, crit, defence, defence, 0, 0, 0, role.speed, 15000, 0, 0, 0)


@request("wayToAuction")
def tell_way(role):
    role.send(0x2820, "u32 u8 u8 u32=0", role.map.area.id, *role.map.area.start)


@command("gear", "Things")
def equip_better(role, name):
    """NAME: a finer piece of that equipment comes into the bag"""
    kind = next((kind for kind in CATALOGUE.values() if kind.part and name.lower() in kind.name.lower()), None)
    if not kind:
        raise Refusal("There is no such equipment.")
    item = role.world.make(kind)
    item.attributes = {attribute: value * 2 for attribute, value in item.attributes.items()}
    role.pack_for(kind).put(item, fresh=True)
