/*
 * Keeps the steps by name and runs them for the journeys, and converts between pixels, scene
 * points and layout places. The constants in the other files register themselves through the
 * constructor while the program starts, so perform finds them later without knowing those files.
 * The conversions share one corner, which makes placeOfPixel and pixelOfPlace opposites.
 */
#include "tests/journeys/program/step.h"

#include <map>
#include <stdexcept>

#include "engine/run/director.h"

namespace {

std::map<std::string, JourneyStep::Act>& knownSteps() {
    // Built at the first call, because constructors in other files may need the map before this
    // file's own globals are set up.
    static std::map<std::string, JourneyStep::Act> all;
    return all;
}

/// Layouts stand in the middle of the view.
engine::Point layoutCorner() {
    const engine::Size& view = engine::Director::get().getWinSize();
    // A view of 1136 x 640 gives (88, 0), so place 0 lies 88 units from its left edge. A view
    // narrower than 960 gives a negative corner.
    return {(view.width - 960) / 2, (view.height - 640) / 2};
}

}  // namespace

JourneyStep::JourneyStep(const std::string& name, Act act) {
    // emplace leaves the first step in place and reports the clash. Thrown while globals are set
    // up, the error ends the program before a journey starts.
    if (!knownSteps().emplace(name, std::move(act)).second) throw std::logic_error("two steps are called " + name);
}

Json::Value JourneyStep::perform(const std::string& name, const Json::Value& args) {
    const auto step = knownSteps().find(name);
    if (step == knownSteps().end()) throw std::runtime_error("there is no such step");
    return step->second(args);
}

engine::Point placeOfPixel(const engine::Point& pixel) {
    return engine::Director::get().surfaceToView(pixel) - layoutCorner();
}

engine::Point pixelOfPlace(const engine::Point& place) {
    return engine::Director::get().viewToSurface(place + layoutCorner());
}

Json::Value placeOnScreen(const engine::Point& world) {
    const engine::Point point = engine::Director::get().convertToUI(world) - layoutCorner();
    Json::Value place;
    place.append(point.x);
    place.append(point.y);
    return place;
}
