"""Throw-away."""
import re
from tasks_journeys import with_tasks, work, follow
from features import tasks
from features.places import *
from features.story import *
from journey import *
from scripts_steps import *
from world_steps import *


@journey(prepare=with_tasks({BOARS: None}))
def w_take_refused():
    talk_to(HEALER.name); see("Boars have gored"); settle()
    server().refuse("takeTask", result=tasks.TOO_FAR); press("jieshou"); settle(); picture("refused")
    press("close"); at = hero().tile; picture("closed")
    wait(3); picture("closed3"); print("moved", at, hero().tile)
    with server().lock: tasks.tell_listed(role())
    wait(3); print("moved", at, hero().tile); picture("later")
    with server().lock: tasks.tell_changes(role(), (tasks.CHANGED, BOARS))
    wait(3); print("moved", at, hero().tile); picture("later")


@journey(prepare=with_tasks({SLIMES: 0}))
def w_talk_and_death():
    command("!go meadow"); arrive()
    talk_to(GARDENER.name); settle(); picture("talk")
    command("!die"); wait(1); picture("dead"); press("death_btn2") ; settle(); picture("risen"); print(texts()[-8:])


@journey(prepare=with_tasks({BOARS: None}))
def w_take_then_other_tap():
    talk_to(HEALER.name); see("Boars have gored"); settle()
    press("jieshou", settles=False); wait(0.6); at = hero().tile
    wait(2); print("runs", at, hero().tile); picture("runs")
    tap((300, 400)); wait(3); picture("tapped"); print(hero().tile)
    command("!go town") if False else None
    wait(5); print(hero().tile)


@journey(prepare=with_tasks({SLIMES: None, HERBS: None}))
def w_abandon_in_run():
    press_text("Moon herbs") if sees("Moon herbs") else None
    wait(2); picture("runs")
    with server().lock:
        role().state(tasks.Journal).listed.clear(); tasks.tell_listed(role())
    wait(3); picture("gone"); print(hero().tile); wait(15); picture("end"); print(hero().tile, texts()[-10:])


@journey(prepare=with_tasks({BOARS: 3}))
def w_hand_in_and_close():
    talk_to(SMITH.name); see("Pick one"); settle(); press("xuanzeanniu", nth=0)
    server().delay("handInTask", 2)
    press("tijiao", settles=False)
    for i in range(8): picture(f"w{i}"); print(i, len(requests("handInTask")), sees("Pick one"), shown("close")); wait(0.3)
    try: press("close", settles=False)
    except AssertionError as e: print(str(e)[:150])
    wait(3); picture("later")


@journey(prepare=with_tasks({BOARS: 3}))
def w_link_in_talk():
    talk_to(SMITH.name); see("Pick one"); settle(); press("xuanzeanniu", nth=0)
    server().lose("handInTask"); press("tijiao", settles=False); server().drop(); wait(45); picture("back"); print(texts()[-10:])


@journey(prepare=with_tasks({SLIMES: 0}))
def w_daily():
    open_panel("KXDailyMission", 0); picture("daily"); print(texts("KXDailyMission")[:40])


@journey(prepare=with_tasks({BOARS: None}))
def w_refused_loop():
    talk_to(HEALER.name); see("Boars have gored"); settle()
    server().refuse("takeTask", result=tasks.TOO_FAR); press("jieshou"); settle()
    for i in range(4):
        press("close", settles=False)
        for j in range(8): wait(0.25); print(i, j, shown("NpcInteractUI"), hero().tile, world().hero_runs, len(requests("getNpcDialog")))


@journey(prepare=with_tasks({BOARS: None}))
def w_close_loop():
    talk_to(HEALER.name); see("Boars have gored"); settle()
    for i in range(2):
        press("close", settles=False)
        for j in range(8): wait(0.25); print(i, j, shown("NpcInteractUI"), hero().tile, world().hero_runs, len(requests("getNpcDialog")))


@journey(prepare=with_tasks({BOARS: None}))
def w_lag():
    talk_to(HEALER.name); see("Boars have gored"); settle()
    server().delay("takeTask", 1.0); n=len(requests("getNpcDialog"))
    press("jieshou", settles=False)
    for j in range(16): wait(0.1); print(j, shown("NpcInteractUI"), shown("jieshou"), hero().tile, world().hero_runs, len(requests("getNpcDialog"))-n, len(requests("takeTask")))


@journey(prepare=with_tasks({BOARS: None}))
def w_lag2():
    press_text("Talk to Sister Lian"); see("Boars have gored", within=20); settle()
    server().delay("takeTask", 2.0); n=len(requests("getNpcDialog"))
    press("jieshou", settles=False)
    for j in range(26):
        wait(0.1); print(j, shown("NpcInteractUI"), shown("jieshou"), hero().tile, world().hero_runs, len(requests("getNpcDialog"))-n, len(requests("takeTask")))
        if j in (2, 6, 15): picture(f"p{j}")
