"""Skills are learned and placed, weapons chosen, the auto-fight set up."""
from bag_steps import open_bag, tap_item
from journey import *
from world_steps import *

from features.auto_fight import AutoFight
from features.catalogue import STAFF, SWORD
from features.places import FIELD
from features.skills import DASH, FIRE_LOTUS, IRON, SPLITTER, THRUST, TOP_SKILL_LEVEL, WHIRLWIND, Training
from model import MONEY, WEAPON


def training():
    return role().state(Training)


@journey()
def skill_is_learned_raised_placed_and_cast():
    open_panel("SkillUI"); see("Dragon Dash"); picture("skills")
    press("anniu11", inside="jinengkuang2"); see("Dragon Dash LV0", "Rush at an enemy"); picture("detail")
    silver = role().purse[MONEY]
    press("shengji"); see("You have learned the skill.", "Dragon Dash LV1")
    press("shengji"); see("Dragon Dash LV2"); picture("raised")
    equal(role().purse[MONEY], silver - 300)
    press("close2"); role().gain_experience(-role().exp); settle()
    press("anniu11", inside="jinengkuang2"); see("Not met"); equal(enabled("shengji"), False); press("close2")
    role().gain_experience(5000); settle()  # he fights on meanwhile
    press("anniu11", inside="jinengkuang2"); see_no("Not met"); equal(enabled("shengji"), True); press("close2")
    press("anniu12", inside="jinengkuang2"); press("shengji"); see("Iron Skin LV1", "Mastered"); press("close2")
    drag(widget("anniu11", inside="jinengkuang2"), to="anniu300")
    sent("setFastSkill", 1, 2, DASH.id); see("The skill is on its slot."); picture("placed")
    press("backBtn"); gone("SkillUI")
    command("!go meadow"); arrive(); stand_at("before_pen"); command("!monster slime")
    press("fastSkillFirst")
    until(lambda: any(skill == DASH.id for _, skill in requests("userAttack")))


@journey()
def slot_is_chosen_first():
    open_panel("SkillUI"); see("Iron Skin")
    press("anniu200"); picture("choosing")
    press("backBtn"); widget("SkillUI")  # this only ends the choice
    press("anniu200"); press("anniu12", inside="jinengkuang2")
    sent("setFastSkill", 1, 1, IRON.id); see("Learn the skill first.")
    press("anniu200"); press("anniu7", inside="jinengkuang2")
    until(lambda: training().slots[1] == {0: WHIRLWIND, 1: THRUST, 2: FIRE_LOTUS}, what="two skills that changed places")


@journey()
def pages_turn_in_a_ring():
    open_panel("SkillUI"); see("Hill Splitter")
    press("btnleft"); wait(0.6)
    press("anniu12", inside="jinengkuang3"); sent("getSkillDetail", 2); see("Boar Shape LV0", "Not met"); picture("blade")
    press("close2")
    drag((480, 110), by=(-120, 0)); wait(0.6); picture("staff")
    press("anniu8", inside="jinengkuang1"); sent("getSkillDetail", 3); see("Frost Breath LV3")
    press("close2"); press("btnright"); wait(0.9); press("btnright"); wait(0.9); press("btnright"); wait(0.9)
    press("anniu7", inside="jinengkuang1"); see("Fire Lotus LV3")


@journey(role="bo", prepare=lambda role: role.state(Training).levels.update({THRUST: TOP_SKILL_LEVEL}))
def beginner_sees_what_is_to_come():
    open_panel("SkillUI"); see("MAX", "Level 3"); picture("beginner")
    press("anniu7", inside="jinengkuang2"); see("Mastered"); gone("shengji")
    press("close2"); press("btnleft"); wait(0.6); see("From level 10")


@journey(role="bo", prepare=lambda role: role.state(Training).levels.update({WHIRLWIND: 1, SPLITTER: 1}))
def second_weapon_is_chosen():
    command("!weapon"); see("Your level is too low"); press("close")
    command("!level 10"); wait(3); command("!weapon"); see("Can be yours"); picture("choice")
    press("btn33"); see("Take up the staff?"); press("cancel")
    press("btn2"); see("Take up the blade?"); picture("confirm"); press("ok")
    sent("unLockWeapon", 2); sent("equipSelf"); gone("WeaponUnLockUI")
    equal((role().worn.slots[WEAPON].template, training().slots[2]), (SWORD, {0: THRUST, 1: SPLITTER, 2: WHIRLWIND}))

    with server().lock:
        role().wear(role().world.make(STAFF))
    command("!level 20"); wait(3); command("!weapon"); press("btn3"); press("ok"); gone("WeaponUnLockUI")
    command("!monster slime"); press("fastSkillThird")  # he held a staff already
    until(lambda: any(skill == FIRE_LOTUS.id for _, skill in requests("userAttack")))


@journey(role="bo")
def a_better_blade_waits_until_he_has_taken_up_blades():
    command("!level 10"); command("!gear sword"); command("!gear glaive"); see("Wear"); equal(read("kjzbname"), "Ash Glaive")
    blade = role().bag.first(SWORD); open_bag(); tap_item(SWORD); wait(0.5); press_text("Wear")
    see("You haven't taken up this kind of weapon."); step("close_panels")
    command("!weapon"); press("btn2"); press("ok")
    until(lambda: role().worn.slots[WEAPON] is blade, what="the better blade in his hand")


@journey(role="bo")
def a_new_weapon_that_may_not_be_worn_says_why():
    command("!level 10"); wait(3); command("!weapon"); server().refuse("equipSelf", "Your hands are tied.")
    press("btn2"); press("ok"); see("Your hands are tied.")


def settings():
    return role().state(AutoFight).settings


@journey()
def thresholds_are_kept():
    open_panel("AutoFightUI"); equal(read("textbox1"), "50"); picture("settings")
    drag("hezi1", by=(102, 0)); equal(read("textbox1"), "75")
    drag("hezi2", by=(-300, 0)); equal(read("textbox2"), "0")
    press("xiala1"); picture("potions"); press("button3")  # this only closes the list
    press("xiala1"); press("hpdayao"); equal(read("xiala1"), "Big potions")
    press("button4"); type_text("Back soon", into="kuang")
    press("sz"); press("button1", inside="PickupUI"); picture("pick_up"); press("close", inside="PickupUI")
    wait(0.2); press("close"); sent("saveAutoFightSettings")
    wanted = {"hp_percent": 75, "mp_percent": 0, "hp_kind": 1, "skills": 1, "revives": 1, "white": 0, "reply": "Back soon"}
    equal({name: settings()[name] for name in wanted}, wanted)
    restart()
    open_panel("AutoFightUI"); equal((read("textbox1"), read("textbox2")), ("75", "0"))


@journey()
def what_was_set_is_kept_however_the_panel_goes():
    open_panel("AutoFightUI"); drag("hezi1", by=(102, 0)); key("back"); press_text("Cancel"); gone("AutoFightUI")
    equal(settings()["hp_percent"], 75)
    open_panel("AutoFightUI"); type_text("Back soon", into="kuang"); role().move_to(FIELD); arrive()
    until(lambda: settings()["reply"] == "Back soon")


@journey()
def auto_fight_starts_and_stops():
    open_panel("AutoFightUI")
    server().refuse("startAutoFight"); press("kqgj"); widget("AutoFightUI")
    press("kqgj"); gone("AutoFightUI"); equal(role().state(AutoFight).running, True)
    open_panel("AutoFightUI"); press("kqgj"); gone("AutoFightUI"); sent("stopAutoFight")
