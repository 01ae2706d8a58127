// What is shown around a player: the ring at his feet, and the stack of labels over his head.
#include "Classes/net/records/character/personal_attribute_response.h"
#include "Classes/settings/game_set_data.h"
#include "Classes/settings/text_parse.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/running.h"
#include "Classes/store/team_info.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/text.h"
#include "Classes/units/hero/user.h"
#include "Classes/units/unit_labels.h"
#include "Classes/units/unit_tags.h"
#include "Classes/world/game_world.h"
#include "Classes/world/team_battle.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/nodes/digit_label.h"
#include "kxtek/base/string_format.h"

namespace {

// The middle of the top edge: a label's y is its upper end, and the text reaches down from there.
// Smaller y is higher, so the stack grows by subtracting.
constexpr engine::Point kHangsDown{0.5f, 1};
constexpr float kPlayerLabelSize = 20;

enum PkMode { kAgainstNobody = 0, kAgainstOtherNations = 1, kAgainstOtherGroups = 2, kAgainstAll = 3 };

bool showsAllNames() { return GameSetData::getInstance()->isPlayerInfo(); }

// A choice of 1 to 3 wins, so 2 gives pink. Otherwise the sin value decides, or pkValue while no
// attributes have arrived. The number is stored unsigned but read as signed: 0xFFFFFFFF counts as
// -1 and gives red, as zero does.
int heroNameColor(int chosen) {
    constexpr int kOverrides[] = {unit_label::kGreen, unit_label::kPink, unit_label::kRed};
    if (chosen >= 1 && chosen <= 3) return kOverrides[chosen - 1];
    const UserData& player = store();
    const u32 value = player.personalAttribute ? player.personalAttribute->sinValue : player.pkValue;
    return static_cast<s32>(value) > 0 ? unit_label::kGreen : unit_label::kRed;
}

// Also makes sure that there is a hero, which labelColor() relies on when it dereferences him.
bool isInTeamBattle() { return store().mapSubKind == map_sub_kind::kArena && running::hero(); }

// Needs a running world, so callers test isRunning() first.
std::optional<int> battleSideOf(const Player& player) {
    return running::world()->part<TeamBattle>().sideOf(player.getRoleId());
}

/// Left of the name.
void putBeforeName(engine::Node& name, const char* path, int tag) {
    // The mark's right edge meets the name's left edge. As a child of the name it moves and goes
    // away with it.
    if (engine::Sprite* const mark = unit_label::picture(path, {1, 0.5f}, {0, name.getContentSize().height / 2}))
        name.addChild(mark, 10, tag);
}

}  // namespace

// ---- The ring ----

Player::Stance Player::stance() const {
    // Protection on either side rules out a fight, but differently: a protected enemy counts as
    // friendly, while a protected hero makes an open enemy kOutOfReach.
    if (!isEnemy() || !canPK()) return kFriendly;
    const User* const hero = running::hero();
    return !hero || hero->canPK() ? kHostile : kOutOfReach;
}

void Player::setSelectedEffect(bool selected) {
    const u8 wanted = selected ? stance() : 0;
    // A ring drawn for another stance has to go before setSelect() can show the new one.
    if (selected && wanted != ringStance_) removeRing();
    ringStance_ = wanted;
    // Stances start at 1 and rings at 0, so kHostile picks ring 1. Without a selection 0 is
    // passed, since 0 - 1u would wrap around.
    setSelect(selected, selected ? wanted - 1u : 0);
    setShowName(selected);
}

bool Player::needUpdateInfo() const { return isRingShown() || showsAllNames(); }

void Player::updateSelectEff() {
    // Read before removeRing(), which takes away what this asks about.
    const bool selected = isRingShown();
    removeRing();
    if (selected) return setSelectedEffect(true);
    if (showsAllNames()) setShowName(true);
}

void Player::setPVPFlag(u16 protection) {
    // Stops a repeated value from rebuilding ring and labels. The new value is stored before the
    // update because stance() reads it through canPK().
    if (protection == protection_) return;
    protection_ = protection;
    updateSelectEff();
}

// ---- The name's colour ----

