/*
 * Runs one tower's panel: it asks the server for the hero's standing, fills a FloorStack and lets
 * him enter the next floor. readStanding and readFloors take in the replies and rebuild the floors
 * through setUiInfo. Choosing a cell turns the pages, and once they rest the stack calls
 * updateMonsterAndBack, which brings number, buttons, words, guard and reward to that floor.
 * shownFloor_ is the floor whose words show, and pageTouchReady_ is off from a choice until the
 * pages rest. floorsPassed_ decides which floors count as cleared.
 */
#include "Classes/towers/ling_long/kx_ling_long_tower.h"

#include "Classes/dungeons/dungeon_codes.h"
#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/script/guide/guide_masks.h"
#include "Classes/store/user_data.h"
#include "Classes/towers/common/floor_stack.h"
#include "Classes/towers/common/tower_art.h"
#include "Classes/towers/common/tower_rewards.h"
#include "Classes/towers/ling_long/ling_long_check_info.h"
#include "Classes/towers/ling_long/ling_long_entry.h"
#include "Classes/towers/ling_long/ling_long_floors.h"
#include "Classes/towers/ling_long_friend_buff.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/world/game_world.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kLingLongLayout{"pelk_pata/ui_pata.gui.xml", {"db", "bj1", "lb", "nei", "num", "jiangli", "jr"}};
const PanelOpener kLingLongOpener{"KXLingLongTower", [](const OpenerArgs&) { return KXLingLongTower::node(); }};

constexpr u16 kFloorList = 0x4384;
constexpr DigitFont kLargeDigits{"res://pelkui/res/picture/pata/patanumber.png", 33, 41};
constexpr towers::Number kLingLongLevel{{33, 27}};
constexpr TextId kTooLowForLingLong{33, 26};
constexpr TextId kFloorName{33, 35};
constexpr TextId kMatchIsPending{35, 66};

TextId blessingName(int level) { return {33, 1000 + level}; }

}  // namespace

KXLingLongTower::KXLingLongTower() = default;

KXLingLongTower::~KXLingLongTower() = default;

void KXLingLongTower::paresXML() {
    if (GameWorld* const world = running::world()) world->part<LingLongFloors>().readFile();
}

bool KXLingLongTower::init() {
    if (!running::world() || !openFullScreen(kLingLongLayout)) return false;
    bringOwnBackdrop();
    setGrowing();
    running::world()->part<TowerRun>().ofWarGod = false;
    onTap({{"jr", &KXLingLongTower::enter}, {"buf", [] { showPanel(LingLongFriendBuff::node(towers::kLingLong)); }}});
    onReply({{kStanding, &KXLingLongTower::readStanding},
             {kFloorList, &KXLingLongTower::readFloors},
             {lingLongEntry::kReply, &KXLingLongTower::readEntry},
             {kEntryWarning, &KXLingLongTower::endWaits}});
    request(kStanding, [] { KXSenderHandler::reqGetLingLongTowerInfo(1); });
    buildView();
    return true;
}

void KXLingLongTower::buildView() {
    ui.hideAll({"buff1", "jr", "xiaohao", "xiaohaobt", "tg", "ko", "qipao"});
    for (char letter = 'a'; letter <= 'z'; ++letter)
        for (const int line : {1, 2}) bossWords(letter, line).hide();
    ui["xiaohao"].setText(lingLongEntry::money());
    floorNumberLabel_ = makeDigits(kLargeDigits);
    floorNumberLabel_->setPosition(ui["num"].middle());
    ui["num"].add(floorNumberLabel_.get());

    // With an overhang of 100, the widgets of the left edge move 100 to the right and "dl" moves
    // 100 to the left, so both stay within the window.
    const float overhang = pagerOverhang(ui["db"]);
    for (const char* name : {"lb", "dingbu", "dibu"}) shiftSideways(ui[name], overhang);
    shiftSideways(ui["dl"], -overhang);
    floors_ = FloorStack::addTo(*this, {ui["db"], ui["bj1"], ui["lb"], ui["nei"], "pata1/dt1.png", {80, 25}, 60, 0.7f},
                                [this](int floor) { updateMonsterAndBack(floor); });
}

// ---- What the server says ----

void KXLingLongTower::readStanding(NetDataPackage* package) {
    LinglongTowerInfo standing;
    standing.read(package);
    if (package->failed()) return;
    floorsPassed_ = standing.floorsPassed;
    buff_cd = CoolDown::told(standing.buffCooldown);
    ui["buff"].setText(blessingName(standing.buffLevel));
    ui["buffceng"].setText(standing.buffLevel);
    // When refreshOnly is 1, just the blessing and the stored numbers change; the floors and the
    // page in view stay as they are.
    if (standing.refreshOnly != 1) setUiInfo();
}

void KXLingLongTower::readFloors(NetDataPackage* package) {
    if (!LingLongFloors::ofGame().read(package)) return;
    requests.stopWaiting(kStanding);
    setUiInfo();
}

void KXLingLongTower::readEntry(NetDataPackage* package) {
    if (package->popAnByte() == 0) tellShortage();
}

/// The world shows what the server warns of.
void KXLingLongTower::endWaits() {
    requests.stopWaiting(kStanding);
    requests.stopWaiting(lingLongEntry::kReply);
}

