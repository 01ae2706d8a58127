/*
 * Shows three shortcuts, the third of which wears one of three faces for meditation: begin, resume
 * or sitting. Taps go to the stalls, the auction house or meditate(). A tap itself doesn't change
 * the face: that happens when the server's replies arrive, or when update() sees that the hero no
 * longer meditates.
 */
#include "Classes/hud/panels/kx_fast_activity_panel.h"

#include "Classes/hud/main_ui.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/units/hero/errands.h"
#include "Classes/units/hero/user.h"
#include "Classes/welfare/welfare_codes.h"
#include "Classes/world/functions.h"
#include "Classes/world/game_world.h"
#include "kxtek/net/net_data_package.h"

namespace {

// The faces of the third shortcut.
constexpr char kGoMeditate[] = "gnThird";
constexpr char kResumeMeditation[] = "gnThird2";
// No tap is bound to this face.
constexpr char kMeditating[] = "gnThird3";

const PanelLayout kShortcutLayout{"pelk_mainui/ui_gongneng_1.gui.xml",
                                  {"gnbtns", "gnFirst", "gnSecond", kGoMeditate, kResumeMeditation, kMeditating}};

constexpr TextId kNoMeditationAtStall{1, 2046};
constexpr int kMeditatePoint = 315;
constexpr int kResumePoint = 9999;

void standUp() {
    if (User* const hero = running::hero()) hero->endMeditation();
}

// Does nothing without a world or while the panel "HaveSitUI" is open, and just warns if the hero
// runs a stall. A resumed sitting passes 0 on, a new one an empty optional.
void meditate(bool resume) {
    GameWorld* const world = running::world();
    if (!world || isPanelOpen("HaveSitUI")) return;
    if (store().heroBusyState() == kHeroRunsStall) return warn(kNoMeditationAtStall);
    errands::meditate(*world, resume ? std::optional<u64>(0) : std::nullopt);
}

void openStalls() {
    if (mayOpenStall()) openFunction(kStallFunction);
}

void openAuctionHouse() { openFunction(kMarketFunction); }

}  // namespace

// A panel that can't be made sets instance_ to null, even if an earlier one is still there.
KXFastActivityPanel* KXFastActivityPanel::node() { return instance_ = initPanel(new KXFastActivityPanel); }

KXFastActivityPanel::~KXFastActivityPanel() {
    // An older panel may go after a newer one was made; it must not wipe out the newer one's
    // pointer.
    if (instance_ == this) instance_ = nullptr;
}

bool KXFastActivityPanel::init() {
    if (!openHud(kShortcutLayout, {"gnbtns"})) return false;
    onTap({
        {"gnFirst", &openStalls},
        {"gnSecond", &openAuctionHouse},
        {kGoMeditate, [] { meditate(/*resume=*/false); }},
        {kResumeMeditation, [] { meditate(/*resume=*/true); }},
    });
    onReply({
        {kSitReply, &KXFastActivityPanel::onSitReply},
        {kSitEnded, &KXFastActivityPanel::onSitEnded},
    });
    ui[kGoMeditate].showRedPoint(kMeditatePoint);
    ui[kResumeMeditation].showRedPoint(kResumePoint);
    RedPoints::updateFuncRedWithDetail(kResumePoint, 1);

    // Shortcuts count from 1, actionFly from 0: both tappable faces of shortcut 3 read
    // actionFly[2]. A button needs the level and a 0 there. This is worked out once, so a later
    // change of level doesn't reach the buttons from here.
    const UserData& player = store();
    for (const auto& [button, shortcut] :
         {std::pair{"gnFirst", 1}, {"gnSecond", 2}, {kGoMeditate, 3}, {kResumeMeditation, 3}})
        ui[button].enable(player.level >= MainUI::getShortcutOpenLevel(shortcut) &&
                          player.actionFly[shortcut - 1] == 0);
    showFace(player.sitTimes != 0 ? kResumeMeditation : kGoMeditate);
    scheduleUpdate();
    return true;
}

/// His death ends a sitting, too, and nobody tells of that.
void KXFastActivityPanel::update(float) {
    if (ui[kMeditating].isShown() && store().heroBusyState() != kHeroMeditates) showFace(kResumeMeditation);
}

// The names are compared as text, and showing one face hides the other two.
void KXFastActivityPanel::showFace(const std::string& face) {
    for (const char* const each : {kGoMeditate, kResumeMeditation, kMeditating}) ui[each].show(each == face);
}

void KXFastActivityPanel::onSitEnded() {
    showFace(kResumeMeditation);
    standUp();
}

void KXFastActivityPanel::onSitReply(NetDataPackage* package) {
    // Both bytes must be read, in this order, before failed() can tell whether the package held
    // them. Seated shows the sitting face and stores 1; gained alone stores 0 and returns to the
    // first face; neither changes nothing.
    const bool gained = package->popAnByte() != 0;
    const bool seated = package->popAnByte() != 0;
    if (package->failed()) return;
    if (!seated && !gained) return;
    store().sitTimes = seated;
    showFace(seated ? kMeditating : kGoMeditate);
}
