#pragma once

#include <list>
#include <map>
#include <string>
#include <vector>

#include "kxtek/base/int_types.h"

class AbstractMessage;
class NetDataPackage;
class NetMessageListener;
class NetPackageListener;

/// Every request that the client makes of the game server, and the registry of those who hear its packets. All of it
/// belongs to the GL thread.
///
/// A request goes out at once, or as soon as the link is up. Nothing comes back from the call: an answer arrives as a
/// packet whose code is, as a rule, the request's plus one. The notes below give each request's code and what it does
/// or, where they name a thing, what the answer brings.
class KXSenderHandler {
  public:
    KXSenderHandler() = delete;

    // ---- Who hears a packet ----

    /// The listener stays the caller's, who takes it out for each of its codes before it dies. Once is enough: adding
    /// it again, or removing one that isn't there, does nothing.
    static void addPackageListener(u16 code, NetPackageListener* listener);
    static void addPackageListener(u16 code, NetMessageListener* listener);
    static void removePackageListener(u16 code, NetPackageListener* listener);
    static void removePackageListener(u16 code, NetMessageListener* listener);
    /// Gives every listener of the packet's code a copy of its own. Listeners may come and go meanwhile. The packet
    /// stays the caller's.
    static void checkPackages(NetDataPackage* package);
    /// Whether anybody has ever listened for packages of this code.
    [[nodiscard]] static bool hasBeenHeard(u16 code);

    /// Sends a request record under its own code. The record stays the caller's.
    static void sendMessage(AbstractMessage* message);

    // ---- Login, account and roles ----

    // Account service, server list and login
    /// 0x1002: logs in with the platform account.
    static void pelkLogin(const std::string& uid, const std::string& token);
    /// 0x100E: the notices of the login board.
    static void getNotice();
    /// 0x1040: tells the device, right after a short connect.
    static void macInfo(u8 kind, const std::string& deviceId, u32 value);

    // Ping
    /// 0x1100: the keep-alive; the answer gives the round trip.
    static void pingServer();

    // Roles, lines, queue and leaving the game
    /// 0x2000: creates a role. The last argument is not sent.
    static void CreateRole(const std::string& account, const std::string& roleName, u8 sex, u8 value, u8 randomName,
                           u8 nation, u8 unsent);
    /// 0x2002: the account's roles on this line.
    static void getRoles(s32 lineId, const std::string& account, const std::string& cityName);
    /// 0x2006: enters the game with the chosen role.
    static void enterGame(const std::string& account, s32 lineId, s32 platform, s32 channelCode);
    /// 0x2008: leaves the game for the login screen.
    static void exitGame();
    /// 0x200A: goes off line for a partial download.
    static void offLine();
    /// 0x200E: proves who connects; first after every new connection to a gateway.
    static void validateClient(const std::string& account, const std::string& loginKey);
    /// 0x2016: the lines to choose from.
    static void getServerLine();
    /// 0x2018: changes the line. Asks to cancel the match first while a tower match is pending.
    static void selectPelkLine(s32 lineId);
    /// 0x2029: leaves the login queue.
    static void cancelQueue();
    /// 0x202C: shows the ticket for the new gateway.
    static void testChangeGateWay(const std::string& ticket, const std::string& uid);

    // ---- World, movement, combat and skills ----

    // Maps
    /// 0x9004: walks through the gate at this tile.
    static void changeMap(s32 tileX, s32 tileY, s8 direction);
    /// 0x9012: the resource packs that are on the device.
    static void notifyCurrentRes(const std::vector<s32>& resourceIds);
    /// 0x9015: the hero stands on a fly point.
    static void noticeEnterFlyPoint(u16 flyPointId);
    /// 0x9017: the hero has landed.
    static void noticeCompleteFly(u16 flyPointId);

    // Movement, attack and gathering
    /// 0x9100: where the hero is, in pixels. The move state travels in the head's result byte.
    static void userMove(u16 mapId, u16 x, u16 y, u8 direction, s8 moveState, u16 speed, s16 degree);
    /// 0x9102: uses a skill; target 0: none.
    static void userAttack(u32 skillId, u64 targetId);
    /// 0x910E: gathers, after a report of the hero's place.
    static void gatherItem(u64 unitId, s16 value);
    /// 0x9113: breaks off the hero's skill.
    static void breakSkill();
    /// 0x9300: the way to a tile of another map; (0, 0): anywhere on it.
    static void getRoots(s16 mapId, s16 x, s16 y);

    // Death and PK
    /// 0x3701: how to revive.
    static void deadSelect(u8 choice);
    /// 0x5200: switches PK mode.
    static void killReq(u8 on);
    /// 0xAC01: gives up the protection against players.
    static void removePvpProtect();

    // Skills. `kind` is the weapon type whose skill set is meant.
    /// 0x3300: the hero's skills.
    static void getSkill();
    /// 0x3302: learns a skill.
    static void learnSkill(u8 kind, u32 skillId);
    /// 0x3304: raises a skill.
    static void upgradeSkill(u8 kind, u32 skillId);
    /// 0x3308: a description of a skill.
    static void getSkillDetail(u8 kind, u32 skillId);
    /// 0x330A: puts a skill on a quick slot (from 0).
    static void setFastSkill(u8 kind, u8 slot, u32 skillId);

    // Skill display
    /// 0xAB02: how a skill looks.
    static void getSkillDisplayConfig(s32 skillId);

    // Quick bar, client notices, game master
    /// 0x340C: clears a quick slot.
    static void delFast(u8 slot);
    /// 0x340E: moves a quick slot's content.
    static void updateFast(u8 from, u8 to);
    /// 0x34C1: a scripted plot has ended.
    static void notifyPlotFinish(u32 plotId);
    /// 0x34C4: a new-player guide has ended.
    static void notifyGuideFinish(u32 guideId);
    /// 0x34C6: the weapon chosen in the prologue.
    static void notifyWeaponSelect(u8 weaponType);
    /// 0x34CA: keeps the script's step on the server.
    static void reqSaveStep(u32 step);
    /// 0x34CB: what the player did with the 2-D code: 1 kept, 2 shared, 3 copied it.
    static void reqSave2DCodeInfo(u16 kind);
    /// 0x34CD: whether the player walks by joystick.
    static void sendIsUseTouchWheel(bool on);
    /// 0x34CF: writes to the game master.
    static void reqContactGm(const std::string& text);

    // Role attributes and weapons
    /// 0x3500: the hero's attributes.
    static void getRoleAttr();
    /// 0x3517: sent by the equipment view, which reads no answer.
    static void getGS();
    /// 0x3521: the attributes of the character panel.
    static void attributInfo();
    /// 0x3523: the achievement points.
    static void achieventPoint();
    /// 0x3528: the announcements; callers pass 0 and 0.
    static void getAnnouncement(u16 value1, u16 value2);
    /// 0x352A: unlocks a weapon.
    static void unLockWeapon(u8 weapon);
    /// 0x352D: what makes the hero stronger.
    static void reqGoStrength();

    // NPCs
    /// 0x3606: the line that an NPC says.
    static void getNpcDialog(u64 npcId);

    // Auto-fight. Potion slot 0: HP, 1: MP.
    /// 0x5908: the auto-fight settings.
    static void loadOHSet();
    /// 0x590E: starts fighting by itself.
    static void startAutoFight();
    /// 0x5910: stops fighting by itself.
    static void stopAutoFight();
    /// 0x5912: the potions for a slot.
    static void getOHItemList(u8 potionSlot);
    /// 0x5914: a description of a potion.
    static void getOHItemDetail(s32 itemId);

    // ---- Items, bag and equipment ----

