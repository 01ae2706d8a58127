"""The auction house, its purchase orders, and stalls."""
from hud_steps import press_hud, quick_slots
from journey import *
from world_steps import *
from features import auction, mail, purchase_orders, stalls
from features.catalogue import HERB, LOLLIPOP, ORE, PEACH, SWORD, TUSK
from features.places import TOWN
from model import MONEY


SHARE = "Do you like the game? Tell your friends!"


def only_sweets(role):
    for item in list(role.bag):
        role.bag.remove(item)
    for kind in (PEACH, LOLLIPOP):
        role.give(kind, 20)


def last_search():
    """Page, category, sub-category, quality, levels, sort and text."""
    page, _, category, sub, _, *rest = requests("marketSearch")[-1]
    return page, category, sub, *rest


def key_in(number):
    for digit in str(number):
        press(digit, inside="NumInputUI")
    press("enter")


def in_detail(button):
    widget("gundongqu"); wait(0.5); press(button)


def pull_past_the_end():
    for _ in range(3):
        drag((560, 590), by=(0, -300)); wait(1)
        if read("yemazi") != "1/5":
            return


@journey()
def goods_are_filtered_sorted_paged_and_bought():
    press("touxiang"); press("jiaoyihang"); see("1/5"); settle(); gone("pinzhilist"); picture("all")
    press("xuanze5"); press("xuanze5"); equal(last_search(), (0, 0, 0, 0, 0, 0, 10, ""))
    server().refuse("marketSearch", "Busy.")
    pull_past_the_end(); pull_past_the_end()  # a refused page gives the list back
    see("2/5"); equal(last_search(), (1, 0, 0, 0, 0, 0, 10, ""))

    press_text("Armour"); press_text("Rings"); equal(last_search(), (0, 2, 5, 0, 0, 0, 0, "")); picture("tree")
    press_text("Supplies"); equal(last_search()[1:3], (3, 0))
    press("pzbtn"); picture("qualities"); press("pzbtn6"); see("Nobody sells that."); gone("pinzhilist"); gone("yemazi")
    press("leixinganniu"); press_text("Weapons", inside="gundong1"); picture("lists")
    asked = len(requests("marketSearch"))
    press_text("Blades", inside="gundong2"); equal(len(requests("marketSearch")), asked + 1)
    press("dengjianniu"); press_text("1-9"); press("find"); equal(last_search(), (0, 1, 2, 0, 1, 9, 0, ""))

    lot = min((lot for lot in auction.house(role().world).lots.values() if lot.item.template is SWORD), key=lambda lot: lot.price)
    money, swords = role().purse[MONEY], role().bag.count(SWORD)
    press_text("River Sword", nth=0); in_detail("btn1001"); picture("purchase"); press("buy")
    equal((role().purse[MONEY], role().bag.count(SWORD)), (money - lot.price, swords + 1))

    press_text("Weapons", inside="gdkuanga"); type_text("tusk", into="shurukuang"); key("return"); press("find")
    press("backBtn"); open_panel("NpcMarket"); equal(last_search()[-1], "tusk")
    tusks = role().bag.count(TUSK)
    press_text("Boar Tusk", nth=0); in_detail("goumai"); see("The goods are in your bag.")
    assert role().bag.count(TUSK) > tusks


@journey()
def filters_show_what_was_sent():
    open_panel("NpcMarket"); see("1/5"); pull_past_the_end(); see("2/5")
    plain = read("leixinganniu")
    press("leixinganniu"); tap((60, 600)); equal(last_search(), (1, 0, 0, 0, 0, 0, 0, ""))  # beside the list: the same page
    asked = len(requests("marketSearch"))
    press_text("Weapons", inside="gundong1"); equal(read("leixinganniu"), "Weapons")
    press("leixinganniu"); gone("gundong1"); equal((read("leixinganniu"), len(requests("marketSearch"))), (plain, asked))

    press("pzbtn"); press("pzbtn4"); press_text("Weapons", inside="gdkuanga"); equal(last_search()[1:4], (1, 0, 3))
    press_text("Weapons", inside="gdkuanga"); equal(last_search()[1:4], (0, 0, 3))

    lots = list(auction.house(role().world).lots.values())
    with server().lock:
        role().send(0x4024, "u32=7 raw", auction.page_of(lots[:21], 1, 10, lambda lot: 0))
    see("2/3")


