"""Skills, the quick slots that hold them, and the three kinds of weapons that each have a set of both."""
import dataclasses

from features.buffs import BOAR_SHAPE, CHILL, IRON_SKIN
from features.catalogue import CRESCENT, GLAIVE, PLAIN_BLADE, PLAIN_STAFF, STAFF, SWORD
from model import MONEY, Refusal, command, on, pack, request
from model.registry import declare

AT_ENEMY, ON_SELF, AROUND = 0, 2, 4
SLOTS = 3
FINISHER_POSITION, ATTACK_POSITION = 9, 10
TOP_SKILL_LEVEL = 10
WEAPONS = {1: GLAIVE, 2: PLAIN_BLADE, 3: PLAIN_STAFF}  # what comes with the first lesson
FINE_WEAPONS = {1: CRESCENT, 2: SWORD, 3: STAFF}  # and with a later one
WEAPON_LEVELS = [1, 10, 20]  # from which a role may have one kind, two, and three
SKILLS = {}


@dataclasses.dataclass(frozen=True, eq=False)
class Skill:
    id: int
    name: str
    icon: int
    text: str = ""
    level: int = 1  # of the role, to learn it
    aim: int = AT_ENEMY
    reach: int = 2  # tiles
    power: int = 0  # of each hit, in hundredths of the attack
    mana: int = 0
    cool_down: int = 0  # seconds
    charge: float = 0  # seconds before it is let go
    hits: int = 1  # more are channelled, two a second
    dashes: bool = False
    buff: object = None  # for whom it hits
    motion: int = 1
    # Effects: while it is charged or channelled, when it is let go, in flight, and on the target.
    glow: int = 0
    flash: int = 0
    missile: int = 0
    impact: int = 0
    after: object = None  # the skill that must be learned first

    @property
    def top(self):
        """What only brings a state doesn't grow."""
        return TOP_SKILL_LEVEL if self.power else 1


def skill(number, name, icon, text="", **fields):
    return declare(SKILLS, number, Skill(number, name, icon, text, **fields))


ATTACK = skill(250, "Attack", 9, power=100, motion=0)
THRUST = skill(2001, "Piercing Thrust", 1, "A quick stab at one enemy.", power=160, mana=8, cool_down=3, motion=4,
               flash=2001, impact=2010)
WHIRLWIND = skill(2002, "Whirlwind", 2, "Hits every enemy within three steps.", level=3, aim=AROUND, reach=3, power=130,
                  mana=14, cool_down=6, motion=3, flash=2002, impact=2010)
FIRE_LOTUS = skill(2003, "Fire Lotus", 3, "A burning blossom flies at a distant enemy.", level=5, reach=8, power=180,
                   mana=16, cool_down=5, missile=2003, impact=2004)
SPLITTER = skill(2004, "Hill Splitter", 4, "Gather your strength, then strike once.", level=8, power=340, mana=24,
                 cool_down=10, charge=1.2, motion=3, glow=2005, impact=2006, after=THRUST)
DASH = skill(2005, "Dragon Dash", 5, "Rush at an enemy and strike.", level=12, reach=7, power=150, mana=12, cool_down=8,
             dashes=True, motion=4, flash=2011, impact=2010)
FROST = skill(2006, "Frost Breath", 6, "Chills an enemy for as long as you stand still.", level=15, reach=5, power=70,
              mana=22, cool_down=9, hits=4, buff=CHILL, glow=2007, impact=2008)
IRON = skill(2007, "Iron Skin", 7, "Raises your defence for 20 seconds.", level=18, aim=ON_SELF, mana=18, cool_down=25,
             buff=IRON_SKIN, flash=2011)
SHAPE = skill(2008, "Boar Shape", 8, "Become a boar for 10 seconds, and hit harder.", level=22, aim=ON_SELF, mana=30,
              cool_down=30, buff=BOAR_SHAPE, flash=2011, after=IRON)

SETS = {
    1: [THRUST, WHIRLWIND, FIRE_LOTUS, SPLITTER, DASH, IRON],
    2: [THRUST, SPLITTER, DASH, WHIRLWIND, IRON, SHAPE],
    3: [FIRE_LOTUS, FROST, WHIRLWIND, IRON, SHAPE],
}


