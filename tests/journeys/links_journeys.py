"""Where links lead, and what the server says unasked."""
from features.catalogue import PEACH
from features.dungeon_gates import SHRINE
from features.stalls import Stall
from journey import *
from ways_steps import *


@journey()
def every_link_of_a_mail_leads_on():
    links = {"rolebag": "RoleBag", "zhanling": "FightSpriteUI", "jiaoyihang": "NpcMarket", "zudui": "TeamUI",
             "dailymission": "KXDailyMission", "welfare": "KXWelfare", "chongzhi": "KXFirstRechargeLayer",
             "huodong": "ActivitesUI", "yaoshuipu": "Shopping", "hecheng": "ProductionUI", "mofang": "KXMagicCube",
             "qianghua": "KXEquipEnhance", "chengjiu": "KXAchievementAndTitle", "pelk": "SkillUI", "haoyou": "FriendListUI",
             "zongmen": GUILD, "baitan": STALL, "fenxiang": "KXTwoDCode"}
    walk({f"{key}=1|": goal for key, goal in links.items()}
         | {f"itemuid={role().bag.first(PEACH).id}|": "ItemDetail", "chouren=5|pname=Ann|": DIALOG}, by_step("mail_link"))


@journey()
def every_link_of_the_chat_leads_on():
    command("!traders")
    peach, trader = role().bag.first(PEACH), server().world.role_named("Trader 1")
    goods = trader.state(Stall).shelves[0].item
    walk({f"ird={peach.id}|logicId={role().id}|": "ItemDetail", f"ird={goods.id}|sellerId={trader.id}|": "ItemDetail",
          f"r=5|trd={PEACH.id}|": "ItemDetail", "r=5|name=Ann|": "FunctionMenu", f"dungeon={SHRINE.area.id}|": "UnderCityChooseUI",
          "auction=1|": "NpcMarket", "redenvelope_id=1|": "robLegionRedpack", "redid=1|": "requestRobRedBao"}, by_step("chat_link"))


@journey()
def every_reminder_leads_to_its_activity():
    def take(activity):
        with server().lock:
            role().send(0x4F37, "u8 str", activity, "It is time.")
        press("yes")

    walk(dict(enumerate(["KXEscortEnter", "EnterHaveSit", "KXClimbTower", "KXLegionBattle", "KXCengJinUI", "KXBigWorld"], 1)), take)


@journey()
def an_offer_of_friendship_is_asked_about():
    def offer(seconds):
        with server().lock:
            role().send(0xD00D, "u32 str u8", stranger.id, "<b>Ann", seconds)
        see("<b>Ann wants to be your friend. Do you agree?")

    step("function", way=9); press("k1"); close_all()  # the settings hide the question at first
    stranger = next(iter(server().world.population))
    offer(2)
    see_no("Do you agree?")
    equal(requests("addPlayerList"), [])
    offer(30)
    picture("offer")
    press("but1")
    sent("addPlayerList", 0, stranger.id)


@journey()
def what_a_decomposed_piece_gave_is_told():
    with server().lock:
        role().send(0x5F09, "u16[u32 str u8]", [(1, "Ore", 3), (2, "Herb", 1)])
    see("You receive: OreX3,HerbX1")
