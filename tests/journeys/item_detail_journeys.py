import re

from bag_steps import *
from features.catalogue import CAP, CASKET, GLAIVE, GOWN, HERB, LETTER, ORE, PEACH, RED_POTION, SIGNET, SWORD, TUSK
from features.item_detail import CHRONICLE, COMPOSE_FEE, EMBER, GEM_FEE, LOTUS_STONE, RECIPE, STORM_SWORD
from features.meditation import STONE, Sitting
from features.places import FIELD, TOWN
from journey import *
from model import MONEY, WEAPON

DISCARD, CHOOSE_MODE, COMPOSE = 3, 5, 32


def inspect(kind):
    """Opens its detail, and waits until that takes taps."""
    tap_item(kind); widget("gundongqu"); wait(0.5)


def open_bag_with_curios():
    role().take(ORE, 70); role().take(TUSK, 8); role().take(LETTER, 1); role().take(CAP, 1)  # all on the first page
    command("!curios"); open_bag()


@journey(size=(1280, 720))  # wider than the layout, so that the tap lands beside it
def things_are_read_and_a_tap_outside_closes():
    open_bag_with_curios()
    inspect(PEACH); see("Peach", "Consumable", "Sweet and ripe.", "Use", "Sell"); picture("peach")
    tap((20, 600)); gone("gundongqu")
    inspect(EMBER); see("Attack 8"); see_no("Use"); picture("rune"); press("close")
    inspect(LOTUS_STONE); see("12000"); picture("stone"); press_text("Use"); see("no place to meditate"); wait(0.5)
    inspect(CHRONICLE); see("Chronicle <&> Notes", "Year 1"); picture("long text")
    drag("gundongqu", by=(0, -250)); drag("gundongqu", by=(0, -250)); wait(1); see("Year 12", "Price"); picture("its end")


@journey()
def the_next_detail_opens_while_the_last_one_closes_or_lies_covered():
    command("!stones"); open_bag(); herb = cell(role().bag.first(HERB).slot)
    inspect(PEACH); press("close", settles=False); tap(herb, settles=False); see("Moon Herb")
    open_panel("HaveSitUI"); press("ItemShow", inside="HaveSitUI", nth=0); see(STONE.name, inside="ItemDetail")


@journey()
def a_late_answer_leaves_the_next_detail_open():
    open_bag(); inspect(CAP); press_text("Sell"); server().delay("reqPackSaleItem", 1); press_text("OK", settles=False)
    press("close", settles=False); wait(0.4); tap_item(PEACH); see("Sweet and ripe."); wait(1.5)
    equal(role().bag.count(CAP), 0); see("Sweet and ripe."); see_no("You have sold"); press("close")
    role().send(0x2803); role().send(0x2814)  # put on from elsewhere
    inspect(PEACH); role().send(0x2803); role().send(0x2814); settle(); see("Sweet and ripe.")


@journey()
def a_second_tap_waits_for_the_late_detail():
    open_bag(); inspect(PEACH); press("close"); gone("gundongqu")
    for kind in (PEACH, HERB):  # read before, and new
        place = cell(role().bag.first(kind).slot).middle; server().delay("itemDetail_player", 1)
        tap(place, settles=False); wait(0.7); tap(place, settles=False); see(kind.name); widget("gundongqu"); wait(0.5); press("close"); gone("gundongqu")
        server().delay("itemDetail_player", 6); tap(place, settles=False); wait(3.3); tap(place, settles=False); wait(0.5)
        gone("ItemDetail"); wait(3)


@journey()
def a_better_sword_is_compared_and_worn():
    open_bag_with_curios()
    inspect(STORM_SWORD); see("Ash Glaive", "opens at level 70"); picture("compared")
    press_text("Wear"); see("You need level 70.", "Ash Glaive"); press("close")
    power = role().power
    inspect(SWORD); press_text("Wear"); gone("gundongqu")
    equal((role().worn.slots[WEAPON].template, role().power > power), (SWORD, True))
    inspect(GLAIVE); picture("worse")


@journey()
def a_ring_is_put_on_and_taken_off():
    open_bag()
    ring = role().bag.first(SIGNET)
    inspect(SIGNET); picture("ring"); press_text("Wear")
    equal(ring.pack is role().worn, True)
    tap(widget("zbicons8")); wait(0.5); picture("worn"); press_text("Take off"); gone("gundongqu")
    equal(ring.pack is role().bag, True)
    role().wear(ring); settle(); tap(widget("zbicons8")); widget("gundongqu")
    role().take_off(ring); gone("gundongqu")  # its time has run out


@journey()
def a_stack_is_used_and_one_thing_is_sold():
    open_bag()
    inspect(RED_POTION); see(re.compile(r"3\.0")); picture("potion"); press_text("Use"); gone("gundongqu")
    equal(role().bag.count(RED_POTION), 49)
    inspect(CASKET); press_text("Use"); press("zuo"); press("bt1"); see("The chest held Red Potion x6"); picture("chest")
    equal(role().bag.count(CASKET), 1)
    money = role().purse[MONEY]
    inspect(CAP); press_text("Sell"); equal(read("num1"), "80"); picture("sale"); press_text("OK")
    see("You have sold Scout's Cap"); gone("gundongqu"); equal(role().purse[MONEY], money + 80)


