"""Dungeons: the choice at a gate, comments, a run, the spoils, the seats, and the ways to a gate."""
import re

from dungeon_steps import *

from features import mail, team
from features.auto_fight import AutoFight
from features.catalogue import CASKET, SIGNET, STAFF
from features.dungeon_comments import board
from features.dungeon_gates import (FIRST, FIRST_GATE, FORT, FORT_GATE, HOLLOW_GATE, HOLLOWS, SHRINE, SHRINE_GATE, call_team,
                                    go_in)
from features.dungeon_runs import BOSS, COINS, TIME_LIMIT, Spoils
from features.dungeon_seats import holders_of, seat_of
from features.places import BANDIT, BOAR, CAVE, CAVE_BOAR, FIELD, SLIME_KING, TOWN
from hud_steps import press_hud
from model import DIAMONDS, MONEY


def enter(place):
    with server().lock:
        go_in(role(), place)
    arrive()
    sent("noticeEventDone", 1, within=10)


def reach_boss():
    for wave in (BANDIT, CAVE_BOAR):
        until(lambda: living(wave), within=15); wait(1); fell()
    until(lambda: living(SLIME_KING), within=10)


@journey(prepare=before(SHRINE_GATE, TOWN))
def dungeon_is_cleared():
    caskets = role().bag.count(CASKET)
    step_on(SHRINE_GATE); see("Sunken Shrine", "5/5"); wait(6); picture("plain_page")
    press("enter", settles=False); arrive(); see("Time left 10:00"); picture("arrival")
    reach_boss(); wait(1); picture("boss_comes")
    wait(2); press_hud("openTempBag"); picture("spoils")
    equal([shown("ItemShow", inside=f"item{cell}") for cell in range(3)], [True, True, False])
    press("close"); equal(requests("getDungeonTempAward"), [])
    fell(); see("Dungeon cleared", within=10); equal(read("num1"), "800"); wait(1); picture("score")
    server().refuse("leaveUnderCity", "The gate is stuck."); press("button"); see("The gate is stuck."); gone("button")
    press_hud("quitDungeon"); press("agree", settles=False); arrive(); equal(world().map, TOWN.id)
    press("but6"); picture("claim"); press("lingqu")
    equal((role().bag.count(CASKET), len(requests("leaveUnderCity"))), (caskets + 1, 2))


@journey()
def a_wave_whose_end_was_never_reported_is_over():
    enter(SHRINE); until(lambda: living(BANDIT), within=15); wait(1)
    server().lose("noticeEventDone"); fell(); sent("noticeEventDone", 2); server().drop(); arrive()
    until(lambda: living(CAVE_BOAR)); wait(1); fell(); until(lambda: living(SLIME_KING), within=10); wait(5)
    server().lose("noticeEventDone"); fell(); sent("noticeEventDone", BOSS)
    server().drop(); press_text("Reconnect", settles=False); arrive(); see("Dungeon cleared", within=10)


@journey(prepare=before(FIRST_GATE, TOWN))
def first_dungeon_teaches_to_fight():
    step_on(FIRST_GATE); see("Willow Burrow"); press("enter", settles=False); arrive()
    sent("noticeEventDone", 1, within=10)
    for words, button in (("attack", "fastSkillNormal"), ("harder", "fastSkillFirst"), ("yourself", "guaji")):
        see(re.compile(words), within=5); picture(words); press(button); see_no(re.compile(words))
    picture("settings"); press("kqgj"); sent("startAutoFight")
    until(lambda: requests("leaveUnderCity"), within=120); arrive(); equal(world().map, TOWN.id)


@journey(role="ann", prepare=before(FIRST_GATE, TOWN))
def refused_entry_of_the_first_dungeon_leaves_a_way_out():
    step_on(FIRST_GATE); see("Willow Burrow")
    role().send(0x4393, "u8=0 u32=107 u32=0 u32=3 str=1 str u16=0 u32=1 u32=0 u32=0 u32=0", "No way back")
    see("No way back"); gone("close")
    press("enter"); see("Your level doesn't fit this place."); press("close")
    see_no("No way back")


