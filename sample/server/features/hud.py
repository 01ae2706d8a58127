"""What the main screen shows by itself: unlocked functions, the tool bar, the gift of the next level, and notices."""
from features.catalogue import PEACH
from features.functions import LEVELS, function_list
from model import Refusal, command, every, on, pack, request
from model.registry import POINTS

AUTO_FIGHT, ACTIVITIES, WELFARE, QUICK_SLOTS = 14, 31, 40, 50
TOOL_BAR_LEVELS = {WELFARE: 1, QUICK_SLOTS: 3, ACTIVITIES: 7, AUTO_FIGHT: 10}
TOOL_BAR_ENTRIES = {}  # by function: the ids of the buttons in its panel. Features add theirs.

FUNCTIONS = {
    2: ("Guild", "Join a guild, or found one."),
    5: ("Magic cube", "Turn old things into new."),
    6: ("Auction house", "Trade with other players."),
    8: ("Mall", "Rare goods for diamonds."),
    10: ("Friends", "Keep in touch with others."),
    11: ("Crafting", "Make things of your finds."),
    12: ("War spirit", "A spirit fights at your side."),
    13: ("Forge", "Make your equipment stronger."),
    16: ("Team", "Hunt together with others."),
    19: ("Mail", "Letters and parcels reach you."),
    20: ("Feats", "Earn rewards and titles."),
    22: ("Stall", "Sell your goods in the street."),
    AUTO_FIGHT: ("Auto-fight", "Let your hero hunt by himself."),
    ACTIVITIES: ("Activities", "See what goes on today."),
    WELFARE: ("Welfare", "Gifts for every day."),
    QUICK_SLOTS: ("Quick slots", "Keep two functions at hand."),
}
NOTICE = "u8=1 str str str str= u32=0 u32 u16 u8 u16=0 u8=0 u16=0 u8=0"

GIFT_LEVELS = (2, 5, 10, 20, 40, 60, 70)
GIFT_COUNT = 3


# ---- Functions ----


def announce(role, code, number, layout, unlocked):
    """After a leap over many levels, only what the last one has brought flies."""
    name, words = FUNCTIONS.get(number, ("", ""))
    shown = bool(name) and (LEVELS | TOOL_BAR_LEVELS).get(number) == role.level
    role.send(code, f"{NOTICE} {layout}", "New feature", name, words, number, number, shown, unlocked)


@on("unlocked")
def announce_function(role, number):
    announce(role, 0x3525, number, "u16[u16 u16[u16 u8 str]]", function_list(role))


@on("created")
@on("levelled")
def fill_tool_bar(role):
    known = {entry[0] for entry in role.data.get("tool_bar", ())}
    due = [number for number, level in TOOL_BAR_LEVELS.items() if level <= role.level or number in known]
    role.data["tool_bar"] = [(number, 0, [(entry, 1) for entry in TOOL_BAR_ENTRIES.get(number, ())]) for number in due]
    for number in due:
        if number not in known:
            announce(role, 0x3526, number, "u16[u16 u16 u16[u16 u8]]", role.data["tool_bar"])


@on("created")
def learn_no_weapon(role):
    """Without weapon forms to unlock, the HUD offers none."""
    role.data.setdefault("weapon_states", [(1, 1), (2, 1), (3, 1)])


# ---- The gift of the next level ----


class LevelGifts:
    def __init__(self):
        self.taken_at = 0

    @property
    def next_level(self):
        return next((level for level in GIFT_LEVELS if level > self.taken_at), None)


def describe_gift(role):
    level = role.state(LevelGifts).next_level
    if not level:
        return {"award_kind": 0, "award_values": b"", "award_texts": b""}
    return {"award_kind": 1, "award_values": pack("u16 u32 u32", level, PEACH.icon, PEACH.id),
            "award_texts": pack("u8 str", PEACH.quality, PEACH.name)}


@on("created")
def pass_old_gifts(role):
    role.state(LevelGifts).taken_at = role.level - 1


@on("entering")
def promise_gift(role):
    role.data |= describe_gift(role)


@request("getUpgradeAward")
def take_gift(role):
    gifts = role.state(LevelGifts)
    if not gifts.next_level or gifts.next_level > role.level:
        raise Refusal("This gift is for a higher level.")
    role.need_room([(PEACH, GIFT_COUNT)])
    role.give(PEACH, GIFT_COUNT)
    gifts.taken_at = gifts.next_level
    role.send(0x5329, "u8 raw raw", *describe_gift(role).values())


@request("0x3418 menuOpened")
def menu_opened(role):
    """The game expects no answer."""


# ---- Red points ----


class LastTold:
    def __init__(self):
        self.over = {}  # by function: the link, and the bytes that had come over it by then


@every(1)
def tell_points(world):
    """Each that grows rings anew: the player may have looked at it since. What he can't open yet waits until he can."""
    for role in world.players:
        locked = LEVELS.keys() - role.functions
        for number, (count, above) in POINTS.items():
            known, waiting = role.told.get(number, 0), 0 if locked & {number, *above} else count(role)
            role.told[number] = waiting
            if waiting > (known or 0):
                tell_point(role, number, (number, *above), 1)
            elif known != 0 and not waiting:
                tell_point(role, number, (number,), 0)


def tell_point(role, number, functions, count):
    role.state(LastTold).over[number] = role.link, role.link.received
    for function in functions:
        role.send(0x34C7, "u32 u16 u8=0", function, count)


@on("left_world")
def doubt_points(role):
    """If no request has come since, the link may have been dead already: what waits then is told again over the next one."""
    for number, (link, received) in role.state(LastTold).over.items():
        if link.received == received:
            role.told[number] = None


# ---- Notices ----


@command("shout", "News")
def shout(role):
    """: a boss shouts"""
    role.send(0x9115, "str str str=", "Boar King", "Who dares to walk my meadow?")


@command("countdown", "News")
def countdown(role):
    """: a message counts ten seconds down"""
    role.send(0x4378, "u16=10 str", "The drums begin in {0%s}<br/>Lantern feast")
