"""Friends, the blacklist, foes, the players who are near, and friends who have been away for long."""
from features.places import FIELD
from model import Refusal, command, glad, on, plain, request

FRIENDS, BLOCKED = 0, 1
MOST = {FRIENDS: 200, BLOCKED: 100}
MOST_FOES = 100
HOUR, DAY = 3600, 86400
FIRST_FACE_ICON = 2700
EVERYBODY = 2  # else a gender
OFFER_SECONDS = 30
LATELY = 30  # seconds; a broken link is mended sooner
RECALLS_A_DAY = 10
CITIES = ["Lotus Bay", "Highgate", "Reedmouth", "", "Pinecrest"]
# With the population they make forty. These never walk the streets, and every third is offline.
TOWNSFOLK = """Maple Nettle Olive Pike Quill Reed Sorrel Thyme Umber Vetch Wren Yarrow Zinnia Alder Briar Cedar Dahlia Elm
    Fern Gorse Hazel Ivy Jasper Kelp Linden Moss Nutmeg Orchid""".split()
LISTED = "u32:id str:name u8:online u16:level u32=0 str:city u8:gender str:guild u32:away u32:age str:east str:north u8=0 u8:nation"
FOE = "u32:id u16:level u8:online str:name str:guild s32:left u32=0 str:city u8:gender u32:age str:east str:north u8=0 u8:nation"
NEAR = "u64:id u32:id u8:gender u16:level str:name u32:age str:east str:north u8:nation"


class Circle:
    def __init__(self):
        self.lists = {FRIENDS: [], BLOCKED: []}
        self.foes = {}  # and until when
        self.away = 0  # seconds, of a made-up player who is offline
        self.left = 0  # the game, the last time
        self.offers = []  # who befriended him while he was away
        self.position = None  # longitude and latitude, as its device told them
        self.has_played = False
        self.recalled = {}  # by id: the day on which he called each back


def friends_of(role):
    return role.state(Circle).lists[FRIENDS]


def blocks(role, other):
    return other in role.state(Circle).lists[BLOCKED]


def is_online(role):
    return bool(role.link) if role.account else not role.state(Circle).away


@on("left_world")
def note_leaving(role):
    role.state(Circle).left = role.world.now


def was_here_lately(role):
    """Who has left the game so lately may have lost his link, and come back."""
    return role.world.now < role.state(Circle).left + LATELY


def away_for(role):
    """Seconds. Those of a made-up player stand still."""
    circle = role.state(Circle)
    return 0 if is_online(role) else int(role.world.now - circle.left) if role.account else circle.away


def described(role, **more):
    number = role.id % 100
    east, north = role.state(Circle).position or (f"{120 + number * number / 4000:.5f}", f"{30 + number / 2000:.5f}")
    return dict(id=role.id, name=role.name, online=is_online(role), level=role.level, gender=role.gender,
                nation=role.nation, guild=role.data.get("guild_name", ""), away=away_for(role),
                age=role.data.get("age", 20), city=CITIES[number % len(CITIES)], east=east, north=north, **more)


def send_list(role, code, head, row, entries, *head_values):
    names = [field.split(":")[1] for field in row.split() if ":" in field]
    bare = " ".join(field.split(":")[0] for field in row.split())
    role.send(code, f"{head}[{bare}]", *head_values, [[entry[name] for name in names] for entry in entries])


def other_than(role, other):
    if not other:
        raise Refusal("There is no such player.")
    if other is role:
        raise Refusal("That is you.")
    return other


class Townsfolk(list):
    pass


def townsfolk(world):
    folk = world.state(Townsfolk)
    for number, name in enumerate(() if folk else TOWNSFOLK):
        role = world.create_role(name, number % 2, nation=1 + number % 3, level=56 - 2 * number + number % 3)
        world.population.remove(role)
        role.data["age"] = 18 + number * 7 % 23
        role.state(Circle).away = 0 if number % 3 != 2 else number ** 3 * HOUR // 16 + 60
        folk.append(role)
    return folk


@on("entering")
def know_people(role):
    folk, circle = townsfolk(role.world), role.state(Circle)
    if role.veteran and not circle.has_played:
        friends_of(role).extend(reversed(folk[:15]))
    circle.has_played = True


# ---- Friends and the blacklist ----


def put_on_list(role, other, kind):
    lists = role.state(Circle).lists
    if kind not in lists:
        raise Refusal("There is no such list.")
    if other in lists[kind]:
        raise Refusal(f"{plain(other.name)} is on that list already.")
    if len(lists[kind]) >= MOST[kind]:
        raise Refusal("That list is full.")
    if kind == FRIENDS and blocks(other, role):
        raise Refusal(f"{plain(other.name)} doesn't want to be your friend.")
    if other in lists[1 - kind]:
        lists[1 - kind].remove(other)
    if kind == BLOCKED and role in friends_of(other):
        friends_of(other).remove(role)
    lists[kind].append(other)
    role.send(0x2220, "u32 u8", other.id, kind == BLOCKED)


