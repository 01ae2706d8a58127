"""Areas as the features declare them, the maps that are made of them, and what stands on those."""
import dataclasses
import math
import typing

from model.ground import TILE, Ground, centre
from model.registry import Stateful, declare
from wire import pack

NPC, MONSTER, BOSS, PLAYER, GROUND_EFFECT, GATHERABLE, ROBOT = 0, 1, 2, 3, 4, 5, 25  # the top byte of a unit's id
WALKING, STANDING = 1, 2

MAP_ENTRY = """
    u64:hero u16:x u16:y u8=0 u8:pk_allowed=0 u8:low_synchro=0 u8:kind=0 u16:id u16:scene u16:music str:name
    u16:monsters[u16 u16] u16=0 u16:neighbours[u16 u8=0 str u16[u16 u16]] u16:fly_points[u16 u16 u16 u16 u16]
    u8:tips_type=0 u32:show_mounts=1 u32:resource_level=0 u32:line=1 str:line_name u16:gates[raw] u8:sub_kind=50
    u32:instance=0 u8:has_sit_area=0 raw:sit_area= u32:variant=0
    u32:outside_line=0 u32:outside_map=0 u16:outside_x=0 u16:outside_y=0"""

AREAS, NPCS, SPECIES = {}, {}, {}


@dataclasses.dataclass(frozen=True, eq=False)
class Area:
    id: int
    name: str
    ground: Ground
    entry: dict  # values for fields of MAP_ENTRY

    @property
    def start(self):
        return self.ground.spots["start"]


def area(number, name, ground, **entry):
    """A place in the game. Several may share a ground: "town", "field" or "cave"."""
    return declare(AREAS, number, Area(number, name, Ground.named(ground), entry))


@dataclasses.dataclass(frozen=True, eq=False)
class NpcTemplate:
    id: int
    name: str
    title: str = ""
    model: int = 3003  # see features/world/folk.toml of the sample
    area: int = 101  # 0: its feature puts it on a map
    tile: typing.Optional[tuple] = None  # none: the area's next free stand
    traits: dict = dataclasses.field(default_factory=dict)


def npc(number, name, title="", **fields):
    return declare(NPCS, number, NpcTemplate(number, name, title, **fields))


@dataclasses.dataclass(frozen=True, eq=False)
class Species:
    id: int
    name: str
    model: int
    level: int = 1
    hp: int = 100
    attack: int = 10
    experience: int = 20
    aggressive: bool = False
    boss: bool = False
    scale: int = 100
    title: str = ""
    drops: tuple = ()  # (template, chance)


def species(number, name, model, **fields):
    return declare(SPECIES, number, Species(number, name, model, **fields))


@dataclasses.dataclass(frozen=True)
class Gate:
    """The way into a dungeon."""
    tile: tuple
    dungeon: int
    id: int
    picture: int = 1
    name_picture: int = 1
    colour: int = 1

    def record(self):
        return pack("u16 u16 u32 u32 u8=0 u64 u16=0 u16 u8=0 u8", *self.tile, self.dungeon, self.picture, self.id,
                    self.name_picture, self.colour)


class Unit(Stateful):
    """Something on a map. x and y are pixels."""

    def __init__(self, unit_id, name):
        super().__init__()
        self.unit_id, self.name = unit_id, name
        self.map = None
        self.x = self.y = 0
        self.facing = 3  # 0 up right, 1 up left, 2 down left, 3 down right
        self.level = self.hp = self.max_hp = 1
        self.mp = self.max_mp = 0

    @property
    def tile(self):
        return int(self.x) // TILE, int(self.y) // TILE

    @property
    def dead(self):
        return self.hp <= 0

    def place(self, tile):
        """Tells nobody."""
        self.x, self.y = centre(tile)

    def tiles_to(self, other):
        return math.hypot(self.x - other.x, self.y - other.y) / TILE

    def face(self, x, y):
        """Returns the angle, against the clock from the right."""
        degree = round(math.degrees(math.atan2(self.y - y, x - self.x))) % 360
        self.facing = degree // 90
        return degree

    def walk_to(self, tile):
        """In a straight line. The games take their time; here it has arrived at once."""
        degree = self.face(*centre(tile))
        self.tell_move(WALKING, degree)
        self.place(tile)
        self.tell_move(STANDING, degree)

    def tell_move(self, state, degree):
        self.map.send(0x9101, "u16 u16 u8 u16 u64", *self.tile, self.facing, self.speed, self.unit_id, result=state)

    def head(self, x, y):
        return pack("u64 u16 u16 u8 u32=0", self.unit_id, x, y, self.facing)

    def introduction(self):
        """The packets (code, body) that must come before its body. Nobody gets the same one twice on a map."""
        return ()

    def body(self, viewer):
        raise NotImplementedError


