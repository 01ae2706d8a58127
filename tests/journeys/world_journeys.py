"""The hero on a living map."""
import math
import re

from features.places import CAVE, FIELD, TOWN
from journey import *
from world_steps import *

MOVING = 1  # the state of a report


def go_to(area, spot_name):
    x, y = area.ground.spots[spot_name]
    with server().lock:
        role().move_to(area, (x, y))
    arrive()
    equal(hero().tile, (x, y))


def go_to_meadow(spot_name):
    go_to(FIELD, spot_name)


def trail(seconds=20):
    """The tiles under the hero until he stands, and how long that took."""
    tiles, began = [], server().now()
    frames(3)
    until(lambda: tiles.append(hero().tile) or not (hero().moving or world().hero_runs), seconds, what="the hero to stand")
    frames(2)
    return tiles, server().now() - began


def is_near(tile, wanted, tiles=1):
    if math.dist(tile, wanted) > tiles * 1.5:
        raise Failure(f"{tile} is not at {wanted}")


@journey()
def hero_stands_in_the_town():
    equal((hero().name, hero().tile, world().map, world().scale), (role().name, role().tile, TOWN.id, 1))
    unit("Elder Shen")
    picture("town")
    stand_by("Elder Shen")
    tap_unit("Elder Shen")
    equal(hero().aim, unit("Elder Shen").id)
    picture("elder")


@journey()
def tap_walks_the_hero_round_a_wall():
    go_to_meadow("before_wall")
    earlier = len(requests("userMove"))
    tap_tile(spot("behind_wall"), settles=False)
    frames(6)
    picture("on_his_way")
    tiles, seconds = trail()
    equal([tile for tile in tiles if tile not in FIELD.ground.open_tiles], [])
    equal((hero().tile, role().tile), (spot("behind_wall"), spot("behind_wall")))
    reports = requests("userMove")[earlier:]
    turns = sum(before[3] != after[3] for before, after in zip(reports, reports[1:]))
    equal(2 < len(reports) <= 2 * seconds + 2 * turns + 4, True)  # start, stop and turns go out at once
    picture("arrived")


@journey()
def straight_walk_is_reported_twice_a_second():
    go_to_meadow("slimes")
    stand_at((20, 38))
    earlier = len(requests("userMove"))
    tap_tile((31, 38), settles=False)
    _, seconds = trail()
    equal(seconds <= len(requests("userMove")) - earlier <= 2 * seconds + 3, True)


@journey()
def hero_finds_a_gap_of_one_tile():
    go_to_meadow("before_gap")
    walk_to(spot("behind_gap"))
    equal(role().tile, spot("behind_gap"))


@journey()
def blocked_and_closed_in_targets_lead_as_near_as_can_be():
    go_to_meadow("before_wall")
    walk_to(spot("in_wall"))
    is_near(hero().tile, spot("in_wall"))
    stand_at("before_pen")
    walk_to(spot("in_pen"))
    is_near(hero().tile, spot("in_pen"), tiles=3)
    equal(hero().tile in FIELD.ground.open_tiles and hero().tile == role().tile, True)
    picture("at_the_pen")


@journey()
def fly_point_carries_the_hero_to_the_islet():
    go_to_meadow("before_fly_point")
    start, end = next(iter(FIELD.ground.fly_points.values()))
    tap_tile(start, settles=False)
    sent("noticeEnterFlyPoint")
    wait(0.3)
    picture("in_the_air")
    beyond = end[0] + 3, end[1] - 1  # and not on the way back
    run_to(FIELD, beyond)
    sent("noticeCompleteFly")
    wait(1); stand()
    equal(hero().tile, beyond)
    equal(len(requests("noticeEnterFlyPoint")), 1)
    picture("islet")
    run_to(FIELD, spot("boars"))
    until(lambda: hero().tile == spot("boars"), 30, what="the hero to fly back and run on")


@journey()
def who_arrives_beside_a_fly_point_can_be_sent_over_it():
    x, y = FIELD.ground.fly_points[1][1]; y -= 1  # and not on the way back
    go_to_meadow("before_fly_point"); stand_at((71, 23)); server().drop(); arrive()
    run_to(FIELD, (x + 3, y)); sent("noticeEnterFlyPoint", within=15)
    until(lambda: math.dist(hero().tile, (x + 3, y)) < 2, 20, what="the hero to be on the islet")


@journey()
def fly_point_without_an_answer_lets_the_hero_go():
    go_to_meadow("before_fly_point")
    before = hero().tile
    server().lose("noticeEnterFlyPoint")
    start, _ = next(iter(FIELD.ground.fly_points.values()))
    tap_tile(start, settles=False)
    sent("noticeEnterFlyPoint")
    wait(10)
    walk_to(before)
    equal(hero().tile, before)


def sit_down():
    command("!stones")
    go_to(TOWN, "meditation")
    open_panel("HaveSitUI")
    press("ItemShow", inside="HaveSitUI", nth=0); wait(0.5)
    press_text("Use"); settle(); press_text("OK")
    see(re.compile("Cycles left"))


@journey()
def hero_walks_after_a_sitting_however_it_ends():
    sit_down()
    server().delay("cancelHaveSit", 1)
    press("qx", settles=False); press("xl")
    wait(2)
    x, y = hero().tile
    walk_to((x + 2, y)); equal(hero().tile, (x + 2, y))
    sit_down()
    command("!die"); wait(4)
    press_text("Revive here"); stand()
    walk_to((x + 2, y)); equal(hero().tile, (x + 2, y))
    sit_down()
    go_to_meadow("before_fly_point")
    x, y = hero().tile
    walk_to((x - 2, y)); equal(hero().tile, (x - 2, y))


