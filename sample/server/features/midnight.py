"""A day ends at local midnight, as the game's own countdowns have it, or by a command."""
import time

from model import command, on

DAY = 86400


@on("world_made")
def await_midnight(world):
    hour, minute, second = time.localtime(world.now)[3:6]
    world.after(DAY - 3600 * hour - 60 * minute - second, pass_midnight, world)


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
