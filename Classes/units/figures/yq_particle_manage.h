#pragma once

#include <map>

#include "engine/base/object.h"

namespace engine {
class Node;
}  // namespace engine
class SpriteEffectNode;

/// The particle effects that a figure carries: around it, or on its weapon. Their particles stay behind in the map
/// layer. All figures together carry so many at most.
class YQParticleManage {
  public:
    enum Slot { kOnFigure = 1, kOnWeapon = 2 };

    /// Effects around the figure become its siblings. Neither node is held; both outlive the object.
    YQParticleManage(engine::Node* figure, engine::Node* weapon);
    virtual ~YQParticleManage();  // the effects stay where they are
    YQParticleManage(const YQParticleManage&) = delete;
    YQParticleManage& operator=(const YQParticleManage&) = delete;

    /// False when there are too many effects already. An effect that the figure has, or that doesn't exist, is no
    /// failure.
    bool createParticleEffect(int effect, int slot);
    void removeParticleEffect(int effect, int slot);
    void removeAllEffect();
    [[nodiscard]] bool isEmpty() const { return effects_.empty(); }
    [[nodiscard]] int getEffectNum() const { return static_cast<int>(effects_.size()); }
    /// Writes getEffectNum() ids and as many slots, in the order of the ids.
    void saveEffectId(int* ids, int* slots) const;

    /// What the figure shows now; a scale of -1 is mirrored.
    void updateFrame(int row, int frame, float scaleX);
    /// After the figure came to another layer of the map.
    void updateTargetNode();

    static int s_nParticleMaxNum;  // one more than this are let through

    // Only kept: nothing in the game calls these.
    [[nodiscard]] SpriteEffectNode* getSpriteEffectNode(int effect) const;  // null when the figure doesn't have it
    /// Of everything around the figure, the figure included, and on the weapon.
    void setVisable(bool on);

  private:
    using Effects = std::map<int, engine::Ref<SpriteEffectNode>>;

    [[nodiscard]] engine::Node* surroundings() const;
    [[nodiscard]] engine::Node* mapLayer() const;
    void drop(Effects::iterator effect);

    static int s_nCurrentParticleMaxNum;

    engine::Node* figure_;
    engine::Node* weapon_;
    Effects effects_;
};
