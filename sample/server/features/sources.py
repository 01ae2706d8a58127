"""Where a thing is to be had for everybody: in the wilds, in the malls, behind the gates, and in the chests of each day."""
from features.daily_missions import CHESTS
from features.dungeon_gates import GATES, behind
from features.gathering import SITES
from features.growth import cube
from features.mall import COSTUME_AREA, SHELVES
from features.places import HERDS
from model import Refusal, request
from model.items import CATALOGUE, SOURCES
from wire import pack

CHEST, WILDS, SHOPS, DUNGEONS = range(4)  # kinds of sources
ITEM_MALL, MAGIC_CUBE = range(2)
BEFORE = 5  # tiles


def chest_with(kind):
    return min((score for score, things in CHESTS.items() if kind in dict(things)), default=0)


def wilds_with(kind):
    """One place for each area."""
    herds = [(area, spot) for area, rows in HERDS.items() for species, spot, _ in rows if kind in dict(species.drops)]
    sites = [(area, spot) for area, rows in SITES.items() for source, spot, _ in rows if source.gives is kind]
    return [(area.name, area.id, *area.ground.spots[spot]) for area, spot in dict(herds + sites).items()]


def shops_with(kind):
    in_mall = any(kind in goods.things for goods in SHELVES.values() if goods.area != COSTUME_AREA)  # that is the tailor's
    in_cube = any(kind is thing for thing, *_ in cube.GOODS)
    return [(ITEM_MALL,)] * in_mall + [(MAGIC_CUBE,)] * in_cube


def dungeons_with(kind):
    """The way ends before the gate: there the game shows it on the map, and a tap leads onto it."""
    return [(gate.dungeon, places[0].area.name, home.id, gate.tile[0], gate.tile[1] - BEFORE, places[0].levels[0])
            for home, gate in GATES for places in [behind(gate)] if any(kind in place.rewards for place in places)]


def groups_with(kind):
    lists = ((WILDS, "u8[str u16 u32 u32]", wilds_with(kind)), (SHOPS, "u8[u8]", shops_with(kind)),
             (DUNGEONS, "u8[u32 str u32 u16 u16 u32]", dungeons_with(kind)))
    groups = [pack(f"u8 {layout}", number, rows) for number, layout, rows in lists if rows]
    return [pack("u8 u32", CHEST, chest_with(kind))] * bool(chest_with(kind)) + groups


SOURCES.update({kind: groups for kind in CATALOGUE.values() if (groups := groups_with(kind))})


@request("getItemDropSrc")
def tell_sources(role, template_id):
    if not (groups := SOURCES.get(CATALOGUE.get(template_id))):
        raise Refusal("No shop has it, and no monster.")
    role.send(0x2521, "u8[raw]", groups)
