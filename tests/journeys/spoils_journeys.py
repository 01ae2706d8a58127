"""What comes of a fight: drops, levels and death. And what the hero gathers."""
from journey import *
from world_steps import *

from features.auto_fight import AutoFight
from features.catalogue import HERB, ORE, PEACH, SIGNET
from features.death import COUNTDOWN, FEATHER, PRICE
from features.fight import hurt
from features.places import CAVE, FIELD, SLIME_KING, TOWN
from model import DIAMONDS


def on(area, spot_name):
    def prepare(role):
        role.last_map = role.world.map(area)
        role.place(area.ground.spots[spot_name])
    return prepare


@journey(prepare=on(FIELD, "herbs"))
def four_herbs_are_gathered_in_a_row():
    before = role().bag.count(HERB)
    talk_to("Moon Herb"); wait(0.5); picture("gathering")
    until(lambda: role().bag.count(HERB) == before + 4, within=15)
    equal(len(requests("gatherItem")), 4)


@journey(prepare=on(CAVE, "start"))
def vein_is_mined_to_its_end():
    before = role().bag.count(ORE)
    talk_to("Iron Vein"); see("You picked up Iron Ore x1."); picture("cave")
    until(lambda: not find_unit("Iron Vein"), within=15)
    equal(role().bag.count(ORE), before + 6)


@journey(prepare=on(FIELD, "before_pen"))
def drops_fly_to_the_portrait():
    x, y = role().tile
    with server().lock:
        king = role().map.spawn(SLIME_KING, (x + 4, y))
        hurt(king, king.hp, role())
    wait(0.7); see("River Sword"); picture("falling")
    wait(0.8); picture("glowing")
    gone("KXDropItemNode")
    with server().lock:
        role().send(0x43B0, "u32 str u16 u32=7 u16=1 u32=40000 u8=0", SIGNET.icon, SIGNET.name, SIGNET.quality)
    wait(0.7); picture("to_the_spoils")


@journey()
def level_is_celebrated():
    server().command(role(), f"!exp {role().max_exp - role().exp + 20}")
    wait(0.8); picture("level_up")
    see("20/189100", "Lv.61")


@journey(prepare=on(FIELD, "before_pen"))
def hero_revives_for_a_feather_then_for_diamonds():
    with server().lock:
        role().take(FEATHER, role().bag.count(FEATHER) - 1)
    command("!die"); see("You have fallen"); equal(read("djnumber"), "1"); picture("fallen")
    press("death_btn2"); gone("KillPopup"); equal((hero().dead, role().bag.count(FEATHER)), (False, 0))
    diamonds = role().purse[DIAMONDS]
    command("!die"); press("death_btn2"); equal(read("num"), str(PRICE)); picture("price")
    press_text("OK"); gone("KillPopup"); equal(role().purse[DIAMONDS], diamonds - PRICE)


@journey(prepare=on(FIELD, "before_pen"))
def who_is_refused_his_revival_chooses_again():
    command("!die"); server().refuse("deadSelect", "The feather is wet."); press("death_btn2"); see("The feather is wet.")
    press("death_btn2"); gone("KillPopup"); equal(hero().dead, False)


@journey(prepare=on(FIELD, "before_pen"))
def hero_wakes_in_town():
    command("!die"); see("You have fallen")
    seconds = int(read("biaoti3")); wait(3); equal(int(read("biaoti3")), seconds - 3)
    press("death_btn1"); press_text("OK", settles=False); arrive()
    equal((world().map, hero().dead), (TOWN.id, False))


@journey(prepare=on(FIELD, "before_pen"))
def question_closes_with_its_pop_up():
    from features.death import revive

    command("!die"); press("death_btn1"); see("Wake up in town?")
    with server().lock:
        revive(role())
    see_no("Wake up in town?")


@journey(prepare=on(FIELD, "before_pen"))
def the_fallen_neither_eats_nor_learns_himself_back_to_life():
    peaches = role().bag.count(PEACH)
    step("batch_use", item="Peach"); settle(); server().delay("useItem", 1); press("bt1", settles=False)
    server().command(role(), "!die"); see("You have fallen"); wait(1); command("!level 61")
    equal((role().dead, role().bag.count(PEACH)), (True, peaches))
    press("death_btn2"); gone("KillPopup"); equal((hero().dead, role().dead), (False, False))


@journey()
def who_falls_as_he_leaves_arrives_alive():
    run_to(FIELD, FIELD.ground.spots["slimes"]); server().delay("changeMap", 1); sent("changeMap", within=60)
    server().command(role(), "!die"); arrive(); see_no("You have fallen")
    skip(COUNTDOWN); equal((role().map.area, role().dead, hero().dead), (FIELD, False, False))


def revives_by_itself(role):
    on(FIELD, "before_pen")(role)
    role.state(AutoFight).settings["revives"] = 1


@journey(prepare=revives_by_itself)
def auto_fight_revives_the_hero():
    open_panel("AutoFightUI"); press("kqgj")
    command("!die"); sent("deadSelect", 3)
    gone("KillPopup"); equal((hero().dead, role().state(AutoFight).running), (False, True))


@journey()
def attack_of_a_player_is_told():
    command("!ambush"); see("You are under attack!"); picture("attacked"); wait(0.3); picture("blink")


@journey(prepare=on(CAVE, "start"))
def revivals_run_out_in_a_dungeon():
    role().send(0x3700, "u32=30 u32=1 u32=5 u16:revives_left=0 u8=1 str= u32=10")
    see("You have fallen"); wait(0.5); equal(enabled("death_btn2"), False); picture("none_left")


@journey()
def arena_has_its_own_pop_up():
    with server().lock:
        arena = role().world.open(FIELD)
        arena.fields["sub_kind"] = 104
        role().move_to(arena)
    arrive(); command("!die"); equal(read("moba_num1"), "3"); picture("arena")
    press("fuhuobtn"); gone("KillPopup")
