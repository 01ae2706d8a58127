"""The War God Tower: guards on the lower floors, matches with made-up players above, its points and their shop."""
import itertools
import xml.etree.ElementTree as xml

from features.catalogue import ARMOUR, BLUE_POTION, CASKET, HERB, ORE, RED_POTION, SASH, SIGNET, STAFF
from features.commands import number
from features.dungeon_gates import leave
from features.fight import Rules, show_attack, strike
from features.friends import townsfolk
from features.tower_floors import DATA, FOE_TILE, WAR_GOD, Bout, cool_down, enter_floor, grant, open_gates, tower
from model import CATALOGUE, DIAMONDS, MONEY, Refusal, command, on, request, species

GUARDED_REALM, MATCH_REALM = tower(601, "War God Tower"), tower(602, "Hall of Matches")
GUARDED = 30  # floors
MONEY_A_LEVEL, LAST_FREE_LEVEL, FIGHT_PRICE, MATCH_PRICE = 10, 45, 30, 20
SWIFT, SKIP = 30, 2  # who wins within so many seconds skips so many floors
WIN, LOSS = 50, 15  # experience
FLOOR_EXPERIENCE = 1000  # for the hero, as the game shows it on the lower floors
ALLOWANCE, PAGE = 1000, 10
# For each of the goods its price, and how many there are a day.
GOODS = {RED_POTION: (10, 20), BLUE_POTION: (10, 20), HERB: (15, 10), ORE: (20, 10), CASKET: (80, 3), SASH: (200, 1),
         STAFF: (450, 1), ARMOUR: (500, 1), SIGNET: (900, 1)}

BOOK = xml.parse(DATA / "packed/gamedata/wizard.xml").getroot()
FLOORS = BOOK.findall("floor")
FILLED = list(itertools.accumulate(int(need.text) for need in BOOK.findall("*/pvp/jingyan")[1:]))  # from floor 31 on
GUARDS = [species(3401 + index, "Tower Guard", int(floor.findtext("qita/monsterid")), level=15 + index,
                  hp=300 + 40 * index, attack=25 + 3 * index, aggressive=True) for index, floor in enumerate(FLOORS[:GUARDED])]


def things(entries):
    return [(int(item.findtext("id")), int(item.findtext("num", "1"))) for item in entries if len(item)]


class Climb:
    def __init__(self):
        self.guards_beaten = self.experience = self.points = self.wins = self.best = 0
        self.timers = []  # of a search
        self.skipped = 0  # floors whose experience is still to be fetched
        self.begin_day(None)

    def begin_day(self, day):
        self.day, self.matches, self.purchases, self.claimed, self.spent, self.bought = day, 3, 2, False, 0, {}

    @property
    def cleared(self):
        return self.guards_beaten + sum(self.experience >= total for total in FILLED)

    @property
    def floor(self):
        return min(self.cleared + 1, len(FLOORS))


def climb_of(role):
    climb = role.state(Climb)
    if climb.day != role.world.day:
        climb.begin_day(role.world.day)
    return climb


def put_on_floor(role, floor):
    climb = role.state(Climb)
    climb.guards_beaten = min(floor - 1, GUARDED)
    climb.experience = FILLED[floor - GUARDED - 2] if floor > GUARDED + 1 else 0
    climb.best = climb.cleared


@on("created")
def give_head_start(role):
    if role.veteran:
        put_on_floor(role, 32 if role.account.endswith("2") else 29)
        role.state(Climb).points = 600


@command("floor", "Hero")
def go_to_floor(role, floor):
    """NUMBER: you stand on that floor of the War God Tower"""
    put_on_floor(role, max(1, number(floor, len(FLOORS))))


@request("reqGetWizardPveInfo")
def tell_standing(role):
    climb = climb_of(role)
    role.send(0x4D02, "u8 u32=0 u8=0 u32 u8 u8 u32 u8 u8=0 u16 u8", climb.cleared, climb.experience, climb.claimed,
              climb.matches, climb.points, climb.purchases, cool_down(role, WAR_GOD), climb.floor)


