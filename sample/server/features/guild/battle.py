"""The battle over three cities. A guild fights for the second, and wins by the clock."""
from features.guild.halls import guild_of, guilds, membership
from model import Refusal, area, command, on, request

BATTLEFIELD = area(3201, "Gate of Jade City", "field", kind=12, sub_kind=101, pk_allowed=1)
REMINDER, OWN_CITY = 4, 2
ROUNDS, SECONDS_A_ROUND, SECONDS_TO_START = 5, 3, 5
RULES = "Three guilds fight over each city.\nThe one with the most points at the end holds it."
REWARDS = "The members of the winning guild get 200 merit."


class Season:
    def __init__(self):
        self.open = False


@command("guildbattle", "Guild")
def call_to_battle(role):
    """: the guild battle begins"""
    role.world.state(Season).open = True
    role.send(0x4F37, "u8 str", REMINDER, "The guild battle has begun. Join it?")


def rivals(role, city):
    """The defender and six attackers."""
    names = [guild.name for guild in guilds(role.world) if guild is not guild_of(role)][7 * (city - 1):7 * city]
    if city == OWN_CITY and guild_of(role):
        names[1] = guild_of(role).name
    return names


@request("reqLegionBattleInfo")
def list_cities(role):
    running, own, cities = role.world.state(Season).open, guild_of(role), []
    for city in (1, 2, 3):
        defender, *attackers = rivals(role, city)
        marked = [value for place, name in enumerate(attackers) for value in (name, place % 3 == 0)]
        cities.append((city, city, defender, *marked, "The battle is on" if running else "At peace"))
    role.send(0x387E, f"str str u8 u8 u16[u32 u32 str {'str u8 ' * 6} str]", RULES, REWARDS, running,
              OWN_CITY if own else 0, cities)


@request("reqLegionBattle")
def enter(role):
    membership(role)
    if not role.world.state(Season).open:
        raise Refusal("No battle is on.")
    role.send(0x3883)
    field = role.world.open(BATTLEFIELD)
    role.move_to(field)
    role.world.after(2, field.send, 0x3880)
    role.world.after(2, field.send, 0x387F, "str", "Take the gate!")
    role.world.after(2 + SECONDS_TO_START, fight, role, field, 1)


@on("entering")
def begin_at_home(role):
    """The battle has ended with his link."""
    if role.last_map and role.last_map.area is BATTLEFIELD:
        role.last_map = None


def fight(role, field, round_number):
    if role.map is not field or not guild_of(role):
        return
    defender, own, _, _, other, *_ = rivals(role, OWN_CITY)
    role.send(0x3881, "str u32 str u32 str u32", own, 120 * round_number, defender, 90 * round_number, other,
              40 * round_number)
    if round_number < ROUNDS:
        role.world.after(SECONDS_A_ROUND, fight, role, field, round_number + 1)
    else:
        membership(role)[1].merit += 200
        role.send(0x3884, "u8=1")
