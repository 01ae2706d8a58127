// Every record reads what its message has. The bodies are made from descriptions of the wire, by a writer that shares
// nothing with the client.

#include <gtest/gtest.h>

#include <ctime>

#include "Classes/app/main_controller.h"
#include "Classes/net/records/player_name.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/tracker_state.h"
#include "Classes/store/user_data.h"
#include "engine/base/log.h"
#include "tests/classes/net/records/record_fields.h"
#include "tests/classes/net/records/wire_text.h"
#include "tests/support/received_package.h"

namespace {

/// What a record holds, as WireText has it: integers as on the wire, lists after their count, nothing for null.
template <class Value>
std::string show(const Value& value) {
    // Text goes first because std::string also has begin() and capacity(): further down it would
    // be shown as a counted list of characters. Whatever converts to std::string, such as
    // PlayerName, takes this way too.
    if constexpr (std::is_convertible_v<const Value&, std::string>) {
        return value + ' ';
    } else if constexpr (std::is_same_v<Value, bool>) {
        // This has to stand before the integral branch, since bool is integral but
        // std::make_unsigned has no form for it.
        return value ? "1 " : "0 ";
    } else if constexpr (std::is_integral_v<Value>) {
        // The value is made unsigned at its own width before it is widened, so a 16-bit -1 gives
        // 65535, as its two bytes read on the wire, and not 18446744073709551615. Going through
        // u64 also makes a one-byte type print as a number, not as a character.
        return std::to_string(static_cast<u64>(static_cast<std::make_unsigned_t<Value>>(value))) + ' ';
    } else if constexpr (requires { value.bytes(); }) {
        return show(value.bytes());
    } else if constexpr (requires { value.get(); }) {
        // A null pointer adds not even a space, so a part that the record left out needs no entry
        // in the wire description.
        return value ? show(*value) : "";
    } else if constexpr (requires { value.begin(); }) {
        std::string text;
        // capacity() tells a growing list from a fixed one: a std::vector shows its count first,
        // while a std::array, whose length is no news, shows just its elements. A list that the
        // wire sends without a count therefore needs the count written as "+10" in its
        // description.
        if constexpr (requires { value.capacity(); }) text = std::to_string(value.size()) + ' ';
        for (const auto& each : value) text += show(each);
        return text;
    } else if constexpr (requires { std::get<0>(value); }) {
        // The fold starts from an empty std::string, so the parts are joined from left to right
        // and an empty tuple would still give a string.
        return std::apply([](const auto&... each) { return (std::string() + ... + show(each)); }, value);
    } else {
        // What is left is a record or a struct inside one. fields() from record_fields.h names its
        // members in the order of the wire, and the result comes back through the branches above.
        return show(fields(value));
    }
}

// Serves the records that have a default constructor, a read(package) and a fields() overload; the
// others have their own function or lambda. Whether the read worked is not looked at here: the
// tests ask the package afterwards.
template <class Record>
std::string readAs(NetDataPackage* package) {
    Record record;
    record.read(package);
    return show(record);
}

// The detail has parts that depend on its kind, so its fields are shown in pieces, following the
// order in which the bytes come. Any change to the order here must go along with the cases built
// from kDetailHead and kDetailTail.
std::string readDetail(NetDataPackage* package) {
    YQPropItemDetailInfoReponse r;
    r.read(package);
    std::string text =
        show(all(r.uid, r.templateId, r.icon, r.name, r.desc, r.count, r.quality, r.subName, r.score, r.compareScore,
                 r.bindState, r.price, r.useFlags, r.extraValue0, r.extraValue1, r.extraValue2, r.needLevel,
                 r.extraText, r.timeLimited, r.timeLeft, r.timeTotal, r.kind));
    // The equipment part exists for some items only. The attribute list belongs to the response
    // and not to EQUIP_DETAIL, yet it comes in the middle of the equipment bytes, so it is shown
    // between equipType and extraText.
    if (const EQUIP_DETAIL* e = r.equip.get()) {
        text +=
            show(all(e->equipFlag, e->part, e->equipType, r.atrributes, e->extraText, e->extraAtrributes, e->sockets,
                     e->mainBonus, e->hasSuit, e->suitName, e->suitWornNum, e->suitParts, e->suitEffects, e->names));
    } else if (r.kind == 3) {
        // Kind 3 has the attribute list without any equipment around it; the rune case sends just
        // that after its kind.
        text += show(r.atrributes);
    }
    text += show(all(r.compose, r.plainInfo, r.subKind, r.hasSource));
    // These six stand between hasSource and productionId and are shown for kind 4 alone. For other
    // kinds they are left out entirely, not expected as zeros.
    if (r.kind == 4) text += show(all(r.usedTimes, r.expValue, r.expTimes, r.minLevel, r.maxLevel, r.extraLevel));
    return text + show(r.productionId);
}

// The message code picks the layout that the response reads: 0x2710 for taken tasks, 0x2719 for
// tasks to take. It is a template argument because RecordCase::read is a plain function pointer
// and can carry no value of its own.
template <u16 Code>
std::string readTaskMenu(NetDataPackage* package) {
    TaskMenuListResponse r(Code);
    r.read(package);
    return show(r);
}

// The count comes from the list that was really built, so a count of 4294967295, which is -1 when
// signed, must show as 0.
std::string readFoes(NetDataPackage* package) {
    FoeListResponse list;
    list.read(package);
    std::string text = show(list.roles.size());
    for (const ROLE_INFO& r : list.roles)
        text += show(all(r.roleId, r.level, r.online, r.name, r.infoText, r.foeSeconds, r.shortValue, r.place, r.gender,
                         r.age, r.longitude, r.latitude, r.goddess, r.nation));
    return text;
}

// The tails of the cities come after the response's own tail and not within each city, so they
// need a second walk over the list. The two limits close the text: both cases expect 300 and 10
// there although the wire does not send them.
std::string readUnderCities(NetDataPackage* package) {
    UnderCitiesResponse r;
    r.read(package);
    std::string text = show(all(r.cities, r.values, r.flag1, r.flag2, r.text, r.form, r.tail));
    for (const UnderCityInfo& city : r.cities) text += show(city.tail);
    return text + show(all(r.last, r.limit1, r.limit2));
}

// Shared by both map responses. The order is that of kDungeon, eleven values from dungeonId to
// recommended.
std::string showDungeon(const MapinfoElement& e) {
    return show(all(e.dungeonId, e.countShown, e.name, e.firstCount, e.secondCount, e.active, e.actionId, e.x, e.y,
                    e.highlight, e.recommended));
}

// Full goes on to read(). Without it the last four values are not taken from the package and stay
// 0, which the case states as "+0 +0 +0 +0".
template <bool Full>
std::string readCard(NetDataPackage* package) {
    RetailerCard r;
    r.read(package, Full);
    return show(all(r.days, r.state, r.rechargeId, r.rechargeCardId, r.rechargePrice, r.rechargeAmount));
}

// The next item is optional. The two bytes ahead of it are read but not shown: with 1 an item
// follows, with 32768, which is -32768 as a signed short, there is none and nothing is added to
// the text.
std::string readFashion(NetDataPackage* package) {
    FashionCompResponse r;
    r.readCompInfo(package);
    // This message fills three members of SimpleItem. Other messages fill other ones, so every
    // case with such items lists the members it expects.
    const auto showItem = [](const SimpleItem& item) { return show(all(item.itemId, item.iconId, item.quality)); };
    std::string text =
        show(all(r.unitId, r.iconId, r.quality, r.name, r.level, r.maxLevel, r.exp, r.needExp, r.attributes));
    if (r.nextItem) text += showItem(*r.nextItem);
    text += show(r.otherItems.size());
    for (const SimpleItem& item : r.otherItems) text += showItem(item);
    return text;
}

/// One record and its wire form; descriptions see WireText.
struct RecordCase {
    // Named in each failed expectation, so it has to tell the variants of one record apart.
    const char* name;
    // One description gives both sides of the comparison: the bytes to read and the values to
    // expect.
    std::string wire;
    // Must show the values in the order of the description. A lambda fits here as long as it
    // captures nothing.
    std::string (*read)(NetDataPackage*);
};

// The pieces begin and end with a space so that they can be joined to neighbours, as in "2" +
// kItem + "2", without two tokens running together. They must stay above kRecords, which copies
// them while the file's constants are set up in order.
const std::string kItem = " 4 8 2 s 1 1 1 1 2 2 2 4 4 2 4 2 1=1 4 1=1 1 4 s 1 1 2 1 1 4 1 1 ";
const std::string kCondition = " s 1 ";
const std::string kPath = " 1=1 4 1 s 1=1 1 1 4 ";
const std::string kTask = " 4 1 1 1 1 s 1=2 2x( s 1 ) 1=1 s 1 1" + kPath + "4 4 2 1 4 4 4 s 4 2 2=2 4 4 ";
const std::string kReward = " 8 2 1 s 2 1 1 ";
// Seven numbers, a counted list of rewards, a byte and a second counted list. The task with odd
// values further down sends the same layout with both counts at 0.
const std::string kTaskRewards = " 4 4 4 4 4 4 4 1=1" + kReward + "1 1=2 2x(" + kReward + ") ";
// The list count has four bytes here, unlike the one-byte counts of the other rewards, although
// only its low byte is used; the test of odd values sends 256 for that.
const std::string kTaskRings = " 2 2 2 4 4 4 4 4=1" + kReward + "2 ";
const std::string kAward = " 1=2 2x( 4 4 4 1 ) ";
const std::string kAuctionItem = " 8 4 4 s 1 s 4 4 4 4 4 4 1=2 2x( 4 s 1 4 1 ) 4 1 ";
const std::string kAttribute = " 4 s 4 4 1 1 4 ";
const std::string kDungeon = " 4 1 s 2 2 1 4 2 2 1 1 ";
const std::string kMountItem = " 4 8 2 s 1 1 1 2 2 2 4 4 2 4 2 1 ";
const std::string kPlayer = " 4 s 1 4 1 4 4 2 ";

// Covers the 21 values from uid to timeTotal and stops just before the kind, so each case goes on
// with its own "1=...". The flag for limited time is fixed at 1, which is why two times follow it;
// the book case sends 0 and expects both times as 0.
const std::string kDetailHead = " 8 4 2 s s 4/2 1 s 4 4 1 4 4 1 4 4 2 s 1=1 4 4 ";
// The subKind, hasSource and productionId. The book cannot use this piece, because its six extra
// values come before the last of them.
const std::string kDetailTail = " 2 1=1 4 ";
// Six values are sent and five are expected as 0, because the struct has members that this message
// does not bring.
const std::string kMaterial = " +0 4 2 1 s +0 +0 2 2 +0 +0 ";
// Three cases complete this piece after one more byte and a flag. Flag 0 ends the message and
// leaves six empty values. Flag 1 brings a text, a byte and another selector: selector 1 adds a
// number, a text and a byte, while selector 2 adds nothing.
const std::string kSkill = " s s s 1 1 s 1 1 2 2 2 1 1 1 1 1 2=1 s 2=0 2=2 s s 1 1 1 1=1 4 2 1 ";
const std::string kCity = " 2 s 4 11x( 4 ) 1=1 1=0 4 s ";

// A digit is the width of a number and s is a text. "=" fixes a value, "!" marks bytes that are
// sent but not shown, "+" a value that is expected but not sent, and "2x( )" repeats. So "2!65535
// +0" sends a count of 65535 and expects an empty list. Counts, flags and kinds that decide what
// follows have to be fixed. Every entry runs through three tests: read whole, cut at each byte,
// and with each byte at 255.
const RecordCase kRecords[] = {
    {"PropItemDisplay", kItem, readAs<PropItemDisplay>},
    {"ItemListResponse", "1=2 2x( 8 1 2 2 2 )", readAs<ItemListResponse>},
    {"EquipChangeNotify", "4=2 2x( 4 2 s 1 )", readAs<EquipChangeNotify>},
    {"KXGemCompInfoResponse", "2" + kItem + "2" + kItem + "2 4" + kItem, readAs<KXGemCompInfoResponse>},
    {"GemChangeInfoResponse", kItem + "4" + kItem + "4 1 1=2 4x(" + kItem + ")", readAs<GemChangeInfoResponse>},
    {"RefiningMaterialsResponse", "1 1 1=2 2x( 4 2 1 s 2 2 ) 4", readAs<RefiningMaterialsResponse>},
    {"KXMountMaterialResponse", "2 s 2 1 1=2 2x( 1" + kMountItem + ") 1=1" + kMountItem,
     readAs<KXMountMaterialResponse>},

    {"PersonalAttributeResponse", "s 4 8 8 4 4 2 4 2 2 2 2 4 4 4 4 4 4 2 2 4 4 4 4 4 4 2 4 4",
     readAs<PersonalAttributeResponse>},
    {"PersonalDetailResponse", "20x( 4 )", readAs<PersonalDetailResponse>},
    {"TitleListResponse", "4 s 4=2 2x( 4 s 1 )", readAs<TitleListResponse>},
    {"SkillListReponse", "2 1=2 1 s 2 1 1 1=0 1 s 2 1 1 1=2 2x( 1 1 4 s 2 1 1 1 1 4 1 ) 2 2", readAs<SkillListReponse>},
    {"FightSpriteSkillResponse", "4 4 1 1 4=2 2x( 1 1 4 s 2 1 1 4 1 )", readAs<FightSpriteSkillResponse>},

    {"TaskListNotifyMission", kTask, readAs<TaskListNotifyMission>},
    {"TaskListNotifify", "2=2 2x(" + kTask + ")", readAs<TaskListNotifify>},
    {"TaskListMissionDetailResponse",
     "4 s 1 s 1=1" + kCondition + "1=1" + kCondition + "s" + kTaskRewards + "1 1" + kTaskRings,
     readAs<TaskListMissionDetailResponse>},
    {"TaskListMissionCanGetDetailResponse",
     "4 s 2 s s 1=1" + kCondition + "1=1" + kCondition + kTaskRewards + kTaskRings,
     readAs<TaskListMissionCanGetDetailResponse>},
    {"NpcMissionList", "2=2 2x( 4 1 s 2 2 )", readAs<NpcMissionList>},

    {"EscortConfigListNotify", "1 1 1 1 1 1 2 1 2=2 2x( 1 2 2 4 4 1 1 4 4 1 1 )", readAs<EscortConfigListNotify>},
    {"EscortListReponse", "1 1 4 4 4 1=3 1=5 4=2 2x( 1 4 4 4 )", readAs<EscortListReponse>},
    {"EscortRefreashInfo", "1 4 4 4 4 4", readAs<EscortRefreashInfo>},
    {"EscortEnterUIReponse", "1 1 1 1", readAs<EscortEnterUIReponse>},
    {"AuctionItem", kAuctionItem, readAs<AuctionItem>},
    {"AuctionMessage", "2=2 2x(" + kAuctionItem + ")", readAs<AuctionMessage>},
    {"AbortiveAuction", "s 1 1=2 2x( 4 4 1 4 )", readAs<AbortiveAuction>},

    {"ContinueLoginAwardConfig", kAward + kAward + "1" + kAward + "1 1", readAs<ContinueLoginAwardConfig>},
    {"BlessAwardInfo", "1=2 2x( 8 s )", readAs<BlessAwardInfo>},
    {"AchievementResponse", "4 4=2 2x( 4 4 s 4 4 4 4 )", readAs<AchievementResponse>},
    {"AllQuestions", "1=2 2x( 4 s 1 1=2 2x( 4 s 4 ) )", readAs<AllQuestions>},

    {"MailListReponse", "2 2 2=2 2x( 8 1 1 4 s 4 1 s )", readAs<MailListReponse>},
    {"MailInfoReponse", "8 1 1=1 s 4 s s 2=2 2x(" + kItem + ") 4 4 1 1=1 4", readAs<MailInfoReponse>},
    {"PlayerListResponse", "1 2=2 2x( 4 s 1 2 4/2 s 1 s 4 4 s s 1 1 )", readAs<PlayerListResponse>},
    {"PlayerListResponse of a negative count", "1 2!65535 +0", readAs<PlayerListResponse>},
    {"ShareReponse", "1 4 4 s", readAs<ShareReponse>},

    {"UnderCityScoreResponse", "4 4 4 s 2=2 2x( 1 4 ) 2=2 2x( 4 4 4 2 )", readAs<UnderCityScoreResponse>},
    {"LinglongTowerInfo", "1 1 2 2=2 2x( 4 s ) 1 1=2 4 4", readAs<LinglongTowerInfo>},
    {"LinglongRank", "+3 3x( 1!2 2 1 4 4 s )", readAs<LinglongRank>},
    {"WizardWatchInfo", "1=1" + kPlayer + "1=2 2x(" + kPlayer + ")", readAs<WizardWatchInfo>},
    {"BigWorldRankItems", "4 4 2=2 +1 s 2 s 4 +2 s 2 s 4 2=1 4 4 1 +1", readAs<BigWorldRankItems>},
    {"BigWorldShopItems", "4 4 4 1=1 2=2 2x( 4 s 4 4 4 4 1 ) 2=2 2x( 4 s 4 4 )", readAs<BigWorldShopItems>},
    {"UnderCitiesRecoverPowerResponse", "4 4 4 4", readAs<UnderCitiesRecoverPowerResponse>},
    {"UnderCityCardResponse", "s 1 1 2 4 2 s 4", readAs<UnderCityCardResponse>},
    {"UnderCityRewardResponse", "4 4 4 1=2 2x( 1 4 ) 1", readAs<UnderCityRewardResponse>},

    {"KXAutoFightSetResponse", "1=1 1=0 1=1 s 1=0 1=1 1=0 1=1 1=0 1=1 1 1 1=0 1 1 1=1 1=0 1=1",
     readAs<KXAutoFightSetResponse>},

    {"YQShoppingDetailResponse",
     "s 2=1 2 s 1 s 1 4 4 1 1 2 1=1 2 2=2 2x( 4 s 2 ) 1 2=2 2x( 1 2 1 ) 1 4 2 1 1 2 4 4 1 1 2 2 4 4",
     readAs<YQShoppingDetailResponse>},
    {"RechargeReponse", "2 2 2=2 2x( 2 1 1 4 4 4 1 1 4 )", readAs<RechargeReponse>},
    {"KXVIPLevelResponse", "1 1 4 4 1=2 s s 1=2 2x( s 1 ) 1=2 2x( 2 1 4 1 ) 1=2 2x( 2 1 4 1 )",
     readAs<KXVIPLevelResponse>},
    {"KXVIPGiftBagResponse", "1=2 2x( 2 1 4 s )", readAs<KXVIPGiftBagResponse>},
    {"KXVIPPrivilegeResponse", "1=2 2x( 2 2 1 2 )", readAs<KXVIPPrivilegeResponse>},
    {"FirstRechargeInfoRespone", "1=2 2x( 2 2 4 1 ) 1=1 2 2 4 1", readAs<FirstRechargeInfoRespone>},
    {"ExchangeListResponse", "4 4 1=2 2x( 8 4 4 4 1 )", readAs<ExchangeListResponse>},
    {"OrderListResponse", "4 4 1=2 2x(" + kItem + ")", readAs<OrderListResponse>},
    {"PublishedOrderResponse", "4 4 1=2 2x( 8" + kItem + "4 s 4 4 4 1 1 )", readAs<PublishedOrderResponse>},

    {"PropItemDisplay with its slot", "2" + kItem,
     [](NetDataPackage* package) {
         // With true the record reads a slot before the item. The slot is shown apart, ahead of
         // the item's own fields.
         PropItemDisplay item(true);
         item.read(package);
         return show(item.slot) + show(item);
     }},
    {"PacksackResponse", "2 2=20 2!2 2=3" + kItem + "2=9" + kItem,
     [](NetDataPackage* package) {
         PacksackResponse r(true);
         r.read(package, 1);
         std::string text = show(all(r.maxCells, r.openCells));
         // The pack may be missing, for example when no cells are open, so it is checked before
         // its items are walked. The item count is on the wire but not shown, hence "2!2" in the
         // description.
         if (!r.pack) return text;
         for (const auto& [slot, item] : r.pack->getItems()) text += show(item->slot) + show(item);
         return text;
     }},
    {"PacksackResponse of a text", "s",
     [](NetDataPackage* package) {
         // Built with false, the response takes the body as a single text instead of a bag.
         PacksackResponse r(false);
         r.read(package, 1);
         return show(r.message);
     }},
    {"item detail of equipment",
     kDetailHead + "1=1 1 1 2 1!0 1=2 2x(" + kAttribute + ") s 1=2 2x(" + kAttribute +
         ") 1=2 2x( 1 4 s s 4 1 ) 4 1=1 s 1 1=2 2x( s 1 +0 ) 1=1 s 1 1 1=1 s +1 +0" + kDetailTail,
     readDetail},
    {"item detail of equipment without ranges and suit",
     kDetailHead + "1=1 1 1 2 1!1 1=2 2x( 4 s 4 4 1 1 +20000000 ) s 1=1" + kAttribute + "1=0 4 1=0 + +0 +0 +0 1=0" +
         kDetailTail,
     readDetail},
    {"item detail of a rune", kDetailHead + "1=3 1=2 2x(" + kAttribute + ")" + kDetailTail, readDetail},
    {"item detail of a recipe with equipment",
     kDetailHead + "1=7 1=1 +0 4 2 1 s 1 +0 +0 +0 +0 +0 2=2 2x( 8 4 2 1 s 1 1=1 +0 +0 4 1 ) 2=2 2x(" + kMaterial +
         ") 4 s 1 2 4" + kDetailTail,
     readDetail},
    {"item detail of a recipe without",
     kDetailHead + "1=7 1=0 +0 +0 +0 +0 + 6x( +0 ) +0 2=1" + kMaterial + "4 s 1 2 4" + kDetailTail, readDetail},
    {"item detail of a book",
     "8 4 2 s s 4/2 1 s 4 4 1 4 4 1=7 4=8 4=9 2 s 1=0 +0 +0 1=4 +7 +8 +9 2=19 1=1 1 4 2 2 2 2 4", readDetail},

    {"SingleAttributeResponse of the hero", "+10 12x( 4 )",
     [](NetDataPackage* package) {
         // Twelve numbers come without a count: ten go to the list and two to value19 and value20.
         // The list still shows its size, hence the "+10".
         SingleAttributeResponse r;
         r.readPlayer(package);
         return show(all(r.attribute->values, r.attribute->value19, r.attribute->value20));
     }},
    {"SingleAttributeResponse of a monster", "4 1 4 4 1 2 1 s 2 2 2 s +8 8x( 4 ) 1 2 2 2 2 1 1",
     [](NetDataPackage* package) {
         SingleAttributeResponse r;
         r.readMonster(package);
         const SingleAttribute& a = *r.attribute;
         return show(all(a.templateId, a.value8, a.value9, a.value10, a.value11, a.value12, a.value13, a.text14,
                         a.value15, a.value16, a.value17, a.text18, a.values, a.value3, a.values4To7, a.value21,
                         a.value22));
     }},
    {"SkillInfoReponse", kSkill + "1 1=0 + +0 +0 +0 + +0", readAs<SkillInfoReponse>},
    {"SkillInfoReponse with more", kSkill + "1 1=1 s 1 1=2 +0 + +0", readAs<SkillInfoReponse>},
    {"SkillInfoReponse with everything", kSkill + "1 1=1 s 1 1=1 4 s 1", readAs<SkillInfoReponse>},
    {"SkillInfoReponse of the soul tree", "s s s 1 1 1 1 4 2 1 4",
     [](NetDataPackage* package) {
         // The soul tree sends a shorter form of the same skill, so just the members it fills are
         // compared.
         SkillInfoReponse r;
         r.soulTreeRead(package);
         const KXSKILL_INFO& s = r.skill;
         return show(all(s.name, s.text2, s.text3, s.value4, s.value5, s.value7, s.value8, s.skillId, s.icon, s.value15,
                         s.value16));
     }},

    {"TaskMenuListResponse of taken tasks", "1=2 2x( 2 s 2=1 4 s 2 1 1 1 1 1=1 s 1 1=1 s 1 1=0 4 1 s 1=0 1 1 4 +0 )",
     readTaskMenu<0x2710>},
    {"TaskMenuListResponse of tasks to take", "1=1 2 s +0 2=2 2x( 4 1 s 2 2 )", readTaskMenu<0x2719>},
    {"FoeListResponse", "4=2 2x( 4 2 1 s s 4 4/2 s 1 4 s s 1 1 )", readFoes},
    {"FoeListResponse of a negative count", "4!4294967295 +0", readFoes},
    {"UnderCitiesResponse", "4=2 2x(" + kCity + ") 4 4 4 4 1=1 1=0 s 4=2 +0 +0 +0 +0 +0 +0 +0 +0 +0 +300 +10",
     readUnderCities},
    {"UnderCitiesResponse in its long form",
     "4=2 2x(" + kCity + ") 4 4 4 4 1=1 1=0 s 4=1 1 1 1 1 1! 1 1 1 1 1 +300 +10", readUnderCities},
    {"UnderCitiesQueryResponse", "4=2 2x( 4 s 1 4 ) 4=2 2x( 4 2 2 4 s s )",
     [](NetDataPackage* package) {
         UnderCitiesQueryResponse r;
         r.read(package);
         std::string text = show(r.items.size());
         for (const SimpleItem& item : r.items)
             text += show(all(item.itemId, item.itemName, item.quality, item.iconId));
         return text + show(r.skills);
     }},
    {"KXHookSelectItemResponse", "4=2 2x( 4 4 s 1 4 )",
     [](NetDataPackage* package) {
         KXHookSelectItemResponse r;
         r.read(package);
         std::string text = show(r.items.size());
         for (const SimpleItem& item : r.items)
             text += show(all(item.itemId, item.itemNumber, item.itemName, item.quality, item.iconId));
         return text;
     }},

    {"MapinfoResponse", "2=2 2x( 4 1 4 2 s 1 1 ) 2=1 1 1 s 2 2 1 2 2!2 2x(" + kDungeon + ")",
     [](NetDataPackage* package) {
         MapinfoResponse r(true);
         r.read(package);
         // The record keeps objects, transfers and dungeons in one list, while on the wire the
         // map's size stands between the transfers and the dungeons. Each sort is gathered in its
         // own text and put in its place at the end. Kind 1000 cannot come from an object's bytes,
         // as its kind is one byte wide.
         std::string objects, transfers, dungeons;
         for (const MapinfoElement& e : r.elements) {
             if (e.kind == 5)
                 dungeons += showDungeon(e);
             else if (e.kind == 1000)
                 transfers += show(all(e.x, e.y, e.name));
             else
                 objects += show(all(e.id, e.kind, e.npcFlags, e.level, e.name, e.x, e.y));
         }
         // The number of dungeons is not among the shown values, so the description has it as
         // "2!2".
         return show(r.objectCount) + objects + show(r.transferCount) + transfers +
                show(all(r.width, r.height, r.hidesPkMark, r.extra)) + dungeons;
     }},
    {"MapinfoResponse of a failure", "s",
     [](NetDataPackage* package) {
         MapinfoResponse r(false);
         r.read(package);
         return show(r.GetErrorMsg());
     }},
    {"MapInfoDugeonResponse", "2!2 2x(" + kDungeon + ")",
     [](NetDataPackage* package) {
         MapInfoDugeonResponse r(true);
         r.read(package);
         std::string text;
         for (const MapinfoElement& e : r.elements) text += showDungeon(e);
         return text;
     }},
    {"MapInfoDugeonResponse of a failure", "s",
     [](NetDataPackage* package) {
         MapInfoDugeonResponse r(false);
         r.read(package);
         return show(r.errorText);
     }},

    {"ShoppingResponse", "2 s! s! s!",
     [](NetDataPackage* package) {
         // The three texts must be read to reach the end of the body, but the area id is all that
         // is compared.
         ShoppingResponse r;
         r.read(package);
         return show(r.getHotAreaId());
     }},
    {"RetailerCard", "1=2 2x( 1 1 4 4 s 1 1 ) 1 2 1 4 4", readCard<true>},
    {"RetailerCard without the recharge", "1=2 2x( 1 1 4 4 s 1 1 ) 1 +0 +0 +0 +0", readCard<false>},
    {"FashionCompResponse", "8 2 1 s 2 2 4 4 2=2 2x( s 2 ) 2!1 4 2 1 2=2 2x( 4 2 1 )", readFashion},
    {"FashionCompResponse at the last stage", "8 2 1 s 2 2 4 4 2=0 2!32768 2=0", readFashion},
    {"FashionCompResponse with its candidates", "2=2 2x( 4 2 ) 2=2 2x( 8 2 2/1 1 s 4 1 )",
     [](NetDataPackage* package) {
         // This is the second message that the same response can read; it fills steps and
         // candidates, not the members that readFashion shows.
         FashionCompResponse r;
         r.readSelectList(package);
         return show(all(r.steps, r.candidates));
     }},
};

std::unique_ptr<NetDataPackage> bodyPackage(const std::string& body) { return receivedPackage(0, 0, body); }

TEST(Records, HoldWhatTheMessageHas) {
    for (const RecordCase& record : kRecords) {
        const WireText wire(record.wire);
        // Four spare bytes follow the body. A record that reads too far eats into them and one
        // that stops early leaves more, so exactly four must remain.
        const auto package = bodyPackage(wire.bytes + "more");
        EXPECT_EQ(record.read(package.get()), wire.values) << record.name;
        EXPECT_EQ(package->bytesLeft(), 4u) << record.name;
        EXPECT_FALSE(package->failed()) << record.name;
    }
}

/// What a record's own rules make of a message.
TEST(Records, KeepOddValuesInBounds) {
    // Unlike the table's test this one adds no spare bytes: odd values may change what is kept,
    // but the whole body must still be consumed.
    const auto read = [](auto& record, const std::string& wire) {
        const auto package = bodyPackage(WireText(wire).bytes);
        record.read(package.get());
        EXPECT_EQ(package->bytesLeft(), 0u) << wire;
        EXPECT_FALSE(package->failed()) << wire;
    };

    EscortListReponse escort;
    // 9 times used against the 5 in the next byte: the record keeps 5.
    read(escort, "1 1 4 4 4 1=9 1=5 4=0");
    EXPECT_EQ(escort.timesUsed, 5);

    MailListReponse mails;
    // 4294967286 is -10 in 32 bits, and the days left stop at 0.
    read(mails, "2 2 2=1 8 1 1 4 s 4=4294967286 1 s");
    EXPECT_EQ(mails.items.at(0)->daysLeft, 0) << "-10 days";
    // The same object is read again while it still holds one mail, so this also checks that a new
    // read drops the old list.
    read(mails, "2 2 2=65535");
    EXPECT_TRUE(mails.items.empty()) << "-1 mails";

    UnderCityScoreResponse score;
    // All 300 entries of both lists are read, or bytes would be left over, but only 2 rewards and
    // 6 items are kept.
    read(score, "4 4 4 s 2=300 300x( 1 4 ) 2=300 300x( 4 4 4 2 )");
    EXPECT_EQ(score.rewards.size(), 2u);
    EXPECT_EQ(score.items.size(), 6u);

    AuctionItem auction;
    read(auction, "8 4 4 s 1 s 4 4=600 4=1200 4 4 4 1=0 4 1");
    // The wire has seconds from now, 600 here, and the record turns them into a point in time. The
    // 5 seconds leave room for the clock moving on between the read and the check.
    EXPECT_NEAR(static_cast<double>(auction.startTime - std::time(nullptr)), 600, 5);

    TaskListMissionCanGetDetailResponse task;
    // The count before the ring number is 256, or 0x100. Its low byte is 0, so no reward is read
    // and the next two bytes give the ring number 5.
    read(task, "4 s 2 s s 1=0 1=0 7x( 4 ) 1=0 1 1=0 2 2 2 4 4 4 4 4=256 2=5");
    EXPECT_TRUE(task.detail.dailyRewards.empty()) << "of the count only the low byte counts";
    EXPECT_EQ(task.detail.ringNumber, 5);

    PlayerListResponse friends;
    read(friends, "1 2=2 4=7 s=Ann 1=1 2 4 s 1 s 4 4 s s 1 1 4=8 s=Ben 1=0 2 4 s 1 s 4 4 s s 1 1");
    EXPECT_EQ(show(friends.simpleRoles), "2 7 Ann 1 8 Ben 0 ") << "private messages go by who is online";

    PlayerName name;
    PlayerWords words;
    // Four characters and 196 more make 200, which is the 0xC8 in the length below.
    const std::string sent = "Ann\n" + std::string(196, 'W');
    // A text on the wire is a length of two bytes, low byte first, then the characters and a
    // closing 'E'. The body is sent twice, once for each of the two types.
    const std::string body = std::string{'\xC8', '\0'} + sent + 'E';
    readFields(bodyPackage(body + body).get(), name, words);
    // The line break becomes a space, and 4 + 28 characters make the limit of 32. The rest is
    // dropped from the name but still read, or the words after it would start in the wrong place.
    EXPECT_EQ(name, "Ann " + std::string(28, 'W')) << "a name is one line of bounded length";
    // Longer words keep their line breaks and are not cut at 200 characters.
    EXPECT_EQ(words, sent);
    EXPECT_EQ(PlayerWords(std::string(4000, 'W')).size(), PlayerWords::kMostCharacters);

    PacksackResponse bag(true);
    // No cell is open although the number after it says 3.
    const auto closed = bodyPackage(WireText("2 2=0 2=3").bytes);
    bag.read(closed.get(), 1);
    EXPECT_FALSE(bag.pack) << "a bag without open cells has no items";
}

TEST(Records, WriteTheirRequests) {
    NpcPackRequest goods;
    // All eight bytes differ, so a wrong byte order would show. The expected 72623859790382856 is
    // the same number in decimal.
    goods.unitId = 0x0102030405060708;
    SendMailRequest letter;
    letter.receiver = "Ann";
    letter.title = "mail";
    letter.text = "Hi";
    SendMailRequest parcel;
    // Three attachments are given and two are written, with a count of 2. In the expected bytes
    // "2=0 1=69" is an empty text: length 0 and the closing 'E'. The byte after the receiver is 1
    // for the plain letter and 2 for this parcel and for the payment.
    parcel.attachments = {{77, 3}, {78, 4}, {79, 5}};
    SendMailRequest payment;
    payment.money = 9;
    // This answer was never read, so the request writes its defaults: 50 in two places, an empty
    // text and 0 elsewhere.
    KXAutoFightSetResponse settings;
    AutoFightSetRequest fight(&settings);
    MapinfoRequest map;
    map.taskFlag = 1;
    map.mapId = 1001;
    map.dungeonId = 70000;
    MapInfoDugeonRequest dungeons;
    KXVIPGoodsDetailRequest detail(70001);
    FashionCompRequest fashion;
    fashion.fashionUnitId = 5;
    fashion.source = 2;
    // The count comes before the ids as two bytes. It equals the source here, so the widths tell
    // the two apart: "1=2 2=2".
    fashion.materials = {6, 7};
    FashionCompRequest nothingChosen;
    FirstRechargeItemDetailRequest reward(70002);
    KXVIPGetGiftRequest gift;
    gift.value = 8;

    const struct {
        AbstractMessage* request;
        int code;
        const char* wire;
    } kRequests[] = {
        {&goods, 0x2600, "8=72623859790382856"},
        {&letter, 0x4802, "4=0 s=Ann 1=1 s=mail s=Hi 2=0 4=0 4=0"},
        {&parcel, 0x4802, "4=0 2=0 1=69 1=2 2=0 1=69 2=0 1=69 2=2 8=77 2=3 8=78 2=4 4=0 4=0"},
        {&payment, 0x4802, "4=0 2=0 1=69 1=2 2=0 1=69 2=0 1=69 2=0 4=9 4=0"},
        {&fight, 0x590A, "1=0 1=0 1=0 2=0 1=69 5x( 1=0 ) 1=0 1=50 1=0 1=0 1=50 1=0 1=0 1=0 1=0"},
        {&map, 0x3B00, "1=1 4=1001 4=70000"},
        {&dungeons, 0x3B02, "1=0 4=0 4=0"},
        {&detail, 0x2B50, "4=70001"},
        {&fashion, 0x5F14, "8=5 1=2 2=2 8=6 8=7"},
        {&nothingChosen, 0x5F14, "8=0 1=0 2=0"},
        {&reward, 0x7605, "4=70002"},
        {&gift, 0, "4=8"},
    };
    for (const auto& r : kRequests) {
        EXPECT_EQ(r.request->getType(), r.code) << r.wire;
        const auto package = NetDataPackage::packWithAutoSize();
        r.request->write(package.get());
        const NetDataCache* node = package->getMemNode();
        // The node starts with 12 bytes of packet head, which getUsedSize() counts too. Both the
        // start and the length leave them out, so the body alone is compared.
        constexpr u32 kHead = 12;
        EXPECT_EQ(std::string(node->getHead() + kHead, node->getUsedSize() - kHead), WireText(r.wire).bytes) << r.wire;
    }
}

/// Reads bad packets and watches what records could change outside themselves.
class RecordsOfBadPackets : public testing::Test {
  protected:
    RecordsOfBadPackets() { engine::setLogLevel(engine::LogLevel::Error); }  // some records warn of each
    // readFails points MainController::userData at a local object, so the pointer has to be
    // cleared before other tests run. The log level goes back to Info, whatever it was before.
    ~RecordsOfBadPackets() override {
        engine::setLogLevel(engine::LogLevel::Info);
        MainController::userData = nullptr;
        TrackerState::s_iAutoMissionID = 0;
    }

