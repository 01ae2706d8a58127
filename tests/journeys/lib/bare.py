"""Layouts that say only what there is and where: all widgets shown, all touchable, or no list set to scroll. Whatever else a
panel needs, its code has to set."""
import contextlib
import re

import journey
from findings import Findings
from packages import take_layouts
from replay import replay_of

WAYS = {
    "shown": (rb'\bvisible="false"', b'visible="true"'),
    "touchable": (rb'\b(enable|focus|enable_focus)="false"', rb'\1="true"'),
    "still": (rb'\b(EnableScroll[HV])="true"', rb'\1="false"'),
}
# Left to the layout on purpose: its own grounds and captions, the message box, marks on goods, and arrows.
KEPT = rb'\bname="(_[^"]*|msgbox_\w+|remai|zhekou|dhsm|left_jt|right_jt|ck_ll)"'
LAID_OUT = "KXWidgetMiniChat"  # its first look is the layout's


def take_bare_layouts(way):
    strip = lambda tag: tag[0] if re.search(KEPT, tag[0]) else re.sub(*WAYS[way], tag[0])
    take_layouts(lambda _, layout: re.sub(rb"<[^>]*>", strip, layout))


def bare_journey(way):
    """It must go as it does on our layouts."""
    def replay(_, function):
        @replay_of(function)
        def play():
            take_bare_layouts(way)
            function.begin()
            function()
        return play

    return replay


def shown_journey(name, function):
    """What is seen on bare layouts alone is left open by the code. The journey is played on ours first, and may fail on the
    others."""
    def widgets():
        sight = journey.look()
        return {sight.path_of(node) for node in sight.nodes.values() if node.box and node.name}

    @replay_of(function)
    def play():
        stage, found = journey.stage, Findings()
        usual, moments = [], iter(range(10**6))

        def compare():
            moment = next(moments)
            known = set().union(*usual[max(0, moment - 1) : moment + 2])
            fresh = widgets() - known if known else set()
            for path in sorted(fresh):
                if path.partition(" in ")[2] not in fresh and not path.endswith(LAID_OUT):  # the outermost tells enough
                    found.add(f"{path} is open", path)

        stage.run_wild(heeds_server=False, confined=False)
        stage.onlooker = lambda: usual.append(widgets())
        function.begin()
        function()
        stage.begin_anew()
        take_bare_layouts("shown")
        stage.onlooker = compare
        with contextlib.suppress(AssertionError):
            function.begin()
            function()
        found.fail()

    return play


CHECKS = {"shown": shown_journey, "touchable": bare_journey("touchable"), "still": bare_journey("still")}
