/*
 * Turns calls from the game into requests about activities, awards, daily missions, the big world
 * and the roulette. A method picks a message code and hands it to send with its arguments in wire
 * order; it keeps no state and returns nothing, so a caller learns the outcome only from a later
 * message. Some award and sign-in requests first put up the waiting sign through showWaiting. A
 * few methods choose between codes by an argument, and some codes are shared by two methods.
 */
#include "Classes/net/sender/player.h"
#include "Classes/net/sender/send.h"
#include "Classes/settings/platform_kind.h"
#include "Classes/ui/message/kx_top_message.h"

using namespace sender;

namespace {

// Does nothing while there is no top message; the callers go on to send their request either way.
void showWaiting() {
    if (KXTopMessage* top = KXTopMessage::getInstance()) top->setNetWaiting(nullptr, 0, -1);
}

}  // namespace

// System clock and random buffs
void KXSenderHandler::requestSystemClock(u32 seconds) { send(0x2D02, seconds); }
void KXSenderHandler::reqGetRandomBuff() { send(0x2D11); }
void KXSenderHandler::reqChangeBuff() { send(0x2D13); }
void KXSenderHandler::reqGetRandomBuffList() { send(0x2D15); }
void KXSenderHandler::reqOpenLaBa() { send(0x2D18); }
void KXSenderHandler::reqGetRandomBuffList1() { send(0x2D1B); }

// Activities, comments, maintenance rewards and the gift card
void KXSenderHandler::getHuoDongList(s32 code) { send(u16(code)); }
void KXSenderHandler::getHuoDongCanYu(s32 activityId) { send(0x3C06, activityId); }
// Both ids are s32, so the compiler won't notice if they are swapped: the activity goes first,
// then its item.
void KXSenderHandler::getHuodongItemInfo(s32 activityId, s32 itemId) { send(0x3C09, activityId, itemId); }
void KXSenderHandler::appStoreComments(u32 value, u32 roleId) { send(0x3C0B, value, roleId); }
void KXSenderHandler::WeiboConfirm(u32 value) { send(0x3C0D, value); }
// Has the same shape as appStoreComments, a value and then a role id, but under its own code, with
// the value fixed at 1 and the role always the player's own.
void KXSenderHandler::reqKoreaComment() { send(0x3C10, s32(1), ownRoleId()); }
void KXSenderHandler::reqGetMaintainRewardInfo() { send(0x3C12); }
void KXSenderHandler::reqGetMaintainReward(u32 rewardId) { send(0x3C14, rewardId); }
void KXSenderHandler::reqGetIsOpenRetailerCard() { send(0x3C16); }
// The platform is looked up at the moment of the call, so callers have nothing to pass.
void KXSenderHandler::reqGetRetailerCardUI() { send(0x3C18, platformKind()); }
void KXSenderHandler::reqGetRetailerCardReward() { send(0x3C1A); }

// Activity list and schedule
void KXSenderHandler::requestHuodongInfo() { send(0x4F30); }
void KXSenderHandler::requestUpdateHuodongFlag(u8 activityId) { send(0x4F32, activityId); }
void KXSenderHandler::reqGetMobaActivityMapPos(u16 activityId) { send(0x4F35, activityId); }
void KXSenderHandler::getActivitySchedule() { send(0x4F3A); }

