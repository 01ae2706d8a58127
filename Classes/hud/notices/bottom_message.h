#pragma once

#include <string>

#include "Classes/ui/kit/text.h"
#include "kxtek/ui/node.h"

class MultiText;

/// The line below the middle of the screen on which bosses shout. It belongs into the UI layer.
class BottomMessage : public KXNode {
  public:
    /// A new one, in the pool, in place of the former, which leaves its parent.
    static BottomMessage* node();
    [[nodiscard]] static BottomMessage* getInstance() { return instance_; }  // null for none
    ~BottomMessage() override;

    /// Unrolls a text in the colour 0xRRGGBB, in place of what is shown. The shout that is shown keeps its time.
    void setBossShout(const Text& text, int rgb, int seconds);
    /// Takes this shout away once it has unrolled; an empty text stands for any.
    void closeWarning(const std::string& text);

    void update(float dt) override;

  private:
    BottomMessage();
    void addBlock();

    inline static BottomMessage* instance_ = nullptr;
    MultiText* block_ = nullptr;  // a child; null while nothing is shown
    std::string shout_;
    float secondsLeft_ = 0;
    float unrolled_ = 0;  // 0 to 1
    bool closing_ = false;
};
