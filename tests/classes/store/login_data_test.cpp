/*
 * Saves a login, loads it into a fresh record and compares the two. The file is a record of 148
 * bytes with a fixed slot for each text, while the password is kept apart as a credential of the
 * account. The tests also cover texts too long for their slots, files with the password inside,
 * files cut short, and a missing file.
 */
#include "Classes/store/login_data.h"

#include "engine/base/credentials.h"
#include "tests/kxtek/files/file_places.h"

namespace {

constexpr char kFile[] = "userLogin.dat";

/// Forgets the passwords, as a new start does.
class LoginDataTest : public FileTest {
  protected:
    // Credentials outlive the test's files, so an empty password is put for each account that
    // login() has noted.
    ~LoginDataTest() override {
        for (const std::string& account : accounts_) engine::putCredential(account, "");
    }
    LoginData login(const std::string& account) {
        // Noted before anything is saved, so the destructor clears the account even if the test
        // fails midway.
        accounts_.push_back(account);
        LoginData login;
        login.account = account;
        login.password = "secret1";
        login.serverName = "Lotus";
        login.connectionKey = 0xA1B2C3D4;
        login.serverId = 7;
        login.roleId = 1001;
        return login;
    }
    static LoginData loaded() {
        LoginData login;
        login.load();
        return login;
    }

  private:
    std::vector<std::string> accounts_;
};

TEST_F(LoginDataTest, TheNextStartKnowsTheLastLogin) {
    login("player01").save();
    const LoginData next = loaded();
    EXPECT_EQ(next.account, "player01");
    EXPECT_EQ(next.rememberedAccount, "player01");
    EXPECT_EQ(next.password, "secret1");
    EXPECT_EQ(next.serverName, "Lotus");
    EXPECT_EQ(next.connectionKey, 0xA1B2C3D4);
    EXPECT_EQ(next.serverId, 7u);
    EXPECT_EQ(next.roleId, 1001u);
    EXPECT_TRUE(next.loginSaved);

    const std::string file = places_.read(kFile);
    EXPECT_EQ(file.size(), 148u);
    EXPECT_EQ(file.find("secret"), std::string::npos) << "the password stands in the file";
}

// A cut account isn't offered as the real one.
TEST_F(LoginDataTest, TextsStayInTheirSlots) {
    const std::string ink = "墨";  // three bytes
    const auto times = [](int count, const std::string& text) {
        std::string all;
        while (count-- > 0) all += text;
        return all;
    };
    const struct {
        // A slot holds one byte less than its size: 29 for the account, 59 for the server name. An
        // account that is too long is dropped, a server name is cut between characters. Twenty
        // times three bytes are 60, so 19 characters with 57 bytes stay; two more letters in front
        // make exactly 59.
        std::string account, serverName, keptAccount, keptServerName;
    } kCases[] = {
        {times(29, "a"), times(59, "s"), times(29, "a"), times(59, "s")},
        {times(30, "a"), times(60, "s"), "", times(59, "s")},
        {times(50, "a"), times(20, ink), "", times(19, ink)},
        {"ann", "s" + times(20, ink), "ann", "s" + times(19, ink)},
        {"ann", "ss" + times(19, ink), "ann", "ss" + times(19, ink)},
    };
    for (const auto& c : kCases) {
        LoginData data = login(c.account);
        data.serverName = c.serverName;
        data.save();
        const LoginData next = loaded();
        EXPECT_EQ(next.account, c.keptAccount);
        EXPECT_EQ(next.serverName, c.keptServerName);
        // The key would show it if a long text ran over into other fields.
        EXPECT_EQ(next.connectionKey, data.connectionKey);
        EXPECT_EQ(places_.read(kFile).size(), 148u);
    }
}

TEST_F(LoginDataTest, FilesOfOtherVersionsAreRead) {
    std::string plain(148, '\0');
    plain.replace(0, 3, "ann");
    plain.replace(30, 6, "abc123");  // older ones have the password
    // Fills the slot to its last byte with no zero behind, so the reader has to stop at the slot's
    // end.
    plain.replace(60, 60, std::string(60, 's'));
    plain[144] = 1;
    places_.write(kFile, plain);
    EXPECT_EQ(loaded().password, "abc123");
    EXPECT_EQ(loaded().serverName, std::string(60, 's'));

    // Ends four bytes into the password, which starts at 30. What was there is used, and the
    // fields behind it stay empty.
    places_.write(kFile, plain.substr(0, 34));
    const LoginData cut = loaded();
    EXPECT_EQ(cut.account, "ann");
    EXPECT_EQ(cut.password, "abc1");
    EXPECT_EQ(cut.serverName, "");
    EXPECT_FALSE(cut.loginSaved);
}

TEST_F(LoginDataTest, WithoutAFileTheRecordStays) {
    LoginData data = login("ann");
    // The fields set by login() must survive, as there is nothing to replace them with.
    data.load();
    EXPECT_EQ(data.account, "ann");
    EXPECT_EQ(data.roleId, 1001u);
}

}  // namespace
