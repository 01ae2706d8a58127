"""A chain of tasks: to talk, to kill and to gather. Each ends when its work is done, and the next one begins."""
import dataclasses

from features.gathering import HERB_PATCH
from features.places import BOAR, ELDER, FIELD, GARDENER, SLIME, TOWN
from model import MONEY, Npc, Refusal, command, on, pack, request
from model.registry import declare

MAIN, BRANCH = 1, 2
TAKEN, IN_PROGRESS = 1, 1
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
    work: str  # what the player reads
    target: object  # an NPC's template, a species or a source
    area: object
    spot: str = ""  # none: where the NPC stands
    count: int = 1
    line: int = MAIN
    level: int = 1
    after: int = 0  # the task that comes before it
    experience: int = 30
    money: int = 50


def task(number, *values, **fields):
    return declare(TASKS, number, Task(number, *values, **fields))


GREETING = task(2101, "A new face", "Greet Elder Shen", ELDER, TOWN)
SLIMES = task(2102, "Green pests", "Slimes", SLIME, FIELD, "slimes", count=2, after=GREETING.id)
HERBS = task(2103, "Moon herbs", "Herbs", HERB_PATCH, FIELD, "herbs", count=2, after=SLIMES.id)
DELIVERY = task(2104, "Old Bo's tea", "Visit Old Bo", GARDENER, FIELD, after=HERBS.id)
BOARS = task(2105, "Boar hunt", "Wild boars", BOAR, FIELD, "boars", count=3, line=BRANCH, level=4, after=GREETING.id)


class Journal:
    def __init__(self):
        self.taken = {}  # {Task: how much of its work is done}
        self.finished = []  # ids


def record(role, kind):
    done = role.state(Journal).taken[kind]
    x, y = kind.area.ground.spots[kind.spot] if kind.spot else role.world.map(kind.area).all(kind.target)[0].tile
    work = f"{kind.work} {done}/{kind.count}" if kind.count > 1 else kind.work
    return pack(RECORD, id=kind.id, state=TAKEN, line=kind.line, progress=IN_PROGRESS, name=kind.name,
                conditions=[(work, 0)], area=kind.area.id, area_name=kind.area.name, x=x, y=y, target=kind.target.id,
                level=kind.level)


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


@on("talked")
@on("killed")
@on("gathered")
def count_work(role, unit):
    taken = role.state(Journal).taken
    for kind in [kind for kind in taken if kind.target is getattr(unit, "species", getattr(unit, "template", None))]:
        if role.level < kind.level:
            continue
        taken[kind] += 1
        if taken[kind] < kind.count:
            role.send(0x271C, "u16=1 u8 raw", CHANGED, record(role, kind))
        else:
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
