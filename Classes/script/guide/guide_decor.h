#pragma once

#include <initializer_list>
#include <string>
#include <vector>

#include "engine/base/object.h"

namespace engine {
class Node;
class Sprite;
}  // namespace engine
class KXTextShow;

/// What guides and plots show over the game: `world.part<GuideDecor>()`. Each thing goes to the scene's current plot
/// layer, whose y points down, and is null when it can't be made. Texts are markup.
class GuideDecor {
  public:
    GuideDecor();
    ~GuideDecor();

    // By their upper left corner.
    static engine::Sprite* addGuidePic(const std::string& path, float x, float y);
    static engine::Sprite* addGuidePic2(const std::string& path, float x, float y, float z);
    static KXTextShow* addGuideLable2(const std::string& text, float width, float x, float y);
    /// In the middle of the picture of addGuidePic.
    static KXTextShow* addGuideLable(const std::string& text, float width, float, float);
    static void addGuideTalk(KXTextShow* label, const std::string& text);  // one more text; null is ignored
    /// A board with a guide's text. Its y counts from the lower edge of the screen.
    static void addGuideTalk2(float width, float x, float y, int textId, float, float);
    static void removeGuideTalk2();
    [[nodiscard]] static std::string getGuideStr(int id);
    [[nodiscard]] static std::string getPlotStr(int id);

    engine::Node* addUIAnimation(const std::string& path, const std::string& sprite, float x, float y, bool loop);
    void clearUIAnimation();

    /// Empties the current plot layer, and that of the scene also while the second mask is hidden. Hides the masks and
    /// closes their holes; the hero may fight by himself again.
    void clearGuide();
    void clearBothLayers();  // the same, whichever mask is shown

  private:
    void clear(std::initializer_list<const engine::Node*> layers);

    std::vector<engine::Ref<engine::Node>> uiAnimations_;
};
