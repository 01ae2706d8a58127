// The tower itself in its panel: pages, list and experience.

#include "Classes/items/item_slots.h"
#include "Classes/store/user_data.h"
#include "Classes/towers/common/floor_stack.h"
#include "Classes/towers/common/tower_art.h"
#include "Classes/towers/war_god/kx_wizard_ui.h"
#include "Classes/towers/war_god/wizard_config.h"
#include "Classes/ui/helper/running.h"
#include "Classes/units/figures/player_sprite.h"
#include "Classes/units/figures/role_show.h"
#include "Classes/units/hero/user.h"

namespace {

// Works on the copy that showFigure made: each call lifts the model by 10 from where it stands, so
// a second call on one view would lift it again. Without a running hero, name and fight power
// still show, but no figure is added.
void showHeroIn(Widget view) {
    view["wanjiamoxing"].show().moveTo(view["wanjiamoxing"].position().x, view["wanjiamoxing"].position().y + 10);
    view["wanjiamingcheng"].setText(store().name);
    view["zhandouli100"].show();
    view["zhandouli101"].setText(store().fightPower);
    const User* const hero = running::hero();
    if (!hero) return;
    RoleShow* const figure = RoleShow::createRoleShowBySprite(hero->getPlayerSprite(), /*copy=*/true, RoleShow::Still);
    figure->getPlayerSprite()->setIsUser(false);
    figure->setAnchorPoint({0.5f, 0.5f});
    figure->setScale(0.5f);
    figure->setPosition(view["wanjia"].middle() + engine::Point{0, 40});
    view["wanjia"].show().add(figure);
}

}  // namespace

// Sets lastPveFloor_ before it builds the stack, as the cells here and refreshWizardUI, which the
// stack is given to call, sort floors by it. The player view is hidden because it is only a
// pattern for showFigure to copy.
void KXWizardUI::addBackground() {
    ui["wanjiajiemian"].hide();
    const WizardConfig& config = *WizardConfig::getInstance(/*clear=*/false);
    lastPveFloor_ = config.lastPveFloor();
    floors_ = FloorStack::addTo(
        *this,
        {ui["shouyediceng"], ui["diceng1000"], ui["tuodpngdi1"], ui["juticengshu"], "pata1/dt2.png", {0, 45}, 20, 0.6f},
        [this](int floor) { refreshWizardUI(floor); });
    floors_->build(config.getWizardTotal());
    for (int floor = 1; floor <= floors_->floorCount(); ++floor) {
        const Widget cell = floors_->cell(floor);
        cell.showAll({"huo1", "huo2", "pvpbiaoshi", "cengshudi2"}, floor > lastPveFloor_);
        cell["cengshudi1"].show(floor <= lastPveFloor_);
        cell["ceng1"].setText(floor).show();
        cell.onTap([this, floor] { setLeftTempIndex(floor); });
    }
}

// The flag must fall before turnTo: refreshWizardUI reads it to leave the list where it was
// tapped, then sets it again, so it holds for one refresh.
void KXWizardUI::setLeftTempIndex(int floor) {
    followList_ = false;
    floors_->select(floor);
    floors_->turnTo(floor, /*animate=*/false);
}

// Opens at the old floor if a change of experience is still to be played, so that the count starts
// there. Steps already running are stopped first, as showExp starts no new count while one runs.
void KXWizardUI::updateAfterReceived() {
    const int floor = hastoChangeExp ? exLevel : nowLevel;
    expSteps_.stop();
    updateHeadIcon(nowLevel);
    followList_ = true;
    floors_->turnTo(floor, /*animate=*/false);
}

/// The floors below the portrait are masked.
void KXWizardUI::updateHeadIcon(int floor) {
    // Every cell is set anew, so masks also go when the hero has dropped: from floor 8 to 6, cells
    // 6 and 7 are bare again.
    for (int each = 1; each <= floors_->floorCount(); ++each) floors_->cell(each)["zhezhao"].show(each < floor);
    floors_->markHero(floor);
}

