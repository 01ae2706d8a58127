"""Blows and what follows from them, and the minds of monsters."""
import math

from features.auto_fight import picks_up
from features.buffs import add_buff
from features.commands import named, number
from features.places import HEALER
from features.skills import AROUND, ATTACK, ON_SELF, SKILLS, Training, power_of
from features.team import mates_of, team_of
from model import MONEY, SPECIES, Monster, Refusal, Role, command, every, on, request
from model.ground import TILE

HIT, HEALED, REFRESHED, HIT_BY_HERO = 1, 3, 4, 17  # kinds of numbers
HP, MP, MAX_HP, MAX_MP, LEVEL = range(5)  # kinds of news about a unit
DASHING, PLACED = 3, 20  # kinds of moves
SLACK = 3  # tiles beyond a skill's reach: the games show units a little behind
MISSILE_SPEED = 12  # tiles a second
THINKING, BLOW_PAUSE = 0.7, 2  # seconds
SIGHT, MONSTER_REACH, LEASH = 4, 2, 14  # tiles
LIES, RETURNS_AFTER = 2, 8  # seconds
OTHER_GUILDS = 2  # a PK mode; of the others the first is peace, and the rest spare nobody
GRUDGE = 60  # seconds for which a player is the foe of whom he has struck
FULL_BAG_PAUSE = 30  # seconds between two reminders


class Rules:
    """How a map's fights go. A feature may put functions of its own into map.state(Rules)."""

    def __init__(self):
        self.are_foes = are_foes  # (role, other)
        self.reward = reward  # (role, monster)
        self.offer_revival = None  # (role, killer), in place of the usual pop-up
        self.choose_revival = None  # (role, choice), in place of the usual answer
        self.go_home = None  # (role), in place of the way to the town


class Fighter:
    def __init__(self):
        self.timers = []  # of a skill under way
        self.next_blow = 0  # of a monster
        self.strikers = {}  # the players who have struck it lately, and the timer that ends this
        self.next_reminder = 0  # that its bag is full


# ---- Life and mana ----


def tell_value(unit, kind, value):
    if unit.map:
        unit.map.send(0x9107, "u64 u32", unit.unit_id, value, result=kind)


def set_hp(unit, value):
    unit.hp = max(0, min(value, unit.max_hp))
    tell_value(unit, HP, unit.hp)


def set_mp(unit, value):
    unit.mp = max(0, min(value, unit.max_mp))
    tell_value(unit, MP, unit.mp)


def heal(role, hp=0, mp=0):
    """With a number over its head."""
    if hp:
        role.map.send(0x9106, "u64 u8 u32 u32=0", role.unit_id, HEALED, hp)
        set_hp(role, role.hp + hp)
    if mp:
        role.map.send(0x9106, "u64 u8 u32", role.unit_id, REFRESHED, mp)
        set_mp(role, role.mp + mp)


@on("talked")
def tend(role, person):
    if person.template is HEALER and not role.dead:
        heal(role, role.max_hp - role.hp, role.max_mp - role.mp)


def hurt(target, amount, attacker=None, critical=False):
    if target.dead:
        return
    for role in target.map.players:
        if role is attacker:
            role.send(0x9105, "u64 u8 u32 u32 u64", role.unit_id, HIT_BY_HERO, amount, critical, target.unit_id)
        else:
            role.send(0x9105 if role is target else 0x9106, "u64 u8 u32 u32", target.unit_id, HIT, amount, critical)
    set_hp(target, target.hp - amount)
    target.map.world.tell("hurt", target, attacker, amount)
    if target.dead and target.map:
        die(target, attacker)
    elif isinstance(target, Monster) and not target.foe:
        target.foe = attacker


def die(unit, killer):
    where, world = unit.map, unit.map.world
    break_off(unit)
    where.send(0x9903, "u64 u64", unit.unit_id, killer.unit_id if killer else 0)
    if isinstance(unit, Role):
        return world.tell("died", unit, killer)
    world.after(LIES, lambda: unit.map and where.remove(unit))
    if unit.returns:
        world.after(RETURNS_AFTER, where.spawn, unit.species, unit.home, True)
    if isinstance(killer, Role):
        where.state(Rules).reward(killer, unit)
        world.tell("killed", killer, unit)
        for mate in helpers_of(killer, unit):
            mate.gain_experience(unit.species.experience)
            world.tell("helped", mate, unit)


def helpers_of(role, monster):
    """His team mates who are near enough for its fight."""
    return [mate for mate in mates_of(role) if mate.map is monster.map and mate.tiles_to(monster) <= LEASH]


