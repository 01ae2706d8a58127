/*
 * Keeps the HUD's two rows of function buttons. createFunctionBtn() makes the row nodes and the
 * buttons that fit the map; add() creates a button hidden, and setFunctionBtnVisible() enters it
 * in its row's list of shown ones and has that row laid out again. Places inside a row come from
 * resortFunctionBtn(), those of the rows themselves from rowPlaces(), which depends on whether the
 * map is expanded. resetBtnNodePostion() jumps to these places and functionBtnMove() slides
 * between them.
 */
#include "Classes/hud/parts/function_rows.h"

#include <algorithm>
#include <cmath>

#include "Classes/dungeons/way_out.h"
#include "Classes/hud/panels/team_task_tip_ui.h"
#include "Classes/hud/parts/hud_panels.h"
#include "Classes/hud/parts/hud_parts.h"
#include "Classes/map/touch_small_map.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/settings/colours.h"
#include "Classes/shop/auction/kx_team_auction_data.h"
#include "Classes/store/map_kinds.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/hud_guests.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/world/functions.h"
#include "Classes/world/world_tools.h"
#include "VarskMobileCom/Ui/base_ui/image_button.h"
#include "engine/nodes/label.h"
#include "engine/run/action.h"

namespace {

void openWithSound(const char* panel) {
    playHudTap();
    openPanel(panel);
}

void openMail(MainUI&) {
    // A second press while the mail is open does nothing, not even the sound.
    if (!running::panels() || running::panels()->findOpen("KXMailUI")) return;
    openFunction(kMailFunction);
    playHudTap();
}

void toggleRanking(MainUI& hud) {
    playHudTap();
    hud.parts().rows.toggleDungeonRank();
}

/// By its action guides and tests know a button.
constexpr struct {
    std::string_view action;
    void (*press)(MainUI& hud);
    const char* normal;
    // A row that names no second picture looks the same when pressed.
    const char* pressed = normal;
} kRowButtons[FunctionRows::kButtonCount] = {
    {"openTempBag", [](MainUI&) { openWithSound("TempBagUI"); }, "ui_icon/icon1000"},
    {"openBWFeat", [](MainUI&) { openWithSound("BigWorldRankUI"); }, "mainui1/gongxun", "mainui1/gongxun2"},
    {"openBWScore", [](MainUI&) { openWithSound("BigWorldScoreUI"); }, "dashijie2/mbiao", "dashijie2/mbiao2"},
    {"openBWBuff", [](MainUI&) { openWithSound("BigWorldBuffUI"); }, "dashijie2/jiac", "dashijie2/jiac2"},
    {"quitDungeon", [](MainUI&) { openWithSound("LeaveUnderCityUI"); }, "ui_icon/icon999"},
    {"dungeonRank", toggleRanking, "shph/shph"},
    {"openMail", openMail, "ui_icon/icon997"},
    {"teamAuction", [](MainUI&) { openPanel("KXTeamAuction"); }, "ui_icon/icon1001"},
    {"teamInvite", [](MainUI& hud) { hud.checkTeamInvite(); }, "ui_icon/icon1002"},
    {"openWeaponUnlock", [](MainUI&) { openPanel("WeaponUnLockUI"); }, "ui_icon/icon998"},
};

// By this way the button also comes into the first dungeon, where createQuitDungeon() leaves it
// out.
const HookFilling kDungeonDoor{addDungeonDoor, [] {
                                   if (const MainUI* const hud = MainUI::getInstance())
                                       hud->parts().rows.addQuitDungeon();
                               }};

constexpr int kRowZ = 100;
constexpr int kDungeonRankTag = 10006;
constexpr int kButtonsInLine = 4;
constexpr float kRowSpacing = 20;
constexpr float kRowSlideSeconds = 0.25f;
constexpr int kBattlefieldScorePoint = 602;

constexpr int kLastGuidedLevel = 20;

/// Of the hatred's panel; none anywhere but in the big world.
std::optional<float> hatredHeight() {
    // Empty means that no room has to be kept for the panel; callers use this as their test for
    // it.
    return store().mapSubKind == map_sub_kind::kBigWorld ? hudGuests::hatredPanelHeight() : std::nullopt;
}

void slideBy(engine::Node* node, const engine::Point& offset) {
    if (node) node->runAction(engine::moveBy(kRowSlideSeconds, offset));
}

}  // namespace

// ---- Which buttons there are ----

