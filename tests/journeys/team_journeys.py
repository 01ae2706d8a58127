"""The team window."""
import re

from features import team
from features.dungeon_gates import FORT, call_team
from hud_steps import hud_button, hud_buttons, press_hud
from journey import *
from world_steps import hero, walk_to


def open_team():
    press("touxiang"); press("zudui")
    see("Nearby players"); settle()


def members():
    return [member.name for member in team.team_of(role()).members]


def type_number(digits):
    for digit in digits:
        press_text(digit, inside="NumInputUI")
    press("enter")


@journey()
def leader_invites_kicks_sets_a_limit_hands_over_and_leaves():
    open_team(); see("1/3"); picture("nearby players")
    drag(text("Clover"), by=(-200, 0)); see("2/3", "Flint")
    equal(requests("inviteTeam"), [])
    for card in range(3):
        press("fujinwanjianadd10", nth=card)
    equal(members(), ["Veteran", "Flint", "Ginger", "Heron"])

    press("duiwuxinxianniu"); press("duiyuan1", nth=1)
    flint, heron = (server().world.role_named(name) for name in ("Flint", "Heron"))
    flint.hp, heron.hp = 321, 0
    see("Fallen", f"321/{flint.max_hp}", within=2); picture("members")
    press("duizhanganniu4"); equal(members(), ["Veteran", "Flint", "Heron"])

    press("duiwushezhi"); press("zhiduishezhi41"); press("shuru1"); type_number("40")
    sent("changeTeamSetDetail", 8, 40, 0)
    press("btnset"); picture("settings"); press("btnset"); press("zuiduishezhituichu")
    command("!applicant Laurel"); see("Laurel was turned away.")
    command("!applicant Clover"); press("shenqingliebiaoanniu"); see("Clover"); picture("requests")
    press("shenqingliebiao10"); equal(members()[-1], "Clover"); gone("sqquanbujuejue")

    press("duiwuxinxianniu"); press("duiyuan1", nth=0); press("duizhanganniu1"); see("Follow")
    equal(team.team_of(role()).leader, flint); picture("as a member")
    press("likaiduiwu"); press_text("OK"); widget("tishi"); equal(team.team_of(role()), None)
    press("fujinduiwuanniu"); see("Maple"); picture("nearby teams")
    press("fujinwanjian10", nth=0); widget("likaiduiwu")


@journey()
def settings_shown_are_those_of_the_server():
    command("!mate"); open_team()
    server().refuse("getTeamSetDetail", "Busy.")
    role().state(team.Membership).rules = 8, 30, 500
    press("duiwushezhi"); press("zhiduishezhi31")
    equal(requests("changeTeamSetDetail"), []); equal(read("shuru2"), "500")
    press("zhiduishezhi21"); sent("changeTeamSetDetail", 10, 30, 500); assert not enabled("btnset")
    press("zhiduishezhi11"); sent("changeTeamSetDetail", 9, 30, 500)
    server().refuse("changeTeamSetDetail", "Not now.")
    press("btnset"); press("cengjicaidan3"); see("Not now."); until(lambda: read("shuru1") == "30")
    press("zuiduiyaoqingkaiguan"); sent("changeTeamSet", 0)


@journey()
def member_goes_offline_and_the_selection_keeps_to_its_member():
    for _ in range(3):
        command("!mate")
    first, second, third = team.team_of(role()).members[1:]
    open_team()
    role().send(0xD0B5, "u32", third.id); see("Offline", inside="TeamUI"); wait(3); picture("offline")
    team.lead(team.team_of(role()), second); see("The leader decides who joins.")
    see_no("Follow"); press("duiyuananniub1"); sent("addPlayerList", 0, first.id)
    press("duiyuananniub3"); gone("TeamUI"); see(first.name, inside="ChatRoomUI")


@journey()
def nobody_takes_the_place_of_one_who_has_gone():
    for _ in range(3):
        command("!mate")
    _, first, second, third = members(); open_team(); press("duiyuan1", nth=1)
    server().delay("kickoutTeam", 1); press("duizhanganniu4"); see_no(second, inside="TeamUI"); gone("duizhanganniu4")
    equal(members(), ["Veteran", first, third]); press("duiyuan1", nth=1); press("duizhanganniu4"); equal(members(), ["Veteran", first])


