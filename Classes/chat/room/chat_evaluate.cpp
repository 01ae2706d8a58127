/*
 * Lets the player like or dislike a chat message once. The constructor builds two buttons and two
 * marks, and setDisplayByState chooses among them from evaluated_ and evaluateVisible_, so both
 * setters end there. A tap goes to the server and to ChatData, with which the node is registered
 * for as long as it lives.
 */
#include "Classes/chat/room/chat_evaluate.h"

#include "Classes/chat/chat_data.h"
#include "Classes/chat/chat_nodes.h"
#include "Classes/net/kx_sender_handler.h"
#include "VarskMobileCom/Ui/base_ui/image_button.h"
#include "engine/nodes/sprite.h"

namespace {

enum Evaluation { kNotEvaluated = 0, kLiked = 1, kDisliked = 255 };

}  // namespace

ChatEvaluate* ChatEvaluate::create(u32 sendId, u64 localId, int evaluated) {
    return engine::autoreleased(new ChatEvaluate(sendId, localId, evaluated));
}

ChatEvaluate::ChatEvaluate(u32 sendId, u64 localId, int evaluated)
    : sendId_(sendId), localId_(localId), evaluated_(evaluated) {
    constexpr float kButtonGap = 10;
    const engine::Size button = addButton("mijing1/ZAN", "ding", kLikeButton)->getContentSize();
    // Two buttons 40 wide and the gap make 90, which puts the second button at 50.
    const float width = 2 * button.width + kButtonGap;
    addButton("mijing1/bs", "cai", kDislikeButton)->setPosition({width - button.width, 0});
    addChild(chatSprite(chatPicture("liaotian1/ding1"), {0, 1}, {}), 0, kLikedMark);
    addChild(chatSprite(chatPicture("liaotian1/cai1"), {1, 1}, {width, 0}), 0, kDislikedMark);
    setContentSize({width, button.height});
    // This looks the children up by tag, so all four must have been added before.
    setDisplayByState();
    ChatData::getInstance()->addChatEvaluate(this);
}

ChatEvaluate::~ChatEvaluate() {
    // The chat model may already be gone when the node dies, so it is only asked for if it exists.
    if (ChatData* const chat = ChatData::existing()) chat->removeChatEvaluate(this);
}

engine::Node* ChatEvaluate::addButton(const char* picture, const char* action, Tag tag) {
    constexpr float kPressedScale = 0.9f;
    const auto sprite = [picture] { return chatSprite(chatPicture(picture), {0.5f, 0.5f}, {}); };
    // Each state needs a sprite of its own, since a node can have only one parent. The pressed one
    // is smaller and, through the negative y scale, upside down.
    engine::Sprite* const pressed = sprite();
    pressed->setScaleX(kPressedScale);
    pressed->setScaleY(-kPressedScale);
    ImageButton* const button = ImageButton::buttonWithCCNode(sprite(), pressed);
    button->setAnchorPoint({0, 0});
    button->setAction(action, this);
    addChild(button, 1, tag);
    return button;
}

void ChatEvaluate::setEvaluated(int evaluation) {
    evaluated_ = evaluation;
    setDisplayByState();
}

void ChatEvaluate::setEvaluatedVisable(bool visible) {
    evaluateVisible_ = visible;
    setDisplayByState();
}

void ChatEvaluate::setDisplayByState() {
    const bool open = evaluated_ == kNotEvaluated;
    getChildByTag(kLikeButton)->setVisible(open && evaluateVisible_);
    getChildByTag(kDislikeButton)->setVisible(open && evaluateVisible_);
    getChildByTag(kLikedMark)->setVisible(evaluated_ == kLiked);
    // Hiding the evaluation affects the buttons only; a mark stays visible. Values other than 0
    // and 1 count as a dislike, so 255 and -1 look the same.
    getChildByTag(kDislikedMark)->setVisible(!open && evaluated_ != kLiked);
}

void ChatEvaluate::itemAction(UIComponent* button, ActionEvent*) {
    const int evaluation = button->getTag() == kLikeButton ? kLiked : kDisliked;
    // The cast turns 255 into -1 for the server, while the chat model gets 255. evaluated_ isn't
    // changed by this method itself.
    KXSenderHandler::sendChatEvaluated(sendId_, static_cast<s8>(evaluation), localId_);
    ChatData::getInstance()->setMessageEvaluated(localId_, evaluation);
}
