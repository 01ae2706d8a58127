#pragma once

#include "Classes/ui/list/ui_base_list.h"

/// Fetches pages for a list. Whoever has them puts their items into the list and calls onRequestSuccess.
class PageRequest {
  public:
    /// `bufPageSize` pages of `sizeInPage` items each, from the page `startPage` on, which counts from 0.
    virtual void requestPage(int sizeInPage, int bufPageSize, int startPage) = 0;

  protected:
    ~PageRequest() = default;
};

/// A list that is longer than what the game has of it: it holds some pages that follow each other, and asks its owner
/// for their neighbours when the player pages past them. An answer may be late or never come; until then the shown page
/// stays, and the player may ask again.
///
/// Pages and indices count over the whole list, those of getListItem and getSelectedIndex over what it holds.
/// Only kept: nothing in the game uses it.
class UIBufferList : public UIBaseList {
  public:
    static UIBufferList* node();  // in the pool

    /// `pageMax`: as many pages as there are on the server. The owner of the pages isn't held; null: there are no more.
    void initPageBufferList(const engine::Size& size, int lineHeight, int pageMax, int bufPageSize,
                            PageRequest* request);
    /// The answer to requestPage, once the items are in the list: how many it holds now, and the page of the first one.
    /// The player finds himself on the page that he was going to, or with `reset` on the first one of these.
    virtual void onRequestSuccess(int count, int startPage, int pageMax, bool reset);

    // True when another page is shown at once, false when there is none or it was asked for.
    bool nextPage(bool select) override;
    bool prePage(bool select) override;
    void setSelect(int index, bool clamp) override;  // of those that it holds
    /// Asks for these pages again, as others have moved up.
    bool removeLineNode(int index) override;

    [[nodiscard]] int getPageIndex() const override { return globalPageIndex_; }
    [[nodiscard]] int getPageMax() const override { return globalPageMax_; }
    [[nodiscard]] int getStartPage() const { return startPage_; }
    [[nodiscard]] int getBufPageSize() const { return bufPageSize_; }
    [[nodiscard]] int getListLen() const override { return -1; }  // only the server knows
    [[nodiscard]] int getListLenInBufPage() const { return UIBaseList::getListLen(); }

  protected:
    UIBufferList() = default;
    bool removeHeld(int index);  // without asking
    /// Asks for these pages again, or when no item is left, for those before.
    void reload();

  private:
    enum class Way { None, Back, Forward };
    void ask(Way way, int startPage);
    bool turned(bool select);
    [[nodiscard]] int firstHeld() const { return startPage_ * getSizeInPage(); }  // its index in the whole list

    PageRequest* request_ = nullptr;
    int startPage_ = 0;
    int globalPageIndex_ = 0;
    int globalPageMax_ = 0;
    int bufPageSize_ = 1;
    Way way_ = Way::None;  // that the player was going when he last asked
};
