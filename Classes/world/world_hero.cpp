// The hero as he enters a map, and what shows around him.
#include "Classes/combat/auto_fight.h"
#include "Classes/device/game_sound_system.h"
#include "Classes/hud/main_ui.h"
#include "Classes/map/game_map.h"
#include "Classes/map/kx_map_world.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/units/effects/kx_blink_skill.h"
#include "Classes/units/figures/frame_effect_node.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/camera_focus_data.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_hooks.h"
#include "Classes/world/world_tools.h"
#include "engine/base/clock.h"
#include "engine/sound/sound.h"
#include "kxtek/base/strings.h"

namespace {

// The layer that have_sit passes to addSp; footstep dust uses worldTools::kUnitLayer instead.
constexpr int kCrystalLayer = 2;
constexpr float kCrystalHover = 50;
// Only the low 24 bits of a ground type name its row in the config: 0x01000005 is looked up as
// "5".
constexpr int kGroundTypeBits = 0xFFFFFF;
constexpr int kFootstepSoundObject = 400;
constexpr int kDustRow = 3;

std::string currentfloorType;  // what footsteps sound like; the sound engine keeps it from map to map

// Copies the stored titles to the hero and hands him the stored particle effects. Ids and
// parameters are parallel arrays, so the shorter one sets the count: five ids with three
// parameters give three effects, and neither array is read past its end.
void decorateHero(User& hero, UserData& data) {
    hero.setLegionName(data.guildName);
    hero.setPlayerTitle(data.playerTitle);
    hero.setBigWorldFeat(data.bigWorldFeat);
    const std::size_t effects = std::min(data.particleEffectIds.size(), data.particleEffectParams.size());
    if (effects == 0) return;
    hero.createParticleEffectByArray(static_cast<int>(effects), data.particleEffectIds.data(),
                                     data.particleEffectParams.data());
    // Comes after the hand-over, because the call above reads straight from these arrays.
    data.clearParticleEffectArray();
}

}  // namespace

// Fills user_ first, since the later steps all work on it. The prologue's hero comes from a hook,
// and only when that hook is filled; otherwise the ordinary hero is made even in single mode.
void GameWorld::addUser() {
    UserData& data = store();
    const bool prologue = data.isInSingleMode() && worldHooks::initSingleUser;
    user_ = data.setUserData(prologue ? worldHooks::initSingleUser() : User::initUser());
    user_->isLocalHero = true;
    user_->setRoleId(ownRoleId());
    decorateHero(*user_, data);
    user_->getRoleShow()->toWait();

    // Fractions of the entry tile are dropped before its centre is taken, so 12.7 counts as tile
    // 12.
    const KXPoint place = tileCentre(static_cast<int>(data.enterTile.x), static_cast<int>(data.enterTile.y));
    user_->enterMap(place);
    user_->setAddSpriteListner(this);
    addSp(user_, /*listed=*/true, worldTools::kUnitLayer);
    camera_->setFocusUnit(user_);
    // In the prologue the script's hook gets the hero and the camera isn't placed here. Otherwise
    // it starts above his feet, at a smaller y.
    if (prologue)
        worldHooks::setSingleData(user_);
    else
        map_->setCamera(KXPoint{place.x, place.y - CameraFocusData::kAboveFeet});
    map_->setSpiritPosition(user_, place);

    if (data.isAutoFighting()) data.getAutoFightkAI()->setUser(user_);
    if (worldTools::isDungeonMap()) user_->setBattle(true);
    if (data.stallOpen) AddShopName(data.stallName, data.stallStyle);
}

// Shows the button of a running contest with the seconds it has left. A contest that ended five
// seconds ago gives 0, not -5. Without a contest or a main UI nothing happens.
void GameWorld::addCompare() {
    const std::optional<RunningContest>& contest = store().compareRecord;
    if (!contest || !MainUI::getInstance()) return;
    const s64 left = std::max<s64>(contest->endsAt - engine::clock::wallSeconds(), 0);
    MainUI::getInstance()->setCompareButton(static_cast<float>(left), contest->id);
}

void GameWorld::have_sit() {
    if (!store().sitAreaFlag) return;
    KXBlinkSkill* const crystal = KXBlinkSkill::initBlinkSKill();
    crystal->setShowByPath("uieffect/xiulianshuijing/output/xiulianshuijing.xml", "xiulianshuijing");
    const KXPoint middle = tileCentre(static_cast<int>(store().sitAreaTileX), static_cast<int>(store().sitAreaTileY));
    crystal->setPosition(middle.x, middle.y - kCrystalHover);
    addSp(crystal->setIsBuff(true), /*listed=*/false, kCrystalLayer);
}

// Takes pixels and divides them down to a tile. Ground type 0 means neither footstep sound nor
// dust.
void GameWorld::setRunEffect(int x, int y) {
    const int ground = map_->getMap()->getGridType(x / kTileSize, y / kTileSize);
    if (ground != 0) createRunEffect(ground, x, y);
}

// Plays the footstep and then raises dust, both chosen by the row of the ground type in the
// config. A row without a sound falls back to "Brick", one without an effect to 0.
void GameWorld::createRunEffect(int groundType, int x, int y) {
    const std::string ground = std::to_string(groundType & kGroundTypeBits);
    const KXUtilExt* const configs = KXUtilExt::getInstance();
    const std::string sound = configs->getStringByConfig("groundtype", "SOUND", ground, "Brick");
    // The switch is sent only when the floor changes; the step itself is played on each call.
    if (sound != currentfloorType) engine::sound::setSwitch("Footsteps", sound, kFootstepSoundObject);
    currentfloorType = sound;
    GameSoundSystem::getInstance()->playActionEffect("1");

    const s32 effect = stringToLong(configs->getStringByConfig("groundtype", "GROUNDTYPE", ground, "0"));
    // Ground without a dust effect has still been heard, as the sound comes first.
    if (effect == 0) return;
    KXBlinkSkill* const dust = KXBlinkSkill::initBlinkSKill();
    dust->setShow(0, static_cast<u32>(effect));
    dust->setPosition(static_cast<float>(x), static_cast<float>(y));
    if (dust->getBody()) dust->getBody()->setAction(kDustRow, /*restart=*/true);
    addSp(dust, /*listed=*/false, worldTools::kUnitLayer);
}
