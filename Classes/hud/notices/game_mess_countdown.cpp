/*
 * Shows a text with the time left, over an optional title, and removes itself at the end.
 * showCountdown() sets format and clock and builds the labels once; update() then rewrites the
 * line twice a second.
 */
#include "Classes/hud/notices/game_mess_countdown.h"

#include "Classes/ui/util/kx_util_ext.h"
#include "engine/nodes/label.h"
#include "kxtek/base/saturate.h"
#include "kxtek/base/string_format.h"

GameMessCountdown* GameMessCountdown::node() { return engine::autoreleased(new GameMessCountdown); }

engine::Label* GameMessCountdown::addLine(const std::string& text) {
    engine::Label* const line =
        engine::Label::create(text, {.font = "Helvetica-Bold", .size = 22, .color = 0xFFFF1A1A, .outline = 8});
    line->setAnchorPoint({0.5f, 0});
    addChild(line);
    return line;
}

void GameMessCountdown::showCountdown(const std::string& format, float seconds, const std::string& title) {
    format_ = format;
    time_ = CoolDown::told(seconds);
    if (!title_ && !title.empty()) title_ = addLine(title);
    // A repeated call has already changed format and time above; it must not add a second label or
    // timer.
    if (countdown_) return;
    countdown_ = addLine("");
    if (title_) countdown_->setPosition({0, title_->getContentSize().height});
    schedule(&GameMessCountdown::update, 0.5f);
    // Fills the empty line without waiting for the timer. If no time is left, this very call takes
    // everything down again.
    update(0);
}

bool GameMessCountdown::isAbout(const std::string& format, const std::string& title) const {
    return format == format_ && title == (title_ ? title_->getString() : "");
}

void GameMessCountdown::update(float) {
    if (const float secondsLeft = time_.secondsLeft(); secondsLeft > 0) {
        const std::string time = KXUtilExt::getInstance()->secondToString(saturated<int>(secondsLeft), 0);
        return countdown_->setString(kxStringFormat(format_, time));
    }
    removeAllChildren();
    // The labels went with the children, and null pointers let a later showCountdown() build new
    // ones.
    countdown_ = title_ = nullptr;
    unschedule(&GameMessCountdown::update);
    safeRemoveFromParent(/*cleanup=*/true);
}
