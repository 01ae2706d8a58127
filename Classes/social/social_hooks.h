#pragma once

#include <string>

#include "Classes/store/hook.h"
#include "kxtek/base/int_types.h"

namespace engine {
class Node;
}  // namespace engine
class MenuManage;
class TopUIEditNode;

/// What the player menu and the team panel ask of other features. Each fills its hooks from its own folder.
namespace socialHooks {

// ---- chat ----
/// The chat room of the present control mode, opened with this manager unless it is open, turns to a private chat.
inline constinit Hook<void(MenuManage*, const std::string& name)> openPrivateChat;

// ---- guild ----
/// Adds KXLegionAppointMenu::node(roleId) to the node and answers its surface; null while one is open.
inline constinit Hook<TopUIEditNode*(engine::Node* parent, u32 roleId)> addAppointMenu;

}  // namespace socialHooks
