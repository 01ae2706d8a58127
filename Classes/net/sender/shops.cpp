/*
 * Sends the requests of the player's stall, other players' stalls, the auction house, the
 * exchange, recharging and the malls. Values go to send as given, so limits on prices, counts or
 * ids have to be kept elsewhere. What needs care is the layout: a few calls write their fields in
 * another order than their parameters, and a few share one code. The mall's outfit calls first
 * pack six slots into a list of the filled ones, and popInfo writes two counted arrays.
 */
#include "Classes/net/sender/send.h"
#include "engine/base/log.h"

using namespace sender;

namespace {

// Turns the six slots into the list that the outfit requests carry. A 0 marks an empty slot and is
// left out, and the rest keep their order: {0, 501, 0, 502, 0, 0} gives {501, 502}. The slot
// positions are lost that way, and a repeated id stays repeated. Taking the array by reference to
// exactly six entries makes the compiler refuse one of another length.
std::vector<u16> wornParts(const u16 (&goodsIds)[6]) {
    std::vector<u16> worn;
    for (const u16 id : goodsIds) {
        if (id == 0) continue;
        engine::logInfo("is %d", id);
        worn.push_back(id);
    }
    return worn;
}

}  // namespace

// The player's own stall
void KXSenderHandler::reqShowSkillUI() { send(0x1F00); }
void KXSenderHandler::reqBuySkill(s32 kind, u32 price) { send(0x1F02, kind, price); }
void KXSenderHandler::reqSkillDecoration() { send(0x1F04); }
void KXSenderHandler::reqChangeDecoration() { send(0x1F06); }
void KXSenderHandler::reqMoreTable(s32 shelf) { send(0x1F08, shelf); }
void KXSenderHandler::reqAskMoreTable(s32 shelf) { send(0x1F0A, shelf); }
void KXSenderHandler::CheckWellSaleItem(u16 value) { send(0x1F0C, value); }
// Price comes before count here, while auctionOnSale takes count before price. The compiler need
// not stop a mix-up, since the numbers convert implicitly: a price of 70000 passed as the u16
// count becomes 4464.
void KXSenderHandler::AskOnSale(u64 itemId, u32 price, u16 count) { send(0x1F10, itemId, price, count); }
void KXSenderHandler::CheckSaleItem(u64 itemId) { send(0x1F12, itemId); }
void KXSenderHandler::AskPushMoney(u64 goodsId) { send(0x1F14, goodsId); }
void KXSenderHandler::AskPush(u64 itemId) { send(0x1F16, itemId); }
void KXSenderHandler::AskCloseSkill() { send(0x1F18); }
void KXSenderHandler::OpenSkillAgain() { send(0x1F22); }
void KXSenderHandler::AskChangeName(const std::string& stallName) { send(0x1F25, stallName); }
void KXSenderHandler::AskCloseSkillUI() { send(0x1F29); }

// Other players' stalls
void KXSenderHandler::AskOpenShop(u32 ownerId) { send(0x1F1A, ownerId); }
// The stall is named by its owner, so ownerId leads here and in BuyItem; itemId alone is the wider
// u64.
void KXSenderHandler::CheckBuyItem(u32 ownerId, u64 itemId) { send(0x1F1C, ownerId, itemId); }
void KXSenderHandler::BuyItem(u32 ownerId, u64 itemId, u32 price, u16 count) {
    send(0x1F20, ownerId, itemId, price, count);
}

