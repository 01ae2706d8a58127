/*
 * Gives the records named below a fields() overload that returns their members as one tuple, so
 * that a caller can walk a record without knowing its members. all() builds the tuple from
 * references, so nothing is copied and the record must outlive the result. The overload is picked
 * by the static type of the record, and inner types such as an escort Target have overloads of
 * their own. rewards() and rings() hold the blocks that two task details share. No check by the
 * compiler ties a list to the matching read(), so a member that is added, dropped or moved there
 * needs the same change here.
 */
#pragma once

// What each message record holds, in the order of the wire.

#include <tuple>

#include "Classes/net/records/auction/abortive_auction.h"
#include "Classes/net/records/auction/auction_message.h"
#include "Classes/net/records/awards/achievement_response.h"
#include "Classes/net/records/awards/all_questions.h"
#include "Classes/net/records/awards/bless_award_info.h"
#include "Classes/net/records/awards/continue_login_award_config.h"
#include "Classes/net/records/battlefield/big_world_rank_items.h"
#include "Classes/net/records/battlefield/big_world_shop_items.h"
#include "Classes/net/records/character/fight_sprite_skill_response.h"
#include "Classes/net/records/character/personal_attribute_response.h"
#include "Classes/net/records/character/personal_detail_response.h"
#include "Classes/net/records/character/single_attribute_response.h"
#include "Classes/net/records/character/skill_info_reponse.h"
#include "Classes/net/records/character/skill_list_reponse.h"
#include "Classes/net/records/character/title_list_response.h"
#include "Classes/net/records/dungeons/under_cities_query_response.h"
#include "Classes/net/records/dungeons/under_cities_recover_power_response.h"
#include "Classes/net/records/dungeons/under_cities_response.h"
#include "Classes/net/records/dungeons/under_city_card_response.h"
#include "Classes/net/records/dungeons/under_city_reward_response.h"
#include "Classes/net/records/dungeons/under_city_score_response.h"
#include "Classes/net/records/escort/escort_config_list_notify.h"
#include "Classes/net/records/escort/escort_enter_ui_reponse.h"
#include "Classes/net/records/escort/escort_list_reponse.h"
#include "Classes/net/records/escort/escort_refreash_info.h"
#include "Classes/net/records/fight/auto_fight_set_request.h"
#include "Classes/net/records/fight/kx_auto_fight_set_response.h"
#include "Classes/net/records/fight/kx_hook_select_item_response.h"
#include "Classes/net/records/items/equip_change_notify.h"
#include "Classes/net/records/items/fashion_comp_request.h"
#include "Classes/net/records/items/fashion_comp_response.h"
#include "Classes/net/records/items/gem_change_info_response.h"
#include "Classes/net/records/items/item_list_response.h"
#include "Classes/net/records/items/kx_gem_comp_info_response.h"
#include "Classes/net/records/items/kx_mount_material_response.h"
#include "Classes/net/records/items/npc_pack_request.h"
#include "Classes/net/records/items/packsack_response.h"
#include "Classes/net/records/items/refining_materials_response.h"
#include "Classes/net/records/items/yq_prop_item_detail_info_reponse.h"
#include "Classes/net/records/map/map_info_dugeon_response.h"
#include "Classes/net/records/map/mapinfo_request.h"
#include "Classes/net/records/map/mapinfo_response.h"
#include "Classes/net/records/shop/exchange_list_response.h"
#include "Classes/net/records/shop/first_recharge_info_respone.h"
#include "Classes/net/records/shop/first_recharge_item_detail_request.h"
#include "Classes/net/records/shop/kx_vip_get_gift_request.h"
#include "Classes/net/records/shop/kx_vip_gift_bag_response.h"
#include "Classes/net/records/shop/kx_vip_goods_detail_request.h"
#include "Classes/net/records/shop/kx_vip_level_response.h"
#include "Classes/net/records/shop/kx_vip_privilege_response.h"
#include "Classes/net/records/shop/order_list_response.h"
#include "Classes/net/records/shop/published_order_response.h"
#include "Classes/net/records/shop/recharge_reponse.h"
#include "Classes/net/records/shop/retailer_card.h"
#include "Classes/net/records/shop/shopping_response.h"
#include "Classes/net/records/shop/yq_shopping_detail_response.h"
#include "Classes/net/records/social/foe_list_response.h"
#include "Classes/net/records/social/mail_info_reponse.h"
#include "Classes/net/records/social/mail_list_reponse.h"
#include "Classes/net/records/social/player_list_response.h"
#include "Classes/net/records/social/send_mail_request.h"
#include "Classes/net/records/social/share_reponse.h"
#include "Classes/net/records/tasks/mission_change_notify.h"
#include "Classes/net/records/tasks/npc_mission_list.h"
#include "Classes/net/records/tasks/task_list_mission_can_get_detail_response.h"
#include "Classes/net/records/tasks/task_list_mission_detail_response.h"
#include "Classes/net/records/tasks/task_list_notifify.h"
#include "Classes/net/records/tasks/task_menu_list_response.h"
#include "Classes/net/records/towers/linglong_rank.h"
#include "Classes/net/records/towers/linglong_tower_info.h"
#include "Classes/net/records/towers/wizard_watch_info.h"

