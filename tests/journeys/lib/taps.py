"""What lies on top takes the tap, and nothing else acts: interruptions come over each other, and over whatever a journey has
open. Each button is touched and left again; then the topmost thing is tapped, on its ground and on its way out."""
import contextlib
import math
import random

import journey
from features.auto_fight import AutoFight
from features.plots import Plots
from features.storyteller import TALE
from findings import Findings
from freedom import reach_main_screen
from interruptions import INTERRUPTIONS
from journey import look, role, scene, server, step
from monkey import WAYS_OUT, Monkey, go_on, pass_time
from replay import OFF_SCREEN, play_through, replay_of
from stage import Failure
from world_steps import hero, units

HOLDERS = "GameScene", "GameMenu", "MainUI"  # each of their children is a thing of its own
MOST_BUTTONS = 12  # of one screen
STEP = 8  # a hero who has moved no further stands
ABOVE_MASKS = {"YQPopComponent", "DownloadTip", "SimpleMessageBox", "KillPopup", "PVPEDeathUI"}  # they ask the player
# They go by themselves, or with what they belong to.
PASSING = ("engine::", "BottomMessage", "KXTopMessage", "KXBlinkSkill", "KXAchievementNotice", "KXFunctionUnLock", "FastEquipUI",
           "KXUIContainer", "ItemDetail", "FunctionMenu", "RecordVoiceUI", "ScrollMessage")
# Words of what is tapped, and what that does; the end of a talk leads him on to his next task.
MEANT = (("but3", "leads to the scene login"), ("close", "ends the game"), ("close", "leads to the scene loading"),
         ("the ground of WorldMapManager", "walks"), ("close NpcInteractUI", "walks"), ("ground HaveSitUI", "walks"))


# ---- Things, and who takes a touch ----


def thing_of(lineage):
    """(id, class) of what a node belongs to. The lineage is [(id, class)], from the node upward."""
    above = None
    for id, kind in reversed(lineage):
        if above in HOLDERS and kind not in HOLDERS:
            return id, kind
        above = kind
    return lineage[-1]


def thing_at(sight, node):
    return thing_of([(id, sight.nodes[id].kind) for id in node.lineage])


def is_hud(sight, node):
    return sight.lies_in(node, "MainUI") and not sight.lies_in(node, "FastEquipUI")


def things_on(sight):
    """{thing: its last order of drawing}, without the HUD."""
    found = {}
    for node in sight.nodes.values():
        if node.box and not is_hud(sight, node):
            thing = thing_at(sight, node)
            found[thing] = max(found.get(thing, 0), node.order)
    return found


def buttons_on(sight):
    """The topmost first, without the HUD's and those that are painted over."""
    buttons = [spot for spot in sight.touchable() if "Button" in spot.node.kind and not is_hud(sight, spot.node)]
    return [spot for spot in buttons if not step("hidden", order=spot.node.order, points=[spot.middle])]


def wrong_taker(sight, button):
    """What lies below the button, or isn't seen at all, and takes its touch; the finger leaves before it lifts."""
    masked = step("bright_place") or not sight.widgets("touxiang")  # by a guide, or by a plot that waits for taps
    taker = step("finger_down", finger=3, at=button.middle)
    step("finger_move", finger=3, at=OFF_SCREEN)
    step("finger_up", finger=3, at=OFF_SCREEN)
    if not taker:
        asks = any(sight.lies_in(button.node, kind) for kind in ABOVE_MASKS)
        return "nobody" if asks or not masked else None
    own, orders = thing_at(sight, button.node), things_on(sight)
    taken = thing_of([(id, kind) for id, _, kind in taker])
    if taken == own or orders.get(taken, -1) > orders[own]:
        return None  # its neighbour, or a veil above
    return " in ".join(name or kind for _, name, kind in taker[:4]) + f" of {taken[1]}"


def stray_taps():
    """Of the buttons on the screen."""
    sight = look()
    takers = [(button, wrong_taker(sight, button)) for button in buttons_on(sight)[:MOST_BUTTONS]]
    return [f"a tap on {sight.path_of(button.node)} goes to {taker}" for button, taker in takers if taker]


# ---- The check ----


def is_meant(target, effect):
    return any(effect == known and set(words.split()) <= set(target.split()) for words, known in MEANT)


