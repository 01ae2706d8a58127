/*
 * Shows a strip of activities from the store and opens the panel of the one that is tapped. A
 * table ties each known type to its red point and its opener, and the sorting, the entries and the
 * taps all look there. The entries are built once, in the store's order, and may then exchange
 * places so that open ones and ones with news tend to come forward. A tap reads the store again,
 * and childPanelCount holds back a second panel until childClosed has counted the first one out.
 */
#include "Classes/welfare/activites_ui.h"

#include <algorithm>
#include <numeric>

#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/controls.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/panel/win_open.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/welfare/welfare_looks.h"
#include "Classes/world/game_world.h"
#include "engine/nodes/sprite.h"
#include "kxtek/layout/component.h"
#include "kxtek/ui/scroll_node.h"

namespace {

const PanelLayout kActivityListLayout{"pelk_mainui/ui_gongneng_huodong_1.gui.xml", {"close", "scroll", "number"}};
const PanelOpener kActivityListOpener{"ActivitesUI", [](const OpenerArgs&) { return ActivitesUI::node(); }};

constexpr TextId kActivityIsClosed{33, 31};
constexpr int kActivitiesPoint = 310;
constexpr u32 kMeditationActivity = 317;
// A higher key presses further forward; reorder compares nothing but these numbers.
enum SortKey { kClosedKey, kOpenKey, kNewsKey };

struct ActivityKind {
    u32 type;
    int redPoint;  // 0: none
    const char* opener;
    int stage = 0;  // for the stages' entry
    bool warnsWhenClosed = true;
};
// Three types share KXCengJinUI, and the stage passed to the opener tells them apart: 0 for type
// 319, 1 for 316 and 2 for 321.
constexpr ActivityKind kActivityKinds[] = {
    {310, 313, "KXBigWorld"},
    {311, 311, "KXClimbTower"},
    {316, 316, "KXCengJinUI", 1, false},
    {kMeditationActivity, 312, "EnterHaveSit"},
    {319, 314, "KXCengJinUI", 0},
    {321, 317, "KXCengJinUI", 2, false},
    {988, 0, "KXActivitySchedule"},
};

// A type that isn't in the table gives null. Its entry is still drawn, but it has no red point,
// sorts as closed and opens nothing.
const ActivityKind* kindOf(const sHuoDongItem& item) {
    const auto* const kind = std::ranges::find(kActivityKinds, item.activityType, &ActivityKind::type);
    return kind == std::end(kActivityKinds) ? nullptr : kind;
}

int redPointOfActivity(const sHuoDongItem& item) {
    const ActivityKind* const kind = kindOf(item);
    return kind ? kind->redPoint : 0;
}

int sortKeyOf(const sHuoDongItem& item) {
    // An activity without a red point, such as type 988, sorts as closed even while it is open.
    if (redPointOfActivity(item) == 0 || item.isOpen != 1) return kClosedKey;
    const auto point = store().funcRedMap.find(redPointOfActivity(item));
    return point != store().funcRedMap.end() && point->second.count != 0 ? kNewsKey : kOpenKey;
}

void addSprite(Widget box, const std::string& name, int tag, float heightShare) {
    const std::string file = "pelkui/res/picture/huodong1/" + name + ".png";
    Widget(updateIcon(box.node(), file, tag, /*fit=*/false, /*inside=*/true))
        .moveTo(box.middle().x, box.size().height * heightShare);
}

}  // namespace

ActivitesUI* ActivitesUI::node() {
    if (auto* const open = getInstance()) return open;
    return initPanel(new ActivitesUI);
}

void ActivitesUI::childClosed() {
    // A panel may close when the strip is gone, or may have been opened from elsewhere, so a
    // missing strip is allowed for and the count never falls below 0.
    if (ActivitesUI* const list = getInstance(); list && list->childPanelCount > 0) --list->childPanelCount;
}

// Each place exchanges its entry with the first later one whose key is higher, not with the
// highest. Keys {0, 1, 2} become {1, 0, 2} and then {1, 2, 0}, so the result is the order {1, 2,
// 0}, with key 1 still ahead of key 2.
std::vector<std::size_t> ActivitesUI::reorder(std::vector<int> sortKeys) {
    std::vector<std::size_t> order(sortKeys.size());
    std::iota(order.begin(), order.end(), 0);
    for (auto key = sortKeys.begin(); key != sortKeys.end(); ++key) {
        const auto higher = std::find_if(key + 1, sortKeys.end(), [key](int other) { return other > *key; });
        if (higher == sortKeys.end()) continue;
        std::iter_swap(order.begin() + (key - sortKeys.begin()), order.begin() + (higher - sortKeys.begin()));
        // The keys move along with the order, so that the next step compares the entries as they
        // now stand.
        std::iter_swap(key, higher);
    }
    return order;
}

