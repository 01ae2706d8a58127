"""The lie of the land, from the files that the game's scenes are made of."""
import functools
import math
import pathlib
import tomllib

TILE = 32
FEATURES = pathlib.Path(__file__).parents[2] / "features"
STAND = "n"


def centre(tile):
    return tuple(number * TILE + TILE // 2 for number in tile)


def read_plan(name):
    return tomllib.loads(next(FEATURES.glob(f"*/maps/{name}.toml")).read_text())


class Ground:
    """Places are tiles."""

    def __init__(self, plan, closed):
        self.area, self.scene, self.music = plan["area"], plan["scene"], plan["music"]
        self.spots = {name: tuple(tile) for name, tile in plan["spots"].items()}
        self.exits = {way["to"]: tuple(way["at"]) for way in plan["exits"]}
        self.arrivals = {way["to"]: tuple(way["arrival"]) for way in plan["exits"]}  # by the area that one comes from
        self.fly_points = dict(enumerate(((tuple(start), tuple(end)) for start, end in plan.get("fly_points", [])), 1))
        signs = {(x, y): sign for y, row in enumerate(plan["land"].strip("\n").splitlines()) for x, sign in enumerate(row)}
        self.size = tuple(number + 1 for number in max(signs))
        self.open_tiles = frozenset(tile for tile, sign in signs.items() if sign not in closed)
        self.stands = sorted((tile for tile, sign in signs.items() if sign == STAND),
                             key=lambda tile: math.dist(tile, self.spots["start"]))

    @staticmethod
    @functools.cache
    def named(name):
        return Ground(read_plan(name), read_plan("scenery")["closed"])

    def is_clear(self, start, end):
        """Whether one can walk straight from tile to tile, without brushing a corner."""
        steps = 4 * math.ceil(math.dist(start, end)) or 1
        points = ([a + 0.5 + (b - a) * step / steps for a, b in zip(start, end)] for step in range(steps + 1))
        return all((int(x + dx), int(y + dy)) in self.open_tiles
                   for x, y in points for dx in (-0.2, 0.2) for dy in (-0.2, 0.2))

    def near(self, tile, reach, random):
        """Some tile that can be seen from this one; itself if there seems to be none."""
        for _ in range(8):
            other = tuple(number + random.randint(-reach, reach) for number in tile)
            if self.is_clear(tile, other):
                return other
        return tile
