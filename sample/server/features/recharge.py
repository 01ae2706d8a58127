"""What is bought for real money: tiers of diamonds, two offers a day, and the gift card's week."""
import dataclasses

from features import mail
from features.bag import use_of
from features.catalogue import ARMOUR, BLUE_POTION, CASKET, HERB, ORE, PEACH, RED_POTION, SASH, SIGNET, SWORD
from features.prologue import Beginning
from model import CHEST, DIAMONDS, Refusal, command, on, request, template

GIFT_CARD = template(2806, "Gift Card", type=CHEST, icon=2806, quality=5, price=0, stack=1,
                     text="Rewards in the game, or a card of the retailer.")


@dataclasses.dataclass
class Tier:
    id: int
    price: int
    diamonds: int
    value: int = 100  # percent
    rewards: tuple = ()
    card_type: int = 2
    advertised: bool = True
    recommended: bool = False

    def row(self):
        rewards = [(kind.id, kind.icon, count, kind.quality, kind.quality > 4) for kind, count in self.rewards]
        return self.id, self.card_type, self.price, self.diamonds, self.value, self.advertised, self.recommended, rewards


TIER_LIST = "u16[u16 u8 u32 u32 u32=0 u32=0 u32 u8 u8 u8[u32 u32 u16 u8 u8]]"
OFFERS = [Tier(101, 1, 30, 300, ((PEACH, 5), (RED_POTION, 10))), Tier(102, 3, 80, 260, ((CASKET, 1), (ORE, 10)))]
TIERS = [
    Tier(1, 10, 200, 200, ((RED_POTION, 20), (BLUE_POTION, 20), (PEACH, 9), (HERB, 9), (ORE, 9), (CASKET, 2), (SASH, 1),
                           (SIGNET, 1))),
    Tier(2, 30, 500, 170, ((ARMOUR, 1), (CASKET, 3)), recommended=True),
    Tier(3, 5, 300, 600, ((CASKET, 1),), card_type=151),
    Tier(4, 50, 600, 120, advertised=False),
    Tier(5, 99, 1400, 140, ((SIGNET, 1),)),
]
CARD_WEEK = Tier(201, 6, 60)
PRODUCTS = {tier.id: tier for tier in (*OFFERS, *TIERS, CARD_WEEK)}
FIRST_GIFTS = [(SWORD, 1), (CASKET, 2), (RED_POTION, 20), (PEACH, 5), (ORE, 10)]
WEEK = [PEACH, HERB, CASKET, SASH, GIFT_CARD]
CARD_REWARDS = [(CASKET, 5), (SIGNET, 1), (ORE, 20), (PEACH, 10)]
TO_PAY, TO_CLAIM, CLAIMED_TODAY, ALL_CLAIMED = range(1, 5)


class Payments:
    def __init__(self):
        self.last_day = {}  # by product
        self.claimed = []  # the days on which the week's rewards were taken


def hand_over(role, things, sender="The mall", caption="Your goods"):
    """What doesn't fit into the bag comes by mail."""
    for kind, count in things:
        try:
            role.give(kind, count)
        except Refusal:
            mail.send(role, sender, "Your bag was full.", [(kind, count)], caption=caption)


def offers_left(role):
    return [offer for offer in OFFERS if role.state(Payments).last_day.get(offer.id) != role.world.day]


def deliver(role, product):
    """The payment service has reported a payment."""
    tier, paid = PRODUCTS.get(product), role.state(Payments).last_day
    if not tier or (tier in OFFERS and tier not in offers_left(role)):
        raise Refusal("That isn't for sale.")
    if not paid:
        hand_over(role, FIRST_GIFTS)
        role.send(0x4C62, "u8=1")
    paid[product] = role.world.day
    role.earn(DIAMONDS, tier.diamonds)
    hand_over(role, tier.rewards)
    role.send(0x4C63, "u8", bool(offers_left(role)))


@on("entering")
def offer_first(role):
    """The game may open its recharge at the login."""
    role.data["first_recharge_offer"] = not role.state(Payments).last_day


