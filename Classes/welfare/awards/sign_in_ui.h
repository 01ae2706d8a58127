#pragma once

#include <vector>

#include "Classes/net/records/server_text.h"
#include "Classes/store/lasting.h"
#include "Classes/ui/kit/steady_panel.h"

struct SIGNIN_ITEM_INFO {
    enum Type : u8 { kItem = 1, kFirstCurrency, kSecondCurrency };

    /// A currency gets its own icon, and no id.
    void read(NetDataPackage* package);

    u32 unitId = 0;
    ServerText rewardName;
    u32 iconId = 0;
    u32 count = 0;
    u8 quality = 0;
    u8 vipLevel = 0;  // 0: no mark
    u8 rewardType = 0;
};

struct SIGNIN_DATA {
    u8 leadByte = 0;
    u8 signedCount = 0;  // the first so many rewards are taken
    std::vector<SIGNIN_ITEM_INFO> rewards;
};

/// The rewards of a cycle of days, of which the player takes the next one once a day.
class SignInUI : public SteadyPanel {
  public:
    static SignInUI* node() { return initPanel(new SignInUI); }

    bool init() override;

    // Only kept: nothing in the game calls these.
    /// Whether today's reward was taken, as the server said last.
    [[nodiscard]] static bool getIsSignIn() { return m_isSignIn; }
    static void setIsSignIn(bool done) { m_isSignIn = done; }

  private:
    SignInUI() = default;
    void readInfo(NetDataPackage* package);
    void setUI();
    void fillCell(Widget cell, std::size_t day);
    void onSigned();

    inline static PerRole<bool> m_isSignIn = false;
    SIGNIN_DATA data_;
};
