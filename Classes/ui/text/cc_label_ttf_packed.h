#pragma once

#include <string>

#include "engine/nodes/label.h"

/// A label with an outline. Tints don't reach it: its colours change by setColor(text, outline) alone.
class CCLabelTTFPacked : public engine::Label {
  public:
    /// In the pool, outlined in black. The last two have no meaning.
    static CCLabelTTFPacked* labelTTFPackedWithStr(const std::string& text, const engine::Color3& color,
                                                   const std::string& font, float size, float, int);
    virtual bool initWitStr(const std::string& text, const engine::Color3& color, const std::string& font, float size,
                            float, int);

    virtual void setColor(std::uint32_t text, std::uint32_t outline);  // ARGB
    void setColor(const engine::Color3&) override {}
};
