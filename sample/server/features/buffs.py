"""States that lie on a unit for a while."""
import collections
import dataclasses

from features.commands import named
from model import Role, bonus, command, on
from model.registry import declare

BUFFS = {}


@dataclasses.dataclass(frozen=True, eq=False)
class Buff:
    id: int
    name: str
    icon: int
    seconds: float  # 0: until it is removed
    effect: int = 0
    shape: int = 0  # the model of a monster that its bearer turns into
    attributes: dict = dataclasses.field(default_factory=dict)  # for each layer
    layers: int = 1  # at most


def buff(number, name, icon, seconds, **fields):
    return declare(BUFFS, number, Buff(number, name, icon, seconds, **fields))


IRON_SKIN = buff(2001, "Iron Skin", 1, 20, effect=2009, attributes={"defence": 60})
BOAR_SHAPE = buff(2002, "Boar Shape", 2, 10, shape=1006, attributes={"attack": 40})
CHILL = buff(2003, "Chill", 3, 5, effect=2012, layers=3)
VIGOUR = buff(2004, "Vigour", 4, 0, attributes={"max_hp": 100}, layers=5)


@dataclasses.dataclass
class Borne:
    layers: int = 0
    ends: float = 0
    timer: object = None


class Buffs(collections.UserDict):
    """{Buff: Borne} of one unit."""


def tell_buff(listener, unit, kind, now):
    borne = unit.state(Buffs)[kind]
    tenths = kind.seconds and max(1, round((borne.ends - now) * 10))
    listener.send(0x9108, "u64 u64 u8=1 u32 u32 u16=0 str u16 u16=0 u16 s16 u32", unit.unit_id, kind.id, kind.id,
                  borne.layers, kind.name, kind.icon, kind.effect, kind.shape, tenths)


def add_buff(unit, kind):
    """To a unit on a map. One that it has is renewed, and may gain a layer."""
    world, borne = unit.map.world, unit.state(Buffs).setdefault(kind, Borne())
    if borne.timer:
        borne.timer.cancel()
    borne.layers, borne.ends = min(borne.layers + 1, kind.layers), world.now + kind.seconds
    borne.timer = kind.seconds and world.after(kind.seconds, remove_buff, unit, kind)
    tell_buff(unit.map, unit, kind, world.now)
    if isinstance(unit, Role):
        unit.refresh(announce=False)


def remove_buff(unit, kind):
    borne = unit.state(Buffs).pop(kind, None)
    if not borne:
        return
    if borne.timer:
        borne.timer.cancel()
    if unit.map:
        unit.map.send(0x9108, "u64 u64 u8=1 u32=0", unit.unit_id, kind.id, result=1)
    if isinstance(unit, Role):
        unit.refresh(announce=False)


@bonus
def buffed(role):
    total = collections.Counter()
    for kind, borne in role.state(Buffs).items():
        total.update({name: value * borne.layers for name, value in kind.attributes.items()})
    return total


@on("shown")
def show_buffs(unit, viewer):
    for kind in unit.state(Buffs):
        tell_buff(viewer, unit, kind, viewer.world.now)


@on("entered_map")
def show_own_buffs(role):
    show_buffs(role, role)


@on("died")
def lose_buffs(role, killer):
    for kind in [kind for kind in role.state(Buffs) if kind.seconds]:
        remove_buff(role, kind)


@command("buff", "Hero")
def cast(role, name):
    """NAME: iron, boar, chill or vigour"""
    add_buff(role, BUFFS[named(BUFFS, name)])
