#pragma once

#include <deque>
#include <initializer_list>
#include <memory>
#include <string>
#include <vector>

#include "Classes/net/net_package_listener.h"
#include "Classes/net/package_subscription.h"
#include "Classes/store/hook.h"
#include "kxtek/base/int_types.h"
#include "kxtek/graphics/shapes.h"

namespace engine {
class Node;
struct LuaArgument;
}  // namespace engine
class GameMap;
class GameWorld;
class InteractMetiral;
class KXNode;
class MapUnit;
class Monster;
class Unit;
class User;

/// Adds BossComeUI::node(1) to the game scene, with the z order 100.
inline constinit Hook<void()> showBossComeUI;
/// Opens PVPEDeathUI::node(package, 0) over the other panels.
inline constinit Hook<void(NetDataPackage*)> showDeathUI;

/// The events of a dungeon: the server numbers them, and the dungeon's script stages one after the other. One for the
/// whole process; all that it knows of a map ends with that world. Camera and scenery are there for the scripts of
/// every map, the hero only for those of dungeons: elsewhere what moves him does nothing. Points are map pixels, times
/// seconds. GL thread.
class YQEventManager final : public NetPackageListener {
  public:
    [[nodiscard]] static YQEventManager* getEventManager();  // never null

    // ---- For the world ----

    void enterWorld(GameWorld* world);
    void leaveWorld(const GameWorld* world);  // nothing when another one has come
    /// Runs the scripts of the dungeon that the hero has entered.
    void initScene(GameWorld* world);
    void doLogic(float dt);  // each frame, on every map
    void onReceived(NetDataPackage* package) override;
    /// Puts an exit on the map and makes it known to the world's gates.
    void addTelePot(GameMap* map, const std::string& name, int tileX, int tileY);

    // ---- The script's handler ----

    static void setHandle(int handler);  // 0 for none; the former one is released
    void excuteFunction(const std::string& name, float value);

    // ---- Events: first in, first out ----

    void addEvent(int id);
    [[nodiscard]] int getCurrentEvent() const { return currentEventId_; }  // 0: none
    void eventStore();                                                     // starts the next, unless one runs
    void eventFinish();
    void noticeEventDone(int id);  // the server answers with the next one
    /// Ends the event that runs and forgets those that wait: the dungeon is over.
    void clearEvents();

    // ---- Who takes part. None is held, and null is ignored. ----

    void addMonster(Monster* monster);
    void removeMonster(Monster* monster);
    [[nodiscard]] Monster* getNewMonster() const { return newMonster_; }
    void setBoss(Monster* monster);
    [[nodiscard]] KXPoint getNearestPoint() const;  // of the monster next to the hero
    void setMetiral(InteractMetiral* material);     // null for none
    [[nodiscard]] InteractMetiral* getMetiral() const { return material_; }
    void setMetiralFinish() {}
    [[nodiscard]] bool isMetiralCanGet() const;
    [[nodiscard]] KXPoint getMetiralPos() const;
    void forgetUnit(const Unit* unit);  // it leaves the map

    u64 bossUnitId = 0;      // stays on the map when the server removes it
    bool heroLanded = true;  // false while a script drops him

    // ---- The camera, see CameraGlide. It goes on only while an event runs. ----

    void setMapMove(const KXPoint& target, float time);  // refused in no time
    void setMapScale(float scale, float time);
    void setPauseTime(float time);
    bool handleMapMove(float dt);
    bool handleMapScale(float dt);
    void setFocusBack(bool on);
    void setEarthQuick(bool on, int amplitude);
    void setCameraBackSpeed(float speed);

    // ---- The scenery, see NamedAnimations ----

    MapUnit* addYQAnimation(const std::string& name, const std::string& path, const std::string& animation, int layer);
    [[nodiscard]] MapUnit* getYQAnimation(const std::string& name) const;
    void removeYQAnimation(const std::string& name);
    [[nodiscard]] engine::Node* getMapNodeByName(const std::string& name) const;
    void createStone(float x, float y, float scale);

    // ---- The hero and the others ----

    /// Asks the script where the guide leads next; it answers with setNextPoint.
    [[nodiscard]] KXPoint getNextPoint();
    void setNextPoint(const KXPoint& point) { nextPoint_ = point; }
    void setArrowDiff(float seconds);  // that he stands before the guide's arrow comes
    void setFlyNotify(bool on);
    void flyTo(const KXPoint& point);  // drops him; the script hears "finishDrop"
    void setUserPos(const KXPoint& point);
    [[nodiscard]] KXPoint getUserPos() const;
    void roleSetPos(KXNode* node, const KXPoint& point);
    /// The hero finds his own way; only players take the degree.
    void roleMoveTo(KXNode* node, const KXPoint& point, int type, int direction, int speed, int degree);
    void roleDoAction(KXNode* node, s16 action);
    void showUI(bool show);
    void closeAllMenu();

  private:
    struct Stage;

    YQEventManager();
    ~YQEventManager();
    void reset();
    void tellHandler(std::initializer_list<engine::LuaArgument> event);
    [[nodiscard]] Stage* stage();      // made on first use; null while there is no map
    [[nodiscard]] User* hero() const;  // only a dungeon's scripts lead him
    void onGate(NetDataPackage& package);
    void onAnimation(NetDataPackage& package);

    inline static int m_handle = 0;

    GameWorld* world_ = nullptr;
    std::unique_ptr<Stage> stage_;
    bool inDungeon_ = false;
    std::deque<int> eventQueue_;
    int currentEventId_ = 0;
    int lastFinishedEventId_ = 0;
    bool afterInitPending_ = false;
    KXPoint nextPoint_;
    std::vector<Monster*> eventMonsters_;  // in the order of their coming
    Monster* newMonster_ = nullptr;
    InteractMetiral* material_ = nullptr;
    PackageSubscription messages_;
};
