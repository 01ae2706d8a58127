#pragma once

#include "Classes/ui/kit/widget.h"

/// The categories of the auction house. The open one has its sub-categories below it.
class CategoryTree {
  public:
    /// Hears of a tap: 0 and 0 when the open category was closed. It answers with initSuchMenu().
    using Choose = std::function<void(u8 category, u8 subCategory)>;

    CategoryTree(Widget ui, Choose choose) : ui_(ui), choose_(std::move(choose)) {}
    /// Builds the rows anew, with this choice checked.
    void initSuchMenu(u8 category, u8 subCategory);
    [[nodiscard]] bool isOpen() const { return openMainType_ != kNoneOpen; }
    [[nodiscard]] static int subCategoryCount(int category);

  private:
    static constexpr int kNoneOpen = -1;
    Widget addRow(const char* pattern, float& y) const;
    void toggle(int category);

    const Widget ui_;
    const Choose choose_;
    int openMainType_ = kNoneOpen;
    int scrolledTo_ = kNoneOpen;
};
