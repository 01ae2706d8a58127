/*
 * Checks the helpers of KXUtilExt: conversions and texts, cached configuration files, Lua scripts,
 * questions about the player, the offline prologue, and effects on widgets. Much of it reads
 * files, so the tests open small packages of their own and then ask the utility. Configurations
 * and texts are cached beyond a single call, which is why a new package shows its contents only
 * after a release or a patch. The effect tests use a drawing surface and a target node instead,
 * and some let the director's loop run.
 */
#include "Classes/ui/util/kx_util_ext.h"

#include "Classes/app/main_controller.h"
#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/settings/text_parse.h"
#include "Classes/store/damaged_data.h"
#include "Classes/store/pack.h"
#include "Classes/store/skill_fast.h"
#include "Classes/store/user_data.h"
#include "VarskMobileCom/Ui/ui_edit/simple_animat.h"
#include "engine/nodes/layer.h"
#include "engine/run/director.h"
#include "kxtek/files/load_data.h"
#include "kxtek/files/patch_file.h"
#include "kxtek/graphics/color.h"
#include "kxtek/resource/resource_manager.h"
#include "tests/classes/own_package.h"
#include "tests/classes/running_game.h"
#include "tests/support/expect_log.h"
#include "tests/support/gl_surface.h"

namespace {

class KXUtilExtTest : public FileTest {
  protected:
    // Both caches outlive the test, so without this the next one could read settings or texts from
    // a package of this one.
    ~KXUtilExtTest() override {
        KXUtilExt::releaseConfigs();
        TextParse::release();
    }
    // Has to stand before util_: members are made in order, and the pool must exist when
    // getInstance hands out an instance that lives until the pool drains.
    engine::AutoreleasePool frame_;
    const KXUtilExt& util_ = *KXUtilExt::getInstance();
};

TEST(KXUtilExt, LivesForAFrame) {
    engine::AutoreleasePool frame;
    KXUtilExt* const util = KXUtilExt::getInstance();
    EXPECT_EQ(KXUtilExt::getInstance(), util);
    // The one reference is the pool's, so draining the pool destroys the instance, and the next
    // getInstance has to make a new one instead of returning the old pointer.
    EXPECT_EQ(util->retainCount(), 1u);
    frame.drain();
    EXPECT_NE(KXUtilExt::getInstance(), nullptr);
}

TEST_F(KXUtilExtTest, ConvertsColours) {
    EXPECT_EQ(util_.getColor3B(0xD86262), engine::Color3({0xD8, 0x62, 0x62}));
    // The channels are divided by 255: 0x33 is 51 and gives 0.2, the alpha of 102 gives 0.4.
    EXPECT_EQ(util_.getColor(0xFF0033, 102), Color(1, 0, 0.2f, 0.4f));
}

TEST_F(KXUtilExtTest, LooksIntoTexts) {
    // Characters are counted, not bytes: three Chinese ones and two letters make 5.
    EXPECT_EQ(util_.getStringNum("灯笼船ab"), 5);
    EXPECT_EQ(util_.getStringNum(""), 0);
    // A value reaches up to the next bar. In "a=1|b=2" nothing closes b, so it counts as missing
    // and yields an empty text.
    const struct {
        const char* text;
        const char* key;
        const char* value;
    } kFields[] = {{"a=1|b=2|", "b=", "2"}, {"a=1|b=2|", "c=", ""}, {"a=1|b=2", "b=", ""}, {"a=1||", "a=", "1"}};
    for (const auto& c : kFields) EXPECT_EQ(util_.keyGetString(c.text, c.key), c.value) << c.text << " " << c.key;
    EXPECT_EQ(util_.nameRemoveServerFlag("Ann[S2]"), "Ann");
    EXPECT_EQ(util_.nameRemoveServerFlag("Ann"), "Ann");
}

TEST_F(KXUtilExtTest, SpellsNumbersAndTimes) {
    // The unit's word is looked up and not spelled out, so the expectations hold whatever the text
    // table says.
    const std::string tenThousands = TextParse::getString(1, 215);
    EXPECT_EQ(util_.numToString(999'999), "999999");
    EXPECT_EQ(util_.numToString(1'234'567), "123" + tenThousands);
    // The number is rounded to the nearest ten thousand: 123.4567 becomes 123 above, 123.5 becomes
    // 124 here, and the largest 32-bit value, 429496.7, becomes 429497.
    EXPECT_EQ(util_.numToString(1'235'000), "124" + tenThousands);
    EXPECT_EQ(util_.numToString(4'294'967'295), "429497" + tenThousands);

    // The unit is the smallest one shown, and what is left over is rounded up to it: with 1, 3601
    // seconds are 61 minutes, so "1h1min ". With 2, 172799 seconds are one day and a rest just
    // under 24 hours, which is rounded up and gives "1d24h". With 3, one second beyond 30 days
    // makes 31. With 0, exactly 60 seconds stay "60s".
    const struct {
        int seconds;
        int unit;
        const char* text;
    } kTimes[] = {
        {0, 0, "0s"},         {59, 0, "59s"},      {60, 0, "60s"},
        {61, 0, "1min 1s"},   {3600, 0, "1h"},     {90061, 0, "1d1h1min 1s"},
        {1, 1, "1min "},      {3600, 1, "60min "}, {3601, 1, "1h1min "},
        {7200, 1, "2h0min "}, {7200, 2, "2h"},     {172799, 2, "1d24h"},
        {2592000, 3, "30d"},  {2592001, 3, "31d"}, {86400 * 40, 0, "40d"},
    };
    for (const auto& c : kTimes) EXPECT_EQ(util_.secondToString(c.seconds, static_cast<char>(c.unit)), c.text);
    EXPECT_EQ(util_.secondToStringInEngLish(125, 0), "2M5S");
    // This spelling has no hours: 4000 seconds are 66 minutes and 40 seconds. With 1 as the unit
    // the minutes are rounded up, so 125 seconds become 3M.
    EXPECT_EQ(util_.secondToStringInEngLish(4000, 0), "66M40S");
    EXPECT_EQ(util_.secondToStringInEngLish(125, 1), "3M");
}

TEST_F(KXUtilExtTest, KeepsConfigurationFiles) {
    const auto read = [this](const char* key) { return util_.getStringByConfig("own", "SEA", key, "none"); };
    openPackageWith(places_, {{"config/own.ini", "[SEA]\ndepth = 7\nempty =\n"}});
    EXPECT_EQ(read("depth"), "7");
    // A key without a value is treated like a missing key, and like a missing file below: the
    // caller's default comes back.
    EXPECT_EQ(read("empty"), "none");
    EXPECT_EQ(read("width"), "none");
    EXPECT_EQ(util_.getStringByConfig("other", "SEA", "depth", "none"), "none");

    openPackageWith(places_, {{"config/own.ini", "[SEA]\ndepth = 8\n"}});
    EXPECT_EQ(read("depth"), "7") << "no file is read twice";
    auto patched = std::make_unique<SysFileReadData>();
    patched->name = "/own/unrelated.ini";
    // The patch's name has nothing to do with config/own.ini. That a patch arrives at all is
    // enough to drop what was kept.
    getFileSystem()->insertSysFileReadData(std::move(patched));
    EXPECT_EQ(read("depth"), "8") << "but after a patch, which may have brought another one";
    openPackageWith(places_, {{"config/own.ini", "[SEA]\ndepth = 9\n"}});
    KXUtilExt::releaseConfigs();
    EXPECT_EQ(read("depth"), "9");
}

TEST_F(KXUtilExtTest, RunsScriptsOfAnySize) {
    // The dashes make the first line one long Lua comment, so the script is large but still runs,
    // and the function begins on the second line.
    const std::string script =
        std::string(40'000, '-') + "\nfunction get_max_exp_by_equip_pos(pos, level) return pos * 100 + level end";
    // The second script removes the function, so that the one left by the first can't answer in
    // its place.
    openPackageWith(places_, {{"lua/a.lua", script}, {"lua/b.lua", "get_max_exp_by_equip_pos = nil"}});
    EXPECT_EQ(util_.loadStringData("lua/a.lua"), script);
    EXPECT_EQ(util_.loadStringData("lua/none.lua"), "");
    // 3 * 100 + 7 gives 307, which shows that both numbers arrive, and in this order.
    EXPECT_EQ(util_.excuteLuaFile_("lua/a.lua", "", 3, 7), 307);
    expectErrorLine("[LUA ERROR]");
    // Calling a function that is nil is an error in Lua; it is logged, and the result is 0.
    EXPECT_EQ(util_.excuteLuaFile_("lua/b.lua", "", 3, 7), 0);
}

TEST_F(KXUtilExtTest, KnowsWhatThePlayerHas) {
    // Before a player is set the answer to both questions is no, and not a crash.
    EXPECT_FALSE(util_.isFuncUnlocked(7));
    EXPECT_FALSE(util_.isExistEquipWithPart(2));
    UserData player;
    MainController::userData = &player;
    EXPECT_FALSE(util_.isExistEquipWithPart(2));
    player.funcUnlockCache.headFuncs.resize(1);
    player.funcUnlockCache.headFuncs[0].id = 7;
    player.funcUnlockCache.toolBarFuncs.resize(1);
    player.funcUnlockCache.toolBarFuncs[0].funcId = 9;
    // An unlocked function may stand in either list, the head's with its id or the tool bar's with
    // its funcId; 8 stands in neither.
    for (const int id : {7, 8, 9}) EXPECT_EQ(util_.isFuncUnlocked(id), id != 8) << id;
    // The player is local to this test, so the static pointer must not keep its address.
    MainController::userData = nullptr;
}

TEST_F(KXUtilExtTest, OffersToRechargeOnCertainTasks) {
    const auto texts = [](const std::string& isOpen) {
        // The file is a zipped text of numbered lines: 96 lists tasks between semicolons, and 98
        // says whether the offer is open.
        return ZipArchive::zipTextData("96=;12;40;57;\n97=5\n98=" + isOpen);
    };
    RunningGame game;
    const auto offersOn = [&](int task) {  // the scene then counts down to the offer
        const engine::Scheduler& timers = engine::Director::get().scheduler();
        // Timers left by an earlier offer are cleared first. Otherwise scheduling the same one
        // again might not raise the count, and the offer would go unnoticed.
        game.scene->unscheduleAll();
        const std::size_t before = timers.count();
        util_.parseStringAndShowRecharge(task);
        return timers.count() > before;
    };
    openPackageWith(places_, {{"txt/tasklist.yq", texts("closed")}});
    EXPECT_FALSE(offersOn(40));
    // The texts are cached, and without a release the second package would not be read.
    TextParse::release();
    openPackageWith(places_, {{"txt/tasklist.yq", texts("open")}});
    for (const int task : {12, 13, 57, 5}) EXPECT_EQ(offersOn(task), task == 12 || task == 57) << task;
}

// ---- The offline prologue ----

TEST_F(KXUtilExtTest, ReadsTheSkillsOfThePrologue) {
    // The section's name ends in the skill's id, 12, which is passed below. Skill 13 has no
    // section and keeps its zeros.
    openPackageWith(places_, {{"singleMap.ini",
                               "[fast_12]\nmp=70000\nlv=3\nname=Lotus\nicon=65537\ntargetType=4\nw=2.5\nh=3\n"
                               "targetRange=6\nchargeTime=10\nchannelTime=1.5\ncoolDownTime=8.5\ncastType=2\nstate=-4\n"
                               "skillEffect1=9\ntargetsound=11"}});
    const engine::Ref<SkillFast> skill = util_.xmlCreateFast(true, 4, 12);
    EXPECT_TRUE(skill->isAvailable());
    EXPECT_TRUE(skill->isSoulFast());
    EXPECT_EQ(skill->id, 12u);
    // 70,000 doesn't fit into 16 bits, so a narrower field on the way would show here.
    EXPECT_EQ(skill->mp, 70'000u);
    EXPECT_EQ(skill->show.name, "Lotus") << "its first letter's code once stood for it";
    // 65537 is 0x10001, of which the lower 16 bits are 1.
    EXPECT_EQ(skill->show.icon, 1) << "the low bits";
    EXPECT_EQ(skill->size.w, 2.5f);
    EXPECT_EQ(skill->state, -4);
    EXPECT_EQ(skill->display.coolDownTime, 8.5f);
    EXPECT_EQ(skill->display.skillEffect1, 9);
    EXPECT_EQ(skill->num, 0xFFFF);
    EXPECT_EQ(util_.xmlCreateFast(false, 0, 13)->mp, 0u) << "a skill without settings";
}

TEST_F(KXUtilExtTest, RollsDamage) {
    // Chance and percent count in ten-thousandths: 10,000 is certain or the whole, and -1 never
    // hits. The share of 101 at 5,000 is 50, and the addition of 20 makes 70. A critical hit is
    // worth half as much again; the upper end of a range isn't rolled, so at most 199 becomes 298.
    // A hit that the defence holds off entirely isn't critical either. 300,000 times 10,000
    // exceeds a signed 32-bit integer before it is divided.
    const struct {
        const char* what;
        int min, max, chance, defence, percent, addition;
        u32 least, most;  // of the value; 0 for nothing
        bool critical;
    } kCases[] = {
        {"the whole roll", 100, 100, -1, 0, 10'000, 0, 100, 100, false},
        {"a share and more", 101, 101, -1, 0, 5'000, 20, 70, 70, false},
        {"always critical", 100, 200, 10'000, 0, 10'000, 0, 150, 298, true},
        {"less its defence", 100, 100, -1, 40, 10'000, 0, 60, 60, false},
        {"all held off", 100, 100, 10'000, 100, 10'000, 0, 0, 0, false},
        {"beyond 32 bits on the way", 300'000, 300'000, -1, 0, 10'000, 0, 300'000, 300'000, false},
    };
    // The values are random, so a case is rolled twenty times and held to its bounds.
    for (const auto& c : kCases)
        for (int i = 0; i < 20; ++i) {
            const auto damage = util_.createDmg(c.min, c.max, c.chance, c.defence, c.percent, c.addition);
            EXPECT_EQ(damage->kind, c.least == 0 ? DamagedData::kNothing : DamagedData::kHit) << c.what;
            EXPECT_GE(damage->value, c.least) << c.what;
            EXPECT_LE(damage->value, c.most) << c.what;
            EXPECT_EQ(damage->critical, c.critical) << c.what;
        }
}

// ---- Effects on widgets ----

class EffectTest : public GLSurface {
  protected:
    EffectTest() { target_->setContentSize({100, 60}); }
    ~EffectTest() override {
        // Goes from the outside in: the scenes, which may hold the target, then the target with
        // its effects, and the resource manager last, when these nodes no longer need it.
        engine::Director::get().releaseScenes();
        target_ = nullptr;
        YQResourceManager::release();
    }

    const FilePlaces places_;
    const KXUtilExt& util_ = *KXUtilExt::getInstance();
    engine::Ref<engine::Node> target_ = engine::Node::create();
};

constexpr const char* kFlash = "uieffect/zhuangbeikuang/zhuangbeikuang.xml";

TEST_F(EffectTest, StandWhereTheyAreAskedFor) {
    // Without a place the effect stands in the middle of the target of 100 by 60, at {50, 30}. A y
    // replaces only the height, and a place given outright wins over the y. Tag 0 means the
    // default of 10009, while -1 is kept as it is.
    const struct {
        float y;
        engine::Point at;
        int tag;
        engine::Point place;
        int usedTag;
    } kCases[] = {{0, {}, 0, {50, 30}, 10009},
                  {10, {}, 0, {50, 10}, 10009},
                  {10, {7, 0}, 5, {7, 0}, 5},
                  {0, {}, -1, {50, 30}, -1}};
    for (const auto& c : kCases) {
        const SimpleAnimat* const effect = util_.addCompentEffect(target_.get(), kFlash, "zhuangbeikuang", true,
                                                                  {.at = c.at, .y = c.y, .tag = c.tag, .flipY = true});
        EXPECT_EQ(effect->getPosition(), c.place);
        EXPECT_EQ(effect->getTag(), c.usedTag);
        // The tag serves as the drawing order too, so a larger tag also lies further in front.
        EXPECT_EQ(effect->getZOrder(), c.usedTag);
        EXPECT_EQ(effect->getScaleY(), -1);
    }
    EXPECT_EQ(util_.addCompentEffect(nullptr, kFlash, "zhuangbeikuang", true), nullptr);
    EXPECT_EQ(util_.addCompentEffect(target_.get(), "uieffect/none.xml", "none", true), nullptr);
    // The two failed calls above left no child behind, so the count equals the number of cases.
    EXPECT_EQ(target_->getChildrenCount(), std::size(kCases));
}

TEST_F(EffectTest, LeaveWhenTheyHaveBeenPlayed) {
    engine::Scene* const scene = engine::Scene::create();
    scene->addChild(target_.get());
    engine::Director& director = engine::Director::get();
    director.replaceScene(scene);
    util_.addCompentEffect(target_.get(), kFlash, "zhuangbeikuang", false);
    util_.addSelfEquipEffect(target_.get());
    util_.addRoleBottomHaloEffect(target_.get(), 2);
    util_.addAvengeFireBuffEffect(target_.get());
    EXPECT_EQ(target_->getChildrenCount(), 4u);
    // Forty steps of 0.05 make two seconds, enough for the effects that play once to end and
    // remove themselves.
    for (int i = 0; i < 40; ++i) director.mainLoop(0.05f);
    EXPECT_EQ(target_->getChildrenCount(), 2u) << "those that loop stay";
}

TEST_F(EffectTest, SparkleOncePerTag) {
    EXPECT_TRUE(util_.drawPrizeAnim(target_.get(), 3));
    EXPECT_FALSE(util_.drawPrizeAnim(target_.get(), 3));
    // Both functions look for the same tag on the target, so a sparkle made by one also keeps the
    // other from adding its own.
    EXPECT_FALSE(util_.drawPrizeAnimOL(target_.get(), 3));
    EXPECT_TRUE(util_.drawPrizeAnimOL(target_.get(), 4));
    EXPECT_FALSE(util_.drawPrizeAnim(nullptr, 5));
    // On this target the sparkle is placed 4 to the left of and 4 below the middle, {50, 30}.
    EXPECT_EQ(target_->getChildByTag(4)->getPosition(), engine::Point({46, 26}));
}

}  // namespace