class TapCheck:
    def __init__(self):
        self.found = Findings()
        self.monkey = Monkey(random.Random(1))

    def touch_buttons(self, where):
        if faults := stray_taps():
            pass_time(0.6)  # a window that grows takes taps before it is seen
            for fault in [fault for fault in stray_taps() if fault in faults]:
                self.found.add(f"{where}: {fault}", fault)

    def tap(self, at, target, top, where):
        """Returns whether the game goes on without a fault."""
        before, place, asked = things_on(look()), hero(), len(server().requests)
        self.monkey.touch(at)
        pass_time(1)
        faults = [effect for effect in effects_beside(top, before, place) if not is_meant(target, effect)]
        for fault in faults:
            fault = f"a tap on {target} {fault}"
            self.found.add(f"{where}: {fault}; the server had {server().requests[asked:]}", fault)
        return not faults and not journey.stage.player.ended and scene() == "game"

    def answer_topmost(self, where):
        """Returns whether something may be left."""
        sight = look()
        buttons = buttons_on(sight)
        if not buttons:
            return False
        top = thing_at(sight, buttons[0].node)
        own = [button for button in buttons if thing_at(sight, button.node) == top]
        ground = ground_of(sight, top, own)
        if ground and not self.tap(ground, f"the ground of {top[1]}", top, where):
            return False
        way_out = next((button for button in own if WAYS_OUT.search(button.node.name)), None)
        return bool(way_out) and self.tap(way_out.middle, sight.path_of(way_out.node), top, where)

    def interrupt(self, name, where):
        journey.stage.note(f"---- {name} over {where}")
        INTERRUPTIONS[name]()
        pass_time(1.5)
        go_on()
        for _ in range(3):
            if scene() != "game":
                break
            self.touch_buttons(f"{name} over {where}")
            if not self.answer_topmost(f"{name} over {where}"):
                break


def effects_beside(top, before, place):
    """What a tap has done besides what the topmost thing may do."""
    if journey.stage.player.ended:
        return ["ends the game"]
    if scene() != "game":
        return [] if place.moving else [f"leads to the scene {scene()}"]
    after = things_on(look())
    effects = [f"closes {thing[1]}" for thing in before
               if thing not in after and thing != top and not thing[1].startswith(PASSING)]
    if not place.moving and not role().state(AutoFight).running and math.dist((place.x, place.y), (hero().x, hero().y)) > STEP:
        effects.append("walks")
    return effects


def ground_of(sight, top, buttons):
    """A point of the thing where it has no button."""
    size = lambda box: (box[2] - box[0], box[3] - box[1])
    boxes = [node.box for node in sight.nodes.values() if node.box and thing_at(sight, node) == top]
    boxes = [box for box in boxes if size(box)[0] < 900 and math.prod(size(box)) > 20000]  # no veil, and no ornament
    if not boxes:
        return None
    box = max(boxes, key=lambda box: math.prod(size(box)))
    points = [(box[0] + size(box)[0] * x / 8, box[1] + size(box)[1] * y / 8) for y in range(1, 8) for x in range(1, 8)]
    near = lambda button, x, y: button[0] - 8 < x < button[2] + 8 and button[1] - 8 < y < button[3] + 8
    return next((point for point in points if not any(near(button.box, *point) for button in buttons)), None)


# ---- Its journeys ----


def pairs_journey(first):
    """Each other interruption over this one."""
    @journey.journey()
    def play():
        journey.stage.run_wild(heeds_server=False, confined=False)
        role().state(Plots).seen.discard(TALE)
        check = TapCheck()
        for second in INTERRUPTIONS:
            if second == first:
                continue
            with contextlib.suppress(Exception):  # he may have left the world; a client that has died fails in the next step too
                INTERRUPTIONS[first]()
                pass_time(1)
                check.interrupt(second, first)
            come_back(check, f"{second} over {first}")
        check.found.fail()

    return play


def come_back(check, where):
    """To the town's main screen."""
    try:
        reach_main_screen(check.monkey)
    except Failure as stuck:
        check.found.add(f"{where}: {stuck}")
        journey.restart()


def tapped_journey(name, function):
    """Over what a journey has open when it is broken off: first as it is, then with five interruptions above."""
    @replay_of(function)
    def play():
        chance = random.Random(name)
        journey.stage.run_wild(heeds_server=False, confined=False)
        function.begin()
        play_through(function, chance.choice([2, 3, 5, 8, 13, 60]))
        check = TapCheck()
        go_on()
        if scene() == "game":
            check.touch_buttons(name)
        for second in chance.sample(sorted(INTERRUPTIONS), 5):
            if scene() == "game" and role().map and units():  # a script may have taken the world away
                check.interrupt(second, name)
        check.found.fail()

    return play
