"""Running a guild: its record and texts, its members and their posts, its applicants."""
from features.guild.halls import (DISBANDED, DISMISSED, LEADER, LEFT, MEMBER, NATIONS, POSTS, RIGHTS, VETERAN, guild_of,
                                  guilds, membership, page_of)
from model import DIAMONDS, Refusal, glad, request

NO_GUILD = 255
APPLICANT = "u32 str str u16 u32 u32 u8 u32"
PROTECTED_FROM, PRICE_OF_A_KICK = 1900, 20  # merit, diamonds
DAILY_DIAMONDS = 5


class DailyAward:
    def __init__(self):
        self.day = None


@request("0x3824 guildInfo (*)")
def tell_info(role):
    if not guild_of(role):
        raise Refusal("You aren't in a guild. Look for one?", result=NO_GUILD)
    guild, member = membership(role)
    rank = sorted(guilds(role.world), key=lambda each: -each.level).index(guild) + 1
    role.send(0x3825, "u64 str u8=0 str str u16 u16 u32 str u32 u8 u8 u16 u32=0 u32=0 str str u8", guild.id, guild.name,
              guild.leader.name, f"{len(guild.members)}/{guild.limit}", guild.level, rank, member.merit, guild.notice,
              guild.funds, member.may("build"), member.may("notice"), guild.nation,
              f"A guild of the {NATIONS[guild.nation]} nation.", f"Your post: {POSTS[member.post]}",
              role.state(DailyAward).day != role.world.day)


@request("reqLegionAward")
def take_award(role):
    membership(role)
    if role.state(DailyAward).day == role.world.day:
        raise Refusal("Come back tomorrow.")
    role.earn(DIAMONDS, DAILY_DIAMONDS)
    role.state(DailyAward).day = role.world.day
    role.send(0x38B8, "str u32", f"{DAILY_DIAMONDS}. The guild thanks you", DAILY_DIAMONDS)


@request("0x3814 guildNotice str:text")
def change_notice(role, text):
    guild, _ = membership(role, "notice")
    guild.notice = text.strip()
    role.send(0x3815, "str", guild.notice)


@request("0x38FA guildDeclaration u64:npc *")
def tell_declaration(role, _):
    guild, member = membership(role)
    role.send(0x38FB, "str u8", guild.declaration, member.may("notice"))


@request("0x38F8 guildDeclare u64:npc str:text")
def declare(role, _, text):
    guild, _ = membership(role, "notice")
    guild.declaration = text.strip()
    role.send(0x38F9, "str", guild.declaration)


@request("reqLegionVitalityRank")
def rank_vitality(role, of_guilds, page, size):
    own, member = membership(role)

    def total(guild):
        return sum(each.vitality for each in guild.members)

    if of_guilds:
        rows = [(guild.id, guild.name, guild.leader.name, f"Lv.{guild.level}", total(guild)) for guild in guilds(role.world)]
    else:
        rows = [(each.id, each.name, POSTS[each.post], f"Lv.{each.level}", each.vitality) for each in own.members]
    rows.sort(key=lambda row: -row[-1])
    count, shown = page_of([(*row, min(place, 2)) for place, row in enumerate(rows)], page, size)
    role.send(0x387A, "str u32 u32 u16 u16 u8[u64 str str str u32 u8]", own.name, total(own), member.vitality, count, page,
              shown)


# ---- Members ----


@request("0x380A guildMembers u16:page u8:size *")
def list_members(role, page, size):
    guild, viewer = membership(role)
    count, shown = page_of(sorted(guild.members, key=lambda member: member.post), page, size)
    for member in shown:
        member.appear(role.world)
    role.send(0x380B, f"u16 u16 u16 u16 raw u16[{APPLICANT} u32 u8=0 u8 u8 u32]", count, page, len(guild.members),
              sum(member.online for member in guild.members), bytes(viewer.may(right) for right in RIGHTS),
              [(*member.row(), member.vitality, member.name.endswith("Mei"), member.merit >= PROTECTED_FROM,
                PRICE_OF_A_KICK) for member in shown])


def subordinate(role, right, number):
    guild, own = membership(role, right)
    member = guild.member(number)
    if member.post <= own.post:
        raise Refusal("His post isn't below yours.")
    return guild, member


@request("0x380E guildAppoint u32:role u8:post")
def appoint(role, number, post):
    guild, member = subordinate(role, "appoint", number)
    if not LEADER < post <= VETERAN or post == member.post:
        raise Refusal("He can't be given that post.")
    guild.give_post(member, post)
    role.send(0x380F, "str", glad(f"{member.name} is now {POSTS[post]}."))


@request("0x3812 guildTransfer u32:role")
def transfer(role, number):
    guild, heir = subordinate(role, "transfer", number)
    guild.give_post(guild.member(role.id), MEMBER)
    guild.give_post(heir, LEADER)
    role.send(0x3813)


@request("0x3816 guildKick u32:role")
def kick(role, number):
    guild, member = subordinate(role, "kick", number)
    if member.merit >= PROTECTED_FROM:
        raise Refusal("His merit protects him.")
    guild.remove(member, DISMISSED)
    role.send(0x3817)


@request("0x38B6 guildKickProtected u32:role u32:price", reply=0x3817)
def kick_protected(role, number, _):
    guild, member = subordinate(role, "kick", number)
    role.pay(DIAMONDS, PRICE_OF_A_KICK)
    guild.remove(member, DISMISSED)
    role.send(0x3817)


@request("0x380C guildQuit")
def leave(role):
    guild, member = membership(role)
    if member.post == LEADER and len(guild.members) > 1:
        raise Refusal("Hand the guild over first.")
    guild.remove(member, LEFT)
    role.send(0x380D)


@request("0x3808 guildDisband u64:npc u64:guild")
def disband(role, *_):
    guild, _ = membership(role, "transfer")
    for member in list(guild.members):
        guild.remove(member, DISBANDED)
    role.send(0x3809)


@request("reqSetLegionMemberBattleState")
def pick_fighter(role, number):
    member = membership(role, "appoint")[0].member(number)
    member.fights = not member.fights
    role.send(0x387C)


# ---- Applicants ----


@request("0x381F guildApplicants")
def list_applicants(role):
    role.send(0x3820, f"u16[{APPLICANT}]", [applicant.row() for applicant in membership(role, "approve")[0].applicants])


@request("0x3821 guildDecide u32:role u8:approved")
def decide(role, number, approved):
    guild, _ = membership(role, "approve")
    applicant = next((each for each in guild.applicants if each.id == number), None)
    if not applicant:
        raise Refusal("He no longer applies.")
    (guild.admit if approved else guild.applicants.remove)(applicant)
    role.send(0x3822, "u8", approved)


@request("0x3868 guildApproveAll")
def approve_all(role):
    guild, _ = membership(role, "approve")
    for applicant in list(guild.applicants):
        guild.admit(applicant)
    role.send(0x3869, "str", glad("All have been admitted."))


@request("0x386A guildRefuseAll")
def refuse_all(role):
    membership(role, "approve")[0].applicants.clear()
    role.send(0x386B, "str", glad("All have been turned away."))


@request("reqLCheckSetInfo")
def tell_rules(role):
    guild, _ = membership(role, "approve")
    role.send(0x386F, "u32 u8 u8", guild.least_power, guild.has_condition, guild.open)


@request("reqLCheckSeting")
def change_rules(role, has_condition, least_power, is_open):
    guild, _ = membership(role, "approve")
    guild.has_condition, guild.least_power, guild.open = bool(has_condition), least_power, bool(is_open)
    role.send(0x386D)
