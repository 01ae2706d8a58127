#pragma once

#include <string>
#include <vector>

#include "Classes/store/hook.h"
#include "engine/base/geometry.h"
#include "kxtek/base/int_types.h"

class RetailerCard;

// What the HUD's panels tell the features, or ask of them where an opener's arguments wouldn't do.

// The team has changed: for whichever of the two is the front panel.
inline constinit Hook<void()> refreshTeamPanel;
inline constinit Hook<void()> refreshDungeonChooserTeam;
/// The hero has no team any more.
inline constinit Hook<void()> cleanTeamVoice;
/// Opens the player menu of a team's member at a world point.
inline constinit Hook<void(u32 roleId, const std::string& name, const std::vector<int>& entries, const engine::Point&)>
    openTeamMemberMenu;
/// The combat power has changed: for the character panel, if it is open.
inline constinit Hook<void()> refreshRoleBagStrength;
/// Opens the gift card's panel, unless it is open. The card lives for the call.
inline constinit Hook<void(const RetailerCard&)> openRetailerCard;
