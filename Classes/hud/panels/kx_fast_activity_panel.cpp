#include "Classes/hud/panels/kx_fast_activity_panel.h"

#include "Classes/hud/main_ui.h"
#include "Classes/hud/panels/hud_layout.h"
#include "Classes/map/tiles.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/units/follow_target.h"
#include "Classes/units/user.h"
#include "Classes/world/functions.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/ui_edit/panel_layout.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "kxtek/layout/component.h"
#include "kxtek/net/net_data_package.h"

namespace {

// The faces of the third shortcut.
constexpr char kGoMeditate[] = "gnThird";
constexpr char kResumeMeditation[] = "gnThird2";
constexpr char kMeditating[] = "gnThird3";

const PanelLayout kShortcutLayout{"pelk_mainui/ui_gongneng_1.gui.xml",
                                  {"gnbtns", "gnFirst", "gnSecond", kGoMeditate, kResumeMeditation, kMeditating}};

enum ShortcutCode : u16 { kSitReply = 0x4602, kSitEnded = 0x4604, kSitIsFree = 0x460E };
constexpr TextId kNoMeditationAtStall{1, 2046};
constexpr int kMeditatePoint = 315;
constexpr int kResumePoint = 9999;
constexpr u32 kRunsStall = 2;

/// False when he didn't sit.
bool standUp() {
    constexpr int kMeditationGlowTag = 1111;
    User* const hero = runningHero();
    if (!hero || !hero->getChildByTag(kMeditationGlowTag)) return false;
    hero->removeChildByTag(kMeditationGlowTag);
    hero->changeToWatting();
    return true;
}

void walkToMeditation(GameWorld& world, bool resume) {
    UserData& player = store();
    User& hero = *world.getUser();
    if (!resume) {
        player.flyActionActive = false;
        hero.autoRunTileX = static_cast<u16>(player.sitAreaTileX);
        hero.autoRunTileY = static_cast<u16>(player.sitAreaTileY);
    }
    const KXPoint centre = tileCentre(static_cast<int>(player.sitAreaTileX), static_cast<int>(player.sitAreaTileY));
    hero.setAutoRun(world.caculateAutoRun(hero.getPosition(), centre), /*show=*/true);
    player.autoRunDoneAction = resume ? 2 : 1;
}

void meditate(bool resume) {
    GameWorld* const world = running::world();
    if (!world || store().haveSitOpen) return;
    if (store().heroBusyState == kRunsStall) return warn(kNoMeditationAtStall);
    if (!GameWorld::CheckIsInArea()) return walkToMeditation(*world, resume);
    openPanel("HaveSitUI");
    if (resume) KXSenderHandler::reqHaveSit(0);
}

}  // namespace

KXFastActivityPanel* KXFastActivityPanel::node() {
    auto* const panel = engine::autoreleased(new KXFastActivityPanel);
    return panel->init() ? instance_ = panel : nullptr;
}

KXFastActivityPanel::KXFastActivityPanel() : replies_(this, {kSitReply, kSitEnded, kSitIsFree}) {}

KXFastActivityPanel::~KXFastActivityPanel() {
    if (instance_ == this) instance_ = nullptr;
}

bool KXFastActivityPanel::init() {
    surface_ = openHudLayout(kShortcutLayout, *this, this, {"gnbtns"});
    if (!surface_) return false;
    meditatePoint_ = {kMeditatePoint, surface_->getUINode(kGoMeditate)};
    resumePoint_ = {kResumePoint, surface_->getUINode(kResumeMeditation)};
    RedPoints::updateFuncRedWithDetail(kResumePoint, 1, 0);

    const UserData& player = store();
    for (const auto& [button, shortcut] :
         {std::pair{"gnFirst", 1}, {"gnSecond", 2}, {kGoMeditate, 3}, {kResumeMeditation, 3}})
        uiEnableBtn(surface_, button,
                    player.level >= MainUI::getShortcutOpenLevel(shortcut) && player.actionFly[shortcut - 1] == 0);
    showFace(player.sitTimes != 0 ? kResumeMeditation : kGoMeditate);
    return true;
}

void KXFastActivityPanel::showFace(const std::string& face) {
    for (const char* const each : {kGoMeditate, kResumeMeditation, kMeditating})
        uiShowNode(surface_, each, each == face);
}

void KXFastActivityPanel::onTouchInUE(const std::string& name, UIBaseComponent*) {
    if (name == "gnFirst") openFunction(kStallFunction);
    if (name == "gnSecond") {
        openFunction(kMarketFunction);
        store().panelCloseRequested = false;
    }
    if (name == kGoMeditate || name == kResumeMeditation) meditate(name == kResumeMeditation);
}

void KXFastActivityPanel::onReceived(NetDataPackage* package) {
    if (package->getType() == kSitIsFree) {
        store().sitFree = package->popAnByte() != 0;
    } else if (package->getResult() != 0) {
        return;  // the meditation panel tells why
    } else if (package->getType() == kSitReply) {
        onSitReply(package);
    } else {
        showFace(kResumeMeditation);
        standUp();
    }
}

void KXFastActivityPanel::onSitReply(NetDataPackage* package) {
    const bool gained = package->popAnByte() != 0;
    const bool seated = package->popAnByte() != 0;
    if (package->failed()) return;
    UserData& player = store();
    if (seated || gained) {
        player.sitTimes = seated;
        showFace(seated ? kMeditating : kGoMeditate);
    }
    if (player.haveSitOpen) return;
    openPanel("HaveSitUI");
    if (seated || !standUp()) return;
    player.haveSitRequested = false;
    player.heroBusyState = 0;
}
