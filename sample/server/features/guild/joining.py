"""Finding a guild, applying, being invited, and founding one."""
import math

from features.catalogue import LOLLIPOP
from features.friends import blocks, is_online
from features.functions import GUILD, MENU
from features.guild.halls import (LEADER, NATIONS, Guild, Member, guild_of, guilds, membership, missions_to_publish,
                                  page_of)
from model import DIAMONDS, Refusal, command, on, plain, point, request

APPLICANTS_POINT = 203
PRICE_IN_DIAMONDS, PRICE_IN_LOLLIPOPS = 10, 5  # a newcomer has twice as many diamonds
TOO_FEW_LOLLIPOPS = 100
SECONDS_TO_APPROVE, SECONDS_TO_ANSWER = 20, 30
LIST = "u16 u16 u8[u64 str str str u16 u16 u8 u32 u8]"
INVITATION = "u64 u32 str u32"

# By the order that is asked for: what counts, and whether the most comes first.
ORDERS = {5: ("condition", False), 6: ("condition", True), 7: ("level", False), 8: ("level", True),
          9: ("size", False), 10: ("size", True)}


class Prospect:
    def __init__(self):
        self.invitations = {}  # by id: the guild, the question, and when its time is up


def has_applied(guild, role):
    return any(applicant.role is role for applicant in guild.applicants)


def listed(role, found, page, size):
    count, shown = page_of(found, page, size)
    return count, page, [(guild.id, guild.name, guild.leader.name, f"Lv.{guild.level} {NATIONS[guild.nation]}",
                          len(guild.members), guild.limit, 2 if has_applied(guild, role) else int(not guild.open),
                          guild.least_power, guild.has_condition) for guild in shown]


@request("0x3802 guildList u16:page u8:size u8:order u8:nation *")
def list_guilds(role, page, size, order, nation):
    found = [guild for guild in guilds(role.world) if nation in (0, guild.nation)]
    if order in ORDERS:
        what, falling = ORDERS[order]
        found.sort(reverse=falling, key=lambda guild: {"condition": guild.least_power * guild.has_condition,
                                                       "level": guild.level, "size": len(guild.members)}[what])
    role.send(0x3803, f"{LIST} u8", *listed(role, found, page, size), nation)


@request("0x3872 guildSearch str:text u16:page u8:size (*)")
def search(role, text, page, size):
    found = [guild for guild in guilds(role.world) if text.lower() in guild.name.lower()]
    if not found:
        raise Refusal("No guild has such a name.")
    role.send(0x3873, LIST, *listed(role, found, page, size))


def guild_numbered(role, number):
    for guild in guilds(role.world):
        if guild.id == number:
            return guild
    raise Refusal("That guild is no more.")


@request("0x3826 guildLook u64=0 u64:guild")
def look(role, number):
    guild_numbered(role, number)
    role.send(0x3827)


# ---- Applying ----


def obstacle(guild, role):
    if guild_of(role):
        return "You are in a guild already."
    if len(guild.members) >= guild.limit:
        return "The guild is full."
    return guild.has_condition and role.power < guild.least_power and f"You need a power of {guild.least_power}."


def apply(guild, role):
    """Whether he is in at once. A guild that no player leads makes up its mind by itself."""
    if reason := obstacle(guild, role):
        raise Refusal(reason)
    if guild.open:
        guild.admit(Member.of(role))
    elif not has_applied(guild, role):
        applicant = Member.of(role)
        guild.applicants.append(applicant)
        if not guild.leader.is_played:
            role.world.after(SECONDS_TO_APPROVE, approve_late, guild, applicant)
    return guild.open


def approve_late(guild, applicant):
    if applicant in guild.applicants and not obstacle(guild, applicant.role):
        guild.admit(applicant)


@point(APPLICANTS_POINT, GUILD, MENU)
def applicants(role):
    guild = guild_of(role)
    return len(guild.applicants) if guild and guild.member(role.id).may("approve") else 0


@request("0x3806 guildJoin u64:guild")
def join(role, number):
    role.send(0x3807, "u8", apply(guild_numbered(role, number), role))


@request("legionQuickJoin")
def join_any(role):
    willing = [guild for guild in guilds(role.world) if not obstacle(guild, role)]
    if not willing:
        raise Refusal("No guild takes you now.")
    role.send(0x38BC, "u8", apply(max(willing, key=lambda guild: guild.open), role))


