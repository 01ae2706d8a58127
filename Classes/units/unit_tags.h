#pragma once

/// The tags of a unit's children.
namespace unit_tag {

enum : int {
    kFigure = 2,
    kCertificate = 12,  // on the name
    kSkillGlow = 16,
    kName = 19,
    kTitle = 20,
    kGuild = 21,
    kBlacklist = 22,
    kGuideArrow = 24,
    kCombo = 25,
    kCartArrow = 26,
    kFeat = 27,
    kShopTime = 29,
    kWinner = 30,
    kSideFlag = 31,  // on the name
    kMeditationGlow = 1111,
    kAutoRunSign = 1122,
    kQuality = 0xFF00,
    kTaskIcon = 0xFF00,  // of NPCs
    kSpecialQuality = 0xFF01,
};

}  // namespace unit_tag
