#pragma once

#include "engine/nodes/colored.h"
#include "engine/nodes/node.h"

namespace engine {

/// As large as the window. Its anchor (0.5, 0.5) serves scaling and rotation; the position places its lower
/// left corner.
class Layer : public Node {
  public:
    Layer();
    static Layer* create();

    /// The back and menu keys, while the layer is on stage and listens.
    void setKeypadEnabled(bool on);
    virtual void keyBackClicked() {}
    virtual void keyMenuClicked() {}

    void onEnter() override;
    void onExit() override;

  private:
    bool keypad_ = false;
};

/// A layer filled with one colour.
class ColorLayer : public WithColor<Layer> {
  public:
    static ColorLayer* create(Color4 color, const Size& size);
    static ColorLayer* create(Color4 color);  // as large as the window
    void draw() override;
};

/// The root of what the director shows.
class Scene : public Node {
  public:
    Scene();
    static Scene* create();
};

}  // namespace engine
