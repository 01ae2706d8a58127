/*
 * Sends the requests about items: the bag, the depot, equipment, gems, refining, fashion and body
 * parts. A method gives send a code and its arguments in wire order, and lists first go through
 * upTo or all. An item is often named by its slot as well as its 64-bit id, with the slot first.
 * Some codes serve two methods with different bodies, so the argument types and their order matter
 * as much as the code. Nothing is checked or remembered here, and results are not returned.
 */
#include "Classes/net/sender/send.h"

using namespace sender;

// Bag
void KXSenderHandler::getPacksack() { send(0x2500); }
void KXSenderHandler::trimPacksack() { send(0x2502); }
// The slot goes before the item id, as in the equipment, depot and fashion bag requests that carry
// both.
void KXSenderHandler::itemDetail_player(s16 slot, u64 itemId) { send(0x2509, slot, itemId); }
void KXSenderHandler::addPackFee(s32 cell) { send(0x250B, cell); }
void KXSenderHandler::addPack(s32 cell) { send(0x250D, cell); }
void KXSenderHandler::getItemObtainDetil(u64 itemId) { send(0x2510, itemId); }
void KXSenderHandler::getPacksackShopAndTrimTime() { send(0x2513); }
void KXSenderHandler::reqRoleBagDetailCache() { send(0x2515); }
void KXSenderHandler::reqBagUnLockTime() { send(0x2517); }
// The count isn't handed to send by itself: it goes into upTo with the ids, and the result makes
// up the whole body.
void KXSenderHandler::reqBatchSale(u16 count, const std::vector<u64>& itemIds) { send(0x2519, upTo(count, itemIds)); }
void KXSenderHandler::reqOpenRoleBag() { send(0x251B); }
void KXSenderHandler::reqPackSaleItem(u64 itemId, u32 count) { send(0x251E, itemId, count); }
void KXSenderHandler::getItemDropSrc(u32 templateId) { send(0x2520, templateId); }
// The map holds an item id once, in ascending order, so one request can't ask for two lock states
// of the same item.
void KXSenderHandler::reqEquipLock(const std::map<u64, u8>& locks) { send(0x2522, all<u32>(locks)); }
void KXSenderHandler::itemDetail_ContinueAward(u32 templateId) { send(0x2524, templateId); }

// NPC shops and medals
void KXSenderHandler::queryHonorMedal() { send(0x2607); }
// Two ids and two bytes alternate: the kind belongs between the npc and the item, and the flag
// goes last.
void KXSenderHandler::npcPropItemDetail(u64 npcId, u8 kind, u64 itemId, u8 flag) {
    send(0x260B, npcId, kind, itemId, flag);
}
void KXSenderHandler::queryPersonalContribution() { send(0x260E); }
void KXSenderHandler::queryPVPMedal() { send(0x2616); }

// Equipment
void KXSenderHandler::getEquipPack() { send(0x2800); }
void KXSenderHandler::equipSelf(s16 slot, u64 itemId) { send(0x2802, slot, itemId); }
// Takes the same slot and item id as equipSelf; only the code tells taking off from putting on.
void KXSenderHandler::unequipSelf(s16 slot, u64 itemId) { send(0x2804, slot, itemId); }
void KXSenderHandler::itemDetail_equip(s16 slot, u64 itemId) { send(0x2808, slot, itemId); }
void KXSenderHandler::fashionEquipSelf(s16 slot, u64 itemId) { send(0x2813, slot, itemId); }
void KXSenderHandler::reqEquipDetailCache() { send(0x2821); }
// Names the place alone, the pack and the slot, with no item id to go with it.
void KXSenderHandler::reqItemCache(u8 packType, s16 slot) { send(0x2823, packType, slot); }
void KXSenderHandler::reqEquipTrainDesc() { send(0x2825); }
// The body is two groups of the same shape, an id, an attribute and a flag: first the item that is
// trained, then the one that is swallowed. Since the types match pairwise, exchanging the groups
// compiles and reverses which item is swallowed.
void KXSenderHandler::reqEquipTrain(u64 itemId, u32 attribute, u8 flag, u64 swallowedId, u32 swallowedAttribute,
                                    u8 swallowedFlag) {
    send(0x2827, itemId, attribute, flag, swallowedId, swallowedAttribute, swallowedFlag);
}

