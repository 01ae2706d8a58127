#pragma once

#include <memory>

#include "kxtek/layout/label.h"

/// A bar that is filled as far as its value lies between two ends, with a text over it.
class KXGauge : public KXUILabel {
  public:
    KXGauge();
    ~KXGauge() override;

    /// The two ends in any order; the value is brought between them.
    void setRange(float a, float b);
    void setValue(float value);
    [[nodiscard]] float getValue() const { return value_; }  // 50
    [[nodiscard]] int getPercent() const;

    /// LEFT_2_RIGHT 0, RIGTH_2_LEFT 1, TOP_2_BOTTOM 2, BOTTOM_2_TOP 3: where the bar begins and ends. Other names: 0.
    [[nodiscard]] static int stringToRenderOrientation(const std::string& text);

    void copyNode(engine::Node* /*target*/) const override {}  // there is nothing to copy
    void onParseEdit(KXUIEdit& edit, const XMLNode& element) override;
    void render(KXGraphics* graphics) override;

    // Only kept: nothing in the game calls these.
    [[nodiscard]] float getMin() const { return min_; }  // 1 at start
    [[nodiscard]] float getMax() const { return max_; }  // 100

  private:
    std::unique_ptr<UIBaseRect> upLayout_;
    int renderOrientation_ = 0;
    float max_ = 100;
    float min_ = 1;
    float value_ = 50;
};
