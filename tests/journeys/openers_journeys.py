"""All panels by their names, and by the actions and functions of the HUD."""
from features.catalogue import GOWN, PEACH
from features.places import HEALER
from journey import *
from ways_steps import *
from world_steps import unit


@journey()
def every_opener_leads_to_its_panel():
    """An opener leads to the class that it is named after, and needs no arguments, unless it stands here."""
    others = {"JumpUI": "JumpToNext", "LegionManager::LM_LegionInfo": "guildInfo", "LegionManager::createLegionList": GUILD,
              "WizardAfterPvp": "BigWorldEndUI", "WorldMapListener": "WorldMapManager"}
    arguments = {
        "ActivityNoticeUI": [2, "Meditation"], "ChildMenuUI": [4, 28], "ChildMenuUI::friendList": [4, 28, 0],
        "FashionComp": [role().fashion.first(GOWN).id, 1, 1], "InterActionBtnUI": [480, 320],
        "ItemDetail::autoFightNode": [PEACH.id], "KXMailUI": [1], "KXMailUI::writeTo": ["Ann"],
        "NpcInterController": [unit(HEALER.name).id], "WizardAfterPvp": [1, 2, 3, 1],
    }
    step("auction_notice"); command("!maintain")  # their panels have nothing to show without
    walk({name: others.get(name, name.split("::")[0]) for name in step("openers")},
         lambda name: step("open_panel", name=name, args=arguments.get(name, [])))


@journey()
def every_hud_action_leads_on():
    walk({"pk": "SkillUI", "openWeaponUnlock": "WeaponUnLockUI", "teamAuction": "KXTeamAuction",
          "quitMijing": "LeaveUnderCityUI", "quitDungeon": "LeaveUnderCityUI", "openTempBag": "TempBagUI",
          "openBWFeat": "BigWorldRankUI", "openBWScore": "BigWorldScoreUI", "openBWBuff": "BigWorldBuffUI",
          "openMarket": "NpcMarket", "onhook": "AutoFightUI", "openMail": "KXMailUI", "openAward": "GetAwardLevUI",
          "limited": "KXFirstRechargeLayer", "openpk": "killReq", "dopvp": "removePvpProtect", "add_ok": "teamAddReply",
          "add_no": "teamAddReply", "invite_ok": "teamInviteReply", "invite_no": "teamInviteReply",
          "teamInvite": "getTeamRequestNum", "openYaoqing": "getTeamRequestNum"},
         by_step("hud_action"))


@journey()
def every_function_leads_to_its_panel():
    walk(FUNCTIONS | {19: "KXMailUI", 20: "KXAchievementAndTitle", 22: STALL}, by_step("function"))
