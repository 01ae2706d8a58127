"""Why the hero runs by himself, what he does when he is there, and what ends it."""
import re

from download_steps import leave_packs, move_far_away, packs_are_there
from features import tasks, team
from features.dungeon_gates import FORT_GATE, SHRINE_GATE
from features.fight import DASHING
from features.places import CAVE, ELDER, FIELD, SLIME, TOWN
from features.story import BOARS, GREETING
from features.walking import put_back
from journey import *
from model import pack
from update_server import later
from world_steps import *

TRADER = "Trader 1"


def with_tasks(listed):
    def prepare(role):
        journal = role.state(tasks.Journal)
        journal.listed, journal.finished = dict(listed), [GREETING.id]
    return prepare


def with_meditation(role):
    """Near the west street; the traders are in the east one."""
    town = role.world.map(TOWN)
    x, y = town.ground.spots["west_street"]
    town.fields |= {"low_synchro": 1, "has_sit_area": 1, "sit_area": pack("u32 u32 u32 u32=0", x, y, 64)}


def is_taken_to(area, spot_name):
    with server().lock:
        role().move_to(area, area.ground.spots[spot_name])
    arrive()


def is_put_back():
    with server().lock:
        put_back(role())
    frames(2)


def link(area, tile, line=0, seller=0):
    """A place in the chat."""
    x, y = tile
    step("chat_link", way=f"mapid={area.id}|lineid={line}|lineName=Line {line}|cx={x * 32}|cy={y * 32}|sellerId={seller}|")
    frames(2)


def link_to_stall(line=0):
    command("!traders")
    x, y = TOWN.ground.spots["east_street"]
    link(TOWN, (x - 6, y), line, server().world.role_named(TRADER).id)


def stalls_asked():
    return len(requests("AskOpenShop"))


def see_orchard(within=40):
    see("Moon Herb", inside="StallUI", within=within); equal(stalls_asked(), 1)


@journey(prepare=with_tasks({BOARS: 0}))
def the_last_errand_counts():
    press_text("Wild Boar 0/3", settles=False); frames(30)
    press("maskCanvas"); see("Dungeons"); press_text("Region"); press("levelMap2", nth=1); see("Boar Meadow(Line 1)"); settle()
    tap(OLD_BO_ON_THE_MAP); press("close")
    until(lambda: role().map.area is FIELD, within=40); arrive()
    see("Weeds and slimes", within=40)


@journey(prepare=with_meditation)
def who_goes_to_meditate_forgets_where_he_was_going():
    until(lambda: enabled("gnThird"), within=20)
    link_to_stall(line=2); frames(20); press("gnThird"); widget("HaveSitUI", within=40)
    wait(1); equal((hero().tile, stalls_asked(), sees("Change lines")), (spot("west_street"), 0, False))
    step("close_panels"); stand_at("square")
    server().delay("getRoots", 1); run_to(FIELD, FIELD.ground.spots["boars"]); press("gnThird")
    widget("HaveSitUI", within=40); wait(2); equal((role().map.area, hero().tile), (TOWN, spot("west_street")))
    step("close_panels"); link_to_stall(); press("gnThird", settles=False); widget("HaveSitUI")  # he is there
    place = hero().tile; wait(5); equal((hero().tile, stalls_asked()), (place, 0))


@journey()
def a_correction_or_a_death_only_holds_him_up():
    stand_at("meditation"); step("function", way=22); asked = len(requests("reqShowSkillUI"))
    press("bt1", settles=False); frames(20); is_put_back(); frames(20)
    command("!die"); wait(4); press_text("Revive here")
    until(lambda: len(requests("reqShowSkillUI")) > asked, within=40); wait(2)
    equal(len(requests("reqShowSkillUI")), asked + 1); key("back")
    run_to(FIELD, FIELD.ground.spots["boars"]); frames(20); is_put_back()
    until(lambda: role().map.area is FIELD, within=40); arrive()
    until(lambda: hero().tile == spot("boars"), within=40)


