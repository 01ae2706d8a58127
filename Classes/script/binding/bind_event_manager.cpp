/*
 * Registers the event manager with Lua, under the parent name "NetPackageListener". A script gets
 * the object from getEventManager and calls the methods on it, while setHandle is registered as a
 * plain function and needs no object. Most entries bind a member directly; two go through small
 * adapters because the script needs other types than the C++ method has.
 */
#include "Classes/script/binding/kx_lua_module.h"
#include "Classes/units/actors/monster.h"
#include "Classes/units/things/interact_metiral.h"
#include "Classes/units/things/map_unit.h"
#include "Classes/world/yq_event_manager.h"

namespace {

// Unwraps the Lua function, since setHandle takes the bare handle. The script passes an ordinary
// function.
void setDungeonHandler(engine::LuaFunction handler) { YQEventManager::setHandle(handler.handle); }
// Converts the result to engine::Node* in C++, so the binding sees a node and not the more special
// type. The compiler makes any change of address that the conversion needs, which requires the
// full class to be included here.
engine::Node* materialAsNode(YQEventManager* events) { return events->getMetiral(); }

}  // namespace

void bindEventManager(lua_State* L) {
    // The strings are the names that scripts use, so they must keep their spelling, "getMetiral"
    // included. Changing one still compiles and shows only when a script calls the old name.
    engine::LuaClass<YQEventManager>(L, "NetPackageListener")
        .function<&YQEventManager::getEventManager>("getEventManager")
        .function<setDungeonHandler>("setHandle")
        .method<materialAsNode>("getMetiral")
        .method<&YQEventManager::noticeEventDone>("noticeEventDone")
        .method<&YQEventManager::getCurrentEvent>("getCurrentEvent")
        .method<&YQEventManager::eventFinish>("eventFinish")
        .method<&YQEventManager::eventStore>("eventStore")
        .method<&YQEventManager::addYQAnimation, 3>("addYQAnimation")
        .method<&YQEventManager::getYQAnimation>("getYQAnimation")
        .method<&YQEventManager::removeYQAnimation>("removeYQAnimation")
        .method<&YQEventManager::getMapNodeByName>("getMapNodeByName")
        .method<&YQEventManager::setMetiralFinish>("setMetiralFinish")
        .method<&YQEventManager::setMetiral>("setMetiral")
        .method<&YQEventManager::setBoss>("setBoss")
        .method<&YQEventManager::getNewMonster>("getNewMonster")
        .method<&YQEventManager::addMonster>("addMonster")
        .method<&YQEventManager::removeMonster>("removeMonster")
        .method<&YQEventManager::setEarthQuick, 0>("setEarthQuick")
        .method<&YQEventManager::setFocusBack>("setFocusBack")
        .method<&YQEventManager::setCameraBackSpeed>("setCameraBackSpeed")
        .method<&YQEventManager::getNextPoint>("getNextPoint")
        .method<&YQEventManager::setNextPoint>("setNextPoint")
        .method<&YQEventManager::getNearestPoint>("getNearestPoint")
        .method<&YQEventManager::setMapScale>("setMapScale")
        .method<&YQEventManager::handleMapScale>("handleMapScale")
        .method<&YQEventManager::setMapMove>("setMapMove")
        .method<&YQEventManager::handleMapMove>("handleMapMove")
        .method<&YQEventManager::createStone>("createStone")
        .method<&YQEventManager::setPauseTime>("setPauseTime")
        .method<&YQEventManager::getMetiralPos>("getMetiralPos")
        .method<&YQEventManager::isMetiralCanGet>("isMetiralCanGet")
        .method<&YQEventManager::setFlyNotify>("setFlyNotify")
        .method<&YQEventManager::flyTo>("flyTo")
        .method<&YQEventManager::setUserPos>("setUserPos")
        .method<&YQEventManager::getUserPos>("getUserPos")
        .method<&YQEventManager::roleSetPos>("roleSetPos")
        .method<&YQEventManager::roleMoveTo>("roleMoveTo")
        .method<&YQEventManager::roleDoAction>("roleDoAction")
        .method<&YQEventManager::showUI>("showUI")
        .method<&YQEventManager::setArrowDiff>("setArrowDiff")
        .method<&YQEventManager::closeAllMenu>("closeAllMenu");
}
