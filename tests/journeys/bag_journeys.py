import re

from bag_steps import *
from features import packs
from features.bag import CELL_SECONDS
from features.catalogue import CASKET, GOWN, HERB, LETTER, ORE, PEACH, RED_POTION, SIGNET, STAFF, SWORD, TUSK
from features.places import FIELD, TOWN
from journey import *
from model import DIAMONDS, MONEY
from packages import take_layouts
from pictures_steps import film, hold_pictures, with_own_picture
from world_steps import *


@journey(prepare=plain_bag)
def tabs_filter_the_bag_and_follow_its_changes():
    press("touxiang"); press_text("Bag"); see("Character", "Lv.60"); picture("bag")
    packs.worn(role()); settle(); see("Lv.60 Veteran")
    press("daoju")
    equal(step("bag_cells"), ["Red Potion", "Blue Potion", "Peach", "Bronze Casket"])
    role().take(PEACH, 12); role().give(SIGNET); role().give(PEACH, 2); settle()
    equal(step("bag_cells"), ["Red Potion", "Blue Potion", "", "Bronze Casket", "Peach"]); picture("props")
    drag(cell(12), by=(-120, 0))
    equal(step("bag_cells"), ["Moon Herb", "Boar Tusk", "Sealed Letter"])
    tap(cell(1)); see("Its owner didn't give it gladly.")


@journey(prepare=plain_bag)
def a_locked_sword_stays_out_of_the_sale():
    open_bag()
    server().delay("reqEquipLock", 1)
    press("equip_lock"); tap_item(SWORD); picture("locking"); press("equip_lock", settles=False)
    press("daoju"); press("beibao"); wait(1)  # the answer finds another tab
    equal(role().bag.first(SWORD).locked, True)
    money = role().purse[MONEY]
    press("piliangchushou")
    for kind in (SWORD, LETTER, ORE, HERB, TUSK, PEACH, PEACH):
        tap_item(kind)
    picture("ticked")
    tidy = widget("zhengli").middle
    press("piliangchushou"); see("2610"); picture("question")
    tap(tidy); equal(requests("trimPacksack"), [])  # the question takes every touch
    press_text("OK"); see(str(money + 2610))
    equal([role().bag.count(kind) for kind in (SWORD, LETTER, PEACH, ORE, HERB, TUSK)], [2, 1, 12, 0, 0, 0])


@journey(prepare=plain_bag)
def a_lock_counts_though_the_bag_has_closed():
    sword = role().bag.first(SWORD)
    role().link.meddle = lambda packet: [packet] if packet[0] != 0x2504 else []  # a server that only answers
    open_bag()
    server().delay("reqEquipLock", 1)
    press("equip_lock"); tap_item(SWORD); press("equip_lock", settles=False)
    step("close_panels"); wait(2)
    open_bag()
    press("piliangchushou"); tap_item(SWORD); tap_item(PEACH); press("piliangchushou"); press_text("OK")
    equal(str(sword.id) in str(requests("reqBatchSale")[-1]), False)


@journey(prepare=plain_bag)
def a_lock_on_its_way_keeps_the_sword_from_the_sale():
    open_bag(); server().delay("reqEquipLock", 2)
    press("equip_lock"); tap_item(SWORD); press("equip_lock", settles=False)
    press("piliangchushou", settles=False)
    for kind in (SWORD, PEACH):
        tap(cell(role().bag.first(kind).slot), settles=False)
    press("piliangchushou", settles=False); wait(0.3); press_text("OK")
    equal((role().bag.count(SWORD), role().bag.count(PEACH)), (2, 0))


@journey(prepare=plain_bag)
def a_mark_counts_however_the_player_leaves():
    sword = role().bag.first(SWORD)
    for leave in (lambda: press("backBtn"), lambda: press("daoju"), lambda: press("zhengli")):
        open_bag(); press("equip_lock"); locked = sword.locked; tap(cell(sword.slot)); leave(); wait(1)
        equal(sword.locked, not locked)
        if sees("Character"): press("backBtn")


@journey(prepare=plain_bag)
def a_refused_lock_leaves_no_mark():
    open_bag()
    server().refuse("reqEquipLock", "Not now.")
    press("equip_lock"); tap_item(SWORD); press("equip_lock"); see("Not now.")
    press("piliangchushou"); tap_item(SWORD); press("piliangchushou"); see("200")


@journey(prepare=plain_bag)
def tidying_sorts_and_then_waits():
    open_bag()
    press("zhengli"); see("00:10")
    equal(step("bag_cells"), [item.name for item in role().bag])
    press("zhengli"); see("You can tidy again")
    equal(len(requests("trimPacksack")), 1); picture("tidied")
    role().take(TUSK, 8); settle()
    equal("Boar Tusk" in step("bag_cells"), False)


