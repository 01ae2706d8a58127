/*
 * Offers the player to share an event with friends, on a timeline or on a microblog, with words
 * and links from an XML file. The settings file keeps three values between runs: whether the offer
 * is shown, how often it was shared, and the day both belong to. init() brings them up to the
 * current day before it decides whether to open. While it can be reached through instance_, the
 * panel is the one that the share hook hands out.
 */
#include "Classes/app/panels/kx_share_game.h"

#include <ctime>

#include "Classes/device/third_sdk_mgr.h"
#include "Classes/settings/settings_file.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/world/world_hooks.h"
#include "engine/base/clock.h"
#include "kxtek/files/xml_node.h"
#include "kxtek/layout/label.h"

namespace {

const PanelLayout kShareLayout{"pelk_fenxiang/ui_fenxiang.gui.xml",
                               {"neirong", "gou", "haoyou", "pengyouquan", "weibo"}};
const PanelOpener kShareOpener{"KXShareGame", [](const OpenerArgs& args) {
                                   return KXShareGame::node({static_cast<u8>(args[0]), static_cast<u32>(args[1]),
                                                             static_cast<u32>(args[2]), args.text(3)});
                               }};
const HookFilling kSharePanelHook{worldHooks::getSharePanel,
                                  []() -> MenuController* { return KXShareGame::getInstance(); }};

constexpr char kShareSection[] = "SHARE";
constexpr int kSharesADay = 6;
constexpr u8 kShareOfOneMessage = 2;  // a type whose first number doesn't count

int dayOfMonth() {
    const std::time_t now = engine::clock::wallSeconds();
    std::tm local{};
    localtime_r(&now, &local);
    return local.tm_mday;
}

int getShareDate() { return SettingsFile().GetLongValue(kShareSection, "DAY"); }

void setShareDate() {
    SettingsFile file;
    file.SetLongValue(kShareSection, "DAY", dayOfMonth());
    file.save();
}

/// On another day than the last the offer comes again, and the count begins anew.
void beginShareDay() {
    // The day is written last, after the flag and the count. Ticking "gou" therefore silences the
    // offer only until the stored day differs from today's.
    if (getShareDate() == dayOfMonth()) return;
    KXShareGame::setShowFlag(true);
    KXShareGame::setShareCount(/*reset=*/true);
    setShareDate();
}

}  // namespace

bool KXShareGame::init() {
    // Must come before the flag is read, as a new day sets it to true again.
    beginShareDay();
    if (!getShowFlag() || !openWindow(kShareLayout)) return false;
    instance_ = this;
    // Starts without a tick, because the panel opens only while the flag is true; a tick clears
    // the flag.
    ui["gou"].check(false);
    ui["neirong"].setText(get_share_string(share_, kPreview, kText));
    if (auto* const words = ui["neirong"].as<KXUILabel>()) words->setTextAnchor(C_C);
    onTap({{"haoyou", [this] { share(kFriends); }},
           {"pengyouquan", [this] { share(kTimeline); }},
           {"weibo",
            [this] {
                share(kMicroblog);
                setClosedEvent();
            }},
           {"totalcontainers", &KXShareGame::setClosedEvent},
           {"gou", [](Widget box) { setShowFlag(!box.isChecked()); }}});
    return true;
}

KXShareGame::~KXShareGame() { resign(); }

void KXShareGame::resign() {
    // The test protects a newer panel: if one has taken the place, the destructor of the older
    // must not clear it. It also makes repeated calls harmless, as closing and destruction both
    // end here.
    if (instance_ == this) instance_ = nullptr;
}

void KXShareGame::setClosedEvent() {
    resign();
    Panel::setClosedEvent();
}

void KXShareGame::share(Channel channel) {
    ThirdSdkMgr::sharegame(get_share_string(share_, channel, kText), get_share_string(share_, channel, kLink), channel);
    // For friends and the timeline the panel stays open, but it has given up its place as the
    // instance.
    resign();
}

std::string KXShareGame::get_share_string(const ShareType& share, Channel channel, Piece piece) {
    // Indexed by the channel, so the order has to follow the enumeration.
    constexpr const char* kChannels[] = {"game", "friends", "group", "weibo"};
    // A share of type 5 with the messages 1 and 4 and some info gives
    // "yq.id5.fmsg1.smsg4.stringinfo". Type 2 with 7 and 3 and no info gives "yq.id2.fmsg0.smsg3".
    const std::string key = kxStringFormat("yq.id{0%d}.fmsg{1%d}.smsg{2%d}{3%s}", share.type,
                                           share.type == kShareOfOneMessage ? 0 : share.firstMessage,
                                           share.secondMessage, share.info.empty() ? "" : ".stringinfo");
    // Owns the whole tree, while node only points into it, so it has to live until the value is
    // read.
    const std::unique_ptr<XMLNode> root = XMLNode::parseFromFile("txt/share.xml");
    const XMLNode* node = root.get();
    const std::string path[] = {std::string("com.pelk.share.") + kChannels[channel], key,
                                piece == kText ? "wenben" : "url"};
    // One level for each name. Once a name isn't found node stays null, and the result is an empty
    // string.
    for (const std::string& name : path) node = node ? node->findChild(name) : nullptr;
    if (!node) return {};
    // With info the text is a pattern that the info is filled into; a link is returned as it
    // stands.
    return piece == kText && !share.info.empty() ? kxStringFormat(node->getValue(), share.info) : node->getValue();
}

bool KXShareGame::getShowFlag() { return SettingsFile().GetBoolValue(kShareSection, "SHOW", /*fallback=*/true); }

void KXShareGame::setShowFlag(bool show) {
    SettingsFile file;
    file.SetBoolValue(kShareSection, "SHOW", show);
    file.save();
}

void KXShareGame::setShareCount(bool reset) {
    SettingsFile file;
    // Without a reset the stored count goes up by one.
    file.SetLongValue(kShareSection, "COUNT", reset ? 0 : file.GetLongValue(kShareSection, "COUNT") + 1);
    file.save();
}

// True for the counts 0 to 5; the sixth share of a day ends it.
bool KXShareGame::isNeedSend() { return SettingsFile().GetLongValue(kShareSection, "COUNT") < kSharesADay; }
