#pragma once

/// Offers the player the pieces of his bag that are better than what he wears.
class FastEquipDate {
  public:
    [[nodiscard]] static FastEquipDate* getInstence() { return nullptr; }

    /// Shows the next of the store's candidates.
    virtual void judgecanupdate() = 0;

  protected:
    ~FastEquipDate() = default;
};
