"""Steps at the gates of dungeons and behind them."""
from journey import *
from world_steps import *

from features.fight import hurt
from model import Monster


def before(gate, area):
    """For `prepare`: the hero begins a few tiles above a gate."""
    def prepare(role):
        role.last_map = role.world.map(area)
        role.place((gate.tile[0], gate.tile[1] - 3))
    return prepare


def step_on(gate):
    """Until its page shows."""
    tap_tile(gate.tile, settles=False)
    widget("close")
    settle()


def fell(*victims):
    """With one blow each; without any, all monsters of the map."""
    with server().lock:
        for victim in victims or role().map.all(Monster):
            hurt(victim, victim.hp, role())
    settle()


def living(species):
    return [monster for monster in role().map.all(species) if not monster.dead]
