#pragma once

#include "Classes/chat/chat_message.h"
#include "Classes/chat/room/chat_links.h"
#include "Classes/ui/kit/chat_strip.h"
#include "Classes/ui/text/text_link_listener.h"

class MiniVoiceBtns;

/// The latest lines of all channels on the HUD, with the way into the room and the buttons to talk.
class MiniChat : public ChatStrip, private ChatListener, private TextLinkListener, private ITouchListener {
  public:
    ~MiniChat() override;

    [[nodiscard]] MiniVoiceBtns* getMiniVoice() const { return voiceButtons_; }  // null without the SDK

    void appearTextShow();
    void disappearTextShow();

  protected:
    static constexpr int kStripRedPoint = 512;  // the function whose point shows on the way into the room

    explicit MiniChat(FriendOffer friendOffer) : friendOffer_(friendOffer) {}
    bool openStrip(const PanelLayout& layout);
    /// Empty without the SDK.
    Widget addVoiceButtons(Widget parent);
    /// Lines show from now on.
    void createText(float width);
    void updateShowButton();
    void newMessage(const CHAT_MESSAGE& message) override;
    [[nodiscard]] virtual int getMiniDisplayLineCount() const = 0;

    Widget label;
    float labelRestY = 0;  // while it is expanded
    bool expanded = false;

  private:
    void checkArea();
    [[nodiscard]] float foldedHeight() const;
    void textLink(const std::string& link, engine::Point point) override;
    using PanelPart::onTouchBegan;
    using PanelPart::onTouchEnded;
    using PanelPart::onTouchMoved;
    void onTouchBegan(UIBaseComponent*, const UETouchEvent* event) override { touchStartY_ = event->screenPoint.y; }
    void onTouchMoved(UIBaseComponent*, const UETouchEvent*) override {}
    void onTouchEnded(UIBaseComponent*, const UETouchEvent* event) override;

    const FriendOffer friendOffer_;
    KXTextShow* textNode_ = nullptr;
    MiniVoiceBtns* voiceButtons_ = nullptr;
    float touchStartY_ = 0;
};
