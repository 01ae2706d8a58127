/*
 * Makes the portrait of a unit in two stages: Look::of() decides from the unit's class whether it
 * has one and with what name and picture, and build() fills the layout from that. Units that are a
 * UnitSprite also get an HP bar and a row of buffs, and only they are updated each frame. update()
 * compares level and HP with the last drawn values, so the widgets are touched only after a
 * change.
 */
#include "Classes/hud/panels/target_ui.h"

#include <optional>

#include "Classes/hud/main_menu_ui.h"
#include "Classes/hud/panels/buff_row.h"
#include "Classes/store/entity_id.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/units/actors/monster.h"
#include "Classes/units/actors/npc.h"
#include "Classes/units/actors/player.h"
#include "Classes/units/figures/monster_sprite.h"
#include "Classes/units/things/interact_metiral.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/nodes/progress_timer.h"
#include "engine/nodes/sprite.h"
#include "engine/run/director.h"

// What differs between the kinds of target, worked out before the panel exists so that a unit
// without a portrait costs no layout. An empty colour leaves the layout's own.
struct TargetUI::Look {
    static std::optional<Look> of(const Unit& unit);

    std::string name;
    std::string picture;  // below the folder of pictures
    float pictureScale = 1;
    std::optional<int> nameColour = {};
};

namespace {

const PanelLayout kTargetLayout{"pelk_mainui/ui_mubiaotouxiang_1.gui.xml",
                                {"totalcontainers", "mb_mingzi", "hong", "mb_hong", "mb_touxiang"}};

constexpr engine::Point kTargetBuffPlace{76, 68};

std::string withLevel(const std::string& name, const UnitSprite& unit) {
    return name + levelText(unit.getLevel()).str();
}

int materialColour(u32 quality) {
    constexpr int kFromQuality2[] = {0x4FFF00, 0x00B8E6, 0xF705DE, 0xEB9603};
    // The range test guards the index: quality 2 reads entry 0 and 5 reads entry 3, while 0, 1 and
    // anything above 5 get the plain colour.
    return quality >= 2 && quality <= 5 ? kFromQuality2[quality - 2] : 0xF0D4AB;
}

void useTarget() {
    if (GameWorld* const world = running::world()) world->doOk(/*fromPortrait=*/true);
}

void openTargetMenu() {
    if (GameWorld* const world = running::world())
        world->touchBegin(engine::Director::get().touches().getTouchingPoint());
}

engine::Sprite* targetPicture(const std::string& name) {
    return UIResourcesManage::spriteWithFile("pelkui/res/picture/" + name + ".png");
}

}  // namespace

std::optional<TargetUI::Look> TargetUI::Look::of(const Unit& unit) {
    if (const auto* const npc = dynamic_cast<const Npc*>(&unit))
        return Look{npc->getNpcName(), "npc_touxiang/" + std::to_string(npc->getModelId())};
    if (const auto* const material = dynamic_cast<const InteractMetiral*>(&unit))
        return Look{material->getInteractName(), "monster/collection", 0.8f,
                    materialColour(material->getMaterialQuality())};
    if (const auto* const monster = dynamic_cast<const Monster*>(&unit))
        return Look{
            withLevel(monster->getUnitName(), *monster),
            "monster/" + (monster->isBoss ? std::to_string(monster->getMonsterSprite()->getModelId()) : "monster")};
    const auto* const player = dynamic_cast<const Player*>(&unit);
    if (!player || EntityId::isType(unit.getUnitId(), EntityId::kOtherPlayer)) return {};
    return Look{withLevel(player->getPlayerName(), *player),
                std::string("player_touxiang/") + headName(player->getGender(), player->getWeaponType())};
}

TargetUI* TargetUI::setTarget(Unit* unit) {
    const std::optional<Look> look = unit ? Look::of(*unit) : std::nullopt;
    if (!look) return nullptr;
    auto* const portrait = engine::autoreleased(new TargetUI(unit));
    // If the layout can't be built, the caller gets null and the half-made portrait is left to the
    // pool.
    return portrait->build(*look) ? portrait : nullptr;
}

// lastLevel_ is read through fighter_, so fighter_ has to stay declared before it. Starting at the
// present level keeps the first update() from writing the name again.
TargetUI::TargetUI(Unit* unit)
    : target_(unit), fighter_(dynamic_cast<UnitSprite*>(unit)), lastLevel_(fighter_ ? fighter_->getLevel() : 0) {}

TargetUI::~TargetUI() = default;

bool TargetUI::build(const Look& look) {
    if (!openOnScreen(kTargetLayout, {"totalcontainers"})) return false;
    onTap({{"tm", &useTarget}, {"mb_kuang", &openTargetMenu}});
    // A null fighter_ casts to null and counts as no player. Just one of the two widgets takes
    // taps: a player opens the menu, anything else is used.
    const bool isPlayer = dynamic_cast<const Player*>(fighter_);
    ui["mb_kuang"].enable(isPlayer);
    ui["tm"].enable(!isPlayer);
    setVisible(!MainMenuUI::getInstance());
    ui["mb_mingzi"].setText(look.name);
    if (look.nameColour) ui["mb_mingzi"].setColor(*look.nameColour);
    if (engine::Sprite* const picture = targetPicture(look.picture)) {
        addUpright(ui["mb_touxiang"], picture);
        picture->setScaleX(look.pictureScale);
        picture->setScaleY(-look.pictureScale);
    }
    hpBar_ = engine::ProgressTimer::create(targetPicture("mainui1/mubiaoxue"));
    addUpright(ui["mb_hong"], hpBar_);
    if (hpBar_) {
        hpBar_->setType(engine::ProgressType::FromRight);
        hpBar_->setPercentage(100);
    }
    ui["hong"].show(fighter_ != nullptr);
    // update() uses fighter_ without a test, so it must not be scheduled for a target that has
    // none.
    if (!fighter_) return true;

    BuffRow* const buffs = BuffRow::node(fighter_);
    buffs->setPosition(kTargetBuffPlace);
    ui["totalcontainers"].add(buffs);
    // Fills in the HP before the first frame. The remembered values start at -1, which no unsigned
    // HP equals once widened to 64 bits, so this first call gets past the comparison.
    update(0);
    scheduleUpdate();
    return true;
}

void TargetUI::update(float) {
    if (fighter_->getLevel() != lastLevel_) {
        lastLevel_ = fighter_->getLevel();
        // Look::of() gave a value for this same unit before the portrait was built, and the
        // dereference relies on it still doing so. Only the name is renewed, since it carries the
        // level.
        ui["mb_mingzi"].setText(Look::of(*target_)->name);
    }
    const u32 hp = fighter_->getHP();
    const u32 maxHp = fighter_->getMaxHP();
    if (hp == lastHp_ && maxHp == lastMaxHp_) return;
    lastHp_ = hp;
    lastMaxHp_ = maxHp;
    if (hpBar_) hpBar_->setPercentage(filledShare(hp, maxHp));
    ui["hong"].setText(getAllHP());
}

std::string TargetUI::getAllHP() const {
    const KXUtilExt* const util = KXUtilExt::getInstance();
    return util->numToString(fighter_->getHP()) + "/" + util->numToString(fighter_->getMaxHP());
}

engine::Point TargetUI::getTargetUIPosition() const {
    const Widget board = ui["totalcontainers"];
    // Adding the full height reaches the lower edge, as y runs down in the layout. A board at (10,
    // 0) of 200 by 80 gives (110, 80), shifted by the root's position.
    return getSurface()->getMainRoot()->getPosition() + board.position() +
           engine::Point{board.middle().x, board.size().height};
}
