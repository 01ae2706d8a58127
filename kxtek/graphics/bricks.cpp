/*
 * Cuts numbered bricks out of textures and draws them. Loading walks the bricks in order, asks the
 * subclass through sourceOf for the image, and stores the texture and its corner coordinates in
 * the brick. Bricks of one image share a texture, which textures_ owns and the bricks merely point
 * to. Drawing looks up the brick and picks its corners by the transform code.
 */
#include "kxtek/graphics/bricks.h"

#include <set>
#include <utility>

#include "engine/base/log.h"
#include "kxtek/graphics/brick_forms.h"
#include "kxtek/graphics/graphics.h"
#include "kxtek/texture/texture_2d_ext.h"

namespace {

// Sets alive now, for the debug log.
int liveSets = 0;

// Just the beginning of the text counts. RGBA4444 takes half the memory of RGBA8888, with 16
// levels a channel.
engine::PixelFormat formatOf(const std::string& imageInfo) {
    if (imageInfo.starts_with("png24")) return engine::PixelFormat::RGBA8888;
    if (imageInfo.starts_with("png8")) return engine::PixelFormat::RGBA4444;
    return engine::kDefaultAlphaFormat;
}

/// For each transform code the corner of the brick that shows at each corner of the target, both in strip order.
constexpr unsigned char kShownCorners[8][4] = {{0, 1, 2, 3}, {2, 0, 3, 1}, {3, 2, 1, 0}, {1, 3, 0, 2},
                                               {1, 0, 3, 2}, {0, 2, 1, 3}, {2, 3, 0, 1}, {3, 1, 2, 0}};

}  // namespace

// `tile` is tested first, so a record that has it ignores total_split.
std::unique_ptr<KXBricks> KXBricks::create(const KXImageConfig& record, const std::string& directory) {
    if (record.tile) return std::make_unique<BricksClips>(record, directory);
    if (record.total_split < 1) return std::make_unique<BricksGroup>(record, directory);
    return std::make_unique<BricksSplitGroup>(record, directory);
}

KXBricks::KXBricks(const KXImageConfig& record, const std::string& directory)
    : imageName_(directory + "/" + record.name), imageEnding_("." + record.output_file), imageInfo_(record.ImageInfo) {
    for (std::size_t i = 0; i < record.x.size(); ++i)
        bricks_.push_back({KXRect(record.x[i], record.y[i], record.width[i], record.height[i])});
    engine::logDebug("+ create Tiles :%d - %s ", ++liveSets, imageName_.c_str());
}

KXBricks::~KXBricks() { engine::logDebug("- delete Tiles :%d - %s ", --liveSets, imageName_.c_str()); }

// ---- Images ----

void KXBricks::init() {
    while (nextToLoad_ < getCount()) loadNextPicture();
}

// Counts distinct files of bricks with a size, which is how often loadNextPicture returns true
// from a fresh start.
int KXBricks::getPictureCount() const {
    std::set<std::string> files;
    for (int i = 0; i < getCount(); ++i)
        if (const auto source = isActive(i) ? sourceOf(i, bricks_[i].clip) : std::nullopt) files.insert(source->file);
    return static_cast<int>(files.size());
}

// Goes on until textures_ has grown, so bricks of an image already tried don't use up a call. For
// images A, A, B the first call loads A, the second gives it to brick 1 and loads B, and the third
// returns false. A failed image counts as well, since its null entry is added too.
bool KXBricks::loadNextPicture() {
    const std::size_t before = textures_.size();
    while (nextToLoad_ < getCount() && textures_.size() == before) {
        const int i = nextToLoad_++;
        Brick& brick = bricks_[i];
        if (!isActive(i)) continue;
        const std::optional<Source> source = sourceOf(i, brick.clip);
        brick.texture = source ? load(source->file) : nullptr;
        if (!brick.texture) continue;
        // Texture coordinates are fractions of the power-of-two size: a clip at x 64, 32 wide, in
        // a texture of 256 runs from 0.25 to 0.375.
        const auto width = static_cast<float>(brick.texture->getPow2W());
        const auto height = static_cast<float>(brick.texture->getPow2H());
        const float left = source->x / width;
        const float top = source->y / height;
        const float right = (source->x + brick.clip.width) / width;
        const float bottom = (source->y + brick.clip.height) / height;
        brick.texCoords = {{{left, top}, {right, top}, {left, bottom}, {right, bottom}}};
    }
    return textures_.size() > before;
}

// The entry is made before loading and stays null on failure, so a missing file is tried once and
// not again for the next brick.
CCTexture2DExt* KXBricks::load(const std::string& file) {
    const auto [place, isNew] = textures_.try_emplace(file);
    if (isNew) {
        auto texture = std::make_unique<CCTexture2DExt>(formatOf(imageInfo_), true, GL_CLAMP_TO_EDGE);
        if (texture->initWithImageFile(imageName_ + file + imageEnding_)) place->second = std::move(texture);
    }
    return place->second.get();
}

// The texture objects stay, so the pointers in the bricks remain valid.
void KXBricks::unload() {
    for (const auto& [file, texture] : textures_)
        if (texture) texture->unload();
}

void KXBricks::reload() {
    // First, because textures_ lists just the images that were already tried.
    init();
    for (const auto& [file, texture] : textures_)
        if (texture) texture->reload();
}

bool KXBricks::isLoaded() const {
    for (const auto& [file, texture] : textures_)
        if (texture && texture->isAsyncLoading()) return false;
    return true;
}

u64 KXBricks::getOPMemory() const {
    u64 bytes = 0;
    for (const auto& [file, texture] : textures_)
        if (texture) bytes += texture->getMemory();
    return bytes;
}

// ---- Bricks ----

const KXBricks::Brick* KXBricks::find(int index) const {
    return index >= 0 && index < getCount() ? &bricks_[index] : nullptr;
}

KXRect KXBricks::getClipRect(int index) const {
    const Brick* const brick = find(index);
    return brick ? brick->clip : KXRect(0, 0, 0, 0);
}

// A number without a brick gets an empty clip and so counts as inactive.
bool KXBricks::isActive(int index) const { return getWidth(index) != 0 && getHeight(index) != 0; }

CCTexture2DExt* KXBricks::textureOf(int index) const {
    const Brick* const brick = find(index);
    return brick ? brick->texture : nullptr;
}

CCTexture2DExt* KXBricks::firstTexture() const { return textures_.empty() ? nullptr : textures_.begin()->second.get(); }

void KXBricks::render(const KXGraphics* graphics, int index, float x, float y, int trans,
                      engine::Program* program) const {
    const Brick* const brick = find(index);
    if (!brick || !brick->texture) return;
    // A quarter turn exchanges the sides of the target: a 20 by 10 brick covers 10 by 20.
    const bool turned = isQuarterTurn(trans);
    const float right = x + (turned ? brick->clip.height : brick->clip.width);
    const float bottom = y + (turned ? brick->clip.width : brick->clip.height);
    const float places[] = {x, y, right, y, x, bottom, right, bottom};
    float texCoords[8];
    // An unknown code draws unturned. For R_90 the row is {2, 0, 3, 1}: the target's top left
    // shows the brick's bottom left, which is a clockwise turn.
    const auto& shown = kShownCorners[trans >= 0 && trans < 8 ? trans : 0];
    for (std::size_t corner = 0; corner < 4; ++corner) {
        texCoords[2 * corner] = brick->texCoords[shown[corner]].x;
        texCoords[2 * corner + 1] = brick->texCoords[shown[corner]].y;
    }
    brick->texture->drawQuard(places, texCoords, graphics->getDrawColor().data(), program);
}
