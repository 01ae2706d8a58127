"""All panels by their names, and by the actions and functions of the HUD."""
from journey import *
from ways_steps import *


@journey()
def every_opener_leads_to_its_panel():
    ways, take = openers()
    walk(ways, take)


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
