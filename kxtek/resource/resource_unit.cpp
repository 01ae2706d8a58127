/*
 * Builds what can be drawn from the records of one file and finds it by name. The image sets come
 * first, because sprites and maps are handed pointers to them. Later unload() and reload() change
 * only the textures inside the sets, never the objects, so these pointers stay good. The records
 * and the drawable objects are searched by the same find templates.
 */
#include "kxtek/resource/resource_unit.h"

#include "engine/base/log.h"
#include "kxtek/graphics/bricks.h"
#include "kxtek/graphics/map_data.h"
#include "kxtek/graphics/sprite_data.h"

namespace {

template <class Thing>
const Thing* pointerTo(const Thing& thing) {
    return &thing;
}
// Chosen for tables that own their things through pointers, while the other overload serves the
// reader's tables of plain records. Thus find() returns a plain pointer for both.
template <class Thing>
Thing* pointerTo(const std::unique_ptr<Thing>& thing) {
    return thing.get();
}

template <class Table>
auto find(const Table& table, const std::string& name) -> decltype(pointerTo(table.begin()->second)) {
    const auto found = table.find(name);
    return found == table.end() ? nullptr : pointerTo(found->second);
}

template <class Groups>
auto find(const Groups& groups, const std::string& group, const std::string& name) {
    const auto* const table = find(groups, group);
    return table ? find(*table, name) : nullptr;
}

// The return type is spelled out because `found` and nullptr would otherwise be deduced as two
// different types.
template <class Groups>
auto findInAny(const Groups& groups, const std::string& name) -> decltype(find(groups, name, name)) {
    for (const auto& [group, table] : groups)
        if (auto* const found = find(table, name)) return found;
    return nullptr;
}

}  // namespace

// With deferLoad the unit starts as unloaded, which lets the first reload() past its guard. The
// body must use reader_, as `reader` has been moved from.
KXResourceUnit::KXResourceUnit(std::shared_ptr<const KXReaderBase> reader, bool deferLoad)
    : reader_(std::move(reader)), unloaded_(deferLoad) {
    for (const auto& [name, record] : reader_->getImages()) {
        const auto& images = images_[name] = KXBricks::create(record, reader_->getFilePath());
        if (!deferLoad) images->init();
    }
    // getImages() searches images_, so the loop above must be finished. It gives null for a set
    // that the file doesn't have, and the sprite is then made with null.
    for (const auto& [imagesName, records] : reader_->getSprites())
        for (const auto& [name, record] : records)
            sprites_[imagesName][name] = std::make_unique<KXSpriteData>(record, getImages(imagesName));
    for (const auto& [imagesName, records] : reader_->getMaps())
        for (const auto& [name, record] : records)
            maps_[imagesName][name] = std::make_unique<KXMapData>(record, getImages(imagesName));
}

KXResourceUnit::~KXResourceUnit() = default;

void KXResourceUnit::unload() {
    // The exchange sets the flag and tells its old value, so a second unload() in a row does
    // nothing.
    if (std::exchange(unloaded_, true)) return;
    for (const auto& [name, images] : images_) images->unload();
}

void KXResourceUnit::reload() {
    // For a loaded unit this is one test of a flag, cheap enough to be called at each draw.
    if (!std::exchange(unloaded_, false)) return;
    for (const auto& [name, images] : images_) images->reload();
}

void KXResourceUnit::loadNextPicture() {
    // Stops at the first set that reports success. The flag stays as it is, so a later reload()
    // still goes through all sets.
    for (const auto& [name, images] : images_)
        if (images->loadNextPicture()) return;
}

int KXResourceUnit::getPictureCount() const {
    int count = 0;
    for (const auto& [name, images] : images_) count += images->getPictureCount();
    return count;
}

// Asks the sets themselves and not unloaded_. A file without image sets counts as loaded.
bool KXResourceUnit::isLoaded() const {
    for (const auto& [name, images] : images_)
        if (!images->isLoaded()) return false;
    return true;
}

u64 KXResourceUnit::getMemSize() const {
    u64 bytes = 0;
    for (const auto& [name, images] : images_) bytes += images->getOPMemory();
    return bytes;
}

void KXResourceUnit::renderResouce() {
    // YQResourceManager answers with reload(), so this call can bring the textures of an unloaded
    // unit back. Without a listener no use is noted.
    if (renderListener_)
        renderListener_->onRenderResource(this);
    else
        engine::logDebug("out of control resource");
}

KXBricks* KXResourceUnit::getImages(const std::string& name) const { return find(images_, name); }

const KXSpriteData* KXResourceUnit::getSpriteData(const std::string& imagesName, const std::string& name) const {
    return find(sprites_, imagesName, name);
}
const KXSpriteData* KXResourceUnit::getSpriteData(const std::string& name) const { return findInAny(sprites_, name); }
const KXMapData* KXResourceUnit::getMapData(const std::string& imagesName, const std::string& name) const {
    return find(maps_, imagesName, name);
}
const KXMapData* KXResourceUnit::getMapData(const std::string& name) const { return findInAny(maps_, name); }

// The getSet methods search the reader's records, which live as long as the unit because it shares
// the reader.
const KXImageConfig* KXResourceUnit::getSetImages(const std::string& name) const {
    return find(reader_->getImages(), name);
}
const KXSpriteConfig* KXResourceUnit::getSetSprite(const std::string& imagesName, const std::string& name) const {
    return find(reader_->getSprites(), imagesName, name);
}
const KXSpriteConfig* KXResourceUnit::getSetSprite(const std::string& name) const {
    return findInAny(reader_->getSprites(), name);
}
const MapConfig* KXResourceUnit::getSetMap(const std::string& imagesName, const std::string& name) const {
    return find(reader_->getMaps(), imagesName, name);
}
const MapConfig* KXResourceUnit::getSetMap(const std::string& name) const {
    return findInAny(reader_->getMaps(), name);
}
const KXWorldConfig* KXResourceUnit::getSetWorld(const std::string& name) const {
    return find(reader_->getWorlds(), name);
}
