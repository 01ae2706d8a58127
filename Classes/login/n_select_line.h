#pragma once

#include "Classes/login/login_layer.h"
#include "Classes/net/net_package_listener.h"
#include "Classes/net/package_subscription.h"
#include "Classes/net/records/login_codes.h"

/// Asks the game server for the player's role on a line, and decides by it where the login goes on. Meanwhile it may
/// have to queue.
class N_SelectLine : public LoginLayer, public NetPackageListener {
  public:
    static N_SelectLine* layer();  // in the pool
    void setDate(const LOGIN_DATE& date) { SetDate(date); }
    void sendRoleRQ();

    void onReceived(NetDataPackage* package) override;
    void overTimeResult() override;
    using UIEditTouchListener::onTouchInUE;
    void onTouchInUE(TopUIEditNode* surface, KXUIEComponent* widget) override;

  private:
    void onRoles(NetDataPackage* reply);
    void takeRole(NetDataPackage* reply);
    void onRole(NetDataPackage* reply);
    void onRoleId(NetDataPackage* reply);
    void onQueue(u32 position, s32 seconds);
    void onOtherServer(NetDataPackage* reply);
    void enterWithRole(int map);
    void leaveQueue();

    PackageSubscription replies_{this, {kRolesReply, kLeaveQueueReply}};
};
