#pragma once

#include <string>

#include "Classes/app/data_process.h"
#include "Classes/ui/message/kx_top_message.h"
#include "VarskMobileCom/Ui/ui_edit/touch_listener.h"
#include "engine/nodes/layer.h"

/// Hears from a platform SDK that updates the app package by itself.
class Sdk2GameBridge_Update {
  public:
    virtual void updateFinishSdk() = 0;
    virtual void forceUpdateCancelSdk() = 0;  // the player doesn't want the update that he needs

  protected:
    ~Sdk2GameBridge_Update() = default;
};

/// Asks the configuration server which servers there are and whether this version may still play, then the start-up
/// updater what is to be downloaded, and goes on to the download or to the login. Whatever fails ends in a box.
class UpdateScene : public engine::Layer,
                    public DataProcess,
                    public UIEditTouchListener,
                    public WaitingListener,
                    public Sdk2GameBridge_Update {
  public:
    static engine::Scene* scene();  // in the pool, with the layer
    /// Null while there is none.
    [[nodiscard]] static UpdateScene* getInstance() { return instance; }
    ~UpdateScene() override;

    // ---- The steps of the check ----

    void checkUpdate();
    void parserConfigAddress(const std::string& text);  // "version.ini"
    void parserAllConfig(const std::string& text);      // the configuration of the channel
    void doUpdate();
    /// 0: the player has to update. 1: he may. 2: all is well. 3: he has to, and not here.
    void showCheckInfo(int code);
    void readyToChangeScene() { readyToChange_ = true; }

    void onEnterTransitionDidFinish() override;
    void update(float dt) override;
    void processPacket(NetDataPackage* packet) override;
    void processHttpPacket(const PelkHttpResponsetPacket& packet) override;
    using UIEditTouchListener::onTouchInUE;
    void onTouchInUE(TopUIEditNode* box, KXUIEComponent* widget) override;
    void overTimeResult() override;
    void updateFinishSdk() override { readyToChangeScene(); }
    void forceUpdateCancelSdk() override;

    // ---- Only kept: nothing in the game calls these ----

    void updateFinish(int /*result*/) {}
    // The version that was started last.
    [[nodiscard]] static bool checkVersion();
    static void saveVersionInFile();
    /// Deletes all of the writable storage but what has to do with resources.
    static void cleanFile();
    static void cleanFileLogic();

  private:
    enum UpdateKind : int { Undecided = 0, Forced = 1, Optional = 2, Current = 3 };

    UpdateScene();
    void wait();
    void stopChecking();
    void showErrorBox(const std::string& text);
    void askForUpdate(UpdateKind kind);
    void leaveFor(int nextScene);

    inline static UpdateScene* instance = nullptr;

    int updateKind_ = Undecided;
    std::string updateUrl_;
    bool readyToChange_ = false;  // the updater is asked where to go
    float changeDelay_ = 3;       // seconds before that
    bool checksPacks_ = false;    // all are there
    bool keepsUpdater_ = false;   // for the download scene
};