@on("blessings_changed")
def tell_cool_down(role, kind):
    if kind == WAR_GOD:
        tell_standing(role)


def tell_outcome(role, won, rewards, first=False):
    climb = climb_of(role)
    grant(role, rewards)
    shown = [(CATALOGUE[number], count) for number, count in rewards]
    role.send(0x4D0B, "u8 u8 u32 u8=0 u8 u32 u8[u32 u32 u16 u16 str] u8 u8=1 u32", won, climb.skipped > 0, climb.points,
              climb.cleared, climb.experience, [(kind.id, kind.icon, count, kind.quality, kind.name) for kind, count in shown],
              first, round(role.world.now - role.map.state(Bout).since))


def win_floor(climb):
    """Answers what it drops."""
    floor = FLOORS[climb.floor - 1]
    climb.points += int(floor.findtext("qita/jifen"))
    return things(floor.find("diaoluo"))


@request("reqWizardFight", reply=0x4302)
def fight(role):
    if climb_of(role).guards_beaten == GUARDED:
        return search(role)
    price = FIGHT_PRICE if role.level > LAST_FREE_LEVEL else 0
    if role.purse[DIAMONDS] < price:
        raise Refusal("You don't have enough diamonds.")
    role.pay(MONEY, role.level * MONEY_A_LEVEL)
    role.pay(DIAMONDS, price)
    meet_guard(role)


# ---- Guards ----


def meet_guard(role):
    beaten = climb_of(role).guards_beaten
    if beaten == GUARDED:
        return leave(role)
    enter_floor(role, GUARDED_REALM, lambda role: role.map.spawn(GUARDS[beaten], FOE_TILE), end_guard,
                0x4385, "u8=1 u8", beaten)


def end_guard(role, won):
    climb = climb_of(role)
    climb.skipped = 0
    if not won:
        return tell_outcome(role, False, [])
    rewards = win_floor(climb)
    role.gain_experience(FLOOR_EXPERIENCE)
    climb.guards_beaten += 1
    if role.world.now - role.map.state(Bout).since <= SWIFT:
        climb.skipped = min(SKIP, GUARDED - climb.guards_beaten)
    for floor in FLOORS[climb.guards_beaten:][:climb.skipped]:
        grant(role, things(floor.find("huode")))
    climb.guards_beaten += climb.skipped
    tell_outcome(role, True, rewards)
    open_gates(role, meet_guard if climb.guards_beaten < GUARDED else None, leave)


@request("reqGetWizardJumpExp")
def pay_for_skip(role):
    """The game asks for the next map when it has shown the experience."""
    climb = climb_of(role)
    skipped, climb.skipped = climb.skipped, 0
    if skipped:
        role.gain_experience(FLOOR_EXPERIENCE * skipped)


# ---- Matches ----


def side(role):
    return [(role.id, role.name, role.gender, role.power, role.weapon_type, 0, 0, role.level)]


def search(role):
    climb, world = climb_of(role), role.world
    if climb.matches < 1 or climb.timers:
        return role.send(0x4D18, "u8=0")
    rival = world.create_role(f"Challenger {len(world.roles)}", gender=1 - role.gender, level=max(1, role.level - 20))
    world.population.remove(rival)
    row = "u8[u32 str u8 u32 u8 u32 u32 u16]"
    climb.timers = [world.after(3, lambda: role.send(0x4D06, f"{row} {row}", side(role), side(rival))),
                    world.after(3, role.send, 0x4D08), world.after(9, meet_rival, role, rival)]


@on("left_world")
def end_search(role):
    climb = role.state(Climb)
    for timer in climb.timers:
        timer.cancel()
    climb.timers = []


@request("reqWizardPkCancel")
def cancel(role):
    end_search(role)
    role.send(0x4D0A, "u32 u8=0", role.id)


@on("entering_map")
def give_up_search(role, where):
    """Who goes into a dungeon would be taken out of it."""
    if role.state(Climb).timers and where.fields.get("kind"):
        end_search(role)
        role.send(0x4D18, "u8=0")


