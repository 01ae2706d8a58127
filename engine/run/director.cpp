/*
 * Runs one frame after another and maps between surface pixels, the centred view and design units.
 * Requests to change the scene are stored and carried out between the frame's logic and its
 * drawing, so the new scene is drawn in the same frame. A change of the surface or the design
 * recomputes the view rectangle, from which the point conversions and the projection derive.
 */
#include "engine/run/director.h"

#include <algorithm>
#include <cmath>

#include "engine/base/gl_thread.h"
#include "engine/base/message_box.h"
#include "engine/gl/batch.h"
#include "engine/gl/matrix.h"
#include "engine/gl/state.h"
#include "engine/gl/witness.h"
#include "engine/nodes/layer.h"
#include "engine/run/application.h"
#include "engine/run/overlay.h"

namespace engine {

Director& Director::get() {
    static Director* const director = new Director;  // objects of static life still take their timers back
    return *director;
}

Director::Director() = default;

// The frame

void Director::mainLoop(float dt) {
    frameTime_ = dt;
    runPostedWork();
    // However many moves the host reported since the last flush, a finger yields one here, before
    // timers and actions see the frame.
    touches_.flushMoves();
    if (gamepad_) gamepad_->update();
    if (!paused_) {
        scheduler_.tick(dt);
        actions_.tick(dt);
    }
    if (Application* const application = Application::get()) application->onFrame();
    switchScene();
    drawFrame();
    touches_.endFrame();
    AutoreleasePool::drainInnermost();
}

void Director::drawFrame() {
    gl::setView(Rect(viewPosition_, viewSize_), design_, Rect({}, surface_));
    gl::setScissor({});
    if (gl::context() && gl::painting) {
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    Batch::resetCounts();
    // What lies beyond the design shows in the letter box.
    const float left = -design_.width * viewPosition_.x / viewSize_.width;
    const float bottom = -design_.height * viewPosition_.y / viewSize_.height;
    // With a surface of 1200 x 640 and a design of 960 x 640 the view starts at x 120: left
    // becomes -120 and right 1080, while the design still spans 0 to 960.
    setProjectionMatrix(Matrix4::orthographic(left, left + design_.width * surface_.width / viewSize_.width, bottom,
                                              bottom + design_.height * surface_.height / viewSize_.height, -1024,
                                              1024));
    loadMatrix({});
    if (running_) running_->visit();
    if (showStats_ || !openMessageBoxes().empty()) {
        // Made when first needed and kept until releaseScenes.
        if (!overlay_) overlay_ = std::make_unique<Overlay>();
        if (showStats_) overlay_->drawStatistics(frameTime_, showDebugInfo_ ? debugInfo_ : "");
        if (!openMessageBoxes().empty()) overlay_->drawMessageBox(openMessageBoxes().front());
    }
    Batch::flush();
}

// Scenes

void Director::replaceScene(Scene* scene) { next_ = scene; }

// Of several requests in one frame the last one counts, as each overwrites next_.
void Director::switchScene() {
    if (!next_) return;
    // Emptied before any callback runs: a replaceScene from onExit or onEnter then waits for the
    // next frame and isn't lost.
    const Ref<Scene> next = std::exchange(next_, nullptr);
    leaveScene();
    // Lets go of what the old scene left in the pool before the new one enters, so that the two
    // needn't fit into memory together.
    AutoreleasePool::drainInnermost();
    running_ = next;
    next->onEnter();
    next->onEnterTransitionDidFinish();
}

void Director::leaveScene() {
    if (!running_) return;
    // running_ is still set here, so the scene finds itself through getRunningScene while it
    // leaves.
    running_->onExit();
    running_->cleanup();
    running_ = nullptr;
}

void Director::releaseScenes() {
    // Dropped first: a scene that is still waiting never enters.
    next_ = nullptr;
    leaveScene();
    overlay_ = nullptr;
    AutoreleasePool::drainInnermost();
}

// Sizes

void Director::setSurfaceSize(const Size& pixels) {
    surface_ = pixels;
    updateViewPort();
}

void Director::setViewPort(const Size& design, int scaleMode, float scale) {
    if (scaleMode != 2) assertionFailed("engine/Director", __func__, __LINE__);
    design_ = design;
    viewPortScale_ = scale;
    updateViewPort();
}

// A surface of 1280 x 720 and a design of 960 x 640 give the ratios 1.333 and 1.125; the smaller
// makes a view of 1080 x 720 at x 100, y 0.
void Director::updateViewPort() {
    const float factor = viewPortScale_ * std::min(surface_.width / design_.width, surface_.height / design_.height);
    viewSize_ = {std::floor(design_.width * factor + 0.5f), std::floor(design_.height * factor + 0.5f)};
    viewPosition_ = {std::floor((surface_.width - viewSize_.width) / 2),
                     std::floor((surface_.height - viewSize_.height) / 2)};
}

Point Director::getViewScale() const { return {viewSize_.width / design_.width, viewSize_.height / design_.height}; }

Point Director::surfaceToView(const Point& pixels) const {
    // The view's position counts from the bottom but host pixels from the top. The two gaps can
    // differ by a pixel, since the position is rounded down: 5 spare pixels leave 2 below and 3
    // above.
    const float top = surface_.height - viewPosition_.y - viewSize_.height;
    const Point scale = getViewScale();
    return {(pixels.x - viewPosition_.x) / scale.x, (pixels.y - top) / scale.y};
}

Point Director::viewToSurface(const Point& viewPoint) const {
    const float top = surface_.height - viewPosition_.y - viewSize_.height;
    const Point scale = getViewScale();
    return {viewPosition_.x + viewPoint.x * scale.x, top + viewPoint.y * scale.y};
}

void Director::setScissorInView(float x, float y, float width, float height) {
    gl::setScissor(gl::inPixels({x, y, width, height}));
}

// Keys

void Director::addKeypadLayer(Layer* layer) {
    // Adding a layer again makes it the newest instead of listing it twice.
    removeKeypadLayer(layer);
    keypadLayers_.push_back(layer);
}

void Director::removeKeypadLayer(Layer* layer) { std::erase(keypadLayers_, layer); }

void Director::keyBack() {
    // The reference keeps the layer alive while its handler runs, even if that removes it.
    if (!keypadLayers_.empty()) Ref<Layer>(keypadLayers_.back())->keyBackClicked();
}

void Director::keyMenu() {
    if (!keypadLayers_.empty()) Ref<Layer>(keypadLayers_.back())->keyMenuClicked();
}

}  // namespace engine
