#include "Classes/hud/panels/target_ui.h"

#include <optional>

#include "Classes/hud/main_menu_ui.h"
#include "Classes/hud/panels/buff_row.h"
#include "Classes/hud/panels/hud_layout.h"
#include "Classes/store/entity_id.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/units/interact_metiral.h"
#include "Classes/units/monster.h"
#include "Classes/units/monster_sprite.h"
#include "Classes/units/npc.h"
#include "Classes/units/player.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "VarskMobileCom/Ui/ui_edit/panel_layout.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/nodes/progress_timer.h"
#include "engine/nodes/sprite.h"
#include "engine/run/director.h"
#include "kxtek/base/strings.h"
#include "kxtek/graphics/color.h"
#include "kxtek/layout/component.h"

struct TargetUI::Look {
    static std::optional<Look> of(const Unit& unit);

    std::string name;
    std::string picture;  // below the folder of pictures
    float pictureScale = 1;
    std::optional<Color> nameColour = {};
};

namespace {

const PanelLayout kTargetLayout{"pelk_mainui/ui_mubiaotouxiang_1.gui.xml",
                                {"totalcontainers", "mb_mingzi", "hong", "mb_hong", "mb_touxiang"}};

constexpr TextId kTargetLevel{6, 324};
constexpr engine::Point kTargetBuffPlace{76, 68};

std::string withLevel(const std::string& name, const UnitSprite& unit) {
    return name + kTargetLevel(unit.getLevel()).str();
}

Color materialColour(u32 quality) {
    const Color kByQuality[] = {
        {0.31f, 1, 0, 1}, {0, 0.72f, 0.9f, 1}, {0.97f, 0.02f, 0.87f, 1}, {0.92f, 0.59f, 0.01f, 1}};
    return quality >= 2 && quality <= 5 ? kByQuality[quality - 2] : Color(0.94f, 0.83f, 0.67f, 1);
}

engine::Sprite* targetPicture(const std::string& name) {
    return UIResourcesManage::spriteWithFile("pelkui/res/picture/" + name + ".png", false);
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
    return portrait->build(*look) ? portrait : nullptr;
}

TargetUI::TargetUI(Unit* unit) : target_(unit), fighter_(dynamic_cast<UnitSprite*>(unit)) {}

TargetUI::~TargetUI() = default;

bool TargetUI::build(const Look& look) {
    surface_ = openHudLayout(kTargetLayout, *this, this, {"totalcontainers"});
    if (!surface_) return false;
    const bool isPlayer = dynamic_cast<const Player*>(fighter_);
    uiEnableBtn(surface_, "mb_kuang", isPlayer);
    uiEnableBtn(surface_, "tm", !isPlayer);
    setVisible(!MainMenuUI::getInstance());
    uiSetText(surface_, "mb_mingzi", look.name);
    if (look.nameColour) uiSetColor(surface_, "mb_mingzi", *look.nameColour);
    if (engine::Sprite* const picture = targetPicture(look.picture)) {
        addUpright(*surface_->getUINode("mb_touxiang"), picture);
        picture->setScaleX(look.pictureScale);
        picture->setScaleY(-look.pictureScale);
    }
    hpBar_ = engine::ProgressTimer::create(targetPicture("mainui1/mubiaoxue"));
    addUpright(*surface_->getUINode("mb_hong"), hpBar_);
    if (hpBar_) {
        hpBar_->setType(engine::ProgressType::FromRight);
        hpBar_->setPercentage(100);
    }
    uiShowNode(surface_, "hong", fighter_ != nullptr);
    if (!fighter_) return true;

    BuffRow* const buffs = BuffRow::node(fighter_);
    buffs->setPosition(kTargetBuffPlace);
    surface_->getUINode("totalcontainers")->addChild(buffs);
    update(0);
    scheduleUpdate();
    return true;
}

void TargetUI::update(float) {
    const u32 hp = fighter_->getHP();
    const u32 maxHp = fighter_->getMaxHP();
    if (hp == lastHp_ && maxHp == lastMaxHp_) return;
    lastHp_ = hp;
    lastMaxHp_ = maxHp;
    if (hpBar_) hpBar_->setPercentage(percentOf(hp, maxHp));
    const KXUtilExt* const util = KXUtilExt::getInstance();
    uiSetText(surface_, "hong", util->numToString(hp) + "/" + util->numToString(maxHp));
}

engine::Point TargetUI::getTargetUIPosition() const {
    const engine::Node* const board = surface_->getUINode("totalcontainers");
    return board->getPosition() + engine::Point{board->getContentSize().width / 2, board->getContentSize().height};
}

void TargetUI::onTouchInUE(const std::string& name, UIBaseComponent*) {
    GameWorld* const world = running::world();
    if (!world) return;
    if (name == "tm") world->doOk(/*fromPortrait=*/true);
    if (name == "mb_kuang") world->touchBegin(engine::Director::get().touches().getTouchingPoint());
}
