"""The buttons that lead from one panel to another feature."""
from unittest import mock

from features import activities, daily_missions
from journey import *
from ways_steps import *


@journey()
def every_go_to_leads_to_its_panel():
    walk(FUNCTIONS | {60000: "NpcMarket", 130131: "KXEquipTrain", 130132: "KXEquipStrengthen", 130133: "KXEquipSet",
                      310314: "KXLingLongTower", 310315: "KXWizardUI", 400459: "KXTwoDCode", 800000: "KXGoStrength"},
         by_step("go_to"))


@journey()
def what_lies_below_comes_forward():
    panels = {function: FUNCTIONS[function] for function in (5, 7, 8, 9, 11, 12, 13)} | {400459: "KXTwoDCode"}
    for way, panel in panels.items():
        step("go_to", way=way); until(lambda: drawn(panel), what=panel); settle()
        open_panel("KXDailyMission"); open_panel("AnnouncementUI"); widget("neirong")
        step("go_to", way=way); settle()
        equal([drawn(one) for one in (panel, "KXDailyMission", "AnnouncementUI")], [True, False, False])
        close_all()


@journey()
def every_go_to_of_a_daily_mission_leads_on():
    def take(way):
        with mock.patch.dict(daily_missions.MISSIONS, {1: daily_missions.Mission(1, "Go", 1, 10, *way)}, clear=True):
            open_panel("KXDailyMission")
            press("qianwang")

    walk({(function, 0): FUNCTIONS[function] for function in (2, 5, 6, 8, 11, 12, 17)}
         | {(13, 131): "KXEquipTrain", (13, 132): "KXEquipStrengthen", (13, 133): "KXEquipSet", (53, 0): "SignInUI",
            (57, 0): "KXTwoDCode"}, take)


@journey()
def every_go_to_of_an_achievement_leads_on():
    def take(way):
        step("function", way=20)
        widget("KXAchievementAndTitle")
        with server().lock:
            role().send(0x5303, "u32=1 u16=1 u32=1 u32=1 u16=5 str str u32=0 u32=1 u8=0 u32=3501 u32 u32 u8=1", "Far", "Go.", *way)
        see("Far")
        press("qianwang")

    walk({(function, 0): FUNCTIONS[function] for function in (2, 3, 5, 6, 11, 12, 13)}
         | {(21, 0): "ChatRoomUI", (31, 314): "KXLingLongTower", (31, 315): "KXWizardUI", (40, 452): "UndercityRankUI"}, take)


@journey()
def every_button_of_an_announcement_leads_on():
    def take(function):
        with mock.patch.object(activities, "NOTICES", [("News", "<a>Have a look.</a>", function, "fff1d955")]):
            open_panel("AnnouncementUI")
            press(str(function), inside="neirong")

    walk(FUNCTIONS, take)
