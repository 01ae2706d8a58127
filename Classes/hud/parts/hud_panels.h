#pragma once

#include "Classes/hud/parts/hud_nodes.h"
#include "Classes/units/unit_listeners.h"

/// Makes the permanent panels and puts each against its edge of the screen; shows the hero's target.
class HudPanels : public HudPart, public TargetListner {
  public:
    explicit HudPanels(MainUI& hud);
    ~HudPanels() override;

    /// That layout is the one of towns: the shortcuts stand in place of the skills.
    void build(bool lowSynchroLayout);
    /// The tracker comes last: it may start a run.
    void updateTeamAndTaskPanel();
    [[nodiscard]] bool showsShortcuts() const { return lowSynchroLayout_; }

    void addTarget(Unit* unit) override;
    void removeTarget() override;

    void doHookButton();
    void doPKButton();
    void updatePingValue(int delayMs);
    void updateLegionBattleScore();

    /// What others keep clear of. Without a minimap it is the room that one would take.
    struct MapSizes {
        engine::Size whole{184, 200};
        engine::Size folding{184, 200};
        engine::Size switchButton{40, 40};
    };
    [[nodiscard]] const MapSizes& mapSizes() const { return mapSizes_; }

    // All are in the HUD; null before they are built, and without their layouts.
    KXUICanvas* parentCanvas = nullptr;
    TouchWheel* touchWheel = nullptr;
    TouchSmallMap* smallMap = nullptr;
    TouchHeroIcon* touchHeroIcon = nullptr;
    KXMainToolBar* mainToolBar = nullptr;
    KXFastSkillPanel* fastSkillPanel = nullptr;
    KXFastActivityPanel* fastActivityPanel = nullptr;
    TeamTaskTipUI* taskAndTeamPanel = nullptr;
    TargetUI* targetUI = nullptr;

  private:
    void updateTouchWheelPanel();
    void updateSmallMap();
    void updateRoleHeadPanel();
    void updateToolBar();
    void updateSkillPanel();
    void updateActivityPanel();

    engine::Ref<User> hero_;  // who tells of his target
    MapSizes mapSizes_;
    bool lowSynchroLayout_ = true;
};
