from bag_steps import *
from features.catalogue import ARMOUR, GLAIVE, GOWN, ORE, STAFF, SWORD
from features.forge import ADVICE, DAY, PARTS, RUNES, TRAINING, Forge, needed, refining, tell_of_rune
from features.functions import function_list
from features.growth.cube import Cube
from features.hud import announce
from features.tasks import offer, tell_changes
from journey import *
from model import BELT, CLOTHES, DIAMONDS, HELMET, MONEY, WEAPON
from wire import pack
from world_steps import hero

TRAIN, STRENGTHEN, INLAY, BY_ITSELF = range(4)
INLAY_TAB = "KXEquipSet"


def open_forge(tab):
    open_panel("KXEquipEnhance", tab); see("Forge"); wait(0.5)


def forge():
    return role().state(Forge)


def tick(item, nth=0):
    tap(widget(str(item.id), nth=nth))


def fingers():
    return step("forge_fingers")


def with_keen_sword(role):
    """Weaker than the glaive and of its quality, but with a wanted attribute."""
    plain_bag(role)
    sword = role.world.make(GLAIVE)
    sword.attributes = {"attack": 2, "crit": 30}
    role.bag.put(sword)


def keen_sword():
    return role().bag.first(GLAIVE)


@journey()
def runes_are_inlaid_and_taken_out():
    press("touxiang"); press("qianghua"); see("To improve"); wait(0.5); press("xiangqian"); see("Sockets"); wait(0.5)
    power, life, rune = role().power, role().max_hp, role().bag.first(RUNES[101, 2])
    press("btn1"); tick(rune); see("Oak Rune II", "Life+160"); picture("choice")
    press("xiangqian", inside=INLAY_TAB); see("The rune is set.", "Lv2", f"Power {role().power}")
    equal((rune.count, role().power - power, role().max_hp - life), (2, 160, 160))
    equal(step("forged_life"), role().max_hp); picture("inlaid"); wait(3)
    press("btn2"); tick(role().bag.first(RUNES[101, 1])); see_no("Oak Rune I"); picture("its kind is grey")
    tick(role().bag.first(RUNES[104, 1])); see("Stone Rune I"); press("close1")
    press("btn2"); press("xiangqian", inside=INLAY_TAB); see("Choose a rune first.")
    press("zbkuang3"); press("yijianxiexia"); see("There is no rune to take out.")
    press("yijianxiangqian"); equal(forge().runes[CLOTHES], [RUNES[102, 1], RUNES[101, 2], RUNES[104, 1], None])
    press("yijianxiangqian"); see("Nothing can be inlaid here."); wait(4); picture("filled")
    press("btn2_1"); see_no("Oak Rune II"); server().delay("reqOneKeyPartUnSet", 1)
    press("yijianxiexia", settles=False); press("yijianxiexia", settles=False); see_no("Flame Rune I", inside=INLAY_TAB)
    equal((len(requests("reqOneKeyPartUnSet")), role().power), (1, power + 160))
    press("djsuo4"); see("opens at level 70"); wait(4)
    tell_of_rune(role(), RUNES[105, 2].id); see("Hawk Rune II"); settle(); picture("a rune told of")


@journey()
def a_rune_is_told_by_its_own_attribute():
    open_forge(INLAY); press("btn1"); tick(role().bag.first(RUNES[104, 1])); server().lose("reqPartSet")
    press("xiangqian", inside=INLAY_TAB); wait(10); press("btn1"); tick(role().bag.first(RUNES[101, 2])); server().delay("reqPartSet", 1)
    press("xiangqian", inside=INLAY_TAB, settles=False); press("btn2", settles=False); wait(0.3)
    tick(role().bag.first(RUNES[104, 1])); see("Stone Rune I"); see(re.compile("The rune is set.\\s+Life.160"))


@journey()
def only_unlocked_tabs_show_and_a_led_player_goes_back_to_his_task():
    open_forge(TRAIN); first = widget("zbtisheng").box; press("backBtn"); see_no("Forge")
    functions = [(number, [(sub, sub != TRAINING, "") for sub, *_ in subs]) for number, subs in function_list(role())]
    announce(role(), 0x3525, 0, "u16[u16 u16[u16 u8 str]]", functions); settle()
    step("lead_to_forge"); open_forge(BY_ITSELF); see("Materials"); gone("zbtisheng")
    equal(widget("lianti").box, first); picture("two tabs")
    press("zbkuang1"); press("zidongtianjia"); press("qianghuabtn"); sent("reqPartStrengthenMat")  # and nothing warned
    place = hero().tile; press("backBtn"); see_no("Forge"); until(lambda: hero().tile != place)


