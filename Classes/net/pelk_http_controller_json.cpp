/*
 * Asks for configuration with GET and for the account service with POST, and queues successful
 * replies until the packet pump takes them. Both paths meet in send(), which tags the request with
 * its id; the shared client hands the outcome to httpComplete(), which reads the id back. From
 * there a reply goes through replies_, guarded by mutex_, to getResponcePacket() and on to
 * checkPackages(), which tells the listeners of that id.
 */
#include "Classes/net/pelk_http_controller_json.h"

#include "Classes/net/socket_controller.h"
#include "Classes/settings/server_address.h"
#include "engine/base/log.h"
#include "kxtek/files/ini.h"
#include "kxtek/net/http_request.h"
#include "kxtek/net/http_response.h"
#include "kxtek/platform/cc_platform_config_ext.h"

namespace {

constexpr char kConfigFile[] = "res://config/config.ini";
constexpr char kDefaultAccountHost[] = "127.0.0.1";
constexpr int kDefaultAccountPort = 18701;
constexpr int kNoNetworkResult = 8;
constexpr int kConfigNoFlowSeconds = 10;
constexpr int kAccountNoFlowSeconds = 30;

/// Without a network the waiting scene is told so.
bool hasNetwork() {
    const int type = CCPlatformConfigExt::getNetworkConnectedType();
    engine::logInfo("-----------------PlatformHelper::getNetworkConnectedType()---------: %d", type);
    if (type != CCPlatformConfigExt::kNoNetwork) return true;
    SocketController::setCloseResult(kNoNetworkResult);
    return false;
}

}  // namespace

PelkHttpController_Json* PelkHttpController_Json::getInstance() {
    static PelkHttpController_Json instance;
    return &instance;
}

PelkHttpController_Json::PelkHttpController_Json() {
    const ServerAddress address = ServerAddress::read(kDefaultAccountHost, kDefaultAccountPort);
    accountUrl_ = "http://" + address.host;
    // The cast keeps the low 16 bits: 18701 fits, 70000 would become 4464.
    accountPort_ = static_cast<u16>(address.port);
}

// send() gave the client this object as listener, so its requests are cancelled before the members
// go.
PelkHttpController_Json::~PelkHttpController_Json() { NHttpClient::cancel(this); }

void PelkHttpController_Json::send(std::unique_ptr<SimpleHttpRequest> request, RequestId id, int noFlowSeconds) {
    // httpComplete() takes the id from here; without it a reply couldn't be matched to its
    // listeners.
    request->setUserData(id);
    NHttpClient* client = NHttpClient::getInstance();
    // The timeout is set on the shared client, not on the request, so it has to be set again
    // before sending: 10 for configuration, 30 for the account service.
    client->setNoFlowTimeout(noFlowSeconds);
    client->send(std::move(request), this);
}

void PelkHttpController_Json::requestConfig(RequestId id, const std::string& url, u16 port) {
    auto request = std::make_unique<SimpleHttpRequest>();
    request->setUrl(url);
    request->setRequestPort(port);
    request->setRequestType(kHttpRequestGet);
    send(std::move(request), id, kConfigNoFlowSeconds);
}

void PelkHttpController_Json::requestVerifyConfig(const std::string& url, u16 port) {
    if (hasNetwork()) requestConfig(kVersionConfig, url, port);
}

void PelkHttpController_Json::requestSpecificConfig(const std::string& url, u16 port) {
    if (hasNetwork()) requestConfig(kSpecificConfig, url, port);
}

void PelkHttpController_Json::requestBackVerifyConfig() {
    IniSimpleToolA config;
    config.LoadFile(kConfigFile);
    // The file name is appended as it is, so the configured address has to end with a slash.
    const std::string url = "http://" + config.GetString("back", "address") + "version.ini";
    requestConfig(kBackVersionConfig, url, static_cast<u16>(config.GetLongValue("back", "port")));
}

std::string PelkHttpController_Json::getIpConfig(const std::string& key) {
    IniSimpleToolA config;
    config.LoadFile(kConfigFile);
    return config.GetValue("IP", key.c_str(), "");
}

void PelkHttpController_Json::sendRequest(RequestId id, const std::string& form, const std::string& key) {
    if (form.empty()) return engine::logWarning("account request %d is not sent: a field can't be encrypted", id);
    if (!hasNetwork()) return;
    auto request = std::make_unique<SimpleHttpRequest>();
    request->setUrl(key.empty() ? accountUrl_ : getIpConfig(key));
    request->setRequestPort(accountPort_);
    request->setRequestType(kHttpRequestPost);
    request->setRequestData(form.data(), form.size());
    send(std::move(request), id, kAccountNoFlowSeconds);
}

void PelkHttpController_Json::httpComplete(SimpleHttpResponse* response) {
    const auto id = static_cast<int>(response->getHttpRequest()->getUserData());
    engine::logInfo("PelkHttpController_Json Complete: %d", id);
    if (response->isSucceed()) {
        // Held only while queuing; the fallback below runs without the lock.
        const std::lock_guard lock(mutex_);
        replies_.emplace_back(new PelkHttpResponsetPacket{id, response->getResponseData()});
    } else if (id == kVersionConfig) {
        // The fallback goes out as 35 instead of 19, so its own failure ends in the branch below
        // and doesn't start another round. Its reply carries 35 too.
        requestBackVerifyConfig();
    } else if (id == kBackVersionConfig) {
        SocketController::setCloseResult(kNoNetworkResult);
    }
}

std::unique_ptr<PelkHttpResponsetPacket> PelkHttpController_Json::getResponcePacket() {
    const std::lock_guard lock(mutex_);
    if (replies_.empty()) return nullptr;
    // The caller becomes the owner; the emptied slot is removed under the same lock.
    auto packet = std::move(replies_.front());
    replies_.pop_front();
    return packet;
}

void PelkHttpController_Json::checkPackages(const PelkHttpResponsetPacket& packet) {
    listeners_.tell(static_cast<u16>(packet.requestId),
                    [&](PelkHTTPPackageListener* listener) { listener->onReceived(packet); });
}
