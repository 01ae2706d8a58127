"""Mail and red packets."""
import re

from features import friends, mail, red_packets
from features.catalogue import PEACH, SIGNET
from features.places import TOWN
from hud_steps import hud_button, hud_buttons, press_hud
from journey import *
from model import DIAMONDS, MONEY
from world_steps import hero, stand_at


def open_mail():
    press("touxiang"); press("youjian")
    see("Take all"); settle()


def delete():
    press("bt2"); press_text("OK")


def letters_shown():
    return {int(found[1]) for line in texts("nrk") if (found := re.search(r"Letter (\d+)", line))}


@journey()
def every_one_of_120_mails_is_reached():
    command("!mails 120"); open_mail(); see("This is letter 1.")
    met = set()
    for _ in range(80):
        met |= letters_shown()
        if sees("Where to meet"):
            break
        drag((180, 590), by=(0, -200))
    equal(sorted(met), list(range(1, 121)))
    equal([values[2] for values in requests("getMailList")], [0, 1, 2, 3, 4])
    see("This is letter 1.")
    press_text("Letter 120"); delete(); sent("getMailList", 25, 5, 0)
    see("Here is something for the road."); see_no("Letter 120")


@journey()
def a_refused_list_is_no_list():
    open_mail(); press("extraction"); see(re.compile("Received coins")); wait(3)
    opened = len(requests("mailDetail"))
    server().refuse("getMailList", "The post office is closed."); delete()
    see("The post office is closed.", "A welcome gift"); equal(len(requests("mailDetail")), opened)


@journey()
def a_lost_link_is_told_once():
    open_mail(); see("Here is something for the road."); server().lose("mailDetail"); expect("has run out")
    press_text("Where to meet", settles=False); server().drop(reset=False); see("The server has closed the connection.")
    wait(11); equal(sees("The server doesn't answer. Please try again."), False)


@journey()
def attachments_are_taken_and_a_link_leads_to_a_place():
    money, peaches = role().purse[MONEY], role().bag.count(PEACH)
    stand_at("west_street"); there = hero().tile
    open_mail(); see("Here is something for the road."); picture("inbox")
    tap((400, 92)); equal(hero().tile, there)  # beside all widgets
    press("extraction"); see(re.compile("Received coins X500"))
    equal(read("jinqianshuzhi"), str(money + 500)); equal(role().bag.count(PEACH), peaches + 3)
    delete(); see("The mail was deleted."); see_no("A welcome gift"); picture("links")
    press_text("the square"); gone("yijian")
    until(lambda: role().tile == TOWN.ground.spots["square"], within=60)


@journey(role="ann")
def letters_wait_for_who_comes():
    wait(2); equal(hud_buttons("openMail"), []); command("!level 2"); wait(6)  # he has read of the new function
    press_hud("openMail"); see("Take all"); press_text("Where to meet"); press("backBtn")
    press_hud("openMail"); press("extraction"); press("backBtn"); equal(hud_buttons("openMail"), [])  # a gift has waited
    server().drop(); arrive(); wait(2); equal(hud_buttons("openMail"), [])  # he has seen them
    server().drop(reset=False)
    with server().lock:
        mail.send(role(), mail.POST, "A late one.")
    restart(); hud_button("openMail")


@journey()
def a_letter_that_was_told_over_a_dead_link_is_told_again():
    open_mail(); press("yijian"); press_text("Where to meet"); step("close_panels"); wait(2); equal(hud_buttons("openMail"), [])
    role().link.meddle = lambda packet: []
    mail.send(role(), mail.POST, "A late one."); server().advance(1)
    server().drop(); arrive(); hud_button("openMail")
    open_mail(); press_text("A late one."); step("close_panels"); server().drop(); press_text("Reconnect", settles=False)
    arrive(); wait(2); equal(hud_buttons("openMail"), [])  # he has seen it


@journey()
def bag_is_full_in_the_midst():
    for number in range(3):
        mail.send(role(), mail.POST, f"Gift {number}", [(PEACH, 99)])
    while len(role().bag.free_slots()) > 1:
        role().give(SIGNET)
    open_mail(); press("yijian"); see("Your bag is full.", "Gift 2"); gone("extraction"); widget("2", row=re.compile("welcome"))


@journey()
def a_mail_that_has_gone_leaves_the_list():
    open_mail(); role().state(mail.Box).pop(); press_text("Where to meet"); see("That mail is gone."); see_no("Where to meet")


@journey()
def mails_are_deleted_unasked_where_the_settings_say_so():
    open_mail(); press("extraction"); press("bt2"); see("Delete this mail?"); picture("question"); press_text("Cancel")
    step("close_panels"); open_panel("GameSetUI"); press("k3"); press("k4"); press("backBtn")
    open_mail(); press_text("A welcome gift"); press("bt2"); see_no("A welcome gift")
    press("bt2"); see("You have no mail.")


@journey()
def a_mail_that_comes_meanwhile_leaves_the_selection():
    open_mail(); see("Here is something for the road.")
    with server().lock:
        mail.send(role(), "Ann", "Keep this.", caption="From a friend")
    press("extraction"); see("From a friend"); settle(); see("Here is something for the road.")
    delete(); see("The mail was deleted.")
    equal([each.caption for each in role().state(mail.Box)], ["From a friend", "Where to meet"])


