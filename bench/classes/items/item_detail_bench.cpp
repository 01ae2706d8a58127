// From the reply to a readable comparison of two full pieces, beside loading its bare layout.

#include "Classes/items/detail/item_detail.h"
#include "Classes/net/socket_controller.h"
#include "Classes/store/pack.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "bench/classes/measured_game.h"
#include "kxtek/net/net_data_package.h"

namespace {

constexpr int kDetailRounds = 200;

// A piece with its detail already attached: one plain attribute, four extra ones and three open
// sockets with runes. Item and record carry the same id.
engine::Ref<PropItemDisplay> fullSword(u64 id) {
    const auto record = engine::Ref<YQPropItemDetailInfoReponse>::adopt(new YQPropItemDetailInfoReponse);
    const ITEM_ATRRIBUTE line{.atrributeName = "Attack", .value = 60, .valueMax = 90, .rangeValueMax = 90};
    record->uid = id;
    record->name = "Storm Sword";
    record->desc = "It hums before the rain, and is quiet again when the river has risen.";
    record->kind = record->quality = 1;
    record->icon = 2;
    record->price = record->score = 900;
    record->atrributes = {line};
    record->equip.reset(new EQUIP_DETAIL{.part = 1});
    record->equip->extraAtrributes.assign(4, line);
    record->equip->sockets.assign(3, {.isOpen = 1, .runeId = 1, .runeName = "Attack", .attrValue = 8, .gemPic = 1});
    const auto sword = engine::Ref<PropItemDisplay>::adopt(new PropItemDisplay);
    sword->unitId = id;
    sword->slot = sword->part = sword->itemType = 1;
    sword->setDetailInfo(record.get());
    return sword;
}

/// A frame follows it, in which what it has replaced goes.
template <class Work>
double microsecondsOfRound(Work work) {
    // Only the work is inside the clock. The packages that it has left waiting are dropped and the
    // frame is played afterwards, so the rounds don't pile up leftovers.
    const double spent = microsecondsOf(work);
    (void)SocketController::takeWaitingPackages();
    gameFrame();
    return spent;
}

Figures measureComparison() {
    store().equipPack = engine::Ref<Pack>::adopt(new Pack(21, 0));
    // Piece 1 goes into the equipment, piece 2 is the one to be compared; their ids keep them
    // apart.
    store().getEquipPack()->updateItem(0, fullSword(1).get());
    const engine::Ref<PropItemDisplay> sword = fullSword(2);
    const auto show = [&] { ItemDetail::compareNode(sword.get(), 2, true, false, 1)->show(); };
    const auto load = [] {
        benchmark::DoNotOptimize(
            KXUIEditDecode::getInstance()->createFromFile("pelk_jiaose/ui_zhuangbei_duibi.gui.xml"));
    };
    Figures figures;
    // `compareWork` would repeat the work with no frame between and time the repeats as one. Here
    // each of the 200 rounds does one comparison and one load, each followed by its own frame, and
    // the least of each counts.
    compare(
        kDetailRounds, [&] { return microsecondsOfRound(show); }, [&] { return microsecondsOfRound(load); })
        .addTo(figures, "shown");
    return figures;
}

const MeasuredGame kComparison("itemComparison", measureComparison);

}  // namespace
