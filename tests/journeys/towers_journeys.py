"""The two towers, from their panels to the ends of their fights, and the damage ranking of dungeons."""
import re

from dungeon_steps import before
from hud_steps import hud_button, press_hud
from journey import *
from welfare_steps import open_from_tool_bar
from world_steps import *

from features import friends, team, war_god_tower
from features.catalogue import CASKET, HERB, ORE, SASH
from features.dungeon_gates import FORT_GATE, SHRINE, SHRINE_GATE, call_team, go_in
from features.fight import hurt
from features.places import CAVE, SLIME_KING, TOWN
from features.tower_floors import LING_LONG, WAY_ON, WAY_OUT, Blessings
from features.war_god_tower import Climb
from model import DIAMONDS, MONEY, Monster, Role


def on_floor(floor, experience=0):
    def prepare(role):
        war_god_tower.put_on_floor(role, floor)
        role.state(Climb).experience += experience
    return prepare


def open_war_god_tower():
    open_panel("KXWizardUI"); see("War God Tower"); wait(0.3)


def foe():
    """When the count is over."""
    def others():
        return [unit for unit in role().map.all(Monster) + role().map.all(Role) if unit is not role()]
    until(others, within=12, what="the foe")
    return others()[0]


def beat(unit, by=None):
    hurt(unit, unit.hp, by or role())


def come_home():
    until(lambda: role().map.area is TOWN, within=15, what="the town"); arrive()


def step_on(gate):
    wait(1); tap_tile(gate, settles=False)


def meet_rival():
    open_war_god_tower(); press("pipeiduishou100")
    until(lambda: role().map.area is war_god_tower.MATCH_REALM, within=12); arrive()
    return foe()


@journey()
def floors_are_browsed_and_points_spent():
    open_from_tool_bar("huodong"); press_text("Towers"); see("Jade Pagoda", "To do"); picture("choice")
    press("qianwang2"); widget("lijijinruanniu"); equal(read("jinruxiaohao3"), "600"); picture("own_floor")
    drag((480, 420), by=(0, -200), fling=True); see("Cleared"); gone("lijijinruanniu")
    drag("tuodpngdi1", by=(0, 200)); wait(1)
    press_text("31", inside="tuodpngdi1"); see("0/80", "Veteran"); picture("match_floor")

    ore = role().bag.count(ORE)
    press("meirijiangli"); see("145"); picture("daily_reward"); press("lingjiang1"); gone("meirijiangli")
    equal(role().bag.count(ORE), ore + 6)

    wait(8); press("jifenshangdian"); see("745"); picture("shop")
    press("goumai10", row="Silk Sash"); see("545", "200/1000", "Left: 0"); sent("reqGetWizardShopBuy", SASH.id)
    press("goumai10", row="Silk Sash"); see("Sold out."); equal(len(requests("reqGetWizardShopBuy")), 1)
    press("guanbi1"); wait(5)

    press("paihangbang"); see("Tower ranking"); picture("ranking")
    drag("huadongdi1", by=(0, -260)); sent("reqGetWizardRankInfo", 2); see("11"); press("guanbi1")
    press("bangzhu"); see("Rules of the tower"); picture("rules")
    press_text("More in the climber's guide"); press("bangzhuguanbi")


@journey()
def swift_win_skips_floors():
    diamonds, experience = role().purse[DIAMONDS], role().exp
    open_war_god_tower(); promised = int(read("daliangjingyan")); press("lijijinruanniu"); see("Enter the floor?"); picture("prompt")
    press("qd", settles=False); arrive(); equal(role().purse[DIAMONDS], diamonds - 30)
    wait(2); picture("get_ready"); wait(2); picture("count")
    guard = foe(); sent("noticeEventDone", 129)
    beat(guard); see("Leave the tower"); see_no("Next floor"); step_on(WAY_OUT)  # he was the last one
    see("Floor reached", within=10); equal(read("wenzi112"), "31"); wait(0.4); picture("skip")
    come_home(); equal(role().exp, experience + 2 * promised)
    open_war_god_tower(); widget("pipeiduishou100")


@journey(prepare=on_floor(31, experience=50))
def match_is_won_for_a_first_clear():
    caskets = role().bag.count(CASKET)
    open_war_god_tower(); see("50/80"); press("pipeiduishou100"); see("Searching..."); picture("searching")
    see("The fight begins in"); picture("opponent"); press("guanbi1")
    until(lambda: role().map.area is war_god_tower.MATCH_REALM, within=12); arrive()
    beat(foe()); see("Victory"); see("+50", "20/100"); see("Tap to go on"); picture("victory")
    tap((480, 600)); see("First time here!"); wait(1); picture("first_clear"); equal(requests("leaveUnderCity"), [])
    press("fenxiang1"); see("Invite friends"); press("guanbianniu")
    press("lingqujiangli1", settles=False); come_home()
    equal(role().bag.count(CASKET), caskets + 2); equal(len(requests("leaveUnderCity")), 1)


