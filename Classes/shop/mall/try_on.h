#pragma once

#include <array>
#include <map>
#include <optional>

#include "kxtek/base/int_types.h"

struct SHOPDETAIL;

/// What the player has put on in a mall without having bought it: a mount and single pieces, or else one set.
class TryOn {
  public:
    enum GoodsKind : u8 { kPiece = 1, kMount = 2, kSet = 3 };
    static constexpr int kFirstPart = 13;
    static constexpr int kLastPart = 18;  // which only sets have

    struct Mount {
        u16 id;
        s16 offset;
    };

    /// Puts the goods on, or takes them off when they are on. Nothing happens for goods that can't be worn.
    void tryPutOn(const SHOPDETAIL& goods);
    /// Takes all off.
    void resetItemTemId() { *this = {}; }

    /// The goods ids of the mount and of the parts 13 to 17; 0 is none.
    [[nodiscard]] const auto& itemTemIds() const { return itemTemIds_; }
    [[nodiscard]] u16 getItemTemIdNum() const;
    [[nodiscard]] u16 suitGoodsId() const { return suitGoodsId_; }  // 0: no set
    [[nodiscard]] s64 calculatePrice() const;

    // Nothing where the hero keeps his own.
    [[nodiscard]] std::optional<u16> lookOf(int part) const;
    [[nodiscard]] std::optional<Mount> mount() const { return mount_; }

  private:
    void togglePiece(const SHOPDETAIL& goods);
    void toggleMount(const SHOPDETAIL& goods);
    void toggleSet(const SHOPDETAIL& goods);
    void takeOffSet();
    /// Enters the goods at that place, or strikes them out; true when they are on now.
    bool toggleEntry(std::size_t place, const SHOPDETAIL& goods);

    u16 itemTemIds_[6]{};
    std::array<u32, 6> itemPrices_{};
    u16 suitGoodsId_ = 0;
    u32 suitPrice_ = 0;
    std::map<int, u16> looks_;  // by part
    std::optional<Mount> mount_;
};
