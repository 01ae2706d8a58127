"""The forge: parts are strengthened and inlaid with runes, pieces are trained. Also the ways to become stronger, and the
renewal of fashion."""
import collections

from features.catalogue import ORE, SWORD
from features.functions import LEVELS, MENU
from features.growth import cube, spirit
from features.runes import RUNE_KINDS, RUNES
from features.skills import SETS, Training
from features.story import DUNGEON
from features.tasks import BRANCH, Deed, count_work, task
from model import (BELT, BOOTS, CLOTHES, DIAMONDS, HELMET, MONEY, RING, WEAPON, Refusal, bonus, command, on, point,
                   request, template)
from model.items import ATTRIBUTE_NAMES, CATALOGUE
from wire import pack

Part = collections.namedtuple("Part", "name attribute gain")  # the gain of each level, as in RoleAttrUpgrade.lua
PARTS = {WEAPON: Part("Weapon", "attack", 3), HELMET: Part("Helmet", "defence", 2), CLOTHES: Part("Armour", "max_hp", 20),
         BOOTS: Part("Boots", "defence", 1), BELT: Part("Belt", "max_mp", 10), RING: Part("Ring", "crit", 5)}
ATTRIBUTES = list(ATTRIBUTE_NAMES)  # their ids count from 1
TOP_LEVEL, TIER = 100, 5
TIER_GAINS = {"attack": 5, "max_hp": 50}
STRENGTHEN_PRICE, TRAIN_PRICE = 100, 500  # coins for each point of quality
HOLE_LEVELS = [1, 20, 45, 70]
SLOT_LEVELS, EMPTY_SLOT = [1, 30, 50, 70], 255  # of extra attributes
RENEWALS = {30: 300, 7: 100, 90: 750}  # days: diamonds
DAY = 86400
GROWTH, TRAINING, STRENGTHENING, INLAYING, PART_POINTS, WAYS = 13, 131, 132, 133, 1321, 800000  # functions

REFINED_BODY = template(500011, "Refined Body", icon=8016, quality=3, price=0, tradable=False,
                        text=f"Every {TIER} levels of all six parts make you stronger still.")

FORGING = Deed("Strengthen a part")
ADVICE = task(2901, "Room to grow", target=FORGING, count=1, function=WAYS, line=BRANCH, after=DUNGEON.id, given=True,
              items=((RUNES[101, 1], 1), (RUNES[102, 1], 1)),
              words=("", "See where you can still grow, and strengthen a part.", "The forge suits you."))


class Forge:
    def __init__(self):
        self.levels, self.experience = dict.fromkeys(PARTS, 0), dict.fromkeys(PARTS, 0)
        self.runes = {part: [None] * len(HOLE_LEVELS) for part in PARTS}
        self.advised = set()  # parts to strengthen

    @property
    def tiers(self):
        return min(self.levels.values()) // TIER


@bonus
def forged(role):
    forge = role.state(Forge)
    gains = collections.Counter({name: gain * forge.tiers for name, gain in TIER_GAINS.items()})
    for number, part in PARTS.items():
        gains[part.attribute] += part.gain * forge.levels[number]
        for rune in filter(None, forge.runes[number]):
            gains.update(rune.attributes)
    return gains


def need_part(part):
    if part not in PARTS:
        raise Refusal("That part doesn't grow.")


def spare(role, item_id):
    if (item := role.item(item_id)).pack is not role.bag or item.locked:
        raise Refusal(f"{item.name} can't be given up.")
    return item


# ---- Strengthening ----


def needed(level):
    return 100 + 20 * level if level < TOP_LEVEL else 0


def strength(role, part):
    forge = role.state(Forge)
    level = forge.levels[part]
    return pack("u8 str u8 u32 u8=0 u32 u32", part, PARTS[part].name, level, PARTS[part].gain * level,
                forge.experience[part], needed(level))


def refining(role):
    def rows(tiers):
        return [(tier * TIER, ATTRIBUTES.index(name) + 1, gain) for tier in tiers for name, gain in TIER_GAINS.items()]

    reached = role.state(Forge).tiers
    return pack("u8 u8=0 u8[u8 u8 u32 u8=0] u8[u8 u8 u32 u8=0]", reached, rows(range(1, reached + 1)),
                rows([reached + 1] if reached * TIER < TOP_LEVEL else []))


@request("reqPartStrengthenDesc")
def tell_strength(role):
    role.send(0x7901, "u8[raw] raw u32 u32", [strength(role, part) for part in PARTS], refining(role), role.power,
              STRENGTHEN_PRICE)


