/*
 * Shows two pages in one window, notices that fold and a grid of activity pictures, each filled by
 * its own reply. Opening asks for both, and either may come first, since they fill different
 * widgets. The notices are made as rows and then stacked by hand: PackedAffiche() works out the
 * height and place of each block from whether its title is checked, and finishShow() settles what
 * is visible and how far the list scrolls.
 */
#include "Classes/welfare/activities/kx_activity_schedule.h"

#include <cmath>

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/ui/kit/controls.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/text/kx_text_show.h"
#include "Classes/welfare/activites_ui.h"
#include "Classes/welfare/welfare_looks.h"
#include "engine/run/action.h"
#include "kxtek/layout/component.h"
#include "kxtek/ui/scroll_node.h"

namespace {

const PanelLayout kScheduleLayout{"pelk_mainui/ui_gongneng_huodong_gghd.gui.xml",
                                  {"gongg", "huod", "huadong", "xinxi", "kuai", "tiaomu1", "close"}};
const PanelOpener kScheduleOpener{"KXActivitySchedule", [](const OpenerArgs&) { return KXActivitySchedule::node(); }};

constexpr u16 kScheduleReply = 0x4F3B;
constexpr char kNoActivity[] = "null";
constexpr float kFoldSeconds = 0.2f;
constexpr float kNoticeIndent = 10;

// The parts of a notice have its number in their names, for scripts.
Widget titleOf(Widget block) { return block.at("biaoti_", block.tag()); }
Widget contentOf(Widget block) { return block.at("neirong_", block.tag()); }
// The title's check is the only record of a fold, so the layout and the visibility both ask for it
// here.
bool isFolded(Widget block) { return titleOf(block).isChecked(); }

void fillScheduleRow(Widget row, const ScheduleData& data) {
    row["tiao1"].setText(data.name);
    // The name has column 1, so the cells start at 2. An empty or "null" cell sets no picture but
    // still uses up its column, which keeps the later ones in place.
    for (int column = 2; const std::string& cell : data.cells) {
        const Widget canvas = row.at("tiao", column++);
        if (!cell.empty() && cell != kNoActivity)
            canvas.setPicture("pelkui/res/picture/huodong1/hd_" + cell + ".png", /*stretch=*/false);
    }
}

}  // namespace

std::vector<ScheduleData> readSchedule(NetDataPackage* package) {
    std::vector<ScheduleData> rows;
    readList<u8>(package, rows, [package](ScheduleData& row) { readField(package, row.name); });
    // The check for failure ends the loop early on a short package, whatever column count it
    // claimed.
    for (int columns = package->popAnByte(); columns > 0 && !package->failed(); --columns) {
        package->popAnByte();
        // A column may bring fewer cells than there are rows. With 3 rows and 2 cells, the third
        // row gets "null", so every row stays equally long.
        int filled = package->popAnByte();
        for (ScheduleData& row : rows)
            row.cells.push_back(filled-- > 0 ? ServerText(package->popString()) : kNoActivity);
    }
    // The columns read after the package ran out can't be told from real ones, so no row is kept.
    if (package->failed()) rows.clear();
    return rows;
}

KXActivitySchedule* KXActivitySchedule::node() {
    if (auto* const open = getInstance()) return open;
    return initPanel(new KXActivitySchedule);
}

// It is done in the destructor so that it happens however the panel goes.
KXActivitySchedule::~KXActivitySchedule() { ActivitesUI::childClosed(); }

bool KXActivitySchedule::init() {
    if (!openWindow(kScheduleLayout)) return false;
    onTap({
        {"close", &KXActivitySchedule::closeAtOnce},
        {"gongg", [this] { setNoticeAndScheduleBtnType(true); }},
        {"huod", [this] { setNoticeAndScheduleBtnType(false); }},
    });
    onReply({{kAnnouncementsReply, &KXActivitySchedule::CreateAffiche},
             {kScheduleReply, &KXActivitySchedule::setSchedulePic}});
    // Picks a page before any reply has come, so that the two are never shown on top of each
    // other.
    setNoticeAndScheduleBtnType(true);
    request({kAnnouncementsReply, kScheduleReply}, [] {
        KXSenderHandler::getAnnouncement(0, 0);
        KXSenderHandler::getActivitySchedule();
    });
    return true;
}

