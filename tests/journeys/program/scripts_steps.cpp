/*
 * Runs Lua code in the game's own engine, closes the clouds, and finds where a guide wants the
 * player to tap. The first two act and answer with null. The last only measures the mask that the
 * scene shows at the moment, so it suits a journey that has just started a guide by script.
 */
#include <algorithm>

#include "Classes/app/game_scene.h"
#include "Classes/script/guide/color_mask.h"
#include "Classes/script/script_services.h"
#include "engine/lua/lua_engine.h"
#include "tests/journeys/program/step.h"

namespace {

Json::Value runScript(const Json::Value& args) {
    engine::LuaEngine::defaultEngine()->executeString(args["code"].asString(), "journey");
    return {};
}

Json::Value closeClouds(const Json::Value&) {
    scriptServices::closeMJCloud();
    return {};
}

/// The middle of what a guide leaves bright, where the player is to tap. Null without a guide, or while it leaves
/// nothing.
Json::Value brightPlace(const Json::Value&) {
    const GameScene* const scene = GameScene::getInstance();
    // A negative number means that no mask is shown. Of the others, 1 asks for one mask and the
    // rest for the other.
    ColorMask* const mask =
        scene && scene->getShownMask() >= 0 ? scene->getColorMask(scene->getShownMask() == 1) : nullptr;
    if (!mask) return {};
    constexpr float kGrid = 8;
    // The middle is the mean of all grid points outside every dark area. On a 16 by 16 mask
    // without dark areas the points are 0 and 8 each way, so the mean is (4, 4). Two separate
    // bright places would give a point between them.
    engine::Point sum;
    int count = 0;
    for (engine::Point at; at.y < mask->getContentSize().height; at.y += kGrid)
        for (at.x = 0; at.x < mask->getContentSize().width; at.x += kGrid) {
            if (std::ranges::any_of(mask->darkAreas(), [&at](const engine::Rect& dark) { return dark.contains(at); }))
                continue;
            sum = sum + at;
            ++count;
        }
    // The check also keeps the division from meeting a zero count.
    return count > 0 ? placeOnScreen(mask->convertToWorldSpace(sum * (1.0f / static_cast<float>(count))))
                     : Json::Value();
}

const JourneyStep kRunScript{"run_script", runScript};
const JourneyStep kBrightPlace{"bright_place", brightPlace};
const JourneyStep kCloseClouds{"close_clouds", closeClouds};

}  // namespace