@journey(prepare=plain_bag)
def each_offer_of_cells_opens_what_it_says():
    open_bag()
    cell = role().bag.size + 1
    with server().lock:
        role().send(0x34C9, "str u32", "One more cell for nothing?", cell)
        role().send(0x34C9, "str u32", "Twenty more cells for 200 diamonds?", cell + 19)
    see("One more cell for nothing?"); settle(); press_text("OK"); sent("addPack", cell); see("Your bag has grown.")
    see("Twenty more cells for 200 diamonds?"); settle(); press_text("Cancel")
    wait(11)  # nobody waits for the server any more
    equal(len(requests("addPack")), 1)


@journey(prepare=plain_bag)
def a_late_tidy_counts_though_the_bag_is_closed():
    open_bag()
    server().delay("trimPacksack", 12); expect("the wait for the answer 2503")
    press("zhengli", settles=False); wait(11); press("backBtn"); wait(3)
    open_bag(); equal(step("bag_cells"), [item.name for item in role().bag])


@journey(prepare=plain_bag)
def cells_open_for_diamonds_and_with_time():
    open_bag()
    diamonds = role().purse[DIAMONDS]
    press_text("4"); wait(1); picture("locked")
    tap(widget("gezi1", inside="yemian3")); see("Open 2 more cells for 20 diamonds?"); press_text("OK")
    see("Your bag has grown."); wait(1)  # the next cell is told its time
    skip(CELL_SECONDS + 1); wait(2); picture("ready")
    tap(widget("gezi2", inside="yemian3"))
    equal((role().bag.size, role().purse[DIAMONDS]), (63, diamonds - 20))


@journey(prepare=plain_bag)
def a_chest_lists_what_it_held():
    open_bag()
    step("batch_use", item="Bronze Casket"); settle()
    press("zuo"); picture("how many"); press("bt1")
    see("The chest held Red Potion x6", "Coins 400"); picture("chest")
    equal(role().bag.count(CASKET), 1)


@journey(prepare=plain_bag)
def chests_stay_shut_when_the_bag_has_no_room_for_all():
    """There is one cell, and they hold two kinds of things."""
    for kind in (RED_POTION, ORE):
        role().take(kind, role().bag.count(kind))
    while len(role().bag.free_slots()) > 1:
        role().give(SIGNET)
    caskets, money = role().bag.count(CASKET), role().purse[MONEY]
    open_bag(); step("batch_use", item="Bronze Casket"); settle(); press("zuo"); press("bt1"); see("Your bag is full.")
    equal((role().bag.count(CASKET), role().bag.count(RED_POTION), role().purse[MONEY]), (caskets, 0, money))


@journey(prepare=plain_bag)
def three_of_a_stack_are_sold():
    step("batch_sale", item="Boar Tusk"); settle()
    drag("gd2", by=(-400, 0)); equal(read("jszjsr"), "0")
    press("you"); press("you"); press("you"); press("bt1")
    equal(role().bag.count(TUSK), 5)
    step("batch_sale", item="Boar Tusk"); settle()
    role().take(TUSK, 1); settle(); press("bt1"); equal(role().bag.count(TUSK), 0)  # all that are left
    step("batch_sale", item="Peach"); settle(); role().take(PEACH, 12); settle(); press("bt1"); see("You don't have that.")


@journey(prepare=plain_bag)
def attributes_lie_beside_the_bag():
    command("!guildlead"); open_bag()
    press("btn_beibao"); press("btn_shuxing"); wait(1)
    see("150.00%"); equal(read("legionshow"), "Lotus Guard"); picture("attributes")
    press("zhandoushuxing"); see("heavy hit"); picture("explained"); press("close")
    press("btn_beibao"); wait(1); see("Tidy")
    press("backBtn"); see_no("Character")


@journey()
def new_gown_takes_the_place_of_the_old():
    hold_pictures()
    role().wear(role().fashion.first(GOWN))
    film("gown", 10)


@journey()
def new_kind_of_weapon_brings_its_own_pictures_at_once():
    hold_pictures()
    role().wear(role().bag.first(STAFF))
    see("700/760"); equal(step("empty_pictures"), [])


@journey()
def pressed_button_shows_its_own_picture():
    take_layouts(with_own_picture("zhengli", "picture/beibao/zhuangbei_dikuang.png")); restart()
    open_bag(); hold_pictures()
    with holding("zhengli"):
        film("pressed")