void FunctionRows::createFunctionBtn() {
    for (Row* const row : {&funcBtnRow1_, &funcBtnRow2_}) {
        row->node = engine::Node::create();
        hud_.addChild(row->node, kRowZ);
    }
    // The mail picture's size serves as the cell size for the buttons of both rows, whatever their
    // own pictures measure.
    funcBtnSize_ = hudSprite(hudPicture(kRowButtons[kMail].normal))->getContentSize();
    resetBtnNodePostion(/*expanded=*/true);

    if (!worldTools::isDungeonMap()) createMailBtn();
    createTeamAuction();
    createTeamInvite();
    updateWeaponUnlockState();
    // What follows belongs to dungeons; elsewhere the rows are complete by now.
    if (!worldTools::isDungeonMap()) return;

    // Who is led through his first dungeon can't leave it.
    if (store().level > kLastGuidedLevel || !store().dungeonFingerFlag) {
        createDungeonRank();
        createQuitDungeon();
    }
    createTempBag();
}

/// Puts a button into its row, hidden until it is of use.
ImageButton* FunctionRows::add(Button which) {
    // The same index serves kRowButtons and buttons_, so the table must keep the order of Button.
    const auto& look = kRowButtons[which];
    ImageButton* const made = hudButton(hud_, std::string(look.action), look.normal, look.pressed, {1, 0});
    // setFunctionBtnVisible() ignores a button that already has the wanted state. One left visible
    // here would therefore not get into the row's list, nor be given a place.
    made->setVisible(false);
    (which < kMail ? funcBtnRow1_ : funcBtnRow2_).node->addChild(made, kRowZ);
    return buttons_[which] = made;
}

bool FunctionRows::press(std::string_view action) {
    // Only the table is searched, so an action works even if its button is hidden or was not made.
    // An unknown one gives false.
    const auto button = std::ranges::find(kRowButtons, action, [](const auto& each) { return each.action; });
    if (button == std::end(kRowButtons)) return false;
    button->press(hud_);
    return true;
}

void FunctionRows::createMailBtn() {
    if (TeamTaskTipUI* const tracker = hud_.getTaskAndTeamPanel()) tracker->setTeamVisible(true);
    mailPoint_ = {kMailFunction, add(kMail)};
    setFunctionBtnVisible(buttons_[kMail], store().funcRedMap[kMailFunction].count != 0);
}

void FunctionRows::createTeamAuction() {
    if (KXTeamAuctionData* const auctions = KXTeamAuctionData::getInstance()) auctions->getAuctionData();
    // Stays hidden until showAuctionTime() is given a time that isn't negative.
    add(kAuction);
}

void FunctionRows::createTeamInvite() {
    KXUtilExt::getInstance()->addCompentEffect(add(kInvitation), "uieffect/baoxiang2_glow/output/baoxiang2_glow.xml",
                                               "baoxiang2_glow", /*loop=*/true, {.tag = -100});
    setFunctionBtnVisible(buttons_[kInvitation], !store().teamInvites.empty());
}

void FunctionRows::createQuitDungeon() {
    if (store().mapInstance != map_instance::kFirstDungeon) addQuitDungeon();
}

void FunctionRows::addQuitDungeon() {
    // May be called again: a button that is already there is left alone.
    if (!buttons_[kQuitDungeon]) setFunctionBtnVisible(add(kQuitDungeon), true);
}

void FunctionRows::updateWeaponUnlockState() {
    constexpr int kWordTag = 124;
    // Can be called before createFunctionBtn() has made the rows, hence the check of the node.
    if (store().isInSingleMode() || worldTools::isDungeonMap() || !funcBtnRow2_.node) return;
    const int level = store().weaponUnlockLevel;
    // -1 stands for no weapon to unlock. The button is made once and kept; after that only its
    // visibility changes.
    if (level != -1 && !buttons_[kWeaponUnlock]) {
        ImageButton* const made = add(kWeaponUnlock);
        addBlueFrame(made);
        if (engine::Node* const word =
                updateIcon(made, hudPicture("wuqijiesuo/yijiesuo_1"), kWordTag, /*fit=*/false, /*inside=*/true))
            word->setPosition(word->getPosition() + engine::Point{0, 16});
    }
    // With an unlock level of 30 the button exists but stays hidden for a hero of level 28, until
    // a call after he has reached 30.
    setFunctionBtnVisible(buttons_[kWeaponUnlock], level != -1 && level <= store().level);
}