bool ActivitesUI::init() {
    RedPoints::funcRedClicked(kActivitiesPoint);
    if (!openWindow(kActivityListLayout)) return false;
    onTapBeside("totalcontainers", &Panel::setClosedEvent);
    updateFuncBtnState();
    return true;
}

void ActivitesUI::updateFuncBtnState() {
    const std::vector<sHuoDongItem>& items = store().activityItems;
    const Widget list = ui["scroll"], pattern = ui["number"];
    list.enable().showSideBar(false).bounce(true);
    // Half the spare height plus 15: a scroll node 200 high with a pattern 120 high gives 55.
    const float top = (Widget(list.scrollNode()).size().height - pattern.size().height) / 2 + 15;
    const std::vector<Widget> entries = fillRows(list, pattern, items, std::bind_front(&ActivitesUI::fillEntry, this),
                                                 {.columns = 0, .gap = {10, 0}, .origin = {10, top}});
    // The order is changed unless the configuration holds something other than "true"; a missing
    // setting counts as "true".
    if (KXUtilExt::getInstance()->getStringByConfig("willback", "ACTIVITYSORT", "sort", "true") != "true") return;

    std::vector<int> keys;
    std::vector<engine::Point> places;
    // All places are noted before any entry moves, because the entries take over each other's
    // places.
    for (std::size_t i = 0; i < entries.size(); ++i) {
        keys.push_back(sortKeyOf(items[i]));
        places.push_back(entries[i].position());
    }
    // With the order {1, 2, 0}, entry 1 goes to the first place, entry 2 to the second and entry 0
    // to the last.
    for (auto place = places.begin(); const std::size_t index : reorder(keys))
        entries[index].node()->setPosition(*place++);
}

void ActivitesUI::fillEntry(Widget entry, const sHuoDongItem& item) {
    // The button keeps its own copy of the item, as the store's list may change while the strip is
    // open.
    const Widget button = entry["btn"].onTap([this, item, place = entry.tag()] { choose(item, place); });
    withoutPressEffect(button);
    if (const int point = redPointOfActivity(item)) button.showRedPoint(point);
    addSprite(entry["tupian"], item.picture1, 1, 0.5f);
    addSprite(entry["tupian"], item.picture2, 2, 0.6f);
    entry["dj"].setText(item.name);
    entry.disableAll({"tupian", "dj", "numbers", "mengban"});
    entry["mengban"].hide();
    if (item.isOpen != 0 || !entry["numbers"].isShown()) return;
    entry["dj"].setColor(kWarningRed);
    entry["mengban"].show();
}

void ActivitesUI::onTouchInUE(const std::string& name, UIBaseComponent* widget) {
    GameWorld* const world = running::world();
    // A touch is dropped only while WinOpen reports itself open and the world's event flag is set;
    // without a world it always passes.
    if (!world || world->part<WinOpen>().getWinOpen() || world->getEventFlag() == 0) Panel::onTouchInUE(name, widget);
}

/// The activity may have opened or closed since its entry was made, and stand elsewhere now. Two can be alike.
void ActivitesUI::choose(const sHuoDongItem& shown, std::size_t place) {
    const std::vector<sHuoDongItem>& newest = store().activityItems;
    const auto isSame = [&shown](const sHuoDongItem& other) {
        return other.activityId == shown.activityId && other.activityType == shown.activityType;
    };
    auto same = std::ranges::find_if(newest, isSame);
    // With two alike at places 1 and 4, a tap on the second finds place 1 first, and this sets it
    // back to 4.
    if (place < newest.size() && isSame(newest[place])) same = newest.begin() + place;
    // An activity that has left the store is handled as it was when its entry was made.
    const sHuoDongItem item = same != newest.end() ? *same : shown;
    // Sent before the checks below, so a tap on a closed or unknown activity is reported too.
    KXSenderHandler::requestUpdateHuodongFlag(item.activityId);
    const ActivityKind* const kind = kindOf(item);
    if (!kind) return;
    if (kind->redPoint != 0) RedPoints::funcRedClicked(kind->redPoint);
    if (item.isOpen != 1) {
        if (kind->warnsWhenClosed) warn(kActivityIsClosed);
        return;
    }
    if (childPanelCount != 0) return;
    MenuController* const panel = makePanel(kind->opener, {kind->stage, item.activityId});
    if (!panel) return;
    // Counted only once the panel exists: a null one would never count itself out, and the strip
    // would open nothing more.
    ++childPanelCount;
    // The meditation panel becomes a child of the strip and so goes away with it; the others are
    // left to showPanel.
    if (kind->type == kMeditationActivity)
        addChild(panel);
    else
        showPanel(panel);
}
