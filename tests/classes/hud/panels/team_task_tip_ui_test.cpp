/*
 * Drives the task and team tracker as the game does: tasks go into the store, server messages come
 * in through hear, and taps go to the panel's own handlers. The outcome is read from the waiting
 * requests, the auto-run id, the hero's aim, the team list and the widgets. Since takeRequests
 * empties what it returns, a test calls it before an action to drop older requests and after it to
 * see the new ones.
 */
#include "Classes/app/game_menu.h"
#include "Classes/combat/level_ups.h"
#include "Classes/hud/notices/fighting_capaction_date.h"
#include "Classes/net/records/tasks/task_list_notifify.h"
#include "Classes/store/hud_requests.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/units/effects/effect_cartoon.h"
#include "Classes/units/hero/errands.h"
#include "VarskMobileCom/Ui/ui_edit/simple_animat.h"
#include "kxtek/ui/scroll_node.h"
#include "tests/classes/hud/panels/hud_panels_test.h"
#include "tests/classes/own_package.h"

namespace {

class TrackerTest : public HudPanelsTest {
  protected:
    using Task = TaskListNotifyMission;

    /// Of the main line, under way, and leading so many tiles to the right.
    static Task& addTask(u32 id, int tilesAway = 10, u32 target = 0) {
        // The list holds the Ref and the task lives on the heap, so the returned reference
        // survives further additions to the list.
        Task& task = *store().getTaskList(true)->missions.emplace_back(engine::Ref<Task>::adopt(new Task));
        task.missionId = id;
        // This is the runnable default; the tests below make a task unfit by changing single
        // fields of it.
        task.state = task.missionType = task.progress = task.pathTarget.hasTarget = 1;
        task.name = "Task";
        task.pathTarget.mapId = store().mapId;
        // Tiles are stored in a byte, so kHomeX + tilesAway has to stay below 256.
        task.pathTarget.tileX = static_cast<u8>(kHomeX + tilesAway);
        task.pathTarget.tileY = kHomeY;
        task.pathTarget.targetId = target;
        // The rows are built here, before a test changes the returned task; such changes reach the
        // panel with a later update or when the task is used.
        tracker().listUpdate(nullptr, 0);
        return task;
    }
    template <class T>
    static T* childOf(Widget widget) {
        // Looks at direct children only and returns the first of the type, or null.
        for (const auto& child : widget.node()->getChildren())
            if (auto* const found = dynamic_cast<T*>(child.get())) return found;
        return nullptr;
    }
    static bool showsFinger() {
        return Widget(childOf<SimpleAnimat>(widgetOf(tracker(), "totalcontainers"))).isShown();
    }

