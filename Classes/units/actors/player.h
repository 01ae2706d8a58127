#pragma once

#include <span>
#include <string>
#include <vector>

#include "Classes/units/actors/unit_sprite.h"

namespace engine {
class Sprite;
}
class PlayerSprite;
class YQParticleManage;

/// A player on the map: who he is, his figure, and the labels over it.
class Player : public UnitSprite {
  public:
    static Player* initPlayer();  // in the pool
    Player();
    ~Player() override;
    bool init() override;

    // ---- Who he is. Labels follow with the next setShowName. ----

    [[nodiscard]] u32 getRoleId() const { return roleId_; }
    void setRoleId(u32 id) { roleId_ = id; }
    [[nodiscard]] u8 getGender() const { return gender_; }  // 0: male
    void setGender(u8 gender);
    [[nodiscard]] u8 getNation() const { return nation_; }
    void setNation(u8 nation) { nation_ = nation; }
    void setAvatar(u8 portrait) { portrait_ = portrait; }
    [[nodiscard]] int getAge() const { return age_; }
    void setAge(int age) { age_ = age; }
    [[nodiscard]] const std::string& getPlayerName() const { return name_; }
    void setPlayerName(const std::string& name) { name_ = name; }
    void setPlayerAllName(const std::string& name) { allName_ = name; }
    [[nodiscard]] const std::string& getLegionName() const { return legionName_; }
    void setLegionName(const std::string& name) { legionName_ = name; }
    [[nodiscard]] u32 getCoupleId() const { return coupleId_; }
    void setCoupleId(u32 id) { coupleId_ = id; }
    [[nodiscard]] const std::string& getCouplesName() const { return couplesName_; }
    void setCouplesName(const std::string& name) { couplesName_ = name; }
    void setServerName(const std::string& name) { serverName_ = name; }
    void setSameServer(u8 same) { sameServer_ = same; }
    [[nodiscard]] u32 getCertification() const { return certification_; }
    void setCertification(u32 value) { certification_ = value; }
    void setBigWorldFeat(u32 feat) { bigWorldFeat_ = feat; }
    void setIsInBlack(bool on) { blacklisted_ = on; }
    void setIsSameGroup(bool on) { sameGroup_ = on; }
    void setIsSameCountry(bool on) { sameCountry_ = on; }

    // Where the device is, in degrees.
    [[nodiscard]] float getLongitude() const { return longitude; }
    void setLongitude(float degrees) { longitude = degrees; }
    [[nodiscard]] float getLatitude() const { return latitude; }
    void setLatitude(float degrees) { latitude = degrees; }
    float longitude = 0;
    float latitude = 0;

    // ---- Fighting other players ----

    enum Protection : u16 { kProtected = 1, kPvpProtection = 2, kSealProtection = 4, kReviveProtection = 8 };
    [[nodiscard]] u16 getPVPFlag() const { return protection_; }
    void setPVPFlag(u16 protection);  // a change shows in ring and labels
    [[nodiscard]] bool canPK() const { return !(protection_ & kProtected); }
    void setplayercolor(u8 state) { pvpColor_ = state; }
    [[nodiscard]] int checkPVPInfo() const { return pvpColor_ == 2 || pvpColor_ == 3 ? pvpColor_ : 1; }
    void setNameColor(int color) { nameColor_ = color; }
    static constexpr int kEnemyTouchPriority = -10;
    static constexpr int kFriendTouchPriority = -6;
    [[nodiscard]] int getUnitTouchPriority() const override {
        return isEnemy() ? kEnemyTouchPriority : kFriendTouchPriority;
    }

    // ---- What he wears: see PlayerSprite ----

    [[nodiscard]] PlayerSprite* getPlayerSprite() const { return avatar_; }  // never null
    void dress(int weaponType, bool showFashion, std::span<const u32> items);
    [[nodiscard]] std::span<const u32> getEquipArray() const;
    void setEquipArray(std::span<const u32> items);
    void changeEquip(int slot, u32 item);
    void setDefaultEquip();
    void refreshEquip();
    void reset();  // back to default clothes
    [[nodiscard]] s16 getWeaponType() const;
    void setWeaponType(s16 type);
    void addClothes(u32 item, bool pinned);
    void addWeapon(u16 item);
    void changeToLowResEquip(bool on);
    void changeToLowResHorse(bool on);

    // A mount isn't drawn, but lifts the labels by its offset.
    void setHorseData(u16 horse, s16 offset);
    [[nodiscard]] u16 getHorse() const { return horse_; }
    [[nodiscard]] s16 getHorseOffset() const { return horseOffset_; }

    void createParticleEffect(int effect, int slot);
    void removeParticleEffect(int effect, int slot);
    void createParticleEffectByArray(int count, const int* effects, const int* slots);
    [[nodiscard]] YQParticleManage* getParticleManage() const;  // null without effects
    /// The particle effects that the figure carries: their ids, and where each of them sits.
    void saveParticleEffects(std::vector<int>& ids, std::vector<int>& places) const;

    // ---- What he does ----

    [[nodiscard]] s16 getMoveSpeed() const { return moveData.speed; }
    [[nodiscard]] virtual bool isSkilling() const { return cast_.phase != Cast::kOver; }
    void setAttackWait() { getRoleShow()->setAttackWait(); }
    // Who sits takes no actions from his queue.
    void changeToSitting();
    void changeToWatting();
    [[nodiscard]] bool isSitting() const { return sitting_; }
    void useItem(float tenths);
    void jumpjump();
    void actProcess() override;
    void visit() override;
    /// On maps with few reports of the server, the players that the client leads find their own way.
    virtual void autoMoveTo(const KXPoint& /*place*/, s16 /*speed*/) {}

