"""The hero chases, casts, is hurt and buffed, gathers, and hunts by himself."""
from types import SimpleNamespace

from features import fight, skills
from features.catalogue import HERB, RED_POTION
from features.places import BOAR, CAVE, FIELD
from journey import *
from pictures_steps import film, hold_pictures
from world_steps import *

PROJECTILE = 19
SLOT_BUTTONS = ["fastSkillThird", "fastSkillSecond", "fastSkillFirst"]


def fighter():
    """What the hero does, and the numbers that rise on the map."""
    return SimpleNamespace(**step("fighter"))


def go(area, where):
    with server().lock:
        role().move_to(area, area.ground.spots[where])
    arrive()


def summon(dx, dy, hp=100000):
    """A boar so many tiles from the hero, which stays there and doesn't strike back."""
    with server().lock:
        x, y = role().tile
        boar = role().map.spawn(BOAR, (x + dx, y + dy))
        boar.max_hp, boar.home = hp, None
        boar.state(fight.Fighter).next_blow = float("inf")
        fight.tell_value(boar, fight.MAX_HP, hp)
        fight.set_hp(boar, hp)
    unit(boar)
    return boar


def with_slots(*kinds):
    def prepare(hero_role):
        training = hero_role.state(skills.Training)
        training.levels.update(dict.fromkeys(kinds, 1))
        training.slots[hero_role.weapon_type] = dict(enumerate(kinds))
    return prepare


def use(kind):
    position = next(at for at, held in skills.bar(role()).items() if held is kind)
    until(lambda: not fighter().strikes, what="his last blow to end")
    press("fastSkillNormal" if kind is skills.ATTACK else SLOT_BUTTONS[position], settles=False)


def casts():
    return [values[1] for values in requests("userAttack")]


@journey(prepare=with_slots(skills.FIRE_LOTUS, skills.SPLITTER, skills.FROST))
def hero_chases_and_kills_a_boar():
    boar, home = summon(7, 0), hero().tile
    use(skills.FIRE_LOTUS)
    until(lambda: units(PROJECTILE), what="the lotus")
    frames(8)
    picture("flying")
    until(lambda: not units(PROJECTILE), what="the lotus to arrive")
    equal((hero().tile, hero().aim), (home, boar.unit_id))
    until(lambda: fighter().numbers == [boar.max_hp - boar.hp], what="the damage")

    use(skills.SPLITTER)
    until(lambda: fighter().charges, what="the charge")
    wait(0.7)
    equal(role().tiles_to(boar) <= 3, True)
    picture("charged")
    before = boar.hp
    until(lambda: boar.hp < before and before - boar.hp in fighter().numbers, what="the blow")
    frames(3)
    picture("hit")

    use(skills.FROST)
    until(lambda: fighter().channels, what="the channel")
    wait(1)
    picture("channelled")
    until(lambda: not fighter().channels, what="its end")
    equal(requests("breakSkill"), [])

    with server().lock:
        fight.set_hp(boar, 1)
    use(skills.ATTACK)
    until(lambda: unit(boar).dead, what="its death")
    frames(10)
    picture("killed")
    until(lambda: not find_unit(boar) and not hero().aim, what="it to go")
    equal(casts(), [kind.id for kind in (skills.FIRE_LOTUS, skills.SPLITTER, skills.FROST, skills.ATTACK)])


@journey(prepare=with_slots(skills.WHIRLWIND))
def first_cast_of_a_skill_shows_its_effect():
    boar = summon(1, 0)
    hold_pictures()
    use(skills.WHIRLWIND)
    film("cast", 12)
    until(lambda: boar.hp < boar.max_hp and fighter().numbers, what="the damage")
    film("hit")


@journey(prepare=with_slots(skills.WHIRLWIND, skills.FROST))
def a_press_leaves_a_cast_alone():
    summon(2, 0)
    use(skills.FROST)
    until(lambda: fighter().channels, what="the channel")
    frames(10)
    press(SLOT_BUTTONS[0], settles=False)
    frames(2)
    equal((fighter().channels, fighter().strikes), (True, True))
    see("You are using a skill already.")
    until(lambda: not fighter().channels, what="its end")


