/*
 * Dresses a player figure, moves it through its actions and looks at what its layers show. The
 * body, the weapon and other items are separate layers that must play the same row, which depends
 * on weapon type, action and facing. Steps of time advance the frames, lead from one action to the
 * next and report events to a listener. Changes of equipment pick sheets by item, gender, fashion
 * and picture quality, and are passed on to a second kind of listener. Both kinds of listener are
 * held as plain pointers, so the tests sign them off where the figure outlives them.
 */
#include "Classes/units/figures/player_sprite.h"

#include <cstring>

#include "Classes/app/main_controller.h"
#include "Classes/settings/game_set_data.h"
#include "Classes/store/user_data.h"
#include "Classes/units/figures/change_equip_listener.h"
#include "Classes/units/figures/player_show_sprite.h"
#include "Classes/units/figures/sheet_name.h"
#include "kxtek/graphics/sprite_data.h"
#include "kxtek/scene/map_sprite.h"
#include "tests/classes/units/units_test.h"

namespace {

using engine::Ref;

class PlayerSpriteTest : public UnitsTest {
  protected:
    PlayerSpriteTest() { dress(); }
    ~PlayerSpriteTest() override {
        // Some tests point this at a player on their own stack, so it must not survive into the
        // next test.
        MainController::userData = nullptr;
        figure_ = nullptr;
    }
    /// Default clothes, a sword and its shield.
    void dress() {
        // The index is the slot: clothes come first, where 0 stands for the default ones, and the
        // weapon second.
        figure_->setEquipArray(std::array<u32, 2>{0, 2});
        show(figure_.get());
    }
    [[nodiscard]] FrameEffectNode* layer(int index) const {
        // The node with tag 2 holds the layers, whose tags are the indices used here.
        return dynamic_cast<FrameEffectNode*>(figure_->getChildByTag(2)->getChildByTag(index));
    }
    /// What a layer shows: "file/sprite" by their numbers, or nothing.
    [[nodiscard]] std::string sheet(int index) const {
        if (!layer(index)->isLoadFinish()) return "";
        // Finds the sheet by trying known files. The manager hands out the same data for the same
        // path, so comparing pointers is enough. This reads the files that it tries, so a test of
        // what has been loaded must ask the manager before it calls this.
        for (const int file : {1001, 1101, 1201, 1301, 101001, 4001, 4002, 104002, 7001, 8001})
            for (const int sprite : {0, 100000, 200000}) {
                // A file holds several sprites: file 1001 is tried with 1001, 101001 and 201001.
                // The remainder drops the leading part of file 101001, which leaves 1001 as well.
                const int name = file % 100000 + sprite;
                KXResourceUnit* const unit = YQResourceManager::getInstance(true)->addResource(
                    "v2q/avatar/item_" + sheetName(file) + "/output/item.xml.bin");
                if (unit->getSpriteData(sheetName(name)) == layer(index)->getSprite()->getSpriteData())
                    return std::to_string(file) + "/" + std::to_string(name);
            }
        return "another one";
    }
    [[nodiscard]] int row() const { return figure_->getMasterNode()->getCurrentAction(); }
    void steps(int count) {
        for (int i = 0; i < count; ++i) figure_->doing(0.05f);
    }

