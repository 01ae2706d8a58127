"""One thumb steers, or rests on the wheel, and the other taps: all goes as it does without."""
import journey
from replay import OFF_SCREEN, replay_of

THUMB = 9
WHEEL = "TouchWheel"


def rest_thumb():
    """Where it lies already it stays. What takes it away is a way to another map, for example."""
    wheels = journey.look().widgets("yaogan")
    if not wheels:
        return
    taker = journey.step("finger_down", finger=THUMB, at=wheels[0].middle)
    if taker and not any(kind == WHEEL for _, _, kind in taker):  # a panel lies over it
        journey.step("finger_move", finger=THUMB, at=OFF_SCREEN)
        journey.step("finger_up", finger=THUMB, at=OFF_SCREEN)


def thumb_journey(_, function):
    @replay_of(function)
    def play():
        journey.stage.onlooker = rest_thumb
        function.begin()
        function()

    return play
