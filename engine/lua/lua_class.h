#pragma once

#include <tolua++.h>

#include <algorithm>
#include <cmath>
#include <functional>
#include <string>
#include <tuple>
#include <type_traits>
#include <utility>

#include "engine/lua/lua_types.h"

namespace engine {

/// Binds a class to Lua, between its construction and its destruction, inside an open module:
///
///     LuaClass<Monster>(L, "Unit")
///         .method<&Monster::setState>("setState")
///         .method<&Monster::quake, 0>("quake")           // the last argument may be left out and is 0 then
///         .function<&Monster::getInstance>("getInstance")  // on the class itself
///         .variable<&Monster::flag>("flag");
///
/// A free function whose first parameter is a pointer to the class serves as a method too. Parameters decide what a
/// script may pass: numbers, texts (nil is the empty one), flags (nil is false), objects (nil is null), copies of
/// values (never nil) and functions (a parameter of type LuaFunction). Anything else is an error of the script. A name
/// that is bound twice tries the later form first.
template <class T>
class LuaClass {
  public:
    explicit LuaClass(lua_State* L, const char* base = "");
    ~LuaClass() { tolua_endmodule(L_); }
    LuaClass(const LuaClass&) = delete;
    LuaClass& operator=(const LuaClass&) = delete;

    template <auto Member, auto... Defaults>
    LuaClass& method(const char* name);
    template <auto Function, auto... Defaults>
    LuaClass& function(const char* name);
    template <auto Member>
    LuaClass& variable(const char* name);

  private:
    lua_State* L_;
};

namespace lua {

/// A function as its binder sees it: the parameters that follow the object, or the class itself.
template <class F, bool OnObject>
struct Form;
template <class R, class... P>
struct Form<R (*)(P...), false> {
    using Result = R;
    using Parameters = std::tuple<P...>;
};
template <class R, class Self, class... P>
struct Form<R (*)(Self*, P...), true> : Form<R (*)(P...), false> {};
template <class R, class Self, class... P>
struct Form<R (Self::*)(P...), true> : Form<R (*)(P...), false> {};
template <class R, class Self, class... P>
struct Form<R (Self::*)(P...) const, true> : Form<R (*)(P...), false> {};

template <class T>
using Plain = std::remove_cv_t<std::remove_reference_t<T>>;
template <class T>
using Pointee = std::remove_cv_t<std::remove_pointer_t<T>>;
template <class T>
constexpr bool isText = std::is_same_v<T, std::string> || std::is_same_v<T, const char*>;
template <class T>
constexpr bool isNumber = (std::is_arithmetic_v<T> && !std::is_same_v<T, bool>) || std::is_enum_v<T>;

template <class T>
T* toObject(lua_State* L, int index) {
    if constexpr (std::is_base_of_v<Object, T>)
        return static_cast<T*>(static_cast<Object*>(addressAt(L, index)));
    else
        return static_cast<T*>(addressAt(L, index));
}

/// Whole ones towards zero, then to the width of the type. Others come within what places, times and sizes can be, so
/// that sums, squares and whole parts of them stay numbers; one that isn't a number is 0.
template <class V>
V toNumber(double number) {
    constexpr double kFarthest = 1e9;
    if constexpr (std::is_floating_point_v<V>)
        return static_cast<V>(std::isnan(number) ? 0 : std::clamp(number, -kFarthest, kFarthest));
    else
        return static_cast<V>(std::abs(number) < 9e18 ? static_cast<long long>(number) : 0);
}

template <class V>
bool accepts(lua_State* L, int index, bool optional, tolua_Error* error) {
    if constexpr (std::is_same_v<V, bool>) {
        return tolua_isboolean(L, index, optional, error);
    } else if constexpr (isNumber<V>) {
        return tolua_isnumber(L, index, optional, error);
    } else if constexpr (isText<V>) {
        return tolua_isstring(L, index, optional, error);
    } else if constexpr (std::is_same_v<V, LuaFunction>) {
        *error = {index, 0, "LUA_FUNCTION"};
        return isLuaFunction(L, index);
    } else if constexpr (std::is_pointer_v<V>) {
        return tolua_isusertype(L, index, kLuaType<Pointee<V>>, optional, error);
    } else {
        *error = {index, 0, kLuaType<V>};
        return addressAt(L, index) && tolua_isusertype(L, index, kLuaType<V>, 0, error);
    }
}

template <class V>
V read(lua_State* L, int index) {
    if constexpr (std::is_same_v<V, bool>) {
        return lua_toboolean(L, index) != 0;
    } else if constexpr (isNumber<V>) {
        return toNumber<V>(lua_tonumber(L, index));
    } else if constexpr (isText<V>) {
        std::size_t size = 0;
        const char* text = lua_tolstring(L, index, &size);
        if constexpr (std::is_same_v<V, std::string>) return text ? V(text, size) : V();
        return text ? text : "";
    } else if constexpr (std::is_same_v<V, LuaFunction>) {
        return keepLuaFunction(L, index);
    } else if constexpr (std::is_pointer_v<V>) {
        return toObject<Pointee<V>>(L, index);
    } else {
        return *toObject<V>(L, index);
    }
}

template <class V>
int pushResult(lua_State* L, const V& result) {
    if constexpr (std::is_same_v<V, bool>)
        lua_pushboolean(L, result);
    else if constexpr (isNumber<V>)
        lua_pushnumber(L, static_cast<lua_Number>(result));
    else if constexpr (std::is_base_of_v<std::string, V>)
        lua_pushlstring(L, result.data(), result.size());
    else if constexpr (isText<V>)
        lua_pushstring(L, result);
    else if constexpr (std::is_pointer_v<V>)
        pushToLua(L, const_cast<Pointee<V>*>(result));
    else
        pushCopyToLua(L, result);
    return 1;
}

// A binder's first upvalue is its name, the second the form of the function that was bound before it, if any.
/// Hands the call to the earlier form, or raises the script's error.
int refuseArguments(lua_State* L, tolua_Error* error);
/// Raises the script's error about an object that is nil or dead.
int refuseSelf(lua_State* L, const char* format);
void storeFunction(lua_State* L, const char* name, lua_CFunction binder);
void storeVariable(lua_State* L, const char* name, lua_CFunction get, lua_CFunction set);

template <class T, auto Function, bool OnObject, auto... Defaults>
class Binder {
    using Itself = Form<decltype(Function), OnObject>;
    using Parameters = typename Itself::Parameters;
    static constexpr std::size_t kCount = std::tuple_size_v<Parameters>;
    static constexpr std::size_t kRequired = kCount - sizeof...(Defaults);
    template <std::size_t I>
    using Parameter = Plain<std::tuple_element_t<I, Parameters>>;

