/*
 * Lists the server's lines and sends the player's choice. Opening the panel asks for the list, and
 * the reply becomes rows of buttons. A button and a typed number both end in choose(), which asks
 * for consent before it sends the request. The answer to a switch is handled outside the panel, so
 * it is heard while the panel is closed too.
 */
#include "Classes/map/world_map/kx_change_line.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/settings/colours.h"
#include "Classes/store/lasting.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/controls.h"
#include "Classes/ui/kit/count_chooser.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/units/hero/errands.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_messages.h"
#include "Classes/world/world_texts.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/base/clock.h"

namespace {

const PanelLayout kLinesLayout{"pelk_ditu/ui_huanxian_1.gui.xml",
                               {"lineName", "huanxian", "linePanel", "but", "shuru", "qianwang", "close", "framebody"}};
const PanelOpener kLinesOpener{"KXChangeLine", [](const OpenerArgs&) { return KXChangeLine::node(); }};

enum LineCode : u16 { kLineList = 0x2017, kLineSwitched = 0x2019 };

constexpr int kFirstLineStateText = 2000;  // of table 1
constexpr int kLineStateColours[] = {0x808080, 0xA1F08A, 0xD4D954, 0xD66161};
constexpr TextId kLineIsClosed{1, 2004};
constexpr TextId kNoSuchLine{1, 2010};
constexpr int kHighestLineNumber = 1000;

/// Who follows his leader asks again each second, and reads now and then why he can't come.
bool isReminderDue() {
    // Asking uses the reminder up: a call that returns true makes the next 30 seconds return
    // false.
    static PerMap<s64> nextReminder = 0;
    const s64 now = engine::clock::steadyMilliseconds();
    if (now < nextReminder) return false;
    nextReminder = now + 30'000;
    return true;
}

void tellWhyNotSwitched(GameWorld& world, NetDataPackage& reply) {
    const bool wantedThere = store().errand.line != 0 && !world.getUser()->isAutoRunning();
    // A refused switch ends the errand that needed the other line. This comes before the check for
    // followers, so it happens even when no reason is shown.
    if (wantedThere && reply.getResult() != 0) errands::forget(world);
    if (store().getIsFollowLeader() && !isReminderDue()) return;
    constexpr int kReasons[] = {2006, 2007, 2009, 2008, 2044, 2045, 2051, 2056};  // of table 1, from result 1 on
    const int result = reply.getResult();
    // Result 1 shows text 2006 and result 4 text 2008. Success, which is 0, and results above 8
    // show nothing.
    if (result >= 1 && result <= std::ssize(kReasons)) warn(TextId{1, kReasons[result - 1]});
}

// Who runs to somebody on another line asks for it without the panel.
const WorldMessages kLineMessages{{kLineSwitched, tellWhyNotSwitched}};

}  // namespace

void KXChangeLine::sLineInfo::read(NetDataPackage* package) {
    // The number after the name isn't used, but it must be taken out, or the next record would
    // begin four bytes early.
    readFields(package, id, state, name);
    package->popU32();
}

bool KXChangeLine::init() {
    if (!openPart(kLinesLayout)) return false;
    ui.disableAll({"framebody"});
    setInterceptTouch(true, KXUIEditDecode::getRealUsedScreenSize());
    ui["linePanel"].hide();
    ui["lineName"].setText("(" + store().lineName + ")");
    onTap({{"shuru", &KXChangeLine::typeNumber}, {"qianwang", &KXChangeLine::goToTyped}});
    onReply({{kLineList, &KXChangeLine::updateLines}});
    KXSenderHandler::getServerLine();
    return true;
}

void KXChangeLine::updateLines(NetDataPackage* reply) {
    // A list that can't be read leaves the rows as they are.
    if (!readList<u16>(reply, lines_)) return;
    const auto fill = [this](Widget row, const sLineInfo& line) {
        // The handler keeps its own copy of the line, since a later reply replaces lines_.
        withoutPressEffect(row["but"]).setText(line.name).setColor(kSand).onTap([this, line] { choose(line); });
        const auto& children = row.node()->getChildren();
        const Widget state = children.size() > 1 ? children[1].get() : nullptr;
        // The state comes from the server and is an index here, so one beyond the table of colours
        // gets an empty text. State 2 shows text 2002 in the third colour.
        if (line.state >= std::size(kLineStateColours)) return void(state.setText(""));
        state.setText(TextId{1, kFirstLineStateText + line.state}).setColor(kLineStateColours[line.state]);
    };
    fillRows(ui["huanxian"], ui["linePanel"], lines_, fill, {.columns = 4, .gap = {9, 24}});
    ui["huanxian"].scrollTo(0, 0);
}

void KXChangeLine::typeNumber() {
    openKeypad(this, 0, kHighestLineNumber, [this](int number) {
        typed_ = std::min(number, kHighestLineNumber);
        ui["shuru"].setText(typed_);
    });
}

void KXChangeLine::goToTyped() {
    // The number is a place in the list, not a line's id: 3 means lines_[2]. Before the list has
    // arrived, each number is refused.
    if (typed_ < 1 || typed_ > std::ssize(lines_)) return warn(kNoSuchLine);
    choose(lines_[typed_ - 1]);
}

void KXChangeLine::choose(const sLineInfo& line) {
    if (line.state == 0) return warn(kLineIsClosed);
    // The id is copied because the answer comes later, when the line referred to may be gone.
    const auto switchLine = [this, id = line.id] {
        typed_ = 0;
        KXSenderHandler::selectPelkLine(id);
    };
    ask({.text = markup("{0%s}:{1%s}", kChangeLineTo, line.name), .yes = switchLine});
}
