"""Achievements, titles and rankings."""
import dataclasses
import re
from unittest import mock

from features import fight
from features.achievements import ACHIEVEMENTS, TITLES, Deeds
from features.places import BOAR, FIELD
from journey import *
from model import MONEY
from welfare_steps import open_and_close
from world_steps import talk_to, tap_unit

SLIME_BANE = 3511


def kill_a_boar():
    with server().lock:
        role().move_to(FIELD, FIELD.ground.spots["herbs"])
    arrive()
    with server().lock:
        x, y = role().tile
        boar = role().map.spawn(BOAR, (x + 2, y))
        fight.set_hp(boar, 1)
    tap_unit(boar)
    press("fastSkillNormal", settles=False)


@journey()
def achievement_brings_a_title():
    role().state(Deeds).kills = 2
    kill_a_boar()
    see("First hunt")
    wait(1)
    picture("banner")
    see_no("First hunt")
    money = role().purse[MONEY]
    press("touxiang")
    press("chengjiu")
    see("Hunter", "3/50")
    picture("achievements")
    press("lingqu")
    see("Done")
    gone("lingqu")
    equal(role().purse[MONEY], money + 300)
    picture("title arrives")
    press("lei2")
    see("Living legend")
    press("chenghao")
    server().refuse("changeTitle", "Not just now.")
    press("qiyong")
    see("Not just now.")
    press("qiyong")  # the refusal has unchecked it
    see("Worn")
    equal(role().data["title"], SLIME_BANE)
    wait(3)
    picture("titles")
    press("qiyong")
    see_no("Worn")
    equal(role().data["title"], 0)
    press("ttm", nth=1)
    see("Reach level 50.")
    gone("qiyong")


@journey()
def a_feat_is_claimed_where_it_is_looked_at():
    role().state(Deeds).kills = 49
    more = {number: dataclasses.replace(ACHIEVEMENTS[3], goal=number) for number in range(1001, 1005)}
    with mock.patch.dict(ACHIEVEMENTS, more):
        press("touxiang"); press("chengjiu"); see("Hunter", "49/50")
        drag("cjgd", by=(0, -50)); wait(1); place = text("Defeat 50 monsters.").box
        with server().lock:
            role().world.tell("killed", role(), None)
        see("50/50"); equal(text("Defeat 50 monsters.").box, place)
        server().delay("reqAchievementGetAward", 1)
        for _ in range(2):
            press("lingqu", row="Hunter", settles=False); frames(10)
        see("Done", row="Hunter"); equal(len(requests("reqAchievementGetAward")), 1)


@journey()
def a_refused_page_gives_its_mark_back():
    press("touxiang"); press("chengjiu"); see("Hunter")
    for tab, request, words in (("lei2", "reqAchievementSubInfo", "Living legend"), ("chenghao", "titleList", "Slime Bane")):
        server().refuse(request, f"Not {tab}."); press(tab); see(f"Not {tab}."); see_no(words)
        press(tab); see(words)


@journey()
def each_title_can_be_tried_while_another_is_awaited():
    first, second = sorted(TITLES)[:2]
    role().state(Deeds).titles |= {first, second}
    press("touxiang")
    press("chengjiu")
    press("chenghao")
    for place in 0, 1:
        press("ttm", nth=place)
        server().delay("changeTitle", 1)
        press("qiyong", settles=False)
    until(lambda: role().data.get("title") == second)
    settle()
    equal(requests("changeTitle"), [[first], [second]])


@journey()
def go_tos_lead_to_their_functions():
    for function, place, panel in ((3, 0, "SkillUI"), (5, 0, "KXMagicCube"), (6, 0, "NpcMarket"), (11, 0, "ProductionUI"),
                                   (12, 0, "FightSpriteUI"), (13, 0, "KXEquipEnhance"), (31, 314, "KXLingLongTower"),
                                   (31, 315, "KXWizardUI"), (40, 452, "UndercityRankUI")):
        offer_go_to(function, place)
        press("qianwang")
        see_no("Explorer")
        open_and_close(panel)
    offer_go_to(31, 1)
    press("qianwang")
    see("Explorer")


@journey()
def go_tos_open_the_chat_and_the_guilds():
    offer_go_to(21, 0)
    press("qianwang")
    open_and_close("ChatRoomUI")
    open_and_close("KXAchievementAndTitle")
    offer_go_to(2, 0)
    press("qianwang")
    see(re.compile("[Gg]uilds?"))


def offer_go_to(function, place):
    role().send(0x5301, "u32=0 u32=1 u16=0 u32=1 u16=1 u32=1 u32=1 u16=5 str str u32=0 u32=1 u8=0 u32=0 u32 u32 u8=1",
                "Explorer", "Go and see.", function, place)
    settle()


@journey()
def rankings_are_paged_and_filtered():
    talk_to("Scribe Mo")
    see("Lotus Town's Board", "Aster")
    sent("getRankInfo", 3, 5, 0, 101)
    picture("rankings")
    for _ in range(2):
        drag("ygun", by=(0, -300))
        wait(1.5)
    see("21", "30")
    picture("third page")
    press_text("By weapon")
    sent("getRankInfo", 3, 7, 1)
    see(role().name)
    press("c")
    sent("getRankInfo", 3, 7, 2)
    picture("by weapon")
    server().refuse("getRankInfo", "Too often."); press("z"); see("Too often."); press("z"); sent("getRankInfo", 3, 7, 3)
    server().refuse("getRankInfo", "Too often."); press_text("Heroes"); see("Too often.", "By weapon"); picture("refused")
    press_text("Heroes")  # closing it leads back to its first list
    wait(0.5)
    equal(requests("getRankInfo")[-1][:3], [3, 5, 0])
    press_text("Tower")
    see("37", "29")
    press_text("This week")
    see_no("Your rank")
    press_text("Highest floor")
    press("dk", nth=2)
    picture("a listed player")
    press_text("Player information")
    widget("uitabview")