def answer_with_page(code, form, lots, size):
    with server().lock:
        role().send(code, form, auction.page_of(lots, 0, size, lambda lot: 0))


@journey()
def commands_turn_pages_and_an_empty_sub_type_is_told():
    open_panel("NpcMarket"); see("1/5"); settle()
    for name, page in ("turnUp", "1/5"), ("turnDown", "2/5"), ("turnUp", "1/5"):
        step("command_house", command=name); settle(); see(page)
    equal([search[0] for search in requests("marketSearch")], [0, 1, 0])

    press("leixinganniu"); press_text("Weapons", inside="gundong1"); press_text("Blades", inside="gundong2")
    answer_with_page(0x4005, "raw", [], 10); see("Nothing was found.")

    press("title2"); answer_with_page(0x4009, "u8=0 raw", list(auction.house(role().world).lots.values())[:21], 20); settle()
    step("command_house", command="turnDownOnSell"); sent("onSaleInfo", 20, 1)


@journey()
def house_opens_on_the_servers_word_and_keeps_its_hours():
    step("ask_for_house", clicked=False); sent("isAuctionOpening"); settle(); gone("NpcMarket")
    server().refuse("isAuctionOpening", "The house is shut.")
    step("ask_for_house", clicked=True); see("The house is shut."); gone("NpcMarket")
    step("ask_for_house", clicked=True); see("1/5"); settle()
    with server().lock:
        role().send(0x2D03, "u32", 24 * 3600)  # the sample's hours end with the day
    press("title2"); press("jishou"); see("Goods can't be put on sale at this hour."); gone("huadong")


def in_a_quiet_town(role):
    role.world.map(TOWN).fields["low_synchro"] = 1


def leave(panel):
    widget(panel); settle(); press("backBtn", inside=panel); gone(panel)


@journey(prepare=in_a_quiet_town)
def shortcuts_and_mail_links_lead_to_house_mall_and_stalls():
    until(lambda: enabled("gnSecond"), within=20); press("gnSecond"); leave("NpcMarket")

    step("allow_function_drags")
    for button, function, panel in (("jiaoyihang", 6, "NpcMarket"), ("zahuopu", 8, "Shopping")):
        press("touxiang"); drag(button, to=(480, 120), hold=0.5); tap((480, 120)); gone(button)
        press_hud("fastFunc", quick_slots().index(function)); leave(panel)

    links = [mail.link(words, f"{key}=1|") for words, key in (("house", "jiaoyihang"), ("mall", "yaoshuipu"), ("stalls", "baitan"))]
    with server().lock:
        mail.send(role(), "The market", " or ".join(links))
    open_panel("KXMailUI", 1); press_text("house"); leave("NpcMarket")
    press_text("mall"); leave("Shopping")
    open_panel("KXMailUI", 1); press_text("stalls"); see("Rent a stall")


def sell_peach(price):
    press("ItemShow", inside="huadong", nth=0); in_detail("btn1000")
    press("shuru100"); key_in(2); press("shuru110"); key_in(price)


@journey(prepare=only_sweets)
def goods_are_sold_and_withdrawn_and_slots_bought():
    open_panel("NpcMarket"); press("title2"); press("jishou"); picture("picker")
    sell_peach(149); see("That is a low price."); equal(read("sz3"), str(auction.fee(2, 149))); picture("form")
    press("z1"); gone("piandi"); press("y1"); press("sell"); equal(role().bag.count(PEACH), 18)
    for _ in range(3):
        sell_peach(9000); press("sell")
    sell_peach(9000); press("sell"); see("Buy more?"); settle(); gone("huadong")
    press_text("OK"); press("you"); equal(read("xiaohaonum"), "15"); picture("slots")
    press("bt1"); equal(read("wenzi4"), "6"); equal(role().bag.count(LOLLIPOP), 5); picture("on_sale")
    press("kuochong"); press("bt1"); see(SHARE); settle(); press_text("Cancel"); press("close", inside="SaleSlotPurchase")
    equal(len(requests("onBBTangKC")), 1)

    skip(auction.SOLD_AFTER); settle(); equal(read("wenzi2"), "3")
    press_text("Peach", inside="kuang2"); press_text("OK"); equal(role().bag.count(PEACH), 14); equal(read("wenzi2"), "2")


