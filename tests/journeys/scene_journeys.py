"""The game scene's own affairs: a link that breaks, the back key, and its dialogs."""
from features.dungeon_gates import FIRST, go_in
from features.login import Accounts
from features.places import FIELD, TOWN
from hud_steps import invite, press_hud
from journey import *
from packages import take_files
from wire import pack
from world_steps import hero, walk_to


@journey()
def link_drops_once_unnoticed_and_then_asks():
    logins = len(requests("enterGame"))
    server().drop()
    until(lambda: len(requests("enterGame")) > logins)
    arrive()
    see_no("broken"); skip(60)

    server().lose("validateClient")  # the silent login hangs, and the link breaks again in the same scene
    server().drop()
    wait(2)
    server().drop()
    see("The connection to the server is broken.")
    picture("offer")
    step("toggle_menu"); see("The connection to the server is broken.")  # nothing that opens answers for him
    press("but4", settles=False)
    arrive()
    equal(len(requests("enterGame")), logins + 2)


@journey()
def second_break_within_a_minute_asks():
    logins = len(requests("enterGame"))
    server().drop(); until(lambda: len(requests("enterGame")) > logins); arrive()
    server().drop(); see("The connection to the server is broken.")
    press("but4", settles=False); arrive(); skip(60)
    server().drop(); until(lambda: len(requests("enterGame")) == logins + 3); arrive()


@journey()
def a_link_that_ends_right_behind_the_next_map_is_mended_there():
    logins, link, said = len(requests("enterGame")), role().link, []
    link.meddle = lambda packet: [] if 0x9001 in said else said.append(packet[0]) or [packet]
    with server().lock:
        role().move_to(FIELD)
    server().drop(); until(lambda: len(requests("enterGame")) > logins, within=30); arrive()
    picture("meadow"); x, y = hero().tile; walk_to((x + 2, y)); equal((role().map.area, role().tile), (FIELD, (x + 2, y)))


@journey()
def roles_that_nobody_waits_for_log_nobody_in():
    logins = len(requests("enterGame"))
    role().send(0x2003, "u32 u32=1 str u8=0 u16=1", role().id, role().name); wait(2)
    equal(len(requests("enterGame")), logins)


@journey()
def who_leaves_after_a_late_login_is_not_pulled_back():
    server().delay("enterGame", 25); expect("has run out")
    server().drop(); see("You couldn't be logged in again.", within=21); settle()
    press_text("Leave"); see("Account"); wait(10)
    equal(scene(), "login"); see("Account")


@journey()
def who_is_logged_in_elsewhere_stays_out():
    role().send(0x2028)
    server().drop()  # as when steps of his were still on their way
    see("Somebody else has logged in with your account.")
    press_text("Leave"); see("Login")


@journey()
def who_is_logged_in_elsewhere_while_a_map_loads_stays_out():
    with server().lock:
        role().move_to(FIELD)
    until(lambda: scene() == "loading")
    role().send(0x2028); server().drop(); arrive()
    see("Somebody else has logged in with your account.")


@journey()
def who_lacks_a_map_stays_at_the_login():
    take_files(lambda file, content: None if file.endswith("scene_000003/output/scene.xml.bin") else content); restart()
    expect("no world"); expect("Assert error"); tolerate("scene_000003")
    with server().lock:
        traveller = role(); traveller.move_to(FIELD)
    until(lambda: scene() == "login", within=40); wait(1)
    with server().lock:
        traveller.move_to(TOWN)
    wait(3); equal(scene(), "login")


@journey()
def who_is_sent_to_the_login_and_moved_in_one_breath_stays_at_the_login():
    with server().lock:
        role().send(0x1105); role().move_to(FIELD)
    until(lambda: scene() == "login"); see("Account"); wait(3); picture("login"); equal(scene(), "login")


@journey()
def key_of_a_new_gateway_serves_the_next_reconnect():
    account, _ = requests("validateClient")[-1]
    key = server().world.state(Accounts).keys[account] = "key-of-the-new-gateway"
    logins = len(requests("enterGame"))
    role().send(0x1007, "str= u32=0 str u16 str u32=0 u32=0", *role().link.address, key)
    until(lambda: len(requests("enterGame")) == logins + 1)
    arrive()
    server().drop()
    until(lambda: len(requests("enterGame")) == logins + 2)
    arrive()
    sent("validateClient", account, key)


@journey()
def gateway_that_names_itself_is_given_up():
    its_notice = 0x1007, pack("str= u32=0 str u16 str u32=0 u32=0", *role().link.address, "key")
    server().answers[0x200E] = lambda link, request: link.send(*its_notice)
    expect("in circles")
    role().link.send(*its_notice)
    see("You couldn't be logged in again.")


@journey()
def refused_login_leads_back_to_the_start():
    server().refuse("validateClient", "")
    server().drop()
    see("You couldn't be logged in again.")
    settle()
    press("but3")
    see("Account")


