/*
 * Watches the bag's pack for single changes and the server's replies for a whole new bag, and
 * passes both on through one timer. The pack object may be another after such a reply, so follow
 * moves the listener over.
 */
#include "Classes/items/bag/bag_watch.h"

#include "Classes/items/item_codes.h"
#include "Classes/store/pack.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"

int countInBag(u32 templateId) {
    const Pack* const bag = store().getPacksack();
    return bag ? bag->countTempIdItems(templateId) : 0;
}

BagWatch::BagWatch(std::function<void()> onChange) : onChange_(std::move(onChange)) {
    const auto onWholeBag = [this](NetDataPackage*) {
        follow(store().getPacksack());
        soon_.after(0, onChange_);
    };
    for (const u16 code : {kNewBag, kBagTidied}) replies_.listen(code, onWholeBag);
    follow(store().getPacksack());
}

BagWatch::~BagWatch() { follow(nullptr); }

void BagWatch::follow(Pack* bag) {
    // Leaves the old pack before bag_ lets go of it.
    if (bag_) bag_->removeListener(this);
    bag_ = bag;
    if (bag_) bag_->setListener(this);
}