def reward(role, monster):
    drops = [kind for kind, chance in monster.species.drops if role.world.random.random() < chance and picks_up(role, kind)]
    taken = []
    for kind in drops:
        if role.has_room([(each, 1) for each in (*taken, kind)]):
            taken.append(kind)
    if taken != drops:
        remind_of_full_bag(role)
    if taken:
        role.send(0x251D, "u16 u16 u16[u32 str u16=1 u16]", *monster.tile, [(k.icon, k.name, k.quality) for k in taken])
    for kind in taken:
        role.give(kind)
    role.earn(MONEY, 5 * monster.level)
    role.gain_experience(monster.species.experience)


def remind_of_full_bag(role):
    fighter = role.state(Fighter)
    if role.world.now >= fighter.next_reminder:
        fighter.next_reminder = role.world.now + FULL_BAG_PAUSE
        role.warn("Your bag is full.")


@on("attributes_changed")
def tell_limits(role):
    for kind, value in ((MAX_HP, role.max_hp), (MAX_MP, role.max_mp), (HP, role.hp), (MP, role.mp)):
        tell_value(role, kind, value)


@on("levelled")
def tell_level(role):
    if role.map:
        role.map.send(0x9107, "u64 u32 str=", role.unit_id, role.level, result=LEVEL)
        tell_limits(role)