    // Bag. `itemId` is one item's own id, `templateId` the kind of item, `slot` its place in the pack.
    /// 0x2500: the bag.
    static void getPacksack();
    /// 0x2502: tidies the bag.
    static void trimPacksack();
    /// 0x2509: a description of an item of the bag.
    static void itemDetail_player(s16 slot, u64 itemId);
    /// 0x250B: what opening the bag up to this cell (from 1) costs.
    static void addPackFee(s32 cell);
    /// 0x250D: opens the bag up to this cell.
    static void addPack(s32 cell);
    /// 0x2515: descriptions of all items of the bag.
    static void reqRoleBagDetailCache();
    /// 0x2517: when the next cell opens by itself.
    static void reqBagUnLockTime();
    /// 0x2519: sells the first `count` of these items.
    static void reqBatchSale(u16 count, const std::vector<u64>& itemIds);
    /// 0x251B: opens the bag panel.
    static void reqOpenRoleBag();
    /// 0x251E: sells some of a stack.
    static void reqPackSaleItem(u64 itemId, u32 count);
    /// 0x2520: where such items come from.
    static void getItemDropSrc(u32 templateId);
    /// 0x2522: locks (1) and unlocks (0) items.
    static void reqEquipLock(const std::map<u64, u8>& locks);
    /// 0x2524: a description of an item of the login awards.
    static void itemDetail_ContinueAward(u32 templateId);

    // Equipment
    /// 0x2800: what the hero wears.
    static void getEquipPack();
    /// 0x2802: puts an item of the bag on.
    static void equipSelf(s16 slot, u64 itemId);
    /// 0x2804: takes an item off.
    static void unequipSelf(s16 slot, u64 itemId);
    /// 0x2808: a description of a worn item.
    static void itemDetail_equip(s16 slot, u64 itemId);
    /// 0x2813: puts a fashion item on.
    static void fashionEquipSelf(s16 slot, u64 itemId);
    /// 0x2821: descriptions of all worn items.
    static void reqEquipDetailCache();
    /// 0x2823: a description of the item in a slot.
    static void reqItemCache(u8 packType, s16 slot);
    /// 0x2825: what can be trained.
    static void reqEquipTrainDesc();
    /// 0x2827: trains an item's attribute with that of another, which is used up.
    static void reqEquipTrain(u64 itemId, u32 attribute, u8 flag, u64 swallowedId, u32 swallowedAttribute,
                              u8 swallowedFlag);

    // Depot
    /// 0x2905: throws items of the depot away.
    static void depotItemDiscard(u64 depotId, s16 slot, u64 itemId, s16 count);
    /// 0x2907: a description of an item of the depot.
    static void depotDetailItem(s16 slot, u64 itemId);

    // Potions and gift card
    /// 0x2A02: drinks the potion of a slot (0: HP, 1: MP).
    static void ohUserItem(u8 potionSlot);
    /// 0x2A0A: what a gift card gives.
    static void reqGetRetailerCardUseReward(u64 itemId);
    /// 0x2A0C: redeems a gift card.
    static void reqGetRetailerCardUseCard(u64 itemId, const std::string& name, const std::string& identityNumber);

    // Item details elsewhere, refining and repair
    /// 0x2B18: a description of a mail's item.
    static void mailItemDetail(u64 mailId, u64 itemId);
    /// 0x2B2A: a description of an item that a player linked in the chat.
    static void itemDetailChat(s32 roleId, u64 itemId);

    // Contest
    /// 0x3A01: the record of a contest.
    static void getCompareDetail(u64 contestId);

    // Gems. `source` tells whether the item lies in the bag or is worn.
    /// 0x5804: sets a gem in.
    static void mount(u8 source, u64 itemId, u64 gemId);
    /// 0x5806: breaks a gem out.
    static void disMount(u8 source, u64 itemId, u8 hole);
    /// 0x5808: takes a gem out whole.
    static void perfectDisMount(u8 source, u64 itemId, u8 hole);
    /// 0x580C: a description of the gem in a socket.
    static void gemInfo(u8 source, u64 itemId, u32 hole);
    /// 0x580E: what taking a gem out costs.
    static void gemDismountFee(u8 source, u64 itemId, u8 hole);

    // Composition, decomposition and fashion. `place` is 1 for the bag, 2 for a worn item.
    /// 0x5F06: composes equipment; material 0: none.
    static void composeEquip(u64 itemId, u64 materialId, u8 place);
    /// 0x5F08: takes equipment apart.
    static void equipDecompose(u64 itemId);
    /// 0x5F0A: takes the gems out of equipment that is to be composed.
    static void ceRemoveGem(u64 itemId, u8 place);
    /// 0x5F0C: what wearing a fashion item longer costs.
    static void getFashionRenewInfo(u64 itemId, u8 place);
    /// 0x5F0E: renews a fashion item for some days.
    static void fashionRenew(u64 itemId, u8 place, u8 days);
    /// 0x5F10: what composing from a fashion item gives.
    static void getFashionCompInfo(u64 itemId, u8 place);
    /// 0x5F12: the items that go with a fashion item.
    static void getFashionItemList(u64 itemId, u8 place);
    /// 0x5F16: a description of an item that goes with a fashion item.
    static void getFashionCompDetailByUnitId(u64 itemId, u8 place, u64 shownItemId, u8 kind);
    /// 0x5F16: a description of what could be composed from a fashion item.
    static void getFashionCompDetailByTempId(u64 itemId, u8 place, s32 templateId, u8 kind);

    // Fashion bag
    /// 0x6800: the fashion bag.
    static void getFashionPacksack();
    /// 0x6802: tidies the fashion bag.
    static void trimFashionPacksack();
    /// 0x6807: a description of an item of the fashion bag.
    static void fashionItemDetail_player(s16 slot, u64 itemId);
    /// 0x6814: descriptions of all items of the fashion bag.
    static void reqFashBagDetailCache();
    /// 0x6816: 1 shows the hero's fashion, 0 hides it.
    static void hideFashion(u8 shown);

    // Body parts and runes
    /// 0x7900: how strong the parts are.
    static void reqPartStrengthenDesc();
    /// 0x7902: strengthens a part with the first `count` of these items.
    static void reqPartStrengthenMat(u8 part, u16 count, const std::vector<u64>& itemIds);
    /// 0x7904: the parts' runes.
    static void reqPartSetInitData();
    /// 0x7906: sets a rune in.
    static void reqPartSet(u8 part, u64 itemId);
    /// 0x7908: takes a rune out.
    static void reqPartUnSet(u8 part, u32 runeId);
    /// 0x790C: opens a hole (1 to 4).
    static void reqSetPos(u8 part, u8 hole);
    /// 0x7910: sets the first `count` of these runes in.
    static void reqOneKeyPartSet(u8 part, u8 count, const std::vector<u64>& itemIds);
    /// 0x7912: takes all runes out.
    static void reqOneKeyPartUnSet(u8 part);

    // Looks
    /// 0xA302: the equipment that shows on the hero.
    static void getPlayerEqu();

    // ---- Tasks, titles, mounts and growth ----

    // Tasks
    /// 0x2700: the tasks that an NPC has.
    static void requestNPCMissionList(u64 npcId);
    /// 0x2711: which tasks are done.
    static void isTaskFinished();
    /// 0x2735: takes the extra reward of the daily tasks.
    static void reqGetExtraTaskAward(u16 key, u16 number);
    /// 0x2738: a resource pack is complete.
    static void reqCompletedDownload();

    // Titles
    /// 0x6400: the hero's titles, for the character panel.
    static void titleList();
    /// 0x6400: the hero's titles, for the achievement panel.
    static void reqTitleInfo();
    /// 0x6402: wears a title; 0: none.
    static void changeTitle(u32 titleId);
    /// 0x6402: wears a title; 0: none.
    static void reqChangeTitle(u32 titleId);
    /// 0x6407: the player has seen a new title.
    static void titleClicked(u32 titleId);

    // Production
    /// 0x7A0B: the production skills with their recipes.
    static void getProductionSkill();
    /// 0x7A0D: produces by a recipe: once, or (0x7A0F) as often as the materials allow.
    static void getRroductionCombine(u32 recipeId, bool all);

