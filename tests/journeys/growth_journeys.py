from bag_steps import *
from features.catalogue import CASKET, GLAIVE, GOWN, HERB, LOLLIPOP, ORE, PEACH, SIGNET, SWORD
from features.dungeon_gates import RUNS_A_DAY, Visits
from features.fight import hurt
from features.growth import crafting, cube, fashion, spirit
from features.growth.fashion import PEONY_GOWN, RIBBON, SCARF
from features.growth.supplies import FEATHER, SHARD, SPIRIT_BOOK, SPIRIT_FIRE
from features.item_detail import EMBER, RECIPE, STORM_SWORD
from journey import *
from model import DIAMONDS, MONEY, Monster
from scripts_steps import script

COMPOSE, CONFIRM, COMPOSE_FASHION = 32, 34, 39  # actions of the item detail
SPECIAL_PART = 20


def open_function(button):
    command("!growth"); press("touxiang"); press(button); wait(1)


def open_wings():
    open_panel("KXDailyMission"); wait(0.5); scroll_to("Feed your wings", "rw"); drag("rw", by=(0, -100)); wait(1)
    press_text("Go there", row="Feed your wings"); see("Sparrow wings"); settle()


def without_the_staff(role):
    role.weapons.discard(3)


@journey(prepare=without_the_staff)
def the_war_spirit_is_fed_boosted_and_taught():
    open_function("zhanling"); see("Spark 0", "Dragon Lance", "Needs Ember 10"); picture("spirit")
    press("jinbi"); see("50/100"); picture("fed"); press("jinbi"); see("100/100", "Chance: 60%"); wait(2)
    press("jia"); press("2"); equal(read("cgl2"), "+40%"); press("jia"); picture("boost")
    press("yuanbao"); sent("upGradeFightSprite", 1, 2); see("Spark 1"); picture("star")
    equal(role().bag.count(LOLLIPOP), 0)
    press("skill2"); see("Gale Step LV0", "10/1"); press("bd_lv"); see("Gale Step LV1", "9/2"); wait(2); picture("skill")
    step("spirit_skill_popup"); wait(0.5); see("2/9"); picture("pop-up"); press("upgrade"); press("close"); gone("upgrade")
    equal(role().bag.count(SPIRIT_BOOK), 7)
    press("dao"); see("Moon Cleaver", "Spark 0")
    press("zhang_suoding"); see("Learn this weapon first.")
    press("backBtn"); gone("skill0")


@journey()
def a_break_through_fails_or_brings_the_next_stage():
    form = role().state(spirit.Spirit).forms[1]
    form.progress, form.exp = 10, spirit.FULL
    open_function("zhanling"); see("Spark 10"); press("skill5"); see("Needs Ember 10"); wait(3)
    for result, words in (spirit.FAILED, "It failed."), (spirit.FAILED_WITH_LOSS, "Strength is lost."):
        role().send(0x7C03, "u8 u32=0 u8=1 raw", result, form.block(role())); see(words); picture("failed"); wait(3)
    role().give(LOLLIPOP, 15); press("jia"); press("3"); press("yuanbao"); see("Ember 1", "Dragon Lance LV2")
    wait(0.2); picture("new stage")
    press("jinbiicons"); see("War spirits eat it."); wait(0.5); press("close")
    role().take(SPIRIT_FIRE, role().bag.count(SPIRIT_FIRE) - spirit.MEAL); press("jinbi"); see("0/5")
    for form in "dao", "qiang":  # they eat the same
        press(form); press("jinbi"); see("You need more Spirit Fire."); wait(3)
    role().give(SPIRIT_FIRE, spirit.MEAL); settle(); press("jinbi"); see("100/100")


@journey()
def a_boost_that_is_not_owned_is_not_sent():
    role().state(spirit.Spirit).forms[1].exp = spirit.FULL
    open_function("zhanling"); press("jia"); press("1"); press("jia"); press("3"); settle(); press_text("Cancel")
    press("yuanbao"); sent("upGradeFightSprite", 1, 0)


@journey()
def a_refused_first_reply_leaves_no_black_screen():
    for panel, asked in ("FightSpriteUI", "getFightSpriteDataUI"), ("KXMagicCube", "getMagicCubeInfo"):
        server().refuse(asked, f"No {panel}.")
        open_panel(panel); see(f"No {panel}."); gone(panel); widget("touxiang")


