/*
 * Asks the server for the entrances to the big world when the panel opens, and passes the reply to
 * the base class, which shows the rows and handles the taps.
 */
#include "Classes/dungeons/entries/kx_big_world.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/util/kx_util_ext.h"

namespace {

const PanelLayout kBigWorldEntryLayout{"pelk_dashijie/ui_rukou.gui.xml", {"qianwang0", "jiaobiao0", "dj0"}};
const PanelOpener kBigWorldEntryOpener{"KXBigWorld", [](const OpenerArgs&) { return KXBigWorld::node(); }};

constexpr u16 kBigWorldEntrances = 0x5421;

}  // namespace

bool KXBigWorld::init() {
    if (!open(kBigWorldEntryLayout)) return false;
    // Row 0 stays without its button until a list arrives and show() brings it back.
    ui.hideAll({"qianwang0", "kq0", "tg0"});
    KXUtilExt::getInstance()->backgroundAdaptation(this);
    onReply({{kBigWorldEntrances, &KXBigWorld::onEntrances}});
    request(kBigWorldEntrances, [] { KXSenderHandler::reqGetActivityMapPos(1); });
    return true;
}

void KXBigWorld::onEntrances(NetDataPackage* package) {
    // Read into a local list first, so a broken package leaves the rows and the kept entrances as
    // they were.
    std::vector<Entrance> entrances;
    readList<u16>(package, entrances, [package](Entrance& row) {
        readFields(package, row.levels, row.description, row.hours, row.town, row.mapId, row.tileX, row.tileY,
                   row.state);
    });
    if (!package->failed()) show(std::move(entrances));
}
