/*
 * Sends the requests about friends, foes, teams, chat, mail, red packets and guilds, and decides
 * whether teams may be formed on the current map. Many calls pass straight through send, but some
 * also change local state: the meditation flags in the store or the hero's coordinates. Private
 * chat takes one of two routes, an ordinary chat packet or, for a contact known to be off line, a
 * push followed by a call to the chat hook. inviteTeam goes through checkTeamsHere, which warns
 * the player when it refuses.
 */
#include "Classes/app/main_controller.h"
#include "Classes/net/sender/player.h"
#include "Classes/net/sender/send.h"
#include "Classes/settings/colours.h"
#include "Classes/settings/gps_config.h"
#include "Classes/settings/text_parse.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/running.h"
#include "Classes/store/store_hooks.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/message/kx_top_message.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/units/hero/user.h"
#include "engine/base/log.h"
#include "kxtek/base/strings.h"

using namespace sender;

namespace {

// Without a KXTopMessage instance the warning is skipped silently.
void warn(int table, int id) {
    if (KXTopMessage* top = KXTopMessage::getInstance()) top->setWarning(TextId{table, id}, kWarningRed, 0, 20);
}

/// The role id of a contact who is off line; 0 when he is not, or unknown.
u32 offlineContact(const std::string& name) {
    // A contact of that name who is on line does not end the search: if two entries share a name,
    // the first one off line wins.
    for (const ROLE_INFO_Simple& contact : store().chatRoleInfos)
        if (contact.name == name && !contact.online) return contact.roleId;
    return 0;
}

// A value of mapSubKind, like map_sub_kind::kBigWorld; it selects the MOBATEAM switch below.
constexpr u32 kBigWorldArena = 104;

}  // namespace

bool sender::mayFormTeamsHere() {
    // Only two sub kinds have a switch. On other maps section stays null, the config is not read
    // and teams are allowed. Where there is a switch, only the exact text "false" forbids them;
    // "true" allows them, and so would "0".
    const u32 kind = store().mapSubKind;
    const char* const section = kind == map_sub_kind::kBigWorld ? "BIGTEAM"
                                : kind == kBigWorldArena        ? "MOBATEAM"
                                                                : nullptr;
    return !section || KXUtilExt::getInstance()->getStringByConfig("willback", section, "use", "false") != "false";
}

// Players, foes and places
void KXSenderHandler::addPlayerList(s32 roleId, u8 listKind) { addPlayerList(0, roleId, "", listKind); }
void KXSenderHandler::addPlayerList(const std::string& roleName, u8 listKind) {
    addPlayerList(1, 0, roleName, listKind);
}
void KXSenderHandler::addPlayerList(u8 byName, s32 roleId, const std::string& roleName, u8 listKind) {
    send(0x2200, byName, roleId, roleName, listKind);
}
void KXSenderHandler::delPlayerList(s32 roleId, u8 listKind) { send(0x2202, roleId, listKind); }
void KXSenderHandler::playerInfo(s32 roleId) { send(0x2206, roleId); }
void KXSenderHandler::getNearInfo(s32 kind) { send(0x220A, kind); }
void KXSenderHandler::playerEquipInfo(u32 roleId, u64 itemId, u32 value1, u16 value2) {
    send(0x220E, roleId, itemId, value1, value2);
}
// Same scheme as addPlayerList: the first byte is 0 for a foe given by id and 1 for one given by
// name, and the other field is a filler. The casts matter, since a bare 0 or 1 would go out as an
// int.
void KXSenderHandler::addFoeByID(s32 roleId) { send(0x2210, u8(0), roleId, std::string()); }
void KXSenderHandler::addFoeByName(const std::string& roleName) { send(0x2210, u8(1), s32(0), roleName); }
void KXSenderHandler::removeFoe(s32 roleId) { send(0x2212, roleId); }
void KXSenderHandler::traceFoe(s32 roleId) { send(0x2216, roleId); }
// The count is a u16, so entries past the first 65535 would be left out. A std::list will do,
// because the writer only steps its iterator forward.
void KXSenderHandler::addFriendList(const std::list<s32>& roleIds) { send(0x2218, all<u16>(roleIds)); }
void KXSenderHandler::sendGpsPos() {
    // The configured texts are parsed and formatted again, so the packet is made from the same
    // floats that are stored on the hero below. Longitude comes first.
    const float longitude = stringToFloat(GpsConfig::getGpsLongitude());
    const float latitude = stringToFloat(GpsConfig::getGpsLatitude());
    send(0x221C, floatToString(longitude), floatToString(latitude));
    // The position has already been sent by now; a missing hero only skips the local copy.
    if (User* user = running::hero()) {
        user->setLongitude(longitude);
        user->setLatitude(latitude);
    }
}
void KXSenderHandler::reqGet2DCodeInfo() { send(0x221E); }

