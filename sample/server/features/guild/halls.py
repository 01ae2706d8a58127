"""The guilds of the world, their members and their rights. The modules beside this one are what is done with them."""
import dataclasses

from features import mail
from features.friends import HOUR, Circle, away_for, is_online
from model import Refusal, plain
from model.role import NATIONS

LEADER, DEPUTY, ELDER, VETERAN, MEMBER = range(5)
OUTSIDE = 255
POSTS = ("Leader", "Deputy", "Elder", "Veteran", "Member")
JOINED, LEFT, DISMISSED, DISBANDED = range(4)

# The lowest post that has a right, in the order in which the game is told them.
RIGHTS = {"notice": DEPUTY, "approve": ELDER, "invite": DEPUTY, "kick": DEPUTY, "appoint": LEADER, "transfer": LEADER,
          "build": DEPUTY}
MAY_EDIT_NOTICE = 4

NAMES = """Lotus Guard, Iron Crane, Red Lantern, Jade River, Misty Peak, Tiger Gate, White Heron, Bamboo Grove, Pine Wind,
    Golden Carp, Plum Blossom, Night Owl, Thunder Hall, Silk Road, Stone Bridge, Amber Moon, Wild Geese, Tea House,
    Dragon Well, Snow Fox, Reed Flute, Cloud Temple, Black Turtle, Autumn Leaf, Lotus Pond""".split(",")
GIVEN_NAMES = "An Bao Chen Dai Fen Guo Hua Jin Kai Lan Mei Ning Ping Qiu Rui Shan Tao Wei Xin Yan".split()
FAMILY_NAMES = "Li Wu Zhou Sun Ma Hu Lin He Gao Luo Song Tang Han Feng Yu Dong Xiao Cao Pan Du Ye Su Lu Ren Shi".split()


@dataclasses.dataclass(eq=False)
class Member:
    """Those that are made up get their role when somebody first sees them on the list."""
    id: int
    name: str
    level: int
    power: int
    role: object = None
    post: int = MEMBER
    merit: int = 0
    vitality: int = 0
    hours_away: int = 0
    fights: bool = False

    @classmethod
    def of(cls, role, post=MEMBER):
        return cls(role.id, role.name, role.level, role.power, role, post, merit=500 if role.veteran else 0)

    def appear(self, world):
        if self.role:
            return
        self.role = world.create_role(self.name, len(self.name) % 2, level=self.level)
        world.population.remove(self.role)
        self.id = self.role.id
        self.role.state(Circle).away = self.hours_away * HOUR
        write_down(self.role)

    @property
    def is_played(self):
        return bool(self.role and self.role.account)

    @property
    def online(self):
        return is_online(self.role) if self.role else not self.hours_away

    def may(self, right):
        return self.post <= RIGHTS[right]

    def row(self):
        """Of one who has appeared."""
        role = self.role
        return self.id, self.name, POSTS[self.post], role.level, role.power, self.merit, self.online, away_for(role) // HOUR


class Guild:
    def __init__(self, world, name, nation):
        self.world, self.id, self.name, self.nation = world, world.new_id(), name, nation
        self.level, self.funds = 1, 3000
        self.members, self.applicants = [], []
        self.notice, self.declaration = "Welcome! Please donate once a day.", ""
        self.open, self.has_condition, self.least_power = False, False, 0
        self._states = {}

    def state(self, kind):
        """As that of a role."""
        return self._states.setdefault(kind, kind())

    @property
    def limit(self):
        return 10 + 10 * self.level

    @property
    def leader(self):
        return min(self.members, key=lambda member: member.post)

    @property
    def roles(self):
        return [member.role for member in self.members if member.role]

    def member(self, number):
        for member in self.members:
            if member.id == number:
                return member
        raise Refusal("He isn't in your guild.")

    def spend(self, funds):
        if funds > self.funds:
            raise Refusal("The guild's funds are too low.")
        self.funds -= funds

    def admit(self, member):
        if len(self.members) >= self.limit:
            raise Refusal("The guild is full.")
        if member.role and guild_of(member.role):
            raise Refusal(f"{plain(member.name)} is in a guild already.")
        for guild in guilds(self.world):
            guild.applicants = [other for other in guild.applicants if other.id != member.id]
        self.members.append(member)
        self.tell_place(member, JOINED)
        if member.role and member.post != LEADER:
            mail.tell(member.role, f"You are a member of {self.name} now.", member.role.praise)

    def remove(self, member, how):
        self.members.remove(member)
        self.tell_place(member, how)
        if member.role and how == DISMISSED:
            mail.tell(member.role, f"{self.name} has sent you away.", member.role.warn)
        if not self.members:
            guilds(self.world).remove(self)

    def give_post(self, member, post):
        member.post = post
        if member.role:
            write_down(member.role)
        for role in self.roles:
            role.send(0xD060, "u8=2 u32", member.id)

    def tell_place(self, member, how):
        if role := member.role:
            write_down(role)
            data = role.data
            role.send(0x38F6, "u64 str u8 u16 u8 raw", data["guild_id"], data["guild_name"], data["guild_post"],
                      data["guild_rights"], how, missions_to_publish(role))
            if role.map:
                role.map.send(0x38F5, "u32 str", role.id, data["guild_name"])
            role.world.tell("company_changed", role)


class Register:
    def __init__(self, world):
        self.guilds = [made_up_guild(world, number, name.strip()) for number, name in enumerate(NAMES)]


def made_up_guild(world, number, name):
    """The first has thirty members. Then they take turns: open, by approval, with a condition, full."""
    guild = Guild(world, name, 1 + number % 3)
    guild.level = 3 if number == 0 else 1 + number % 3
    guild.open, guild.has_condition, guild.least_power = number % 4 == 0, number % 4 == 2, 400 * number
    size = 30 if number == 0 else guild.limit if number % 4 == 3 else 3 + number % 11
    for place in range(size):
        name = f"{FAMILY_NAMES[(number + place // len(GIVEN_NAMES)) % len(FAMILY_NAMES)]} {GIVEN_NAMES[place % 20]}"
        guild.members.append(Member(900000 + 100 * number + place, name, 70 - place, 9000 - 170 * place - 40 * number,
                                    post=min(place, MEMBER), merit=2000 - 45 * place, vitality=600 - 14 * place,
                                    hours_away=0 if place % 3 == 0 else 2 * place * place))
    return guild


def guilds(world):
    return world.state(Register).guilds


def guild_of(role):
    return next((guild for guild in guilds(role.world) if role in guild.roles), None)


def membership(role, right=None):
    """His guild and his place in it."""
    guild = guild_of(role)
    if not guild:
        raise Refusal("You aren't in a guild.")
    member = guild.member(role.id)
    if right and not member.may(right):
        raise Refusal("Your post doesn't allow that.")
    return guild, member


def write_down(role):
    role.data |= {"guild_id": 0, "guild_name": "", "guild_post": OUTSIDE, "guild_rights": OUTSIDE}
    if guild := guild_of(role):
        member = guild.member(role.id)
        role.data |= {"guild_id": guild.id, "guild_name": guild.name, "guild_post": member.post,
                      "guild_rights": MAY_EDIT_NOTICE * member.may("notice")}


def missions_to_publish(role):
    """Only a leader is told."""
    return b"\x03" if role.data["guild_post"] == LEADER else b""


def page_of(entries, page, size):
    """The number of pages, and the entries of one."""
    size = max(size, 1)
    return -(-len(entries) // size), entries[(page - 1) * size:page * size] if page > 0 else []
