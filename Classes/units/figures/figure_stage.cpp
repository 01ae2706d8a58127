/*
 * Places a figure on a canvas whose y counts downwards, so the height less `raised` lies above the
 * lower edge.
 */
#include "Classes/units/figures/figure_stage.h"

#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/units/figures/role_show.h"

void putOnStage(Widget stage, RoleShow* figure, float raised) {
    figure->setAnchorPoint({0.5f, 0.5f});
    figure->setPosition({stage.middle().x, stage.size().height - raised});
    stage.add(figure);
}

void putOnStageInHalo(Widget stage, RoleShow* figure, float raised) {
    if (!stage) return;
    putOnStage(stage, figure, raised);
    // The halo gets a node of its own at the figure's spot, with z order -1 to lie behind it.
    engine::Node* const ground = engine::Node::create();
    ground->setPosition(figure->getPosition());
    stage.node()->addChild(ground, -1);
    KXUtilExt::getInstance()->addRoleBottomHaloEffect(ground, 1);
}
