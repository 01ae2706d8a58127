"""Teams of up to five, with rules for who may join. Made-up players say yes to everything."""
import math

from features.friends import blocks, friends_of, is_online, townsfolk, was_here_lately
from model import Refusal, command, every, glad, on, plain, request

MOST = 5
ANSWER_SECONDS = 30
HP, MAX_HP, MP, MAX_MP, LEVEL, POWER = 5, 6, 7, 8, 300, 301
AUTO_ACCEPT, DENY_ALL, DENY_STRANGER, LEVEL_LIMIT, POWER_LIMIT = 1, 2, 4, 8, 16


class Team:
    def __init__(self, leader):
        self.leader, self.members = leader, [leader]
        self.told = {}  # {(member, attribute): the value that the others know}

    def send(self, code, text="", *values, but=None):
        for member in self.members:
            if member is not but:
                member.send(code, text, *values)


class Membership:
    def __init__(self):
        self.team = None
        self.askers = {}  # who wait for this role's answer: with the code, the question, and when its time is up
        self.summoned_by = None
        self.rules = 0, 0, 0  # flags, level and power, for the teams that he leads
        self.takes_invitations = True


def team_of(role):
    return role.state(Membership).team


def mates_of(role):
    return [member for member in team_of(role).members if member is not role] if team_of(role) else []


def role_with(world, number):
    if number not in world.roles:
        raise Refusal("There is no such player.")
    return world.roles[number]


def led_member(role, number):
    team, member = team_of(role), role_with(role.world, number)
    if not team or team.leader is not role or member not in team.members or member is role:
        raise Refusal("Only the leader can do that to a member.")
    return member


def tell_member(listener, member, joins=False):
    if not is_online(member):
        return listener.send(0xD0BE, "u8=1 u32 str u16 u8 u32 u8=0", member.id, member.name, member.level,
                             member.gender, member.power)
    listener.send(0x2401, "u8 u32 str u16 u32 u32 u32 u32 u8 u32 u8=0 u8", team_of(member).leader is member, member.id,
                  member.name, member.level, member.hp, member.max_hp, member.mp, member.max_mp, member.gender,
                  member.power, joins)


def check_joining(host, newcomer):
    if newcomer is host or (team_of(newcomer) and team_of(newcomer) is team_of(host)):
        raise Refusal(f"{plain(newcomer.name)} is in the team already.")
    if team_of(newcomer):
        raise Refusal(f"{plain(newcomer.name)} is in another team.")
    if team_of(host) and len(team_of(host).members) == MOST:
        raise Refusal("The team is full.")


def join(host, newcomer):
    """Into the host's team, which he founds if he has none."""
    check_joining(host, newcomer)
    team = team_of(host) or Team(host)
    host.state(Membership).team = newcomer.state(Membership).team = team
    host.state(Membership).askers.pop(newcomer, None)
    newcomer.state(Membership).askers.clear()
    for member in team.members:
        tell_member(member, newcomer, joins=True)
        tell_member(newcomer, member)
    team.members.append(newcomer)
    newcomer.world.tell("company_changed", newcomer)


def leave(role):
    team = team_of(role)
    team.members.remove(role)
    role.state(Membership).team = None
    team.send(0xD0B2, "u32", role.id)
    if len(team.members) == 1:
        team.members[0].state(Membership).team = None
        team.send(0xD0B4)
    elif team.leader is role:
        lead(team, team.members[0])
    role.world.tell("company_changed", role)


def lead(team, leader):
    team.leader = leader
    team.send(0xD0AB, "u32", leader.id)


def ask(asker, asked, code, question):
    asked.state(Membership).askers[asker] = code, question, asked.world.now + ANSWER_SECONDS
    asked.send(code, "u32 str u32", asker.id, question, ANSWER_SECONDS)


def ask_again(asked):
    """After his link was down."""
    for asker, (code, question, ends) in asked.state(Membership).askers.items():
        if ends > asked.world.now:
            asked.send(code, "u32 str u32", asker.id, question, math.ceil(ends - asked.world.now))


