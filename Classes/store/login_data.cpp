/*
 * Moves the login record between LoginData and a file of 148 bytes with fixed offsets. save()
 * builds the record from zeroes and load() cuts it up again, while the password travels through
 * the credential store under the account's name. Once setTyped() has run, load() leaves the
 * account and password alone.
 */
#include "Classes/store/login_data.h"

#include <algorithm>
#include <array>

#include "engine/base/credentials.h"
#include "engine/base/log.h"
#include "engine/base/utf8.h"
#include "kxtek/files/file_control.h"
#include "kxtek/net/net_data_cache.h"

namespace {

constexpr char kFile[] = "userLogin.dat";
using Record = std::array<char, 148>;

/// A text in the file, with at least one zero byte behind it.
struct Slot {
    std::size_t offset;
    std::size_t size;
};
constexpr Slot kAccount{0, 30};
constexpr Slot kPassword{30, 30};  // only old files have one
constexpr Slot kServerName{60, 60};

// Numbers of four bytes, and a flag.
constexpr std::size_t kConnectionKey = 120;
constexpr std::size_t kServerId = 124;
constexpr std::size_t kRoleId = 128;
// Bytes 132 to 143 belong to no field; save() leaves them zero.
constexpr std::size_t kSaved = 144;

std::string read(const Record& record, Slot slot) {
    const char* const text = record.data() + slot.offset;
    // Without a zero byte the text ends with its slot, so it can't run into the next one.
    return {text, std::find(text, text + slot.size, '\0')};
}

void write(Record& record, Slot slot, const std::string& text) {
    // Copies at most 29 bytes into a slot of 30 and adds no terminator: the zero behind the text
    // comes from the cleared record.
    std::copy_n(text.begin(), std::min(text.size(), slot.size - 1), record.begin() + static_cast<long>(slot.offset));
}

}  // namespace

void LoginData::setTyped(const std::string& typedAccount, const std::string& typedPassword) {
    account = typedAccount;
    password = typedPassword;
    typed_ = true;
}

void LoginData::load() {
    const UserLocationScope location(kSdCardLocation);
    const auto file = FileControl::createFileControl(kFile, "rb", FileControl::kWritable, /*createParents=*/true);
    if (!file) return;
    // Cleared first, so whatever a short file doesn't fill reads as empty texts and zeroes.
    Record record{};
    file->getData(record.data(), record.size());

    rememberedAccount = read(record, kAccount);
    serverName = read(record, kServerName);
    if (!typed_) {
        account = rememberedAccount;
        password = read(record, kPassword);
        // save() leaves the password's slot empty, so for its files the credential store answers.
        if (password.empty()) password = engine::getCredential(account);
    }
    connectionKey = ConvertBytesToU32(&record[kConnectionKey]);
    serverId = ConvertBytesToU32(&record[kServerId]);
    roleId = ConvertBytesToU32(&record[kRoleId]);
    loginSaved = record[kSaved] != 0;
}

void LoginData::save() const {
    Record record{};
    // Half an account would be another one.
    if (account.size() < kAccount.size) write(record, kAccount, account);
    // At most 59 bytes, shortened by the UTF-8 helper because the byte limit in write() could
    // split a character.
    write(record, kServerName, std::string(engine::utf8::firstBytes(serverName, kServerName.size - 1)));
    ConvertU32ToBytes(connectionKey, &record[kConnectionKey]);
    ConvertU32ToBytes(serverId, &record[kServerId]);
    ConvertU32ToBytes(roleId, &record[kRoleId]);
    record[kSaved] = 1;
    engine::putCredential(account, password);

    const UserLocationScope location(kSdCardLocation);
    const u32 saved =
        FileControl::saveDataToFile(kFile, record.data(), record.size(), /*createParents=*/true, /*synced=*/true);
    if (saved != record.size()) engine::logWarning("the login can't be saved");
}
