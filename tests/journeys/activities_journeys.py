"""The list of activities, notices, meditation and the hot spring."""
from features.activities import HOT_SPRING, SPRING_GATE, list_activities
from features.meditation import STONE, Sitting
from features.places import TOWN
from journey import *
from welfare_steps import *
from world_steps import *


def left_of(first, second):
    return text(first).middle < text(second).middle


def scroll_to_the_end():
    drag((800, 320), by=(-600, 0))
    wait(1)


@journey()
def entry_with_news_moves_up_and_a_closed_one_warns():
    for number in 2, 2, 1:
        command(f"!activity {number}")
    open_from_tool_bar("huodong")
    picture("activities")
    equal(left_of("Towers", "Meditation"), True)
    see_no("The big world")
    role().send(0x4F31, "u8=0")  # the entries stay what they were
    settle()
    scroll_to_the_end()
    press_text("Great hunt")
    sent("requestUpdateHuodongFlag", 5)
    see_no("This activity isn't open now.")
    press_text("The big world")
    see("This activity isn't open now.")


@journey()
def who_waits_at_the_list_for_an_activity_gets_in():
    command("!activity 1")
    open_from_tool_bar("huodong")
    scroll_to_the_end()
    press_text("The big world")
    see("This activity isn't open now.")
    command("!activity 1")
    with server().lock:
        list_activities(role())
    settle()
    press_text("The big world")
    see("Open now")


@journey()
def each_entry_opens_its_panel():
    open_from_tool_bar("huodong")
    for name, panel in (("The big world", "KXBigWorld"), ("Towers", "KXClimbTower"), ("Trials", "KXCengJinUI"),
                        ("Meditation", "EnterHaveSit"), ("Secret realm", "KXCengJinUI")):
        press_text(name, inside="ActivitesUI")
        open_and_close(panel)


@journey()
def server_notices_are_shown():
    for code, layout, words in ((0x4408, "u8=0 u16=0 str", "The gates are open."), (0xD027, "u8=1 u16=0 str", "Rain is near."),
                                (0x4A10, "str", "Slow down."), (0x4A12, "str", "A storm gathers.")):
        role().send(code, layout, words)
        see(words)
        wait(5)
    role().send(0x95DF, "str= str", "The server rests at noon.")
    see("The server rests at noon.")
    press_text("OK")
    role().send(0x4A09, "u8=0 str", "Do you like the game?")
    see("Do you like the game?")
    see("Not now")
    press_text("Rate the game")
    sent("appStoreComments", 1)
    see_no("Do you like the game?")


@journey()
def notices_fold_and_the_schedule_shows():
    role().send(0x4F31, "u8=1 u8=0 u8=1 u8=0 u8=0 u8=0 str u32=311 str str", "Towers", "tower", "tower_word")
    see("Towers"); settle()  # it has the number of the schedule
    for _ in range(2):  # the list is free again when its panel has gone
        tap((300, 320))
        see("Forge week")
        picture("notices")
        press_text("Forge week")
        see_no("Smith Gao is at his forge all week. Bring him ore and coins.")
        press_text("Forge week")
        see("Smith Gao is at his forge all week. Bring him ore and coins.")
        press("huod")
        see("19:00 - 20:00")
        picture("schedule")
        press("close")


@journey()
def board_shows_each_announcement():
    command("!news")
    see("Welcome to Lotus Town")
    settle()
    picture("board")
    press_text("Read the guide for newcomers")  # the log tells of the page; nothing else shows
    press("btn", inside="huadong1", nth=2)
    scroll_to("The hot spring is hot again.", "huadong2")
    press("btn", inside="huadong1", nth=1)
    see("Forge week", "Forge")
    picture("with a button")
    press_text("Forge")
    widget("KXEquipEnhance")
    see_no("Announcements")


@journey()
def short_announcement_shows_after_the_end_of_a_long_one():
    command("!news")
    see("Welcome to Lotus Town")
    role().send(0x3529, "u16[u32 str str u32=1 u32=2 u8=0 u16=0 str=]",
                [(1, "Long", "A line.<p/>" * 40 + "The end."), (2, "Short", "Only this.")])
    scroll_to("The end.", "huadong2")
    press("btn", inside="huadong1", nth=1)
    see("Only this.")