@journey()
def who_sits_down_on_his_way_stays():
    command("!stones"); stand_at("meditation"); open_panel("HaveSitUI")
    press("ItemShow", inside="HaveSitUI", nth=0); wait(0.5); press_text("Use"); settle()
    run_to(TOWN, spot("east_street")); press_text("OK"); see(re.compile("Cycles left"))
    place = hero().tile
    wait(3); equal(hero().tile, place)


@journey(size=(960, 640))
def pinch_zooms_between_its_limits():
    go_to_meadow("boars")
    pinch((480, 300), 60, 400)
    equal(round(world().scale, 3), 1.2)
    picture("near")
    stand_at(min(FIELD.ground.open_tiles)); equal(tile_place(hero().tile)[0] > 0, True)  # at the map's edge
    for _ in range(4):
        pinch((480, 300), 400, 40)
    equal(round(world().scale, 3), 0.3)  # the meadow's width fills the screen
    picture("far")


@journey()
def ten_others_move():
    go_to_meadow("slimes")
    command("!crowd 10")
    first = {each.id: each.tile for each in units(PLAYER)[1:]}
    equal(len(first), 10)
    moved = set()
    until(lambda: moved.update(each.id for each in units(PLAYER)[1:] if each.tile != first[each.id]) or len(moved) == 10, 200)
    picture("crowd")
    for id in first:
        until(lambda: unit(id).tile == role().map.units[id].tile, 10, what="the client to agree with the server")


@journey()
def leave_gate_asks_once_each_time():
    run_to(FIELD, FIELD.ground.spots["slimes"])
    with server().lock:
        role().move_to(server().world.open(CAVE))
        role().map.on_exit = lambda leaving: leaving.move_to(TOWN)
    arrive()
    equal(len(requests("getRoots")), 1)  # his run to the meadow doesn't lead him out again
    x, y = start = hero().tile
    step("put_leave_gate", x=x + 1, y=y - 4)
    walk_to((x + 1, y - 4))
    see("Leave the dungeon?")
    picture("question")
    press_text("Cancel")
    walk_to((x + 1, y - 4))
    see_no("Leave the dungeon?")
    walk_to(start)
    walk_to((x + 1, y - 4))
    press_text("OK", settles=False)
    sent("changeMap", x + 1, y - 4)
    arrive()
    equal(world().map, TOWN.id)


@journey()
def run_goes_on_behind_an_exit():
    before = hero()
    run_to(FIELD, FIELD.ground.spots["behind_wall"])
    wait(1)
    picture("running")
    until(lambda: scene() == "loading", 60)
    arrive()
    equal((world().map, hero().name, hero().hp), (FIELD.id, before.name, before.hp))
    equal(find_unit("Elder Shen"), None)
    unit("Old Bo")
    stand()
    equal(hero().tile, spot("behind_wall"))
    picture("meadow")


@journey()
def the_answer_to_an_earlier_run_does_not_end_the_next():
    (x, y), (far_x, far_y) = hero().tile, FIELD.ground.spots["behind_wall"]
    step("run_to", map=TOWN.id, x=x, y=y, line=0, name="")
    run_to(FIELD, (far_x, far_y))
    until(lambda: scene() == "loading", 60)
    arrive(); stand()
    equal(hero().tile, (far_x, far_y))


@journey()
def who_steers_before_he_is_told_the_way_stays():
    x, y = hero().tile
    server().delay("getRoots", 2)
    run_to(TOWN, spot("west_street"))
    with holding("yaogan", by=(0, 50)):
        wait(0.7)
    stand()
    place = hero().tile
    wait(3)
    equal((hero().tile, place[1] > y), (place, True))


@journey()
def target_on_another_line_asks_to_change():
    run_to(TOWN, hero().tile, line=7, name="Elder Shen")
    see("Elder Shen")
    picture("question")
    press_text("OK"); sent("selectPelkLine", 7); see("There is no such line.")


@journey()
def the_answer_about_a_line_outlives_the_run():
    x, y = hero().tile
    server().lose("selectPelkLine")
    run_to(TOWN, (x, y), line=7, name="Elder Shen"); see("Elder Shen"); settle()
    run_to(TOWN, (x, y), line=3, name="Old Bo"); settle()
    press_text("OK"); sent("selectPelkLine", 7)  # not where he was sent meanwhile
    see("Old Bo"); settle(); press_text("Cancel")
    run_to(TOWN, (x + 3, y), line=5, name="the well"); see("the well"); settle()  # he has walked, and asks himself
    run_to(TOWN, (x, y)); stand()
    server().lose("selectPelkLine"); press_text("OK", settles=False); sent("selectPelkLine", 5)


@journey()
def two_clients_see_each_other_walk():
    other = second_player()
    x, y = hero().tile
    walk_to((x + 4, y + 2))
    mine = hero()
    with other:
        until(lambda: unit(mine.id).tile == mine.tile)
        walk_to((x - 3, y + 2))
        theirs = hero()
        picture("second")
    until(lambda: unit(theirs.id).tile == theirs.tile)
    equal(unit(theirs.id).name, theirs.name)
    picture("first")


@journey()
def twenty_map_changes_leave_nothing_behind():
    def to_cave_and_back():
        for area in (CAVE, FIELD):
            with server().lock:
                role().move_to(area)
            arrive()

    to_cave_and_back()
    after_two = census()
    for _ in range(9):
        to_cave_and_back()
    equal(census(), after_two)
