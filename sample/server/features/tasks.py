"""Tasks: taken from an NPC or in the task panel, worked at, and handed in. The story is in story.py."""
import dataclasses

from features.npcs import tell_signs
from features.places import FIELD
from model import AREAS, MONEY, Npc, Refusal, command, on, pack, request
from model.registry import declare

MAIN, BRANCH, DAILY = 1, 2, 3
OFFERED, TAKEN = 0, 1
READY, RUNNING = 0, 1
ADDED, CHANGED, REMOVED = range(3)
SIGNS = {"offered": 1 << 28, "running": 7 << 28, "ready": 4 << 28}
DOWNLOAD = 200  # the function of a task whose work is a download
REACH = 10  # tiles
# Results of the refusals to take, to abandon and to hand in.
UNKNOWN, TOO_LOW, TOO_FAR = 1, 2, 7
NOT_HELD, BINDING = 1, 2
NOT_READY, NOT_TAKEN, NO_ROOM, BAD_CHOICE, WRONG_PLACE = range(1, 6)

RECORD = """
    u32:id u8:state u8:line u8:order u8:progress str:name u8:conditions[str u8] u8=0 u8=0 raw:place
    u32:function u32=0 u16:level u8=0 u32:giver u32:receiver u32:cost str:text u32=0 u16=0 u16=0"""
ITEM = "u64 u16 u8 str u16 u8 u8"

TASKS = {}


@dataclasses.dataclass(frozen=True, eq=False)
class Task:
    id: int
    name: str
    giver: object = None  # an NPC; none: it is taken in the task panel
    receiver: object = None  # the same for the hand-in
    target: object = None  # a species to kill, a source to gather, or a Deed
    count: int = 0
    area: object = FIELD  # where the work is
    spot: str = ""  # none: the player finds it himself
    function: int = 0  # the panel that its work is done in
    line: int = MAIN
    level: int = 1
    after: int = 0  # the task that comes before it
    given: bool = False  # it needn't be taken
    experience: int = 30
    money: int = 50
    items: tuple = ()  # (template, count)
    choice: tuple = ()  # the same; he gets one of them, and no weapon of another kind than his own
    cost: int = 0  # diamonds, to finish it at once
    words: tuple = ("", "", "")  # while it is offered, running and ready


@dataclasses.dataclass(frozen=True, eq=False)
class Deed:
    """Work that is neither fight nor gathering: its feature calls count_work."""
    name: str
    id: int = 0


FETCHING = Deed("Fetch the maps")


def task(number, *values, **fields):
    return declare(TASKS, number, Task(number, *values, **fields))


class Journal:
    def __init__(self):
        self.listed = {}  # {Task: how much of its work is done; None until it is taken}
        self.finished = []  # ids


def listed(role, number):
    return next((kind for kind in role.state(Journal).listed if kind.id == number), None)


def stage(role, kind):
    done = role.state(Journal).listed[kind]
    return "offered" if done is None else "running" if done < kind.count else "ready"


# ---- What the game is told ----


def invitation(kind):
    return f"Talk to {kind.giver.name}" if kind.giver else "Tap to read"


def goal(role, kind):
    if stage(role, kind) == "offered":
        return invitation(kind)
    if stage(role, kind) == "ready":
        return f"Talk to {kind.receiver.name}" if kind.receiver else "Tap for the reward"
    return kind.target.name + (f" {role.state(Journal).listed[kind]}/{kind.count}" if kind.count > 1 else "")


def beside(unit):
    """Where one stands to talk to it."""
    x, y = unit.tile
    return next((tile for tile in ((x + 2, y), (x - 2, y)) if unit.map.ground.is_clear(unit.tile, tile)), unit.tile)


