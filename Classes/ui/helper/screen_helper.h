#pragma once

#include <memory>
#include <string>

#include "engine/base/geometry.h"
#include "engine/nodes/node.h"
#include "kxtek/base/int_types.h"

class TopUIEditNode;
class UIBaseRect;
class UIButtonControl;
enum class UIBaseStyle : u32;
struct BUTTON_LAYER;
struct MENU_ITEM;

/// Fits full-screen panels to screens of other proportions than 3:2, and builds the entries of menus. A part of
/// KXUtilExt: call it there.
class ScreenHelper : public engine::Node {
  public:
    /// Black behind the panel, over the whole screen. Of the opacity the low byte counts.
    void setBlackScreen(engine::Node* target, int opacity) const;
    void backgroundAdaptation(engine::Node* target) const;  // what full-screen panels want of it
    /// The same as a node for the caller to add, in the pool.
    [[nodiscard]] engine::Node* createMaskLayer(u16 opacity) const;

    /// Puts the board "gndiban" of a panel's surface, if it has one, where it belongs on this screen.
    void handleUIPanelAction(TopUIEditNode* surface) const;

    // Only kept: nothing in the game calls these.
    void setEdgeImage(engine::Node* /*target*/) const {}
    /// A picture that covers the screen, hidden at first: the child with the tag 1001.
    void setBlendBK(engine::Node* target) const;

    // For menu lists: blank records, frames, and buttons that are made of frames.
    [[nodiscard]] static MENU_ITEM getMENU_ITEM();
    [[nodiscard]] static BUTTON_LAYER getMENU_ITEM_BUTTONLAYER();
    [[nodiscard]] static std::unique_ptr<UIBaseRect> getUILayerRect(UIBaseStyle style, const std::string& imagePath,
                                                                    u16 clipSize, bool loadImage);

    /// In the pool. Frames may be null. With a text, that is its label; else the sprite frames are.
    static UIButtonControl* getUIButtonControl(const engine::Size& size, std::unique_ptr<UIBaseRect> normal,
                                               std::unique_ptr<UIBaseRect> selected, const std::string& normalFrame,
                                               const std::string& selectedFrame, const std::string& text,
                                               bool fromFrames);

    // The look of a button, and its look while selected. `fromFrame`: the frame names a sprite frame, not a file.
    static void controlLayerOut(std::unique_ptr<UIBaseRect> frame, UIButtonControl* control, bool fromFrame);
    static void controlLayerOutDown(std::unique_ptr<UIBaseRect> frame, UIButtonControl* control, bool fromFrame);

  protected:
    ScreenHelper();

    // The whole screen in design units, letter box included, and where its corner lies.
    const engine::Size usedSize;
    const engine::Point zeroPos;
};
