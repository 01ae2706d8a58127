#pragma once

#include <array>
#include <memory>
#include <set>
#include <span>
#include <string>

#include "Classes/units/figures/frame_effect_node.h"
#include "Classes/units/figures/sprite_base.h"

class ChangeEquipListener;
class YQParticleManage;

/// The figure of a player: a body and what it wears and holds, each a sheet of its own that follows the body's frames.
class PlayerSprite : public SpriteBase, public LoadResutlListener {
  public:
    /// What each slot of the equipment looks like; 0 is nothing.
    using Equipment = std::array<u32, 22>;
    enum Slot { kWeapon = 1, kClothes = 4, kFashionClothes = 15, kFashionBack = 17 };  // those that can be seen
    enum Action {
        kWait = 0,
        kWalk = 1,
        kAttackWait = 2,
        kAttackWalk = 3,
        kHurt = 5,
        kDead = 9,
        kAttack = 10,
        kSecondAttack = 11,
        kCharge = 12,
        kSkill = 15,  // and the four after it
        kChannel = 20,
        kLand = 22,
        kDash = 23,
        kSit = 24,
    };

    static PlayerSprite* initPlayerSprite(u8 gender);  // in the pool, with nothing on
    ~PlayerSprite() override;

    void setGender(u8 gender) { gender_ = gender < 2 ? gender : 1; }  // 0: male
    [[nodiscard]] u8 getGender() const { return gender_; }
    /// 1 to 3, 0 for none. It decides how the figure moves. Another type than before puts its own clothes on.
    virtual void setWeaponType(int type);
    [[nodiscard]] int getWeaponType() const { return weaponType_; }

    // ---- What it wears ----

    /// For a new figure: all that decides its looks, with items as for setEquipArray. One after another, the type, the
    /// fashion and the items would load clothes that the next one replaces.
    void dress(int weaponType, bool showFashion, std::span<const u32> items);
    /// Puts one thing on; 0 takes it off. Hair, trousers and the like can be exchanged, but not taken off.
    virtual void changeEquip(int slot, u32 item);
    /// Everything at once. Slots without a value, or beyond the end, get what the figure wears by default.
    void setEquipArray(std::span<const u32> items);
    [[nodiscard]] const Equipment& getEquipArray() const { return equipment_; }
    // These two only store: resetEquip shows it.
    void setDefaultEquip();
    void setFashion(std::span<const u32> items);
    void resetEquip();
    void refreshEquip();
    /// Takes the fashion off and stands as it was made.
    void reset();
    /// Off: it shows the clothes below the fashion.
    void setShowFashion(bool on);
    [[nodiscard]] bool getShowFashion() const { return showFashion_; }
    [[nodiscard]] u32 getDefaultClothesIndex() const;
    /// On: default clothes, nothing on the back. For places full of players.
    void changeToLowResEquip(bool on);

    // One sheet each; 0 takes it away, but for the clothes: plain ones stand in for 0 and for a missing sheet.
    void addClothes(u32 item, bool pinned);
    void addWeapon(u16 item);
    void addRoleBack(u32 item);
    void addShield(u16 item);  // comes with the weapon
    void addWeaponEffect();

    // Not owned: whoever listens takes itself out, or holds the figure.
    void registeredChangeEquipListener(ChangeEquipListener* listener) { equipListeners_.insert(listener); }
    void cancellationChangeEquipListener(ChangeEquipListener* listener) { equipListeners_.erase(listener); }

    // Mounts aren't drawn; the figure only remembers its own.
    void changeHorse(u16 horse, s16 offset);
    void changeToLowResHorse(bool on);
    void setHorse(u16 horse);
    /// Keeps both for later: the figure doesn't count as mounted.
    void setHorseData(u16 horse, s16 offset);
    [[nodiscard]] u16 getHorse() const { return horse_; }
    [[nodiscard]] s16 getHorseOffset() const { return horseOffset_; }
    void onlyHorse() {}
    void showAll();

    // ---- Particle effects, see YQParticleManage ----

    void createParticleEffect(int effect, int slot);
    void removeParticleEffect(int effect, int slot);  // effect 0: all of them
    void createParticleEffectByArray(int count, const int* effects, const int* slots);
    [[nodiscard]] YQParticleManage* getParticleManager() const { return particles_.get(); }  // null without effects

