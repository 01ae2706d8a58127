/*
 * Ties a pack, the view of worn items and the fashion box to widgets of a layout handed in by its
 * owner. The constructor fills them from the store, and later replies with a new worn pack refresh
 * the view and its figure.
 */
#include "Classes/items/character/wardrobe.h"

#include "Classes/items/item_codes.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/game.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"

namespace {

constexpr u16 kFashionSwitched = 0x6817;
constexpr s16 kPagesGoDown = 2;

}  // namespace

Wardrobe::Wardrobe(Widget ui, MenuManage* manage, int uiType, PackKind kind)
    : ui_(ui), pack_(Packsack::nodeByMyPack(ui, kPagesGoDown, /*dragEnabled=*/false, kind)) {
    ui["huadong"].scrollVertically();
    pack_->setMenuMange(manage);
    pack_->setUIType(uiType);
    pack_->clearsNewMarks = true;
    ui_["checkbox0"].onTap([this] { switchFashion(); });
    resetFashionBox();

    // Here worn_ stays null and no listener is registered, so the handler below can rely on worn_.
    if (store().getAvator() == 2 || !running::world()) return;
    worn_ = std::make_unique<EquipShow>(ui, manage, uiType);
    worn_->setData(store().getEquipPack());
    ui["mingcheng"].setText(running::world()->getUser()->getPlayerName());
    requests_.listen(kNewWornPack, [this](NetDataPackage*) {
        worn_->setData(store().getEquipPack());
        showFigure();
    });
}

void Wardrobe::showFigure() const {
    if (worn_) worn_->showFigure(*running::world()->getUser());
}

void Wardrobe::resetFashionBox() const { ui_["checkbox0"].check(!store().showFashion); }

void Wardrobe::switchFashion() {
    const bool shown = !ui_["checkbox0"].isChecked();
    // The callback sets the box back to what the store says.
    requests_.request(
        kFashionSwitched, [shown] { KXSenderHandler::hideFashion(shown); }, [this] { resetFashionBox(); });
}