def invite(host, guest):
    ask(host, guest, 0xD0A3, f"{plain(host.name)} invites you into a team.")


def apply(applicant, leader):
    flags, level, power = leader.state(Membership).rules
    for rule, fails, reason in ((DENY_ALL, True, "The team takes nobody."),
                                (DENY_STRANGER, applicant not in friends_of(leader), "The team takes only friends."),
                                (LEVEL_LIMIT, applicant.level < level, f"The team asks for level {level}."),
                                (POWER_LIMIT, applicant.power < power, f"The team asks for a power of {power}.")):
        if flags & rule and fails:
            raise Refusal(reason)
    if flags & AUTO_ACCEPT or not leader.account:
        return join(leader, applicant)
    ask(applicant, leader, 0xD0A6, f"{plain(applicant.name)} asks to join your team.")


def summon(leader, member):
    member.state(Membership).summoned_by = leader
    member.send(0x240F, "str u16 u32=0", f"{plain(leader.name)} calls you. Will you come?",
                (leader.map or leader.world.map(101)).area.id)


def granted(code):
    """The player hears that it is done."""
    def wrap(function):
        def handle(role, *fields):
            function(role, *fields)
            role.send(code)
        return handle
    return wrap


def take_asker(role, number):
    asker, askers = role_with(role.world, number), role.state(Membership).askers
    if asker not in askers:
        raise Refusal("Nobody waits for that answer.")
    del askers[asker]
    return asker


@request("inviteTeam")
def on_invite(role, _, number):
    guest = role_with(role.world, number)
    if team_of(guest) and not team_of(role):
        apply(role, team_of(guest).leader)
        return role.send(0xD0A2, "str", glad("You have asked to join."))
    check_joining(role, guest)
    if not is_online(guest) or not guest.state(Membership).takes_invitations or blocks(guest, role):
        raise Refusal(f"{plain(guest.name)} takes no invitations now.")
    if not guest.account:
        return join(role, guest)
    invite(role, guest)
    role.send(0xD0A2, "str", glad("Your invitation was sent."))


@request("teamInviteReply")
@granted(0xD0A5)
def answer_invitation(role, accept, number):
    host = take_asker(role, number)
    if accept:
        join(host, role)


@request("teamAddReply")
@granted(0xD0A8)
def answer_application(role, accept, number):
    applicant = take_asker(role, number)
    if accept:
        join(role, applicant)


@request("transferLeader")
@granted(0xD0AA)
def hand_over(role, number):
    member = led_member(role, number)
    lead(team_of(role), member)


@request("quitTeam")
def on_quit(role):
    """Whoever enters a battlefield asks for this, in a team or not."""
    if team_of(role):
        leave(role)
        role.send(0xD0AD)


@request("kickoutTeam")
@granted(0xD0AF)
def remove(role, number):
    member = led_member(role, number)
    leave(member)
    member.send(0xD0B3)


@request("summonTeammate")
@granted(0x240E)
def on_summon(role, number):
    member = led_member(role, number)
    summon(role, member)
    role.praise(f"{member.name} has been called.")


@request("isAgreeSummon", reply=0x3358)
def answer_summons(role, accept):
    membership = role.state(Membership)
    leader, membership.summoned_by = membership.summoned_by, None
    if not accept or not leader or not leader.map:
        return
    if role.dead:
        raise Refusal("You have fallen.")
    if leader.map is not role.map:
        role.world.tell("summoned", role, leader.map)  # who keeps the way there may refuse
    role.move_to(leader.map, leader.tile)


# ---- The team window's lists and settings ----


@request("getTeamRequest")
def tell_requests(role):
    askers = sorted(role.state(Membership).askers, key=lambda asker: asker.id)
    role.send(0xD0B7, "u8[u32 str u16 u32 u8]", [(a.id, a.name, a.level, a.power, a.gender) for a in askers])


