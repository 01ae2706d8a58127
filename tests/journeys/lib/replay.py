"""Journeys that are played in another way than their authors meant."""
import contextlib
import math

import journey

OFF_SCREEN = -400, -400


def replay_of(function):
    """Makes a function a journey that plays the other one, and begins it itself."""
    def mark(play):
        play.begin, play.seed, play.fails = lambda: None, function.seed, None
        return play

    return mark


def play_through(function, seconds=math.inf):
    """As far as it gets in that time. The first player stays, in front and without a finger on the screen."""
    stage = journey.stage
    stage.break_off_at = stage.server.now() + seconds
    with contextlib.suppress(Exception):  # a client that has died or hangs fails in the next step too
        function()
    stage.break_off_at = math.inf
    del stage.players[1:]
    if stage.player.ended:
        return
    journey.step("restore")
    for finger in (0, 1):
        journey.step("finger_up", finger=finger, at=OFF_SCREEN)
