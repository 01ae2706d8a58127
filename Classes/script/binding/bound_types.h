#pragma once

#include <span>
#include <string_view>

#include "engine/lua/lua_types.h"
#include "kxtek/base/int_types.h"

class CameraFocusData;
class DamagedData;
class GameScene;
class GameWorld;
class InteractMetiral;
class KXNode;
class KXSenderHandler;
class KXTextShow;
class KXUIPLabelExt;
class LuaScene;
class LuaSceneControl;
class MainController;
class MapUnit;
class Monster;
class NetPackageListener;
class SingleMonster;
class singleInteractMetiral;
class TestLua;
class TopUIEditNode;
class Unit;
class UserData;
class YQEventManager;
struct SingleAttackAttribute;
struct SkillDisplay;

/// The id of a unit as scripts hold it: their numbers are too short for one.
struct LuaUnitId {
    u64 value = 0;
};

// The names that scripts know the game's classes by.
namespace engine {
#define LUA_NAME_OF(Class) \
    template <>            \
    inline constexpr const char* kLuaType<Class> = #Class
LUA_NAME_OF(CameraFocusData);
LUA_NAME_OF(DamagedData);
LUA_NAME_OF(GameScene);
LUA_NAME_OF(GameWorld);
LUA_NAME_OF(InteractMetiral);
LUA_NAME_OF(KXNode);
LUA_NAME_OF(KXSenderHandler);
LUA_NAME_OF(KXTextShow);
LUA_NAME_OF(KXUIPLabelExt);
LUA_NAME_OF(LuaScene);
LUA_NAME_OF(LuaSceneControl);
LUA_NAME_OF(MainController);
LUA_NAME_OF(MapUnit);
LUA_NAME_OF(Monster);
LUA_NAME_OF(NetPackageListener);
LUA_NAME_OF(SingleAttackAttribute);
LUA_NAME_OF(SingleMonster);
LUA_NAME_OF(singleInteractMetiral);
LUA_NAME_OF(SkillDisplay);
LUA_NAME_OF(TestLua);
LUA_NAME_OF(TopUIEditNode);
LUA_NAME_OF(Unit);
LUA_NAME_OF(UserData);
LUA_NAME_OF(YQEventManager);
#undef LUA_NAME_OF
template <>
inline constexpr const char* kLuaType<LuaUnitId> = "UnitId";
}  // namespace engine

/// A class for those who know it by its name alone.
struct BoundType {
    const char* name;
    int plainSize;  // of a value that may be copied byte by byte; else 0
    /// One of this class: a copy of a plain value, else the thing itself. Null is nil.
    void (*push)(lua_State*, void* address);
    /// Null unless the argument is a living one of this class.
    void* (*addressAt)(lua_State*, int index);
    // Only for classes that count references, else null.
    engine::Object* (*objectAt)(lua_State*, int index);
    void (*pushIfOfKind)(lua_State*, engine::Object*);  // else nil
};

[[nodiscard]] std::span<const BoundType> boundTypes();
[[nodiscard]] const BoundType* findBoundType(std::string_view name);  // or null
