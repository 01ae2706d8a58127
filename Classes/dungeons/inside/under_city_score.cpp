/*
 * Shows the rewards of a cleared dungeon and takes the hero out by a tap or when the countdown
 * ends. The static node builds the panel in two steps: init opens the layout and starts the
 * decoration, portrait and countdown, then show fills in the rewards, so the widgets exist by
 * then. All ways out meet in leave, while onEnter and onExit hide and restore the main UI around
 * the panel's time on stage.
 */
#include "Classes/dungeons/inside/under_city_score.h"

#include "Classes/dungeons/way_out.h"
#include "Classes/hud/main_ui.h"
#include "Classes/items/item_slots.h"
#include "Classes/net/records/dungeons/under_city_score_response.h"
#include "Classes/ui/helper/running.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/world_tools.h"
#include "engine/run/action.h"

namespace {

const PanelLayout kScoreLayout{"pelk_guanqia/ui_tongguan_1.gui.xml", {"time", "button", "body", "item0"}};

constexpr int kScoreSeconds = 10;
constexpr int kScoreRows = 2;
constexpr float kCircleDegrees = 300;
constexpr float kCircleSeconds = 9;
constexpr float kCircleFadeSeconds = 0.3f;

}  // namespace

UnderCityScore* UnderCityScore::node(const UnderCityScoreResponse& score) {
    UnderCityScore* const panel = initPanel(new UnderCityScore);
    if (panel) panel->show(score);
    return panel;
}

bool UnderCityScore::init() {
    if (!open(kScoreLayout)) return false;
    setHoldsGame(true);
    onTap({{"button", &UnderCityScore::leave}, {"close", &UnderCityScore::leave}});
    rotateSprite("zhenfa1", -kCircleDegrees);
    rotateSprite("zhenfa2", kCircleDegrees);
    showPortrait();
    ui["time"].countDown(
        CoolDown(kScoreSeconds), [this] { leave(); },
        [](int seconds) { return Text(std::to_string(std::max(seconds, 1))); });
    return true;
}

void UnderCityScore::rotateSprite(const char* name, float degrees) const {
    const Widget circle = ui[name].show();
    if (!circle) return;
    engine::Node& image = *circle.node();
    // The image must turn around its centre. Moving the anchor there would shift the picture, so
    // its position moves by the same half size.
    image.setAnchorPoint({0.5f, 0.5f});
    image.setPosition(circle.position() + circle.middle());
    // An endless turn can't be a step that a sequence waits for, so a callback starts it after the
    // fade. It makes 300 degrees in 9 seconds, the two circles in opposite directions.
    const auto turn = [degrees](engine::Node* faded) {
        faded->runAction(engine::repeatForever(engine::rotateBy(kCircleSeconds, degrees)));
    };
    image.runAction(engine::sequence({engine::fadeIn(kCircleFadeSeconds), engine::callWithNode(turn)}));
}

void UnderCityScore::showPortrait() const {
    const User* const hero = running::hero();
    if (!hero) return;
    // Each weapon type has a pair of pictures: type 3 gives 1006 for gender 0 and 1005 for gender
    // 1.
    const int portrait = 1000 + 2 * hero->getWeaponType() - hero->getGender();
    ui["body"].setPicture(kxStringFormat("pelkui/res/picture/npc_banshen/{0%d}.png", portrait), /*stretch=*/false);
}

void UnderCityScore::show(const UnderCityScoreResponse& score) const {
    for (int row = 0; row < kScoreRows; ++row) {
        // Rows without a reward hide their number, and the test keeps the code from reading past
        // the end of the rewards.
        const bool earned = row < std::ssize(score.rewards);
        // The icons are numbered from 1, the numbers beside them from 0.
        ui.at("icon", row + 1).show();
        ui.at("num", row).show(earned).setText(earned ? score.rewards[row].value : 0);
    }
    std::vector<Reward> items;
    for (const UnderCityScoreResponse::Item& item : score.items)
        items.push_back({.iconId = static_cast<int>(item.itemId),
                         .count = static_cast<int>(item.count),
                         .quality = item.quality,
                         .detail = Reward::kNoDetail});
    showRewards(ui, "item", items, /*firstNumber=*/0);
    for (int slot = 0; slot < std::ssize(items); ++slot)
        ui.at("item", slot)
            .playEffect("uieffect/pelk_tongguan/biankuang/output/effect.xml", "icontexiao", /*loop=*/true);
}

void UnderCityScore::leave() {
    // A tap and the end of the countdown can both arrive here; a panel that is already closed
    // ignores the second.
    if (getClosed()) return;
    if (!worldTools::isDungeonMap()) setClosed(true);  // he is out already
    leaveDungeonNow(*this, /*showWaiting=*/false);
}

void UnderCityScore::showMainUI(bool visible) { Widget(MainUI::getInstance()).show(visible); }

void UnderCityScore::onEnter() {
    SteadyPanel::onEnter();
    showMainUI(false);
}

// Mirrors onEnter, so the main UI comes back however the panel is removed.
void UnderCityScore::onExit() {
    showMainUI(true);
    SteadyPanel::onExit();
}
