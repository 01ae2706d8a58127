/*
 * Keeps passwords in a map in memory that both functions reach through one accessor, so an erased
 * password and one never stored read back alike, as an empty string.
 */
#include "engine/base/credentials.h"

#include <map>

namespace engine {
namespace {

std::map<std::string, std::string>& passwords() {
    static std::map<std::string, std::string> byAccount;
    return byAccount;
}

}  // namespace

void putCredential(const std::string& account, const std::string& password) {
    if (password.empty()) {
        passwords().erase(account);
    } else {
        passwords()[account] = password;
    }
}

std::string getCredential(const std::string& account) {
    const auto found = passwords().find(account);
    return found == passwords().end() ? std::string() : found->second;
}

}  // namespace engine
