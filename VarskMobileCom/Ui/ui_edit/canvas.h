#pragma once

#include "VarskMobileCom/Ui/ui_edit/widget_ext.h"
#include "engine/gl/image.h"
#include "kxtek/layout/canvas.h"

/// Reports touches, and can show a text by itself.
class KXUICanvasExt : public Fading<KXUICanvas> {
  public:
    /// One text, wrapped to the canvas and centred, bold in size 16 whatever the last three say. Without `replace` a
    /// text that is there already keeps its look. `coloured`: light gold where the colour is white, as in message
    /// boxes.
    void setCanvasAsTextBox(bool replace, const std::string& text, const engine::Color3& color, bool coloured,
                            engine::HAlign alignment, int size, const std::string& font);
    void setCanvasAsTextBox(const std::string& text, bool coloured);

    void onTouchBegan(const UETouchEvent* event) override;
    void onTouchMoved(const UETouchEvent* event) override;
    void onTouchEnded(const UETouchEvent* event) override;

    // Only kept: nothing in the game calls these.
    /// The same for one line in the middle of the canvas.
    void setCanvasAsLabel(bool replace, const std::string& text, const engine::Color3& color, bool flag, int size,
                          const std::string& font);
    void setCanvasAsLabel(const std::string& text, bool flag);
};
