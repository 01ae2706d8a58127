#pragma once

#include <functional>

#include "Classes/chat/room/chat_draft.h"
#include "Classes/ui/kit/widget.h"
#include "kxtek/ui/text/ime_listener.h"

class TextInputUI;

/// A room's input: the raw draft while the player types, and as rich text otherwise. It is a member of the room whose
/// widgets it uses.
class ChatInput final : private IMEListener {
  public:
    /// `onAtSign` hears of an "@" typed into the empty input, on the private channel.
    ChatInput(Widget ui, int mostCharacters, std::function<void()> onAtSign);
    ~ChatInput();
    ChatInput(const ChatInput&) = delete;
    ChatInput& operator=(const ChatInput&) = delete;

    void setAtListenerState(bool on);
    /// The keyboard or the button to talk; the draft is dropped.
    void changeChatModel(bool textMode);

    void addFace(int number);
    void addItem(TEXTITEM_DATA item);
    /// Where the hero is, or where he has entered the dungeon.
    void addlocation();

    /// With all that has been typed: the keyboard closes.
    [[nodiscard]] const ChatDraft& finishedDraft();
    void clear();
    /// Goes on with the draft of another input.
    void resume(ChatDraft draft);
    /// One that was sent and refused, unless the player writes something else by now.
    void giveBack(ChatDraft draft);

    // Only kept: nothing in the game calls this.
    void addPet(TEXTITEM_DATA pet);

  private:
    bool attachWithIME(UIBaseComponent*) override;
    bool detachWithIME(UIBaseComponent*) override;
    bool callAtListenerWithIME(UIBaseComponent*) override;
    void finishTyping();
    void showMode(bool textMode) const;
    void parseChatString();

    const Widget ui_;
    const std::function<void()> onAtSign_;
    TextInputUI* chatInput_;
    KXTextShow* inputEcho_;
    ChatDraft draft_;
    bool typing_ = false;
};
