/*
 * Turns one record into a row of cards and sends a tap on a card's button back as a request to
 * raise that building. The answer goes one of three ways in onRaised: short funds lead to an offer
 * to pay, a refusal ends there, and otherwise the body is a fresh record that goes through
 * updateManagerData again. The short-funds reply is read for a price alone, so raise hands the
 * building's id over with its request and offerToPay takes it back from there.
 */
#include "Classes/guild/growth/kx_legion_manager.h"

#include "Classes/guild/guild_widgets.h"
#include "Classes/guild/legion_help.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/guild/legion_responses.h"
#include "Classes/ui/kit/rows.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kBuildingsLayout{"pelk_zongmenkeji/ui_zongmenkeji.gui.xml",
                                   {"ziyuanshu10", "gundong10", "zongmengongneng", "guanbianniu"}};
constexpr u8 kFundsAreShort = 81;  // a result
/// What stands before and after the number of an effect, for the buildings from 1 on.
constexpr std::pair<TextId, TextId> kEffectWords[] = {
    {{24, 218}, {24, 219}}, {{24, 220}, {24, 221}}, {{24, 222}, {24, 223}}};

Text effectOfBuilding(u8 buildingId, u16 value) {
    const Text number(std::to_string(value));
    // Ids count from 1 and the table from 0, so id 1 takes entry 0 and id 3 entry 2. Id 0 or 4
    // gives the bare number instead of a read outside the table.
    if (buildingId < 1 || buildingId > std::size(kEffectWords)) return number;
    const auto& [before, after] = kEffectWords[buildingId - 1];
    return Text(before) + number + after;
}

}  // namespace

bool KXLegionManager::init() {
    if (!openWindow(kBuildingsLayout)) return false;
    ui["gundong10"].scrollHorizontally();
    onTap({{"guanbianniu", &Panel::setClosedEvent}});
    onReply({{LUpdateDemesneResponse::kCode, &KXLegionManager::onRaised}});
    return true;
}

void KXLegionManager::updateManagerData(const sLegionManagerData& record) {
    ui["ziyuanshu10"].setText(record.resources);
    const Widget pattern = ui["zongmengongneng"];
    const std::vector<Widget> cards =
        fillRows(ui["gundong10"], pattern, record.items, std::bind_front(&KXLegionManager::fillCard, this),
                 {.columns = 0, .origin = pattern.position()});
    // The names follow the order of the cards, not the buildings' ids: the first card is
    // "managerItem1".
    for (int number = 1; const Widget& card : cards) card.rename("managerItem" + std::to_string(number++));
}

void KXLegionManager::fillCard(Widget card, const sLegionManagerItem& building) {
    const bool highest = building.upgradeState == building.kHighest;
    card["zongmenzhudi10"].clearFrame().setPicture(guildPicture("zongmenkeji1/mName_", building.imageId));
    card["zhuditupian"].clearFrame().setPicture(guildPicture("zongmenkeji1/managerItem_", building.imageId));
    card["zhudidengji10"].setText(building.levelText);
    card["zijinshuzhi1"].setText(building.cost);
    card["dangqianwenzi1"].setText(effectOfBuilding(building.buildingId, building.currentValue));
    card["xiajiwenzi1"].setText(effectOfBuilding(building.buildingId, building.nextValue));
    // At the highest level there is no next effect or price to show, so the texts set above are
    // hidden again.
    card.showAll({"xiajiwenzi1", "xiajixiaoguo1", "zijintubiao1", "zijinshuzhi1"}, !highest);
    card["max"].show(highest);
    card["shengji1"].show(!highest && building.upgradeState != building.kNotNow);
    // The id is copied, because the record that onRaised passes in is gone by the time of a tap.
    card["shengji1"].onTap([this, id = building.buildingId] { raise(id); });
}

void KXLegionManager::raise(u8 buildingId) {
    requestQuietly(LUpdateDemesneResponse::kCode, buildingId,
                   [buildingId] { KXSenderHandler::reqLegionManagerLevelUp(buildingId); });
}

/// A payment has no reply of its own.
void KXLegionManager::offerToPay(NetDataPackage* package) {
    // The price is taken out before failed() is asked, so that the check covers this read too.
    // Without a remembered building there is nothing to pay for.
    const u32 price = package->popU32();
    const std::optional<u64> building = requests.answered();
    if (package->failed() || !building) return;
    // The id went in as a u8 in raise, so the cast back loses nothing.
    ask({.text = kGuildWorkPaid(price),
         .yes = [id = static_cast<u8>(*building)] { KXSenderHandler::reqLegionMoneyLevel(id); },
         .priority = 2});
}

void KXLegionManager::onRaised(NetDataPackage* package) {
    // This has to come before refused(), since it is the one result besides success that is acted
    // on here.
    if (package->getResult() == kFundsAreShort) return offerToPay(package);
    if (refused(package)) return;
    sLegionManagerData record;
    record.read(package);
    if (package->failed()) return;
    updateManagerData(record);
    ui["gundong10"].parent().playUiEffect("levup");
}
