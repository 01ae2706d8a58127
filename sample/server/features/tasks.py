"""A chain of tasks: to talk, to kill and to gather. Each ends with a talk, and the next one begins."""
import dataclasses

from features.gathering import HERB_PATCH
from features.places import BOAR, ELDER, FIELD, GARDENER, SLIME
from model import AREAS, MONEY, Npc, Refusal, command, on, pack, request
from model.registry import declare

MAIN, BRANCH = 1, 2
TAKEN = 1
DONE, IN_PROGRESS = 0, 1
ADDED, CHANGED, REMOVED = range(3)
RECORD = """
    u32:id u8:state u8:line u8=0 u8:progress str:name u8:conditions[str u8] u8=0 u8=0
    u8=1 u32:area u8=0 str:area_name u8=1 u8:x u8:y u32:target
    u32=0 u32=0 u16:level u8=0 u32=0 u32=0 u32=0 str= u32=0 u16=0 u16=0"""

TASKS = {}


@dataclasses.dataclass(frozen=True, eq=False)
class Task:
    id: int
    name: str
    receiver: object  # the NPC to talk to when the work is done
    target: object = None  # a species to kill, or a source to gather
    count: int = 0
    area: object = FIELD  # where the work is
    spot: str = ""
    line: int = MAIN
    level: int = 1
    after: int = 0  # the task that comes before it
    experience: int = 30
    money: int = 50


def task(number, *values, **fields):
    return declare(TASKS, number, Task(number, *values, **fields))


GREETING = task(2101, "A new face", ELDER)
SLIMES = task(2102, "Green pests", GARDENER, SLIME, 2, spot="slimes", after=GREETING.id)
HERBS = task(2103, "Moon herbs", ELDER, HERB_PATCH, 2, spot="herbs", after=SLIMES.id)
BOARS = task(2104, "Boar hunt", GARDENER, BOAR, 3, spot="boars", line=BRANCH, level=4, after=GREETING.id)


class Journal:
    def __init__(self):
        self.taken = {}  # {Task: how much of its work is done}
        self.finished = []  # ids


def record(role, kind):
    done = role.state(Journal).taken[kind]
    if done < kind.count:
        progress, target, area, work = IN_PROGRESS, kind.target, kind.area, f"{kind.target.name} {done}/{kind.count}"
        x, y = area.ground.spots[kind.spot]
    else:
        progress, target, area, work = DONE, kind.receiver, AREAS[kind.receiver.area], f"Talk to {kind.receiver.name}"
        x, y = role.world.map(area).all(target)[0].tile
    return pack(RECORD, id=kind.id, state=TAKEN, line=kind.line, progress=progress, name=kind.name,
                conditions=[(work, 0)], area=area.id, area_name=area.name, x=x, y=y, target=target.id, level=kind.level)


def take_followers(role, number):
    followers = [kind for kind in TASKS.values() if kind.after == number]
    role.state(Journal).taken.update(dict.fromkeys(followers, 0))
    return followers


def finish(role, kind):
    journal = role.state(Journal)
    del journal.taken[kind]
    journal.finished.append(kind.id)
    tell_finished(role)
    role.send(0x271C, "u16[u8 raw]", [(REMOVED, pack("u32 u8=0", kind.id)),
                                      *((ADDED, record(role, new)) for new in take_followers(role, kind.id))])
    role.earn(MONEY, kind.money)
    role.gain_experience(kind.experience)
    role.world.tell("task_finished", role, kind)


@on("created")
def begin(role):
    take_followers(role, 0)


@request("isTaskFinished")
def tell_finished(role):
    role.send(0x2712, "u32[u32]", role.state(Journal).finished)


@on("entered_world")
def tell_tasks(role):
    tell_finished(role)
    tell_taken(role)


@request("getTaskList")
def tell_taken(role):
    role.send(0x271B, "u16[raw]", [record(role, kind) for kind in role.state(Journal).taken])


@on("killed")
@on("gathered")
def count_work(role, unit):
    taken = role.state(Journal).taken
    for kind in [kind for kind in taken if kind.target is getattr(unit, "species", getattr(unit, "template", None))]:
        if role.level >= kind.level and taken[kind] < kind.count:
            taken[kind] += 1
            role.send(0x271C, "u16=1 u8 raw", CHANGED, record(role, kind))


@on("talked")
def hand_in(role, listener):
    for kind, done in list(role.state(Journal).taken.items()):
        if kind.receiver is listener.template and done == kind.count:
            finish(role, kind)


@request("requestNPCMissionList", fallback=True)
def talk(role, unit_id):
    if isinstance(unit := role.map.units.get(unit_id), Npc):
        role.world.tell("talked", role, unit)


@command("task")
def finish_first(role):
    """: finishes the first task"""
    if not role.state(Journal).taken:
        raise Refusal("You have no task.")
    finish(role, next(iter(role.state(Journal).taken)))
