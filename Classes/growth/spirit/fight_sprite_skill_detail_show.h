#pragma once

#include "Classes/growth/spirit/fight_sprite_data.h"
#include "Classes/ui/kit/panel.h"

class CloseChildListner;

/// A pop-up with one skill of the war spirit, as it was when the pop-up was made.
class FightSpriteSkillDetailShow : public PanelPart, private UIAppearListener {
  public:
    /// In the pool, for the caller to add; it grows out of a point of the screen. Null without its layout. The
    /// listener, if any, outlives its time on stage.
    static FightSpriteSkillDetailShow* node(const FightSpriteSkill& skill, const FightSpriteUIData& form,
                                            CloseChildListner* listener, const engine::Point& from);
    void onEnter() override;
    void onExit() override;

  private:
    FightSpriteSkillDetailShow(CloseChildListner* listener, const engine::Point& from)
        : closeListener_(listener), from_(from) {}
    void resetUI(const FightSpriteSkill& skill, const FightSpriteUIData& form);
    void appearDone(UIAppear*) override {}
    void uiRemoved(UIAppear*) override;

    CloseChildListner* closeListener_;
    const engine::Point from_;
    engine::Ref<UIAppear> appear_;
};