@journey(prepare=plain_bag)
def things_are_crafted_once_and_by_the_bar():
    open_function("hecheng"); see("Ash Glaive (8)", "80/10"); picture("crafting")
    press_text("Moon Staff"); see("Needs Smithing level 2"); picture("locked")
    press_text("Armour"); wait(0.4); press_text("Jade Armour (2)"); picture("four materials")
    press("zz"); see("Jade Armour (1)", "50/30"); picture("made")
    press_text("Jewels"); wait(0.4); press("zz1"); see("You lack some of the materials."); press_text("OK")
    press_text("Weapons"); wait(0.4)
    press("qzz", settles=False); widget("t3"); role().give(ORE, 10); frames(3)
    press_text("River Sword (2)"); see("Ash Glaive (6)"); wait(3); equal(len(requests("getRroductionCombine")), 1)
    asked = len(requests("getProductionSkill"))
    press_text("Ash Glaive (6)"); press("qzz"); wait(0.5); picture("bar"); see("0/10", "Lv3")
    equal((role().bag.count(GLAIVE), role().bag.count(ORE)), (6, 0)); equal(len(requests("getProductionSkill")), asked + 1)
    press_text("Moon Staff"); see_no("Needs Smithing level 2")


def tell_recipes(*recipes):
    role().send(0x7A0C, crafting.SKILLS, [(1, "Smithing", 1, 0, 1, [(11, "Weapons", 1, [one.record(role()) for one in recipes])])])
    settle()


@journey()
def crafting_opens_on_a_category():
    open_panel("ProductionUI", 22); see("Spirit Book (6)"); wait(0.5); role().give(HERB, 5); see("Spirit Book (7)")
    press("zz"); see("34/1"); press("a11", nth=0); see("Ash Glaive (7)")
    step("tap_renamed", list="kuang1", row=1, widget="b1", called="3jianniu"); see("Scout's Cap")
    step("tap_renamed", list="gggg", row=1, widget="xuanz1", called="3jianniu1"); equal(read("xiaohao"), "900")
    role().pay(MONEY, role().purse[MONEY] - 899); settle(); press("qzz"); wait(3)
    equal(len(requests("getRroductionCombine")), 1)
    rich = crafting.Recipe(GLAIVE, {ORE: 1, SWORD: 1, SPIRIT_FIRE: 1, FEATHER: 1, SHARD: 1})  # there is room for four
    tell_recipes(rich); equal([shown(f"c{number}") for number in (1, 2, 3, 4)], 4 * [False])
    tell_recipes(crafting.Recipe(SWORD, {ORE: 1}, 77), rich); equal(read("xiaohao"), "100")  # the choice goes along


@journey()
def the_bar_stops_when_its_recipe_has_gone_from_a_list_that_was_asked_for_before():
    open_panel("ProductionUI", 22); see("Spirit Book (6)")
    for left in [crafting.Recipe(SWORD, {ORE: 1})], []:
        server().lose("getProductionSkill"); role().give(HERB, 5); settle()
        press("qzz", settles=False); widget("t3"); tell_recipes(*left); wait(3)
        equal(requests("getRroductionCombine"), [])


@journey()
def the_cube_devours_while_it_is_held():
    open_function("mofang"); see("Clay cube, light 0"); press("huidi"); see("The shop opens when the cube is lucky.")
    hold("tunshi", 3.4); wait(1)
    meals = len(requests("magicSwallow"))
    equal(2 <= meals <= 4, True); equal(role().bag.count(SHARD), 60 - meals * cube.MEAL); picture("devouring")
    with holding("tunshi"):
        wait(1.7); script("world:showColorMask(true)")  # a guide begins and takes the touch away
    script("world:showColorMask(false)"); meals = len(requests("magicSwallow")); wait(2); equal(len(requests("magicSwallow")), meals)
    press("yjtunshi"); wait(1); picture("all devoured"); wait(3); see("Critical:"); picture("cube")
    press("tunshi"); see("You have too few cube shards."); equal(len(requests("magicSwallow")), meals)


