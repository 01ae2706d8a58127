/*
 * A collection of helpers for the interface: colours, number and time texts, settings, scripts,
 * checks on the player, effects on widgets, and skills and damage for the offline prologue. Most
 * of them stand alone and take what they need from other singletons. The state kept here is the
 * instance itself and the settings files already read, which are dropped when new files arrive.
 * The effect methods share makeEffect, which builds and starts an effect that the caller then adds
 * to its target.
 */
#include "Classes/ui/util/kx_util_ext.h"

#include <algorithm>
#include <cstdlib>
#include <map>

#include "Classes/app/game_scene.h"
#include "Classes/app/main_controller.h"
#include "Classes/settings/public_const.h"
#include "Classes/settings/text_parse.h"
#include "Classes/store/damaged_data.h"
#include "Classes/store/pack.h"
#include "Classes/store/running.h"
#include "Classes/store/skill_fast.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/text.h"
#include "Classes/ui/util/formulas.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/ui_edit/simple_animat.h"
#include "engine/base/utf8.h"
#include "engine/lua/lua_engine.h"
#include "kxtek/base/random.h"
#include "kxtek/base/strings.h"
#include "kxtek/files/ini.h"
#include "kxtek/files/load_data.h"
#include "kxtek/graphics/color.h"
#include "kxtek/resource/resource_manager.h"

KXUtilExt* KXUtilExt::getInstance() {
    // The pool owns the object and instance_ only points to it. The destructor clears the pointer,
    // so that a later call makes a new object and doesn't return a dead one; callers shouldn't
    // keep the pointer either.
    if (!instance_) instance_ = engine::autoreleased(new KXUtilExt);
    return instance_;
}

KXUtilExt::~KXUtilExt() { instance_ = nullptr; }

// ---- Colours ----

engine::Color3 KXUtilExt::getColor3B(int rgb) const {
    // Takes 0xRRGGBB, and the casts cut off the higher bits: 0xFFCC66 gives 255, 204 and 102.
    return {static_cast<u8>(rgb >> 16), static_cast<u8>(rgb >> 8), static_cast<u8>(rgb)};
}

Color KXUtilExt::getColor(int rgb, int alpha) const {
    Color color;
    color.setARGB(static_cast<u32>(rgb));
    // Set after setARGB, so that the alpha argument (0 to 255) decides and not the top byte of
    // rgb, which is 0 for a plain 0xRRGGBB.
    color.a = static_cast<float>(alpha) / 255;
    return color;
}

// ---- Texts ----

int KXUtilExt::getStringNum(const std::string& text) const {
    return static_cast<int>(engine::utf8::count(text.c_str()));
}

// Gives what stands between the key and the next bar: "id=1001|" with the key "id=" gives "1001".
// The key has to include its "=". A missing key and a missing bar both give an empty text.
std::string KXUtilExt::keyGetString(const std::string& text, const std::string& key) const {
    std::size_t start = text.find(key);
    if (start == std::string::npos) return {};
    start += key.size();
    const std::size_t bar = text.find('|', start);
    return bar == std::string::npos ? std::string() : text.substr(start, bar - start);
}

// Without a bracket find returns npos, and substr then keeps the whole name.
std::string KXUtilExt::nameRemoveServerFlag(const std::string& name) const { return name.substr(0, name.find('[')); }

