"""Reading, writing and talking: the strips, both rooms, links, cards and settings."""
import re

from bag_steps import tap_item
from features import chat
from features.catalogue import PEACH
from journey import *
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
    see("You to Aster only:", "Good to hear from you")
    write("@"); see("Lately"); picture("partners"); press("jqname")
    type_text("x", into="shuru"); write("Hello?"); press("speak")
    see("There is no player of that name.")


@journey()
def a_friend_who_is_offline_is_written_to_another_way():
    birch = server().world.role_named("Birch")
    open_room("siliao"); press("xuanze")
    for kind, name in ((0, "Birch"), (1, "Blocked")):
        role().send(0xD005, "u8 u16[u32 str u8=0 u16=1 u32=0 str= u8=0 str= u32=0 u32=0 str= str= u8=0 u8=1]", kind, [(birch.id, name)])
    see("Birch", inside="hygundong"); see_no("Blocked"); picture("friends")
    press("xuanzhong"); write("Later"); press("speak")
    sent("reqPushMessage", 0, birch.id, "Later"); see("You to Birch only:", inside="lk1")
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
    restart()
    somebody_says(voice(3), chat.LINE); voice_is("playing"); wait(3); voice_is("silent")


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
    open_panel("ContactGMUI")
    press("speak"); see("Please write something first.")
    type_text("My boar is stuck", into="TextInputAreaUI"); picture("contact"); press("speak")
    equal(role().state(chat.Chatter).told_the_masters, ["My boar is stuck"])
    open_panel("setPlayerInfoUI")
    press("gezi5"); press_text("2"); press_text("5"); press("enter"); picture("profile"); press("qr")
    restart()
    open_panel("setPlayerInfoUI")
    equal(read("date"), "25")
