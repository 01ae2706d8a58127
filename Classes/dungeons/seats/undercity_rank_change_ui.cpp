#include "Classes/dungeons/seats/undercity_rank_change_ui.h"

#include "Classes/dungeons/seats/seat_texts.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/world/world_messages.h"

namespace {

const PanelLayout kSeatNoticeLayout{"pelk_duorenmj/ui_zhanling3_1.gui.xml", {"txt", "but3"}};
const PanelLayout kSeatChoiceLayout{"pelk_duorenmj/ui_zhanling2_1.gui.xml",
                                    {"txtcontent1", "txtcontent2", "but1", "but2", "but3"}};

constexpr TextId kSeatNotice{5, 118};
constexpr TextId kSeatHolder{5, 119};

template <UndercityRankChangeUI::Mode Mode>
void onSeatNews(GameWorld&, NetDataPackage& package) {
    UndercityRankChangeUI* const dialog = UndercityRankChangeUI::node();
    dialog->showRankRepalce(&package, Mode);
    if (dialog->widgets()) showPanel(dialog);
}

const WorldMessages kSeatMessages{
    {0x43A6, onSeatNews<UndercityRankChangeUI::kNotice>},
    {0x43A7, onSeatNews<UndercityRankChangeUI::kChoice>},
};

}  // namespace

UndercityRankChangeUI* UndercityRankChangeUI::node() {
    UndercityRankChangeUI* const open = getInstance();
    if (open && !open->isClosing()) return open;
    if (open) open->setClosed(true);
    if (MenuManage* const panels = running::panels()) panels->checkCloseState();
    return initPanel(new UndercityRankChangeUI);
}

bool UndercityRankChangeUI::init() {
    onTap({{"but3", &UndercityRankChangeUI::confirm}, {"but6", &Panel::setClosedEvent}});
    return true;
}

void UndercityRankChangeUI::onExit() {
    if (mode_ == kChoice) store().rankChangeShown = false;
    Panel::onExit();
}

void UndercityRankChangeUI::showRankRepalce(NetDataPackage* package, Mode mode) {
    if (mode_ == kChoice && mode == kNotice) return;
    if (ui) std::exchange(ui, {}).node()->removeFromParent();
    if (!openWindow(mode == kChoice ? kSeatChoiceLayout : kSeatNoticeLayout)) return;
    mode_ = mode;
    mode == kChoice ? showChoice(package) : showNotice(package);
}

void UndercityRankChangeUI::showNotice(NetDataPackage* package) const {
    u32 power = 0, rank = 0;
    std::string name;
    readFields(package, power, name, rank);
    ui["txt"].setRichText(kSeatNotice(name, tenThousandsText(power), std::to_string(rank)), {.middle = true});
}

void UndercityRankChangeUI::showChoice(NetDataPackage* package) {
    for (int number = 1; u32 & holderId : holderIds_) {
        std::string name;
        u32 power = 0, rank = 0, yield = 0;
        readFields(package, holderId, name, power, rank, yield);
        ui.at("txtcontent", number++)
            .setRichText(kSeatHolder(name, tenThousandsText(power), std::to_string(rank), std::to_string(yield)),
                         {.middle = true});
    }
    ui.makeTabs({"but1", "but2"});
    store().rankChangeShown = true;
}

void UndercityRankChangeUI::confirm() {
    if (isClosing()) return;
    if (mode_ == kChoice) KXSenderHandler::addToDungeonRank(holderIds_[ui["but1"].isChecked() ? 0 : 1]);
    setClosedEvent();
}
