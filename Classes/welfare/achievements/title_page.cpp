/*
 * Draws the titles from the store: a row for each, the details of the chosen one, the picture of
 * the worn one and the hero. updateTitleList rebuilds all of it and chooses the first title; a tap
 * on a row goes through updateTitleInfo, which sets the chosen id that the wear toggle then acts
 * on. Wearing or taking off is only asked for here, and activeTitle applies the answer to the
 * store and to the rows concerned, without a rebuild.
 */
#include "Classes/welfare/achievements/title_page.h"

#include <algorithm>

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/controls.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/units/figures/figure_stage.h"
#include "Classes/units/figures/player_sprite.h"
#include "Classes/units/figures/role_show.h"
#include "Classes/units/hero/user.h"
#include "Classes/welfare/welfare_codes.h"
#include "Classes/welfare/welfare_looks.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/simple_animat.h"
#include "engine/nodes/digit_label.h"
#include "kxtek/layout/component.h"

namespace {

// These are compared with the titleState that comes in the packages, so their order can't be
// changed here alone.
enum TitleState : u8 { kNotOwned, kWorn, kOwned };
constexpr u32 kTitlePoints = 10000;  // plus a title's id: its red point
constexpr int kWornGlowTag = 2000;
constexpr int kGuideFingerTag = 998;
constexpr char kFirstTitleKey[] = "chenghao";

std::string titlePicture(u32 number) { return kxStringFormat("pelkui/res/picture/chengjiu/{0%d}.png", number); }

// Title 7 gets the point 10007, which stays clear of small numbers such as the 202 of the titles'
// tab.
int redPointOfTitle(u32 titleId) { return static_cast<int>(titleId + kTitlePoints); }

// The pointer leads into the store's vector, so it is good only until a new list replaces the old
// one. Null for an unknown id.
sTitleInfo* getTitleInfo(u32 titleId) {
    std::vector<sTitleInfo>& titles = store().titles.titles;
    const auto found = std::ranges::find(titles, titleId, &sTitleInfo::titleId);
    return found == titles.end() ? nullptr : &*found;
}

void showTitleState(Widget row, u8 state) {
    if (!row) return;
    row["qiyong"].show(state == kWorn);
    row["suo"].show(state == kNotOwned);
    // The old glow goes before a new one may come, so repeated calls never stack two effects, and
    // a title that is no longer worn loses its glow.
    row.node()->removeChildByTag(kWornGlowTag);
    if (state == kWorn) row.playUiEffect("chenghaoqiyong", /*loop=*/true).setTag(kWornGlowTag);
}

}  // namespace

// The toggle and the worn picture are looked up now, before updateTitleList makes rows that
// contain the same names.
TitlePage::TitlePage(Widget panel, Widget ui, Requests& requests)
    : panel_(panel),
      ui_(ui),
      wearToggle_(ui["qiyong"]),
      wornPicture_(ui["ch"]),
      requests_(requests),
      digits_(welfareLooks::addDigits(ui["shuzi"], "res://pelkui/res/picture/beibao/shuzi.png", 17, 23, '0')) {
    wearToggle_.onTap([this] { wearOrTakeOff(); });
    requests.listen(kTitleChanged, std::bind_front(&TitlePage::activeTitle, this));
    requests.listen(kTitleObtained, std::bind_front(&TitlePage::onTitleObtained, this), [this](u8) { CheckFirst(); });
}

void TitlePage::onTabTouched() const {
    const Widget tab = ui_["chenghao"];
    // The tab is searched for the finger before showFinger(false) takes it away. If it was there,
    // the toggle is the next step to point at.
    if (tab.node()->getChildByTag(kGuideFingerTag)) wearToggle_.showFinger();
    tab.showFinger(false);
    KXSenderHandler::reqTitleInfo();
}

void TitlePage::updateTitleList() {
    const sTitleData& data = store().titles;
    const Widget list = ui_["rq"], pattern = ui_["rqin"];
    fillRows(list, pattern, data.titles, std::bind_front(&TitlePage::fillRow, this), {.origin = pattern.position()});
    list.scrollTo(0, 0);
    showWornPicture(data.wornPictureId);
    if (digits_) digits_->setString(std::to_string(data.displayNumber));
    showHero();
    // The details are blanked and the toggle hidden first, because with an empty list nothing
    // below fills them.
    for (const char* const detail : {"t1", "t2", "t3"}) ui_[detail].setText("");
    wearToggle_.hide();
    // Choosing the first title also reports it as clicked and clears its red point, just as a tap
    // on its row does.
    if (!data.titles.empty()) updateTitleInfo(data.titles.front().titleId);
}

void TitlePage::fillRow(Widget row, const sTitleInfo& title) {
    setRowId(row, title.titleId);
    showTitleState(row, title.titleState);
    row["ch"].setPicture(titlePicture(title.pictureId), /*stretch=*/false);
    // The handler keeps the id and not the title, since the store's list may be replaced while the
    // row is still there.
    const Widget toggle = row["ttm"].onTap([this, id = title.titleId] { updateTitleInfo(id); });
    withoutPressEffect(toggle);
    if (title.redFlag == 0) return;
    toggle.showRedPoint(redPointOfTitle(title.titleId));
    RedPoints::updateFuncRedWithDetail(redPointOfTitle(title.titleId), 1);
}

