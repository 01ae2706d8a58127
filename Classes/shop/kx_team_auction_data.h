#pragma once

/// The auctions of a team's loot that are going on.
class KXTeamAuctionData {
  public:
    [[nodiscard]] static KXTeamAuctionData* getInstance() { return nullptr; }

    virtual void getAuctionData() = 0;  // asks the server
    /// Seconds until the next one ends; 0 for a minute after the last, then -1.
    virtual int getLeftTime() = 0;

  protected:
    ~KXTeamAuctionData() = default;
};