@journey(prepare=plain_bag)
def the_server_previews_and_a_dialog_confirms():
    open_forge(STRENGTHEN); press("btn1"); tick(role().bag.first(ORE)); press("yes"); press("btn2")
    role().send(0x790F, "u8 u8 u32", 0, 7, 21); see("LV.7", "+21"); gone("wupinban")
    role().send(0x790F, "u8 u8 u32", 7, 7, 0); gone("qhlv2"); gone("shuxing2")
    step("forge_dialog_answer", answer="Cancel"); settle(); equal(requests("reqPartStrengthenMat"), [])
    step("forge_dialog_answer", answer="OK"); sent("reqPartStrengthenMat", HELMET)


@journey(prepare=plain_bag)
def a_part_stops_at_the_level_of_its_role():
    forge().levels[HELMET], forge().experience[HELMET] = role().level, needed(role().level) - 1
    open_forge(STRENGTHEN); press("btn1"); tick(role().bag.first(ORE)); press("yes"); gone("qhlv2")
    role().pay(MONEY, role().purse[MONEY] - 199); settle(); press("qianghuabtn"); equal(requests("reqPartStrengthenMat"), [])
    role().earn(MONEY, 1); settle(); press("qianghuabtn"); see("can't grow any further")
    equal((forge().levels[HELMET], role().purse[MONEY]), (role().level, 0))
    press("zidongtianjia"); gone("btn1_1")


@journey(prepare=plain_bag)
def a_tab_without_records_strengthens_the_weapon():
    server().lose("reqPartStrengthenDesc"); tolerate("7901"); open_panel("KXEquipEnhance", STRENGTHEN)
    role().send(0x7901, "u8=0 raw u32 u32", refining(role()), role().power, 100); see("Materials"); wait(0.5)
    press("btn1"); tick(role().bag.first(ORE)); press("yes"); press("qianghuabtn"); equal(forge().levels[WEAPON], 1)


@journey(prepare=plain_bag)
def a_part_is_strengthened_after_its_warnings():
    open_forge(STRENGTHEN); equal(read("qhlv3"), "Helmet"); press("zbkuang1"); press("qianghuabtn"); see("Add some materials")
    money, power, refining = role().purse[MONEY], role().power, widget("ltsx").middle
    press("zidongtianjia"); see("+700"); press("btn1_1"); press("btn2_1"); see("+400"); wait(4); picture("chosen")
    press("qianghuabtn"); see("Moon Staff is better"); picture("warning")
    tap(refining); see_no("The next tier needs"); press("jxqh")  # the question lies over the tab
    see("higher quality"); equal(requests("reqPartStrengthenMat"), []); press("jxqh", settles=False); frames(8); picture("flight")
    see(f"Power {role().power}", "40/160")
    equal((forge().levels[WEAPON], role().power - power, money - role().purse[MONEY]), (3, 90, 800))
    equal([role().bag.count(kind) for kind in (SWORD, STAFF, ORE)], [2, 0, 78])


@journey(prepare=plain_bag)
def what_is_fed_is_what_was_seen():
    open_forge(STRENGTHEN); press("zbkuang3")
    armour, ore = role().bag.first(ARMOUR), role().bag.first(ORE)
    press("btn1"); tick(armour); tick(ore); press("close1"); press("btn1"); equal(read("yeshu1"), "2")
    for nth in range(1, 5):
        tick(ore, nth)
    equal(read("yeshu1"), "5"); picture("ticked"); press("yes"); see("+600")
    armour.locked = True; role().bag.changed(armour); settle()
    press("qianghuabtn"); see("+400"); equal(requests("reqPartStrengthenMat"), [])
    press("qianghuabtn"); sent("reqPartStrengthenMat", CLOTHES, [ore.id] * 4)


@journey(prepare=plain_bag)
def a_refusal_gives_the_materials_back():
    open_forge(STRENGTHEN); press("zbkuang3"); press("btn1"); tick(role().bag.first(ARMOUR)); press("yes")
    server().refuse("reqPartStrengthenMat", "The fire is out.")
    press("qianghuabtn"); press("button2"); press("jxqh"); see("The fire is out.", "0/100"); see_no("LV.1")
    press("btn1"); tick(role().bag.first(ARMOUR)); press("yes"); press("qianghuabtn"); equal(forge().levels[CLOTHES], 1)


@journey(prepare=lambda role: (plain_bag(role), [role.take(item) for item in role.bag if item.part]))
def the_preview_agrees_with_the_server_and_a_tier_is_reached():
    open_forge(STRENGTHEN)
    for slot, part in enumerate(PARTS, 1):
        press(f"zbkuang{slot}")
        for _ in range(2):
            press("zidongtianjia"); promised = read("qhlv2"), read("shuxing2").strip(); press("qianghuabtn")
            equal(promised, (f"LV.{forge().levels[part]}", f"+{forge().levels[part] * PARTS[part].gain}"))
    wait(2); equal(fingers(), ["ltsx"]); press("ltsx"); equal(fingers(), [])
    see("All at level 5", "All at level 10", "Ring at level 10", "Not yet"); picture("refining")
    press("zbkuang1"); see_no("Not yet"); tap("ck_ll"); see("Refined Body")


