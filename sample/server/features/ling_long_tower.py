"""The Jade Pagoda: a boss on each floor, to be climbed anew each day."""
import xml.etree.ElementTree as xml

from features.dungeon_gates import leave
from features.tower_floors import DATA, FOE_TILE, LING_LONG, Blessings, cool_down, enter_floor, grant, open_gates, tower
from model import CRYSTALS, DIAMONDS, MONEY, Refusal, on, request, species

PAGODA = tower(603, "Jade Pagoda")
MONEY_A_LEVEL, LAST_FREE_LEVEL, PRICE = 20, 30, 10
ENTRIES = [entry for entry in xml.parse(DATA / "assets/config/KXLingLongTower_config.xml").getroot() if len(entry)]
BOSSES = [species(3451 + number, "Floor Master", int(entry[0].text), level=15 + 5 * number, hp=600 + 400 * number,
                  attack=30 + 15 * number, aggressive=True, boss=True) for number, entry in enumerate(ENTRIES)]
REWARDS = [(int(entry[1].findtext("id")), int(entry[1].findtext("num"))) for entry in reversed(ENTRIES)]


class Ascent:
    def __init__(self):
        self.day, self.cleared = None, 0


def ascent(role):
    state = role.state(Ascent)
    if state.day != role.world.day:
        state.day, state.cleared = role.world.day, 0
    return state


def tell_standing(role, refresh_only):
    givers = role.state(Blessings).given[LING_LONG]
    role.send(0x4366, "u8 u8 u16 u16[u32 str] u8 u8=0", ascent(role).cleared, len(givers), cool_down(role, LING_LONG),
              [(giver.id, giver.name) for giver in givers], refresh_only)


@request("reqGetLingLongTowerInfo")
def look(role, _):
    tell_standing(role, False)


@on("blessings_changed")
def refresh(role, kind):
    if kind == LING_LONG:
        tell_standing(role, True)


@request("reqGetLingLongTowerEnter", reply=0x4302)
def enter(role):
    if ascent(role).cleared == len(BOSSES):
        raise Refusal("You have cleared every floor today.")
    price = PRICE if role.level > LAST_FREE_LEVEL else 0
    affordable = role.purse[MONEY] >= role.level * MONEY_A_LEVEL and role.purse[CRYSTALS] + role.purse[DIAMONDS] >= price
    role.send(0x436C, "u8", affordable)
    if affordable:
        crystals = min(price, role.purse[CRYSTALS])
        for currency, amount in ((MONEY, role.level * MONEY_A_LEVEL), (CRYSTALS, crystals), (DIAMONDS, price - crystals)):
            role.pay(currency, amount)
        climb(role)


def climb(role):
    cleared = ascent(role).cleared
    enter_floor(role, PAGODA, lambda role: role.map.spawn(BOSSES[cleared], FOE_TILE), end_floor,
                0x4385, "u8=0 u8", cleared)


def end_floor(role, won):
    state = ascent(role)
    role.send(0x43CE, "u8", not won)
    if won:
        grant(role, [REWARDS[state.cleared]])
        state.cleared += 1
    else:
        role.hint("The floor master has won. Leave, and try again.")
    open_gates(role, climb if won and state.cleared < len(BOSSES) else None, leave)
