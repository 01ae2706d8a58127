"""Talking to NPCs, the task panel with its pop-up, and the daily missions."""
import copy
import dataclasses
import re
import xml.etree.ElementTree as xml
from contextlib import nullcontext

from download_steps import leave_packs, packs_are_there
from journey import *
from packages import take_layouts
from world_steps import *
from features import daily_missions, daily_tasks, tasks, team
from features.catalogue import CRESCENT, PEACH, RED_POTION, SASH
from features.dungeon_gates import SHRINE, go_in
from features.fight import hurt
from features.places import BOAR, ELDER, FIELD, GARDENER, HEALER, SLIME, SMITH, TOWN
from features.story import BELONGINGS, BOAR_HUNT, BOARS, BOUNTY, GREETING, HERBS, MAPS, SLIMES
from model import DIAMONDS, MONEY


def with_tasks(listed):
    """{task: how much of its work is done; None: it is offered}"""
    def prepare(role):
        journal = role.state(tasks.Journal)
        journal.listed, journal.finished = dict(listed), [GREETING.id]
    return prepare


def work(target, times=1):
    with server().lock:
        for _ in range(times):
            tasks.count_work(role(), target)
    settle()


def follow(goal, until_seen):
    """Taps the tracker's line, and waits through the run, whichever maps it crosses."""
    press_text(goal)
    see(until_seen, within=90); settle()


@journey(role="ann")
def the_story_begins():
    follow("Talk to Elder Shen", "Hand in"); see("Welcome to Lotus Town"); picture("greeting")
    press("tijiao"); sent("handInTask", GREETING.id); see("What you carry"); command("!task")
    follow("Green pests", "Accept"); picture("offer")
    tap((480, 100)); sent("takeTask", SLIMES.id)  # anywhere
    see("My seedlings are saved", within=120); settle(); picture("done")
    press("tijiao")
    equal(role().bag.count(PEACH) >= 3, True); see("Moon herbs", "Slime bounty")


@journey(role="ann", prepare=with_tasks({SLIMES: 0}))
def two_friends_play_the_story_together():
    friend = server().role("ben"); with_tasks({SLIMES: 0})(friend); coins = friend.purse[MONEY]
    other = second_player("ben")
    with server().lock:
        team.join(role(), friend)
    for player in nullcontext(), other:
        with player:
            command("!go meadow"); arrive(); stand_at("slimes")
    press_text("Leaf Slime 0/2")
    with other:
        see("Talk to Old Bo", within=60); picture("shared"); command("!die")
    see("My seedlings are saved", within=60)
    with server().lock:
        go_in(role(), SHRINE); go_in(friend, SHRINE)
        hurt(slime := role().map.spawn(SLIME, role().tile), slime.hp, role())
    equal((friend.exp, friend.purse[MONEY]), (3 * SLIME.experience, coins)); arrive()


@journey(role="ann", prepare=with_tasks({HERBS: 0}))
def who_has_picked_enough_herbs_brings_them():
    press_text("Moon Herb 0/2", settles=False); until(lambda: role().map.area is FIELD, within=40); arrive()
    until(lambda: role().map.area is TOWN, within=40); arrive(); see("Just what I needed", within=20)


@journey(prepare=with_tasks({BOARS: None}))
def a_reward_is_chosen_at_the_hand_in():
    talk_to(HEALER.name); see("Boars have gored"); settle(); gone("xuanzeanniu")
    press("jieshou"); see("Talk to Smith Gao", within=120)
    see("Pick one", within=120); settle()
    press("tijiao"); see("Choose your reward first."); equal(requests("handInTask"), [])
    press("xuanzeanniu", nth=0); equal(enabled("xuanzeanniu", nth=1), False)
    tap(widget("xuanzeanniu", nth=1).middle); equal(requests("handInTask"), [])
    press("xuanzeanniu", nth=0); press("xuanzeanniu", nth=1); picture("chosen")
    money, sashes = role().purse[MONEY], role().bag.count(SASH)  # of the smith's weapons only a glaive is offered to him
    press("tijiao"); sent("handInTask", BOARS.id, [SASH.id]); gone("tijiao")
    equal((role().purse[MONEY], role().bag.count(SASH), role().bag.count(CRESCENT)), (money + BOARS.money, sashes + 1, 0))


