/*
 * Sends the requests for team dungeons, towers, ordinary dungeons and the escort. Most methods
 * pass their arguments straight to send under a fixed code. The two that enter a dungeon,
 * enterUnderCity and enterDungeon, first ask heldByMatch and send nothing when it returns true.
 * None of them returns a result, so a held entry looks to the caller just like one that was sent.
 */
#include "Classes/net/sender/player.h"
#include "Classes/net/sender/send.h"

using namespace sender;

// Under-city: the team dungeon with votes
void KXSenderHandler::requestUnderCityList(s32 value) { send(0x4300, value); }
// The vote id goes before the answer; both are s32, so swapped arguments would still compile.
void KXSenderHandler::enterUnderCityVote(s32 voteId, s32 agree) { send(0x4304, voteId, agree); }
void KXSenderHandler::cancelUnderCity() { send(0x4306); }
void KXSenderHandler::leaveUnderCity() { send(0x4308); }
void KXSenderHandler::underCityTurnOver(u8 card) { send(0x430A, card); }
// Takes a card just as underCityTurnOver does, but under the next code, 0x430B instead of 0x430A;
// the two are separate requests.
void KXSenderHandler::getCardReward(u8 card) { send(0x430B, card); }
void KXSenderHandler::kickoutUCTeam(u32 roleId) { send(0x430D, roleId); }
// Carries only the answer, with no role id: unlike kickoutUCTeam, it doesn't say whom the vote is
// about.
void KXSenderHandler::kickoutUCTeamVote(u32 agree) { send(0x4310, agree); }
void KXSenderHandler::callUCFriend(u32 roleId, const std::string& roleName) { send(0x4312, roleId, roleName); }
void KXSenderHandler::callFriendAnswer(u32 callerId, u32 accept) { send(0x4315, callerId, accept); }
void KXSenderHandler::getRewardDetail(u8 kind) { send(0x4318, kind); }
void KXSenderHandler::ucPowerUpFee() { send(0x431B); }
void KXSenderHandler::ucPowerUp() { send(0x431D); }
void KXSenderHandler::ucFast(s32 value) { send(0x431F, value); }
void KXSenderHandler::getUnderCityQueryList(s32 value) { send(0x4321, value); }
void KXSenderHandler::getRecoverpower() { send(0x4323); }
// The check comes before anything is sent, so a held player produces no packet at all. The number
// given to heldByMatch differs from the one in enterDungeon and must stay with its own method.
void KXSenderHandler::enterUnderCity(s32 dungeonId, s32 value, u8 flag) {
    if (!heldByMatch(54)) send(0x43A5, dungeonId, value, flag);
}

// The tower of floors
void KXSenderHandler::reqGetLingLongTowerInfo(u8 value) { send(0x4365, value); }
void KXSenderHandler::reqGetLingLongTowerRank(u8 towerType) { send(0x4367, towerType); }
void KXSenderHandler::reqGetLingLongTowerBuff(u8 towerType) { send(0x4369, towerType); }
void KXSenderHandler::reqGetLingLongTowerEnter() { send(0x436B); }
// The parameter has no name because it isn't sent: every tower type gives the same bare request.
void KXSenderHandler::reqGetLingLongTowerReward(u8) { send(0x436D); }
// The wire order is the reverse of the parameter order: a call with role 7 and tower type 2 sends
// 2 and then 7.
void KXSenderHandler::reqGetLingLongTowerBuff2(u32 roleId, u8 towerType) { send(0x436F, towerType, roleId); }