class Training:
    def __init__(self, role):
        self.levels = {ATTACK: 1, THRUST: 1} | dict.fromkeys((WHIRLWIND, FIRE_LOTUS, SPLITTER, FROST) * role.veteran, 3)
        self.slots = {weapon: dict(enumerate([kind for kind in kinds if kind in self.levels][:SLOTS]))
                      for weapon, kinds in SETS.items()}
        self.finishers = {}  # what the war spirit lends each weapon
        self.ready = {}  # when a skill has cooled down
        self.shown_weapon = None

    def take_up(self, weapon, kind):
        """Learns it if need be, and puts it on a free slot."""
        self.levels.setdefault(kind, 1)
        slots = self.slots[weapon]
        if kind not in slots.values() and (free := set(range(SLOTS)) - slots.keys()):
            slots[min(free)] = kind


def power_of(kind, level):
    return kind.power * (9 + level) // 10


# ---- The quick slots ----


def slot_record(role, position, kind):
    training = role.state(Training)
    left = max(0, training.ready.get(kind, 0) - role.world.now)
    charge, channel = (kind.glow if lasts else 0 for lasts in (kind.charge, kind.hits > 1))
    side = 2 * kind.reach + 1 if kind.aim == AROUND else 0
    return b"".join([
        pack("u8=0 u8 u8=1 u32 u8 str u16", position, kind.id, training.levels.get(kind, 1), kind.name, kind.icon),
        pack("u8=1 u8 u8 u8=0 u8 u8", kind.aim, 0 if side else kind.reach, side, side),
        pack("u16 u16=0 u16 u16 u16=0 u16", kind.charge * 10, charge, (kind.hits - 1) * 5, channel),
        pack("u16 u16 u16=11 u16 u16=0 u32 u32=0", kind.cool_down * 10, left * 10, kind.flash, kind.mana),
        pack("u16=0 u16 u8", kind.missile, kind.motion)])


def bar(role):
    """{position: skill} for the weapon in its hand."""
    training = role.state(Training)
    lent = {FINISHER_POSITION: training.finishers[role.weapon_type]} if training.finishers else {}
    return training.slots[role.weapon_type] | lent | {ATTACK_POSITION: ATTACK}


def slot_records(role):
    role.state(Training).shown_weapon = role.weapon_type
    return [slot_record(role, position, kind) for position, kind in bar(role).items()]


def send_bar(role):
    role.send(0x330C, "u8[raw] u8", slot_records(role), role.weapon_type)


def weapon_states(role):
    return [(weapon, weapon in role.weapons) for weapon in WEAPONS]


@on("entering")
def fill_bar(role):
    role.data |= {"quick_slots": slot_records(role), "weapon_levels": WEAPON_LEVELS, "weapon_states": weapon_states(role)}


@on("attributes_changed")
@on("dressed")
def follow_weapon(role):
    if role.map and role.link and role.state(Training).shown_weapon != role.weapon_type:
        send_bar(role)


@request("getSkillDisplayConfig")
def tell_display(role, number):
    kind = SKILLS.get(number, ATTACK)
    charge, channel = (kind.glow if lasts else 0 for lasts in (kind.charge, kind.hits > 1))
    role.send(0xAB03, "u32 u16 u16=0 u16 u16 u16=0 u16 u8=0 u16=11 u16 u16=0 u16 u8 u8=0 u8=0 u16=12 u16", number,
              kind.charge * 10, charge, (kind.hits - 1) * 50, channel, kind.flash, kind.missile, kind.motion, kind.impact)


# ---- The skill panel ----


@dataclasses.dataclass
class NextLevel:
    experience: int
    role_level: int
    money: int


def next_level(role, kind):
    level = role.state(Training).levels.get(kind, 0)
    return NextLevel(experience=20 * level * kind.level, role_level=kind.level + 2 * level, money=100 * (level + 1))


def hindrance(role, kind):
    """Why it can't be raised now; None if it can."""
    levels, needed = role.state(Training).levels, next_level(role, kind)
    return next((reason for applies, reason in (
        (levels.get(kind, 0) >= kind.top, "It can't be raised further."),
        (role.level < needed.role_level, f"You need level {needed.role_level}."),
        (kind.after and kind.after not in levels, "Another skill comes first."),
        (role.exp < needed.experience, "You don't have enough experience."),
        (role.purse[MONEY] < needed.money, "You don't have enough coins.")) if applies), None)


