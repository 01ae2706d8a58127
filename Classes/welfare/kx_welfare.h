#pragma once

#include <vector>

#include "Classes/ui/kit/panel.h"

/// The hub of rewards and services: a picture button for each function that the server lists, eight a page.
class KXWelfare : public Panel, public OneOfAKind<KXWelfare> {
  public:
    /// The ids of its functions, also those of their red points.
    enum Function {
        kDailyMissions = 41,
        kLoginAward = 400,
        kBlessings = 401,
        kRedPackets = 451,
        kDungeonRanking = 452,
        kGiftCode = 454,
        kCompensation = 456,
        kInvitation = 459,
    };

    /// The open one, or a new one in the pool; null without its layout.
    static KXWelfare* createWelfare();
    /// Lets the hub, if it is open, follow the store's list and flags.
    static void refresh();

    bool init() override;

  private:
    KXWelfare() = default;
    void updateFuncBtnState();
    void Nextpage(engine::Node*);

    bool hasMorePages_ = false;
};
