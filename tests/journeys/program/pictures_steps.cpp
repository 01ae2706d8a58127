// Icons and larger pictures are decoded beside the frames of a map. Here no frame begins before that is done, so only
// what is held back comes late, as on a phone.

#include <atomic>

#include "engine/base/gl_thread.h"
#include "engine/java/java_side.h"
#include "engine/nodes/layer.h"
#include "engine/nodes/sprite.h"
#include "engine/run/director.h"
#include "kxtek/graphics/bricks.h"
#include "kxtek/graphics/sprite_data.h"
#include "kxtek/platform/kx_thread.h"
#include "kxtek/scene/map_sprite.h"
#include "tests/journeys/program/step.h"

namespace {

// The lambda copies work, so it outlives this call. Each posted call counts one down and posts
// again: with frames 3 the work runs in the third posted call, with 1 or less in the first, so
// never straight from here.
void runLater(int frames, const std::function<void()>& work) {
    engine::postToGLThread([=] { frames > 1 ? runLater(frames - 1, work) : work(); });
}

/// From now on.
Json::Value holdPictures(const Json::Value& args) {
    // The native method below captures nothing and reads the count from here. A second
    // hold_pictures step therefore changes the delay for later pictures, though the method itself
    // is set up only once. Atomic, because the reader may be on another thread than the steps.
    static std::atomic<int> frames;
    frames = args["frames"].asInt();
    static const engine::java::Methods kLate{
        {"com/pelk/engine/KXThreadBridge", "nativeRun", "(JLjava/lang/String;ZZ)V",
         [](std::int64_t address, const std::string& name, bool autoDelete, bool cancelled) {
             auto* const task = reinterpret_cast<Runnable*>(address);
             // With autoDelete this owns the task, which is deleted when the last copy goes: on
             // return if the task was cancelled or ran at once, and after the delayed run if it
             // was held back. Without autoDelete it is null and deletes nothing.
             const std::shared_ptr<Runnable> owned(autoDelete ? task : nullptr);
             const bool isPicture = name.ends_with(".png") || name.ends_with(".jpg");
             if (!cancelled && isPicture) return runLater(frames, [owned, name] { owned->run(name); });
             // Whatever isn't a picture by its ending runs at once, through the raw pointer,
             // because owned may be null here.
             if (!cancelled) task->run(name);
         }}};
    return {};
}

// Null unless the node is a sprite whose texture names a file but has no GL name yet. Textures
// that were not made from a file don't count.
const engine::Texture* emptyTextureOf(const engine::Node& node) {
    const auto* const sprite = dynamic_cast<const engine::Sprite*>(&node);
    const engine::Texture* const texture = sprite ? sprite->getTexture() : nullptr;
    const bool isOfFile = texture && !texture->fileName().empty();
    return isOfFile && !texture->glName() ? texture : nullptr;
}

// A sheet that has no bricks at all doesn't count as empty, only one whose bricks aren't loaded.
bool isEmptySheet(const engine::Node& node) {
    const auto* const sheet = dynamic_cast<const EMapSprite*>(&node);
    const KXBricks* const bricks = sheet ? sheet->getSpriteData()->getTiles() : nullptr;
    return bricks && !bricks->isLoaded();
}

/// What is shown, but still without its picture.
void listEmpty(const engine::Node& node, Json::Value& names) {
    // A hidden node hides all below it, so the walk stops here. Names aren't merged: two visible
    // sprites that wait for one file list it twice.
    if (!node.isVisible()) return;
    if (const engine::Texture* const texture = emptyTextureOf(node)) names.append(texture->fileName());
    if (isEmptySheet(node)) names.append("a sheet");
    node.eachChild([&](const engine::Node* child) { listEmpty(*child, names); });
}

const JourneyStep kHoldPictures{"hold_pictures", holdPictures};
const JourneyStep kEmptyPictures{"empty_pictures", [](const Json::Value&) {
                                     Json::Value names(Json::arrayValue);
                                     listEmpty(*engine::Director::get().getRunningScene(), names);
                                     return names;
                                 }};

}  // namespace