def skill_of(role, weapon, number):
    if weapon not in role.weapons or SKILLS.get(number) not in SETS[weapon]:
        raise Refusal("You have no such skill.")
    return SKILLS[number]


@request("getSkill")
def list_skills(role):
    training = role.state(Training)
    role.send(0x3301, "u8[u8 u8[u8=0 u32 u32 str u8 u8 u8 u8 u16] u8[u8 u32 u32]]", [(
        weapon,
        [(kind.id, kind.icon, kind.name, training.levels.get(kind, 0), kind.top, not hindrance(role, kind),
          kind in training.levels, kind.level) for kind in kinds],
        [(slot, kind.id, kind.icon) for slot, kind in training.slots[weapon].items()]) for weapon, kinds in SETS.items()])


@request("getSkillDetail")
def describe(role, weapon, number):
    kind, levels = skill_of(role, weapon, number), role.state(Training).levels
    needed = next_level(role, kind)
    now, then = (f"{power_of(kind, level)}% of your attack" if kind.power else kind.buff.name
                 for level in (levels.get(kind, 0), levels.get(kind, 0) + 1))
    role.send(0x3309, "str str u32 u32 str str= u32 u32 u64 u64 u16 u16 str u8 u8 u32", now, kind.text, kind.mana,
              kind.cool_down * 10, then, kind.mana, kind.cool_down * 10, needed.experience, role.exp, needed.role_level,
              role.level, kind.after.name if kind.after else "", bool(kind.after), kind.after in levels, needed.money)


@request("learnSkill")
@request("upgradeSkill")
def raise_skill(role, weapon, number):
    kind, levels = skill_of(role, weapon, number), role.state(Training).levels
    if reason := hindrance(role, kind):
        raise Refusal(reason)
    needed = next_level(role, kind)
    role.pay(MONEY, needed.money)
    role.gain_experience(-needed.experience)
    if kind in levels:
        levels[kind] += 1
    else:
        role.state(Training).take_up(weapon, kind)
    role.send(role.link.request.code + 1)
    send_bar(role)
    role.world.tell("skill_raised", role, kind)


@request("setFastSkill")
def put_on_slot(role, weapon, slot, number):
    kind, training = skill_of(role, weapon, number), role.state(Training)
    if kind not in training.levels or slot >= SLOTS:
        raise Refusal("Learn the skill first.")
    slots = training.slots[weapon]
    left = next((at for at, other in slots.items() if other is kind), slot)
    slots[left], slots[slot] = slots.get(slot), kind  # what was there changes places with it
    training.slots[weapon] = {at: other for at, other in slots.items() if other}
    role.send(0x330B)
    send_bar(role)


@on("created")
def give_experience_to_spend(role):
    if role.veteran:
        role.exp = role.max_exp // 3


# ---- Kinds of weapons ----


@request("unLockWeapon")
def unlock_weapon(role, weapon):
    weapons, training = role.weapons, role.state(Training)
    if weapon in weapons or weapon not in WEAPONS or role.level < WEAPON_LEVELS[len(weapons)]:
        raise Refusal("You can't take up this weapon now.")
    role.give((FINE_WEAPONS if weapons else WEAPONS)[weapon])  # while the game won't offer it
    weapons.add(weapon)
    training.take_up(weapon, SETS[weapon][0])
    for kind in filter(training.levels.get, SETS[weapon]):
        training.take_up(weapon, kind)
    own = [item for item in (*role.worn, *role.bag) if item.weapon_type == weapon and item.level <= role.level]
    best = max(own, key=lambda item: item.score)  # which may have lain in the bag for long
    wear = best.pack is role.bag
    role.send(0x352B, "u8[u16] u8[u8 u8] u8 u16 u64", WEAPON_LEVELS, weapon_states(role), wear, best.slot, best.id)
    if not wear:
        send_bar(role)


@command("weapon", "Hero")
def offer_weapon(role):
    """: opens the choice of another kind of weapon"""
    role.send(0x352C)
