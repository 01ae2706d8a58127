"""Screens of another shape than the 960 x 640 that the layouts are drawn for."""
import math

from features.places import HEALER
from journey import *
from ways_steps import drawn
from world_steps import *


def beside():
    """A point at the screen's right edge, where no layout reaches."""
    return edges()[2] - 60, 250


@journey(size=(1280, 720))
def a_tap_beside_a_window_closes_it():
    ways = {name: lambda name=name: open_panel(name)
            for name in ("ActivitesUI", "KXWelfare", "HaveSitUI", "GetAwardLevUI", "KXClimbTower")}
    ways["InterActionBtnUI"] = lambda: open_panel("InterActionBtnUI", 480, 320)
    ways["NpcInterController"] = lambda: talk_to(HEALER.name)
    ways["SelectFace"] = lambda: (press("ltbtn2"), press("bqcharu"))
    for panel, opens in ways.items():
        opens()
        until(lambda: drawn(panel), what=panel)
        settle(); picture(panel); start = hero().tile
        tap(beside())
        until(lambda: not drawn(panel), what=f"{panel} to close")
        equal((hero().tile, world().hero_runs), (start, False))
    role().send(0x3884, "u8=1"); widget("shengliditu1"); tap(beside()); arrive()  # a guild's battle has ended


@journey(size=(1470, 630))
def the_buttons_on_a_bather_stand_where_she_was_touched():
    left, _, right, bottom = edges()
    for x, stands_at in (700, 700 + left), (1400, right - 160):
        open_panel("InterActionBtnUI", x, 400)
        assert math.dist(widget("di").box[:2], (stands_at, bottom - 400)) < 2, widget("di").box
        tap((100, 100)); gone("di")