class Npc(Unit):
    def __init__(self, world, kind):
        super().__init__(world.new_unit_id(NPC), kind.name)
        self.template = kind

    def introduction(self):
        kind = self.template
        yield 0x9002, pack("u32 u16=0 u16 u16=100 str str", kind.id, kind.model, kind.name, kind.title)

    def body(self, viewer):
        return self.head(*self.tile) + pack("u32 u8=1", self.template.id)


class Monster(Unit):
    speed = 90

    def __init__(self, world, kind):
        super().__init__(world.new_unit_id(BOSS if kind.boss else MONSTER), kind.name)
        self.species, self.level = kind, kind.level
        self.hp = self.max_hp = kind.hp
        self.friendly = False
        self.home = None  # the tile around which it wanders; none: it stays
        self.returns = False  # some time after its death
        self.foe = None  # whom it is after

    def introduction(self):
        kind = self.species
        yield 0x9003, pack("u32 u16=0 u8=0 str u16=0 u16 u16 str", kind.id, kind.name, kind.model, kind.scale, kind.title)

    def body(self, viewer):
        kind = self.species
        return self.head(*self.tile) + pack("u32 u8 u16=0 u32 u32 u32=0 u32=0 u16=0 u8 u8 u8 u8=0 u8=0 u8=0", kind.id,
                                            self.level, self.hp, self.max_hp, self.friendly, self.dead, kind.boss)


class Map(Stateful):
    """One living copy of an area. Everybody on it sees all of it."""

    def __init__(self, world, where):
        super().__init__()
        self.world, self.area, self.ground = world, where, where.ground
        self.units = {}  # by unit id
        self.gates = []
        self.exits = dict(self.ground.exits) if self.ground.area == where.id else {}  # {area id: tile}
        self.on_exit = None  # function(role), in place of the way to the neighbour
        self.closed = False  # nobody is led here any more: what he would come for is over, or another's
        self.fields = dict(where.entry)  # of MAP_ENTRY
        self._introduced = {}  # for each role that is played here, the packets that it has got
        stands = iter(self.ground.stands)
        for _, kind in sorted(NPCS.items()):
            if kind.area == where.id:
                self.add(Npc(world, kind), kind.tile or next(stands, None) or self.ground.near(where.start, 10, world.random))

    @property
    def players(self):
        """The roles that somebody plays."""
        return list(self._introduced)

    def all(self, kind):
        """The units of a class, or those made after an NPC's template or a species."""
        if isinstance(kind, type):
            return [unit for unit in self.units.values() if isinstance(unit, kind)]
        return [unit for unit in self.units.values() if kind in (getattr(unit, "template", 0), getattr(unit, "species", 0))]

    def send(self, code, text="", /, *values, but=None, **more):
        """To all players."""
        for role in self.players:
            if role is not but:
                role.send(code, text, *values, **more)

    def spawn(self, kind, tile, returns=False):
        monster = Monster(self.world, kind)
        monster.home, monster.returns = tile, returns
        return self.add(monster, tile)

    def add(self, unit, tile=None):
        if tile:
            unit.place(tile)
        unit.map = self
        for role in self.players:
            self.show(unit, role)
        if getattr(unit, "link", None):
            self._introduced[unit] = set()
            for other in self.units.values():
                self.show(other, unit)
        self.units[unit.unit_id] = unit
        return unit

    def show(self, unit, viewer):
        """Also anew, when something in its body has changed."""
        for packet in unit.introduction():
            if unit.unit_id >> 56 == PLAYER or packet not in self._introduced[viewer]:
                self._introduced[viewer].add(packet)
                viewer.send(packet[0], "raw", packet[1])
        viewer.send(0x9006, "raw", unit.body(viewer))
        self.world.tell("shown", unit, viewer)

    def remove(self, unit):
        del self.units[unit.unit_id]
        self._introduced.pop(unit, None)
        unit.map = None
        self.send(0x9007, "u64 u16=0 u16=0 u8=0", unit.unit_id)
        self.world.tell("left_map", unit, self)

    def entry(self, role):
        """What takes a role here."""
        ground, line = self.ground, role.shown.get("line", 1)
        return pack(MAP_ENTRY, **{
            "hero": role.unit_id, "x": role.tile[0], "y": role.tile[1], "id": self.area.id, "name": self.area.name,
            "scene": ground.scene, "music": ground.music, "line": line, "line_name": f"Line {line}",
            "monsters": sorted({(monster.species.id, monster.species.model) for monster in self.all(Monster)}),
            "neighbours": [(to, AREAS[to].name, [tile]) for to, tile in self.exits.items()],
            "fly_points": [(number, *start, *end) for number, (start, end) in ground.fly_points.items()],
            "gates": [gate.record() for gate in self.gates]} | self.fields)
