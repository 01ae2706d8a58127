#pragma once

#include <vector>

#include "Classes/net/records/server_text.h"
#include "Classes/ui/kit/panel.h"

/// Lets the player move to another line of the server, by its button or by its number.
class KXChangeLine : public Panel {
  public:
    static KXChangeLine* node() { return initPanel(new KXChangeLine); }
    bool init() override;

  private:
    struct sLineInfo {
        void read(NetDataPackage* package);

        u32 id = 0;
        u8 state = 0;  // 0 closed, 1 calm, 2 busy, 3 full
        ServerText name;
    };

    KXChangeLine() = default;
    void updateLines(NetDataPackage* reply);
    void typeNumber();
    void goToTyped();
    void choose(const sLineInfo& line);

    std::vector<sLineInfo> lines_;
    int typed_ = 0;  // a place in the list, from 1
};