  public:
    static int call(lua_State* L) { return call(L, std::make_index_sequence<kCount>()); }

  private:
    static constexpr int indexOf(std::size_t parameter) { return static_cast<int>(parameter) + 2; }

    // No object with a destructor may live here until all checks are done: Lua's errors jump over them.
    template <std::size_t... I>
    static int call(lua_State* L, std::index_sequence<I...>) {
        tolua_Error error;
        const bool fits = (OnObject ? tolua_isusertype(L, 1, kLuaType<T>, 0, &error)
                                    : tolua_isusertable(L, 1, kLuaType<T>, 0, &error)) &&
                          (accepts<Parameter<I>>(L, indexOf(I), I >= kRequired, &error) && ...) &&
                          tolua_isnoobj(L, indexOf(kCount), &error);
        if (!fits) return refuseArguments(L, &error);
        if constexpr (OnObject) {
            T* self = toObject<T>(L, 1);
            if (!self) return refuseSelf(L, "invalid 'self' in function '%s'");
            return push(L, [&]() -> decltype(auto) { return std::invoke(Function, self, argument<I>(L)...); });
        } else {
            return push(L, [&]() -> decltype(auto) { return Function(argument<I>(L)...); });
        }
    }

    template <std::size_t I>
    static Parameter<I> argument(lua_State* L) {
        if constexpr (I >= kRequired)
            if (lua_gettop(L) < indexOf(I))
                return static_cast<Parameter<I>>(std::get<I - kRequired>(std::make_tuple(Defaults...)));
        return read<Parameter<I>>(L, indexOf(I));
    }

    template <class Call>
    static int push(lua_State* L, const Call& operation) {
        if constexpr (std::is_void_v<typename Itself::Result>) {
            operation();
            return 0;
        } else {
            return pushResult<Plain<typename Itself::Result>>(L, operation());
        }
    }
};

template <class T, auto Member>
struct Variable {
    using Type = Plain<decltype(std::declval<T&>().*Member)>;

    static int get(lua_State* L) {
        const T* self = toObject<T>(L, 1);
        return self ? pushResult<Type>(L, self->*Member) : refuseSelf(L, kNoSelf);
    }
    static int set(lua_State* L) {
        T* self = toObject<T>(L, 1);
        if (!self) return refuseSelf(L, kNoSelf);
        tolua_Error error;
        if (!accepts<Type>(L, 2, false, &error)) tolua_error(L, "#vinvalid type in variable assignment.", &error);
        self->*Member = read<Type>(L, 2);
        return 0;
    }

  private:
    static constexpr const char* kNoSelf = "invalid 'self' in accessing variable '%s'";
};

}  // namespace lua

template <class T>
LuaClass<T>::LuaClass(lua_State* L, const char* base) : L_(L) {
    tolua_usertype(L, kLuaType<T>);
    tolua_cclass(L, kLuaType<T>, kLuaType<T>, base, nullptr);
    tolua_beginmodule(L, kLuaType<T>);
}

template <class T>
template <auto Member, auto... Defaults>
LuaClass<T>& LuaClass<T>::method(const char* name) {
    lua::storeFunction(L_, name, lua::Binder<T, Member, true, Defaults...>::call);
    return *this;
}

template <class T>
template <auto Function, auto... Defaults>
LuaClass<T>& LuaClass<T>::function(const char* name) {
    lua::storeFunction(L_, name, lua::Binder<T, Function, false, Defaults...>::call);
    return *this;
}

template <class T>
template <auto Member>
LuaClass<T>& LuaClass<T>::variable(const char* name) {
    lua::storeVariable(L_, name, lua::Variable<T, Member>::get, lua::Variable<T, Member>::set);
    return *this;
}

}  // namespace engine