@journey(prepare=on_floor(32, experience=10))
def lost_match_costs_a_floor_that_is_won_back():
    rival = meet_rival(); server().delay("enterGame", 3); server().drop(); arrive()
    hp = role().hp; until(lambda: role().hp < hp, what="the rival's blow")
    beat(role(), by=rival); see("Defeat"); see("-15", "75/80"); picture("defeat")
    come_home()
    beat(meet_rival()); see("Tap to go on", within=8); tap((480, 600), settles=False)
    see("You have reached floor"); wait(0.6); picture("floor_up"); come_home()


@journey()
def who_is_revived_in_a_tower_is_not_sent_home():
    with server().lock:
        role().move_to(server().world.open(war_god_tower.MATCH_REALM))
    arrive(); role().send(0x3700); wait(1); role().send(0x9904, "u64", role().unit_id); wait(5)
    equal(requests("deadSelect"), [])


@journey(prepare=on_floor(32))
def search_is_cancelled_given_up_and_bought():
    open_war_god_tower(); press("pipeiduishou100"); press("quxiaopipei1"); sent("reqWizardPkCancel")
    role().state(Climb).matches = 0
    press("pipeiduishou100"); see("The search for an opponent has ended."); gone("quxiaopipei1")
    press("gmcishu"); see("Searching..."); press("guanbi1"); press("backBtn")
    open_panel("KXLingLongTower"); press("jr"); see("Not while a match is pending.")
    see("An opponent is found. Enter?"); role().send(0x4D08); settle(); press_text("OK"); see("The fight begins in")
    see_no("An opponent is found. Enter?")


@journey(prepare=on_floor(32))
def unanswered_opponent_comes_without_the_question():
    open_war_god_tower(); press("pipeiduishou100"); press("guanbi1"); press("backBtn")
    see("An opponent is found. Enter?", within=30)
    until(lambda: role().map.area is war_god_tower.MATCH_REALM, within=12); arrive(); see_no("An opponent is found. Enter?")


@journey(prepare=on_floor(32))
def a_match_that_is_called_off_takes_its_question_along():
    open_war_god_tower(); press("pipeiduishou100"); press("guanbi1"); press("backBtn")
    see("An opponent is found. Enter?", within=30); role().send(0x4D18, "u8=0")
    see("The search for an opponent has ended."); see_no("An opponent is found. Enter?")


@journey(prepare=on_floor(32))
def an_opponent_who_is_found_too_late_leaves_nothing_behind():
    open_war_god_tower(); server().delay("reqWizardPkCancel", 1)
    press("pipeiduishou100"); press("quxiaopipei1", settles=False); role().send(0x4D08)
    see("An opponent is found. Enter?"); see_no("An opponent is found. Enter?", within=3); press("backBtn")
    open_panel("KXLingLongTower"); press("jr"); widget("qd")


def near_the_fort(role):
    on_floor(32)(role); before(FORT_GATE, TOWN)(role)


@journey(prepare=near_the_fort)
def match_begins_without_the_question_whether_to_wait():
    open_war_god_tower(); press("pipeiduishou100"); press("guanbi1"); press("backBtn")
    step_on(FORT_GATE.tile); press("baotuanjinru"); see(re.compile("Stop waiting"))
    until(lambda: role().map.area is war_god_tower.MATCH_REALM, within=12); arrive(); see_no(re.compile("Stop waiting"))


@journey(prepare=on_floor(32))
def who_follows_his_leader_into_a_dungeon_searches_no_longer():
    leader = role().world.create_role("Captain", 0, level=30)
    with server().lock:
        team.join(leader, role()); role().map.add(leader, SHRINE_GATE.tile); go_in(leader, SHRINE)
    for seconds in (0, 4):  # before an opponent is found, and after that
        open_war_god_tower(); press("pipeiduishou100"); press("guanbi1"); press("backBtn"); wait(seconds)
        with server().lock:
            call_team(leader, SHRINE)
        see(re.compile("Come along?")); settle(); press_text("OK", settles=False); arrive()
        wait(10); equal(role().map, leader.map)
        press_hud("quitDungeon"); press("agree", settles=False); arrive()
    equal(len(requests("reqWizardFight")), 2)


