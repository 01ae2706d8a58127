"""The settings, the invite code and the share panel."""
from journey import *


@journey()
def every_switch_acts_at_once_and_outlasts_a_restart():
    open_panel("GameSetUI")
    picture("settings")
    wanted = step("settings")
    for index, switch in enumerate(("on1", "off2", "k1", "k2", "k3", "k4", "moshi")):
        press(switch)
        wanted[index] = not wanted[index]
        equal(step("settings"), wanted)
    sent("sendIsUseTouchWheel", 0)
    equal(enabled("moshi"), False)
    until(lambda: read("qh_sz") == "3")
    picture("locked")
    until(lambda: enabled("moshi"))
    tap(text("Settings"))
    press("backBtn")

    restart()
    equal(step("settings"), wanted)
    open_panel("GameSetUI")
    equal((shown("on2"), shown("off1")), (True, True))


@journey()
def another_account_is_awaited_wherever_the_player_is():
    step("platform_with_accounts"); step("platform_login", uid="ann"); wait(1); equal(scene(), "game")
    open_panel("GameSetUI"); press("zjm"); press_text("OK")
    step("platform_login", uid=""); wait(1); equal(scene(), "game")  # he has thought better of it
    step("platform_login", uid="ann"); wait(1); equal(scene(), "game")
    press("zjm"); press_text("OK"); press("backBtn")
    step("platform_login", uid="ann"); see("Account"); equal(scene(), "login")


@journey()
def invite_code_is_drawn_saved_and_shared():
    role().send(0x4A0E)
    see("Tell your friends!")
    settle()
    press_text("OK")
    see("Copy link")
    picture("code")
    expect("The link is copied."); press_text("Copy link"); assert "http" in step("clipboard"), step("clipboard")
    expect("The picture is saved as "); press_text("Save")
    sent("reqSave2DCodeInfo", 1)
    press_text("Microblog")
    press_text("Friends")
    press_text("Friends")
    equal([how for how, in requests("reqSave2DCodeInfo")], [3, 1, 2, 2])

    press_text("Change icon")
    picture("icons")
    press("twodicon", nth=12)
    gone("zhuang")
    wait(1)
    press("guanbianniu")
    open_panel("KXTwoDCode")
    until(lambda: [read(f"num{row}") for row in (1, 2, 3)] == ["2", "1", "1"])
    press("guanbianniu")
    open_panel("KXMailUI", 1); press_text("A friend has come"); see("Somebody has followed your invitation."); press("backBtn")

    open_panel("KXTwoDCode_Small")
    widget("ImageButton", inside="erweima")
    picture("small")


@journey()
def share_panel_is_put_off_for_the_day():
    open_panel("KXShareGame")
    see("My stall is open in Lotus Town.")
    picture("share")
    press("gou")
    press("close")
    open_panel("KXShareGame")
    wait(1)
    see_no("Tell your friends")
    skip(24 * 3600)
    open_panel("KXShareGame", 2, 7, 1, "the Slime King")
    see("I have beaten the Slime King!")
    press_text("Microblog")
    gone("KXShareGame")
