#pragma once

#include "Classes/settings/public_const.h"

/// Whose price list the server is to send: it goes by the channel.
[[nodiscard]] inline u8 platformKind() {
    const s16 channelCode = PublicConst::getInstance()->getCocode();
    return channelCode == 57 ? 3 : channelCode == 2 ? 2 : 1;
}
