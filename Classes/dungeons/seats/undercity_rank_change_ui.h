#pragma once

#include "Classes/ui/kit/panel.h"

/// Tells of a seat in a secret realm, or lets the player choose whose seat he takes.
class UndercityRankChangeUI : public Panel, public OneOfAKind<UndercityRankChangeUI> {
  public:
    enum Mode { kNotice = 0, kChoice = 2 };

    /// The open one, or an empty one in the pool.
    static UndercityRankChangeUI* node();

    /// Shows the message in place of the former one; but a choice stays when a notice comes, and what is chosen there
    /// when the same two seats are offered again.
    void showRankRepalce(NetDataPackage* package, Mode mode);

    bool init() override;

  private:
    void showNotice(NetDataPackage* package) const;
    void showChoice(NetDataPackage* package, u32 chosen);
    [[nodiscard]] u32 chosenHolder() const;
    void confirm();

    Mode dialogMode_ = kNotice;
    u32 firstHolderId_ = 0;
    u32 secondHolderId_ = 0;
};
