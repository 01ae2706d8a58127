"""Panels whose layouts lack a share of their widgets: somebody else's layout has others than ours."""
import random
import xml.etree.ElementTree as xml

import journey
from monkey import Monkey, pass_time
from packages import take_layouts
from stage import Failure
from ways_steps import drawn, openers

SHARES = 0.05, 0.2, 0.5
# The login, what a map can't do without, and the box that asks whether to leave.
KEPT = "/denglu_ui/", "/pelk_denglu/", "/pelk_chuangjue/", "/pelk_mainui/", "/ui_tanchu_1."


def thin_out(layout, share, chance):
    """The same layout without so many of the widgets below its root."""
    root = xml.fromstring(layout)
    for children in root.iter("childs"):
        for child in list(children):
            if chance.random() < share:
                children.remove(child)
    return xml.tostring(root)


def take_thin_layouts(chance):
    share = chance.choice(SHARES)
    take_layouts(lambda file, layout:
                 layout if any(folder in file for folder in KEPT) else thin_out(layout, share, chance))


def close(monkey, kind):
    """By the back key, which also asks whether to leave, by its own button, or by a tap."""
    for act in (lambda: monkey.go_back(stays=1), monkey.close, monkey.tap_anywhere) * 3:
        act()
        pass_time(0.6)
        if not drawn(kind):
            return
    raise Failure("it can't be closed")


def missing_journey(seed):
    @journey.journey()
    def open_all_panels():
        monkey = Monkey(chance)
        ways, take = openers()
        faults = []
        for name, kind in ways.items():
            journey.stage.note(f"opening {name}")
            try:
                take(name)
                pass_time(0.6)
                if drawn(kind):
                    close(monkey, kind)
            except Failure as failure:
                faults.append(f"{name}: {failure}")
                journey.restart()
        if faults:
            raise Failure("\n".join(faults))

    chance = random.Random(seed)
    begin_whole = open_all_panels.begin

    def begin():
        journey.stage.run_wild(heeds_server=True)
        take_thin_layouts(chance)
        begin_whole()

    open_all_panels.begin = begin
    return open_all_panels