void FunctionRows::createDungeonRank() {
    const u32 kind = store().mapSubKind;
    // Neither these two maps nor the three kinds below have the button, and without it
    // toggleDungeonRank() can open no ranking.
    if (store().mapInstance == map_instance::kFirstDungeon || store().mapInstance == map_instance::kMatchRealm) return;
    if (kind == map_sub_kind::kTower || kind == map_sub_kind::kBigWorld || kind == map_sub_kind::kArena) return;
    setFunctionBtnVisible(add(kDungeonRank), true);
    // An open ranking keeps its data. Without this return the toggle below would close it instead
    // of opening it.
    if (hudGuests::hasDungeonRank()) return;
    store().dungeonRankDataReset();
    toggleDungeonRank();
}

void FunctionRows::toggleDungeonRank() {
    if (hudGuests::hasDungeonRank()) return hudGuests::closeDungeonRank();
    // The ranking is placed by its button, so without the button none is made.
    engine::Node* const ranking =
        buttons_[kDungeonRank] ? hudGuests::makeDungeonRank(buttons_[kDungeonRank]->getPosition()) : nullptr;
    if (ranking) hang(*funcBtnRow1_.node, ranking, ranking->getPosition(), kDungeonRankTag, kDungeonRankTag);
}

void FunctionRows::createTempBag() {
    store().tempBagNew = true;
    if (TeamTaskTipUI* const tracker = hud_.getTaskAndTeamPanel()) tracker->setTeamVisible(false);
    // Does what a touch on the map's "btn" does.
    if (UIEditTouchListener* const map = hud_.getSmallMap()) map->onTouchInUE("btn", nullptr);
    // The big world gets its own three buttons in place of the bag.
    if (store().mapSubKind == map_sub_kind::kBigWorld) return createBigWorldButtons();
    if (!store().isInDungeon()) return;
    setFunctionBtnVisible(add(kTempBag), true);
    RedPoints::createRedPoint(kBagFunction, buttons_[kTempBag], 0);
    updateTeampBagNum();
    KXSenderHandler::isinDungeon();
}

void FunctionRows::createBigWorldButtons() {
    if (engine::Node* const hatred = hudGuests::hatredPanel()) {
        hud_.addChild(hatred, 1, kHatredPanelTag);
        // Remembered as the place for an expanded map; resetBtnNodePostion() counts the panel's x
        // from here, so that shifts don't add up.
        bigWorldHelpPos_ = hatred->getPosition();
    }
    for (const Button which : {kScore, kFeats, kBuffs}) setFunctionBtnVisible(add(which), true);
    scorePoint_ = {kBattlefieldScorePoint, buttons_[kScore]};
}

// ---- What they show ----

void FunctionRows::checkTeamAuctionBtn() {
    if (KXTeamAuctionData* const auctions = KXTeamAuctionData::getInstance()) showAuctionTime(auctions->getLeftTime());
}

void FunctionRows::showAuctionTime(int seconds) {
    ImageButton* const auction = buttons_[kAuction];
    // The same number of seconds changes nothing, so repeated calls cost little.
    if (!auction || seconds == auctionSeconds_) return;
    auctionSeconds_ = seconds;
    // A negative time hides the button. At 0 it stays, but without figures; 125 is shown as 02:05.
    setFunctionBtnVisible(auction, seconds >= 0);
    if (!auctionTime_) {
        auctionTime_ =
            engine::Label::create("", {.font = "song", .size = 16, .color = opaqueArgb(kParchment), .outline = 4});
        auctionTime_->setAnchorPoint({0.5f, 1});
        hang(*auction, auctionTime_, {sizeOf(auction).width / 2, sizeOf(auction).height + 2}, 1, 123);
    }
    auctionTime_->setString(seconds > 0 ? kxStringFormat("{0%02d}:{1%02d}", seconds / 60, seconds % 60) : "");
}

void FunctionRows::setTempBagNum(int count) {
    // Compared before the new count is stored. From 5 to 3 the number on the button changes at
    // once; from 3 to 5 it waits for another call of updateTeampBagNum().
    const bool fewer = count < store().tempBagNum;
    store().tempBagNum = count;
    if (fewer) updateTeampBagNum();  // more show when they have flown there
}

void FunctionRows::updateTeampBagNum() { RedPoints::updateRedPointExt(buttons_[kTempBag], store().tempBagNum); }

// ---- Where they stand ----

engine::Point FunctionRows::placeOf(Button which) const {
    const ImageButton* const wanted = buttons_[which];
    // A button's position counts from its row, so the row's own is added. A button that was not
    // made gives the zero point.
    return wanted ? wanted->getParent()->getPosition() + wanted->getPosition() : engine::Point{};
}

