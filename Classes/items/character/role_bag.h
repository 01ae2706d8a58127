#pragma once

#include <optional>

#include "Classes/items/character/wardrobe.h"
#include "Classes/ui/kit/panel.h"

/// The character panel: the hero in what he wears, beside his bag or his attributes.
class RoleBag : public Panel, public OneOfAKind<RoleBag> {
  public:
    /// The open one as it is, if there is one. The type is Packsack::kOwnBag, or kChatPicker for one that its caller
    /// adds as a child. Details open with the manager.
    static RoleBag* node(MenuManage* manage, int uiType);

    [[nodiscard]] Packsack* getPacksack() const { return &wardrobe_->pack(); }
    [[nodiscard]] EquipShow* getEquipShow() const { return wardrobe_->worn(); }  // null for the avatar 2
    [[nodiscard]] eBAGFILTERTYPE getCurrentFilterType() const;
    /// Shows a tab of the bag, and ends its modes. Another number only ends them.
    void doTabPageWithIndex(int index);
    void updatePacksack() { getPacksack()->updatePack(); }
    void resetButton() { wardrobe_->resetFashionBox(); }

    // From the store's attributes; without these they change nothing.
    void updateRolePanelData();
    void updateRoleStrength();
    void updatePropPanelData();
    void showRoleAttrUpEffect();
    /// One more line that drifts up over the panel.
    void addChestItemTipWithBag(const Text& text);

    [[nodiscard]] bool checkController(MenuController* other) override;
    void appearDone(UIAppear* done) override;
    engine::Node* on_ccTouchBegan(engine::Touch* touch) override;

  private:
    RoleBag(MenuManage* manage, int uiType) : manage_(manage), uiType_(uiType) {}
    bool init() override;
    void goBackOrClose();
    [[nodiscard]] RoleShow* shownFigure() const;  // null without one
    void showPage(short page);
    void updatePage(engine::Node*);
    void openFashionPage();
    void ShowAttributeInfo(int page, const char* icon);
    void onUnlockTime(NetDataPackage* reply);
    void callbackChestItemTip(engine::Node* tip);

    MenuManage* const manage_;
    const int uiType_;
    std::optional<Wardrobe> wardrobe_;
};

/// "12.34%" for 1234.
[[nodiscard]] std::string hundredthsAsPercent(s64 value);