int Player::nameColorByPkMode() const {
    const UserData& player = store();
    const u8 mode = player.mapKind == map_kind::kDungeon ? player.pkModeRaw : player.pkMode;
    // Blue and yellow mark those whom the hero's mode spares. In mode 2 a member of his group is
    // blue; a stranger falls through to the colour of his mark.
    if (mode > kAgainstAll || (mode == kAgainstOtherGroups && sameGroup_)) return unit_label::kBlue;
    if (mode == kAgainstOtherNations && sameCountry_) return unit_label::kYellow;
    constexpr int kByMark[] = {unit_label::kBeige, unit_label::kPink, unit_label::kRed};
    // checkPVPInfo() returns only 1, 2 or 3, so the index stays within the table: a pvpColor_ of 0
    // gives 1 and so beige.
    return kByMark[checkPVPInfo() - 1];
}

// The first match wins: team battle, then the hero's team, then the hero's own colour or the PK
// mode. In a battle only two known and different sides give red; a player without a side stays
// beige.
int Player::labelColor() const {
    if (isRunning() && isInTeamBattle()) {
        const std::optional<int> side = battleSideOf(*this);
        const std::optional<int> herosSide = battleSideOf(*running::hero());
        return side && herosSide && side != herosSide ? unit_label::kRed : unit_label::kBeige;
    }
    if (team::inTeam(roleId_)) return unit_label::kGreen;
    return isLocalHero ? heroNameColor(nameColor_) : nameColorByPkMode();
}

// ---- Labels ----

engine::Node* Player::getNameNode() const { return getChildByTag(unit_tag::kName); }

engine::Node* Player::getLegionNode() const { return getChildByTag(unit_tag::kGuild); }

// The order matters: certificate and feat look for the name and title that showLabels() has just
// placed, and the side flag comes last because it replaces the certificate. After hiding, the
// certificate step finds no name and does nothing.
void Player::setShowName(bool show) {
    if (show) {
        showLabels();
    } else {
        hideLabels();
    }
    setBeautyCertificate();
    setBigWorldFeatIcon();
    if (show) showSideFlag();
}

void Player::hideLabels() {
    if (showsAllNames()) return;
    removeNameLabel();
    for (const int tag : {unit_tag::kTitle, unit_tag::kGuild, unit_tag::kBlacklist}) removeChildByTag(tag);
    drawnName_ = 0;
}

void Player::showLabels() {
    float y = gender_ == 0 ? -140 : -135;
    // The mount lifts the whole stack. With gender 0 and an offset of 20, y is -140 - 28 = -168,
    // the guild stands at -193 and a title above it at -218.
    if (horse_ && store().isShowHorse()) y -= static_cast<float>(8 + horseOffset_);
    unit_label::show(*this, unit_tag::kName, allName_, {kPlayerLabelSize, labelColor(), kHangsDown}, y);
    engine::Label* const guild = unit_label::show(*this, unit_tag::kGuild, legionName_,
                                                  {kPlayerLabelSize, unit_label::kBeige, kHangsDown}, y - 25);
    // An empty guild label is hidden, not removed, so getLegionNode() still finds it.
    guild->setVisible(!legionName_.empty());
    // Removed each time, so that no mark outlasts the flag.
    removeChildByTag(unit_tag::kBlacklist);
    if (blacklisted_) showBlacklistMark(*guild, y);

    if (titleId_ == 0) return removeChildByTag(unit_tag::kTitle);
    // The blacklist mark fills the guild's line even without a guild, so the title has to move up
    // for it, too.
    const bool hasSecondLine = !legionName_.empty() || blacklisted_;
    if (engine::Sprite* const title = showTitle(titleId_)) title->setPosition({0, y - (hasSecondLine ? 50 : 25)});
}

void Player::showBlacklistMark(const engine::Node& guildLabel, float nameY) {
    engine::Sprite* const mark =
        unit_label::showPicture(*this, unit_tag::kBlacklist, "pelkui/res/picture/zhaohui/pk.png", 0, 0);
    if (!mark) return;
    mark->setAnchorPoint({1, 0.5f});
    // With no guild name the mark is centred in that line: its anchor is the right edge, hence
    // half its width. Otherwise it ends where the guild's text begins, at x -40 for a text 80
    // wide.
    if (legionName_.empty()) return mark->setPosition({mark->getContentSize().width / 2, nameY - 12});
    mark->setPosition(guildLabel.getPosition() + KXPoint{-guildLabel.getContentSize().width / 2, 12});
}