@journey(prepare=plain_bag)
def fashion_is_worn_and_hidden():
    open_bag()
    press("shizhuangqiehuan"); see("Back to bag")
    role().wear(role().fashion.first(GOWN)); settle(); picture("fashion")
    server().refuse("hideFashion", "Not here.")
    press("checkbox0"); see("Not here.")
    press("checkbox0"); equal(role().data["show_fashion"], 0); picture("hidden")
    press("zhengli"); see("00:07")
    press_text("Back to bag"); press("checkbox0"); equal(role().data["show_fashion"], 1)


@journey(prepare=plain_bag)
def better_equipment_offers_itself():
    power = role().power
    open_bag(); command("!gear sword"); command("!gear ring"); wait(1); see_no("Wear")
    press("zhengli"); press("backBtn"); see("Wear", "River Sword")
    server().world.population[0].set_level(65); see(re.compile("has reached level 65")); wait(1); picture("offer")
    role().send(0x2803); settle(); see("River Sword")  # somebody else's reply
    press_text("Wear"); see("Amber Ring")
    equal((role().worn.slots[1].template, role().power > power), (SWORD, True))
    role().move_to(FIELD); arrive(); see("Amber Ring")
    wait(16); see_no("Wear")


@journey(prepare=plain_bag)
def an_offer_lets_the_spoils_go_first():
    step("spoils_have_grown"); command("!gear sword")
    wait(3); equal(sees("Wear"), False)
    see("Wear", "River Sword"); open_bag(); press("zhengli"); role().take(SWORD, role().bag.count(SWORD))
    press("backBtn"); see_no("Wear", within=1)


@journey(prepare=plain_bag)
def a_source_leads_to_its_field():
    step("sources", item="Moon Herb", name=FIELD.name, map=FIELD.id, tile=FIELD.start); settle()
    press_text("Dragon's Lair"); see("Your level is too low")
    press("yewai"); picture("sources"); press_text(FIELD.name)
    until(lambda: role().map.area is FIELD, 60)


@journey(prepare=plain_bag)
def a_sought_dungeon_is_forgotten_by_who_goes_elsewhere():
    x, y = hero().tile
    for go_elsewhere in (lambda: run_to(TOWN, (x + 2, y)), lambda: drag("yaogan", by=(60, 0), hold=0.3)):
        step("sources", item="Moon Herb", name=FIELD.name, map=FIELD.id, tile=FIELD.start); settle()
        press_text("Boar Den"); sent("getRoots", FIELD.id)
        go_elsewhere(); stand(); wait(2); see_no("Dungeons")


def list_titles():
    """This page reads another form of the list than the achievements, whose form the server sends."""
    server().lose("titleList"); press("titleshow", settles=False)
    role().send(0x6401, "u32=0 str= u32[u32 str u8]", [(1, "Wanderer", 0), (2, "Boar Tamer", 1)]); settle()


@journey(prepare=plain_bag)
def a_refused_title_is_put_back():
    open_panel("RoleAttribute"); list_titles(); picture("titles")
    server().lose("changeTitle"); press_text("Boar Tamer", settles=False); role().send(0x6403); settle()
    server().refuse("changeTitle", "Not yours.")
    list_titles(); press_text("Wanderer"); see("Not yours.")
    equal(read("titleshow"), "Boar Tamer")
    press("b1"); see("In detail", "150.00%"); picture("details")


@journey(prepare=plain_bag)
def each_title_can_be_tried_while_another_is_awaited():
    open_panel("RoleAttribute"); list_titles()
    server().delay("changeTitle", 2); press_text("Boar Tamer", settles=False)
    server().lose("titleList"); press("titleshow", settles=False); role().send(0x6401, "u32=0 str= u32[u32 str u8]", [(1, "Wanderer", 0)])
    server().lose("changeTitle"); press_text("Wanderer", settles=False)
    sent("changeTitle", 1); role().send(0x6403, "str", "Not yours.", result=1); see("Not yours."); equal(read("titleshow"), "Wanderer")


@journey(prepare=plain_bag)
def quick_slots_are_moved_and_cleared():
    open_panel("FastShow", 0); picture("quick slots")
    drag("button12", to="button13"); sent("updateFast", 1, 2)
    drag("button11", by=(0, -200)); sent("delFast", 0)
    press("queding"); see_no("Quick slots")


@journey(prepare=plain_bag)
def the_auction_guide_asks_for_the_way():
    step("auction_notice"); open_panel("EquipChangeUi"); picture("auction guide")
    press("but1"); see_no("Better gear awaits")
