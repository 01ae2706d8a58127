#pragma once

#include <string>

#include "Classes/towers/common/sliding_notice.h"

/// Tells that a friend in a tower asks for a blessing, with a button that gives it. It is for the game's scene.
class LingLongFriendBuffReq : public SlidingNotice {
  public:
    enum Mode { kRequest = 1, kNotice = 2 };  // a notice only says how many are climbing

    /// In the pool. The tower is a towers::Kind.
    static LingLongFriendBuffReq* node(u32 requesterId, const std::string& requesterName, int mode, int tower) {
        return initPanel(new LingLongFriendBuffReq(requesterId, requesterName, mode, tower));
    }

    bool init() override;
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;

  private:
    LingLongFriendBuffReq(u32 requesterId, std::string requesterName, int mode, int tower)
        : requesterId_(requesterId), requesterName_(std::move(requesterName)), mode_(mode), tower_(tower) {}
    [[nodiscard]] Text requestText() const;
    void bless();

    const u32 requesterId_;
    const std::string requesterName_;
    const int mode_;
    const int tower_;
};
