#pragma once

#include <string>

#include "kxtek/ui/base_manager.h"
#include "kxtek/ui/base_rect.h"

/// Named frames for a UI whose components begin without one.
class MyUILayerRectManager : public UIBaseManager {
  public:
    [[nodiscard]] std::unique_ptr<UIBaseRect> getDefaultRect(UIBaseComponent*) override { return nullptr; }
};

/// Makes a frame of an image file and gives it a name in the present manager, which owns it. Null, and no such name,
/// when the file can't be loaded.
UIBaseRect* loadUILayerRect(const std::string& name, const std::string& imagePath, UIBaseStyle style, u16 clipSize);
