#pragma once

#include "Classes/ui/kit/panel.h"

/// What is shared: it picks the texts and links of "txt/share.xml".
struct ShareType {
    u8 type = 0;
    u32 firstMessage = 0;
    u32 secondMessage = 0;
    std::string info;  // goes into the text; empty for none
};

/// Offers to tell of the game on three channels of the platform. The player can put it off for the rest of the day.
class KXShareGame : public Panel {
  public:
    /// In the pool. Null when the player has put it off.
    static KXShareGame* node(const ShareType& share = {}) { return initPanel(new KXShareGame(share)); }
    /// The open one, until something was shared from it.
    [[nodiscard]] static KXShareGame* getInstance() { return instance_; }
    ~KXShareGame() override;
    bool init() override;
    void setClosedEvent() override;

    enum Channel { kPreview = 0, kFriends = 1, kTimeline = 2, kMicroblog = 3 };
    enum Piece { kText = 1, kLink = 2 };
    /// Empty when the file has none.
    [[nodiscard]] static std::string get_share_string(const ShareType& share, Channel channel, Piece piece);

    // Kept on the device, for one day.
    [[nodiscard]] static bool getShowFlag();
    static void setShowFlag(bool show);
    static void setShareCount(bool reset);  // else one more

    // Only kept: nothing in the game calls this.
    [[nodiscard]] static bool isNeedSend();  // fewer than six

  private:
    explicit KXShareGame(ShareType share) : share_(std::move(share)) {}
    void share(Channel channel);
    void resign();

    inline static KXShareGame* instance_ = nullptr;
    const ShareType share_;
};
