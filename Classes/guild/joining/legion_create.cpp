/*
 * Lets the player name a guild, choose how to pay and send the request to found it. The tabs
 * merely set payKind_; CreateLegion reads it together with the name when "qd" is tapped. onCreated
 * either offers a way to more lollipops, shows the server's message, or marks the guild as founded
 * and has LegionManager open it. Leaving the panel brings back the NPC's dialogue if there is one.
 */
#include "Classes/guild/joining/legion_create.h"

#include "Classes/app/game_scene.h"
#include "Classes/guild/hall/legion_npc_menu.h"
#include "Classes/guild/joining/legion_table.h"
#include "Classes/guild/legion_manager.h"
#include "Classes/net/records/guild/legion_requests.h"
#include "Classes/settings/colours.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/text/text_input_ui.h"

namespace {

const PanelLayout kFoundingLayout{"pelk_zongmen/ui_zongmen4-1.gui.xml",
                                  {"mingzi", "jine", "jine100", "yongyou100", "tishi", "tishi2", "yuanbaochuangjian",
                                   "bangbangchuangjian", "qd", "close"}};
constexpr TextId kLollipopsOwned{24, 406};
constexpr u8 kTooFewLollipops = 100;  // a result
enum PayKind : u8 { kPayDiamonds = 1, kPayLollipops };

}  // namespace

LegionCreate* LegionCreate::node(const Terms& terms) {
    LegionCreate* const panel = initPanel(new LegionCreate(terms));
    showPanel(panel);
    return panel;
}

bool LegionCreate::init() {
    if (!openWindow(kFoundingLayout)) return false;
    onTap({{"qd", &LegionCreate::CreateLegion},
           {"close", &LegionCreate::turnBack},
           {"yuanbaochuangjian", [this] { choosePayment(kPayDiamonds); }},
           {"bangbangchuangjian", [this] { choosePayment(kPayLollipops); }}});
    onReply({{LCreateResponse::kCode, &LegionCreate::onCreated}});
    name_ = addNameInput(ui["mingzi"], kSand);
    // The input must exist by now, as onKeyboard reads its text.
    keyboard_.watch(name_.get(), std::bind_front(&LegionCreate::onKeyboard, this));
    ui["jine"].setText(terms_[0]);
    ui["jine100"].setText(terms_[1]);
    ui["yongyou100"].setText(kLollipopsOwned(terms_[2]));
    ui.makeTabs({"yuanbaochuangjian", "bangbangchuangjian"});
    // Brings the two price widgets in line with the payment chosen at the start; until a tab is
    // tapped both would otherwise stay as the layout has them.
    choosePayment(kPayDiamonds);
    return true;
}

void LegionCreate::onExit() {
    LegionNpcMenu::showAgain();
    Panel::onExit();
}

void LegionCreate::itemAction(UIComponent*, ActionEvent* event) {
    if (event && event->action && event->action->toString() == "confirm") openPanel("KXTwoDCode");
}

void LegionCreate::choosePayment(u8 kind) {
    payKind_ = kind;
    ui["yuanbaochuang100"].show(kind == kPayDiamonds);
    ui["bangbangtang100"].show(kind == kPayLollipops);
}

void LegionCreate::onKeyboard(bool open) {
    // The hint lies where the name goes, so it returns only when the keyboard is closed and
    // nothing was entered. Opening the keyboard also wipes the last reply's message.
    ui["tishi2"].show(!open && name_->getString().empty());
    if (open) ui["tishi"].setText("");
}

void LegionCreate::CreateLegion() {
    // After a success the panel can still be there for a moment, and another tap must not found a
    // second guild.
    if (!founded_)
        requestQuietly(LCreateResponse::kCode, [this] { LCreateRequest({name_->getString(), payKind_}).send(); });
}

void LegionCreate::onCreated(NetDataPackage* package) {
    // This result is handled before the reply is read, so it opens the sharing panel and leaves
    // the message line alone.
    if (package->getResult() == kTooFewLollipops) {
        if (GameScene* const scene = GameScene::getInstance()) scene->showShareLollipopUI();
        return;
    }
    const auto& reply = readLegionReply<LCreateResponse>(package);
    ui["tishi"].setText(reply.GetErrorMsg());
    if (!reply.ok) return;
    founded_ = true;
    // LegionTable hears of the founding too but stays out while this panel is open, so entering
    // the guild is left to these calls.
    LegionManager::Intance()->LM_GetUserInfo();
    LegionManager::Intance()->getLegionInfo(/*closeCurrent=*/true);
    LegionManager::Intance()->setOpenFlag(false);
}

void LegionCreate::turnBack() {
    setClosedEvent();
    // The list may not be open, as the panel can also be reached from the NPC's dialogue.
    if (const LegionTable* const list = LegionTable::getInstance()) list->pointAtQuickJoin();
}