// Auction house
void KXSenderHandler::auctionOnSale(u64 itemId, u16 count, u32 price, u8 hours) {
    send(0x4000, itemId, count, price, hours);
}
void KXSenderHandler::cancelAuction(u64 saleId) { send(0x4002, saleId); }
// Eight one-byte fields stand side by side between page and text, so two swapped ones still
// compile and leave the packet at the same length.
void KXSenderHandler::marketSearch(u32 page, u8 pageSize, u8 category, u8 subCategory, u8 extra, u8 quality,
                                   u8 lowestLevel, u8 highestLevel, u8 order, const std::string& text) {
    send(0x4004, page, pageSize, category, subCategory, extra, quality, lowestLevel, highestLevel, order, text);
}
void KXSenderHandler::auctionBuy(u64 saleId, u16 count) { send(0x4006, saleId, count); }
// pageSize leads and page follows, the reverse of marketSearch and publishedOrder.
void KXSenderHandler::onSaleInfo(u8 pageSize, u32 page) { send(0x4008, pageSize, page); }
void KXSenderHandler::getOrderList(u32 value, u8 kind1, u8 kind2, u8 kind3, u8 kind4) {
    send(0x400A, value, kind1, kind2, kind3, kind4);
}
void KXSenderHandler::searchSet() { send(0x400C); }
void KXSenderHandler::orderItemDetail(u32 templateId, u8 kind) { send(0x400E, templateId, kind); }
void KXSenderHandler::onSaleDetail(u64 saleId) { send(0x4010, saleId); }
void KXSenderHandler::orderPublish(u32 value1, u32 value2, u32 value3, u8 kind) {
    send(0x4012, value1, value2, value3, kind);
}
void KXSenderHandler::myPublish(u8 kind, u32 page) { send(0x4014, kind, page); }
void KXSenderHandler::publishedOrder(u32 page, u8 pageSize, u8 kind1, u8 kind2, u8 kind3, u8 kind4, u8 kind5, u8 kind6,
                                     u8 kind7, const std::string& text) {
    send(0x4016, page, pageSize, kind1, kind2, kind3, kind4, kind5, kind6, kind7, text);
}
void KXSenderHandler::publishesItemDetail(u64 itemId, u32 value) { send(0x4018, itemId, value); }
void KXSenderHandler::cancelPurchase(u64 id1, u64 id2) { send(0x401A, id1, id2); }
// Two u64 ids with the mode byte between them: targetId goes before it and orderId after it. Only
// their positions tell them apart.
void KXSenderHandler::supply(u64 targetId, u8 mode, u64 orderId, u32 templateId, u32 count) {
    send(0x401C, targetId, mode, orderId, templateId, count);
}
void KXSenderHandler::marketTypeSearch(u64 value1, u32 value2, u8 kind1, u8 kind2, u8 kind3, u8 kind4, u8 kind5,
                                       u8 kind6, u8 kind7, u8 kind8, const std::string& text) {
    send(0x401E, value1, value2, kind1, kind2, kind3, kind4, kind5, kind6, kind7, kind8, text);
}
void KXSenderHandler::evaluatePrice(u64 itemId, u32 value) { send(0x401F, itemId, value); }
void KXSenderHandler::supplySet() { send(0x4021); }
void KXSenderHandler::quickSearch(u32 value1, u32 value2, u8 kind1, u8 kind2) {
    send(0x4023, value1, value2, kind1, kind2);
}
void KXSenderHandler::quickSearchOrder(u32 value1, u32 value2, u8 kind) { send(0x4025, value1, value2, kind); }
void KXSenderHandler::isAuctionOpening() { send(0x403B); }
void KXSenderHandler::onBBTangKC(u16 count) { send(0x403E, count); }
void KXSenderHandler::getMarketOrderList() { send(0x4041); }
// Count and price are both u32 here, count first, so exchanging them neither fails to compile nor
// cuts a value off.
void KXSenderHandler::addMarketOrder(u32 templateId, u32 count, u32 price) { send(0x4043, templateId, count, price); }
void KXSenderHandler::cancelMarketOrder(u64 orderId) { send(0x4045, orderId); }
void KXSenderHandler::getMarketOrderItem(u64 orderId) { send(0x4047, orderId); }
void KXSenderHandler::getMarketOrderHistory() { send(0x4049); }
void KXSenderHandler::getItemName(u64 itemId) { send(0x404B, itemId); }

