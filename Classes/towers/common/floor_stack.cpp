/*
 * Builds a paged tower and its floor list from two pattern widgets and keeps the two in step.
 * Pages and cells are stored with the top floor first, so indexOf turns a floor number into a
 * place in both vectors. When the pager comes to rest, onRest checks the matching cell and tells
 * the owner through onShown_. Until build has run there are no floors; each build also resets the
 * selection and the hero's mark.
 */
#include "Classes/towers/common/floor_stack.h"

#include <algorithm>
#include <cmath>

#include "Classes/towers/common/tower_art.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/units/actors/monster.h"
#include "Classes/units/effects/kx_blink_skill.h"
#include "Classes/units/figures/monster_sprite.h"
#include "Classes/units/hero/user.h"
#include "engine/nodes/sprite.h"
#include "engine/run/director.h"
#include "kxtek/ui/scroll_node.h"

namespace {

constexpr short kUpAndDown = 2;
enum PageLayer { kBackdropZ = 100, kAuraZ = 120, kFigureZ = 150 };
constexpr int kFigureTag = 223;
constexpr u32 kAuraEffect = 2225;
constexpr float kGuardLevel = 80;
constexpr float kBackdropOverlap = 0.1f;  // no seam shows between two pages

void addHeadIcon(Widget frame, float scale) {
    const User* const hero = running::hero();
    if (!hero) return;
    engine::Sprite* const portrait = towers::loadPicture(
        kxStringFormat("zudui/player_touxiang/{0%d}_{1%d}.png", int{hero->getGender()}, int{hero->getWeaponType()}));
    if (!portrait) return;
    portrait->setScaleX(scale);
    portrait->setScaleY(-scale);
    portrait->setPosition(frame.middle());
    frame.add(portrait);
}

void addFire(Widget hearth) { hearth.add(towers::makeFlash("huomiao", hearth.middle())->setIsBuff(true)); }

}  // namespace

FloorStack* FloorStack::addTo(engine::Node& panel, const Look& look, std::function<void(int)> onShown) {
    FloorStack* const stack = engine::autoreleased(new FloorStack(look, std::move(onShown)));
    panel.addChild(stack);
    return stack;
}

FloorStack::FloorStack(const Look& look, std::function<void(int)> onShown) : look_(look), onShown_(std::move(onShown)) {
    look_.pagePattern.hide();
    look_.cellPattern.hide();
    look_.list.enable().scrollVertically();
    KXUIScrollNode* const pager = look_.pager.enable().scrollVertically().scrollNode();
    if (!pager) return;
    pager->setCompleteFunc(this, &FloorStack::onRest);
    pager->setViewPortAlignPage(true);
    pager->setSpeedToChangePage(1);
}

Widget FloorStack::view() const { return look_.pager.scrollNode(); }

void FloorStack::build(int floorCount) {
    // A negative count would become a huge unsigned number, so it is raised to 0 first.
    const auto count = static_cast<std::size_t>(std::max(floorCount, 0));
    // A page is as high as the view, whatever the pattern is.
    const float rest = view().size().height - look_.pagePattern.size().height;
    // The gap makes up for a pattern lower than the view: with a view of 600 and a pattern of 500
    // it is 100, so each page begins 600 after the one before.
    pageNodes_ = makeRows(look_.pager, look_.pagePattern, count, {.gap = {0, rest}});
    floorCells_ = makeRows(look_.list, look_.cellPattern, count);
    selectedFloor_ = heroFloor_ = 0;
    for (std::size_t i = 0; i < pageNodes_.size(); ++i) addBackdrop(pageNodes_[i], i % 2 == 1);
    for (const Widget& cell : floorCells_) cell["lei1"].show().check(false);
}

void FloorStack::addBackdrop(Widget page, bool mirrored) const {
    engine::Sprite* const backdrop = towers::loadPicture(look_.backdrop);
    if (!backdrop) return;
    const engine::Size picture = backdrop->getContentSize();
    const engine::Size window = view().size();
    backdrop->setFlipX(mirrored);
    backdrop->setScaleX(window.width / picture.width);
    // A picture 300 high in a window of 600 gets -2 - 0.1 = -2.1 and covers 630, a little more
    // than its page; the minus sign stands it upright where y points down.
    backdrop->setScaleY(-window.height / picture.height - kBackdropOverlap);
    backdrop->setPosition(view().middle() + engine::Point{mirrored ? look_.backdropShift.x : 0, look_.backdropShift.y});
    page.node()->addChild(backdrop, kBackdropZ);
}

