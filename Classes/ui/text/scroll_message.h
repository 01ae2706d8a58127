#pragma once

#include "engine/nodes/node.h"
#include "kxtek/graphics/color.h"

class KXUIEComponent;
class Text;

/// Short notices that pop in at the lower edge of a strip of the screen and rise through it, one behind the other. The
/// node goes with the last of them.
class ScrollMessage : public engine::Node {
  public:
    /// The running one, or a new one above the panels of the game. Null while no game runs.
    static ScrollMessage* getInstance();
    static ScrollMessage* create();  // in the pool
    ~ScrollMessage() override;
    bool init() override;

    /// The colour is 0xRRGGBB, that of the background 0xAARRGGBB.
    void addInfo(const Text& text, int fontSize, int textColor, int backgroundColor);
    [[nodiscard]] static Color getColor(int argb);

  private:
    void infoMoveEnd(engine::Node* line);

    inline static ScrollMessage* instance_ = nullptr;
    int lineCount_ = 0;                      // on their way
    KXUIEComponent* danmuCanvas_ = nullptr;  // the strip, in a child
    float maxWidth_ = 0;                     // of a line
};
