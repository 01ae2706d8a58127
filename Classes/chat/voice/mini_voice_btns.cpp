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
    if (!openPart(kVoiceButtonsLayout)) return false;
    for (const auto& button : kVoiceButtons) talk_.attach(ui[button.name], [&button] { return button.channel; });
    region_ = ui["quyu1"];
    guild_ = ui["zongmen1"];
    team_ = ui["duiwu1"];
    slotWidth_ = region_.position().x;
    ui["ceng"].disable();
    getSurface()->resetScreenAdaptPosition();
    getSurface()->getMainRoot()->setPosition(0, 0);
    getSurface()->setChildrenMultiTouch(true);
    ui.moveTo(0, -getMiniVoiceBtnHeight());
    checkUnlock();
    scheduleUpdate();
    return true;
}

void MiniVoiceBtns::checkUnlock() {
    // Without the joystick the first place is that of the strip's own button.
    float x = GameSetData::getInstance()->isTouchWheel() ? 0 : slotWidth_;
    const auto place = [&](Widget button, bool shown) {
        button.show(shown);
        if (!shown) return;
        // A press shrinks a button about its middle, which is its position meanwhile.
        if (button && button.node()->getAnchorPoint() == engine::Point{}) button.moveTo(x, button.position().y);
        x += slotWidth_;
    };
    place(region_, true);
    place(guild_, store().getGuildState() != 0);
    place(team_, store().getIsInTeam());
}

void MiniVoiceBtns::onExit() {
    talk_.cancel();
    PanelPart::onExit();
}
