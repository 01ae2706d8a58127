#pragma once

#include "Classes/ui/kit/panel.h"

class LegionTable;

/// One guild, and a button to apply to it. It is the child of whoever opens it. Only kept: nothing in the game does.
class LegionJoin : public PanelPart {
  public:
    /// The server has no use for the first id; the second is the guild's.
    static LegionJoin* node(u64 /*first*/, u64 legionId) { return initPanel(new LegionJoin(legionId)); }
    bool init() override;

    void Details() const;
    void Join();
    void setChangStateListener(const LegionTable* list);  // it may close first

  private:
    explicit LegionJoin(u64 legionId) : legionId_(legionId) {}
    void HandleJoin() const;

    const u64 legionId_;
    WeakLink<MenuController> list_;
};
