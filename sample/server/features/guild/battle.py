"""The battle over three cities. A guild fights for the second, and wins by the clock."""
from features.guild.halls import guild_of, guilds, membership
from features.places import TOWN
from model import Refusal, area, command, on, request

BATTLEFIELD = area(3201, "Gate of Jade City", "field", kind=12, sub_kind=101, pk_allowed=1)
REMINDER, OWN_CITY = 4, 2
ROUNDS, SECONDS_A_ROUND, SECONDS_TO_START = 5, 3, 5
RULES = "Three guilds fight over each city.\nThe one with the most points at the end holds it."
REWARDS = "The members of the winning guild get 200 merit."


class Season:
    def __init__(self):
        self.open = False


class Fighter:
    def __init__(self):
        self.timer = None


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
    guild, _ = membership(role)
    if not role.world.state(Season).open:
        raise Refusal("No battle is on.")
    role.send(0x3883)
    fields = [mate.map for mate in guild.roles if mate.map and mate.map.area is BATTLEFIELD]
    field = fields[0] if fields else role.world.open(BATTLEFIELD)
    role.move_to(field)
    go_on(role, 2, call_to_arms, field)


@on("entering")
def begin_at_home(role):
    """The battle has ended with his link."""
    if role.last_map and role.last_map.area is BATTLEFIELD:
        role.last_map = None


def go_on(role, seconds, step, *arguments):
    """Who left his mates' field and is back has only this before him."""
    fighter = role.state(Fighter)
    if fighter.timer:
        fighter.timer.cancel()
    fighter.timer = role.world.after(seconds, step, role, *arguments)


def call_to_arms(role, field):
    if role.map is field:
        role.send(0x3880)
        role.send(0x387F, "str", "Take the gate!")
        go_on(role, SECONDS_TO_START, fight, field, 1)


def fight(role, field, round_number):
    if role.map is not field:
        return
    if not guild_of(role):
        return role.move_to(TOWN)
    defender, own, _, _, other, *_ = rivals(role, OWN_CITY)
    role.send(0x3881, "str u32 str u32 str u32", own, 120 * round_number, defender, 90 * round_number, other,
              40 * round_number)
    if round_number < ROUNDS:
        go_on(role, SECONDS_A_ROUND, fight, field, round_number + 1)
    else:
        membership(role)[1].merit += 200
        role.send(0x3884, "u8=1")
        role.world.state(Season).open = False
