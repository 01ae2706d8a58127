"""A player who does anything at all."""
import collections
import contextlib
import random
import re

import journey
from features import dungeon_gates, fight, ling_long_tower, meditation, storyteller, war_god_tower
from features.places import TOWN
from interruptions import INTERRUPTIONS
from journey import look, restart, role, server, step
from model import AREAS, Monster, Refusal, registry
from sight import Spot
from stage import FRAME, Failure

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
        """The point of a widget that takes touches there: rather one that it hasn't tried yet."""
        sight = glance()
        spots = [spot for spot in sight.touchable() if fits(spot.node)]
        if not spots:
            return self.anywhere()
        paths = [sight.path_of(spot.node) for spot in spots]
        (place,) = self.chance.choices(range(len(spots)), [(1 + self.tried[path]) ** -2 for path in paths])
        self.tried[paths[place]] += 1
        journey.stage.note(f"the monkey takes {paths[place]}")
        return spots[place].middle

    def anywhere(self):
        left, top, right, bottom = journey.stage.player.edges
        return self.chance.uniform(left, right), self.chance.uniform(top, bottom)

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

    def befall(self, event, *details):
        """Something at the server: event(role, ...)."""
        journey.stage.note(f"the monkey meets {event.__module__}.{event.__name__}")
        if role().map:
            with server().lock, contextlib.suppress(Refusal):
                event(role(), *details)
        pass_time(TICK)

    def be_interrupted(self):
        name = self.chance.choice(sorted(INTERRUPTIONS))
        journey.stage.note(f"the monkey is interrupted by {name}")
        if role().map:
            with contextlib.suppress(Refusal):
                INTERRUPTIONS[name]()
        pass_time(TICK)

    def come_to_town(self, spot):
        def move(role):
            role.move_to(TOWN, TOWN.ground.spots[spot])
        self.befall(move)
        go_on()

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

    # ---- What he sets out to do, as far as the panels let him ----

    def meditate(self):
        self.come_to_town("meditation")
        self.command("stones")
        with contextlib.suppress(Failure):
            journey.open_panel("HaveSitUI")
            journey.press("ItemShow", inside="HaveSitUI", nth=0)
            pass_time(1)
            journey.press_text("Use")
            journey.press_text("OK")

    def die(self):
        self.command("die")

    def hear_a_story(self):
        self.come_to_town("start")
        stories = storyteller.TALE, storyteller.FIRST_STEPS, storyteller.FORTUNE
        self.command(self.chance.choice([f"{kind} {number}" for kind, number in zip(("plot", "guide", "guide"), stories)]))

    def enter_a_dungeon(self):
        places = [dungeon_gates.SHRINE, dungeon_gates.FORT, *dungeon_gates.HOLLOWS, dungeon_gates.BIG_WORLD]
        self.befall(dungeon_gates.go_in, self.chance.choice(places))

    def enter_a_tower(self):
        self.befall(self.chance.choice([ling_long_tower.enter, war_god_tower.fight, war_god_tower.search]))

    def win(self):
        """Whatever fight there is."""
        def fell_all(role):
            for monster in role.map.all(Monster):
                fight.hurt(monster, monster.hp, role)
        self.befall(fell_all)

    def come_back_as_another(self):
        """The server sends him to the login."""
        if role().link:
            journey.stage.note("the monkey changes its role")
            role().send(0x1105)
            pass_time(1)
            journey.stage.player.account = self.chance.choice(["veteran", "veteran2", "ann"])

    FINGERS = {tap: 60, tap_twice: 5, tap_two: 4, tap_text: 5, tap_anywhere: 8, hold: 2, drag: 5, write: 2}
    ALL = FINGERS | {close: 3, go_back: 1.5, command: 3, be_interrupted: 2, travel: 0.5, lose_link: 0.3, look_away: 0.2,
                     meditate: 0.4, die: 0.4, hear_a_story: 0.4, enter_a_dungeon: 0.5, enter_a_tower: 0.4, win: 0.6,
                     come_back_as_another: 0.2}
