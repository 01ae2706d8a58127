#pragma once

#include "Classes/net/records/server_text.h"
#include "Classes/ui/kit/panel.h"

/// Where the points of the war-god tower are spent, up to an allowance.
class KXWizardShopUI : public Panel {
  public:
    static KXWizardShopUI* node() { return initPanel(new KXWizardShopUI); }
    bool init() override;

  private:
    struct Goods {
        void read(NetDataPackage* package);

        u32 id = 0;
        s32 iconId = 0;
        u16 quality = 0;
        ServerText name;
        s32 price = 0;
        s32 remaining = 0;
    };

    struct Account {
        s32 points = 0;
        s32 used = 0;  // of the allowance
        s32 maximum = 0;
    };

    void askForGoods();
    void readShop(NetDataPackage* package);
    void refleshItem(const Account& account);
    void initShopUI(const std::vector<Goods>& stock);  // all cells anew
    void showGoods(Widget cell, const Goods& goods);
    void buy(const Goods& goods);
    void readPurchase(NetDataPackage* package);

    Account account_;
};
