#pragma once

#include <atomic>
#include <string>
#include <vector>

#include "Classes/login/login_layer.h"
#include "Classes/login/n_affiche.h"
#include "kxtek/net/http_client.h"

class KXUIEComponent;

/// Fetches the operator's notices and shows them below one another; a tap on a title folds one up. The file that they
/// come in also says whether there is anything to show, and whether the game ends with them.
class N_NoticeBoard : public LoginLayer, public NHttpListener {
  public:
    /// Before the login, or in the running game for the panel with the activities.
    enum Mode { kLogin = 0, kActivities = 1 };

    static N_NoticeBoard* getN_NoticeBoard(int mode);  // in the pool
    ~N_NoticeBoard() override;
    bool init() override;
    /// Fetches them anew; until they have come the board is hidden.
    void getNotice();
    virtual void setClosedEvent();

    void onEnter() override;
    void update(float dt) override;
    void overTimeResult() override;
    void httpComplete(SimpleHttpResponse* response) override;
    void httpProgress(const char* /*url*/, double /*total*/, double /*received*/) override {}
    using UIEditTouchListener::onTouchInUE;
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;

    // Only kept: nothing in the game calls this.
    /// Where closing it leads: on with the login, or back to the settings that it lies in.
    void setIsLogin(bool on);

  private:
    enum Type { kNone = 0, kShow = 1, kGameEnds = 2 };
    enum class Fetch { Waiting, Read, Failed };
    struct Block;

    explicit N_NoticeBoard(int mode);
    bool readNotices(const std::string& file);
    void CreateAffiche();
    bool addBlock(const N_Affiche& notice);
    void PackedAffiche();
    void finishShow();
    void touchTitle(int number);
    void updateActivityUI(float dt);

    const int mode_;
    bool isLogin_ = true;
    // Written by the client's thread before it tells so in fetch_.
    std::atomic<Fetch> fetch_ = Fetch::Waiting;
    int type_ = kNone;
    bool isAndroidShow_ = false;
    std::vector<N_Affiche> notices_;

    std::vector<Block> blocks_;
    engine::Ref<KXUIEComponent> unfolding_;  // shows when the others have made room
    bool closeRequested_ = false;
};
