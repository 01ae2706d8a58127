// What the server tells all players, or one, in passing.
#include "Classes/net/records/social/team_codes.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/shop/recharge/recharge_codes.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/kit/question.h"
#include "Classes/ui/kit/widget.h"
#include "Classes/ui/message/kx_top_message.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/world/functions.h"
#include "Classes/world/game_world.h"
#include "Classes/world/waiting_panels.h"
#include "Classes/world/world_messages.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "kxtek/net/net_data_package.h"

namespace {

constexpr TextId kRateLater{5, 60};
constexpr TextId kRateNow{5, 82};

void onServerMessage(GameWorld&, NetDataPackage& package) {
    constexpr int kNewsYellow = 0xFFFF00;
    // Kind 0 is shown in yellow and kinds 1 to 3 in the warning colour; from 4 on nothing appears.
    // The number after it has no use here, but must be read to reach the text.
    const u8 kind = package.popAnByte();
    package.popU16();
    const ServerText text = package.popString();
    if (kind <= 3 && !package.failed()) warn(markup(text), kind == 0 ? kNewsYellow : kWarningRed);
}

void onServerWarning(GameWorld&, NetDataPackage& package) { warnOf(&package); }

void onMiddleNotice(GameWorld&, NetDataPackage& package) {
    KXTopMessage::getInstance()->setMiddleWarning(markup(package.popString()), kWarningRed, 0, /*stay=*/2, /*y=*/420);
}

void onServerNotice(GameWorld&, NetDataPackage& package) {
    package.popString();
    // The text to show is the second string; the first is read only to get past it.
    const Text notice = markup(package.popString());
    if (package.failed()) return;
    // The second name is empty, so the dialog offers a single answer. It may also not open at all,
    // hence the check.
    if (YQPopComponent* const dialog =
            askPlayer({.text = notice, .named = {"ok", ""}, .priority = 2, .lasts = Lifetime::Role}))
        dialog->setTouchUnable();
}

void onRatingRequest(GameWorld&, NetDataPackage& package) {
    package.popAnByte();
    const Text question = markup(package.popString());
    if (package.failed()) return;
    // The names identify the answers; the words on the two buttons are put in their place below.
    // Without a dialog the widget stays empty.
    const YQPopComponent* const dialog =
        askPlayer({.text = question, .named = {"app_cancel", "app_graded"}, .lasts = Lifetime::Login});
    const Widget buttons(dialog ? dialog->getSurfaceNode() : nullptr);
    buttons["but1"].setText(kRateLater);
    buttons["but2"].setText(kRateNow);
}

// The arrival alone is the news; nothing is read from the message.
void onActivityNotice(GameWorld&, NetDataPackage&) { store().setHuodongInfo(true); }

void onActivityReminder(GameWorld&, NetDataPackage& package) {
    const u8 id = package.popAnByte();
    ServerText text = package.popString();
    // The text is handed on only if both fields were whole.
    if (!package.failed()) WaitingPanels::showActivityNotice(id, std::move(text));
}

void onTeamPointSeen(GameWorld&, NetDataPackage& package) {
    // Only a count of zero puts the team's red point out. Any other count, or a message cut short,
    // leaves it as it is.
    const bool none = package.popU32() == 0;
    if (none && !package.failed()) RedPoints::funcRedClicked(kTeamFunction);
}

void onServerValue(GameWorld&, NetDataPackage& package) { readWhole(&package, store().serverValue); }

// An entry with nothing but its number has no handler in this table. Two numbers share
// onServerMessage() and two share onServerWarning(), so a change to either handler touches both
// messages.
const WorldMessages kNoticeMessages{
    {0x3C05},
    {0x3C08, onActivityNotice},
    {0x3C0E},
    {0x3C10, WorldMessages::toBackLog},
    {0x4408, onServerMessage},
    {kRechargeNotice},
    {0x4A08},
    {0x4A09, onRatingRequest},
    {0x4A0A},
    {0x4A0C},
    {0x4A10, onServerWarning},
    {0x4A11, onServerWarning},
    {0x4A12, onMiddleNotice},
    {0x4F37, onActivityReminder},
    {0x540B},
    {0x5411},
    {0x5601},
    {0x5608},
    {0x5609, WorldMessages::toBackLog},
    {0x611D, WorldMessages::toBackLog},
    {0x6203},
    {0x7601, onServerValue},
    {0x95DF, onServerNotice},
    {0xD027, onServerMessage},
    {kTeamRequestCount, onTeamPointSeen},
};

}  // namespace
