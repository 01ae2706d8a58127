#pragma once

#include "Classes/store/cool_down.h"
#include "engine/base/object.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

namespace engine {
class Sprite;
}

/// What one of the 24 quick slots holds.
class Fast : public engine::Object {
  public:
    enum Kind : u8 { kSkill = 0, kItem = 1, kOtherItem = 2, kSoulSkill = 4, kEmpty = 6 };

    // Cool-down in seconds: what is left by the clock, and all of it.
    [[nodiscard]] float getCdNow() const { return coolDown_.secondsLeft(); }
    void setCdNow(float seconds) { setCdNow(CoolDown(seconds)); }
    void setCdNow(const CoolDown& left) { coolDown_ = left; }
    [[nodiscard]] float getTotalCD() const { return totalCd_; }
    void setTotalCD(float seconds) { totalCd_ = seconds; }
    void resetCd(float seconds) {
        setCdNow(seconds);
        setTotalCD(seconds);
    }
    virtual void upDateCd(float seconds) = 0;  // starts it, as the server says

    /// Whether the server lets the player use the slot.
    [[nodiscard]] virtual bool isAvailable() const { return available_; }
    void setAvailable(bool available) { available_ = available; }

    virtual void readFast(NetDataPackage* package) = 0;
    /// A new picture in the pool, or null.
    [[nodiscard]] virtual engine::Sprite* getIcon() const = 0;
    virtual void setNum(int) {}
    [[nodiscard]] virtual int getNum() const { return 0; }
    [[nodiscard]] virtual bool getIsFightSprite() const { return fightSprite_; }  // the skill of the war spirit
    virtual void setIsFightSprite(bool on) { fightSprite_ = on; }

    void setType(u8 kind) { kind_ = kind; }
    [[nodiscard]] bool isSkillFast() const { return kind_ == kSkill; }
    [[nodiscard]] bool isSoulFast() const { return kind_ == kSoulSkill; }
    [[nodiscard]] bool isSkillAndSoulFast() const { return isSkillFast() || isSoulFast(); }
    [[nodiscard]] bool isItemFast() const { return kind_ == kItem || kind_ == kOtherItem; }
    [[nodiscard]] bool isNull() const { return kind_ == kEmpty; }

    bool usable = false;  // the hero has the HP and MP for it
    u32 id = 0;           // of the skill, or of the kind of item
    s32 state = 0;        // of skills in the offline prologue, as its settings give it

  protected:
    explicit Fast(u8 kind) : kind_(kind) {}

  private:
    u8 kind_;
    bool available_ = false;
    bool fightSprite_ = false;
    CoolDown coolDown_;
    float totalCd_ = 0;
};

/// An empty slot.
class NFast : public Fast {
  public:
    NFast() : Fast(kEmpty) {}
    void upDateCd(float) override {}
    void readFast(NetDataPackage*) override {}
    [[nodiscard]] engine::Sprite* getIcon() const override { return nullptr; }
};