// Because the parameters are const, std::tie deduces const references: the tuple shows the
// record's current values and can't be used to change them. A single member still gives a tuple,
// of one element, so records of any size are handled alike.
template <class... Fields>
inline auto all(const Fields&... fields) {
    return std::tie(fields...);
}

// The slot isn't listed, since it's on the wire only for an item built with true, where it comes
// before tempId. discardable and tradable are the decoded flags, not the raw bytes: a 2 on the
// wire reads as false in the first and true in the second.
inline auto fields(const PropItemDisplay& r) {
    return all(r.tempId, r.unitId, r.count, r.name, r.itemType, r.subType, r.part, r.quality, r.iconId, r.extra1,
               r.appearanceId, r.extra2, r.operationFlags, r.stackLimit, r.sellPrice, r.refineLevel, r.discardable,
               r.extra3, r.tradable, r.extra4, r.score, r.nameSuffix, r.advanceTag, r.batchUse, r.extra5, r.locked,
               r.extra6, r.marketPrice, r.progressivePrice, r.marketMark);
}
inline auto fields(const PLAIN_ITEM_INFO& r) { return all(r.valueA, r.valueB, r.valueC); }
// valueMax and rangeValueMax aren't neighbours: the two extras come between them.
inline auto fields(const ITEM_ATRRIBUTE& r) {
    return all(r.atrributeId, r.atrributeName, r.value, r.valueMax, r.extra1, r.extra2, r.rangeValueMax);
}
inline auto fields(const sPartSetDetailData& r) {
    return all(r.isOpen, r.runeId, r.runeText, r.runeName, r.attrValue, r.gemPic);
}
inline auto fields(const SUIT_PART& r) { return all(r.name, r.active, r.partsNeeded); }
// neededCount comes before ownedCount. Both are counts, so a swap would still compile and only
// show up as wrong values.
inline auto fields(const CM_ITEM& r) {
    return all(r.uid, r.templateId, r.icon, r.quality, r.name, r.plusLevel, r.hasGem, r.neededCount, r.ownedCount,
               r.gemFee, r.requestByte);
}
// hasNeedEquip stands directly before needEquip, and both are listed whatever the flag says, so
// the tuple has the same shape for every record.
inline auto fields(const COMPOSE_MATERIAL& r) {
    return all(r.hasNeedEquip, r.needEquip, r.ownedEquips, r.materials, r.productId, r.productName, r.productQuality,
               r.productIcon, r.composeCost);
}
inline auto fields(const SimpleItem_UnitId& r) { return all(r.unitId, r.value1, r.value2, r.value3, r.value4); }
inline auto fields(const ItemListResponse& r) { return all(r.items); }
inline auto fields(const EquipChangeNotify::EquipInfo& r) { return all(r.itemId, r.icon, r.name, r.quality); }
inline auto fields(const EquipChangeNotify& r) { return all(r.equips); }
// Values and items are numbered separately, so a number isn't a position: item2 is the fourth
// member and item3 the seventh. Here a value leads, while GemChangeInfoResponse starts with an
// item.
inline auto fields(const KXGemCompInfoResponse& r) {
    return all(r.value1, r.item1, r.value2, r.item2, r.value3, r.value4, r.item3);
}
inline auto fields(const GemChangeInfoResponse& r) {
    return all(r.item1, r.value1, r.item2, r.value2, r.value3, r.pairs);
}
inline auto fields(const RefiningMaterials& r) { return all(r.value1, r.value2, r.value3, r.text, r.value4, r.value5); }
inline auto fields(const RefiningMaterialsResponse& r) { return all(r.value1, r.value2, r.materials, r.value3); }
inline auto fields(const KXContainerItemData& r) {
    return all(r.value1, r.unitId, r.value2, r.name, r.bytes, r.shorts, r.values, r.value3, r.value4, r.value5,
               r.value6);
}
// Place is nested in the response, so its overload needs the qualified name. The response lists
// places ahead of items.
inline auto fields(const KXMountMaterialResponse::Place& r) { return all(r.place, r.item); }
inline auto fields(const KXMountMaterialResponse& r) {
    return all(r.value1, r.text, r.value2, r.value3, r.places, r.items);
}

