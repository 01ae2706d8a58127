/*
 * Shared base of the panel tests: it hands them the tracker, the portrait and their widgets by
 * name, and puts back the globals behind those panels after each test. takeWarnings also lets the
 * warnings fade, so the next call starts with none.
 */
#pragma once

#include "Classes/hud/panels/team_task_tip_ui.h"
#include "Classes/hud/panels/touch_hero_icon.h"
#include "Classes/ui/message/kx_top_message.h"
#include "tests/classes/hud/hud_test.h"
#include "tests/classes/shown_texts.h"

class HudPanelsTest : public HudTest {
  protected:
    // These outlive a test, so a team or a run left over would reach the next one.
    ~HudPanelsTest() override {
        team::ClearTeamInfo();
        TrackerState::cancelAutoRunMission();
        g_bShowTeam = g_bAutoFight = false;
        g_bPosTag = true;
    }

    static TeamTaskTipUI& tracker() { return *hud().getTaskAndTeamPanel(); }
    static TouchHeroIcon& portrait() { return *hud().getTouchHeroIcon(); }
    static Widget widgetOf(const HudPanel& panel, const char* name) { return panel.widgets()[name]; }

    /// The warnings that drop in during the next moment, which then are waited out.
    std::string takeWarnings() {
        run(0.5f);
        std::string all;
        for (const std::string& text : shownTexts(KXTopMessage::getInstance())) all += text;
        std::erase(all, '\n');
        if (!all.empty()) frames(10, 0.5f);
        return all;
    }
};