// Dungeons
void KXSenderHandler::noticeEventDone(s32 eventId) { send(0x4390, eventId); }
void KXSenderHandler::getDungeon(s32 dungeonId, u64 gateId) { send(0x4392, dungeonId, gateId); }
void KXSenderHandler::cancleWaitDungeon(s32 dungeonId) { send(0x4396, dungeonId); }
void KXSenderHandler::getDungeonDrop(s32 dungeonId) { send(0x4398, dungeonId); }
void KXSenderHandler::getDungeonInvite(u8 kind) { send(0x439C, kind); }
void KXSenderHandler::getTempBag() { send(0x43A0); }
// Held back in the same way as enterUnderCity, with its own number for the check. The gate id is
// 64 bits wide and stands between the dungeon and the team.
void KXSenderHandler::enterDungeon(u32 dungeonId, u64 gateId, s32 team) {
    if (!heldByMatch(53)) send(0x43A4, dungeonId, gateId, team);
}
void KXSenderHandler::addToDungeonRank(u32 holderId) { send(0x43A8, holderId); }
void KXSenderHandler::getDungeonRank(u32 realmId) { send(0x43A9, realmId); }
void KXSenderHandler::getDungeonRankSelf() { send(0x43AB); }
void KXSenderHandler::getDungeonRankAward() { send(0x43AD); }
void KXSenderHandler::getDungeonTempAward() { send(0x43B4); }
void KXSenderHandler::getDungeonDropInfo(u32 dungeonId) { send(0x43B8, dungeonId); }
// The last three arguments are all u16, so the compiler can't catch a mix-up: the page comes first
// and the page size last, with the value between them.
void KXSenderHandler::getDungeonComm(u32 dungeonId, u16 page, u16 value, u16 pageSize) {
    send(0x43C0, dungeonId, page, value, pageSize);
}
void KXSenderHandler::sendDungeonComm(u32 dungeonId, const std::string& text) { send(0x43C2, dungeonId, text); }
// The dungeon goes along with the comment id, and both are u32; the dungeon must come first.
void KXSenderHandler::voteDungeonComm(u32 dungeonId, u32 commentId, u8 kind) {
    send(0x43C4, dungeonId, commentId, kind);
}
void KXSenderHandler::isinDungeon() { send(0x43CC); }
void KXSenderHandler::getDungeonPlayerNum() { send(0x43D9); }

// The tower of matches, one to one
void KXSenderHandler::reqGetWizardPveInfo() { send(0x4D01); }
void KXSenderHandler::reqGetWizardPveJump() { send(0x4D03); }
// Sends the very same request as reqGetWizardPveJump, so the receiver can't tell which of the two
// was called.
void KXSenderHandler::reqGetWizardJumpExp() { send(0x4D03); }
void KXSenderHandler::reqWizardFight() { send(0x4D05); }
void KXSenderHandler::reqWizardPkCancel() { send(0x4D09); }
void KXSenderHandler::reqGetWizardReward() { send(0x4D0C); }
void KXSenderHandler::reqGetWizardShopData() { send(0x4D0F); }
void KXSenderHandler::reqGetWizardShopBuy(u32 goodsId) { send(0x4D11, goodsId); }
void KXSenderHandler::reqBuyWizardWatchTime() { send(0x4D14); }
void KXSenderHandler::reqGetWizardRankInfo(u8 page) { send(0x4D16, page); }
void KXSenderHandler::reqGetWizardDailyReward() { send(0x4D19); }

// Return trip
void KXSenderHandler::reqReturnTrip() { send(0x5004); }

// Escort
void KXSenderHandler::enterEscortUI() {}
void KXSenderHandler::getEscortUI() { send(0x6A01); }
void KXSenderHandler::startEscort() { send(0x6A03); }
void KXSenderHandler::refreshEscort() { send(0x6A05); }
void KXSenderHandler::refreshEscortMax() { send(0x6A07); }
void KXSenderHandler::refreshBSiaocheMutipleUI() { send(0x6A09); }
void KXSenderHandler::biaocheMutipleRefresh() { send(0x6A0B); }
void KXSenderHandler::completeEscort() { send(0x6A0D); }
void KXSenderHandler::pauseEscort() { send(0x6A12); }
void KXSenderHandler::getCompleteEscortInfo() { send(0x6A16); }
void KXSenderHandler::getEscortConfig() { send(0x6A18); }
