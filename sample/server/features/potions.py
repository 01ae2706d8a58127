"""The potions that the game asks for when life or mana fall to their thresholds."""
import math

from features.catalogue import BLUE_POTION, RED_POTION
from features.fight import heal
from model import request

POTIONS = [RED_POTION, BLUE_POTION]  # by slot


class Flasks:
    def __init__(self):
        self.ready = [0, 0]


@request("ohUserItem")
def drink(role, slot):
    kind, ready, now = POTIONS[slot % 2], role.state(Flasks).ready, role.world.now
    if role.dead or now < ready[slot % 2] or not role.bag.count(kind):
        return role.send(0x2A03, "u8 u32 str=", slot, math.ceil(max(ready[slot % 2] - now, 0)) or kind.cool_down, result=1)
    ready[slot % 2] = now + kind.cool_down
    role.take(kind)
    heal(role, **kind.traits)
    role.send(0x2A03, "u8 u32 str=", slot, kind.cool_down)
    role.send(0x2A07, "u16 u32", slot + 1, kind.cool_down * 10)