// Achievements, sign-in and awards
void KXSenderHandler::reqAchievementInfo() { send(0x5300); }
void KXSenderHandler::reqAchievementSubInfo(u32 group) { send(0x5302, group); }
void KXSenderHandler::reqAchievementGetAward(u32 group, u32 achievementId) { send(0x5304, group, achievementId); }
// The kind is widened from a byte to 32 bits before it is handed on; without the cast its type
// would be u8, and the argument would be narrower.
void KXSenderHandler::getRewardItemInfo(u32 templateId, u8 kind) { send(0x5306, templateId, u32(kind)); }
void KXSenderHandler::reqOnLineRewardItemList() { send(0x530B); }
// The waiting sign goes up before the request is sent, so it is already there when an answer
// comes.
void KXSenderHandler::reqGetOnLineBigReward() {
    showWaiting();
    send(0x530D);
}
void KXSenderHandler::reqSignInDayInfo() {
    showWaiting();
    send(0x5310);
}
void KXSenderHandler::reqSignInRewardInfo() {
    showWaiting();
    send(0x5312);
}
void KXSenderHandler::reqGetSignInReward(s32 day) {
    showWaiting();
    send(0x5314, day);
}
void KXSenderHandler::reqSlicedDownList() { send(0x5318); }
void KXSenderHandler::reqSlicedDownClaim() { send(0x531A); }
void KXSenderHandler::reqLoginRewardInfo() { send(0x531F); }
void KXSenderHandler::reqGetLoginReward(u32 day) { send(0x5321, day); }
void KXSenderHandler::reqSignInData() { send(0x5323); }
void KXSenderHandler::reqSignIn() { send(0x5325); }
void KXSenderHandler::getUpgradeAward() { send(0x5328); }
void KXSenderHandler::getContinueLoginConfig() { send(0x532A); }
void KXSenderHandler::getContinueLoginAward() { send(0x532C); }
void KXSenderHandler::getContinueLoginConfigFirst() { send(0x532E); }
void KXSenderHandler::getBlessAwardInfo() { send(0x5330); }
void KXSenderHandler::getBlessAward(u64 awardId) { send(0x5332, awardId); }
void KXSenderHandler::reqAchievementUpdateInfo() { send(0x5336); }

// Daily missions
void KXSenderHandler::getActiveInof() { send(0x5400); }
// Sends the same request as getActiveInof, so a change to the code or the body has to be made in
// both.
void KXSenderHandler::reqDailyMissonRewards() { send(0x5400); }
void KXSenderHandler::reqDailyMissonDetail() { send(0x5402); }
void KXSenderHandler::reqGetDailyMissonStageReward(u16 score) { send(0x5404, score); }
// Shares code 0x5406 with reqGetDailyMissonEventReward but has another body: a signed value and a
// kind byte here, a lone event id there.
void KXSenderHandler::getRewardMessage(s32 value, u8 kind) { send(0x5406, value, kind); }
void KXSenderHandler::reqGetDailyMissonEventReward(u32 eventId) { send(0x5406, eventId); }
void KXSenderHandler::getActiveItemInof(u32 itemId) { send(0x5409, itemId); }

// Big world
void KXSenderHandler::reqGetBigWorldShop() { send(0x5413); }
void KXSenderHandler::reqConfirmBuyBigWorldShopItem(u32 goodsId, u32 count, u32 sceneCode) {
    send(0x5415, goodsId, count, sceneCode);
}
// The kind only chooses the code and isn't sent: 1 gives 0x5417, and everything else, 0 included,
// gives 0x5424.
void KXSenderHandler::reqGetBigWorldRank(u32 sceneCode, s32 kind) { send(kind == 1 ? 0x5417 : 0x5424, sceneCode); }
void KXSenderHandler::reqGetBigWorldHatred() { send(0x5419); }
void KXSenderHandler::reqGetActivityMapPos(u8 flag) {
    // Any flag other than 1 sends nothing, and the caller isn't told, so it must not count on an
    // answer.
    if (flag == 1) send(0x5420);
}
void KXSenderHandler::reqBigWorldShopTime() { send(0x5426); }
// Any nonzero value counts as personal: 2 gives 0x542C just as 1 does, and only 0 gives 0x5428.
// The flag itself isn't sent.
void KXSenderHandler::reqBigWorldScoreUi(u8 personal) { send(personal ? 0x542C : 0x5428); }
void KXSenderHandler::reqBigWorldScoreUiReward(u8 goalId) { send(0x542A, goalId); }

// Roulette
void KXSenderHandler::openRouletteReq(u8 kind) { send(0x6D00, kind); }
void KXSenderHandler::startRouletteReq(u8 kind) { send(0x6D02, kind); }
void KXSenderHandler::getRouletteItemInfo(u32 itemId) { send(0x6D04, itemId); }
