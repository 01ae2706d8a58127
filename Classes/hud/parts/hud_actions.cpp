// What the buttons and dialogs of the HUD do.

#include "Classes/app/game_scene.h"
#include "Classes/device/game_sound_system.h"
#include "Classes/hud/parts/function_rows.h"
#include "Classes/hud/parts/hud_parts.h"
#include "Classes/hud/parts/quick_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/question.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/functions.h"
#include "VarskMobileCom/Ui/base_ui/component.h"
#include "kxtek/files/load_data.h"

namespace {

constexpr TextId kGiveUpProtection{6, 350};

struct HudPress {
    MainUI& hud;
    UIComponent* button;  // null when none was pressed
    int data;             // of a dialog's answer
};

void playTapSound() { GameSoundSystem::getInstance()->playUIEffect(kHudTapSound); }

void giveUpProtection() {
    KXSenderHandler::removePvpProtect();
    KXSenderHandler::killReq(1);
}

void togglePk(const HudPress&) {
    const bool wanted = !store().getClientPKMode();
    const User* const hero = running::hero();
    if (!wanted || !hero || !(hero->userPVPProtect() || hero->userReviveProtect()))
        return KXSenderHandler::killReq(wanted);
    askPlayer({.text = kGiveUpProtection,
               .yes = giveUpProtection,
               .color = kWarningRed,
               .event = DialogEvent::GiveUpProtection});
}

void openMarket(const HudPress&) {
    openPanel("NpcMarket::unclicked");  // as NpcMarket, with s_bIsClick cleared
    KXSenderHandler::isAuctionOpening();
}

void chooseLine(const HudPress& press) {
    if (press.button) KXSenderHandler::selectPelkLine(press.button->getTag());
    showNode(press.hud.getChildByTag(kBetterEquipmentTag), false);
}

void openInvitations(const HudPress& press) { press.hud.checkTeamInvite(); }

void openMail(const HudPress&) {
    if (!running::panels() || running::panels()->findOpen("KXMailUI")) return;
    store().panelCloseRequested = false;
    openFunction(kMailFunction);
    playTapSound();
}

void openAward(const HudPress&) {
    openPanel("GetAwardLevUI");
    playTapSound();
    writeData2();
}

void toggleDungeonRank(const HudPress& press) {
    playTapSound();
    press.hud.parts().rows.toggleDungeonRank();
}

void openLimitedOffer(const HudPress&) {
    playTapSound();
    if (GameScene* const scene = GameScene::getInstance()) scene->showRechargeLayer(/*closeCurrent=*/false, 0);
}

constexpr struct {
    std::string_view action;
    const char* panel;
    bool sounds;
} kHudOpeners[] = {
    {"pk", "SkillUI", false},
    {"openWeaponUnlock", "WeaponUnLockUI", false},
    {"teamAuction", "KXTeamAuction", false},
    {"quitMijing", "LeaveUnderCityUI", false},
    {"quitDungeon", "LeaveUnderCityUI", true},
    {"openTempBag", "TempBagUI", true},
    {"openBWFeat", "BigWorldRankUI", true},
    {"openBWScore", "BigWorldScoreUI", true},
    {"openBWBuff", "BigWorldBuffUI", true},
};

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
    {"dungeonRank", toggleDungeonRank},
    {"openMail", openMail},
    {"openAward", openAward},
    {"limited", openLimitedOffer},
    {"teamInvite", openInvitations},
    {"openYaoqing", openInvitations},
    {"add_ok", [](const HudPress& press) { KXSenderHandler::teamAddReply(true, press.data); }},
    {"add_no", [](const HudPress& press) { KXSenderHandler::teamAddReply(false, press.data); }},
    {"invite_ok", [](const HudPress& press) { KXSenderHandler::teamInviteReply(true, press.data); }},
    {"invite_no", [](const HudPress& press) { KXSenderHandler::teamInviteReply(false, press.data); }},
};

}  // namespace

void MainUI::itemAction(UIComponent* source, ActionEvent* event) {
    if (!event || !event->action) return;
    const std::string& action = event->action->toString();
    const auto data = static_cast<int>(reinterpret_cast<std::intptr_t>(event->action->getActionData()));
    for (const auto& entry : kHudActions)
        if (entry.action == action) return entry.run({*this, source, data});
    for (const auto& entry : kHudOpeners) {
        if (entry.action != action) continue;
        if (entry.sounds) playTapSound();
        return void(openPanel(entry.panel));
    }
}

void MainUI::goOnHook() {
    if (store().isAutoFighting())
        store().autoFightActionStop(/*tellServer=*/true);
    else
        openPanel("AutoFightUI");
}
