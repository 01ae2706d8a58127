#pragma once

struct lua_State;

namespace engine::lua {

/// Scripts may have come with a download, and a class's table also holds what the calls into it rely on: the accessors
/// of its variables, which take any object, and the boxes that it knows. So they get a view of each class, with its
/// functions alone, which they call and add to as before; and what they keep on objects can't be made of anything else.
/// Once a state, when all classes are bound.
void hideClassTables(lua_State* L);

}  // namespace engine::lua
