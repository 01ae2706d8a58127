#pragma once

#include <optional>
#include <vector>

#include "Classes/combat/panels/skill_carousel.h"
#include "Classes/combat/panels/skill_records.h"
#include "Classes/combat/panels/skill_tip.h"
#include "Classes/ui/kit/panel.h"

/// The hero's skills, a page for each kind of weapon: the player learns and raises them, and puts them on quick slots.
class SkillUI : public Panel, public OneOfAKind<SkillUI> {
  public:
    /// The open one, if there is one.
    static SkillUI* node() { return getInstance() ? getInstance() : initPanel(new SkillUI); }
    bool init() override;

    void setClosedEvent() override {}  // only its own button closes it
    void appearDone(UIAppear* done) override;
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;
    void onTouchBeganInUE(TopUIEditNode*, KXUIEComponent* widget, const UETouchEvent* event) override;
    void onTouchMovedIUE(TopUIEditNode*, KXUIEComponent* widget, const UETouchEvent* event) override;
    void onStartDragDropInUE(UIBaseComponent* /*dragged*/) override { dragging_ = true; }
    void onStopDragDropInUE(UIBaseComponent* receiver, UIBaseComponent* dragged) override;

  private:
    SkillUI() = default;
    // Null before the list has come, and for an empty position.
    [[nodiscard]] const SkillSetInfo* currentSet() const;
    [[nodiscard]] const SkillInfo* skillAt(int position) const;

    void onList(NetDataPackage* package);
    void updateSkillCanvas(Widget page, const SkillSetInfo& set) const;
    void changeDirection(bool back);

    void updateFastSkill();
    /// Waits for a skill to be tapped for this slot; without one, ends that.
    void showFastSkillMask(std::optional<int> slot);
    void putOnSlot(int slot, int position);

    void onButton(int number);
    void openDetail(int position);
    void updateSkillTip(NetDataPackage* package);
    void closeDetail();
    void raiseSkill();
    void onChanged(NetDataPackage* package);

    std::vector<SkillSetInfo> skillSets_;
    SkillCarousel pages_;
    SkillTip tip_;
    std::optional<int> chosenSlot_;    // the next skill that is tapped goes there
    std::optional<float> swipeStart_;  // until the finger has turned a page
    int selectedIndex_ = 0;            // the position whose detail was asked for
    s64 experienceOfList_ = 0;         // what the hero had when the list came
    bool awaitingDetail_ = false;
    bool dragging_ = false;
    bool appeared_ = false;
};
