/*
 * Gives the component the size of its frame, hangs the frame in it, and then sets on it the
 * portrait that playerPortrait picks for the gender.
 */
#include "Classes/chat/room/chat_head_icon.h"

#include "Classes/chat/chat_nodes.h"
#include "Classes/social/friends/player_rows.h"
#include "Classes/ui/kit/widget.h"
#include "engine/nodes/sprite.h"

ChatHeadIcon* ChatHeadIcon::create(int gender) {
    auto* const icon = engine::autoreleased(new ChatHeadIcon);
    engine::Sprite* const frame = chatSprite(chatPicture("liaotian/touxiangdi"), {0, 1}, {});
    icon->setContentSize(frame->getContentSize());
    icon->addChild(frame);
    Widget(icon).setPicture(playerPortrait(gender));
    return icon;
}