    // ---- What it does ----

    [[nodiscard]] SpriteBase* copySpriteSelf() override;
    void doing(float dt) override;
    /// In a dungeon it waits and walks ready for battle. Who sits only stands up for setWatting or another action.
    void setAction(int action) override;
    void changeDir(int facing) override;

    void toWait() override { setAction(kWait); }
    void setWatting() override { play(kWait); }
    void setWalk() override;
    void setAttackWalk() override { setAction(kAttackWalk); }
    void setSitting() override { setAction(kSit); }
    void setAttackWait() override { setAction(kAttackWait); }
    void setBattle(bool on) override;
    void battleToWait() override;
    void setAttackAction() override {}
    u32 setSkillFireAction(u8 kind, u32 skill) override;
    void toCharger() override { setAction(kCharge); }
    void toChannel() override { setAction(kChannel); }
    void toUseItemAction() override { setAction(kSkill); }
    void toHurt() override { setAction(kHurt); }
    void stopFly() override { setAction(kLand); }
    void toDead() override { setAction(kDead); }
    void toDeadFly() override { toDead(); }
    void setDeath() override;
    void reborn() override;

    [[nodiscard]] int getAction() const { return action_; }
    [[nodiscard]] bool isWaiting() const override { return action_ <= kAttackWalk; }  // walking counts, too
    [[nodiscard]] bool isMoveAction() const override { return action_ == kWalk || action_ == kAttackWalk; }
    [[nodiscard]] bool isFireAction() const override;
    [[nodiscard]] bool canStopAction() const override;
    [[nodiscard]] bool isCanAttack() const override { return true; }
    [[nodiscard]] u32 getDefaultSoundFromAction(u32) const override { return 0; }

    void setAlpha(float alpha) override;
    void setColor(float r, float g, float b, float a) override;
    /// Shows the body's frame on everything else.
    void setFrame();

    void loadResutl(bool success, int) override;
    void loadExt(const std::string& key, const std::string& value) override;

    // ---- Only kept: nothing in the game calls these ----

    [[nodiscard]] bool hasHorse() const { return hasHorse_; }
    void setGenderDirect(u8 gender) { gender_ = gender; }

    // Part of the clothes' sheets: nothing to do.
    void addHead(u32 /*item*/) {}
    void addPants(u32 /*item*/) {}

    [[nodiscard]] bool isLoaded(u32 layer) const;
    [[nodiscard]] virtual bool checkLoading() const { return isEquipReady(); }
    [[nodiscard]] bool isEquipReady() const;            // it has a body
    [[nodiscard]] bool checkEquipIsLoadFinish() const;  // and all that belongs to its equipment

  protected:
    enum Layer { kBody = 0, kWeaponLayer = 3, kSecondBody = 4, kBackLayer = 7, kShieldLayer = 8, kLayers = 11 };

    explicit PlayerSprite(u8 gender);
    /// The sheets of what it wears, with "%s" for their number.
    [[nodiscard]] virtual std::string getEquipFile() const;
    /// An action as it is, without the rules of setAction.
    void play(int action);
    /// Wears the same and stands in the same frame.
    void becomeLike(const PlayerSprite& other);
    [[nodiscard]] FrameEffectNode& layer(Layer which) const { return *layers_[which]; }

  private:
    [[nodiscard]] int rowOf(int action, int facing) const;
    [[nodiscard]] u32 defaultItem(int slot) const;
    [[nodiscard]] bool isReduced() const;
    void load(Layer which, u32 file, u32 name, bool pinned, float level);

    void resetZorder();
    void setWeaponEffect();

    void tellOfFrame();
    void nextAction();
    YQParticleManage& particles();
    void dropParticlesIfEmpty();

    u8 gender_;
    int weaponType_ = 0;
    Equipment equipment_{};
    bool showFashion_ = true;
    bool lowResEquip_ = false;
    bool lowResHorse_ = false;
    bool hasShield_ = false;
    bool hasHorse_ = false;
    u16 horse_ = 0;
    s16 horseOffset_ = 0;
    int action_ = kWait;
    std::array<engine::Ref<FrameEffectNode>, kLayers> layers_;
    engine::Ref<FrameEffectNode> weaponEffect_;
    std::set<ChangeEquipListener*> equipListeners_;
    std::unique_ptr<YQParticleManage> particles_;
};
