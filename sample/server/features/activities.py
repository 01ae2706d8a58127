"""The list of activities, their schedule, the announcements, and the way into the hot spring."""
from features.functions import TOOL_BAR
from features.places import TOWN
from model import Gate, Refusal, area, command, on, point, request

LIST_POINT = 310
# By id: name, type, picture, red point.
ACTIVITIES = {
    1: ("The big world", 310, "war", 313), 2: ("Towers", 311, "tower", 311), 3: ("Trials", 319, "trial", 314),
    4: ("Meditation", 317, "calm", 312), 5: ("Great hunt", 316, "hunt", 316), 6: ("Secret realm", 321, "realm", 317),
}
HOURS = ["10:00 - 12:00", "14:00 - 16:00", "19:00 - 20:00", "21:00 - 22:00"]
WEEK = [["calm", "tower", "war"], ["calm", "", "trial"], ["calm", "tower", "hunt", "war"], ["calm", "realm"], [],
        ["calm", "tower", "trial", "war"], ["calm", "hunt", "realm"]]

CHANGES = "<br/>".join(f"{number}. {line}" for number, line in enumerate([
    "The boars of the meadow have grown braver.", "Peaches restore a little more life.", "Stalls may stand until dusk.",
    "The ferryman has found his oar.", "Letters keep for thirty days.", "Guilds may hold a feast each week.",
    "The tower has ten more floors.", "Slimes no longer hide in walls.", "Wings fold when you sit down.",
    "Old Bo has planted new herbs.", "The east gate opens earlier.", "Caskets rattle less.", "Bandits share their fire.",
    "The crystal in town shines at night.", "Smith Gao has a new anvil.", "The hot spring is hot again."], 1))
# Title, content, the function of its button, the colour of the title.
NOTICES = [
    ("Welcome to Lotus Town", '<a>The gates are open. Type the code LOTUS for a gift.<br/><f color="ff6fcdf0" '
     'link="http://127.0.0.1:18701/guide.html">Read the guide for newcomers</f></a>', 0, "fff1d955"),
    ("Forge week", "<a>Smith Gao is at his forge all week. Bring him ore and coins.</a>", 13, "ffa3f08b"),
    ("What has changed", f"<a>{CHANGES}</a>", 0, "ff6fcdf0"),
]

HOT_SPRING = area(836, "Hot Spring", "spring")
SPRING_GATE = Gate((42, 52), dungeon=52, id=52, name_picture=52)


class Calendar:
    def __init__(self):
        self.closed = {5}
        self.opened = set()  # by command: news for everybody


@request("requestHuodongInfo")
def list_activities(role):
    closed = role.world.state(Calendar).closed
    role.send(0x4F31, "u8[u8 u8 u8=0 u8=0 u8=0 str u32 str str]", [
        (number, int(number not in closed), name, kind, picture, f"{picture}_word")
        for number, (name, kind, picture, _) in ACTIVITIES.items()])


@request("requestUpdateHuodongFlag")
def look_at_activity(role, number):
    """The game expects no answer."""


@command("activity", "News")
def switch_activity(role, number):
    """NUMBER: closes activity 1 to 6, or opens it with a red point"""
    if int(number) not in ACTIVITIES:
        raise Refusal("There is no such activity.")
    calendar = role.world.state(Calendar)
    calendar.closed ^= {int(number)}
    calendar.opened = (calendar.opened | {int(number)}) - calendar.closed


for number, (*_, red_point) in ACTIVITIES.items():
    point(red_point, LIST_POINT, TOOL_BAR)(lambda role, number=number: number in role.world.state(Calendar).opened)


@request("getActivitySchedule")
def tell_schedule(role):
    role.send(0x4F3B, "u8[str] u8[u8 u8[str]]", HOURS, list(enumerate(WEEK)))


@request("getAnnouncement")
def tell_notices(role, *_):
    role.send(0x3529, "u16[u32 str str u32 u32 u8 u16 str]", [
        (number, title, content, 2 * number - 1, 2 * number, int(bool(function)), function, colour)
        for number, (title, content, function, colour) in enumerate(NOTICES, 1)])


@command("news", "News")
def show_board(role):
    """: the board of announcements opens"""
    role.send(0x3527, "u8=1")


@on("map_made")
def add_spring_gate(where):
    if where.area is TOWN:
        where.gates.append(SPRING_GATE)


@on("hot_spring")
def bathe(role):
    role.move_to(HOT_SPRING)


@request("enterUnderCity", fallback=True)
def enter_spring(role, dungeon, *_):
    if dungeon != SPRING_GATE.dungeon:
        raise Refusal("This gate is shut.")
    bathe(role)
