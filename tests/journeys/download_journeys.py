"""Packs that the start has left out arrive while the hero plays, or in a scene of their own."""
from download_steps import *
from features.catalogue import PEACH
from journey import *
from world_steps import *


@journey()
def packs_arrive_while_the_hero_walks_and_a_cut_transfer_goes_on():
    updates, pack = leave_packs()
    half = len(pack.zip) // 2 + 1
    updates.wishes[f"/{pack.path}.zip"] = f"cut={half}"
    expect("HTTP transfer failed")
    x, y = hero().tile
    tap_tile((x, y + 4), settles=False)
    step("download_behind")
    see(re.compile("couldn't be loaded"))
    picture("cut")
    equal(step("download_state")["bytes"], half)
    press_text("OK")  # the server would cut a whole transfer again
    packs_are_there()
    sent("reqCompletedDownload")
    stand()
    equal(hero().tile, (x, y + 4))


@journey()
def wrong_pack_is_not_used():
    updates, pack = leave_packs()
    step("leave_packs", port=updates.port, lines=[f"{'0' * 32}:{line.partition(':')[2]}" for line in pack.lines()])
    step("download_behind")
    see(re.compile("couldn't be unpacked"))
    picture("wrong")
    assert step("download_state")["missing"]
    step("leave_packs", port=updates.port, lines=list(pack.lines()))
    press_text("OK")
    packs_are_there()


@journey()
def full_screen_download_returns_into_the_game_and_brings_a_gift():
    leave_packs()
    peaches = role().bag.count(PEACH)
    open_panel("SlicedDownReward")
    see("Peach x3"); gone("b1"); picture("offer")
    press("b2")
    see(re.compile("receive a gift"))
    press_text("OK", settles=False)
    until(lambda: scene() == "loading", within=20, what="the way back")
    arrive()
    packs_are_there()
    open_panel("SlicedDownReward")
    gone("b2"); press("b1"); gone("b1")
    equal(role().bag.count(PEACH), peaches + 3)


@journey()
def tip_asks_before_mobile_data_is_used():
    step("download_tip")
    see(re.compile("Wi-Fi is best"), re.compile("5.00M"))
    picture("tip")
    press("b1")
    see(re.compile("all the same"))
    press_text("OK")
    gone("b1")