void KXWizardUI::refreshWizardUI(int floor) {
    ui.showAll({"yitongguanwenzi2", "tongguanyou"}, floor < nowLevel);
    if (!floors_->hasFigure(floor)) showFigure(floor);
    showDrop(floor);
    if (floor > lastPveFloor_) showExp(floor);
    showPveorPvp(floor);
    if (followList_) floors_->scrollListTo(floor);
    followList_ = true;
}

void KXWizardUI::showFigure(int floor) const {
    const guanqia* const record = WizardConfig::getInstance(/*clear=*/false)->getguanqiaItem(floor);
    if (!record) return;
    if (floor <= lastPveFloor_) return floors_->addGuard(floor, record->monsterId);

    const Widget view = ui["wanjiajiemian"].copy(1);
    if (!view) return;
    showHeroIn(view);
    // Lays middle upon middle: a page middle of (240, 160) and a view middle of (100, 80) put the
    // view at (140, 80).
    view.node()->setPosition(floors_->page(floor).middle() - view.middle());
    floors_->addFigure(floor, view.node());
}

void KXWizardUI::showDrop(int floor) const {
    const dropItem* const drop = WizardConfig::getInstance(/*clear=*/false)->firstDropOf(floor);
    ui.showAll({"bencengdiaoluo3", "daliang2"}, drop);
    if (!drop) return;
    towers::showPrize(ui["bencengdiaoluo3"], {static_cast<u64>(drop->id), drop->icon, 1, drop->quality});
    showItemName(ui["daliang2"], drop->name, drop->quality);
}

/// Only the hero's own floor has a way in.
void KXWizardUI::showPveorPvp(int floor) const {
    // With lastPveFloor_ 10 and nowLevel 12, floor 12 offers a match, floor 11 only shows
    // experience, and floor 10 has neither button.
    const bool ofMatches = floor > lastPveFloor_;
    const bool mayFight = floor == nowLevel && !ofMatches;
    const bool mayMatch = floor == nowLevel && ofMatches;
    ui["lijijinruanniu"].show(mayFight).enable(mayFight);
    ui.showAll({"jinruxiaohao3", "xiaohaoditu100"}, mayFight);
    ui["pipeiduishou100"].show(mayMatch).enable(mayMatch);
    ui.showAll({"pipeicishu1001", "pipeicishu1002", "gmcishu"}, mayMatch);
    ui.showAll({"shengcengjingyandi", "jingyan1", "jifenwenzi", "daliangjifen"}, ofMatches);
    ui.showAll({"daliangjingyan", "jingyanwenzi"}, !ofMatches);
    ui["jinruxiaohao3"].setText(fightPrice());
    ui["pipeicishu1002"].setText(matchCount_);
    ui["shengceng2"].setText(floor);
}

// ---- Experience ----

void KXWizardUI::showExp(int floor) {
    if (!hastoChangeExp)
        return setProgress(floor < nowLevel ? need(floor) : floor == nowLevel ? nowExp : 0, need(floor));
    if (expSteps_.isRunning()) return;
    // Pairs compare the floor first: from (12, 80) to (13, 5) is up, though the experience is
    // smaller.
    const Direction direction = std::pair(exLevel, exExp) < std::pair(nowLevel, nowExp) ? kUp : kDown;
    updateHeadIcon(exLevel);
    expSteps_.every(0, [this, direction] { stepExp(direction); });
}

// The result of step is stored before turnTo, so that a refresh after the last step takes
// showExp's plain branch and shows the final standing. The page turns only when the floor changes
// or the count ends.
void KXWizardUI::stepExp(Direction direction) {
    const int floorBefore = exLevel;
    hastoChangeExp = step(direction);
    setProgress(exExp, need(exLevel));
    if (exLevel != floorBefore || !hastoChangeExp) {
        updateHeadIcon(exLevel);
        floors_->turnTo(exLevel, /*animate=*/true);
    }
    if (!hastoChangeExp) expSteps_.stop();
}

void KXWizardUI::setProgress(int current, int maximum) const {
    expBar_.setProgress(current, maximum);
    // A maximum of 0 must not count as full, which 0 >= 0 alone would make it.
    ui["zuidaceng"].show(maximum > 0 && current >= maximum);
}
