#pragma once

#include <string>

#include "Classes/ui/kit/panel.h"

/// Tells the player who has challenged him. There is nothing to answer: the contest runs already.
class KXCompareStart : public Panel, public OneOfAKind<KXCompareStart> {
  public:
    /// In the pool; null without its layout.
    static KXCompareStart* create(const std::string& name, int p, int q);

    bool init() override;
    /// The two factors pick the portrait.
    void show(const std::string& name, int p, int q) const;

    // Only kept: nothing in the game calls this.
    /// For the end of an animation.
    void finishShow(engine::Node*) { setClosed(); }
};
