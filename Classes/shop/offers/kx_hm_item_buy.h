#pragma once

#include <vector>

#include "Classes/store/offer_records.h"
#include "Classes/ui/kit/panel.h"

/// Sells potions with one tap: those of one list when the bag runs low, or of both when the player asks.
class KXHMItemBuy : public Panel, public ActionListener, public OneOfAKind<KXHMItemBuy> {
  public:
    using Offers = std::vector<FastItemData>;

    // An open pop-up is returned as it is. The player who closes one list by its button isn't offered it that way
    // again.
    static KXHMItemBuy* createHMItemBuy(const Offers& offers, bool fromPeriodicCheck);
    static KXHMItemBuy* createHMItemBuy(const Offers& first, const Offers& second);

    void setClosedEvent() override;
    /// Any action closes a prompt.
    void itemAction(UIComponent*, ActionEvent*) override;

    // These last as long as the process.
    inline static bool _fastBuyHPMPFlag = true;    // the prompt of every 20 seconds is on
    inline static bool _fastBuyHPMPFlag20 = true;  // that of the bag falling to 20 potions

  private:
    KXHMItemBuy(Offers offers, bool twoLists, bool fromPeriodicCheck)
        : offers_(std::move(offers)), twoLists_(twoLists), fromPeriodicCheck_(fromPeriodicCheck) {}
    bool init() override;
    void decline();
    void buy(const FastItemData& offer);
    void onBought(NetDataPackage* reply);

    const Offers offers_;
    const bool twoLists_;
    const bool fromPeriodicCheck_;  // else one list is there because the bag fell to 20 potions
};
