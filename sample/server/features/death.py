"""The ways back to life: at home for nothing, on the spot for a feather or for diamonds."""
from features.fight import Rules, hurt, set_hp, set_mp
from features.places import TOWN
from model import DIAMONDS, Refusal, Role, command, on, request, template

FEATHER = template(2001, "Phoenix Feather", icon=2001, quality=4, price=100, text="Revives you where you fell.")
PRICE = 10  # diamonds
COUNTDOWN = 30  # seconds
ON_THE_SPOT = (1, 3)  # choices: by hand, by the auto-fight


class Grave:
    def __init__(self):
        self.ends, self.timer = 0, None


def revive(role):
    grave = role.state(Grave)
    grave.ends = 0
    if grave.timer:
        grave.timer.cancel()
    set_hp(role, role.max_hp)
    set_mp(role, role.max_mp)
    role.map.send(0x9904, "u64", role.unit_id)
    role.world.tell("revived", role)


def go_home(role):
    if role.dead and role.map:
        revive(role)
        if own_way := role.map.state(Rules).go_home:
            return own_way(role)
        role.move_to(TOWN)


@on("entered_map")
def arrive_alive(role):
    """Who fell elsewhere. One whose link broke gets his choice again where the map has its own."""
    if role.dead and (role.world.now < role.state(Grave).ends or not role.map.state(Rules).choose_revival):
        revive(role)


@on("died")
def offer_revival(role, killer):
    if own_way := role.map.state(Rules).offer_revival:
        return own_way(role, killer)
    if not role.link:
        return role.world.after(5, lambda: role.map and role.dead and revive(role))
    grave = role.state(Grave)
    grave.ends, grave.timer = role.world.now + COUNTDOWN, role.world.after(COUNTDOWN, go_home, role)
    role.send(0x3700, "u32 u32:cost=1 u32 u16:revives_left=9 u8 str u32", COUNTDOWN,
              role.bag.count(FEATHER), 2 if isinstance(killer, Role) else 0, killer.name if killer else "", PRICE)


@request("deadSelect", reply=0x3358)
def choose(role, choice):
    if not role.dead:
        return
    if own_way := role.map.state(Rules).choose_revival:
        return own_way(role, choice)
    if choice not in ON_THE_SPOT:
        return go_home(role)
    if role.bag.count(FEATHER):
        role.take(FEATHER)
    elif role.purse[DIAMONDS] >= PRICE:
        role.pay(DIAMONDS, PRICE)
    else:
        raise Refusal("You don't have enough diamonds.")
    revive(role)


@on("entering")
def wake_at_home(role):
    """Except where he has a choice of his own, which he gets again."""
    if role.dead and not (role.last_map and role.last_map.state(Rules).choose_revival):
        role.hp, role.last_map = role.max_hp, None


@on("created")
def give_feathers(role):
    role.give(FEATHER, 3 if role.veteran else 1)


@command("die", "Hero")
def die(role):
    """: you fall"""
    hurt(role, role.hp)
