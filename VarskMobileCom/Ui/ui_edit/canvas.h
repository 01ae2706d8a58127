#pragma once

#include "VarskMobileCom/Ui/ui_edit/widget_ext.h"
#include "engine/gl/image.h"
#include "kxtek/layout/canvas.h"

/// Reports touches, and can show a text by itself.
class KXUICanvasExt : public Fading<KXUICanvas> {
  public:
    // Both show one text and keep its look when they are called again without `replace`.
    /// Wrapped to the canvas and centred, bold in size 16 whatever the last three say. `coloured`: light gold where
    /// the colour is white, as in message boxes.
    void setCanvasAsTextBox(bool replace, const std::string& text, const engine::Color3& color, bool coloured,
                            engine::HAlign alignment, int size, const std::string& font);
    void setCanvasAsTextBox(const std::string& text, bool coloured);
    /// One line in the middle of the canvas.
    void setCanvasAsLabel(bool replace, const std::string& text, const engine::Color3& color, bool flag, int size,
                          const std::string& font);
    void setCanvasAsLabel(const std::string& text, bool flag);

    void onTouchBegan(const UETouchEvent* event) override;
    void onTouchMoved(const UETouchEvent* event) override;
    void onTouchEnded(const UETouchEvent* event) override;
};
