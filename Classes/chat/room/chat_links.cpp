/*
 * Reads a tapped link, a string of key and value pairs, and acts on the first meaning that fits.
 * The order of the tests decides: the two kinds of packets, then a place on the map, then an item
 * or the sender. The dungeon and auction keys are looked at after that last step and not instead
 * of it, so one tap can both open a panel and ask for a dungeon's drops.
 */
#include "Classes/chat/room/chat_links.h"

#include <cstdlib>

#include "Classes/app/main_controller.h"
#include "Classes/chat/chat_markup.h"
#include "Classes/items/detail/item_detail.h"
#include "Classes/map/tiles.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/social/function_menu.h"
#include "Classes/social/gifts/rob_money_date.h"
#include "Classes/store/login_data.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_tools.h"

namespace {

class ChatLink {
  public:
    explicit ChatLink(const std::string& pairs) : pairs_(pairs) {}

    [[nodiscard]] std::string text(const char* key) const { return chatMarkup::linkValue(pairs_, key); }
    // A key with an empty value counts as missing.
    [[nodiscard]] bool has(const char* key) const { return !text(key).empty(); }
    /// Cut to the type; 0 when it is missing.
    template <class Number>
    [[nodiscard]] Number number(const char* key) const {
        // Text that doesn't begin with a number also gives 0. As u16, 65537 becomes 1; "-1" wraps
        // around in the unsigned result and turns into -1 again as s32.
        return static_cast<Number>(std::strtoull(text(key).c_str(), nullptr, 10));
    }

  private:
    // Only a reference: the string must outlive the link, which here never leaves followChatLink.
    const std::string& pairs_;
};

void walkToLinkedPlace(const ChatLink& link) {
    GameWorld* const world = running::world();
    if (!world || !world->getUser()) return;
    worldTools::takeFromScript(*world);
    // The link's coordinates are finer than the tiles that setAutoRun takes, hence the division.
    // Keys that are missing go in as 0.
    world->setAutoRun(link.number<u16>("mapid="), link.number<u16>("cx=") / kTileSize,
                      link.number<u16>("cy=") / kTileSize, link.number<u32>("lineid="), link.text("lineName="),
                      link.number<u32>("sellerId="));
}

void showLinkedItem(const ChatLink& link) {
    const auto item = link.number<u64>("ird=");
    showPanel(link.has("sellerId=") ? ItemDetail::chatNodeBySellerId(link.number<u32>("sellerId="), item)
                                    : ItemDetail::chatNodeByUnitId(link.number<s32>("logicId="), item));
}

void openSendersMenu(const ChatLink& link, const engine::Point& point, FriendOffer offer) {
    const auto sender = link.number<u32>("r=");
    if (!link.has("name=") || sender == ownRoleId()) return;
    std::vector<int> entries{FunctionMenu::kChat, FunctionMenu::kLookAt, FunctionMenu::kInvite};
    if (store().isFriendUnlocked()) {
        // For OwnNation a sender from elsewhere gets no friend entry but can still be blacklisted.
        // While friends are locked, both entries are left out.
        if (offer == FriendOffer::AnyNation || link.number<int>("nation=") == store().nation)
            entries.push_back(FunctionMenu::kBefriend);
        entries.push_back(FunctionMenu::kBlacklist);
    }
    entries.push_back(FunctionMenu::kWriteMail);
    showPanel(FunctionMenu::ofPlayer(FunctionMenu::kOfChat, entries, sender, link.text("name="), point));
}

void showItemOrSender(const ChatLink& link, const engine::Point& point, FriendOffer offer) {
    if (link.has("ird=")) return showLinkedItem(link);
    // From here on a link needs a sender; an item with "ird=" was shown without one.
    if (link.number<u32>("r=") == 0) return;
    if (link.has("trd=")) return showPanel(ItemDetail::chatNodeByTempId(link.number<int>("trd=")));
    // A "prd=" link does nothing here, not even open the menu of its sender.
    if (!link.has("prd=")) openSendersMenu(link, point, offer);
}

}  // namespace

bool followChatLink(const std::string& pairs, const engine::Point& point, FriendOffer offer) {
    const ChatLink link(pairs);
    if (link.has("redid=")) {
        // Without an instance the tap is still used up and doesn't fall through to the sender's
        // menu.
        if (RobMoneyDate* const packets = RobMoneyDate::getInstence()) packets->checkNumber(link.number<u64>("redid="));
        return false;
    }
    if (link.has("redenvelope_id=")) {
        KXSenderHandler::robLegionRedpack(link.number<u64>("redenvelope_id="));
        return false;
    }
    if (link.has("mapid=")) {
        walkToLinkedPlace(link);
        return true;
    }
    showItemOrSender(link, point, offer);
    if (link.has("dungeon=")) {
        KXSenderHandler::getDungeonDropInfo(link.number<u16>("dungeon="));
        return true;
    }
    if (link.has("auction=")) openPanel("NpcMarket");
    return false;
}