    Ref<PlayerSprite> figure_ = PlayerSprite::initPlayerSprite(0);
};

TEST_F(PlayerSpriteTest, WhoOwnsNothingWearsPlainClothes) {
    const Ref<PlayerSprite> bare = PlayerShowSprite::initPlayerSprite(0);
    // No equipment was ever set. The weapon type alone has to be enough to get default clothes, or
    // the figure would never be ready.
    bare->setWeaponType(0);
    EXPECT_TRUE(bare->isEquipReady());
}

TEST_F(PlayerSpriteTest, ShowsTheRowOfWeaponActionAndFacing) {
    const struct {
        int weapon, action;
        // Two neighbouring rows serve four facings: 0 and 1 mirror the first, 2 and 3 the second.
        // While waiting, facings 0 and 1 have their signs the other way round.
        int rows[4];  // by facing
    } kCases[] = {
        {0, PlayerSprite::kWait, {-1, 1, -2, 2}},          {0, PlayerSprite::kWalk, {3, -3, -4, 4}},
        {1, PlayerSprite::kAttackWait, {5, -5, -6, 6}},    {2, PlayerSprite::kAttackWait, {73, -73, -74, 74}},
        {3, PlayerSprite::kAttack, {57, -57, -58, 58}},    {2, PlayerSprite::kDash, {79, -79, -80, 80}},
        {7, PlayerSprite::kSkill + 4, {39, -39, -40, 40}}, {3, PlayerSprite::kSit, {77, -77, -78, 78}},
    };
    for (const auto& c : kCases) {
        figure_->setWeaponType(c.weapon);
        figure_->setAction(c.action);
        for (int facing = 0; facing < 4; ++facing) {
            figure_->changeDir(facing);
            EXPECT_EQ(row(), c.rows[facing]) << c.weapon << " " << c.action << " " << facing;
            EXPECT_EQ(layer(3)->getCurrentAction(), row()) << "the weapon follows";
        }
        // Ends actions that don't give way by themselves, such as sitting, before the next case
        // begins.
        figure_->setWatting();
    }
    // Facing 4 and actions 25 and -1 are out of range and ignored, so the figure still waits with
    // facing 3, which is row 2.
    figure_->changeDir(4);
    figure_->setAction(25);
    figure_->setAction(-1);
    EXPECT_EQ(row(), 2);
}

/// Writes what it hears, with the frame of the figure.
struct FigureEars final : PlayerSpriteListner {
    explicit FigureEars(PlayerSprite* figure) : heard(figure) { heard->setPlayerSpriteListner(this); }
    // The figure lives longer than this listener and would otherwise call a dead object.
    ~FigureEars() { heard->setPlayerSpriteListner(nullptr); }
    void add(const std::string& what) {
        // Events are written as "event@frame": "2@4" is event 2 heard at frame 4.
        story += what + "@" + std::to_string(heard->getMasterNode()->getCurentFrame()) + " ";
    }
    void flySkillBegin() override { add("fly"); }
    void spriteActionEventCall(int event) override { add(std::to_string(event)); }
    PlayerSprite* heard;
    std::string story;
};

TEST_F(PlayerSpriteTest, OneActionLeadsToTheNextAndTellsOfIt) {
    FigureEars ears(figure_.get());
    // Gender 0 and gender 1 set their feet down at different frames of the same walk. In an
    // attack, event 1 comes at frame 0, when the blow is over and the next action has started.
    const struct {
        u8 gender;
        int action, steps;
        const char* story;
        int then;
    } kCases[] = {
        {0, PlayerSprite::kWalk, 12, "8@5 8@10 ", PlayerSprite::kWalk},
        {1, PlayerSprite::kWalk, 12, "8@0 8@6 ", PlayerSprite::kWalk},
        {1, PlayerSprite::kAttackWalk, 12, "8@0 8@5 ", PlayerSprite::kAttackWalk},
        {0, PlayerSprite::kAttack, 8, "2@4 2@5 fly@6 2@6 1@0 ", PlayerSprite::kAttackWait},
        {0, PlayerSprite::kSecondAttack, 8, "5@5 fly@6 ", PlayerSprite::kAttackWait},
        {0, PlayerSprite::kLand, 8, "", PlayerSprite::kWait},
        {0, PlayerSprite::kHurt, 6, "", PlayerSprite::kWait},
        {0, PlayerSprite::kDead, 30, "", PlayerSprite::kDead},
    };
    for (const auto& c : kCases) {
        figure_->setGender(c.gender);
        // Puts on the clothes for the gender that was just set, so that the frames come from the
        // right sheet.
        figure_->addClothes(1, false);
        figure_->setAction(c.action);
        steps(c.steps);
        EXPECT_EQ(std::exchange(ears.story, ""), c.story) << c.action;
        EXPECT_EQ(figure_->getAction(), c.then) << c.action;
        // The dead rest on their last frame, 9, however many steps follow. The others have started
        // again at 0.
        EXPECT_EQ(figure_->getMasterNode()->getCurentFrame(), c.then == PlayerSprite::kDead ? 9 : 0);
    }
    figure_->reborn();
    EXPECT_EQ(figure_->getAction(), PlayerSprite::kWait);
    // Unlike setAction with kDead, this goes straight to the last frame and skips the fall.
    figure_->setDeath();
    EXPECT_EQ(figure_->getMasterNode()->getCurentFrame(), 9);
}

// A hit can kill, and the dead leave the map at once.
TEST_F(PlayerSpriteTest, TheListenerMayDropIt) {
    struct Reaper final : PlayerSpriteListner {
        void flySkillBegin() override {}
        void spriteActionEventCall(int) override {
            (*figure)->removeFromParent();
            *figure = nullptr;
        }
        Ref<PlayerSprite>* figure;
    } reaper;
    reaper.figure = &figure_;
    figure_->setPlayerSpriteListner(&reaper);
    figure_->setAction(PlayerSprite::kAttack);
    PlayerSprite* const figure = figure_.get();
    // Drops what the pool still holds. After that the map and figure_ keep the figure, and the
    // listener lets go of both, so it can die in the middle of doing().
    engine::AutoreleasePool::drainInnermost();
    // The plain pointer may be dead once figure_ is empty, so figure_ is checked before each call.
    for (int i = 0; i < 8 && figure_; ++i) figure->doing(0.05f);
    EXPECT_FALSE(figure_);
}

TEST_F(PlayerSpriteTest, CommandsDependOnWhatItDoes) {
    const auto after = [this](int action, void (PlayerSprite::*command)()) {
        // Starts from a clean state, so that the action before doesn't decide what the command
        // does.
        figure_->reborn();
        figure_->setAction(action);
        (figure_.get()->*command)();
        return figure_->getAction();
    };
    // toWait and setAttackWait leave a sitting figure alone; setWatting makes it stand up.
    EXPECT_EQ(after(PlayerSprite::kSit, &PlayerSprite::toWait), PlayerSprite::kSit);
    EXPECT_EQ(after(PlayerSprite::kSit, &PlayerSprite::setAttackWait), PlayerSprite::kSit);
    EXPECT_EQ(after(PlayerSprite::kSit, &PlayerSprite::setWatting), PlayerSprite::kWait);
    EXPECT_EQ(after(PlayerSprite::kAttackWait, &PlayerSprite::setWalk), PlayerSprite::kWalk);
    EXPECT_EQ(after(PlayerSprite::kAttack, &PlayerSprite::setWalk), PlayerSprite::kAttack);
    EXPECT_EQ(after(PlayerSprite::kAttackWait, &PlayerSprite::battleToWait), PlayerSprite::kWait);
    EXPECT_EQ(after(PlayerSprite::kCharge, &PlayerSprite::battleToWait), PlayerSprite::kCharge);

    figure_->reborn();
    figure_->setSkillFireAction(0, 2012);
    // The same skill looks different by who uses it: other players show the second attack, the
    // user's own figure the first.
    EXPECT_EQ(figure_->getAction(), PlayerSprite::kSecondAttack);
    figure_->setIsUser(true);
    figure_->setSkillFireAction(0, 2012);
    EXPECT_EQ(figure_->getAction(), PlayerSprite::kAttack);
    figure_->setSkillFireAction(5, 0);
    // Skills count from 1, so skill 5 is the fifth action from kSkill on. It can't be broken off.
    EXPECT_EQ(figure_->getAction(), PlayerSprite::kSkill + 4);
    EXPECT_FALSE(figure_->canStopAction());
}

TEST_F(PlayerSpriteTest, IsReadyForBattleInADungeonAndCountsTheHerosIdleTime) {
    UserData player;
    MainController::userData = &player;
    steps(3);
    // Time counts for the user's own figure and not for others. Three steps of 0.05 seconds later
    // give 0.15.
    EXPECT_EQ(player.activityNoticeTimer, 0) << "somebody else waits";
    figure_->setIsUser(true);
    steps(3);
    EXPECT_FLOAT_EQ(player.activityNoticeTimer, 0.15f);
    // In this kind of map waiting and walking turn into their battle forms, though no fight has
    // begun.
    player.mapKind = 1;
    figure_->toWait();
    EXPECT_EQ(figure_->getAction(), PlayerSprite::kAttackWait);
    figure_->setWalk();
    EXPECT_EQ(figure_->getAction(), PlayerSprite::kAttackWalk);
    steps(1);
    // Walking is no idling, so the timer goes back to zero.
    EXPECT_EQ(player.activityNoticeTimer, 0);
}

// ---- What it wears ----

TEST_F(PlayerSpriteTest, EverySlotHasItsSheets) {
    EXPECT_EQ(sheet(0), "1001/1001");
    // The head comes from the same file as the clothes, under another sprite name.
    EXPECT_EQ(sheet(4), "1001/101001");
    EXPECT_EQ(sheet(3), "4002/4002");
    EXPECT_EQ(sheet(8), "8001/8001") << "the sword brings a shield";
    figure_->changeEquip(PlayerSprite::kWeapon, 1);
    EXPECT_EQ(sheet(3), "4001/4001");
    EXPECT_EQ(sheet(8), "") << "the glaive doesn't";
    figure_->changeEquip(PlayerSprite::kFashionBack, 1);
    EXPECT_EQ(sheet(7), "7001/7001");
    EXPECT_TRUE(figure_->checkEquipIsLoadFinish());

    figure_->setGender(1);
    figure_->resetEquip();
    // The other gender uses the same file 7001 but the sprite 200000 higher.
    EXPECT_EQ(sheet(7), "7001/207001");
    figure_->changeEquip(PlayerSprite::kWeapon, 0);
    EXPECT_FALSE(layer(3)->isLoadFinish());
    // Slots 22 and -1 don't exist. Both calls must be ignored and not write outside the equipment.
    figure_->changeEquip(22, 1);
    figure_->changeEquip(-1, 1);
}

TEST_F(PlayerSpriteTest, FashionLiesOverTheClothes) {
    const auto wears = [this](int slot, u32 item) {
        figure_->changeEquip(slot, item);
        return sheet(0);
    };
    // The file of clothes is 1000 more than the item, so 301 gives 1301 and 201 gives 1201.
    EXPECT_EQ(wears(PlayerSprite::kFashionClothes, 301), "1301/1301");
    // Clothes put on under fashion don't show, but they are remembered and appear when fashion is
    // turned off.
    EXPECT_EQ(wears(PlayerSprite::kClothes, 201), "1301/1301");
    figure_->setShowFashion(false);
    EXPECT_EQ(sheet(0), "1201/1201");
    EXPECT_EQ(wears(PlayerSprite::kClothes, 0), "1001/1001") << "nobody goes without";
    // Item 0 shows the plain clothes but leaves 201 in the array. That is why 1201 comes back
    // below, when the fashion is taken off.
    EXPECT_EQ(figure_->getEquipArray()[PlayerSprite::kClothes], 201u);
    figure_->setShowFashion(true);
    EXPECT_EQ(sheet(0), "1301/1301");
    EXPECT_EQ(wears(PlayerSprite::kFashionClothes, 0), "1201/1201");
    figure_->setWeaponType(2);
    EXPECT_EQ(sheet(0), "1101/1101");
    EXPECT_EQ(wears(PlayerSprite::kFashionClothes, 4711), "1101/1101") << "of a pack that isn't here";
}

// Reading a sheet takes a good part of a frame, and players come into view by dozens.
TEST_F(PlayerSpriteTest, OnlyWhatItIsDressedInIsRead) {
    PlayerSprite::Equipment items{};
    items[PlayerSprite::kClothes] = 101;
    items[PlayerSprite::kFashionClothes] = 301;
    figure_ = PlayerSprite::initPlayerSprite(0);
    figure_->dress(3, /*showFashion=*/true, items);
    // Must be checked before sheet() is called, since that reads these files itself.
    for (const char* const other : {"001101", "001201"})
        EXPECT_FALSE(YQResourceManager::getInstance()->getResource(std::string("v2q/avatar/item_") + other +
                                                                   "/output/item.xml.bin"))
            << other;
    EXPECT_EQ(sheet(0), "1301/1301");
    EXPECT_EQ(figure_->getWeaponType(), 3);
}

TEST_F(PlayerSpriteTest, OthersGoWithoutFashionWhenTheQualityIsLow) {
    GameSetData::getInstance()->setFrameQuality(2, false);
    figure_->changeEquip(PlayerSprite::kFashionClothes, 301);
    figure_->changeEquip(PlayerSprite::kFashionBack, 1);
    // Low quality leaves out both the fashion clothes and the fashion on the back.
    EXPECT_EQ(sheet(0), "1001/1001");
    EXPECT_FALSE(layer(7)->isLoadFinish());
    // The empty layer is left out on purpose and doesn't count as still loading; otherwise the
    // figure would never be complete.
    EXPECT_TRUE(figure_->checkEquipIsLoadFinish());
    figure_->setIsUser(true);
    // The user's own figure keeps its fashion at low quality too. It dresses again here, because
    // the quality and the owner were set without new equipment.
    figure_->refreshEquip();
    EXPECT_EQ(sheet(0), "1301/1301");
    EXPECT_TRUE(layer(7)->isLoadFinish());
    // The settings are shared by the whole program, so the quality is put back before anything
    // else relies on it.
    GameSetData::getInstance()->setFrameQuality(0, false);

    figure_->changeToLowResEquip(true);
    EXPECT_EQ(sheet(0), "1001/1001");
    figure_->changeToLowResEquip(false);
    EXPECT_EQ(sheet(0), "1301/1301");
}

// Panels take it off and show it again with another page.
TEST_F(PlayerSpriteTest, ComesBackToTheStageAsItLeft) {
    figure_->setWalk();
    figure_->removeFromParent();
    show(figure_.get());
    // Row -4 is the walk at facing 2, so neither the action nor the facing was lost off the stage.
    EXPECT_EQ(row(), -4);
    EXPECT_TRUE(figure_->isEquipReady());
}

TEST_F(PlayerSpriteTest, ACopyLooksTheSame) {
    figure_->setWeaponType(2);
    figure_->changeEquip(PlayerSprite::kClothes, 201);
    figure_->changeDir(1);
    figure_->setAction(PlayerSprite::kAttack);
    steps(3);
    const Ref<PlayerSprite> copy = dynamic_cast<PlayerSprite*>(figure_->copySpriteSelf());
    ASSERT_TRUE(copy);
    const auto look = [this](PlayerSprite* shown) {
        // Empties the picture and the map first, or the second picture would contain the first
        // figure as well.
        clear();
        map_->removeAllChildren();
        shown->setPosition(240, 200);
        show(shown);
        // A frame of no length draws without moving the animation on, so both figures are caught
        // at the same moment of the attack.
        frames(1, 0);
        return picture();
    };
    const Ref<engine::Image> original = look(figure_.get());
    const Ref<engine::Image> copied = look(copy.get());
    const std::size_t size = static_cast<std::size_t>(original->width() * original->height() * 4);
    // Four bytes for each pixel, and not one may differ.
    EXPECT_EQ(std::memcmp(original->pixels(), copied->pixels(), size), 0);
}

struct Mirror final : ChangeEquipListener {
    void changeEquip(int slot, u32 item) override { add("equip", slot, item); }
    void createParticleEffect(int effect, int slot) override { add("effect", effect, slot); }
    void removeParticleEffect(int effect, int slot) override { add("no effect", effect, slot); }
    void setIsShowFashion(bool on) override { add("fashion", on, 0); }
    void setWeaponType(int type) override { add("weapon", type, 0); }
    void add(const std::string& what, s64 a, s64 b) {
        story += what + " " + std::to_string(a) + " " + std::to_string(b) + "; ";
    }
    std::string story;
};

TEST_F(PlayerSpriteTest, TellsOfEveryChange) {
    Mirror mirror;
    figure_->registeredChangeEquipListener(&mirror);
    // A new weapon type also changes the item in slot 4, which the listener hears of as a change
    // of its own.
    figure_->changeEquip(PlayerSprite::kWeapon, 3);
    figure_->setWeaponType(3);
    // There is no such effect on the figure, so nothing is told.
    figure_->removeParticleEffect(5, 1);
    EXPECT_EQ(std::exchange(mirror.story, ""), "equip 1 3; equip 4 201; weapon 3 0; ");
    // The listener is a local object and has to be signed off before it goes. The change of
    // fashion that follows reaches nobody.
    figure_->cancellationChangeEquipListener(&mirror);
    figure_->setShowFashion(false);
    EXPECT_EQ(mirror.story, "");
}

TEST_F(PlayerSpriteTest, ShowingFashionLeavesAFreshFigureItsClothes) {
    figure_ = PlayerSprite::initPlayerSprite(0);
    // This figure has no fashion and was never dressed. Turning fashion on must fall back to the
    // default clothes and not leave the layer empty.
    figure_->setShowFashion(true);
    EXPECT_EQ(sheet(0), "1001/1001");
    figure_->addClothes(0, /*pinned=*/false);
    EXPECT_EQ(sheet(0), "1001/1001");
}

TEST_F(PlayerSpriteTest, AHorseThatIsOnlyKeptIsNotRidden) {
    figure_->setHorse(7);
    EXPECT_TRUE(figure_->hasHorse());
    // Stores a horse and its offset without mounting it: the numbers can be read back, but
    // hasHorse() turns false although horse 7 was ridden before.
    figure_->setHorseData(8, -3);
    EXPECT_EQ(std::tuple(figure_->hasHorse(), figure_->getHorse(), figure_->getHorseOffset()),
              std::tuple(false, 8, -3));
}

}  // namespace
