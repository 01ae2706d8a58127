"""Sitting by the crystal in town: a stone buys some cycles, and each pays experience."""
from features.places import TOWN
from model import SUNDRY, Refusal, command, on, request, template
from wire import pack

PLACE = TOWN.ground.spots["meditation"]
RADIUS, CYCLES, CYCLE_SECONDS, SITTINGS_A_DAY = 160, 4, 3, 5
STONE_KIND = 19
TEXT = 'Meditate with it by the crystal in town. Tap "Events", then "Activities".'
STONES = {}  # by template: the levels that it fits, and the experience of a cycle


def stone(number, name, quality, lowest, highest, experience):
    block = pack("u8=0 u32 u16 u16 u16 u16=0", experience, CYCLES, lowest, highest)
    kind = template(number, name, type=SUNDRY, sub_type=STONE_KIND, icon=number, quality=quality,
                    text=TEXT, traits={"usable": True, "block": block})
    STONES[kind] = lowest, highest, experience
    return kind


STONE = stone(3501, "Calm Stone", 2, 1, 99, 120)
PEARL = stone(3502, "Still Pearl", 4, 40, 99, 600)


class Sitting:
    def __init__(self):
        self.used, self.asks = 0, 1
        self.cycles_left, self.experience = 0, 0
        self.timer = None


@command("stones", "Things")
def give_stones(role):
    """: three stones to meditate with"""
    role.give(STONE, 3)


@on("map_made")
def add_crystal(where):
    if where.area is TOWN:
        where.fields |= {"has_sit_area": 1, "sit_area": pack("u32 u32 u32 u32=0", *PLACE, RADIUS)}


@on("entered_world")
def tell_stones(role):
    sitting = role.state(Sitting)
    role.send(0x4600, "u8=0 u8 u16=0 u32 u16=0 u8 u32[u32 u32 u8 u8=0 str str u16 u16=0 u16 u16=0 u32 u16=0] u8",
              SITTINGS_A_DAY, sitting.cycles_left, sitting.used,
              [(kind.id, kind.icon, kind.quality, kind.name, kind.text, *values) for kind, values in STONES.items()],
              sitting.asks)


@on("new_day")
def forget_sittings(world):
    for role in world.roles.values():
        role.state(Sitting).used = 0
        tell_stones(role)


@request("enterHaveSit")
def tell_place(role):
    role.send(0x460D, "u16=0 u16 u16 str= u16 u16 u16", role.state(Sitting).used, SITTINGS_A_DAY, TOWN.id, *PLACE)


@request("isTeamFull")
def ask_first(role):
    role.send(0x4609, "u8", role.state(Sitting).asks)


@request("setIsTip")
def set_asking(role, asks):
    role.state(Sitting).asks = asks


def tell_cycle(role, gained):
    sitting = role.state(Sitting)
    role.data["sit_times"] = sitting.cycles_left
    role.send(0x4602, "u8 u8 u32=0 u32=0 u16 u8", gained, int(sitting.cycles_left > 0), sitting.cycles_left, sitting.used)


@request("reqHaveSit")
def sit_down(role, item_id):
    sitting = role.state(Sitting)
    if sitting.timer:
        raise Refusal("You are meditating.")
    if role.map.area is not TOWN:
        raise Refusal("There is no crystal here.")
    if item_id:
        use_up_stone(role, role.item(item_id))
    elif not sitting.cycles_left:
        raise Refusal("You need a stone.")
    sitting.timer = role.world.every(CYCLE_SECONDS, pay_cycle, role)
    tell_cycle(role, 0)


def use_up_stone(role, item):
    sitting = role.state(Sitting)
    lowest, highest, experience = STONES.get(item.template, (0, 0, 0))
    if not lowest <= role.level <= highest:
        raise Refusal("You can't meditate with that.")
    if sitting.used >= SITTINGS_A_DAY:
        raise Refusal("You have meditated enough for today.")
    role.take(item)
    sitting.used, sitting.cycles_left, sitting.experience = sitting.used + 1, sitting.cycles_left + CYCLES, experience


def pay_cycle(role):
    sitting = role.state(Sitting)
    sitting.cycles_left -= 1
    role.gain_experience(sitting.experience)
    if not sitting.cycles_left:
        stop(role)
    tell_cycle(role, 1)


@on("left_world")
def stop(role):
    sitting = role.state(Sitting)
    if sitting.timer:
        sitting.timer.cancel()
    sitting.timer = None


@on("died")
@on("entering_map")
def break_off(role, _):
    stop(role)


@request("cancelHaveSit")
def stand_up(role):
    stop(role)
    role.send(0x4604)
