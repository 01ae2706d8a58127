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

const JourneyStep kRunScript{"run_script", runScript};
const JourneyStep kCloseClouds{"close_clouds", closeClouds};

}  // namespace