    // Magic cube
    /// 0x7B00: the state of the cube.
    static void getMagicCubeInfo();
    /// 0x7B02: feeds the cube; callers pass 0 or 1.
    static void magicSwallow(u8 kind);
    /// 0x7B04: the cube's secret realms.
    static void getMagicMijing();
    /// 0x7B06: wakes a secret realm.
    static void wakeupMagicMijing();
    /// 0x7B08: the cube's shop.
    static void getMagicCubeShop();
    /// 0x7B0A: buys in the cube's shop.
    static void magicShopBuy(u8 goodsIndex);
    /// 0x7B0C: new goods for the cube's shop.
    static void refreshShop();
    /// 0x7B0E: feeds the cube all there is.
    static void magicOneKeySwallow();

    // War spirit
    /// 0x7C00: the spirit's forms.
    static void getFightSpriteDataUI();
    /// 0x7C02: raises a form, with the chosen boost.
    static void upGradeFightSprite(u8 formId, u8 boostId);
    /// 0x7C04: raises a form's skill.
    static void upGradeSkill(u8 formId, u8 skillIndex);

    // Wings
    /// 0x7D00: the state of the wings.
    static void getWingAdvanceData();
    /// 0x7D02: raises the wings several times; 0: once.
    static void reqWingUpLevel(u8 count);
    /// 0x7D04: what raising the wings takes.
    static void reqWingUpLevelMat();

    // ---- Players, chat, mail and guild ----

    // Players, foes and places. A list kind of 0 means friends.
    /// 0x2200: puts a player on a list.
    static void addPlayerList(s32 roleId, u8 listKind);
    /// 0x2200: puts a player on a list, by name.
    static void addPlayerList(const std::string& roleName, u8 listKind);
    /// 0x2200: puts a player on a list, by name (1) or by id (0).
    static void addPlayerList(u8 byName, s32 roleId, const std::string& roleName, u8 listKind);
    /// 0x2202: takes a player off a list.
    static void delPlayerList(s32 roleId, u8 listKind);
    /// 0x2206: what a player shows of himself.
    static void playerInfo(s32 roleId);
    /// 0x220A: the players near.
    static void getNearInfo(s32 kind);
    /// 0x220E: a description of an item that a player wears.
    static void playerEquipInfo(u32 roleId, u64 itemId, u32 value1, u16 value2);
    /// 0x2210: declares a player a foe.
    static void addFoeByID(s32 roleId);
    /// 0x2210: declares a player a foe, by name.
    static void addFoeByName(const std::string& roleName);
    /// 0x2212: takes a player off the foes.
    static void removeFoe(s32 roleId);
    /// 0x2216: where a foe is.
    static void traceFoe(s32 roleId);
    /// 0x2218: asks several players to be friends.
    static void addFriendList(const std::list<s32>& roleIds);
    /// 0x221C: where the device is. The hero keeps that, too.
    static void sendGpsPos();
    /// 0x221E: the 2-D code to invite friends with.
    static void reqGet2DCodeInfo();

    // Team
    /// 0x2403: the teams near.
    static void getTeamNear();
    /// 0x2405: the team's rules.
    static void getTeamSetDetail();
    /// 0x2407: changes the team's rules.
    static void changeTeamSetDetail(u32 flags, u32 level, u32 power);
    /// 0x2409: walks after the leader.
    static void followLeader();
    /// 0x240B: players near without a team.
    static void getTeamNearPlayer();
    /// 0x240D: calls a member to the leader.
    static void summonTeammate(s32 roleId);
    /// 0x2410: answers the leader's call.
    static void isAgreeSummon(u8 accept);

    // Chat channels and offline pushes
    /// 0x4400: chooses the chat channels: bit 31 - n for channel n.
    static void setChannelSetting(s32 channels, u8 flag);
    /// 0x4402: the chosen chat channels.
    static void getChannelSetting();
    /// 0x440B: writes to a player who is off line.
    static void reqPushMessage(u8 flag, u32 roleId, const std::string& text);

    // Meditation together
    /// 0x4601: starts to meditate, with an item or without (0).
    static void reqHaveSit(u64 itemId);
    /// 0x4603: stops meditating.
    static void cancelHaveSit();
    /// 0x4608: whether one more may join the meditation.
    static void isTeamFull();
    /// 0x460A: whether to ask before a meditation item is used; 1 switches that off.
    static void setIsTip(s32 toggle);
    /// 0x460C: opens the meditation panel.
    static void enterHaveSit();

    // Mail
    /// 0x4804: the mails.
    static void getMailList(u8 rowsPerPage, u8 pages, s16 firstPage);
    /// 0x4806: a mail's text and items.
    static void mailDetail(u64 mailId);
    /// 0x4808: takes the items.
    static void mailGetItem(u64 mailId);
    /// 0x480A: deletes a mail.
    static void mailDelete(u64 mailId);
    /// 0x480D: takes the items of all mails.
    static void getAllMails();

    // Sharing
    /// 0x4A0D: the player has shared the game.
    static void shareGameIsOk(u8 ok);

    // Red packets
    /// 0x7E01: what the player may send in red packets.
    static void requesRedBaoUIInfo();
    /// 0x7E03: sends red packets.
    static void sendRedBao(u32 count, u32 amount, u16 friendShare, u16 guildShare);
    /// 0x7E05: takes from a red packet.
    static void requestRobRedBao(u64 redPacketId);

    // Chat messages
    /// 0x8000: writes to one player. Whoever is off line gets a push message (0x440B) instead, without attachments.
    static void sendSecreteChatMessage(u32 channel, const std::string& targetName, const std::string& text, u8 count,
                                       const std::string* attachments, u8 flag, bool push);
    /// 0x8002: writes to a channel.
    static void sendChatMessage(u32 channel, const std::string& text, u8 count, const std::string* attachments,
                                u8 flag);
    /// 0x8008: likes or dislikes a message.
    static void sendChatEvaluated(u32 senderId, s8 evaluation, u64 messageId);
    /// 0x800A: a description of an item that a player linked in the chat.
    static void logicChatDetail(s32 roleId, u64 itemId);

    // Guild
    /// 0x382C: the guild's buildings.
    static void reqLegionManagerInfo();
    /// 0x382E: raises a guild building.
    static void reqLegionManagerLevelUp(u8 building);
    /// 0x386C: changes who may join the guild.
    static void reqLCheckSeting(u8 firstSwitch, u32 condition, u8 secondSwitch);
    /// 0x386E: who may join the guild.
    static void reqLCheckSetInfo();
    /// 0x3879: the members' vitality, by rank.
    static void reqLegionVitalityRank(u8 mode, u16 page, u8 count);
    /// 0x387B: picks a member for the guild battle, or drops him.
    static void reqSetLegionMemberBattleState(u32 roleId);
    /// 0x387D: the state of the guild battle.
    static void reqLegionBattleInfo();
    /// 0x3882: enters the guild battle.
    static void reqLegionBattle();
    /// 0x38A0: what the guild gives its members.
    static void reqLegionWelfareInfo();
    /// 0x38A2: the guild shop.
    static void reqLegionShopInfo();
    /// 0x38A4: what the guild shop can stock.
    static void reqLegionShopStockInfo();
    /// 0x38A6: buys in the guild shop.
    static void reqLegionShopGetItem(u32 itemId, u16 count, u32 goodsId);
    /// 0x38A8: stocks the guild shop.
    static void reqLegionShopItemStock(u32 itemId, u16 count, u32 goodsId);
    /// 0x38AA: the guild skills.
    static void reqLegionSkillInfo();
    /// 0x38AC: learns a guild skill.
    static void reqLegionSkillGet(u32 skillId);
    /// 0x38AE: what may be donated to the guild.
    static void reqLegionContributeInfo();
    /// 0x38B0: donates to the guild.
    static void reqLegionContribute(u8 kind);
    /// 0x38B2: pays to donate again at once.
    static void reqLegionContributeResetCD();
    /// 0x38B4: declines to pay for that.
    static void reqLegionContributeCancel();
    /// 0x38B7: takes the guild's reward.
    static void reqLegionAward();
    /// 0x38B9: raises a guild building for money.
    static void reqLegionMoneyLevel(u8 building);
    /// 0x38BB: joins any guild that takes the player.
    static void legionQuickJoin();
    /// 0x38BD: opens a guild chest.
    static void legionGetAward(s32 chestId);
    /// 0x38BF: takes from a guild red packet.
    static void robLegionRedpack(u64 redPacketId);
    /// 0x38C1: the guild red packets.
    static void reqLegionRedpackList();