@journey()
def link_to_the_friends_turns_the_social_window():
    press("touxiang"); press("haoyou"); press("youjian", inside="uimenulist")
    press_text("Where to meet"); picture("mail in the social window")
    press_text("your friends"); see("15/200"); gone("yijian")
    press("youjian", inside="uimenulist"); press("backBtn"); gone("uimenulist")


@journey()
def letter_reaches_a_picked_friend_as_it_was_typed():
    other = second_player("veteran2")
    friends.friends_of(role()).append(server().role("veteran2"))
    open_mail(); press("xiexin"); press("speak"); see("Please name a receiver.")
    press("insert"); picture("picker"); press("xuanzhong", row="Veteran2")
    type_text("a < b & c", into="annex"); picture("letter")
    press("speak"); see("Your mail was sent.")
    with other:
        open_mail(); see("a < b & c"); press("huifu"); gone("insert"); picture("reply")


@journey()
def letter_from_a_players_card_leaves_the_inbox_behind():
    open_panel("KXMailUI::writeTo", "Aster"); see("Aster")
    press("close"); see("A welcome gift")


@journey()
def red_packet_is_sent_and_won_once():
    diamonds = role().purse[DIAMONDS]
    open_panel("DistributeMoneyUI")
    for button, digits in ("geshu1", "3"), ("jine1", "4"), ("jine1", "30"):
        press(button)
        for digit in digits:
            press_text(digit, inside="NumInputUI")
        press("enter")
    see("Send at least 10 diamonds."); picture("red packets")
    press("fahongbao"); sent("sendRedBao", 3, 30, 15, 0); equal(read("label2"), "4")
    equal(role().purse[DIAMONDS], diamonds - 30)
    press("guanbianniu")
    number, = server().world.state(red_packets.Packets).by_id
    press_text(re.compile(r"\[Red packet\]"), nth=1); see("Your red packet holds"); picture("won")
    see_no("Your red packet holds")
    step("grab_red_packet", id=number); step("grab_red_packet", id=number)
    see("You have had your share."); picture("refused"); equal(len(requests("requestRobRedBao")), 2)


@journey()
def red_packet_needs_receivers_and_diamonds():
    role().pay(DIAMONDS, role().purse[DIAMONDS]); settle()
    open_panel("DistributeMoneyUI")
    press("fahongbao"); see("You need more diamonds."); picture("no diamonds"); press_text("Not now")
    press("haoyou", inside="DistributeMoneyUI"); press("fahongbao")
    press("zongmen", inside="DistributeMoneyUI"); press("fahongbao"); press_text("OK"); see("Lotus Guard"); gone("fahongbao")
    equal(requests("sendRedBao"), [])


def follow_link(data):
    mail.send(role(), mail.POST, mail.link("Follow me", data))
    open_panel("KXMailUI", 1); press_text("Follow me")


def close_panels():
    step("close_panels"); settle()


@journey()
def links_open_their_features():
    for data, panel in (("rolebag", "RoleBag"), ("zhanling", "FightSpriteUI"), ("jiaoyihang", "NpcMarket"),
                        ("zudui", "TeamUI"), ("dailymission", "KXDailyMission"), ("welfare", "KXWelfare"),
                        ("yaoshuipu", "Shopping"), ("hecheng", "ProductionUI"), ("mofang", "KXMagicCube"),
                        ("qianghua", "KXEquipEnhance"), ("pelk", "SkillUI"), ("haoyou", "hysl"),
                        ("chongzhi", "huadong")):
        follow_link(f"{data}=1|"); widget(panel); close_panels()
    for data, asked in ("huodong", "requestHuodongInfo"), ("chengjiu", "reqAchievementInfo"), ("baitan", "reqShowSkillUI"):
        follow_link(f"{data}=1|"); sent(asked); gone("yijian"); close_panels()
    press_text("Cancel")  # the stall is offered for rent
    follow_link("fenxiang=1|"); see("Invite friends"); close_panels()
    follow_link("zongmen=1|"); see("Lotus Guard"); close_panels()
    follow_link(f"itemuid={role().give(PEACH, 1).id}|"); see("Peach", inside="ItemDetail"); close_panels()
    follow_link(f"chouren={server().world.role_named('Aster').id}|pname=Aster|"); press_text("OK")
    see("Aster is your foe now.", "Take all")


@journey()
def box_is_emptied_at_once():
    mail.send(role(), mail.POST, "1 < 2 & 3", [(PEACH, 2), (SIGNET, 2)], diamonds=7)
    peaches = role().bag.count(PEACH)
    open_mail(); see("1 < 2 & 3")
    press("ItemShow", inside="fj1"); see("Peach", inside="ItemDetail"); wait(1); press("close", inside="ItemDetail")
    press("yijian"); see("You have taken everything."); see_no("Attachment")
    mail.send(role(), mail.POST, "More.", [(PEACH, 1)]); press_text("Where to meet"); delete(); see("Attachment")
    equal([item.count for item in role().bag if item.template is SIGNET], [1, 1, 1, 1])
    step("delete_all_mails"); see("No mail", "You have no mail."); gone("bt2"); picture("empty")
    equal(role().bag.count(PEACH), peaches + 6)


@journey()
def the_next_letter_outlives_the_answer_to_the_last():
    open_mail(); press("xiexin"); type_text("Clover", into="column1"); type_text("One.", into="annex")
    server().delay("SendMailRequest", 12); press("speak", settles=False)
    wait(10.5); expect("the wait for the answer 4803 has run out")
    type_text("Two.", into="annex"); see("Your mail was sent.", "Two.")
    press("speak"); see_no("Two.")
