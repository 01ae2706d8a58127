#pragma once

#include <string>

#include "Classes/app/data_process.h"
#include "Classes/device/sdk_bridges.h"
#include "Classes/login/login_background.h"
#include "Classes/login/login_date.h"
#include "Classes/script/show_only_server.h"
#include "Classes/ui/message/kx_top_message.h"
#include "VarskMobileCom/Ui/ui_edit/touch_listener.h"

class N_InputAccount;
class N_LoginMenu;
class N_NoticeBoard;
class N_PreRoleSelectScene;
class N_RoleSelectScene;
class N_SelectLine;

/// Where the login goes next. Each is done once, in the next frame.
enum LOGIN_STATE {
    LOGIN_STATE_NONE = 0,
    LOGIN_STATE_SDK = 1,      // who plays?
    LOGIN_STATE_NOTICE = 2,   // the notice board
    LOGIN_STATE_MENU = 3,     // the login itself
    LOGIN_STATE_LINE = 4,     // which roles has he?
    LOGIN_STATE_CREATE = 5,   // none: a new one
    LOGIN_STATE_ENTER = 6,    // enter the game
    LOGIN_STATE_PREVIEW = 7,  // look at the role before that
};

/// The scene between the start-up and the game. Its layers, one for each state, move the login on with setState and
/// setDate; the server ends it with the message that enters a map.
class N_LoginScene : public LoginBackground,
                     public DataProcess,
                     public WaitingListener,
                     public UIEditTouchListener,
                     public ShowOnlyServerListner,
                     public Sdk2GameBridge_Login {
  public:
    /// In the pool.
    static N_LoginScene* scene();
    /// Null while there is none.
    [[nodiscard]] static N_LoginScene* getInstance() { return m_this; }
    ~N_LoginScene() override;

    /// Of several within a frame the last one counts.
    void setState(int state) { state_ = state; }
    void setDate(const LOGIN_DATE& date) { date_ = date; }
    [[nodiscard]] const PRE_CREATE_DATA& getPreCreateData() const { return preCreateData_; }
    void SetPreCreateData(const PRE_CREATE_DATA& data) { preCreateData_ = data; }
    /// Off hides every layer; on shows those that come after the login itself.
    void setN_layersIsVisit(bool visible);
    [[nodiscard]] N_LoginMenu* get_Loginmenu() const { return menu_.get(); }

    // The camp of a new role, 1 to 3, and what the server thinks of it: 0 any will do, 2 this one is best, others it
    // must be this one.
    u8 nation = 0;
    u8 nationMode = 0;

    [[nodiscard]] static KXTopMessage* getTopMessage() { return KXTopMessage::getInstance(); }
    static void closeTopMessage() { getTopMessage()->closeNetWaiting(); }
    /// Asks for the hero's equipment and bags.
    static void getGameInitData();
    void saveLoginDateTOMainControllerLoginDate() const;
    static void saveLoginDataInFile();
    /// Asks whether to load the pictures of the map ahead.
    void showSliceDownLoad();
    /// Loads them, on mobile data only if the player agrees.
    void fetchPacks();

    /// The notice board's button logs in at once.
    inline static bool isLoginGame = false;
    // After a download the login could be quicker; it isn't yet.
    inline static bool s_bIsNeedEnterGameDirectly = false;
    static void setIsdoFastLogin(bool /*on*/) { m_flagIsdoFastLogin = false; }
    [[nodiscard]] static bool getIsdoFastLoginFlag() { return m_flagIsdoFastLogin; }

    void keyBackClicked();
    void pingServer(float dt);

    bool init() override;
    void onEnter() override;
    void onEnterTransitionDidFinish() override;
    void onExit() override;
    void update(float dt) override;
    void visit() override;
    void processPacket(NetDataPackage* packet) override;
    void processHttpPacket(const PelkHttpResponsetPacket& packet) override;
    void overTimeResult() override;
    /// The platform's user goes to the notices. Whoever has got further stays where he is with the same account, and
    /// with none, which says that he wants no other.
    void loginSdk(const std::string& uid, const std::string& token, const std::string& extra, int channel) override;
    void ShowOnlyServerCallBack(ShowOnlyServer* film) override { film->removeFromParent(); }
    using UIEditTouchListener::onTouchInUE;
    void onTouchInUE(TopUIEditNode* surface, KXUIEComponent* widget) override;

    // Only kept: nothing in the game calls these.
    [[nodiscard]] const LOGIN_DATE& getDate() const { return date_; }
    /// Whether this user has never logged in on this device. From then on he has.
    [[nodiscard]] static bool isTheFirstTimes();

  private:
    N_LoginScene();
    static void forgetLastGame();

    template <class Layer>
    bool show(engine::Ref<Layer>& layer, Layer* (*make)(), bool withFigures);

    // What the states do.
    void actOnState();
    /// Whether the player can't go on where he is without the link.
    [[nodiscard]] bool needsLink() const;
    void askForAccount();
    void showNotices();
    void showMenu();
    void askForRoles();
    void createRole();
    void enterGame();
    void previewRole();

    void onGameEntered(NetDataPackage* reply);
    void onEnterRefused(NetDataPackage* reply);
    void enterMap(NetDataPackage* notice);

    void setUpdating(bool on);

    inline static N_LoginScene* m_this = nullptr;
    inline static bool m_flagIsdoFastLogin = false;

    int state_ = LOGIN_STATE_NONE;
    int page_ = LOGIN_STATE_SDK;  // the last state that was acted on; at first one that needs no link
    bool updating_ = false;
    LOGIN_DATE date_;
    PRE_CREATE_DATA preCreateData_;
    engine::Ref<engine::Node> boxes_;  // holds the message boxes
    engine::Ref<engine::Node> logo_;   // null without its picture
    // Made when they are first needed.
    engine::Ref<N_InputAccount> accountInput_;
    engine::Ref<N_NoticeBoard> noticeBoard_;
    engine::Ref<N_LoginMenu> menu_;
    engine::Ref<N_SelectLine> lines_;
    engine::Ref<N_RoleSelectScene> creation_;
    engine::Ref<N_PreRoleSelectScene> preview_;
};
