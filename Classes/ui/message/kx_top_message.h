#pragma once

#include <string>
#include <vector>

#include "Classes/ui/kit/text.h"
#include "Classes/ui/message/server_wait.h"
#include "kxtek/ui/node.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine
class KXTextShow;
class UIComponent;

/// Waits for an answer of the server.
class WaitingListener {
  public:
    /// None came in time. KXTopMessage::msgId tells which one.
    virtual void overTimeResult() = 0;

  protected:
    ~WaitingListener() = default;
};

/// The node above all panels: warnings, notices and the sign that the game waits for the server. Each scene makes one
/// with node() and adds it. Colours are 0xRRGGBB. Empty texts show nothing.
class KXTopMessage : public KXNode {
  public:
    /// A new one, in the pool, in place of the former, which leaves its scene.
    static KXTopMessage* node();
    /// Never null. One that no scene has shows nothing.
    static KXTopMessage* getInstance();
    KXTopMessage();
    ~KXTopMessage() override;

    /// A line that drops in under the top edge. Those that come together show one after another; the delay, in whole
    /// seconds, comes on top. The text that was shown last isn't shown again before a warning has gone.
    void setWarning(const Text& text, int rgb, int extraDelay, int fontSize);
    /// The same at a height of its own, from the top, for `stay` seconds, and without waiting for others.
    void setMiddleWarning(const Text& text, int rgb, int delay, float stay, int y);

    /// One line on a dark strip in the middle, for three seconds. It knows no markup.
    void setInfo(const Text& text, const engine::Point& offset);
    void closeInfo();
    /// Lines above one another in the middle, always yellow and without markup.
    void addInfo(const Text& text, int seconds);
    /// Who got what: a name and an item in the colour of its quality (mode 0), or one text (mode 1). The
    /// last three show, for five seconds.
    void addDropInfo(const Text& first, const Text& second, int quality, int mode);

    // One wait without an owner, for the scenes before the game; all else has a ServerWait of its own.
    /// In place of the former one. After `timeout` seconds, 10 with 0, the player is warned and the listener told. One
    /// that dies calls removeListener.
    void setNetWaiting(WaitingListener* listener, int timeout, int msgId, bool showIconNow = false);
    /// With the spinner at once and a word below it.
    void setNetConnecting(WaitingListener* listener, int timeout, int msgId);
    /// Also gives the player his taps back if others wait; see ServerWait::hideSign.
    void closeNetWaiting();
    void removeListener(const WaitingListener* listener);
    inline static int msgId = -1;  // the answer that is, or was, waited for

    /// Whether the sign shows.
    [[nodiscard]] bool getIsNetWaitting() const;
    /// Shows the sign as the waits have it now.
    static void showWaiting();
    /// Where the spinner stands, from the lower left corner of the design.
    void setShowPosition(int x, int y);

    void update(float dt) override;

    // Only kept: nothing in the game calls these.
    /// How far under the top edge warnings begin.
    void setDrawWarningY(int y) { drawWarningY_ = y; }
    [[nodiscard]] int getDrawWarningY() const { return drawWarningY_; }
    void setThisSize(const engine::Size& size) { usedSize_ = size; }
    // No line stays: none has time left, and none can be closed.
    [[nodiscard]] float sameWarning(const Text& /*text*/) const { return 0; }
    void closeWarning(const Text& /*text*/) {}

  private:
    struct Warning {
        Text text;
        int rgb;
        int fontSize;
        int y;
        float delay;
        float rise;
        float riseSeconds;
        float stay;
        bool liftsOthers;
    };
    void showWarning(const Warning& warning);
    void liftWarnings(KXTextShow* newest);
    KXTextShow* addLine(int border, float y, int fontSize);
    void unfoldInfo(float dt);
    void removeInfo(engine::Node* line);
    void removeDropInfo();
    [[nodiscard]] float dropLineY(std::size_t place) const;
    void startWaiting(ServerWait::Sign sign, WaitingListener* listener, int timeout, int code);
    void showSign(ServerWait::Sign sign);
    void showSpinner();
    void showConnectingLabel(bool shown);
    void turnSpinner(float dt);

    inline static KXTopMessage* instance_ = nullptr;

    engine::Size usedSize_;
    int drawWarningY_ = 160;
    std::string lastWarning_;
    float warningDelay_ = 0;                         // seconds that the next warning waits for those before it
    std::vector<engine::Ref<KXTextShow>> warnings_;  // on the screen, oldest first

    engine::Ref<KXTextShow> infoLine_;
    float infoTimeLeft_ = 0;
    float infoScale_ = 0;
    bool infoClosing_ = false;  // goes as soon as it has unfolded
    // Oldest first.
    std::vector<engine::Ref<KXTextShow>> infoLines_;
    std::vector<engine::Ref<KXTextShow>> dropLines_;

    ServerWait wait_;
    WaitingListener* listener_ = nullptr;  // of that wait
    float iconDelay_ = 0;
    engine::Ref<UIComponent> waitingLayer_;  // takes the touches; hidden while nobody waits
    engine::Ref<KXNode> iconHolder_;
    engine::Ref<engine::Sprite> waitingIcon_;  // null until it was first shown
    engine::Ref<engine::Label> connectingLabel_;
};
