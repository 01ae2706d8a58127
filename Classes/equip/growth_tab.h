#pragma once

#include "Classes/equip/growth_parts.h"
#include "Classes/ui/kit/item_menu.h"

class ItemShow;

/// The base of the hub's three tabs, with what they draw alike.
class GrowthTab : public ItemMenu {
  public:
    void setClosedEvent() override { setClosed(); }
    [[nodiscard]] TopUIEditNode* getCurrentSurfaceNode() const { return getSurface(); }

  protected:
    /// An effect of the content editor, in a folder and a file of its own name.
    struct Effect {
        std::string name;
        Widget playOn(Widget widget, bool loop = false) const;
        Widget playAt(Widget layer, const engine::Point& place, bool loop = false) const;
    };

    bool openTab(const PanelLayout& layout);
    void showPower(u32 power) const;

    /// Lets the frame of a part take taps and wear the red point `redPoints` + its slot.
    void preparePartFrame(const GrowthPart& part, int redPoints, std::function<void()> onChosen) const;
    [[nodiscard]] Widget partFrame(const GrowthPart& part) const { return ui.at("tykuang", part.slot); }
    /// Moves the one highlight under the part's frame.
    void highlight(const GrowthPart& part);
    /// Swaps the board of the bag's items and what it lies over.
    void showItemBoard(bool shown) const;

    /// A ball of light flies through the layer and ends in a flash.
    static Widget throwLight(Widget layer, const engine::Point& from, const engine::Point& to, float seconds,
                             Effect flash, std::function<void()> onArrival = {});
    /// One item, behind the widgets of the canvas. Null without a canvas.
    static ItemShow* showIconBehind(Widget canvas, int icon, int quality, int count = 1, u8 advanceTag = 0);
    static void removeIcon(Widget canvas);

  private:
    engine::Ref<engine::Node> highlightSelect_;
};
