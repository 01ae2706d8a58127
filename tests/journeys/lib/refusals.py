"""A refused reply changes nothing but for the message that it brings. Refused copies of all replies that a journey has heard come
unasked: on its own screen, and then at the main screen."""
import itertools
import pathlib
import re

import journey
import wire
from findings import Findings
from journey import restart, role, scene, server
from memory import REFUSED, break_link, is_in_prologue, reach_quiet, stand_still
from model import registry
from monkey import TICK, pass_time
from recall import differences, note_screen, panels_of, recall_all, recall_hud, tell_changes
from replay import play_through, replay_of

TABLE = pathlib.Path(__file__).resolve().parents[3] / "Classes/net/result_means.cpp"
HEED_ZERO = {0x38C0, 0x4013, 0x480E}  # the text is shown in any case, but only 0 does more
TEXTS = "Not at all.", ""  # some refusals have none
OF_LOGIN = {0x1005, 0x1007, 0x1049, 0x2001, 0x2003, 0x2007, 0x2009, 0x200F, 0x202A, 0x104A, 0x1101}
# These end or show something themselves, as their panels are meant to.
OF_PANEL = {0x2521: "ItemDetail", 0x2710: "TaskUI", 0x4C0D: "KXCDKeyExchange", 0x7C03: "FightSpriteUI", 0x4048: "NpcMarket"}
_tried = set()  # in this run, at the main screen: the codes of the login come again with each journey


def listed_codes(name):
    """In one of the client's tables."""
    return {int(code, 16) for code in re.findall(r"0x\w+", re.search(rf"{name}\[\] = \{{(.*?)\}}", TABLE.read_text(), re.S)[1])}


def data_codes():
    return listed_codes("kData") - HEED_ZERO


def reply_codes():
    """Under which the server answers requests."""
    for code, layouts in server().table.layouts.items():
        for name in layouts:
            handler = registry.HANDLERS.get(name)
            yield handler and handler.reply or code + 1


def refuse(code, text):
    """Returns what to call it."""
    with server().lock:
        role().link.send_packet(code, wire.pack("str", text) if text else b"", REFUSED)
    pass_time(4 * TICK)
    return f"0x{code:04X} refused {'with' if text else 'without'} a text"


def refuse_each(found, codes):
    """On the screen as it is."""
    def screen():
        known = recall_hud()
        note_screen(known, "panel", of_hud=False)
        return known

    last = screen()
    pass_time(2)
    noise = differences(last, last := screen())
    for code, text in itertools.product(codes, TEXTS):
        here, event = role().map, refuse(code, text)
        before, last = last, screen()
        own = {place for place in {**before, **last} if place.startswith(f"panel/{OF_PANEL.get(code)}/")}
        if role().map is here:  # a dungeon ends by itself
            tell_changes(found, event, before, last, own.union(noise))


def find_culprits(found, panels, noise, refusals):
    """Of what these panels have lost: by halves, each after a new login."""
    break_link()
    before = recall_all(panels)
    events = [refuse(code, text) for code, text in refusals]
    reach_quiet()
    after = recall_all(panels)
    if len(events) == 1:
        tell_changes(found, events[0], before, after, noise)
    elif differences(before, after, noise):
        middle = len(refusals) // 2
        find_culprits(found, panels, noise, refusals[:middle])
        find_culprits(found, panels, noise, refusals[middle:])


def refuse_at_main_screen(found, codes):
    restart()
    reach_quiet()
    first = recall_all()
    before = recall_all()
    noise = differences(first, before)
    refuse_each(found, codes)
    reach_quiet()
    if panels := panels_of(differences(before, recall_all(), noise)):
        find_culprits(found, panels, noise, list(itertools.product(codes, TEXTS)))


def refused_journey(_, function):
    @replay_of(function)
    def play():
        heard = {}  # by code, how often; the latest comes last

        def listen(packet):
            heard[packet[0]] = heard.pop(packet[0], 0) + 1
            return [packet]

        journey.stage.run_wild(heeds_server=False, confined=False)
        server().meddle = listen
        function.begin()
        at_login = dict(heard)
        play_through(function)
        found, replies = Findings(), set(reply_codes()) - OF_LOGIN - data_codes()
        pass_time(2)
        stand_still()
        if is_in_prologue():
            return
        if scene() == "game" and role().link:
            refuse_each(found, [code for code in reversed(heard) if code in replies and heard[code] > at_login.get(code, 0)])
        if codes := [code for code in heard if code in replies - _tried]:
            _tried.update(codes)
            refuse_at_main_screen(found, codes)
        found.fail()

    return play
