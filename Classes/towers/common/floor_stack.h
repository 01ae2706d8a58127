#pragma once

#include <functional>
#include <vector>

#include "Classes/ui/kit/timer.h"
#include "Classes/ui/kit/widget.h"

/// A tower in a panel: a page for each floor, the highest on top, and beside them a list with a cell for each. It is a
/// child of the panel. Floors count from 1; for one that the tower doesn't have, widgets are empty.
class FloorStack : public engine::Node {
  public:
    struct Look {
        Widget pager;
        Widget pagePattern;
        Widget list;
        Widget cellPattern;
        const char* backdrop;         // below "pelkui/res/picture"; every second page has it mirrored
        engine::Point backdropShift;  // from the page's middle; x counts for the mirrored ones
        float guardDrop;              // how far below the page's middle a monster stands
        float portraitScale;
    };

    /// `onShown` gets the floor whenever the pages have come to rest.
    static FloorStack* addTo(engine::Node& panel, const Look& look, std::function<void(int floor)> onShown);

    /// In place of the former floors.
    void build(int floorCount);
    [[nodiscard]] int floorCount() const { return static_cast<int>(pageNodes_.size()); }
    [[nodiscard]] int indexOf(int floor) const { return floorCount() - floor; }
    [[nodiscard]] Widget page(int floor) const { return ofFloor(pageNodes_, floor); }
    [[nodiscard]] Widget cell(int floor) const { return ofFloor(floorCells_, floor); }

    /// To the nearest floor that there is. Pages that still move finish that first.
    void turnTo(int floor, bool animate);
    /// Checks the switch of this cell, and of no other.
    void select(int floor);
    void scrollListTo(int floor) const;

    [[nodiscard]] bool hasFigure(int floor) const;
    void addFigure(int floor, engine::Node* figure) const;
    /// A monster in its aura, as the page's figure.
    void addGuard(int floor, int model) const;
    /// Moves the hero's portrait and its two fires to this cell.
    void markHero(int floor);

  private:
    FloorStack(const Look& look, std::function<void(int)> onShown);
    [[nodiscard]] Widget view() const;  // without the pager's border
    [[nodiscard]] Widget ofFloor(const std::vector<Widget>& widgets, int floor) const;
    void addBackdrop(Widget page, bool mirrored) const;
    void onRest(engine::Node*);

    const Look look_;
    const std::function<void(int)> onShown_;
    std::vector<Widget> pageNodes_;
    std::vector<Widget> floorCells_;
    int selectedFloor_ = 0;
    int heroFloor_ = 0;
    Timer turning_;
};

/// How far the pager reaches beyond each side of the window; negative on a wider screen. What belongs to the left edge
/// moves by so much, and what belongs to the right one against it.
[[nodiscard]] float pagerOverhang(Widget pager);
void shiftSideways(Widget widget, float by);