@request("reqPartStrengthenMat")
def strengthen(role, part, item_ids):
    need_part(part)
    forge, fed = role.state(Forge), collections.Counter(spare(role, number) for number in item_ids)
    level, experience = forge.levels[part], forge.experience[part]
    if not fed or any(count > item.count or item.part != part and item.sub_type != ORE.sub_type for item, count in fed.items()):
        raise Refusal("The smith can't use that.")
    if not needed(level) or level >= role.level and experience >= needed(level):
        raise Refusal("This part can't grow any further for now.")
    role.pay(MONEY, STRENGTHEN_PRICE * sum(item.quality * count for item, count in fed.items()))
    for item, count in fed.items():
        experience += item.experience * count
        role.take(item, count)
    while level < role.level and 0 < needed(level) <= experience:
        level, experience = level + 1, experience - needed(level)
    forge.levels[part], forge.experience[part] = level, experience
    role.refresh()
    forge.advised.discard(part)
    role.send(0x7903, "raw raw u32=0 u32", strength(role, part), refining(role), role.power)
    count_work(role, FORGING)


@on("got")
def advise(role, kind, count):
    """New ore points at the weakest part."""
    if kind is ORE and GROWTH in role.functions:
        forge = role.state(Forge)
        forge.advised.add(min(forge.levels, key=forge.levels.get))


@point(STRENGTHENING, GROWTH, MENU)
def advice(role):
    return role.bag.count(ORE) if role.state(Forge).advised else 0


for number, part in enumerate(PARTS, PART_POINTS):
    point(number)(lambda role, part=part: part in role.state(Forge).advised)


# ---- Runes ----


def sockets(role, part):
    def hole(level, rune):
        if not rune:
            return role.level >= level, 0, "", 0, 0, 0, "", 0, 0
        (attribute, value), = rune.attributes.items()
        gain = ATTRIBUTE_NAMES[attribute]
        return (1, rune.id, gain, rune.icon, rune.sub_type, rune.traits["gem"], f"{rune.name}: {gain}", value, rune.traits["level"])

    return pack("u8 u8[u8 u32 str u32 u8 u8 str u32 u16]", part, list(map(hole, HOLE_LEVELS, role.state(Forge).runes[part])))


def tell_sockets(role, code, part):
    role.refresh()
    role.send(code, "raw u32=0 u32", sockets(role, part), role.power)


def set_runes(role, part, item_ids):
    """All or none."""
    need_part(part)
    if 0 in item_ids:
        raise Refusal("Choose a rune first.")
    holes, runes = role.state(Forge).runes[part], [spare(role, number) for number in item_ids]
    free = [place for place, level in enumerate(HOLE_LEVELS) if role.level >= level and not holes[place]]
    kinds = [rune.sub_type for rune in (*filter(None, holes), *runes)]
    if any(rune.template not in RUNES.values() for rune in runes):
        raise Refusal("That fits no socket.")
    if len(set(kinds)) < len(kinds):
        raise Refusal("A part takes one rune of each kind.")
    if len(runes) > len(free):
        raise Refusal("This part has no free socket.")
    for place, rune in zip(free, runes):
        holes[place] = rune.template
        role.take(rune)


def take_runes_out(role, part, is_meant):
    need_part(part)
    holes = role.state(Forge).runes[part]
    places = [place for place, rune in enumerate(holes) if rune and is_meant(rune)]
    if not places:
        raise Refusal("There is no such rune.")
    if len(places) > len(role.bag.free_slots()):
        raise Refusal("Your bag is full.")
    for place in places:
        role.give(holes[place])
        holes[place] = None


@request("reqPartSetInitData")
def tell_all_sockets(role):
    role.send(0x7905, "u8[raw] u32", [sockets(role, part) for part in PARTS], role.power)


@request("reqPartSet")
def inlay(role, part, item_id):
    set_runes(role, part, [item_id])
    tell_sockets(role, 0x7907, part)


@request("reqOneKeyPartSet")
def inlay_several(role, part, item_ids):
    set_runes(role, part, item_ids)
    tell_sockets(role, 0x7911, part)


@request("reqPartUnSet")
def take_out(role, part, rune_id):
    take_runes_out(role, part, lambda rune: rune.id == rune_id)
    tell_sockets(role, 0x7909, part)


@request("reqOneKeyPartUnSet")
def take_all_out(role, part):
    take_runes_out(role, part, lambda rune: True)
    tell_sockets(role, 0x7913, part)


@request("reqSetPos")
def tell_of_hole(role, part, hole):
    if not 1 <= hole <= len(HOLE_LEVELS):
        raise Refusal("There is no such socket.")
    role.send(0x790D, "str", f"This socket opens at level {HOLE_LEVELS[hole - 1]}.")


@request("reqRuneItemDetail")
def tell_of_rune(role, template_id):
    if CATALOGUE.get(template_id) not in RUNES.values():
        raise Refusal("There is no such rune.")
    role.send(0x790B, "raw", role.world.make(CATALOGUE[template_id]).detail())


# ---- Training. The first attribute of a piece is its base. ----


@request("reqEquipTrainDesc")
def tell_worn(role):
    role.send(0x2826, "u8[u8 raw] u32", [(item.part, item.detail()) for item in role.worn if item.part in PARTS], TRAIN_PRICE)


