#pragma once

#include <string>

#include "kxtek/ui/node.h"

/// The icon of something that the hero has won, on its way from the map into the HUD. Put it on the map and start one
/// of its flights: it removes itself. All factories give it in the pool; a missing picture leaves it empty.
class KXDropItemNode : public KXNode {
  public:
    static KXDropItemNode* createDropItemWithCCSpriteToTempBag(const std::string& picture, const std::string& name,
                                                               int quality);

    /// Jumps to somewhere near, glows there, and flies to the hero's portrait.
    void playDropItemAction(const engine::Point& start);
    /// Shows for a moment, and flies to the button of the temporary bag, else to the portrait.
    void playDropItemActionToTempBag(const engine::Point& at);

    // Only kept: nothing in the game calls these.
    /// `scatter` is the step of the distances at which it may land, in pixels; 0 for the usual one.
    static KXDropItemNode* createDropItemWithCCSprite(const std::string& picture, float scatter);
    static KXDropItemNode* createDropItemWithSpriteNode(const std::string& picture, float scatter);

  private:
    KXDropItemNode(std::string picture, float scatter);
    [[nodiscard]] engine::Point placeInHud(const engine::Node& hud) const;
    void itemChangeToUieffect();
    void callbackDropItemActionToTempBag2();  // a copy in the HUD makes the flight

    std::string picture_;
    float scatter_;
};
