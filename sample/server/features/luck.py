"""The slot machine of buffs. A draw stays pending until it is claimed."""
import math

from features.buffs import Buffs, add_buff, buff
from model import MONEY, Refusal, command, request

LOLLIPOP = 200104  # the template that pays for a change, before money does
CHANGE_PRICE = 500
MINUTES = [5, 10, 15, 30]
FIRST_ICON = 30  # the fortunes' own follow it
FORTUNES = {1: ("Fortune of the Sword", "attack", 30), 2: ("Fortune of the Shield", "defence", 30),
            3: ("Fortune of the Heart", "max_hp", 300), 4: ("Fortune of the Eye", "crit", 300)}
BUFFS = {(kind, minutes): buff(350000 + 100 * kind + minutes, name, FIRST_ICON + kind, 60 * minutes, attributes={attribute: value})
         for kind, (name, attribute, value) in FORTUNES.items() for minutes in MINUTES}


class Draw:
    def __init__(self):
        self.kind, self.minutes = None, None  # while one is pending


def lollipops(role):
    return [item for item in role.bag if item.template.id == LOLLIPOP]


def draw(role):
    pending = role.state(Draw)
    if not pending.kind:
        pending.kind, pending.minutes = role.world.random.choice(list(BUFFS))
    return pending


def tell_draw(role, code):
    pending = draw(role)
    role.send(code, "u16 u16 str str u16 u8=1 u16 str u16[u16] u16[u16]", pending.kind, pending.minutes,
              FORTUNES[pending.kind][0], f"For {pending.minutes} minutes", int(bool(lollipops(role))), CHANGE_PRICE,
              "Spin the reels: the first draws a fortune, the second how long it lasts.", list(FORTUNES), MINUTES)


@command("luck", "Hero")
def offer(role):
    """: the slot machine offers a buff"""
    tell_draw(role, 0x2D10)


@request("reqOpenLaBa")
def reopen(role):
    tell_draw(role, 0x2D19 if role.state(Draw).kind else 0x2D10)


def pending_draw(role):
    if not role.state(Draw).kind:
        raise Refusal("Nothing has been drawn.")
    return role.state(Draw)


@request("reqChangeBuff")
def change(role):
    pending = pending_draw(role)
    role.take(lollipops(role)[0]) if lollipops(role) else role.pay(MONEY, CHANGE_PRICE)
    pending.minutes = role.world.random.choice([minutes for minutes in MINUTES if minutes != pending.minutes])
    tell_draw(role, 0x2D14)


@request("reqGetRandomBuff")
def claim(role):
    pending = pending_draw(role)
    add_buff(role, BUFFS[pending.kind, pending.minutes])
    pending.kind = None
    role.send(0x2D12)


@request("reqGetRandomBuffList")
def list_fortunes(role):
    role.send(0x2D16, "u16[u32 str u32] u8=1", [
        (kind.icon, kind.name, max(1, math.ceil(borne.ends - role.world.now)))
        for kind, borne in role.state(Buffs).items() if kind in BUFFS.values()])
