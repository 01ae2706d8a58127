"""A contest of two minutes against a made-up rival, who is one level ahead."""
from features.catalogue import CASKET, ORE, PEACH
from features.chat import card
from features.recharge import hand_over
from model import Refusal, command, on, pack, request

SECONDS = 120
RUNNING, OVER = 0, 1
RIVAL = "Swift Yan"
FIRST_PRIZE, SECOND_PRIZE = ((CASKET, 2), (ORE, 10)), ((PEACH, 3),)
CONTESTANT = "u8:behind u32:role str u16:level u64=0 u32:power=0 u16:kills=0 raw"


class Contest:
    def __init__(self):
        self.id = 0
        self.rival_level = None  # none: no contest runs
        self.ends = 0


def is_ahead(role):
    return role.level > role.state(Contest).rival_level


def tell_contest(role, state):
    contest, ahead = role.state(Contest), is_ahead(role)
    rival_card = pack("u32=0 str u8=0 u32=0 u16=0 u16 u64=0 u64=0 str= u8=0 u8=0", RIVAL, contest.rival_level)
    role.send(0x3A02, "u8 u64 u8:kind=0 raw raw u8:has_looks=1 u8:gender=1 u8:weapon_type=3 u16:weapon=3 "
              "u8[u32 u32 u16] u8[u32 u32 u16]", state, contest.id,
              pack(CONTESTANT, not ahead, role.id, role.name, role.level, card(role)),
              pack(CONTESTANT, ahead, 0, RIVAL, contest.rival_level, rival_card),
              *([(kind.id, count, kind.icon) for kind, count in prize] for prize in (FIRST_PRIZE, SECOND_PRIZE)))


@command("contest", "Fights")
def challenge(role):
    """: somebody wants to reach a higher level than you"""
    contest = role.state(Contest)
    if contest.rival_level:
        raise Refusal("A contest runs already.")
    contest.id, contest.rival_level, contest.ends = contest.id + 1, role.level + 1, role.world.now + SECONDS
    tell_challenge(role, silently=0)
    role.world.after(SECONDS, finish, role)


def tell_challenge(role, silently):
    contest = role.state(Contest)
    role.send(0x3A00, "u8 str u64 u32 u8=1 u8=3", silently, RIVAL, contest.id, int(contest.ends - role.world.now))


@on("entered_world")
def go_on(role):
    if role.state(Contest).rival_level:
        tell_challenge(role, silently=1)


def finish(role):
    hand_over(role, FIRST_PRIZE if is_ahead(role) else SECOND_PRIZE, "The contest", "Your prize")
    tell_contest(role, OVER)
    role.state(Contest).rival_level = None


@request("getCompareDetail")
def show_contest(role, _contest):
    if not role.state(Contest).rival_level:
        raise Refusal("No contest runs.")
    tell_contest(role, RUNNING)
