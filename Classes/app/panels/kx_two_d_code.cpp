/*
 * Shows the invite code with the chosen icon and reports to the server when the player saves it,
 * copies the link or uses two of the four share buttons. Opening sends two requests: one for the
 * counters, which onCounters fills in, and one for the code picture, after which onCodeShown sets
 * the link and brings out the share buttons. Choosing an icon stores its number and asks for the
 * code again, so the store is what links the icon list to the picture.
 */
#include "Classes/app/panels/kx_two_d_code.h"

#include "Classes/device/third_sdk_mgr.h"
#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/panel/openers.h"
#include "kxtek/net/net_data_package.h"
#include "kxtek/ui/base_component.h"

namespace {

const PanelLayout kInviteLayout{"pelk_shezhi/ui_erweima.gui.xml",
                                {"erweima", "lianjie", "zhuang", "tanchuang", "twodicon", "guanbianniu"}};

const PanelOpener kInviteOpener{"KXTwoDCode", [](const OpenerArgs&) { return KXTwoDCode::node(); }};

constexpr u16 kInviteCounters = 0x221F;
constexpr int kInviteIcons = 40;
// These numbers go to the server as they are, so an existing one can't be given another meaning
// here alone.
enum CodeUse : u16 { kCodeSaved = 1, kCodeShared = 2, kLinkCopied = 3 };

}  // namespace

bool KXTwoDCode::init() {
    if (!openCode(kInviteLayout)) return false;
    // The report goes out before sharing starts, so it tells of the tap and not of a finished
    // share. Only friends and zone go through here; the other two channels share without a report.
    const auto shareCounted = [](Channel channel) {
        KXSenderHandler::reqSave2DCodeInfo(kCodeShared);
        share(channel);
    };
    onTap({{"baocun", &KXTwoDCode::saveCode},
           {"weibo", [] { share(kMicroblog); }},
           {"pengyouquan", [] { share(kTimeline); }},
           {"fenxiang", [=] { shareCounted(kFriends); }},
           {"kongjian", [=] { shareCounted(kZone); }},
           {"fuzhi",
            [] {
                KXSenderHandler::reqSave2DCodeInfo(kLinkCopied);
                ThirdSdkMgr::savetomemtory();
            }},
           {"item", [this] { showItemDetail(rewardItemId_, Reward::kByTemplate); }},
           {"huantupian", &KXTwoDCode::showIcons}});
    // The handler is in place before the request below is sent, so the reply can't come too early
    // for it.
    onReply({{kInviteCounters, &KXTwoDCode::onCounters}});
    KXSenderHandler::reqGet2DCodeInfo();
    // Hidden before setShareIcon asks for the code: the other way round, this could undo what
    // onCodeShown has already shown.
    btnsShow(/*shown=*/false);
    ui["zhuang"].hide();
    setShareIcon();
    return true;
}

void KXTwoDCode::showIcons() {
    ui["zhuang"].show();
    if (rowsOf(ui["tanchuang"]).empty()) setScrollInfo();  // their pictures take time to read
}

void KXTwoDCode::setScrollInfo() {
    // Forty icons in seven columns make five full rows and a sixth with five.
    const Grid grid{.columns = 7, .gap = {8, 10}, .origin = {15, 12}};
    for (const Widget& choice : makeRows(ui["tanchuang"], ui["twodicon"], kInviteIcons, grid)) {
        choice.setPicture(kxStringFormat("pelkui/res/picture/erweima/twodicon{0%d}.png", choice.tag()),
                          /*stretch=*/false);
        // The number is captured by value because the loop variable is gone when the tap comes. It
        // has to be stored first, since setShareIcon reads it back from the store.
        const auto choose = [this, icon = choice.tag()] {
            store().saveShareGameInfoToIni(icon);
            setShareIcon();
        };
        choice.enable().onTap(choose, kxStringFormat("ewm_icon{0%d}", choice.tag()));
    }
}

/// While the icons are shown, any tap puts them away, and only theirs mean more.
void KXTwoDCode::onTouchInUE(const std::string& name, UIBaseComponent* widget) {
    if (!ui["zhuang"].isShown()) return Panel::onTouchInUE(name, widget);
    ui["zhuang"].hide();
    // The touch may have landed on a child of an icon, so this climbs from the touched widget
    // towards the panel and stops at the first one that answers the tap.
    for (Widget tapped(widget); tapped && tapped.node() != this; tapped = tapped.parent())
        if (tapped.tap()) return;
}

void KXTwoDCode::setShareIcon() {
    // Each icon has its own file name: icon 3 gives "pelk2dcode_3.png".
    const int icon = store().getShareGameInfoToIni();
    requestCode(icon, kxStringFormat("pelk2dcode_{0%d}.png", icon));
}

void KXTwoDCode::btnsShow(bool shown) const {
    ui.showAll({"fenxiang", "pengyouquan", "weibo", "fuzhi", "kongjian"}, shown);
}

void KXTwoDCode::onCodeShown() {
    ui["lianjie"].setText(ThirdSdkMgr::getshortURL());
    btnsShow(/*shown=*/true);
}

void KXTwoDCode::saveCode() {
    KXSenderHandler::reqSave2DCodeInfo(kCodeSaved);
    InviteCodePanel::saveCode();
}

// Fields must be popped in the order they were sent. The string, byte and number after the reward
// are not used, but skipping a pop would shift the counters. The first counter belongs in "num2",
// the second in "num1".
void KXTwoDCode::onCounters(NetDataPackage* reply) {
    rewardItemId_ = reply->popU32();
    reply->popString();
    reply->popAnByte();
    reply->popU32();
    for (const char* const counter : {"num2", "num1", "num3"}) ui[counter].setText(reply->popU32());
}