// The name is a string and the rest has fixed widths: 4, 8, 8, 4, 4 and 2 bytes, 30 in all, lie
// between guildName and the 4-byte fightPower. An attribute put in the wrong place before it would
// shift the combat power that goes to the player store.
inline auto fields(const PersonalAttributeResponse& r) {
    return all(r.guildName, r.extra, r.exp, r.maxExp, r.maxHp, r.maxMp, r.level, r.fightPower, r.power, r.agility,
               r.intelligence, r.spirit, r.physicalAttackMin, r.physicalAttackMax, r.magicAttackMin, r.magicAttackMax,
               r.physicalDefence, r.magicDefence, r.physicalCrit, r.magicCrit, r.physicalPenetration,
               r.magicPenetration, r.critDamage, r.critImmunity, r.morale, r.toughness, r.speed, r.treatmentEffect,
               r.sinValue);
}
inline auto fields(const PersonalDetailResponse& r) { return all(r.values); }
inline auto fields(const TitleListResponse::Title& r) { return all(r.id, r.name, r.state); }
inline auto fields(const TitleListResponse& r) { return all(r.headValue, r.headText, r.titles); }
// The name sits between value3 and value4, so the numbered values don't form one unbroken run.
inline auto fields(const SKILLTREEITEM& r) {
    return all(r.value1, r.value2, r.value3, r.name, r.value4, r.value5, r.value6, r.value7, r.value8, r.value9,
               r.value10);
}
inline auto fields(const SKILLTREE& r) { return all(r.value1, r.name, r.value2, r.value3, r.value4, r.items); }
inline auto fields(const SkillListReponse& r) { return all(r.value1, r.trees, r.value2, r.value3); }
// The numbers in the names match the positions only up to value10. skillType is the eleventh
// member, which makes values11 the twelfth, and skillId and icon push value15 back to the
// eighteenth.
inline auto fields(const KXSKILL_INFO& r) {
    return all(r.name, r.text2, r.text3, r.value4, r.value5, r.text6, r.value7, r.value8, r.values9, r.value10,
               r.skillType, r.values11, r.texts12, r.values13, r.value14, r.skillId, r.icon, r.value15, r.value17,
               r.hasNext, r.text18, r.value19, r.hasCost, r.value20, r.text21, r.value22);
}
inline auto fields(const SkillInfoReponse& r) { return all(r.skill); }
inline auto fields(const FightSpriteTData& r) {
    return all(r.value1, r.value2, r.value3, r.text, r.value4, r.value5, r.value6, r.value7, r.value8);
}
inline auto fields(const FightSpriteSkillResponse& r) { return all(r.value1, r.value2, r.value3, r.value4, r.skills); }

