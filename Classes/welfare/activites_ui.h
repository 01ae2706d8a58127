#pragma once

#include <vector>

#include "Classes/store/activity_records.h"
#include "Classes/ui/kit/panel.h"

/// The strip of the activities that the store held when it was opened. It opens one panel at a time.
class ActivitesUI : public Panel, public OneOfAKind<ActivitesUI> {
  public:
    /// The open one, or a new one in the pool; null without its layout.
    static ActivitesUI* node();
    /// Null while it isn't open.
    [[nodiscard]] static ActivitesUI* getActivitesUI() { return getInstance(); }
    /// For the destructor of each panel that the list can open, whoever has opened it.
    static void childClosed();
    /// Which entry stands at each place, given how pressing each one is (0 to 2). One pass, one exchange a place: the
    /// result needn't be sorted.
    [[nodiscard]] static std::vector<std::size_t> reorder(std::vector<int> sortKeys);

    bool init() override;
    using Panel::onTouchInUE;
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;

    int childPanelCount = 0;  // panels that were opened from it; each counts itself out

  private:
    ActivitesUI() = default;
    void updateFuncBtnState();
    void fillEntry(Widget entry, const sHuoDongItem& item);
    void choose(const sHuoDongItem& shown, std::size_t place);
};