Widget FloorStack::ofFloor(const std::vector<Widget>& widgets, int floor) const {
    // With 10 floors, floor 10 has index 0 and floor 1 has index 9. Floor 0 gives 10, and floor 11
    // gives -1, which becomes a huge unsigned number, so one comparison turns both away.
    const auto index = static_cast<std::size_t>(indexOf(floor));
    return index < widgets.size() ? widgets[index] : Widget();
}

void FloorStack::turnTo(int floor, bool animate) {
    KXUIScrollNode* const pager = look_.pager.scrollNode();
    if (!pager || pageNodes_.empty()) return;
    const auto index = static_cast<short>(indexOf(std::clamp(floor, 1, floorCount())));
    pager->setPageIndex(kUpAndDown, index, animate);
    // A request may not take hold while the pages still move, so the timer repeats it until the
    // pager reports the wanted index.
    turning_.every(0, [this, pager, index, animate] {
        if (pager->getPageIndex(kUpAndDown) == index) return turning_.stop();
        pager->setPageIndex(kUpAndDown, index, animate);
    });
}

void FloorStack::onRest(engine::Node*) {
    if (pageNodes_.empty()) return;
    // Index 0 is the top floor: of 10 floors, index 3 is floor 7. The clamp keeps an index outside
    // the pages from naming a floor that the tower doesn't have.
    const int floor = std::clamp(floorCount() - look_.pager.scrollNode()->getPageIndex(kUpAndDown), 1, floorCount());
    select(floor);
    onShown_(floor);
}

void FloorStack::select(int floor) {
    // The old cell is unchecked first, so that selecting the same floor again leaves it checked.
    cell(std::exchange(selectedFloor_, floor))["lei1"].check(false);
    cell(floor)["lei1"].check();
}

void FloorStack::scrollListTo(int floor) const { look_.list.scrollTo(0, cell(floor).position().y); }

bool FloorStack::hasFigure(int floor) const { return page(floor) && page(floor).node()->getChildByTag(kFigureTag); }

void FloorStack::addFigure(int floor, engine::Node* figure) const {
    if (const Widget stage = page(floor)) stage.node()->addChild(figure, kFigureZ, kFigureTag);
}

void FloorStack::addGuard(int floor, int model) const {
    const Widget stage = page(floor);
    if (!stage) return;
    const engine::Point feet = stage.middle() + engine::Point{0, look_.guardDrop};
    Monster* const guard = Monster::initMonster();
    guard->getMonsterSprite()->setShow(static_cast<u16>(model), /*pinned=*/true, kGuardLevel);
    guard->setPosition(feet);
    addFigure(floor, guard);

    KXBlinkSkill* const aura = KXBlinkSkill::initBlinkSKill();
    aura->setShow(0, kAuraEffect);
    aura->setIsBuff(true)->setPosition(feet);
    stage.node()->addChild(aura, kAuraZ);
}

// Empties the former cell, then fills the new one. The same floor returns at once, which is why
// build sets heroFloor_ back to 0: fresh cells would otherwise stay unmarked. One past the top
// floor has no cell, and then the mark just goes.
void FloorStack::markHero(int floor) {
    if (floor == heroFloor_) return;
    const Widget left = cell(std::exchange(heroFloor_, floor));
    for (const char* holder : {"huo1", "huo2", "tx"}) left[holder].clear().hide();

    const Widget reached = cell(floor);
    if (!reached) return;
    addFire(reached["huo1"].show());
    addFire(reached["huo2"].show());
    addHeadIcon(reached["tx"].show(), look_.portraitScale);
}

float pagerOverhang(Widget pager) {
    // A pager of 1000 gives 100 in a window of 800 and -50 in one of 1100; fractions are cut
    // toward zero.
    return std::trunc((pager.size().width - engine::Director::get().getWinSize().width) / 2);
}

void shiftSideways(Widget widget, float by) { widget.moveTo(widget.position().x + by, widget.position().y); }
