"""The first minute of a new role, which the game plays without its server."""
import dataclasses
import math

from features import prologue
from features.places import FIELD, TOWN
from journey import *
from scripts_steps import *
from world_steps import *

BOAR, KING = "Mist Boar", "King of the Mist"


def lead_to(area):
    with server().lock:
        role().move_to(area)
    arrive()


@journey(role="ann", prepare=prologue.begin)
def new_role_fights_alone_and_comes_to_town():
    see(re.compile("Drag the wheel"))
    picture("road")
    unhurt = hero().hp
    walk_to((31, 35))
    see(re.compile("Boars"))
    until(lambda: hero().hp < unhurt, within=10, what="a boar's bite")
    picture("boars")
    strike_down(BOAR)

    see(re.compile("Their master")); assert math.dist(hero().tile, unit(KING).tile) < 4
    for button in ("fastSkillThird", "fastSkillFirst", "fastSkillSecond"):
        wait(2)
        before = unit(KING).hp
        press(button, settles=False)
        until(lambda: unit(KING).hp < before, what=f"the skill of {button}")
        picture(button)
    strike_down(KING)

    see(re.compile("The road is free"))
    wait(2)
    picture("iron")
    tap_unit(units(GATHERABLE)[0].id); widget("btn1")
    picture("weapons")
    press("btn1")  # with the weapon that he had, nothing but the server's word ends the life of the mist
    press("ok", settles=False)
    arrive()
    equal((world().map, role().weapon_type), (TOWN.id, 1))
    equal(requests("userAttack") + requests("gatherItem"), [])
    equal(hero().hp, role().hp)
    picture("town")


@journey(role="ann", prepare=prologue.begin)
def a_hurried_second_ok_takes_up_no_second_weapon():
    open_panel("WeaponUnLockUI"); press("btn1"); server().delay("changeMap", 1)
    for _ in range(2):
        press("ok", settles=False); frames(15)
    arrive(); equal((world().map, requests("unLockWeapon")), (TOWN.id, [[1]]))


@journey(role="ann", prepare=prologue.begin)
def the_mist_leaves_the_role_his_own_life():
    see(re.compile("Drag the wheel")); server().drop(); arrive(); see(re.compile("Drag the wheel"))
    for _ in range(2):
        equal(hero().hp, 600)
        lead_to(TOWN)
        see(f"{role().hp}/{role().max_hp}", "Lv.1"); picture("own")
        lead_to(prologue.own_mist(role()))


@journey(role="ann", prepare=prologue.begin)
def hits_and_states_follow_their_rules():
    script("world:stopSingleEvent(); Near = world:single_addMonster(7, 1, 800, 1136, 2); Near:setPhyMinDmg(0)")
    script("assert(world:single_calculateArea(0, 5, 5, nil) == 1 and world:single_calculateArea(0, 5, 5, Near) == 0)")
    script("assert(not world:single_getAreaMonster(0) and Near:getSkillID(1) == -1 and Near:useSkill(1) == -1)")

    script("local hit = Near:createDamagedData(100, false, 1, 0);"
           "for _ = 1, 2 do Near:setDamageData(hit); Near:damagedShow(0) end")
    equal(hero().hp, 500)  # a record counts once
    script("world:single_damagedShowDirect(300000, 1, 0, 0, world:getUser(), 0, 0)")
    equal(hero().hp, 1)

    script("world:single_addState(1, nil); world:single_addState(1, Near)")
    wait(4)
    assert 150 - 4 * 12 <= unit(BOAR).hp <= 150 - 3 * 8


@journey()
def plot_robot_stands_on_any_map():
    script("assert(not world:addPlotRobot(77, Map.tile(1, 1), 2, 77, 1, 0, 0, false))")
    script("assert(not world:single_addMonster(1, 1, 0, 0, 0) and world:single_calculateArea(0, 9, 9, nil) == 0)")
    script("world:addPlotRobotModel(77, 9001, 1, 1, 1, 201, 2, 0, 0); local at = world:getUserPos();"
           "world:addPlotRobot(77, Point(at.x + 96, at.y), 2, 77, 1, 0, 0, false); world:changeRobotEquip(77, 21, 1, 0)")
    equal((unit("Scout Han").type, unit("Scout Han").x), (ROBOT, hero().x + 96))
    picture("robot")


@journey()
def figure_finds_its_own_way_round_a_wall():
    quiet = server().world.open(dataclasses.replace(FIELD, entry={**FIELD.entry, "low_synchro": 1}))
    role().move_to(quiet, FIELD.ground.spots["start"])
    arrive()
    other = server().world.create_role("Wanderer", 0, 1, "wanderer")
    other.move_to(quiet, spot("before_wall"))
    equal(unit("Wanderer").tile, spot("before_wall"))
    other.walk_to(spot("behind_wall"))
    until(lambda: unit("Wanderer").tile == spot("behind_wall"), within=15, what="the figure behind the wall")


def show(xml):
    step("show_prologue_step", xml=xml)
    return is_over()


def is_over():
    return step("prologue_step_is_over")


def play(xml):
    show(xml)
    until(is_over, within=15, what=f"the end of {xml}")


@journey(role="ann", prepare=prologue.begin)
def step_screens_run_on_stage():
    assert not show("<wheel/>")
    wait(2)
    picture("wheel")
    with holding((480, 320)):
        until(is_over)
    assert not show("<info/>")
    tap((480, 320))
    until(is_over)

    assert not show('<moveTo><a x="21" y="34" w="2" h="3"/></moveTo>')
    walk_to((22, 35))
    until(is_over)
    play('<auto id="0" x="24" y="35" dir="3" del="0"/>')
    equal(hero().tile, (24, 35))
    play('<auto id="2" x="37" y="35" dir="2" del="1"/>')
    equal(len(alive(BOAR)), 1)

    play("<black/>")
    assert not show('<dialog><a id="11" dir="1" icon="7"/><a id="12" dir="0"/></dialog>')
    for words in ("so early", "Lotus Town"):
        tap((480, 320))
        see(re.compile(words))
        picture(words.split()[-1])
        tap((480, 320))
    until(is_over)

    for xml in ('<skill type="1" useid="1"/>', '<skill type="2" time="1"/>', '<skill type="4" useid="-1" id="2002" time="1"/>',
                '<skill type="3" name="uieffect/shouzi/shouzhi.xml" id="gif" time="0"><a x="800" y="1000"/></skill>',
                '<auto id="99" x="1" y="1"/>', '<wait time="0"/>', '<over fade="0"/>'):
        play(xml)
    play('<camera id="0" x="1400" y="1136" speed="20"/>')
    assert abs(tile_place((43, 35))[0] - 480) < 32
    play('<over fade="16"/>')
    picture("faded")
