"""The malls, the recharge, quick potions, the loot auction and the gift card."""
import re

from bag_steps import cell, open_bag, plain_bag
from dungeon_steps import fell, living
from features import loot_auction, mall
from features.catalogue import BLUE_POTION, CASKET, LOLLIPOP, RED_POTION, SWORD
from features.dungeon_gates import SHRINE, go_in
from features.places import BANDIT, CAVE_BOAR, FIELD, SLIME_KING
from features.recharge import GIFT_CARD, TIERS, deliver
from hud_steps import press_hud
from journey import *
from model import CRYSTALS, DIAMONDS
from model.items import Template
from packages import take_files
from wire import pack
from world_steps import talk_to


def without_gems(role):
    role.purse.update({DIAMONDS: 0, CRYSTALS: 0})


def on_server(function, *arguments):
    with server().lock:
        function(*arguments)
    settle()


def answer(question, button="OK"):
    see(question); settle(); press_text(button)


def open_recharge():
    open_panel("RechargeConfirm"); press("qd"); widget("huadong"); settle()


# ---- Recharge ----


@journey(prepare=without_gems)
def recharge_brings_diamonds_and_gifts():
    open_recharge(); see("$1", "$3", "$10", "200%", re.compile(r"Ends in 11:5\d:\d\d")); picture("offers")
    wait(9); see("Great value"); picture("flipped")
    press("ItemShow", inside="huadong", nth=0); see("Sweet and ripe."); wait(0.5); press("close")
    press("shouchong"); see("First top-up"); picture("first")
    press("chongzhi", inside="KXFirstCharge"); see("$3"); settle()
    caskets = role().bag.count(CASKET)
    press("goumai", nth=1); gone("huadong"); answer("The payment succeeded. Thank you!")
    equal((role().purse[DIAMONDS], role().bag.count(CASKET)), (80, caskets + 3))
    open_recharge(); see("80", inside="yuanbaoshuzhi"); see_no("$3")
    drag("huadong", by=(-440, 0)); drag("huadong", by=(-440, 0)); see("Diamonds alone"); picture("tiers")


def offered_at_login(file, content):
    return content.replace(b"show = false", b"show = true") if file.endswith("willback.ini") else content


@journey()
def recharge_opens_at_login_until_the_first_one():
    take_files(offered_at_login); restart(); see("$1", inside="KXFirstRechargeLayer")
    on_server(deliver, role(), TIERS[0].id); restart(); wait(4); equal(sees("$1"), False)


@journey()
def refused_tier_list_tells_why():
    server().refuse("getCardRechargeList", "The till is closed.")
    open_recharge(); see("The till is closed."); press("backBtn"); gone("huadong")


@journey()
def vip_panel_goes_without_figures():
    server().refuse("ReuqestRechargeInfo", "No figures today.")
    step("shop_panel", panel="RechargeUI"); see("No figures today."); settle()
    server().lose("ReuqestRechargeInfo"); expect("the wait for the answer 7608 has run out")
    step("shop_panel", panel="RechargeUI"); see("The server doesn't answer. Please try again.", within=11); settle()
    step("shop_panel", panel="RechargeUI"); see("VIP.0", "VIP.1", "0/1000", "limit 2 times"); picture("vip")
    press("chakantequan"); press("qx"); press("backBtn"); gone("exptiao")


@journey(prepare=without_gems)
def panels_for_other_servers():
    offer = pack("u16=1 u8=0 u32=68 u32=880 u32=0 u32=128 u32=1 u8=0 u8[u32 u32 u16 u8]", [(CASKET.id, CASKET.icon, 3, 3)])
    server().answers[0x4C64] = lambda link, request: link.send(0x4C65, offer)
    step("shop_panel", panel="LimitedTimeBuy"); see("$128", "880"); settle(); picture("offer"); press("close")
    cards = pack("u16=0xFFFF u16=0 u16[u16 u8 u8 u32 u32 u32 u8 u8 u32]",
                 [(3, 151, 1, 5, 300, 0, 0, 0, 2), (4, 2, 0, 50, 600, 60, 1, 1, 1), (2, 6, 0, 30, 0, 0, 0, 0, 1)])
    server().answers[0x4C00] = lambda link, request: link.send(0x4C01, cards)
    step("shop_panel", panel="KXRechargeLayer"); see("Month card"); settle(); picture("cards")
    card = widget("card", nth=1)
    tap(card, settles=False); frames(5); tap(card, settles=False); answer("The payment succeeded. Thank you!")
    equal(role().purse[DIAMONDS], 600)


