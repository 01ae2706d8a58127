/*
 * Keeps the foes' page in step with the server. Opening it sends a request, and the reply fills a
 * row for each foe and the count beside the hero. A tap on a row opens a menu about that foe. When
 * a foe has been added or removed, the page edits nothing itself but asks for the whole list
 * again, so the rows come from the server's last answer.
 */
#include "Classes/social/friends/foe_list_ui.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/social/foe_list_response.h"
#include "Classes/net/records/social/social_codes.h"
#include "Classes/social/friends/name_inputs.h"
#include "Classes/social/function_menu.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kFoesLayout{"pelk_shejiao/ui_chouren.gui.xml", {"chourenflist", "nrk"}};

enum FoeListReply : u16 { kFoeRemoved = 0x2213, kFoeList = 0xD053 };

constexpr TextId kFoeWithoutTime{0, 205};
constexpr std::size_t kMostFoes = 100;
constexpr int kFoeRemovedColour = 0xFFFF00;
constexpr char kToTheMinute = 1;

}  // namespace

bool FoeListUI::init() {
    if (!openList(kFoesLayout)) return false;
    showHero();
    ui["nrk"].scrollVertically();
    onTap({{"button1", [this] { showAbove(FoeNameInput::node()); }}});
    onReply(
        {{kFoeList, &FoeListUI::onList}, {kFoeAdded, &FoeListUI::askForList}, {kFoeRemoved, &FoeListUI::onRemoved}});
    askForList();
    return true;
}

void FoeListUI::askForList() { request(kFoeList, KXSenderHandler::getFoeList); }

// A failed reply leaves the rows and the count on display as they were.
void FoeListUI::onList(NetDataPackage* reply) {
    FoeListResponse list;
    list.read(reply);
    if (!reply->failed()) copyList(list.roles);
}

void FoeListUI::onRemoved(NetDataPackage* reply) {
    askForList();
    warn(markup(reply->popString()), kFoeRemovedColour);
}

void FoeListUI::copyList(const std::vector<ROLE_INFO>& foes) {
    fillRows(ui["nrk"], ui["chourenflist"], foes, std::bind_front(&FoeListUI::createListInfo, this));
    showListCount(ui["hysl"], foes.size(), kMostFoes);
}

// The row's action holds its own copy of the foe, because the list that onList read is a local and
// is gone before the player can tap. A negative foeSeconds is no duration and gets a fixed text
// instead.
void FoeListUI::createListInfo(Widget row, const ROLE_INFO& foe) {
    showListedPlayer(row, foe,
                     foe.foeSeconds < 0 ? kFoeWithoutTime.str()
                                        : KXUtilExt::getInstance()->secondToString(foe.foeSeconds, kToTheMinute));
    onChosen(row, [this, foe] { createMenuTop(foe); });
}

void FoeListUI::createMenuTop(const ROLE_INFO& foe) {
    using enum FunctionMenu::Function;
    std::vector<int> entries{kBlacklist, kRemoveFoe, kLookAt, kTrace};
    // Looking at a player is offered just for those online; an offline foe's menu keeps the other
    // entries in their order.
    if (!foe.online) std::erase(entries, kLookAt);
    showAbove(FunctionMenu::ofPlayer(FunctionMenu::kOfFoes, entries, foe.roleId, foe.name, touchPoint));
}
