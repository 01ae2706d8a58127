#include "Classes/chat/room/chat_input.h"

#include <cmath>

#include "Classes/chat/chat_nodes.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/text/kx_text_show.h"
#include "Classes/ui/text/text_input_ui.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/units/hero/user.h"

namespace {

constexpr TextId kOneItemAtMost{6, 78};
constexpr TextId kOnePetAtMost{6, 276};
constexpr char kInputPlaceholder[] = "nnnaaa";

LOCATION_DATA herosLocation() {
    constexpr int kTilePixels = 32;
    const UserData& player = store();
    if (player.outsideLine != 0) {
        return {static_cast<int>(player.outsideMapId),
                player.mapName,
                player.lineName,
                player.outsideLine,
                player.outsideTileX * kTilePixels,
                player.outsideTileY * kTilePixels};
    }
    const engine::Point place = Widget(running::hero()).position();
    return {player.mapId,
            player.mapName,
            player.lineName,
            player.lineId,
            static_cast<int>(place.x),
            static_cast<int>(place.y)};
}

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

    echo_ = chatText(0);
    echo_->setFontSize(kFontSize);
    clip->addChild(echo_);

    field_ = TextInputUI::node("", room);
    field_->setStyle(KXUtilExt::getInstance()->getColor3B(kParchment), "Helvetica-Bold", kFontSize,
                     engine::HAlign::Left, "");
    field_->setTextSize(mostCharacters);
    Widget(field_).enable();
    field_->addIMEListener(this);
    clip->addChild(field_);
}

ChatInput::~ChatInput() { field_->removeIMEListener(this); }

void ChatInput::setAtListenerState(bool on) { field_->setAtListenerState(on); }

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
    draft_.addFace(number);
    parseChatString();
}

void ChatInput::addItem(TEXTITEM_DATA item) {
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
    if (finishedDraft().hasLocation()) return;
    showMode(/*textMode=*/true);
    draft_.addLocation(herosLocation());
    parseChatString();
}

// ---- Typing ----

void ChatInput::finishTyping() {
    if (typing_) field_->onLostFocus();
}

const ChatDraft& ChatInput::finishedDraft() {
    finishTyping();
    return draft_;
}

void ChatInput::clear() {
    finishTyping();
    draft_ = {};
    parseChatString();
}

bool ChatInput::attachWithIME(UIBaseComponent*) {
    if (std::exchange(typing_, true)) return true;
    echo_->clearText();
    field_->setString(draft_.text());
    ui_[kInputPlaceholder].hide();
    return true;
}

bool ChatInput::detachWithIME(UIBaseComponent*) {
    if (!std::exchange(typing_, false)) return true;
    draft_.setText(field_->getString());
    field_->setString("");
    parseChatString();
    return true;
}

bool ChatInput::callAtListenerWithIME(UIBaseComponent*) {
    onAtSign_();
    return true;
}

void ChatInput::parseChatString() {
    ui_[kInputPlaceholder].show(draft_.text().empty());
    echo_->clearText();
    echo_->addText(draft_.echo());
    echo_->setPositionY(std::round((field_->getContentSize().height - echo_->getContentSize().height) / 2));
}
