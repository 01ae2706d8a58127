#pragma once

#include <string>
#include <vector>

#include "Classes/ui/kit/panel.h"

/// Who may do what in a guild, in three groups. It is the child of whoever opens it. Only kept: nothing in the game
/// opens it.
class LegionAuthority : public PanelPart {
  public:
    static LegionAuthority* node() { return initPanel(new LegionAuthority); }
    bool init() override;

    /// Empty pieces count, but a delimiter at the very end opens none.
    [[nodiscard]] static std::vector<std::string> split(std::string_view text, std::string_view delimiter);

  private:
    [[nodiscard]] static engine::Node* GetItem(const engine::Size& size, float x, float y, const std::string& text);
};
