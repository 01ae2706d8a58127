"""Journeys that test the journeys and their server: what must fail does, and says why."""
import pathlib
import random
import re

import game_server
from features.places import TOWN
from freedom import prove_freedom, reach_main_screen
from journey import *
from monkey import Monkey


@journey(role=None, fails='the widget "button3" is covered by')
def covered_button_fails():
    widget("button3")
    key("back")  # asks whether to quit
    press("button3")


@journey(role=None, fails='still waiting for the text "Pass"\ntexts: Login | Account')
def missing_text_fails_and_tells_what_is_there():
    see("Password")
    see("Pass", within=0.2)


@journey(role=None, fails='the text "Password" lies under an opaque widget')
def text_under_an_opaque_panel_fails():
    see("Password")
    key("back")  # asks whether to quit
    see("sample")  # beside the box
    assert sees("Password")
    see("Password", within=0.2)


@journey(role=None, fails='still waiting for the widget "text1"')
def hidden_widget_fails():
    press("text1", within=0.2)


@journey(role=None, fails="the server refused")
def refused_request_fails():
    log_in("veteran")
    press_text("Enter the game")
    step("send_bytes", code=0x1100, body=[1])  # a ping has four
    settle()


@journey(role=None, fails="the wait for the answer 1005 has run out")
def wait_that_runs_out_fails():
    server().lose("pelkLogin")
    log_in("veteran")
    press_text("Enter the game")


@journey(role=None, fails="null text")
def text_that_no_table_has_fails():
    widget("button3")
    step("warn", table=6, id=65000)
    wait(1)


@journey(role=None, fails="no resource file v2q/effect/nowhere")
def missing_effect_fails():
    step("load_effect", name="nowhere")


@journey(role=None, fails='the player is stuck in the scene "login"')
def player_who_never_reaches_the_main_screen_fails():
    server().answers["*"] = lambda link, request: None
    tolerate("has run out")
    reach_main_screen(Monkey(random.Random(1)), tries=30)


@journey(fails="the player isn't free: the way out of the town fails")
def player_who_can_not_leave_the_town_fails():
    server().world.map(TOWN).on_exit = lambda leaving: None; tolerate("has run out")
    prove_freedom(Monkey(random.Random(1)), tries=2)


@journey()
def two_clients_and_the_server_share_one_clock():
    other = second_player()
    wait(20)
    skip(3600)
    with other:
        equal(role().account, "veteran2")
        assert abs(step("wall_seconds") - server().now()) < 2
    assert abs(step("wall_seconds") - server().now()) < 2


@journey(role=None)
def login_brings_unasked_only_what_the_readme_lists():
    brought, handle = set(), server().handle

    def listen(packet):
        brought.add(packet[0])
        return [packet]

    def handle_and_listen(name, link, *call):
        usual, link.meddle = link.meddle, listen if name == "enterGame" else link.meddle
        handle(name, link, *call)
        link.meddle = usual

    server().handle = handle_and_listen
    enter_world("veteran")
    readme = pathlib.Path(game_server.__file__).with_name("README.md").read_text()
    listed = {int(code, 16) for row in re.findall(r"^\| (0x.*?) \|", readme, re.MULTILINE) for code in row.split(", ")}
    answer, role_data, of_maps = 0x2007, 0x2101, range(0x9000, 0x9200)
    equal([hex(code) for code in brought - listed - {answer, role_data, *of_maps}], [])
