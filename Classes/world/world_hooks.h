#pragma once

#include <optional>

#include "Classes/store/hook.h"
#include "kxtek/base/int_types.h"

class GameWorld;
class MenuController;
class Monster;
class Player;
class Teleport;
class Unit;
class User;

/// What the world asks of the features. Each fills its hooks from its own folder.
namespace worldHooks {

// ---- login ----
inline constinit Hook<void()> getGameInitData;

// ---- the minimap ----
inline constinit Hook<void()> forceExpandSmallMap;

// ---- script: steps of each frame, and the units of the offline prologue (in the pool) ----
inline constinit Hook<void(GameWorld&, float dt)> doSlowPause;
inline constinit Hook<void(GameWorld&)> endSlowPause;  // the world leaves the stage
inline constinit Hook<void(GameWorld&, float dt)> updatePlotLogic;
inline constinit Hook<void(GameWorld&, float dt)> updateDeadAnimtion;
inline constinit Hook<void(GameWorld&)> clearPlot;  // the player skips it
inline constinit Hook<User*()> initSingleUser;
inline constinit Hook<void(User*)> setSingleData;
inline constinit Hook<Player*()> initSinglePlayer;
inline constinit Hook<void(Unit*)> stopSingleMonster;  // is given every other unit

// ---- items ----
inline constinit Hook<void(GameWorld&)> doBuyHPTick;            // every 20 seconds
inline constinit Hook<std::optional<int>()> getEquipLockState;  // none while the bag isn't open
inline constinit Hook<void(u32 itemId)> updateItemCD;

// ---- dungeons ----
/// The hero has stepped on a gate: opens the choice of dungeons, if that may open there.
inline constinit Hook<void(Teleport*)> openUnderCityChoice;
inline constinit Hook<void()> closeUnderCityChoice;
inline constinit Hook<void()> allowEnterCountDown;  // EnterUnderCityCountDown::setNeedShow(true)
inline constinit Hook<bool()> isActivityNoticeOpen;

// ---- towers ----
inline constinit Hook<void()> clearWizardConfig;
inline constinit Hook<bool()> isWizardMatchOpen;
inline constinit Hook<void()> wizardMatchCancel;
inline constinit Hook<void()> offerFriendBuff;  // adds LingLongFriendBuffReq::node(1, "", 2, 0) to the scene

// ---- battlefield ----
inline constinit Hook<void(GameWorld&)> initMoba;
inline constinit Hook<void(Monster*)> showBigWorldWinner;  // above a boss that has come into view

// ---- welfare, social ----
inline constinit Hook<void()> closeBathHouseEntry;
inline constinit Hook<MenuController*()> getSharePanel;  // null while it isn't open

}  // namespace worldHooks
