#pragma once

#include <cstdint>
#include <string>

#include "engine/base/geometry.h"
#include "engine/base/object.h"

/// A web page over the game. The Java side has one view for it, which goes with this object. GL thread.
/// Only kept: nothing in the game uses it.
class JXWebView : public engine::Object {
  public:
    ~JXWebView() override;

    /// The place counts in design units.
    void showWebView(const std::string& url, float x, float y, float width, float height);
    void updateURL(const std::string& url);
    void removeWebView();

    /// A rectangle of the design in pixels of the screen.
    [[nodiscard]] static engine::Rect inPixels(const engine::Rect& place);
};

/// The view of the Java side; 0 when it has none.
[[nodiscard]] std::int64_t getJXWebView();