@journey(prepare=with_tasks({BOARS: 3}))
def a_hand_in_waits_for_its_detail_and_goes_out_once():
    server().delay("takenTaskDetail", 3)
    talk_to(SMITH.name); see("Pick one"); wait(0.6); picture("before_detail")
    press("tijiao"); equal(requests("handInTask"), [])
    wait(3); press("xuanzeanniu", nth=1)
    with server().lock:
        tasks.tell_listed(role())
    settle(); widget("duihao")  # the choice has outlived the list
    server().delay("handInTask", 1)
    tap((480, 100), settles=False); frames(3); tap((480, 100), settles=False); wait(2)
    equal(len(requests("handInTask")), 1); gone("tijiao")


@journey(prepare=with_tasks({BOARS: None}))
def a_task_is_taken_in_one_talk():
    press_text("Talk to Sister Lian"); see("Boars have gored", within=20); settle()
    server().delay("takeTask", 2); press("jieshou"); gone("jieshou"); sent("takeTask", BOARS.id)
    equal(len(requests("getNpcDialog")), 1)


@journey(prepare=with_tasks({BOARS: 3}))
def a_talk_waits_until_nothing_is_open():
    press_text("Talk to Smith Gao", settles=False); open_panel("RoleBag")
    until(lambda: not world().hero_runs, within=40); wait(2); see("Bag"); equal(requests("getNpcDialog"), [])
    step("close_panels"); see("Pick one"); press("close")

    stand_at("west_street"); press_text("Talk to Smith Gao", settles=False); open_panel("RoleBag")
    until(lambda: not world().hero_runs, within=40); wait(1)  # he is there
    for rooted in 1, 0:
        role().send(0x910B, "u32", rooted); frames(5)
    step("close_panels"); wait(2); equal(len(requests("getNpcDialog")), 1)


@journey(prepare=with_tasks({HERBS: None, BOAR_HUNT: None}))
def a_talk_begins_with_the_task_that_was_chosen():
    follow("Moon herbs", "Sister Lian has run out"); press("close")
    tap_unit(GARDENER.name); see("The boars dig up my beds.")


@journey(prepare=with_tasks({BELONGINGS: None}))
def who_takes_a_task_himself_is_not_talked_to_again():
    talk_to(ELDER.name); press("jieshou"); sent("takeTask", BELONGINGS.id); wait(5)
    equal(len(requests("getNpcDialog")), 1)


@journey(prepare=with_tasks({BOAR_HUNT: 0}))
def who_gives_a_task_up_on_the_way_stays():
    press_text("Wild Boar 0/3", settles=False); frames(20)
    with server().lock:
        tasks.abandon(role(), BOAR_HUNT.id)
    stand(within=3); equal(world().map, TOWN.id)


@journey(prepare=with_tasks({BOUNTY: 1}))
def the_pop_up_hears_that_the_work_is_done():
    press_text("Slime bounty"); widget("fangqi"); work(SLIME); gone("fangqi"); widget("tijiao")


WEEDING = tasks.Task(2199, "Weeding", ELDER, GARDENER, SLIME, 9, line=tasks.BRANCH, words=("", "Keep at it.", ""))


@journey(prepare=with_tasks({SLIMES: 0, WEEDING: 0}))
def an_npc_lists_his_tasks_or_says_his_line():
    talk_to(SMITH.name); see("Mind the sparks."); settle(); gone("jixu"); picture("line")
    press("close"); see_no("Mind the sparks.")
    command("!hurt 500"); talk_to(HEALER.name); see("as good as new"); equal(role().hp, role().max_hp); press("close")
    command("!go meadow"); arrive()
    server().refuse("requestNPCMissionList", "Busy")
    talk_to(GARDENER.name); see("Weeds and slimes"); settle(); gone("jixu"); press("close")
    talk_to(GARDENER.name); widget("jixu"); settle(); picture("list")
    press_text("Weeding", inside="NpcInteractUI"); see("Keep at it.")
    press("fangqi"); sent("abandonTask", WEEDING.id); gone("fangqi")


