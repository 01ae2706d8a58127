"""The main screen as a whole."""
from features.achievements import ACHIEVEMENTS_POINT
from features.daily_missions import DAILY_MISSIONS, SIGNING, advance
from features.functions import MENU, TOOL_BAR
from features.guild import joining, welfare
from features.places import TOWN
from features.welfare import LOGIN_AWARD
from hud_steps import *
from journey import *
from world_steps import stand_by, tap_unit

BAG, MAIL = 4, 19


def crowd_the_screen():
    role().send(0x34C7, "u32 u16=1 u8=0", MAIL)
    role().send(0x34C7, "u32 u16=1 u8=0", BAG)
    role().send(0x4F34, "u8=1")
    role().send(0x4C63, "u8=1")
    role().send(0x4A04, "u16=2")
    invite(seconds=600)


def everything_has_its_place():
    wait(3)
    picture("town")
    crowd_the_screen()
    for action in "openMail", "teamInvite", "limited", "openAward", "fastFunc":
        hud_button(action)
    picture("town with every button")
    command("!go meadow")
    arrive()
    stand_by("Wild Boar")
    tap_unit("Wild Boar")
    see("Wild Boar Lv.4")
    picture("field")


@journey(size=(1024, 768))
def screen_of_4_to_3():
    everything_has_its_place()


@journey(size=(960, 640))
def screen_of_3_to_2():
    everything_has_its_place()


@journey(size=(1280, 720))
def screen_of_16_to_9():
    everything_has_its_place()


@journey(size=(1470, 630))
def screen_of_21_to_9():
    everything_has_its_place()


def leads_a_busy_guild(role):
    joining.found(role, "Peach Garden"); joining.bring_applicants(role); welfare.put_out_packet(role)
    advance(role, SIGNING)


def red_points():
    return {function for function, count in step("store")["red points"] if count}


@journey(prepare=leads_a_busy_guild)
def red_points_tell_what_waits():
    waiting = {MAIL, joining.APPLICANTS_POINT, welfare.RED_PACKETS_POINT, ACHIEVEMENTS_POINT, LOGIN_AWARD, DAILY_MISSIONS,
               MENU, TOOL_BAR}
    until(lambda: red_points() >= waiting); picture("portrait")
    press("touxiang"); picture("menu"); press("zongmen"); press("cy"); press("sh"); see("Aster", inside="LegionCheck")
    step("close_panels"); unseen = red_points(); equal(waiting - unseen, {joining.APPLICANTS_POINT, MENU})
    server().drop(); arrive(); wait(2); equal(red_points(), unseen)
    restart(); until(lambda: red_points() >= waiting)


@journey(role="ann")
def level_up_rolls_unlocks_and_offers_a_gift():
    see("0/100")
    command("!exp 40")
    until(lambda: step("hud_state")["experience"] == 40, what="the bar at 40%")
    step("next_experience_is_of_a_task")
    command("!exp 90")
    until(lambda: step("hud_state")["unlocking"], what="the flight of the mail's icon")
    see("Mail")
    until(lambda: step("hud_state")["experience"] > 60, what="the roll to the old level's end")
    see("30/300")
    until(lambda: step("hud_state")["experience"] == 10, within=10, what="the roll through the level to 10%")
    picture("rolled")
    until(lambda: not step("hud_state")["unlocking"])
    wait(3)
    press("close", inside="NpcInteractUI")  # the roll's end has sent her to her task
    press_hud("openAward")
    see("It is yours to claim.")
    picture("the gift waits")


@journey(role="ann")
def tool_bar_functions_come_one_at_a_time():
    equal(quick_slots(), [])
    command("!level 3")
    see("Friends")
    equal(quick_slots(), [])
    see("Quick slots")
    until(quick_slots, what="the quick slots")
    equal(quick_slots(), [BAG, 0])


def in_a_town_with_shortcuts(role):
    role.world.map(TOWN).fields["low_synchro"] = 1


