/*
 * Builds the forms for the account service and hands them to sendRequest with the constant that
 * picks the request. Form joins the fields with "&" in the order they are added, percent-encodes
 * text and can encrypt a secret with the service's public key. A failed encryption empties the
 * whole form, not just its field. Apart from loginServer_json, the Controller methods also add a
 * "type" number that differs from request to request.
 */
#include <cstring>

#include "Classes/net/pelk_http_controller_json.h"
#include "kxtek/base/md5.h"
#include "kxtek/files/ini.h"
#include "kxtek/platform/cc_platform_config_ext.h"

namespace {

// The usual RSA public exponent, as decimal text because RSAEnCrypto is given it as a string.
constexpr char kPublicExponent[] = "65537";

// Works byte by byte, so a character of several bytes becomes several escapes: a space (0x20)
// gives "%20", and "é" in UTF-8 gives "%C3%A9".
std::string percentEncoded(const std::string& text) {
    static constexpr char kDigits[] = "0123456789ABCDEF";
    static constexpr char kPlain[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-._~";
    std::string encoded;
    for (const char c : text) {
        // strchr also finds the terminating zero of kPlain, so without the first test a zero byte
        // would pass as plain instead of becoming "%00".
        if (c != '\0' && std::strchr(kPlain, c)) {
            encoded += c;
        } else {
            // Where char is signed, a byte such as 0xC3 is negative, and shifting it would give an
            // index outside kDigits.
            const auto byte = static_cast<unsigned char>(c);
            encoded += {'%', kDigits[byte >> 4], kDigits[byte & 15]};
        }
    }
    return encoded;
}

/// The form that a request posts, a field a line.
class Form {
  public:
    // Digits and a minus sign need no escape, so numbers skip percentEncoded.
    Form& add(const char* name, int value) { return append(name, std::to_string(value)); }
    Form& add(const char* name, const std::string& text) { return append(name, percentEncoded(text)); }
    /// With the service's public key, which is a setting: hexadecimal DER.
    Form& addEncrypted(const char* name, const std::string& secret) {
        IniSimpleToolA system;
        system.LoadFile("res://system.ini");
        std::string encrypted;
        const char* key = system.GetValue("RSA", "key", "");
        // A missing key counts as a failure just as a failed encryption does.
        if (*key == '\0' || !CCPlatformConfigExt::RSAEnCrypto(secret, encrypted, kPublicExponent, key)) failed_ = true;
        return append(name, encrypted);
    }

    /// Empty when something could not be encrypted.
    [[nodiscard]] std::string text() const { return failed_ ? "" : text_; }

  private:
    // Puts name and value in as they are, which is why add encodes its text first. The "&" is left
    // out before the first field: appid 7 and then type 3 give "appid=7&type=3".
    Form& append(const char* name, const std::string& value) {
        text_ += (text_.empty() ? "" : "&") + std::string(name) + "=" + value;
        return *this;
    }

    std::string text_;
    // Never goes back to false, so fields added later can't bring the text back.
    bool failed_ = false;
};

// The fields that the four requests about a bound phone share; each caller adds its last one, the
// number or the code, to the returned form.
Form mobileForm(int appid, int type, const std::string& username, const std::string& password) {
    Form form;
    form.add("appid", appid).add("type", type).add("username", username).addEncrypted("password", password);
    return form;
}

}  // namespace

using Controller = PelkHttpController_Json;

// Has field names of its own, such as "account" for the user name, and sends the password as its
// MD5 digest. The device's UUID goes out as "imei".
void Controller::loginServer_json(const std::string& account, const std::string& password) {
    Form form;
    form.add("account", account).add("password", getMd5WithString(password));
    form.add("channel", 2).add("device_type", "windows").add("imei", CCPlatformConfigExt::getDeviceUUID());
    form.add("ip", "192.168.0.1").add("mac", "mac").add("game_id", 5012).add("os_type", "ios");
    sendRequest(kLogin, form.text(), "login");
}

// Empty optional values are left out rather than sent blank. Without a password nothing is
// encrypted, so the form then doesn't depend on the key. The device's UUID goes out as "mac".
void Controller::loginServer(const std::string& username, const std::string& password, int appid, int channel,
                             int logintype, int ostype, int version, const std::string& expansion,
                             const std::string& sdkversion) {
    Form form;
    form.add("appid", appid).add("type", 2).add("channel", channel).add("ostype", ostype);
    form.add("logintype", logintype).add("username", username).add("version", version);
    if (!password.empty()) form.addEncrypted("password", password);
    if (!expansion.empty()) form.add("expansion", expansion);
    if (!sdkversion.empty()) form.add("sdkversion", sdkversion);
    form.add("mac", CCPlatformConfigExt::getDeviceUUID());
    sendRequest(kLogin, form.text(), "");
}

// Starts with the same fields as loginServer but has type 1 instead of 2, and the password is not
// optional here.
void Controller::accountRegist(const std::string& username, const std::string& password, int appid, int channel,
                               int logintype, int ostype) {
    Form form;
    form.add("appid", appid).add("type", 1).add("channel", channel).add("ostype", ostype);
    form.add("logintype", logintype).add("username", username).addEncrypted("password", password);
    form.add("mac", CCPlatformConfigExt::getDeviceUUID());
    sendRequest(kRegister, form.text(), "");
}

void Controller::refreshServerList(int appid, int version, const std::string& username) {
    Form form;
    form.add("appid", appid).add("type", 101).add("version", version).add("username", username);
    sendRequest(kServerList, form.text(), "");
}

void Controller::checkAccount(int appid, const std::string& username) {
    // The temporary Form lives until the whole statement ends, so the references that add returns
    // stay valid up to text().
    sendRequest(kCheckAccount, Form().add("appid", appid).add("type", 15).add("username", username).text(), "");
}

void Controller::checkPWD(int appid, const std::string& password) {
    sendRequest(kCheckPassword, Form().add("appid", appid).add("type", 16).add("password", password).text(), "");
}

// An msisdn is a full phone number. A leading "+" goes out as "%2B", since a bare one means a
// space in form data.
void Controller::getPasswordBack(int appid, const std::string& msisdn) {
    sendRequest(kRecoverPassword, Form().add("appid", appid).add("type", 26).add("msisdn", msisdn).text(), "");
}

// Both passwords must be encrypted; if either fails, the form is empty.
void Controller::changePassword(int appid, const std::string& username, const std::string& oldpwd,
                                const std::string& newpwd) {
    Form form;
    form.add("appid", appid).add("type", 3).add("username", username);
    form.addEncrypted("oldpwd", oldpwd).addEncrypted("newpwd", newpwd);
    sendRequest(kChangePassword, form.text(), "");
}

void Controller::getBindingCode(int appid, const std::string& username, const std::string& password,
                                const std::string& msisdn) {
    sendRequest(kBindingCode, mobileForm(appid, 22, username, password).add("msisdn", msisdn).text(), "");
}

// Follows getBindingCode, with the code that the player got; disBindingMobile follows
// getDisBindingCode in the same way.
void Controller::bindingMobile(int appid, const std::string& username, const std::string& password,
                               const std::string& code) {
    sendRequest(kBindMobile, mobileForm(appid, 23, username, password).add("verificationcode", code).text(), "");
}

void Controller::getDisBindingCode(int appid, const std::string& username, const std::string& password,
                                   const std::string& msisdn) {
    sendRequest(kUnbindingCode, mobileForm(appid, 24, username, password).add("msisdn", msisdn).text(), "");
}

void Controller::disBindingMobile(int appid, const std::string& username, const std::string& password,
                                  const std::string& code) {
    sendRequest(kUnbindMobile, mobileForm(appid, 25, username, password).add("verificationcode", code).text(), "");
}
