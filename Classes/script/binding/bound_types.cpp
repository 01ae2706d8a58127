/*
 * Builds a constant table that lets code handle a script class by its name, without knowing the
 * C++ type. Each entry carries small functions made from templates: byReference describes things
 * handed out as themselves, and byValue starts from such an entry and changes how it is pushed.
 * The module opener walks the table to declare the names, and its cast uses the entries to check
 * an object and push it under another class.
 */
#include "Classes/script/binding/bound_types.h"

#include <algorithm>

#include "Classes/app/game_scene.h"
#include "Classes/app/main_controller.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/script/binding/test_lua.h"
#include "Classes/script/lua_scene.h"
#include "Classes/script/prologue/single_attack_attribute.h"
#include "Classes/script/prologue/single_interact_metiral.h"
#include "Classes/script/prologue/single_monster.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/text/kx_text_show.h"
#include "Classes/units/things/interact_metiral.h"
#include "Classes/units/things/map_unit.h"
#include "Classes/world/camera_focus_data.h"
#include "Classes/world/game_world.h"
#include "Classes/world/yq_event_manager.h"
#include "VarskMobileCom/Ui/ui_edit/label.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/lua/lua_class.h"
#include "engine/nodes/sprite.h"

namespace {

template <class T>
T* instanceAt(lua_State* L, int index) {
    tolua_Error error;
    // The type is checked before the conversion, so an object of an unrelated class gives null.
    // The 0 makes a missing argument fail the check.
    return tolua_isusertype(L, index, engine::kLuaType<T>, 0, &error) ? engine::lua::toObject<T>(L, index) : nullptr;
}

template <class T>
constexpr BoundType byReference() {
    BoundType type{engine::kLuaType<T>,
                   0,
                   [](lua_State* L, void* address) { engine::pushToLua(L, static_cast<T*>(address)); },
                   [](lua_State* L, int index) -> void* { return instanceAt<T>(L, index); },
                   nullptr,
                   nullptr};
    // Only these classes share a base from which dynamic_cast can reach another class. For the
    // rest both pointers stay null, and the cast for scripts passes over them.
    if constexpr (std::is_base_of_v<engine::Object, T>) {
        type.objectAt = [](lua_State* L, int index) -> engine::Object* { return instanceAt<T>(L, index); };
        type.pushIfOfKind = [](lua_State* L, engine::Object* object) {
            engine::pushToLua(L, dynamic_cast<T*>(object));
        };
    }
    return type;
}

template <class T>
constexpr BoundType byValue() {
    // Values are copied as raw bytes of plainSize, which is only valid for such types.
    static_assert(std::is_trivially_copyable_v<T>);
    BoundType type = byReference<T>();
    type.plainSize = sizeof(T);
    type.push = [](lua_State* L, void* address) {
        // The copy reads through the address, so null must be caught first.
        if (address)
            engine::pushCopyToLua(L, *static_cast<T*>(address));
        else
            lua_pushnil(L);
    };
    return type;
}

constexpr BoundType kBoundTypes[] = {
    byValue<engine::Point>(),
    byValue<engine::Size>(),
    byValue<LuaUnitId>(),
    byValue<SkillDisplay>(),
    byValue<SingleAttackAttribute>(),
    byReference<engine::Node>(),
    byReference<engine::Sprite>(),
    byReference<CameraFocusData>(),
    byReference<DamagedData>(),
    byReference<GameScene>(),
    byReference<GameWorld>(),
    byReference<InteractMetiral>(),
    byReference<KXNode>(),
    byReference<KXSenderHandler>(),
    byReference<KXTextShow>(),
    byReference<KXUIPLabelExt>(),
    byReference<LuaScene>(),
    byReference<LuaSceneControl>(),
    byReference<MainController>(),
    byReference<MapUnit>(),
    byReference<Monster>(),
    byReference<NetPackageListener>(),
    byReference<SingleMonster>(),
    byReference<singleInteractMetiral>(),
    byReference<TestLua>(),
    byReference<TopUIEditNode>(),
    byReference<Unit>(),
    byReference<UserData>(),
    byReference<YQEventManager>(),
};

}  // namespace

std::span<const BoundType> boundTypes() { return kBoundTypes; }

const BoundType* findBoundType(std::string_view name) {
    // Compares the text, not the pointers, and case matters. The result points into the constant
    // table, so it stays valid.
    const auto found = std::ranges::find(kBoundTypes, name, &BoundType::name);
    return found == std::end(kBoundTypes) ? nullptr : found;
}
