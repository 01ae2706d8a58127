"""A team bids diamonds for its loot. Of the made-up members one outbids the player once; otherwise they pass."""
import math

from features import mail
from features.catalogue import ARMOUR, ORE, SIGNET, SWORD
from features.item_detail import described
from features.recharge import hand_over
from features.team import team_of
from model import DIAMONDS, Refusal, command, on, request
from model.items import ATTRIBUTE_NAMES
from wire import pack

SECONDS, LOWEST_BID, RIVALS_RAISE, THINKING_SECONDS = 60, 10, 5, 2
LOOT = SWORD, ARMOUR, SIGNET
SCORE_SECONDS = 15  # until a team has seen its score and is outside again
PASSED, UNDECIDED, HAS_BID = range(3)
LOT = "u64 u32=0 u32 str u8 str u32 u32 u32 u32=100 u32=100000 u32 u8[u32 str u8=1 u32 u8] u32 u8"


class Lots(dict):
    """Of a role, by the item's id."""

    def __init__(self):
        super().__init__()


class Loot:
    """Of a cleared dungeon."""

    def __init__(self):
        self.earned_by = set()  # the roles that have cleared it, also those who came back for that
        self.shared_by = set()  # the teams


class Lot:
    def __init__(self, item, members):
        self.item, self.world = item, members[0].world
        self.bids = dict.fromkeys(members)  # None: undecided; 0: passed
        self.held = dict.fromkeys(members, 0)  # diamonds, until the end
        self.ends, self.over, self.contested = self.world.now + SECONDS, False, False
        self.world.after(SECONDS, self.settle)

    @property
    def leader(self):
        return max((member for member, bid in self.bids.items() if bid), key=self.bids.get, default=None)

    def tell(self, code, layout, *values):
        for member in self.bids:
            member.send(code, layout, *values)

    def record(self):
        item, (attribute, value) = self.item, next(iter(self.item.attributes.items()))
        bidders = [(member.id, member.name, bid or 0, UNDECIDED if bid is None else HAS_BID if bid else PASSED)
                   for member, bid in self.bids.items()]
        winner = self.leader.id if self.over and self.leader else 0
        return pack(LOT, item.id, item.icon, item.name, item.quality, ATTRIBUTE_NAMES[attribute], value, SECONDS,
                    max(math.ceil(self.ends - self.world.now), 0), LOWEST_BID, bidders, winner, bool(winner))

    def place(self, member, price):
        leader = self.leader
        if self.over or (leader is member and not price):
            raise Refusal("It is too late for that.")
        if price:
            if price < LOWEST_BID or price <= self.bids.get(leader, 0):
                raise Refusal("That bid is too low.")
            if member.account:
                member.pay(DIAMONDS, price - self.held[member])
                self.held[member] = price
        self.bids[member] = price
        closed = None not in self.bids.values() and sum(map(bool, self.bids.values())) <= 1
        self.tell(0xD074, "u64 u32 u8=1 u32 u32", self.item.id, member.id, price, self.leader.id if closed and self.leader else 0)
        if closed:
            self.settle()

    def answer_player(self):
        for member in [member for member in self.bids if not member.account]:
            if self.over or self.bids[member] == 0 or member is self.leader:
                continue
            outbids = self.leader and not self.contested
            self.contested = True
            self.place(member, self.bids[self.leader] + RIVALS_RAISE if outbids else 0)

    def settle(self):
        if self.over:
            return
        self.over, winner = True, self.leader
        for member, diamonds in self.held.items():
            if diamonds and member is not winner:
                member.earn(DIAMONDS, diamonds)
        if winner:
            self.tell(0xD076, "u64 u32", self.item.id, winner.id)
            return hand_over(winner, [(self.item.template, 1)])
        self.tell(0xD078, "str u8 u8[u32 u32 u8 u32]", self.item.name, self.item.quality, [(ORE.id, ORE.icon, ORE.quality, 3)])
        for member in self.bids:
            mail.send(member, "The auctioneer", f"Nobody bid for {self.item.name}, so it was melted down. This is your share.",
                      [(ORE, 3)], caption="Your share of the loot")


def auction(members, kinds):
    """Puts pieces of equipment up among these roles."""
    for member in members:
        member.state(Lots).clear()
    for kind in kinds:
        lot = Lot(members[0].world.make(kind), members)
        for member in members:
            member.state(Lots)[lot.item.id] = lot
        lot.tell(0xD075, "raw", lot.record())


def lot_of(role, item_id):
    if item_id not in role.state(Lots):
        raise Refusal("That isn't up for auction.")
    return role.state(Lots)[item_id]


@request("getAuctionUI")
def list_lots(role):
    role.send(0xD071, "u16[raw]", [lot.record() for lot in role.state(Lots).values() if role.world.now < lot.ends + SECONDS])


@request("startAuction")
def bid(role, item_id, currency, price):
    if price and currency != 1:
        raise Refusal("Only diamonds count here.")
    (lot := lot_of(role, item_id)).place(role, price)
    role.send(0xD073)
    role.world.after(THINKING_SECONDS, lot.answer_player)


@request("auctionGoodsDetail")
def describe_lot(role, item_id):
    role.send(0x43D6, "raw", described(role, lot_of(role, item_id).item))


@on("cleared")
def expect_auction(role, _place):
    loot = role.map.state(Loot)
    loot.earned_by.add(role)
    if team := team_of(role):
        role.world.after(SCORE_SECONDS, auction_loot, team, loot)


def auction_loot(team, loot):
    """Once for a team: among those who have earned it, and its made-up members."""
    members = [member for member in team.members if not member.account or member in loot.earned_by]
    if len(members) > 1 and team not in loot.shared_by:
        loot.shared_by.add(team)
        auction(members, LOOT)


@command("auction", "Fights")
def hold_auction(role):
    """: three pieces of loot are auctioned among you and two others"""
    auction([role, *list(role.world.population)[:2]], LOOT)
