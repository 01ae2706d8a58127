#pragma once

#include <vector>

#include "Classes/battlefield/escort/biao_che_item.h"
#include "Classes/ui/kit/panel.h"

class EscortListReponse;

/// The carts of an escort, from the poorest to the best. The player has one of them, may try for another, and sets out.
class KXEscortUI : public Panel {
  public:
    static KXEscortUI* create() { return initPanel(new KXEscortUI); }

    bool init() override;
    void updateUI(const EscortListReponse& offer);

  private:
    /// Unless `quiet`, the player's cart flashes.
    void updateEscortState(u8 level, u32 cost, bool escorting, bool quiet);
    void refresh();
    void askToStart();
    void start();
    void onRefreshed(NetDataPackage* package);

    std::vector<BiaoCheItem> carts_;
    bool hasTopCart_ = false;
    u32 refreshCost_ = 0;
};
