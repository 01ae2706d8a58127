#pragma once

#include <deque>
#include <string>

#include "Classes/social/gifts/red_packet.h"
#include "VarskMobileCom/Ui/base_ui/action.h"
#include "engine/nodes/colored.h"
#include "engine/nodes/node.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

/// One notice that waits for the banner.
struct NoticDate {
    std::string text;
    RedPacket redPacket;    // that it offers
    bool ofPlayer = false;  // and not the system's
};

/// The banner over which notices run, one after another. It fades in for the first and out after the last. While one
/// offers a red packet it rains ingots, and a tap beside the banner grabs the packet.
///
/// Colour and opacity are those of its background.
class GameNotice : public engine::Node, public engine::Colored, public ActionListener {
  public:
    /// The one banner. When there is none it is made, in the pool and flipped for the UI layer; else the arguments
    /// don't count. Of the colour the alpha never does.
    static GameNotice* getInstanceWithColorWidthHeight(const engine::Color4& color, float width, float height);
    /// A banner of its own, in the pool.
    static GameNotice* postWithColorWidthHeight(const engine::Color4& color, float width, float height,
                                                const std::string& font, float fontSize,
                                                const engine::Color3& textColor);
    ~GameNotice() override;

    /// What players say waits for all notices of the system, also while it runs. Only a few such lines wait.
    void postMessage(const std::string& text, RedPacket redPacket, bool ofPlayer = false);
    /// Ends the notice that runs.
    void stopMsg();

    void setColor(const engine::Color3& color) override;
    [[nodiscard]] const engine::Color3& getColor() const override;
    [[nodiscard]] std::uint8_t getOpacity() const override;
    void setOpacity(std::uint8_t opacity) override;
    void setOpacityModifyRGB(bool) override {}
    [[nodiscard]] bool isOpacityModifyRGB() const override { return false; }

    void update(float dt) override;
    void onEnter() override;
    void itemAction(UIComponent* source, ActionEvent* event) override;

  private:
    GameNotice() = default;
    void initWithColorWidthHeight(const engine::Color4& color, float width, float height, const std::string& font,
                                  float fontSize, const engine::Color3& textColor);
    void showStart();
    void prePostAction();
    void showEndCB();
    void offerRedPacket(RedPacket packet);
    void rainIngots() const;

    inline static GameNotice* instance_ = nullptr;
    std::deque<NoticDate> queue_;
    bool running_ = false;  // from the fade in to the end of the fade out
    std::string font_;
    float fontSize_ = 0;
    engine::Color3 textColor_;
    NoticDate shown_;      // while there is a label
    RedPacket redPacket_;  // what a tap grabs; none: nothing, or not again

    // Its own nodes.
    engine::Sprite* background_ = nullptr;
    engine::Node* strip_ = nullptr;       // clips the label
    engine::Label* label_ = nullptr;      // null between notices
    engine::Node* linkButton_ = nullptr;  // null without a red packet
};