@journey(prepare=with_tasks({HERBS: 0, BOAR_HUNT: 1, BOUNTY: 0}))
def tasks_are_browsed_abandoned_and_taken_again():
    open_panel("TaskUI"); see("Look for the pale leaves."); gone("fangqi"); picture("main")
    press("zhixian"); press_text("Slime bounty", inside="TaskUI"); see("They live on Boar Meadow.")
    work(BOAR); see("They live on Boar Meadow."); picture("branch")  # a change keeps the selection
    press("fangqi"); sent("abandonTask", BOUNTY.id); widget("jieshou")
    press("backBtn")

    press_text("Slime bounty"); see("The town pays"); settle(); picture("pop_up")
    press("jieshou"); work(SLIME, 2)
    press_text("Tap for the reward"); settle()
    press("tijiao"); see("Choose your reward first.")
    press("xuanzeanniu", nth=0); tap(widget("xuanzeanniu", nth=1).middle); equal(requests("handInTask"), [])
    press("tijiao"); sent("handInTask", BOUNTY.id, [RED_POTION.id])

    open_panel("TaskUI"); press("xunlu"); gone("xunlu")
    until(lambda: role().map.area is FIELD, within=40, what="the run to the meadow")


@journey(prepare=with_tasks({BOUNTY: None}))
def a_pop_up_leaves_with_its_task():
    press_text("Slime bounty"); see("The town pays"); settle()
    with server().lock:
        role().state(tasks.Journal).listed.clear()
        tasks.tell_listed(role())
    gone("jieshou")


@journey(role="ann", prepare=with_tasks({BOAR_HUNT: None}))
def a_task_is_locked_below_its_level():
    open_panel("TaskUI"); see("(4+)", inside="TaskUI"); gone("jieshou"); picture("locked")
    press("zhuxian"); see("No task of this kind")
    press("backBtn"); command(f"!level {BOAR_HUNT.level}"); see("(new)", inside="TeamTaskTipUI")


@journey(prepare=with_tasks({MAPS: 0}))
def a_download_asks_without_wifi_and_is_counted():
    updates, pack = leave_packs()
    updates.wishes[f"/{pack.path}.zip"] = f"cut={len(pack.zip) // 2 + 1}"
    tolerate("transfer"); step("mobile_data")
    open_panel("TaskUI"); see("Load it in the background?"); equal(step("download_state")["runs"], False); picture("question")
    press_text("Cancel"); press_text(MAPS.name, inside="TaskUI"); see("Load it in the background?")
    role().send(0x240F, "str u16 u32=0", "Come!", role().map.area.id)  # a land that is there doesn't change the question
    see("Come!"); press_text("OK"); sent("isAgreeSummon", 1); see("Load it in the background?")
    press_text("OK"); see(re.compile("couldn't be loaded")); gone("xunlu")
    equal(read("wenjian"), f"1/{len(updates.later)}"); assert sees("0M/2M")  # below the box
    press_text("OK"); packs_are_there()
    press("wancheng"); sent("handInTask", MAPS.id)


