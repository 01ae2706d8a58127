"""Chat lines that begin with "!", and the commands that belong to no feature."""
import collections
import html

from features.chat import Chatter, answer, say
from model import AREAS, CATALOGUE, Refusal, command, request
from model.registry import COMMANDS
from model.role import CURRENCY_NAMES, TOP_LEVEL

GROUPS = "News", "Guild", "People", "Fights", "Story", "Things", "Places", "Hero", "Help"  # the last ones are seen first
HEADING = "fff1d073"
MOST_LISTED = 30


@request("sendChatMessage")
def chat(role, channel, text, attachments, flag):
    if not text.startswith("!"):
        return role.world.tell("said", role, channel, text, attachments, flag)
    role.state(Chatter).orders_in = channel
    say([role], channel, role, text)  # nobody else need read it
    try:
        role.world.obey(role, text)
    except Refusal as refusal:
        answer(role, html.escape(refusal.text))


def number(word, most=10**8):
    if not word.isdecimal() or int(word) > most:
        raise Refusal(f'"{word}" is no number up to {most}.')
    return int(word)


def named(table, word):
    """The entry with this id, else the one of this name, else the first with the word in its name."""
    names = {key: getattr(entry, "name", entry).lower() for key, entry in table.items()}
    wanted = word.lower()
    for fits in (lambda key: wanted == str(key), lambda key: wanted == names[key], lambda key: wanted in names[key]):
        if found := next(filter(fits, table), None):
            return found
    some = ", ".join(sorted({getattr(entry, "name", entry) for entry in table.values()})[:MOST_LISTED])
    raise Refusal(f'Nothing is called "{word}". Try one of these: {some}.')


@command("help", "Help")
def list_commands(role, name=""):
    """[COMMAND]: lists the commands, or tells more about one"""
    if name := name.lower().removeprefix("!"):
        if name not in COMMANDS:
            raise Refusal(f'There is no command "{name}".')
        return answer(role, "<br/>".join(map(html.escape, [COMMANDS[name].usage, *COMMANDS[name].more])))
    groups = collections.defaultdict(list)
    for kind in COMMANDS.values():
        groups[kind.group].append(html.escape(kind.usage))
    for group, lines in sorted(groups.items(), key=lambda group: GROUPS.index(group[0])):
        answer(role, f'<f color="{HEADING}">{group}</f><br/>' + "<br/>".join(sorted(lines)))


@command("give", "Things")
def give(role, thing, count="1"):
    """THING [COUNT]: puts it into the bag
    Say its name, a part of it, or its number: "!give Red Potion 5", "!give peach"."""
    role.give(CATALOGUE[named(CATALOGUE, thing)], number(count))


@command("earn", "Hero")
def earn(role, currency, amount):
    """CURRENCY AMOUNT: coins, diamonds, crystals, coupons or points"""
    role.earn(named(CURRENCY_NAMES, currency), number(amount))


@command("exp", "Hero")
def experience(role, amount):
    """AMOUNT: gives experience"""
    role.gain_experience(number(amount))


@command("level", "Hero")
def level(role, wanted):
    """LEVEL: sets the level"""
    wanted, role.exp = number(wanted, TOP_LEVEL), 0
    role.set_level(max(wanted, 1))


@command("go", "Places")
def go(role, place, x=None, y="0"):
    """MAP [X Y]: takes you there
    Say the map's name or number: "!go Boar Meadow", "!go 102", "!go Boar Meadow 20 30"."""
    role.move_to(AREAS[named(AREAS, place)], x and (number(x, 255), number(y, 255)))