def with_shortcuts(role):
    """The HUD has them on maps where others walk by themselves."""
    role.world.map(TOWN).fields["low_synchro"] = 1


@journey(prepare=with_shortcuts)
def meditation_is_cancelled_and_resumed():
    command("!stones")
    open_from_tool_bar("huodong")
    press_text("Meditation")
    see("0/5")
    picture("way to meditation")
    press("qianwang")
    see("Choose a stone to meditate with.", within=30)
    settle()
    picture("stones")
    press("ItemShow", inside="HaveSitUI", nth=0)
    widget("gundongqu")
    wait(0.5)
    press_text("Use")
    settle()
    press_text("OK")
    see("Cycles left: 4. Breathe.")
    wait(1.5)
    picture("meditating")
    press("xl")
    gone("qx")
    see("Cycles left: 3. Breathe.")
    press("qx")
    gone("qx")
    equal((role().bag.count(STONE), role().state(Sitting).cycles_left), (2, 3))
    until(lambda: enabled("gnThird2"), within=20)
    press("gnThird2")
    sent("reqHaveSit", 0)
    see("Choose a stone to meditate with.", within=15)
    equal(role().bag.count(STONE), 2)


@journey()
def an_unanswered_sitting_leaves_the_experience_bar_alone():
    command("!stones"); open_panel("EnterHaveSit"); press("qianwang"); see("Choose a stone to meditate with.", within=30)
    press("ItemShow", inside="HaveSitUI", nth=0); widget("gundongqu"); wait(0.5); server().lose("reqHaveSit"); tolerate("wait")
    press_text("Use"); settle(); press_text("OK"); wait(11)
    before = role().exp; command("!exp 1000"); see(f"{before + 1000}/{role().max_exp}")


@journey()
def stones_that_come_are_counted():
    open_panel("HaveSitUI")
    see("0", inside="n1")
    command("!stones")
    gone("n1")
    see("3", inside="HaveSitUI")


@journey()
def reminder_leads_to_meditation_each_time():
    for button in "guanbianniu", "qianwang":
        command("!remind meditation")
        press("yes")
        see("0/5")
        press(button)
        gone("qianwang")
    see("Choose a stone to meditate with.", within=30)
    key("back"); press_text("Cancel"); gone("but2")
    open_panel("EnterHaveSit"); press("qianwang"); see("Choose a stone to meditate with.")  # he is there


@journey()
def room_of_the_hot_spring_takes_a_password():
    step("show_room_strip")
    picture("strip")
    press("guanli")
    press("invite")
    picture("invitation")
    open_and_close("BathHouseInviteUI")
    press("pwsetting")
    for number, shown_password in ("98", ""), ("99", "99"):
        press("bg1", inside="PassWordUI")
        for name in *number, "enter":
            press(name, inside="NumInputUI")
        equal((read("pw").strip(), bool(read("error").strip())), (shown_password, not shown_password))
        picture(f"password {number}")
    press("btn2", inside="PassWordUI")
    open_and_close("BathHouseManagerUI")


@journey()
def hot_spring_is_joined():
    x, y = SPRING_GATE.tile
    stand_at((x, y - 4))
    walk_to(SPRING_GATE.tile)
    see("Warm water, and time to rest.")
    picture("gate of the hot spring")
    press("create")
    press("close")
    server().refuse("enterUnderCity", "The water is too hot.")
    press("join")
    see("The water is too hot.")
    press("join")
    arrive()
    equal(role().map.area, HOT_SPRING)
    bather = server().world.population[0]
    with server().lock:
        x, y = role().tile
        bather.move_to(HOT_SPRING, (x + 3, y))
    for _ in range(2):  # the first touch aims at her
        tap_unit(bather)
    picture("buttons on a bather")
    press("songli")
    see("Give a gift", "999999", "88888")
    picture("gifts")
    press("close")
    press("hudong")
    see("Play together", "Bath toys left: 99")
    see_no("999999")
