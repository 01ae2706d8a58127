/*
 * Offers the rest of the game one object, made on first use, through which it reaches the guild's
 * operations. Requests for panels, the NPC's dialogue and leaving go on to the LegionOP that this
 * object owns, and that one does the work. Two panel openers and a store hook are registered at
 * start-up, so menus and the change of role arrive here by the same way. The static forget
 * functions act on an existing object and create none.
 */
#include "Classes/guild/legion_manager.h"

#include "Classes/guild/legion_help.h"
#include "Classes/guild/legion_op.h"
#include "Classes/store/running.h"
#include "Classes/store/store_hooks.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/panel/openers.h"

namespace {

constexpr TextId kJoinAGuild{9, 17};
constexpr TextId kFoundAGuild{9, 18};
constexpr TextId kTheDeclaration{9, 19};
constexpr TextId kLeaveTheGuild{9, 22};
constexpr TextId kListOfGuilds{9, 24};

/// The argument tells whether the front panel closes: what opens shows itself.
template <void (LegionManager::*Open)(bool closeCurrent)>
MenuController* openByManager(const OpenerArgs& args) {
    (LegionManager::Intance()->*Open)(args[0] != 0);
    return nullptr;
}

const PanelOpener kGuildWindowOpener{"LegionManager::LM_LegionInfo", openByManager<&LegionManager::LM_LegionInfo>};
const PanelOpener kGuildListOpener{"LegionManager::createLegionList", openByManager<&LegionManager::createLegionList>};
const HookFilling kForgetGuildHook{hooks::forgetGuild, LegionManager::forgetRole};

}  // namespace

LegionManager* LegionManager::Intance() {
    if (!LO) LO = new LegionManager;
    return LO;
}

// LegionOP keeps a reference to the centre, so notifyCenter_ has to stay declared before
// operations_: it is then built first and destroyed last.
LegionManager::LegionManager() : operations_(std::make_unique<LegionOP>(notifyCenter_)) {}

LegionManager::~LegionManager() { LO = nullptr; }

void LegionManager::forgetRole() {
    if (!LO) return;
    LO->npcId_ = 0;
    LO->operations_->forget();
}

void LegionManager::forgetInvitations() {
    if (LO) LO->operations_->forgetInvitations();
}

void LegionManager::createLegionList(bool closeCurrent) { operations_->Table(closeCurrent); }

void LegionManager::createLegion() { operations_->PreCreate(); }

void LegionManager::getLegionInfo(bool closeCurrent) { operations_->GetInfo(closeCurrent); }

void LegionManager::LM_GetUserInfo() { operations_->GetUserInfo(); }

bool LegionManager::LM_IsCanInvite() const { return LegionOP::GetRight(LegionOP::kInviteRight); }

// The id 0 stands for no NPC, which is what LM_Menu3 passes after forgetRole has cleared the kept
// one.
void LegionManager::DeclarationItem(u64 npc) {
    if (npc != 0) operations_->Declaration(npc);
}

void LegionManager::DisbandItem(u64 npc) {
    if (npc != 0) operations_->Disband(npc);
}

void LegionManager::QuitLegionItem() { operations_->Quit(); }

void LegionManager::LM_Menu4() {
    if (LegionHelp::isMember(store().guildPost)) QuitLegionItem();
}

LegionNpcMenu* LegionManager::LM_GetMenu(NpcInterController* controller, Npc* npc) {
    return operations_->CreateMenu(controller, npc);
}

// Posts 0 and 1 get the list, the declaration and leaving; 2 to 6 get the list and leaving; from 7
// on the player is no member and gets joining and founding.
std::string LegionManager::LM_GetLegionMenuTitle(int index) {
    const u8 position = store().guildPost;
    const bool member = LegionHelp::isMember(position);
    if (index == kListEntry) return (member ? kListOfGuilds : kJoinAGuild).str();
    if (index == kCreateEntry && !member) return kFoundAGuild.str();
    if (index == kDeclarationEntry && LegionHelp::isLeading(position)) return kTheDeclaration.str();
    if (index == kLeaveEntry && member) return kLeaveTheGuild.str();
    return "";
}
