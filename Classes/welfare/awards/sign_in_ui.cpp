/*
 * Shows the sign-in rewards as a grid and lets the player take the next one if today's is still
 * open. readInfo replaces data_ and the day's flag from the server's reply, and setUI draws the
 * cells from both. A tap on the open cell sends the request; onSigned then advances signedCount
 * locally and redraws, without fetching the list again.
 */
#include "Classes/welfare/awards/sign_in_ui.h"

#include <algorithm>
#include <cmath>

#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/ui/kit/common_texts.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/text/scroll_message.h"
#include "kxtek/ui/scroll_node.h"

namespace {

const PanelLayout kSignInLayout{"pelk_qiandao/ui_qiandaozhuye-1.gui.xml", {"leiji1", "gundong", "fujian"}};
const PanelOpener kSignInOpener{"SignInUI", [](const OpenerArgs&) { return SignInUI::node(); }};

enum SignInCode : u16 { kSignInData = 0x5324, kSignedIn = 0x5326 };
constexpr TextId kVipMark{29, 13}, kMoneyName{29, 17}, kCrystalsName{29, 18};
constexpr u32 kMoneyIcon = 9031, kCrystalsIcon = 9030;
constexpr u8 kCurrencyQuality = 3;
constexpr int kDaysInLine = 8;

/// Empty for a kind that has no name.
Text signInNotice(const SIGNIN_ITEM_INFO& reward) {
    // The order must follow the Type enum, as the kind is used as an index.
    const Text names[] = {Text(reward.rewardName), kMoneyName, kCrystalsName};
    // Type 0 wraps round to a huge unsigned value here, so the one range check below also catches
    // it.
    const std::size_t kind = reward.rewardType - std::size_t{SIGNIN_ITEM_INFO::kItem};
    return kind < std::size(names) ? markup("{0%s} {1%s}X{2%d}", kReceivedWord, names[kind], reward.count) : Text();
}

}  // namespace

void SIGNIN_ITEM_INFO::read(NetDataPackage* package) {
    readFields(package, unitId, rewardName, iconId, count, quality, vipLevel, rewardType);
    if (rewardType != kFirstCurrency && rewardType != kSecondCurrency) return;
    iconId = rewardType == kFirstCurrency ? kMoneyIcon : kCrystalsIcon;
    // fillCell takes an id of 0 to mean that the reward has no detail to open.
    unitId = 0;
    quality = kCurrencyQuality;
}

bool SignInUI::init() {
    if (!openWindow(kSignInLayout)) return false;
    onReply({{kSignInData, &SignInUI::readInfo}, {kSignedIn, &SignInUI::onSigned}});
    request(kSignInData, KXSenderHandler::reqSignInData);
    return true;
}

void SignInUI::readInfo(NetDataPackage* package) {
    // Read into a local first, so that a package that fails leaves the shown data and the flag
    // alone.
    SIGNIN_DATA sent;
    readFields(package, sent.leadByte, sent.signedCount);
    // This byte lies between the count and the list, so it has to be popped at this point.
    const bool signedToday = package->popAnByte() != 0;
    readList<u8>(package, sent.rewards);
    if (package->failed()) return;
    data_ = std::move(sent);
    m_isSignIn = signedToday;
    setUI();
}

void SignInUI::setUI() {
    ui["leiji1"].setText(data_.signedCount);
    const Widget list = ui["gundong"], pattern = ui["fujian"];
    // The max prevents a division by zero for a pattern without width. A list 800 wide and a
    // pattern 90 wide give 8.89 + 5, floored to 13.
    const float gap = std::floor(Widget(list.scrollNode()).size().width / std::max(pattern.size().width, 1.0f) + 5);
    const Grid grid{.columns = kDaysInLine, .gap = {gap, 8}, .origin = {10, 8}};
    for (std::size_t day = 0; const Widget& cell : makeRows(list, pattern, data_.rewards.size(), grid))
        fillCell(cell, day++);
}

void SignInUI::fillCell(Widget cell, std::size_t day) {
    const SIGNIN_ITEM_INFO& reward = data_.rewards[day];
    cell["vipxx"].show(reward.vipLevel != 0);
    if (reward.vipLevel != 0) cell["vipx1"].setText(kVipMark(reward.vipLevel));
    cell["qdbq"].show(day < data_.signedCount);
    cell["weiling"].show(day >= data_.signedCount);
    cell["bangzhu"].hide();
    showReward(cell["jiangli2"], {reward.unitId, static_cast<int>(reward.iconId), static_cast<int>(reward.count),
                                  reward.quality, reward.unitId != 0 ? Reward::kById : Reward::kNoDetail});

    const Widget sign = cell["jiangli"].disable();
    // With signedCount at 3, days 0 to 2 are taken, and only day 3 can get the tap and the effect.
    if (m_isSignIn || day != data_.signedCount) return;
    sign.onTap([this] { request(kSignedIn, KXSenderHandler::reqSignIn); });
    sign.playEffect("uieffect/qiandao/output/effect.xml", "qiandao", /*loop=*/true);
}

void SignInUI::onSigned() {
    m_isSignIn = true;
    // Guards the index below when the whole list is already taken.
    if (data_.signedCount >= data_.rewards.size()) return;
    // The old count picks the reward just taken; the raised one lets setUI mark it.
    const Text notice = signInNotice(data_.rewards[data_.signedCount++]);
    if (ScrollMessage* const lines = ScrollMessage::getInstance()) lines->addInfo(notice, 24, kLeafGreen, 0);
    setUI();
}
