#pragma once

#include <string>

#include "Classes/ui/kit/text.h"
#include "engine/base/object.h"

namespace engine {
class Node;
}
class GameScene;
class YQPopComponent;

/// A dialog of the scene itself, whose buttons report to its itemAction by these names. An empty name hides its button.
void showSceneDialog(GameScene& scene, const std::string& ok, const std::string& cancel, const Text& text,
                     char priority = 0);

/// The question whether to leave the game. All other dialogs wait out of sight meanwhile, those too that open later.
class ExitDialog {
  public:
    explicit ExitDialog(GameScene& scene);
    ~ExitDialog();

    void open();  // unless it is
    void close();

  private:
    GameScene& scene_;
    // Null while it isn't open.
    engine::Ref<engine::Node> layer_;
    engine::Ref<YQPopComponent> dialog_;
};