def order(name, count, total):
    press("shougou", nth=0); type_text(name, into="name_sr"); key("return")
    press("shuliang_sr"); key_in(count); press("zongjia_sr"); key_in(total); picture("form")
    press("queren"); press("sg_qrbtn_1"); gone("queren")


@journey()
def orders_are_published_collected_and_cancelled():
    open_panel("NpcMarket"); press("title3"); press("shougou", nth=0)
    type_text("Ash Glaive", into="name_sr"); key("return"); widget("error1")
    press("y1"); see("Name an item"); press("quxiao")

    ore = role().bag.count(ORE)
    order("Iron Ore", 10, 1000); wait(purchase_orders.STEP_SECONDS)
    press("lingqu"); see("3/10"); equal(role().bag.count(ORE), ore + 3); picture("orders")
    press("quxiao"); equal(read("yuanbaoshu_2"), "700"); picture("refund"); press("sg_qrbtn_2")

    order("peach", 5, 5)
    server().refuse("cancelMarketOrder", "Not now.")
    skip(purchase_orders.SECONDS); see("Not now."); settle(); press("title1"); press("title3"); wait(2)
    equal(len(requests("cancelMarketOrder")), 2)  # one by hand, and one for its time
    server().refuse("getMarketOrderHistory", "Busy.")
    press("jilubtn"); widget("lingqu")
    press("jilubtn"); see("Ended"); gone("lingqu"); picture("history")


@journey(prepare=only_sweets)
def what_has_run_out_on_the_server_leaves_the_lists():
    open_panel("NpcMarket"); press("title2"); press("jishou"); sell_peach(9000); press("sell"); press("close", inside="SelectSellItemUI")
    press_text("Peach", inside="kuang2"); auction.house(role().world).lots.clear()
    press_text("OK"); see("These goods are gone."); see_no("Peach", inside="kuang2")
    press("jishou"); sell_peach(9000); press("sell"); press("close", inside="SelectSellItemUI"); see("Peach", inside="kuang2")
    auction.house(role().world).lots.clear(); press("ItemShow", inside="kuang2", nth=0); see_no("Peach", inside="kuang2")

    press("title3"); order("Peach", 5, 5); see("0/5"); role().state(purchase_orders.Book).live.clear()
    skip(purchase_orders.SECONDS); see_no("0/5")


@journey(prepare=only_sweets)
def who_has_left_the_house_hears_that_his_goods_are_not_on_sale():
    open_panel("NpcMarket"); press("title2"); press("jishou"); sell_peach(9000)
    server().delay("auctionOnSale", 3); press("sell", settles=False)
    press("close", inside="SelectSellItemUI", settles=False); press("backBtn", settles=False); gone("NpcMarket")
    role().purse[MONEY] = 0; see("You can't pay the fee.")


@journey()
def orders_say_nothing_of_the_history():
    open_panel("NpcMarket"); server().refuse("getMarketOrderList", "Busy."); press("title3"); see("Busy."); gone("sg_tishi")


@journey()
def an_empty_page_gives_way_to_the_first():
    open_panel("NpcMarket"); see("1/5"); settle(); step("command_house", command="turnDown"); see("2/5")
    press("title2"); server().refuse("marketSearch", "Nobody sells that.", result=auction.NOTHING_FOUND)
    press("title1"); see("1/5"); see_no("Nobody sells that.")


@journey()
def who_takes_down_his_stall_stays_where_he_is():
    at = hero().tile
    with server().lock:
        role().send(0x1F19, "u32=100"); role().gain_experience(100)
    wait(6); equal((hero().tile, world().hero_runs), (at, False))


