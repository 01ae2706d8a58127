/*
 * Listens to the player's bag from construction to destruction; without a bag it neither registers
 * nor removes itself.
 */
#include "Classes/market/bag_watch.h"

#include "Classes/store/pack.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"

BagWatch::BagWatch(std::function<void()> onChange) : bag_(store().getPacksack()), onChange_(std::move(onChange)) {
    if (bag_) bag_->setListener(this);
}

BagWatch::~BagWatch() {
    if (bag_) bag_->removeListener(this);
}