@journey(prepare=with_tasks({}))
def daily_tasks_are_bought_off_and_bring_an_extra_award():
    diamonds = role().purse[DIAMONDS]
    open_panel("TaskUI"); widget("hjs"); picture("offered")
    press("h_ljwc"); picture("question")
    with server().lock:  # the round ends meanwhile: the answer was about that one
        tasks.finish(role(), daily_tasks.ROUNDS[0])
    settle(); press_text("OK"); equal(requests("finishTaskForMoney"), [])

    press("h_ljwc"); press_text("OK"); sent("finishTaskForMoney", daily_tasks.ROUNDS[1].id)
    equal(role().purse[DIAMONDS], diamonds - daily_tasks.ROUNDS[1].cost)
    widget("hlingqu"); press("backBtn")
    server().lose("offeredTaskDetail")
    open_panel("TaskUI"); widget("hlingqu")  # as it was stored
    press("zhuxian"); press("richang"); wait(2); picture("award")
    peaches = role().bag.count(PEACH)
    press("hlingqu"); gone("hlingqu"); equal(role().bag.count(PEACH), peaches + 5)
    for number in 3, 4, 5:
        see(f"Round {number}", inside="TaskUI"); press("h_ljwc"); press_text("OK")
    see("No daily task is waiting."); picture("last")
    press("hlingqu"); press("hlingqu"); see("All of today's rounds are done.")
    press("backBtn"); command("!day"); open_panel("TaskUI"); see_no("All of today's rounds are done."); press("h_ljwc"); press_text("OK")
    until(lambda: role().state(daily_tasks.Rounds).done == 1)


@journey(prepare=with_tasks({}))
def a_price_that_has_changed_is_asked_about_again():
    kind = daily_tasks.ROUNDS[0]
    open_panel("TaskUI"); press("h_ljwc"); see("Finish this task at once?"); cheaper = dataclasses.replace(kind, cost=kind.cost - 2)
    with server().lock:
        journal = role().state(tasks.Journal).listed; journal[cheaper] = journal.pop(kind)
        tasks.tell_changes(role(), (tasks.REMOVED, kind), (tasks.ADDED, cheaper))
    settle(); press_text("OK"); equal((read("num", inside="YQPopComponent"), requests("finishTaskForMoney")), (str(cheaper.cost), []))
    press_text("OK"); sent("finishTaskForMoney", kind.id)


@journey(prepare=with_tasks({}))
def nobody_pays_for_work_that_is_done_meanwhile():
    open_panel("TaskUI"); press("hjs"); open_panel("TaskUI"); press("h_ljwc"); see("Finish this task at once?")
    work(daily_tasks.ROUNDS[0].target, 3); press_text("OK")
    press("wancheng1"); sent("handInTask", daily_tasks.ROUNDS[0].id); equal(requests("finishTaskForMoney"), [])


@journey(prepare=with_tasks({}))
def an_extra_award_is_told_while_no_panel_is_open():
    with server().lock:
        for finished in daily_tasks.ROUNDS[:2]:
            tasks.finish(role(), finished)
    settle(); open_panel("TaskUI"); widget("hlingqu")


@journey(prepare=with_tasks({BOUNTY: 2}))
def the_pop_up_closes_and_still_says_why_not():
    press_text("Tap for the reward"); settle(); press("xuanzeanniu", nth=0); press("xuanzeanniu", nth=1)
    server().refuse("handInTask", result=tasks.NO_ROOM)
    press("tijiao"); gone("tijiao"); see("Make room in your bag first.")


def with_two_chests(role):
    day = daily_missions.today(role)
    day.taken = set(daily_missions.MISSIONS.values())


@journey(prepare=with_two_chests)
def each_chest_has_its_own_answer():
    open_panel("KXDailyMission", 0); press("gd1"); server().delay("reqGetDailyMissonStageReward", 1); press("lingq", settles=False)
    press("guanbianniu", settles=False); press("gd2", settles=False); wait(2)
    equal(enabled("lingq"), True); press("lingq"); gone("tanchu")
    equal(requests("reqGetDailyMissonStageReward"), [[20], [40]])


@journey(prepare=with_tasks({BOAR_HUNT: 3}))
def activity_opens_a_chest():
    with server().lock:
        tasks.finish(role(), BOAR_HUNT)
    wait(3)
    open_panel("KXDailyMission", 60); see("(1/1)", "(0/10)"); picture("day")
    press("gd1"); equal(enabled("lingq"), False); press("guanbianniu")
    press("qianwang", row="Defeat monsters"); see("outside the town")
    server().refuse("reqGetDailyMissonEventReward", "Not now.")
    press("lingqu"); see("Not now.")
    server().delay("reqDailyMissonDetail", 3); press("lingqu")  # no tap gets through until the new list
    press("gd1"); equal(enabled("lingq"), True); press("guanbianniu")
    see("Taken"); equal(read("hy"), "20"); wait(3); picture("reached")
    press("gd5"); picture("chest"); press("guanbianniu")
    peaches = role().bag.count(PEACH)
    press("gd1"); press("lingq"); gone("tanchu"); equal(role().bag.count(PEACH), peaches + 3)
    press("gd1"); equal(enabled("lingq"), False)


