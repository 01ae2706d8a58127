"""What a role does in a day gives activity, and activity opens five chests. A feature may declare a mission of its own
and call `advance` for it."""
import dataclasses

from features import daily_tasks
from features.catalogue import BLUE_POTION, CASKET, HERB, ORE, PEACH, RED_POTION, SIGNET
from features.functions import TOOL_BAR
from features.tasks import DAILY
from features.welfare import HUB
from model import MONEY, Refusal, on, point, request
from model.registry import declare

OPEN, REACHED, TAKEN = range(3)
DAILY_MISSIONS = 41  # their function
TASK_HINT, FIELD_HINT = 51, 52  # go-tos that only say where to go
CHESTS = {
    20: ((PEACH, 3),),
    40: ((RED_POTION, 5), (BLUE_POTION, 5)),
    60: ((ORE, 5), (HERB, 5), (PEACH, 5)),
    80: ((CASKET, 1), (ORE, 8), (RED_POTION, 10), (BLUE_POTION, 10)),
    100: ((SIGNET, 1), (CASKET, 2), (ORE, 10), (HERB, 10), (PEACH, 10)),
}
MISSIONS = {}
SIGN_IN = 53  # a function, and the only way to its panel


@dataclasses.dataclass(frozen=True, eq=False)
class Mission:
    id: int
    name: str
    times: int
    score: int
    function: int = 0  # where "Go there" leads
    part: int = 0


def mission(number, *values, **fields):
    return declare(MISSIONS, number, Mission(number, *values, **fields))


HELPING = mission(2501, "Hand in a task", 1, 20, TASK_HINT)
ROUNDS = mission(2502, f"Finish daily tasks (from level {daily_tasks.LEVEL})", 3, 30, TASK_HINT)
FIGHTING = mission(2503, "Defeat monsters", 10, 20, FIELD_HINT)
GATHERING = mission(2504, "Gather herbs or ore", 3, 20, FIELD_HINT)
TALKING = mission(2505, "Talk to people", 3, 10)
SIGNING = mission(2506, "Sign in", 1, 10, SIGN_IN)


class Day:
    def __init__(self):
        self.day = None


def today(role):
    day = role.state(Day)
    if day.day != role.world.day:
        day.day, day.done, day.taken, day.chests = role.world.day, {}, set(), set()
    return day


def score(day):
    return sum(kind.score for kind in day.taken)


def advance(role, kind):
    done = today(role).done
    done[kind] = min(done.get(kind, 0) + 1, kind.times)


@on("task_finished")
def count_task(role, kind):
    advance(role, HELPING)
    if kind.line == DAILY:
        advance(role, ROUNDS)


for event, counted in {"killed": FIGHTING, "gathered": GATHERING, "talked": TALKING}.items():
    on(event)(lambda role, _, kind=counted: advance(role, kind))
on("signed_in")(lambda role: advance(role, SIGNING))


def mission_state(day, kind):
    return TAKEN if kind in day.taken else REACHED if day.done.get(kind, 0) == kind.times else OPEN


def chest_state(day, needed):
    return TAKEN if needed in day.chests else REACHED if score(day) >= needed else OPEN


@point(DAILY_MISSIONS, HUB, TOOL_BAR)
def rewards_that_wait(role):
    day = today(role)
    states = [mission_state(day, kind) for kind in MISSIONS.values()] + [chest_state(day, needed) for needed in CHESTS]
    return states.count(REACHED)


@request("reqDailyMissonDetail")
def tell_day(role):
    day = today(role)
    role.send(0x5403, "u16 u8[u16 u8] u16[u32 u16 str u16 u16 u32 u32 u8 u32 u32]", score(day),
              [(needed, chest_state(day, needed)) for needed in CHESTS],
              [(kind.id, kind.score, kind.name, day.done.get(kind, 0), kind.times, 10 * kind.score, 5 * kind.score,
                mission_state(day, kind), kind.function, kind.part) for kind in MISSIONS.values()])


@request("getActiveInof")
@request("reqDailyMissonRewards")
def tell_chests(role):
    role.send(0x5401, "u8[u16 u8[u32 u32 u16 u16]]",
              [(needed, [(thing.id, thing.icon, thing.quality, count) for thing, count in items])
               for needed, items in CHESTS.items()])


@request("reqGetDailyMissonEventReward")
def take_reward(role, number):
    day, kind = today(role), MISSIONS.get(number)
    if not kind or mission_state(day, kind) != REACHED:
        raise Refusal("There is nothing to take.")
    day.taken.add(kind)
    role.send(0x5407)
    role.earn(MONEY, 5 * kind.score)
    role.gain_experience(10 * kind.score)


@request("reqGetDailyMissonStageReward")
def open_chest(role, needed):
    day = today(role)
    if needed not in CHESTS or chest_state(day, needed) != REACHED:
        raise Refusal("This chest doesn't open.")
    role.need_room(CHESTS[needed])
    day.chests.add(needed)
    role.send(0x5405)
    for thing, count in CHESTS[needed]:
        role.give(thing, count)
