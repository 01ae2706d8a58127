"""The menu on other players, and the social window."""
from features import friends
from features.places import FIELD
from journey import *
from world_steps import stand_by, tap_unit


def open_friends():
    step("locate_hero", east=120, north=30)
    press("touxiang"); press("haoyou")
    see("Add friend"); settle()


def add_by_name(button, name):
    press(button); type_text(name, into="sr"); press("button1", inside="shurukuang")


def pull_next_page():
    for _ in range(3):
        drag((480, 590), by=(0, -340))


def names(roles):
    return [other.name for other in roles]


@journey()
def player_on_the_map_becomes_a_friend_and_is_deleted():
    stand_by("Aster"); tap_unit("Aster")
    if not sees("Add as friend"):
        tap_unit("Aster")
    see("Private chat", "Block"); picture("menu on the map")
    press_text("Add as friend"); see("Aster is your friend now."); see_no("Private chat")
    open_friends(); see("16/200", "Aster", "60.69M", "Maple"); picture("friends")
    pull_next_page(); see("Briar"); see_no("Maple"); picture("second page")
    press("fujin"); press("btn2"); see("Maple"); press("xuanzhong", nth=0); picture("menu on a friend")
    press_text("Delete friend"); press_text("OK")
    see("15/200", "Maple")
    assert "Aster" not in names(friends.friends_of(role()))


@journey()
def refused_delete_brings_the_friend_back_and_blocking_ends_a_friendship():
    open_friends()
    server().refuse("getPlayerList", "Nobody knows."); press("heimingdan"); see("Nobody knows."); press("haoyou", inside="uimenulist")
    server().refuse("delPlayerList", "Not now.")
    press("xuanzhong", row="Nettle"); press_text("Delete friend"); press_text("OK")
    see("Not now.", "15/200", "Nettle")
    press("xuanzhong", row="Nettle"); press_text("Block"); press_text("OK"); see("14/200")
    press("heimingdan"); see("1/100", "Nettle")
    friends.tell_list(role(), friends.FRIENDS, 1); settle(); see_no("Maple")
    add_by_name("btn3", "Nobody"); see("There is no such player."); picture("unknown name")
    press("close", inside="shurukuang")
    press("xuanzhong", row="Nettle"); press_text("Unblock"); see("0/100")


@journey()
def a_name_that_is_typed_outlives_a_friendship():
    open_friends(); press("btn1"); type_text("Aster", into="sr")
    server().lose("addPlayerList"); tolerate("wait"); press("button1", inside="shurukuang"); wait(11)
    role().send(0xD00D, "u32 str u8", server().world.role_named("Clover").id, "Clover", 20)  # he takes all offers
    see("16/200"); press("button1", inside="shurukuang"); see("17/200"); gone("sr")


@journey()
def who_was_away_hears_who_befriended_him():
    server().drop()
    with server().lock:
        for account in "ann", "bo":
            friends.add_many(server().role(account), [role().id])
    arrive(); see("Ann is your friend now.", "Bo is your friend now.")  # he takes all offers
    open_friends(); see("17/200")


@journey()
def foe_is_added_by_name_and_traced():
    open_friends(); press("chouren"); see("0/100")
    add_by_name("button1", "maple"); see("1/100"); gone("sr")
    tap((300, 250)); picture("foes")
    tap((400, 280)); sent("addPlayerList")  # the first entry lies at the finger
    tap((300, 250))
    press_text("Trace"); gone("uimenulist")
    until(lambda: role().map.area is FIELD, within=90)


@journey()
def nearby_players_keep_their_ticks_over_pages():
    open_friends(); press("fujin"); see("Juniper"); see_no("Add ticked")
    press("checkbox0", row="Aster"); picture("nearby")
    pull_next_page(); see("Iris")
    press("checkbox0", nth=1); press_text("Add ticked"); see("They are your friends now.")
    equal(len(friends.friends_of(role())), 17)
    server().lose("getNearInfo"); tolerate("wait"); press("b2"); see_no("Juniper"); wait(11)
    press("b2"); see("Juniper"); equal(requests("getNearInfo")[-2:], [[0], [0]])
    server().refuse("getNearInfo", "Too often."); press("b3"); see("Too often."); press("b3"); see("Ginger")
    press("btn2"); see("17/200", "Add friend")


