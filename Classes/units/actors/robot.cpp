/*
 * Makes robots, keeps name, guild and title stacked above the head as the stance changes, and
 * takes the item marks off at death.
 */
#include "Classes/units/actors/robot.h"

#include "Classes/units/unit_labels.h"
#include "Classes/units/unit_tags.h"

Robot* Robot::initRobot() {
    Robot* const robot = engine::autoreleased(new Robot);
    robot->init();
    robot->changeDir(2);
    return robot;
}

void Robot::setShowName(bool show) {
    if (!show) return hideLabels();
    constexpr int kColors[] = {0x00FFFF, unit_label::kRed, 0xFFFF00};  // by stance
    const Stance now = stance();
    unit_label::Look look{16, kColors[now - kFriendly], {0.5f, 1}};
    const float y = getHorse() ? static_cast<float>(-178 - getHorseOffset()) : -170;
    // A repeated call in the same stance leaves the name label alone, but still places guild and
    // title anew.
    if (now != drawnName_) unit_label::show(*this, unit_tag::kName, getPlayerName(), look, y);
    drawnName_ = now;

    if (auto* const guild = static_cast<engine::Label*>(getLegionNode())) {
        guild->setString(getLegionName());
        guild->setPosition({0, y - 20});
    } else {
        if (now == kFriendly) look.rgb = unit_label::kGreen;
        unit_label::show(*this, unit_tag::kGuild, getLegionName(), look, y - 20);
    }

    // On foot y is -170: the guild goes to -190 and the title to -220, or to -205 when the guild
    // name is empty.
    if (engine::Sprite* const title = showTitle(getPlayerTitle()))
        title->setPosition({0, y - (getLegionName().empty() ? 35 : 50)});
}

void Robot::toDeath(Unit* killer) {
    removeChildByTag(unit_tag::kQuality);
    removeChildByTag(unit_tag::kSpecialQuality);
    Player::toDeath(killer);
}