@journey()
def the_cubes_shop_sells_each_good_once():
    open_function("mofang"); press("gjts"); see(re.compile(r"01:01:\d\d")); press("mfsh"); see("Refreshes left: 3")
    goods = role().state(cube.Cube).goods
    goods[2] = SHARD, 10, 15, DIAMONDS
    press("gm", nth=1); press_text("OK"); see("You have bought Cube Shard."); picture("sold out")
    equal(sorted(goods), [1, 3, 4, 5, 6])
    press("anniu"); see("Refreshes left: 2"); picture("refreshed")
    step("cube_card", slot=4); see("Sweet and ripe."); picture("card"); press("gm"); sent("magicShopBuy", 4); gone("ms")
    press("shgb"); gone("anniu"); equal(read("jxshuzhi"), str(role().bag.count(SHARD)))


@journey()
def the_cubes_shop_asks_about_what_lies_there_now():
    open_function("mofang"); press("gjts"); press("mfsh"); see("Refreshes left: 3"); state = role().state(cube.Cube)
    state.goods[1] = PEACH, 5, 300, MONEY; press("anniu"); state.goods[1] = PEACH, 5, 300, MONEY
    press("gm", nth=0); see("OK"); skip(cube.SHOP_SECONDS); see_no("OK", within=1); asked = len(requests("getMagicCubeShop"))
    state.goods[1] = SIGNET, 1, 900, DIAMONDS; state.shop_closes = role().world.now + 60
    press("gm", nth=0); see(re.compile("Buy Amber Ring")); picture("new goods"); press_text("Cancel")
    press("gm", nth=0); press_text("OK"); equal((role().bag.count(SIGNET), len(requests("getMagicCubeShop"))), (2, asked + 1))
    press("shgb"); gone("anniu")


@journey()
def realms_wake_expire_and_are_entered():
    role().state(cube.Cube).souls = 3 * cube.WAKING_SOULS
    visits = role().state(Visits)  # those of today to the realms that he has woken before
    visits.day, visits.today = role().world.day, {realm.name: RUNS_A_DAY for realm in cube.REALMS}
    open_function("mofang"); press("mfmj"); press("anniu1"); wait(0.4); see_no("Whispering Wood"); picture("sparks")
    see("Whispering Wood"); skip(100); press("anniu1"); see("Cinder Pit"); picture("realms")
    skip(cube.REALM_SECONDS - 100); see_no("Whispering Wood"); press("close"); equal(read("text7"), "1")
    press("mfmj"); realms = role().state(cube.Cube).realms
    role().state(cube.Cube).realms = []; press("dianji"); press_text("OK"); see("That realm sleeps.")
    role().state(cube.Cube).realms = realms; press("dianji"); see("Enter this secret realm?"); press_text("OK"); arrive()
    equal(role().map.area.name, "Cinder Pit"); see(cube.KEEPER.name); picture("keeper")
    caskets, keeper = role().bag.count(CASKET), role().map.all(Monster)[0]
    hurt(keeper, keeper.hp, role()); settle(); equal(role().bag.count(CASKET), caskets + 1); wait(10); equal(role().map.all(Monster), [])


@journey()
def wings_gain_stars_and_advance():
    command("!growth"); open_wings()
    press("shengji1"); see("50/100"); picture("wings"); press("shengji1"); see("0/100"); picture("star")
    press("exchangeBtn"); press("duihuan"); see("Exchanges left today: 2"); picture("exchange"); press("exchangeClose")
    equal(read("xhsl"), "33")
    press("shengji10"); server().delay("reqWingUpLevel", 1)
    press("shengji10", settles=False); press("shengji10", settles=False); gone("shengji1"); see("Sparrow wings")
    server().lose("reqWingUpLevel"); tolerate("wait"); press("jinjie"); press("jinjie"); see("The server doesn't answer. Please try again.", within=11)
    server().delay("reqWingUpLevel", 1); press("jinjie", settles=False); press("jinjie", settles=False)
    see("Falcon wings"); equal(role().bag.count(FEATHER), 15)
    press("level4"); see("Eagle wings come first", "Critical"); gone("shengji1"); picture("locked")
    press("level1"); see("Sparrow wings"); see_no("Critical")


@journey()
def wings_know_what_was_bought_meanwhile():
    open_wings(); gone("KXDailyMission"); equal(read("xhsl"), "0"); gone("sjdi1")
    tap("xiaohaoicon"); widget("ItemDetail"); role().give(FEATHER, 10); settle(); press("close"); gone("ItemDetail")
    equal(read("xhsl"), "10"); widget("shengji10")
    press("exchangeBtn"); role().give(HERB, 3); settle(); equal(read("exchangeMatNums"), str(role().bag.count(HERB))); press("exchangeClose")
    open_panel("KXDailyMission"); role().give(FEATHER, 1); settle(); press("close", inside="KXDailyMission"); equal(read("xhsl"), "11")
    server().delay("getWingAdvanceData", 1); role().give(FEATHER, 1); settle(); press("backBtn"); wait(2); gone("KXWingAdvance")