    // Player lists, recall, blessings and rankings
    /// 0xD004: a list with its players.
    static void getPlayerList(u8 listKind, u8 mode);
    /// 0xD030: old friends who could be called back.
    static void requestGetCallFriendBackList();
    /// 0xD032: calls the first `count` of these players back.
    static void requestCallFriendBack(u8 count, const std::vector<u32>& roleIds);
    /// 0xD038: enters a dungeon against monsters.
    static void enterDungeonPve(u32 dungeonId);
    /// 0xD050: a name for a new role.
    static void randomRoleName(u8 sex);
    /// 0xD052: the foes.
    static void getFoeList();
    /// 0xD066: a player's guild.
    static void reqPlayerLegionName(s32 roleId);
    /// 0xD081: blesses a player, with the two values of his notice.
    static void sendBless(u32 first, u32 second);
    /// 0xD083: declines to bless a player.
    static void giveupBless(u32 first, u32 second);
    /// 0xD085: invites a player to the escort.
    static void reqRunBusinessPlayerInvite(const std::string& roleName);
    /// 0xD0D0: a ranking.
    static void getRankInfo(u8 title, u8 subTitle, u8 filter, s32 mapId);

    // Auction of dungeon loot among team members
    /// 0xD070: what is for sale.
    static void getAuctionUI();
    /// 0xD072: bids (0: money, 1: diamonds); 0 and 0 gives up.
    static void startAuction(u64 itemId, u8 currency, u32 price);
    /// 0xD077: a description of an item of the loot.
    static void auctionGoodsDetail(u64 itemId);

    // Team members
    /// 0xD0A1: asks a player into the team. Big-world maps can refuse that, with a warning.
    static void inviteTeam(s32 roleId);
    /// 0xD0A4: answers an invitation.
    static void teamInviteReply(bool accept, s32 roleId);
    /// 0xD0A7: answers a player who wants to join.
    static void teamAddReply(bool accept, s32 roleId);
    /// 0xD0A9: makes a member the leader.
    static void transferLeader(s32 roleId);
    /// 0xD0AC: leaves the team.
    static void quitTeam();
    /// 0xD0AE: removes a member.
    static void kickoutTeam(s32 roleId);
    /// 0xD0B6: who wants to join.
    static void getTeamRequest();
    /// 0xD0B8: whether invitations are welcome, as the server has it.
    static void getTeamSet();
    /// 0xD0BA: whether invitations are welcome.
    static void changeTeamSet(u8 on);
    /// 0xD0BC: turns all down who want to join.
    static void refuseAllTeamApply();
    /// 0xD0BF: how many want to join.
    static void getTeamRequestNum();

    // ---- Stalls, market, recharge and malls ----

    // The player's own stall. "Skill" in these names is the stall.
    /// 0x1F00: opens the stall panel.
    static void reqShowSkillUI();
    /// 0x1F02: buys a stall.
    static void reqBuySkill(s32 kind, u32 price);
    /// 0x1F04: what a decoration costs.
    static void reqSkillDecoration();
    /// 0x1F06: decorates the stall.
    static void reqChangeDecoration();
    /// 0x1F08: what another shelf costs.
    static void reqMoreTable(s32 shelf);
    /// 0x1F0A: buys the shelf.
    static void reqAskMoreTable(s32 shelf);
    /// 0x1F0C: a description of goods that sell well.
    static void CheckWellSaleItem(u16 value);
    /// 0x1F10: puts an item on the shelf.
    static void AskOnSale(u64 itemId, u32 price, u16 count);
    /// 0x1F12: a description of one's own goods.
    static void CheckSaleItem(u64 itemId);
    /// 0x1F14: what promoting goods costs.
    static void AskPushMoney(u64 goodsId);
    /// 0x1F16: promotes goods.
    static void AskPush(u64 itemId);
    /// 0x1F18: closes the stall.
    static void AskCloseSkill();
    /// 0x1F22: opens the panel of the stall that is open already.
    static void OpenSkillAgain();
    /// 0x1F25: renames the stall.
    static void AskChangeName(const std::string& stallName);
    /// 0x1F29: leaves the stall panel; the stall stays open.
    static void AskCloseSkillUI();

    // Other players' stalls
    /// 0x1F1A: looks at another player's stall.
    static void AskOpenShop(u32 ownerId);
    /// 0x1F1C: a description of another player's goods.
    static void CheckBuyItem(u32 ownerId, u64 itemId);
    /// 0x1F20: buys at another player's stall.
    static void BuyItem(u32 ownerId, u64 itemId, u32 price, u16 count);

    // Auction house
    /// 0x4000: offers an item at the auction house.
    static void auctionOnSale(u64 itemId, u16 count, u32 price, u8 hours);
    /// 0x4002: takes an offer back.
    static void cancelAuction(u64 saleId);
    /// 0x4004: searches the offers.
    static void marketSearch(u32 page, u8 pageSize, u8 category, u8 subCategory, u8 extra, u8 quality, u8 lowestLevel,
                             u8 highestLevel, u8 order, const std::string& text);
    /// 0x4006: buys an offer, or a part of it.
    static void auctionBuy(u64 saleId, u16 count);
    /// 0x4008: the player's own offers.
    static void onSaleInfo(u8 pageSize, u32 page);
    /// 0x400C: what can be searched for.
    static void searchSet();
    /// 0x400E: a description of the item of a purchase order.
    static void orderItemDetail(u32 templateId, u8 kind);
    /// 0x4010: a description of an offer.
    static void onSaleDetail(u64 saleId);
    /// 0x4014: the player's purchase orders.
    static void myPublish(u8 kind, u32 page);
    /// 0x4016: searches the purchase orders.
    static void publishedOrder(u32 page, u8 pageSize, u8 kind1, u8 kind2, u8 kind3, u8 kind4, u8 kind5, u8 kind6,
                               u8 kind7, const std::string& text);
    /// 0x401A: takes a purchase order back.
    static void cancelPurchase(u64 id1, u64 id2);
    /// 0x401C: delivers for an order.
    static void supply(u64 targetId, u8 mode, u64 orderId, u32 templateId, u32 count);
    /// 0x403B: whether the house is open now.
    static void isAuctionOpening();
    /// 0x403E: buys more places for offers.
    static void onBBTangKC(u16 count);
    /// 0x4041: the player's purchase orders.
    static void getMarketOrderList();
    /// 0x4043: orders items.
    static void addMarketOrder(u32 templateId, u32 count, u32 price);
    /// 0x4045: takes an order back.
    static void cancelMarketOrder(u64 orderId);
    /// 0x4047: collects what was delivered.
    static void getMarketOrderItem(u64 orderId);
    /// 0x4049: past orders.
    static void getMarketOrderHistory();
    /// 0x404B: an item's full name.
    static void getItemName(u64 itemId);

    // Exchange
    /// 0x4030
    static void exchange(u64 id, u32 value1, u32 value2, u8 kind);

    // Recharge and gift codes
    /// 0x4C00: the amounts on offer.
    static void getCardRechargeList(u8 platformKind);
    /// 0x4C02: the account record of one platform.
    static void cardRechargeSubmit_byTencent(const std::string& text1, const std::string& text2,
                                             const std::string& text3, const std::string& text4,
                                             const std::string& text5, s32 value1, u16 value2, const std::string& text6,
                                             const std::string& text7);
    /// 0x4C0C: redeems a gift code.
    static void cdKeyExchangeRQ(const std::string& giftCode);
    /// 0x4C17: confirms a purchase that the server asked about.
    static void popInfo(u16 id1, u32 id2, u16 itemCount, const u32* itemIds, u16 idCount, const u64* ids, u8 flag1,
                        u8 flag2);
    /// 0x4C64: the offers of limited time.
    static void reqGetLimitedBuyInfo(u8 platformKind);
    /// 0x7607: the recharge panel.
    static void ReuqestRechargeInfo();

