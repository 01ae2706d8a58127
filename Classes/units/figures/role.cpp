/*
 * Builds a figure from three sheets and steps them together: update() plays the action one frame a
 * call, then waits for good. addRole() replaces the layers but leaves actionEnded_ alone, which
 * init() clears first so that the new sheets act again.
 */
#include "Classes/units/figures/role.h"

#include "Classes/units/figures/frame_effect_node.h"
#include "kxtek/base/string_format.h"

namespace {

enum RoleAction { kRoleActs = 0, kRoleWaits = 1 };

}  // namespace

Role* Role::initRole(u8 head, u8 role) {
    Role* const figure = engine::autoreleased(new Role);
    figure->init(head, role);
    return figure;
}

bool Role::init(u8 head, u8 role) {
    actionEnded_ = false;
    addRole(head, role);
    return true;
}

void Role::addRole(u8 head, u8 role) {
    removeAllChildren();
    // Role 3 with head 2 takes its head from role/role_003/head2/output/head.xml.
    const std::string folder = kxStringFormat("role/role_00{0%d}/", role);
    body_ = addLayer(folder + "body/output/body.xml", "body");
    head_ = addLayer(folder + kxStringFormat("head{0%d}/output/head.xml", head), "head");
    effect_ = addLayer(folder + "effect/output/effect.xml", "effect");
}

engine::Ref<FrameEffectNode> Role::addLayer(const std::string& file, const std::string& animation) {
    FrameEffectNode* const layer = FrameEffectNode::spriteWithNULL(nullptr);
    layer->loadAnimation(file, animation, /*pinned=*/true, 100);
    addChild(layer, 0);
    return layer;
}

void Role::setCurrentFrame(int action) {
    for (const auto& layer : {body_, head_, effect_}) layer->setActionAndFrame(action, layer->getCurentFrame());
}

void Role::update(float) {
    if (actionEnded_)
        toWait();
    else
        toAct();
}

void Role::toAct() {
    setCurrentFrame(kRoleActs);
    for (const auto& layer : {body_, head_, effect_}) layer->changeToNextFrame();
    // The head alone decides when the action is over. Until its sheet has loaded, isEnd() isn't
    // asked, so a slow load can't cut the action short.
    actionEnded_ = head_->isLoadFinish() && head_->isEnd();
}

void Role::toWait() {
    setCurrentFrame(kRoleWaits);
    // A fixed step, whatever time has really passed.
    for (const auto& layer : {body_, head_, effect_}) layer->updateFrame(0.05f);
}
