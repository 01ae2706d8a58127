#pragma once

#include <vector>

#include "Classes/combat/drops.h"
#include "Classes/ui/kit/steady_panel.h"

/// A list of spoils as the server sends it; in its short form none is special.
[[nodiscard]] std::vector<DropItem> readSpoils(NetDataPackage* package, bool shortForm = false);

/// The spoils: in a dungeon those that the hero has picked up, after it those that he may claim.
class TempBagUI : public SteadyPanel, public OneOfAKind<TempBagUI> {
  public:
    /// Without `awarded`: the open bag, or a new one with this map's spoils. With it: an empty one for updateBagAward,
    /// in place of the open one.
    static TempBagUI* node(bool awarded);

    bool init() override;

    void updateBagAward(NetDataPackage* package);
    void updateBag(NetDataPackage* package);

  private:
    explicit TempBagUI(bool awarded) : awarded_(awarded) {}

    /// The best first, on the pages whose names end with `suffix`.
    void updateBagLine(std::vector<DropItem> spoils, const char* suffix) const;
    void claimAndClose();

    const bool awarded_;
};