    static void addMember(u32 id, bool leads = false) {
        // In the message text the number before "=" is the width of a value in bytes, and s stands
        // for a string. The leader flag comes first, then the role id.
        hear(0x2401, word(1, leads) + word(4, id) + "s=Mate 2=5 4=9 4=9 4 4 1=1 4 1=0 1=0");
    }
    // Keeps the order of the list, as the tests also check that the leader stands in front.
    static std::vector<u32> memberIds() {
        std::vector<u32> ids;
        for (const TeamInfo& member : g_vTeamInfo) ids.push_back(member.roleId);
        return ids;
    }
};

TEST_F(TrackerTest, ATapRunsToTheTaskOrSaysWhyNot) {
    const struct {
        const char* when;
        void (*prepare)(Task&);
        const char* requests;
        const char* warning;
        // The auto-run id after the tap, having been 77 before it: 5 if the tapped task took over,
        // 77 if the tap left the old run alone, 0 if it ended that run.
        int runningTask;
    } kCases[] = {
        {"all is well", [](Task&) {}, "9300 ", "", 5},
        {"meditating", [](Task&) { hero().changeToSitting(); }, "", "meditate", 77},
        {"at a stall", [](Task&) { store().stallOpen = true; }, "", "stall", 77},
        {"too low", [](Task& task) { task.level = 2; }, "", "level", 0},
        {"dead", [](Task&) { hero().setDead(true); }, "", "", 0},
        {"in a dungeon", [](Task&) { store().mapKind = 1; }, "", "dungeon", 0},
        {"tracking no map", [](Task& task) { task.tracksMaps = 1; }, "", "", 77},
        {"tracking another map", [](Task& task) { task.tracksMaps = 1, task.trackedMaps = {{101}}; }, "9300 ", "", 77},
    };
    for (const auto& c : kCases) {
        // The cases share one hero and one store, so each round first undoes what earlier ones
        // prepared. Otherwise the hero who sat down in the second case would still be meditating
        // in the third.
        hero().changeToWatting();
        store().stallOpen = false;
        store().mapKind = 0;
        hero().setDead(false);
        TrackerState::s_iAutoMissionID = 77;
        // A fresh task for each case: a level or tracked map set by an earlier case stays on that
        // case's own task.
        Task& task = addTask(5);
        c.prepare(task);
        // Drops what the preparation itself has sent, so that the tap alone is judged.
        takeRequests();
        tracker().clickEvent(&task, nullptr);
        EXPECT_EQ(takeRequests(), c.requests) << c.when;
        EXPECT_EQ(TrackerState::s_iAutoMissionID, c.runningTask) << c.when;
        const std::string warning = takeWarnings();
        // A warning is matched by one word of it, but where none is expected the text has to be
        // empty.
        EXPECT_TRUE(*c.warning ? warning.find(c.warning) != std::string::npos : warning.empty()) << c.when << warning;
    }
    // Left by the last case: the errand leads to the tracked map 101, not to the map of the path
    // target.
    EXPECT_EQ(store().errand.map, 101);
}

TEST_F(TrackerTest, ArrivalCountsWithinFourTiles) {
    Unit* const slime = addMonster(3, 1, 0);
    tracker().clickEvent(&addTask(5, 5, 3), nullptr);
    // Arrival is reported by hand without any walking, so the distance is still the one given to
    // addTask: five tiles here, which is too far, and four below, which is near enough to aim at
    // the slime.
    errands::arrived(world());
    EXPECT_EQ(hero().getAim(), nullptr);

    tracker().clickEvent(&addTask(6, 4, 3), nullptr);
    takeRequests();
    errands::arrived(world());
    EXPECT_EQ(hero().getAim(), slime);
    EXPECT_NE(takeRequests().find("590E"), std::string::npos) << "he goes on fighting by himself";
}

TEST_F(TrackerTest, SomeTasksHaveNobodyToTalkTo) {
    addNpc(3, 1, 0);
    Task& task = addTask(5, 1, 3);
    // The target is one tile away, well within reach, so it is the arrival mode alone that keeps
    // the hero from aiming at the NPC.
    task.arrivalMode = 2;
    tracker().clickEvent(&task, nullptr);
    errands::arrived(world());
    EXPECT_EQ(hero().getAim(), nullptr);
}

TEST_F(TrackerTest, TheFirstTaskIsOneOfTheMainLineThatCanBeRunTo) {
    // Each of these five differs from the runnable default in one point: id, functionId, level,
    // type or state. The sixth has no such flaw and is found although it comes last.
    addTask(1001);
    addTask(2).functionId = 310314;
    addTask(3).level = 2;
    addTask(4).missionType = 2;
    addTask(5).state = 2;
    EXPECT_EQ(TeamTaskTipUI::getFirstMission(), nullptr);
    const Task* const runnable = &addTask(6);
    EXPECT_EQ(TeamTaskTipUI::getFirstMission(), runnable);
}

TEST_F(TrackerTest, WhoIsSteeredIsSentToNoTask) {
    Task& task = addTask(5);
    // Two ways lead to a task, a level gained by a reward and a direct call. Both have to send the
    // request when the hero is free and hold it back while he is steered.
    for (const bool byReward : {true, false})
        for (const bool steered : {true, false}) {
            hero().setMoveData(0, steered, 0);
            takeRequests();
            // Without this flag a new level leads to no task at all, and the rounds by reward
            // would prove nothing about steering.
            world().part<LevelUps>().leadsOn = true;
            if (byReward)
                hud().updateExpPanel(0, 10);
            else
                tracker().setAutoRunMission(&task);
            // The request may come some frames after the call, so it is looked for later.
            frames(5);
            EXPECT_EQ(takeRequests().find("9300 ") == std::string::npos, steered);
        }
}

TEST_F(TrackerTest, ALevelOfAnotherRewardLeadsToNoTask) {
    addTask(5);
    for (const bool ofTask : {false, true}) {
        takeRequests();
        world().part<LevelUps>().leadsOn = ofTask;
        FightingCapactionDate::getInstence()->checkNumber(12);
        while (FightingCapactionDate::isBusy()) {  // its pop-up ends while the bar rolls
            // From 90 of 100 to 10 of 300 is a level gained. The maxima are set before each roll,
            // so that every roll crosses a level.
            store().maxExpBefore = 100;
            store().maxExpAfter = 300;
            hud().updateExpPanel(90, 10);
            frames(1);
        }
        EXPECT_EQ(takeRequests().find("9300 ") != std::string::npos, ofTask);
    }
}

TEST_F(TrackerTest, TheFingerComesBackWhenTheHeroLeavesTheTasksPlace) {
    // The target is the home tile itself, so the tap brings the hero to the task's place without a
    // walk.
    Task& task = addTask(5, 0);
    EXPECT_TRUE(showsFinger());
    tracker().clickEvent(&task, nullptr);
    EXPECT_FALSE(showsFinger());
    store().missionTargetActive = true;
    // Corner and centre belong to the same tile, six to the right. The corner does not yet count
    // as having left, the centre does.
    tracker().CheckIsLeaveMissionPos(tileCorner(kHomeX + 6, kHomeY));
    EXPECT_FALSE(showsFinger());
    tracker().CheckIsLeaveMissionPos(tileCentre(kHomeX + 6, kHomeY));
    EXPECT_TRUE(showsFinger());
}

TEST_F(TrackerTest, OnlyBeginnersGetTheFinger) {
    // Level 20 is the last one with the finger and 21 the first without.
    store().level = 20;
    addTask(5);
    EXPECT_TRUE(showsFinger());
    store().level = 21;
    // Hiding and showing again makes the panel decide anew, now with the higher level.
    tracker().showTipAnimation(false);
    tracker().showTipAnimation(true);
    EXPECT_FALSE(showsFinger()) << "nor does it come back for those who have grown";
}

TEST_F(TrackerTest, TheListStaysScrolledOnceATaskHasChanged) {
    const Widget background = widgetOf(tracker(), "dise");
    EXPECT_FALSE(background.isShown());
    // Nine rows are more than the page holds, so there is something to scroll.
    for (u32 id = 1; id <= 9; ++id) addTask(id);
    const auto scrolled = [&] { return childOf<KXUIScrollNode>(background)->getScrollRect().y; };
    tracker().lookAt(9);
    const float atTheEnd = scrolled();
    EXPECT_GT(atTheEnd, 100);
    tracker().listUpdate(nullptr, 0);
    EXPECT_EQ(scrolled(), 0);

    tracker().lookAt(9);
    // An update without this flag has just put the list back to the top; with it the scrolled
    // position is kept.
    store().getTaskList(true)->changed = true;
    tracker().listUpdate(nullptr, 0);
    EXPECT_EQ(scrolled(), atTheEnd);
}

TEST_F(TrackerTest, ANewTrackerIsWhereTheLastOneWas) {
    tracker().setTeamVisible(false);
    // Hiding what is hidden already must not push the panel further: it stands one width to the
    // left, not two.
    tracker().setTeamVisible(false);
    const engine::Ref<TeamTaskTipUI> next = TeamTaskTipUI::node();
    EXPECT_EQ(next->getPositionX(), -widgetOf(*next, "totalcontainers").size().width);
    EXPECT_EQ(next->getPositionX(), tracker().getPositionX());
    EXPECT_TRUE(widgetOf(*next, "indent1").isShown());
}

TEST_F(TrackerTest, WhoLeadsFollowsEveryChangeOfTheTeam) {
    addMember(11);
    // The list holds the other members only. As long as none of them is named as leader, the hero
    // counts as the leader.
    EXPECT_TRUE(g_bIsLeader());
    addMember(12);
    addMember(13, /*leads=*/true);
    EXPECT_EQ(memberIds(), (std::vector<u32>{13, 12, 11}));
    // The leader has moved to index 0 of the list, while his listSlot is still 2, as he was the
    // third to come.
    EXPECT_EQ(g_vTeamInfo.front().listSlot, 2);
    EXPECT_FALSE(g_bIsLeader());

    hear(0xD0AB, word(4, kOwnRole));
    EXPECT_TRUE(g_bIsLeader());
    // The hero leads and is not in the list himself, so no listed leader is found and the id is 0.
    EXPECT_EQ(team::getTeamLeaderRoleId(), 0u);
    // A count of 2 and then two members, of whom 14 is new. After this and the next message 11 and
    // 13 are gone, and the order 14, 12 in the next one does not reorder the list.
    hear(0xD0BE, "1=2 4=12 s 2 1=1 4 1 4=14 s 2 1=1 4 1");
    hear(0xD0C1, "1=2 4=14 4=12");
    EXPECT_EQ(memberIds(), (std::vector<u32>{12, 14}));
    EXPECT_FALSE(g_vTeamInfo[0].online || g_vTeamInfo[1].online);
    // An id that is already listed is updated, not added a second time.
    addMember(14, /*leads=*/true);
    EXPECT_EQ(memberIds(), (std::vector<u32>{14, 12})) << "the leader is back";
    EXPECT_FALSE(g_bIsLeader());

    hear(0xD0B2, "4=12");
    hear(0xD0B2, "4=14");
    // An empty list has no leader in it either, but without a team the hero leads nobody.
    EXPECT_FALSE(g_bIsLeader());
    EXPECT_FALSE(store().getIsInTeam());
}

TEST_F(TrackerTest, ALeaderWhoIsNotListedLeadsAllTheSame) {
    // The leader is named before he is listed. The id has to be remembered, or the hero would take
    // himself for the leader once 11 arrives.
    hear(0xD0AB, "4=13");
    addMember(11);
    EXPECT_FALSE(g_bIsLeader());
    hear(0xD0BE, "1=1 4=13 s 2 1=1 4 1");
    EXPECT_TRUE(g_vTeamInfo.front().isLeader);
    EXPECT_EQ(memberIds(), (std::vector<u32>{13, 11}));
    hear(0xD0B2, "4=13");
    EXPECT_FALSE(g_bIsLeader()) << "the server names the next one";
    // The end of the team also forgets the remembered leader, so in the next team the hero leads
    // until somebody is named.
    hear(0xD0B4, "");
    addMember(12);
    EXPECT_TRUE(g_bIsLeader()) << "of another team";
}

TEST_F(TrackerTest, RefusalsAndCutMessagesLeaveTheTeamAlone) {
    addMember(11);
    // The last argument is the result code, and 1 means refused. The empty list in the next
    // message would otherwise clear the team.
    hear(0xD0AD, "s=No", 1);
    hear(0xD0C1, "1=0", 1);
    // Announces two ids but carries one; the message after it breaks off behind the name. Neither
    // may be applied in part.
    hear(0xD0C1, "1=2 4=12");
    hear(0x2401, "1=0 4=12 s=Cut");
    EXPECT_EQ(memberIds(), std::vector<u32>{11});
    EXPECT_TRUE(store().getIsInTeam());
}

TEST_F(TrackerTest, BattlefieldsWithoutTeamsLetNoInvitationThrough) {
    store().mapSubKind = 103;
    hear(0xD0A3, "4=11 s=Come 4=30");
    EXPECT_EQ(store().teamInvites.size(), 1u);
    openPackageWith(places, {{"config/willback.ini", "[MOBATEAM]\nuse = true"}});
    // Settings that were read before are dropped, so the new file is looked at.
    KXUtilExt::releaseConfigs();
    hear(0xD0A3, "4=12 s=Come 4=30");
    EXPECT_EQ(store().teamInvites.size(), 1u);
    // The same setting is still in force, but this kind of map is not concerned by it.
    store().mapSubKind = 50;
    hear(0xD0A3, "4=12 s=Come 4=30");
    EXPECT_EQ(store().teamInvites.size(), 2u);
    // Keeps the setting of this test from reaching later ones.
    KXUtilExt::releaseConfigs();
}

TEST_F(TrackerTest, ARowOpensTheMenuOfTheMemberThatItShows) {
    // The hook's lambda captures nothing and can reach the list only because it is static; hence
    // it is also cleared at the start.
    static std::vector<std::pair<u32, std::vector<int>>> menus;
    menus.clear();
    const HookFilling menu{openTeamMemberMenu, [](u32 id, const std::string&, const std::vector<int>& entries,
                                                  const engine::Point&) { menus.emplace_back(id, entries); }};
    addMember(11);
    addMember(12);
    tracker().invite(13);
    const auto rows = childOf<KXUIScrollNode>(widgetOf(tracker(), "duiyuan1232"))->getComponents();
    const auto tapRow = [&](int index) {
        const UETouchEvent touch;
        tracker().onTouchInUE("duiyuan1", static_cast<UIBaseComponent*>(rows[index].get()), &touch);
    };
    tapRow(1);
    // The team is now just 12, while the page still has the rows of 11 and 12. Row 0 belongs to
    // someone who has left and opens nothing. Row 1 still has to find 12, though the list has no
    // index 1 any more.
    hear(0xD0B2, "4=11");  // the page doesn't show it yet
    hear(0xD0AB, "4=12");
    tapRow(0);
    tapRow(1);
    // The second menu is shorter because 12 has become the leader in the meantime, so the hero no
    // longer has a leader's entries.
    EXPECT_EQ(menus, (decltype(menus){{12, {8, 3, 42, 43, 7, 44, 0, 39}}, {12, {38, 3, 44, 0, 39}}}));
}

TEST_F(TrackerTest, JoiningATeamIsCelebratedOnceThoughTheLinkBreaks) {
    EffectCartoon& effects = *GameScene::getInstance()->getGameMenu()->getEffectCartoon();
    // Asking also takes the effect away, so each call tells about the time since the last one.
    const auto celebrates = [&effects] { return effects.delData(/*playing=*/true); };
    store().beginLogin();
    addMember(1);
    EXPECT_TRUE(celebrates());
    // A second login without an end of the team stands for a broken link: the member is told
    // again, but nobody has joined.
    store().beginLogin();
    addMember(1);
    EXPECT_FALSE(celebrates());
    hear(0xD0B3, "");
    EXPECT_TRUE(celebrates()) << "the team is gone";
    addMember(1);
    EXPECT_TRUE(celebrates());
}

}  // namespace