// Exchange
void KXSenderHandler::exchange(u64 id, u32 value1, u32 value2, u8 kind) { send(0x4030, id, value1, value2, kind); }
// Carries the same pair of ids as exchangeConfirm; only the code, 0x4032 or 0x4037, separates the
// two requests.
void KXSenderHandler::exchangeCancel(u64 id1, u64 id2) { send(0x4032, id1, id2); }
void KXSenderHandler::exchangeMyList(u64 id, u8 kind, u32 value) { send(0x4034, id, kind, value); }
void KXSenderHandler::exchangeList(u64 id, u8 kind1, u32 value1, u32 value2, u32 value3, u8 kind2) {
    send(0x4035, id, kind1, value1, value2, value3, kind2);
}
void KXSenderHandler::exchangeConfirm(u64 id1, u64 id2) { send(0x4037, id1, id2); }
void KXSenderHandler::exchangeSet() { send(0x4039); }

// Recharge and gift codes
void KXSenderHandler::getCardRechargeList(u8 platformKind) { send(0x4C00, platformKind); }
// Code 0x4C02 is sent with two layouts: this one begins with the kind byte,
// cardRechargeSubmit_byTencent with a string. No extra field marks which one was used.
void KXSenderHandler::cardRechargeSubmit(u8 kind, s32 value1, const std::string& text1, const std::string& text2,
                                         s16 value2) {
    send(0x4C02, kind, value1, text1, text2, value2);
}
void KXSenderHandler::cardRechargeSubmit_byTencent(const std::string& text1, const std::string& text2,
                                                   const std::string& text3, const std::string& text4,
                                                   const std::string& text5, s32 value1, u16 value2,
                                                   const std::string& text6, const std::string& text7) {
    engine::logInfo("call cardRechargeSubmit_byTencent");
    send(0x4C02, text1, text2, text3, text4, text5, value1, value2, text6, text7);
}
void KXSenderHandler::cdKeyExchangeRQ(const std::string& giftCode) { send(0x4C0C, giftCode); }
void KXSenderHandler::popInfo(u16 id1, u32 id2, u16 itemCount, const u32* itemIds, u16 idCount, const u64* ids,
                              u8 flag1, u8 flag2) {
    // Each array goes out as a u16 count and then its entries, u32 for the items and u64 for the
    // ids. A null pointer turns its count into 0, so itemCount 2 with idCount 3 and null ids
    // writes 2, two entries, then 0. A pointer that is not null must lead to at least as many
    // entries as its count says. The string between the second array and the flags has no
    // parameter.
    send(0x4C17, id1, id2, array(itemCount, itemIds), array(idCount, ids), std::string(), flag1, flag2);
}
void KXSenderHandler::reqGetLimitedBuyInfo(u8 platformKind) { send(0x4C64, platformKind); }
void KXSenderHandler::ReuqestRechargeInfo() { send(0x7607); }

