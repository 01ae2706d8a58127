"""The battle of the big world: kills bring merit and hatred, hatred summons elites and the boss."""
import collections

from features.catalogue import BLUE_POTION, CASKET, ORE, PEACH, RED_POTION, SIGNET
from features.dungeon_gates import BIG_WORLD
from features.places import BANDIT, BOAR
from features.recharge import hand_over
from model import Refusal, Role, every, glad, npc, on, request, species
from model.role import NATIONS

MERCHANT = npc(3310, "Shady Fu", "Black market", area=BIG_WORLD.area.id, tile=(14, 29), traits={"use": 1 << 20})
ELITE = species(3310, "Wolf Rider", 1007, level=25, hp=1500, attack=60, experience=600, scale=130, title="Elite")
WARLORD = species(3311, "Slime Lord", 2001, level=35, hp=9000, attack=120, experience=4000, boss=True)

PRESENT, WAITING, GONE = 1, 2, 3
SLOTS = 6
HATRED_A_KILL, HATRED_A_SUMMONS, HATRED_A_SECOND = 50, 200, 5
MERIT_A_KILL = 40
LASTS, LAST_CALL, SALE_BEGINS, SALE_ENDS = 300, 30, 20, 240  # seconds
GOODS = {RED_POTION: (10, 20), CASKET: (120, 2), PEACH: (15, 3), ORE: (25, 10), SIGNET: (900, 1), BLUE_POTION: (10, 20)}  # price, stock
GOALS = {1: (100, (PEACH, 5)), 2: (400, (CASKET, 1)), 3: (2000, (SIGNET, 1))}  # merit, and its reward
REACHED, CLAIMED, OPEN = 1, 2, 3
PRIZES = CASKET, ORE  # one of each, for the first of a battle


class Battle:
    def __init__(self):
        self.began = self.hatred = 0
        self.slots, self.summoned = [WAITING] * SLOTS, {}
        self.merit, self.kills, self.bought = (collections.Counter() for _ in range(3))
        self.claimed = set()
        self.winner = None  # once he has his prizes


class Merit:
    def __init__(self):
        self.total = self.unspent = 0


def is_battle(where):
    return where and where.area is BIG_WORLD.area


def battle_of(role):
    if not is_battle(role.map):
        raise Refusal("You aren't in the big world.")
    return role.map.state(Battle)


def age_of(where):
    return int(where.world.now - where.state(Battle).began)


@on("map_made")
def begin(where):
    if not is_battle(where):
        return
    where.state(Battle).began = where.world.now
    for kind, spot in ((BOAR, "slimes"), (BANDIT, "boars")) * 4:
        where.spawn(kind, where.ground.near(where.ground.spots[spot], 3, where.world.random), returns=True)
    where.world.after(LASTS - LAST_CALL, where.send, 0x5423, "u32", LAST_CALL)
    where.world.after(LASTS, settle, where)


def settle(where):
    where.closed = True
    for role in where.players:
        tell_result(role)


@on("entered_map")
def tell_late_comer(role):
    if is_battle(role.map) and age_of(role.map) >= LASTS:
        tell_result(role)


def tell_result(role):
    """With his prizes, if he is first, and the rewards that he hasn't claimed."""
    battle, place = role.map.state(Battle), ranking(role, True)[0]
    role.send(0x5422, "u32 u32 u32", place, battle.kills[role], battle.merit[role])
    give_unclaimed(role, role.map)
    if place == 1 and not battle.winner:
        battle.winner = role
        hand_over(role, [(kind, 1) for kind in PRIZES], "The big world", "Your prizes")


@on("seen")
def show_merit(role, _viewer, fields):
    if is_battle(role.map):
        fields["feat"] = role.map.state(Battle).merit[role]


@on("entered_map")
def tell_merit(role):
    if is_battle(role.map):
        role.map.send(0x9021, "u32 u32", role.id, role.map.state(Battle).merit[role])


# ---- Hatred ----


@request("reqGetBigWorldHatred")
def tell_hatred(role):
    if is_battle(role.map):
        battle = role.map.state(Battle)
        role.send(0x5412, "u32 u32 u32 u16[u8] u32 str", battle.hatred, HATRED_A_SUMMONS, max(LASTS - age_of(role.map), 0),
                  battle.slots, HATRED_A_SECOND if WAITING in battle.slots else 0, WARLORD.name)
        role.send(0x43DF, "u32 u32=100", len(role.map.players))


def summon(where, battle, waker):
    slot = battle.slots.index(WAITING)
    kind = WARLORD if slot == SLOTS - 1 else ELITE
    battle.slots[slot], battle.hatred = PRESENT, 0
    where.send(0x43E0, "u8=1 u32 str", kind.id, waker.name)
    battle.summoned[where.spawn(kind, where.ground.near(waker.tile, 4, where.world.random))] = slot


@on("killed")
def count_kill(role, monster):
    if not is_battle(where := role.map) or where.closed:
        return
    battle, merit = where.state(Battle), role.state(Merit)
    gain = MERIT_A_KILL * (5 if monster in battle.summoned else 1)
    battle.kills[role] += 1
    battle.merit[role] += gain
    merit.total, merit.unspent = merit.total + gain, merit.unspent + gain
    role.send(0x352F, "u32", gain)
    tell_merit(role)
    if monster in battle.summoned:
        battle.slots[battle.summoned.pop(monster)] = GONE
        add_hatred(where, 0, role)
    else:
        add_hatred(where, HATRED_A_KILL, role)