def place_of(piece, attribute, is_base):
    names, name = list(piece.attributes), dict(enumerate(ATTRIBUTES, 1)).get(attribute)
    if name not in (names[:1] if is_base else names[1:]):
        raise Refusal(f"{piece.name} has no such attribute.")
    return names.index(name)


@request("reqEquipTrain")
def train(role, item_id, attribute, is_base, spare_id, spare_attribute, spare_is_base):
    piece, eaten = role.item(item_id), spare(role, spare_id)
    if piece is eaten or piece.part != eaten.part or not piece.part:
        raise Refusal("These two don't go together.")
    if is_base != spare_is_base:
        raise Refusal("A base attribute only replaces a base attribute.")
    lines = list(piece.attributes.items())
    place = len(lines) if attribute == EMPTY_SLOT else place_of(piece, attribute, is_base)
    if attribute == EMPTY_SLOT and place > sum(role.level >= level for level in SLOT_LEVELS):
        raise Refusal(f"{piece.name} has no free slot.")
    lines[place:place + 1] = [list(eaten.attributes.items())[place_of(eaten, spare_attribute, is_base)]]
    if len(dict(lines)) < len(lines):
        raise Refusal(f"{piece.name} has that attribute already.")
    role.pay(MONEY, TRAIN_PRICE * eaten.quality)
    piece.attributes = dict(lines)
    role.take(eaten)
    role.refresh()
    role.send(0x2828, "raw", piece.detail())


# ---- The ways to become stronger ----


def practice(role):
    """The levels of his weapon's skills, and how high they go."""
    kinds, levels = SETS[role.weapon_type], role.state(Training).levels
    return sum(levels.get(kind, 0) for kind in kinds), sum(kind.top for kind in kinds)


@command("ways", "Hero")
@request("reqGoStrength")
def tell_ways(role):
    """: shows where you can still grow"""
    forge, slots = role.state(Forge), sum(role.level >= level for level in SLOT_LEVELS)
    runes = sum(map(bool, sum(forge.runes.values(), [])))
    extras = sum(len(item.attributes) - 1 for item in role.worn if item.part in PARTS)
    holes = sum(role.level >= level for level in HOLE_LEVELS)
    stars = max(form.progress for form in role.state(spirit.Spirit).forms.values())
    ways = [(1, "Strengthen your equipment", sum(forge.levels.values()), 6 * role.level, GROWTH, STRENGTHENING),
            (2, "Train your equipment", extras, 6 * slots, GROWTH, TRAINING),
            (3, "Inlay runes", runes, 6 * holes, GROWTH, INLAYING),
            (4, "Practise your skills", *practice(role), 3, 0),
            (5, "Feed the magic cube", role.state(cube.Cube).level, role.level, 5, 0),
            (6, "Raise the war spirit", stars, spirit.TOP, 12, 0)]
    rows = [(*way[:4], 0 if way[4] in role.functions else LEVELS[way[4]], *way[4:]) for way in ways]
    last_hole = HOLE_LEVELS[-1]
    fourth = (3, "Inlay a fourth rune", sum(bool(part[-1]) for part in forge.runes.values()), 6,
              last_hole * (role.level < last_hole), GROWTH, INLAYING)
    role.send(0x352E, "u32 u32 u16[u32 str u32 u32 u16 u16 u16]", role.power, 1500 + 160 * role.level, [*rows, fourth])


# ---- Fashion ----


def leased(role, item_id):
    if not (item := role.item(item_id)).lease:
        raise Refusal(f"{item.name} doesn't run out.")
    return item


@request("getFashionRenewInfo")
def tell_periods(role, item_id, place):
    leased(role, item_id)
    role.send(0x5F0D, "u8[u8 u32]", list(RENEWALS.items()))


@request("fashionRenew")
def renew(role, item_id, place, days):
    item = leased(role, item_id)
    if days not in RENEWALS:
        raise Refusal("That period isn't offered.")
    role.pay(DIAMONDS, RENEWALS[days])
    item.lease = (item.lease[0] + days * DAY,) * 2
    item.pack.changed(item)
    role.send(0x5F0F)


# ---- Things to try it with ----


@on("created")
def fit_out(role):
    """At the far end of the bag."""
    for key in [(101, 1), (101, 2), (102, 1), (104, 1), (105, 2)] if role.veteran else []:
        role.bag.put(role.world.make(RUNES[key], 3), role.bag.free_slots()[-1])


@command("forge", "Things")
def give_spares(role):
    """: a rune of each kind and a sword with four extra attributes come into the bag"""
    for kind in RUNE_KINDS:
        role.give(RUNES[kind, 1 + kind % 2])
    sword = role.world.make(SWORD)
    sword.attributes.update(crit=150, max_hp=90, defence=7, max_mp=30)
    role.bag.put(sword)
