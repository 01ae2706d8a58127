/*
 * Keeps one draft and shows it in two ways: raw in the edit field while the player types, as
 * marked-up text in the echo otherwise. Attaching the keyboard copies the draft into the field,
 * and detaching copies the field back and empties it; typing_ tells which of the two is up to
 * date. Each insert ends typing first, so that the new piece joins the complete text, and then
 * redraws the echo.
 */
#include "Classes/chat/room/chat_input.h"

#include <cmath>

#include "Classes/chat/chat_nodes.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/text/kx_text_show.h"
#include "Classes/ui/text/text_input_ui.h"
#include "Classes/ui/util/kx_util_ext.h"

namespace {

constexpr TextId kOneItemAtMost{6, 78};
constexpr TextId kOnePetAtMost{6, 276};
constexpr char kInputPlaceholder[] = "nnnaaa";

}  // namespace

ChatInput::ChatInput(Widget ui, int mostCharacters, std::function<void()> onAtSign)
    : ui_(ui), onAtSign_(std::move(onAtSign)) {
    constexpr float kMargin = 5;
    constexpr int kFontSize = 18;
    const Widget box = ui["chatbox"];
    const engine::Size room{box.size().width - 2 * kMargin, box.size().height};
    UIComponent* const clip = UIComponent::node();
    clip->setContentSize(room);
    clip->setClipBounds(true);
    clip->setPosition({kMargin, 0});
    box.add(clip);

    inputEcho_ = chatText(0);
    inputEcho_->setFontSize(kFontSize);
    clip->addChild(inputEcho_);

    chatInput_ = TextInputUI::node("", room);
    chatInput_->setStyle(KXUtilExt::getInstance()->getColor3B(kParchment), "Helvetica-Bold", kFontSize,
                         engine::HAlign::Left, "");
    chatInput_->setTextSize(mostCharacters);
    Widget(chatInput_).enable();
    chatInput_->addIMEListener(this);
    clip->addChild(chatInput_);
    ui[kInputPlaceholder].disable();
    showMode(/*textMode=*/true);
}

// The field is a node of the room and would go on calling a listener that is gone. It must
// therefore still exist when the input is destroyed.
ChatInput::~ChatInput() { chatInput_->removeIMEListener(this); }

void ChatInput::setAtListenerState(bool on) { chatInput_->setAtListenerState(on); }

void ChatInput::showMode(bool textMode) const {
    ui_.showAll({"jianpandi", "chatboxdi"}, textMode);
    ui_.showAll({"yuyindi", "yuyinanniu"}, !textMode);
}

void ChatInput::changeChatModel(bool textMode) {
    clear();
    showMode(textMode);
}

// ---- Inserts ----

void ChatInput::addFace(int number) {
    finishTyping();
    showMode(/*textMode=*/true);
    draft_.addFace(number);
    parseChatString();
}

void ChatInput::addItem(TEXTITEM_DATA item) {
    // Asks the finished draft, because draft_ alone lacks whatever was typed or deleted since the
    // keyboard opened.
    if (finishedDraft().hasItem()) return warn(kOneItemAtMost);
    showMode(/*textMode=*/true);
    draft_.addItem(std::move(item));
    parseChatString();
}

void ChatInput::addPet(TEXTITEM_DATA pet) {
    if (finishedDraft().hasPet()) return warn(kOnePetAtMost);
    draft_.addPet(std::move(pet));
    parseChatString();
}

void ChatInput::addlocation() {
    // A second location is dropped silently, unlike a second item, which warns.
    if (finishedDraft().hasLocation()) return;
    showMode(/*textMode=*/true);
    draft_.addLocation(LOCATION_DATA::ofHero());
    parseChatString();
}

// ---- Typing ----

void ChatInput::finishTyping() {
    // Relies on the field answering with detachWithIME, which moves the typed text into draft_ and
    // resets typing_.
    if (typing_) chatInput_->onLostFocus();
}

const ChatDraft& ChatInput::finishedDraft() {
    finishTyping();
    return draft_;
}

void ChatInput::clear() { resume({}); }

void ChatInput::resume(ChatDraft draft) {
    // Must come before the new draft is set: a later detach would overwrite it with the old text
    // of the field.
    finishTyping();
    draft_ = std::move(draft);
    parseChatString();
}

void ChatInput::giveBack(ChatDraft draft) {
    // An open keyboard counts as writing something else, even with an empty field; the refused
    // draft is then dropped.
    if (!typing_ && draft_.text().empty()) resume(std::move(draft));
}

bool ChatInput::attachWithIME(UIBaseComponent*) {
    if (typing_) return true;
    typing_ = true;
    inputEcho_->clearText();
    chatInput_->setString(draft_.text());
    ui_[kInputPlaceholder].hide();
    return true;
}

bool ChatInput::detachWithIME(UIBaseComponent*) {
    // Lets only the first detach act. A second one would read the emptied field and wipe the
    // draft.
    if (!std::exchange(typing_, false)) return true;
    draft_.setText(chatInput_->getString());
    chatInput_->setString("");
    parseChatString();
    return true;
}

bool ChatInput::callAtListenerWithIME(UIBaseComponent*) {
    onAtSign_();
    return true;
}

void ChatInput::parseChatString() {
    ui_[kInputPlaceholder].show(draft_.text().empty());
    inputEcho_->clearText();
    inputEcho_->addText(markup(draft_.echo()));
    // Centres the echo on the field in whole units: heights of 40 and 23 give 8.5, rounded to 9.
    inputEcho_->setPositionY(
        std::round((chatInput_->getContentSize().height - inputEcho_->getContentSize().height) / 2));
}