def meet_rival(role, rival):
    end_search(role)
    climb_of(role).matches -= 1
    enter_floor(role, MATCH_REALM, lambda role: release(rival, role), end_match, 0x4D0E)


def release(rival, role):
    role.map.state(Rules).are_foes = lambda one, other: one is not other
    role.map.add(rival, FOE_TILE)
    attack(rival, role)


def attack(rival, role):
    """Every other second, until one has won or the role has left; he waits for whose link is down."""
    if role.last_map is rival.map and rival.map.state(Bout).end:
        if role.map and rival.tiles_to(role) <= 4:
            show_attack(rival, role)
            strike(rival, role)
        role.world.after(2, attack, rival, role)


def end_match(role, won):
    climb = climb_of(role)
    rewards = win_floor(climb) if won else []
    climb.experience = max(0, min(climb.experience + (WIN if won else -LOSS), FILLED[-1]))
    climb.wins += won
    first = GUARDED < climb.cleared < len(FLOORS) and climb.cleared > climb.best
    climb.best = max(climb.best, climb.cleared)
    if first:
        grant(role, things(BOOK.findall("*/shoucitongguan")[climb.cleared - GUARDED - 1]))
    tell_outcome(role, won, rewards, first)


@request("reqBuyWizardWatchTime")
def buy_match(role):
    climb = climb_of(role)
    if climb.purchases < 1:
        return role.send(0x4D15, "u8=0")
    role.pay(DIAMONDS, MATCH_PRICE)
    climb.matches, climb.purchases = climb.matches + 1, climb.purchases - 1
    role.send(0x4D15, "u8=1 u8", climb.purchases)


# ---- Rewards, the shop and the ranking ----


@request("reqGetWizardDailyReward", reply=0x4D20)
def claim(role):
    climb = climb_of(role)
    if climb.claimed:
        raise Refusal("You have had today's reward.")
    rewards = things(FLOORS[climb.floor - 1].find("meirijiangli"))
    climb.claimed = True
    climb.points += sum(count for number, count in rewards if not number)
    grant(role, [(number, count) for number, count in rewards if number])
    role.send(0x4D20, "u8=1")


@request("reqGetWizardShopData")
def tell_goods(role):
    climb = climb_of(role)
    goods = [(kind.id, kind.icon, kind.quality, kind.name, price, stock - climb.bought.get(kind, 0))
             for kind, (price, stock) in GOODS.items()]
    role.send(0x4D10, "u8[u32 u32 u32=0 u16 str u32 u32] u32 u32 u32", goods, climb.points, climb.spent, ALLOWANCE)


@request("reqGetWizardShopBuy")
def buy(role, goods_id):
    climb, kind = climb_of(role), CATALOGUE.get(goods_id)
    price, stock = GOODS.get(kind, (0, 0))
    if climb.bought.get(kind, 0) >= stock or price > min(climb.points, ALLOWANCE - climb.spent):
        return role.send(0x4D12, "u8=0")
    if not role.has_room([(kind, 1)]):
        return role.send(0x4D12, "u8=2")
    climb.points, climb.spent, climb.bought[kind] = climb.points - price, climb.spent + price, climb.bought.get(kind, 0) + 1
    role.give(kind)
    role.send(0x4D12, "u8=1")


def standings(world):
    """The floors and victories of each climber, the best first."""
    found = {other: (min(other.level * 2 // 3, 36), max(0, other.level - 44)) for other in townsfolk(world)
             if other.level >= GUARDS[0].level}
    found |= {player: (player.state(Climb).cleared, player.state(Climb).wins) for player in world.players}
    return dict(sorted(found.items(), key=lambda each: each[1], reverse=True))


@request("reqGetWizardRankInfo")
def tell_ranking(role, page):
    rows = [(each.id, rank, floors, each.power, each.name, wins)
            for rank, (each, (floors, wins)) in enumerate(standings(role.world).items(), 1)]
    row = "u32 u16 u8 u32=0 u32 str u16"
    role.send(0x4D17, f"u8 u8[{row}] {row}", -(-len(rows) // PAGE), rows[(page - 1) * PAGE:page * PAGE], *next(row for row in rows if row[0] == role.id))