engine::Sprite* Player::showTitle(u32 id) {
    auto* title = static_cast<engine::Sprite*>(getChildByTag(unit_tag::kTitle));
    // The labels are redrawn often, so the picture is loaded again only for another id, or if the
    // last one failed to load.
    if (title && id == shownTitleId_) return title;
    shownTitleId_ = id;
    const std::string path = kxStringFormat("pelkui/res/picture/chengjiu/{0%d}.png", id);
    title = unit_label::showPicture(*this, unit_tag::kTitle, path, unit_label::kZOrder, 0);
    if (!title) return nullptr;
    title->setAnchorPoint(kHangsDown);
    // setShowLegionName() reaches only a title that exists, so a new one takes over the stored
    // choice here.
    title->setVisible(titleVisible_);
    return title;
}

void Player::setPlayerTitle(u32 id) {
    titleId_ = id;
    setShowName(true);
}

void Player::setShowLegionName(bool on) {
    titleVisible_ = on;
    if (engine::Node* const title = getChildByTag(unit_tag::kTitle)) title->setVisible(on);
}

void Player::setBeautyCertificate() {
    engine::Node* const name = getNameNode();
    if (!name) return;
    name->removeChildByTag(unit_tag::kCertificate);
    // Certificate and side flag share the place before the name, and the flag has precedence.
    if (certification_ != 0 && !name->getChildByTag(unit_tag::kSideFlag))
        putBeforeName(*name, "pelkui/res/picture/zhaohui/nvs.png", unit_tag::kCertificate);
}

// Call it only after showLabels(), since it dereferences the name label without a test.
void Player::showSideFlag() {
    const std::optional<int> side = isRunning() && isInTeamBattle() ? battleSideOf(*this) : std::nullopt;
    if (!side) return;
    engine::Node& name = *getNameNode();
    name.removeChildByTag(unit_tag::kCertificate);
    name.removeChildByTag(unit_tag::kSideFlag);
    putBeforeName(name, side == 1 ? "face/flagRed.png" : "face/flagBlue.png", unit_tag::kSideFlag);
}

void Player::setBigWorldFeatIcon() {
    if (store().mapSubKind != map_sub_kind::kBigWorld) return removeChildByTag(unit_tag::kFeat);
    constexpr TextId kFeatTitle{34, 35};
    const engine::Node* const title = getChildByTag(unit_tag::kTitle);
    // Centred 15 above the topmost line: a title at -190 puts it at -205. The fixed heights are
    // the same step from a name at -140 or a guild at -165.
    const float y = title ? title->getPosition().y - 15 : legionName_.empty() ? -155 : -180;
    unit_label::show(*this, unit_tag::kFeat, kxStringFormat(kFeatTitle.str(), bigWorldFeat_),
                     {kPlayerLabelSize, unit_label::kYellow, {0.5f, 0.5f}, 0}, y);
}

// ---- Other marks ----

void Player::updateMultiChop(u16 count) {
    engine::Node* words = getChildByTag(unit_tag::kCombo);
    // At zero the counter is only hidden, so the next blow just changes its digits.
    if (words) words->setVisible(count != 0);
    if (count == 0) return;
    const std::string number = std::to_string(count);
    // The cast isn't checked: the digits must remain the first child of the words.
    if (words) return static_cast<engine::DigitLabel&>(*words->getChildren().front()).setString(number);

    const engine::Node* const below = getLegionNode() ? getLegionNode() : getNameNode();
    // 20 above the guild's line, or the name's if there is no guild label: -165 gives -185.
    // Without either it starts from -140.
    const float y = (below ? below->getPosition().y : -140) - 20;
    words = unit_label::showPicture(*this, unit_tag::kCombo, "pelkui/res/picture/mijing/lianzhawenzi.png", 0, y);
    if (!words) return;
    auto* const digits =
        engine::DigitLabel::create(number, "res://pelkui/res/picture/mijing/lianzhashuizi.png", 33, 42, '0');
    digits->setAnchorPoint({0.5f, 0.5f});
    digits->setPosition({words->getContentSize().width / 2 - 50, words->getContentSize().height / 2});
    words->addChild(digits);
}

void Player::showBackMask(bool on) {
    // Made when first needed; switching off a mask that was never made does nothing.
    if (on && !backMask_) {
        const engine::Size screen = KXUIEditDecode::getInstance()->getRealUsedScreenSize();
        backMask_ = engine::Sprite::create();
        // Centred on the player, twice the screen's size reaches a full screen's width and height
        // to each side, so it covers the view wherever he stands in it.
        backMask_->setTextureRect({0, 0, screen.width * 2, screen.height * 2});
        backMask_->setColor({0, 0, 0});
        backMask_->setOpacity(200);
        addChild(backMask_.get(), 0);
    }
    if (backMask_) backMask_->setVisible(on);
}
