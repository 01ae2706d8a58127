#pragma once

#include "Classes/hud/parts/hud_nodes.h"
#include "Classes/units/unit_listeners.h"

/// Makes the permanent panels and puts each against its edge of the screen; shows the hero's target.
class HudPanels : public HudPart, public TargetListner {
  public:
    explicit HudPanels(MainUI& hud);
    ~HudPanels() override;

    /// In towns the shortcuts stand in place of the skills.
    void build(bool shortcutsForSkills);
    /// The tracker comes last: it may start a run.
    void buildTracker();
    [[nodiscard]] bool showsShortcuts() const { return showsShortcuts_; }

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
    KXUICanvas* canvas = nullptr;
    TouchWheel* wheel = nullptr;
    TouchSmallMap* smallMap = nullptr;
    TouchHeroIcon* portrait = nullptr;
    KXMainToolBar* toolBar = nullptr;
    KXFastSkillPanel* skills = nullptr;
    KXFastActivityPanel* shortcuts = nullptr;
    TeamTaskTipUI* tracker = nullptr;
    TargetUI* target = nullptr;

  private:
    void updateTouchWheelPanel();
    void updateSmallMap();
    void updateRoleHeadPanel();
    void updateToolBar();
    void updateSkillPanel();
    void updateActivityPanel();

    engine::Ref<User> hero_;  // who tells of his target
    MapSizes mapSizes_;
    bool showsShortcuts_ = true;
};
