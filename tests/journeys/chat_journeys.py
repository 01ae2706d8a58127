"""Reading, writing and talking: the strips, both rooms, links, cards and settings."""
import re

from bag_steps import tap_item
from features import chat, dungeon_gates
from features.catalogue import PEACH
from features.death import revive
from features.places import FIELD
from journey import *
from wire import pack
from world_steps import *


def open_room(tab):
    press("ltbtn2")
    see("Chat")
    press(tab)


def write(words):
    type_text(words, into="TextInputUI")


def somebody_says(words, channel=chat.REGION, name="Aster"):
    chat.say([role()], channel, server().world.role_named(name), words)
    settle()


def link(pairs, label):
    return f'<l color="ffa3f08b" link="{pairs}">{label}</l>'


def open_card():
    press_text("Hello there", inside="lk1"); press_text("Player information"); widget("uitabview"); settle()


def voice(seconds, words=""):
    return f"<voice FileName=*_vdesktop1-{seconds}* TimeSeconds=*_1{seconds}* VoiceString=*_2{words}*/>"


def voice_is(state):
    until(lambda: step("voice") == state)


@journey(prepare=lambda role: role.give(PEACH))
def a_line_with_face_item_and_place_reaches_another_player():
    other = second_player("veteran2")
    open_room("quyu")
    write("<3 & more ")
    press("bqcharu"); picture("faces"); press("usertag", nth=9)
    press("insert"); see("Character"); settle(); tap_item(PEACH); picture("picker"); press_text(re.compile("Show|Insert|Chat|Link"))
    press("charu"); picture("insert"); press("zuobiao")
    see("<3 & more"); picture("draft")
    press("speak")
    sent("sendChatMessage", chat.REGION, "<3 & more /ha<hl><location>")
    picture("own_line")
    with other:
        see("<3 & more"); picture("strip")
        open_room("quyu")
        see("<3 & more"); picture("read")
        press("ImageButton", inside="ChatEvaluate", nth=0)
        sent("sendChatEvaluated")
        press_text(re.compile(r"\[" + PEACH.name + r"\]"))
        sent("logicChatDetail"); picture("item")
    equal(role().state(chat.Chatter).likes[1], 1)


@journey()
def a_line_outlives_a_change_of_the_map():
    open_room("quyu"); type_text("I am on my way", into="TextInputUI"); role().move_to(FIELD); arrive()
    open_room("quyu"); see("I am on my way"); press("backBtn"); open_room("quyu"); see_no("I am on my way")


@journey()
def a_line_outlives_his_death():
    open_room("quyu"); type_text("Help me", into="TextInputUI"); command("!die"); widget("death_btn1"); gone("ChatRoomUI")
    with server().lock:
        revive(role())
    gone("death_btn1"); open_room("quyu"); see("Help me"); key("back"); press_text("Cancel"); open_room("quyu"); see_no("Help me")


@journey()
def a_refused_line_is_in_the_input_again():
    open_room("shijie"); write("lost"); server().lose("sendChatMessage"); press("speak"); wait(11)
    write("first"); server().delay("sendChatMessage", 1); press("speak", settles=False)
    write("second"); server().delay("sendChatMessage", 1); press("speak", settles=False)
    see("You can write here again in 1 min."); see("second", inside="chatbox"); see("first", inside="lk1")
    press("quyu"); press("speak"); see("second", inside="lk1"); see_no("second", inside="chatbox")


@journey(prepare=lambda role: setattr(role, "level", 19))
def the_world_opens_with_the_level():
    open_room("shijie"); gone("speak"); command("!level 20"); widget("speak")


@journey()
def a_list_that_was_scrolled_up_stays_and_counts():
    for number in range(14):
        somebody_says(f"old line {number}")
    command("!say general The gates open at noon.")
    open_room("quyu")
    see("old line 13"); see_no("old line 0")
    for _ in range(6):
        drag("lk1", by=(0, 190))
    see("old line 0")
    somebody_says("news"); somebody_says("more news"); somebody_says("for the team", chat.TEAM)
    see("New lines: 2", "old line 0"); widget("duiwutishi"); picture("locked")
    press("weiduxinx")
    see("more news"); gone("weiduxinx")
    press("duiwu"); see("for the team"); gone("duiwutishi")
    press("zhonghe"); see("Choose a channel to write in."); picture("general")