@journey()
def invitations_are_answered_in_the_window():
    for _ in range(3):
        command("!invitation")
    open_team(); widget("jiaobiao"); press("shenqingliebiaoanniu")
    press("shenqingliebiao19", nth=1); sent("teamInviteReply", 0)
    press("sqquanbujuejue"); press_text("OK"); gone("shenqingliebiao10"); gone("jiaobiao")
    command("!invitation"); press("shenqingliebiao10"); sent("teamInviteReply", 1); widget("likaiduiwu")


@journey()
def invitations_end_with_an_answer_or_a_team():
    command("!invitation"); command("!invitation")
    open_panel("TeamUI", 1); press("shenqingliebiao19", nth=1); press("duiwutuichu")
    refused = requests("teamInviteReply")[-1]; press_hud("teamInvite"); settle(); press_text("Cancel")
    sent("teamInviteReply", 0); assert requests("teamInviteReply")[-1] != refused
    open_panel("TeamUI", 1)
    command("!invitation"); press("sqquanbujuejue"); see("OK"); settle(); hud_button("teamInvite")
    with server().lock:
        team.join(team.stranger(role()), role())
    see_no("OK"); gone("shenqingliebiao10"); sent("teamInviteReply", 0); equal(hud_buttons("teamInvite"), [])


@journey()
def an_invitation_closes_when_he_joins_another_team():
    command("!invitation"); server().drop(); arrive(); press_hud("teamInvite"); see("OK"); command("!mate"); see_no("OK")


@journey()
def who_leads_nobody_admits_an_applicant():
    """On a server that keeps a team of one."""
    command("!invitation"); role().send(0xD0A6, "u32 str u32", 7, "Mei asks to join.", 30); open_panel("TeamUI", 1)
    press("shenqingliebiao10"); sent("teamAddReply", 1)


@journey()
def hurried_second_tap_admits_nobody_else():
    command("!mate"); command("!applicant"); command("!applicant"); open_panel("TeamUI", 1)
    settle(); first = widget("shenqingliebiao10", nth=0).middle
    tap(first, settles=False); frames(5); tap(first); equal(len(members()), 3)  # the next one stands there by then
    wait(1); tap(first); equal(len(members()), 4)


@journey()
def a_member_hears_a_summons_and_leaves_by_the_tracker():
    command("!mate"); press("duiwu")
    mate = team.team_of(role()).members[1]
    with server().lock:
        team.lead(team.team_of(role()), mate)
        team.summon(mate, role()); call_team(mate, FORT)
    see("calls you. Will you come?"); server().drop(); arrive()
    see("calls you. Will you come?"); settle(); press_text("Cancel"); sent("isAgreeSummon", 0)
    see("enters Bandit Fort. Come along?"); settle(); press_text("Cancel"); sent("enterUnderCityVote", FORT.area.id, 0)
    press("likaiduiwu"); press_text("OK"); gone("likaiduiwu"); equal(team.team_of(role()), None)


@journey()
def a_summons_ends_when_somebody_else_leads():
    command("!mate"); command("!mate"); mates = team.team_of(role()).members
    with server().lock:
        team.lead(team.team_of(role()), mates[1]); team.summon(mates[1], role())
    see("calls you. Will you come?")
    with server().lock:
        team.lead(team.team_of(role()), mates[2])
    see_no("calls you. Will you come?")


@journey()
def leader_summons_and_sends_a_place_that_can_be_tapped():
    command("!mate"); press("duiwu")
    mate = team.team_of(role()).members[1]
    tap(text(mate.name, inside="duiyuan1232")); picture("menu on a member")
    press_text("Summon"); sent("summonTeammate", mate.id); see(f"{mate.name} has been called.")
    press_text("Send my location"); tap((700, 150)); see_no("Summon")
    there = hero().tile
    walk_to((there[0] + 4, there[1]))
    press_text(re.compile("Line 1.*-"), nth=0); until(lambda: hero().tile == there)