@journey()
def server_has_a_purchase_confirmed():
    on_server(role().send, 0x4C16, "u16=7 u32=9 u16[u32] u16[u64] str u8=1 u8=0 u8=2", [5, 6], [77], "Spend ten diamonds?")
    answer("Spend ten diamonds?"); sent("popInfo", 7, 9, [5, 6], [77])
    on_server(role().send, 0x4C16, "u16=8 u32=9 u16=0 u16=0 str u8=0 u8=1 u8=2", "Spend five more?")
    see("Spend five more?"); settle(); press("button2"); picture("check_box"); press("qd"); equal(requests("popInfo")[-1][-2:], [1, 2])
    on_server(role().send, 0x4C03)
    on_server(role().send, 0x4C18, "str", "You have too few. Top up?"); answer("You have too few. Top up?"); see("$10")


# ---- Malls ----


@journey(prepare=lambda role: role.give(LOLLIPOP, 410 - role.bag.count(LOLLIPOP)))
def outfits_are_tried_on_and_bought():
    open_panel("Shopping"); see("410", inside="bbtnum")
    press("buybutton"); see("Try something on first."); equal(requests("shopDressBuyInfo"), []); wait(4)
    press("sc", nth=0); see("150", inside="balanceshow"); equal(step("mall_figure"), [301, 1]); picture("set")
    press("sc", nth=1); see("60", inside="balanceshow"); equal(step("mall_figure"), [302, 0])
    press("sc", nth=2); see("170", inside="balanceshow"); press("sc", nth=2); see("60", inside="balanceshow")
    press("sc", nth=2); picture("pieces")
    outfits, lollipops = len(role().fashion), role().bag.count(LOLLIPOP)
    role().take(LOLLIPOP, lollipops - 100); press("buybutton"); answer(re.compile("for 170")); see("You don't have enough lollipops.")
    equal((len(role().fashion), role().bag.count(LOLLIPOP)), (outfits, 100)); role().give(LOLLIPOP, lollipops - 100)
    press("buybutton"); answer(re.compile("for 170")); sent("shopDressBuy", [402, 403]); see("240", inside="bbtnum")
    press("sc", nth=0); press("buybutton"); answer(re.compile("for 150")); sent("shopItemBuy", 401, 1)
    press("resetbutton"); equal(step("mall_figure"), [0, 0])
    press("dh", nth=2); see("OK"); equal(len(requests("shopItemBuy")), 1)  # 90 lollipops are left


@journey()
def mounts_that_others_sell_are_tried_on():
    pony = mall.Goods(409, [Template(2899, "Steppe Pony", look=7)], 200, kind=2)
    server().answers[0x4E02] = lambda link, request: link.send(0x4E03, pack("u16 str= u16[raw]", mall.DRESS_AREA, [pony.record(link.role)]))
    open_panel("Shopping"); press("sc", row="Steppe Pony"); see("200", inside="balanceshow"); picture("mount")
    press("sc"); see("0", inside="balanceshow")


