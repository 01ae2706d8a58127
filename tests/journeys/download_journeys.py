"""Packs that the start has left out arrive while the hero plays, or in a scene of their own."""
from features.catalogue import PEACH
from journey import *
from update_server import UpdateServer
from world_steps import *


def leave_packs():
    updates = UpdateServer(size=1000, seconds=0)
    step("leave_packs", port=updates.port, lines=[line for pack in updates.later for line in pack.lines()])
    return updates, updates.later[0]


def packs_are_there():
    until(lambda: step("download_state") == {"runs": False, "bytes": 0, "missing": False}, what="the packs")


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
