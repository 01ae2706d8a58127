/*
 * Turns the player's yes into a request to enter, or into a notice of what is lacking when the
 * purse falls short; a warning from the server ends the wait for the entry reply.
 */
#include "Classes/towers/ling_long/ling_long_check_info.h"

#include "Classes/dungeons/dungeon_codes.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/towers/ling_long/ling_long_entry.h"

LingLongCheckInfo::LingLongCheckInfo(int floor, int money)
    : EntryPrompt({floor, money, lingLongEntry::kEnterLevelLimit.text, lingLongEntry::kDiamonds.text}) {
    onReply({{kEntryWarning, [this] { requests.stopWaiting(lingLongEntry::kReply); }}});
}

void LingLongCheckInfo::confirm() {
    if (lingLongEntry::isAffordable())
        requestQuietly(lingLongEntry::kReply, KXSenderHandler::reqGetLingLongTowerEnter);
    else
        ask({.text = lingLongEntry::shortage(), .okOnly = true});
}