@journey(prepare=plain_bag)
def the_next_materials_are_chosen_before_the_answer():
    open_forge(STRENGTHEN); press("zbkuang1"); server().delay("reqPartStrengthenMat", 2)
    for _ in range(2):
        press("btn1"); tick(role().bag.first(ORE)); press("yes"); press("qianghuabtn", settles=False); wait(0.5)
    press("btn1", settles=False); wait(0.5); tick(role().bag.first(ORE)); press("yes"); wait(3)
    widget("btn1_1"); equal(len(requests("reqPartStrengthenMat")), 2); picture("chosen")


@journey(prepare=plain_bag)
def a_refusal_leaves_what_was_chosen_for_another_part():
    open_forge(STRENGTHEN); press("zbkuang1"); press("btn1"); tick(role().bag.first(ORE)); press("yes")
    server().delay("reqPartStrengthenMat", 2); press("qianghuabtn", settles=False); money = role().purse[MONEY]; role().pay(MONEY, money)
    press("zbkuang3", settles=False); press("btn1", settles=False); wait(0.3); tick(role().bag.first(ORE)); press("yes"); widget("btn1_1")
    wait(3); equal(forge().levels[WEAPON], 0); widget("btn1_1"); picture("kept")


@journey(prepare=plain_bag)
def a_better_piece_is_worn_instead():
    open_forge(STRENGTHEN); press("zbkuang3"); press("zidongtianjia"); press("qianghuabtn"); press("mszb")
    see("Character"); see_no("Forge"); equal(role().worn.slots[CLOTHES].template, ARMOUR)


@journey(prepare=with_keen_sword)
def a_wanted_attribute_is_trained_instead():
    open_forge(STRENGTHEN); press("zbkuang1"); press("btn1"); tick(keen_sword()); press("yes"); press("qianghuabtn")
    see("could use: Critical"); press("qqpy"); see("Critical + 30", "An empty slot")
    equal(enabled("djtipe1"), False)  # it would make the base worse
    press("pybtn"); see("Choose one of its attributes."); press("swallowRandomAttr_1")
    press("pybtn"); see("Choose the line"); press("trainRandomAttr_3"); wait(4); picture("chosen")
    eaten, money = keen_sword().id, role().purse[MONEY]
    press("pybtn", settles=False); wait(0.6); picture("flight"); equal(enabled("zbicon_x"), False); wait(1.5)
    equal((role().worn.slots[WEAPON].attributes, money - role().purse[MONEY]), ({"attack": 10, "crit": 30}, 500))
    see("Critical + 30"); gone(str(eaten)); press("zbicon_x"); see("Your equipment"); press("what"); picture("help")
    spare = role().world.make(GLAIVE); spare.attributes = {"attack": 11}; press("backBtn")
    role().bag.put(spare, fresh=True); wait(2); equal(sees("Wear"), False)  # it isn't better than what was trained


@journey(prepare=with_keen_sword)
def a_refused_way_to_the_training_is_forgotten():
    open_forge(STRENGTHEN); press("zbkuang1"); press("btn1"); tick(keen_sword()); press("yes"); press("qianghuabtn")
    server().refuse("reqEquipTrainDesc", "Not now."); press("qqpy"); see("Not now."); press("cha"); settle()
    press("zbtisheng"); widget("pybtn"); settle(); see_no("Critical + 30"); picture("own way")


@journey(prepare=plain_bag)
def a_piece_of_the_bag_gets_a_better_base():
    better, worse = [item for item in role().bag if item.template is SWORD]
    open_bag(); tap(cell(worse.slot)); widget("gundongqu"); wait(0.5); press("btn7"); see("Attack + 24"); wait(0.5)
    press("pybtn"); see("Choose a piece to give up."); tick(better); press("djtipe1"); wait(4); picture("bases")
    server().lose("reqEquipTrain"); tolerate("2828"); press("pybtn", settles=False); wait(11); equal(enabled("zbicon_x"), True)
    press("pybtn"); wait(2); equal((worse.attributes, better.pack), ({"attack": 33}, None))
    press("zbicon_x"); tick(worse); see("Attack + 33")


@journey(prepare=plain_bag)
def a_trained_piece_is_known_though_the_forge_has_closed():
    better, worse = [item for item in role().bag if item.template is SWORD]
    open_bag(); tap(cell(worse.slot)); widget("gundongqu"); wait(0.5); press("btn7"); see("Attack + 24"); wait(0.5)
    tick(better); press("djtipe1"); server().delay("reqEquipTrain", 1); press("pybtn", settles=False)
    press("backBtn", settles=False); wait(2); equal(worse.attributes, {"attack": 33})
    open_forge(TRAIN); tick(worse); see("Attack + 33")


