#include "Classes/welfare/meditation/enter_have_sit.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/welfare/activites_ui.h"
#include "Classes/world/game_world.h"

namespace {

const PanelLayout kSitEntryLayout{"pelk_dazuo/ui_rukou.gui.xml", {"qianwang", "guanbianniu", "num"}};
const PanelOpener kSitEntryOpener{"EnterHaveSit", [](const OpenerArgs&) { return EnterHaveSit::node(); }};

constexpr u16 kSitEntry = 0x460D;

}  // namespace

EnterHaveSit::~EnterHaveSit() { ActivitesUI::childClosed(); }

bool EnterHaveSit::init() {
    if (!openPart(kSitEntryLayout)) return false;
    setGrowing();
    KXUtilExt::getInstance()->backgroundAdaptation(this);
    onTap({{"qianwang", &EnterHaveSit::go}, {"guanbianniu", [this] { safeRemoveFromParent(); }}});
    onReply({{kSitEntry, &EnterHaveSit::onEntry}});
    KXSenderHandler::enterHaveSit();
    return true;
}

void EnterHaveSit::onEntry(NetDataPackage* package) {
    u16 unusedValue = 0, first = 0, second = 0;
    ServerText unusedText;
    Place place;
    readFields(package, unusedValue, first, second, unusedText, place.targetMapId, place.targetX, place.targetY);
    if (package->failed()) return;
    place_ = place;
    ui["num"].setText(markup("{0%d}/{1%d}", first, second));
}

void EnterHaveSit::go() {
    if (!place_ || !running::world()) return;
    running::world()->setAutoRun(place_->targetMapId, place_->targetX, place_->targetY, 0, "", 0);
    store().autoRunDoneAction = store().sitTimes != 0 ? kMeditateOnArrival : kOpenMeditationOnArrival;
    safeRemoveFromParent();
    if (ActivitesUI* const list = ActivitesUI::getActivitesUI()) list->setClosedEvent();
}
