#pragma once

#include <string>

#include "engine/base/geometry.h"

class MultiText;
struct TextLayerClickInfo;

/// Hears of taps on the links of rich text. What a link means is between its author and the listener.
class TextLinkListener {
  public:
    /// The world point is where the finger went down.
    virtual void textLink(const std::string& link, engine::Point point) = 0;
    /// The same tap, with the character that was hit. The information lives as long as the call.
    virtual void textLinkInfo(MultiText* /*block*/, TextLayerClickInfo* /*info*/) {}

  protected:
    ~TextLinkListener() = default;
};
