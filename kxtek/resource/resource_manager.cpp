/*
 * Decides which units have their textures in memory. Requests and draws end in
 * KXResInfoT::reload(), which notes the current frame and brings unloaded textures back;
 * endRender() then unloads what has been idle too long for the free memory, unless it is pinned,
 * kept or at level 100. The levels hold for one frame: beginRender() zeroes them, so it has to
 * come before the draws that raise them.
 */
#include "kxtek/resource/resource_manager.h"

#include <algorithm>

#include "engine/base/log.h"
#include "kxtek/base/strings.h"
#include "kxtek/files/load_data.h"

namespace {

YQResourceManager* instance = nullptr;

// Levels of importance.
constexpr u32 kFigureLevel = 80;
constexpr u32 kProtectedLevel = 100;

constexpr u32 kIdle = 30;  // frames
constexpr u32 kLongestIdleness = 180000;

/// How many frames a unit may go undrawn, by the mebibytes that are free.
u32 longestIdleness(int freeMemory) {
    // The bounds themselves belong to the stricter step: 40 free gives 1800 frames, 35 gives 900
    // and 20 gives 300.
    if (freeMemory > 49) return kLongestIdleness;
    if (freeMemory > 35) return 1800;
    return freeMemory > 20 ? 900 : 300;
}

YQResourceManager::ResType typeOf(const std::string& path) {
    static constexpr struct {
        const char* marker;
        YQResourceManager::ResType type;
    } kMarkers[] = {
        {"v2q/avatar/", YQResourceManager::Avatar},
        {"v2q/effect/", YQResourceManager::Effect},
        {"scene/", YQResourceManager::Scene},
        {"v2q/actor/", YQResourceManager::Actor},
    };
    // The first marker found anywhere in the path wins, so a path with both "v2q/effect/" and
    // "scene/" is an effect.
    for (const auto& [marker, type] : kMarkers)
        if (path.find(marker) != std::string::npos) return type;
    return YQResourceManager::Other;
}

/// Every unit of this manager is one.
KXResInfoT& infoOf(const std::unique_ptr<KXResourceUnit>& unit) { return static_cast<KXResInfoT&>(*unit); }

}  // namespace

// Keeps a reference to the manager's counter, not its value, so idleFrames() grows without any
// work per unit. A new unit starts at 0 idle frames, even when its textures are deferred.
KXResInfoT::KXResInfoT(std::shared_ptr<const KXReaderBase> records, bool deferLoad, const u32& currentFrame)
    : KXResourceUnit(std::move(records), deferLoad), currentFrame_(currentFrame), lastRenderFrame_(currentFrame) {}

// The frame is noted even if the textures are there, when the base method does nothing more.
void KXResInfoT::reload() {
    lastRenderFrame_ = currentFrame_;
    KXResourceUnit::reload();
}

YQResourceManager::YQResourceManager() : GameStudio("v2q") {}

YQResourceManager* YQResourceManager::getInstance(bool create) {
    if (!instance && create) instance = new YQResourceManager;
    return instance;
}

// The pointer is cleared before the delete, so getInstance(false) gives null during the
// destruction. Calling this without an instance is harmless.
void YQResourceManager::release() { delete std::exchange(instance, nullptr); }

std::unique_ptr<KXResourceUnit> YQResourceManager::createUnit(Records records, bool deferLoad) {
    auto unit = std::make_unique<KXResInfoT>(std::move(records), deferLoad, frameCounter_);
    unit->setRenderListener(this);
    return unit;
}

// ---- Requests ----

KXResourceUnit* YQResourceManager::addResource(const std::string& path) {
    // A unit that was already there comes back as it is, perhaps unloaded, hence the reload().
    KXResourceUnit* const unit = GameStudio::addResource(path);
    if (unit) unit->reload();
    return unit;
}

KXResourceUnit* YQResourceManager::getResource(const std::string& path) {
    KXResourceUnit* const unit = GameStudio::getResource(path);
    if (unit) unit->reload();
    return unit;
}

KXResInfoT* YQResourceManager::getEffectResource(const std::string& name) {
    auto* const unit = static_cast<KXResInfoT*>(GameStudio::getEffectResource(name));
    if (unit) unit->pinned = true;
    return unit;
}
KXResInfoT* YQResourceManager::getActorResource(const std::string& name) {
    KXResourceUnit* const unit = GameStudio::getActorResource(name);
    // Level 80 holds against releaseRes() with a lower level, but not against the sweep in
    // endRender(), which takes units up to 99. A null unit is ignored.
    setResourceInfo(unit, /*keep=*/false, kFigureLevel);
    return static_cast<KXResInfoT*>(unit);
}
KXResInfoT* YQResourceManager::getAvatarResource(const std::string& name) {
    KXResourceUnit* const unit = GameStudio::getAvatarResource(name);
    setResourceInfo(unit, /*keep=*/false, kFigureLevel);
    return static_cast<KXResInfoT*>(unit);
}