@request("getPlayerList")
def tell_list(role, kind, _):
    """Who is online comes first, and then who was added last."""
    listed = sorted(reversed(role.state(Circle).lists.get(kind, [])), key=is_online, reverse=True)
    send_list(role, 0xD005, "u8 u16", LISTED, map(described, listed), kind)


def offer_friendship(role, other):
    """To who hasn't him on his own list; at his next entry, if he is away."""
    if role not in friends_of(other):
        if not is_online(other):
            other.state(Circle).offers.append(role)
        other.send(0xD00D, "u32 str u8", role.id, role.name, OFFER_SECONDS)


@on("entered_world")
def make_offers(role):
    circle = role.state(Circle)
    offers, circle.offers = dict.fromkeys(circle.offers), []
    for friend in offers:
        if role in friends_of(friend):
            offer_friendship(friend, role)


@request("addPlayerList")
def add(role, by_name, number, name, kind):
    other = other_than(role, role.world.role_named(name) if by_name else role.world.roles.get(number))
    put_on_list(role, other, kind)
    if kind == FRIENDS:
        offer_friendship(role, other)
    role.send(0x2201, "u8", kind)
    role.praise(f"{other.name} is {'your friend' if kind == FRIENDS else 'blocked'} now.")


@request("delPlayerList")
def delete(role, number, kind):
    listed, other = role.state(Circle).lists.get(kind, []), role.world.roles.get(number)
    if other not in listed:
        raise Refusal("That player isn't on the list.")
    listed.remove(other)
    role.send(0x2203, "u8", kind)
    role.send(0x2220, "u32 u8", other.id, blocks(role, other))


@on("seen")
def mark_blocked(role, viewer, fields):
    fields["blacklisted"] = blocks(viewer, role)


# ---- Players who are near ----


@request("sendGpsPos")
def note_position(role, *position):
    role.state(Circle).position = position


@request("getNearInfo")
def tell_near(role, kind):
    world = role.world
    near = [other for other in (*world.population, *townsfolk(world), *world.players) if other is not role
            and is_online(other) and other not in friends_of(role) and kind in (EVERYBODY, other.gender)]
    send_list(role, 0x220B, "u16", NEAR, map(described, near))


@request("addFriendList")
def add_many(role, numbers):
    for number in numbers:
        put_on_list(role, other := other_than(role, role.world.roles.get(number)), FRIENDS)
        offer_friendship(role, other)
    role.send(0x2219)


# ---- Foes ----


def add_foe(role, other):
    foes = role.state(Circle).foes
    if other_than(role, other) in foes:
        raise Refusal(f"{plain(other.name)} is your foe already.")
    if len(foes) >= MOST_FOES:
        raise Refusal("You have foes enough.")
    foes[other] = role.world.now + 3 * DAY - 5 * HOUR // 2
    role.send(0x2211, "str", f"{plain(other.name)} is your foe now.")


def foe_with(role, number):
    if (foe := role.world.roles.get(number)) not in role.state(Circle).foes:
        raise Refusal("That player is no foe of yours.")
    return foe


@request("addFoeByID")
def add_foe_by_id(role, number):
    add_foe(role, role.world.roles.get(number))


@request("addFoeByName")
def add_foe_by_name(role, name):
    add_foe(role, role.world.role_named(name))


@request("getFoeList")
def tell_foes(role):
    circle, now = role.state(Circle), role.world.now
    circle.foes = {foe: end for foe, end in circle.foes.items() if end > now}
    send_list(role, 0xD053, "u32", FOE, [described(foe, left=int(end - now)) for foe, end in circle.foes.items()])


@request("removeFoe")
def forgive(role, number):
    del role.state(Circle).foes[foe := foe_with(role, number)]
    role.send(0x2213, "str", glad(f"You have forgiven {foe.name}."))


@request("traceFoe")
def trace(role, number):
    if not is_online(foe := foe_with(role, number)):
        raise Refusal(f"{plain(foe.name)} is offline.")
    area, tile = (foe.map.area, foe.tile) if foe.map else (FIELD, FIELD.ground.spots["camp"])
    role.send(0x2217, "u32 str u16 u32 u32", foe.id, area.name, area.id, *tile)


# ---- Calling back ----


def recalls_left(role):
    return RECALLS_A_DAY - list(role.state(Circle).recalled.values()).count(role.world.day)


@request("requestGetCallFriendBackList")
def tell_absent(role):
    rows = [(other.id, other.name, other.level, f"{other.id % 40 + 8} days", FIRST_FACE_ICON + other.gender, other.power)
            for other in townsfolk(role.world)[-12:] if other.id not in role.state(Circle).recalled]
    role.send(0xD031, "u32[u32 str u16 str u32=0 u32 u32] u32", rows, recalls_left(role))


@request("requestCallFriendBack")
def recall(role, numbers):
    if len(numbers) > recalls_left(role):
        raise Refusal("You can't call that many today.")
    role.state(Circle).recalled.update(dict.fromkeys(numbers, role.world.day))
    role.send(0xD033, "u32", recalls_left(role))


@command("friend", "People")
def befriend(role, name):
    """NAME: you two are friends"""
    put_on_list(role, other := other_than(role, role.world.role_named(name)), FRIENDS)
    put_on_list(other, role, FRIENDS)
