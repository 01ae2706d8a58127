"""Steps on the map: its units and its tiles. A tile is (column, row); a unit is a name, an id or one of the server's."""
import math
import statistics
from types import SimpleNamespace

from journey import *

TILE = 32
NPC, MONSTER, BOSS, PLAYER, GATHERABLE, ROBOT = 0, 1, 2, 3, 5, 25
OLD_BO_ON_THE_MAP = 140, 356  # of Boar Meadow, as the panel opens it


def units(type=None):
    """As the client has them, the hero first: id, type, name, x, y, tile, visible, aim, moving, dead, hp."""
    found = [SimpleNamespace(**facts, tile=(int(facts["x"] // TILE), int(facts["y"] // TILE))) for facts in step("units")]
    return [each for each in found if type in (None, each.type)]


def hero():
    return units()[0]


def find_unit(which):
    """The nearest that fits, or None."""
    wanted = which if isinstance(which, (str, int)) else getattr(which, "unit_id", None) or which.id
    own, *others = units()
    fitting = [each for each in others if each.visible and wanted in (each.name, each.id)]
    return min(fitting, key=lambda each: math.dist((each.x, each.y), (own.x, own.y)), default=None)


def unit(which, within=5):
    return until(lambda: find_unit(which), within, what=f"the unit {which}")


def world():
    """As the client has it: map, scale, hero_runs."""
    return SimpleNamespace(**step("world"))


def tile_place(tile):
    """The point of the screen that shows its middle."""
    return tuple(step("map_place", x=(tile[0] + 0.5) * TILE, y=(tile[1] + 0.5) * TILE))


def tap_tile(tile, settles=True):
    tap(tile_place(tile), settles)


def tap_unit(which, settles=True):
    """The first tap aims at it, the second talks or attacks."""
    tap(tuple(until(lambda: step("unit_place", id=unit(which).id), what=f"a free view of {which}")), settles)


def alive(name):
    """The units of this name that the player sees."""
    return [each for each in units() if each.name == name and each.visible and not each.dead]


def strike_down(name):
    for _ in range(60):
        if not alive(name):
            return
        press("fastSkillNormal", settles=False)
        wait(0.5)
    raise AssertionError(f"{name} still lives")


def stand(within=20):
    """Waits until the hero has stopped, and the server has heard of it."""
    frames(3)
    until(lambda: not (hero().moving or world().hero_runs), within, what="the hero to stand")
    frames(2)


def walk_to(tile):
    """By a tap: the tile is on the screen, and neither a unit nor the HUD is before it."""
    tap_tile(tile, settles=False)
    stand()


def run_to(area, tile, line=0, name=""):
    """Starts the run that a task or the world map starts."""
    step("run_to", map=area.id, x=tile[0], y=tile[1], line=line, name=name)
    frames(2)


def spot(name):
    """The tile of this name on the hero's map."""
    return tuple(role().map.ground.spots[name])


def stand_at(where):
    """Puts the hero on a spot or a tile of his map at once."""
    from features.walking import put_back

    with server().lock:
        put_back(role(), spot(where) if isinstance(where, str) else where)
    settle()


def stand_by(which):
    """Puts the hero two tiles from a unit."""
    x, y = unit(which).tile
    beside = ((x - 2, y), (x + 2, y), (x, y + 2), (x, y - 2), (x, y))
    stand_at(next(tile for tile in beside if tile in role().map.ground.open_tiles))


def talk_to(which):
    stand_by(which)
    if hero().aim != unit(which).id:
        tap_unit(which)
    tap_unit(which)


def census():
    """The usual counts of ten seconds: running bandits leave after-images, and an NPC's timer rests while he waves."""
    counts = [wait(0.25) or step("census") for _ in range(40)]
    fewest = min(each["nodes"] for each in counts)
    calm = [each for each in counts if each["nodes"] == fewest]
    return {what: statistics.mode(each[what] for each in calm) for what in calm[0]}
