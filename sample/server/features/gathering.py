"""What grows or lies on a map and takes a moment to pick up."""
import dataclasses

from features.catalogue import HERB, ORE
from features.places import CAVE, FIELD
from model import Refusal, Unit, on, pack, request
from model.maps import GATHERABLE

REACH = 5  # tiles
REGROWS_AFTER = 20  # seconds
ONCE, COUNTED = 0, 2  # how the game shows it
GONE = 255  # a refusal that ends the automatic gathering


@dataclasses.dataclass(frozen=True, eq=False)
class Source:
    id: int
    name: str
    model: int
    gives: object = None  # a template
    count: int = 1  # how often it can be gathered
    seconds: float = 1.5
    caption: str = "Gathering"


HERB_PATCH = Source(2001, "Moon Herb", 4001, HERB, caption="Picking")
ORE_VEIN = Source(2002, "Iron Vein", 4002, ORE, count=6, seconds=1, caption="Mining")
SITES = {  # out of sight of the herds: the attack button prefers what can be gathered
    FIELD: [(HERB_PATCH, "herbs", ((-3, 0), (0, 1), (3, 0), (2, 2)))],
    CAVE: [(ORE_VEIN, "first_hall", ((0, 0),))],
}


class Gatherable(Unit):
    """map.add(Gatherable(world, source), tile) puts one down."""

    def __init__(self, world, source, regrows=False):
        super().__init__(world.new_unit_id(GATHERABLE), source.name)
        self.template, self.left, self.regrows = source, source.count, regrows
        self.kind = COUNTED if source.count > 1 else ONCE

    def body(self, viewer):
        source = self.template
        contents = self.kind and pack("u8=1 u32 u16 u16", source.gives.id, self.left, source.count)
        return self.head(*self.tile) + pack("str u16=0 u16 u8 str u16 u32=0 u32 u8 raw", source.name, source.model,
                                            source.gives.quality if source.gives else 1, source.caption,
                                            source.seconds * 10, source.id, self.kind, contents)


class Gatherer:
    def __init__(self):
        self.timer = None


@on("map_made")
def plant(where):
    for source, spot, offsets in SITES.get(where.area, ()):
        x, y = where.ground.spots[spot]
        for dx, dy in offsets:
            where.add(Gatherable(where.world, source, regrows=True), (x + dx, y + dy))


@request("gatherItem")
def begin(role, unit_id, _):
    thing = role.map.units.get(unit_id)
    if not isinstance(thing, Gatherable) or role.dead or role.tiles_to(thing) > REACH:
        raise Refusal("It is out of reach.", GONE)
    source = thing.template
    if source.gives and not role.has_room([(source.gives, 1)]):
        raise Refusal("Your bag is full.", GONE)
    stop(role)
    role.state(Gatherer).timer = role.world.after(source.seconds, finish, role, thing)
    counted = thing.kind and pack("u32 str u8=0", source.gives.id, source.gives.name)
    role.send(0x910F, "u64 str= u8 raw", unit_id, thing.kind, counted)


@on("moved")
@on("broke_off")
@on("left_world")
def stop(role):
    if timer := role.state(Gatherer).timer:
        timer.cancel()


def finish(role, thing):
    where, source = thing.map, thing.template
    if not where or role.map is not where or source.gives and not role.has_room([(source.gives, 1)]):
        return role.send(0x910A, "u64", thing.unit_id)
    thing.left -= 1
    counted = thing.kind and pack("u8 u8=0 u32 str u16=1", thing.left > 0, source.gives.id, source.gives.name)
    role.send(0x9010, "u64 u16=0 u8 raw", thing.unit_id, thing.kind, counted)
    if source.gives:
        role.give(source.gives)
    if not thing.left:
        where.remove(thing)
        if thing.regrows:
            role.world.after(REGROWS_AFTER, where.add, Gatherable(role.world, source, regrows=True), thing.tile)
    role.world.tell("gathered", role, thing)
