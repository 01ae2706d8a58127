#pragma once

#include <vector>

#include "Classes/store/offer_records.h"
#include "Classes/ui/kit/panel.h"

/// Sells potions with one tap: those of one list when the bag runs low, or of both when the player asks.
class KXHMItemBuy : public Panel, public ActionListener, public OneOfAKind<KXHMItemBuy> {
  public:
    using Offers = std::vector<FastItemData>;

    // An open pop-up is returned as it is. `prompt` is switched off when the player closes the pop-up by its button.
    static KXHMItemBuy* createHMItemBuy(const Offers& offers, bool& prompt);
    static KXHMItemBuy* createHMItemBuy(const Offers& first, const Offers& second);
    ~KXHMItemBuy() override;

    void setClosedEvent() override;
    /// Any action closes a prompt.
    void itemAction(UIComponent*, ActionEvent*) override;

    // These last as long as the process.
    inline static bool _fastBuyHPMPFlag = true;      // the prompt of every 20 seconds is on
    inline static bool _fastBuyHPMPFlag20 = true;    // that of the bag falling to 20 potions
    inline static bool _inFastBuyHPMPState = false;  // one of the two has a pop-up open

  private:
    KXHMItemBuy(Offers offers, bool* prompt) : offers_(std::move(offers)), prompt_(prompt) {}
    bool init() override;
    void buy(const FastItemData& offer);
    void onBought(NetDataPackage* reply);

    const Offers offers_;
    bool* const prompt_;  // null with two lists
};