@journey()
def hero_revives_in_a_dungeon_until_he_stays_down():
    command("!die"); press("death_btn2"); gone("KillPopup")  # less than 30 seconds before
    enter(SHRINE); wait(5); diamonds = role().purse[DIAMONDS]
    command("!die"); see("Fallen 1 of 4"); equal((read("no6"), read("no8")), ("0", "3")); picture("fallen")
    server().drop(); arrive(); equal((read("no6"), read("no8")), ("0", "3"))
    press("death_btn2"); gone("death_btn2"); equal(role().purse[DIAMONDS], diamonds)
    command("!die"); widget("death_btn2"); wait(25); press("death_btn2"); equal(read("num"), "10"); picture("price")
    server().delay("deadSelect", 7); press_text("OK", settles=False); wait(8)
    equal((hero().dead, requests("leaveUnderCity"), role().purse[DIAMONDS]), (False, [], diamonds - 10))
    command("!die"); until(lambda: requests("leaveUnderCity"), within=35); arrive()
    equal((world().map, hero().dead), (TOWN.id, False))


@journey()
def who_lacks_the_diamonds_for_his_revival_can_leave():
    enter(SHRINE); wait(5); role().pay(DIAMONDS, role().purse[DIAMONDS]); command("!die"); press("death_btn2"); gone("death_btn2")
    command("!die"); press("death_btn2"); press_text("OK"); see("You don't have enough diamonds.")
    press("death_btn1"); press_text("OK", settles=False); arrive(); equal((world().map, hero().dead), (TOWN.id, False))


@journey()
def the_fallen_keeps_his_choice_until_the_server_lets_him_out():
    enter(SHRINE); wait(5); command("!die"); widget("death_btn1")
    server().refuse("leaveUnderCity", "The gate is stuck.")
    press("death_btn1"); press_text("OK"); see("The gate is stuck.")
    press("death_btn1"); press_text("OK", settles=False); arrive(); equal(world().map, TOWN.id)


@journey()
def dungeon_is_left_early():
    enter(SHRINE); wait(5); picture("clock"); press_hud("quitDungeon"); see("This run is used up."); picture("prompt")
    press("agree", settles=False); arrive(); equal(world().map, TOWN.id)


@journey()
def who_starts_anew_when_his_time_is_up_begins_outside():
    enter(SHRINE); skip(TIME_LIMIT + 1); restart(); equal(world().map, TOWN.id)


@journey()
def score_that_comes_late_closes_at_a_tap():
    role().send(0x4317, "u32=0 u32=0 u32=0 str= u16[u8 u32] u16[u32=0 u32 u32=1 u16]", [], []); see("Dungeon cleared")
    server().refuse("leaveUnderCity", "You are outside."); press("button"); see("You are outside."); gone("button")
    widget("touxiang")


@journey()
def each_way_out_asks_and_leads_through_its_own_gate():
    command(f"!go {CAVE.id}"); arrive(); role().send(0x9019, "u16=0 u8=0 str=Exit u16 u16", 17, 38)
    walk_to((17, 38)); see("Leave the dungeon?"); press_text("Cancel"); walk_to((10, 37))
    see("Leave the dungeon?"); press_text("OK"); sent("changeMap", 9, 37)


@journey()
def vote_ends_for_who_goes_in_by_himself():
    role().send(0x4303, "u32 u32 str", FORT.area.id, 60, "Mei enters. Come along?"); see("Mei enters. Come along?")
    with server().lock:
        role().move_to(FIELD)
    arrive(); see("Mei enters. Come along?"); enter(SHRINE); see_no("Mei enters. Come along?")


@journey(prepare=before(FORT_GATE, TOWN))
def comments_are_read_and_written_before_the_queue():
    step_on(FORT_GATE); see("Bring potions.", "(99+)"); picture("match_page")
    press("ding11", nth=1); see("(31)"); press("cai11", nth=1); see("You have voted on this already.")
    drag("huadong", by=(0, -200)); see("The second wave is the worst."); picture("second_page")

    press("pinglun"); see("Who wants to team up?", inside="DungeonCommentUI")
    server().refuse("voteDungeonComm", "Not now."); press("flower", nth=0); see("Not now."); equal(read("num", nth=0), "120")
    press("fasong"); see("Write something first.")
    type_text("<b>1 < 2", into="kuang1"); press("biaoqing"); picture("faces"); press("usertag", nth=2); picture("preview")
    press("fasong"); see("Your comment is posted."); picture("posted")
    equal(board(role().world, FORT.area.id)[0].text, "<b>1 < 2/wi")
    press("close", inside="DungeonCommentUI")

    silver = role().purse[MONEY]
    press("kuaisupipei"); see("Entry costs 500 coins. Go in?"); press_text("OK"); see("Waiting for a place"); picture("queue")
    until(lambda: role().map.area is FORT.area); arrive(); equal(role().purse[MONEY], silver - 500)


