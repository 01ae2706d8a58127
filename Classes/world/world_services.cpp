// Small things that panels ask of the world.
#include "Classes/app/main_controller.h"
#include "Classes/map/game_map.h"
#include "Classes/map/kx_map_world.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/units/effects/kx_blink_skill.h"
#include "Classes/world/delayed_actions.h"
#include "Classes/world/game_world.h"
#include "Classes/world/popup_actions.h"
#include "Classes/world/tower_flags.h"
#include "Classes/world/world_hooks.h"
#include "Classes/world/world_texts.h"
#include "Classes/world/world_tools.h"
#include "VarskMobileCom/Ui/container/container.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/run/action.h"
#include "engine/run/director.h"
#include "kxtek/base/random.h"
#include "kxtek/platform/cc_platform_config_ext.h"

namespace {

constexpr TextId kPackIsMissing{9, 37};
constexpr int kWiFiNetwork = 1;
constexpr int kBlackScreenTag = 78;
// Out of 255, so a little more than half opaque.
constexpr u8 kBlackScreenOpacity = 136;

float entranceTuning(const char* key) { return worldTools::tuning("set5", key); }

/// The end of a panel's growing: it hangs on its corner again.
void getTaskScaleActionCalback(engine::Node* panel) {
    // Undoes the shift of getTaskScaleAction. The position has to be corrected first: once the
    // anchor is 0, 0, the anchor's distance is zero and the panel would stay displaced by half its
    // size.
    panel->setPosition(panel->getPosition() - panel->getAnchorPointInPoints());
    panel->setAnchorPoint({0, 0});
}

/// True once, and it counts anew.
bool waitedThreeSeconds(float& waited, float dt) {
    // The sum lives with the caller and lasts from frame to frame. Exactly 3 is not enough; the
    // first call above it answers true and leaves 0 for the next wait.
    waited += dt;
    if (waited <= 3) return false;
    waited = 0;
    return true;
}

}  // namespace

// True means that the resources of the level are missing. The level is noted for download in
// either case; `ask` decides only whether the player is asked now.
bool GameWorld::isNeedDownloadRes(int level, bool ask) {
    if (UserData::isResourceExist(level)) return false;
    store().addDownloadResources({level});
    if (ask) offerDownload("", kPackIsMissing);
    return true;
}

// False when the level has no sliced scene to load. Otherwise true, whether the loading scene
// opens at once over WiFi or the player is asked first.
bool GameWorld::isNeedSliceDownLoadRes(int level) {
    if (!store().getSlicedDownloadScene(level)) return false;
    if (CCPlatformConfigExt::getNetworkConnectedType() == kWiFiNetwork)
        MainController::getInstance()->changeToSlicedDownloadScene();
    else
        offerDownload("cancel", kDownloadWithoutWiFi, /*ahead=*/true);
    return true;
}

// Prepares the panel at once and returns the growing as an action. The caller has to run it on
// this same panel, or the panel stays at its starting scale and opacity.
engine::Action* GameWorld::getTaskScaleAction(engine::Node* panel) {
    panel->setScale(entranceTuning("v3"));
    // Only coloured nodes have an opacity. The setting is a fraction: 0.5 gives 127. Going through
    // int first keeps the conversion defined for values above 255.
    if (auto* const coloured = dynamic_cast<engine::Colored*>(panel))
        coloured->setOpacity(static_cast<u8>(static_cast<int>(entranceTuning("v2") * 255)));
    panel->setAnchorPoint({0.5f, 0.5f});
    // Makes up for the new anchor, so the panel grows around its middle. A panel of 100 by 60 at
    // 10, 20 goes to 60, 50, and its corner is still at 10, 20 at full size. This holds for a
    // panel that was anchored at 0, 0.
    panel->setPosition(panel->getPosition() + panel->getAnchorPointInPoints());
    const float seconds = entranceTuning("v1");
    // Growing and fading take equally long, and the anchor is put back only after both. If the
    // action is stopped early, the panel keeps its middle anchor.
    return engine::sequence({engine::spawn({engine::scaleTo(seconds, 1), engine::fadeTo(seconds, 255)}),
                             engine::callWithNode(getTaskScaleActionCalback)});
}

