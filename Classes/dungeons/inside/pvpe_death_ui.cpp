/*
 * Shows the fallen hero a countdown with two ways on, a revival or the way home, and sends his
 * choice to the server. The constructor reads the whole message before init builds the window,
 * because the labels and the automatic revival depend on its fields. Both buttons end in choose or
 * in a request to leave, and neither closes the panel: it waits for the reply about leaving or for
 * the news that this hero has revived. The update runs beside this and goes home for him when the
 * time is up in a dungeon.
 */
#include "Classes/dungeons/inside/pvpe_death_ui.h"

#include "Classes/combat/defend_self_ai.h"
#include "Classes/dungeons/dungeon_codes.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/message/kx_top_message.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/world_codes.h"
#include "Classes/world/world_texts.h"
#include "Classes/world/world_tools.h"
#include "Classes/world/yq_event_manager.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"

namespace {

const PanelLayout kFallenLayout{"pelk_tongyong/ui_tongyong_death_1.gui.xml", {"death_btn1", "death_btn2", "no6"}};

// These values go to the server as they are, through deadSelect.
enum FallenChoice : u8 { kReturn = 0, kPlainRevival = 1, kRevivalInDungeon = 3 };
enum FallenBy : u8 { kByTheDungeon = 1, kByAPlayer = 2 };

const HookFilling kFallenHook{
    showDeathUI, [](NetDataPackage* package) { showPanel(PVPEDeathUI::node(package, PVPEDeathUI::kInDungeon)); }};

}  // namespace

PVPEDeathUI* PVPEDeathUI::node(NetDataPackage* package, int variant) {
    return initPanel(new PVPEDeathUI(package, variant));
}

PVPEDeathUI::PVPEDeathUI(NetDataPackage* package, int variant) : inDungeon_(variant == kInDungeon) {
    u32 seconds = 0;
    ServerText unusedText;
    u16 reviveCount = 0;
    // The fields must be read in the order of the message. The text and reviveCount aren't used,
    // but price_ lies behind them.
    readFields(package, seconds, killKind_, killerName_, revivesLeft_, unusedText, reviveCount, price_);
    timeLeft_ = static_cast<float>(seconds);
}

bool PVPEDeathUI::init() {
    if (!open(kFallenLayout)) return false;
    setHoldsGame(true);
    onTap({{"death_btn1", &PVPEDeathUI::askToGoHome}, {"death_btn2", &PVPEDeathUI::askToRevive}});
    // The news of a revival can concern another unit, so the id is compared with the hero's before
    // the panel closes.
    const auto onRevived = [this](NetDataPackage* package) {
        const User* const hero = running::hero();
        if (hero && package->popUnitId() == hero->getUnitId()) closeAtOnce();
    };
    onReply({{kLeaveDungeonReply, &PVPEDeathUI::leave},
             {kUnitRevives, onRevived},
             {kLineAcross, &worldTools::wayAnswered}});
    showNotice();
    scheduleUpdate();
    // Nobody needs to be asked here: revivesByItself holds only while auto fight is on, its
    // setting allows it, a revival is left and the price is 0.
    if (!revivesByItself()) return true;
    choose(kRevivalInDungeon);
    KXSenderHandler::startAutoFight();
    return true;
}

void PVPEDeathUI::showNotice() {
    ui["close"].hide();
    ui.showAll({"no7", "no8"});
    ui.showAll({"biaoti1", "name", "namekuang"}, killKind_ == kByAPlayer);
    ui["name"].setText(killerName_);
    ui["no8"].setText(revivesLeft_);
    ui["djnumber"].setText(store().getDiamond());
    ui["no6"].setText(price_);

    const bool usedUp = revivesLeft_ == 0;
    const bool dungeonLook = killKind_ == kByTheDungeon;
    const Widget button = ui["death_btn2"].enable(!usedUp);
    // With revivals left and no dungeon look, the layout's own picture stays. Otherwise the file
    // name is put together: used up in a dungeon gives "10_1.png", used up by a player "10.png",
    // still possible in a dungeon "1_1.png".
    if (!usedUp && !dungeonLook) return;
    button.clearFrame().setPicture(
        kxStringFormat("pelkui/res/picture/mijing/{0%d}{1%s}.png", usedUp ? 10 : 1, dungeonLook ? "_1" : ""));
}

bool PVPEDeathUI::revivesByItself() const {
    const DefendSelfAI* const settings = store().getProtectionAI();
    return store().isAutoFighting() && settings && settings->getAutoReliveState() && revivesLeft_ > 0 && price_ == 0;
}

void PVPEDeathUI::update(float dt) {
    // Who has paid isn't thrown out before the answer comes.
    if (hasChosen_ && KXTopMessage::getInstance()->getIsNetWaitting()) return;
    if (timeLeft_ <= 0) {
        // Unscheduled before going home, so that the request is sent once and not on every frame.
        // The plain variant merely stops counting and stays open.
        unscheduleUpdate();
        if (inDungeon_) goHome();
        return;
    }
    timeLeft_ -= dt;
    // The message can carry more seconds than an int holds, so the value is clamped before the
    // cast. The fraction is cut off: 4.9 shows 4. The label is rewritten only when the whole
    // second changes, and the initial -1 lets even a 0 through.
    const int seconds = static_cast<int>(std::clamp(timeLeft_, 0.0f, 1e9f));
    if (seconds == shownSeconds_) return;
    shownSeconds_ = seconds;
    ui["biaoti3"].setText(seconds);
}

void PVPEDeathUI::askToRevive() {
    // A free revival needs no consent; only one that costs diamonds asks first.
    if (price_ == 0) return revive();
    YQPopComponent* const dialog = ask({.text = kPayToRevive, .yes = [this] { revive(); }});
    Widget(dialog ? dialog->getSurfaceNode() : nullptr)["xiaohao"].show()["num"].setText(price_);
}

void PVPEDeathUI::askToGoHome() {
    ask({.text = kReallyGoHome, .yes = [this] { goHome(); }});
}

/// Not before the server has agreed: a dead hero has no other way out.
void PVPEDeathUI::leave() {
    YQEventManager::getEventManager()->clearEvents();
    setClosed();
}

void PVPEDeathUI::choose(u8 choice) {
    // Set before the waiting begins, since update stops the countdown only when a choice and a
    // pending answer come together.
    hasChosen_ = true;
    worldTools::waitForWay([choice] { KXSenderHandler::deadSelect(choice); });
}

void PVPEDeathUI::revive() { choose(inDungeon_ ? kRevivalInDungeon : kPlainRevival); }

void PVPEDeathUI::goHome() {
    if (!inDungeon_) return choose(kReturn);
    // The panel stays open here; leave closes it when this reply arrives.
    request(kLeaveDungeonReply, KXSenderHandler::leaveUnderCity);
}
