#include "Classes/battlefield/escort/kx_refresh_escort.h"

#include "Classes/battlefield/escort/escort.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/escort/escort_refreash_info.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/world/world_messages.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/nodes/digit_label.h"
#include "engine/run/action.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kMultiplierLayout{"pelk_yunbiao/ui_shuabiao.gui.xml", {"bl", "bln", "shua", "duiwutuichu"}};

enum MultiplierCode : u16 { kMultiplierOffered = 0x6A0A, kMultiplierRolled = 0x6A0C };
constexpr float kRollSeconds = 0.5f;

/// `across` is 0 at the canvas's left edge and 1 at its right one.
void addBigDigits(Widget canvas, u32 number, float across) {
    engine::Node* const digits =
        engine::DigitLabel::create(std::to_string(number), "pelkui/res/picture/yunbiao/shuizi.png", 53, 76, '/');
    digits->setScaleY(-1);
    digits->setAnchorPoint({across, 0.5f});
    digits->setPosition({canvas.size().width * across, canvas.middle().y});
    canvas.add(digits);
}

void onMultiplierOffered(GameWorld&, NetDataPackage& package) {
    if (package.getResult() != 0) return;
    EscortRefreashInfo offer;
    offer.read(&package);
    KXRefreshEscort* const panel = KXRefreshEscort::create();
    if (panel) panel->updateUI(offer, /*first=*/true);
    showPanel(panel, /*closeCurrent=*/true);
}

MenuController* askForMultiplier(const OpenerArgs&) {
    sendAndWait(kMultiplierOffered, KXSenderHandler::refreshBSiaocheMutipleUI);
    return nullptr;
}

const PanelOpener kMultiplierOpener{"KXRefreshEscort", askForMultiplier};
const WorldMessages kMultiplierMessages{{kMultiplierOffered, onMultiplierOffered}};

}  // namespace

bool KXRefreshEscort::init() {
    if (!open(kMultiplierLayout)) return false;
    onTap({{"duiwutuichu", &Panel::setClosedEvent},
           {"shua", [this] { request(kMultiplierRolled, KXSenderHandler::biaocheMutipleRefresh); }}});
    onReply({{kMultiplierRolled, &KXRefreshEscort::onRolled}});
    ui["b"].disable();
    ui["c"].disable();
    ui["bln"].hide();
    if (auto* const window = ui["bl"].as<UIBaseComponent>()) window->setClipBounds(true);
    return true;
}

void KXRefreshEscort::onRolled(NetDataPackage* package) {
    EscortRefreashInfo offer;
    offer.read(package);
    updateUI(offer, /*first=*/false);
}

void KXRefreshEscort::updateUI(const EscortRefreashInfo& offer, bool first) {
    updateEnd();
    showCart(ui, "pz", offer.level);
    ui["w1"].setText(offer.value1);
    ui["w2"].setText(offer.value2);
    ui["w3"].setText(offer.value3);

    const Widget window = ui["bl"];
    sliding_ = makeMultiplier(offer.multiplier).moveTo(0, window.size().height);
    window.add(sliding_.node());
    if (first || !sliding_) return updateEnd();
    const engine::Point up{0, -window.size().height};
    if (shown_) shown_.node()->runAction(engine::moveBy(kRollSeconds, up));
    sliding_.node()->runAction(
        engine::sequence({engine::moveBy(kRollSeconds, up), engine::callFunction([this] { updateEnd(); })}));
}

void KXRefreshEscort::updateEnd() {
    if (!sliding_) return;
    if (shown_) shown_.node()->removeFromParent();
    shown_ = std::exchange(sliding_, {}).moveTo(0, 0);
    shown_.node()->stopAllActions();
}

Widget KXRefreshEscort::makeMultiplier(u32 hundredths) const {
    const Widget number = Widget(KXUIEditDecode::getInstance()->copyWithSurface(getSurface(), "bln", 0)).show();
    const u32 whole = hundredths / 100;
    const u32 tenths = hundredths % 100 / 10;
    number.showAll({"dot", "left", "right"}, tenths != 0);
    if (tenths == 0) {
        addBigDigits(number["bl"] ? number["bl"] : number, whole, 0.5f);
    } else {
        addBigDigits(number["left"], whole, 1);
        addBigDigits(number["right"], tenths, 0);
    }
    return number;
}