@journey(prepare=with_slots(skills.FIRE_LOTUS))
def a_refused_skill_can_be_pressed_again():
    summon(3, 0)
    with server().lock:
        role().state(skills.Training).ready[skills.FIRE_LOTUS] = server().world.now + 1
    use(skills.FIRE_LOTUS); see("The skill isn't ready yet.")
    wait(1)
    use(skills.FIRE_LOTUS)
    until(lambda: units(PROJECTILE), what="the lotus")


@journey(prepare=with_slots(skills.DASH))
def hero_dashes_at_a_boar():
    boar = summon(6, 0)
    use(skills.DASH)
    until(lambda: hero().moving, what="the dash")
    frames(6)
    picture("dash")
    stand()
    equal(hero().tile, role().tile)
    equal(role().tiles_to(boar) < 3, True)


@journey(prepare=with_slots(skills.IRON, skills.SHAPE))
def hero_is_hurt_buffed_and_transformed():
    command("!hurt 123")
    until(lambda: fighter().numbers == [123], what="the damage")
    equal(hero().hp, role().max_hp - 123)
    picture("hurt")

    use(skills.IRON)
    until(lambda: fighter().buff_icons == 1, what="the buff")
    wait(1)
    picture("buffed")
    use(skills.SHAPE)
    until(lambda: fighter().transformed, what="the boar")
    x, y = hero().tile
    walk_to((x + 3, y))
    picture("transformed")
    until(lambda: not fighter().transformed, 11, what="his own shape")
    walk_to((x + 8, y))  # away from the strollers
    equal(role().tile, (x + 8, y))
    picture("back")


@journey()
def hero_gathers_three_herbs_in_a_row():
    go(FIELD, "herbs")
    before = role().bag.count(HERB)
    tap_unit("Moon Herb", settles=False)
    until(lambda: fighter().gathers, what="the gathering")
    wait(0.7)
    picture("gathering")
    until(lambda: role().bag.count(HERB) == before + 3, 15, what="three herbs")
    until(lambda: not hero().aim and not units(GATHERABLE), what="the end")
    equal(len(requests("gatherItem")), 3)


@journey()
def hero_hunts_by_himself():
    go(FIELD, "slimes")
    near = summon(1, 0, hp=3000)
    press("guaji"); press("kqgj")
    until(lambda: len(casts()) >= 4, 15, what="four casts")
    equal({values[0] for values in requests("userAttack")[:4]} - {0}, {near.unit_id})
    bar = skills.bar(role())
    equal(casts()[:4], [bar[2].id, bar[1].id, bar[0].id, skills.ATTACK.id])
    picture("hunting")

    potions = role().bag.count(RED_POTION)
    command(f"!hurt {role().hp - role().max_hp // 2}")
    until(lambda: role().bag.count(RED_POTION) == potions - 1, what="a potion")

    with holding("yaogan", by=(0, -50)):
        wait(1)
        before = len(casts())
        wait(2)
        equal(len(casts()), before)

    experience = role().exp
    wait(100)
    equal(role().exp > experience + 10 * 25, True)
    go(CAVE, "second_hall")
    before = len(casts())
    until(lambda: len(casts()) > before + 2, 15, what="the hunt to go on")
    picture("next_map")
    server().drop(); arrive()
    before = len(casts())
    until(lambda: len(casts()) > before + 2, 15, what="the hunt to outlast a broken link")

    press("guaji")
    until(lambda: not fighter().hunts, what="the hunt to end")


@journey()
def his_rules_count_for_who_is_there_already():
    go(FIELD, "boars")
    with server().lock:
        x, y = role().tile
        robber = server().world.create_role("Robber", level=20)
        role().map.add(robber, (x + 2, y))
    unit("Robber")
    press("pk"); press("but4"); see("You fight by your own rules.")
    drag("fastSkillNormal", by=(0, -40), seconds=0.1)
    press("fastSkillNormal")
    until(lambda: robber.hp < robber.max_hp, what="a blow")
    press("pk3"); press("but1")
    press("fastSkillNormal"); see("Robber", inside="KXShowPlayerInfo")


@journey()
def fallen_hero_chooses_again_when_the_first_answer_is_lost():
    command("!die")
    server().lose("deadSelect")
    tolerate("has run out")
    press("close", inside="KillPopup", settles=False)
    wait(11)
    press("close", inside="KillPopup", settles=False)
    until(lambda: not role().dead)
    arrive()
    equal(hero().dead, False)