@journey()
def a_gown_feeds_on_spares_and_becomes_another():
    command("!spares"); open_bag(); press("shizhuangqiehuan"); tap(cell(role().fashion.first(GOWN).slot))
    widget("gundongqu"); wait(0.5); step("detail_action", action=COMPOSE_FASHION); see("Next stage"); picture("composition")
    press("zb5"); see("Peony Gown"); wait(0.5); picture("next stage")
    equal(texts("FashionComp").count("Wear"), 0); press("close"); see_no("Peony Gown")
    press("5", inside="dkuang"); see("Choose materials")
    for row in range(1, 6):
        press("an", nth=row)
    picture("marked"); press("b1"); see("(+5)"); picture("preview")
    press("jl"); see("0/100", "Charm+15")
    press("5", inside="dkuang")
    for row in range(5):
        press("an", nth=row)
    drag("hd", by=(0, -300)); wait(1)
    for row in range(-4, 0):
        press("an", nth=row)
    press("b1"); press("jl"); see("A precious piece is among them. Go on?"); press_text("OK")
    see("A new piece"); picture("result"); press("b1"); see("Peony Gown")
    equal(role().fashion.count(PEONY_GOWN), 1)


@journey()
def marking_ends_at_twelve_pieces_or_the_highest_level():
    command("!spares"); role().give(SCARF, 2); gown = role().fashion.first(GOWN)

    def refusals(part, too_many, enough):
        open_panel("FashionComp", gown.id, 1, part); press("5", inside="dkuang"); see("Choose materials")
        rows = [item.template for item in fashion.spares(role(), gown)]
        for kind, count, refusal in (RIBBON, 12, too_many), (SCARF, 3, enough):
            chosen = [index for index, each in enumerate(rows) if each is kind][:count]
            for index in chosen:
                step("mark_fashion", row=index, mark=True)
            marked = read("txxs6")
            step("mark_fashion", row=len(rows) - 1 if kind is RIBBON else 1, mark=True); see(refusal)
            equal(read("txxs6"), marked); picture("refused"); wait(3)
            for index in chosen:
                step("mark_fashion", row=index, mark=False)
        press("b1"); gone("hd")

    refusals(gown.part, "It takes twelve pieces at most.", "That is enough for its top level.")
    press("close"); gone("dkuang")
    refusals(SPECIAL_PART, "It takes twelve of its kind at most.", "That is enough of its kind.")
    see("It feeds only on others of its kind."); press("zb"); widget("gundongqu"); see("Blossom Gown")


def open_the_choice_of_swords():
    role().take(ORE, 70); role().give(SWORD); role().bag.put(role().world.make(RECIPE), 19)
    role().bag.first(RECIPE).flags |= 0x8
    open_bag(); tap_item(RECIPE); widget("gundongqu"); wait(0.5)
    step("detail_action", action=COMPOSE); see("Which piece goes in?")


def confirm_sword(nth):
    press("xia1", nth=nth); widget("gundongqu", inside="ComposeEquip"); wait(0.5)
    step("inner_detail_action", action=CONFIRM); wait(0.6)


@journey(prepare=plain_bag)
def one_of_several_swords_is_chosen_for_a_recipe():
    gemmed = role().bag.first(SWORD)
    gemmed.sockets = [(1, EMBER.id, EMBER.name, "Attack", 8, 1)]
    open_the_choice_of_swords(); picture("choice")
    confirm_sword(0); picture("gem fee"); press_text("OK"); see("The runes are out.")
    confirm_sword(0); press_text("OK"); sent("composeEquip"); see_no("Which piece goes in?")
    equal((role().bag.count(STORM_SWORD), gemmed.pack), (1, None))


@journey(prepare=plain_bag)
def a_sword_without_gems_goes_in_at_once():
    open_the_choice_of_swords()
    second = [item for item in role().bag if item.template is SWORD][1]
    confirm_sword(1); sent("composeEquip"); equal((role().bag.count(STORM_SWORD), second.pack), (1, None))