@journey(prepare=before(FORT_GATE, TOWN))
def page_returns_after_the_queue_and_closes_untouched():
    step_on(FORT_GATE); press("kuaisupipei"); press_text("OK"); see("Waiting for a place")
    command("!unqueue"); see_no("Waiting for a place"); until(lambda: len(requests("getDungeon")) == 2); see("Bring potions.")
    gone("kuaisupipei", within=6)


@journey(prepare=before(FORT_GATE, TOWN))
def whatever_the_server_says_about_an_entry_gives_the_taps_back():
    step_on(FORT_GATE)
    for code in (0x4394, 0x4399, 0x439D, 0x439F, 0x43C1, 0x4302):
        server().lose("enterDungeon"); press("kuaisupipei"); press_text("OK", settles=False)
        role().send(code, "str", f"Not by {code:x}.", result=1); see(f"Not by {code:x}.")


@journey(prepare=before(HOLLOW_GATE, FIELD))
def difficulty_is_changed():
    step_on(HOLLOW_GATE); see("Frost Boar's den")
    press_text("Tap to keep this open"); wait(8); press("but3"); see("The ice dragon's lair"); picture("graded_page")
    server().refuse("enterDungeonPve", "The hall is full."); press("but4"); see("The hall is full.")
    press("but4", settles=False); arrive(); equal(world().map, HOLLOWS[2].area.id)


@journey(prepare=before(SHRINE_GATE, TOWN))
def server_lays_lists_over_a_page():
    step_on(SHRINE_GATE); command("!invitable"); see("Invited", "In a dungeon"); picture("invites")
    # Only the list of drops has an "item1". A server may count one more than it lists.
    role().send(0x4399, "u16=3 u32=10 u32=0 u16=2 u32=11 u32=0 u16=3"); widget("item1")
    command("!drops"); picture("drops")


@journey(prepare=before(SHRINE_GATE, TOWN))
def refused_page_closes_and_a_link_has_no_way_in():
    from features.dungeon_gates import describe

    server().refuse("getDungeon", "It is flooded."); tap_tile(SHRINE_GATE.tile, settles=False); see("It is flooded.")
    stand(); walk_to((SHRINE_GATE.tile[0], SHRINE_GATE.tile[1] - 3)); step_on(SHRINE_GATE); press("close")
    with server().lock:
        describe(role(), FORT.area.id)
    see("Bandit Fort", "0/5"); equal([shown(name) for name in ("kuaisupipei", "baotuanjinru")], [False, False]); picture("link")


@journey()
def seat_is_taken_and_its_yield_claimed():
    command("!seat"); widget("but2"); server().drop(); arrive(); widget("but2"); settle()
    holders_of(server().world, SHRINE.area.id)[1] = server().world.population[-1]  # who was quicker
    press("but3"); see("That seat isn't to be had."); settle(); press("but2"); picture("choice")
    command("!seat"); press("but3"); equal(seat_of(role()), (SHRINE.area.id, 3))
    command("!seat"); see(re.compile("holds seat 3")); settle(); picture("notice"); press("but3")
    open_panel("UndercityRankUI"); equal(read("paiming"), "3"); press("lingqu"); see("Hold your seat for ten minutes first.")
    press("xuanzeanniu"); picture("realms"); press("mijingxuanze", nth=1); equal(read("xuanzename"), "Bandit Fort")
    server().refuse("getDungeonRank"); press("xuanzeanniu"); press("mijingxuanze", nth=0); see("Not now."); equal(read("xuanzename"), "Bandit Fort")
    silver = role().purse[MONEY]
    skip(600); settle(); picture("claimable"); press("lingqu", settles=False); wait(1); picture("coins")
    until(lambda: read("jinqianshuzhi") == str(role().purse[MONEY]) and role().purse[MONEY] >= silver + 600)
    role().send(0x43AC, "u32=3 u32=0 str=Shrine u32 u32=10 u32 u32=0 u16=0", 108100, 108100)
    see("30h01min 40s"); equal(read("time"), "30:01:40")


@journey()
def who_loses_his_seat_is_paid_and_told():
    holder, other = role(), second_player("veteran2")
    command("!seat"); press("but3"); skip(3600); coins = holder.purse[MONEY]
    with other:
        command("!seat"); press("but3"); successor = role()
    see(re.compile("Veteran2.* holds seat 2")); settle(); picture("lost"); press("but3")
    assert holder.purse[MONEY] >= coins + 60 * 70
    server().delay("enterGame", 4); server().drop(successor); command("!seat"); press("but3")
    assert "Veteran has taken your seat" in successor.state(mail.Box)[0].text


