#pragma once

#include "Classes/units/figures/sprite_base.h"

class IniSimpleToolA;

/// The figure of a monster, and of a unit that was turned into one. What a model looks like stands in
/// "config/monster.ini". Empty until setShow.
class MonsterSprite : public SpriteBase {
  public:
    static MonsterSprite* initMonsterSprite(int facing);  // in the pool

    /// Its settings may show another model in its place. For `pinned` and `level` see FrameEffectNode::loadAnimation.
    void setShow(u16 model, bool pinned, float level);
    [[nodiscard]] int getModelId() const { return model_; }  // the model that is shown
    [[nodiscard]] int getOffsetY() const override { return offsetY_; }
    /// Read on first use. Without its file it is empty.
    static const IniSimpleToolA& getMonsterConfig();

    /// Tells the monster listener every so many seconds while the figure moves.
    void setIncidenceUpdate(float interval);

    [[nodiscard]] SpriteBase* copySpriteSelf() override;
    void doing(float dt) override;
    /// The dead stay dead until reborn().
    void setAction(int action) override;
    void changeDir(int facing) override;

    void toWait() override;
    void setWatting() override {}
    void setWalk() override;
    void setSitting() override {}
    void setAttackWait() override;
    void setBattle(bool on) override;
    void battleToWait() override {}
    void setAttackAction() override;
    u32 setSkillFireAction(u8 kind, u32 skill) override;
    void toCharger() override;
    void toChannel() override;
    void toUseItemAction() override;
    void toHurt() override;
    void toAttackBack() override;
    void toDead() override;
    void toDeadFly() override;
    void reborn() override;

    [[nodiscard]] bool isWaiting() const override;
    [[nodiscard]] bool isMoveAction() const override;
    [[nodiscard]] bool isFireAction() const override;
    [[nodiscard]] bool canStopAction() const override;
    [[nodiscard]] bool isCanAttack() const override { return true; }
    [[nodiscard]] u32 getDefaultSoundFromAction(u32) const override { return 0; }

  private:
    MonsterSprite();
    void updateIndicate(float dt);
    void applyLook(const char* section);

    int model_ = 0;
    int offsetY_ = 0;
    int action_ = 0;
};
