/*
 * Queues notices of unsold loot, with a timer that shows the next once the last has gone.
 */
#include "Classes/shop/auction/unsold_notices.h"

#include "Classes/shop/auction/auction_abortive.h"

void UnsoldNotices::add(AbortiveAuction unsold) {
    abortivesVector_.push_back(std::move(unsold));
    watch_.every(0, [this] { showNext(); });
}

void UnsoldNotices::showNext() {
    if (shown_.get()) return;
    if (AuctionAbortive* const notice = AuctionAbortive::create()) {
        notice->updateUI(abortivesVector_.front());
        shown_ = notice->link();
        showPanel(notice);
    }
    // Dropped even when no notice could be made, so one failure can't block the queue.
    abortivesVector_.pop_front();
    if (abortivesVector_.empty()) watch_.stop();
}
