"""The minimap, the world map and the lines."""
import math
import re

from journey import *
from features.places import BOAR, CAVE_GATE, FIELD, TOWN
from features.world_map import describe_dungeons
from hud_steps import hud_button
from world_steps import OLD_BO_ON_THE_MAP, hero, run_to, spot, stand, unit


def open_map():
    press("maskCanvas")
    see("Dungeons")


def run_ends_at(tile, reach=3):
    until(lambda: math.dist(role().tile, tile) <= reach, within=40)


@journey()
def minimap_follows_a_crowd_and_folds():
    see("Lotus Town(Line 1)", re.compile(r"\d\d:\d\d"))
    few = len(step("minimap_dots"))
    command("!crowd 50")
    wait(2)
    dots = step("minimap_dots")
    equal(len(dots), few + 50)
    until(lambda: step("minimap_dots") != dots)
    picture("crowd")

    press("btn", inside="TouchSmallMap")
    gone("zuobiao")
    see("Lotus Town(Line 1)")
    role().send(0x4C63, "u8=1"); settle(); hud_button("limited"); picture("folded")  # an offer that comes is seen
    press("btn", inside="TouchSmallMap")
    widget("zuobiao"); hud_button("limited")

    for each in list(role().map.units.values())[-50:]:
        role().map.remove(each)
    until(lambda: len(step("minimap_dots")) == few)


@journey()
def spot_and_dungeon_start_their_runs():
    open_map()
    see("Lotus Town(Line 1)", "Echo Cave(0/5)")
    picture("town")
    tap((200, 170))
    wait(0.3)
    picture("route")
    run_ends_at(requests("getRoots")[-1][2:])
    press_text("Echo Cave(0/5)")
    sent("getRoots", TOWN.id, 1, *CAVE_GATE.tile)
    until(lambda: len(requests("mapDungeons")) > 1, within=8)
    see("Echo Cave(0/5)")


@journey()
def region_leads_to_another_map_and_its_monsters():
    open_map()
    press_text("Region")
    see("The Sky Isles")
    picture("region")
    press_text("Back")
    see("Dungeons")
    press_text("Region")
    press("levelMap2", nth=1)
    see("Boar Meadow(Line 1)")
    press_text("Exits")
    see("Lotus Town(1-10)")
    press_text("Monsters")
    see("Wild Boar Lv.4")
    see_no("Lotus Town(1-10)")
    picture("meadow")
    press_text("Wild Boar Lv.4")
    sent("getRoots", FIELD.id)
    see("Echo Cave(0/5)")  # the way begins in the town
    until(lambda: role().map.area is FIELD, within=40)
    arrive()
    goal = requests("getRoots")[-1][2:]
    equal(tuple(goal) in [boar.home for boar in role().map.all(BOAR)], True)
    run_ends_at(goal, reach=6)
    sent("userAttack")


@journey()
def a_battlefield_has_no_world_map():
    with server().lock:
        battlefield = server().world.open(FIELD)
        battlefield.fields["kind"] = 2
        role().move_to(battlefield)
    arrive()
    press("maskCanvas")
    see("There is no map of this place.")


@journey()
def hero_aims_at_the_monster_that_he_ran_to():
    with server().lock:
        role().move_to(FIELD)
    arrive()
    open_map()
    press_text("Monsters")
    press_text("Wild Boar Lv.4")
    until(lambda: hero().aim, within=40)
    equal(unit(hero().aim).name, "Wild Boar")


@journey()
def each_herd_has_its_own_row():
    far = spot("west_street")
    server().lose("mapInfo"); press("maskCanvas", settles=False); wait(0.5)
    herds = [(5, 1, 0, 4, "Wild Boar", *tile) for tile in (hero().tile, far)]
    role().send(0x3B01, "u16[u32 u8 u32 u16 str u8 u8] u16=0 u16 u16 u8=0 u16=0 u16=0", herds, 80, 60)
    press_text("Monsters"); press("LegionItem", nth=1)
    sent("getRoots", TOWN.id, 1, *far)


