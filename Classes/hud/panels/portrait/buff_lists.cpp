/*
 * Fetches the two lists of buffs, draws them as rows and counts their times down. Opening the
 * board asks for both; read stores a reply and updateBuffList makes the rows from the store,
 * noting which of them have a running time. update then refreshes those rows once a second, and a
 * time that runs out leads to a new request, whose reply goes the same way.
 */
#include "Classes/hud/panels/portrait/buff_lists.h"

#include "Classes/hud/panels/hud_panel.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/rows.h"
#include "engine/run/action.h"
#include "kxtek/base/strings.h"

namespace {

// Indexed by BuffLists::List, so the order of the entries must match the enum. The member pointer
// lets the same code serve both vectors of the store.
constexpr struct {
    const char* tab;
    const char* page;
    const char* rows;
    std::vector<sRandomBuffListData> UserData::*buffs;
    void (*ask)();
} kBuffPages[BuffLists::kLists] = {
    {"sjbuff", "buff1", "content", &UserData::randomBuffList1, KXSenderHandler::reqGetRandomBuffList},
    {"djbuff", "buff2", "content_buff", &UserData::randomBuffList2, KXSenderHandler::reqGetRandomBuffList1},
};

constexpr int kBuffFontSize = 18;

void showTimeLeft(Widget row, const CoolDown& time) { row["time_number"].setText(fullClockText(time.wholeSeconds())); }

void fillBuffRow(Widget row, const sRandomBuffListData& buff) {
    row["buff_icon"].clearFrame().setPicture(kxStringFormat("buff_icon/buff_{0%d}.png", buff.id));
    row["miaoshu"].setRichText(markup(buff.text), {.size = kBuffFontSize});
    // A buff whose time was never started shows "time" in place of the clock.
    row.showAll({"time_name", "time_number"}, buff.time.wasStarted());
    row["time"].show(!buff.time.wasStarted());
    showTimeLeft(row, buff.time);
}

}  // namespace

BuffLists::BuffLists(Widget ui) : ui_(ui) {
    // "cc" is the pattern that fillRows is given for the rows, so it stays hidden itself.
    ui.hideAll({"buff_ban", "cc", "come_on"});
    for (const auto& page : kBuffPages) ui[page.rows].scrollVertically();
}

bool BuffLists::touched(const std::string& widget) {
    if (widget == "buff") {
        ui_["buff_ban"].show();
        // The board opens at once with what the store has; the replies to the two requests redraw
        // it.
        showBuffList(kRandom);
        for (const auto& page : kBuffPages) page.ask();
    } else if (widget == "close") {
        ui_["buff_ban"].hide();
    } else if (widget == kBuffPages[kRandom].tab) {
        showBuffList(kRandom);
    } else if (widget == kBuffPages[kOther].tab) {
        showBuffList(kOther);
    } else {
        return false;
    }
    return true;
}

void BuffLists::showBuffList(List list) {
    for (const List each : {kRandom, kOther}) {
        ui_[kBuffPages[each].page].show(each == list);
        ui_[kBuffPages[each].tab].check(each == list);
    }
}

// A closed board needs nothing, as opening it asks anyway. "come_on" goes away until the reply
// says whether another draw is possible.
void BuffLists::resetBuffListBtnState() {
    if (!ui_["buff_ban"].isShown()) return;
    kBuffPages[kRandom].ask();
    ui_["come_on"].hide();
}

void BuffLists::updateBuffListEffect(bool on) {
    // Made when first needed and from then on only shown or hidden, so repeated calls don't stack
    // effects.
    if (on && !buttonEffect_) buttonEffect_ = ui_["buff"].playUiEffect("kuangsmall_zhuan", /*loops=*/true);
    buttonEffect_.show(on);
}

// ---- Rows ----

void BuffLists::read(List list, NetDataPackage* package) {
    std::vector<sRandomBuffListData> buffs;
    readList<u16>(package, buffs, [package](sRandomBuffListData& buff) {
        readFields(package, buff.id, buff.text);
        buff.time = CoolDown::told(package->popU32());
    });
    // Follows the rows in the replies of both lists, but counts only for the random one.
    const bool canDraw = package->popAnByte() != 0;
    // One check after the last field: a reply that is cut short changes neither the store nor the
    // board.
    if (package->failed()) return;
    store().*kBuffPages[list].buffs = std::move(buffs);
    if (list == kRandom) ui_["come_on"].show(canDraw);
    updateBuffList(list);
}

void BuffLists::updateBuffList(List list) {
    const std::vector<sRandomBuffListData>& buffs = store().*kBuffPages[list].buffs;
    const Widget pane = ui_[kBuffPages[list].rows];
    timedRows_[list] = fillRows(pane, ui_["cc"], buffs, fillBuffRow);
    // An emptied entry makes the tick pass over a buff without a running time, which would
    // otherwise be in danger of counting as run out.
    for (std::size_t i = 0; i < timedRows_[list].size(); ++i)
        if (!buffs[i].time.wasStarted()) timedRows_[list][i] = {};
    pane.show(!buffs.empty()).scrollTo(0, 0);
}

void BuffLists::update(float dt) {
    // Keeps the fraction for the next frame: 0.3 saved and a dt of 2.5 give two ticks and leave
    // 0.8.
    for (sinceTick_ += dt; sinceTick_ >= 1; --sinceTick_)
        for (const List list : {kRandom, kOther}) buffListTick(list);
}

void BuffLists::buffListTick(List list) {
    const std::vector<sRandomBuffListData>& buffs = store().*kBuffPages[list].buffs;
    bool expired = false;
    // The store may have been changed without new rows being made, so the shorter of the two sets
    // the limit.
    for (std::size_t i = 0; i < std::min(buffs.size(), timedRows_[list].size()); ++i) {
        Widget& row = timedRows_[list][i];
        if (!row) continue;
        if (buffs[i].time.secondsLeft() > 0) {
            showTimeLeft(row, buffs[i].time);
        } else {
            // Forgetting the row makes its end count once; otherwise a further request would go
            // out with each second until the reply.
            row = {};
            expired = true;
        }
    }
    if (!expired) return;
    // A server that cuts its seconds still has the buff, and would tell 0: untimed.
    ui_.node()->runAction(engine::sequence({engine::delay(1), engine::callFunction(kBuffPages[list].ask)}));
}