@journey()
def who_turns_away_from_a_stall_place_opens_no_stall():
    x, y = spot("meditation")
    for turn_away in (lambda: run_to(TOWN, (x + 2, y)), lambda: tap_tile((x + 2, y)), lambda: drag("yaogan", by=(60, 0), hold=0.3)):
        stand_at("meditation"); step("function", way=22); asked = len(requests("reqShowSkillUI"))
        press("bt1", settles=False); frames(20); turn_away(); stand(); wait(1)
        equal(len(requests("reqShowSkillUI")), asked); gone("but1")


@journey()
def who_opens_his_stall_on_his_way_stays():
    stand_at("meditation"); step("function", way=22); press("bt1"); see("Rent a stall", within=30); settle()
    run_to(TOWN, spot("east_street")); press_text("OK"); wait(1)
    place = hero().tile
    wait(2); equal(hero().tile, place)


@journey(prepare=only_sweets)
def a_stall_is_rented_stocked_and_taken_down():
    stand_at("meditation"); press("touxiang"); press("baitan"); picture("places")
    press("bt1"); see("Rent a stall", within=30); settle(); press_text("OK")
    press("ItemShow", inside="beibaos", nth=0); in_detail("zj"); key_in(900); press("shangjia", inside="ItemDetail")
    see("1/4", "Wait 1 min"); equal(role().bag.count(PEACH), 0)
    server().delay("reqMoreTable", 1); press("jiesuo", nth=0, settles=False); press("jiesuo", nth=1, settles=False)
    press_text("OK"); see("1/5"); equal((requests("reqMoreTable"), sent("reqAskMoreTable")), ([[4]], [4]))
    server().delay("reqMoreTable", 11); tolerate("wait"); press("jiesuo", nth=0); wait(12); see_no(re.compile("lollipops for"))
    press("shangjia"); press("ItemShow", inside="huadong", nth=0); in_detail("shell")
    press("shell"); see("The price must be at least 2."); press("shuru110"); key_in(99999); press("shell"); gone("huadong")
    press("change"); type_text("!", into="tw_name"); key("return"); press("yes")
    press("sj"); press("bt1"); see("Your board has a new look.")
    press("zs", row="Peach"); press_text("OK"); see("The whole town")
    wait(10); sent("OpenSkillAgain"); picture("own")
    skip(stalls.SOLD_AFTER); see("1/5")
    press("fq"); press("baitan"); see("1/5"); settle()
    server().refuse("reqAskMoreTable", "Too few lollipops.", result=7)
    press("jiesuo", nth=0); press_text("OK"); see(SHARE); settle(); press_text("Cancel")
    press("fx"); widget("KXShareGame"); picture("share"); press("close", inside="KXShareGame"); press("baitan"); see("1/5"); settle()
    press("close2"); press_text("OK"); gone("close2"); equal(role().bag.count(LOLLIPOP), 10)
    press("baitan"); see("0/5"); server().drop(); arrive(); see("You were away, and your stall was taken down.")


def open_orchard():
    press_text("Ironware"); press("bt", row="Orchard"); see("Moon Herb")


@journey()
def a_stall_that_was_closed_stays_closed_until_it_is_pressed():
    command("!traders"); stand_at("east_street"); wait(1); open_orchard()
    server().delay("AskOpenShop", 1); skip(60); press("close", inside="StallUI", settles=False)  # it has just asked for its goods again
    wait(2); equal((sees("Moon Herb"), len(requests("AskOpenShop"))), (False, 2))
    open_orchard(); server().lose("AskOpenShop"); skip(60); press("close", inside="StallUI"); see_no("Moon Herb")
    open_orchard()


@journey()
def a_stall_closes_with_its_seller():
    command("!traders"); stand_at("east_street"); wait(1); open_orchard()
    role().world.role_named("Trader 1").state(stalls.Stall).since = None
    skip(60); see("The stall has been taken down."); gone("StallUI")


