#pragma once

#include <array>
#include <string>
#include <vector>

#include "Classes/ui/kit/widget.h"
class NetDataPackage;

/// The board under the hero's portrait with his timed buffs: those of the slot machine, and the others. The surface
/// outlives it.
class BuffLists {
  public:
    enum List { kRandom, kOther, kLists };

    explicit BuffLists(Widget ui);

    /// A reply that brings one list.
    void read(List list, NetDataPackage* package);
    void updateBuffListEffect(bool on);
    void resetBuffListBtnState();
    /// False for widgets that aren't its own.
    bool touched(const std::string& widget);
    /// Shows the times that are left. A list in which one has run out is asked for again.
    void update(float dt);

  private:
    void showBuffList(List list);
    void updateBuffList(List list);
    void buffListTick(List list);

    const Widget ui_;
    /// By the index of their buff; empty where no time runs.
    std::array<std::vector<Widget>, kLists> timedRows_;
    Widget buttonEffect_;
    float sinceTick_ = 0;
};
