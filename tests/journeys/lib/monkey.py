"""A player who does anything at all, and the proof that he can go on playing afterwards."""
import collections
import contextlib
import random
import re

import journey
from features.prologue import MIST
from journey import SCREEN, look, restart, role, scene, server, step
from model import AREAS, Refusal, registry
from sight import Spot
from stage import FRAME, Failure

MINUTES = 10
LOADING_FRAMES = 300  # at most
TICK = 0.31  # the game reads its packets every 0.3 s
WORDS = ["", "0", "7", "-1", "99999999999", "Aster", "%s%n%d", "<a><b/", "[1]{2}#3|", "\u9e7f\U0001f98c", "W" * 300]
WAYS_OUT = re.compile("close|back|skip|^but[1-4]$", re.IGNORECASE)


def pass_time(seconds):
    for _ in range(round(seconds / TICK)):
        journey.stage.frame(TICK)


def go_on():
    """Waits while a map is loaded, and starts a game again that was left by its own button."""
    player = journey.stage.player
    for _ in range(LOADING_FRAMES):
        if player.ended or step("takes_packets"):
            break
        journey.stage.frame(0.01)
    if player.ended:
        restart(enter=False)


def glance():
    if not journey.stage.player.sight:
        journey.stage.frame(look=True)
    if journey.stage.player.ended:
        go_on()
    return look()


class Monkey:
    """Whatever it does is written into the client's log first."""

    def __init__(self, chance):
        self.chance = chance
        self.tried = collections.Counter()

    def play(self, habits):
        """One of {action: weight}."""
        (action,) = self.chance.choices(list(habits), habits.values())
        action(self)

    def pick(self, fits=lambda node: True):
        """The pixel of a widget that takes touches there: rather one that it hasn't tried yet."""
        sight = glance()
        spots = [spot for spot in sight.touchable() if fits(spot.node)]
        if not spots:
            return self.anywhere()
        paths = [" in ".join(sight.nodes[id].name or sight.nodes[id].kind for id in spot.node.lineage) for spot in spots]
        (place,) = self.chance.choices(range(len(spots)), [(1 + self.tried[path]) ** -2 for path in paths])
        self.tried[paths[place]] += 1
        journey.stage.note(f"the monkey takes {paths[place]}")
        return spots[place].middle

    def anywhere(self):
        return [self.chance.randrange(side) for side in SCREEN]

    def touch(self, *path, hold=FRAME, finger=0):
        journey.stage.note(f"the monkey touches {path}")
        step("finger_down", finger=finger, at=path[0])
        journey.stage.frame(hold)
        for at in path[1:]:
            step("finger_move", finger=finger, at=at)
            journey.stage.frame()
        step("finger_up", finger=finger, at=path[-1])

    # ---- With its fingers ----

    def tap(self):
        self.touch(self.pick())

    def tap_twice(self):
        at = self.pick()
        self.touch(at)
        self.touch(at)

    def tap_two(self):
        first, second = self.pick(), self.pick()
        step("finger_down", finger=1, at=first)
        self.touch(second)
        step("finger_up", finger=1, at=first)

    def tap_text(self):
        texts = glance().texts[-12:]
        box = texts and self.chance.choice(self.chance.choice(texts).pieces)[1]
        self.touch(Spot(None, box, "").middle if box else self.anywhere())

    def tap_anywhere(self):
        self.touch(self.anywhere())

    def hold(self):
        self.touch(self.pick(), hold=1)

    def drag(self):
        (x, y), (to_x, to_y) = self.pick(), self.pick()
        self.touch(*((x + (to_x - x) * part / 3, y + (to_y - y) * part / 3) for part in range(4)))

    def write(self):
        self.touch(self.pick(lambda node: "input" in (node.name + node.kind).lower()))
        journey.stage.frame()
        step("type", text=self.chance.choice(WORDS))

    def close(self):
        self.touch(self.pick(lambda node: WAYS_OUT.search(node.name)))

    def go_back(self, stays=0.9):
        """`stays` is the chance that it declines to leave the game."""
        journey.stage.note("the monkey goes back")
        step("key", name="back")
        pass_time(TICK)
        if self.chance.random() < stays and glance().words("Do you really want to leave?"):
            self.touch(self.pick(lambda node: node.name == "but2"))

    # ---- What befalls it ----

    def command(self, line=None):
        line = line or self.chance.choice(sorted(registry.COMMANDS))
        journey.stage.note(f"the monkey orders !{line}")
        if role().map:
            with contextlib.suppress(Refusal):
                server().command(role(), line)

    def travel(self):
        self.command(f"go {self.chance.choice(sorted(AREAS))}")

    def lose_link(self):
        if self.chance.random() < 0.3:
            self.travel()
            pass_time(2)
        journey.stage.note("the monkey loses the link")
        server().drop(reset=self.chance.random() < 0.8)

    def look_away(self):
        journey.stage.note("the monkey looks away")
        step("minimise")
        pass_time(2)
        step("restore")

    FINGERS = {tap: 60, tap_twice: 5, tap_two: 4, tap_text: 5, tap_anywhere: 8, hold: 2, drag: 5, write: 2}
    ALL = FINGERS | {close: 3, go_back: 1.5, command: 3, travel: 0.5, lose_link: 0.3, look_away: 0.2}


def is_at_main_screen(monkey):
    """There the hero's portrait opens the menu. The prologue has neither."""
    if step("world")["map"] == MIST.id:
        return True
    if glance().widgets("beibao") or not glance().widgets("touxiang"):
        return False
    monkey.touch(look().widgets("touxiang")[0].middle)
    pass_time(1)
    return bool(glance().widgets("beibao"))


def reach_main_screen(monkey):
    """Ten seconds later, by what a player would try: the back key, buttons that close or answer, and a new login."""
    for _ in range(10):
        go_on()
        pass_time(1)
    monkey.tried.clear()
    for attempt in range(60):
        go_on()
        if scene() == "game" and is_at_main_screen(monkey):
            return
        if scene() == "login":
            log_in_again(monkey)
        else:
            (lambda: monkey.go_back(stays=1), monkey.close, monkey.close, monkey.tap)[attempt % 4]()
        pass_time(1)
    raise Failure(f"the player is stuck in the scene \"{scene()}\"")


def log_in_again(monkey):
    """The next step of it, from whichever page."""
    account = journey.stage.player.account
    server().role(account)
    sight = glance()
    answers = sight.widgets("msgbox_rightbtn") or sight.widgets("msgbox_centerbtn")
    if answers and monkey.chance.random() < 0.7:  # a box may lie below the next page
        return monkey.touch(answers[0].middle)
    if sight.widgets("input1"):
        with contextlib.suppress(Failure):  # something lies over it
            return journey.log_in(account)
    onward = sight.widgets("play") or sight.words("Enter the game")
    monkey.touch(onward[0].middle) if onward and monkey.chance.random() < 0.8 else monkey.tap()


def monkey_journey(seed):
    @journey.journey(seed=seed)
    def romp():
        journey.stage.run_wild(heeds_server=True)
        monkey = Monkey(random.Random(seed))
        end = server().now() + MINUTES * 60
        while server().now() < end:
            go_on()
            if scene() == "login":
                log_in_again(monkey)
            else:
                monkey.play(Monkey.ALL)
            for seconds in monkey.chance.choice([[], [0.1], [TICK, 0.2], [TICK, TICK, 0.2]]):
                journey.stage.frame(seconds)
        reach_main_screen(monkey)

    return romp
