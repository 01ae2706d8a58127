// The lists that the server lays over the choice of dungeons: drops, the queue, and who may be invited.

#include "Classes/dungeons/choice/under_city_choose_ui.h"
#include "Classes/net/records/wire_fields.h"

namespace {

const PanelLayout kDropListLayout{"pelk_duorenmj/ui_chakandiaoluo.gui.xml", {"item1"}};
const PanelLayout kQueueLayout{"pelk_duorenmj/ui_duiwulist.gui.xml", {"gundong", "copykuang"}};
const PanelLayout kInviteLayout{"pelk_duorenmj/ui_yaoqinglist.gui.xml", {"gundong", "copykuang"}};

constexpr int kFirstStateText = 2000;  // of table 4
constexpr int kDropSlots = 8;

// The group number isn't part of a row on the wire; readQueue fills it in afterwards.
struct QueuedPlayer {
    void read(NetDataPackage* package) { readFields(package, vip, marked, level, name); }

    u8 vip = 0;
    u8 marked = 0;
    ServerText level;
    PlayerName name;
    std::string group;  // its number, for the first of each
};

// Here the name comes before the level, the other way round than in a queue row.
struct InvitablePlayer {
    void read(NetDataPackage* package) { readFields(package, id, name, level, state, invited); }

    u32 id = 0;
    PlayerName name;
    ServerText level;
    u8 state = 0;  // 0: free
    u8 invited = 0;
};

// Flattens the groups into one list and marks where each begins. Group 1 with three players and
// group 2 with two give five rows, of which row 0 carries "1" and row 3 carries "2".
std::vector<QueuedPlayer> readQueue(NetDataPackage* package) {
    std::vector<QueuedPlayer> players;
    for (u16 groups = package->popU16(); groups > 0 && !package->failed(); --groups) {
        const u16 number = package->popU16();
        const std::size_t first = players.size();
        readRows(package, package->popU16(), players);
        // An empty group adds no row, so without this check its number would be written past the
        // end or lost on a wrong player.
        if (first < players.size()) players[first].group = std::to_string(number);
    }
    return players;
}

}  // namespace

/// Opens it when it is first needed. It lies over any page, also one that comes later.
Widget UnderCityChooseUI::showList(Widget& view, const PanelLayout& layout) {
    if (!ui) return {};
    // The layout is recognised by its address, so callers must pass the constant itself, not a
    // copy. The view is kept and reused by later calls.
    if (!view) view = &layout == &kDropListLayout ? open(layout) : openPart(layout);
    // Above siblings at the default 0, even those added afterwards.
    if (view) view.node()->setZOrder(1);
    view["totalcontainers "].disable();
    view["gundong"].enable().scrollVertically().showSideBar(false).bounce(false);
    return view.show();
}

void UnderCityChooseUI::updateDrop(NetDataPackage* package) {
    std::vector<PEVItem> drops;
    readRows(package, package->popU16(), drops);  // whole or not: some servers count one more than they list
    // This message brings the icon's number in the unit id, so it replaces whatever was read as
    // the icon.
    for (PEVItem& drop : drops) drop.itemId = drop.unitId;
    showDrops(showList(dropView_, kDropListLayout), drops, /*firstNumber=*/1, kDropSlots);
}

void UnderCityChooseUI::updateWaitList(NetDataPackage* package) {
    const Widget view = showList(queueView_, kQueueLayout);
    package->popU32();
    // The order of the pops is the order on the wire: two u32 for the page below, three u16 for
    // the list, then the groups.
    for (const char* const label : {"text2", "text3"}) ui[label].setText(package->popU32());
    for (const char* const label : {"text3", "text5", "text7"}) view[label].setText(package->popU16());
    fillRows(view["gundong"], view["copykuang"], readQueue(package), [](Widget row, const QueuedPlayer& player) {
        row["duilie1"].setText(player.group);
        row["pic1"].show(player.marked != 0);
        row["vippic1"].show(player.vip != 0);
        row["name1"].setText(player.name);
        row["level1"].setText(player.level);
    });
}

void UnderCityChooseUI::updateInviteList(NetDataPackage* package) {
    const Widget view = showList(inviteView_, kInviteLayout);
    // The byte that picks the open tab comes ahead of the players.
    view.makeTabs({"invitebut1", "invitebut2"}, package->popAnByte());
    std::vector<InvitablePlayer> players;
    readList<u16>(package, players);
    fillRows(view["gundong"], view["copykuang"], players, [](Widget row, const InvitablePlayer& player) {
        // The tag carries the player's id, by which a ticked row can be told apart. The box shows
        // only for someone who is free and not yet invited.
        row["czbut1"].check(false).setTag(static_cast<int>(player.id)).show(player.state == 0 && player.invited == 0);
        row["yiyaoqing"].show(player.invited != 0);
        // State 1 shows text 2001.
        row["zhuangtaitxt"].setText(TextId{4, kFirstStateText + player.state});
        row["name1"].setText(player.name);
        row["level1"].setText(player.level);
    });
}
