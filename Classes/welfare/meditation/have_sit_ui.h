#pragma once

#include <optional>

#include "Classes/items/bag/bag_watch.h"
#include "Classes/ui/kit/steady_panel.h"
#include "Classes/ui/kit/timer.h"

struct sitItemData;

/// Meditation: the stones that fit the hero, or the cycle that runs. The server drives it, and with it the hero's pose
/// and glow. Each of its replies opens the panel, if the player has closed it.
class HaveSitUI : public SteadyPanel, public OneOfAKind<HaveSitUI> {
  public:
    /// The open one, or a new one in the pool; null without its layout.
    static HaveSitUI* node();

    bool init() override;

  private:
    HaveSitUI() = default;
    void createStoneData();
    /// Answers why he can't sit, if so.
    std::optional<TextId> showStones();
    /// Answers how many of it the bag holds.
    int showStone(int slot, const sitItemData& stone);
    void showStoneDetail(u32 templateId) const;
    void onSitReply(NetDataPackage* package);
    void showMeditating(bool meditating) const;
    void beginCycle();
    void updataProgressBar() const;
    void endCycle();
    void standUp();
    void onAsked(NetDataPackage* package);

    bool freeSitting_ = false;  // a sitting can be resumed without a stone
    bool askNoMore_ = false;    // the box of the question
    s64 cycleStart_ = 0;        // milliseconds of the steady clock
    Timer barTick_;
    const BagWatch bag_{[this] { showStones(); }};
};