    // Malls
    /// 0x4E00: the mall's areas.
    static void requestShoppingKindList();
    /// 0x4E02: the goods of an area.
    static void requestShoppingDetail(u16 areaId);
    /// 0x4E06: buys goods.
    static void shopItemBuy(u16 goodsId, u16 count);
    /// 0x4E08: buys goods for another player.
    static void shopSend(u16 goodsId, u16 count, const std::string& receiverName);
    /// 0x4E0A: buys the parts of an outfit; 0 is no part. They are counted anew.
    static void shopDressBuy(u16 count, const u16 (&goodsIds)[6]);
    /// 0x4E0C: the fashion shop's choices.
    static void getDressOption();
    /// 0x4E10: what the parts of an outfit cost; 0 is no part. They are counted anew.
    static void shopDressBuyInfo(u16 count, const u16 (&goodsIds)[6]);
    /// 0x4E12: what goods cost.
    static void shopItemBuyConfirm(u16 goodsId, u16 count);
    /// 0x4E16: buys potions from the quick offer.
    static void reqHMItemBuy(u32 goodsId);

    // ---- Dungeons, towers and escort ----

    // Under-city: the team dungeon with votes
    /// 0x4304: whether to enter together.
    static void enterUnderCityVote(s32 voteId, s32 agree);
    /// 0x4308: leaves any dungeon.
    static void leaveUnderCity();
    /// 0x4310: votes on removing a member.
    static void kickoutUCTeamVote(u32 agree);
    /// 0x4312: calls a friend to help.
    static void callUCFriend(u32 roleId, const std::string& roleName);
    /// 0x4315: answers a friend who calls for help.
    static void callFriendAnswer(u32 callerId, u32 accept);
    /// 0x43A5: enters. Asks to cancel the match first while a tower match is pending.
    static void enterUnderCity(s32 dungeonId, s32 value, u8 flag);

    // The tower of floors. Tower type 1: the one with matches.
    /// 0x4365: the hero's floor; callers pass 1.
    static void reqGetLingLongTowerInfo(u8 value);
    /// 0x4367: the ranking.
    static void reqGetLingLongTowerRank(u8 towerType);
    /// 0x4369: asks the friends for a buff.
    static void reqGetLingLongTowerBuff(u8 towerType);
    /// 0x436B: enters the next floor.
    static void reqGetLingLongTowerEnter();
    /// 0x436D: turns a reward card. The argument is not sent.
    static void reqGetLingLongTowerReward(u8 unsent);
    /// 0x436F: gives a friend who asked his buff.
    static void reqGetLingLongTowerBuff2(u32 roleId, u8 towerType);

    // Dungeons
    /// 0x4390: a scripted event is done.
    static void noticeEventDone(s32 eventId);
    /// 0x4392: a dungeon's panel.
    static void getDungeon(s32 dungeonId, u64 gateId);
    /// 0x43A4: enters, alone or matched with others (1). Asks to cancel the match first while a tower match is pending.
    static void enterDungeon(u32 dungeonId, u64 gateId, s32 team);
    /// 0x43A8: takes the place of a seat holder in the ranking.
    static void addToDungeonRank(u32 holderId);
    /// 0x43A9: the seats of a realm.
    static void getDungeonRank(u32 realmId);
    /// 0x43AB: the hero's own seat.
    static void getDungeonRankSelf();
    /// 0x43AD: takes what the seat earned.
    static void getDungeonRankAward();
    /// 0x43B4: takes the spoils.
    static void getDungeonTempAward();
    /// 0x43B8: what may drop in a dungeon.
    static void getDungeonDropInfo(u32 dungeonId);
    /// 0x43C0: the players' comments, from page 1.
    static void getDungeonComm(u32 dungeonId, u16 page, u16 value, u16 pageSize);
    /// 0x43C2: comments.
    static void sendDungeonComm(u32 dungeonId, const std::string& text);
    /// 0x43C4: likes (0) or dislikes (1) a comment.
    static void voteDungeonComm(u32 dungeonId, u32 commentId, u8 kind);
    /// 0x43CC: whether the hero is still in a dungeon.
    static void isinDungeon();
    /// 0x43D9: how many players are in.
    static void getDungeonPlayerNum();

    // The tower of matches, one to one
    /// 0x4D01: the hero's floor.
    static void reqGetWizardPveInfo();
    /// 0x4D03: takes the experience of the floors skipped.
    static void reqGetWizardJumpExp();
    /// 0x4D05: fights, or looks for an opponent.
    static void reqWizardFight();
    /// 0x4D09: cancels the match.
    static void reqWizardPkCancel();
    /// 0x4D0C: turns a reward card.
    static void reqGetWizardReward();
    /// 0x4D0F: the points shop.
    static void reqGetWizardShopData();
    /// 0x4D11: buys in the points shop.
    static void reqGetWizardShopBuy(u32 goodsId);
    /// 0x4D14: buys one more match.
    static void reqBuyWizardWatchTime();
    /// 0x4D16: the ranking.
    static void reqGetWizardRankInfo(u8 page);
    /// 0x4D19: takes the day's reward.
    static void reqGetWizardDailyReward();

    // Escort
    /// 0x6A01: the escorts on offer.
    static void getEscortUI();
    /// 0x6A03: sets off.
    static void startEscort();
    /// 0x6A05: draws another cart.
    static void refreshEscort();
    /// 0x6A09: the reward multiplier.
    static void refreshBSiaocheMutipleUI();
    /// 0x6A0B: draws the multiplier anew.
    static void biaocheMutipleRefresh();
    /// 0x6A0D: hands the cart in.
    static void completeEscort();
    /// 0x6A12: pauses, or goes on.
    static void pauseEscort();
    /// 0x6A16: what handing in gives.
    static void getCompleteEscortInfo();
    /// 0x6A18: the escort's state.
    static void getEscortConfig();

    // ---- Activities, welfare, achievements and the big world ----

    // System clock and random buffs
    /// 0x2D02: compares clocks; the device's, in seconds since 1970.
    static void requestSystemClock(u32 seconds);
    /// 0x2D11: takes the buff that was drawn.
    static void reqGetRandomBuff();
    /// 0x2D13: draws its time anew.
    static void reqChangeBuff();
    /// 0x2D15: the random buffs that are on.
    static void reqGetRandomBuffList();
    /// 0x2D18: shows a pending draw again.
    static void reqOpenLaBa();
    /// 0x2D1B: the other timed buffs.
    static void reqGetRandomBuffList1();

    // Activities, comments, maintenance rewards and the gift card
    /// 0x3C0B: the player has rated the game.
    static void appStoreComments(u32 value, u32 roleId);
    /// 0x3C0D: the player has shared the game.
    static void WeiboConfirm(u32 value);
    /// 0x3C10: the player goes to rate the game.
    static void reqKoreaComment();
    /// 0x3C12: what is given for maintenance times.
    static void reqGetMaintainRewardInfo();
    /// 0x3C14: takes what is given for maintenance times.
    static void reqGetMaintainReward(u32 rewardId);
    /// 0x3C16: whether there is a gift card.
    static void reqGetIsOpenRetailerCard();
    /// 0x3C18: the gift card's panel.
    static void reqGetRetailerCardUI();
    /// 0x3C1A: takes the card's reward.
    static void reqGetRetailerCardReward();

    // Activity list and schedule
    /// 0x4F30: the activities.
    static void requestHuodongInfo();
    /// 0x4F32: the player has seen an activity.
    static void requestUpdateHuodongFlag(u8 activityId);
    /// 0x4F35: an activity's entrances.
    static void reqGetMobaActivityMapPos(u16 activityId);
    /// 0x4F3A: the week's schedule.
    static void getActivitySchedule();

