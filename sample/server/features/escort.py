"""The escort: a cart of some quality goes from the carter in town to its buyer on the meadow."""
from features.npcs import tell_signs
from features.places import FIELD, TOWN
from model import DIAMONDS, MONEY, Refusal, npc, on, request

ESCORTS, MULTIPLIES = 1 << 17, 1 << 16  # what the NPCs are for
CARTER = npc(3320, "Carter Lu", "Escorts", model=3006, tile=(57, 36),
             traits={"line": "The road is rough. From level 30 on you may guard three carts a day."})
SEER = npc(3321, "Seer Qian", "Luck for carts", model=3007, tile=(62, 36),
           traits={"line": "I see carts in your future, but not before level 30."})
BUYER = npc(3322, "Trader Ma", "Buys cargo", area=FIELD.id, tile=(18, 31),
            traits={"line": "I buy what the carts bring. Carter Lu in town looks for guards."})

OFFERED, UNDER_WAY, USED_UP, PAUSED = range(4)
A_DAY, LOWEST_LEVEL, TOP_CART = 3, 30, 5
REFRESH_PRICE, ROLL_PRICE = 10, 5  # diamonds
MULTIPLIERS = (120, 150, 200, 250)  # hundredths
TOO_POOR = 4
HEARD_WITHIN = 10  # tiles: the offer has to be there before the talk


class Escort:
    def __init__(self):
        self.day, self.used, self.told = None, 0, False
        self.begin_anew()

    def begin_anew(self):
        self.state, self.cart, self.multiplier, self.price = OFFERED, 1, 100, 0

    @property
    def pay(self):
        return tuple(value * self.multiplier // 100 for value in worth(self.cart))


def worth(cart):
    """Experience and coins."""
    return 1000 * cart, 400 * cart


def escort_of(role):
    escort = role.state(Escort)
    if escort.day != role.world.day:
        escort.day, escort.used = role.world.day, 0
    if escort.state in (OFFERED, USED_UP):
        escort.state = OFFERED if escort.used < A_DAY else USED_UP
    return escort


@on("npc_use")
def offer_uses(role, person, words):
    """To those who have something from them at the moment."""
    if person is BUYER and role.state(Escort).state in (UNDER_WAY, PAUSED):
        words.add(ESCORTS)
    if person in (CARTER, SEER) and role.level >= LOWEST_LEVEL:
        words.add(ESCORTS if person is CARTER else MULTIPLIES)


@on("levelled")
def renew_signs(role):
    tell_signs(role, (CARTER, SEER, BUYER))


@request("getEscortConfig")
def tell_escort(role):
    escort = escort_of(role)
    escort.told = True
    renew_signs(role)
    role.send(0x6A00, "u8=0 u8 u8 u8 u8:raids=0 u8=2 u16 u8=3 u16[u8=1 u16 u16=99 u32 u32 u8 u8 u32 u32 u8 u8]", escort.state,
              escort.used, A_DAY, LOWEST_LEVEL,
              [(LOWEST_LEVEL, CARTER.id, TOWN.id, *CARTER.tile, BUYER.id, FIELD.id, *BUYER.tile)])


@on("entered_world")
def tell_again(role):
    """What his game last heard may be over."""
    if role.state(Escort).told:
        tell_escort(role)


@on("new_day")
def renew_offers(world):
    for role in world.players:
        if role.state(Escort).told:
            tell_escort(role)


@on("entered_map")
@on("moved")
@on("talked")
def offer_escort(role, *_):
    """It stands in the tracker only for those who have come near the carter."""
    if not role.state(Escort).told and any(role.tiles_to(carter) <= HEARD_WITHIN for carter in role.map.all(CARTER)):
        tell_escort(role)


@request("getEscortUI")
def show_carts(role):
    escort = escort_of(role)
    role.send(0x6A02, "u8 u8 u32=0 u32 u32=0 u8 u8 u32[u8 u32 u32 u32=0]", escort.state in (UNDER_WAY, PAUSED), escort.cart,
              escort.price, escort.used, A_DAY, [(cart, *worth(cart)) for cart in range(1, TOP_CART + 1)])


@request("refreshEscort")
def change_cart(role):
    escort = escort_of(role)
    if escort.state != OFFERED or escort.cart == TOP_CART:
        raise Refusal("This cart stays.")
    if role.purse[DIAMONDS] < escort.price:
        raise Refusal("You don't have enough diamonds.", result=TOO_POOR)
    role.pay(DIAMONDS, escort.price)
    escort.cart, escort.price = min(escort.cart + role.world.random.randint(1, 2), TOP_CART), REFRESH_PRICE
    role.send(0x6A06, "u8 u32", escort.cart, escort.price)


def tell_multiplier(role, code):
    escort = escort_of(role)
    role.send(code, "u8 u32=0 u32 u32 u32 u32", escort.cart, *escort.pay, escort.multiplier, ROLL_PRICE)


@request("refreshBSiaocheMutipleUI")
def show_multiplier(role):
    tell_multiplier(role, 0x6A0A)


@request("biaocheMutipleRefresh")
def roll(role):
    role.pay(DIAMONDS, ROLL_PRICE)
    escort_of(role).multiplier = role.world.random.choice(MULTIPLIERS)
    tell_multiplier(role, 0x6A0C)


@request("startEscort")
def set_out(role):
    escort = escort_of(role)
    if escort.state == USED_UP or role.level < LOWEST_LEVEL:
        raise Refusal("No cart waits for you.")
    escort.used += escort.state == OFFERED
    escort.state = UNDER_WAY
    tell_escort(role)
    role.send(0x6A04)


@request("pauseEscort")
def pause(role):
    if escort_of(role).state != UNDER_WAY:
        raise Refusal("You escort nothing.")
    escort_of(role).state = PAUSED
    role.send(0x6A13, "u8=0 u8", PAUSED)


@request("getCompleteEscortInfo")
def show_pay(role):
    experience, coins = escort_of(role).pay
    role.send(0x6A17, "u32 u32 u32", escort_of(role).multiplier, coins, experience)


@request("completeEscort", reply=0x6A0F)
def hand_in(role):
    escort = escort_of(role)
    if escort.state != UNDER_WAY or not any(role.tiles_to(buyer) < 8 for buyer in role.map.all(BUYER)):
        raise Refusal("The buyer waits on the meadow.")
    experience, coins = escort.pay
    escort.begin_anew()
    role.earn(MONEY, coins)
    role.gain_experience(experience)
    role.send(0x6A0F)
    role.send(0x6A14, "u8", A_DAY - escort.used)
    tell_escort(role)
