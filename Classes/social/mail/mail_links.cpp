/*
 * Carries out a link from a mail's text. followMailLink goes through the table of keys in order,
 * and the first key with a value picks the function that acts on the link. That function gets the
 * whole link, so it can read further keys, and answers whether the mail window is to close; the
 * closing itself is left to the caller.
 */
#include "Classes/social/mail/mail_links.h"

#include <cstdlib>

#include "Classes/chat/chat_markup.h"
#include "Classes/items/item_slots.h"
#include "Classes/map/tiles.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/social/child_menu_ui.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/world/functions.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_tools.h"
#include "kxtek/base/strings.h"
#include "kxtek/platform/cc_platform_config_ext.h"

namespace {

constexpr TextId kReallyMakeFoe{7, 200};

struct MailLink {
    [[nodiscard]] int number(std::string_view key) const {
        // A key that is missing or has no number gives 0.
        return static_cast<int>(std::strtol(chatMarkup::linkValue(data, key).c_str(), nullptr, 10));
    }

    // The link and the asker are only borrowed for the length of the call, so nothing that runs
    // later may hold on to them.
    const std::string& data;
    std::string value;  // of the key that decides
    const std::function<void(Question)>& ask;
};

enum MailWindow : bool { kStays, kCloses };

MailWindow runToPlace(const MailLink& link) {
    if (GameWorld* const world = running::world()) {
        worldTools::takeFromScript(*world);
        // The link gives its position in finer units than tiles, and the division drops the rest:
        // if a tile were 20 wide, cx=119 would be tile 5.
        world->setAutoRun(static_cast<u16>(link.number("mapid=")), static_cast<u16>(link.number("cx=") / kTileSize),
                          static_cast<u16>(link.number("cy=") / kTileSize), 0, "", 0);
    }
    return kCloses;
}

// A template, so that each function number with its answer becomes a plain function that fits into
// the table.
template <int Function, MailWindow Window = kCloses>
MailWindow toFunction(const MailLink&) {
    openFunction(Function);
    return Window;
}

MailWindow toPanel(const char* name, const OpenerArgs& args = {}) {
    openPanel(name, args);
    return kCloses;
}

/// Inside the social window its tab of friends takes the place of the mail.
MailWindow toFriends(const MailLink&) {
    // Asked before the function opens, as opening it can change the answer.
    const bool inSocialWindow = ChildMenuUI::getInstance();
    openFunction(kFriendFunction);
    return inSocialWindow ? kStays : kCloses;
}

MailWindow toStalls(const MailLink& link) { return mayOpenStall() ? toFunction<kStallFunction>(link) : kStays; }

MailWindow showLinkedItem(const MailLink& link) {
    u64 itemId = 0;
    // A value that is no number opens nothing, and the mail stays.
    if (!stringToU64(link.value, itemId)) return kStays;
    showItemDetail(itemId);
    return kCloses;
}

MailWindow offerFoe(const MailLink& link) {
    // The role id is copied into the answer, because the link is gone by the time the player says
    // yes. The window stays open, since the question is asked through it.
    if (u32 roleId = 0; stringToU32(link.value, roleId))
        link.ask({.text = kReallyMakeFoe(chatMarkup::linkValue(link.data, "pname=")),
                  .yes = [roleId] { KXSenderHandler::addFoeByID(static_cast<s32>(roleId)); }});
    return kStays;
}

/// The first key that has a value decides.
constexpr struct {
    // The order matters: a link with both "mapid=" and "itemuid=" runs to the place and shows no
    // item.
    std::string_view key;
    MailWindow (*follow)(const MailLink&);
} kMailLinks[] = {
    {"mapid=", runToPlace},
    {"rolebag=", toFunction<kBagFunction, kStays>},
    {"zhanling=", toFunction<kWarSpiritFunction>},
    {"jiaoyihang=", toFunction<kMarketFunction, kStays>},
    {"zudui=", toFunction<kTeamFunction>},
    {"dailymission=", [](const MailLink&) { return toPanel("KXDailyMission", {0}); }},
    {"welfare=", [](const MailLink&) { return toPanel("KXWelfare"); }},
    {"chongzhi=", [](const MailLink&) { return showRecharge(), kCloses; }},
    {"huodong=", [](const MailLink&) { return KXSenderHandler::requestHuodongInfo(), kCloses; }},
    {"yaoshuipu=", toFunction<kMallFunction>},
    {"hecheng=", toFunction<kCraftingFunction>},
    {"mofang=", toFunction<kMagicCubeFunction>},
    {"qianghua=", toFunction<kEquipGrowthFunction>},
    {"chengjiu=", toFunction<kAchievementFunction>},
    {"pelk=", toFunction<kSkillFunction>},
    {"haoyou=", toFriends},
    {"zongmen=", toFunction<kGuildFunction>},
    {"baitan=", toStalls},
    {"fenxiang=", [](const MailLink&) { return toPanel("KXTwoDCode"); }},
    {"itemuid=", showLinkedItem},
    {"chouren=", offerFoe},
    {"web=", [](const MailLink& link) { return CCPlatformConfigExt::openURL(link.value), kCloses; }},
};

}  // namespace

bool followMailLink(const std::string& link, const std::function<void(Question)>& ask) {
    // For "rolebag=1|" the key "mapid=" has no value, so "rolebag=" decides: the bag opens, and
    // the result is false.
    for (const auto& [key, follow] : kMailLinks)
        if (std::string value = chatMarkup::linkValue(link, key); !value.empty())
            return follow({link, std::move(value), ask}) == kCloses;
    // A link without a known key does nothing and leaves the window open.
    return false;
}
