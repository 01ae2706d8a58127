/*
 * Loads looping effects for the world map and keeps the arrows of a scroll pane in step with how
 * far it can still scroll.
 */
#include "Classes/map/world_map/map_decor.h"

#include "Classes/ui/util/ui_functions.h"
#include "VarskMobileCom/Ui/ui_edit/simple_animat.h"
#include "kxtek/resource/resource_manager.h"
#include "kxtek/ui/scroll_node.h"

engine::Node* addMapEffect(engine::Node& parent, const std::string& name, const engine::Point& place, int order) {
    SimpleAnimat* const effect =
        SimpleAnimat::createFromPathAndSrcId(YQResourceManager::getInstance(), uiEffectFile(name), name);
    if (!effect) return nullptr;
    effect->setEnableCyc(true);
    effect->play(/*restart=*/false);
    effect->setPosition(place);
    parent.addChild(effect, order);
    return effect;
}

EdgeArrows::EdgeArrows(Widget layout, Widget pane)
    : scroll_(pane.scrollNode()),
      up_(layout["but1"]),
      right_(layout["but2"]),
      down_(layout["but3"]),
      left_(layout["but4"]) {}

void EdgeArrows::update() const {
    constexpr float kWorthAnArrow = 5;
    // Without a scroll pane, as after default construction, the arrows are left alone. Otherwise
    // less than 5 units of hidden content shows no arrow, so a tiny remainder at the edge doesn't
    // count as more to see.
    if (!scroll_) return;
    up_.show(scroll_->getTopEdge() >= kWorthAnArrow);
    right_.show(scroll_->getRightEdge() >= kWorthAnArrow);
    down_.show(scroll_->getBottomEdge() >= kWorthAnArrow);
    left_.show(scroll_->getLeftEdge() >= kWorthAnArrow);
}