@journey(prepare=only_sweets)
def what_is_for_the_shelf_closes_with_the_stall():
    stand_at("meditation"); press("touxiang"); press("baitan"); press("bt1"); see("Rent a stall", within=30); settle(); press_text("OK")
    press("shangjia"); press("ItemShow", inside="huadong", nth=0); in_detail("shell"); widget("shuru110")
    with server().lock:
        stalls.close(role())
    gone("StallUI"); gone("SelectSellItemUI"); gone("ItemDetail"); gone("shuru110")


@journey()
def the_goods_belong_to_the_stall_that_was_pressed():
    command("!traders"); stand_at("east_street"); wait(1); press_text("Ironware"); other = widget("bt", row="Ironware").middle
    server().delay("AskOpenShop", 1)
    press("bt", row="Orchard", settles=False); tap(other, settles=False); see("Moon Herb")
    herbs = role().bag.count(HERB)
    press("gm", row="Moon Herb"); press_text("OK"); equal(role().bag.count(HERB), herbs + 10)


@journey()
def each_good_that_is_confirmed_is_bought():
    command("!traders"); stand_at("east_street"); wait(1); open_orchard()
    wanted = {HERB: role().bag.count(HERB) + 10, TUSK: role().bag.count(TUSK) + 4}
    for name in "Moon Herb", "Boar Tusk":
        server().delay("BuyItem", 1); press("gm", row=name, settles=False); press_text("OK", settles=False)
    until(lambda: {kind: role().bag.count(kind) for kind in wanted} == wanted); picture("bought")


def with_two_goods(role):
    stall = role.state(stalls.Stall)
    stall.rented, stall.shelves[:2] = True, [stalls.Goods(role.world.make(kind, 1), 90) for kind in (PEACH, HERB)]


@journey(prepare=with_two_goods)
def the_good_that_was_tapped_last_is_cried_out():
    stand_at("meditation"); press("touxiang"); press("baitan"); press("bt1"); see("Moon Herb", within=30); settle()
    herb = role().state(stalls.Stall).shelves[1].item.id
    for name in "Peach", "Moon Herb":
        server().delay("AskPushMoney", 1); press("zs", row=name, settles=False)
    wait(2); press_text("OK"); see("The whole town"); equal(requests("AskPush"), [[herb]])
    server().delay("AskPushMoney", 1); press("zs", row="Peach", settles=False); press("close2", settles=False)
    wait(2); press_text("OK"); gone("StallUI"); equal(len(requests("AskPush")), 1)


@journey()
def what_another_has_bought_leaves_the_lists():
    command("!traders"); stand_at("east_street"); wait(1); open_orchard(); press("gm", row="Boar Tusk")
    role().world.role_named("Trader 1").state(stalls.Stall).shelves[2] = None
    press_text("OK"); see("These goods are gone."); see_no("Boar Tusk")
    role().world.role_named("Trader 1").state(stalls.Stall).shelves[1] = None
    press("ItemShow", row="Moon Herb"); see_no("Moon Herb"); press("close", inside="StallUI"); press("close")

    open_panel("NpcMarket"); press_text("Red Potion"); widget("gundongqu"); wait(0.5)
    lots = auction.house(role().world).lots
    kept = dict(lots); lots.clear()
    press("goumai"); see("These goods are gone."); see_no("Red Potion")
    lots.update(kept); press("find"); see("Red Potion"); lots.clear()
    press_text("Red Potion"); see_no("Red Potion")


@journey()
def what_was_asked_about_is_bought_while_the_list_changes():
    command("!traders"); stand_at("east_street"); wait(1)
    press_text("Ironware"); picture("list"); press("bt", row="Orchard"); see("Moon Herb"); picture("goods")
    press("gm", row="Boar Tusk"); see("320 coins")
    shelves = role().world.role_named("Trader 1").state(stalls.Stall).shelves
    shelves[0], shelves[2], shelves[3].opens = shelves[2], None, role().world.now + 80
    skip(60); settle(); equal(len(requests("AskOpenShop")), 2)
    tusks = role().bag.count(TUSK)
    press_text("OK"); equal(role().bag.count(TUSK), tusks + 4); picture("bought")
    equal(read("dengdai")[:4], "Wait"); wait(21); gone("dengdai")
