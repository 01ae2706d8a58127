#pragma once

#include <optional>
#include <string>
#include <vector>

#include "VarskMobileCom/Ui/base_ui/component.h"
#include "engine/base/geometry.h"

class KXUIContainer;

/// One look of a menu's entry. Pictures are sprite frames.
struct BUTTON_LAYER {
    std::string frameName;
    std::string iconFrame;  // in the middle of the button; empty for none
    std::string text;       // empty for none
    int textColour = 0;     // 0xRRGGBB
    // Of the button in its entry.
    s8 offsetX = 0;
    s8 offsetY = 0;
};

/// One entry of a menu. A look that it lacks is never shown.
struct MENU_ITEM {
    bool clickable = true;
    int tag = 0;  // what the listener gets
    std::optional<BUTTON_LAYER> normalLayer;
    std::optional<BUTTON_LAYER> selectedLayer;
    std::optional<BUTTON_LAYER> thirdLayer;
    engine::Rect rect;  // empty: as large as the button, where the menu puts it
    engine::Point anchor;
};

/// Asked whether a touched entry may be the selected one.
class UIMenuListListener {
  public:
    virtual bool onMenuAction(int menuId, long tag) = 0;

  protected:
    ~UIMenuListListener() = default;
};

/// A menu of picture buttons, one of which can be selected. Only kept: nothing in the game uses it.
class UIMenuList : public UIComponent, public ActionListener {
  public:
    /// What the menu does with its entries. Those with a rectangle are stretched to its size.
    enum Layout : char {
        Fixed = 0,   // at their rectangles, in their own size
        Column = 1,  // one below the other
        Rows = 2,    // side by side, in rows as wide as wrapWidth; 0: in one row
    };

    static UIMenuList* node();  // in the pool
    ~UIMenuList() override;
    using UIComponent::init;
    /// The listener isn't held; null for none, and then nothing can be selected by touch.
    bool init(UIMenuListListener* listener);

    /// In place of the former entries.
    void setMenuList(int menuId, std::vector<MENU_ITEM> entries, char layout, int startX, int startY, int wrapWidth,
                     int unused = 0);
    void showMenuItem(char layout, int startX, int startY, int wrapWidth, int unused = 0);
    /// Shows the entry's look of that state: 0 the normal one, 1 selected, 2 the third.
    static void setButton(KXUIContainer* container, const MENU_ITEM& entry, int state);
    static void showButton(KXUIContainer* container, const BUTTON_LAYER& look, int state);

    void setSelectIndex(int index);  // others than those of entries change nothing
    void setSelectTag(int tag);
    [[nodiscard]] int getSelectIndex() const { return selectedIndex_; }
    /// Of the n-th entry, from 1 on; null when there is none.
    [[nodiscard]] KXUIContainer* getUIContainer(int n) const;

    void itemAction(UIComponent* source, ActionEvent* event) override;

  private:
    UIMenuList() = default;
    KXUIContainer* addContainer(const MENU_ITEM& entry);

    int selectedIndex_ = -1;
    int menuId_ = 0;
    UIMenuListListener* menuListener_ = nullptr;
    std::vector<MENU_ITEM> items_;
    std::vector<engine::Ref<KXUIContainer>> containers_;  // one an entry
};
