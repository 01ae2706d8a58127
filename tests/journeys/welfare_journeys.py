"""The welfare hub and what it hands out, the slot machine and blessings."""
import itertools
import re

from features.buffs import Buffs
from features.catalogue import CASKET, PEACH
from features.hud import TOOL_BAR_ENTRIES, WELFARE
from features.luck import CHANGE_PRICE, Draw
from features.welfare import BLESSING_PAY, BLESSING_REWARD, Signed, Streak, tell_streak
from fight_journeys import summon
from hud_steps import press_hud
from journey import *
from model import MONEY
from welfare_steps import *
from world_steps import hero, stand, talk_to

# The places in the hub.
DAILY_TASKS, LOGIN_GIFT, BLESSINGS, RED_PACKETS, DUNGEON_RANKS, GIFT_CODE, INVITATION, COMPENSATION = range(8)


def open_from_hub(place):
    open_from_tool_bar("fuli")
    press("btn1", inside="KXWelfare", nth=place)


def hub_buttons():
    for count in itertools.count():
        try:
            widget("btn1", inside="KXWelfare", nth=count, within=0)
        except AssertionError:
            return count


@journey()
def hub_leads_to_the_other_features():
    open_from_tool_bar("fuli")
    for place, panel in ((DAILY_TASKS, "KXDailyMission"), (RED_PACKETS, "DistributeMoneyUI"),
                         (DUNGEON_RANKS, "UndercityRankUI"), (INVITATION, "KXTwoDCode")):
        press("btn1", inside="KXWelfare", nth=place)
        open_and_close(panel)


def with_nine_buttons(role):
    entries = [(entry, 1) for entry in TOOL_BAR_ENTRIES[WELFARE] + [41, 454]] + [(455, 1), (456, 1), (401, 0)]
    role.data["tool_bar"] = [(number, flag, entries if number == WELFARE else others)
                             for number, flag, others in role.data["tool_bar"]]


@journey(prepare=with_nine_buttons)
def ninth_button_stands_on_a_second_page():
    open_from_tool_bar("fuli")
    equal((hub_buttons(), shown("left_jt"), shown("right_jt")), (8, True, False))
    drag("scroll", by=(-400, 0))
    wait(1)
    widget("right_jt")
    equal(hub_buttons(), 1)
    picture("second page")
    press("left_jt")
    wait(1)
    equal(hub_buttons(), 8)
    press("right_jt")
    wait(1)
    press("btn1", inside="KXWelfare")
    see("Type the code that you were given.")


@journey()
def login_reward_at_the_start_opens_only_while_it_is_due():
    role().send(0x532F, "str", "No reward.", result=1)
    settle()
    see_no("Login rewards")
    tell_streak(role(), 0x532F)
    press("lingqu")
    press("close")
    tell_streak(role(), 0x532F)
    wait(1)
    see_no("Login rewards")
    step("open_award_of_day", day=7)
    widget("ItemShow", inside="KXImportantAward", nth=3)
    picture("award of a day")
    open_and_close("KXImportantAward")


@journey()
def login_reward_is_claimed_once():
    peaches = role().bag.count(PEACH)
    open_from_hub(LOGIN_GIFT)
    see("Today's reward", "Days in a row: 0")
    picture("login reward")
    server().refuse("getContinueLoginAward", "Not just now.")
    press("lingqu"); see("Not just now.", "Days in a row: 0")
    press("lingqu")
    see("Come back tomorrow for", "Days in a row: 1")
    gone("lingqu")
    equal(role().bag.count(PEACH), peaches + 3)
    picture("claimed")


@journey()
def thirtieth_day_takes_the_button_away():
    role().state(Streak).days = 29
    open_from_hub(LOGIN_GIFT)
    press("lingqu")
    see_no("Login rewards")
    equal(hub_buttons(), 6)


@journey()
def code_is_redeemed_once():
    caskets = role().bag.count(CASKET)
    open_from_hub(GIFT_CODE)
    type_text("plenty", into="shuru")
    press("lingqu")
    see("The code has brought you:", re.compile("^The gift is in your bag.$"))
    wait(2)
    picture("rewards of a code")
    press("fanhui")
    type_text("plenty", into="shuru")
    press("lingqu")
    see("You have used this code already.")
    picture("used code")
    equal(role().bag.count(CASKET), caskets + 2)


@journey()
def code_panel_of_an_npc_goes_with_the_dialogue():
    talk_to("Elder Shen")
    press("giftcode")
    type_text("nonsense", into="sr")
    press("button1")
    see("There is no such code.")
    picture("code at an NPC")
    type_text("lotus", into="sr")
    press("button1")
    see_no("There is no such code.")
    key("back")
    key("back")
    gone("button1")


@journey()
def last_compensation_takes_its_button_along():
    command("!maintain 7")
    open_from_tool_bar("fuli")
    equal(hub_buttons(), 8)
    picture("hub")
    press("btn1", inside="KXWelfare", nth=COMPENSATION)
    picture("compensations")
    press("right")
    wait(1)
    gone("right")
    press("but0")
    see(re.compile(r"01:59:\d\d"))
    picture("with a clock")
    skip(3 * 3600)
    see("00:00:00")
    press("lingqu")
    see("This compensation has run out.")
    press("close")
    press("left")
    wait(1)
    for place in 1, 0, 0:  # those with a clock have run out
        press("but0", nth=place)
        see("2", "days")
        press("lingqu")
        wait(2)
    see_no("Compensation")
    equal(hub_buttons(), 7)