@journey()
def server_that_hangs_up_gets_no_second_call():
    calls = len(requests("validateClient"))
    server().drop(reset=False)
    see("The server has closed the connection.")
    equal((shown("but4"), len(requests("validateClient"))), (False, calls))


@journey()
def back_key_closes_the_panels_and_asks_once_before_leaving():
    open_panel("GameSetUI")
    step("payment_ends", result=2)
    see("The payment failed.")
    key("back")
    key("back")
    see("Do you really want to leave?")
    equal((sees("Settings"), sees("The payment failed.")), (False, False))
    picture("exit")
    press("but2")
    see_no("Do you really want to leave?")
    see("The payment failed.")


@journey()
def two_payments_that_end_at_once_are_both_told():
    step("payment_ends", result=2); step("payment_ends", result=1)
    see("The payment failed."); settle(); press_text("OK"); see("The payment succeeded. Thank you!")


@journey()
def hurried_second_tap_answers_no_second_question():
    for question in ("Spend ten diamonds?", "Spend five thousand?"):
        role().send(0x4C16, "u16=7 u32=9 u16=0 u16=0 str u8=0 u8=0 u8=2", question)
    see("Spend ten diamonds?"); settle()
    ok = text("OK").middle
    tap(ok, settles=False); frames(4); tap(ok)
    see("Spend five thousand?"); equal(len(requests("popInfo")), 1)
    tap(ok); equal(len(requests("popInfo")), 2)


@journey()
def end_of_a_payment_is_told_until_it_is_read():
    step("payment_ends", result=2); see("The payment failed.")
    server().drop(); see_no("The payment failed."); see("The payment failed.", within=20); settle(); press_text("OK")
    command("!go meadow"); arrive(); wait(2); see_no("The payment failed.")


@journey()
def reasons_are_read_before_the_end_of_the_link():
    role().send(0x95DF, "str str", "", "You are banned until Monday."); see("You are banned until Monday."); settle()
    server().drop(reset=False); step("payment_ends", result=2); wait(2)
    see("You are banned until Monday."); settle(); press_text("OK")
    see("The payment failed."); settle(); press_text("OK"); see("The server has closed the connection.")


@journey()
def later_questions_wait_behind_the_one_whether_to_leave():
    key("back"); see("Do you really want to leave?")
    role().send(0x95DF, "str str", "", "The harvest begins."); wait(1)
    see_no("The harvest begins.")
    press("but2"); see("The harvest begins."); settle(); press("but1")

    key("back"); see("Do you really want to leave?")
    server().drop(reset=False); see("The server has closed the connection.")
    see_no("Do you really want to leave?"); settle(); press("but3"); see("Account")


@journey()
def pings_every_fourth_second():
    before = len(requests("pingServer"))
    wait(12.2)
    equal(len(requests("pingServer")) - before, 3)


@journey()
def after_twelve_hours_a_break_asks_to_start_anew():
    calls = len(requests("validateClient"))
    skip(12 * 3600 + 1)
    server().drop()
    see("Please start the game anew.")
    equal(len(requests("validateClient")), calls)


@journey(size=(1280, 720))
def banner_timer_and_dialog_stand_right_on_a_wide_screen():
    step("trading_run_begins", seconds=62, notice="The caravan has left.")
    see("1min 1s", "The caravan has left.")
    wait(2)
    picture("run")
    press("maskCanvas")
    picture("world_map")
    key("back")
    see("Do you really want to leave?")
    picture("exit")
    press("but2")
    see("0min 0s", within=65)


@journey()
def tester_turns_the_statistics_on():
    def give(command):
        type_text(f"/kxtrace {command}", into="TextInputUI")
        press("speak")

    press("ltbtn2")
    press("quyu")
    give("kxhelp")
    see("Command List:")
    give("stats")
    see("Command Error", within=10)
    give("info 1")
    wait(1)
    picture("statistics")
    equal(requests("sendChatMessage"), [])


@journey()
def what_others_ask_waits_over_a_map_change():
    invite(); press_hud("teamInvite"); see("Mei asks you into her team.")
    with server().lock:
        role().send(0x4303, "u32 u32 str", 7, 60, "Aster enters. Come along?")
        role().send(0x240F, "str u16", "Aster calls you to the town.", TOWN.id)
    with server().lock:
        role().move_to(FIELD)
    arrive()
    see("Mei asks you into her team."); press("but1"); sent("teamInviteReply", 1, 7)
    see("Come along?")
    picture("vote_on_the_meadow")
    settle(); press("but1"); sent("enterUnderCityVote", 7, 1)
    see("Aster calls you to the town."); settle(); press("but1"); sent("isAgreeSummon", 1)


@journey()
def what_was_asked_in_the_first_dungeon_waits_outside():
    """In there a finger points at the button, and its pictures go with the map."""
    with server().lock:
        go_in(role(), FIRST)
    arrive(); step("payment_ends", result=2); see("The payment failed."); settle()
    with server().lock:
        role().move_to(FIELD)
    arrive(); see("The payment failed."); settle(); picture("outside"); press_text("OK"); see_no("The payment failed.")
