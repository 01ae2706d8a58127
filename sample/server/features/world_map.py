"""What the minimap and the world map ask: the time of day, what there is on a map, and the lines."""
import time

from features.dungeon_gates import RUNS_A_DAY, dungeon_with, runs_left
from features.places import TOWN
from model import AREAS, Monster, Npc, Refusal, glad, request
from wire import pack

NPC, MONSTER = 0, 1
MARKED = 1 << 26  # a function for which the world map shows an NPC
CLOSED, CALM, BUSY = range(3)
LINES = {1: BUSY, 2: CALM, 3: CLOSED}
NO_SUCH_LINE, SAME_LINE, NOT_HERE = 1, 3, 4


@request("requestSystemClock")
def tell_time(role, _):
    now = time.localtime(role.world.now)
    role.send(0x2D03, "u32", now.tm_hour * 3600 + now.tm_min * 60 + now.tm_sec)


def map_of(role, area):
    if area not in AREAS:
        raise Refusal("Nobody has drawn this map yet.")
    return role.map if role.map.area.id == area else role.world.map(AREAS[area])


def dungeons_of(role, where, for_task):
    """The hot spring has a gate too, but is none of them."""

    def is_open(place):
        return place.levels[0] <= role.level <= place.levels[1]

    behind = [(gate, dungeon_with(gate.dungeon)) for gate in where.gates if gate.dungeon in AREAS]
    return [pack("u32 u8=1 str u16 u16 u8 u32 u16 u16 u8=1 u8", gate.dungeon, place.area.name,
                 RUNS_A_DAY - runs_left(role, place), RUNS_A_DAY, is_open(place), gate.id, *gate.tile,
                 bool(for_task) and gate is behind[0][0]) for gate, place in behind]


@request("0x3B00 mapInfo u8:for_task u32:area u32:dungeon *")
def describe(role, for_task, area, _):
    where = map_of(role, area)
    herds = {monster.species: monster.home or monster.tile for monster in where.all(Monster)}
    things = [(npc.template.id, NPC, MARKED, 0, npc.name, *npc.tile) for npc in where.all(Npc)]
    things += [(kind.id, MONSTER, 0, kind.level, kind.name, *tile) for kind, tile in herds.items()]
    role.send(0x3B01, "u16[u32 u8 u32 u16 str u8 u8] u16[u8 u8 str] u16 u16 u8 u16=0 u16[raw]", things,
              [(*tile, AREAS[to].name) for to, tile in where.exits.items()], *where.ground.size,
              not where.fields.get("pk_allowed"), dungeons_of(role, where, for_task))


@request("0x3B02 mapDungeons u8:for_task u32:area u32:dungeon")
def describe_dungeons(role, for_task, area, _):
    role.send(0x3B03, "u16[raw]", dungeons_of(role, map_of(role, area), for_task))


@request("reqReturnTrip")
def go_home(role):
    if role.map.area is TOWN:
        raise Refusal("You are at home already.")
    role.send(0x5005, "str", glad("You are on your way home."))
    role.move_to(TOWN)


@request("getServerLine")
def list_lines(role):
    role.send(0x2017, "u16[u32 u8 str u32=0]", [(line, state, f"Line {line}") for line, state in LINES.items()])


@request("selectPelkLine")
def change_line(role, line):
    """All lines show the same maps."""
    if LINES.get(line, CLOSED) == CLOSED:
        raise Refusal(result=NO_SUCH_LINE)
    if line == role.shown.get("line", 1):
        raise Refusal(result=SAME_LINE)
    if role.map.fields.get("kind"):
        raise Refusal(result=NOT_HERE)
    role.shown["line"] = line
    role.move_to(role.map, role.tile)