@journey()
def sign_in_goes_day_by_day():
    money = role().purse[MONEY]
    open_from_hub(DAILY_TASKS)
    scroll_to("Sign in", "rw")
    press_text("Go there", row="Sign in")
    press("jiangli", nth=1)
    equal(requests("reqSignIn"), [])
    press("jiangli", nth=0)
    equal(read("leiji1"), "1")
    press("jiangli", nth=1)
    role().send(0x5324, "u8=0 u8 u8=2 u8[u32 str u32 u32 u8 u8 u8]", 1, [(0, "", 0, 500, 0, 0, 2)] * 2)
    wait(0.5)
    press("jiangli", nth=1)
    equal(len(requests("reqSignIn")), 1)
    press("close")
    command("!day")
    open_panel("SignInUI")
    wait(4)
    picture("sign-in")
    press("jiangli", nth=1)
    equal((role().state(Signed).count, role().purse[MONEY]), (2, money + 500))


@journey()
def level_gift_is_claimed_and_the_next_shown():
    press_hud("openAward")
    see("It is yours to claim.")
    picture("level gift")
    press("lingqu")
    sent("getUpgradeAward")
    press_hud("openAward")
    equal(read("lvl"), "10")
    press("zhidao")
    role().send(0x5329, "u8=4 u16=70 u32=1 u32=0 str str str", "Wings", "Fly over the hills.", "Reach level 70.")
    settle()
    press_hud("openAward")
    see("Reach level 70.")
    picture("next function")
    press("qianwang")
    widget("NpcInterController", within=15)


@journey()
def level_gifts_come_in_two_layouts():
    for kind, name, winners in (2, "diamonds", True), (5, "<Peach>", False), (7, "coins", False):
        if kind == 5:
            role().send(0x5329, "u8=5 u16=70 u32 u32 u8=5 str", PEACH.icon, PEACH.id, name)
        else:
            role().send(0x5329, "u8 u16=70 u32=1000 u32=0", kind)
        settle()
        press_hud("openAward")
        equal((read("item").strip(), shown("txt2")), (name, winners))
        picture(f"kind {kind}")
        press("zhidao")


def see_reels_rest():
    frames(450)  # they turn by the frame
    see(f"For {role().state(Draw).minutes} minutes")


@journey()
def fortune_is_spun_changed_and_claimed():
    money = role().purse[MONEY]
    command("!luck")
    settle()
    picture("slot machine")
    press("start")
    equal(enabled("lingqu"), False)
    see_reels_rest()
    server().lose("reqChangeBuff")
    tolerate("wait")
    press("change")
    wait(11)
    press("change")
    see_reels_rest()
    picture("drawn")
    command("!luck")  # a second offer refills the open panel
    press("start")
    see_reels_rest()
    press("lingqu")
    see_no("Reels of fortune")
    equal((len(role().state(Buffs)), role().purse[MONEY]), (1, money - CHANGE_PRICE))


@journey()
def pending_draw_is_reopened_from_the_portrait():
    command("!luck")
    widget("start")
    role().send(0x2D17)
    see_no("Reels of fortune")
    press("buff")
    press("come_on1")
    see(f"For {role().state(Draw).minutes} minutes")
    gone("start")
    picture("reopened")
    server().refuse("reqChangeBuff", result=6)
    press("change")
    picture("share to change")
    press_text("Cancel")
    press("lingqu")
    see_no("Reels of fortune")
    equal(len(role().state(Buffs)), 1)


@journey()
def refused_blessing_of_a_second_player_is_told():
    other = second_player("veteran2")
    with other:
        role().set_level(65)
    server().refuse("sendBless", "The moment has passed.")
    press("zf")
    see("The moment has passed.")
    wait(21)
    equal(requests("giveupBless"), [])


@journey()
def blessing_is_given_up_on_the_way_to_another_map():
    aster = server().world.population[0]
    aster.set_level(60)
    see("Aster has reached level 60!")
    command("!go meadow")
    arrive()
    sent("giveupBless", aster.id, 60)


@journey()
def blessing_brings_a_reward():
    money, (aster, birch) = role().purse[MONEY], server().world.population[:2]
    aster.name = "<Aster>"
    aster.set_level(60)
    see("<Aster> has reached level 60!")
    picture("blessing")
    role().send(0xD080, "u32 u32 str=", aster.id, 60)  # it comes twice
    birch.set_level(60)
    press("zf")
    see("The blessing brings you")
    picture("blessed")
    wait(6)
    see("Birch has reached level 60!")
    aster.set_level(70)
    wait(15)
    see("<Aster> has reached level 70!")
    equal(requests("giveupBless"), [[birch.id, 60]])
    wait(8)
    equal(requests("giveupBless"), [[birch.id, 60], [aster.id, 70]])
    open_from_hub(BLESSINGS)
    picture("rewards of blessings")
    press("lingqu")
    gone("lingqu")
    equal(role().purse[MONEY], money + BLESSING_PAY + BLESSING_REWARD)


@journey()
def the_game_goes_on_beside_a_blessing():
    """He steers on, runs up to whom he strikes, and speaks his message to its end."""
    aster, birch, cedar = server().world.population[:3]
    x, y = finger_down("yaogan"); finger_move((x + 60, y)); wait(0.5)
    aster.set_level(60); see("Aster has reached level 60!"); role().send(0x5334, "u32", 300); see("The blessing brings you")
    east = hero().x; finger_move((x - 60, y)); wait(0.5); assert hero().x < east; picture("steering"); finger_up((x - 60, y))
    wait(20); stand()

    boar = summon(7, 0); press("fastSkillNormal", settles=False); birch.set_level(60); see("Birch has reached level 60!")
    until(lambda: boar.hp < boar.max_hp, what="the blow"); wait(20)

    x, y = finger_down("quyu1"); wait(1); cedar.set_level(60); wait(1); equal(step("voice"), "recording"); finger_up((x, y))