    // Achievements, sign-in and awards
    /// 0x5300: the achievement groups.
    static void reqAchievementInfo();
    /// 0x5302: the achievements of a group.
    static void reqAchievementSubInfo(u32 group);
    /// 0x5304: takes a reward.
    static void reqAchievementGetAward(u32 group, u32 achievementId);
    /// 0x5318: the rewards for downloading packs.
    static void reqSlicedDownList();
    /// 0x531A: takes a reward for downloading packs.
    static void reqSlicedDownClaim();
    /// 0x5323: the sign-in panel.
    static void reqSignInData();
    /// 0x5325: signs in for today.
    static void reqSignIn();
    /// 0x5328: the gift for the next level.
    static void getUpgradeAward();
    /// 0x532A: the awards for days in a row.
    static void getContinueLoginConfig();
    /// 0x532C: takes today's award for days in a row.
    static void getContinueLoginAward();
    /// 0x532E: the awards for days in a row, asked at the start of the game.
    static void getContinueLoginConfigFirst();
    /// 0x5330: the gifts for blessings.
    static void getBlessAwardInfo();
    /// 0x5332: takes a gift for blessings.
    static void getBlessAward(u64 awardId);
    /// 0x5336: which achievements have changed.
    static void reqAchievementUpdateInfo();

    // Daily missions
    /// 0x5400: the rewards of the daily missions.
    static void reqDailyMissonRewards();
    /// 0x5402: the daily missions.
    static void reqDailyMissonDetail();
    /// 0x5404: opens the chest of this score.
    static void reqGetDailyMissonStageReward(u16 score);
    /// 0x5406: takes a mission's reward.
    static void reqGetDailyMissonEventReward(u32 eventId);

    // Big world
    /// 0x5413: the black market.
    static void reqGetBigWorldShop();
    /// 0x5415: buys in the black market.
    static void reqConfirmBuyBigWorldShopItem(u32 goodsId, u32 count, u32 sceneCode);
    /// 0x5417: the ranking by merit: of all time (1), or (0x5424) of now.
    static void reqGetBigWorldRank(u32 sceneCode, s32 kind);
    /// 0x5419: whom the boss hates.
    static void reqGetBigWorldHatred();
    /// 0x5420: the big world's entrances; sent only with 1.
    static void reqGetActivityMapPos(u8 flag);
    /// 0x5426: when the black market opens.
    static void reqBigWorldShopTime();
    /// 0x5428: the goals, or (0x542C) the player's own.
    static void reqBigWorldScoreUi(u8 personal);
    /// 0x542A: takes a goal's reward.
    static void reqBigWorldScoreUiReward(u8 goalId);

    // ---- Only kept: nothing in the game sends these ----

    // Login, account and roles
    /// 0x1002: the login of accounts of our own.
    static void loginServer(u8 value1, const std::string& text1, u32 value2, const std::string& text2, s32 value3,
                            u32 value4, u8 value5, const std::string& text3, s32 value6, s16 value7, s16 value8,
                            const std::string& text4);
    /// 0x1004: chooses a server.
    static void selectPelkServer(const std::string& text, s32 value1, s32 value2);
    /// 0x1006: chooses a server.
    static void selectServer(const std::string& text, s32 value1, s32 value2);
    /// 0x1008: the server list anew.
    static void refreshSeverList();
    /// 0x1010: changes the password.
    static void changePass(const std::string& text1, const std::string& text2, const std::string& text3,
                           const std::string& text4);
    /// 0x1025: checks an account before it is made.
    static void checkAccountPass(u8 kind, const std::string& text);
    /// 0x1025: whether the account name is free.
    static void checkAccount(const std::string& account);
    /// 0x1027: checks a password.
    static void checkPass(const std::string& password);
    /// 0x1029: the login of one platform's accounts.
    static void UCAccountVerification(u8 value1, const std::string& text1, u32 value2, const std::string& text2,
                                      s32 value3, u32 value4, u8 value5, const std::string& text3, s32 value6,
                                      s16 value7, s16 value8);
    /// 0x1031: binds a phone number to the account.
    static void mobileBind(const std::string& text1, const std::string& text2, const std::string& text3);
    /// 0x1033: proves the phone number with the code that it got, to bind it.
    static void bindCheckCode(const std::string& text1, const std::string& text2, const std::string& text3);
    /// 0x1035: unbinds the phone number.
    static void mobileDisBind(const std::string& text1, const std::string& text2, const std::string& text3);
    /// 0x1037: the same, to unbind it.
    static void disBindCheckCode(const std::string& text1, const std::string& text2, const std::string& text3);
    /// 0x1039: recovers a lost password.
    static void findAccountPass(const std::string& text);
    /// 0x1041: asks for a newer version.
    static void checkUpdate(s32 value1, s32 value2, s16 value3);
    /// 0x1043: the login of one region's accounts.
    static void LoginServer_tw(u32 value, const std::string& text);
    /// 0x1046: the login of one platform's accounts.
    static void loginMobageServer(u8 value1, const std::string& text1, u32 value2, const std::string& text2, s32 value3,
                                  u32 value4, u8 value5, const std::string& text3, s32 value6, s16 value7, s16 value8,
                                  const std::string& text4, const std::string& text5, const std::string& text6,
                                  const std::string& text7);
    /// 0x1048: chooses a server and tells platform, channel, build and device.
    static void selectZoneServer(const std::string& text1, s32 value1, s32 value2, const std::string& text2, u64 id);
    /// 0x104B: the address behind the 2-D code.
    static void req2DCodeUrl();
    /// 0x2004: deletes a role.
    static void delRole(s32 value1, s32 value2);
    /// 0x200C: leaves the game for the role selection.
    static void quitToRole();
    /// 0x2026: whether the name is free on this server.
    static void checkRoleName(const std::string& roleName);
    /// 0x9988: registers an account.
    static void AccountRegestration(const std::string& text1, const std::string& text2, u16 value1, u16 value2,
                                    const std::string& text3, u8 flag);

    // World, movement, combat and skills
    /// 0xAD04: a monster died on the client.
    static void lowMonsterDead(s32 value, u64 unitId);
    /// 0xAD05: the hero died on the client.
    static void lowUserDead();
    /// 0x3300: the hero's skills.
    static void getSkillList();
    /// 0x3302: learns a skill, without skill sets.
    static void skillLearn(s32 skillId);
    /// 0x3304: lowers a skill, without skill sets.
    static void skillDown(s32 skillId);
    /// 0x3306: raises a skill, without skill sets.
    static void skillUp(s32 skillId);
    /// 0x3306: forgets a skill.
    static void dropSkill(u8 kind, u32 skillId);
    /// 0x330E: takes all skill points back.
    static void skillReset();
    /// 0x3310: a description of a skill, without skill sets.
    static void getSkillInfo(s32 skillId);
    /// 0x3312: puts a skill on a quick slot, without skill sets.
    static void skillEquip(s32 skillId, u8 slot);
    /// 0x3350: the soul skills.
    static void getFightSpritePack();
    /// 0x3352: puts a soul skill on its quick slot.
    static void setSoulFast(s32 skillId);
    /// 0x3354: takes a soul skill off its quick slot.
    static void delSoulFast(s32 skillId);
    /// 0x3359: what another soul slot costs.
    static void unlockSoulPackFee();
    /// 0x335B: buys soul slots.
    static void addSoulPack(u8 value);
    /// 0x3380: the fight-sprite tree.
    static void getFightSpriteTTree();
    /// 0x3382: learns a skill of the fight-sprite tree.
    static void learnSpriteSkill(s32 skillId);
    /// 0x3384: a description of a skill of the fight-sprite tree.
    static void fightTreeDetail(s32 skillId);
    /// 0x7400
    static void getAvatarSkillList();
    /// 0x7402
    static void avatarSkillLearn(s32 skillId);
    /// 0x7404
    static void avatarSkillDown(s32 skillId);
    /// 0x7406
    static void avatarSkillUp(s32 skillId);
    /// 0x740E
    static void avatarSkillReset();
    /// 0x7410
    static void getAvatarSkillInfo(s32 skillId);
    /// 0x7412
    static void avatarSkillEquip(s32 skillId, u8 slot);
    /// 0x3402: uses the item on a quick slot.
    static void useItemFast(u8 slot, u64 itemId);
    /// 0x3405: puts an item on a quick slot.
    static void setItemFast(u8 slot, u64 itemId);
    /// 0x3412
    static void ShowPlayer(s32 value);
    /// 0x3416: answers a check.
    static void sendCheckCode(u16 value, u32 checkCode);
    /// Answers a check under another message code.
    static void sendCheckCode(u16 value, u16 code, u32 checkCode);
    /// 0x590C: the time left for PvP.
    static void getPvPTime();

