#pragma once

#include <vector>

#include "Classes/items/item_slots.h"
#include "Classes/ui/kit/steady_panel.h"
#include "kxtek/ui/text/ime_listener.h"

class SimpleTextInput;

/// What a gift card from the bag can be turned into: rewards in the game, or the retailer's card, for which the player
/// gives his name and identity number. Those two go to the server and nowhere else.
class KXRetailerCardTipsUI : public SteadyPanel, private IMEListener, public OneOfAKind<KXRetailerCardTipsUI> {
  public:
    /// With an id of 0 nothing can be claimed.
    static KXRetailerCardTipsUI* node(u64 cardItemId) { return initPanel(new KXRetailerCardTipsUI(cardItemId)); }
    ~KXRetailerCardTipsUI() override;

    void setInfo(const std::vector<Reward>& rewards);

  private:
    enum class Step { Choice, FirstTip, SecondTip, Form };

    explicit KXRetailerCardTipsUI(u64 cardItemId);
    bool init() override;
    void listenTo(const char* input, u16 mostCharacters);
    bool attachWithIME(UIBaseComponent*) override;
    bool detachWithIME(UIBaseComponent*) override { return true; }
    void goTo(Step step);
    void submitForm();
    void takeRewards();
    void onRedeemed();

    const u64 RetailerCard_ItemId_;
    Step tipState_ = Step::Choice;
    std::vector<engine::Ref<SimpleTextInput>> inputs_;
};
