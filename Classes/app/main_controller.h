#pragma once

#include <atomic>
#include <memory>
#include <string>

#include "Classes/settings/game_state.h"
#include "engine/base/object.h"
#include "kxtek/base/int_types.h"

namespace engine {
class Scene;
}  // namespace engine
struct LoginData;
class SocketController;
class UserData;

/// The application controller: it builds what lives as long as the program does, leads from one scene to the next, and
/// connects the game with its server. GL thread.
class MainController : public engine::Object {
  public:
    static MainController* getInstance();
    ~MainController() override;
    MainController(const MainController&) = delete;
    MainController& operator=(const MainController&) = delete;

    // Owned by the controller; null before init() and after removeM().
    inline static LoginData* loginData = nullptr;
    inline static UserData* userData = nullptr;

    // ---- Life ----

    /// At launch, once. Returns the first scene, which is in the pool.
    virtual engine::Scene* init();
    /// At the end of the program, when no scene is left: saves the settings and frees what init() and the game made.
    void AppOnExit();
    /// The part of it that is the controller's own.
    virtual void removeM();
    static void exitGame();  // ends the program after this frame
    static void doSaveData();
    static void setLaunchTime();
    [[nodiscard]] static s64 getDurationFromLaunch();  // seconds

    // ---- Scenes ----

    /// Another scene follows at the end of this frame. Until that one calls finishChange(), received packets wait. The
    /// login scene isn't replaced by itself but asks for the account again. Where a scene can't be made the running one
    /// goes on. A number that is no state only holds the packets.
    virtual void changeScene(GAMESTATE state);
    /// For a scene that pumps packets, when it has entered.
    virtual void finishChange();
    inline static u8 gameState = 0;  // entered last
    /// Leaves the game for the download of further resources.
    void changeToSlicedDownloadScene();

    // Back to the login scene: out of a game that is over, from anywhere, and there to the input of the account.
    void resetGame();
    void goToLoginScreen();
    void goToAccountRegistrationScreen();
    /// The Java side reports a logout, on any thread; the next frame goes to the login screen.
    inline static std::atomic<bool> m_bIsLogOut = false;
    /// The player has asked the platform for another account, from within the game. Its answer leads to the login
    /// screen, which then doesn't log in by itself.
    inline static bool m_bSwitchAccountFromGameSet = false;

    // ---- The player's data ----

    /// A new store in place of the old one.
    void refreshUserData();
    static void ClearAllData();
    /// The player leaves the game: the world enters no map any more, and the game scene clears the data when it goes.
    inline static bool clearFlag = false;
    inline static u8 taskTemState = 0;  // kept for the task panels

    // ---- The game server, at the address in the login record ----

    static void netConnect();    // unless there is a connection
    static void shortConnect();  // and tells the server the device
    static void closeConnect();
    /// Takes the address from the settings into the login record.
    static void checkConnAddress();

    // ---- Textures that can't be read ----

    /// The next start checks all resources again.
    static void textureException(const std::string& name);

    // ---- Only kept: nothing in the game calls these ----

    static void setGameSetData() {}                                  // there is nothing to set
    [[nodiscard]] int getSceneIndex() const { return sceneIndex_; }  // asked for last; 0 is the logo
    static void reConnect();                                         // as the player who was let in before
    static void resetNetWork();                                      // unless the link is up
    static void reConnectLoginServer();
    static void textureReloadException();

  private:
    MainController();
    static void forgetRole();

    inline static s64 launchTime_ = 0;  // seconds since the epoch

    int sceneIndex_ = 0;
    std::unique_ptr<SocketController> socketController_;
    std::unique_ptr<LoginData> loginData_;
    std::unique_ptr<UserData> userData_;
};
