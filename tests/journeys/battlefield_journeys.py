"""The big world, the arena, the contest and the escort."""
import re
from contextlib import nullcontext

from dungeon_steps import *

from features import big_world, contest, escort, team
from features.arena import BLUE, Match
from features.catalogue import CASKET, PEACH, RED_POTION
from features.death import COUNTDOWN
from features.dungeon_gates import ARENA_GATE, BIG_WORLD, BIG_WORLD_GATE, go_in, leave
from features.places import BOAR, FIELD, TOWN
from hud_steps import press_hud
from model import DIAMONDS, MONEY
from wire import pack


def enter_big_world():
    with server().lock:
        go_in(role(), BIG_WORLD)
    arrive(); press("guanbianniu")


@journey()
def big_world_is_entered_by_its_list():
    open_panel("KXBigWorld"); see("Levels 20 to 99"); picture("entrance"); press("qianwang0", settles=False)
    widget("bangzhu", within=20); press("bangzhu"); picture("page_with_help"); press("help"); gone("help"); picture("page")
    press("kuaisupipei", settles=False); arrive()
    see("The big world", re.compile("Every kill")); picture("help")
    drag("gundongdi", by=(-500, 0)); see(re.compile("Spend your merit")); picture("help_2")
    press("qiehuan1"); see(re.compile("Every kill"))


@journey()
def battle_is_fought_and_settled():
    enter_big_world(); see(re.compile("Next elite in 3. s"), "Players: 1"); see_no("You have no team."); picture("hatred")
    fell(*living(BOAR)); unit("Wolf Rider"); widget("a1"); wait(1); picture("elite")
    fell(*living(big_world.ELITE)); widget("a3"); see("Merit 360")

    peaches = role().bag.count(PEACH)
    press_hud("openBWScore"); press("lingqubtn"); see("Claimed"); picture("goals"); press("guanbianniu")
    equal(role().bag.count(PEACH), peaches + 5)
    press_hud("openBWBuff"); see("15%", "3%"); picture("bonuses"); press("guanbi")

    press_hud("openBWFeat"); equal(read("paiming"), "11")
    server().refuse("reqGetBigWorldRank"); press("dangzonggongxun"); equal(read("paiming"), "11")
    press("dangzonggongxun"); equal(read("paiming"), "3"); picture("ranking")
    drag((300, 200), by=(0, 300)); wait(1); equal(len(requests("reqGetBigWorldRank")), 4)
    drag((300, 200), by=(0, 300)); see(re.compile(r"Try again in \d seconds"))
    equal(len(requests("reqGetBigWorldRank")), 4); press("backBtn")

    skip(big_world.LASTS - big_world.LAST_CALL - big_world.age_of(role().map) + 1); see("The battle ends in 30 seconds.")
    settle(); press_text("OK"); caskets = role().bag.count(CASKET)
    role().map.state(big_world.Battle).merit[role()] = 1000  # the most, and a goal that he hasn't claimed
    skip(big_world.LAST_CALL); widget("anywhere", within=10); press("anywhere"); equal(requests("leaveUnderCity"), [])
    server().drop(); arrive(); widget("anywhere")
    see("Tap to leave the battlefield"); picture("settlement"); press("anywhere", settles=False); arrive(); equal(world().map, TOWN.id)
    equal(role().bag.count(CASKET), caskets + 2)


@journey()
def who_leaves_the_big_world_early_keeps_what_he_has_reached():
    enter_big_world(); peaches = role().bag.count(PEACH); fell(*living(BOAR)); server().drop(); arrive()
    press_hud("openBWScore"); see("Claim"); press("guanbianniu"); equal(role().bag.count(PEACH), peaches)
    with server().lock:
        leave(role())
    arrive(); equal(role().bag.count(PEACH), peaches + 5)


@journey()
def black_market_waits_sells_and_closes():
    enter_big_world(); role().state(big_world.Merit).unspent = 100; potions = role().bag.count(RED_POTION)
    open_panel("BigWorldBlackMarket"); see("The sale begins in"); picture("waiting")
    role().send(0x5414, "u8=1"); settle(); see("Red Potion", "The sale begins in")  # cut short
    press("gm", nth=0); press("bt1"); press_text("OK"); see("The shop is closed."); see("The shop closes in", within=25)
    press("gm", nth=5); see("You don't have enough merit.")
    press("gm", nth=0); drag("dianjiquyu", by=(300, 0)); equal(read("wpmz"), "10")
    for _ in range(7):
        press("zuo")
    picture("count"); press("bt1"); see(re.compile("Pay 30 merit")); press_text("OK")
    equal((read("bdgongxunshuzhi"), role().bag.count(RED_POTION)), ("70", potions + 3))
    press("backBtn"); talk_to("Shady Fu"); see("The shop closes in"); skip(big_world.SALE_ENDS); equal(read("t3"), "The shop is closed.")


