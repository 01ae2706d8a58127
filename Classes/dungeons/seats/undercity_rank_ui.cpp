/*
 * Lists who holds the seats of one secret realm and runs a clock for the seat that the player
 * holds himself. Two replies feed it independently: the ranking fills the list of realms and then
 * the list of holders, while the player's own reply resets seat_ and starts or stops the update
 * per frame. Between replies the yield is worked out here from seat_ and heldSeconds_, and claim()
 * checks both before it sends anything. The reply to a claim leads to a new request for the
 * player's own seat, so the clock goes on from the server's numbers.
 */
#include "Classes/dungeons/seats/undercity_rank_ui.h"

#include "Classes/dungeons/seats/coin_rain.h"
#include "Classes/dungeons/seats/seat_texts.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/world/red_points.h"
#include "kxtek/layout/component.h"

namespace {

const PanelLayout kSeatsLayout{"pelk_duorenmj/ui_zhanling1_1.gui.xml",
                               {"huadong", "huadong2", "tiaomu1", "copy1", "xuanzekuang", "lingqu", "backBtn"}};
const PanelOpener kSeatsOpener{"UndercityRankUI", [](const OpenerArgs&) { return UndercityRankUI::node(); }};

constexpr TextId kHeldTooBriefly{1, 257};
constexpr TextId kReallyClaim{1, 3046};
constexpr TextId kRealmLevels{1, 4002};
constexpr TextId kHoldsNoSeat{1, 20005};
constexpr TextId kYieldIsClaimed{5, 126};

// Codes of the replies, bound to their handlers in init(). The first and the last are also handed
// over with the requests that they answer.
enum SeatCode : u16 { kSeatRanking = 0x43AA, kOwnSeat = 0x43AC, kYieldClaimed = 0x43AE };
constexpr int kSeatsFunction = 452;
constexpr double kClaimableAfter = 10 * 60;  // seconds
// In seconds as well: update() stops the clock at 28,800.
constexpr double kYieldEndsAfter = 8 * 3600;

struct SecretRealm {
    void read(NetDataPackage* package) { readFields(package, id, name); }

    u32 id = 0;
    ServerText name;
};

struct U_RankInfo {
    // The last byte isn't shown, but it has to be read, or the next record would start at the
    // wrong place.
    void read(NetDataPackage* package) { readFields(package, name, minorValue, majorValue, yieldPerMinute, tailByte); }

    PlayerName name;
    u16 minorValue = 0;  // his level
    u32 majorValue = 0;  // his power
    u32 yieldPerMinute = 0;
    u8 tailByte = 0;
};

// Widened before the multiplication: 100,000,000 a minute makes 6,000,000,000 an hour, which no
// longer fits into 32 bits.
s64 hourly(u32 perMinute) { return s64{perMinute} * 60; }

}  // namespace

bool UndercityRankUI::init() {
    RedPoints::funcRedClicked(kSeatsFunction);
    setGrowing();
    if (!openFullScreen(kSeatsLayout)) return false;
    onTap({{"xuanzeanniu", &UndercityRankUI::toggleRealms},
           {"xuanzedi", &UndercityRankUI::toggleRealms},
           {"lingqu", &UndercityRankUI::claim}});
    onReply({{kSeatRanking, &UndercityRankUI::onRanking},
             {kOwnSeat, &UndercityRankUI::showMyRank},
             {kYieldClaimed, &UndercityRankUI::onClaimed}});
    ui.hideAll({"tiaomu1", "copy1", "copy2", "xuanzekuang"});
    for (const char* const pane : {"huadong", "huadong2"})
        ui[pane].enable().scrollVertically().showSideBar(false).bounce(false);
    if (auto* const opener = ui["xuanzeanniu"].as<KXUIEComponent>()) opener->setBtnTouchEffect(false);
    KXSenderHandler::getDungeonRankSelf();
    // Realm 0 is no choice of the player's: the realm that gets marked is the one that the reply
    // names.
    KXSenderHandler::getDungeonRank(0);
    return true;
}

// ---- The realms and their seats ----

void UndercityRankUI::onRanking(NetDataPackage* package) {
    u16 levelValue1 = 0, levelValue2 = 0;
    readFields(package, levelValue1, levelValue2);
    ui["dengji1"].setText(kRealmLevels(std::to_string(levelValue1), std::to_string(levelValue2)));
    // Both calls read on from where the package stands, so the realms have to be taken off it
    // before the holders.
    showChooseList(package);
    showRankList(package);
}

void UndercityRankUI::showChooseList(NetDataPackage* package) {
    shownRealm_ = package->popU32();
    std::vector<SecretRealm> realms;
    readList<u16>(package, realms);
    fillRows(ui["huadong2"], ui["copy1"], realms, [&](Widget row, const SecretRealm& realm) {
        setRowId(row, realm.id);
        row["mijingname"].setText(realm.name);
        row["line"].show(&realm != &realms.back());
        // The records die with this method, so the tap keeps the id and not a reference.
        row["mijingxuanze"].onTap([this, id = realm.id] { chooseRealm(id); });
    });
    markRealm(shownRealm_);
}

