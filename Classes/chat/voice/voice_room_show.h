#pragma once

#include <string>

#include "Classes/chat/chat_message.h"
#include "Classes/ui/kit/timer.h"
#include "VarskMobileCom/Ui/base_ui/component.h"

class FrameEffectNode;
class KXUIScrollNode;

/// A voice message in a room's list: the longer, the wider. A touch plays or stops it; while it plays, its words stand
/// in a box beside it, a child of its parent.
class VoiceRoomShow : public UIComponent {
  public:
    static VoiceRoomShow* node(const CHAT_MESSAGE& message);  // in the pool
    ~VoiceRoomShow() override;

    [[nodiscard]] static float scaleOf(int seconds);
    void setTextWidth(float width) { textWidth_ = width; }
    /// Below this the box stands above the bubble.
    void setContainerHeight(float height) { containerHeight_ = height; }

    [[nodiscard]] u64 getLocalId() const { return localId_; }
    [[nodiscard]] bool getIsPlaying() const { return playing_; }
    void setListened() { redDot_->setVisible(false); }

    void startPlay();
    void stopPlay();
    /// The recording is over, or another has taken its place.
    void playEnd();
    void removeTextShow();

    void onTouchBegan(const UETouchEvent*) override;
    void onExit() override;

  private:
    explicit VoiceRoomShow(const CHAT_MESSAGE& message);
    /// So far from the end at which the sender's portrait stands, in its own proportions.
    void addPart(engine::Node* part, float x, float anchorX);
    void createTextShow();

    const std::string fileName_;
    const std::string text_;
    const u64 localId_;
    const bool mine_;
    bool playing_ = false;
    float textWidth_ = 100;
    float containerHeight_ = 100;
    FrameEffectNode* animation_ = nullptr;
    engine::Node* redDot_ = nullptr;
    engine::Ref<KXUIScrollNode> textBox_;
    Timer textEnd_;
};