def place(role, kind):
    person = {"offered": kind.giver, "ready": kind.receiver}.get(stage(role, kind))
    if person:
        area, tile, target = AREAS[person.area], beside(role.world.map(AREAS[person.area]).all(person)[0]), person
    elif stage(role, kind) == "running" and kind.spot:
        area, tile, target = kind.area, kind.area.ground.spots[kind.spot], kind.target
    else:
        return pack("u8=0")
    return pack("u8=1 u32 u8=0 str u8=1 u8 u8 u32", area.id, area.name, *tile, target.id)


def record(role, kind):
    now, work = stage(role, kind), goal(role, kind)
    return pack(RECORD, id=kind.id, state=OFFERED if now == "offered" else TAKEN, line=kind.line, order=kind.level,
                progress=READY if now == "ready" else RUNNING, name=kind.name, conditions=[(work, 0)],
                place=place(role, kind), function=kind.function if now != "ready" else 0, level=kind.level,
                giver=kind.giver.id if kind.giver else 0, receiver=kind.receiver.id if kind.receiver else 0,
                cost=kind.cost, text=invitation(kind))


def tell_changes(role, *changes):
    """Each is (ADDED, CHANGED or REMOVED, task)."""
    role.send(0x271C, "u16[u8 raw]",
              [(how, pack("u32 u8=0", kind.id) if how == REMOVED else record(role, kind)) for how, kind in changes])
    tell_signs(role, [person for _, kind in changes for person in (kind.giver, kind.receiver)])


def item_rows(items):
    return [(thing.id, thing.icon, 0, thing.name, count, thing.quality, 0) for thing, count in items]


def choice_for(role, kind):
    return [(thing, count) for thing, count in kind.choice if thing.weapon_type in (0, role.weapon_type)]


def tell_detail(role, number, reply):
    if not (kind := listed(role, number)):
        raise Refusal("This task doesn't exist any more.")
    now = stage(role, kind)
    words = kind.words[("offered", "running", "ready").index(now)]
    rewards = pack(f"u32 u32 u32=0 u32=0 u32=0 u32=0 u32=0 u8[{ITEM}] u8 u8[{ITEM}]", kind.experience, kind.money,
                   item_rows(kind.items), bool(kind.choice), item_rows(choice_for(role, kind)))
    rounds = dict.fromkeys(("done", "most", "last", "experience", "money", "round"), 0) | {"items": []}
    role.world.tell("task_described", role, kind, rounds)
    rings = pack(f"u16:done u16:most u16:last u32:experience u32:money u32=0 u32=0 u32:items[{ITEM}] u16:round", **rounds)
    if reply == 0x2709:
        role.send(reply, "u32 str u16=0 str str u8=0 u8=0 raw raw", kind.id, kind.name, words,
                  goal(role, kind) if kind.giver or not kind.target else kind.target.name, rewards, rings)
    else:
        role.send(reply, "u32 str u8 str u8=0 u8=0 str raw u8=0 u8 raw", kind.id, kind.name,
                  READY if now == "ready" else RUNNING, goal(role, kind), words, rewards, kind.line != MAIN, rings)


@request("0x2708 offeredTaskDetail u32:task")
def tell_offer(role, number):
    tell_detail(role, number, 0x2709)


@request("0x270F takenTaskDetail u32:task")
def tell_progress(role, number):
    tell_detail(role, number, 0x2710)


@request("isTaskFinished")
def tell_finished(role):
    role.send(0x2712, "u32[u32]", role.state(Journal).finished)


@request("getTaskList")
def tell_listed(role):
    role.send(0x271B, "u16[raw]", [record(role, kind) for kind in role.state(Journal).listed])


def tasks_at(role, person):
    return [kind for kind in role.state(Journal).listed if role.level >= kind.level
            and person is (kind.giver if stage(role, kind) == "offered" else kind.receiver)]


@on("npc_use")
def add_sign(role, person, words):
    stages = {stage(role, kind) for kind in tasks_at(role, person)}
    words.update([SIGNS[now] for now in ("ready", "offered", "running") if now in stages][:1])


