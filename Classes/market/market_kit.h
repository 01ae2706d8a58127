#pragma once

#include <functional>
#include <vector>

#include "Classes/store/pack_listener.h"
#include "Classes/ui/kit/panel.h"
#include "Classes/ui/kit/timer.h"
#include "kxtek/ui/text/ime_listener.h"

class Pack;

// What the panels of the auction house and of stalls share.

/// Only its own buttons close it, not the request of another panel.
class MarketDialog : public Panel {
  public:
    void setClosedEvent() override {}

  protected:
    MarketDialog() { onTap({{"close", &MarketDialog::leave}}); }
    void leave() { Panel::setClosedEvent(); }
};

/// Calls once in the frame after the bag has changed, for as long as it lives.
class BagWatch final : private PackListener {
  public:
    explicit BagWatch(std::function<void()> onChange);
    ~BagWatch();

  private:
    void updateItem(char, PropItemDisplay*, char) override { soon_.after(0, onChange_); }

    const engine::Ref<Pack> bag_;
    const std::function<void()> onChange_;
    Timer soon_;
};

/// A text input with a limit, that calls when it gives up the keyboard.
class NameInput final : private IMEListener {
  public:
    NameInput(Widget input, u16 mostCharacters, std::function<void()> onDone = {});
    ~NameInput();
    [[nodiscard]] std::string text() const { return Widget(input_.get()).text(); }

  private:
    bool attachWithIME(UIBaseComponent*) override { return true; }
    bool detachWithIME(UIBaseComponent*) override;

    const engine::Ref<engine::Node> input_;
    const std::function<void()> onDone_;
};

/// For a scroll pane, before a pager takes it.
void hideSideBar(Widget pane);

/// What the bag has that is tradable and not locked, by slot.
[[nodiscard]] std::vector<PropItemDisplay*> sellableItems();
/// One of them in a canvas, or with null none. A tap hands over the record, while the item is still in the bag.
void showSellable(Widget canvas, const PropItemDisplay* item, std::function<void(const PropItemDisplay&)> onTap);
