#pragma once

#include <memory>
#include <vector>

#include "Classes/net/records/items/fashion_comp_response.h"
#include "Classes/ui/kit/panel.h"

/// The list in which the materials of a composition are marked. However it leaves, the composition's panel takes the
/// marks over.
class FashionCompSelect : public Panel {
  public:
    static FashionCompSelect* node(std::shared_ptr<FashionCompResponse> compInfo, u16 part) {
        return initPanel(new FashionCompSelect(std::move(compInfo), part));
    }
    bool init() override;
    void onExit() override;
    void setClosedEvent() override { setClosed(); }
    [[nodiscard]] bool checkController(MenuController* other) override;

    /// A mark beyond the limits is refused with a warning.
    void setItemSelect(std::size_t index, bool mark);
    [[nodiscard]] bool checkSelectMaxNum() const;  // whether there is room for one more
    /// The whole levels that the marks cover; -1 when they cover all.
    [[nodiscard]] int checkExpMax() const;

  private:
    FashionCompSelect(std::shared_ptr<FashionCompResponse> compInfo, u16 part)
        : compInfo_(std::move(compInfo)), part_(part) {}
    /// Why no more can be marked; null while one can.
    [[nodiscard]] const TextId* limitReached() const;
    void showMarks();
    void setSelectMaxUI(bool visible);  // the boxes of the rows without a mark

    const std::shared_ptr<FashionCompResponse> compInfo_;
    const u16 part_;
    std::vector<Widget> rows_;  // one for each candidate
    Widget levelLabel_;
    s64 needExp_ = 0;  // for the next level
};