@journey()
def a_flood_waits_below_a_paused_list():
    open_room("quyu"); somebody_says("before the flood"); press("youhua")
    aster = server().world.role_named("Aster")
    flood = lambda word: role().send(0xD0C5, "u32[raw]", [chat.line(chat.REGION, aster, f"{word} {n}") for n in range(44)])
    flood("drop"); see("before the flood", "New lines: 40", inside="ChatRoomUI")
    for _ in range(24):
        drag("lk1", by=(0, -200), seconds=0.1)
    see("drop 43", inside="lk1"); gone("weiduxinx"); wait(2)
    press("youhua"); flood("wave"); press("weiduxinx"); see("wave 43", inside="lk1")
    flood("tide"); see("tide 43", inside="lk1")


@journey()
def links_lead_to_packets_goods_the_market_and_a_dungeon():
    command("!guildlead")
    open_room("quyu")
    somebody_says(link("redenvelope_id=5|", "Packet") + " " + link("prd=1|", "Rex"))
    press_text("Packet", inside="lk1"); sent("robLegionRedpack", 5); see("Nothing in it is left for you.")
    press_text("Rex", inside="lk1"); gone("FunctionMenu")
    somebody_says(link(f"trd={PEACH.id}|", "Fruit"))
    press_text("Fruit", inside="lk1"); see(PEACH.name); see_no("Sell"); picture("template"); press("close", inside="ItemDetail")
    number = min(dungeon_gates.DUNGEONS)
    chat.announce(server().world, link("auction=1|", "Bargains") + " " + link(f"dungeon={number}|", "Cave"))
    press_text("Bargains", inside="lk2"); widget("NpcMarket"); picture("market"); press("backBtn", inside="NpcMarket")
    press_text("Cave", inside="lk2"); sent("getDungeonDropInfo", number); gone("lk1"); picture("dungeon")


@journey()
def a_card_befriends_invites_inspects_and_writes():
    aster = server().world.role_named("Aster")
    somebody_says("Hello there"); open_room("quyu"); open_card()
    press("itemshow1"); sent("playerEquipInfo", aster.id); picture("weapon"); press("close", inside="ItemDetail")
    press("haoyou"); see("Aster is your friend now."); sent("addPlayerList", 0, aster.id, "", 0)
    press("zudui", inside="KXShowPlayerInfo"); sent("inviteTeam", role().id, aster.id)
    press("pinbi"); sent("addPlayerList", 0, aster.id, "", 1)
    press("xiexin"); see("Aster", inside="KXMailUI"); picture("mail")


@journey()
def a_hunter_answers_each_sender_once():
    open_panel("AutoFightUI"); press("button6"); type_text("Back soon", into="kuang")
    press("kqgj"); gone("AutoFightUI")
    for name in "Aster", "Aster", "Birch":
        somebody_says("Are you there?", chat.PRIVATE, name)
    wait(3)
    equal([request[1:3] for request in map(tuple, requests("sendSecreteChatMessage"))],
          [("Aster", "Back soon"), ("Birch", "Back soon")])


@journey()
def a_linked_place_is_walked_to():
    x, y = spot("gate")
    somebody_says(f'<location color="ff0a7b97" link="mapid=101|lineid=0|cx={x * 32}|cy={(y + 3) * 32}|">[Here]</location>')
    open_room("quyu")
    before = role().x, role().y
    press_text(re.compile(r"\[Here\]"))
    gone("lk1")
    until(lambda: (role().x, role().y) != before)


@journey()
def a_card_leads_to_a_private_talk():
    aster = server().world.role_named("Aster")
    somebody_says("Hello there"); open_room("quyu")
    press_text("Hello there", inside="lk1"); picture("menu"); press_text("Player information")
    see("Aster", f"Power {aster.power}"); settle(); picture("card")
    press("uitabview"); widget("ItemShow", inside="itemshow8"); picture("fashion")
    press("siliao", inside="KXShowPlayerInfo")
    write("Hello"); press("speak")
    sent("sendSecreteChatMessage", 0, "Aster", "Hello")
    see("You » Aster only:", "Good to hear from you")
    write("@"); see("Lately"); picture("partners"); press("jqname")
    type_text("x", into="shuru"); write("Hello?"); press("speak")
    see("There is no player of that name.")


@journey()
def a_private_talk_outlasts_a_broken_link():
    open_room("siliao"); type_text("Aster", into="shuru"); write("Hello"); press("speak")
    sent("sendSecreteChatMessage", 0, "Aster", "Hello"); logins = len(requests("enterGame"))
    server().drop(); until(lambda: len(requests("enterGame")) > logins); arrive()
    press("ltbtn2"); see_no("Lately"); write("Are you still there?"); press("speak")
    sent("sendSecreteChatMessage", 0, "Aster", "Are you still there?")


