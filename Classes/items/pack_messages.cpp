// What the server says about the hero's packs, the items that he uses and his attributes.
#include "Classes/app/game_menu.h"
#include "Classes/app/game_scene.h"
#include "Classes/device/game_sound_system.h"
#include "Classes/hud/main_ui.h"
#include "Classes/items/character/kx_fashion_bag.h"
#include "Classes/items/character/role_bag.h"
#include "Classes/items/item_codes.h"
#include "Classes/items/item_texts.h"
#include "Classes/items/offers/fast_equip_queue.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/character/personal_attribute_response.h"
#include "Classes/net/records/items/packsack_response.h"
#include "Classes/net/records/items/yq_prop_item_detail_info_reponse.h"
#include "Classes/net/records/tasks/task_list_notifify.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/shop/offer_hooks.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/pack.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/asked_about.h"
#include "Classes/ui/kit/common_texts.h"
#include "Classes/ui/kit/question.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/units/figures/player_sprite.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/appearances.h"
#include "Classes/world/game_world.h"
#include "Classes/world/popup_actions.h"
#include "Classes/world/world_codes.h"
#include "Classes/world/world_messages.h"

namespace {

constexpr TextId kChestHeld{1, 4000};
// In the order in which the three amounts follow the list of items in the message.
constexpr TextId kChestAmounts[] = {{1, 1018}, {1, 4001}, {1, 3018}};
constexpr u16 kTaskListRequest = 0x271A;
constexpr s16 kWornSlots = 20;

// ---- Reading ----

using ItemList = std::vector<engine::Ref<PropItemDisplay>>;

// Reads a 16-bit count and then that many items. The list is either complete or empty, so callers
// never apply half a change.
ItemList readPackItems(NetDataPackage& package, bool fresh = false) {
    ItemList items;  // none of a change that is cut short
    const u16 count = package.popU16();
    readRows(&package, count, items, [&](engine::Ref<PropItemDisplay>& item) {
        item = engine::Ref<PropItemDisplay>::adopt(new PropItemDisplay(/*hasSlot=*/true));
        item->read(&package);
        // Set by hand after the read, since the flag comes once for the whole message and not with
        // each item.
        item->newFlag = fresh;
    });
    if (package.failed()) items.clear();
    return items;
}

// Returns the reply even if the reading failed, so callers have to check the package before they
// store it.
engine::Ref<PacksackResponse> readWholePack(NetDataPackage& package, PackKind kind) {
    const auto reply = engine::Ref<PacksackResponse>::adopt(new PacksackResponse(/*packMode=*/true));
    reply->read(&package, kind);
    return reply;
}

void readDetailInto(Pack* pack, NetDataPackage& package) {
    u16 slot = 0;
    engine::Ref<YQPropItemDetailInfoReponse> detail;
    // Read even when there is no pack, so that the next entry starts at the right place in the
    // package.
    readFields(&package, slot, detail);
    if (pack && !package.failed()) pack->addCache(slot, detail.get());
}

void readDetailsInto(Pack* pack, NetDataPackage& package) {
    // Stops at the first entry that fails. The details read before it stay in the pack.
    for (int left = package.popU16(); left > 0 && !package.failed(); --left) readDetailInto(pack, package);
}

/// Answers whether the item is in the pack now.
bool applyPackChange(Pack& pack, char change, PropItemDisplay* item) {
    pack.updateItem(change, item);
    // An item that was taken out needs no detail, and the caller must not announce it.
    if (change != kItemAdded && change != kItemReplaced) return false;
    // The notice brings the item without its detail, so that is asked for by slot. The pack's type
    // is its kind plus 1: the bag, kind 1, is asked for as 2.
    KXSenderHandler::reqItemCache(static_cast<u8>(pack.getPackType()), item->slot);
    return true;
}

/// A tidy moves and merges stacks. Equipment has values of its own, so it takes only its own detail.
void carryDetailsOver(const Pack& former, const Pack& tidied) {
    // Each item of the tidied pack looks through the whole former pack for a detail it can take
    // over.
    for (const auto& [slot, item] : tidied.getItems()) {
        YQPropItemDetailInfoReponse* best = nullptr;
        for (const auto& [formerSlot, other] : former.getItems()) {
            YQPropItemDetailInfoReponse* const detail = other->getDetailInfo();
            if (!detail) continue;
            // Stacks of the same template can share a detail, but only if both can be auctioned or
            // neither can.
            const bool isAlike = item->itemType != kEquipmentItem && detail->templateId == item->tempId &&
                                 KXUtilExt::canAuction(detail->useFlags) == KXUtilExt::canAuction(item->operationFlags);
            // The same item always wins, even over a likeness found earlier. Among mere likenesses
            // the first one stays. If neither turns up, the item ends up with no detail.
            if (other->unitId == item->unitId || (isAlike && !best)) best = detail;
        }
        item->setDetailInfo(best);
    }
}

// ---- The bag ----

void onBag(GameWorld& world, NetDataPackage& package) {
    // Nothing is stored until the whole bag has been read, so a broken message leaves the former
    // bag in use.
    const auto bag = readWholePack(package, kBagPack);
    if (package.failed()) return;
    store().setPacksack(bag.get());
    // The task list is asked for only while it hasn't been read, so a later bag message doesn't
    // fetch it again.
    if (!store().getTaskList(/*create=*/true)->listRead) {
        Request tasks(kTaskListRequest);
        KXSenderHandler::sendMessage(&tasks);
    }
    KXSenderHandler::getRoleAttr();
    // Comes after the new bag is stored, because the details that come back are put into the
    // store's bag.
    KXSenderHandler::reqRoleBagDetailCache();
    world.excuteFunction("updateBag", 0.0f);
    world.tellEnterMap();
}

void onBagTidied(GameWorld&, NetDataPackage& package) {
    // A refused tidy leaves the bag as it was.
    if (package.getResult() != 0) return;
    const auto tidied = readWholePack(package, kBagPack);
    if (package.failed()) return;
    // Has to come before the new bag is stored, while the former one can still be reached through
    // the store. It spares asking the server for the details again.
    if (store().getPacksack() && tidied->pack) carryDetailsOver(*store().getPacksack(), *tidied->pack);
    store().setPacksack(tidied.get());
}

void announceGain(const PropItemDisplay& item, int gain) {
    // Runs for every announced gain, whether or not the HUD is there to show the line.
    FastEquipDate::getInstence()->judgeIsNiuEquip(item);
    // The colour is padded to six hex digits: 0xFF00 becomes 00FF00.
    const Text line =
        markup("<font color=\"ff{0%06X}\">{1%s} x{2%d}<br/></font>", getQualityColor(item.quality), item.name, gain);
    if (MainUI* const hud = MainUI::getInstance()) hud->addInfoTip(kYouReceive + line);
}

void onBagChanged(GameWorld& world, NetDataPackage& package) {
    // The message holds the kind of change, then the flag for new items, then the items, and must
    // be read in this order.
    const auto change = static_cast<char>(package.popAnByte());
    const bool fresh = package.popAnByte() == 1;
    // Held by a reference of its own, so the bag stays alive through the loop even if the store
    // gets another.
    const engine::Ref<Pack> bag = store().getPacksack();
    if (!bag) return;
    // Tells a real gain from stacks that were only moved about. Once a stack in the message hasn't
    // grown, neither it nor the stacks after it are announced. If 20 are split into 12 and 8 and
    // the 12 comes first, the 8 in its new slot isn't reported as a gain.
    bool allGrew = true;
    for (const auto& item : readPackItems(package, fresh)) {
        // Looked up before the change is applied, which puts the new item in this slot.
        const PropItemDisplay* const former = bag->getItem(item->slot);
        const bool isEquipment = item->itemType == kEquipmentItem;
        if (former && former->count >= item->count) allGrew = false;
        // With 7 in the slot and 12 in the message, the gain is 5. In an empty slot the whole
        // count is the gain, as it always is for equipment.
        const int gain = item->count - (former && !isEquipment ? former->count : 0);
        // applyPackChange stands first because it makes the change, which must happen even when
        // nothing is announced. Equipment goes by the message's flag for new items, other things
        // by whether the stacks grew.
        if (applyPackChange(*bag, change, item.get()) && (isEquipment ? fresh : allGrew)) announceGain(*item, gain);
    }
    // Comes after the loop, so the numbers are worked out from the changed bag.
    hudPortrait::updateHPMPNums();
    checkBuyHp(world);
    world.excuteFunction("bagChange", -1);
}

void onBagEnlarged(GameWorld&, NetDataPackage& package) {
    PacksackResponse* const bag = store().getPacksackResponse();
    const u8 added = package.popAnByte();
    // With no bag stored there is nothing to enlarge, and the message is dropped without a notice.
    if (!bag || package.failed()) return;
    bag->openMoreCells(added);
    warn(kCellsWereOpened);
}

void onEnlargingOffered(GameWorld&, NetDataPackage& package) {
    const ServerText offer = package.popString();
    const OfferedCells cells{static_cast<int>(package.popU32())};
    if (package.failed()) return;
    // The number of cells is attached to the question, so it is at hand when the player answers.
    hangOn(askPlayer({.text = markup(offer), .named = {"addPackWithTip", "back"}, .lasts = Lifetime::Login}), cells);
}

void onBagDetails(GameWorld&, NetDataPackage& package) {
    readDetailsInto(store().getPacksack(), package);
    // The details have just changed what the bag knows of its items, so the numbers on the HUD are
    // renewed.
    hudPortrait::updateHPMPNums();
}

void onOneDetail(GameWorld&, NetDataPackage& package) {
    // Undoes the plus 1 of getPackType: 1 means what is worn, 2 the bag. Anything else, the
    // fashion bag included, is passed over.
    const int kind = package.popAnByte() - 1;
    if (kind != kWornPack && kind != kBagPack) return;
    readDetailInto(kind == kWornPack ? store().getEquipPack() : store().getPacksack(), package);
}

void onBagMayOpen(GameWorld&, NetDataPackage&) { GameScene::getInstance()->getGameMenu()->openRoleBag(); }

// ---- What is worn, and fashion ----

void onWorn(GameWorld&, NetDataPackage& package) {
    const auto worn = engine::Ref<Pack>::adopt(new Pack(kWornSlots, kWornPack));
    Pack::Items bySlot;
    // Gathered apart from the pack, which is filled only when the message has been read whole. If
    // two items name the same slot, the later one stays.
    for (const auto& item : readPackItems(package)) bySlot[item->slot] = item;
    if (package.failed()) return;
    worn->setPack(std::move(bySlot));
    store().setEquipPack(worn.get());
    // Sent once the new pack is stored, since the details are read into the store's pack.
    KXSenderHandler::reqEquipDetailCache();
}

void onWornChanged(GameWorld&, NetDataPackage& package) {
    const auto change = static_cast<char>(package.popAnByte());
    // The same change as in the bag, but nothing is announced, as putting something on is no gain.
    if (const engine::Ref<Pack> worn = store().getEquipPack())
        for (const auto& item : readPackItems(package)) applyPackChange(*worn, change, item.get());
}

void onFashionBag(GameWorld&, NetDataPackage& package) {
    const auto bag = readWholePack(package, kFashionPack);
    if (package.failed()) return;
    store().setFashionPacksack(bag.get());
    KXSenderHandler::reqFashBagDetailCache();
}

void onFashionTidied(GameWorld&, NetDataPackage& package) {
    if (package.getResult() != 0) return;
    // Unlike the bag's tidy, this carries no details over from the former pack.
    const auto tidied = readWholePack(package, kFashionPack);
    if (!package.failed()) store().setFashionPacksack(tidied.get());
}

void onFashionBagChanged(GameWorld&, NetDataPackage& package) {
    const auto change = static_cast<char>(package.popAnByte());
    // Read even though nothing is announced here, because the items follow it. It ends up as each
    // item's new flag.
    const bool fresh = package.popAnByte() == 1;
    if (const engine::Ref<Pack> bag = store().getFashionPacksack())
        for (const auto& item : readPackItems(package, fresh)) applyPackChange(*bag, change, item.get());
}

void onFashionShown(GameWorld& world, NetDataPackage& package) {
    const u64 unitId = package.popU64();
    const u8 shown = package.popAnByte();
    if (package.failed()) return;
    PlayerInfo* looks = world.getPlayerModeByUnitId(unitId);  // a robot's
    // The figure on the map changes at once. If no looks were found by unit id, they are looked up
    // by the figure's role id.
    if (Player* const player = world.getPlayerFromUnitId(unitId)) {
        player->getPlayerSprite()->setShowFashion(shown == 1);
        if (!looks) looks = world.getPlayerModeByRoleId(player->getRoleId());
    }
    // Kept apart from the figure, so the looks are updated even for someone who has no figure on
    // the map.
    if (looks) looks->showFashion = shown != 0;
    // The hero's own choice is also kept in the store.
    if (unitId == world.getUser()->getUnitId()) store().showFashion = shown != 0;
}

// ---- Using items ----

void listChestContents(RoleBag& panel, NetDataPackage& package) {
    // First come the items with their counts, then three amounts without a count before them. A
    // broken message ends the listing, but the lines already added stay.
    for (int left = package.popU16(); left > 0; --left) {
        const ServerText name = package.popString();
        const u16 count = package.popU16();
        if (package.failed()) return;
        panel.addChestItemTipWithBag(kChestHeld(name, count));
    }
    // All three amounts are read, since each has its place in the message. An amount of 0 gets no
    // line.
    for (const TextId& what : kChestAmounts)
        if (const u32 amount = package.popU32()) panel.addChestItemTipWithBag(markup("{0%s}{1%d}", what, amount));
    // Shows the tab anew only if it is the one in view, so the player isn't moved to another.
    if (panel.getCurrentFilterType() == BAG_FILTER_PROP) panel.doTabPageWithIndex(BAG_FILTER_PROP);
}

void onItemUsed(GameWorld&, NetDataPackage& package) {
    // Reset for every reply, before a chest's contents can add new tips.
    store().chestTipCount = 0;
    package.popU32();
    package.popU16();
    const ServerText message = package.popString();
    // Leaves before the item's type is read, since nothing below applies to a question.
    if (package.getResult() == kUseAsksBack) return;  // the item's detail asks
    const bool wasChest = package.popAnByte() == kChestItem;
    // The message is shown for result 1, and for result 0 unless the item was a chest, whose
    // contents are listed instead. Other results show no message.
    if (package.getResult() == 1 || (package.getResult() == 0 && !wasChest)) warn(markup(message));
    // Without the panel the contents are left unread, as there is nowhere to list them.
    if (wasChest && RoleBag::getInstance()) listChestContents(*RoleBag::getInstance(), package);
}

void onItemSound(GameWorld&, NetDataPackage& package) {
    // Sound 0 means that nothing is played.
    if (const u32 sound = package.popU32()) GameSoundSystem::getInstance()->playUIEffect(static_cast<int>(sound));
}

// ---- Attributes ----

/// Tells the store also whether the combat power has risen since the last ones.
bool keepAttributes(NetDataPackage& package) {
    UserData& player = store();
    // Taken before the read below replaces the attributes. Without earlier ones it is 0, so the
    // first attributes count as a rise whenever their power is above 0.
    const u32 before = player.personalAttribute ? player.personalAttribute->fightPower : 0;
    // On failure the store's fightPower and fightPowerUp keep their values, and callers stop as
    // well.
    if (!readWhole(&package, player.personalAttribute)) return false;
    player.fightPower = player.personalAttribute->fightPower;
    player.fightPowerUp = player.fightPower > before;
    return true;
}

void onAttributes(GameWorld&, NetDataPackage& package) {
    if (!keepAttributes(package)) return;
    hudPortrait::updateHeroIconStrength(static_cast<int>(store().fightPower));  // nothing to count up
}

void onAttributesChanged(GameWorld& world, NetDataPackage& package) {
    if (!keepAttributes(package)) return;
    if (RoleBag* const panel = RoleBag::getInstance()) {
        // These read from the store, so they come after the attributes are kept.
        panel->updateRolePanelData();
        panel->updatePropPanelData();
    }
    if (KXFashionBag* const page = KXFashionBag::getInstance()) page->updateRolePanel();
    world.getUser()->setIsInBlack(false);
    world.getUser()->setShowName(true);
}

void onDecomposed(GameWorld&, NetDataPackage& package) {
    constexpr TextId kYouGain{6, 167};
    std::string gains;
    // Counts down so that the last entry can be told from the rest: two entries give
    // "IronX2,WoodX1", with no comma at the end.
    for (u16 left = package.popU16(); left > 0 && !package.failed(); --left) {
        package.popU32();
        gains += ServerText(package.popString());
        gains += "X" + std::to_string(package.popAnByte()) + (left > 1 ? "," : "");
    }
    // A message that breaks off shows nothing, rather than part of the gains.
    if (!package.failed()) warn(Text(kYouGain) + gains, kLeafGreen);
}

// Who has asked for a tidy tells why not.
const WorldMessages kPackMessages{
    {kNewBag, onBag},
    {kBagTidied, onBagTidied},
    {0x2504, onBagChanged},
    {kCellsOpened, onBagEnlarged},
    {0x250F},
    {0x2512},
    {0x2516, onBagDetails},
    {kSaleReply},  // the detail that hears it may have closed with the last of a stack
    {0x251C, onBagMayOpen},
    {kNewWornPack, onWorn},
    {kEquipReply},  // the hero puts a new weapon on by himself
    {0x2806, onWornChanged},
    {0x2822, +[](GameWorld&, NetDataPackage& package) { readDetailsInto(store().getEquipPack(), package); }},
    {0x2824, onOneDetail},
    {kUseReply, onItemUsed},
    {0x2A04, onItemSound},
    {0x34C9, onEnlargingOffered},
    {0x3501, onAttributes},
    {kHeroAttributes, onAttributesChanged},
    {kDecomposeReply, onDecomposed},
    {kNewFashionBag, onFashionBag},
    {kFashionTidied, onFashionTidied},
    {0x6804, onFashionBagChanged},
    {0x6809},
    {0x6815, +[](GameWorld&, NetDataPackage& package) { readDetailsInto(store().getFashionPacksack(), package); }},
    {0x6818, onFashionShown},
};

}  // namespace
