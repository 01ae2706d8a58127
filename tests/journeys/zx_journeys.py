"""Throw-away."""
from features import prologue
from features.places import FIELD
from journey import *
from scripts_steps import *
from world_steps import *
from prologue_journeys import BOAR, KING


def to_iron():
    see(re.compile("Drag the wheel"))
    walk_to((31, 35))
    strike_down(BOAR)
    see(re.compile("Their master")); strike_down(KING)
    see(re.compile("The road is free")); wait(2)


def to_weapons():
    to_iron()
    for _ in range(2):
        if not shown("btn1"):
            tap_unit(units(GATHERABLE)[0].id)
    widget("btn1")


@journey(role="ann", prepare=prologue.begin)
def x_link():
    see(re.compile("Drag the wheel"))
    walk_to((31, 35)); wait(1)
    server().drop(); wait(45); picture("back"); print(texts(), hero().tile)


@journey(role="ann", prepare=prologue.begin)
def x_weapons_back():
    to_weapons(); picture("w"); key("back"); settle(); picture("back"); print(sees("Do you really want to leave?"))
    if sees("Cancel"): press_text("Cancel"); settle()
    picture("then")


@journey(role="ann", prepare=prologue.begin)
def x_weapons_lost():
    to_weapons(); server().lose("notifyWeaponSelect"); press("btn1"); press("ok", settles=False); wait(5); picture("lost"); wait(15); picture("l20"); print(texts(), scene())


@journey(role="ann", prepare=prologue.begin)
def x_weapons_refused():
    to_weapons(); 
    press("btn1"); press("ok", settles=False); press("ok", settles=False) if shown("ok") else None
    wait(5); picture("twice"); print(requests("notifyWeaponSelect"), scene())


@journey(role="ann", prepare=prologue.begin)
def x_link_at_weapons():
    to_weapons(); server().drop(); wait(45); picture("back"); print(texts(), hero().tile)


@journey(role="ann", prepare=prologue.begin)
def x_restart():
    see(re.compile("Drag the wheel")); walk_to((31, 35)); restart(); picture("restart")
    wait(5); picture("r5"); print(texts())


@journey(role="ann", prepare=prologue.begin)
def x_idle():
    see(re.compile("Drag the wheel")); walk_to((31, 35)); wait(40); picture("idle"); print(hero().hp)
    strike_down(BOAR); picture("after")


@journey(role="ann", prepare=prologue.begin)
def x_taps():
    see(re.compile("Drag the wheel")); press("touxiang", settles=False); wait(1); picture("menu"); 
    for b in ("liaotian", "shouqi", "renwu", "duiwu", "guaji", "map"):
        try: press(b); wait(0.5); picture(b)
        except AssertionError as e: print(b, str(e)[:100].replace("\n", " "))
        key("back"); settle()
        if sees("Cancel"): press_text("Cancel")