// All members are listed even when hasTarget is 0. An escort mission that isn't offered, for
// example, has targetId, mapId and tileX at 0 then. targetId comes last, behind the tile.
inline auto fields(const MissionFindNextPos& r) {
    return all(r.hasTarget, r.mapId, r.extra, r.name, r.hasTile, r.tileX, r.tileY, r.targetId);
}
inline auto fields(const TaskListMissionCon& r) { return all(r.text, r.flag); }
inline auto fields(const track_MapId& r) { return all(r.mapId); }
// The same type serves missions that don't come from a task list: the escort notice builds one
// from a route, filling acceptNpc, pathTarget and one entry of firstConditions.
inline auto fields(const TaskListNotifyMission& r) {
    return all(r.missionId, r.state, r.missionType, r.order, r.progress, r.name, r.firstConditions, r.secondConditions,
               r.arrivalMode, r.pathTarget, r.functionId, r.weight, r.level, r.extra, r.acceptNpc, r.handInNpc,
               r.finishCost, r.text, r.worldMapTarget, r.tracksMaps, r.trackedMaps);
}
inline auto fields(const TaskListNotifify& r) { return all(r.missions); }
inline auto fields(const MissionRewardProp& r) {
    return all(r.uid, r.itemId, r.extra, r.name, r.count, r.quality, r.refine);
}
// Kept apart from rings() because the two blocks aren't always neighbours:
// TaskListMissionDetailResponse has extra and canAbandon in between. It has a name of its own
// because it covers only a part of MissionDetailCom.
inline auto rewards(const MissionDetailCom& r) {
    return all(r.expAward, r.moneyAward, r.moneyAward2, r.extraAward, r.moreAwards, r.fixedRewards, r.chooseCount,
               r.optionalRewards);
}
// Closes both task details. ringNumber comes at the very end, behind the lists of awards, and not
// with the three ring values at the front.
inline auto rings(const MissionDetailCom& r) {
    return all(r.ringValue1, r.ringValue2, r.ringValue3, r.ringExpAward, r.ringMoneyAward, r.moreRingAwards,
               r.dailyRewards, r.ringNumber);
}
// tuple_cat joins tuples of references and so makes a tuple of references again. They point into
// the record itself, as d is only another name for r.detail. The target and conditions come before
// the description here.
inline auto fields(const TaskListMissionDetailResponse& r) {
    const MissionDetailCom& d = r.detail;
    return std::tuple_cat(
        all(d.missionId, d.name, r.state, d.target, d.firstConditions, d.secondConditions, d.description), rewards(d),
        all(r.extra, r.canAbandon), rings(d));
}
// Not the order of TaskListMissionDetailResponse, although both fill the same detail type: the
// description comes before the target and the conditions, and the ring block follows the rewards
// directly.
inline auto fields(const TaskListMissionCanGetDetailResponse& r) {
    const MissionDetailCom& d = r.detail;
    return std::tuple_cat(
        all(d.missionId, d.name, r.extra, d.description, d.target, d.firstConditions, d.secondConditions), rewards(d),
        rings(d));
}
inline auto fields(const NpcMissionList::Mission& r) { return all(r.missionId, r.value1, r.text, r.value2, r.value3); }
inline auto fields(const NpcMissionList& r) { return all(r.missions); }
// Both lists of conditions come before nextPosition, which closes the record.
inline auto fields(const TaskListMission& r) {
    return all(r.missionId, r.name, r.value1, r.value2, r.value3, r.value4, r.value5, r.firstConditions,
               r.secondConditions, r.nextPosition);
}
inline auto fields(const TaskListCanGetMissionInfo& r) {
    return all(r.missionId, r.value1, r.name, r.value2, r.value3);
}
inline auto fields(const TaskListSerieInfo& r) { return all(r.id, r.name, r.missions, r.canGetMissions); }
inline auto fields(const TaskMenuListResponse& r) { return all(r.series); }

