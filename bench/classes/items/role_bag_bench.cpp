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
        item->slot = slot;
        item->count = static_cast<u16>(slot + 1);
        item->iconId = static_cast<s16>(slot % 19 + 1);
        item->quality = static_cast<s8>(slot % 6 + 1);
        item->itemType = static_cast<u8>(slot % 4 + 1);
        bag->pack->updateItem(kItemAdded, item.get());
    }
    store().setPacksack(bag.get());
}

template <class Prepare, class Work>
double fastestOf(Prepare prepare, Work work) {
    double fastest = 1e9;
    for (int i = 0; i < 50; ++i) {
        const engine::AutoreleasePool pool;
        prepare();
        fastest = std::min(fastest, microsecondsOf(work));
    }
    return fastest;
}

Figures measureBag() {
    fillBenchBag();
    const auto loadLayout = [] {
        return KXUIEditDecode::getInstance()->createFromFile("pelk_jiaose/ui_beibao1.gui.xml");
    };
    const auto open = [] { return RoleBag::node(running::panels(), Packsack::kOwnBag); };
    const engine::Ref<engine::Node> keepsPictures = loadLayout();
    Figures figures{{"layout_us", fastestOf([] {}, loadLayout)}, {"open_us", fastestOf([] {}, open)}};
    RoleBag* const panel = open();
    figures["first_tab_us"] = fastestOf([panel] { panel->doTabPageWithIndex(BAG_FILTER_PROP); },
                                        [panel] { panel->doTabPageWithIndex(BAG_FILTER_NONE); });
    return figures;
}

const MeasuredGame<measureBag> kMeasuredBag("bag");

void BM_BagOpensAndChangesTabs(benchmark::State& state) { kMeasuredBag.report(state); }
BENCHMARK(BM_BagOpensAndChangesTabs)->Iterations(1)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
