"""The welfare hub and what it hands out, the slot machine and blessings."""
import itertools
import re

from features.buffs import Buffs
from features.catalogue import CASKET, PEACH
from features.luck import CHANGE_PRICE, Draw
from features.welfare import BLESSING_PAY, BLESSING_REWARD, Signed, Streak
from hud_steps import press_hud
from journey import *
from model import MONEY
from welfare_steps import *
from world_steps import talk_to

LOGIN_GIFT, BLESSINGS, GIFT_CODE, COMPENSATION = 1, 2, 5, 7  # places in the hub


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
def login_reward_is_claimed_once():
    peaches = role().bag.count(PEACH)
    open_from_hub(LOGIN_GIFT)
    see("Today's reward", "Days in a row: 0")
    picture("login reward")
    server().refuse("getContinueLoginAward", "Not just now.")
    press("lingqu")
    see("Not just now.")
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
    see("The code has brought you:")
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
    open_panel("SignInUI")
    press("jiangli", nth=1)
    equal(requests("reqSignIn"), [])
    press("jiangli", nth=0)
    equal(read("leiji1"), "1")
    press("jiangli", nth=1)
    equal(len(requests("reqSignIn")), 1)
    press("close")
    command("!day")
    open_panel("SignInUI")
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
    see_no("Wheel of fortune")
    equal((len(role().state(Buffs)), role().purse[MONEY]), (1, money - CHANGE_PRICE))


@journey()
def blessing_brings_a_reward():
    money, aster = role().purse[MONEY], server().world.population[0]
    aster.name = "<Aster>"
    aster.set_level(60)
    see("<Aster> has reached level 60!")
    picture("blessing")
    aster.set_level(65)
    sent("giveupBless", aster.id, 65)
    press("zf")
    see("Your blessing brings you")
    picture("blessed")
    wait(6)
    aster.set_level(70)
    wait(21)
    sent("giveupBless", aster.id, 70)
    equal(len(requests("giveupBless")), 2)
    open_from_hub(BLESSINGS)
    picture("rewards of blessings")
    press("lingqu")
    gone("lingqu")
    equal(role().purse[MONEY], money + BLESSING_PAY + BLESSING_REWARD)
