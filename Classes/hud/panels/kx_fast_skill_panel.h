#pragma once

#include <array>

#include "Classes/hud/panels/hud_panel.h"
#include "Classes/units/unit_listeners.h"

class Fast;
class ImageButton;
class User;

/// The buttons under the right thumb: the normal attack, three skills and the special one. A swipe on the attack
/// button takes the next target. It flips its layout itself.
class KXFastSkillPanel : public HudPanel, public FastChangeListner, public ITouchListener, public ActionListener {
  public:
    static KXFastSkillPanel* node();  // in the pool; null without its layout or a hero
    ~KXFastSkillPanel() override;

    /// 0 is the attack button. Null when there is none.
    [[nodiscard]] ImageButton* getButton(std::size_t index) const { return buttons_[index]; }
    void setSkillVisible(bool visible);

    void fastChanged(Fast* record, int slot) override;
    void fastNumChanged(int count, u8 slot);
    void changeNormalSkill(Fast* record);
    /// Shows the buttons that the story has opened; nothing with false.
    void checkSkillUnlock(bool check);
    /// Shows a button in the middle of the screen for some seconds, then flies it to its place in as many. The attack
    /// button is 0, the special one 4; other numbers do nothing.
    void runAction(int index, float seconds);
    using UIComponent::runAction;

    // Of the attack button.
    void onTouchBegan(UIBaseComponent* source, const UETouchEvent* event) override;
    void onTouchMoved(UIBaseComponent* source, const UETouchEvent* event) override;
    void onTouchEnded(UIBaseComponent* source, const UETouchEvent* event) override;
    using UIComponent::onTouchBegan;
    using UIComponent::onTouchEnded;
    using UIComponent::onTouchMoved;
    void itemAction(UIComponent* source, ActionEvent* event) override;

  private:
    KXFastSkillPanel();
    bool init() override;
    void initSkill();
    void hideEffect(int index);
    void showSpecial(bool shown);

    // Its own nodes. Without a normal attack the first button is null.
    std::array<ImageButton*, 5> buttons_{};
    std::array<UIBaseComponent*, 5> canvases_{};

    engine::Ref<User> hero_;  // tells it of his slots
    float touchStartY_ = 0;
    bool pressed_ = false;
};
