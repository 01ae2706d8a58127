/*
 * Shows where an item can be had and takes the player there. The sources are stored first, then
 * each tab is enabled or dimmed by whether it has any, and a tab's list method fills the shared
 * rows with captions and jumps. A row's jump walks the hero across the map, opens a shop or
 * another panel, or leads to a dungeon's entrance. Since the tabs share the rows, each list clears
 * them before it fills them.
 */
#include "Classes/items/offers/kx_drop_src.h"

#include "Classes/items/item_kinds.h"
#include "Classes/items/item_slots.h"
#include "Classes/net/records/items/yq_prop_item_detail_info_reponse.h"
#include "Classes/shop/offer_hooks.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/controls.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/units/hero/errands.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"

namespace {

const PanelLayout kSourcesLayout{"pelk_jiaose/ui_daoju_chanchu.gui.xml",
                                 {"renwu", "yewai", "shangdian", "mijing", "huodong", "btn1", "btn4", "close"}};
constexpr TextId kSourcesOf{1, 3103};
constexpr TextId kMallCaption{1, 3104};
constexpr TextId kMagicCubeCaption{1, 3105};
constexpr TextId kFirstActivityCaption{11, 61};
constexpr TextId kTooLowForDungeon{1, 3054};
constexpr int kSourceRows = 4;

}  // namespace

KXDropSrc* KXDropSrc::createDropSrc(const YQPropItemDetailInfoReponse* detail, sItemDropSrc sources) {
    KXDropSrc* const panel = initPanel(new KXDropSrc);
    if (!panel) return nullptr;
    // Without a detail, the name and the icon stay as the layout has them.
    if (detail) panel->showItem(*detail);
    panel->updateDropSrcData(std::move(sources));
    return panel;
}

bool KXDropSrc::init() {
    if (!openWindow(kSourcesLayout)) return false;
    setGivesWay(true);
    // No tab is checked at first, since updateDropSrcData chooses one when the sources are known.
    ui.makeTabs({"renwu", "yewai", "shangdian", "mijing", "huodong"}, /*checked=*/-1);
    onTap({{"renwu", &KXDropSrc::openDailyMission},
           {"yewai", &KXDropSrc::listFields},
           {"shangdian", &KXDropSrc::listShops},
           {"mijing", &KXDropSrc::listDungeons},
           {"huodong", &KXDropSrc::listActivities}});
    return true;
}

void KXDropSrc::onTouchInUE(const std::string& name, UIBaseComponent* widget) {
    // Taps that come before the panel has appeared are dropped.
    if (hasAppeared()) Panel::onTouchInUE(name, widget);
}

void KXDropSrc::showItem(const YQPropItemDetailInfoReponse& detail) const {
    // Only equipment shows its second name: "Ring" with "Fire" becomes "Ring(Fire)".
    const bool hasSuffix = detail.kind == kEquipmentItem && !detail.subName.empty();
    const std::string name = hasSuffix ? detail.name + "(" + detail.subName + ")" : std::string(detail.name);
    ui["name"].setRichText(itemName(name + kSourcesOf.str(), detail.quality),
                           {.anchor = TEXT_ANCHOR_CENTER, .middle = true});
    showReward(ui["icon"],
               {.iconId = static_cast<s16>(detail.icon), .quality = detail.quality, .detail = Reward::kNoDetail});
}

/// It opens on the last tab that lists something.
void KXDropSrc::updateDropSrcData(sItemDropSrc sources) {
    // Stored before the tabs are offered, because the list methods read from here.
    sources_ = std::move(sources);
    resetBtnState();
    // Enables or dims one tab and, if it has a list, checks it and fills the rows. Each later call
    // with sources replaces the rows of the one before, so the order of the calls below decides
    // what the player sees first: with shops and dungeons, the panel opens on the dungeons.
    const auto offer = [this](const char* tab, bool hasAny, void (KXDropSrc::*list)() = nullptr) {
        if (auto* const toggle = ui[tab].enable(hasAny).as<UIBaseComponent>()) toggle->setAlpha(hasAny ? 1 : 0.4f);
        if (!hasAny || !list) return;
        ui[tab].check();
        (this->*list)();
    };
    // Has no list, so it is enabled but never chosen on opening. A tap on it opens another panel.
    offer("renwu", sources_.dailyMissionTab != 0);
    offer("shangdian", !sources_.shopSrc.empty(), &KXDropSrc::listShops);
    offer("yewai", !sources_.fieldSrc.empty(), &KXDropSrc::listFields);
    offer("mijing", !sources_.dungeonSrc.empty(), &KXDropSrc::listDungeons);
    offer("huodong", !sources_.activitySrc.empty(), &KXDropSrc::listActivities);
}

