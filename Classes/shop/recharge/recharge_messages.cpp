// What the server says about payments, and the purchases that it wants confirmed.
#include "Classes/device/third_sdk_mgr.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/ui/kit/asked_about.h"
#include "Classes/ui/kit/question.h"
#include "Classes/ui/message/server_wait.h"
#include "Classes/ui/popup/pop_info.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_messages.h"
#include "engine/base/log.h"

namespace {

constexpr char kSecondQuestionPriority = 10;

void onCardRecharged(GameWorld&, NetDataPackage&) {
    constexpr int kRefreshAccount = 2;
    engine::logInfo("a card has been recharged");
    ThirdSdkMgr::getorsettencentinfo(kRefreshAccount);
}

void onPurchaseToConfirm(GameWorld&, NetDataPackage& package) {
    ServerWait::failAll();  // it asks back in place of the reply, whatever was to be paid
    _PopInfo info;
    readFields(&package, info.id1, info.id2);
    readList<u16>(&package, info.itemIds);
    readList<u16>(&package, info.ids);
    info.text = markup(package.popString());
    info.selected = package.popAnByte() != 0;
    info.costLayout = package.popAnByte() != 0;
    info.flag2 = package.popAnByte();
    if (package.failed()) return;

    using Purchase = AskedAbout<_PopInfo>;
    const auto purchase = engine::Ref<Purchase>::adopt(new Purchase(std::move(info)));
    _PopInfo& asked = purchase->record;  // a check box writes into it
    YQPopComponent* const dialog =
        askPlayer({.text = asked.text,
                   .named = {"p_ok", "p_cancel"},
                   .lasts = Lifetime::Login,
                   .checked = asked.costLayout ? std::optional(asked.selected) : std::nullopt,
                   .onChecked = [&asked](bool checked) { asked.selected = checked; }});
    if (dialog) dialog->addChild(purchase.get());
}

void onSecondConfirmation(GameWorld&, NetDataPackage& package) {
    ServerWait::failAll();  // it asks back in place of the reply, whatever was to be paid
    const ServerText question = package.popString();
    if (!package.failed())
        askPlayer({.text = markup(question),
                   .named = {"p_two_ok", "p_cancel"},
                   .priority = kSecondQuestionPriority,
                   .lasts = Lifetime::Login});
}

const WorldMessages kRechargeMessages{
    {0x4C03, onCardRecharged},
    {0x4C16, onPurchaseToConfirm},
    {0x4C18, onSecondConfirmation},
    {0x4C1E},
};

}  // namespace