// The start and the end of a route share this shape. "4=31 4=1 1=5 1=6" on the wire is NPC 31 on
// map 1 at tile 5, 6.
inline auto fields(const YQ_ESCORTCONFIG_ITEM::Target& r) { return all(r.npcId, r.mapId, r.tileX, r.tileY); }
// A route begins with the cart and its level range: "1=2 2=10 2=20" is cart 2 for levels 10 to 20,
// both ends included. The start target follows, then the end target.
inline auto fields(const YQ_ESCORTCONFIG_ITEM& r) { return all(r.cartKind, r.minLevel, r.maxLevel, r.start, r.end); }
// The fixed part before the routes takes 9 bytes: six single bytes, two for minLevel and one for
// bloodCount.
inline auto fields(const EscortConfigListNotify& r) {
    return all(r.escortKind, r.escortState, r.escortUsed, r.escortMax, r.secondUsed, r.secondMax, r.minLevel,
               r.bloodCount, r.items);
}
inline auto fields(const YQ_BIAOCHE_INFO& r) { return all(r.level, r.value1, r.value2, r.extra); }
inline auto fields(const EscortListReponse& r) {
    return all(r.escorting, r.currentLevel, r.extra1, r.refreshCost, r.extra2, r.timesUsed, r.timesMax, r.carts);
}
inline auto fields(const EscortRefreashInfo& r) {
    return all(r.level, r.extra, r.value1, r.value2, r.multiplier, r.value3);
}
// The second pair of counts comes first here, whereas EscortConfigListNotify has escortUsed and
// escortMax in front. A list copied from one to the other would compile and mix up the two pairs.
inline auto fields(const EscortEnterUIReponse& r) { return all(r.secondUsed, r.secondMax, r.escortUsed, r.escortMax); }
inline auto fields(const AuctionPlayer& r) { return all(r.roleId, r.name, r.kind, r.price, r.state); }
// winnerId and decided follow the bidders, so they can only be read correctly once the whole list
// has been taken.
inline auto fields(const AuctionItem& r) {
    return all(r.uid, r.extra, r.itemId, r.name, r.quality, r.attrText, r.attrValue, r.duration, r.timeLeft, r.moneyMin,
               r.moneyMax, r.diamondMin, r.bidders, r.winnerId, r.decided);
}
inline auto fields(const AuctionMessage& r) { return all(r.items); }
inline auto fields(const AbortiveItem& r) { return all(r.uid, r.itemId, r.quality, r.count); }
inline auto fields(const AbortiveAuction& r) { return all(r.name, r.quality, r.items); }

// The count comes before the quality, as in UnderCityScoreResponse::Item. AbortiveItem and
// RewardItems have these two the other way round.
inline auto fields(const AwardItem& r) { return all(r.id, r.icon, r.count, r.quality); }
inline auto fields(const LoginAward& r) { return all(r.items); }
// milestoneDays belongs in front of its award, and the days already logged in come after it.
inline auto fields(const ContinueLoginAwardConfig& r) {
    return all(r.todayAward, r.nextAward, r.milestoneDays, r.milestoneAward, r.loginDays, r.gotToday);
}
inline auto fields(const YQ_BLESSAWARD_ITEM& r) { return all(r.awardId, r.text); }
inline auto fields(const BlessAwardInfo& r) { return all(r.items); }
inline auto fields(const AchievementItem& r) { return all(r.value1, r.value2, r.text, r.values); }
inline auto fields(const AchievementResponse& r) { return all(r.value, r.items); }
inline auto fields(const AnswerOption& r) { return all(r.value1, r.text, r.value2); }
inline auto fields(const QuizQuestion& r) { return all(r.id, r.text, r.value, r.options); }
inline auto fields(const AllQuestions& r) { return all(r.questions); }

inline auto fields(const YQ_MAIL_ITEM& r) {
    return all(r.mailId, r.attachmentState, r.readFlag, r.number, r.title, r.daysLeft, r.sendType, r.caption);
}
inline auto fields(const MailListReponse& r) { return all(r.pageCount, r.pageIndex, r.items); }
// The three amounts aren't one block: amount1 and amount2 follow the attachments, while amount3
// waits until after detailState and taken.
inline auto fields(const MailInfoReponse& r) {
    return all(r.mailId, r.flag1, r.flag2, r.firstText, r.value, r.senderName, r.bodyText, r.attachments, r.amount1,
               r.amount2, r.detailState, r.taken, r.amount3);
}
inline auto fields(const ROLE_INFO_Simple& r) { return all(r.roleId, r.name, r.online); }
// Starts with the same three members as ROLE_INFO_Simple but spells them out again, so a change to
// that common start has to be made in both.
inline auto fields(const ROLE_INFO& r) {
    return all(r.roleId, r.name, r.online, r.level, r.shortValue, r.place, r.gender, r.infoText, r.offlineSeconds,
               r.age, r.longitude, r.latitude, r.goddess, r.nation);
}
inline auto fields(const PlayerListResponse& r) { return all(r.listKind, r.roles); }
inline auto fields(const ShareReponse& r) { return all(r.value1, r.value2, r.value3, r.shareKind); }