def add_hatred(where, amount, waker):
    battle = where.state(Battle)
    if WAITING in battle.slots:
        battle.hatred += amount
        if battle.hatred >= HATRED_A_SUMMONS:
            summon(where, battle, waker)
    for player in where.players:
        tell_hatred(player)


@every(1)
def let_hatred_grow(world):
    for where in filter(is_battle, world.maps):
        if players := list(where.players):
            add_hatred(where, HATRED_A_SECOND, players[0])


# ---- The black market ----


def sale_times(role):
    """Seconds until it begins, and until it ends."""
    return max(SALE_BEGINS - age_of(role.map), 0), max(SALE_ENDS - age_of(role.map), 0)


@request("reqBigWorldShopTime")
def tell_sale(role):
    if is_battle(role.map):
        begins, ends = sale_times(role)
        role.send(0x5427, "str u32 u32", f"{begins} seconds" if ends else "", begins, ends)


@request("reqGetBigWorldShop")
def list_goods(role):
    bought, (begins, ends) = battle_of(role).bought, sale_times(role)
    role.send(0x5414, "u32 u32 u32 u8 u16[u32 str u32 u32=0 u32 u32 u8] u16=0", role.state(Merit).unspent, begins,
              ends - begins, ends > 0, [(kind.id, kind.name, kind.icon, stock - bought[role, kind], price, kind.quality)
                                        for kind, (price, stock) in GOODS.items()])


@request("reqConfirmBuyBigWorldShopItem")
def buy(role, number, count, _scene):
    bought, merit, (begins, ends) = battle_of(role).bought, role.state(Merit), sale_times(role)
    kind = next((kind for kind in GOODS if kind.id == number), None)
    if begins or not ends or not kind:
        raise Refusal("That isn't for sale now.")
    price, stock = GOODS[kind]
    if not 0 < count <= stock - bought[role, kind] or price * count > merit.unspent:
        raise Refusal("You can't have so many.")
    role.give(kind, count)
    bought[role, kind] += count
    merit.unspent -= price * count
    role.send(0x5416, "u32 u32 u32=0 u32 u32", number, price, stock - bought[role, kind], merit.unspent)


# ---- Rankings, goals and bonuses ----


def merits(role, of_this_battle):
    """Of each player. A battle counts also who is away by now."""
    if of_this_battle:
        return dict.fromkeys(role.map.players, 0) | dict(battle_of(role).merit)
    return {player: player.state(Merit).total for player in role.map.players}


def ranking(role, of_this_battle):
    """Its place and merit, and all rows."""
    players = merits(role, of_this_battle)
    rivals = [other for other in role.world.population[::-1] if other.level >= BIG_WORLD.levels[0]]
    others = [(rival, (index + 1) * (45 if of_this_battle else 900)) for index, rival in enumerate(rivals)]
    rows, own = sorted([*players.items(), *others], key=lambda row: -row[1]), players[role]
    return rows.index((role, own)) + 1, own, [(who.name, who.level, NATIONS[who.nation], merit) for who, merit in rows]


@request("reqGetBigWorldRank")
def show_ranking(role, _scene):
    code = role.link.request.code
    role.send(code + 1, "u32 u32 u16[str u16 str u32] u16[u32 u32 u8]", *ranking(role, code == 0x5424),
              [(kind.id, kind.icon, kind.quality) for kind in PRIZES])


def goal_state(role, number, battle):
    return CLAIMED if (role, number) in battle.claimed else REACHED if battle.merit[role] >= GOALS[number][0] else OPEN


@request("reqBigWorldScoreUi")
def show_goals(role):
    if role.link.request.code == 0x542C:
        return role.send(0x542D, "u32=15 u32=5 u32", role.state(Merit).total // 100)
    battle = battle_of(role)
    goals = [(number, goal_state(role, number, battle), merit, [(kind.id, kind.icon, count, kind.quality)])
             for number, (merit, (kind, count)) in GOALS.items()]
    role.send(0x5429, "u16 u8[u8 u8 u32 u8[u32 u32 u32 u8]] u8[u8 u8 u32 u16]",
              100 * sum(goal[1] != OPEN for goal in goals) // len(goals), goals, [(1, 1, 1000, 5), (2, 2, 5000, 10)])


@request("reqBigWorldScoreUiReward")
def claim_goal(role, number):
    battle = battle_of(role)
    if number not in GOALS or goal_state(role, number, battle) != REACHED:
        raise Refusal("There is nothing to claim.")
    role.give(*GOALS[number][1])
    battle.claimed.add((role, number))
    role.send(0x542B, "u8 str", number, glad("The reward is in your bag."))


@on("left_map")
def give_unclaimed(unit, where):
    """The rewards of the goals that he has reached. One whose link has broken comes back to them."""
    if isinstance(unit, Role) and unit.link and is_battle(where):
        battle = where.state(Battle)
        reached = [number for number in GOALS if goal_state(unit, number, battle) == REACHED]
        battle.claimed.update((unit, number) for number in reached)
        hand_over(unit, [GOALS[number][1] for number in reached], "The big world", "Your rewards")