@on("entered_world")
def advertise(role):
    role.send(0x4C61, "u8 u8[u32 u32 u32 u8]", bool(role.state(Payments).last_day),
              [(kind.id, count, kind.icon, kind.quality) for kind, count in FIRST_GIFTS])
    tell_offers(role)


@on("new_day")
def renew_offers(world):
    for role in world.players:
        tell_offers(role)


@on("left_mist")
def tell_offers(role):
    """Nothing is offered in the prologue."""
    role.send(0x4C63, "u8", bool(offers_left(role)) and not role.state(Beginning).is_due)


@request("reqGetLimitedBuyInfo")
def list_offers(role, platform):
    role.send(0x4C65, TIER_LIST, [offer.row() for offer in offers_left(role)])


@request("getCardRechargeList")
def list_tiers(role, platform):
    role.send(0x4C01, TIER_LIST, [tier.row() for tier in TIERS])


@request("ReuqestRechargeInfo")
def tell_vip_level(role):
    points = sum(PRODUCTS[product].diamonds for product in role.state(Payments).last_day)
    role.send(0x7608, "u32 u32 u32=1000 u8[u32 str u32=2801 u32 str u8 u8]", points // 1000, points % 1000, [
        (tier.id, f"{tier.diamonds} diamonds", tier.price, f"Worth {tier.value}% of its price", tier.recommended,
         2 * (tier.card_type > 150)) for tier in TIERS])


# ---- The gift card ----

WEEK_LIST = "u8[u8 u8 u32 u32 str u8=0 u8] u8"


def week_state(role):
    payments = role.state(Payments)
    if CARD_WEEK.id not in payments.last_day:
        return TO_PAY
    if len(payments.claimed) == len(WEEK):
        return ALL_CLAIMED
    return CLAIMED_TODAY if role.world.day in payments.claimed else TO_CLAIM


def week_days(role):
    taken = len(role.state(Payments).claimed)
    return [(day, 2 if day <= taken else 1, kind.icon, kind.id, kind.name, kind.quality) for day, kind in enumerate(WEEK, 1)]


@request("reqGetIsOpenRetailerCard")
def tell_whether_week_runs(role):
    role.send(0x3C17, "u8 u8", week_state(role) != ALL_CLAIMED, week_state(role) == TO_CLAIM)


@request("reqGetRetailerCardUI")
def show_week(role, platform):
    role.send(0x3C19, WEEK_LIST + " u16 u8 u32 u32", week_days(role), week_state(role), CARD_WEEK.id, CARD_WEEK.card_type,
              CARD_WEEK.price, CARD_WEEK.diamonds)


@request("reqGetRetailerCardReward")
def claim_day(role):
    if week_state(role) != TO_CLAIM:
        raise Refusal("There is nothing to claim today.")
    claimed = role.state(Payments).claimed
    role.give(WEEK[len(claimed)])
    claimed.append(role.world.day)
    role.send(0x3C1B, WEEK_LIST, week_days(role), week_state(role))


@use_of(GIFT_CARD)
def show_card(role, item, count):
    role.send(0x2A09, "u8[u32 u32 u32 u8]", [(kind.id, many, kind.icon, kind.quality) for kind, many in CARD_REWARDS])


def use_up_card(role, item_id):
    if (item := role.item(item_id)).template is not GIFT_CARD:
        raise Refusal("That is no gift card.")
    role.take(item, 1)


@request("reqGetRetailerCardUseReward")
def take_card_rewards(role, item_id):
    use_up_card(role, item_id)
    hand_over(role, CARD_REWARDS)
    role.send(0x2A0B)


@request("reqGetRetailerCardUseCard")
def redeem_card(role, item_id, name, identity):
    use_up_card(role, item_id)
    role.send(0x2A0D)


@command("giftcard", "Things")
def give_card(role):
    """: a gift card comes into the bag"""
    role.give(GIFT_CARD)