// Depot
void KXSenderHandler::requestDepot(u64 depotId) { send(0x2900, depotId); }
void KXSenderHandler::depotPackup(u64 depotId) { send(0x2902, depotId); }
// Discarding, depositing and withdrawing share one body of depot, slot, item and count, so the
// code alone decides what happens to the item.
void KXSenderHandler::depotItemDiscard(u64 depotId, s16 slot, u64 itemId, s16 count) {
    send(0x2905, depotId, slot, itemId, count);
}
void KXSenderHandler::depotDetailItem(s16 slot, u64 itemId) { send(0x2907, slot, itemId); }
void KXSenderHandler::depotItem(u64 depotId, s16 slot, u64 itemId, s16 count) {
    send(0x2909, depotId, slot, itemId, count);
}
void KXSenderHandler::withdrawItem(u64 depotId, s16 slot, u64 itemId, s16 count) {
    send(0x290B, depotId, slot, itemId, count);
}
void KXSenderHandler::addDepotFee(u64 depotId, s32 value) { send(0x290D, depotId, value); }
// Has the same body as addDepotFee, a depot and a value, under the next code but one, 0x290F
// instead of 0x290D.
void KXSenderHandler::addDepot(u64 depotId, s32 value) { send(0x290F, depotId, value); }

// Potions and gift card
void KXSenderHandler::ohUserItem(u8 potionSlot) { send(0x2A02, potionSlot); }
void KXSenderHandler::reqGetRetailerCardUseReward(u64 itemId) { send(0x2A0A, itemId); }
// Both texts are strings, so the compiler can't notice a swap; the name has to come before the
// identity number.
void KXSenderHandler::reqGetRetailerCardUseCard(u64 itemId, const std::string& name,
                                                const std::string& identityNumber) {
    send(0x2A0C, itemId, name, identityNumber);
}

// Item details elsewhere, refining and repair
void KXSenderHandler::mailItemDetail(u64 mailId, u64 itemId) { send(0x2B18, mailId, itemId); }
void KXSenderHandler::missionItemDetail(u32 taskId, u64 itemId) { send(0x2B1C, taskId, itemId); }
void KXSenderHandler::itemDetail_itemTemplate(u32 templateId) { send(0x2B1E, templateId); }
// The role id is signed here, while other senders take role ids as u32.
void KXSenderHandler::itemDetailChat(s32 roleId, u64 itemId) { send(0x2B2A, roleId, itemId); }
void KXSenderHandler::updateItemInfo(u64 itemId) { send(0x2B40, itemId); }
// Shares code 0x2B40 with updateItemInfo, which sends a lone item id; here a kind and a slot go
// before it.
void KXSenderHandler::refiningMaterials(u8 kind, s16 slot, u64 itemId) { send(0x2B40, kind, slot, itemId); }
// Uses code 0x2B42 just as refining does, with another layout: two item ids and then the kind,
// where refining begins with two bytes and a slot.
void KXSenderHandler::updateItem(u64 itemId, u64 secondItemId, u8 kind) { send(0x2B42, itemId, secondItemId, kind); }
void KXSenderHandler::refining(u8 kind, u8 secondKind, s16 slot, u64 itemId) {
    send(0x2B42, kind, secondKind, slot, itemId);
}
void KXSenderHandler::refiningRepairMaterials(u8 kind, s16 slot, u64 itemId) { send(0x2B44, kind, slot, itemId); }
// Laid out like refining, two kinds, a slot and the item, but under its own code.
void KXSenderHandler::refiningRepair(u8 kind, u8 secondKind, s16 slot, u64 itemId) {
    send(0x2B46, kind, secondKind, slot, itemId);
}
void KXSenderHandler::materialsLack(u8 kind, u16 value, u64 itemId) { send(0x2B52, kind, value, itemId); }

// Contest
void KXSenderHandler::getCompareDetail(u64 contestId) { send(0x3A01, contestId); }

// Gems
void KXSenderHandler::punchInfo(u8 source, u64 itemId) { send(0x5800, source, itemId); }
void KXSenderHandler::punch(u8 source, u64 itemId) { send(0x5802, source, itemId); }
// The item that receives the gem comes first, then the gem; both are u64 ids, so a swap would
// compile.
void KXSenderHandler::mount(u8 source, u64 itemId, u64 gemId) { send(0x5804, source, itemId, gemId); }
void KXSenderHandler::disMount(u8 source, u64 itemId, u8 hole) { send(0x5806, source, itemId, hole); }
void KXSenderHandler::perfectDisMount(u8 source, u64 itemId, u8 hole) { send(0x5808, source, itemId, hole); }
void KXSenderHandler::mountInfo(u8 source, u64 itemId) { send(0x580A, source, itemId); }
// The hole is 32 bits wide here, unlike the byte that disMount, perfectDisMount and gemDismountFee
// send; don't unify the types without changing the body.
void KXSenderHandler::gemInfo(u8 source, u64 itemId, u32 hole) { send(0x580C, source, itemId, hole); }
void KXSenderHandler::gemDismountFee(u8 source, u64 itemId, u8 hole) { send(0x580E, source, itemId, hole); }