@journey(prepare=in_a_town_with_shortcuts)
def shortcuts_fly_once_for_a_role():
    equal(enabled("gnFirst"), False)
    picture("three icons fly")
    until(lambda: enabled("gnFirst") and enabled("gnThird"))
    restart()
    equal(enabled("gnFirst"), True)


@journey()
def invitations_wait_behind_their_button():
    invite()
    press_hud("teamInvite")
    see("Mei asks you into her team.")
    picture("asked")
    press_text("OK")
    sent("teamInviteReply", 1, 7)
    equal(hud_buttons("teamInvite"), [])

    invite(0xD0A6, 77, '<f color="ff00ff00">Bo</f> wants to join.')
    press_hud("teamInvite")
    see("Bo wants to join.")
    press_text("Cancel")
    sent("teamAddReply", 0, 77)

    invite(seconds=2)
    invite(who=8, seconds=2)
    hud_button("teamInvite")
    until(lambda: not hud_buttons("teamInvite"), what="the end of both invitations")


@journey()
def two_invitations_open_the_team_panel():
    invite()
    invite(who=8, words="Bo asks you into his team.")
    press_hud("teamInvite")
    see_no("Bo asks you into his team.")
    equal(hud_buttons("teamInvite"), [])
    equal(requests("teamInviteReply"), [])


@journey()
def quick_slots_are_kept_over_a_restart():
    equal(quick_slots(), [BAG, 0])
    hold(hud_button("fastFunc"))
    hold(hud_button("fastFunc"))
    equal(len(hud_buttons("fastFuncDelete")), 1)
    picture("shaking")
    until(lambda: not hud_buttons("fastFuncDelete"), within=6, what="the end of the shaking")
    hold(hud_button("fastFunc"))
    press_hud("fastFuncDelete")
    until(lambda: quick_slots() == [0, 0], what="two empty slots")
    restart()
    equal(quick_slots(), [0, 0])


@journey()
def banner_shout_and_power_come_together():
    wait(3)
    step("post_notice", text="The lantern feast begins at dusk.", packet=0)
    wait(3)
    command("!shout")
    command("!countdown")
    role().send(0x3520, "s32", -305)
    wait(1.4)
    see("Who dares to walk my meadow?", "Lantern feast")
    picture("together")
    see_no("Who dares to walk my meadow?")
    see_no("Lantern feast", within=10)
    role().send(0x9115, "str str str=", "Boar King", "<f color=\"ff00ff00\">Tusks<br> & hooves")  # untidy markup
    see("Boar King", "Tusks", "hooves")


@journey()
def red_packet_is_grabbed_in_mid_scroll():
    wait(3)
    for words, packet in ("Mei throws a red packet!", 5), ("Mei throws it again!", 5), ("The market opens.", 0):
        step("post_notice", text=words, packet=packet)
    wait(1.5)
    picture("rain")
    press_hud("robRedEnvelopes")
    see("The market opens.")
    equal(hud_buttons("robRedEnvelopes"), [])


@journey()
def signals_come_and_go():
    wait(3)
    role().send(0x43CF, "u32", 1250)
    picture("money won")
    wait(2.1)
    role().send(0x43CB, "u32", 12)
    picture("kills in a row")
    wait(2.1)
    role().send(0x9118, "u16=3 u32=15 u32=10 u32=20 u32=0 u32=0")
    see("Attack +15%", "Life +20%")
    picture("revenge")
    role().send(0x9118, "u16=0 u32=0 u32=0 u32=0 u32=0 u32=0")
    see_no("Attack +15%")


@journey()
def dungeon_has_its_own_buttons():
    command("!go cave")
    arrive()
    sent("isinDungeon")
    for action in "quitDungeon", "openTempBag", "dungeonRank":
        hud_button(action)
    equal(hud_buttons("fastFunc") + hud_buttons("openAward"), [])
    role().send(0x43B1, "u32=2")
    role().send(0x43B1, "u32=1", result=1)  # the badge shows that it has fallen
    picture("cave")


@journey()
def menu_slides_in_and_out():
    step("toggle_menu")
    see("Menu")
    wait(0.5)
    picture("menu")
    step("toggle_menu")
    see_no("Menu")
