/*
 * Lets the player choose a number of red packets and their sum in diamonds, then sends them. init
 * opens the window and asks for the current figures; onInfo stores the limits and puts both
 * choices at their least. Later changes go through edit, whose keypad sets the upper limit, and
 * choose, which sets the lower one. send stops at the first thing that is missing, and onSent
 * counts the sends down without asking again.
 */
#include "Classes/social/gifts/distribute_money_ui.h"

#include <algorithm>

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/count_chooser.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/world/functions.h"

namespace {

const PanelLayout kRedPacketLayout{"pelk_hongbao/hongbao_1.gui.xml",
                                   {"button1", "button2", "geshu", "jine", "fahongbao"}};

enum RedPacketReply : u16 { kRedPacketInfo = 0x7E02, kRedPacketsSent = 0x7E04 };

constexpr TextId kFindFriendsFirst{1, 2049};
constexpr TextId kFindGuildFirst{1, 2050};
constexpr TextId kGuildIsLocked{1, 2053};
constexpr TextId kChooseReceivers{1, 2054};
constexpr TextId kPacketsWereSent{28, 7};
constexpr TextId kTooFewPackets{28, 8};
constexpr TextId kTooFewDiamonds{28, 9};
constexpr u32 kKeypadsMost = 999'999'999;

const PanelOpener kRedPacketOpener{"DistributeMoneyUI", [](const OpenerArgs&) { return DistributeMoneyUI::node(); }};

}  // namespace

DistributeMoneyUI::DistributeMoneyUI() : count_{"geshu", kTooFewPackets}, amount_{"jine", kTooFewDiamonds} {}

bool DistributeMoneyUI::init() {
    if (!openWindow(kRedPacketLayout)) return false;
    // Only the starting state: a tap on "zongmen" can tick the box again, so send tests the lock
    // once more.
    if (!KXUtilExt::getInstance()->isFuncUnlocked(kGuildFunction)) ui["button2"].check(false);
    const auto flip = [this](const char* box) { return [this, box] { ui[box].check(!ui[box].isChecked()); }; };
    onTap({{"guanbianniu", &DistributeMoneyUI::setClosedEvent},
           {"haoyou", flip("button1")},
           {"zongmen", flip("button2")},
           {"geshu1", [this] { edit(count_, count_.most); }},
           {"jine1", [this] { edit(amount_, std::min<u32>(amount_.most, store().diamond)); }},
           {"fahongbao", &DistributeMoneyUI::send}});
    onReply({{kRedPacketInfo, &DistributeMoneyUI::onInfo}, {kRedPacketsSent, &DistributeMoneyUI::onSent}});
    request(kRedPacketInfo, KXSenderHandler::requesRedBaoUIInfo, [this] { setClosedEvent(); });
    return true;
}

void DistributeMoneyUI::onInfo(NetDataPackage* reply) {
    u32 second = 0;
    u8 third = 0;
    // The order is that of the message, so a field can't be moved here alone.
    readFields(reply, sendsLeft_, second, third, friendCount_, guildCount_, count_.least, count_.most, amount_.least,
               amount_.most);
    ui["label2"].setText(sendsLeft_);
    ui["label5"].setText(second);
    ui["label7"].setText(third);
    ui["haoyoucount"].setText(kxStringFormat("({0%d})", friendCount_));
    ui["zongmencount"].setText(kxStringFormat("({0%d})", guildCount_));
    // Has to follow readFields, because 0 is replaced by the least that has just arrived.
    choose(count_, 0);
    choose(amount_, 0);
}

void DistributeMoneyUI::edit(Choice& choice, u32 most) {
    // A limit of 0 counts as none, and the keypad then goes up to 999,999,999. That cap also keeps
    // the cast to int in range.
    openKeypad(ui[choice.label], 0, static_cast<int>(most < 1 ? kKeypadsMost : std::min(most, kKeypadsMost)),
               [this, &choice](int typed) { choose(choice, static_cast<u32>(typed)); });
}

/// 0 puts the least back without a word.
void DistributeMoneyUI::choose(Choice& choice, u32 value) const {
    // With a least of 5, typing 3 brings the warning and sets 5. Nothing is cut at the top here.
    if (value != 0 && value < choice.least) warn(choice.tooLow(choice.least));
    choice.value = std::max(value, choice.least);
    ui[choice.label].setText(choice.value);
}

void DistributeMoneyUI::send() {
    const bool toFriends = ui["button1"].isChecked(), toGuild = ui["button2"].isChecked();
    // Whom he finds there isn't counted here, so the panel makes room.
    const auto offer = [this](TextId question, void (*find)()) {
        const auto leaveToFind = [this, find] {
            setClosedEvent();
            find();
        };
        ask({.text = question, .yes = leaveToFind});
    };
    if (!toFriends && !toGuild) return warn(kChooseReceivers);
    // With both boxes ticked, a lack of friends ends the sending even if the guild has members.
    if (toFriends && friendCount_ == 0) return offer(kFindFriendsFirst, [] { openFunction(kFriendFunction); });
    if (toGuild && !KXUtilExt::getInstance()->isFuncUnlocked(kGuildFunction)) return warn(kGuildIsLocked);
    if (toGuild && guildCount_ == 0)
        return offer(kFindGuildFirst, [] { openPanel("LegionManager::createLegionList"); });
    if (amount_.value > store().diamond) return void(openPanel("RechargeConfirm"));
    request(kRedPacketsSent, [&] {
        // A group that isn't ticked is sent as 0 receivers.
        KXSenderHandler::sendRedBao(count_.value, amount_.value, toFriends ? friendCount_ : 0,
                                    toGuild ? guildCount_ : 0);
    });
}

void DistributeMoneyUI::onSent() {
    warn(kPacketsWereSent);
    // The number is unsigned, so without the test 0 would wrap to 65535.
    if (sendsLeft_ > 0) --sendsLeft_;
    ui["label2"].setText(sendsLeft_);
}
