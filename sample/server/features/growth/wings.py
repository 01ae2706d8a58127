"""Wings: feathers become experience and stars, and ten stars lead to the next stage."""
from features import daily_missions
from features.catalogue import HERB
from features.growth.supplies import FEATHER
from model import Refusal, bonus, command, request
from model.items import ATTRIBUTE_NAMES
from wire import pack

STAGES, STARS = 4, 10
FEATHERS_OF_A_STAR, FEATHER_EXP, MOST_AT_ONCE = 2, 50, 10
HERBS, FEATHERS, EXCHANGES = 2, 5, 3  # the rate, and the times a day
COMPLETED, CURRENT, LOCKED = 1, 2, 3
ATTRIBUTES = "u8[u32=0 str u32]"
WING_FUNCTION = 17
PREENING = daily_missions.mission(3001, "Feed your wings", 1, 10, WING_FUNCTION)


class Wings:
    def __init__(self):
        self.stage, self.fed = 1, 0  # beyond the last when all are done; feathers of this stage
        self.day, self.exchanged = None, 0

    @property
    def current(self):
        return self.stage if self.stage <= STAGES else 0

    @property
    def hunger(self):
        return STARS * FEATHERS_OF_A_STAR - self.fed


def gains_of(stage):
    return dict(list({"attack": 20 * stage, "max_hp": 150 * stage, "defence": 10 * stage, "crit": 50 * stage}.items())[:stage + 1])


@bonus
def gains(role):
    completed = role.state(Wings).stage - 1
    return gains_of(completed) if completed else {}


def at_once(role):
    count = min(role.bag.count(FEATHER), role.state(Wings).hunger, MOST_AT_ONCE)
    return count if count > 1 else 0


def exchanges_left(role):
    wings = role.state(Wings)
    if wings.day != role.world.day:
        wings.day, wings.exchanged = role.world.day, 0
    return EXCHANGES - wings.exchanged


def block(role, stage):
    wings = role.state(Wings)
    state = COMPLETED if stage < wings.stage else CURRENT if stage == wings.stage else LOCKED
    head = pack(f"u8 u32 u32=0 {ATTRIBUTES} u8", stage, state,
                [(ATTRIBUTE_NAMES[name], value) for name, value in gains_of(stage).items()], state == CURRENT)
    if state != CURRENT:
        return head
    stars, feathers = divmod(wings.fed, FEATHERS_OF_A_STAR)
    return head + pack("u8=0 u8 u32 u32 u8 u32 u32 u32 u32 u8 u8 str u32 u32 u32 str u32", stars, feathers * FEATHER_EXP,
                       FEATHERS_OF_A_STAR * FEATHER_EXP, stars == STARS, FEATHER.id, FEATHER.icon, role.bag.count(FEATHER),
                       min(wings.hunger, 1), at_once(role), exchanges_left(role), f" {HERB.name}s", HERB.icon,
                       role.bag.count(HERB), HERBS, f" {FEATHER.name}s", FEATHERS)


@command("wings", "Hero")
@request("getWingAdvanceData")
def tell(role):
    """: shows your wings"""
    if not role.state(Wings).current:
        daily_missions.advance(role, PREENING)  # they take no more feathers
    role.send(0x7D01, "u8 u8[raw]", role.state(Wings).current, [block(role, stage) for stage in range(1, STAGES + 1)])


@request("reqWingUpLevel")
def raise_wings(role, times):
    wings = role.state(Wings)
    if not (stage := wings.current):
        raise Refusal("Your wings are complete.")
    if wings.hunger:
        role.take(FEATHER, count := min(max(times, 1), wings.hunger))
        wings.fed += count
        daily_missions.advance(role, PREENING)
    else:
        wings.stage, wings.fed = stage + 1, 0
        role.refresh()
    role.send(0x7D03, "u32=0 u32=0 u8 u8[raw]", wings.current,
              [block(role, each) for each in range(stage, min(wings.stage, STAGES) + 1)])


@request("reqWingUpLevelMat")
def exchange(role):
    if not exchanges_left(role):
        raise Refusal("Come back tomorrow.")
    role.need_room([(FEATHER, FEATHERS)])
    role.take(HERB, HERBS)
    role.give(FEATHER, FEATHERS)
    role.state(Wings).exchanged += 1
    role.send(0x7D05, "u8 u32 u32 u8", exchanges_left(role), role.bag.count(HERB), role.bag.count(FEATHER), at_once(role))