@journey()
def absent_friends_are_called_back():
    step("open_recall"); settle(); equal(read("cishu"), "10")
    press("quanxuan"); picture("recall"); press("zhaohui"); equal(read("cishu"), "5")
    server().refuse("requestCallFriendBack", "Not now.")
    press("huan"); press("quanxuan"); press("zhaohui"); see("Not now.")
    press("huan"); see("Orchid")
    step("close_panels"); command("!day"); step("open_recall"); settle(); equal(read("cishu"), "10")


@journey(size=(1280, 720))
def menu_opens_at_the_finger_on_a_wide_screen():
    open_friends(); x, y, far, _ = widget("xuanzhong", row="Maple").box
    tap((x + 40, y + 20)); left, top, *_ = widget("kuang", inside="FunctionMenu").box
    assert abs(left - x - 40) < 3 and abs(top - y - 20) < 3, (left, top)
    tap((3, 300)); gone("FunctionMenu")
    tap((far - 20, y + 20)); assert widget("kuang", inside="FunctionMenu").box[2] <= edges()[2]; picture("menu")


@journey()
def flower_panels_lead_to_each_other():
    step("open_flowers"); settle(); picture("flowers")
    press("songhua_1"); press("xianhua2"); picture("gift"); press("close"); gone("xianhua2")
    press("chankan_gd"); see("Flower rewards"); press("close"); press("close"); gone("baobei")


@journey()
def friend_is_written_to_from_his_menu_and_from_his_card():
    open_friends()
    role().send(0x221B, "u8", 77); see("77", row="Age")
    press("xuanzhong", row="Nettle"); press_text("Write a mail")
    type_text("Hello", into="annex"); picture("letter from the menu"); press("speak"); see("Your mail was sent.")
    press("close", inside="MailInputUI"); gone("annex")
    press_text("Player information"); press("xiexin", inside="KXShowPlayerInfo")
    see("Nettle", inside="MailInputUI"); gone("KXShowPlayerInfo"); picture("letter from the card")
    press("close", inside="MailInputUI"); see("A welcome gift")
    press("haoyou", inside="uimenulist"); press("xuanzhong", row="Maple"); press_text("Private chat")
    see("Maple", inside="ChatRoomUI"); picture("chat")


@journey()
def long_menu_scrolls_and_its_rare_entries_work():
    aster = server().world.role_named("Aster")
    open_menu = lambda *entries: (step("open_player_menu", entries=entries, id=aster.id, player=aster.name), settle())
    open_menu(0, 1, 2, 3, 4, 5, 12, 20, 21, 23, 11, 26); see_no("Invite to trade"); picture("long menu")
    scroll_to("Invite to trade", "gun")
    server().refuse("reqRunBusinessPlayerInvite", "No trade today.")
    press_text("Invite to trade"); see("No trade today.")
    server().refuse("callUCFriend", "You are in no dungeon.")
    press_text("Call to the dungeon"); see("You are in no dungeon."); sent("callUCFriend", aster.id, "Aster")
    role().send(0x4313, "str="); gone("gun")
    open_menu(20); press_text("Friends"); see("15/200"); press("backBtn"); gone("uimenulist")
    open_menu(21); press_text("Social window"); see("Foes"); see_no("15/200"); press("backBtn"); gone("uimenulist")
    open_menu(13); press_text("Leave the dungeon"); widget("LeaveUnderCityUI")


@journey()
def a_card_that_lies_below_keeps_no_other_out():
    open_friends(); press("xuanzhong", row="Maple"); press_text("Player information"); see("Maple", inside="KXShowPlayerInfo")
    press("xiexin", inside="KXShowPlayerInfo"); press("close", inside="MailInputUI")
    press("haoyou", inside="uimenulist"); press("xuanzhong", row="Nettle"); press_text("Player information"); see("Nettle", inside="KXShowPlayerInfo")
    picture("the second card")


@journey()
def foe_is_forgiven():
    open_friends(); press("chouren"); add_by_name("button1", "Nobody"); see("There is no such player.")
    press("close", inside="shurukuang"); add_by_name("button1", "Olive"); see("1/100")
    press("xuanzhong"); see_no("Player information"); press_text("Forgive"); see("You have forgiven Olive.", "0/100")
