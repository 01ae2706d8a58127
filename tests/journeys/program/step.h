#pragma once

#include <json/value.h>

#include <functional>
#include <string>

#include "engine/base/geometry.h"

/// Something that a journey can ask of the client, between two frames: `step("tile_place", x=3, y=4)` in Python. A
/// feature keeps its own in a file of this folder:
///
///     const JourneyStep kTilePlace{"tile_place", [](const Json::Value& args) { return placeOnScreen(...); }};
class JourneyStep {
  public:
    /// Returns what the journey gets. Throwing std::runtime_error fails the journey with that text.
    using Act = std::function<Json::Value(const Json::Value& args)>;

    JourneyStep(const std::string& name, Act act);
    static Json::Value perform(const std::string& name, const Json::Value& args);
};

/// Journeys count in the layouts' own units, from the top left of the 960 x 640 that each is drawn for. A screen of
/// another shape has more around these.
[[nodiscard]] engine::Point placeOfPixel(const engine::Point& pixel);
[[nodiscard]] engine::Point pixelOfPlace(const engine::Point& place);
/// A point of the scene as the place [x, y].
[[nodiscard]] Json::Value placeOnScreen(const engine::Point& world);