@request("0x3874 guildWithdraw u64:guild")
def withdraw(role, number):
    guild = guild_numbered(role, number)
    guild.applicants = [applicant for applicant in guild.applicants if applicant.role is not role]
    role.send(0x3875)


# ---- Invitations ----


def send_invitation(guild, host, guest):
    number, question = guest.world.new_id(), f"{plain(host)} invites you into {plain(guild.name)}."
    guest.state(Prospect).invitations[number] = guild, question, guest.world.now + SECONDS_TO_ANSWER
    guest.send(0x38F7, INVITATION, guild.id, number, question, SECONDS_TO_ANSWER)


@on("entered_world")
def invite_again(guest):
    """After his link was down."""
    for number, (guild, question, ends) in guest.state(Prospect).invitations.items():
        if ends > guest.world.now and guild in guilds(guest.world) and not guild_of(guest):
            guest.send(0x38F7, INVITATION, guild.id, number, question, math.ceil(ends - guest.world.now))


@request("0x381D guildInvite str:name")
def invite(role, name):
    guild, _ = membership(role, "invite")
    guest = role.world.role_named(name)
    if not guest:
        raise Refusal("Nobody has that name.")
    if guild_of(guest):
        raise Refusal(f"{plain(name)} is in a guild already.")
    if not is_online(guest):
        raise Refusal(f"{plain(name)} is offline.")
    if blocks(guest, role):
        raise Refusal(f"{plain(name)} takes no invitations now.")
    if guest.account:
        send_invitation(guild, role.name, guest)
    else:
        guild.admit(Member.of(guest))
    role.send(0x381E)


@request("0x384C guildAnswer u64:guild u32:invitation u32:refused")
def answer(role, _, number, refused):
    guild, *_ = role.state(Prospect).invitations.pop(number, [None])
    if guild not in guilds(role.world):
        raise Refusal("That invitation is no longer good.")
    if not refused:
        guild.admit(Member.of(role))
    role.send(0x384D)


# ---- Founding ----


@request("0x38FE guildTerms *")
def tell_terms(role):
    if guild_of(role):
        raise Refusal("You are in a guild already.")
    role.send(0x38FF, "u32 u32 u32", PRICE_IN_DIAMONDS, PRICE_IN_LOLLIPOPS, role.bag.count(LOLLIPOP))


def found(role, name):
    guild = Guild(role.world, name, role.nation)
    guilds(role.world).append(guild)
    guild.admit(Member.of(role, LEADER))
    return guild


@request("0x3800 guildCreate str:name u8:pay_kind")
def create(role, name, pay_kind):
    name = name.strip()
    if guild_of(role):
        raise Refusal("You are in a guild already.")
    if not name:
        raise Refusal("A guild needs a name.")
    if any(guild.name.lower() == name.lower() for guild in guilds(role.world)):
        raise Refusal("That name is taken.")
    if pay_kind == 1:
        role.pay(DIAMONDS, PRICE_IN_DIAMONDS)
    elif role.bag.count(LOLLIPOP) < PRICE_IN_LOLLIPOPS:
        raise Refusal(result=TOO_FEW_LOLLIPOPS)
    else:
        role.take(LOLLIPOP, PRICE_IN_LOLLIPOPS)
    found(role, name)
    role.send(0x3801)


@request("0x38FC guildOwn")
def tell_own(role):
    data = role.data
    if guild_of(role):
        role.send(0x38FD, "u64 str u8 u16 raw", data["guild_id"], data["guild_name"], data["guild_post"],
                  data["guild_rights"], missions_to_publish(role))
    else:
        role.send(0x38FD, "u64=0")


@command("guildinvite", "Guild")
def be_invited(role, number="1"):
    """[number]: a guild invites you"""
    guild = guilds(role.world)[int(number) - 1]
    send_invitation(guild, guild.leader.name, role)


@command("applicants", "Guild")
def bring_applicants(role):
    """: three players apply to your guild"""
    guild, _ = membership(role)
    for other in [other for other in role.world.population if not obstacle(guild, other)][:3]:
        apply(guild, other)


@command("guildlead", "Guild")
def lead(role):
    """: you lead a guild of thirty"""
    guild = guild_of(role) or guilds(role.world)[0]
    if not guild_of(role):
        guild.admit(Member.of(role))
    guild.give_post(guild.leader, LEADER + 1)
    guild.give_post(guild.member(role.id), LEADER)
