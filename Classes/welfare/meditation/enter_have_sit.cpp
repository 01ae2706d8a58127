/*
 * Shows a small entry to meditation and sends the hero to the spot. init() asks the server,
 * onEntry() keeps the place and shows the two numbers of its reply, and go() starts the errand
 * from that place. Until a whole reply has come, the button does nothing.
 */
#include "Classes/welfare/meditation/enter_have_sit.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/units/hero/errands.h"
#include "Classes/welfare/activites_ui.h"
#include "Classes/world/game_world.h"

namespace {

const PanelLayout kSitEntryLayout{"pelk_dazuo/ui_rukou.gui.xml", {"qianwang", "guanbianniu", "num"}};
const PanelOpener kSitEntryOpener{"EnterHaveSit", [](const OpenerArgs&) { return EnterHaveSit::node(); }};

constexpr u16 kSitEntry = 0x460D;

}  // namespace

// However the panel goes, the activities' side hears of it here.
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
    // The fields come in this order, so those without a use must be read as well.
    readFields(package, unusedValue, first, second, unusedText, place.targetMapId, place.targetX, place.targetY);
    if (package->failed()) return;
    // Set from a whole message only; half a place would send the hero astray.
    place_ = place;
    ui["num"].setText(markup("{0%d}/{1%d}", first, second));
}

void EnterHaveSit::go() {
    if (!place_ || !running::world()) return;
    // With sitTimes at 2 toMeditate() gets 0, with none it gets no value.
    const bool sits = store().sitTimes != 0;
    errands::send(*running::world(), {.map = place_->targetMapId,
                                      .tileX = place_->targetX,
                                      .tileY = place_->targetY,
                                      .arrive = errands::toMeditate(sits ? std::optional<u64>(0) : std::nullopt)});
    safeRemoveFromParent();
    if (ActivitesUI* const list = ActivitesUI::getActivitesUI()) list->setClosedEvent();
}