// ---- The floors ----

void KXLingLongTower::setUiInfo() {
    ui.hideAll({"jr", "xiaohao", "xiaohaobt"});
    // This has to come before build: the letter of the words depends on the floor count, so after
    // a change of count the old ones would not be found. 0 stands for no floor.
    showBossWords(std::exchange(shownFloor_, 0), false);

    floors_->build(LingLongFloors::ofGame().count());
    for (int floor = 1; floor <= floors_->floorCount(); ++floor) {
        const std::string action = "temp_ceng" + std::to_string(floors_->indexOf(floor));
        const Widget cell = floors_->cell(floor).onTap([this, floor] { chooseFloor(floor); }, action);
        cell["ceng"].setText(kFloorName(floor)).show();
        cell["tongguan1"].show(floor <= floorsPassed_);
        cell.hideAll({"huo1", "huo2", "tx"});
    }
    // The loop hides the fires and the portrait in each cell, so the mark has to come after it.
    // When all floors are passed, no cell gets the mark and turnTo stops at the top floor.
    floors_->markHero(floorsPassed_ + 1);
    floors_->scrollListTo(floorsPassed_ + 1);
    floors_->turnTo(floorsPassed_ + 1, /*animate=*/false);
}

void KXLingLongTower::chooseFloor(int floor) {
    // The tap may have changed this cell's switch; select puts the check back, and no page needs
    // to turn.
    if (floor == shownFloor_) return floors_->select(floor);
    // While the pages turn, a further choice is dropped and the tapped cell loses its check again.
    if (!pageTouchReady_) return void(floors_->cell(floor)["lei1"].check(false));
    pageTouchReady_ = false;
    floors_->select(floor);
    floors_->turnTo(floor, /*animate=*/true);
}

void KXLingLongTower::updateMonsterAndBack(int floor) {
    pageTouchReady_ = true;
    floorNumberLabel_->setString(std::to_string(floor));
    setSwitchBtn(floor);
    // A page keeps the guard it has, so coming back to a floor doesn't add a second one.
    if (!floors_->hasFigure(floor)) floors_->addGuard(floor, static_cast<int>(LingLongFloors::ofGame().bossOf(floor)));
    showFloorReward(floor);
}

void KXLingLongTower::setSwitchBtn(int floor) {
    const bool cleared = floor <= floorsPassed_;
    // After 5 passed floors, floor 6 alone offers the entry; floors 1 to 5 show as cleared, and
    // from 7 up neither shows.
    ui.showAll({"jr", "xiaohao", "xiaohaobt"}, floor == floorsPassed_ + 1);
    ui.showAll({"tg", "ko"}, cleared);
    ui["qipao"].show(!cleared);
    showBossWords(std::exchange(shownFloor_, floor), false);
    showBossWords(floor, !cleared);
}

void KXLingLongTower::showBossWords(int floor, bool shown) const {
    // Letters follow the index: with 10 floors, floor 10 has 'a' and floor 1 has 'j'.
    const char letter = static_cast<char>('a' + floors_->indexOf(floor));
    for (const int line : {1, 2}) bossWords(letter, line).show(shown);
}

/// The layout has two lines for each floor, named by a letter from the top floor down.
Widget KXLingLongTower::bossWords(char letter, int line) const { return ui.at(std::string(1, letter), line); }

void KXLingLongTower::showFloorReward(int floor) {
    const LLT_RewardItems* const reward = LingLongFloors::ofGame().rewardOf(floor);
    ui.showAll({"jiangli", "daoju"}, reward);
    if (!reward) return;
    showItemName(ui["daoju"], reward->name, reward->quality);
    ItemShow* const slot =
        showReward(ui["jiangli"], {reward->itemId, static_cast<int>(reward->iconId), 0, reward->quality});
    if (!slot) return;
    slot->setOnTap(
        [this, id = reward->itemId] {
            // Tested at the tap and not when the slot is filled, so no detail opens while pages
            // turn or the world's event flag is set.
            if (pageTouchReady_ && !running::world()->getEventFlag()) showItemDetail(id, Reward::kByTemplate);
        },
        "item0");
}

// ---- The way in ----

void KXLingLongTower::enter() {
    // The first obstacle ends the call with its own message, so no request goes out until the hero
    // is free, of sufficient level and in no match. A floor that costs diamonds goes on to a
    // prompt instead.
    if (towers::heroIsBusy() || towers::heroIsInDungeon()) return;
    if (store().level < kLingLongLevel()) return warn(kTooLowForLingLong);
    if (store().wizardMatching || store().wizardMatched) return warn(kMatchIsPending);
    if (lingLongEntry::costsDiamonds())
        return showPanel(LingLongCheckInfo::node(floorsPassed_ + 1, lingLongEntry::money()));

    if (GameWorld& world = *running::world(); world.getEventFlag()) guideMasks::IfChangeMapMoveAllMask(world);
    // Tested before sending, so a hero who is short gets at once the same text that a 0 in the
    // server's reply would bring.
    if (!lingLongEntry::isAffordable()) return tellShortage();
    requestQuietly(lingLongEntry::kReply, KXSenderHandler::reqGetLingLongTowerEnter);
}

void KXLingLongTower::tellShortage() { ask({.text = lingLongEntry::shortage(), .okOnly = true}); }
