#pragma once

#include "Classes/units/actors/unit_sprite.h"

namespace engine {
class ProgressTimer;
}

/// A monster, a boss or an escort's cart.
class Monster : public UnitSprite, public MonsterSpriteListner {
  public:
    static Monster* initMonster();  // in the pool; getMonsterSprite()->setShow gives it its looks
    Monster();
    ~Monster() override;
    bool init() override;

    [[nodiscard]] MonsterSprite* getMonsterSprite() const { return sprite_; }  // its own; never null
    [[nodiscard]] u32 getModeId() const { return modeId_; }                    // of its template
    void setModeId(u32 id) { modeId_ = id; }
    void setType(int type) { type_ = type; }  // 1: nobody can aim at it
    [[nodiscard]] bool canChoose() const override { return type_ != 1 && isVisible(); }

    /// Bosses keep their name. A label that is there keeps its text.
    void setShowName(bool show) override;
    void updateShowName() override { setShowName(!getDead()); }
    /// The arena's side, beside the name that it shows.
    void showSideFlag();
    /// Who holds it, on the big-world battlefield.
    void setBigWorldWinnerName(const std::string& name);

    void setUnitCategory(u8 category);  // not 0: a cart, with a bar for its HP
    /// After its HP have changed. The hero is shown the way to a cart of his own that was hurt.
    void updateBloodTimer(bool quiet, bool isHerosCart);
    /// How much of a bar of so many segments is filled, in percent.
    [[nodiscard]] static float bloodPercent(u32 hp, u32 maxHp, int segments);

    /// Whether it leaves after-images when it runs: as its template's settings say, or as given.
    void setIncidence(int templateId);
    void setIndidence(bool on);
    void monsterActionEventCall(int event) override;

    // Only kept: nothing in the game calls this.
    [[nodiscard]] u8 getUnitCategory() const { return category_; }

  private:
    [[nodiscard]] float headY() const;
    [[nodiscard]] const char* sideFlag() const;

    MonsterSprite* const sprite_;
    engine::Ref<engine::ProgressTimer> bloodBar_;
    u32 modeId_ = 0;
    int type_ = 0;
    u8 category_ = 0;
    bool keepsName_ = false;
};
