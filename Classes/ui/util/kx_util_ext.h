#pragma once

#include <memory>
#include <string>

#include "Classes/ui/helper/money_bar.h"
#include "kxtek/base/int_types.h"

class DamagedData;
class SimpleAnimat;
class SkillFast;
struct Color;

/// Where an effect stands on its node.
struct EffectPlace {
    engine::Point at{};  // the middle of the node while this is (0, 0)
    float y = 0;         // in place of the middle's height
    int tag = 0;         // the z-order too; 0 stands for 10009
    bool flipY = false;
};

/// Small things that many panels need, those of its bases among them: `KXUtilExt::getInstance()->numToString(hp)`. The
/// instance is that of the frame: it keeps nothing from one to the next, and nobody keeps it. GL thread.
class KXUtilExt : public MoneyBar {
  public:
    static KXUtilExt* getInstance();
    ~KXUtilExt() override;

    // ---- Colours, from 0xRRGGBB ----

    [[nodiscard]] engine::Color3 getColor3B(int rgb) const;
    [[nodiscard]] Color getColor(int rgb, int alpha) const;  // alpha 0 to 255

    // ---- Texts ----

    [[nodiscard]] int getStringNum(const std::string& text) const;  // characters, not bytes
    /// From a million on in units of ten thousand.
    [[nodiscard]] std::string numToString(u32 number) const;
    /// The unit is the smallest one that shows, rounded up: 0 seconds, 1 minutes, 2 hours, 3 days.
    [[nodiscard]] std::string secondToString(int seconds, char unit) const;

    // ---- What an item's operation flags allow ----

    [[nodiscard]] static bool canUse(u32 flags) { return flags & 0x4; }
    [[nodiscard]] static bool canComposeEquip(u32 flags) { return flags & 0x8; }
    [[nodiscard]] static bool canMail(u32 flags) { return flags & 0x10; }
    [[nodiscard]] static bool canSell(u32 flags) { return flags & 0x20; }
    [[nodiscard]] static bool canRepair(u32 flags) { return flags & 0x100; }
    [[nodiscard]] static bool canDepose(u32 flags) { return flags & 0x200; }
    [[nodiscard]] static bool canAuction(u32 flags) { return flags & 0x400; }
    [[nodiscard]] static bool canFashionRenew(u32 flags) { return flags & 0x800; }
    [[nodiscard]] static bool canFashionComp(u32 flags) { return flags & 0x1000; }
    [[nodiscard]] static bool canLettering(u32 flags) { return flags & 0x10000; }
    [[nodiscard]] static bool canGemChange(u32 flags) { return flags & 0x20000; }

    // ---- Settings and scripts ----

    /// A value of "config/FILE.ini". The default stands for a missing file, a missing key and an empty value. A file is
    /// read once, and again after releaseConfigs() or when patch archives have come.
    [[nodiscard]] std::string getStringByConfig(const std::string& file, const std::string& section,
                                                const std::string& key, const std::string& byDefault) const;
    static void releaseConfigs();
    void readConfig() const;  // at launch: the versions, until the settings say otherwise
    [[nodiscard]] std::string loadStringData(const std::string& path) const;  // a whole file; empty without one
    bool excuteLuaFile(const std::string& path) const;  // true when it ran to its end, or isn't there

    // ---- The player. All answer false while nobody plays. ----

    [[nodiscard]] bool isExistEquipWithPart(int part) const;
    /// Opens the recharge offer when the value, such as the id of a task, is one that text 5/96 names.
    void parseStringAndShowRecharge(int value) const;

    // ---- Effects on widgets. Where there is no such effect, nothing is added. ----

    /// One that doesn't loop goes when it has been played. Null when nothing was added.
    SimpleAnimat* addCompentEffect(engine::Node* target, const std::string& effectFile, const std::string& sprite,
                                   bool loop, const EffectPlace& place = {}) const;
    void addSelfEquipEffect(engine::Node* target) const;
    void addRoleBottomHaloEffect(engine::Node* target, float scale) const;
    void addAvengeFireBuffEffect(engine::Node* target) const;

    // ---- The offline prologue ----

    /// The quick slot of a skill, from its section in "res://singleMap.ini".
    [[nodiscard]] engine::Ref<SkillFast> xmlCreateFast(bool available, u8 type, u32 id) const;
    /// Rolls one hit. Chance and percentage count in parts of 10,000.
    [[nodiscard]] std::unique_ptr<DamagedData> createDmg(int minDamage, int maxDamage, int critChance, int defence,
                                                         int percent, int addition) const;

    // ---- Only kept: nothing in the game calls these ----

    /// The fields of a link, such as "ird=" of "ird=12|": what stands between the key and the next bar. Empty when one
    /// of them is missing.
    [[nodiscard]] std::string keyGetString(const std::string& text, const std::string& key) const;
    /// A player's name as it was before the "[" with his server.
    [[nodiscard]] std::string nameRemoveServerFlag(const std::string& name) const;
    /// "2M5S"; units 0 and 1 alone.
    [[nodiscard]] std::string secondToStringInEngLish(int seconds, char unit) const;
    /// Runs the file and then its function "get_max_exp_by_equip_pos"; 0 when that fails.
    int excuteLuaFile_(const std::string& path, const std::string& name, int a, int b) const;
    [[nodiscard]] bool isFuncUnlocked(int id) const;

    // False when the node has a child with the tag already.
    bool drawPrizeAnim(engine::Node* target, int tag) const;
    bool drawPrizeAnimOL(engine::Node* target, int tag) const;

  private:
    KXUtilExt() = default;

    inline static KXUtilExt* instance_ = nullptr;
};
