#pragma once

#include <vector>

#include "Classes/ui/kit/attached.h"

/// Hangs on what the player must be able to answer, whatever a guide or a plot is about. While one can be seen, the
/// masks of guides and the scripts that wait for a tap keep no touch.
class AboveMasks : public Attached {
  public:
    [[nodiscard]] static bool isAnyShown() { return isAnyShownIn(nullptr); }
    /// Below this node; anywhere with null.
    [[nodiscard]] static bool isAnyShownIn(const engine::Node* ancestor);

    void onEnter() override;
    void onExit() override;

  private:
    inline static std::vector<const AboveMasks*> onStage_;
};
