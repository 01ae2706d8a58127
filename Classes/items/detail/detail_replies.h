/*
 * Declares the reply side of an ItemDetail: codes are registered through hear, and a private table
 * then leads each reply or refusal to a member function that works on the detail.
 */
#pragma once

#include <set>

#include "Classes/items/detail/item_detail.h"

/// What an ItemDetail does with each reply.
class DetailReplies {
  public:
    explicit DetailReplies(ItemDetail& detail) : detail_(detail) {}

    /// Those that other panels ask for while it is open, among them.
    void hearCommonCodes();
    /// From now on; a code without a handler is ignored.
    void hear(u16 code);

  private:
    using Handler = void (DetailReplies::*)(NetDataPackage*);
    // Defined in the source file, next to the table that is its one use.
    struct Row;
    // Null for a code that has no handler.
    [[nodiscard]] static const Row* rowOf(u16 code);

    void onRefused(const Row& row);
    // False when the record was dropped; the caller must then show nothing. On true, detailInfo_
    // holds the new record.
    bool readRecord(NetDataPackage* reply);
    void showOwnItem() const;
    void showByContext(NetDataPackage* reply);
    void showWithButtons(NetDataPackage* reply);
    void showOwnPiece(NetDataPackage* reply);
    void close(NetDataPackage*) { detail_.dismiss(); }
    void onPutOn(NetDataPackage*);
    void onQuickSlotSet(NetDataPackage*);
    void onSources(NetDataPackage* reply);
    void onSold(NetDataPackage*);
    void onUsed(NetDataPackage* reply);
    void leaveToWorld(NetDataPackage* reply);
    void onAuctionBought(NetDataPackage*);
    void onGemFee(NetDataPackage* reply);
    void onComposed(NetDataPackage*);
    void onOrderCancelled(NetDataPackage*);
    void onOrderPublished(NetDataPackage* reply);
    void onSupplyQuote(NetDataPackage* reply);
    void onSupplied(NetDataPackage* reply);
    void onShopQuote(NetDataPackage* reply);
    void onShopBought(NetDataPackage* reply);
    void onGemsRemoved(NetDataPackage* reply);
    void onRenewalTerms(NetDataPackage* reply);
    void onRenewed(NetDataPackage*);
    void onItemName(NetDataPackage* reply);

    // A reference to the owner, which must outlive this object.
    ItemDetail& detail_;
    // Codes already registered, so that hear can be called repeatedly for the same one.
    std::set<u16> heard_;
};