void KXDropSrc::resetBtnState() const {
    // The row widgets are numbered from 1.
    for (int row = 1; row <= kSourceRows; ++row) ui.at("btn", row).hide();
}

void KXDropSrc::showRow(std::size_t index, const Text& caption, std::function<void()> jump) const {
    // Sources past the fourth are left out, as there is no widget for them.
    if (index >= kSourceRows) return;
    // Index 0 is btn1, index 3 is btn4.
    const Widget row = ui.at("btn", static_cast<int>(index) + 1);
    withoutPressEffect(row).show().setText(caption).onTap(std::move(jump));
}

// ---- The tabs ----

void KXDropSrc::openDailyMission() {
    // This tab fills no rows, so it doesn't stay checked.
    ui["renwu"].check(false);
    resetBtnState();
    openPanel("KXDailyMission", {sources_.dailyMissionTab});
}

void KXDropSrc::listFields() {
    resetBtnState();
    // Each jump takes a copy of its field, so it doesn't depend on the list, which
    // updateDropSrcData may replace.
    for (std::size_t row = 0; const sDropMapData& field : sources_.fieldSrc)
        showRow(row++, Text(field.mapName), [field] {
            if (!field.mapName.empty())
                running::world()->setAutoRun(field.mapId, static_cast<u16>(field.tileX), static_cast<u16>(field.tileY),
                                             0, "", 0);
        });
}

void KXDropSrc::listShops() {
    resetBtnState();
    for (std::size_t row = 0; const u8 shop : sources_.shopSrc) {
        const Text caption = shop == sItemDropSrc::kMall        ? Text(kMallCaption)
                             : shop == sItemDropSrc::kMagicCube ? Text(kMagicCubeCaption)
                                                                : Text();
        // Whether the row is the first is settled here, since the jump runs long after the loop
        // has moved on.
        showRow(row, caption, [this, shop, isFirst = row == 0] { goShopping(shop, isFirst); });
        ++row;
    }
}

void KXDropSrc::listDungeons() {
    resetBtnState();
    for (std::size_t row = 0; const sMultiDungeonData& dungeon : sources_.dungeonSrc)
        showRow(row++, Text(dungeon.name), [this, dungeon] { goToDungeon(dungeon); });
}

void KXDropSrc::listActivities() {
    resetBtnState();
    for (std::size_t row = 0; const u32 activity : sources_.activitySrc) {
        // Only activity 1 has a caption, and only the first row's jump opens a panel, whichever
        // activity it stands for.
        showRow(row, activity == 1 ? Text(kFirstActivityCaption) : Text(), [isFirst = row == 0] {
            if (isFirst) openPanel("KXTwoDCode");
        });
        ++row;
    }
}

// ---- The jumps ----

void KXDropSrc::goShopping(u8 shop, bool inItsPlace) {
    const bool isMall = shop == sItemDropSrc::kMall;
    // Any other shop still gets a row, without a caption, but its tap ends here.
    if (!isMall && shop != sItemDropSrc::kMagicCube) return;
    // This panel closes if the shop is already open, or if the mall was the first row. A mall in
    // the second row that isn't open yet leaves this panel in place.
    const bool liesBelow = isMall ? isMallOpen() : isPanelOpen("KXMagicCube");
    openPanel(isMall ? "Shopping" : "KXMagicCube", {}, /*closeCurrent=*/liesBelow || (isMall && inItsPlace));
}

void KXDropSrc::goToDungeon(const sMultiDungeonData& dungeon) {
    if (!running::world()) return;
    // The required level itself is enough: a hero of level 30 may go to a dungeon that needs 30.
    if (running::world()->getUser()->getLevel() < dungeon.requiredLevel) return warn(kTooLowForDungeon);
    running::panels()->closeAllMenu();
    // Takes the id by value because it may run only on arrival. The id is in the store before the
    // map panel opens.
    const auto showEntrance = [id = dungeon.dungeonId](GameWorld&) {
        store().autoRunDungeonId = id;
        openPanel("WorldMapListener");
    };
    // Runs when the hero arrives. The entrance is shown only if the check finds no teleport.
    const auto lookForGate = [showEntrance](GameWorld& world) {
        if (!world.checkUndercityTeleport()) showEntrance(world);  // else its choice opens
    };
    GameWorld& world = *running::world();
    // On the dungeon's own map there is no errand, and the teleport check is skipped too.
    if (dungeon.mapId == store().mapId) return showEntrance(world);
    errands::send(world, {.map = static_cast<u16>(dungeon.mapId),
                          .tileX = dungeon.tileX,
                          .tileY = dungeon.tileY,
                          .arrive = lookForGate});
}
