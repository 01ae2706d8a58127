/*
 * Shows up to three kinds of entrance panel with one class: the kind picks the layout and, for
 * realms, a title and pictures, while the activity id goes into the request. The reply is turned
 * into the base class's entrances, with level texts made here from numbers, and the base class
 * does the rest.
 */
#include "Classes/dungeons/entries/kx_ceng_jin_ui.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/util/kx_util_ext.h"

namespace {

const PanelLayout kStagesLayout{"pelk_guanqia/ui_rukou.gui.xml", {"qianwang0", "jiaobiao0", "dj0"}};
const PanelLayout kArenasLayout{"pelk_guanqia/ui_rukou1.gui.xml", {"qianwang0", "jiaobiao0", "dj0"}};
const PanelOpener kStagesOpener{"KXCengJinUI",
                                [](const OpenerArgs& args) { return KXCengJinUI::node(args[0], args[1]); }};

constexpr TextId kStageLevels{1, 5042};
constexpr TextId kOpensAtLevel{1, 5050};
constexpr TextId kRealmsTitle{1, 5056};

enum StageCode : u16 { kStagesListed = 0x4F36, kStagesChanged = 0x4F39 };
constexpr int kStageRows = 3;

/// Nothing shows it.
struct StageReward {
    // The fields are read in the order in which they arrive, which isn't free to change.
    void read(NetDataPackage* package) { readFields(package, itemId, count, iconId, quality); }

    u32 itemId = 0;
    u16 count = 0;
    u32 iconId = 0;
    u8 quality = 0;
};

}  // namespace

KXCengJinUI* KXCengJinUI::node(int stageKind, int activityId) {
    return getInstance() ? getInstance() : initPanel(new KXCengJinUI(stageKind, activityId));
}

KXCengJinUI::KXCengJinUI(int stageKind, int activityId)
    : stageKind_(stageKind), activityId_(static_cast<u16>(activityId)) {}

bool KXCengJinUI::init() {
    // Arenas and realms share the second layout; realms are then dressed by showRealms().
    if (!open(stageKind_ == kStages ? kStagesLayout : kArenasLayout)) return false;
    ui.hideAll({"qianwang0", "qianwang1", "qianwang2", "tg0", "tg1", "tg2"});
    KXUtilExt::getInstance()->backgroundAdaptation(this);
    if (stageKind_ == kRealms) showRealms();
    // Both codes carry the same list, so one handler serves them, and either one answers the
    // request.
    onReply({{kStagesListed, &KXCengJinUI::onEntrances}, {kStagesChanged, &KXCengJinUI::onEntrances}});
    request({kStagesListed, kStagesChanged}, [this] { KXSenderHandler::reqGetMobaActivityMapPos(activityId_); });
    return true;
}

void KXCengJinUI::showRealms() const {
    ui["renwuname"].setText(kRealmsTitle);
    // Pictures count from 1 and rows from 0: row 0 gets ms1.png and row 2 gets ms3.png.
    for (int row = 0; row < kStageRows; ++row)
        ui.at("", row).setPicture(kxStringFormat("pelkui/res/picture/huodong1/ms{0%d}.png", row + 1),
                                  /*stretch=*/false);
}

void KXCengJinUI::onEntrances(NetDataPackage* package) {
    std::vector<Entrance> entrances;
    // Counts along with the entries, since the reader hands over the entrance without its
    // position.
    int row = 0;
    readList<u16>(package, entrances, [&](Entrance& entrance) {
        u32 id = 0;
        ServerText name;
        u16 minLevel = 0, maxLevel = 0;
        bool cleared = false;
        std::vector<StageReward> rewards;
        readFields(package, id, name, minLevel, maxLevel, entrance.description, entrance.hours, entrance.town,
                   entrance.mapId, entrance.tileX, entrance.tileY, cleared, entrance.state);
        // The rewards, like the id and the name, are read only to move past them; without this the
        // next entrance would start in the middle of this one.
        readList<u16>(package, rewards);
        entrance.levels = kStageLevels(minLevel, maxLevel).str();
        // Written into the closed mark in advance; show() makes it visible only if the entrance is
        // closed.
        ui.at("kq", row).setText(kOpensAtLevel(minLevel));
        ui.at("tg", row++).show(cleared);
    });
    if (!package->failed()) show(std::move(entrances));
}