@request("getTeamRequestNum")
def count_requests(role):
    role.send(0xD0C0, "u32", len(role.state(Membership).askers))


@request("refuseAllTeamApply")
def refuse_all(role):
    role.state(Membership).askers.clear()
    role.send(0xD0BD)


@request("getTeamNear")
def tell_near_teams(role):
    folk = [other for other in townsfolk(role.world) if is_online(other)]
    for leader, member in zip(folk[:6:2], folk[1:6:2]):
        if not team_of(leader) and not team_of(member):
            join(leader, member)
    teams = dict.fromkeys(team for team in map(team_of, role.world.roles.values()) if team and team is not team_of(role))
    role.send(0x2404, "u32[u32 str u16 u32 u8 u8]", [
        (team.leader.id, team.leader.name, team.leader.level, team.leader.power, len(team.members), team.leader.gender)
        for team in teams])


@request("getTeamNearPlayer")
def tell_near_players(role):
    near = [other for other in (*role.world.players, *role.world.population) if other is not role and not team_of(other)]
    role.send(0x240C, "u32[u32 str u32 u32 u8]", [(o.id, o.name, o.level, o.power, o.gender) for o in near])


@request("getTeamSetDetail")
def tell_rules(role):
    role.send(0x2406, "u32 u32 u32", *(team_of(role).leader if team_of(role) else role).state(Membership).rules)


@request("changeTeamSetDetail")
def change_rules(role, *rules):
    if team_of(role) and team_of(role).leader is not role:
        raise Refusal("Only the leader sets the rules.")
    role.state(Membership).rules = rules
    role.send(0x2408)


@request("getTeamSet")
def tell_invitation_setting(role):
    role.send(0xD0B9, "u8", role.state(Membership).takes_invitations)


@request("changeTeamSet")
def change_invitation_setting(role, setting):
    role.state(Membership).takes_invitations = bool(setting)
    role.send(0xD0BB)


# ---- What happens to members ----


@on("entered_world")
def come_back(role):
    for mate in mates_of(role):
        tell_member(role, mate)
        tell_member(mate, role)
    if team_of(role) and not is_online(team_of(role).leader):
        role.send(0xD0AB, "u32", team_of(role).leader.id)
    ask_again(role)
    if (leader := role.state(Membership).summoned_by) and was_here_lately(role):
        summon(leader, role)


@on("left_world")
def go_offline(role):
    if team := team_of(role):
        team.send(0xD0B5, "u32", role.id, but=role)


@on("seen")
def mark_mate(role, viewer, fields):
    fields["same_team"] = bool(team_of(role)) and team_of(role) is team_of(viewer)


@every(0.5)
def tell_changes(world):
    for team in dict.fromkeys(filter(None, map(team_of, world.players))):
        for member in team.members:
            for attribute, value in ((HP, member.hp), (MAX_HP, member.max_hp), (MP, member.mp), (MAX_MP, member.max_mp),
                                     (LEVEL, member.level), (POWER, member.power)):
                if team.told.get((member, attribute)) != value:
                    team.told[member, attribute] = value
                    team.send(0x2402, "u32 u16 u32 u16=0", member.id, attribute, value, but=member)


def stranger(role):
    waiting = role.state(Membership).askers
    return next(other for other in role.world.population if not team_of(other) and other not in waiting)


@command("mate", "People")
def add_mate(role):
    """: a made-up player joins your team"""
    join(role, stranger(role))


@command("invitation", "People")
def be_invited(role):
    """: a made-up player invites you"""
    invite(stranger(role), role)


@command("applicant", "People")
def be_asked(role, name=""):
    """[NAME]: a made-up player asks to join you"""
    applicant = role.world.role_named(name) or stranger(role)
    try:
        apply(applicant, role)
    except Refusal as refusal:
        role.warn(f"{applicant.name} was turned away. {refusal.text}")