@journey()
def a_friend_who_is_offline_is_written_to_another_way():
    birch = server().world.role_named("Birch")
    open_room("siliao"); press("xuanze")
    for kind, name in ((0, "Birch"), (1, "Blocked")):
        role().send(0xD005, "u8 u16[u32 str u8=0 u16=1 u32=0 str= u8=0 str= u32=0 u32=0 str= str= u8=0 u8=1]", kind, [(birch.id, name)])
    see("Birch", inside="hygundong"); see_no("Blocked"); picture("friends")
    press("xuanzhong"); write("Later"); press("speak")
    sent("reqPushMessage", 0, birch.id, "Later"); see("You » Birch only:", inside="lk1")
    write("Come here "); press("charu"); press("zuobiao"); press("speak"); see("Items can't be sent to somebody who is offline.")
    see(re.compile("Come here"), inside="chatbox"); picture("kept")
    command("!say general Your friend Birch has come online."); settle()
    write("Now"); press("speak")
    sent("sendSecreteChatMessage", 0, "Birch", "Now")


@journey()
def a_channel_that_is_switched_off_stays_silent():
    open_room("shijie")
    write("first"); press("speak"); write("second"); press("speak")
    see("You can write here again in 1 min.")
    press("shezhi"); see("Region"); press("button2"); press("bofang1"); picture("settings")
    press("close"); see("The settings are saved.")
    equal(role().state(chat.Chatter).channels, 0xFFFFFFFF & ~chat.WORLD)
    somebody_says("unheard", chat.WORLD); see_no("unheard")
    restart()
    role().state(chat.Chatter).channels |= chat.WORLD
    somebody_says(voice(3), chat.WORLD); voice_is("playing"); wait(3); voice_is("silent")


@journey()
def settings_that_are_unknown_or_refused_change_nothing():
    open_room("shijie")
    server().lose("getChannelSetting")
    press("shezhi"); widget("bofang1"); gone("button2"); press("close"); gone("bofang1")
    equal(requests("setChannelSetting"), [])
    server().refuse("setChannelSetting")
    press("shezhi"); press("button3"); press("close"); see("The settings couldn't be saved.")
    key("back"); gone("bofang1")
    equal(role().state(chat.Chatter).channels, 0xFFFFFFFF)


@journey(prepare=lambda role: setattr(role, "level", 19))
def refusals_are_told_and_the_world_is_shut_to_beginners():
    open_room("shijie"); see("The world hears you from level 20 on."); gone("speak"); picture("shut")
    press("guojia"); press("speak"); see("Write something first.")
    for code, result, body, words in (
            (0x8001, 6, (), "You may not write at present."),
            (0x8001, 7, (), "chat error code:7"),
            (0x8003, 1, ("str= u32=0",), "You have been silenced for a while."),
            (0x8003, 7, ("str= u32=0",), "You write too fast."),
            (0x8003, 11, ("str= u32=61",), "You can write here again in 2 min."),
            (0x8007, 8, ("str", "Not here."), "Not here."),
            (0x8007, 11, (), "chat error code:11")):
        role().send(code, *body, result=result); see(words); wait(3)


@journey()
def a_batch_with_a_place_and_a_badge_is_read_to_its_end():
    with_place = pack("u32 u32=9 u8=0 str str u8=1 u8=1 u32=0 u8=1 u8=1 u8=1 u32=101 u16=5 u16=6 str str",
                      chat.REGION, "Iris", "over here", "Lotus Town", "Line 1")
    role().send(0xD0C5, "u32[raw]", [with_place, chat.line(chat.REGION, server().world.role_named("Aster"), "coming")])
    open_room("quyu"); see("over here", "coming", inside="lk1")
    press("ImageButton", inside="ChatEvaluate", nth=1); sent("sendChatEvaluated", 9, -1); picture("disliked")


@journey()
def the_strip_unfolds_and_the_other_one_fades():
    for word in ("one", "two", "three", "four"):
        somebody_says(word)
    see("two", "four"); see_no("one"); picture("folded")
    press("ltbtn1"); wait(0.5)
    for word in ("five", "six", "seven"):
        somebody_says(word)
    see("two", "seven"); picture("unfolded")
    drag("label", by=(0, 40)); wait(0.5)
    see("five"); see_no("four")
    step("joystick", on=False); wait(0.6)
    somebody_says("in the corner"); see("in the corner"); picture("corner")
    wait(10.5); see_no("in the corner")
    open_room("quyu")
    write("Hi "); press("bqcharu"); press("usertag", nth=0); press("speak")
    sent("sendChatMessage", chat.REGION, "Hi /sm"); picture("side_room")
    press("siliao"); press("xuanze"); picture("side_private")


