// The fingers that lead a new player through his first dungeon, and the count of the guides that a role has seen.

#include "Classes/hud/panels/kx_fast_skill_panel.h"
#include "Classes/hud/panels/touch_hero_icon.h"
#include "Classes/hud/parts/hud_nodes.h"
#include "Classes/map/map_marks.h"
#include "Classes/store/role_file.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/text/kx_text_show.h"
#include "Classes/units/figures/frame_effect_node.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/base_ui/image_button.h"

namespace {

// The finger is hung and removed by this tag, so showing and clearing need no pointer to it.
constexpr int kGuideFingerTag = 998;
constexpr int kOverOtherSkills = 1;
// The steps below this one are the indices of skill buttons, here 0 and 1; from it on the finger
// points at the hero icon's "guaji".
constexpr int kAutoFightStep = 2;
constexpr TextId kFirstGuideText{0, 3000};
constexpr const char* kSoftGuideFile = "FirstAction.ini";
constexpr const char* kSoftGuideSection = "SoftGuideTimes";

engine::Node* guideTarget(const MainUI& hud, int step) {
    if (step >= kAutoFightStep) return widgetOf(surfaceOf(hud.getTouchHeroIcon()), "guaji");
    const KXFastSkillPanel* const skills = hud.getFastSkillPanel();
    // Null for a negative step or while there is no skill panel; the callers then do nothing.
    return skills && step >= 0 ? skills->getButton(static_cast<std::size_t>(step)) : nullptr;
}

/// Left of a skill, and below the switch, which stands at the upper edge. Its y axis points down, as the target's does.
engine::Node* guideBubble(int step, float targetWidth) {
    const bool below = step >= kAutoFightStep;
    engine::Sprite* const bubble = hudSprite(hudPicture(below ? "juqing/ban2_1" : "juqing/ban1"));
    const auto [width, height] = sizeOf(bubble);
    bubble->setScaleY(below ? -1 : 1);
    // Positions count from the finger, which stands in the middle of its target. With a bubble 160
    // wide and a target 80 wide, x is -120: the bubble reaches from -200 to -40, where the target
    // begins.
    bubble->setPosition(below ? engine::Point{width / 2, height} : engine::Point{-(width + targetWidth) / 2, 0});

    KXTextShow* const words = KXTextShow::node(160, 0, Color(0, 0, 0, 1));
    words->setEnable(false);
    // The texts of the steps follow one another in the table: step 2 takes id 3002.
    words->addText(TextId{kFirstGuideText.table, kFirstGuideText.id + step});
    // The size is known only once the text has been added, and the anchor in the middle needs it.
    words->setContentSize({words->getLayer()->getContentWidth(), words->getLayer()->getContentHeight()});
    words->setAnchorPoint({0.5f, 0.5f});
    // Cancels the flip of the bubble, since a child takes on its parent's scale: -1 times -1 is 1,
    // so the words stand the same way in both cases.
    words->setScaleY(bubble->getScaleY());
    words->setPosition(width / 2, height / 2);
    bubble->addChild(words);
    return bubble;
}

}  // namespace

void MainUI::UnderCityShowGuide(int step) {
    engine::Node* const target = guideTarget(*this, step);
    if (!target) return;
    engine::Node* const finger = loopingEffect("uieffect/shouzhi/output/shouzhi.xml", "shouzhi");
    finger->setPosition({sizeOf(target).width / 2, sizeOf(target).height / 2});
    finger->addChild(guideBubble(step, sizeOf(target).width));
    target->addChild(finger, 10, kGuideFingerTag);
    if (step < kAutoFightStep) target->getParent()->setZOrder(kOverOtherSkills);  // they would hide the words
}

void MainUI::RemoveAllUnderCitGuide() {
    // Which step is being shown isn't recorded, so the targets of all steps are gone through.
    for (int step = 0; step <= kAutoFightStep; ++step)
        if (engine::Node* const target = guideTarget(*this, step)) target->removeChildByTag(kGuideFingerTag);
    // Otherwise a ShowNext that is already scheduled would still run after the fingers are gone.
    if (GameWorld* const world = running::world()) world->unschedule(&GameWorld::ShowNext);
}

int MainUI::loadSoftGuideData(const std::string& key) {
    return RoleFile(kSoftGuideFile).getInt(kSoftGuideSection, key);
}

void MainUI::saveSoftGuideData(const std::string& key, int value) {
    RoleFile(kSoftGuideFile).setInt(kSoftGuideSection, key, value);
}
