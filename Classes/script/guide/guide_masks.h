#pragma once

namespace engine {
class Node;
}
class GameWorld;

/// The scene's two masks as scripts use them. The first lies in the UI layer, the second above it. Holes count in the
/// space of a ColorMask.
namespace guideMasks {

/// Shows the first with kind 0, else the second; hides both.
void showColorMask(bool show, int kind);
void createColorMask();                          // both are hidden, and without holes
[[nodiscard]] engine::Node* getColorMaskNode();  // the first; null before it was asked for
// Of the first one that is shown.
void addColorMaskRect(float x, float y, float width, float height);
void removeColorMaskRect(float x, float y, float width, float height);
/// Moves the portrait's finger to the child of the HUD with this tag.
void setFingerPos(int tag);
/// Ends a guide from outside: no mask, no event.
void IfChangeMapMoveAllMask(GameWorld& world);

}  // namespace guideMasks