// Team
void KXSenderHandler::getTeamNear() { send(0x2403); }
void KXSenderHandler::getTeamSetDetail() { send(0x2405); }
void KXSenderHandler::changeTeamSetDetail(u32 flags, u32 level, u32 power) { send(0x2407, flags, level, power); }
void KXSenderHandler::followLeader() { send(0x2409); }
void KXSenderHandler::getTeamNearPlayer() { send(0x240B); }
void KXSenderHandler::summonTeammate(s32 roleId) { send(0x240D, roleId); }
void KXSenderHandler::isAgreeSummon(u8 accept) { send(0x2410, accept); }

// Chat channels and offline pushes
void KXSenderHandler::setChannelSetting(s32 channels, u8 flag) { send(0x4400, channels, flag); }
void KXSenderHandler::getChannelSetting() { send(0x4402); }
void KXSenderHandler::chatDetail(s32 value, u64 messageId) { send(0x4409, value, messageId); }
void KXSenderHandler::reqPushMessage(u8 flag, u32 roleId, const std::string& text) { send(0x440B, flag, roleId, text); }

// Meditation together
void KXSenderHandler::reqHaveSit(u64 itemId) {
    // The flag is set before the send and whatever becomes of it, so it records that the player
    // asked, not that an answer came.
    store().haveSitRequested = true;
    send(0x4601, itemId);
}
void KXSenderHandler::cancelHaveSit() { send(0x4603); }
void KXSenderHandler::isTeamFull() { send(0x4608); }
void KXSenderHandler::setIsTip(s32 toggle) {
    // The meaning is turned round: toggle 1 gives 0, and other values, such as 0 or 2, give 1. The
    // store and the packet receive the same u32.
    const u32 ask = toggle != 1;
    store().sitTip = ask;
    send(0x460A, ask);
}
void KXSenderHandler::enterHaveSit() { send(0x460C); }

// Mail
void KXSenderHandler::getMailList(u8 rowsPerPage, u8 pages, s16 firstPage) {
    send(0x4804, rowsPerPage, pages, firstPage);
}
void KXSenderHandler::mailDetail(u64 mailId) { send(0x4806, mailId); }
void KXSenderHandler::mailGetItem(u64 mailId) { send(0x4808, mailId); }
// An empty list is still sent, as a count of 0.
void KXSenderHandler::deleteMail(const std::vector<u64>& mailIds) { send(0x480A, all<u16>(mailIds)); }
// Writes by hand what deleteMail produces for a list of one: the u16 count 1, then the id. The two
// must keep the same layout.
void KXSenderHandler::mailDelete(u64 mailId) { send(0x480A, u16(1), mailId); }
void KXSenderHandler::getAllMails() { send(0x480D); }

// Sharing
void KXSenderHandler::shareGameIsOk(u8 ok) { send(0x4A0D, ok); }

// Red packets
void KXSenderHandler::requesRedBaoUIInfo() { send(0x7E01); }
void KXSenderHandler::sendRedBao(u32 count, u32 amount, u16 friendShare, u16 guildShare) {
    send(0x7E03, count, amount, friendShare, guildShare);
}
void KXSenderHandler::requestRobRedBao(u64 redPacketId) { send(0x7E05, redPacketId); }