@journey()
def a_voice_message_plays_by_itself_and_a_cancelled_one_goes_nowhere():
    other = second_player("veteran2")
    with holding("quyu1", by=(0, -150)):
        wait(2); voice_is("recording"); picture("cancel")
    voice_is("silent"); settle()
    equal(requests("sendChatMessage"), [])
    open_room("quyu"); press("jianpandi")
    press("yuyinanniu", settles=False); wait(0.2); picture("short"); wait(1.5)
    with holding("yuyinanniu"):
        wait(3); picture("recording")
    sent("sendChatMessage", chat.REGION)
    widget("VoiceRoomShow")
    with other:
        voice_is("playing"); wait(3); voice_is("silent")
    with holding("yuyinanniu"):
        wait(2); open_panel("ContactGMUI"); voice_is("silent")
    equal(len(requests("sendChatMessage")), 1)


@journey()
def the_strips_buttons_talk_to_team_and_guild_until_the_time_is_up():
    gone("duiwu1"); command("!mate"); widget("duiwu1"); gone("zongmen1")
    x, y = finger_down("duiwu1")
    finger_move((x, y - 150)); wait(1); finger_move((x, y)); wait(1); finger_up((x, y))
    sent("sendChatMessage", chat.TEAM)
    command("!guildlead"); widget("zongmen1"); picture("three")
    with holding("zongmen1"):
        wait(2); step("recording_ends_in", seconds=3); frames(2); picture("countdown")
        step("recording_ends_in", seconds=0); frames(3); voice_is("silent"); picture("time_up")
    sent("sendChatMessage", chat.SECT)
    step("joystick", on=False); wait(0.6); picture("corner")


@journey()
def a_face_brings_the_keyboard_back():
    open_room("quyu"); press("jianpandi"); widget("yuyinanniu"); press("bqcharu"); press("usertag", nth=0); gone("yuyinanniu")
    press("speak"); sent("sendChatMessage", chat.REGION, "/sm")


@journey()
def a_private_voice_goes_to_whom_it_was_spoken_to():
    open_room("siliao"); press("jianpandi")
    with holding("yuyinanniu"):
        see("Say first whom you are writing to."); voice_is("silent")
    type_text("Aster", into="shuru")
    with holding("yuyinanniu"):
        wait(2)
    sent("sendSecreteChatMessage", 0, "Aster")
    press("VoiceRoomShow"); voice_is("playing"); picture("own_bubble")
    press("VoiceRoomShow"); voice_is("silent")


@journey()
def one_bubble_ends_the_other():
    open_room("shijie")
    somebody_says(voice(30, "a <b>long</b> story"), chat.WORLD); somebody_says(voice(4, "a short one"), chat.WORLD)
    somebody_says(voice(5, "not ours").replace("desktop", "file:///"), chat.WORLD)
    see("not ours"); voice_is("silent")
    press("VoiceRoomShow", nth=1); see("a short one"); voice_is("playing"); picture("playing")
    press("VoiceRoomShow", nth=0); see("a <b>long</b> story"); wait(1); see_no("a short one", inside="lk1")
    press("quyu"); voice_is("silent")


@journey()
def the_masters_are_written_to_and_the_age_is_kept():
    open_panel("GameSetUI"); press("lxgm")
    press("speak"); see("Please write something first.")
    type_text("My boar is stuck", into="TextInputAreaUI"); picture("contact"); press("speak")
    equal(role().state(chat.Chatter).told_the_masters, ["My boar is stuck"])
    key("back"); press_text("Cancel")
    press("touxiang"); press("haoyou"); press("tx", nth=0)
    press("gezi5"); press_text("7"); press_text("7"); press("enter"); picture("profile"); press("qr"); gone("date"); see("77")
    restart()
    open_panel("setPlayerInfoUI")
    equal(read("date"), "77")


@journey(role="ann")
def commands_answer_where_they_were_typed():
    """World, with which the chat opens, has no input for a beginner."""
    def order(line):
        write(line); press("speak")

    open_room("quyu")
    order("!help"); see(re.compile("!level LEVEL"), re.compile("tells more about one"), inside="lk1"); picture("help")
    order("!help go"); see(re.compile("Say the map's name"), inside="lk1")
    order("!go Nowhere"); see(re.compile("Nothing is called"), inside="lk1"); picture("refusal")
    order("!go Boar Meadow 20 30"); arrive()
    equal((role().map.area, role().tile), (FIELD, (20, 30)))
