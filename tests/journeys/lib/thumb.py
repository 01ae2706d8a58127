"""One thumb steers, or rests on the wheel or on the ground of what lies over it, and the other taps: all goes as it
does without."""
import journey
from replay import OFF_SCREEN, replay_of

THUMB = 9
WHEEL = "TouchWheel"
ANYWHERE = "jieshou", "tijiao"  # they take each touch beside other widgets, so there is no ground
PRESSED = "KXMainFuncPanel", "KXLegionBattleEnd", "KXWizardAfterBattle", "KXWizardFailed"  # by their ground


def covers(box, other):
    return box[0] <= other[0] and box[1] <= other[1] and box[2] >= other[2] and box[3] >= other[3]


def is_ground(node):
    """Of a window, a question or a talk: its root, or a cover as large as a layout."""
    return node.kind == "KXUIEditRootExt" or covers(node.box, (0, 0, 960, 640))


class Thumb:
    def __init__(self):
        self.lies_on = None  # the id of what took it
        self.steers = False

    def rest(self):
        """It lands anew on the ground of what has opened over the wheel, and on the wheel when that has gone."""
        sight = journey.look()
        wheels = sight.widgets("yaogan")
        if not wheels or any(sight.widgets(name) for name in ANYWHERE):
            return
        wheel = wheels[0]
        over = [node for node in sight.nodes.values()
                if node.enabled and node.box and node.order > wheel.node.order and covers(node.box, wheel.middle * 2)]
        is_free, top = not over, max(over, key=lambda node: node.order, default=None)
        is_on_ground = top and is_ground(top) and not any(sight.lies_in(top, panel) for panel in PRESSED)
        stays = self.lies_on in sight.nodes and (is_free or not self.steers)
        if stays or not (is_free or is_on_ground):
            return
        self.lift()
        taker = journey.step("finger_down", finger=THUMB, at=wheel.middle)
        self.lies_on = taker[0][0] if taker else None
        self.steers = any(kind == WHEEL for _, _, kind in taker)

    def lift(self):
        self.lies_on = None
        journey.step("finger_move", finger=THUMB, at=OFF_SCREEN)
        journey.step("finger_up", finger=THUMB, at=OFF_SCREEN)


def thumb_journey(_, function):
    @replay_of(function)
    def play():
        journey.stage.onlooker = Thumb().rest
        function.begin()
        function()

    return play
