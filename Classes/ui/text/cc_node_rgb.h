#pragma once

#include "engine/nodes/colored.h"
#include "engine/nodes/node.h"

/// Groups nodes so that one fade or tint acts on all of them. It has no colour and no opacity of its own: it hands them
/// on, and answers with the mean over all children, where those without a colour count as black and clear.
class CCNodeRGB : public engine::Node, public engine::Colored {
  public:
    static CCNodeRGB* node();  // in the pool

    void setColor(const engine::Color3& color) override;
    [[nodiscard]] const engine::Color3& getColor() const override;
    [[nodiscard]] std::uint8_t getOpacity() const override;
    void setOpacity(std::uint8_t opacity) override;
    void setOpacityModifyRGB(bool on) override;
    [[nodiscard]] bool isOpacityModifyRGB() const override;  // as the first child says

    /// The smallest rectangle around the origin and all children, in this node's space.
    [[nodiscard]] engine::Rect unionBBoxOfChildren() const;
    [[nodiscard]] engine::Size contentSizeOfChildren() const { return unionBBoxOfChildren().size; }
    /// Moves the children so that this rectangle begins at the origin.
    void arrangeChildrenPositionAccordingToSelfOrigin();

    [[nodiscard]] static double getSystemTimeInSeconds();  // by the wall clock
    [[nodiscard]] static engine::Rect CCRectUnion(const engine::Rect& a, const engine::Rect& b);

    // Only kept: nothing in the game calls this.
    [[nodiscard]] static bool CCRectEqual(const engine::Rect& a, const engine::Rect& b) { return a == b; }

  private:
    mutable engine::Color3 color_{0, 0, 0};
};
