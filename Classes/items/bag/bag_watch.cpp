#include "Classes/items/bag/bag_watch.h"

#include "Classes/items/item_codes.h"
#include "Classes/store/pack.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"

BagWatch::BagWatch(std::function<void()> onChange) : onChange_(std::move(onChange)) {
    const auto onWholeBag = [this](NetDataPackage*) {
        follow(store().getPacksack());
        soon_.after(0, onChange_);
    };
    replies_.listen(kNewBag, onWholeBag, OnRefusal::Ignore);
    follow(store().getPacksack());
}

BagWatch::~BagWatch() { follow(nullptr); }

void BagWatch::follow(Pack* bag) {
    if (bag_) bag_->removeListener(this);
    bag_ = bag;
    if (bag_) bag_->setListener(this);
}
