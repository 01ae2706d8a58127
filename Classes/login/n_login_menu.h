#pragma once

#include "Classes/login/login_layer.h"
#include "Classes/net/net_package_listener.h"
#include "Classes/net/package_subscription.h"
#include "Classes/net/records/login_codes.h"
#include "Classes/script/show_only_server.h"

class N_TouchOnlyServer;

/// The login itself: the login server names the game server, and that one looks whether the player was let in. Between
/// the two the menu has buttons for it, and for what the platform offers.
class N_LoginMenu : public LoginLayer, public NetPackageListener, public ShowOnlyServerListner {
  public:
    static N_LoginMenu* node();  // in the pool; null without its layout
    bool init() override;

    /// On: the next call of menuonEnter() logs in, and the menu itself doesn't show once.
    void SetTOLineFlag(bool on) { toLine_ = on; }
    void menuonEnter();
    void judgeIsCanVisible();
    void loginServer();
    /// The login begins anew where a server has sent the player. Servers that send him in circles are given up.
    void followTo(const std::string& host, int port);

    void update(float dt) override;
    void onReceived(NetDataPackage* package) override;
    void overTimeResult() override;
    void ShowOnlyServerCallBack(ShowOnlyServer* film) override { film->removeFromParent(); }
    using UIEditTouchListener::onTouchInUE;
    void onTouchInUE(TopUIEditNode* surface, KXUIEComponent* widget) override;

  private:
    void loginAt(const std::string& host, int port);
    /// Counts where servers have sent this login. False, and told, when they send it in circles.
    bool mayGoOn();
    void placePlatformButtons();
    void tell(int tag, const std::string& text);
    void onLogin(NetDataPackage* reply);
    void onAccepted(NetDataPackage* reply);
    void onValidated(int result);
    void onPreview(NetDataPackage* notice) const;
    void onBoxClosed(TopUIEditNode* box);
    void pressEnter();
    void showServer();

    PackageSubscription replies_{this, {kLoginReply, kValidateReply, kPreviewNotice}};
    engine::Ref<N_TouchOnlyServer> serverPopup_;  // null before its first use
    bool toLine_ = true;
    bool canLogin_ = true;
    float lockTime_ = 0;  // since the enter button was pressed
    int hops_ = 0;        // of the present login
};