void TitlePage::showWornPicture(u32 pictureId) {
    // Since the remembered id starts at 0, a first call with 0 leaves the layout's picture alone,
    // while a later change from 5 to 0 does reach setPicture.
    if (pictureId == wornPictureId_) return;
    wornPictureId_ = pictureId;
    wornPicture_.setPicture(pictureId != 0 ? titlePicture(pictureId) : "", /*stretch=*/false);
}

void TitlePage::showHero() const {
    const User* const hero = running::hero();
    // The stage is cleared before the hero is tested, so without a hero no old figure stays
    // behind.
    const Widget stage = ui_["avatar"].clear();
    if (!hero || !stage) return;
    RoleShow* const figure = RoleShow::createRoleShowBySprite(hero->getPlayerSprite(), /*copy=*/true, RoleShow::Live);
    putOnStageInHalo(stage, figure);
    ui_["mingcheng"].setText(hero->getPlayerName());
}

void TitlePage::updateTitleInfo(u32 titleId) {
    const sTitleInfo* const title = getTitleInfo(titleId);
    if (!title) return;
    // Set before showWearToggle, which looks up the chosen title by this id.
    chosenId_ = titleId;
    KXSenderHandler::titleClicked(titleId);
    RedPoints::funcRedClicked(redPointOfTitle(titleId));
    mutexCheckState(titleId);
    ui_["t1"].setText(title->detailText1);
    ui_["t2"].setText(title->detailText2);
    ui_["t3"].setText(title->detailText3);
    showWearToggle();
}

void TitlePage::mutexCheckState(u32 titleId) const {
    for (const Widget& row : rowsOf(ui_["rq"])) row["ttm"].check(false);
    rowWithId(ui_["rq"], titleId)["ttm"].check();
}

// State 0 hides the toggle, 1 shows it checked and 2 shows it unchecked. A chosen title that has
// left the store changes nothing.
void TitlePage::showWearToggle() const {
    if (const sTitleInfo* const title = getTitleInfo(chosenId_))
        wearToggle_.show(title->titleState != kNotOwned).check(title->titleState == kWorn);
}

/// What the player has tapped last stays until its own answer.
void TitlePage::showAgreed() const {
    if (!requests_.isWaiting(kTitleChanged)) showWearToggle();
}

void TitlePage::wearOrTakeOff() {
    // The toggle's check already tells what the player wants: the chosen title, or 0 for none. The
    // id is copied into the request, so choosing another row meanwhile doesn't alter it.
    const u32 wanted = wearToggle_.showFinger(false).isChecked() ? chosenId_ : 0;
    requests_.requestTab(
        kTitleChanged, [wanted] { KXSenderHandler::reqChangeTitle(wanted); }, [this] { showWearToggle(); });
}

void TitlePage::activeTitle(NetDataPackage* package) {
    u32 newId = 0, oldId = 0, number = 0;
    u8 newState = 0, oldState = 0;
    readFields(package, newId, newState, oldId, oldState, number);
    if (package->failed()) return showAgreed();
    // If title 7 replaces title 3, the package holds 7, 1, 3, 2 and the number: row 7 gets the
    // glow and row 3 loses it. An id of 0 stands for no title and is skipped.
    for (const auto& [id, state] : {std::pair{newId, newState}, {oldId, oldState}}) {
        sTitleInfo* const title = id != 0 ? getTitleInfo(id) : nullptr;
        // The assignment inside the call writes the state to the store too, so a later redraw
        // agrees with the row.
        if (title) showTitleState(rowWithId(ui_["rq"], id), title->titleState = state);
    }
    if (newId == 0) showWornPicture(0);
    if (const sTitleInfo* const title = getTitleInfo(newId); title && newState == kWorn)
        showWornPicture(title->pictureId);
    if (digits_) digits_->setString(std::to_string(number));
    showAgreed();
}

void TitlePage::CheckFirst() const {
    // The flag is saved as soon as the finger is shown, not when the tab is tapped, so a second
    // title doesn't bring the finger back.
    if (GameWorld::loadFirstAction(kFirstTitleKey)) return;
    ui_["chenghao"].showFinger();
    GameWorld::saveFirstAction(kFirstTitleKey, true);
}

void TitlePage::onTitleObtained(NetDataPackage* package) const {
    CheckFirst();
    package->popU32();
    // The number popped before this one isn't used, but it has to be taken out to reach the
    // picture's id.
    const u32 pictureId = package->popU32();
    welfareLooks::playOnScreen(panel_, "tongyong_guang", welfareLooks::Depth::Glow);
    // The picture hangs on the effect, and goes with it.
    const Widget effect = welfareLooks::playOnScreen(panel_, "huodechenghao", welfareLooks::Depth::Title);
    // The offset follows the screen: at a height of 640 the picture is moved to 32 on the effect's
    // own axis.
    Widget(updateIcon(effect.node(), titlePicture(pictureId), 1, /*fit=*/false, /*inside=*/true))
        .moveTo(0, 0.05f * KXUIEditDecode::getRealUsedScreenSize().height);
}
