#pragma once

#include <vector>

#include "Classes/units/unit_listeners.h"
#include "engine/base/object.h"
#include "kxtek/graphics/collision_shape.h"
#include "kxtek/ui/node.h"

namespace engine {
class Sprite;
}
class FrameEffectNode;
class KXBlinkSkill;

/// Anything that stands on the map. Its position counts map pixels, with y down and the unit's feet as its origin.
///
/// The world that places a unit owns its listeners. Units don't own each other: who leaves the scene, or dies, is
/// nobody's aim any more.
class Unit : public KXNode {
  public:
    static constexpr int kUnitLayer = 3;  // of the map: where units stand

    Unit();
    ~Unit() override;
    bool init() override { return true; }

    virtual void setUId(u64 id) { id_ = id; }
    [[nodiscard]] virtual u64 getUnitId() const final { return id_; }
    [[nodiscard]] bool isSprite() const;  // see EntityId::isSprite
    [[nodiscard]] virtual bool isEnemy() const { return relation == 0; }

    // Final, so that the loops over all units read them without a call.
    [[nodiscard]] const KXPoint& getPosition() const final { return KXNode::getPosition(); }
    [[nodiscard]] bool isVisible() const final { return KXNode::isVisible(); }

    [[nodiscard]] virtual bool getDead() const { return false; }

    // Written by the world when it places the unit.
    u8 relation = 0;      // 0: hostile
    bool isBoss = false;  // among monsters: shown like one
    bool isLocalHero = false;
    CollisionShap hitBox;  // empty until somebody measures the body

    // Whom this unit aims at, and who aims at it: both sides always agree.
    virtual void setAim(Unit* unit);  // null for nobody
    [[nodiscard]] virtual Unit* getAim() const { return aim_; }
    virtual void removeAim();
    virtual void removeAllAimYou();
    [[nodiscard]] const std::vector<Unit*>& getAimedBy() const { return aimedBy_; }  // the earliest first
    // For the unit that aims at this one.
    virtual void addAimYou(Unit* unit);
    virtual void removeAnAimYou(Unit* unit);

    /// Whether it can be aimed at now.
    [[nodiscard]] virtual bool canChoose() const { return true; }
    void setUnitTouch(bool canTouch, int priority);
    [[nodiscard]] bool getCanTouch() const { return canTouch_; }
    /// Of several units under a finger the one with the lowest value is meant.
    [[nodiscard]] virtual int getUnitTouchPriority() const { return touchPriority_; }
    /// Relative to the feet: `y` is the lower edge. Entering the scene sets a rectangle of 50 x 100 above the feet.
    void setTouchRect(int x, int y, int width, int height);
    [[nodiscard]] bool inRect(const KXPoint& mapPoint) const;

    // Not owned.
    void setTouchListner(SpriteTouchListener* listener) { touchListener_ = listener; }
    [[nodiscard]] SpriteTouchListener* touchListener() const { return touchListener_; }
    void setAddSpriteListner(AddSpriteListener* world) { world_ = world; }
    virtual void setRemoveNodeListner(RemoveNodeListner* listener) { removeListener_ = listener; }
    [[nodiscard]] virtual RemoveNodeListner* getRemoveNodeListner() const { return removeListener_; }

    // Kept for the sound system, the world and scripts.
    virtual void setSoundIndex(int index) { soundIndex_ = index; }
    [[nodiscard]] virtual int getSoundIndex() const { return soundIndex_; }
    void setDistance(float fromHero) { distance_ = fromHero; }
    [[nodiscard]] float getDistance() const { return distance_; }
    void setPlotID(int id) { plotId_ = id; }  // of the story script that placed the unit; 0 for none
    [[nodiscard]] int getPlotID() const { return plotId_; }

    // Units with a name label or a layered body fill these in.
    virtual void setSpriteScale(u16 /*percent*/) {}
    virtual void setShowName(bool) {}
    [[nodiscard]] virtual bool checkLoading() { return true; }  // whether everything it shows is there
    [[nodiscard]] virtual engine::Node* getNameNode() const { return nullptr; }
    [[nodiscard]] virtual engine::Node* getLegionNode() const { return nullptr; }

    /// What it shows, for units without a layered body; else null.
    [[nodiscard]] FrameEffectNode* getBody() const { return body_.get(); }
    void showShadow(bool show);  // if it has one
    /// The ring below the feet of who is selected, and its name.
    virtual void setSelectedEffect(bool selected);
    /// The ring alone: kind 1 for enemies, 2 for NPCs, 0 for friends. It keeps the kind that it was first shown in.
    void setSelect(bool selected, u32 kind);
    /// A flash somewhere on the body, which was hit.
    virtual void setPhysicEffect(bool critical);

    /// Knocks it back at once, as far as the walls allow. The angle is in degrees.
    void toAttackBack(int angle, int distance);

    // Fades in or out over twenty calls of doAlpha; the one after them ends it.
    virtual void doInGameAnimation();
    virtual void doleaveGameAnimation();
    virtual void doAlpha();
    [[nodiscard]] float getAlpha() const { return alpha_; }

    /// Has update() called every 0.05 seconds. Entering the scene does it.
    virtual void setUpdate();
    void onEnter() override;
    void onExit() override;

    /// The facing from one point to another: 0 up right, 1 up left, 2 down left, 3 down right.
    [[nodiscard]] static int getMoveDirection(float x1, float y1, float x2, float y2);

    // Only kept: nothing in the game calls this.
    static Unit* initUnit();  // a plain one, in the pool

  protected:
    [[nodiscard]] AddSpriteListener* world() const { return world_; }
    /// A fade that goes on with each doAlpha.
    void setFade(float alpha, float step);
    void addShadow();
    /// The hit's flash, somewhere on this body. Null while that has no sheet.
    KXBlinkSkill* flashOn(const FrameEffectNode* body, bool critical);
    [[nodiscard]] bool isRingShown() const;
    void removeRing();

    engine::Ref<FrameEffectNode> body_;

  private:
    engine::Ref<KXBlinkSkill> ring_;
    engine::Ref<engine::Sprite> shadow_;
    u64 id_ = 0;
    Unit* aim_ = nullptr;
    std::vector<Unit*> aimedBy_;
    engine::Rect touchRect_;  // not the node's rectangle, by which the map leaves out what the camera can't see
    bool canTouch_ = false;
    int touchPriority_ = 0;
    SpriteTouchListener* touchListener_ = nullptr;
    AddSpriteListener* world_ = nullptr;
    RemoveNodeListner* removeListener_ = nullptr;
    int soundIndex_ = 0;
    int plotId_ = 0;
    float distance_ = 0;
    float alpha_ = 1;
    float alphaStep_ = 0.01f;
};
