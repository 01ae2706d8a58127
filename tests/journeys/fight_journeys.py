"""The hero chases, casts, is hurt and buffed, gathers, and hunts by himself."""
from types import SimpleNamespace

from bag_steps import open_bag, tap_item
from features import fight, skills
from features.catalogue import HERB, PLAIN_STAFF, RED_POTION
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


def beginner_with_a_staff(hero_role):
    """In his bag, among the slimes of the meadow."""
    hero_role.last_map = hero_role.world.map(FIELD)
    hero_role.place(FIELD.ground.spots["slimes"])
    hero_role.give(PLAIN_STAFF)
    hero_role.weapons.add(3)
    hero_role.state(skills.Training).take_up(3, skills.FIRE_LOTUS)


@journey(role="ann", prepare=beginner_with_a_staff)
def a_new_mage_tries_all_his_buttons():
    open_bag(); tap_item(PLAIN_STAFF); wait(0.5); press_text("Wear"); press("backBtn"); until(lambda: role().weapon_type == 3, what="the staff in his hand")
    press("fastSkillNormal"); sent("userAttack"); equal(unit(hero().aim).name, "Leaf Slime"); picture("attack")
    press("fastSkillThird"); until(lambda: skills.FIRE_LOTUS.id in casts(), what="the lotus"); picture("lotus")