@journey(prepare=with_tasks({BOUNTY: None}))
def a_late_answer_leaves_open_what_has_been_opened_since():
    press_text("Slime bounty"); see("The town pays"); settle(); server().delay("takeTask", 1)
    press("jieshou", settles=False); frames(10); open_panel("TaskUI"); sent("takeTask", BOUNTY.id); wait(2)
    see("They live on Boar Meadow."); press("backBtn")


def with_boxes_in_canvases(file, layout):
    """Each as large as its slot, and the placeholder of the daily tasks over the whole page."""
    root = xml.fromstring(layout)
    for widget in root.iter():
        name = widget.get("name", "")
        if name == "h_richang":
            widget.set("z", "5")
        if name.startswith("gezi"):
            slot = widget.find("childs")
            marks, canvas = list(slot), copy.deepcopy(widget)
            canvas.attrib.update(name="kuang", x="0", y="0")
            canvas.find("layout").attrib = {"style": "NULL"}
            for mark in marks:
                slot.remove(mark)
                if mark.get("name") == "xuanzeanniu":
                    mark.attrib.update(x="0", y="0", width=widget.get("width"), height=widget.get("height"))
            canvas.find("childs")[:] = marks
            slot.append(canvas)
    return xml.tostring(root)


@journey(prepare=with_tasks({BOARS: 3}))
def rewards_are_chosen_on_layouts_of_another_make():
    take_layouts(with_boxes_in_canvases); restart()
    talk_to(SMITH.name); see("Pick one"); settle(); press("xuanzeanniu", nth=0); picture("chosen")
    tap(widget("xuanzeanniu", nth=1).middle); see("Silk Sash"); wait(1); press("close", inside="ItemDetail"); picture("closed")
    press("tijiao"); sent("handInTask", BOARS.id, [CRESCENT.id])
    with server().lock:
        for finished in daily_tasks.ROUNDS:
            tasks.finish(role(), finished)
    settle(); open_panel("TaskUI"); press("richang"); see("No daily task is waiting."); press("hlingqu"); sent("reqGetExtraTaskAward")


def before_a_level(role):
    with_tasks({HERBS: 2})(role)
    role.exp = role.max_exp - HERBS.experience


@journey(prepare=before_a_level)
def who_has_taken_a_task_is_not_talked_to_about_its_offer():
    """After his new level the game would have led him there, had he not been there already."""
    talk_to(HEALER.name); see("Just what I needed."); settle(); press("tijiao"); gone("tijiao")
    tap_unit(HEALER.name); see("Boars have gored"); wait(6); picture("offer")
    talks = len(requests("getNpcDialog")); server().lose("takeTask"); press("jieshou", settles=False)
    role().send(0x2703, "u32", BOARS.id); wait(1); equal(len(requests("getNpcDialog")), talks)
    with server().lock:
        role().state(tasks.Journal).listed[BOARS] = 0
        tasks.tell_changes(role(), (tasks.CHANGED, BOARS))
    until(lambda: role().map.area is FIELD, within=40, what="the run to the boars")


PESTS = [tasks.Task(2196 + index, f"The {pest} that come by night", SMITH, ELDER, SLIME, 9, spot="slimes", words=("", "Keep at it.", ""))
         for index, pest in enumerate(("foxes", "hares", "crows"))]


@journey(prepare=with_tasks(dict.fromkeys(PESTS, 0)))
def a_task_is_seen_where_it_takes_a_tap():
    """Less than half of the third one is in view."""
    see(re.compile("crows"), inside="TeamTaskTipUI"); picture("tracker")