void KXActivitySchedule::setNoticeAndScheduleBtnType(bool notices) {
    // It is the tab of the hidden page that is checked.
    ui["gongg"].check(!notices);
    ui["huod"].check(notices);
    ui.showAll({"ggao2", "huadong"}, notices);
    ui.showAll({"hdong2", "geziban"}, !notices);
}

void KXActivitySchedule::CreateAffiche(NetDataPackage* package) {
    const std::vector<stAnnoucement> notices = readAnnouncements(package);
    // An empty reply changes nothing, so the rows of an earlier one stay.
    if (notices.empty()) return;
    fillRows(ui["huadong"], ui["kuai"], notices, std::bind_front(&KXActivitySchedule::fillNotice, this));
    // Zero seconds puts the blocks in place at once, with no glide.
    PackedAffiche(0);
}

void KXActivitySchedule::fillNotice(Widget block, const stAnnoucement& notice) {
    // The tag becomes part of the names, and titleOf() and contentOf() build the same names from
    // it. A change to one side must be made on the other.
    const std::string number = std::to_string(block.tag());
    // Unchecked means open, so a notice starts unfolded.
    const Widget title = block["biaoti"].rename("biaoti_" + number).show().check(false);
    const Widget content = block["neirong"].rename("neirong_" + number);
    block.rename("kuai_" + number);
    if (!title || !content) return;
    withoutPressEffect(title);
    Widget(title.setRichText(markup(notice.title), {.size = 24, .color = notice.titleColour.value_or(kGoldYellow)}))
        .moveTo(kNoticeIndent, std::floor(title.size().height / 4));
    // This relies on the tap having already flipped the title's check. A fold hides the text at
    // once, before the blocks below slide over it; an unfolded text stays hidden until
    // finishShow(), when there is room for it.
    title.onTap([this, block] {
        if (isFolded(block)) contentOf(block).hide();
        PackedAffiche(kFoldSeconds);
    });

    KXTextShow* const text = content.setRichText(markup(notice.content));
    text->setPositionX(kNoticeIndent);
    // The content takes the height of its text, because PackedAffiche() adds this height to the
    // title's.
    content.node()->setContentSize({content.size().width, static_cast<float>(text->getHeigh())});
}

/// Gives each block its height and lets it go to its place.
void KXActivitySchedule::PackedAffiche(float seconds) {
    // Sums up the heights so far. Take two blocks with titles of 40 and contents of 100, the first
    // one folded: they get heights of 40 and 140 and go to 0 and 40.
    float y = 0;
    for (const Widget& block : rowsOf(ui["huadong"])) {
        const engine::Point place{block.position().x, y};
        const float height = titleOf(block).size().height + (isFolded(block) ? 0 : contentOf(block).size().height);
        block.node()->setContentSize({block.size().width, height});
        // A tap may come while the blocks still glide from the one before, and the old move would
        // pull against the new one.
        block.node()->stopAllActions();
        if (seconds > 0)
            block.node()->runAction(engine::moveTo(seconds, place));
        else
            block.node()->setPosition(place);
        y += height;
    }
    if (seconds == 0) return finishShow();
    constexpr float kAfterTheMoves = 0.05f;
    // Waits until just after the moves, 0.25 seconds for a fold of 0.2, so that texts appear and
    // the bounds are reset with the blocks in place.
    blocksMove_.after(seconds + kAfterTheMoves, [this] { finishShow(); });
}

void KXActivitySchedule::finishShow() {
    for (const Widget& block : rowsOf(ui["huadong"])) contentOf(block).show(!isFolded(block));
    if (KXUIScrollNode* const list = ui["huadong"].scrollNode()) list->resetBounds();
}

void KXActivitySchedule::setSchedulePic(NetDataPackage* package) {
    const Widget list = ui["xinxi"], pattern = ui["tiaomu1"];
    list.enable().showSideBar(false).bounce(true);
    // The gap between the two middles, which centres the rows: 300 for the list and 120 for the
    // pattern give 180.
    const float left = Widget(list.scrollNode()).middle().x - pattern.middle().x;
    fillRows(list, pattern, readSchedule(package), fillScheduleRow, {.origin = {left, 1}});
}