@journey()
def who_is_pushed_over_a_wall_goes_on():
    """The server doesn't take the places that he tells of in the air."""
    is_taken_to(FIELD, "behind_wall"); run_to(FIELD, FIELD.ground.spots["boars"]); frames(20)
    with server().lock:
        role().place(spot("before_wall"))
        role().send(0x9111, "u16 u16 u8 u16 u32 s16=0", role().x, role().y, role().facing, role().speed, role().id, result=DASHING)
    until(lambda: hero().tile[0] < spot("behind_wall")[0]); is_put_back(); until(lambda: hero().tile == spot("boars"), within=20)


@journey()
def what_else_he_does_ends_his_errand():
    def is_rooted():
        role().send(0x910B, "u32=1"); frames(5); role().send(0x910B, "u32=0")

    def loses_the_link():
        server().drop(); until(lambda: len(requests("getRoles")) > 1, within=20); wait(3)

    is_taken_to(FIELD, "slimes")
    for act in lambda: press("fastSkillNormal"), is_rooted, loses_the_link:
        link(TOWN, TOWN.ground.spots["east_street"]); frames(10); act(); wait(8)
        equal(role().map.area, FIELD)
        stand_at("slimes")


@journey()
def only_a_run_through_it_asks_a_refused_exit_again():
    is_taken_to(FIELD, "camp")
    cave, town = FIELD.ground.exits[103], TOWN.ground.exits[FIELD.id]
    stand_at((cave[0] - 5, cave[1])); server().refuse("changeMap", "Not now.")
    walk_to(cave); see("Not now."); asked = len(requests("changeMap"))
    run_to(TOWN, TOWN.ground.spots["square"]); until(lambda: role().map.area is TOWN, within=60); arrive()
    equal(len(requests("changeMap")), asked + 1)

    stand_at((town[0] - 5, town[1])); server().refuse("changeMap", "Not now.")
    walk_to(town); see("Not now."); stand_at(town)
    link(FIELD, FIELD.ground.spots["start"], line=2); see_no("Change lines")
    until(lambda: role().map.area is FIELD, within=20); arrive(); see("Change lines:", within=20)


@journey()
def a_stall_opens_on_the_other_line():
    command("!traders")
    link_to_stall(line=2); see("Change lines:", within=40); equal(stalls_asked(), 0)
    press_text("OK", settles=False); arrive(); see("Lotus Town(Line 2)"); see_orchard()
    press("close", inside="StallUI")
    link_to_stall(line=1); see("Change lines:"); press_text("OK", settles=False); arrive()  # he stands there
    until(lambda: stalls_asked() == 2)


@journey()
def a_refused_line_is_not_asked_for_again():
    stand_at("east_street"); link_to_stall(line=2); see("Change lines:", within=40)
    run_to(TOWN, spot("square")); frames(10); server().refuse("selectPelkLine")
    press_text("OK", settles=False); wait(8); see_no("Change lines:"); equal(stalls_asked(), 0)


THINKING = tasks.Task(2198, "Thinking", ELDER, None, SLIME, 1, words=("", "Keep at it.", "Well done."))


@journey(prepare=with_tasks({THINKING: 0}))
def a_pop_up_that_waits_ends_no_run():
    press_text("Leaf Slime"); widget("renwutanchu"); step("close_panels"); settle()
    link_to_stall(); open_panel("RoleBag")
    with server().lock:
        tasks.count_work(role(), SLIME)
    until(lambda: stalls_asked() == 1, within=40); wait(1); gone("renwutanchu")
    step("close_panels"); widget("renwutanchu")


@journey()
def the_way_to_a_stall_leads_over_a_fly_point():
    start, islet = FIELD.ground.fly_points[1]
    is_taken_to(FIELD, "before_fly_point"); stand_at((islet[0] + 3, islet[1]))
    link_to_stall(); until(lambda: role().map.area is TOWN, within=60); arrive(); see_orchard()


