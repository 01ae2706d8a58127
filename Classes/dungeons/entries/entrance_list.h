#pragma once

#include <vector>

#include "Classes/net/records/server_text.h"
#include "Classes/ui/kit/steady_panel.h"

/// Lists the entrances of an activity, and lets the hero run to one that is open.
class EntranceList : public SteadyPanel {
  public:
    void onExit() override;

  protected:
    struct Entrance {
        enum State : u8 { kSoon = 1, kOpen = 2 };  // any other: closed

        ServerText levels;
        ServerText description;
        ServerText hours;
        ServerText town;
        u32 mapId = 0;
        u16 tileX = 0;
        u16 tileY = 0;
        u8 state = 0;
    };

    EntranceList();

    /// In the rows whose widgets end with their number, as far as the layout has any.
    void show(std::vector<Entrance> entrances);

  private:
    void runTo(int row);

    std::vector<Entrance> entrances_;
};