@journey(prepare=on_floor(32))
def refused_search_ends_behind_closed_panels():
    open_war_god_tower(); server().lose("reqWizardFight")
    press("pipeiduishou100"); see("Searching..."); press("guanbi1"); press("backBtn")
    role().send(0x4302, "str", "The door is barred."); see("The door is barred."); sent("reqWizardPkCancel")
    see("The search for an opponent has ended.")
    open_panel("KXLingLongTower"); press("jr"); see_no("Not while a match is pending.")


@journey(prepare=on_floor(32))
def search_goes_on_when_something_else_is_refused():
    open_war_god_tower(); server().lose("reqWizardFight")
    press("pipeiduishou100"); see("Searching..."); press("guanbi1"); press("backBtn"); wait(5)
    role().send(0x4302, "str", "You have only just asked."); wait(1); equal(requests("reqWizardPkCancel"), [])


@journey()
def friend_blesses_and_the_first_master_falls():
    other = second_player("veteran2")
    with other:
        helper = role()
    friends.put_on_list(role(), helper, friends.FRIENDS)
    open_panel("KXLingLongTower"); see("Moon Herb", "I am the step."); picture("pagoda")
    press("buf"); see("Blessings of friends"); press("qbtg"); equal(enabled("qbtg"), False)
    with other:
        widget("gw"); wait(1.1); picture("asked"); press("gw"); gone("gw")
    equal(helper in role().state(Blessings).given[LING_LONG], True); see("Blessed"); equal(read("buffceng"), "2")
    see(re.compile("Ask again in")); until(lambda: enabled("qbtg"), within=70); gone("cd")
    step("locate_hero", east=120, north=30)
    press("close"); press("buf"); see("Blessed", re.compile(r"\d\.\d\dKM")); picture("blessings")
    server().refuse("reqGetLingLongTowerBuff", "Not now."); press("qbtg"); see("Not now."); equal(enabled("qbtg"), True); press("close")

    money, herbs = role().purse[MONEY], role().bag.count(HERB)
    press("jr"); equal([read("jinbi"), read("text3")], ["1200", "10"]); press("qd", settles=False); arrive()
    equal(role().purse[MONEY], money - 1200); wait(2); picture("floor_one")
    beat(foe()); sent("noticeEventDone", 99); equal(role().bag.count(HERB), herbs + 1)
    wait(2); picture("gates"); step_on(WAY_OUT); come_home()
    open_panel("KXLingLongTower"); see("Cleared", "Iron Ore")
    press_text("Floor 1"); see("Defeated"); gone("jr"); picture("stamped")


@journey()
def damage_is_ranked_in_a_dungeon():
    command(f"!go {CAVE.id}"); arrive()
    boss = role().map.all(SLIME_KING)[0]
    hurt(boss, 900, friends.townsfolk(server().world)[0]); hurt(boss, 500, role())
    until(lambda: shown("wdph1") and read("wdph1") == "2")
    hurt(boss, 500, role()); until(lambda: read("mc1") == "Veteran"); equal(read("wdsh1"), "1000"); picture("ranking")
    tap(hud_button("dungeonRank")); gone("wdsh1"); tap(hud_button("dungeonRank")); equal(read("wdsh1"), "1000")


@journey()
def chests_are_picked_and_a_refused_pick_comes_back():
    step("fill_chests", war_god=True); open_panel("LingLongReward"); wait(1.2); picture("dealt")
    press("a1"); equal(requests("reqGetWizardReward"), []); wait(2.5)
    server().refuse("reqGetWizardReward", "The lid sticks.")
    press("b1"); see("The lid sticks."); equal(read("m"), "Picks left: 1")
    press("b1"); equal(read("m"), "Picks left: 0"); wait(7); picture("gold_row")
    press("g1"); sent("reqGetLingLongTowerReward"); wait(2); picture("all_open")
    press("b1"); see("Moon Herb")


@journey()
def pagoda_ranking_lists_the_hero_last():
    server().lose("reqGetLingLongTowerRank")
    step("open_pagoda_ranking"); sent("reqGetLingLongTowerRank", 0)
    row = "u8=1 u16 u8 u32 u32 str"
    role().send(0x4368, f"u8=0 {row} {row}", 1, 6, 9000, 3725, "Maple", 11, 2, 7952, 61, "Veteran")
    see("Maple", "6F", "01:02:05", "You are ahead of 99 in 100 climbers."); picture("ranking")


@journey(prepare=on_floor(31, experience=70))
def bar_in_the_open_tower_runs_into_the_next_floor():
    open_war_god_tower(); see("70/80")
    role().send(0x4D0B, "u8=1 u8=0 u32=640 u8=0 u8=31 u32=90 u8=1 u32=1015 u32=15 u16=2 u16=2 str u8=0 u8=0 u32=9", "<Ore>")
    see(re.compile("40 points, 20 experience and <Ore> x2")); settle(); press_text("OK")
    see("10/100"); wait(1); equal([read("shengceng2"), read("pipeicishu1002")], ["32", "2"]); picture("risen")
    press("huodongxianshi"); see("Special hour", "OK"); picture("special_hour"); press("queren1")


