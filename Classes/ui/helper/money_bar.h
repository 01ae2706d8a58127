#pragma once

#include <string>

#include "Classes/ui/helper/screen_helper.h"

class KXUICanvasExt;
class KXUIEComponent;

/// Hears that the parts of a panel have slid into their places.
class KXUIPanelActionListener {
  public:
    virtual void actionFinished() = 0;

  protected:
    ~KXUIPanelActionListener() = default;
};

/// What the player owns, on panels, and a bar that shows it with a flag and a back button. A part of KXUtilExt: call it
/// there. Only kept: nothing in the game uses it.
class MoneyBar : public ScreenHelper {
  public:
    /// Writes money, diamonds and crystals into the surface's labels "jinqianshuzhi", "yuanbaoshuzhi" and
    /// "bdyuanbaoshuzhi", as far as it has them.
    void initMoneyPanelData(TopUIEditNode* surface) const;

    // ---- The bar. It is built of a panel's boards, once these members say where; without them nothing happens. ----

    bool showMoneyBar = false;
    bool playMiddleAction = false;                     // the middle boards slide in after the flag
    KXUIPanelActionListener* panelListener = nullptr;  // not owned
    engine::Ref<engine::Node> barRoot;                 // with the children 10001 and 10002, which measure the bar
    engine::Ref<TopUIEditNode> barSurface;
    engine::Ref<engine::Node> middleA;
    engine::Ref<engine::Node> middleB;
    engine::Point middleTargetA;
    engine::Point middleTargetB;
    std::string flagImage;

    void addMoneyPanel();  // the amounts
    void updateMoney(int amount);
    void updateDiamond(int amount);
    void updateBindDiamond(int amount);
    void updateGiftScore(int amount);

    // The boards slide in: the top one, then the flag; the bottom one, then the back button.
    void handleTopPanelAction(const engine::Point& to);
    void callBackTopPanelAction();
    void handlBottomPanelAction(const engine::Point& to);
    void callBackBottomPanelAction();
    void addTopFlag();
    void callBackFlagAction();
    void addBackBtn();
    void showMiddlePanleAction();
    void callBackMiddlePanelAction() {}

  protected:
    MoneyBar();
    ~MoneyBar() override;

  private:
    [[nodiscard]] float bandHeight() const;
    KXUICanvasExt* takeCanvas(const std::string& name);
    void setAmount(int tag, int amount);
    /// Gives the name to another widget of the surface.
    void rename(const std::string& name, KXUIEComponent* widget);

    engine::Ref<engine::Node> amountHolder_;
};