@journey()
def limited_goods_sell_out():
    press("touxiang"); press("zahuopu"); see("Blossom Set"); settle()
    drag(text("Twilight Robe"), by=(-120, 0)); see("Peach"); gone("bbtdi"); picture("diamonds")
    press("gm", nth=0); step("tell_mall", number=2); see("80", inside="sxfsz")
    press("zuo"); press("zuo"); press("bt1"); see("Choose at least one."); wait(4)
    drag("dianjiquyu", by=(300, 0)); see("120", inside="sxfsz"); equal(enabled("you"), False); picture("count")
    press("bt1"); sent("shopItemBuy", 101, 3); see("Sold out"); gone("bt1")
    on_server(role().set_level, 39); drag(text("Iron Ore"), by=(0, -120)); press("gm", row="Still Pearl"); press("bt1")
    see("Level too low"); wait(4); picture("level"); press("goumai1"); sent("shopItemBuy", 108, 1)
    step("tell_mall", command="go_recharge"); see("$10"); settle(); press("backBtn", inside="KXFirstRechargeLayer")
    step("tell_mall", command="Push"); see("Invite friends")


@journey()
def who_hears_nothing_of_a_purchase_isnt_offered_it_again():
    open_panel("Shopping"); press("titlebutton4"); press("gm", nth=0)
    server().refuse("shopItemBuy", "Not now."); press("bt1"); see("Not now."); widget("bt1")
    expect("the wait for the answer 4e07 has run out"); server().delay("shopItemBuy", 12); press("bt1", settles=False)
    wait(11); equal(shown("bt1"), False); see("Bought"); equal(len(requests("shopItemBuy")), 2)


@journey(prepare=without_gems)
def short_of_diamonds_leads_to_the_recharge():
    open_panel("Shopping"); press("titlebutton4"); press("gm", nth=0); press("bt1"); see("Not now"); picture("short")
    press("qd"); see("$10"); equal(requests("shopItemBuy"), [])


@journey()
def present_is_the_tapped_goods():
    open_panel("Shopping"); press("titlebutton4"); press("zs", nth=1); press("you"); see("700")
    press("bt4"); see("Nobody has that name.")
    press("insert"); gone("bt4"); press("close", inside="FriendListUI"); widget("bt4")
    friend = "Nettle"
    press("insert"); press_text(friend, inside="FriendListUI")
    equal(read("jsslsr"), friend); wait(4); picture("present"); press("bt4"); sent("shopSend", 502, 2, friend); gone("bt4")


@journey()
def direct_purchase_is_worn_at_once():
    kinds = pack("u16[u16 str= str= str=] u16=0 str=", [(mall.MONEY_AREA,), (mall.COSTUME_AREA,)])
    server().answers[0x4E00] = lambda link, request: link.send(0x4E01, kinds)
    open_panel("Shopping"); press("titlebutton3")
    server().refuse("shopItemBuy", "Not now."); press("gm", nth=1); answer("Buy this and put it on?"); see("Not now.")
    on_server(role().give, mall.goods_of(302).things[0]); equal(requests("fashionEquipSelf"), [])  # a friend's present
    press("gm", nth=1); answer("Buy this and put it on?")
    sent("shopItemBuy", 302, 1); sent("fashionEquipSelf"); until(lambda: step("mall_figure") == [302, 0])


@journey()
def tailor_filters_costumes():
    talk_to("Madam Su"); see("Night Wings", "Any duration"); settle()
    press("shixian"); see("For good", "7 days"); picture("filter")
    press_text("30 days"); gone("timelimit2"); see_no("Night Wings"); see("30 days")
    press("gm"); sent("shopItemBuy", 302, 1)


# ---- Potions ----


@journey(prepare=without_gems)
def potions_are_offered_at_twenty():
    on_server(role().take, RED_POTION, 29); see_no("Low on potions")
    on_server(role().take, RED_POTION, 1); see("Low on potions"); settle(); picture("low")
    press("btn2", inside="KXHMItemBuy"); press("qx"); equal(requests("reqHMItemBuy"), [])
    press("btn1", inside="KXHMItemBuy"); gone("KXHMItemBuy"); equal(role().bag.count(RED_POTION), 40)
    on_server(role().give, RED_POTION, 1); on_server(role().take, RED_POTION, 26); see("Low on potions"); press("close")
    on_server(role().give, RED_POTION, 25); on_server(role().take, RED_POTION, 25); see_no("Low on potions")
    on_server(role().take, RED_POTION, 15); see("Low on potions", within=21); press("close")
    wait(21); see_no("Low on potions")
    press("xuelan"); server().delay("reqHMItemBuy", 1)
    for offer in ("gm3", "gm3", "gm1"):
        press(offer, settles=False)
    equal(requests("reqHMItemBuy"), [[1], [3], [1]]); wait(1); press("gm3"); sent("reqHMItemBuy", 3); picture("both")


