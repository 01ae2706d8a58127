#pragma once

#include "Classes/ui/text/cc_label_dynamic.h"

/// A text whose characters ride on a wave while it is started. One period covers the text.
/// Only kept: nothing in the game uses it.
class CCLabelDynamicSin : public CCLabelDynamic {
  public:
    /// In the pool. The amplitude is in points, the speed in radians a second.
    static CCLabelDynamicSin* labelWithStr(const std::string& text, float spacing, float amplitude, float angularSpeed,
                                           const std::string& fontName, float fontSize, bool packed);
    bool initWitStr(const std::string& text, float spacing, float amplitude, float angularSpeed,
                    const std::string& fontName, float fontSize, bool packed);
    using CCLabelDynamic::initWitStr;

    void update(float dt) override;

  private:
    float amplitude_ = 0;
    float angularSpeed_ = 0;
};