// ---- Use ----

void YQResourceManager::onRenderResource(KXResourceUnit* unit) {
    if (auto* const info = dynamic_cast<KXResInfoT*>(unit)) info->reload();
}

void YQResourceManager::setResourceInfo(KXResourceUnit* unit, bool keep, u32 level) {
    auto* const info = dynamic_cast<KXResInfoT*>(unit);
    if (!info) return;
    // Both values only rise. A later call with keep false doesn't undo an earlier true, and a draw
    // at level 80 doesn't lower a unit that another put at 100.
    info->keepLoaded |= keep;
    info->level = std::max(info->level, level);
}

void YQResourceManager::doCleanAllResInfo() {
    for (const auto& [path, unit] : units_) infoOf(unit).level = 0;
}

void YQResourceManager::endRender() {
    // The sweep comes before the count, so a unit used in this frame has 0 idle frames. With a
    // limit of 300, one last used in frame 10 goes at the end of frame 311.
    doCleanMemStategy();
    ++frameCounter_;
}

void YQResourceManager::doCleanMemStategy() {
    unloadIdle(getFreeMemory_ ? longestIdleness(getFreeMemory_()) : kLongestIdleness, kProtectedLevel - 1);
}

void YQResourceManager::releaseRes(u32 level) { unloadIdle(kIdle, level); }

void YQResourceManager::unloadIdle(u32 frames, u32 highestLevel) {
    for (const auto& [path, unit] : units_) {
        const KXResInfoT& info = infoOf(unit);
        if (!info.keepLoaded && !info.pinned && info.level <= highestLevel && info.idleFrames() > frames)
            unit->unload();
    }
}

void YQResourceManager::reloadAll() {
    for (const auto& [path, unit] : units_) unit->unload();
}

void YQResourceManager::ClearByResType(ResType type, bool destroy) {
    if (type == NoType) return;
    std::erase_if(units_, [type, destroy](const auto& entry) {
        const auto& [path, unit] = entry;
        const KXResInfoT& info = infoOf(unit);
        const ResType its = typeOf(path);
        // typeOf() never answers Particle, so this test alone selects particles: pinned units
        // whose path has none of the markers.
        const bool isParticle = type == Particle && its == Other && info.pinned;
        if (its != type && !isParticle) return false;
        const bool ends = destroy || isParticle;
        engine::logInfo(isParticle ? "Destory Particle \t%s" : ends ? "Destory \t%s" : "Unload \t%s", path.c_str());
        if (!ends && !info.pinned && info.idleFrames() > kIdle) unit->unload();
        return ends;
    });
}

// ---- The editor's lists ----

void YQResourceManager::loadSceneList() {
    std::vector<std::string> lines;
    loadSplitWithLine((root_ + "/project.v2q.save/scenes/scene.list").c_str(), lines);
    for (const std::string& line : lines) {
        // A line without "?name=" is skipped, and a later line for the same number replaces the
        // earlier one.
        const std::vector<std::string> parts = stringSplit(line, "?name=");
        if (parts.size() > 1) particleFiles_[stringToInt(stringTrimNumber(parts[1]))] = stringTrim(parts[0]);
    }
}

std::string YQResourceManager::getParticleFile(const std::string& scene) const {
    // The name goes through stringToInt() like the keys did, so the two compare as numbers.
    const auto found = particleFiles_.find(stringToInt(scene));
    return found == particleFiles_.end() ? std::string() : found->second;
}

void YQResourceManager::initCaches() {
    initCache("avatar", "item.xml");
    initCache("effect", "effect.xml");
}

void YQResourceManager::initCache(const std::string& kind, const std::string& fileName) {
    std::vector<std::string> lines;
    loadSplitWithLine((root_ + "/project.v2q.save/resources/" + kind + "_list.list").c_str(), lines);
    for (const std::string& line : lines) {
        const std::vector<std::string> parts = stringSplit(line, ";");
        // For the kind "avatar" a line "7;hero" leads to "/avatar/hero/output/item.xml" under the
        // root. cacheResource() doesn't call reload(), so no textures are loaded here.
        if (parts.size() > 1) cacheResource(root_ + "/" + kind + "/" + parts[1] + "/output/" + fileName);
    }
}