// Chat messages
void KXSenderHandler::sendSecreteChatMessage(u32 channel, const std::string& targetName, const std::string& text,
                                             u8 count, const std::string* attachments, u8 flag, bool push) {
    engine::logInfo("sendSecreteChatMessage to %s", targetName.c_str());
    // A null pointer gives a count of 0; otherwise attachments must lead to at least count
    // strings, which links refers to without copying.
    const auto links = array(count, attachments);
    const u32 offline = offlineContact(targetName);
    // 0 also covers a receiver who is not among the contacts, so strangers take the ordinary
    // route. Only this route sends channel, links and flag.
    if (offline == 0) {
        send(0x8000, channel, targetName, text, links, flag);
        return;
    }
    // The push carries just the text, so a message with a real attachment is refused here instead
    // of losing it. Empty strings don't count: {"", "", ""} passes, while {"", "x", ""} brings the
    // warning and nothing is sent.
    if (std::any_of(links.first, links.first + links.count, [](const std::string& link) { return !link.empty(); })) {
        warn(6, 1204);
        return;
    }
    reqPushMessage(push, offline, text);  // before the chat drops its oldest message, which this may be
    // The hook is called on the offline route only; the ordinary route returns before it.
    const UserData& player = store();
    hooks::privateMessageSent(s32(offline), targetName, text, player.roleByte3, player.nation);
}
void KXSenderHandler::sendChatMessage(u32 channel, const std::string& text, u8 count, const std::string* attachments,
                                      u8 flag) {
    engine::logInfo("%d sendChatMessage", channel);
    // The links go between text and flag, as a u8 count followed by that many strings, or as a
    // lone 0 when attachments is null.
    send(0x8002, channel, text, array(count, attachments), flag);
}
// Shares code 0x8002 with sendChatMessage, but location is the whole payload, without channel,
// links or flag.
void KXSenderHandler::sendLocation(const std::string& location) { send(0x8002, location); }
void KXSenderHandler::reqChannelChatLimit(u32 channel) { send(0x8006, channel); }
void KXSenderHandler::sendChatEvaluated(u32 senderId, s8 evaluation, u64 messageId) {
    send(0x8008, senderId, evaluation, messageId);
}
void KXSenderHandler::logicChatDetail(s32 roleId, u64 itemId) { send(0x800A, roleId, itemId); }

// Guild
void KXSenderHandler::reqLegionManagerInfo() { send(0x382C); }
void KXSenderHandler::reqLegionManagerLevelUp(u8 building) { send(0x382E, building); }
void KXSenderHandler::reqLCheckSeting(u8 firstSwitch, u32 condition, u8 secondSwitch) {
    send(0x386C, firstSwitch, condition, secondSwitch);
}
void KXSenderHandler::reqLCheckSetInfo() { send(0x386E); }
void KXSenderHandler::reqLegionVitalityRank(u8 mode, u16 page, u8 count) { send(0x3879, mode, page, count); }
void KXSenderHandler::reqSetLegionMemberBattleState(u32 roleId) { send(0x387B, roleId); }
void KXSenderHandler::reqLegionBattleInfo() { send(0x387D); }
void KXSenderHandler::reqLegionBattle() { send(0x3882); }
void KXSenderHandler::reqLegionWelfareInfo() { send(0x38A0); }
void KXSenderHandler::reqLegionShopInfo() { send(0x38A2); }
void KXSenderHandler::reqLegionShopStockInfo() { send(0x38A4); }
// Same fields in the same order as reqLegionShopItemStock, so only the code separates the two.
void KXSenderHandler::reqLegionShopGetItem(u32 itemId, u16 count, u32 goodsId) { send(0x38A6, itemId, count, goodsId); }
void KXSenderHandler::reqLegionShopItemStock(u32 itemId, u16 count, u32 goodsId) {
    send(0x38A8, itemId, count, goodsId);
}
void KXSenderHandler::reqLegionSkillInfo() { send(0x38AA); }
void KXSenderHandler::reqLegionSkillGet(u32 skillId) { send(0x38AC, skillId); }
void KXSenderHandler::reqLegionContributeInfo() { send(0x38AE); }
void KXSenderHandler::reqLegionContribute(u8 kind) { send(0x38B0, kind); }
void KXSenderHandler::reqLegionContributeResetCD() { send(0x38B2); }
void KXSenderHandler::reqLegionContributeCancel() { send(0x38B4); }
void KXSenderHandler::reqLegionAward() { send(0x38B7); }
void KXSenderHandler::reqLegionMoneyLevel(u8 building) { send(0x38B9, building); }
void KXSenderHandler::legionQuickJoin() { send(0x38BB); }
// The id is narrowed to one byte, so only 0 to 255 survive unchanged: 257 would go out as 1.
void KXSenderHandler::legionGetAward(s32 chestId) { send(0x38BD, u8(chestId)); }
void KXSenderHandler::robLegionRedpack(u64 redPacketId) { send(0x38BF, redPacketId); }
void KXSenderHandler::reqLegionRedpackList() { send(0x38C1); }
void KXSenderHandler::exitLegionBattle() { send(0x6B03); }

