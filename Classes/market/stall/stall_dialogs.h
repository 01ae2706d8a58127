#pragma once

#include <optional>

#include "Classes/market/market_kit.h"

// The small panels around a stall. The stall's own panel hears the answers to their requests.

/// Sends the hero to one of the three places where a stall may stand.
class Stall_NAVUI : public MarketDialog, public OneOfAKind<Stall_NAVUI> {
  public:
    static Stall_NAVUI* node() { return initPanel(new Stall_NAVUI); }

  private:
    bool init() override;
    void walkTo(int number);
};

/// Asks whether the stall is to get another decoration.
class Ask_Change_Decorate : public MarketDialog {
  public:
    static Ask_Change_Decorate* node() { return initPanel(new Ask_Change_Decorate); }

  private:
    bool init() override;
};

/// The stalls whose boards lay over each other under the finger.
class Shop_List : public MarketDialog {
  public:
    static Shop_List* node() { return initPanel(new Shop_List); }

  private:
    bool init() override;
};

class Shop_ChangeName : public MarketDialog {
  public:
    static Shop_ChangeName* node(const std::string& presentName) { return initPanel(new Shop_ChangeName(presentName)); }

  private:
    explicit Shop_ChangeName(std::string presentName) : presentName_(std::move(presentName)) {}
    bool init() override;

    const std::string presentName_;
    std::optional<NameInput> name_;
};