std::string KXUtilExt::numToString(u32 number) const {
    constexpr TextId kTenThousandsEnd{1, 215};
    if (number <= 999'999) return uintToString(number);
    // Rounds to the nearest ten thousand: 1234567 shows 123 and 1235000 shows 124, each with the
    // ending. Looking at the remainder, and not adding 5000 first, keeps the greatest u32 values
    // from overflowing.
    return uintToString(number / 10'000 + (number % 10'000 >= 5'000)) + kTenThousandsEnd.str();
}

namespace {

/// From the greatest unit down to the smallest one that shows, which is rounded up. What is short is told in that one
/// alone. The units are seconds, minutes, hours and days.
std::string spellTime(int seconds, int smallest, int greatest, auto word) {
    constexpr struct {
        int seconds;
        int shortTime;  // up to this much
    } kUnits[] = {{1, 60}, {60, 3'600}, {3'600, 86'400}, {86'400, 2'592'000}};
    // Used as an index into kUnits, so it is forced into the range that this caller has words for.
    smallest = std::clamp(smallest, 0, greatest);
    const bool isShort = seconds <= kUnits[smallest].shortTime;
    std::string text;
    // A short time takes a single round, with the smallest unit. A longer one goes down from the
    // greatest: 3661 seconds with minutes as the smallest unit leave 61 after the hour, and those
    // round up to 2 minutes.
    for (int unit = isShort ? smallest : greatest; unit >= smallest; --unit) {
        const int size = kUnits[unit].seconds;
        const bool isLast = unit == smallest;
        const int count = seconds / size + (isLast && seconds % size != 0);
        // A count of 0 is normally left out, but a short time has to show something, and a last
        // unit above seconds shows its 0 too: 7200 down to minutes is 2 hours and 0 minutes, while
        // 120 down to seconds is just 2 minutes.
        if (count > 0 || isShort || (isLast && unit > 0)) text += intToString(count) + word(unit);
        seconds %= size;
    }
    return text;
}

}  // namespace

// The unit is a small number held in a char, 0 for seconds up to 3 for days, and not a letter.
// kWords has the same order as kUnits.
std::string KXUtilExt::secondToString(int seconds, char unit) const {
    constexpr int kWords[] = {63, 161, 75, 76};
    return spellTime(seconds, unit, 3, [&](int shown) { return TextParse::getString(1, kWords[shown]); });
}

std::string KXUtilExt::secondToStringInEngLish(int seconds, char unit) const {
    // Minutes are the greatest unit here and may pass 60: 3661 with unit 0 reads "61M1S".
    return spellTime(seconds, unit, 1, [](int shown) { return shown == 0 ? "S" : "M"; });
}

// ---- Settings and scripts ----

namespace {

/// The files of "config/" that were asked for.
struct KeptConfigs {
    std::map<std::string, IniSimpleToolA, std::less<>> files;
    int patchedFiles = 0;
} configs;

}  // namespace

std::string KXUtilExt::getStringByConfig(const std::string& file, const std::string& section, const std::string& key,
                                         const std::string& byDefault) const {
    // Must come before the lookup, since clearing the map would invalidate the place found in it.
    if (newFilesHaveCome(configs.patchedFiles)) releaseConfigs();
    const auto [place, isNew] = configs.files.try_emplace(file);
    // Loaded only when the entry is new. A file that fails to load keeps its entry as well, so it
    // isn't opened again for each key.
    if (isNew) place->second.LoadFile(("config/" + file + ".ini").c_str());
    const std::string value = place->second.GetValue(section.c_str(), key.c_str(), "");
    // A key with an empty value counts as missing and gives the default.
    return value.empty() ? byDefault : value;
}

void KXUtilExt::releaseConfigs() { configs.files.clear(); }

// Reads no file, but hands fixed values to PublicConst.
void KXUtilExt::readConfig() const {
    PublicConst* const build = PublicConst::getInstance();
    build->setSVN("null");
    build->setUpdateVer(2300059);
    build->setShowVer("1.0.10");
    build->setPlatform(1);
}

std::string KXUtilExt::loadStringData(const std::string& path) const {
    const LoadedFile file(path);
    // Copied, because the file's data goes away with the local object. A file that can't be read
    // looks the same as an empty one.
    return file ? std::string(file.data(), file.size()) : std::string();
}

// Loads the source anew on each call, unlike runFormulas, which keeps the compiled script.
bool KXUtilExt::excuteLuaFile(const std::string& path) const {
    return engine::LuaEngine::defaultEngine()->executeString(loadStringData(path), path);
}

// The name is ignored: whatever is passed, the same function is called.
int KXUtilExt::excuteLuaFile_(const std::string& path, const std::string& /*name*/, int a, int b) const {
    return callFormula(path, "get_max_exp_by_equip_pos", a, b);
}

// ---- The player ----

bool KXUtilExt::isFuncUnlocked(int id) const {
    const sFuncUnLockCache& unlocked = store().funcUnlockCache;
    // Either list is enough. They hold different records, with the id in a different field.
    return std::any_of(unlocked.headFuncs.begin(), unlocked.headFuncs.end(),
                       [id](const sHeadFuncInfo& function) { return function.id == id; }) ||
           std::any_of(unlocked.toolBarFuncs.begin(), unlocked.toolBarFuncs.end(),
                       [id](const sToolBarFuncInfo& function) { return function.funcId == id; });
}

bool KXUtilExt::isExistEquipWithPart(int part) const {
    const Pack* const worn = store().getEquipPack();
    // Without a pack nothing counts as worn. The part is the item's place in the pack.
    return worn && worn->getItem(part);
}

void KXUtilExt::parseStringAndShowRecharge(int value) const {
    constexpr TextId kRechargeLevels{5, 96}, kRechargePage{5, 97}, kRechargeLevelsState{5, 98};
    GameScene* const scene = GameScene::getInstance();
    if (!scene || !scene->getGameWorld() || kRechargeLevelsState.str() != "open") return;
    std::vector<int>& triggers = scene->getGameWorld()->rechargeTriggers;
    // The levels, such as "10;20;30", are split once and then kept in the game world, so a new
    // world reads them again. Empty pieces, as after a last ";", are skipped.
    if (triggers.empty())
        for (const std::string& trigger : stringSplit(kRechargeLevels.str(), ";"))
            if (!trigger.empty()) triggers.push_back(stringToInt(trigger));
    if (std::find(triggers.begin(), triggers.end(), value) != triggers.end())
        scene->showRechargeLayer(/*closeCurrent=*/false, stringToInt(kRechargePage.str()));
}

// ---- Effects on widgets ----

namespace {

/// Null when there is no such effect.
SimpleAnimat* makeEffect(const std::string& file, const std::string& sprite, bool loop, const engine::Point& place) {
    auto* const effect = SimpleAnimat::createFromPathAndSrcId(YQResourceManager::getInstance(), file, sprite);
    if (!effect) return nullptr;
    effect->setEnableCyc(loop);
    // An effect that doesn't loop ends its life with its playing; a looping one stays until
    // something else removes it.
    effect->setLifeEndWithPlayEnd(!loop);
    effect->setPosition(place);
    effect->play(/*restart=*/false);
    return effect;
}

bool addPrizeEffect(engine::Node* target, int tag, float scale, engine::Point offset) {
    // The tag marks the effect on its target, so a second call adds nothing. False therefore means
    // that it is already there as well as that it couldn't be made.
    if (!target || target->getChildByTag(tag)) return false;
    SimpleAnimat* const effect =
        makeEffect("uieffect/effect_000245/output/effect.xml", "000245", /*loop=*/true, middleOf(target) + offset);
    if (!effect) return false;
    effect->setScale(scale);
    target->addChild(effect, 0, tag);
    return true;
}

}  // namespace

SimpleAnimat* KXUtilExt::addCompentEffect(engine::Node* target, const std::string& effectFile,
                                          const std::string& sprite, bool loop, const EffectPlace& place) const {
    constexpr int kUsualTag = 10009;
    if (!target) return nullptr;
    engine::Point at = place.at;
    // A point of zeros stands for "not given" and means the middle of the target. Only then does
    // place.y count: with y 25 the effect sits at the middle's x and at height 25.
    if (at == engine::Point{}) {
        at = middleOf(target);
        if (place.y != 0) at.y = place.y;
    }
    SimpleAnimat* const effect = makeEffect(effectFile, sprite, loop, at);
    if (!effect) return nullptr;
    if (place.flipY) effect->setScaleY(-1);
    const int tag = place.tag == 0 ? kUsualTag : place.tag;
    // The tag is also the drawing order, so the usual 10009 lies above children with small orders.
    // Nothing looks for an earlier effect with this tag; each call adds another one.
    target->addChild(effect, tag, tag);
    return effect;
}

// The target must exist here and in the next two methods; only addCompentEffect and the prize
// effects check for null.
void KXUtilExt::addSelfEquipEffect(engine::Node* target) const {
    if (auto* const effect = makeEffect("uieffect/zhuangbeikuang/zhuangbeikuang.xml", "zhuangbeikuang", /*loop=*/false,
                                        middleOf(target)))
        target->addChild(effect);
}

void KXUtilExt::addRoleBottomHaloEffect(engine::Node* target, float scale) const {
    auto* const effect =
        makeEffect("uieffect/juese_fazhen/juese_fazhen.xml", "juese_fazhen", /*loop=*/true, middleOf(target));
    if (!effect) return;
    effect->setScale(scale);
    target->addChild(effect);
}

void KXUtilExt::addAvengeFireBuffEffect(engine::Node* target) const {
    auto* const effect =
        makeEffect("uieffect/zhanhuo/output/zhanhuo.xml", "zhanhuo", /*loop=*/true, {middleOf(target).x, 25});
    if (!effect) return;
    effect->setScaleY(-1);
    // The order -1 puts it beneath the target's children of order 0 and above.
    target->addChild(effect, -1);
}

bool KXUtilExt::drawPrizeAnim(engine::Node* target, int tag) const { return addPrizeEffect(target, tag, 0.7f, {}); }

bool KXUtilExt::drawPrizeAnimOL(engine::Node* target, int tag) const {
    return addPrizeEffect(target, tag, 0.8f, {-4, -4});
}

// ---- The offline prologue ----

engine::Ref<SkillFast> KXUtilExt::xmlCreateFast(bool available, u8 type, u32 id) const {
    // Despite the method's name the source is an INI file, read anew on each call. The skill with
    // id 7 is in the section "fast_7"; only availability, type and id come from the caller.
    IniSimpleToolA file;
    file.LoadFile("res://singleMap.ini");
    const std::string section = "fast_" + uintToString(id);
    const auto real = [&](const char* key) { return static_cast<float>(file.GetDoubleValue(section.c_str(), key)); };
    // Narrow fields keep the low bits.
    const auto read = [&]<class Field>(const char* key, Field& field) {
        // Goes through s64 because converting a double straight to a narrow integer is undefined
        // when the value doesn't fit. From s64 the result is defined: 300 in a u8 field would
        // become 44.
        field = static_cast<Field>(static_cast<s64>(file.GetDoubleValue(section.c_str(), key)));
    };

    auto skill = engine::Ref<SkillFast>::adopt(new SkillFast);
    skill->setAvailable(available);
    skill->setType(type);
    skill->id = id;
    skill->castable = 1;
    skill->num = 0xFFFF;
    skill->show.name = file.GetValue(section.c_str(), "name", "");
    skill->size = {real("w"), real("h")};
    SkillDisplay& display = skill->display;
    display.channelTime = real("channelTime");
    display.coolDownTime = real("coolDownTime");
    read("mp", skill->mp);
    read("lv", skill->show.lv);
    read("icon", skill->show.icon);
    read("targetType", skill->targetType);
    read("targetRange", skill->targetRange);
    read("state", skill->state);
    read("chargeTime", display.chargeTime);
    read("chargeEffect0", display.chargeEffect0);
    read("chargeEffect1", display.chargeEffect1);
    read("channelEffect0", display.channelEffect0);
    read("channelEffect1", display.channelEffect1);
    read("skillEffect0", display.skillEffect0);
    read("skillEffect1", display.skillEffect1);
    read("flyEffect0", display.flyEffect0);
    read("flyEffect1", display.flyEffect1);
    read("castType", display.castType);
    read("targetAnim", display.targetAnim);
    read("targetsound", display.targetsound);
    return skill;
}

std::unique_ptr<DamagedData> KXUtilExt::createDmg(int minDamage, int maxDamage, int critChance, int defence,
                                                  int percent, int addition) const {
    constexpr int kWhole = 10'000;
    auto damage = std::make_unique<DamagedData>();
    // The percentage counts in ten-thousandths. A roll of 200 at 15000 gives 300; with addition 10
    // and defence 50 that leaves 260. The product is taken in s64, because two large ints would
    // overflow.
    const s64 value = s64{percent} * getRandomInt(minDamage, maxDamage) / kWhole + addition - defence;
    // Defence that eats up the whole damage makes it a miss in kind, and no critical roll takes
    // place.
    if (value <= 0) {
        damage->kind = DamagedData::kNothing;
        return damage;
    }
    damage->kind = DamagedData::kHit;
    damage->critical = getRandomInt(0, kWhole) <= critChance;
    const double shown = static_cast<double>(value) * (damage->critical ? 1.5 : 1);
    // A critical 260 becomes 390, and fractions are cut off. The cap is applied while the number
    // is still a double, since a cast of something greater than u32 holds would be undefined.
    damage->value = static_cast<u32>(std::min(shown, double{UINT32_MAX}));
    return damage;
}
