/*
 * Asks for the stock, shows it as a grid of cells and sends purchases. One reply brings both the
 * goods and the player's account, and the account is kept so that buy can refuse hopeless
 * purchases before asking the server. After most answers to a purchase the stock is fetched again,
 * which also renews points and allowance.
 */
#include "Classes/towers/war_god/kx_wizard_shop_ui.h"

#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/towers/common/tower_art.h"
#include "Classes/towers/war_god/wizard_progress.h"
#include "Classes/ui/kit/rows.h"

namespace {

const PanelLayout kPointsShopLayout{"pelk_pata/ui_wushentajifenshangdian.gui.xml",
                                    {"tuodongdi10", "goods", "ziyuanshuliang1", "shuom2"}};

enum PointsShopCode : u16 { kShopGoods = 0x4D10, kPurchase = 0x4D12 };
enum PurchaseOutcome : u8 { kBought = 1, kNoRoom = 2 };
constexpr TextId kLacksPoints{35, 26};
constexpr TextId kAllowanceUsedUp{35, 27};
constexpr TextId kGoodsBought{35, 28};
constexpr TextId kGoodsNotBought{35, 29};
constexpr TextId kSoldOut{35, 36};
constexpr TextId kRemaining{35, 45};
constexpr TextId kNoRoomForGoods{35, 64};
constexpr Grid kGoodsGrid{.columns = 4, .gap = {8, 5}, .origin = {7, 5}};

}  // namespace

void KXWizardShopUI::Goods::read(NetDataPackage* package) {
    u32 unused = 0;
    // The unused number must still be read, or quality and the fields after it would come from the
    // wrong bytes.
    readFields(package, id, iconId, unused, quality, name, price, remaining);
}

bool KXWizardShopUI::init() {
    if (!openWindow(kPointsShopLayout)) return false;
    ui["goods"].hide();
    ui["tuodongdi10"].enable().scrollVertically().showSideBar(false).bounce(false);
    onTap({{"guanbi1", &Panel::setClosedEvent}});
    // The handlers are set before the first request, so its reply finds them.
    onReply({{kShopGoods, &KXWizardShopUI::readShop}, {kPurchase, &KXWizardShopUI::readPurchase}});
    askForGoods();
    return true;
}

void KXWizardShopUI::askForGoods() { request(kShopGoods, KXSenderHandler::reqGetWizardShopData); }

void KXWizardShopUI::readShop(NetDataPackage* package) {
    std::vector<Goods> stock;
    readList<u8>(package, stock);
    Account account;
    readFields(package, account.points, account.used, account.maximum);
    // Nothing is shown or stored from a package that couldn't be read to its end.
    if (package->failed()) return;
    refleshItem(account);
    initShopUI(stock);
}

void KXWizardShopUI::refleshItem(const Account& account) {
    account_ = account;
    // The tower's shared points follow the account, so other code that reads them sees what was
    // spent here.
    WizardProgress::nowjifen = account.points;
    ui["ziyuanshuliang1"].setText(account.points);
    ui["shuom2"].setText(std::to_string(account.used) + "/" + std::to_string(account.maximum));
}

void KXWizardShopUI::initShopUI(const std::vector<Goods>& stock) {
    fillRows(ui["tuodongdi10"], ui["goods"], stock, std::bind_front(&KXWizardShopUI::showGoods, this), kGoodsGrid);
}

void KXWizardShopUI::showGoods(Widget cell, const Goods& goods) {
    showReward(cell["wupintupian10"], {goods.id, goods.iconId, 1, goods.quality, Reward::kByTemplate});
    cell["daojuwenzi10"].setText(goods.name);
    cell["jiage10"].setText(goods.price);
    cell["xianliang10"].setText(kRemaining.str() + std::to_string(goods.remaining));
    // The goods are captured by value: the list they come from is local to readShop and gone by
    // the time of a tap.
    cell["goumai10"].show().onTap([this, goods] { buy(goods); });
}

// The checks run from the goods to the purse to the allowance, and the first that fails gives the
// warning.
void KXWizardShopUI::buy(const Goods& goods) {
    if (goods.remaining <= 0) return warn(kSoldOut);
    if (account_.points < goods.price) return warn(kLacksPoints);
    // With a maximum of 500 and 450 used, 50 are left, so a price of 60 is refused and one of 50
    // is accepted. The wide type keeps the difference from overflowing.
    if (s64{account_.maximum} - account_.used < goods.price) return warn(kAllowanceUsedUp);
    request(kPurchase, [id = goods.id] { KXSenderHandler::reqGetWizardShopBuy(id); });
}

void KXWizardShopUI::readPurchase(NetDataPackage* package) {
    const u8 outcome = package->popAnByte();
    // Without room nothing has changed, so the stock isn't fetched again.
    if (outcome == kNoRoom) return warn(kNoRoomForGoods);
    warn(outcome == kBought ? kGoodsBought : kGoodsNotBought);
    // Asked for after a failure too, since the stock or the account on show may be out of date.
    askForGoods();
}