@journey()
def a_merchant_who_names_his_next_sale_is_asked_once():
    enter_big_world(); asked = len(requests("reqBigWorldShopTime"))
    role().send(0x5427, "str=now u32=0 u32=5"); settle(); next_sale = pack("str u32 u32", "20:00", 0, 0)
    role().link.meddle = lambda packet: [(packet[0], next_sale, packet[2]) if packet[0] == 0x5427 else packet]
    wait(30); assert 1 <= len(requests("reqBigWorldShopTime")) - asked <= 2  # the second one is that of each 40 seconds


@journey()
def a_merchant_is_known_by_a_late_word():
    link, usual = role().link, role().link.meddle

    def hold_signs(packet):
        if packet[0] != 0x900C:
            return usual(packet)
        server().world.after(3, lambda: link.send_packet(*packet))
        return []

    link.meddle = hold_signs
    enter_big_world(); stand_by("Shady Fu"); see(re.compile("The black market opens in")); picture("waiting")
    see("Black market", within=25)


@journey(prepare=before(ARENA_GATE, TOWN))
def arena_is_won():
    step_on(ARENA_GATE); picture("page"); press("mobajinru", settles=False); arrive()
    see("30 points win!"); see("The arena"); press("qiehuan3"); see(re.compile("thirty points")); picture("help"); press("guanbianniu")
    see("Mountain camp", "River camp")
    foes = [who for who, side in role().map.state(Match).sides.items() if side == BLUE]
    fell(*foes); equal(read("youbianmingzi"), foes[0].name); picture("first_blood")
    until(lambda: shown("youbianmingzi") and read("youbianmingzi") == foes[1].name)
    fell(*living(BOAR)); equal([read(name) for name in ("azhengying", "gerensharenshu", "gerenshaguaishu")], ["26", "2", "3"])
    until(lambda: not foes[0].dead, within=8); fell(foes[0]); see("Your camp has won!"); picture("won")
    until(lambda: role().map.area is TOWN, within=8); arrive()


@journey(prepare=before(ARENA_GATE, TOWN))
def who_falls_in_the_arena_begins_anew_there():
    step_on(ARENA_GATE); press("mobajinru", settles=False); arrive(); arena = role().map
    stand_at("slimes"); command("!die"); widget("fuhuobtn"); wait(COUNTDOWN); gone("fuhuobtn")
    equal((role().map, role().tile, hero().tile, hero().dead), (arena, arena.area.start, arena.area.start, False))


@journey(prepare=before(ARENA_GATE, TOWN))
def a_team_stays_together_on_the_battlefields():
    leader, other = role(), second_player("veteran2")
    with other, server().lock:
        team.join(leader, mate := role())
    for gate, button in ((ARENA_GATE, "mobajinru"), (BIG_WORLD_GATE, "baotuanjinru")):
        stand_at((gate.tile[0], gate.tile[1] - 3)); step_on(gate); press(button, settles=False); arrive()
        with other:
            see(re.compile("Come along?")); settle(); press_text("OK", settles=False); arrive(); press("guanbianniu"); picture(button)
        equal((mate.map, team.team_of(mate).members), (leader.map, [leader, mate]))
        equal(len({leader.map.state(Match).sides.get(each) for each in (leader, mate)}), 1)
        for player in (other, nullcontext()):
            with player:
                with server().lock:
                    leave(role())
                arrive()


@journey()
def contest_is_won_on_another_map():
    caskets = role().bag.count(CASKET)
    command("!contest"); see("Swift Yan"); picture("challenge"); press("yingzhan")
    press("ImageButton", inside="KXCompareIcon"); see("Level 61"); equal(shown("lingxian1"), False); picture("behind")
    press("box1"); picture("awards"); press("box2"); gone("jiangli"); press("close")
    command("!level 62"); command("!go meadow"); arrive(); wait(3)
    press("ImageButton", inside="KXCompareIcon"); widget("lingxian1"); picture("ahead")
    skip(120); see("You are first!"); picture("result"); press("queren"); wait(1); see_no("00:00")
    equal(role().bag.count(CASKET), caskets + 2)


@journey()
def contest_is_looked_at_beside_an_offer_to_bless():
    command("!contest"); see("Swift Yan"); press("yingzhan"); server().world.population[0].set_level(60); see("Aster has reached level 60!")
    press("ImageButton", inside="KXCompareIcon"); see("Level 61"); picture("contest"); press("close"); widget("zf")