@journey(prepare=plain_bag)
def a_piece_with_nothing_to_give_is_masked():
    better, worse = [item for item in role().bag if item.template is SWORD]
    open_forge(TRAIN); press("pybtn"); see("Choose the piece to improve.")
    tick(better); tick(worse); gone("clicon_x"); wait(4); picture("masked")
    tick(role().bag.first(STAFF)); press("clicon_x"); gone("clicon_x"); equal(read("xiaohao_namber"), "")


@journey(prepare=with_keen_sword)
def the_guides_point_three_times():
    glaive, staff = role().worn.slots[WEAPON], role().bag.first(STAFF)
    for guided in (True, True, True, False):
        open_forge(BY_ITSELF); equal(fingers(), [str(glaive.id)] * guided)
        tick(glaive); equal(fingers(), [str(staff.id)] * guided)
        tick(keen_sword()); equal(fingers(), []); press("backBtn"); see_no("Forge")
    role().give(ORE); settle(); open_forge(BY_ITSELF); equal(fingers(), ["lianti"])
    for button, then in ("lianti", ["buweidi1"]), ("zbkuang5", ["zidongtianjia"]), ("zidongtianjia", ["qianghuabtn"]), ("qianghuabtn", []):
        press(button); equal(fingers(), then)


@journey()
def the_last_tab_tapped_stays_and_nothing_below_is_tapped_before():
    server().delay("reqPartSetInitData", 2); place = hero().tile; open_panel("KXEquipEnhance", INLAY); wait(0.5)
    tap((700, 450), settles=False); wait(0.5); equal(hero().tile, place); see("Sockets"); wait(0.5)
    for name, tab in ("reqEquipTrainDesc", "zbtisheng"), ("reqPartSetInitData", "xiangqian"), ("reqEquipTrainDesc", "zbtisheng"):
        server().delay(name, 1); press(tab, settles=False)
    wait(2); widget("pybtn"); see_no("Sockets")


@journey()
def the_hub_bears_a_silent_and_a_refusing_server():
    server().lose("reqPartSetInitData"); tolerate("7905"); open_panel("KXEquipEnhance", INLAY); wait(11); see("Forge")
    press("lianti"); see("Materials")
    server().refuse("reqPartSetInitData", "Not now."); press("xiangqian"); see("Not now.", "Materials")
    press("xiangqian"); see("Sockets"); see_no("Materials")


@journey(prepare=lambda role: role.state(Forge).levels.update({HELMET: 60, BELT: 30}))
def a_task_leads_to_the_ways_to_strength():
    tell_changes(role(), *offer(role(), ADVICE)); settle()
    press_text("Room to grow"); see("Become stronger", "25%"); settle(); picture("ways")
    scroll_to("Inlay a fourth rune", "huadong"); see("From level", "70"); drag("huadong", by=(0, 300)); wait(1)
    press("but1", row="Inlay runes"); see("Sockets"); see_no("Become stronger"); wait(0.5); press("backBtn")
    role().state(Cube).level = role().level // 2
    for way, panel in ("Feed the magic cube", "KXMagicCube"), ("Raise the war spirit", "FightSpriteUI"), ("Practise your skills", "SkillUI"):
        gone("backBtn"); press_text("Room to grow"); see("Become stronger"); settle(); scroll_to(way, "huadong"); see("50%")
        wait(1); press("but1", row=way); widget(panel); see_no("Become stronger"); wait(0.5); press("backBtn")


@journey(prepare=lambda role: setattr(role.fashion.first(GOWN), "lease", (0, 7 * DAY)))
def fashion_is_renewed_at_the_price_shown():
    gown, diamonds = role().fashion.first(GOWN), role().purse[DIAMONDS]
    open_bag(); press("shizhuangqiehuan"); tap(cell(gown.slot)); widget("gundongqu"); wait(0.5); press("btn3")
    see("For 30d(300 diamonds)"); press("checkbox2"); picture("periods"); press("yes"); gone("gundongqu")
    equal((gown.lease[0], diamonds - role().purse[DIAMONDS]), (30 * DAY, 300))


@journey(prepare=lambda role: setattr(role.fashion.first(GOWN), "lease", (0, 7 * DAY)))
def a_renewal_without_periods_asks_for_nothing():
    server().answers[0x5F0C] = lambda link, _: link.send(0x5F0D, pack("u8=0"))
    open_bag(); press("shizhuangqiehuan"); tap(cell(role().fashion.first(GOWN).slot)); widget("gundongqu"); wait(0.5)
    press("btn3"); press("yes"); wait(0.5); equal(requests("fashionRenew"), [])