// Puts the panel one window away at once and returns the action that brings it back to its place.
engine::Action* GameWorld::getTaskMoveAction(engine::Node* panel) {
    const engine::Size window = engine::Director::get().getWinSize();
    const KXPoint comesFrom[] = {{}, {-window.width, 0}, {window.width, 0}, {0, -window.height}, {0, window.height}};
    const KXPoint place = panel->getPosition();
    const int side = static_cast<int>(entranceTuning("v4"));
    // Side 3 in a window 600 high moves a panel from 100, 50 to 100, -550. Side 0, or a number
    // outside the table, leaves it where it is, and the action then ends at the same spot.
    if (side >= 0 && side < std::ssize(comesFrom)) panel->setPosition(place + comesFrom[side]);
    return engine::moveTo(entranceTuning("v5"), place);
}

// Answers null when the world already has a child with this tag. The new screen is returned
// without a parent and without the tag, so the check finds only a screen that was added under it.
KXUIContainer* GameWorld::createBlackScreen() {
    if (getChildByTag(kBlackScreenTag)) return nullptr;
    const engine::Size size = KXUIEditDecode::getRealUsedScreenSize();
    KXUIContainer* const screen = KXUIContainer::containerWithSize(size.width, size.height);
    screen->setPosition(KXUIEditDecode::getRealZeroPositon());
    screen->setColor({0, 0, 0});
    screen->setOpacity(kBlackScreenOpacity);
    return screen;
}

KXBlinkSkill* GameWorld::addTickEffect(engine::Node* host, const std::string& path, const std::string& name) {
    KXBlinkSkill* const effect = KXBlinkSkill::initBlinkSKill();
    effect->setShowByPath(path, name);
    // Near the middle of the host: in one of 40 by 40 the effect sits at 19, 21.
    effect->setPosition(host->getContentSize().width / 2 - 1, host->getContentSize().height / 2 + 1);
    host->addChild(effect);
    return effect;
}

// Takes the parent of the node out of the map, and the node goes with it. A null node, or one
// without a parent, is ignored.
void GameWorld::finishShow(engine::Node* node) {
    if (node && node->getParent()) map_->getMap()->removeWorldChild(node->getParent());
}

void GameWorld::touchGetTitle(engine::Node*) { KXSenderHandler::titleList(); }

void GameWorld::updateItemCD(u32 itemId) { worldHooks::updateItemCD(itemId); }

// Meant to be scheduled. It answers the death once with choice 0, then ends its own schedule.
void GameWorld::sendDeathNodeAfter3Sec(float dt) {
    if (!waitedThreeSeconds(part<DelayedActions>().death, dt)) return;
    KXSenderHandler::deadSelect(0);
    unschedule(&GameWorld::sendDeathNodeAfter3Sec);
}

void GameWorld::sendRewardNodeAfter3Sec(float dt) {
    if (!waitedThreeSeconds(part<DelayedActions>().reward, dt)) return;
    openPanel("LingLongReward");
    unschedule(&GameWorld::sendRewardNodeAfter3Sec);
}

// Runs on a schedule until it offers the buff or gives up. Up to 30 seconds nothing is drawn;
// after that each call has a chance of about nine in a hundred, until 90 seconds have passed.
void GameWorld::showBuffFriendReq(float dt) {
    constexpr float kEarliest = 30;
    constexpr float kLatest = 90;
    constexpr int kPercentEachTime = 9;
    float& waited = part<DelayedActions>().friendBuff;
    int& begin = KXLingLongTowerFlags::m_bBegin;
    waited += dt;
    const bool offers = begin != 0 && waited > kEarliest && getRandomInt(0, 100) < kPercentEachTime;
    if (offers) {
        worldHooks::offerFriendBuff();
        // Zero marks the offer as made, so a later run doesn't repeat it.
        begin = 0;
    }
    const bool over = offers || waited > kLatest;
    if (over) waited = 0;
    // A flag other than 1 ends the schedule as well, even before the time is up. In that case the
    // time waited so far is kept.
    if (over || begin != 1) unschedule(&GameWorld::showBuffFriendReq);
}
