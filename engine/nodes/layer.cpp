/*
 * Nodes that fill the window: a plain layer, one painted in a single colour, and the scene. The
 * wish for key events is a flag, and it becomes a registration with the director only while the
 * layer is on stage.
 */
#include "engine/nodes/layer.h"

#include "engine/gl/batch.h"
#include "engine/gl/state.h"
#include "engine/run/director.h"

namespace engine {
namespace {

void fillWindow(Node& node) {
    node.setContentSize(Director::get().getWinSize());
    node.setAnchorPoint({0.5f, 0.5f});
    node.setIgnoreAnchorPointForPosition(true);
}

}  // namespace

Layer::Layer() { fillWindow(*this); }

Layer* Layer::create() { return autoreleased(new Layer); }

void Layer::setKeypadEnabled(bool on) {
    if (on == keypad_) return;
    keypad_ = on;
    // Off stage the flag alone changes; onEnter() registers the layer later.
    if (!isRunning()) return;
    if (on)
        Director::get().addKeypadLayer(this);
    else
        Director::get().removeKeypadLayer(this);
}

void Layer::onEnter() {
    if (keypad_) Director::get().addKeypadLayer(this);
    Node::onEnter();
}

void Layer::onExit() {
    // keypad_ stays set, so the next entry registers the layer again.
    if (keypad_) Director::get().removeKeypadLayer(this);
    Node::onExit();
}

ColorLayer* ColorLayer::create(Color4 color, const Size& size) {
    auto* const layer = autoreleased(new ColorLayer);
    layer->setColor({color.r, color.g, color.b});
    layer->setOpacity(color.a);
    layer->setContentSize(size);
    return layer;
}

ColorLayer* ColorLayer::create(Color4 color) { return create(color, Director::get().getWinSize()); }

void ColorLayer::draw() {
    // Both texture names below are 0: the fill needs no picture.
    const Quad quad = Quad::of(Rect({}, getContentSize()), Rect(), straightColor());
    gl::setBlend({});
    Batch::add({getShaderProgram(), 0, 0}, &quad, 1);
}

Scene::Scene() { fillWindow(*this); }

Scene* Scene::create() { return autoreleased(new Scene); }

}  // namespace engine
