"""The client knows what the server knows: it shows the same after a way to another map and back, a broken link and a new start.

  lasting   what the journey has changed
  again     the same, when all that it asked for was asked for once more with no panel open: whoever heard the answers then, the
            client must know them
  denying   the same, when the server has refused every change during the journey
"""
import contextlib
import inspect
import random
import re

import journey
from features.activities import HOT_SPRING
from features.escort import tell_escort
from features.places import TOWN
from features.prologue import MIST
from findings import Findings
from freedom import reach_main_screen
from journey import arrive, restart, role, scene, server, step
from model import Refusal
from monkey import TICK, Monkey, go_on, pass_time
from recall import differences, recall_all, recall_hud, tell_changes
from replay import play_through, replay_of

REFUSED = 99  # a result to which no reply gives a meaning of its own
# Pings, the login, the clock, a private message's body, steps and maps, and the rules to fight by, which the answer doesn't
# name; all else is asked again.
NOT_AGAIN = {*range(0x1F00), *range(0x2000, 0x2030), 0x2D02, 0x2A0C, 0x3417, 0x5200, *range(0x9000, 0x9200)}
MOST_DEEDS = 60
PAUSE = 3  # seconds
# In a journey: what it tells the game past the server's own records, or only these.
BY_HAND = re.compile(r"\.send\b|announce\(|purse\[\w+\] =")
# Names of requests that only ask, and of the way to the next map; the others are to change something.
ASKING = re.compile("^(changeMap|get|is|load|list|search|market|quick|notif|notice|user|ping|check|world)|Detail|Info|Open|Show|"
                    "Data$|List$|Desc|Mat$|Cache|UI$|Clock|Near|reqGet|Own$|send", re.IGNORECASE)


# ---- Moving about ----


def stand_still():
    """A run goes on from map to map, and pauses in each."""
    seconds = 0
    for _ in range(60):
        go_on()
        seconds = seconds + 1 if scene() == "game" and not step("world")["hero_runs"] else 0
        if seconds > PAUSE:
            break
        pass_time(1)


def reach_quiet():
    """The main screen, with the hero at rest."""
    pass_time(2)
    reach_main_screen(Monkey(random.Random(1)))
    stand_still()
    with server().lock:
        tell_escort(role())  # who comes near the carter hears of it, and then it stands in the tracker
    pass_time(4)  # what was won flies to its place


def is_in_prologue():
    """Where there is no main screen yet."""
    return scene() == "game" and bool(role().map) and role().map.area is MIST


def go_home():
    """Where nobody fights."""
    if role().link and scene() == "game" and not (role().map and role().map.area is TOWN):
        with server().lock:
            role().move_to(TOWN)
        pass_time(1)
    reach_quiet()


def go_away_and_back():
    """Returns whether he could: a dungeon ends with its last player."""
    here, tile = role().map, role().tile
    if here is not server().world.map(here.area):
        return False
    for where, at in (HOT_SPRING, None), (here, tile):
        with server().lock:
            role().move_to(where, at)
        arrive()
        pass_time(4)
    stand_still()
    return role().map is here


def break_link():
    """The client comes back by itself."""
    server().drop()
    pass_time(2)
    reach_quiet()


# ---- What the server is asked ----


def note_deeds():
    """The list of what the player asks for from now on, and of what befalls him by commands, as functions."""
    deeds, obey = [], server().command

    def hear(entry):
        if entry["event"] == "request" and entry["code"] not in NOT_AGAIN:
            body = list(bytes.fromhex(entry["body"]))
            deeds.append(lambda: step("send_bytes", code=entry["code"], body=body))

    def command(who, line):
        if not line.startswith(("!go ", "!die")):
            deeds.append(lambda: obey(role(), line))
        obey(who, line)

    server().log, server().command = hear, command
    return deeds


def repeat(deeds):
    for deed in deeds[-MOST_DEEDS:]:
        step("close_panels")
        if scene() == "game" and role().link:
            with contextlib.suppress(Refusal):
                deed()
            pass_time(2 * TICK)
            go_on()
    step("close_panels")


@contextlib.contextmanager
def refusing_changes():
    handle = server().handle

    def refuse(*_):
        raise Refusal("Not at all.", REFUSED)

    def handle_or_refuse(name, link, request, values, instead=None):
        asks = ASKING.search(name) or not link.role
        handle(name, link, request, values, instead if asks else refuse)

    server().handle = handle_or_refuse
    yield
    server().handle = handle


# ---- The check ----


def recall_at_rest():
    """What he has gained may send him on to his next task meanwhile."""
    for _ in range(3):
        place = role().map, role().tile
        known = recall_all()
        if (role().map, role().tile) == place:
            break
        stand_still()
    return known


def forgotten(found):
    """Compares before and after each event, but what differs without one."""
    first = recall_all()  # what it opens may count as seen from then on
    last = recall_at_rest()
    noise = differences(first, last)
    hud = recall_hud()
    if go_away_and_back():
        tell_changes(found, "another map and back", hud, recall_hud(), noise)
    break_link()
    tell_changes(found, "a broken link", last, last := recall_all(), noise)
    restart()
    reach_quiet()
    tell_changes(found, "a new start", last, recall_all(), noise)


def remembered(again=False, denying=False):
    def replay(_, function):
        @replay_of(function)
        def play():
            journey.stage.run_wild(heeds_server=False, confined=False)
            function.begin()
            deeds = note_deeds()
            with refusing_changes() if denying else contextlib.nullcontext():
                play_through(function)
            deeds = deeds[:]
            if scene() == "login" or not role().map or is_in_prologue():
                return
            reach_quiet()
            if again:
                repeat(deeds)
            if again or denying:
                go_home()
            if BY_HAND.search(inspect.getsource(function)):
                break_link()
            found = Findings()
            forgotten(found)
            found.fail()

        return play

    return replay


CHECKS = {"lasting": remembered(), "again": remembered(again=True), "denying": remembered(denying=True)}
