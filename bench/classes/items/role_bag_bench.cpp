// The character panel with 60 full cells: opening it and going back to its first tab, beside its layout alone.

#include "Classes/items/character/role_bag.h"

#include "Classes/net/records/items/packsack_response.h"
#include "Classes/store/pack.h"
#include "Classes/ui/helper/running.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "bench/classes/measured_game.h"

namespace {

void fillBenchBag() {
    const auto bag = engine::Ref<PacksackResponse>::adopt(new PacksackResponse(true));
    bag->maxCells = bag->openCells = 60;
    bag->pack = engine::Ref<Pack>::adopt(new Pack(60, kBagPack));
    for (s16 slot = 0; slot < 60; ++slot) {
        const auto item = engine::Ref<PropItemDisplay>::adopt(new PropItemDisplay(true));
        // The remainders vary the cells: slot 59 gets count 60, icon 3, quality 6 and type 4, and
        // neighbours differ in all of these.
        item->slot = slot;
        item->count = static_cast<u16>(slot + 1);
        item->iconId = static_cast<s16>(slot % 19 + 1);
        item->quality = static_cast<s8>(slot % 6 + 1);
        item->itemType = static_cast<u8>(slot % 4 + 1);
        bag->pack->updateItem(kItemAdded, item.get());
    }
    store().setPacksack(bag.get());
}

Figures measureBag() {
    fillBenchBag();
    const auto loadLayout = [] {
        return KXUIEditDecode::getInstance()->createFromFile("pelk_jiaose/ui_beibao1.gui.xml");
    };
    const auto open = [] { return RoleBag::node(running::panels(), Packsack::kOwnBag); };
    // Held until the end, so that one layout is in use through all rounds and its pictures needn't
    // be loaded anew in each.
    const engine::Ref<engine::Node> keepsPictures = loadLayout();
    Figures figures;
    compareWork(50, 1, open, loadLayout).addTo(figures, "open");
    // Opened outside `leastOf`, whose pool ends with each round, since all 50 rounds use the same
    // panel.
    RoleBag* const panel = open();
    figures["first_tab_us"] = leastOf(50, [panel] {
        // Goes to another tab outside the clock, so that the timed call is a real change back and
        // not a repeat.
        panel->doTabPageWithIndex(BAG_FILTER_PROP);
        return microsecondsOf([panel] { panel->doTabPageWithIndex(BAG_FILTER_NONE); });
    });
    return figures;
}

const MeasuredGame kMeasuredBag("bagOpensAndChangesTabs", measureBag);

}  // namespace
