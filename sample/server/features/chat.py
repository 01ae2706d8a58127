"""The chat: channels and private messages with their links, likes, each player's settings, and what he shows of himself."""
import collections

from features.friends import LATELY, blocks, friends_of, is_online, was_here_lately
from features.team import role_with, team_of
from model import Refusal, command, on, plain, request
from wire import pack

GENERAL, WORLD, LINE, REGION = 0x01000000, 0x80000000, 0x00800000, 0x40000000
TEAM, PRIVATE, SECT, NATION = 0x10000000, 0x04000000, 0x20000000, 0x08000000
CHANNELS = {"general": GENERAL, "world": WORLD, "line": LINE, "region": REGION, "team": TEAM, "private": PRIVATE,
            "sect": SECT, "nation": NATION}
WORLD_PAUSE = 10  # seconds between a player's lines to the world
PLACEHOLDERS = {"<l ": "<hl>", "<pet ": "<pet>", "<location ": "<location>"}
GREETINGS = [("Aster", "Anybody for the Echo Cave? /hi"), ("Birch", "The boars in the meadow are back /wo")]

# Results of a line to a channel, and of a private one. The game has the words for them.
NO_CHANNEL, NO_TEAM, NO_SECT, SWITCHED_OFF, TOO_SOON = 2, 3, 4, 5, 11
UNKNOWN_NAME, NOT_LISTENING, ONESELF, BLOCKED = 1, 3, 4, 5


class Chatter:
    def __init__(self):
        self.channels = 0xFFFFFFFF  # those that it hears
        self.hears_strangers = 1
        self.next_world_line = 0
        self.orders_in = REGION  # the channel of its last command
        self.waiting = []  # lines that came while it was away
        self.likes = collections.Counter()
        self.told_the_masters = []


def line(channel, sender, text):
    """Without a sender it is the system's."""
    number, name, nation, gender = (sender.id, sender.name, sender.nation, sender.gender) if sender else (0, "", 0, 0)
    return pack("u32 u32 u8=0 str str u8 u8=1 u32 u8 u8=0 u8=0", channel, number, name, text, nation, number, gender)


def hears(role, channel):
    return role.state(Chatter).channels & channel


def say(hearers, channel, sender, text):
    for role in hearers:
        if hears(role, channel) and not blocks(role, sender):
            role.send(0x8004, "raw", line(channel, sender, text))


def announce(world, markup):
    say(world.players, GENERAL, None, markup)


def tell_friends(role, news):
    say([other for other in role.world.players if role in friends_of(other)], GENERAL, None,
        f"Your friend {plain(role.name)} {news}")


@on("entered_world")
def tell_of_coming(role):
    if not was_here_lately(role):
        tell_friends(role, "has come online.")


@on("left_world")
def expect_back(role):
    role.world.after(LATELY, tell_of_going, role)


def tell_of_going(role):
    if not (is_online(role) or was_here_lately(role)):
        tell_friends(role, "has gone offline.")


def answer(role, markup):
    """To a command, where it was typed."""
    say([role], role.state(Chatter).orders_in, None, markup)


def with_links(text, attachments):
    for link in attachments:
        for start, placeholder in PLACEHOLDERS.items():
            if link.startswith(start):
                text = text.replace(placeholder, link)
    return text


def audience(role, channel):
    players, guild = role.world.players, role.data.get("guild_id")
    return {
        WORLD: players, LINE: players,
        REGION: [other for other in players if other.map is role.map],
        NATION: [other for other in players if other.nation == role.nation],
        TEAM: team_of(role).members if team_of(role) else [],
        SECT: [other for other in players if guild and other.data.get("guild_id") == guild],
    }.get(channel)


@on("said")
def relay(role, channel, text, attachments, flag):
    chatter, hearers = role.state(Chatter), audience(role, channel)
    wait = chatter.next_world_line - role.world.now if channel == WORLD else 0
    if not hearers:
        result = {TEAM: NO_TEAM, SECT: NO_SECT}.get(channel, NO_CHANNEL)
    else:
        result = SWITCHED_OFF if not hears(role, channel) else TOO_SOON if wait > 0 else 0
    role.send(0x8003, "str= u32", max(1, int(wait)), result=result)
    if result:
        return
    if channel == WORLD:
        chatter.next_world_line = role.world.now + WORLD_PAUSE
    say(hearers, channel, role, with_links(text, attachments))


@on("red_packet")
def offer_red_packet(sender, hearers, markup):
    for hearer in hearers:
        deliver(sender, hearer, markup, REGION)