@journey()
def contest_result_waits_for_the_next_map():
    command("!contest"); see("Swift Yan"); press("yingzhan"); command("!level 62")
    press("touxiang"); press("beibao"); see("Bag"); skip(120); wait(2); see_no("You are first!")
    command("!go meadow"); arrive(); see("You are first!")


@journey()
def contest_that_ends_early_leaves_its_sign_to_the_map():
    command("!contest"); see("Swift Yan"); press("yingzhan")
    with server().lock:
        contest.tell_contest(role(), state=2)
        role().state(contest.Contest).rival_level = None
    press("queren"); gone("queren"); see(re.compile("^01:"))
    command("!go meadow"); arrive(); see_no(re.compile("^01:"))


@journey()
def cart_is_escorted():
    command("!remind escort"); widget("yes"); press("yes"); see("3 of 3 left"); picture("entry"); press("qianwang", settles=False)
    widget("xuanbiao", within=20); settle(); press("xuanbiao"); see("Free this time"); picture("carts")
    press("kais"); see(re.compile("Set out anyway")); press_text("Cancel")
    diamonds = role().purse[DIAMONDS]
    press("shua"); picture("refreshed"); equal(read("w3"), "10"); press("shua"); equal(role().purse[DIAMONDS], diamonds - 10)
    press("duiwutuichu")

    talk_to("Seer Qian"); see("Try your luck"); press("shua", settles=False); wait(0.55); picture("rolling")
    wait(1); picture("multiplier"); press("duiwutuichu")

    pay, silver = role().state(escort.Escort).pay[1], role().purse[MONEY]
    talk_to("Carter Lu"); press("xuanbiao"); press("kais", settles=False)
    until(lambda: role().map.area is FIELD, within=20); arrive()
    widget("jiaobiao", within=20); settle(); press("jiaobiao"); see("You can escort 2 more carts today."); picture("delivered")
    equal(role().purse[MONEY], silver + pay)


@journey()
def a_late_start_sends_the_hero_off_too():
    x, y = escort.CARTER.tile
    run_to(TOWN, (x - 4, y)); stand()  # who comes near the carter hears of his carts
    talk_to("Carter Lu"); press("xuanbiao"); press("shua"); settle(); server().delay("startEscort", 1)
    press("kais", settles=False); press("duiwutuichu", settles=False); until(lambda: world().hero_runs)


@journey()
def a_stopped_escort_waits_at_the_carter():
    with server().lock:
        escort.set_out(role())
    see(re.compile("Take it to Trader Ma"))
    with server().lock:
        escort.pause(role())
    see_no(re.compile("Take it to Trader Ma"))


@journey()
def a_cart_is_delivered_as_the_link_breaks():
    x, y = escort.BUYER.tile
    with server().lock:
        role().move_to(FIELD, (x, y + 3)); escort.set_out(role())
    arrive(); see(re.compile("Take it to Trader Ma")); role().link.meddle = lambda packet: []  # no answer gets through
    with server().lock:
        escort.hand_in(role())
    server().drop(); arrive(); see_no(re.compile("Take it to Trader Ma"))


@journey()
def poor_carter_is_offered_a_recharge():
    role().pay(DIAMONDS, role().purse[DIAMONDS])
    x, y = escort.CARTER.tile
    run_to(TOWN, (x - 4, y)); stand()  # who comes near the carter hears of his carts
    talk_to("Carter Lu"); press("xuanbiao"); press("shua"); press("shua"); see("You don't have enough diamonds.")
    widget("qd"); settle(); picture("recharge")


@journey()
def guild_has_goals_of_its_own():
    command("!guildlead"); enter_big_world(); press_hud("openBWScore"); press("zhongzubtn"); gone("weidacheng")
    widget("jihuo1"); widget("jihuo2"); picture("faction_goals")


@journey()
def closing_notice_goes_at_any_tap():
    step("battle_ends_soon"); widget("anywhere"); settle(); gone("lk"); picture("notice")
    press("anywhere"); gone("anywhere"); equal(requests("leaveUnderCity"), [])


@journey()
def challenge_ends_with_its_animation_and_the_contest_runs_on():
    command("!contest"); see("Swift Yan"); step("finish_challenge"); gone("yingzhan")
    press("ImageButton", inside="KXCompareIcon"); see("Level 61")
    server().drop(); arrive(); press("ImageButton", inside="KXCompareIcon"); see("Level 61")