@journey()
def reminder_leads_to_a_gate_on_another_map():
    command("!remind stages"); see("Take part?"); picture("reminder"); press("yes")
    see("Frost Hollow"); picture("stages"); press("qianwang0", settles=False)
    until(lambda: role().map.area is FIELD, within=30); arrive()
    see("Frost Boar's den", within=30)


@journey()
def reminders_wait_for_the_way_out():
    enter(SHRINE); wait(5); command("!remind escort"); command("!remind towers"); wait(3); see_no("Take part?")
    role().send(0x439B, "u32 u16 u16", 5405, 9, 9); see("Time left 01:30:05"); picture("hours")
    press_hud("quitDungeon"); press("agree", settles=False); arrive()
    see(re.compile("towers. Take part?"), within=15); press("no"); wait(3); see_no(re.compile("Take part?"))  # only the newest


@journey()
def realms_have_pictures():
    open_panel("KXCengJinUI", 2, 321); see("Secret realms"); picture("realms")


@journey(prepare=before(FORT_GATE, TOWN))
def gate_opens_to_who_could_not_run_elsewhere():
    x, y = FORT_GATE.tile
    stand_at((x, y - 6))
    server().refuse("getRoots", result=2); run_to(TOWN, (x, y)); see("There is no way there.")
    with holding("yaogan", by=(0, 50)):
        widget("close")
    see("Bandit Fort")


def follow_to_the_gate():
    leader = role().world.create_role("Captain", 0, level=30)
    with server().lock:
        role().map.add(leader, SHRINE_GATE.tile); team.join(leader, role()); go_in(leader, SHRINE)
    open_panel("TeamUI"); press("duiwuxinxianniu"); press_text("Follow"); see("(8)", within=10)
    return leader


@journey(prepare=before(SHRINE_GATE, TOWN))
def follower_speaks_on_as_he_is_asked():
    follow_to_the_gate(); step("close_panels"); at = finger_down("quyu1"); see("(8)", within=10); picture("asked")
    equal(step("voice"), "recording"); finger_up(at)


@journey(prepare=before(SHRINE_GATE, TOWN))
def follower_stays_when_the_team_ends():
    follow_to_the_gate()
    with server().lock:
        team.leave(role())
    gone("daojishi"); wait(10); equal(requests("enterDungeon"), [])


@journey(prepare=before(SHRINE_GATE, TOWN))
def follower_stays_when_he_falls_or_his_leader_comes_back():
    leader = follow_to_the_gate(); command("!die"); gone("daojishi")
    press_text("Revive here"); see("(8)", within=15)
    with server().lock:
        leader.map.remove(leader); role().map.add(leader, SHRINE_GATE.tile)
    gone("daojishi"); wait(10); equal(requests("enterDungeon"), [])


@journey(prepare=before(SHRINE_GATE, TOWN))
def nobody_follows_without_a_team():
    """On a server that doesn't answer who has none."""
    follow_to_the_gate(); role().send(0xD0B4); gone("daojishi"); asked = len(requests("followLeader")); wait(12)
    equal((len(requests("followLeader")), requests("enterDungeon")), (asked, []))


@journey(prepare=before(SHRINE_GATE, TOWN))
def who_goes_back_follows_no_longer():
    follow_to_the_gate(); key("back"); press_text("Cancel"); gone("daojishi")
    asked = len(requests("followLeader")); wait(12); equal((len(requests("followLeader")), requests("enterDungeon")), (asked, []))


@journey(prepare=before(SHRINE_GATE, TOWN))
def who_is_not_let_in_follows_no_longer():
    follow_to_the_gate(); server().refuse("enterDungeon", "You have no runs left today.")
    press("yes"); see("You have no runs left today."); asked = len(requests("followLeader")); wait(5)
    equal((len(requests("followLeader")), len(requests("enterDungeon"))), (asked, 1))


