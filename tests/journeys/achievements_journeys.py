"""Achievements, titles and rankings."""
from features.achievements import Deeds, look_for_achievements
from features.rankings import RIVALS
from journey import *
from model import MONEY
from world_steps import talk_to

SLIME_BANE = 3511


@journey()
def achievement_brings_a_title():
    money = role().purse[MONEY]
    role().state(Deeds).kills = 3
    look_for_achievements(role())
    see("First hunt")
    wait(1)
    picture("banner")
    see_no("First hunt")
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
def rankings_are_paged_and_filtered():
    talk_to("Scribe Mo")
    see("Lotus Town's Board", "Maple")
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
    press_text("Heroes")  # closing it leads back to its first list
    wait(0.5)
    equal(requests("getRankInfo")[-1][:3], [3, 5, 0])
    press_text("Tower")
    see("Not ranked")
    press_text("This week")
    see_no("Your rank")
    press_text("Highest floor")
    press("dk", nth=2)
    picture("a listed player")
    press_text("Add as friend")
    ivy = next(rival for rival in RIVALS if rival.name == "Ivy")
    equal(any(ivy.id in values or ivy.name in values for _, values in server().requests[-3:]), True)
