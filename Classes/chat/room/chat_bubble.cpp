/*
 * Builds the stretchable frame behind a chat message and adds the tail on the side of the speaker.
 */
#include "Classes/chat/room/chat_bubble.h"

#include "Classes/chat/chat_nodes.h"
#include "engine/nodes/sprite.h"

ChatBubble* ChatBubble::create(float width, float height, bool own) {
    constexpr float kTailY = 20;
    auto* const bubble = engine::autoreleased(new ChatBubble);
    bubble->setBaseRect(chatFrame("liaotian1/h1", UIBaseStyle::IMAGE_STYLE_ALL_9, 4));
    bubble->setContentSize({width, height});
    // An own bubble 200 wide has its tail at 199, another player's at 1, so both overlap the frame
    // by one unit.
    bubble->addChild(own ? chatSprite(chatPicture("liaotian1/l2"), {0, 0}, {width - 1, kTailY})
                         : chatSprite(chatPicture("liaotian1/h2"), {1, 0}, {1, kTailY}));
    return bubble;
}