    // Items, bag and equipment
    /// 0x2510: a description of an item that was just obtained.
    static void getItemObtainDetil(u64 itemId);
    /// 0x2513: when the bag may be tidied again.
    static void getPacksackShopAndTrimTime();
    /// 0x2607
    static void queryHonorMedal();
    /// 0x260B: a description of an item of an NPC's shop.
    static void npcPropItemDetail(u64 npcId, u8 kind, u64 itemId, u8 flag);
    /// 0x260E
    static void queryPersonalContribution();
    /// 0x2616
    static void queryPVPMedal();
    /// 0x2900: the depot's items.
    static void requestDepot(u64 depotId);
    /// 0x2902: tidies the depot.
    static void depotPackup(u64 depotId);
    /// 0x2909: puts items into the depot.
    static void depotItem(u64 depotId, s16 slot, u64 itemId, s16 count);
    /// 0x290B: takes items out of the depot.
    static void withdrawItem(u64 depotId, s16 slot, u64 itemId, s16 count);
    /// 0x290D: what more room in the depot costs.
    static void addDepotFee(u64 depotId, s32 value);
    /// 0x290F: buys more room in the depot.
    static void addDepot(u64 depotId, s32 value);
    /// 0x2B1C: a description of a task's reward.
    static void missionItemDetail(u32 taskId, u64 itemId);
    /// 0x2B1E: a description of a kind of item.
    static void itemDetail_itemTemplate(u32 templateId);
    /// 0x2B40: what raising an item takes.
    static void updateItemInfo(u64 itemId);
    /// 0x2B40: what refining takes.
    static void refiningMaterials(u8 kind, s16 slot, u64 itemId);
    /// 0x2B42: raises an item.
    static void updateItem(u64 itemId, u64 secondItemId, u8 kind);
    /// 0x2B42: refines an item.
    static void refining(u8 kind, u8 secondKind, s16 slot, u64 itemId);
    /// 0x2B44: what repairing a refined item takes.
    static void refiningRepairMaterials(u8 kind, s16 slot, u64 itemId);
    /// 0x2B46: repairs a refined item.
    static void refiningRepair(u8 kind, u8 secondKind, s16 slot, u64 itemId);
    /// 0x2B52: which materials are missing.
    static void materialsLack(u8 kind, u16 value, u64 itemId);
    /// 0x5800: what a new socket costs.
    static void punchInfo(u8 source, u64 itemId);
    /// 0x5802: makes a socket.
    static void punch(u8 source, u64 itemId);
    /// 0x580A: an item's sockets.
    static void mountInfo(u8 source, u64 itemId);
    /// 0x5F00: what composing a gem takes.
    static void gemCompInfo(u32 templateId);
    /// 0x5F02: composes gems.
    static void gemComp(u32 templateId, u16 count);
    /// 0x5F04: what an equipment recipe takes.
    static void composeEquipDetail(s32 recipeId);
    /// 0x5F18: what changing a gem takes.
    static void gemChangeInfo(u32 templateId);
    /// 0x5F20: changes gems.
    static void gemChange(u32 value1, u32 value2, u32 value3);
    /// 0x6810: when the fashion bag may be tidied again.
    static void getFashionPacksackTrimTime();
    /// 0x6812: a description of a fashion item that was just obtained.
    static void getItemObtainFashionDetil(u64 itemId);
    /// 0x790A: a description of a rune.
    static void reqRuneItemDetail(u32 templateId);
    /// 0x790E: what strengthening with the first `count` of these items would give.
    static void reqPartStrengthenPreShow(u8 part, u16 count, const std::vector<u64>& itemIds);

    // Tasks, titles, mounts and growth
    /// 0x270D: the hero's tasks.
    static void getSelfTaskList();
    /// 0x2731: changes the profession.
    static void requestChangePro(u8 profession);
    /// 0x6001
    static void getMountsInfo();
    /// 0x6003
    static void getMountsMoreInfo();
    /// 0x6005
    static void UpMounts(u64 mountId);
    /// 0x6007
    static void getMountsFoster(u64 mountId);
    /// 0x6009
    static void MountsFosterSend(u8 kind, u64 mountId);
    /// 0x600B
    static void MountsFosterSave(u64 mountId);
    /// 0x600D
    static void MountsTrainSend(u64 mountId);
    /// 0x600F
    static void MountsTrainAffirm(u64 mountId);
    /// 0x6013
    static void deleteMountsNewIcon(u64 mountId);
    /// 0x6015
    static void MountsInherit(u8 kind, u64 mountId, u64 secondMountId);
    /// 0x6017
    static void getInheritMountsInfo(u64 mountId, u64 secondMountId);
    /// 0x6019
    static void MountsEvolveInfo(u64 mountId);
    /// 0x601B
    static void MountsEvolve(u64 mountId);
    /// 0x601D
    static void MountsSuperTrain(u64 mountId);
    /// 0x601F
    static void MountsSuperTrainAffirm(u64 mountId);
    /// 0x6100
    static void getCardInfo(u8 kind);
    /// Any request of this family that has no body.
    static void bolldsoulSend(u16 code);
    /// 0x6102
    static void getAllCardInfo();
    /// 0x6104
    static void AdornEqu(u8 slot, u64 cardId);
    /// 0x6108
    static void sellCard(u64 cardId);
    /// 0x610A
    static void getMoreCardInfo(u64 cardId);
    /// 0x610C
    static void getBloodsoulSwallowList(u64 soulId);
    /// 0x610E
    static void BolldsoulSwalloObj(u64 soulId, u64 swallowedId);
    /// 0x6110
    static void getPackUpdate();
    /// 0x6112
    static void bolldsoulGuide();
    /// 0x6113
    static void bolldsouLock(u64 soulId, u8 locked);
    /// 0x6115
    static void getAutoSwallowTime(u64 soulId, u32 value);
    /// 0x6117
    static void AutoSwallow(u64 soulId, u32 value);
    /// 0x6119
    static void getAutoSwallowExp(u64 soulId);
    /// 0x611B
    static void quickenUpgarde(u64 soulId);

    // Players, chat, mail and guild
    /// 0x4409
    static void chatDetail(s32 value, u64 messageId);
    /// 0x480A: deletes mails.
    static void deleteMail(const std::vector<u64>& mailIds);
    /// 0x8002: tells the channel a place.
    static void sendLocation(const std::string& location);
    /// 0x8006: whether the player may speak there now.
    static void reqChannelChatLimit(u32 channel);
    /// 0x6B03: leaves the guild battle.
    static void exitLegionBattle();
    /// 0xD05B: the ranking by achievements.
    static void achieventRank();
    /// 0xD064: the nations.
    static void initNation();
    /// 0xD092
    static void reqJoinLegionBattle(s32 value);
    /// 0xD097
    static void reqClearLegionTimeLeft();