// Composition, decomposition and fashion
void KXSenderHandler::gemCompInfo(u32 templateId) { send(0x5F00, templateId); }
void KXSenderHandler::gemComp(u32 templateId, u16 count) { send(0x5F02, templateId, count); }
void KXSenderHandler::composeEquipDetail(s32 recipeId) { send(0x5F04, recipeId); }
// The material is optional, and an id of 0 means there is none. A byte after the item says whether
// a material follows: item 10, material 20 and place 2 give 10, 1, 20, 2, and without the material
// 10, 0, 2.
void KXSenderHandler::composeEquip(u64 itemId, u64 materialId, u8 place) {
    // Without a material its id is left out altogether instead of being sent as 0, so the place
    // directly follows the 0 byte.
    if (materialId != 0)
        send(0x5F06, itemId, u8(1), materialId, place);
    else
        send(0x5F06, itemId, u8(0), place);
}
void KXSenderHandler::equipDecompose(u64 itemId) { send(0x5F08, itemId); }
void KXSenderHandler::ceRemoveGem(u64 itemId, u8 place) { send(0x5F0A, itemId, place); }
void KXSenderHandler::getFashionRenewInfo(u64 itemId, u8 place) { send(0x5F0C, itemId, place); }
void KXSenderHandler::fashionRenew(u64 itemId, u8 place, u8 days) { send(0x5F0E, itemId, place, days); }
void KXSenderHandler::getFashionCompInfo(u64 itemId, u8 place) { send(0x5F10, itemId, place); }
void KXSenderHandler::getFashionItemList(u64 itemId, u8 place) { send(0x5F12, itemId, place); }
void KXSenderHandler::getFashionCompDetailByUnitId(u64 itemId, u8 place, u64 shownItemId, u8 kind) {
    send(0x5F16, itemId, place, shownItemId, kind);
}
// Uses the same code as getFashionCompDetailByUnitId, which puts a 64-bit item id in the third
// place.
void KXSenderHandler::getFashionCompDetailByTempId(u64 itemId, u8 place, s32 templateId, u8 kind) {
    // The template id is widened to 64 bits so that the body has the same layout as the one with
    // an item id. The cast extends the sign: -1 would become the largest u64.
    send(0x5F16, itemId, place, u64(templateId), kind);
}
void KXSenderHandler::gemChangeInfo(u32 templateId) { send(0x5F18, templateId); }
void KXSenderHandler::gemChange(u32 value1, u32 value2, u32 value3) { send(0x5F20, value1, value2, value3); }

// Fashion bag
void KXSenderHandler::getFashionPacksack() { send(0x6800); }
void KXSenderHandler::trimFashionPacksack() { send(0x6802); }
void KXSenderHandler::fashionItemDetail_player(s16 slot, u64 itemId) { send(0x6807, slot, itemId); }
void KXSenderHandler::getFashionPacksackTrimTime() { send(0x6810); }
void KXSenderHandler::getItemObtainFashionDetil(u64 itemId) { send(0x6812, itemId); }
void KXSenderHandler::reqFashBagDetailCache() { send(0x6814); }
// The byte goes out as passed, without inversion, although the method's name and the parameter's
// point opposite ways.
void KXSenderHandler::hideFashion(u8 shown) { send(0x6816, shown); }

// Body parts and runes
void KXSenderHandler::reqPartStrengthenDesc() { send(0x7900); }
// The part goes first, then the ids as upTo gives them for this count.
void KXSenderHandler::reqPartStrengthenMat(u8 part, u16 count, const std::vector<u64>& itemIds) {
    send(0x7902, part, upTo(count, itemIds));
}
void KXSenderHandler::reqPartSetInitData() { send(0x7904); }
void KXSenderHandler::reqPartSet(u8 part, u64 itemId) { send(0x7906, part, itemId); }
// Names the rune by a 32-bit id, whereas reqPartSet names the item to be put in by its 64-bit one.
void KXSenderHandler::reqPartUnSet(u8 part, u32 runeId) { send(0x7908, part, runeId); }
void KXSenderHandler::reqRuneItemDetail(u32 templateId) { send(0x790A, templateId); }
void KXSenderHandler::reqSetPos(u8 part, u8 hole) { send(0x790C, part, hole); }
// Builds the same body as reqPartStrengthenMat under another code, so a change to the layout of
// one probably concerns the other.
void KXSenderHandler::reqPartStrengthenPreShow(u8 part, u16 count, const std::vector<u64>& itemIds) {
    send(0x790E, part, upTo(count, itemIds));
}
// The count is a byte here, not a u16 as in the strengthening requests, so one call covers at most
// 255 items.
void KXSenderHandler::reqOneKeyPartSet(u8 part, u8 count, const std::vector<u64>& itemIds) {
    send(0x7910, part, upTo(count, itemIds));
}
void KXSenderHandler::reqOneKeyPartUnSet(u8 part) { send(0x7912, part); }

// Looks
void KXSenderHandler::getPlayerEqu() { send(0xA302); }
