#pragma once

#include <deque>
#include <memory>
#include <mutex>
#include <string>

#include "Classes/net/listeners_by_code.h"
#include "kxtek/net/http_client.h"

/// A reply on its way to the GL thread.
struct PelkHttpResponsetPacket {
    int requestId = 0;
    std::string text;
};

class PelkHTTPPackageListener {
  public:
    virtual void onReceived(const PelkHttpResponsetPacket& packet) = 0;

  protected:
    ~PelkHTTPPackageListener() = default;
};

/// The game's own HTTP requests: start-up configuration and the account service. Successful replies wait for the
/// packet pump; a failed request leaves nothing, unless a line below says more.
class PelkHttpController_Json final : public NHttpListener {
  public:
    enum RequestId {
        kLogin = 2,
        kRegister = 3,
        kServerList = 4,
        kCheckAccount = 5,
        kCheckPassword = 6,
        kRecoverPassword = 7,
        kChangePassword = 8,
        kBindingCode = 9,
        kBindMobile = 16,
        kUnbindingCode = 17,
        kUnbindMobile = 18,
        kVersionConfig = 19,
        kSpecificConfig = 20,
        kBackVersionConfig = 35,
    };

    PelkHttpController_Json();
    ~PelkHttpController_Json();
    /// Made on first use; lives until exit.
    static PelkHttpController_Json* getInstance();

    // ---- Configuration. Without a network the game connection's close result becomes 8, and nothing is asked. ----

    /// When it fails, the fallback address is asked once; when that fails too, the close result becomes 8.
    void requestVerifyConfig(const std::string& url, u16 port);
    void requestSpecificConfig(const std::string& url, u16 port);
    void requestBackVerifyConfig();

    // ---- For the packet pump, on the GL thread ----

    /// The oldest reply; null when there is none.
    [[nodiscard]] std::unique_ptr<PelkHttpResponsetPacket> getResponcePacket();
    /// Tells the listeners of the packet's request.
    void checkPackages(const PelkHttpResponsetPacket& packet);

    // ---- Only kept: nothing in the game calls these ----

    void sendStep(const std::string& /*step*/) {}  // nobody collects the milestones of the start-up
    void addPelkHTTPPackageListener(u16 requestId, PelkHTTPPackageListener* listener) {
        listeners_.add(requestId, listener);
    }
    void removePelkHTTPPackageListener(u16 requestId, PelkHTTPPackageListener* listener) {
        listeners_.remove(requestId, listener);
    }

    // The account service. A password that can't be encrypted is not sent, and neither is its request.

    void loginServer_json(const std::string& account, const std::string& password);
    void loginServer(const std::string& username, const std::string& password, int appid, int channel, int logintype,
                     int ostype, int version, const std::string& expansion, const std::string& sdkversion);
    void accountRegist(const std::string& username, const std::string& password, int appid, int channel, int logintype,
                       int ostype);
    void refreshServerList(int appid, int version, const std::string& username);
    void checkAccount(int appid, const std::string& username);
    void checkPWD(int appid, const std::string& password);
    void getPasswordBack(int appid, const std::string& msisdn);
    void changePassword(int appid, const std::string& username, const std::string& oldpwd, const std::string& newpwd);
    void getBindingCode(int appid, const std::string& username, const std::string& password, const std::string& msisdn);
    void bindingMobile(int appid, const std::string& username, const std::string& password, const std::string& code);
    void getDisBindingCode(int appid, const std::string& username, const std::string& password,
                           const std::string& msisdn);
    void disBindingMobile(int appid, const std::string& username, const std::string& password, const std::string& code);
    /// Posts a form to the account service, or to the address that "res://config/config.ini" has for the key. An empty
    /// form is one that could not be filled: it is not sent.
    void sendRequest(RequestId id, const std::string& form, const std::string& key);
    /// Empty when there is none.
    [[nodiscard]] static std::string getIpConfig(const std::string& key);

  private:
    void httpComplete(SimpleHttpResponse* response) override;
    void httpProgress(const char*, double, double) override {}
    void requestConfig(RequestId id, const std::string& url, u16 port);
    void send(std::unique_ptr<SimpleHttpRequest> request, RequestId id, int noFlowSeconds);

    std::string accountUrl_;
    u16 accountPort_ = 0;
    ListenersByCode<PelkHTTPPackageListener> listeners_;
    std::mutex mutex_;
    std::deque<std::unique_ptr<PelkHttpResponsetPacket>> replies_;
};