// Player lists, recall, blessings and rankings
void KXSenderHandler::getPlayerList(u8 listKind, u8 mode) { send(0xD004, listKind, mode); }
void KXSenderHandler::requestGetCallFriendBackList() { send(0xD030); }
void KXSenderHandler::requestCallFriendBack(u8 count, const std::vector<u32>& roleIds) {
    // Sends the smaller of count and the size of the list, so the packet's count matches its
    // entries: count 10 with 3 ids writes 3 and those three, while count 2 leaves the third out.
    send(0xD032, upTo(count, roleIds));
}
void KXSenderHandler::enterDungeonPve(u32 dungeonId) { send(0xD038, dungeonId); }
void KXSenderHandler::randomRoleName(u8 sex) { send(0xD050, sex); }
void KXSenderHandler::getFoeList() { send(0xD052); }
void KXSenderHandler::achieventRank() { send(0xD05B); }
void KXSenderHandler::initNation() { send(0xD064); }
void KXSenderHandler::reqPlayerLegionName(s32 roleId) { send(0xD066, roleId); }
void KXSenderHandler::sendBless(u32 first, u32 second) { send(0xD081, first, second); }
void KXSenderHandler::giveupBless(u32 first, u32 second) { send(0xD083, first, second); }
void KXSenderHandler::reqRunBusinessPlayerInvite(const std::string& roleName) { send(0xD085, roleName); }
void KXSenderHandler::reqJoinLegionBattle(s32 value) { send(0xD092, value); }
void KXSenderHandler::reqClearLegionTimeLeft() { send(0xD097); }
void KXSenderHandler::getRankInfo(u8 title, u8 subTitle, u8 filter, s32 mapId) {
    send(0xD0D0, title, subTitle, filter, mapId);
}

// Auction of dungeon loot among team members
void KXSenderHandler::getAuctionUI() { send(0xD070); }
void KXSenderHandler::startAuction(u64 itemId, u8 currency, u32 price) { send(0xD072, itemId, currency, price); }
void KXSenderHandler::auctionGoodsDetail(u64 itemId) { send(0xD077, itemId); }

// Team members
bool sender::checkTeamsHere() {
    if (mayFormTeamsHere()) return true;
    // A refusal is possible only on the two maps with a switch, so 325 is the text for
    // kBigWorldArena.
    warn(7, store().mapSubKind == map_sub_kind::kBigWorld ? 324 : 325);
    return false;
}
void KXSenderHandler::inviteTeam(s32 roleId) {
    // When the check fails, the player has already been warned and the invitation is dropped. The
    // own role id goes first and the invited one second.
    if (sender::checkTeamsHere()) send(0xD0A1, ownRoleId(), roleId);
}
// The cast makes the answer a byte of 1 or 0, so its width does not depend on bool. teamAddReply
// has the same layout under its own code.
void KXSenderHandler::teamInviteReply(bool accept, s32 roleId) { send(0xD0A4, u8(accept), roleId); }
void KXSenderHandler::teamAddReply(bool accept, s32 roleId) { send(0xD0A7, u8(accept), roleId); }
void KXSenderHandler::transferLeader(s32 roleId) { send(0xD0A9, roleId); }
void KXSenderHandler::quitTeam() { send(0xD0AC); }
void KXSenderHandler::kickoutTeam(s32 roleId) { send(0xD0AE, roleId); }
void KXSenderHandler::getTeamRequest() { send(0xD0B6); }
void KXSenderHandler::getTeamSet() { send(0xD0B8); }
// on is passed along as the caller gives it, not reduced to 0 or 1.
void KXSenderHandler::changeTeamSet(u8 on) { send(0xD0BA, on); }
void KXSenderHandler::refuseAllTeamApply() { send(0xD0BC); }
void KXSenderHandler::getTeamRequestNum() { send(0xD0BF); }