// Recharge by one payment channel each
void KXSenderHandler::rechargeAlipay(s32 value1, s16 value2) { send(0x4C12, value1, value2); }
// An s32 followed by an s16 is the payload many of these channels share. The channel is not a
// field: the code alone stands for it, so a new channel needs a code of its own.
void KXSenderHandler::rechargeUmpay(s32 value1, s16 value2) { send(0x4C14, value1, value2); }
void KXSenderHandler::rechargeMO9(s32 value1, s16 value2, const std::string& text1, const std::string& text2) {
    send(0x4C19, value1, value2, text1, text2);
}
// Carries an s16 and a text but no s32, as rechargePPS and rechargeUC do under their own codes.
void KXSenderHandler::rechargeDL(s16 value, const std::string& text) { send(0x4C1B, value, text); }
void KXSenderHandler::appStore(s32 value1, s16 value2, const std::string& text) { send(0x4C1D, value1, value2, text); }
void KXSenderHandler::rechargePP(s32 value1, s16 value2) { send(0x4C20, value1, value2); }
void KXSenderHandler::rechargeGfan(s32 value1, s16 value2) { send(0x4C22, value1, value2); }
void KXSenderHandler::rechargeBDDK(u8 kind, s32 value1, const std::string& text1, const std::string& text2, s16 value2,
                                   const std::string& text3) {
    // text3 is the last parameter but the first field. After it the fields follow the order of
    // cardRechargeSubmit: kind, value1, text1, text2, value2.
    send(0x4C24, text3, kind, value1, text1, text2, value2);
}
void KXSenderHandler::rechargeYYH(s32 value1, s16 value2) { send(0x4C26, value1, value2); }
void KXSenderHandler::rechargeXIAOMI(s32 value1, s16 value2) { send(0x4C28, value1, value2); }
void KXSenderHandler::rechargePPS(s16 value, const std::string& text) { send(0x4C2A, value, text); }
void KXSenderHandler::rechargeMOBAGE(const std::string& text1, s32 value1, s16 value2, const std::string& text2,
                                     const std::string& text3, const std::string& text4) {
    send(0x4C2C, text1, value1, value2, text2, text3, text4);
}
// Sends the same code and the same four strings as rechargeConfirmMOBAGE, so the packets give no
// hint which of the two was called. A layout change in one has to be made in the other too.
void KXSenderHandler::payConfirmMobageSdk(const std::string& text1, const std::string& text2, const std::string& text3,
                                          const std::string& text4) {
    send(0x4C2E, text1, text2, text3, text4);
}
void KXSenderHandler::rechargeConfirmMOBAGE(const std::string& text1, const std::string& text2,
                                            const std::string& text3, const std::string& text4) {
    send(0x4C2E, text1, text2, text3, text4);
}
void KXSenderHandler::rechargeSureYDMM(s32 value1, s32 value2, const std::string& text1, const std::string& text2) {
    send(0x4C30, value1, value2, text1, text2);
}
void KXSenderHandler::rechargeEgame(s32 value1, s16 value2) { send(0x4C32, value1, value2); }
void KXSenderHandler::rechargeOPPO(s32 value1, s16 value2) { send(0x4C34, value1, value2); }
void KXSenderHandler::rechargeBNTC(s32 value1, s16 value2) { send(0x4C36, value1, value2); }
void KXSenderHandler::rechargeWdj(s32 value1, s16 value2) { send(0x4C38, value1, value2); }
void KXSenderHandler::rechargeSina(s32 value1, s16 value2, const std::string& text1, const std::string& text2,
                                   const std::string& text3, const std::string& text4, const std::string& text5,
                                   const std::string& text6) {
    send(0x4C3A, value1, value2, text1, text2, text3, text4, text5, text6);
}
void KXSenderHandler::rechargeSanxing(s32 value1, s16 value2) { send(0x4C3E, value1, value2); }
void KXSenderHandler::rechargeChangWan(s32 value1, s16 value2) { send(0x4C40, value1, value2); }
void KXSenderHandler::recharge4399(s32 value1, s16 value2) { send(0x4C42, value1, value2); }
void KXSenderHandler::rechargeWeigame(s32 value1, s16 value2) { send(0x4C44, value1, value2); }
void KXSenderHandler::rechargeAmazon(u16 value, const std::string& text1, const std::string& text2) {
    // text2 is written before text1. Both are strings, so putting them in parameter order would
    // still compile and would quietly change the packet.
    send(0x4C46, value, text2, text1);
}
void KXSenderHandler::rechargeSohu(s32 value1, s16 value2) { send(0x4C48, value1, value2); }
// A single s16 is the whole payload, without the s32 that many other channels put first.
void KXSenderHandler::rechargeE7WAN(s16 value) { send(0x4C50, value); }
void KXSenderHandler::recharge91(s32 value1, s16 value2) { send(0x4C52, value1, value2); }
void KXSenderHandler::rechargeUC(s16 value, const std::string& text) { send(0x4C54, value, text); }
void KXSenderHandler::rechargeKY(s32 value1, s16 value2) { send(0x4C56, value1, value2); }
void KXSenderHandler::rechargePPW(s32 value1, s16 value2) { send(0x4C58, value1, value2); }
void KXSenderHandler::rechargeDK(s32 value1, s16 value2) { send(0x4C5A, value1, value2); }
// value1 is unsigned here, while the neighbouring channels take an s32. The width is the same, but
// a negative argument turns into a large number.
void KXSenderHandler::rechargeNibiru(u32 value1, s16 value2) { send(0x4C5C, value1, value2); }
void KXSenderHandler::rechargeTententQQ(s16 value, const std::string& text1, const std::string& text2,
                                        const std::string& text3, const std::string& text4, const std::string& text5,
                                        const std::string& text6, const std::string& text7, const std::string& text8,
                                        const std::string& text9, const std::string& text10, const std::string& text11,
                                        const std::string& text12) {
    // One s16 and twelve strings, in parameter order. No names or tags go with them, so leaving
    // one out would shift those behind it.
    send(0x4C5E, value, text1, text2, text3, text4, text5, text6, text7, text8, text9, text10, text11, text12);
}

