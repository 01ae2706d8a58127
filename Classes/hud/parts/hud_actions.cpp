// What the dialogs of the HUD do, and those buttons that stand in no row.

#include <algorithm>

#include "Classes/app/game_scene.h"
#include "Classes/hud/parts/function_rows.h"
#include "Classes/hud/parts/hud_parts.h"
#include "Classes/hud/parts/quick_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/question.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/units/hero/user.h"
#include "VarskMobileCom/Ui/base_ui/component.h"
#include "kxtek/files/load_data.h"

namespace {

// Turns the action name of a pressed button or an answered dialog into a call. itemAction offers
// the name to the function rows and then looks it up in kHudActions, whose functions share one
// signature and get the HUD, the button and the dialog's number in a HudPress. A name that neither
// knows is ignored.
constexpr TextId kGiveUpProtection{6, 350};

struct HudPress {
    MainUI& hud;
    UIComponent* button;  // null when none was pressed
    int data;             // of a dialog's answer
};

// Serves both the yes of togglePk's question and the dopvp action, which asks nothing. The
// protection is given up before the mode is requested.
void giveUpProtection() {
    KXSenderHandler::removePvpProtect();
    KXSenderHandler::killReq(1);
}

// Switching off, or switching on without protection, is requested at once. With the mode off and a
// protected hero, only the question appears, and nothing is sent unless the answer is yes.
void togglePk(const HudPress&) {
    const bool wanted = !store().getClientPKMode();
    const User* const hero = running::hero();
    if (!wanted || !hero || !(hero->userPVPProtect() || hero->userReviveProtect()))
        return KXSenderHandler::killReq(wanted);
    askPlayer({.text = kGiveUpProtection, .yes = giveUpProtection, .event = DialogEvent::GiveUpProtection});
}

void openMarket(const HudPress&) {
    openPanel("NpcMarket::unclicked");  // as NpcMarket, with s_bIsClick cleared
    KXSenderHandler::isAuctionOpening();
}

void chooseLine(const HudPress& press) {
    // The button's tag is the number of the line. Without a button nothing is sent, but the node
    // below is hidden all the same.
    if (press.button) KXSenderHandler::selectPelkLine(press.button->getTag());
    showNode(press.hud.getChildByTag(kBetterEquipmentTag), false);
}

void openAward(const HudPress&) {
    openPanel("GetAwardLevUI");
    playHudTap();
    writeData2();
}

void openLimitedOffer(const HudPress&) {
    playHudTap();
    if (GameScene* const scene = GameScene::getInstance()) scene->showRechargeLayer(/*closeCurrent=*/false, 0);
}

// The lambdas can't capture, because run is a plain function pointer; whatever an action needs has
// to come through HudPress. With two entries of the same name, the first would win.
constexpr struct {
    std::string_view action;
    void (*run)(const HudPress&);
} kHudActions[] = {
    {"fastFunc", [](const HudPress& press) { press.hud.parts().quickSlots.onPressed(press.button); }},
    {"fastFuncDelete", [](const HudPress& press) { press.hud.parts().quickSlots.resetFastFuncPanel(press.button); }},
    {"openMarket", openMarket},
    {"chooseLine", chooseLine},
    {"openpk", togglePk},
    {"dopvp", [](const HudPress&) { giveUpProtection(); }},
    {"onhook", [](const HudPress&) { MainUI::goOnHook(); }},
    {"openAward", openAward},
    {"limited", openLimitedOffer},
    {"openYaoqing", [](const HudPress& press) { press.hud.checkTeamInvite(); }},
    {"pk", [](const HudPress&) { openPanel("SkillUI"); }},
    {"quitMijing", [](const HudPress&) { openPanel("LeaveUnderCityUI"); }},
    {"add_ok", [](const HudPress& press) { KXSenderHandler::teamAddReply(/*accept=*/true, press.data); }},
    {"add_no", [](const HudPress& press) { KXSenderHandler::teamAddReply(/*accept=*/false, press.data); }},
    {"invite_ok", [](const HudPress& press) { KXSenderHandler::teamInviteReply(/*accept=*/true, press.data); }},
    {"invite_no", [](const HudPress& press) { KXSenderHandler::teamInviteReply(/*accept=*/false, press.data); }},
};

}  // namespace

void MainUI::itemAction(UIComponent* source, ActionEvent* event) {
    if (!event || !event->action) return;
    const std::string& action = event->action->toString();
    // The action carries its number in the place of a pointer. A pointer can't be cast straight to
    // int by static_cast, hence the step through intptr_t.
    const auto data = static_cast<int>(reinterpret_cast<std::intptr_t>(event->action->getActionData()));
    // The rows come first, so a name they know never reaches the table, even if it stood there
    // too.
    if (parts().rows.press(action)) return;
    const auto found = std::ranges::find(kHudActions, action, [](const auto& entry) { return entry.action; });
    if (found != std::end(kHudActions)) found->run({*this, source, data});
}

// Works as a switch only in one direction: a running auto fight is stopped here, but otherwise
// just the panel opens and no fight is started.
void MainUI::goOnHook() {
    if (store().isAutoFighting())
        store().autoFightActionStop(/*tellServer=*/true);
    else
        openPanel("AutoFightUI");
}
