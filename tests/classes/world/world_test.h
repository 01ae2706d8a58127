/*
 * Brings a launched game onto a map with its hero and plays the server's part by hand. The
 * constructor fills the store, changes to the game scene and steps frames until the socket
 * controller can take packages. From then on everything goes through tell, which builds a package
 * from wire text and has the world process it at once. The add helpers send a message about the
 * unit first and then the 0x9006 message that puts it on the map, and they return what the world
 * then finds under the unit's id.
 */
#pragma once

#include <string>

#include "Classes/app/game_scene.h"
#include "Classes/map/game_map.h"
#include "Classes/store/entity_id.h"
#include "Classes/store/login_data.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "engine/lua/lua_engine.h"
#include "tests/classes/app/launched_game.h"
#include "tests/classes/net/records/wire_text.h"
#include "tests/classes/net/sent_requests.h"
#include "tests/support/received_package.h"

/// The whole game with its hero on open ground of the sample's meadow, and no server: the test tells what that would.
class WorldTest : public LaunchedGame {
  protected:
    static constexpr u32 kOwnRole = 7;
    static constexpr int kHomeX = 47;  // the hero's tile
    static constexpr int kHomeY = 27;
    // The type fills the top byte and the number the low bits, so idOf(1, 7) is
    // 0x0100000000000007. The type is widened before the shift, as a shift by 56 would overflow an
    // int.
    static constexpr u64 idOf(u8 type, u32 number) { return u64{type} << 56 | number; }

    WorldTest() {
        UserData& data = store();
        MainController::loginData->roleId = kOwnRole;
        data.unitId = idOf(EntityId::kPlayer, kOwnRole);
        data.name = "Rowan";
        data.level = data.weaponType = 1;
        data.hp = data.maxHp = 100;
        data.speed = 240;
        data.mapId = 102;
        data.mapResId = 3;
        data.mapSubKind = 50;
        data.enterTile = {kHomeX, kHomeY};
        // The store is filled before this call, so that the scene finds the hero and the map there
        // while it is built.
        controller.changeScene(GAMESTATE_GAME);
        // Ends as soon as packages can be taken; the bound of 100 frames keeps a scene that never
        // gets there from hanging the test.
        for (int i = 0; i < 100 && !SocketController::canGetPackege; ++i) frames(1);
        takeRequests();
    }
    ~WorldTest() override { takeRequests(); }

    static GameWorld& world() { return *GameScene::getInstance()->getGameWorld(); }
    static User& hero() { return *world().getUser(); }
    // Steps of 0.05 seconds, twenty to the second: run(5) makes 100 frames and run(0.2f) makes 4.
    // A remainder shorter than one step is cut off.
    void run(float seconds) { frames(static_cast<int>(seconds * 20), 0.05f); }

    /// A message of the server.
    static bool tell(u16 code, const WireText& body, u8 result = 0) {
        return world().processMess(receivedPackage(code, result, body.bytes).get());
    }
    // One number in the notation of WireText: word(4, 7) gives "4=7 ". The space at the end lets
    // the pieces be joined with a plain plus.
    static std::string word(int bytes, u64 value) { return std::to_string(bytes) + "=" + std::to_string(value) + " "; }

    // Units that come into view, so many tiles from the hero's home. Their number is also that of template and role.
    static Unit* addNpc(u32 number, int dx, int dy) {
        tell(0x9002, word(4, number) + "2=0 2=3001 2=100 s=Elder s=Head");
        return addBody(idOf(EntityId::kNpc, number), kHomeX + dx, kHomeY + dy, word(4, number) + "1=1");
    }
    static Unit* addMonster(u32 number, int dx, int dy) {
        tell(0x9003, word(4, number) + "2 1 s=Slime 2 2=1005 2=100 s=Small");
        return addBody(idOf(EntityId::kMonster, number), kHomeX + dx, kHomeY + dy, fighter(number, 0) + "5x( 1=0 )");
    }
    static Player* addPlayer(u32 number, int dx, int dy, bool enemy = false) {
        tell(0x900E, word(4, number) + "s=Ann 1=1 1=0 1=1 1=1 1=1 s=Isle 1=1 1=0 s=S1");
        // A player's place is sent as the centre of the tile in map points, while addNpc and
        // addMonster send the tile's own numbers.
        const KXPoint place = tileCentre(kHomeX + dx, kHomeY + dy);
        return dynamic_cast<Player*>(
            addBody(idOf(EntityId::kPlayer, number), static_cast<int>(place.x), static_cast<int>(place.y),
                    fighter(number, !enemy) + "1=0 2=0 1=0 1=0 1=0 s=Guild 1=0 4=0 1=0 1=0 s 1=0"));
    }
    // Both coordinates must fit into two bytes and not be negative. What differs between the kinds
    // of unit comes in `rest`, behind the common head.
    static Unit* addBody(u64 id, int x, int y, const std::string& rest) {
        tell(0x9006, word(8, id) + word(2, static_cast<u64>(x)) + word(2, static_cast<u64>(y)) + "1=0 4=0 " + rest);
        return world().getSpFromId(id);
    }

  private:
    static std::string fighter(u32 key, u8 relation) {
        return word(4, key) + "1=5 2=0 4=50 4=60 4=0 4=0 2=0 " + word(1, relation);
    }
};
