/*
 * Opens a panel from the server's login messages, with today's reward in the first row and the
 * milestone's in the second, and lets the player claim today's. Message 0x532B asks for it in
 * front, while 0x532F opens it only when today's reward is still unclaimed. updateUI() must run
 * before a claim, as it keeps the day count and the next award that onClaimed() and setGotAward()
 * need. If the panel can't be made, its function is removed from the scene, just as when it
 * closes.
 */
#include "Classes/welfare/awards/kx_continue_login_award.h"

#include "Classes/app/game_scene.h"
#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/welfare/kx_welfare.h"
#include "Classes/welfare/welfare_looks.h"
#include "Classes/world/red_points.h"
#include "Classes/world/world_messages.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kLoginAwardLayout{"pelk_lxdl/ui_lianxudenglu.gui.xml",
                                    {"lingqu", "tianshutxt", "item0", "item4", "close"}};

constexpr u16 kLoginAwardTaken = 0x532D;
constexpr TextId kDaysInARow{27, 13};
constexpr int kLastLoginDay = 30;
constexpr std::size_t kSlotsInRow = 4;

std::string milestonePicture(int days) {
    // Any count other than 15 and 30 takes the last name.
    const char* const name = days == 15 ? "shiwurilingqu" : days == 30 ? "snashirilingqu" : "qirilingqu";
    return kxStringFormat("pelkui/res/picture/lxdl/{0%s}.png", name);
}

void openLoginAward(const ContinueLoginAwardConfig& config, bool toFront) {
    // Null both when there is no panel manager and when the layout fails to open.
    KXContinueLoginAward* const panel = running::panels() ? KXContinueLoginAward::create() : nullptr;
    if (!panel) return GameScene::removeFunction(GameScene::kLoginAward);
    // Filled before it is handed to the manager, so it never appears empty.
    panel->updateUI(config);
    running::panels()->setMenuController(panel, /*closeCurrent=*/false, toFront);
}

/// None when the reply is cut short.
std::optional<ContinueLoginAwardConfig> readLoginAward(NetDataPackage& package) {
    ContinueLoginAwardConfig config;
    config.read(&package);
    // Asked once after the whole record, so a shortage anywhere in it throws all of it away.
    return package.failed() ? std::nullopt : std::optional(config);
}

void onLoginAward(GameWorld&, NetDataPackage& package) {
    if (const auto config = readLoginAward(package)) openLoginAward(*config, /*toFront=*/true);
}

void onLoginAwardAtStart(GameWorld&, NetDataPackage& package) {
    const auto config = readLoginAward(package);
    // A reward already taken opens nothing here, whereas onLoginAward() shows the panel for a
    // claimed day as well.
    if (!config || config->gotToday) return GameScene::removeFunction(GameScene::kLoginAward);
    openLoginAward(*config, /*toFront=*/false);
}

const WorldMessages kLoginAwardMessages{
    {0x5316},
    {0x5317},
    {0x531D, WorldMessages::toBackLog},
    {0x531E, +[](GameWorld&, NetDataPackage&) { store().setLoginReward(true); }},
    {0x5327},
    {0x532B, onLoginAward},
    {0x532F, onLoginAwardAtStart, [](GameWorld&, u8) { GameScene::removeFunction(GameScene::kLoginAward); }},
};

}  // namespace

void KXContinueLoginAward::setLoginAward(const LoginAward& list, Widget surface, int row) {
    for (std::size_t i = 0; i < kSlotsInRow; ++i) {
        // Row 1 starts at "item4", so its third slot is 1 * 4 + 2, "item6". Each slot is cleared
        // before the check below, so a shorter list leaves no old rewards behind; items after the
        // fourth aren't shown.
        const Widget slot = surface.at("item", row * static_cast<int>(kSlotsInRow) + static_cast<int>(i)).clearAll();
        if (i >= list.items.size()) continue;
        const AwardItem& item = list.items[i];
        showReward(slot, {item.id, static_cast<int>(item.icon), static_cast<int>(item.count), item.quality,
                          Reward::kByTemplate});
    }
}

bool KXContinueLoginAward::init() {
    RedPoints::funcRedClicked(KXWelfare::kLoginAward);
    if (!openWindow(kLoginAwardLayout)) return false;
    // Hidden until setGotAward() shows it for a claimed day.
    ui["pic3"].hide();
    onTap({{"lingqu", [this] { requestQuietly(kLoginAwardTaken, KXSenderHandler::getContinueLoginAward); }}});
    onReply({{kLoginAwardTaken, &KXContinueLoginAward::onClaimed}});
    return true;
}

void KXContinueLoginAward::onExit() {
    GameScene::removeFunction(GameScene::kLoginAward);
    Panel::onExit();
}

void KXContinueLoginAward::updateUI(const ContinueLoginAwardConfig& config) {
    // Copied, because the config belongs to the caller and a claim may come long after this call.
    nextAward_ = config.nextAward;
    loginDays_ = config.loginDays;
    ui["pic1"].clearFrame().setPicture(milestonePicture(config.milestoneDays), /*stretch=*/false);
    ui["tianshu"].clearFrame().setPicture(kxStringFormat("pelkui/res/picture/lxdl/{0%d}.png", config.milestoneDays),
                                          /*stretch=*/false);
    ui["tianshutxt"].setText(kDaysInARow(loginDays_));
    setLoginAward(config.milestoneAward, ui, 1);
    // setGotAward() puts the next award in row 0, so today's reward and the glow on the button are
    // skipped.
    if (config.gotToday) return setGotAward();
    setLoginAward(config.todayAward, ui, 0);
    if (const Widget glow = ui["lingqu"].playUiEffect("lingqu_anniu", /*loop=*/true)) glow.node()->setScaleX(1.5f);
}

// Used both for a day that was claimed before the panel opened and for a claim just made. The
// button goes, and the next award takes the place of today's.
void KXContinueLoginAward::setGotAward() {
    if (const Widget ring = ui["but1"].playUiEffect("ring_xuanzhuan", /*loop=*/true)) ring.node()->setScale(1.4f);
    RedPoints::updateFuncRedWithDetail(KXWelfare::kLoginAward, 0);
    ui.hideAll({"lingqu", "pic2"});
    ui["pic3"].show();
    setLoginAward(nextAward_, ui, 0);
}

void KXContinueLoginAward::onClaimed() {
    setGotAward();
    // The handler takes nothing from the reply, so the new day is counted here: a claim at 6 days
    // makes the text say 7.
    ui["tianshutxt"].setText(kDaysInARow(++loginDays_));
    welfareLooks::playClaimFlash(this);
    // A claim at 29 days makes 30 and ends the series: the panel closes, the store's flag is
    // cleared and the hub is refreshed. Before that the panel stays open with the next award.
    if (loginDays_ < kLastLoginDay) return;
    setClosedEvent();
    store().setLoginReward(false);
    KXWelfare::refresh();
}
