/*
 * Holds the HUD, the panels and the notices of a running game in one layer whose y points down.
 * The constructor makes the panel manager and the effect layer, init() adds the HUD, and update()
 * drives the panel manager. Ordinary and battle notices both end in postNotice, which shares one
 * banner. The time left of a run is kept in runTime_, and a tick each second writes it to a label
 * until it is used up.
 */
#include "Classes/app/game_menu.h"

#include <cmath>

#include "Classes/app/game/show_item_layer.h"
#include "Classes/app/game_scene.h"
#include "Classes/hud/main_menu_ui.h"
#include "Classes/hud/main_ui.h"
#include "Classes/hud/notices/bottom_message.h"
#include "Classes/hud/notices/game_notice.h"
#include "Classes/items/character/role_bag.h"
#include "Classes/map/touch_small_map.h"
#include "Classes/settings/colours.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/common_texts.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/message/kx_top_message.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/popup/yq_pop_up_show.h"
#include "Classes/units/effects/cd_cartoon.h"
#include "Classes/units/effects/effect_cartoon.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/nodes/label.h"
#include "kxtek/base/string_format.h"

namespace {

enum MenuTag { kCountDownTag = 101, kHudTag = 520 };

constexpr TextId kMinutesUnit{1, 161};
constexpr int kOpenOnBag = 2;

}  // namespace

GameMenu::GameMenu() : menuManage_(std::make_unique<MenuManage>(this)), effectCartoon_(EffectCartoon::node()) {
    // This turns the y axis of the children downwards. What is to count upwards or stand upright,
    // such as the HUD and the run time's label, is flipped a second time.
    setScaleY(-1);
    put(effectCartoon_.get(), kEffectLayer);
    scheduleUpdate();
    KXUIEditDecode::getInstance()->addGlobalListener(this);
}

// The constructor registered this object by its address, so it has to leave the listeners before
// it dies.
GameMenu::~GameMenu() { KXUIEditDecode::getInstance()->removeGlobalListener(this); }

bool GameMenu::init() {
    mainUI_ = MainUI::node();
    mainUI_->init();
    mainUI_->setScaleY(-1);
    // Flipped back, the HUD grows upwards from its origin, which therefore goes to the bottom
    // edge: the full height in a layer that counts from the top.
    mainUI_->setPosition({0, getContentSize().height});
    put(mainUI_.get(), kPanelLayer, kHudTag);
    showItemLayer_ = ShowItemLayer::getNode();
    put(showItemLayer_.get(), kShownItemLayer);
    addChild(BottomMessage::node());
    if (RoleBag* const bag = RoleBag::getInstance()) bag->setVisible(false);
    return true;
}

void GameMenu::update(float dt) { menuManage_->update(dt); }

void GameMenu::onDestorySurface(TopUIEditNode* surface) {
    GameWorld* const world = running::world();
    if (world && surface->getIsBackBlack()) world->setVisible(true);
}

KXTopMessage* GameMenu::getTopMessage() { return KXTopMessage::getInstance(); }

BottomMessage* GameMenu::getBottomMessage() { return BottomMessage::getInstance(); }

void GameMenu::closeTopMessage() { KXTopMessage::getInstance()->closeNetWaiting(); }

void GameMenu::closPopUpNode() { YQPopUpShow::release(); }

void GameMenu::openRoleBag() {
    if (RoleBag* const bag = RoleBag::getInstance()) return bag->CloseChildController();
    openPanel("RoleBag", {kOpenOnBag});
}

bool GameMenu::setWarning(bool on) {
    // A false from here leaves the warning untouched. Above another panel, setWarning(false) ends
    // it, unless the player is fighting automatically.
    if (menuManage_->menuEmpty() || menuManage_->getController() == MainMenuUI::getInstance()) return false;
    GameScene* const scene = GameScene::getInstance();
    if (!on && scene && !store().isAutoFighting()) scene->setAttackWarning(0);
    return on;
}

// ---- The banner ----

void GameMenu::postMessage(const std::string& text, RedPacket redPacket, bool ofPlayer) {
    const TouchSmallMap* const minimap = mainUI_ ? mainUI_->getSmallMap() : nullptr;
    // The minimap's y counts upwards in the HUD, so it is turned round first. With a height of
    // 640, a minimap at 630 and 120.5 tall gives 640 - 630 + 125 = 135.
    const float y =
        minimap ? getContentSize().height - minimap->getPosition().y + std::trunc(minimap->getSmallMapSize().height + 5)
                : 163;
    postNotice({text, redPacket, ofPlayer}, y, /*anchorY=*/1, kNoticeLayer);
}

void GameMenu::postLegionBattleNotice(const std::string& text, RedPacket redPacket) {
    postNotice({text, redPacket}, 150, /*anchorY=*/0.5f, kBattleNoticeLayer);
}

void GameMenu::postNotice(const NoticDate& notice, float y, float anchorY, MenuLayer layer) {
    GameNotice* const banner = GameNotice::getInstanceWithColorWidthHeight({0, 0, 0, 200}, 350, 32);
    // Place and layer are set only for a banner that isn't shown, so a battle notice that comes
    // during an ordinary one runs under the minimap.
    if (!banner->getParent()) {
        banner->setAnchorPoint({0.5f, anchorY});
        banner->setPosition({getContentSize().width / 2 - 50, y});
        put(banner, layer);
    }
    banner->postMessage(notice.text, notice.redPacket, notice.ofPlayer);
}

// ---- Times that run out ----

void GameMenu::creatrCountDown(int seconds, int x, int y) {
    auto* const shown = dynamic_cast<CDCartoon*>(getChildByTag(kCountDownTag));
    if (seconds < 1) return removeChild(shown);
    // A running ring keeps its time: asking for 10 seconds while one of 30 is shown changes
    // nothing. It has to be removed with 0 first.
    if (shown) return;
    CDCartoon* const ring = CDCartoon::node(seconds);
    ring->start();
    ring->setAnchorPoint({0.5f, 0.5f});
    ring->setPosition(static_cast<float>(x), static_cast<float>(y));
    put(ring, kCountDownLayer, kCountDownTag);
}

void GameMenu::showRunLeftTime(int seconds) {
    runTime_ = CoolDown(seconds);
    if (seconds != 0) return schedule(&GameMenu::remainRunTimeUpdate, 1);
    closeRunSchedule();
    createRunBussinessTime();
}

void GameMenu::closeRunSchedule() { unschedule(&GameMenu::remainRunTimeUpdate); }

void GameMenu::remainRunTimeUpdate(float) {
    // The tick that finds 0 is the last, but it still writes, so the label ends on 0 and not on 1.
    if (runTime_.wholeSeconds() == 0) closeRunSchedule();
    createRunBussinessTime();
}

void GameMenu::createRunBussinessTime() {
    const s64 seconds = runTime_.wholeSeconds();
    // 125 seconds give 2 and 5, each followed by its unit.
    const std::string text =
        kxStringFormat("{0%d}{1%s}{2%d}{3%s}", seconds / 60, kMinutesUnit.str(), seconds % 60, kSecondsWord.str());
    if (runTimeLabel_) return runTimeLabel_->setString(text);
    runTimeLabel_ = engine::Label::create(
        text, {.font = "Arial", .size = 16, .box = {}, .color = opaqueArgb(kWarningRed), .outline = 8});
    runTimeLabel_->setPosition({getContentSize().width - 235, 100});
    runTimeLabel_->setScaleY(-1);
    addChild(runTimeLabel_.get());
}
