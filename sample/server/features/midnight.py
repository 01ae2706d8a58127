"""A day ends at local midnight, as the game's own countdowns have it, or by a command."""
import time

from model import command, on


@on("world_made")
def await_midnight(world):
    year, month, day = time.localtime(world.now)[:3]
    midnight = time.mktime((year, month, day + 1, 0, 0, 0, 0, 0, -1))
    world.after(midnight - int(world.now), pass_midnight, world)


def pass_midnight(world):
    begin_day(world)
    await_midnight(world)


def begin_day(world):
    world.day += 1
    world.tell("new_day", world)


@command("day", "News")
def next_day(role):
    """: the next day begins"""
    begin_day(role.world)
