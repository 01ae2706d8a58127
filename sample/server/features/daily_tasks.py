"""Five rounds of small tasks a day. Every second round and the last one bring an extra award."""
from features import mail
from features.catalogue import CASKET, ORE, PEACH, RED_POTION
from features.gathering import HERB_PATCH
from features.places import BANDIT, BOAR, SLIME
from features.story import GREETING
from features.tasks import DAILY, ITEM, REMOVED, Journal, Task, finish, item_rows, listed, offer, tell_changes
from model import DIAMONDS, MONEY, Refusal, glad, on, request

LEVEL = 10
WORK = ((SLIME, "slimes"), (HERB_PATCH, "herbs"), (BOAR, "boars"), (SLIME, "slimes"), (BANDIT, "camp"))
ROUNDS = [Task(2150 + number, f"Round {number}", target=target, count=3, spot=spot, line=DAILY, level=LEVEL,
               experience=500 * number, money=100 * number, items=((ORE, number),), cost=5 * number)
          for number, (target, spot) in enumerate(WORK, 1)]
EXTRAS = {2: ((PEACH, 5), (RED_POTION, 5)), 4: ((ORE, 10),), 5: ((CASKET, 1), (ORE, 10), (PEACH, 5))}  # by round
EXTRA_EXPERIENCE, EXTRA_MONEY = 1000, 300  # times the round


class Rounds:
    def __init__(self):
        self.day, self.done, self.claimed = None, 0, set()

    def unclaimed(self):
        return [number for number in EXTRAS if number <= self.done and number not in self.claimed]

    def due(self):
        return next(iter(self.unclaimed()), 0)


@on("entered_world")
@on("levelled")
def begin_day(role):
    rounds, journal = role.state(Rounds), role.state(Journal)
    if rounds.day != role.world.day and role.level >= LEVEL and GREETING.id in journal.finished:
        missed = rounds.unclaimed()
        rounds.day, rounds.done, rounds.claimed = role.world.day, 0, set()
        old = [kind for kind in ROUNDS if kind in journal.listed]
        for kind in old:
            del journal.listed[kind]
        tell_changes(role, *((REMOVED, kind) for kind in old), *offer(role, ROUNDS[0]))
        for number in missed:
            mail.send(role, "The town", "You have earned this with your daily tasks.", EXTRAS[number],
                      money=EXTRA_MONEY * number, caption="Extra award")
            role.gain_experience(EXTRA_EXPERIENCE * number)  # no letter carries it
    tell_extra(role)


@on("new_day")
def begin_all(world):
    for role in world.players:
        begin_day(role)


@on("task_finished")
def next_round(role, kind):
    if kind.line != DAILY:
        return begin_day(role)
    rounds = role.state(Rounds)
    rounds.done += 1
    if rounds.done < len(ROUNDS):
        tell_changes(role, *offer(role, ROUNDS[rounds.done]))
    tell_extra(role)


def tell_extra(role):
    rounds = role.state(Rounds)
    due = rounds.due()
    role.send(0x2737, "u8", rounds.done == len(ROUNDS) and not due)
    role.send(0x271F, f"u16=1 u16 u32 u32 u32=0 u16 u32=0 u32[{ITEM}]", due, EXTRA_EXPERIENCE * due, EXTRA_MONEY * due,
              next((number - rounds.done for number in EXTRAS if number > rounds.done), 0), item_rows(EXTRAS.get(due, ())))


@on("task_described")
def describe(role, kind, fields):
    if kind.line == DAILY:
        done, last = role.state(Rounds).done, len(ROUNDS)
        fields.update(done=done, most=last, last=last, experience=EXTRA_EXPERIENCE * last, money=EXTRA_MONEY * last,
                      items=item_rows(kind.items), round=done + 1)


@request("0x271D finishTaskForMoney u32:task u64=0 u8[u64] *")
def buy_off(role, number, _):
    if not (kind := listed(role, number)) or not kind.cost:
        raise Refusal("This task can't be bought off.")
    role.need_room(kind.items)
    role.pay(DIAMONDS, kind.cost)
    role.send(0x271E)
    finish(role, kind)


@request("reqGetExtraTaskAward")
def claim(role, _, number):
    rounds = role.state(Rounds)
    if not number or number != rounds.due() or not role.has_room(EXTRAS[number]):
        role.warn("You can't claim this now. Is your bag full?")
        raise Refusal("")
    rounds.claimed.add(number)
    role.send(0x2736, "str", glad("The extra award is yours."))
    for thing, count in EXTRAS[number]:
        role.give(thing, count)
    role.earn(MONEY, EXTRA_MONEY * number)
    role.gain_experience(EXTRA_EXPERIENCE * number)
    tell_extra(role)
