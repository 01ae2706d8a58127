"""The seats of the secret realms: who clears one takes a seat, which yields coins by the clock."""
from features import mail
from features.dungeon_gates import FORT, HOLLOWS, SHRINE
from model import MONEY, Refusal, command, on, request

REALMS = {place.area.id: place for place in (SHRINE, FORT, HOLLOWS[0])}
SEATS = 8
CLAIMABLE_AFTER, YIELDS_FOR = 600, 8 * 3600  # seconds
CLEARED_IN = 185
TIME_TO_CHOOSE = 20  # seconds


class Seats:
    def __init__(self):
        self.holders = {}  # by realm, the best first


class Seat:
    def __init__(self):
        self.offered = None  # the realm that it has just cleared
        self.asked = None  # when it was asked whether it wants a seat there
        self.since = 0  # it has held it, or last claimed


def holders_of(world, realm):
    shift = list(REALMS).index(realm)
    return world.state(Seats).holders.setdefault(realm, world.population[shift:shift + SEATS])


def seat_of(role):
    """Realm and rank, or None."""
    return next(((realm, holders_of(role.world, realm).index(role) + 1) for realm in REALMS
                 if role in holders_of(role.world, realm)), None)


def yield_of(rank):
    """A minute."""
    return 10 * (SEATS + 1 - rank)


def held_for(role):
    return min(int(role.world.now - role.state(Seat).since), YIELDS_FOR)


def yielded(role, rank):
    """By his seat, since he took it or last claimed."""
    return yield_of(rank) * held_for(role) // 60


@on("cleared")
def note_clear(role, place):
    seat = role.state(Seat)
    seat.offered, seat.asked = place.area.id if place.area.id in REALMS else None, None


@on("entered_map")
def offer_seat(role):
    seat = role.state(Seat)
    if role.map.fields.get("kind") or not seat.offered or seat.asked:
        return
    seat.asked = role.world.now  # who wants neither seat says nothing
    if held := seat_of(role):
        seat.offered = None
        return role.send(0x43A6, "u32 str u32", role.power, role.name, held[1])
    role.send(0x43A7, "u32 str u32 u32 u32 " * 2, *(
        value for rank, holder in enumerate(holders_of(role.world, seat.offered)[1:3], 2)
        for value in (holder.id, holder.name, holder.power, rank, 60 * yield_of(rank))))


@on("left_world")
def offer_seat_again(role):
    """To whose link breaks while he chooses."""
    seat = role.state(Seat)
    if seat.asked and role.world.now < seat.asked + TIME_TO_CHOOSE:
        seat.asked = None


@command("seat", "Fights")
def offer(role):
    """: you may take a seat, as after a cleared dungeon"""
    note_clear(role, SHRINE)
    offer_seat(role)


@request("addToDungeonRank", reply=0x3358)
def take_seat(role, holder_id):
    seat = role.state(Seat)
    holders = holders_of(role.world, seat.offered) if seat.offered else []
    place = next((index for index, holder in enumerate(holders) if holder.id == holder_id), None)
    if place is None:
        seat.asked = None
        offer_seat(role)
        raise Refusal("That seat isn't to be had.")
    pay_off(holders[place], role, REALMS[seat.offered], place + 1)
    holders[place], seat.offered, seat.since = role, None, role.world.now


def pay_off(holder, successor, realm, rank):
    coins = yielded(holder, rank)
    holder.earn(MONEY, coins)
    mail.tell(holder, f"{successor.name} has taken your seat in {realm.area.name}. It has brought you {coins} coins.",
              lambda _: holder.send(0x43A6, "u32 str u32", successor.power, successor.name, rank))


@request("getDungeonRank")
def show_realm(role, realm):
    realm = realm if realm in REALMS else (seat_of(role) or list(REALMS))[0]
    role.send(0x43AA, "u16 u16 u32 u16[u32 str] u16[str u16 u32 u32 u8=0]", *REALMS[realm].levels, realm,
              [(number, place.area.name) for number, place in REALMS.items()],
              [(holder.name, holder.level, holder.power, yield_of(rank))
               for rank, holder in enumerate(holders_of(role.world, realm), 1)])


@request("getDungeonRankSelf")
def show_own_seat(role):
    if not (held := seat_of(role)):
        return role.send(0x43AC, "u32=0")
    realm, rank = held
    role.send(0x43AC, "u32 u32 str u32 u32 u32 u32 u16=0", rank, realm, REALMS[realm].area.name, CLEARED_IN, yield_of(rank),
              held_for(role), yielded(role, rank))


@request("getDungeonRankAward")
def claim(role):
    if not (held := seat_of(role)) or held_for(role) < CLAIMABLE_AFTER:
        raise Refusal("There is nothing to claim.")
    coins = yielded(role, held[1])
    role.state(Seat).since = role.world.now
    role.earn(MONEY, coins)
    role.send(0x43AE, "u32", coins)