@on("levelled")
def renew_signs(role):
    tell_signs(role, [kind.giver for kind in role.state(Journal).listed])


@request("requestNPCMissionList")
def tell_tasks_of_npc(role, unit_id):
    if not isinstance(unit := role.map.units.get(unit_id), Npc):
        raise Refusal("Nobody is there.")
    role.send(0x2701, "u16[u32 u8=0 str u16=0 u16=0]", [(kind.id, kind.name) for kind in tasks_at(role, unit.template)])


# ---- A task's life ----


def offer(role, *kinds):
    """Puts them on the list; the changes are still to be told."""
    role.state(Journal).listed.update({kind: 0 if kind.given else None for kind in kinds})
    return [(ADDED, kind) for kind in kinds]


def offer_followers(role, number):
    return offer(role, *(kind for kind in TASKS.values() if kind.after == number))


@on("created")
def begin(role):
    offer_followers(role, 0)


def is_near(role, person):
    return not person or any(role.tiles_to(unit) <= REACH for unit in role.map.all(person))


@request("0x2702 takeTask u32:task *")
def take(role, number):
    kind = listed(role, number)
    result = (UNKNOWN if not kind or stage(role, kind) != "offered" else TOO_LOW if role.level < kind.level
              else 0 if is_near(role, kind.giver) else TOO_FAR)
    role.send(0x2703, "u32", number, result=result)
    if not result:
        role.state(Journal).listed[kind] = 0
        tell_changes(role, (CHANGED, kind))
        role.world.tell("task_taken", role, kind)


@request("0x2704 abandonTask u32:task *")
def abandon(role, number):
    kind = listed(role, number)
    result = NOT_HELD if not kind or stage(role, kind) == "offered" else BINDING if kind.line == MAIN else 0
    role.send(0x2705, result=result)
    if not result:
        role.state(Journal).listed[kind] = None
        tell_changes(role, (CHANGED, kind))


def count_work(role, target):
    journal = role.state(Journal).listed
    for kind in [kind for kind in journal if kind.target is target and stage(role, kind) == "running"]:
        journal[kind] += 1
        tell_changes(role, (CHANGED, kind))


@on("killed")
@on("helped")
@on("gathered")
def count_unit(role, unit):
    count_work(role, getattr(unit, "species", None) or getattr(unit, "template", unit))


@request("reqCompletedDownload", fallback=True)
def count_download(role):
    role.world.tell("downloaded", role)
    count_work(role, FETCHING)


def finish(role, kind, chosen=()):
    journal = role.state(Journal)
    del journal.listed[kind]
    if kind.line != DAILY:
        journal.finished.append(kind.id)
    tell_changes(role, (REMOVED, kind), *offer_followers(role, kind.id))
    for thing, count in (*kind.items, *chosen):
        role.give(thing, count)
    role.earn(MONEY, kind.money)
    role.gain_experience(kind.experience)
    role.world.tell("task_finished", role, kind)


@request("0x2706 handInTask u32:task u64=0 u8[u64] *")
def hand_in(role, number, wanted):
    kind = listed(role, number)
    chosen = [(thing, count) for thing, count in choice_for(role, kind) if thing.id in wanted] if kind else []
    result = (NOT_TAKEN if not kind else NOT_READY if stage(role, kind) != "ready"
              else WRONG_PLACE if not is_near(role, kind.receiver)
              else BAD_CHOICE if not len(chosen) == len(wanted) == bool(kind.choice)
              else 0 if role.has_room((*kind.items, *chosen)) else NO_ROOM)
    role.send(0x2707, "u32", number, result=result)
    if not result:
        finish(role, kind, chosen)


@command("task", "Story")
def finish_first(role):
    """: finishes the first task of the story"""
    if not (kind := next((kind for kind in role.state(Journal).listed if kind.line == MAIN), None)):
        raise Refusal("You have no task.")
    role.send(0x2707, "u32", kind.id)
    finish(role, kind, choice_for(role, kind)[:1])
