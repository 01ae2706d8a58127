#pragma once

#include <string>

#include "engine/base/geometry.h"

/// Whom the menu of a name offers as a friend.
enum class FriendOffer { AnyNation, OwnNation };

/// Does what a tapped link of a chat line means; panels open on the UI layer, a menu at the world point. True when the
/// player is on his way elsewhere, so that a room should close.
bool followChatLink(const std::string& link, const engine::Point& point, FriendOffer offer);
