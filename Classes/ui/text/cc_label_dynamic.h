#pragma once

#include <string>

#include "Classes/ui/text/cc_node_rgb.h"
#include "engine/base/array.h"

/// A text in which every character is a label of its own, side by side from the left. The text stays as it was made;
/// the labels can be moved. Only kept: nothing in the game uses it.
class CCLabelDynamic : public CCNodeRGB {
  public:
    /// In the pool. `spacing` lies between two characters; `packed` ones are outlined.
    static CCLabelDynamic* labelWithStr(const std::string& text, float spacing, const std::string& fontName,
                                        float fontSize, bool packed);
    bool initWitStr(const std::string& text, float spacing, const std::string& fontName, float fontSize, bool packed);

    /// The characters' labels in the order of the text, which are also the children.
    [[nodiscard]] virtual engine::Array* getLabels() const { return labels_.get(); }
    virtual void setLabels(engine::Array* labels) { labels_ = labels; }
    /// Puts them side by side again.
    virtual void arrangeChildrenPosition();

    /// 0xRRGGBB; only packed characters have the second one, that of their outline.
    void setColor(std::uint32_t first, std::uint32_t second);
    using CCNodeRGB::setColor;

    // While started, update() runs each frame.
    void startAction();
    void finishAction();
    [[nodiscard]] bool isStarted() const { return startTime_ != 0; }
    void update(float) override {}

  private:
    double startTime_ = 0;  // by the wall clock
    float spacing_ = 0;
    bool packed_ = false;
    engine::Ref<engine::Array> labels_;
};
