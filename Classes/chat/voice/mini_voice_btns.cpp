/*
 * Lays out the talk buttons and hands them to HoldToTalk, which records for the channel that each
 * one names. Every tick checkUnlock() reads the player's guild and team state from the store,
 * shows or hides those two buttons and sets the slots so that no gap is left. The guild's step
 * must run before the team's, whose slot depends on whether the guild button shows.
 */
#include "Classes/chat/voice/mini_voice_btns.h"

#include "Classes/chat/chat_message.h"
#include "Classes/settings/game_set_data.h"
#include "Classes/store/user_data.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"

namespace {

const PanelLayout kVoiceButtonsLayout{"pelk_mainui/ui_liaotian_yuyin_1.gui.xml",
                                      {"ceng", "quyu1", "duiwu1", "zongmen1"}};

constexpr struct {
    const char* name;
    int channel;
} kVoiceButtons[] = {
    {"shijie1", kWorldChannel}, {"quyu1", kRegionChannel}, {"duiwu1", kTeamChannel}, {"zongmen1", kSectChannel}};

}  // namespace

bool MiniVoiceBtns::init() {
    if (!openPart(kVoiceButtonsLayout).layFromCorner()) return false;
    // The channel function may keep a reference, as the table has static storage.
    for (const auto& button : kVoiceButtons) talk_.attach(ui[button.name], [&button] { return button.channel; });
    region_ = ui["quyu1"];
    guild_ = ui["zongmen1"];
    team_ = ui["duiwu1"];
    // Read before checkUnlock() moves the button: its place in the layout gives the width of one
    // slot. With x = 80, slots 0, 1 and 2 lie at 0, 80 and 160.
    slotWidth_ = region_.position().x;
    ui["ceng"].disable();
    getSurface()->setChildrenMultiTouch(true);
    const engine::Size layout = getSurface()->getMainRoot()->getContentSize(), row = getVoiceBtnSize();
    ui.moveTo((row.width - layout.width) / 2, -(row.height + layout.height) / 2);  // its middle is the row's
    checkUnlock();
    schedule(&MiniVoiceBtns::checkVoiceBtnTick);
    return true;
}

void MiniVoiceBtns::checkUnlock() {
    unLockLevel();
    unLockLegion(store().getGuildState() != 0);
    unLockTeam(store().getIsInTeam());
}

void MiniVoiceBtns::unLockLevel() const { place(region_, 0); }

void MiniVoiceBtns::unLockLegion(bool inGuild) const { place(guild_.show(inGuild), 1); }

void MiniVoiceBtns::unLockTeam(bool inTeam) const { place(team_.show(inTeam), getLegionShow() ? 2 : 1); }

void MiniVoiceBtns::place(Widget button, int slot) const {
    // A press shrinks a button about its middle, which is its position meanwhile.
    if (!button || button.node()->getAnchorPoint() != engine::Point{}) return;
    // Without the joystick the first slot is that of the strip's own button.
    if (!GameSetData::getInstance()->isTouchWheel()) ++slot;
    button.moveTo(static_cast<float>(slot) * slotWidth_, button.position().y);
}

void MiniVoiceBtns::onExit() {
    talk_.cancel();
    PanelPart::onExit();
}