void UndercityRankUI::showRankList(NetDataPackage* package) const {
    std::vector<U_RankInfo> holders;
    readList<u16>(package, holders);
    fillRows(ui["huadong"].scrollTo(0, 0), ui["tiaomu1"], holders,
             [rank = 0](Widget row, const U_RankInfo& holder) mutable {
                 // The reply carries no rank, so the rows are counted: the first holder gets 1,
                 // the second 2.
                 row["txt11"].setText(++rank);
                 row["txt10"].setText(holder.name);
                 row["txt9"].setText(holder.minorValue);
                 row["txt12"].setText(tenThousandsText(holder.majorValue));
                 row["txt13"].setText(hourly(holder.yieldPerMinute));
             });
}

void UndercityRankUI::toggleRealms() const {
    ui["xuanzekuang"].show(!ui["xuanzekuang"].isShown());
    ui["huadong2"].scrollTo(0, 0);
}

void UndercityRankUI::chooseRealm(u32 realmId) {
    markRealm(realmId);
    ui["xuanzekuang"].hide();
    // The new realm is marked before its seats are here. shownRealm_ changes only when a ranking
    // arrives, so the last callback can still put the mark back on the realm whose seats are
    // listed.
    requests.requestTab(
        kSeatRanking, [=] { KXSenderHandler::getDungeonRank(realmId); }, [this] { markRealm(shownRealm_); });
}

void UndercityRankUI::markRealm(u32 realmId) const {
    const Widget chosen = rowWithId(ui["huadong2"], realmId);
    for (const Widget& row : rowsOf(ui["huadong2"])) row["mijingxuanze"].check(false);
    chosen["mijingxuanze"].check();
    ui["xuanzename"].setText(chosen["mijingname"].text());
}

// ---- The player's own ----

void UndercityRankUI::showMyRank(NetDataPackage* package) {
    // Assigning a whole Seat sets the other fields to 0, so nothing of a former seat is left when
    // the method returns early.
    seat_ = {.ownRank = package->popU32()};
    ui.showAll({"icon3", "txt14", "txt15", "txt16", "txt17", "txt18", "word2", "num5", "time"}, seat_.ownRank != 0);
    ui["jiangli"].show();
    // glow_ also tells showHeldTime() that the effect is running. It is emptied here so that the
    // next seat can glow anew.
    if (glow_) std::exchange(glow_, {}).node()->removeFromParent();
    unscheduleUpdate();
    if (seat_.ownRank == 0) return;

    u32 ownReplyValue = 0, shownSeconds = 0;
    ServerText ownText;  // the realm
    readFields(package, ownReplyValue, ownText, shownSeconds, seat_.yieldPerMinute, seat_.heldAtReply,
               seat_.accruedReward, seat_.claimNoticeCount);
    // Set before getSumMoney() is called below: with both times equal, the sum is exactly
    // accruedReward.
    heldSeconds_ = seat_.heldAtReply;
    ui["paiming"].setText(seat_.ownRank);
    ui["word2"].setText(ownText);
    ui["num5"].setText(getSumMoney());
    ui["txt16"].setText(seat_.ownRank);
    ui["txt15"].setText(store().name);
    ui["txt14"].setText(store().level);
    ui["txt17"].setText(wholeTimeText(static_cast<int>(shownSeconds)));
    ui["txt18"].setText(hourly(seat_.yieldPerMinute));
    // No clock shows -1, so the next call writes the time even if the seconds are the same as
    // before.
    heldSecondsShown_ = -1;
    showHeldTime();
    scheduleUpdate();
}

void UndercityRankUI::update(float dt) {
    // The minimum keeps the last frame from passing the limit. A reply that already tells of more
    // than eight hours is left as it is, and adds no yield.
    if (heldSeconds_ < kYieldEndsAfter) heldSeconds_ = std::min(heldSeconds_ + dt, kYieldEndsAfter);
    showHeldTime();
}

void UndercityRankUI::showHeldTime() {
    // A reply can carry more seconds than an int holds, so the value is bounded before the
    // conversion.
    const int seconds = static_cast<int>(std::min(heldSeconds_, 1e9));
    if (seconds == heldSecondsShown_) return;
    heldSecondsShown_ = seconds;
    ui["time"].setText(fullClockText(seconds));
    // From 600 seconds on the button glows. The effect is started once and then kept until the
    // next reply about the seat.
    if (seconds < kClaimableAfter || glow_) return;
    glow_ = ui["lingqu"].playUiEffect("baoxiang_faguang", /*loop=*/true);
    ui["jiangli"].hide();
}

s64 UndercityRankUI::getSumMoney() const {
    // With 100 accrued, 30 a minute and 90 seconds since the reply, this is 100 + 30 * 90 / 60 =
    // 145. Fractions are cut off.
    return static_cast<s64>(seat_.accruedReward + seat_.yieldPerMinute * (heldSeconds_ - seat_.heldAtReply) / 60);
}

void UndercityRankUI::claim() {
    // The rank is asked first, because heldSeconds_ keeps its old value when the seat is lost.
    if (seat_.ownRank == 0) return warn(kHoldsNoSeat);
    if (heldSeconds_ < kClaimableAfter) return warn(kHeldTooBriefly);
    if (getSumMoney() == 0) return;
    const auto send = [this] { requestQuietly(kYieldClaimed, KXSenderHandler::getDungeonRankAward); };
    if (seat_.claimNoticeCount == 0) return send();
    ask({.text = kReallyClaim(seat_.claimNoticeCount, seat_.claimNoticeCount), .yes = send});
}

void UndercityRankUI::onClaimed(NetDataPackage* package) {
    warn(kYieldIsClaimed);
    KXSenderHandler::getDungeonRankSelf();
    showMoneyAction(*this, package->popU32(), ui["jinqianshuzhi"]);
}
