"""A call, a locked screen, a night: what goes on while the game has no frames, and what it makes of that afterwards."""
from battlefield_journeys import enter_big_world
from features import chat, contest, friends, team
from features.places import TOWN
from hud_steps import *
from journey import *
from world_steps import *


def away(seconds):
    step("minimise"); wait(seconds); step("restore")


def stands_for(other):
    name = role().name
    with other:
        x = unit(name).x
        wait(2); equal(unit(name).x, x)


@journey()
def who_is_called_while_he_steers_stands_for_all():
    other = second_player("veteran2")
    x, y = finger_down("yaogan"); finger_move((x + 60, y)); wait(1)
    equal(hero().moving, True)
    step("minimise"); wait(1)
    stands_for(other)
    step("restore"); finger_up((x + 60, y))


@journey()
def errand_rests_during_a_call_and_goes_on():
    other = second_player("veteran2")
    goal = spot("shrine")
    run_to(TOWN, goal); wait(1); equal(hero().moving, True)
    step("minimise"); wait(1)
    stands_for(other)
    step("restore"); stand(within=60); equal(hero().tile, goal)


@journey()
def vote_has_no_more_time_for_who_is_away():
    role().send(0x4303, "u32 u32 str", 7, 60, "Aster enters. Come along?")
    see("Come along?", "Closes in 59"); away(30)
    see("Closes in 28"); away(30); see("Closes in 0")


@journey()
def times_run_on_before_a_call_lets_them_be_read():
    """A vote, an invitation, a friend's new level and the wait for friends' blessings come while he talks."""
    other = second_player("veteran2")
    with other:
        host = role()
    friends.put_on_list(role(), host, friends.FRIENDS)
    open_panel("KXLingLongTower"); press("buf"); server().delay("reqGetLingLongTowerBuff", 5); press("qbtg")
    step("minimise"); server().world.population[0].set_level(60); wait(10)
    team.invite(host, role()); role().send(0x4303, "u32 u32 str", 7, 60, "Aster enters. Come along?"); wait(20)
    step("restore"); see("Closes in 39"); sent("giveupBless"); press_text("Cancel"); see(re.compile("Ask again in 3[45]"))
    press("close"); press("backBtn"); hud_button("teamInvite"); wait(10); equal(hud_buttons("teamInvite"), [])


@journey()
def a_contest_and_a_battle_run_on_during_a_call():
    step("minimise"); contest.challenge(role()); wait(30); step("restore"); see("Swift Yan"); press("yingzhan")
    see(re.compile("^01:2"))

    enter_big_world(); stand_by("Shady Fu"); step("minimise"); role().send(0x5427, "str=soon u32=100 u32=300"); wait(2)
    role().link.meddle = lambda packet: [] if packet[0] in (0x5412, 0x5427) else [packet]  # no later ones
    wait(60); step("restore"); see(re.compile("^00:03:5"), re.compile("opens in 00:00:3")); picture("battle")


@journey()
def banner_leaves_out_what_is_two_minutes_old():
    step("minimise")
    chat.announce(server().world, "The mill burns!"); wait(130)
    chat.announce(server().world, "The mill has burnt down."); wait(5)
    step("restore"); see("The mill has burnt down.", inside="GameNotice"); see("The mill burns!")


@journey()
def call_ends_a_recording():
    x, y = finger_down("quyu1"); wait(2); equal(step("voice"), "recording")
    step("minimise"); wait(2); equal(step("voice"), "silent")
    step("restore"); finger_up((x, y)); wait(2)
    equal(requests("sendChatMessage"), [])


@journey()
def share_over_a_broken_link_is_told_after_the_next_entry():
    step("minimise"); server().drop(); wait(1); server().delay("enterGame", 1)
    step("restore"); step("share_ends")
    wait(0.5); step("share_ends"); wait(0.5); equal(requests("shareGameIsOk"), [])  # he is still logging in
    arrive(); sent("shareGameIsOk", 1); equal(len(requests("shareGameIsOk")), 2)
