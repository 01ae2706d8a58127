#pragma once

#include <array>
#include <memory>
#include <string>

#include "kxtek/base/int_types.h"

class IniSimpleToolA;

/// What holds for the whole process: which build this is and where it was installed from, which servers it talks to,
/// how much memory it may take, and the names of things that have a number. GL thread.
class PublicConst {
  public:
    /// Made on first use.
    static PublicConst* getInstance();
    virtual ~PublicConst();
    PublicConst(const PublicConst&) = delete;
    PublicConst& operator=(const PublicConst&) = delete;

    [[nodiscard]] virtual s16 getCocode() const { return channelCode_; }  // the shop that the game was installed from
    virtual void setCocode(s16 code) { channelCode_ = code; }
    [[nodiscard]] virtual int getPlatform() const { return platform_; }
    virtual void setPlatform(int platform) { platform_ = platform; }
    [[nodiscard]] virtual int getUpdateVer() const { return updateVersion_; }  // what the update check compares
    virtual void setUpdateVer(int version) { updateVersion_ = version; }
    [[nodiscard]] virtual std::string getShowVer() const { return shownVersion_; }  // what the player reads
    virtual void setShowVer(const std::string& version) { shownVersion_ = version; }
    /// The stamp of the sources that this build was made from.
    [[nodiscard]] virtual std::string getSVN() const { return sourceRevision_; }
    virtual void setSVN(const std::string& revision) { sourceRevision_ = revision; }
    [[nodiscard]] virtual int getLoginType() const { return loginType_; }
    /// Whether downloaded resources are checked by their digest.
    [[nodiscard]] virtual bool getSourchCheck() const { return sourceCheck_; }
    virtual void setSourchCheck(bool on) { sourceCheck_ = on; }
    /// Whether voice messages are written down before they are sent.
    [[nodiscard]] virtual bool getTranslate() const { return translate_; }
    virtual void setTranslate(bool on) { translate_ = on; }
    [[nodiscard]] virtual int getResourcePort() const { return resourcePort_; }
    virtual void setResourcePort(int port) { resourcePort_ = port; }
    [[nodiscard]] virtual int getLoginPort() const { return loginPort_; }
    virtual void setLoginPort(int port) { loginPort_ = port; }
    virtual void setNoticePort(int port) { noticePort_ = port; }
    [[nodiscard]] virtual int getBattleTime() const { return battleTime_; }  // seconds that a unit stays in battle
    virtual void setBattleTime(int seconds) { battleTime_ = seconds; }

    // The servers, as the start-up configuration names them.
    std::string resourceAddress;
    std::string loginAddress;
    std::string noticeAddress;
    bool isReadNotice = false;  // show the notice board before the login

    // What the login server gave for this connection; sent again when the game reconnects.
    std::string account;
    std::string loginKey;

    // On maps with many players the world leaves out what others wear, cast and lead.
    bool equipLimited = false;
    bool skillLimited = false;
    bool petLimited = false;

    /// Reads the tables of names; the text tables must be there.
    void init();
    std::array<std::string, 21> partNames;       // by equipment part
    std::array<std::string, 21> equipTypeNames;  // by equipment type
    std::array<std::string, 4> professionGroupNames;
    std::array<std::string, 8> chatChannelNames;
    std::array<std::string, 24> faceCodes;  // two characters each; the last ones mark links in chat texts
    /// -1 when no face has these characters.
    [[nodiscard]] int getFaceIndex(char first, char second) const;
    /// Where the player can rate the game: nowhere.
    [[nodiscard]] static std::string getCommentURL() { return {}; }

    /// "config/animconfig.ini", read anew when packs have come; null while that fails. Valid until the next call.
    [[nodiscard]] const IniSimpleToolA* getAnimConfig();

    // Memory in MiB: what the game may take, how much of that is left, and how much is in use.
    [[nodiscard]] int getTotalMemory() const { return budget_; }
    [[nodiscard]] int getFreeMemory() const { return static_cast<int>(freeMemory_ >> 20); }
    [[nodiscard]] int getOnusedMemory() const { return budget_ - getFreeMemory(); }
    /// Sets the budget by the device's memory.
    void caculateTotalMemory();
    [[nodiscard]] static int budgetFor(s64 physicalBytes);
    /// Measures what is in use; until then nothing counts as free.
    void freshTotalMemory();

    // Only kept: nothing in the game calls these.
    [[nodiscard]] virtual int getAppid() const { return appId_; }
    virtual void setAppid(int id) { appId_ = id; }
    virtual void setLoginType(int type) { loginType_ = type; }
    [[nodiscard]] virtual std::string getRechargeFun() const { return rechargeFunction_; }
    virtual void setRechargeFun(const std::string& name) { rechargeFunction_ = name; }
    [[nodiscard]] virtual int getNoticePort() const { return noticePort_; }
    /// Empty when there is no such profession.
    [[nodiscard]] std::string getRecommendProfession(int code) const;
    [[nodiscard]] static std::string getCountry(int nation);
    static void countMemeOnUsed() {}  // the device's own figures are read whenever someone asks for them

  private:
    PublicConst();

    s16 channelCode_ = 0;
    int platform_ = 0;
    int updateVersion_ = 0;
    std::string shownVersion_;
    int appId_ = 0;
    std::string sourceRevision_ = "null";
    int loginType_ = 0;
    std::string rechargeFunction_;
    bool sourceCheck_ = false;
    bool translate_ = false;
    int resourcePort_ = 0;
    int loginPort_ = 0;
    int noticePort_ = 0;
    int battleTime_ = 0;
    int budget_ = 200;
    s64 freeMemory_ = 0;  // bytes
    std::array<std::array<std::string, 5>, 4> professionNames_;
    std::unique_ptr<IniSimpleToolA> animConfig_;
};