inline auto fields(const UnderCityScoreResponse::Reward& r) { return all(r.kind, r.value); }
inline auto fields(const UnderCityScoreResponse::Item& r) { return all(r.extra, r.itemId, r.count, r.quality); }
inline auto fields(const UnderCityScoreResponse& r) {
    return all(r.value1, r.value2, r.value3, r.text, r.rewards, r.items);
}
inline auto fields(const LingLong_Buff& r) { return all(r.roleId, r.note); }
// refreshOnly comes behind the buffs and not in front of them, so it can't decide whether they are
// read.
inline auto fields(const LinglongTowerInfo& r) {
    return all(r.floorsPassed, r.buffLevel, r.buffCooldown, r.buffs, r.refreshOnly, r.values);
}
inline auto fields(const LingLong_Rank& r) { return all(r.rank, r.floor, r.value, r.seconds, r.name); }
inline auto fields(const LinglongRank& r) { return all(r.rows); }
inline auto fields(const player_Info& r) {
    return all(r.roleId, r.name, r.gender, r.fightPower, r.weaponType, r.appearanceA, r.appearanceB, r.level);
}
inline auto fields(const WizardWatchInfo& r) { return all(r.firstSide, r.secondSide); }
// This is one row of the ranking. The response has the same name in other capitals, and the case
// alone decides which overload is meant.
inline auto fields(const bigworldrankitems& r) { return all(r.place, r.name, r.number, r.text, r.value); }
inline auto fields(const RewardItems& r) { return all(r.itemId, r.iconId, r.quality, r.count); }
inline auto fields(const BigWorldRankItems& r) { return all(r.ownPlace, r.ownMerit, r.rows, r.rewards); }
// Shop and market entries agree only in id, name and iconId. A market entry goes straight on to
// the price, without extra, remaining or a quality.
inline auto fields(const bigworldshopitems& r) {
    return all(r.id, r.name, r.iconId, r.extra, r.remaining, r.price, r.quality);
}
inline auto fields(const bigworldmarketitems& r) { return all(r.id, r.name, r.iconId, r.price); }
inline auto fields(const BigWorldShopItems& r) {
    return all(r.merit, r.waitingTime, r.sellingTime, r.open, r.shopItems, r.marketItems);
}
// The numbers in these names are positions, counted over all kinds of member, so text8 is the
// eighth. UnderCityCardResponse and KXSimpleSoulSkillItem are numbered in the same way.
inline auto fields(const UnderCityInfo& r) {
    return all(r.value1, r.text2, r.value3, r.values4, r.flag5, r.flag6, r.value7, r.text8);
}
inline auto fields(const UnderCitiesRecoverPowerResponse& r) { return all(r.values); }
inline auto fields(const KXSimpleSoulSkillItem& r) {
    return all(r.value1, r.value2, r.value3, r.value4, r.text5, r.text6);
}
inline auto fields(const UnderCityCardResponse& r) {
    return all(r.text1, r.value2, r.value3, r.value4, r.value5, r.value6, r.text7, r.value8);
}
inline auto fields(const UnderCityRewardResponse::Reward& r) { return all(r.kind, r.value); }
inline auto fields(const UnderCityRewardResponse& r) { return all(r.values, r.rewards, r.last); }

inline auto fields(const KXDefendItem& r) { return all(r.on, r.proportion, r.potionKind); }
// The items stand between the pick-up style flags and canUseSkill, so the three members behind
// them move with the length of that list.
inline auto fields(const KXAutoFightSetResponse& r) {
    return all(r.warfree, r.team, r.chat, r.chatInfo, r.puWhite, r.puGreen, r.puBule, r.puPurple, r.puOrange, r.items,
               r.canUseSkill, r.fight, r.autoRelive);
}

