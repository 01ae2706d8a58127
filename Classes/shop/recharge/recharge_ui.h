#pragma once

#include <vector>

#include "Classes/net/records/server_text.h"
#include "Classes/shop/recharge/payment.h"
#include "Classes/ui/kit/steady_panel.h"

struct RechargeArticleInfo {
    void read(NetDataPackage* package);

    u32 articleId = 0;
    ServerText title;
    u32 iconId = 0;
    u32 price = 0;
    ServerText description;
    u8 showMark = 0;
    u8 buyLimit = 0;  // 0: none
};

struct RechargeDateInfo {
    void read(NetDataPackage* package);

    u32 vipLevel = 0;
    u32 vipExp = 0;
    u32 vipExpNext = 0;  // 0: there is no higher level
    std::vector<RechargeArticleInfo> articles;
};

/// The figures that the server sent last.
struct RechargeDate {
    /// False, and nothing changes, for a packet that ends too early.
    bool readInfo(NetDataPackage* package);

    RechargeDateInfo info;
};

/// The player's VIP level and the articles that raise it. It shows nothing until the server has answered, closes by its
/// own button or when the server is silent, and starts no payment. Only kept: nothing in the game opens it.
class RechargeUI : public SteadyPanel, public PaymentListener {
  public:
    static RechargeUI* node() { return initPanel(new RechargeUI); }

    void rechargeFinishKXSdk(int) override { askForFigures(); }

  private:
    RechargeUI() = default;
    bool init() override;
    void askForFigures();
    void overTimeResult();
    void onFigures(NetDataPackage* reply);
    void resetUI();

    RechargeDate figures_;
    bool answered_ = false;  // the last request, even if with a refusal
};