@journey()
def shown_way_leaves_the_map_to_the_finger():
    open_map()
    tap((200, 170)); wait(0.3)
    x = text("Boar Meadow").middle[0]
    drag((500, 450), by=(-200, -200)); wait(0.5)
    equal(x > text("Boar Meadow").middle[0], True)


@journey()
def hero_runs_to_another_map_and_talks():
    open_map()
    press_text("Region")
    press("levelMap2", nth=1)
    see("Boar Meadow(Line 1)")
    tap(OLD_BO_ON_THE_MAP)
    sent("getRoots", FIELD.id)
    until(lambda: role().map.area is FIELD, within=40)
    arrive()
    until(lambda: sees("Old Bo") and shown("NpcInterController"), within=40)


@journey()
def a_run_that_is_replaced_takes_its_errand_with_it():
    with server().lock:
        role().move_to(FIELD)
    arrive()
    open_map(); press_text("Monsters"); press_text("Wild Boar Lv.4"); press("close")
    x, y = hero().tile
    run_to(FIELD, (x + 2, y)); stand(); wait(3)
    equal(hero().tile, (x + 2, y))
    open_map(); press_text(re.compile("Frost Hollow")); press("close")
    run_to(FIELD, (x, y)); stand()
    equal((hero().tile, sees("You have used up today's visits.")), ((x, y), False))


@journey()
def finger_points_at_the_dungeon_of_a_task_three_times():
    for hints in 3 * [["badge", "finger"]] + [["badge"]]:
        step("task_seeks_dungeon")
        open_map()
        equal(sorted(step("dungeon_hints")), hints)
        press("close")
        wait(1)  # the window forgets the task when it has gone
    open_map()
    equal(step("dungeon_hints"), [])


@journey(role="ann")
def beginner_is_kept_from_the_fort():
    open_map()
    see("Echo Cave(0/5)"); press_text("Bandit Fort(5 visits)")
    see("This dungeon isn't open to you at the moment.")
    equal(requests("getRoots"), [])
    press_text("Region")
    press_text("Down to the Deep")
    see("Echo Cave(Line 1)")
    press_text("Region")
    see("The Deep")
    equal(enabled("levelMap2"), False)
    picture("deep")


@journey()
def bad_replies_leave_a_usable_window():
    server().refuse("mapInfo", "Not now.")
    press("maskCanvas")
    see("Not now.")
    wait(1)  # it never had a face, and has closed

    open_map()
    press_text("Region")
    server().refuse("mapInfo", "Fog hides it.")
    press("levelMap2", nth=1)
    see("Fog hides it.", "The Sky Isles")
    role().send(0x3B01, "u16=0 u16=0 u16=0 u16=0 u8=0 u16=0 u16=0")  # late: nobody waits for it
    wait(1)
    see("The Sky Isles")

    server().lose("mapInfo")
    press("levelMap2", nth=1, settles=False)
    wait(0.5)
    role().send(0x3B01, "u16=0 u16=0 u16=0 u16=0 u8=0 u16=0 u16=0")  # empty, and of no size
    see("Boar Meadow(Line 1)")
    with server().lock:
        describe_dungeons(role(), False, TOWN.id, 0)  # of the map that was shown before
    wait(1)
    see_no("Echo Cave(0/5)")
    press_text("Monsters")
    press("close")
    gone("WorldMapManager")


@journey()
def line_is_switched_by_button_and_by_number():
    open_map()
    press_text("Lines")
    see("Busy", "Calm", "Closed")
    picture("lines")
    press_text("Line 3")
    see("This line is closed.")
    press("but", nth=0)
    press_text("OK")
    see("You are on this line already.")
    press_text("Go")
    see("No line has this number.")
    press("shuru")
    press_text("2", inside="NumInputUI")
    press("enter")
    press_text("Go")
    see("Change lines:Line 2")
    press_text("OK", settles=False)
    arrive()
    see("Lotus Town(Line 2)")
    server().drop()
    until(lambda: len(requests("getRoles")) > 1)
    equal(requests("getRoles")[-1][0], 2)
