#pragma once

#include "Classes/ui/kit/panel.h"

/// A panel that shows a skill and can put it on a quick slot.
class FastSlotTaker {
  public:
    virtual void doSetFast(int slot) = 0;

  protected:
    ~FastSlotTaker() = default;
};

/// The first six quick slots. A tap gives one to the father, if that is a FastSlotTaker; an icon is dragged to another
/// slot, or off the panel to clear its own.
class FastShow : public Panel, public ActionListener {
  public:
    /// With another mode than 0 a tap only closes the panel.
    static FastShow* node(char mode) { return initPanel(new FastShow(mode)); }

    void itemAction(UIComponent*, ActionEvent* event) override;
    void onStopDragDropInUE(UIBaseComponent* receiver, UIBaseComponent* dragged) override;

  private:
    explicit FastShow(char mode) : mode_(mode) {}
    bool init() override;
    [[nodiscard]] Widget slotButton(int slot) const;
    void showIcon(int slot, engine::Sprite* icon) const;
    void removeFastIcon(int slot) const;
    void choose(int slot);

    const char mode_;
};