    // Stalls, market, recharge and malls
    /// 0x400A
    static void getOrderList(u32 value, u8 kind1, u8 kind2, u8 kind3, u8 kind4);
    /// 0x4012: publishes a purchase order.
    static void orderPublish(u32 value1, u32 value2, u32 value3, u8 kind);
    /// 0x4018
    static void publishesItemDetail(u64 itemId, u32 value);
    /// 0x401E
    static void marketTypeSearch(u64 value1, u32 value2, u8 kind1, u8 kind2, u8 kind3, u8 kind4, u8 kind5, u8 kind6,
                                 u8 kind7, u8 kind8, const std::string& text);
    /// 0x401F
    static void evaluatePrice(u64 itemId, u32 value);
    /// 0x4021
    static void supplySet();
    /// 0x4023
    static void quickSearch(u32 value1, u32 value2, u8 kind1, u8 kind2);
    /// 0x4025
    static void quickSearchOrder(u32 value1, u32 value2, u8 kind);
    /// 0x4032
    static void exchangeCancel(u64 id1, u64 id2);
    /// 0x4034
    static void exchangeMyList(u64 id, u8 kind, u32 value);
    /// 0x4035
    static void exchangeList(u64 id, u8 kind1, u32 value1, u32 value2, u32 value3, u8 kind2);
    /// 0x4037
    static void exchangeConfirm(u64 id1, u64 id2);
    /// 0x4039
    static void exchangeSet();
    /// 0x4C02: pays with a card.
    static void cardRechargeSubmit(u8 kind, s32 value1, const std::string& text1, const std::string& text2, s16 value2);
    /// 0x4C12
    static void rechargeAlipay(s32 value1, s16 value2);
    /// 0x4C14
    static void rechargeUmpay(s32 value1, s16 value2);
    /// 0x4C19
    static void rechargeMO9(s32 value1, s16 value2, const std::string& text1, const std::string& text2);
    /// 0x4C1B
    static void rechargeDL(s16 value, const std::string& text);
    /// 0x4C1D
    static void appStore(s32 value1, s16 value2, const std::string& text);
    /// 0x4C20
    static void rechargePP(s32 value1, s16 value2);
    /// 0x4C22
    static void rechargeGfan(s32 value1, s16 value2);
    /// 0x4C24
    static void rechargeBDDK(u8 kind, s32 value1, const std::string& text1, const std::string& text2, s16 value2,
                             const std::string& text3);
    /// 0x4C26
    static void rechargeYYH(s32 value1, s16 value2);
    /// 0x4C28
    static void rechargeXIAOMI(s32 value1, s16 value2);
    /// 0x4C2A
    static void rechargePPS(s16 value, const std::string& text);
    /// 0x4C2C
    static void rechargeMOBAGE(const std::string& text1, s32 value1, s16 value2, const std::string& text2,
                               const std::string& text3, const std::string& text4);
    /// 0x4C2E
    static void payConfirmMobageSdk(const std::string& text1, const std::string& text2, const std::string& text3,
                                    const std::string& text4);
    /// 0x4C2E
    static void rechargeConfirmMOBAGE(const std::string& text1, const std::string& text2, const std::string& text3,
                                      const std::string& text4);
    /// 0x4C30
    static void rechargeSureYDMM(s32 value1, s32 value2, const std::string& text1, const std::string& text2);
    /// 0x4C32
    static void rechargeEgame(s32 value1, s16 value2);
    /// 0x4C34
    static void rechargeOPPO(s32 value1, s16 value2);
    /// 0x4C36
    static void rechargeBNTC(s32 value1, s16 value2);
    /// 0x4C38
    static void rechargeWdj(s32 value1, s16 value2);
    /// 0x4C3A
    static void rechargeSina(s32 value1, s16 value2, const std::string& text1, const std::string& text2,
                             const std::string& text3, const std::string& text4, const std::string& text5,
                             const std::string& text6);
    /// 0x4C3E
    static void rechargeSanxing(s32 value1, s16 value2);
    /// 0x4C40
    static void rechargeChangWan(s32 value1, s16 value2);
    /// 0x4C42
    static void recharge4399(s32 value1, s16 value2);
    /// 0x4C44
    static void rechargeWeigame(s32 value1, s16 value2);
    /// 0x4C46
    static void rechargeAmazon(u16 value, const std::string& text1, const std::string& text2);
    /// 0x4C48
    static void rechargeSohu(s32 value1, s16 value2);
    /// 0x4C50
    static void rechargeE7WAN(s16 value);
    /// 0x4C52
    static void recharge91(s32 value1, s16 value2);
    /// 0x4C54
    static void rechargeUC(s16 value, const std::string& text);
    /// 0x4C56
    static void rechargeKY(s32 value1, s16 value2);
    /// 0x4C58
    static void rechargePPW(s32 value1, s16 value2);
    /// 0x4C5A
    static void rechargeDK(s32 value1, s16 value2);
    /// 0x4C5C
    static void rechargeNibiru(u32 value1, s16 value2);
    /// 0x4C5E
    static void rechargeTententQQ(s16 value, const std::string& text1, const std::string& text2,
                                  const std::string& text3, const std::string& text4, const std::string& text5,
                                  const std::string& text6, const std::string& text7, const std::string& text8,
                                  const std::string& text9, const std::string& text10, const std::string& text11,
                                  const std::string& text12);
    /// 0x4E04: a description of goods.
    static void shopItemDetail(u32 templateId);
    /// 0x4E0E
    static void getDressList(u16 value, u8 kind1, u8 kind2);
    /// 0x4E14: what a present costs.
    static void shopSendConfirm(u16 goodsId, u16 count, const std::string& receiverName);
    /// 0x9427
    static void getOnlineShopList();

    // Dungeons, towers and escort
    /// 0x4300
    static void requestUnderCityList(s32 value);
    /// 0x4306
    static void cancelUnderCity();
    /// 0x430A
    static void underCityTurnOver(u8 card);
    /// 0x430B
    static void getCardReward(u8 card);
    /// 0x430D: asks the team to remove a member.
    static void kickoutUCTeam(u32 roleId);
    /// 0x4318: a description of a reward.
    static void getRewardDetail(u8 kind);
    /// 0x431B
    static void ucPowerUpFee();
    /// 0x431D
    static void ucPowerUp();
    /// 0x431F
    static void ucFast(s32 value);
    /// 0x4321
    static void getUnderCityQueryList(s32 value);
    /// 0x4323
    static void getRecoverpower();
    /// 0x4396
    static void cancleWaitDungeon(s32 dungeonId);
    /// 0x4398
    static void getDungeonDrop(s32 dungeonId);
    /// 0x439C
    static void getDungeonInvite(u8 kind);
    /// 0x43A0
    static void getTempBag();
    /// 0x4D03: skips floors.
    static void reqGetWizardPveJump();
    /// 0x5004: goes back to where the hero came from.
    static void reqReturnTrip();
    /// Sends nothing.
    static void enterEscortUI();
    /// 0x6A07: draws the best cart.
    static void refreshEscortMax();

    // Activities, welfare, achievements and the big world
    /// A list of activities, by its message code.
    static void getHuoDongList(s32 code);
    /// 0x3C06: takes part.
    static void getHuoDongCanYu(s32 activityId);
    /// 0x3C09: a description of an activity's item.
    static void getHuodongItemInfo(s32 activityId, s32 itemId);
    /// 0x5306: a description of a reward.
    static void getRewardItemInfo(u32 templateId, u8 kind);
    /// 0x530B: the rewards for time online.
    static void reqOnLineRewardItemList();
    /// 0x530D: takes the big reward for time online. Shows the waiting sign.
    static void reqGetOnLineBigReward();
    /// 0x5310: the days signed in. Shows the waiting sign.
    static void reqSignInDayInfo();
    /// 0x5312: the rewards for signing in. Shows the waiting sign.
    static void reqSignInRewardInfo();
    /// 0x5314: takes a day's reward for signing in. Shows the waiting sign.
    static void reqGetSignInReward(s32 day);
    /// 0x531F: the rewards for logging in.
    static void reqLoginRewardInfo();
    /// 0x5321: takes a day's reward for logging in.
    static void reqGetLoginReward(u32 day);
    /// 0x5400: the rewards of the daily missions.
    static void getActiveInof();
    /// 0x5406
    static void getRewardMessage(s32 value, u8 kind);
    /// 0x5409: a description of a daily mission's reward.
    static void getActiveItemInof(u32 itemId);
    /// 0x6D00
    static void openRouletteReq(u8 kind);
    /// 0x6D02
    static void startRouletteReq(u8 kind);
    /// 0x6D04: a description of a roulette item.
    static void getRouletteItemInfo(u32 itemId);
};
