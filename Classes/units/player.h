/*
 * Keeps what is known of a player beside what UnitSprite holds. The setters only store: none of
 * them checks its value, derives another field from it or touches the picture, so a new look has
 * to be shown by other code. Numbers start at 0 and names empty, which can't be told from a value
 * that was set to that.
 */
#pragma once

#include <array>
#include <string>
#include <vector>

#include "Classes/units/unit_sprite.h"

/// The figure of a player.
class Player : public UnitSprite {
  public:
    using EquipArray = std::array<u32, 21>;  // what each part looks like

    [[nodiscard]] u8 getGender() const { return gender_; }  // 0: male
    void setGender(u8 gender) { gender_ = gender; }
    [[nodiscard]] u8 getNation() const { return nation_; }
    void setNation(u8 nation) { nation_ = nation; }
    [[nodiscard]] u8 getAvatar() const { return avatar_; }  // the number of the portrait
    void setAvatar(u8 avatar) { avatar_ = avatar; }
    [[nodiscard]] int getAge() const { return age_; }
    void setAge(int age) { age_ = age; }
    [[nodiscard]] const std::string& getPlayerName() const { return name_; }
    void setPlayerName(const std::string& name) { name_ = name; }
    [[nodiscard]] const std::string& getPlayerAllName() const { return allName_; }  // what the label shows
    // Independent of name_: a change of one leaves the other as it was, so both have to be set.
    void setPlayerAllName(const std::string& name) { allName_ = name; }
    [[nodiscard]] u32 getCoupleId() const { return coupleId_; }
    void setCoupleId(u32 id) { coupleId_ = id; }
    [[nodiscard]] const std::string& getCouplesName() const { return couplesName_; }
    void setCouplesName(const std::string& name) { couplesName_ = name; }
    [[nodiscard]] u32 getCertification() const { return certification_; }
    void setCertification(u32 value) { certification_ = value; }
    [[nodiscard]] u32 getPlayerTitle() const { return title_; }
    void setPlayerTitle(u32 id) { title_ = id; }
    [[nodiscard]] u32 getBigWorldFeat() const { return bigWorldFeat_; }
    void setBigWorldFeat(u32 feat) { bigWorldFeat_ = feat; }

    // A reference into the player: it shows later changes and must not outlive him.
    [[nodiscard]] const EquipArray& getEquipArray() const { return equips_; }
    void setEquipArray(const EquipArray& equips) { equips_ = equips; }
    [[nodiscard]] s16 getWeaponType() const { return weaponType_; }
    // Not worked out from the equipment, so a change of weapon has to set it as well.
    void setWeaponType(s16 type) { weaponType_ = type; }
    /// The particle effects that the figure carries: their ids, and where each of them sits.
    virtual void saveParticleEffects(std::vector<int>& ids, std::vector<int>& places) const {
        // The base figure carries none; both lists are emptied so that entries from an earlier
        // call don't pass for this player's.
        ids.clear();
        places.clear();
    }

    // Where the device is, in degrees.
    void setLongitude(float degrees) { longitude = degrees; }
    void setLatitude(float degrees) { latitude = degrees; }
    float longitude = 0;
    float latitude = 0;

  private:
    u8 gender_ = 0;
    u8 nation_ = 0;
    u8 avatar_ = 0;
    int age_ = 0;
    std::string name_;
    std::string allName_;
    u32 coupleId_ = 0;
    std::string couplesName_;
    u32 certification_ = 0;
    u32 title_ = 0;
    u32 bigWorldFeat_ = 0;
    EquipArray equips_{};
    s16 weaponType_ = 0;
};
