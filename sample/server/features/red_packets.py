"""Red packets: diamonds for friends and guild mates, in shares of chance."""
from features import mail
from features.friends import friends_of
from model import DIAMONDS, Refusal, on, request

SENDS_A_DAY = 5
HOURS_KEPT = 24
COUNTS, AMOUNTS = (1, 20), (10, 2000)


class Giver:
    def __init__(self):
        self.sends = SENDS_A_DAY


class Packet:
    def __init__(self, shares):
        self.shares, self.winners = shares, set()


class Packets:
    def __init__(self):
        self.by_id = {}


def guild_mates(role):
    guild = role.data.get("guild_id")
    return [other for other in role.world.roles.values() if guild and other is not role and other.data.get("guild_id") == guild]


def split(amount, count, random):
    cuts = sorted(random.sample(range(1, amount), count - 1))
    return [end - start for start, end in zip([0, *cuts], [*cuts, amount])]


@request("requesRedBaoUIInfo")
def tell_limits(role):
    giver = role.state(Giver)
    role.send(0x7E02, "u16 u32 u8 u16 u16 u32 u32 u32 u32", giver.sends, AMOUNTS[1], HOURS_KEPT, len(friends_of(role)),
              len(guild_mates(role)), *COUNTS, *AMOUNTS)


@request("sendRedBao")
def give(role, count, amount, to_friends, to_guild):
    giver, world = role.state(Giver), role.world
    if not giver.sends:
        raise Refusal("You have sent enough for today.")
    if not (COUNTS[0] <= count <= COUNTS[1] and max(AMOUNTS[0], count) <= amount <= AMOUNTS[1]):
        raise Refusal("Every packet needs at least one diamond.")
    role.pay(DIAMONDS, amount)
    giver.sends -= 1
    number = world.new_id()
    world.state(Packets).by_id[number] = packet = Packet(split(amount, count, world.random))
    world.after(HOURS_KEPT * 3600, send_back, role, packet)
    role.send(0x7E04)
    hearers = [role, *(friends_of(role) if to_friends else ()), *(guild_mates(role) if to_guild else ())]
    world.tell("red_packet", role, list(dict.fromkeys(hearers)),
               f'<red color="fff0786c" link="redid={number}|">[Red packet]</red>')


def send_back(role, packet):
    if left := sum(packet.shares):
        packet.shares.clear()
        mail.send(role, mail.POST, "Nobody has taken the rest.", diamonds=left, caption="Your red packet")


@request("requestRobRedBao")
def grab(role, number):
    packet = role.world.state(Packets).by_id.get(number)
    if packet and role in packet.winners:
        raise Refusal("You have had your share.")
    if not packet or not packet.shares:
        raise Refusal("The red packet is empty.")
    packet.winners.add(role)
    role.earn(DIAMONDS, share := packet.shares.pop())
    role.send(0x7E06, "str= u32", share)


@on("new_day")
def allow_more(world):
    for role in world.roles.values():
        role.state(Giver).sends = SENDS_A_DAY
