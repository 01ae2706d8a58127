#pragma once

#include <string>

#include "engine/base/object.h"
#include "engine/nodes/node.h"

namespace engine {
class Label;
class ProgressTimer;
}  // namespace engine
class KXBlinkSkill;

/// The bar of a download, with somebody who runs along. How much has come stands at its right, how fast at its left.
class DownloadBar : public engine::Node {
  public:
    static DownloadBar* create();  // in the pool

    void setFraction(float fraction);  // from 0 to 1
    void setSizes(const std::string& text);
    /// The speed of the present download.
    void showSpeed();
    /// They have no meaning while packs are unpacked.
    void setTextsVisible(bool visible);

    /// "512K/S" or "1.50M/S".
    [[nodiscard]] static std::string speedText(double bytesPerSecond);

  private:
    DownloadBar();

    engine::Ref<engine::ProgressTimer> filling_;
    engine::Ref<KXBlinkSkill> runner_;
    engine::Ref<engine::Label> sizeLabel_;
    engine::Ref<engine::Label> speedLabel_;
};