    u16 flyPointId = 0;         // that the server sends him through
    u16 enteredFlyPointId = 0;  // that he has stepped on
    void playerFlyAction(const KXPoint& from, const KXPoint& to) override;
    void playerDropAction(const KXPoint& from, const KXPoint& to) override;

    void toAttack() override;
    void doSkill(const SkillDisplay& display, u32 skill, Unit* target) override;
    void preFire();  // takes the stance of battle
    void toSkillFire(u8 kind) override;
    virtual bool doNextAttack();  // the second blow of a plain attack
    void spriteActionEventCall(int event) override;

    void toDeath(Unit* killer) override;
    void toDeath() { toDeath(nullptr); }
    void reborn() override;
    void removeAvatar(u16 model) override;
    using UnitSprite::updateSelf;
    virtual void updateSelf(float /*dt*/) {}  // the world calls it in each frame

    // ---- Ring and labels ----

    void setSelectedEffect(bool selected) override;
    /// After something has changed that ring or labels show.
    virtual void updateSelectEff();
    /// False hides them only while the settings don't show everybody's.
    void setShowName(bool show) override;
    [[nodiscard]] engine::Node* getNameNode() const override;
    [[nodiscard]] engine::Node* getLegionNode() const override;
    [[nodiscard]] u32 getPlayerTitle() const { return titleId_; }
    void setPlayerTitle(u32 id);      // 0: none. Shows the labels.
    void setShowLegionName(bool on);  // whether the title can be seen: a stall's sign takes its place
    void setBeautyCertificate();
    void setBigWorldFeatIcon();
    void showBackMask(bool on);  // darkens the map around him

    // ---- Only kept: nothing in the game calls these ----

    void changeHorse(u16 /*horse*/, s16 /*offset*/) {}
    [[nodiscard]] u8 getAvatar() const { return portrait_; }                        // the number of the portrait
    [[nodiscard]] const std::string& getPlayerAllName() const { return allName_; }  // what the label shows
    [[nodiscard]] const std::string& getServerName() const { return serverName_; }
    [[nodiscard]] u8 getSameServer() const { return sameServer_; }
    [[nodiscard]] u32 getBigWorldFeat() const { return bigWorldFeat_; }
    [[nodiscard]] bool getIsInBlack() const { return blacklisted_; }
    [[nodiscard]] bool isInSameGroup() const { return sameGroup_; }
    [[nodiscard]] bool isInSameCountry() const { return sameCountry_; }
    [[nodiscard]] u8 getplayercolor() const { return pvpColor_; }  // 2 and 3: marked by the server
    [[nodiscard]] int getNameColor() const { return nameColor_; }  // of the hero alone: 1 green, 2 pink, 3 red
    void setFashion(std::span<const u32> items);
    void addRoleBack(u32 item);
    void addShield(u16 item);
    void addWeaponEffect();
    void showAll();
    [[nodiscard]] bool isWaiting() const { return getRoleShow()->isWaiting(); }  // walking counts, too
    [[nodiscard]] bool isLoaded(u32 layer) const;
    [[nodiscard]] bool canStopAction() const { return getRoleShow()->canStopAction(); }
    [[nodiscard]] bool needUpdateInfo() const;  // whether they can be seen
    void resetDrawNameType() { drawnName_ = 0; }
    void updateMultiChop(u16 count);  // blows in a row; 0 hides the counter

  protected:
    /// How the hero stands to him.
    enum Stance : u8 { kFriendly = 1, kHostile = 2, kOutOfReach = 3 };
    [[nodiscard]] Stance stance() const;
    void hideLabels();
    engine::Sprite* showTitle(u32 id);  // null without its picture

    [[nodiscard]] bool canFly() const override { return true; }
    virtual void callbackPlayerFlyAction();   // he has landed
    virtual void callbackPlayerDropAction();  // he has fallen

    u8 drawnName_ = 0;  // the stance that the name was drawn for

  private:
    [[nodiscard]] int nameColorByPkMode() const;
    [[nodiscard]] int labelColor() const;
    void showLabels();
    void showBlacklistMark(const engine::Node& guildLabel, float nameY);
    void showSideFlag();
    void runCurve(const KXPoint& from, const KXPoint& bend, const KXPoint& to, void (Player::*landed)());
    void land();

    PlayerSprite* const avatar_;  // the unit's own figure
    engine::Ref<engine::Sprite> backMask_;
    bool sitting_ = false;
    bool titleVisible_ = true;
    u32 shownTitleId_ = 0;
    u8 ringStance_ = 0;

    u32 roleId_ = 0;
    u8 gender_ = 0;
    u8 nation_ = 0;
    u8 portrait_ = 0;
    u8 sameServer_ = 0;
    int age_ = 0;
    std::string name_;
    std::string allName_;
    std::string legionName_;
    std::string couplesName_;
    std::string serverName_;
    u32 coupleId_ = 0;
    u32 certification_ = 0;
    u32 titleId_ = 0;
    u32 bigWorldFeat_ = 0;
    bool blacklisted_ = false;
    bool sameGroup_ = false;
    bool sameCountry_ = false;
    u16 protection_ = 0;
    u8 pvpColor_ = 0;
    int nameColor_ = 0;
    u16 horse_ = 0;
    s16 horseOffset_ = 0;
};
