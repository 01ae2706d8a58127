"""Several fingers on the screen. The one that came first is number 1 here, as the steps take number 0."""
from contextlib import contextmanager

from features.places import HEALER
from journey import *
from world_steps import *


@contextmanager
def hero_stands():
    stand(); start = hero().tile
    yield
    wait(0.5); equal((hero().tile, world().hero_runs), (start, False))


@journey()
def a_hand_on_the_ground_of_a_window_leaves_its_buttons_alive():
    left, _, _, bottom = edges()
    for corner in (left + 4, bottom - 60), (200, 560):
        key("back"); see("Do you really want to leave?")
        with holding(corner, finger=1):
            press_text("Cancel"); see_no("Do you really want to leave?")
    talk_to(HEALER.name)
    with holding((40, 100), finger=1):
        press("close")
    gone("npcname")


@journey()
def a_second_finger_on_what_is_held_sends_the_hero_nowhere():
    for held in "fastSkillNormal", "fastSkillSecond", "yaogan":
        x, y = widget(held).middle
        with hero_stands(), holding((x, y), finger=1):
            for _ in range(3):
                tap((x + 15, y))


@journey()
def a_finger_that_lay_on_the_map_before_a_panel_opened_means_nothing():
    with hero_stands():
        with holding((600, 250), finger=1):
            open_panel("RoleBag"); see("Character")
        frames()
    press("backBtn")
    tap((600, 250)); assert world().hero_runs


@journey()
def a_tap_beside_a_held_list_never_reaches_what_lies_below():
    open_panel("KXWidgetChatRoomUI")
    with hero_stands(), holding("lk1", finger=1):
        for tab in "shijie", "guojia", "quyu", "duiwu", "zongmen":
            press(tab)
    tap((800, 250)); assert world().hero_runs


@journey()
def a_thumb_that_has_scrolled_a_list_leaves_the_buttons_alive():
    open_panel("KXWidgetChatRoomUI")
    with hero_stands(), holding("lk1", finger=1, by=(0, -60)):
        press("duiwu"); see_no("Birch:", inside="KXWidgetChatRoomUI")
        press("close"); gone("KXWidgetChatRoomUI")


@journey()
def two_thumbs_type_in_the_order_in_which_the_keys_come_down():
    open_panel("KXChangeLine"); press("shuru")
    last = None
    for count, key in enumerate(["1", "2", "9", "del", "5", "enter"]):  # each comes down before the last one is up
        at = finger_down(widget(key, inside="NumInputUI"), finger=count % 2)
        if last:
            finger_up(last, finger=(count - 1) % 2)
        last = at
    finger_up(last, finger=1)
    gone("NumInputUI"); equal(read("shuru"), "125")
