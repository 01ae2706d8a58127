"""Packs that the start has left out arrive while the hero plays, or in a scene of their own."""
from download_steps import *
from features import team
from features.catalogue import PEACH
from features.places import FIELD, TOWN
from journey import *
from packages import take_files
from update_packs import Pack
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
def what_has_come_of_a_pack_goes_when_the_server_renews_it():
    updates, pack = leave_packs_that_break_off()
    step("download_behind"); see(re.compile("couldn't be loaded"))
    renewed = Pack("res50", "highlands", [("highlands.raw", bytes(reversed(pack.patch)))])
    updates.wishes.clear(); updates.later[0] = renewed; updates.write(pack.path + ".zip", renewed.zip)
    updates.write("res_etc/update_Log.yq", updates.list_of_packs(None))
    press_text("OK"); packs_are_there()


@journey()
def a_page_in_place_of_a_pack_is_no_part_of_it():
    updates, pack = leave_packs()
    updates.wishes[f"/{pack.path}.zip"] = "status=200"
    step("download_behind"); see(re.compile("couldn't be loaded")); picture("page")
    updates.wishes.clear()
    press_text("OK"); packs_are_there()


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


def leave_for_the_download():
    open_panel("SlicedDownReward"); press("b2"); press_text("OK", settles=False)


@journey()
def full_screen_download_asks_about_what_fails():
    updates, pack = leave_packs()
    updates.wishes[f"/{pack.path}.zip"] = f"cut={len(pack.zip) - 100}"
    last = updates.later[-1]
    updates.write(last.path + ".zip", b"?" * len(last.zip))
    expect("HTTP transfer failed"); tolerate("zip")
    leave_for_the_download()
    see(re.compile("couldn't be loaded"), "1M/2M"); picture("cut")
    press_text("OK")
    see(re.compile("couldn't be unpacked")); picture("broken")
    updates.write(last.path + ".zip", last.zip)
    press_text("OK", settles=False)
    until(lambda: scene() == "loading", within=20, what="the way back")
    arrive()
    packs_are_there()


@journey()
def full_screen_download_needs_room_and_asks_before_it_quits():
    leave_packs(); step("fill_disk")
    leave_for_the_download()
    see(re.compile("MB")); gone("msgbox_leftbtn"); picture("no_room")
    key("back"); key("back"); widget("msgbox_leftbtn"); picture("quit")
    press("msgbox_rightbtn"); gone("msgbox_leftbtn")


@journey()
def download_during_play_needs_room():
    leave_packs(); step("fill_disk"); step("download_behind")
    see(re.compile("MB")); picture("no_room")
    equal(step("download_state")["runs"], False)
    press_text("OK")
    x, y = hero().tile
    tap_tile((x, y + 4)); stand()
    equal(hero().tile, (x, y + 4))


@journey()
def player_gives_up_a_download_and_plays_on():
    leave_packs_that_break_off()
    step("download_behind")
    see(re.compile("couldn't be loaded")); picture("question")
    press("msgbox_rightbtn")
    wait(3); gone("msgbox_rightbtn")
    equal(step("download_state")["runs"], False)
    x, y = hero().tile
    tap_tile((x, y + 4)); stand()
    equal(hero().tile, (x, y + 4))


@journey()
def a_retry_on_the_next_map_fetches_the_same_packs():
    leave_packs_that_break_off()
    step("download_behind"); see(re.compile("couldn't be loaded"))
    command("!go Boar Meadow"); arrive()
    see(re.compile("couldn't be loaded")); press_text("OK")
    packs_are_there(); sent("reqCompletedDownload")


def try_to_leave_for(area):
    run_to(area, area.start)
    until(lambda: scene() != "game", within=30, what="the end of the map")


@journey()
def who_cant_load_a_land_goes_back_to_his_own():
    move_far_away(FIELD); restart()
    leave_packs_that_break_off()
    try_to_leave_for(FIELD)
    see(re.compile("couldn't be loaded")); picture("away")
    press("msgbox_rightbtn", settles=False); arrive()
    x, y = hero().tile
    walk_to((x - 4, y)); equal((scene(), role().map.area, hero().tile), ("game", TOWN, (x - 4, y)))

    step("fill_disk"); x, y = TOWN.ground.exits[FIELD.id]; stand_at((x, y)); tap_tile((x, y - 1), settles=False)
    see(re.compile("MB")); picture("no_room")
    press_text("OK", settles=False); arrive(); equal(hero().tile, (x, y))
    walk_to((x - 4, y)); equal((scene(), role().map.area, hero().tile), ("game", TOWN, (x - 4, y)))  # he can leave the exit


@journey()
def a_login_first_loads_the_land_where_the_role_was_last():
    command("!go Boar Meadow"); arrive()
    move_far_away(FIELD); restart(enter=False)
    leave_packs(); log_in("veteran"); press_text("Enter the game"); widget("play"); packs_are_there()
    press("play", settles=False); arrive(); equal(role().map.area, FIELD)


@journey(role=None)
def a_login_loads_the_land_that_only_the_server_knows_to_be_far():
    server().world.map(TOWN).fields["resource_level"] = 50
    leave_packs(); log_in("veteran"); press_text("Enter the game")
    press("play", settles=False); arrive(); packs_are_there()


@journey(role=None)
def a_login_asks_before_it_loads_a_land_on_mobile_data():
    server().world.map(TOWN).fields["resource_level"] = 50
    leave_packs(); step("mobile_data"); log_in("veteran"); press_text("Enter the game"); press("play")
    see("Load"); picture("question")
    press_text("Load", settles=False); arrive(); packs_are_there()


@journey()
def an_exit_lets_him_through_who_has_got_the_packs_since():
    move_far_away(FIELD); restart()
    leave_packs(); step("mobile_data")
    run_to(FIELD, FIELD.start); see(re.compile("pictures ahead are missing"), within=30); picture("question")
    step("download_behind"); packs_are_there()
    press_text("OK", settles=False); arrive()
    equal((role().map.area, requests("offLine")), (FIELD, []))


@journey()
def a_summons_to_a_missing_land_is_answered_before_he_leaves():
    move_far_away(TOWN); restart()
    leave_packs(); command("!mate")
    hero_role = role()
    group = team.team_of(hero_role)
    mate = group.members[1]
    with server().lock:
        team.lead(group, mate); team.summon(mate, hero_role)
    press_text("OK", settles=False); sent("isAgreeSummon", 0); arrive(); packs_are_there()


@journey()
def players_put_on_what_has_come_while_they_play():
    weapons = {}

    def take_away(file, content):
        if "v2q/avatar/item_004" not in file and "v2q/avatar/item_104" not in file:
            return content
        weapons[file.removeprefix("assets/")] = content

    take_files(take_away); tolerate("no resource file v2q/avatar"); restart()
    equal(step("hero_is_dressed"), False)
    leave_packs(Pack("res50", "weapons", list(weapons.items())))
    step("download_behind"); packs_are_there()
    until(lambda: step("hero_is_dressed"), what="the weapon")