@journey(prepare=on_floor(5))
def broken_link_begins_the_count_anew_and_leaves_gates_and_skip():
    open_war_god_tower(); press("lijijinruanniu"); press("qd", settles=False); arrive(); wait(2)
    server().drop(); arrive(); beat(foe()); sent("noticeEventDone", 105); see("Next floor")
    server().drop(); press_text("Reconnect", settles=False); arrive(); see("Next floor", "Leave the tower")
    experience = role().exp; step_on(WAY_ON); see("Floor reached", within=10); equal(read("wenzi112"), "8")
    until(lambda: requests("changeMap"), within=12); arrive(); equal(role().exp, experience + 2 * war_god_tower.FLOOR_EXPERIENCE)


@journey(prepare=on_floor(5))
def skip_leads_on_to_a_guard_who_wins():
    open_war_god_tower(); press("lijijinruanniu"); press("qd", settles=False); arrive()
    beat(foe()); wait(2); see("Next floor", "Leave the tower"); picture("gates"); step_on(WAY_ON)
    see("Floor reached", within=10); equal(read("wenzi112"), "8"); wait(1.4); picture("orbs")
    until(lambda: requests("changeMap"), within=12); sent("changeMap", *WAY_ON); arrive()
    guard = foe(); sent("noticeEventDone", 108)
    beat(role(), by=guard); see("Defeat", "Tap to leave the tower"); tap((480, 600), settles=False); come_home()


@journey()
def refusals_are_told_once_and_leave_the_towers_usable():
    open_war_god_tower(); press("lijijinruanniu")
    server().refuse("reqWizardFight", "The door is barred.")
    press("qd"); equal(texts().count("The door is barred."), 1); press("qx")
    press("haiyoubaff2"); press("qbtg"); sent("reqGetLingLongTowerBuff", 1); see(re.compile("Ask again in"))
    press("close"); press("backBtn")

    open_panel("KXLingLongTower"); press("jr")
    role().purse[MONEY] = 0
    press("qd"); see("You don't have enough coins or diamonds."); settle(); press_text("OK"); press("qx")
    press_text("Floor 1"); press_text("Floor 3"); see("Halfway is"); gone("jr"); picture("third_floor")


@journey()
def servers_floors_replace_those_of_the_open_pagoda():
    open_panel("KXLingLongTower"); see("Floor 6")
    floor = "u8 u32=1005 u32=0 u8=1 u32 u32 u16=1 u16=1"
    role().send(0x4384, f"u8=2 {floor} {floor}", 2, SASH.id, SASH.icon, 1, ORE.id, ORE.icon)
    see_no("Floor 6"); equal(texts("lb"), ["Floor 2", "Floor 1"]); widget("jr"); picture("two_floors")
    press("jiangli"); see("Iron Ore")


@journey()
def replies_that_are_cut_short_change_nothing():
    open_war_god_tower(); press("jifenshangdian"); see("600", "Silk Sash")
    role().send(0x4D10, "u8=1 u32=7"); wait(0.2); equal(read("ziyuanshuliang1"), "600"); see("Silk Sash")
    press("guanbi1"); press("backBtn")
    open_panel("KXLingLongTower"); see("Floor 6")
    role().send(0x4384, "u8=2 u8=2"); role().send(0x4366, "u8=3"); wait(0.2); see("Floor 6", "I am the step.")


@journey()
def notices_come_and_go():
    step("tower_notice", floor=6); wait(1.2); see("Amber Ring"); picture("floor_reward"); see_no("Amber Ring")
    step("tower_notice", seconds=3); see("It begins in"); picture("seconds"); see_no("It begins in")
    cheers = re.compile(r"1\d{3} climbers cheer you on")
    step("tower_notice", cheers=True); wait(1.2); gone("gw"); picture("cheers"); tap(text(cheers)); see_no(cheers, within=1)


@journey(size=(1280, 720), prepare=on_floor(32, experience=40))
def towers_spread_over_a_wide_screen():
    open_panel("KXClimbTower"); see("Matches left: 3"); picture("choice")
    press("qianwang2"); see("40/100"); picture("war_god")
    press("huodongxianshi"); press("queren1"); press("paihangbang"); press("guanbi1"); press("backBtn")
    open_panel("KXLingLongTower"); see("I am the step."); picture("pagoda"); press("buf"); see("Blessings of friends")