def without_red_potions(role):
    role.take(RED_POTION, role.bag.count(RED_POTION))


@journey(prepare=without_red_potions)
def potions_are_not_offered_to_who_has_just_bought_some():
    open_panel("Shopping"); wait(21); on_server(role().give, BLUE_POTION, 60); press("backBtn")
    see("Low on potions"); press("btn1", inside="KXHMItemBuy"); gone("KXHMItemBuy"); on_server(without_red_potions, role())
    open_panel("Shopping"); wait(21); on_server(role().give, RED_POTION, 60); press("backBtn"); wait(1); gone("KXHMItemBuy")
    on_server(without_red_potions, role()); see("Low on potions", within=21)


# ---- The loot auction ----


@journey()
def loot_is_won_and_passed():
    swords, diamonds = role().bag.count(SWORD), role().purse[DIAMONDS]
    command("!auction"); see("Loot auction", "Amber Ring"); settle(); see_no("Best bid")
    press("jingjia", nth=0); press("you"); picture("bid"); press("bt1"); see("Your bid: 15"); see("Best bid: 20"); picture("outbid")
    equal(role().purse[DIAMONDS], diamonds - 15)  # held until the end
    press("jiajia"); see("21", inside="jszjsr"); drag("dianjiquyu", by=(40, 0)); price = int(read("jszjsr")); press("bt1")
    see("Won by"); equal((role().bag.count(SWORD), role().purse[DIAMONDS]), (swords + 1, diamonds - price))
    press("fangqi", nth=0); press("fangqi"); see("No bids", "Jade Armour", inside="AuctionAbortive"); settle(); picture("unsold")
    equal(texts("wanjiamindan").count("Veteran"), 1); press("lingqu"); see(re.compile("auctioneer"))
    see("Amber Ring", inside="AuctionAbortive"); settle(); press("lingqu"); gone("AuctionAbortive", within=1); press_text(re.compile("auctioneer"))


@journey(prepare=without_gems)
def bids_follow_the_purse():
    command("!auction"); see("Amber Ring"); settle()
    press("jingjia", nth=0); press("bt1"); answer(re.compile("too few diamonds"), "Cancel")
    on_server(role().earn, DIAMONDS, 12); press("you"); see("12", inside="jszjsr"); press("close", inside="AuctionCost")
    press("jingjia", nth=0)
    lot = next(iter(role().state(loot_auction.Lots)))
    with holding("bt1"):  # while somebody bids more
        on_server(role().send, 0xD074, "u64 u32 u8=1 u32 u32=0", lot, 999, 300)
        on_server(role().earn, DIAMONDS, 500); see("301", inside="jszjsr")
    settle(); equal(requests("startAuction"), []); press("close", inside="AuctionCost")
    step("shop_panel", panel="AuctionSelect", uid=lot); settle()
    press("jinbi"); press("you"); press("bt1"); see("Only diamonds count here."); equal(sent("startAuction")[1:], [0, 200])
    press("close"); press_hud("teamAuction"); see("Amber Ring")


@journey()
def a_bid_follows_those_of_others():
    command("!auction"); see("Amber Ring"); settle(); press("jingjia", nth=0)
    on_server(role().send, 0xD074, "u64 u32 u8=1 u32 u32=0", next(iter(role().state(loot_auction.Lots))), 999, 30)
    press("bt1"); see("31", inside="jszjsr"); equal(requests("startAuction"), []); press("bt1"); equal(sent("startAuction")[1:], [1, 31])


