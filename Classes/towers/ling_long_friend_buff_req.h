#pragma once

#include <string>

#include "VarskMobileCom/Ui/base_ui/component.h"

/// Asks a friend for a blessing in the tower, or tells of his request. It is for the game's scene.
class LingLongFriendBuffReq : public UIComponent {
  public:
    /// In the pool.
    static LingLongFriendBuffReq* node(u32 /*friendId*/, const std::string& /*name*/, int /*mode*/, int /*kind*/) {
        return nullptr;
    }
};
