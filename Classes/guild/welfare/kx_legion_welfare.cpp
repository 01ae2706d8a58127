/*
 * Shows the doors to the guild's shop, skills and red packets, and opens a window once its list
 * has come. A tap notes the wanted list in awaitedList_ and requests it; the reply opens the
 * window only if the note still matches. So the last of several taps wins, and lists that an open
 * window fetches for itself don't open it again.
 */
#include "Classes/guild/welfare/kx_legion_welfare.h"

#include "Classes/guild/legion_help.h"
#include "Classes/guild/welfare/kx_legion_redpack.h"
#include "Classes/guild/welfare/kx_legion_shop.h"
#include "Classes/guild/welfare/kx_legion_skill.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/user_data.h"
#include "Classes/world/red_points.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kWelfareHubLayout{"pelk_zongmenkeji/ui_zongmenfuli.gui.xml", {"shangpu1", "wuxue1", "hongbao100"}};
constexpr u16 kGuildSkillList = 0x38AB;

// One row for each facility that has a level and a lock. The red packets have neither, so init
// wires their door directly.
constexpr struct {
    u8 kind;
    const char *door, *level, *lock, *lockText;
    u16 list;
    void (*askForList)();
} kFacilityDoors[] = {
    {KXLegionWelfare::kShop, "shangpu1", "dengji1", "weikaiqi1", "weikaiqi2", KXLegionShop::kBuyList,
     KXSenderHandler::reqLegionShopInfo},
    {KXLegionWelfare::kSkills, "wuxue1", "dengji2", "weikaiqi10", "weikaiqi11", kGuildSkillList,
     KXSenderHandler::reqLegionSkillInfo},
};

void openGuildShop(NetDataPackage* package) {
    KXLegionShop* const shop = KXLegionShop::node();
    showPanel(shop);
    if (shop) shop->showList(eShopBuy, package);
}

void openRedPackets(NetDataPackage* package) {
    KXLegionRedpack* const panel = KXLegionRedpack::create();
    showPanel(panel);
    if (panel) panel->updateItems(package);
}

void openGuildSkills(NetDataPackage* package) {
    sLegionSkillData skills = readLegionSkills(package);
    // The list is read before the window is made, so a broken reply opens nothing and leaves the
    // stored skills as they were.
    if (package->failed()) return;
    store().legionSkill = std::move(skills);
    KXLegionSkill* const panel = KXLegionSkill::node();
    showPanel(panel);
    if (panel) panel->updateSkillItems();
}

}  // namespace

bool KXLegionWelfare::init() {
    RedPoints::funcRedClicked(kGuildWelfarePoint);
    if (!openPart(kWelfareHubLayout)) return false;
    const auto behindDoor = [this](u16 list, void (*open)(NetDataPackage*)) {
        const auto onList = [=, this](NetDataPackage* package) {
            if (awaitedList_ != list) return;
            // Cleared before opening, so a second reply with the same code is passed over.
            awaitedList_ = 0;
            open(package);
        };
        const auto onRefused = [=, this] {
            // Clears only its own note: if the shop's list is refused after the player has tapped
            // the skills, the skills are still awaited.
            if (awaitedList_ == list) awaitedList_ = 0;
        };
        return ReplyRow(list, onList, onRefused);
    };
    onReply({behindDoor(KXLegionShop::kBuyList, openGuildShop), behindDoor(KXLegionRedpack::kList, openRedPackets),
             behindDoor(kGuildSkillList, openGuildSkills)});
    ui["hongbao100"]
        .onTap([this] { knock(KXLegionRedpack::kList, KXSenderHandler::reqLegionRedpackList); })
        .showRedPoint(kGuildRedPacketPoint);
    updateWelfareData();
    return true;
}

void KXLegionWelfare::knock(u16 list, void (*askForList)()) {
    awaitedList_ = list;
    askForList();
}

void KXLegionWelfare::updateWelfareData() {
    for (const sLegionWelfareData& facility : store().legionWelfare) {
        for (const auto& names : kFacilityDoors) {
            if (names.kind != facility.kind) continue;
            // names may be held by reference because the table is static, while open is copied
            // from the record. A locked door keeps its handler, but a tap does nothing.
            ui[names.door].onTap([this, &names, open = facility.open != 0] {
                if (open) knock(names.list, names.askForList);
            });
            ui[names.level].setText(facility.level);
            ui[names.lock].show(!facility.open);
            ui[names.lockText].setText(facility.lockText).show(!facility.open);
        }
    }
}

u8 KXLegionWelfare::levelOf(Facility facility) {
    for (const sLegionWelfareData& each : store().legionWelfare)
        if (each.kind == facility) return each.level;
    // A facility that the store doesn't list counts as level 0, which is what the shop and skill
    // windows then show.
    return 0;
}