@journey()
def the_detail_follows_its_item():
    open_bag()
    sword = role().bag.first(SWORD)
    inspect(SWORD); widget("btn5")
    sword.locked = True; role().bag.changed(sword); settle(); settle()
    gone("btn5"); picture("locked")
    role().send(0x250A, "raw", role().bag.first(PEACH).detail()); settle(); see_no("Peach")  # a late answer
    role().send(0x2521, "u8=0"); settle(); see_no("Where to find it")  # another
    role().take(sword, 1); gone("gundongqu")


@journey()
def expired_fashion_offers_its_renewal():
    role().take(role().fashion.first(GOWN), 1); command("!curios"); open_bag(); press("shizhuangqiehuan")
    tap(cell(role().fashion.first(GOWN).slot)); see("expired", "Renew"); see_no("Wear"); picture("expired")


@journey()
def the_sources_lead_to_a_field():
    open_bag(); inspect(HERB); press_text("Sources"); press("close", inside="KXDropSrc")
    press_text("Sources"); press("yewai"); press_text(FIELD.name); widget("KXDropSrc")
    until(lambda: role().map.area is FIELD, 60)


@journey()
def the_sources_lead_to_a_gate_on_another_map():
    command("!go meadow"); arrive(); open_bag(); inspect(CASKET); press_text("Sources"); press_text("Sunken Shrine", settles=False)
    gate = re.compile("Sunken Shrine.0/5"); see(gate, within=60); settle(); picture("map"); press_text(gate); widget("enter")


@journey()
def a_stone_is_bought_where_its_sources_say():
    command("!stones"); open_bag(); inspect(STONE); press_text("Sources"); see("Sunken Shrine"); picture("dungeons")
    press("shangdian"); picture("shops"); press("btn1"); press_text("Coins"); press("gm", row=STONE.name); press("bt1")
    until(lambda: role().bag.count(STONE) == 4)


@journey()
def the_sources_lead_to_other_things():
    command("!stones"); open_bag(); inspect(STONE); press_text("Sources"); press("shangdian"); press("btn1")
    press_text("Coins"); press("goodsicon1", row="Red Potion"); widget("gundongqu", inside="ItemDetail")


def in_a_quiet_town(role):
    plain_bag(role)
    role.world.map(TOWN).fields["low_synchro"] = 1


@journey(prepare=in_a_quiet_town)
def a_stone_leads_the_hero_to_his_meditation():
    command("!stones"); open_bag(); inspect(STONE); press_text("Use"); see_no("Character")
    until(lambda: role().state(Sitting).cycles_left, 40)
    equal(role().bag.count(STONE), 2); widget("HaveSitUI"); open_bag(); inspect(STONE); see("Used today: 1/5")


@journey()
def a_silent_server_leaves_the_bag_usable():
    open_bag()
    server().lose("itemDetail_player"); tap_item(PEACH); wait(11); gone("gundongqu")
    inspect(PEACH); see("Sweet and ripe.")


@journey()
def three_of_a_stack_are_discarded():
    open_bag(); inspect(TUSK)
    step("detail_action", action=DISCARD); settle(); press("3"); press("enter")
    see("Boar Tusk"); picture("question"); press_text("OK"); gone("gundongqu")
    equal(role().bag.count(TUSK), 5)


@journey()
def a_recipe_is_composed_once_the_gems_are_out():
    role().take(role().bag.first(SWORD), 1)
    role().bag.first(SWORD).sockets = [(1, EMBER.id, EMBER.name, "Attack", 8, 1)]
    open_bag_with_curios()
    money = role().purse[MONEY]
    inspect(RECIPE); step("detail_action", action=CHOOSE_MODE); settle(); see("Storm Sword", "1/1"); picture("recipe")
    drag("gundongqu", by=(0, -200)); wait(1); picture("materials")
    step("detail_action", action=COMPOSE); settle(); picture("gem fee"); press_text("OK"); see("The runes are out.")
    step("detail_action", action=COMPOSE); settle(); press_text("OK"); gone("gundongqu")
    equal((role().bag.count(STORM_SWORD), role().purse[MONEY]), (2, money - GEM_FEE - COMPOSE_FEE))


@journey()
def rewards_show_without_buttons():
    step("detail_list", code=-103, id=PEACH.id); see("Sweet and ripe."); see_no("Use"); wait(0.5); press("close")
    step("detail_list", code=-1, id=SWORD.id); see("Ash Glaive"); see_no("Wear"); wait(0.5)
    step("paged_detail"); see("Storm Cap"); picture("paged")


@journey()
def goods_are_priced_for_the_stall():
    server().lose("CheckWellSaleItem"); server().lose("AskOnSale")
    tusks = role().bag.first(TUSK)
    step("detail_list", code=-100, id=0); frames(2)
    role().send(0x1F0D, "raw u32=100", tusks.detail()); settle(); wait(0.5)
    equal((read("shuliang_1"), enabled("you")), ("8", False))
    press("shangjia"); see("Name a price first.")
    press("shuliang_1"); press("3"); press("enter"); press("you")
    press("zj"); press("9"); press("9"); press("enter"); see("That is a low price."); picture("stall")
    press("shangjia"); sent("AskOnSale", tusks.id, 99, 4); gone("gundongqu")


@journey()
def an_auction_offer_shows_its_price():
    for kind in (ORE, SWORD):
        server().lose("onSaleDetail"); step("auction_detail", price=4500); frames(2)
        role().send(0x4011, "raw", role().bag.first(kind).detail()); see(kind.name, "4500", "Buy"); wait(0.5)
        picture(kind.name); press("close"); gone("gundongqu"); wait(0.5)