@journey(prepare=before(SHRINE_GATE, TOWN))
def a_follower_is_asked_once_whether_he_comes_along():
    leader = role().world.create_role("Captain", 0, level=30)
    for answer in ("Cancel", "OK"):
        with server().lock:
            if leader.map:
                leader.map.remove(leader)
            role().map.add(leader, SHRINE_GATE.tile)
            if not team.team_of(leader):
                team.join(leader, role())
        open_panel("TeamUI"); press("duiwuxinxianniu"); press_text("Follow"); wait(5)
        with server().lock:
            call_team(leader, SHRINE); go_in(leader, SHRINE)
        see(re.compile("Come along?")); wait(12); gone("daojishi"); server().delay("enterUnderCityVote", 3)
        press_text(answer, settles=False); wait(2); gone("daojishi"); wait(2)
        if answer == "Cancel":
            wait(12); equal(role().map.area, TOWN)
    arrive(); equal((role().map, requests("enterDungeon")), (leader.map, []))


@journey(prepare=before(SHRINE_GATE, TOWN))
def who_may_not_leave_fights_on():
    enter(SHRINE); server().refuse("leaveUnderCity", "You are fighting.")
    press_hud("quitDungeon"); press("agree"); see("You are fighting."); reach_boss()


@journey(prepare=before(FORT_GATE, TOWN))
def spoils_are_offered_again_when_the_bag_has_room():
    with server().lock:
        role().state(Spoils).counts[STAFF] = 2
        while role().bag.free_slots():
            role().give(SIGNET)
    command("!go meadow"); arrive(); press("lingqu"); see("Your bag is full."); gone("lingqu")
    with server().lock:
        role().take(SIGNET)
    wait(2); gone("lingqu")
    with server().lock:
        role().take(SIGNET)
    press("lingqu"); equal(role().state(Spoils).counts, {})


@journey(prepare=before(SHRINE_GATE, TOWN))
def follower_goes_after_his_leader():
    leader = follow_to_the_gate(); picture("countdown")
    until(lambda: requests("enterDungeon"), within=11); arrive()
    equal((role().map, len(requests("enterDungeon"))), (leader.map, 1))


@journey()
def follower_strikes_beside_his_leader_and_waits_for_him():
    leader = role().world.create_role("Captain", 0, level=30); x, y = spot("square")
    with server().lock:
        role().map.add(leader, (x, y)); team.join(leader, role())
        boars = [role().map.spawn(BOAR, (x + 5, y)) for _ in range(4)]
    open_panel("TeamUI"); press("duiwuxinxianniu"); press_text("Follow"); step("close_panels")
    press("guaji"); press("kqgj"); until(lambda: all(boar.dead for boar in boars), within=10)
    where = leader.map
    with server().lock:
        where.remove(leader); server().world.tell("left_world", leader)
    wait(3)
    with server().lock:
        where.add(leader, (x - 12, y))
    until(lambda: role().tiles_to(leader) < 3, within=10)


@journey(prepare=before(FORT_GATE, TOWN))
def team_goes_in_and_bids_for_its_loot():
    command("!mate"); step_on(FORT_GATE); press("ding11", nth=1); command("!mate")
    until(lambda: shown("name3")); equal([read("name1"), shown("name4")], [role().name, False]); picture("team")
    press("baotuanjinru", settles=False); arrive(); reach_boss(); wait(3)
    with server().lock:
        role().send(0x43D5, "u32 u16=2 u8:gained=0 u16 u32", CASKET.id, CASKET.quality, CASKET.icon)
    wait(0.5); press_hud("openTempBag"); widget("ItemShow", inside="scoll1"); picture("two_lists"); press("close")
    fell(); see("Dungeon cleared", within=10); picture("score")
    until(lambda: requests("leaveUnderCity"), within=11); arrive(); widget("jingjia", within=15); picture("auction")


@journey(prepare=before(FORT_GATE, TOWN))
def a_mate_who_comes_late_and_loses_his_link_has_his_share():
    leader, other = role(), second_player("veteran2")
    with other, server().lock:
        team.join(leader, mate := role())
    command("!mate"); step_on(FORT_GATE); press("baotuanjinru", settles=False); arrive()
    with other:
        see(re.compile("Come along?")); settle(); picture("vote"); press_text("OK", settles=False); arrive()
    equal(mate.map, leader.map); until(lambda: living(BANDIT), within=15); wait(3)  # he is still dropping in when they come
    reach_boss(); equal([event for event in requests("noticeEventDone") if event != [1]], [[2], [2], [4], [4]])
    coins = mate.purse[MONEY]
    server().delay("enterGame", 4); server().drop(mate); fell(); see("Dungeon cleared", within=10)
    with other:
        arrive(); see("Dungeon cleared"); picture("his_score")
    equal(mate.purse[MONEY], coins + COINS)
    with other:
        widget("jingjia", within=20); picture("his_auction")