inline auto fields(const SHOPDETAIL_ITEM& r) { return all(r.itemId, r.name, r.count); }
inline auto fields(const SHOPDETAIL_EQUIP& r) { return all(r.part, r.templateId, r.canTryOn); }
// The numbered names give positions, as flag11 is the eleventh member, but price2 is no such case:
// it's the sixth and comes before price.
inline auto fields(const SHOPDETAIL& r) {
    return all(r.goodsId, r.name, r.quality, r.text4, r.value5, r.price2, r.price, r.value8, r.discount, r.iconId,
               r.flag11, r.value12, r.items, r.goodsKind, r.equips, r.buyWithDialog, r.count, r.mountOffset, r.canBuy,
               r.canGift, r.levelLimit, r.soldCount, r.timeLimit, r.canExchange, r.gender, r.buyLimit, r.boughtCount,
               r.discountMark, r.hotMark);
}
// The area name is reached through its getter, the goods as a plain member.
inline auto fields(const YQShoppingDetailResponse& r) { return all(r.getAreaName(), r.goods); }
inline auto fields(const RetailerCardDay& r) {
    return all(r.day, r.status, r.iconId, r.itemId, r.name, r.level, r.quality);
}
inline auto fields(const YQ_RECHARGE_ITEM& r) {
    return all(r.id, r.cardType, r.recommended, r.price, r.amount, r.bonus, r.bonusKind, r.limitMark, r.iconIndex);
}
inline auto fields(const RechargeReponse& r) { return all(r.monthCardState, r.monthCardDays, r.items); }
// Several of the recharge and VIP types have this same shape of four values. They are unrelated
// types, so each needs an overload of its own, even where the lists read alike.
inline auto fields(const NextPrivilegeDetailed& r) { return all(r.value1, r.value2, r.value3, r.value4); }
inline auto fields(const VipGiftBagDetailed& r) { return all(r.value1, r.value2, r.value3, r.value4); }
inline auto fields(const KXVIPLevelResponse::Entry& r) { return all(r.text, r.value); }
// Four lists in a row close the record: texts, entries, nextPrivileges and giftBags. Swapping two
// of them would pair entries of one type with data of another.
inline auto fields(const KXVIPLevelResponse& r) {
    return all(r.value1, r.value2, r.value3, r.value4, r.texts, r.entries, r.nextPrivileges, r.giftBags);
}
inline auto fields(const GiftBagDetaild& r) { return all(r.value1, r.value2, r.value3, r.text); }
inline auto fields(const KXVIPGiftBagResponse& r) { return all(r.giftBags); }
inline auto fields(const PrivilegeFunctionDetaild& r) { return all(r.value1, r.value2, r.value3, r.value4); }
inline auto fields(const KXVIPPrivilegeResponse& r) { return all(r.privileges); }
inline auto fields(const FirstRechargeRewardItem& r) { return all(r.value1, r.value2, r.value3, r.value4); }
inline auto fields(const FirstRechargeInfoRespone& r) { return all(r.rewards, r.moreRewards); }
inline auto fields(const ExchangeListResponse::Entry& r) { return all(r.unitId, r.values, r.last); }
inline auto fields(const ExchangeListResponse& r) { return all(r.value1, r.value2, r.entries); }
inline auto fields(const OrderListResponse& r) { return all(r.value1, r.value2, r.items); }
// extra comes right behind the item, while extra1 and extra2 are separate members at the end.
inline auto fields(const OrderFormItem& r) {
    return all(r.id, r.item, r.extra, r.text, r.quantity, r.value, r.price, r.extra1, r.extra2);
}
inline auto fields(const PublishedOrderResponse& r) { return all(r.value1, r.value2, r.orders); }
inline auto fields(const FASHION_ATTRIBUTE& r) { return all(r.name, r.value); }
inline auto fields(const FashionCompResponse::Step& r) { return all(r.exp, r.bonus); }
// needConfirm comes last, behind the experience, and plusLevel comes before quality, the reverse
// of their order in CM_ITEM.
inline auto fields(const FASHIONITEM& r) {
    return all(r.unitId, r.iconId, r.plusLevel, r.quality, r.name, r.exp, r.needConfirm);
}
