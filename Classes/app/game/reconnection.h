#pragma once

#include <string>

#include "Classes/ui/kit/text.h"
#include "Classes/ui/message/server_wait.h"

class GameScene;
class NetDataPackage;
struct GatewayTicket;

/// What a game scene does when the link to the server breaks: the first time it logs in again without a word, unless it
/// has just done so on another map, then it asks. A login that succeeds ends with a map, and so with another scene.
class Reconnection final {
  public:
    explicit Reconnection(GameScene& scene) : scene_(scene) {}

    /// Deals with a break, once.
    void tick();
    void fastConnect();
    /// Takes the login's replies; false for all others.
    bool processPacket(NetDataPackage* packet);
    /// There is a link then, but the server takes no requests of a role yet.
    [[nodiscard]] bool logsInAgain() const { return logsInAgain_; }

  private:
    void giveUp();
    [[nodiscard]] Text whyServerHungUp() const;
    void createFastConnentUI(const Text& text);
    void createExitToLoginUI(const Text& text);
    void createCloseAppUI();
    [[nodiscard]] bool mayGoUnasked();
    void logIn(const GatewayTicket& ticket);
    void onLogin(NetDataPackage* reply);
    void onGateway(NetDataPackage* reply);
    void takeTicket(const GatewayTicket& ticket);
    void onValidated(NetDataPackage* reply);
    void onRoles(NetDataPackage* reply);
    void onEntered(NetDataPackage* reply);

    GameScene& scene_;
    ServerWait login_;
    bool silent_ = true;        // the next break needs no question
    bool logsInAgain_ = false;  // until the server has let the player in or refused him; it may take its time
};