@journey()
def reminders_open_their_activities():
    command("!guildlead")
    for activity, title in (("meditation", "Meditation"), ("towers", "Jade Pagoda"), ("guild", "Guild battle"),
                            ("bigworld", "The big world")):
        command(f"!remind {activity}"); widget("yes"); press("yes"); see(title)
        press("guanbianniu" if shown("guanbianniu") else "close"); see_no(title)


@journey()
def idle_hero_is_sent_to_his_task():
    skip(301); see(re.compile("Nothing to do?")); picture("idle")
    tile = role().tile; press("yes", settles=False); until(lambda: role().tile != tile)


@journey()
def dungeon_tells_of_doors_drops_and_calls():
    enter(SHRINE); wait(5); x, y = role().tile
    with server().lock:
        role().send(0x439E, "str str u16", "Aster", CASKET.name, CASKET.quality)
        role().send(0x43A2, "u32 u16 u32=1", role().id, CASKET.quality)
    see(re.compile("Aster")); picture("drop"); wait(6)
    with server().lock:
        role().send(0x43D4, "u32=9 u8=0 u8=0")
    see(re.compile(r"door.* 8\b")); picture("door")
    with server().lock:
        role().send(0x43B6, "u32=0 u16 u16 u32=90 u8=1", x + 6, y + 2)
    wait(10); see(re.compile("01:2")); picture("next_floor")
    with server().lock:
        role().send(0x4314, "u32=77 u32=20 str", "Aster calls for help.")
    see("Aster calls for help."); settle(); picture("call"); press_text("OK"); sent("callFriendAnswer", 77, 1)


@journey()
def the_newer_call_of_a_friend_takes_the_place_of_his_older_one():
    with server().lock:
        for friend, sentence in ((77, "Aster calls into the Crypt."), (78, "Bram calls."), (77, "Aster calls into the Volcano.")):
            role().send(0x4314, "u32 u32=20 str", friend, sentence)
    see("Bram calls."); settle(); press_text("OK"); sent("callFriendAnswer", 78, 1)
    see("Aster calls into the Volcano."); settle(); press_text("Cancel"); see_no(re.compile("calls"))
    equal(len(requests("callFriendAnswer")), 2)
    with server().lock:
        for sentence in ("Remove Bram?", "Remove Bram now?"):
            role().send(0x430F, "u32=77 u32=78 str u32=20", sentence)
    see("Remove Bram now?"); settle(); press_text("OK"); see_no(re.compile("Remove")); equal(len(requests("kickoutUCTeamVote")), 1)


@journey()
def a_newer_vote_takes_the_place_of_the_former_about_the_same_dungeon():
    with server().lock:
        for place, seconds, name in ((SHRINE, 60, "Ann"), (FORT, 3, "Mei"), (FORT, 60, "Bram")):
            role().send(0x4303, "u32 u32 str", place.area.id, seconds, f"{name} enters. Come along?")
    wait(4); see("Ann enters. Come along?"); server().lose("enterUnderCityVote"); press_text("Cancel")
    see("Bram enters. Come along?"); press_text("OK"); see_no(re.compile("Come along?")); sent("enterUnderCityVote", FORT.area.id, 1)


def revives_by_himself(role):
    role.state(AutoFight).settings["revives"] = 1


@journey(prepare=revives_by_himself)
def auto_fight_revives_only_for_free():
    enter(SHRINE); press("guaji"); press("kqgj")
    command("!die"); sent("deadSelect", 3); until(lambda: not hero().dead)
    command("!die"); widget("death_btn2"); wait(2); equal((hero().dead, len(requests("deadSelect"))), (True, 1))


@journey()
def words_of_success_and_failure_sweep_by():
    for kind, word in ((2, "success"), (3, "failure")):
        step("sweep_word", kind=kind); wait(1); picture(word); wait(2.5)
    equal(len(requests("getDungeonPlayerNum")), 2)


@journey()
def server_replaces_the_spoils_of_the_open_bag():
    def list_spoils(*counts):
        with server().lock:
            role().send(0x43A0, "u16[u32 u32 u16 u16 u8]", [(CASKET.id, CASKET.icon, count, quality, 1)
                                                            for quality, count in enumerate(counts)])
        wait(0.5)
        return [read("ItemShow", inside=cell) for cell in ("item0", "item1") if shown("ItemShow", inside=cell)]

    open_panel("TempBagUI")
    equal(list_spoils(17, 23), ["23", "17"]); picture("best_first")
    equal(list_spoils(41), ["41"])