@every(3)
def recover_mana(world):
    for role in world.players:
        if not role.dead and role.mp < role.max_mp:
            set_mp(role, role.mp + role.max_mp // 25)


# ---- Friend and foe ----


def are_mates(role, other):
    guild, team = role.data.get("guild_id"), team_of(role)
    return bool(guild and other.data.get("guild_id") == guild or team and team_of(other) is team)


def are_foes(role, other):
    """The usual rules: whether the role may strike the other."""
    if not role.map.fields.get("pk_allowed"):
        return False
    mode = role.data.get("pk_mode")
    return other in role.state(Fighter).strikers or bool(mode) and not (mode == OTHER_GUILDS and are_mates(role, other))


def is_foe(role, unit):
    if isinstance(unit, Monster):
        return not unit.friendly
    return isinstance(unit, Role) and unit is not role and role.map.state(Rules).are_foes(role, unit)


@on("seen")
def mark_foe(role, viewer, fields):
    if role.map and role.map.state(Rules).are_foes(viewer, role):
        fields["friendly"] = 0


def tell_relation(role, other):
    """Whether the other is its foe now."""
    if role.map and role.map is other.map:
        relation = other.relation(role)
        role.send(0x9400, "u64 u8 u8=0 u8=0 u8", other.unit_id, relation["friendly"], relation["same_team"])


@on("company_changed")
def tell_relations(role):
    """After it has joined or left a team or a guild."""
    for other in role.map.all(Role) if role.map else ():
        if other is not role:
            tell_relation(role, other)
            tell_relation(other, role)


@on("hurt")
def bear_grudge(role, striker, _amount):
    """Who is struck may strike back, however peaceful he is."""
    if not isinstance(role, Role) or not isinstance(striker, Role):
        return
    strikers = role.state(Fighter).strikers
    if timer := strikers.get(striker):
        timer.cancel()
    strikers[striker] = role.world.after(GRUDGE, forgive, role, striker)
    if not timer:
        tell_relation(role, striker)


def forgive(role, striker):
    del role.state(Fighter).strikers[striker]
    tell_relation(role, striker)


# ---- Blows ----


def strike(attacker, target, power=100):
    """One blow, by a role or a monster."""
    def value(unit, name):
        return unit.attributes[name] if isinstance(unit, Role) else {"attack": unit.species.attack}.get(name, 0)
    chance, attack = attacker.map.world.random, value(attacker, "attack")
    critical = chance.randrange(10000) < value(attacker, "crit")
    amount = attack * attack / (attack + value(target, "defence") or 1) * power / 100 * chance.uniform(1, 1.2)
    hurt(target, max(1, round(amount * (1.5 if critical else 1))), attacker, critical)


def show_attack(attacker, target, kind=ATTACK):
    if target is not attacker:
        attacker.face(target.x, target.y)
    attacker.map.send(0x9104, "u64 u64 u32 u16 u16 u8", attacker.unit_id, target.unit_id, kind.id, *attacker.tile,
                      attacker.facing)


def land_hit(role, target, kind):
    where = role.map
    if not where or role.dead:
        return
    targets = [target]
    if kind.aim == AROUND:
        targets = [unit for unit in where.units.values() if is_foe(role, unit) and role.tiles_to(unit) <= kind.reach + 1]
    for unit in targets:
        if unit.map is not where or unit.dead or role.map is not where:
            continue
        if kind.impact and not kind.missile:
            show_impact(role, unit, kind)
        if kind.buff:
            add_buff(unit, kind.buff)
        if kind.power:
            strike(role, unit, power_of(kind, role.state(Training).levels.get(kind, 1)))


def show_impact(role, target, kind):
    role.map.send(0x9109, "u64 u64 u32 u16", role.unit_id, target.unit_id, kind.id, role.facing)


def step_towards(unit, goal, most):
    """The tile that is at most so far from the unit, and beside the goal; None if something is in the way."""
    distance = unit.tiles_to(goal)
    share = min(most, max(0, distance - 1.2)) / (distance or 1)
    tile = tuple(int(a + (b - a) * share) // TILE for a, b in ((unit.x, goal.x), (unit.y, goal.y)))
    return tile if unit.map.ground.is_clear(unit.tile, tile) else None


def dash(role, target, reach):
    if tile := step_towards(role, target, reach):
        degree = role.face(target.x, target.y)
        role.place(tile)
        role.map.send(0x9111, "u16 u16 u8 u16 u32 s16", role.x, role.y, role.facing, role.speed, role.id, degree,
                      result=DASHING)


def target_of(role, kind, target_id):
    if kind.aim in (ON_SELF, AROUND):
        return role
    target = role.map.units.get(target_id)
    if not target or target.dead:
        return None  # a blow into the air
    if not is_foe(role, target):
        raise Refusal("That is no enemy.")
    if role.tiles_to(target) > kind.reach + SLACK:
        raise Refusal("It is too far away.")
    return target


@request("userAttack")
def attack(role, target_id, skill_id):
    world, training, kind = role.world, role.state(Training), SKILLS.get(skill_id)
    if role.dead or kind not in (*training.levels, *training.finishers.values()):
        raise Refusal("You can't do that.")
    if world.now < training.ready.get(kind, 0):
        raise Refusal("The skill isn't ready yet.")
    if role.mp < kind.mana:
        raise Refusal("You don't have enough mana.")
    if not (target := target_of(role, kind, target_id)):
        return
    training.ready[kind] = world.now + kind.cool_down
    if kind.mana:
        set_mp(role, role.mp - kind.mana)
    show_attack(role, target, kind)
    if kind.dashes:
        dash(role, target, kind.reach)
    if kind.missile:
        show_impact(role, target, kind)  # the game keeps it until the missile is there
    delay = 0.3 + kind.charge + (role.tiles_to(target) / MISSILE_SPEED if kind.missile else 0)
    timers = [world.after(delay + hit / 2, land_hit, role, target, kind) for hit in range(kind.hits)]
    if kind.charge or kind.hits > 1:
        role.state(Fighter).timers = timers


@request("breakSkill")
def break_off(unit):
    for timer in unit.state(Fighter).timers:
        timer.cancel()
    unit.map.world.tell("broke_off", unit)


# ---- Monsters ----


def choose_foe(monster):
    """They leave alone who is far above them."""
    prey = (role for role in monster.map.players if not role.dead and role.level < monster.level + 20)
    return next((role for role in prey if monster.tiles_to(role) <= SIGHT), None)


def give_up(monster):
    monster.foe = None
    if monster.home:
        if monster.map.ground.is_clear(monster.tile, monster.home):
            return monster.walk_to(monster.home)
        monster.place(monster.home)
        monster.tell_move(PLACED, 0)


def think(monster, now):
    foe = monster.foe = monster.foe or (choose_foe(monster) if monster.species.aggressive else None)
    if not foe:
        return
    if foe.dead or foe.map is not monster.map or math.dist(foe.tile, monster.home or monster.tile) > LEASH:
        return give_up(monster)
    if monster.tiles_to(foe) > MONSTER_REACH:
        if monster.home and (tile := step_towards(monster, foe, monster.speed * THINKING / TILE)):
            monster.walk_to(tile)
    elif now >= monster.state(Fighter).next_blow:
        monster.state(Fighter).next_blow = now + BLOW_PAUSE
        show_attack(monster, foe)
        strike(monster, foe)


@every(THINKING)
def move_monsters(world):
    for where in [where for where in world.maps if where.players]:
        for monster in where.all(Monster):
            if monster.map and not monster.dead and not monster.friendly and monster.species.attack:
                think(monster, world.now)


@command("monster", "Fights")
def summon(role, name, count="1"):
    """NAME [COUNT]: they appear beside you"""
    for _ in range(number(count, 300)):
        role.map.spawn(SPECIES[named(SPECIES, name)], role.map.ground.near(role.tile, 4, role.world.random))


@command("hurt", "Hero")
def hurt_self(role, amount):
    """AMOUNT: you lose so much life"""
    hurt(role, number(amount))


@command("ambush", "Fights")
def ambush(role):
    """: another player hits you once"""
    robber = role.world.create_role(f"Robber {len(role.world.roles)}", level=20)
    role.map.add(robber, role.map.ground.near(role.tile, 2, role.world.random))
    show_attack(robber, role)
    strike(robber, role)
    role.world.after(5, lambda: robber.map and robber.map.remove(robber))
