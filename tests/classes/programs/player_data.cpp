// The player's store, settings, sound and tasks without a game, for player_run.py to judge:
//
//     player_data store PORT              enters the game and prints what the store holds then
//     player_data settings FOLDER [flip]  prints the settings kept in a folder; flip changes some first
//     player_data sound                   lets things sound around a voice message and prints the events
//     player_data tasks                   runs a task on a worker and cancels another

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <future>
#include <sstream>
#include <thread>

#include "Classes/app/main_controller.h"
#include "Classes/device/game_sound_system.h"
#include "Classes/map/teleport.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/socket_controller.h"
#include "Classes/settings/game_set_data.h"
#include "Classes/store/login_data.h"
#include "Classes/store/skill_fast.h"
#include "Classes/store/user_data.h"
#include "Classes/units/hero/user.h"
#include "engine/base/gl_thread.h"
#include "engine/base/log.h"
#include "engine/base/object.h"
#include "engine/files/package.h"
#include "engine/java/tasks.h"
#include "engine/sound/sound.h"
#include "kxtek/net/net_data_package.h"
#include "kxtek/platform/kx_thread.h"

namespace {

void print(const std::string& name, const std::string& value) { std::printf("%s=%s\n", name.c_str(), value.c_str()); }
// Twenty significant digits are more than a double holds, so two values that differ at all print
// differently: 0.1 comes out as 0.10000000000000000555, while a whole 5 stays "5". A float member
// lands here too, by promotion.
void print(const std::string& name, double value) {
    std::ostringstream text;
    text.precision(20);
    text << value;
    print(name, text.str());
}
// Integers take this overload instead of converting to double, which would lose the low digits
// above 2^53: 9007199254740993 would end in 2. A bool prints as 1 or 0, and a byte as its number
// rather than as a character.
template <std::integral Number>
void print(const std::string& name, Number value) {
    print(name, std::to_string(value));
}

// The text before the equals sign is the member's own name, so renaming a member in UserData
// renames its line in the output. The macro needs a variable called player in scope.
#define PRINT(field) print(#field, player.field)

void printRole(const UserData& player) {
    PRINT(name);
    PRINT(gender);
    PRINT(nation);
    PRINT(roleByte3);
    PRINT(level);
    PRINT(exp);
    PRINT(maxExp);
    PRINT(hp);
    PRINT(maxHp);
    PRINT(mp);
    PRINT(maxMp);
    PRINT(speed);
    PRINT(speedFactor);
    PRINT(money);
    PRINT(coupon);
    PRINT(crystal);
    PRINT(diamond);
    PRINT(score);
    PRINT(guildId);
    PRINT(guildName);
    PRINT(guildPost);
    PRINT(guildRights);
    PRINT(power);
    PRINT(maxPower);
    PRINT(guideTag);
    PRINT(avator);
    PRINT(roleTimeValue);
    PRINT(pkMode);
    PRINT(showFashion);
    PRINT(equipEnhanceValue);
    PRINT(age);
    PRINT(certification);
    PRINT(playerTitle);
    PRINT(stallOpen);
    PRINT(stallStyle);
    PRINT(bigWorldFeat);
    // The time left is an object that no print overload takes, hence the conversion to whole
    // seconds.
    print("stallTimeLeft", player.stallTimeLeft.wholeSeconds());
    PRINT(stallName);
    PRINT(sitFree);
    PRINT(firstRechargeOffer);
    PRINT(pkValue);
    PRINT(pkModeRaw);
    PRINT(namePrefix);
    // Empty parts are left out, but the index in the name remains the part's own, so a gap does
    // not shift the parts after it.
    for (std::size_t part = 0; part < player.equipArray.size(); ++part)
        if (player.equipArray[part] != 0) print("equipArray " + std::to_string(part), player.equipArray[part]);
    // An empty slot and a slot with something other than a skill both give a null cast and print
    // no line.
    for (std::size_t slot = 0; slot < player.fastBar.size(); ++slot)
        if (const auto* skill = dynamic_cast<const SkillFast*>(player.fastBar[slot].get()))
            print("fastBar " + std::to_string(slot), std::to_string(skill->id) + " " + skill->show.name);
    for (const int id : {3, 10, 102, 103}) print("isFuncUnlocked " + std::to_string(id), player.isFuncUnlocked(id));
    print("toolBarFuncs", player.funcUnlockCache.toolBarFuncs.size());
    PRINT(weaponType);
    PRINT(weaponUnlockLevel);
    // The output counts weapons from 1, the array from 0: weaponUnlockStates[0] is printed as
    // "weapon 1".
    for (std::size_t i = 0; i < 3; ++i) print("weapon " + std::to_string(i + 1), player.weaponUnlockStates[i]);
}

void printRest(const UserData& player) {
    PRINT(sitStoneMax);
    PRINT(sitStoneUsed);
    PRINT(sitTimes);
    PRINT(sitTip);
    for (const sitItemData& item : player.sitItems) print("sitItem " + std::to_string(item.templateId), item.text1);
    PRINT(nextAwardKind);
    PRINT(nextAwardPrevLevel);
    PRINT(nextAwardLevel);
    PRINT(nextAwardValue1);
    PRINT(nextAwardValue2);
    PRINT(nextAwardType);
    PRINT(nextAwardText);
    // The three items share one line with a space between them, so an empty one in the middle
    // shows as two spaces in a row.
    print("nextAwardItems", player.nextAwardItems[0] + " " + player.nextAwardItems[1] + " " + player.nextAwardItems[2]);
    PRINT(unitId);
    print("enterTileX", player.enterTile.x);
    print("enterTileY", player.enterTile.y);
    PRINT(mapPkAllowed);
    PRINT(lowSynchro);
    PRINT(mapKind);
    PRINT(mapId);
    PRINT(mapResId);
    PRINT(mapMusicId);
    PRINT(mapName);
    // The model number is part of the name and the value is a mere 1, so a model counts as present
    // when its line exists.
    for (const u16 model : player.monsterPreloadResIds) print("monster " + std::to_string(model), true);
    for (const NEXT_MAP& next : player.nextMaps)
        print("nextMap " + std::to_string(next.mapId), next.name + " " + std::to_string(next.exits.size()));
    for (const FlyPoint& point : player.flyPoints) print("flyPoint " + std::to_string(point.id), point.toX);
    for (const auto& gate : player.teleports) print("teleport " + std::to_string(gate->gateId), gate->dungeonId);
    PRINT(tipsType);
    PRINT(showHorse);
    PRINT(lineId);
    PRINT(lineName);
    PRINT(mapSubKind);
    PRINT(mapInstance);
    PRINT(sitAreaFlag);
    PRINT(sitAreaTileX);
    PRINT(sitAreaTileY);
    PRINT(sitAreaRadius);
    PRINT(mapVariant);
    PRINT(outsideLine);
    PRINT(outsideMapId);
    PRINT(outsideTileX);
    PRINT(outsideTileY);
}

#undef PRINT

// Connects to a server on this machine, asks to enter the game and feeds what arrives to the
// player. MainController gets the addresses of two locals, so both must be in place before the
// first package is read and must be taken back before the function returns.
int store(int port) {
    UserData player;
    LoginData login;
    MainController::userData = &player;
    MainController::loginData = &login;
    const SocketController controller;
    SocketController::connect("127.0.0.1", port, 0);
    KXSenderHandler::enterGame("ann", 1, 1, 1);
    // The wait ends with the map's package or with a positive close result. In both cases the
    // store is printed as it stands by then, and the exit status is 0.
    for (bool onMap = false; !onMap && SocketController::getCloseResult() <= 0;) {
        // Setting onMap does not leave this inner loop: packages already queued behind the map's
        // are still read before anything is printed.
        while (const auto package = SocketController::getPackage()) {
            switch (package->getType()) {
                case 0x2101:
                    player.fileProcess(package.get());
                    break;
                case 0x4600:
                    player.dazuoSave(package.get());
                    break;
                case 0x5329:
                    player.readAward(package.get());
                    break;
                case 0x9001:
                    player.enterMapProcess(package.get());
                    onMap = true;
                    break;
                default:
                    // This continues the while loop, not the switch, so a package that no case
                    // handles skips the check for unread bytes below.
                    continue;
            }
            // A reader that stops short of the package's end shows up here: with 4 bytes unread of
            // type 0x2101 the line is "4 bytes left of 2101".
            if (package->bytesLeft() > 0)
                std::printf("%u bytes left of %04X\n", package->bytesLeft(), package->getType());
        }
        // Reached when the queue is empty; the pause keeps the polling from taking a whole
        // processor.
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    printRole(player);
    printRest(player);
    SocketController::closeCurrentConnect();
    MainController::userData = nullptr;
    MainController::loginData = nullptr;
    return 0;
}

// The folder is set before the settings object is first asked for, so that what it loads can come
// from there. The last line prints the object in memory after any changes; what was really saved
// shows in a second run without flip.
int settings(const std::string& folder, bool flip) {
    engine::setWritableFolder(folder);
    GameSetData& choices = *GameSetData::getInstance();
    if (flip) {
        // Music and friend requests are inverted, so a second flip turns them back, whereas the
        // quality is asked to go up by one each time.
        choices.setBgSound(!choices.isBgSound(), false);
        choices.setVisibleFriendInviteUI(!choices.isVisibleFriendInviteUI());
        choices.setFrameQuality(choices.getFrameQuality() + 1, false);
        // The save comes after this call, so a later run without flip tells whether a choice made
        // for now found its way into the folder.
        choices.setEffectSound(false, true);  // for now only
        choices.saveGameSetData();
    }
    std::printf("music %d, effects %d, friends may ask %d, quality %d\n", choices.isBgSound(), choices.isEffectSound(),
                choices.isVisibleFriendInviteUI(), choices.getFrameQuality());
    return 0;
}

int letSound() {
    GameSoundSystem& system = *GameSoundSystem::getInstance();
    system.Initial();
    // The sound system is given the address of this local. It is destroyed before the function
    // returns, while the hero still exists.
    User hero;
    // The shift binds tighter than the or, which gives 0x0300000000000001: 3 in the top byte and 1
    // in the lowest. The 3 has to be 64 bits wide, as an int cannot be shifted by 56.
    const u64 heroId = u64{3} << 56 | 1;
    system.addSoundUnit(heroId, &hero);
    system.playBackgroundMusic(2);
    system.playUIEffect(100, 1);
    // Recording and playback overlap: playback starts during the recording and outlasts it, so the
    // system passes through recording alone, both, and playback alone.
    system.startRecordVoice();
    system.startPlayRecordVoice();
    system.stopRecordVoice();
    system.stopPlayRecordVoice();
    system.setListenerPosition(320, 640);
    system.updatePosition();
    system.playSkillEffect3D(heroId, 11);
    system.update();
    // The log is read before the teardown below, so events posted by the teardown are not among
    // the lines.
    for (const auto& post : engine::sound::eventLog()) std::printf("%s at %u\n", post.name.c_str(), post.object);
    GameSetData::deleteObject();
    GameSoundSystem::destroy();
    return 0;
}

// A task that reports its runs and its own end. For the step "first" it signals that it has begun
// and then blocks until it is released; for another step it just prints. Since a promise can be
// set once and give out its future once, "first" may run once per task.
class Task : public Runnable {
  public:
    ~Task() override { std::printf("%s ends\n", name_.c_str()); }
    explicit Task(std::string name) : name_(std::move(name)) {}
    void run(const std::string& step) override {
        std::printf("%s runs %s on %s\n", name_.c_str(), step.c_str(),
                    engine::isGLThread() ? "the GL thread" : "a worker");
        if (step == "first") started.set_value();
        if (step == "first") mayEnd.get_future().wait();
    }
    std::promise<void> started;
    std::promise<void> mayEnd;

  private:
    std::string name_;
};

// The four A tasks live on this stack and end when the function returns. B is on the heap and is
// not deleted here, so its "ends" line shows when it was freed, and a line with "never" would show
// that it ran after all.
int tasks() {
    // Four workers wait, so that the fifth task finds none.
    Task waiting[] = {Task("A"), Task("A"), Task("A"), Task("A")};
    KXThread* const threads = KXThread::getInstance();
    for (Task& task : waiting) threads->run(&task, "first", false, 0);
    // Waiting for all four to begin makes sure that the workers are taken before B is handed over;
    // otherwise B could still find a free one.
    for (Task& task : waiting) task.started.get_future().wait();
    const ThreadRunning running = threads->run(new Task("B"), "never", true, 0);
    std::printf("cancelled %d\n", threads->cancelThread(&running));
    // The A tasks must be released before finishTasks, as they block their workers until then.
    for (Task& task : waiting) task.mayEnd.set_value();
    engine::java::finishTasks();
    return 0;
}

}  // namespace

int main(int count, char** arguments) {
    engine::claimGLThread();
    engine::setLogLevel(engine::LogLevel::Warning);
    const engine::AutoreleasePool pool;
    // The package is looked for beside the program: started as build/player_data, it opens
    // build/pelk.apk.
    engine::AppPackage::open(std::filesystem::path(arguments[0]).replace_filename("pelk.apk"));
    const std::string mode = count > 1 ? arguments[1] : "";
    if (mode == "store" && count == 3) return store(std::atoi(arguments[2]));
    // The word after the folder is not compared with "flip"; its presence is enough. A wrong mode
    // or too few arguments fall through to the hint and status 2.
    if (mode == "settings" && count >= 3) return settings(arguments[2], count > 3);
    if (mode == "sound") return letSound();
    if (mode == "tasks") return tasks();
    std::fprintf(stderr, "see the first lines of player_data.cpp\n");
    return 2;
}
