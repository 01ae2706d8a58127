#pragma once

#include <optional>

#include "Classes/ui/kit/steady_panel.h"

/// Tells how often the player has meditated, and walks him to the place. It works as any node's child, too.
class EnterHaveSit : public SteadyPanel {
  public:
    static EnterHaveSit* node() { return initPanel(new EnterHaveSit); }
    ~EnterHaveSit() override;

    bool init() override;

  private:
    struct Place {
        u16 targetMapId = 0;
        u16 targetX = 0;
        u16 targetY = 0;
    };

    EnterHaveSit() = default;
    void onEntry(NetDataPackage* package);
    void go();

    std::optional<Place> place_;  // none until the server has told
};