void FunctionRows::setFunctionBtnVisible(ImageButton* button, bool visible) {
    // Since an unchanged state returns here, a button can't enter a row's list twice. A button
    // that isn't one of this object's is ignored as well.
    if (!button || button->isVisible() == visible || !std::count(buttons_.begin(), buttons_.end(), button)) return;
    button->setVisible(visible);
    Row& row = button->getParent() == funcBtnRow1_.node ? funcBtnRow1_ : funcBtnRow2_;
    // A button that is shown again goes to the end of its row, not back to its former place.
    std::erase(row.shown, button);
    if (visible) row.shown.push_back(button);
    // Only the first row breaks into lines; the second runs on to the left.
    resortFunctionBtn(row, &row == &funcBtnRow1_);
}

/// Further lines begin under the last button of the first, and run back to the right.
void FunctionRows::resortFunctionBtn(const Row& row, bool wrap) const {
    int index = 0;
    for (ImageButton* const shown : row.shown) {
        const int line = wrap ? index / kButtonsInLine : 0;
        const int column = line == 0 ? index : kButtonsInLine - 1 - index % kButtonsInLine;
        shown->setPosition(static_cast<float>(-column) * funcBtnSize_.width,
                           static_cast<float>(-line) * funcBtnSize_.height);
        ++index;
    }
}

FunctionRows::RowPlaces FunctionRows::rowPlaces(bool expanded) const {
    const HudPanels::MapSizes& map = parts().panels.mapSizes();
    // The y axis points up here, so subtracting a height moves down from the screen's corner.
    const engine::Point underSwitch = screenTopRight() - engine::Point{0, map.switchButton.height};
    if (expanded)
        return {underSwitch - engine::Point{map.switchButton.width, 0},
                screenTopRight() - engine::Point{0, map.folding.height}};
    // With nothing in the first row the second takes its place.
    if (funcBtnRow1_.shown.empty()) return {underSwitch, underSwitch};
    // With buttons 60 high and no hatred panel the second row stands 80 below the first; the
    // panel's height replaces the 20 when there is one.
    const float between = std::trunc(hatredHeight().value_or(kRowSpacing));
    return {underSwitch, underSwitch - engine::Point{0, funcBtnSize_.height + between}};
}

void FunctionRows::resetBtnNodePostion(bool expanded) {
    const RowPlaces places = rowPlaces(expanded);
    // A slide still running would go on adding its offset to the place set here.
    funcBtnRow1_.node->stopAllActions();
    funcBtnRow1_.node->setPosition(places.first);
    funcBtnRow2_.node->stopAllActions();
    funcBtnRow2_.node->setPosition(places.second);
    if (engine::Node* const hatred = hatredHeight() ? hud_.getChildByTag(kHatredPanelTag) : nullptr) {
        const float shift = expanded ? 0 : parts().panels.mapSizes().switchButton.width;
        // Only x is set: the panel moves right by the switch's width when the map is folded, and
        // its height on the screen stays.
        hatred->setPosition({bigWorldHelpPos_.x + shift, hatred->getPosition().y});
    }
}

void FunctionRows::functionBtnMove(bool expanded) {
    if (!funcBtnRow1_.node) return;
    // The slides are relative, so both rows are first put where the other state has them. A slide
    // broken off halfway thus leaves no error behind.
    resetBtnNodePostion(!expanded);
    const RowPlaces from = rowPlaces(!expanded);
    const RowPlaces to = rowPlaces(expanded);
    engine::Point secondWay = to.second - from.second;
    if (hatredHeight()) {
        // The panel and its help go the same way as the first row, to stay in line with it.
        for (const int tag : {kHatredPanelTag, kHatredHelpTag}) slideBy(hud_.getChildByTag(tag), to.first - from.first);
        // The second row makes way for that panel by amounts of its own.
        const RowPlaces open = rowPlaces(/*expanded=*/true);
        // With buttons 60 high and the open rows 40 apart, drop is 90 + 20 - 40 = 70: the second
        // row moves down by 70 on expanding and up by 35 on folding. The difference doesn't pile
        // up, as the next move starts from rowPlaces() again.
        const float drop = 1.5f * funcBtnSize_.height + kRowSpacing - (open.first.y - open.second.y);
        if (!funcBtnRow1_.shown.empty()) secondWay.y = expanded ? -std::trunc(drop) : std::trunc(drop - 30) - 5;
    }
    if (!funcBtnRow1_.shown.empty()) slideBy(funcBtnRow1_.node, to.first - from.first);
    slideBy(funcBtnRow2_.node, secondWay);
}
