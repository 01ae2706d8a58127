#pragma once

#include <string>

// Who hears the answers of the platform's SDK. An object registers itself with ThirdSdkMgr; when it dies its place
// there is empty again, unless somebody newer has taken it.

class Sdk2GameBridge_Login {
  public:
    virtual void loginSdk(const std::string& uid, const std::string& token, const std::string& extra,
                          int platformId) = 0;

  protected:
    ~Sdk2GameBridge_Login();
};

class Sdk2GameBridge_KeyAction {
  public:
    virtual void actionOK() = 0;  // a video has ended
    virtual void actionSkill(int value) = 0;

  protected:
    ~Sdk2GameBridge_KeyAction();
};

class Sdk2GameBridge_Recharge {
  public:
    virtual void rechargeFinishKXSdk(int result) = 0;

  protected:
    ~Sdk2GameBridge_Recharge();
};

class Sdk2GameBridge_TwoDCode {
  public:
    /// 1: the picture is drawn; anything else: it can't be.
    virtual void FinishTwoDCodeSdk(int result) = 0;

  protected:
    ~Sdk2GameBridge_TwoDCode();
};

class Sdk2GameBridge_Microblog {
  public:
    virtual void sendMicroblogSucceed() = 0;  // the player has shared the game

  protected:
    ~Sdk2GameBridge_Microblog() = default;
};
