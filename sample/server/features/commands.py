"""Chat lines that begin with "!", and the commands that belong to no feature."""
import textwrap

from features.chat import WORLD, say
from model import AREAS, CATALOGUE, Refusal, command, request
from model.registry import COMMANDS
from model.role import CURRENCY_NAMES, TOP_LEVEL


@request("sendChatMessage")
def chat(role, channel, text, attachments, flag):
    if not text.startswith("!"):
        return role.world.tell("said", role, channel, text, attachments, flag)
    try:
        role.world.obey(role, text)
    except Refusal as refusal:
        role.warn(refusal.text)


def number(word, most=10**8):
    if not word.isdecimal() or int(word) > most:
        raise Refusal(f'"{word}" is no number up to {most}.')
    return int(word)


def named(table, word):
    """The entry with this id, else the first with the word in its name."""
    for key, entry in table.items():
        if word == str(key) or word.lower() in getattr(entry, "name", entry).lower():
            return key
    raise Refusal(f'Nothing is called "{word}".')


@command("help")
def list_commands(role, word=""):
    """[WORD]: lists the commands, or tells about those with the word"""
    if word:
        lines = [f"!{name} {function.__doc__}" for name, function in sorted(COMMANDS.items()) if word in name]
    else:
        lines = [*textwrap.wrap(" ".join(f"!{name}" for name in sorted(COMMANDS)), 200), "!help WORD tells more."]
    for line in lines:
        say([role], WORLD, None, line)  # the channel that the chat opens with


@command("give")
def give(role, thing, count="1"):
    """THING [COUNT]: puts it into the bag"""
    role.give(CATALOGUE[named(CATALOGUE, thing)], number(count))


@command("earn")
def earn(role, currency, amount):
    """CURRENCY AMOUNT: silver, diamonds, crystals, coupons or points"""
    role.earn(named(CURRENCY_NAMES, currency), number(amount))


@command("exp")
def experience(role, amount):
    """AMOUNT: gives experience"""
    role.gain_experience(number(amount))


@command("level")
def level(role, wanted):
    """LEVEL: sets the level"""
    wanted, role.exp = number(wanted, TOP_LEVEL), 0
    role.set_level(max(wanted, 1))


@command("go")
def go(role, place, x=None, y="0"):
    """MAP [X Y]: takes you there"""
    role.move_to(AREAS[named(AREAS, place)], x and (number(x, 255), number(y, 255)))


@command("day")
def next_day(role):
    """: the next day begins"""
    role.world.day += 1
    role.world.tell("new_day", role.world)