@journey()
def unsold_loot_is_told_of_on_the_next_map_too():
    for name in ("Red", "Blue"):
        role().send(0xD078, "str u8=2 u8[u32 u32 u8 u32]", name, [(CASKET.id, CASKET.icon, 3, 1)])
    see("Red", inside="AuctionAbortive"); on_server(role().move_to, FIELD); arrive(); see("Blue", inside="AuctionAbortive")


@journey(prepare=without_gems)
def goods_for_coins_are_bought_on_whatever_tab_they_stand():
    kinds = pack("u16[u16 str= str= str=] u16=0 str=", [(mall.MONEY_AREA,), (mall.DIAMOND_AREA,)])
    server().answers[0x4E00] = lambda link, request: link.send(0x4E01, kinds)
    potions = role().bag.count(RED_POTION); open_panel("Shopping"); press("titlebutton1"); press("gm", row="Red Potion"); press_text("OK")
    equal(role().bag.count(RED_POTION), potions + 10)
    press("titlebutton3"); press("gm", row="Peach"); press_text("OK"); widget("qx")


@journey()
def team_bids_for_the_loot_of_its_dungeon():
    command("!mate"); command("!mate"); on_server(go_in, role(), SHRINE); arrive()
    for wave in (BANDIT, CAVE_BOAR, SLIME_KING):
        until(lambda: living(wave), within=15); wait(3); fell()
    see("Dungeon cleared", within=10); until(lambda: requests("leaveUnderCity"), within=12); arrive()
    see("Loot auction", "River Sword", within=15); settle()
    press("ItemShow", inside="jingjialiebiao", nth=0); sent("auctionGoodsDetail"); wait(0.5); picture("detail")
    press("close", inside="ItemDetail"); equal(texts("wanjiamindan").count("Thinking"), 3)
    press("what"); widget("what_ban"); picture("help")
    wait(60); see("No bids")


# ---- The gift card ----


def open_week():
    if not shown("jdk"):
        press("btn1")
    press("jdk"); see("Gift card week")


@journey()
def gift_card_week_is_paid_and_claimed():
    open_week(); picture("week"); press("chongzhi", inside="KXRetailerCardUI"); answer("The payment succeeded. Thank you!")
    open_week(); press("lingqu0"); see("Claimed", "Come back tomorrow."); gone("lingqu0")


def with_card_in_front(role):
    role.bag.remove(role.bag.slots[0])
    role.give(GIFT_CARD)


@journey(prepare=with_card_in_front)
def gift_card_is_redeemed():
    card = role().bag.first(GIFT_CARD).id
    open_bag(); at = cell(0).middle
    for _ in range(2):  # taps within one frame
        step("finger_down", finger=0, at=at); step("finger_up", finger=0, at=at)
    widget("gundongqu"); wait(0.5); press_text("Use"); see("Your gift card"); settle(); picture("card")
    press("jdka"); press("queren"); see("They are used for nothing else."); press("queren")
    press("queren1"); see("Please fill in both fields.")
    type_text("Ann Lee", into="nameshuru"); type_text("1" * 17, into="sfzshuru"); press("queren1"); see(re.compile("18 char"))
    picture("form"); type_text("1" * 18, into="sfzshuru"); press("queren1"); answer("Your card is on its way.")
    sent("reqGetRetailerCardUseCard", card, "Ann Lee", "1" * 18); gone("queren1")


@journey(prepare=plain_bag)
def gift_card_is_claimed_however_it_was_opened():
    role().link.meddle = lambda packet: [packet] if packet[0] != 0x2A01 else []  # a server that only shows the card
    for use in (lambda: press("btn2", inside="FastEquipUI"), lambda: (step("batch_use", item="Gift Card"), settle(), press("bt1"))):
        command("!giftcard"); card = role().bag.first(GIFT_CARD).id; use(); see("Your gift card"); picture("card")
        press("lingqu1"); sent("reqGetRetailerCardUseReward", card); gone("lingqu1")