// Malls
void KXSenderHandler::requestShoppingKindList() { send(0x4E00); }
void KXSenderHandler::requestShoppingDetail(u16 areaId) { send(0x4E02, areaId); }
void KXSenderHandler::shopItemDetail(u32 templateId) { send(0x4E04, templateId); }
void KXSenderHandler::shopItemBuy(u16 goodsId, u16 count) { send(0x4E06, goodsId, count); }
void KXSenderHandler::shopSend(u16 goodsId, u16 count, const std::string& receiverName) {
    send(0x4E08, goodsId, count, receiverName);
}
// The unnamed first parameter is not sent. The result of all only holds an iterator into the list
// from wornParts, and that temporary lives until this statement ends. The calls must therefore
// stay in one expression; keeping the result in a variable would leave it pointing into a
// destroyed vector. For {501, 0, 0, 0, 0, 502} the packet holds the u16 count 2, then 501 and 502.
// Six empty slots still send a count of 0.
void KXSenderHandler::shopDressBuy(u16, const u16 (&goodsIds)[6]) { send(0x4E0A, all<u16>(wornParts(goodsIds))); }
void KXSenderHandler::getDressOption() { send(0x4E0C); }
void KXSenderHandler::getDressList(u16 value, u8 kind1, u8 kind2) { send(0x4E0E, value, kind1, kind2); }
// Builds the same list as shopDressBuy under another code, so the same lifetime rule holds, and
// the first parameter goes unsent here too.
void KXSenderHandler::shopDressBuyInfo(u16, const u16 (&goodsIds)[6]) { send(0x4E10, all<u16>(wornParts(goodsIds))); }
// The two Confirm calls repeat the fields of their partners: 0x4E12 those of shopItemBuy, 0x4E14
// those of shopSend. Change a field list in both halves of a pair.
void KXSenderHandler::shopItemBuyConfirm(u16 goodsId, u16 count) { send(0x4E12, goodsId, count); }
void KXSenderHandler::shopSendConfirm(u16 goodsId, u16 count, const std::string& receiverName) {
    send(0x4E14, goodsId, count, receiverName);
}
// goodsId is a u32 here, not the u16 that shopItemBuy and shopSend use, so the field is wider on
// the wire as well.
void KXSenderHandler::reqHMItemBuy(u32 goodsId) { send(0x4E16, goodsId); }
// Stands with the malls although its code lies far outside their 0x4E00 range.
void KXSenderHandler::getOnlineShopList() { send(0x9427); }
