/*
 * Keeps the particle effects of one figure, by id, and hangs them on the weapon or beside the
 * figure. The count of effects is shared by all figures, so whatever adds or removes one here must
 * adjust it.
 */
#include "Classes/units/figures/yq_particle_manage.h"

#include "kxtek/avatar/sprite_effect_node.h"
#include "kxtek/resource/resource_manager.h"

int YQParticleManage::s_nParticleMaxNum = 10;
int YQParticleManage::s_nCurrentParticleMaxNum = 0;

YQParticleManage::YQParticleManage(engine::Node* figure, engine::Node* weapon) : figure_(figure), weapon_(weapon) {}

YQParticleManage::~YQParticleManage() { s_nCurrentParticleMaxNum -= getEffectNum(); }

// A figure without a parent carries the effects itself.
engine::Node* YQParticleManage::surroundings() const { return figure_->getParent() ? figure_->getParent() : figure_; }

engine::Node* YQParticleManage::mapLayer() const { return surroundings()->getParent(); }

// False means only that the shared limit refused it. An effect that is already there, or has no
// node, gives true.
bool YQParticleManage::createParticleEffect(int effect, int slot) {
    if (effects_.count(effect)) return true;
    if (s_nCurrentParticleMaxNum > s_nParticleMaxNum) return false;
    SpriteEffectNode* const node = YQResourceManager::getInstance()->createAvatarEffectNode(effect);
    if (!node) return true;
    if (slot == kOnWeapon) {
        weapon_->addChild(node, 10);
    } else {
        surroundings()->addChild(node);
    }
    node->setParticleEffect(mapLayer());
    effects_.emplace(effect, node);
    ++s_nCurrentParticleMaxNum;
    return true;
}

void YQParticleManage::drop(Effects::iterator effect) {
    // The node is taken off first, because erasing ends the iterator.
    effect->second->safeRemoveFromParent();
    effects_.erase(effect);
    --s_nCurrentParticleMaxNum;
}

void YQParticleManage::removeParticleEffect(int effect, int) {
    const auto known = effects_.find(effect);
    if (known != effects_.end()) drop(known);
}

void YQParticleManage::removeAllEffect() {
    while (!effects_.empty()) drop(effects_.begin());
}

SpriteEffectNode* YQParticleManage::getSpriteEffectNode(int effect) const {
    const auto known = effects_.find(effect);
    return known == effects_.end() ? nullptr : known->second.get();
}

// Both arrays need room for every effect. The slot isn't stored but read from the node's parent.
void YQParticleManage::saveEffectId(int* ids, int* slots) const {
    for (const auto& [id, node] : effects_) {
        *ids++ = id;
        *slots++ = node->getParent() == weapon_ ? kOnWeapon : kOnFigure;
    }
}

void YQParticleManage::updateFrame(int row, int frame, float scaleX) {
    for (const auto& [id, node] : effects_) {
        // Effects beside the figure don't inherit its mirroring, so they are given the scale along
        // with the frame.
        node->setScaleX(scaleX);
        node->setCurrentFrameIndex(row, frame);
    }
}

// For a figure that has changed its place in the tree: the layer was looked up when each effect
// was made.
void YQParticleManage::updateTargetNode() {
    for (const auto& [id, node] : effects_) node->setParticleEffect(mapLayer());
}

// Reaches every child of these nodes, not just the effects; with a parent, that includes the
// figure itself.
void YQParticleManage::setVisable(bool on) {
    const auto show = [on](engine::Node* child) { child->setVisible(on); };
    surroundings()->eachChild(show);
    weapon_->eachChild(show);
}
