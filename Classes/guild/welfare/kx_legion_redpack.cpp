/*
 * Lists the guild's red packets and lets the player take one. The opener hands the first list to
 * updateItems; later lists reach it through the reply table. A successful grab changes no row
 * itself but asks for the list again, which rebuilds them all.
 */
#include "Classes/guild/welfare/kx_legion_redpack.h"

#include <cmath>

#include "Classes/guild/legion_help.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/guild/legion_records.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/world/red_points.h"
#include "engine/nodes/label.h"
#include "kxtek/layout/label.h"

namespace {

const PanelLayout kRedPacketsLayout{"pelk_zongmenkeji/ui_zongmenhongbao.gui.xml",
                                    {"hundongdi", "hongbaotiao", "guanbi1"}};

/// The layout has the label's format.
void fillByOwnFormat(Widget label, u16 number) {
    // The format is kept in the label's edit user data. A widget of another class is left
    // untouched.
    if (const auto* const widget = label.as<KXUILabel>()) label.setText(markup(widget->getEditUserData(), number));
}

/// Each begins where the text before it ends.
void setInOneLine(Widget row) {
    float x = row["wenzi1"].position().x;
    // Widths are cut to whole units: with the first label at 10 and its text 50.7 wide, the second
    // begins at 60. A piece that is no label is moved but takes up no room.
    for (int number = 1; number <= 4; ++number) {
        const Widget piece = row.at("wenzi", number);
        piece.moveTo(x, piece.position().y);
        if (const auto* const label = piece.as<KXUILabel>()) x += std::trunc(Widget(label->getLabel()).size().width);
    }
}

void writeRedPacket(Widget row, const sLegionRedpack& packet) {
    row["wenzi1"].setText(packet.text);
    fillByOwnFormat(row["wenzi2"], packet.firstNumber);
    if (packet.secondNumber != 0) fillByOwnFormat(row["wenzi4"], packet.secondNumber);
    // Comes last, because the positions depend on the widths of the texts just set.
    setInOneLine(row);
}

void onRedPacketRobbed(NetDataPackage* package) {
    warnOf(package);
    if (package->getResult() == 0) KXSenderHandler::reqLegionRedpackList();
}

}  // namespace

bool KXLegionRedpack::init() {
    RedPoints::funcRedClicked(kGuildRedPacketPoint);
    if (!openWindow(kRedPacketsLayout)) return false;
    ui["hundongdi"].scrollVertically();
    onTap({{"guanbi1", &Panel::setClosedEvent}});
    onReply({{kList, &KXLegionRedpack::updateItems}, {kRobbed, &onRedPacketRobbed}});
    return true;
}

void KXLegionRedpack::updateItems(NetDataPackage* package) {
    std::vector<sLegionRedpack> packets;
    readList<u16>(package, packets);
    // The list is read into a local first, so a broken reply leaves the old rows standing.
    if (package->failed()) return;
    const auto fill = [](Widget row, const sLegionRedpack& packet) {
        writeRedPacket(row, packet);
        row["qiang1"].show(packet.secondNumber != 0).onTap([id = packet.id] { KXSenderHandler::robLegionRedpack(id); });
    };
    const Widget pattern = ui["hongbaotiao"];
    fillRows(ui["hundongdi"].scrollTo(0, 0), pattern, packets, fill, {.origin = pattern.position()});
}
