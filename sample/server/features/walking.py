"""Moves on a map and from one to another: those of the players, and the strolls of everybody else."""
import math

from features.commands import number
from features.places import TOWN
from model import AREAS, Monster, Refusal, Role, command, every, on, request
from model.ground import TILE

LEAP = 12 * TILE  # that a move may exceed a role's speed by: reports come late, and skills dash
EXIT_REACH = 4  # tiles
NO_ROUTE = 2
STROLLERS = 6  # of the made-up players, in the town
ELBOW_ROOM = 3  # tiles, about the width of a name
STROLL_SPOTS = ("square", "west_street", "square", "east_street")


class Steps:
    def __init__(self):
        self.reported = 0  # when
        self.flight = None  # the map, and the tile where it ends
        self.home = None  # of a made-up player


@request("userMove")
def move(role, map_id, x, y, facing, speed, degree):
    if map_id != role.map.area.id:
        return  # it was on its way when the map changed
    steps, now = role.state(Steps), role.world.now
    too_far = math.dist((x, y), (role.x, role.y)) > LEAP + role.speed * min(now - steps.reported, 2)
    if too_far or (x // TILE, y // TILE) not in role.map.ground.open_tiles:
        return put_back(role)
    has_moved = (x, y) != (role.x, role.y)
    role.x, role.y, role.facing, steps.reported = x, y, facing % 4, now
    role.tell_move(role.link.request.result, degree)
    if has_moved:
        role.world.tell("moved", role)


def put_back(role, tile=None):
    """The game puts its hero where the server has him, or on this tile."""
    role.place(tile or role.tile)
    role.send(0x9114, "u16 u16 u8", role.tile[0] * TILE, role.tile[1] * TILE, role.facing, result=1)


@request("noticeEnterFlyPoint")
def fly(role, point):
    start, end = role.map.ground.fly_points.get(point, (None, None))
    if not start or math.dist(start, role.tile) > LEAP / TILE:
        return role.send(0x9016, "u64", role.unit_id, result=1)
    role.state(Steps).flight = role.map, end  # until he lands he reports the place where he took off
    role.map.send(0x9016, "u64 u16:next_point=0 u16 u16", role.unit_id, *end)


@request("noticeCompleteFly")
def land(role, point):
    where, end = role.state(Steps).flight or (None, None)
    if where is role.map:
        role.place(end)
    role.state(Steps).flight = None
    role.map.send(0x9018, "u64", role.unit_id)


@request("changeMap")
def take_exit(role, x, y, facing):
    here = role.map
    if here.on_exit:
        return here.on_exit(role)
    if math.dist((x, y), role.tile) > LEAP / TILE:
        return  # it was on its way when the map changed
    for to, tile in here.exits.items():
        if math.dist(tile, (x, y)) <= EXIT_REACH:
            return role.move_to(AREAS[to], AREAS[to].ground.arrivals.get(here.area.id))
    raise Refusal("There is no way out here.")


def first_exit(here, goal):
    """The tile by which the shortest way to another area leaves this map; None if there is no way."""
    ways, seen = list(here.exits.items()), {here.area.id}
    for to, tile in ways:
        if to == goal:
            return tile
        if to not in seen:
            seen.add(to)
            ways += [(beyond, tile) for beyond in AREAS[to].ground.exits]
    return None


@request("getRoots")
def route(role, goal, has_tile, x, y):
    """One stretch at a time: the game asks again on the next map."""
    is_here = goal == role.map.area.id
    end = ((x, y) if has_tile else role.tile) if is_here else first_exit(role.map, goal)
    if not end or min(end) < 0:
        raise Refusal(result=NO_ROUTE)
    role.send(0x9301, "u16[u16 u16] u8", [role.tile, end], is_here)


# ---- Strolls ----


def send_out(role, where, spot):
    role.state(Steps).home = spot
    where.add(role, where.ground.near(spot, 4, where.world.random))


@on("map_made")
def fill_streets(where):
    if where.area is TOWN:
        for index, role in enumerate(where.world.population[:STROLLERS]):
            if not role.map:
                send_out(role, where, where.ground.spots[STROLL_SPOTS[index % len(STROLL_SPOTS)]])


def room_at(role, tile):
    """How far the nearest other unit is, as far as that matters."""
    return min([ELBOW_ROOM, *(math.dist(other.tile, tile) for other in role.map.units.values() if other is not role)])


def would_crowd(unit, tile):
    """Strollers keep apart, so that their names can be read."""
    return isinstance(unit, Role) and room_at(unit, tile) < room_at(unit, unit.tile)


@every(1)
def stroll(world):
    for where in (where for where in world.maps if where.players):
        walkers = [(role, role.state(Steps).home, 6) for role in where.all(Role)]
        walkers += [(monster, monster.home, 2) for monster in where.all(Monster) if not monster.foe]
        for unit, home, reach in walkers:
            if home and not unit.dead and world.random.random() < 0.2:
                tile = where.ground.near(home, reach, world.random)
                if tile != unit.tile and where.ground.is_clear(unit.tile, tile) and not would_crowd(unit, tile):
                    unit.walk_to(tile)


@command("crowd", "Places")
def crowd(role, count="10"):
    """[COUNT]: more players stroll around you"""
    world = role.world
    for _ in range(number(count, 300)):
        guest = world.create_role(f"Guest {len(world.roles)}", world.random.randint(0, 1), level=10)
        send_out(guest, role.map, role.tile)


@command("spot", "Places")
def go_to_spot(role, name=""):
    """NAME: puts you on a spot of this map"""
    spots = role.map.ground.spots
    name = name.lower().replace(" ", "_")
    if name not in spots:
        raise Refusal(f"Spots here: {', '.join(spots)}.")
    put_back(role, spots[name])
