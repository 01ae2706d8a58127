#pragma once

#include <array>
#include <map>
#include <memory>
#include <vector>

#include "Classes/items/bag/bag_controller.h"
#include "Classes/store/cool_down.h"
#include "Classes/store/pack_listener.h"
#include "Classes/ui/kit/question.h"
#include "Classes/ui/kit/requests.h"
#include "kxtek/ui/touch_event.h"

class ItemDetail;
class ItemMarketListener;
class MenuManage;

/// A pack in its host's layout, and all that the player does with it there: opening details, selling several items,
/// locking equipment, tidying, opening cells. The host is a Panel, and owns it.
class Packsack final : private BagController::Listener, private PackListener, private ITouchListener {
  public:
    /// What the host shows the pack for. It decides what taps and drags do, and is the context of the details.
    enum UIType {
        kOwnBag = 2,
        kMail = 4,
        kDepot = 6,
        kTrader = 7,
        kChatPicker = 9,
        kAuction = 12,
        kMarketOrder = 17,
        kTrade = 19,
        kGems = 20,
    };
    /// What the details and requests of the types from 12 on are given.
    struct Context {
        u64 unitId = 0;
        ItemMarketListener* marketListener = nullptr;
        u8 paraByte = 0;
        u8 packOrEqu = 0;
        u64 pUid = 0;
    };

    /// The axis of the pages is 1 for side by side, 2 for one below the other.
    static std::unique_ptr<Packsack> nodeByMyPack(Widget ui, s16 axis, bool dragEnabled, PackKind kind);
    [[nodiscard]] static Packsack* getInstance() { return alive_.empty() ? nullptr : alive_.back(); }  // the newest
    ~Packsack();

    void setMenuMange(MenuManage* manage) { manage_ = manage; }  // details open there; without it taps do nothing
    void setUIType(int type);
    void setPackType(PackKind kind);
    void updatePack();  // shows the store's pack anew
    void filterItemsWithType(eBAGFILTERTYPE filter);
    void updateBagTabIndex(int tab) { tab_ = tab; }

    // The counters, where the layout has them.
    void updateMoney(s64 money) const { ui_["jinqianshuzhi"].setText(money); }
    void updateDiamond(s64 diamonds) const { ui_["yuanbaoshuzhi"].setText(diamonds); }

    void resetBatchSaleState();
    void resetEquipLockState();
    /// What the last tap in the lock mode did: 1 locked, 0 unlocked, -1 before any.
    [[nodiscard]] int getEquipLockState() const { return lastLockToggle_; }

    [[nodiscard]] BagController* getBagController() { return &grid_; }
    [[nodiscard]] ItemShow* getItemShow(int cell) const { return grid_.getItemShow(cell); }
    [[nodiscard]] PacksackResponse* getPacksackResponse() const { return grid_.getPacksackResponse(); }
    [[nodiscard]] bool getIsMyPack() const { return kind_ != kWornPack; }
    [[nodiscard]] bool isInShoopingCD() const { return shopWait_.secondsLeft() > 0; }
    [[nodiscard]] static std::string getTimeString(int seconds);  // "61:05"

    // Turn to the item's page, and answer its cell's canvas; empty when it isn't shown.
    Widget setPageByPropItemDisplay(const PropItemDisplay* item);
    Widget setPageByTempId(u32 tempId);

    Context context;
    bool clearsNewMarks = false;  // of the bag, when it goes

    // Only kept: nothing in the game calls these.
    void updateGiftNum(int vouchers) const { ui_["liquanshowed"].setText(vouchers); }
    Widget setPageByItemId(u64 unitId);
    static std::unique_ptr<Packsack> nodeByOtherPack(Widget ui, s16 axis, bool dragEnabled, PacksackResponse* pack);
    [[nodiscard]] PropItemDisplay* getPropItemDisplay(int slot) const;
    [[nodiscard]] int getCurPageIndex() const;

    // From the host's surface.
    void onStartDragDropInUE();
    void onStopDragDropInUE(UIBaseComponent* dragged);

  private:
    Packsack(Widget ui, s16 axis, bool dragEnabled);
    void showPack(PacksackResponse* reply);
    void findPageButtons(const Widget& around);
    void showPageButtons() const;
    [[nodiscard]] KXUIScrollNode* pages() const { return ui_["huadong"].scrollNode(); }

    void onCellTapped(int cell) override;
    void onLockedCellTapped(int cell) override;
    void markCell(ItemShow& slot, const PropItemDisplay& item) override;
    void updateItem(char change, PropItemDisplay* item, char packKind) override;
    void onTouchBegan(UIBaseComponent*, const UETouchEvent* event) override;
    void onTouchMoved(UIBaseComponent*, const UETouchEvent*) override {}
    void onTouchEnded(UIBaseComponent*, const UETouchEvent* event) override;

    void openDetail(int cell, PropItemDisplay& item);
    [[nodiscard]] ItemDetail* makeDetail(PropItemDisplay& item, int type) const;
    bool runOn(PropItemDisplay& item, int action);
    void mountGem(const PropItemDisplay& gem);

    void showMode(const char* toggle, bool on);
    void switchBatchSale();
    void pickForSale(const PropItemDisplay& item);
    void confirmBatchSale();
    void switchEquipLock();
    void sendLockChanges();
    /// As it is marked, or will be once the server has answered.
    [[nodiscard]] bool isLocked(const PropItemDisplay& item) const;
    [[nodiscard]] bool canBeBatchSold(const PropItemDisplay& item) const;
    void toggleLock(const PropItemDisplay& item);

    [[nodiscard]] CoolDown& tidyWait() { return tidyWaits_[kind_ == kFashionPack]; }
    void updateReTrimTime();  // the label of the wait for the next tidy
    void updateShoppingTime();
    void tidy();
    void onTidied(NetDataPackage* reply);
    void openCell(int number);
    void onCellsOpened(NetDataPackage* reply);

    inline static constinit std::vector<Packsack*> alive_{};

    const Widget ui_;
    const s16 axis_;
    BagController grid_;
    Requests requests_;
    OneQuestion question_;
    MenuManage* manage_ = nullptr;
    PackKind kind_ = kWornPack;  // which stands for another player's
    int uiType_ = 0;
    int tab_ = 0;
    std::vector<std::pair<Widget, short>> pageButtons_;  // each with its page
    KXPoint touchBegan_;
    bool swiped_ = false;  // then the touch is no tap on a cell

    bool selling_ = false;
    std::vector<u64> forSale_;  // in the order of their picking
    bool locking_ = false;
    std::map<u64, u8> lockChanges_;  // that the player is marking
    int lastLockToggle_ = -1;

    std::array<CoolDown, 2> tidyWaits_;  // of the bag and of the fashion bag
    CoolDown shopWait_;
};