@journey(prepare=with_meditation)
def who_is_taken_elsewhere_opens_no_stall():
    link_to_stall(); frames(20); is_taken_to(FIELD, "start"); wait(3)
    is_taken_to(TOWN, "west_street"); open_panel("HaveSitUI"); command("!stones")
    press("ItemShow", inside="HaveSitUI", nth=0); wait(0.5); press_text("Use"); settle(); press_text("OK")
    see(re.compile("Cycles left")); link_to_stall(); is_taken_to(FIELD, "start"); wait(3)
    equal((stalls_asked(), role().map.area), (0, FIELD))


def follow_mate(area, tile):
    """He leads from there."""
    command("!mate"); mate = team.team_of(role()).members[1]
    with server().lock:
        team.lead(team.team_of(role()), mate)
        mate.move_to(area, tile)
    open_panel("TeamUI", 0); press_text("Follow"); step("close_panels")


@journey()
def a_follower_turns_back_on_the_next_map():
    follow_mate(FIELD, FIELD.ground.spots["boars"])
    until(lambda: role().map.area is FIELD, within=60); arrive(); wait(2)
    picture("following"); tap((519, 176))  # beside the words over his head
    asked = len(requests("followLeader")); wait(3); equal(len(requests("followLeader")), asked)


@journey()
def a_follower_comes_out_of_the_cave():
    is_taken_to(CAVE, "first_hall"); follow_mate(FIELD, FIELD.ground.spots["boars"])
    until(lambda: role().map.area is FIELD, within=20); arrive()


@journey(prepare=with_tasks({BOARS: 0}))
def a_task_shows_the_map_that_it_tracks():
    def track():
        with server().lock:
            record = tasks.record(role(), BOARS)[:-4] + pack("u16=1 u16[u32]", [FIELD.id])
            role().send(0x271B, "u16[raw]", [record])
        settle(); press_text("Wild Boar 0/3", settles=False); frames(10)

    track(); until(lambda: role().map.area is FIELD, within=40); arrive(); see("Boar Meadow(Line 1)", "Dungeons", within=10)
    before = hero().tile; wait(2); equal(hero().tile != before, True)
    press("close"); is_taken_to(TOWN, "square")
    track(); x, y = hero().tile; walk_to((x - 2, y)); is_taken_to(FIELD, "start"); wait(3); see_no("Dungeons")
    is_taken_to(TOWN, "square"); track(); role().send(0x271C, "u16[u8 raw]", [(tasks.REMOVED, pack("u32 u8=0", BOARS.id))])
    stand(within=3); equal(role().map.area, TOWN)


@journey()
def a_follower_is_asked_once_for_the_packs_ahead():
    hills = later("res30", "hills", 1000)
    step("leave_packs", port=1, lines=list(hills.lines())); step("mobile_data"); follow_mate(FIELD, FIELD.ground.spots["boars"])
    question = re.compile("pictures ahead")
    see(question, within=40); press_text("Cancel"); wait(5); see_no(question)
    role().send(0x240A, "str=", result=1); settle()  # he follows no more
    run_to(FIELD, FIELD.ground.spots["boars"]); see(question)


@journey()
def a_follower_goes_on_when_the_packs_ahead_have_come():
    move_far_away(FIELD); restart()
    leave_packs(); step("mobile_data"); follow_mate(FIELD, FIELD.ground.spots["boars"]); see(re.compile("pictures ahead"), within=40)
    step("download_behind"); packs_are_there()
    press_text("OK", settles=False); arrive(); equal((role().map.area, requests("offLine")), (FIELD, []))


@journey()
def a_follower_goes_where_he_steers():
    follow_mate(TOWN, TOWN.ground.spots["east_street"]); stand_at("west_street"); frames(40)
    with holding("yaogan", by=(-60, 0)):
        frames(20); sent_after = len(requests("getRoots")); wait(3); equal(len(requests("getRoots")), sent_after)
    until(lambda: len(requests("getRoots")) > sent_after)


