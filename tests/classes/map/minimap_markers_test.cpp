/*
 * Checks which dot the minimap draws for another player and that a changed unit replaces its old
 * dot. One player is altered step by step, and after each change the markers are updated on the
 * same picture. The choice depends on his relation, on the global team list and on his plot id.
 */
#include "Classes/map/minimap_markers.h"

#include "Classes/store/entity_id.h"
#include "Classes/store/team_info.h"
#include "Classes/units/actors/player.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "engine/nodes/sprite.h"
#include "tests/classes/units/units_test.h"

namespace {

class Minimap : public UnitsTest {
  protected:
    // The team list is global and would carry role 7 into the next test.
    ~Minimap() override { g_vTeamInfo.clear(); }

    /// Whether the picture has one dot after the next frame, and it is this one.
    bool showsOnly(const std::string& file) {
        markers.updateAllUnitPos(*picture, units, nullptr);
        if (picture->getChildrenCount() != 1) return false;
        const auto& dot = static_cast<const engine::Sprite&>(*picture->getChildren().front());
        const engine::Sprite* const wanted = UIResourcesManage::spriteWithFile("pelkui/res/picture/map/" + file);
        // Pictures may share one texture, so the part of it that is shown has to match as well.
        return dot.getTexture() == wanted->getTexture() && dot.getTextureRect() == wanted->getTextureRect();
    }

    const engine::Ref<engine::Node> picture = engine::Node::create();
    std::vector<engine::Ref<Unit>> units;
    MinimapMarkers markers;
};

TEST_F(Minimap, APlayersDotFollowsWhatHeIsToTheHero) {
    Player* const player = Player::initPlayer();
    player->setUId(EntityId::createFromType(EntityId::kPlayer) + 1);
    player->setRoleId(7);
    player->relation = 1;
    units.emplace_back(player);
    EXPECT_TRUE(showsOnly("lv.png"));

    // The team is matched by role id, the 7 set above; the unit itself isn't touched.
    g_vTeamInfo.emplace_back().roleId = 7;
    EXPECT_TRUE(showsOnly("lv1.png"));
    EXPECT_FALSE(showsOnly("lv.png"));

    player->relation = 0;  // an enemy, though he is of the team
    EXPECT_TRUE(showsOnly("hong1.png"));

    player->setPlotID(1);
    markers.updateAllUnitPos(*picture, units, nullptr);
    // The dot of the last update must go too, not merely be left without a successor.
    EXPECT_EQ(picture->getChildrenCount(), 0u);
}

}  // namespace