def listens_to(partner, role):
    return hears(partner, PRIVATE) and (partner.state(Chatter).hears_strangers or role in friends_of(partner))


@request("sendSecreteChatMessage")
def whisper(role, _, name, text, attachments, flag):
    partner = role.world.role_named(name)
    result = (UNKNOWN_NAME if not partner else ONESELF if partner is role else BLOCKED if blocks(partner, role)
              else 0 if listens_to(partner, role) else NOT_LISTENING)
    if result:
        return role.send(0x8001, result=result)
    text = with_links(text, attachments)
    role.send(0x8001, "u32 u8 str str u8=1 u32", partner.id, partner.nation, partner.name, text, role.id)
    deliver(role, partner, text)
    if partner in role.world.population:
        role.world.after(2, say, [role], PRIVATE, partner, "Good to hear from you /sm")


@request("reqPushMessage")
def write_to_the_absent(role, push, number, text):
    partner = role.world.roles.get(number)
    if partner and listens_to(partner, role):
        deliver(role, partner, text)


def deliver(sender, partner, text, channel=PRIVATE):
    """At his next entry, if he is away."""
    if partner.link:
        say([partner], channel, sender, text)
    elif hears(partner, channel) and not blocks(partner, sender):
        partner.state(Chatter).waiting.append(line(channel, sender, text))


@on("created")
def hear_greetings(role):
    if role.account:
        role.state(Chatter).waiting = [line(WORLD, role.world.role_named(name), text) for name, text in GREETINGS]


@on("entered_world")
def catch_up(role):
    chatter = role.state(Chatter)
    role.send(0xD0C5, "u32[raw]", chatter.waiting)
    chatter.waiting = []


@request("reqChannelChatLimit")
def may_speak(role, channel):
    role.send(0x8007, result=0 if audience(role, channel) else NO_CHANNEL)


@request("sendChatEvaluated")
def evaluate(role, sender, evaluation, message):
    role_with(role.world, sender).state(Chatter).likes[evaluation] += 1
    role.send(0x8009, "u64 s8 u32=0", message, evaluation)


def thing_of(world, owner, number):
    """What he has shown to others."""
    owner = role_with(world, owner)
    try:
        return owner.item(number)
    except Refusal:
        raise Refusal(f"{plain(owner.name)} doesn't have that any more.")


@request("logicChatDetail", reply=0x440A, fallback=True)
def linked_item(role, owner, item):
    role.send(0x440A, "raw", thing_of(role.world, owner, item).detail())


# ---- Settings ----


@request("getChannelSetting")
def tell_settings(role):
    chatter = role.state(Chatter)
    role.send(0x4403, "u32 u8", chatter.channels, chatter.hears_strangers)


@request("setChannelSetting")
def keep_settings(role, channels, hears_strangers):
    chatter = role.state(Chatter)
    chatter.channels, chatter.hears_strangers = channels & 0xFFFFFFFF, hears_strangers
    role.send(0x4401)


@request("0x221A setAge s32:age")
def set_age(role, age):
    role.data["age"] = max(0, min(age, 99))
    role.send(0x221B, "u8", role.data["age"])


@request("reqContactGm")
def tell_the_masters(role, text):
    role.state(Chatter).told_the_masters.append(text)
    role.send(0x34D0)


# ---- Cards ----


def card(role):
    worn = [(item.part, item.record(slot=False, sub_type=item.weapon_type, row11=item.look)) for item in role.worn]
    return pack("u32 str u8 u32 u16[u16 raw] u16 u64=0 u64=0 str= u8 u8=0", role.id, role.name, role.gender, role.power,
                worn, role.level, role.data.get("certification", 0))


@request("playerInfo")
def show_card(role, number):
    role.send(0x2207, "raw", card(role_with(role.world, number)))


@request("reqPlayerLegionName")
def name_guild(role, number):
    role.send(0xD067, "str", role_with(role.world, number).data.get("guild_name", ""))


@request("playerEquipInfo", fallback=True)
def worn_item(role, owner, item, *_):
    role.send(0x220F, "raw", thing_of(role.world, owner, item).detail())


@command("say", "People")
def let_say(role, *words):
    """CHANNEL WORDS: Aster says them to you; on "general" the system does"""
    channel, _, line = " ".join(words).partition(" ")
    if channel not in CHANNELS:
        raise Refusal(f"The channels are {', '.join(CHANNELS)}.")
    say([role], CHANNELS[channel], None if channel == "general" else role.world.role_named("Aster"), line)