    // Returns whether the package ran out. The marks 7, true and 12 are set anew for each call and
    // checked after a failed read only, since a record that was read in full may change this
    // state. The store lives as long as the call, and so does the use of the global pointer.
    static bool readFails(const RecordCase& record, const std::string& body) {
        UserData store;
        store.fightPower = 7;
        store.fightPowerUp = true;
        MainController::userData = &store;
        TrackerState::s_iAutoMissionID = 12;

        const auto package = bodyPackage(body);
        record.read(package.get());
        if (!package->failed()) return false;
        EXPECT_EQ(store.fightPower, 7u) << record.name;
        EXPECT_TRUE(store.fightPowerUp) << record.name;
        EXPECT_EQ(TrackerState::s_iAutoMissionID, 12) << record.name;
        return true;
    }
};

TEST_F(RecordsOfBadPackets, EndWithTheBytesWhereverTheyAreCut) {
    for (const RecordCase& record : kRecords) {
        const std::string whole = WireText(record.wire).bytes;
        // Starts with an empty body and stops one byte short of the whole. Each cut must make the
        // package fail, so a case in the table may not end in bytes that its record can do
        // without.
        for (std::size_t size = 0; size < whole.size(); ++size)
            EXPECT_TRUE(readFails(record, whole.substr(0, size))) << record.name << " cut at " << size;
    }
}

/// Every byte once at its highest: all counts, lengths and flags are among them.
TEST_F(RecordsOfBadPackets, StandHugeCountsAndLengths) {
    for (const RecordCase& record : kRecords) {
        const std::string whole = WireText(record.wire).bytes;
        for (std::size_t place = 0; place < whole.size(); ++place) {
            // A fresh copy each time, so that just one byte differs from a good message.
            std::string body = whole;
            // In a two-byte count of 2 this gives 255 at the low byte and 65282 at the high one,
            // far more than the body holds.
            body[place] = '\xFF';
            // The result is not used, because a changed byte in a plain number still reads well.
            // What counts is that the read comes to an end and, if it fails, leaves the shared
            // state as it was.
            readFails(record, body);
        }
    }
}

}  // namespace