def asks_in_vain(area, tile):
    server().lose("getRoots"); run_to(area, tile)


def comes_a_way(*tiles):
    """Without one it is a refusal."""
    role().send(0x9301, "u16[u16 u16] u8=1", tiles, result=0 if tiles else 2); frames(12)


@journey()
def a_way_of_the_last_map_leads_nobody():
    start, slimes = FIELD.ground.spots["start"], FIELD.ground.spots["slimes"]
    for _ in range(3):
        asks_in_vain(TOWN, spot("west_street"))
    is_taken_to(FIELD, "start"); comes_a_way(); equal(sees("There is no way there."), False)
    comes_a_way(start, slimes); equal(hero().tile, start)
    wait(10); comes_a_way(start, slimes); stand(); equal(hero().tile, slimes)  # the third one never came: this is a new wish

    asks_in_vain(FIELD, start); is_taken_to(TOWN, "square"); server().lose("getRoots"); link_to_stall()
    comes_a_way(); comes_a_way(spot("square"), (spot("east_street")[0] - 6, spot("east_street")[1])); see_orchard()


def writes_a_letter():
    open_panel("KXMailUI::writeTo", "Ann")


def finishes_the_letter():
    stand(within=40); wait(1); see("Write a mail"); step("close_panels")


@journey()
def a_gate_and_an_npc_wait_for_a_letter():
    run_to(TOWN, FORT_GATE.tile); writes_a_letter(); finishes_the_letter(); see("Bandit Fort")
    step("close_panels"); is_taken_to(FIELD, "slimes"); press("maskCanvas"); see("Dungeons"); settle()
    tap(OLD_BO_ON_THE_MAP); press("close"); writes_a_letter(); finishes_the_letter(); until(lambda: shown("NpcInterController"))
    step("close_panels"); is_taken_to(TOWN, "square"); run_to(TOWN, FORT_GATE.tile); writes_a_letter()
    stand(within=40); stand_at("square"); finishes_the_letter(); wait(1); see_no("Bandit Fort")  # he isn't there


@journey()
def a_gate_and_an_npc_wait_for_no_offer_to_bless():
    aster = server().world.population[0]
    run_to(TOWN, FORT_GATE.tile); aster.set_level(60); see("Aster has reached level 60!"); stand(); see("Bandit Fort", within=1)
    picture("gate"); step("close_panels"); press_text(re.compile("Talk to Elder Shen"), settles=False); aster.set_level(65)
    see("Aster has reached level 65!"); stand(); widget("npcname", within=1); settle(); picture("talk")
    press("close"); press("zf"); see("The blessing brings you")


@journey()
def who_seeks_a_dungeon_comes_to_its_gate():
    is_taken_to(FIELD, "start")
    step("sources", item="Moon Herb", name=TOWN.name, map=TOWN.id, tile=SHRINE_GATE.tile); settle(); press_text("Boar Den")
    until(lambda: role().map.area is TOWN, within=40); arrive(); see("Sunken Shrine", within=40); wait(1); see_no("Dungeons")


@journey()
def who_is_sent_to_a_fly_point_stays_there():
    is_taken_to(FIELD, "before_fly_point"); (_, islet), (back, _) = FIELD.ground.fly_points.values()
    for flights, start in (1, None), (3, islet):  # flown away, and back again
        if start:
            stand_at("before_fly_point"); stand_at(start)
        run_to(FIELD, back); until(lambda: hero().tile == back, within=40); wait(3)
        equal((hero().tile, len(requests("noticeEnterFlyPoint"))), (back, flights))

    goal, _ = FIELD.ground.fly_points[1]; stand_at("before_fly_point"); landed = len(requests("noticeCompleteFly"))
    server().delay("noticeEnterFlyPoint", 2); run_to(FIELD, goal)
    until(lambda: len(requests("noticeCompleteFly")) > landed, within=20); until(lambda: hero().tile == goal, within=20)
