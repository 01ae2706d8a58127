/*
 * Counts a contest down on the HUD. start writes the contest to the store and passes it on to a
 * sign that is already there; a new sign copies it from the store. Once the sign enters the scene,
 * a timer renews its label each second and removes it at zero. A tap sends the contest's id and
 * waits for the record.
 */
#include "Classes/battlefield/contest/kx_compare_icon.h"

#include "Classes/hud/main_ui.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/store_hooks.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/panel/hud_guests.h"
#include "Classes/world/world_hooks.h"
#include "Classes/world/world_tools.h"
#include "VarskMobileCom/Ui/base_ui/image_button.h"
#include "engine/base/clock.h"
#include "engine/nodes/label.h"

namespace {

constexpr std::uint32_t kContestTimeColour = opaqueArgb(kWarningRed);

engine::Node* signOfContest(float secondsLeft, u64 contestId) { return KXCompareIcon::node(secondsLeft, contestId); }

const HookFilling kContestIconHook{hudGuests::contestIcon, signOfContest};

}  // namespace

KXCompareIcon* KXCompareIcon::node(float secondsLeft, u64 contestId) {
    if (getInstance()) return getInstance();
    start(secondsLeft, contestId);
    return engine::autoreleased(new KXCompareIcon);
}

void KXCompareIcon::start(float secondsLeft, u64 contestId) {
    // The end is kept as a point in time, so a sign made later still shows the right rest. At wall
    // second 1000 with 90.7 left it is 1090, as the cast drops the fraction.
    const RunningContest contest{contestId, engine::clock::wallSeconds() + static_cast<s64>(secondsLeft)};
    store().compareRecord = contest;
    if (getInstance()) getInstance()->contest_ = contest;
}

void KXCompareIcon::stop() {
    // Empties the sign's own contest and leaves the store's record alone. Taking the sign down is
    // left to setTime.
    if (getInstance()) getInstance()->contest_ = {};
}

s64 KXCompareIcon::secondsLeft() const { return std::max<s64>(contest_.endsAt - engine::clock::wallSeconds(), 0); }

// The store must hold a contest by now; node calls start first for this reason.
KXCompareIcon::KXCompareIcon() : contest_(*store().compareRecord) {
    ImageButton* const button = ImageButton::buttonWithFile("pelkui/res/picture/ui_icon/icon330.png");
    if (button) {
        button->setAction("this", this);
        button->setScaleY(-1);
        addChild(button);
    }
    const engine::Size size = Widget(button).size();
    timeLabel_ = engine::Label::create(getTimeString(),
                                       {.font = "fontname", .size = 18, .color = kContestTimeColour, .outline = 8});
    // Centred on the button's width and one button height below the origin: a button of 40 by 50
    // puts it at (20, -50).
    timeLabel_->setPosition({size.width / 2, -size.height});
    addChild(timeLabel_);
}

void KXCompareIcon::onEnter() {
    UIComponent::onEnter();
    // In a dungeon map the sign is hidden, but its timer runs all the same.
    setVisible(!worldTools::isDungeonMap());
    tick_.every(1, [this] { setTime(); });
}

std::string KXCompareIcon::getTimeString() const { return clockText(secondsLeft()); }

void KXCompareIcon::setTime() {
    timeLabel_->setString(getTimeString());
    // Stays the last step, since the removal may free this sign.
    if (secondsLeft() == 0) removeFromParent();
}

void KXCompareIcon::itemAction(UIComponent*, ActionEvent*) {
    sendAndWait(kContestRecord, [id = contest_.id] { KXSenderHandler::getCompareDetail(id); });
}
