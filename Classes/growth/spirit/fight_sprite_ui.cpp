/*
 * Keeps the forms the server has told and turns taps into requests. init() wires taps and replies
 * and asks for the first data; onData() fills forms_ and reveals the panel. Upgrade taps only
 * send: forms_ changes when the reply comes, and then resetUI() draws everything again. curForm_,
 * selectedSlot_ and boostId_ say what is shown and what the next request carries. form() indexes
 * forms_ without a check, so it must not run before the data is there.
 */
#include "Classes/growth/spirit/fight_sprite_ui.h"

#include "Classes/app/game_scene.h"
#include "Classes/growth/spirit/fight_sprite_skill_detail_show.h"
#include "Classes/growth/spirit/spirit_looks.h"
#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/shop/mall/mall_tabs.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/functions.h"

namespace {

const PanelLayout kSpiritLayout{"pelk_zhanling/ui_zhanling1.gui.xml",
                                {"backBtn", "qiang", "dao", "zhang", "skill0", "exptiao", "jinbi", "yuanbao", "bd_lv"}};
const PanelOpener kSpiritOpener{"FightSpriteUI", [](const OpenerArgs&) { return FightSpriteUI::node(); }};

enum SpiritCode : u16 { kSpiritData = 0x7C01, kFormUpgraded = 0x7C03, kMainSkillChanged = 0x7C06 };

constexpr TextId kNoSuchSkillYet{6, 77};
constexpr TextId kLacksSpiritMaterial{25, 14};
constexpr TextId kWeaponIsLocked{25, 31};

}  // namespace

bool FightSpriteUI::init() {
    if (!openFunction(kSpiritLayout, kWarSpiritFunction)) return false;
    const auto weaponIsLocked = [] { warn(kWeaponIsLocked); };
    onTap({{"skill0", [this] { showSkill(FightSpriteUIData::kMainSlot); }},
           {"skill#", &FightSpriteUI::showSkill},
           {"noskill#", &FightSpriteUI::showSkill},
           {"qiang", [this] { setWeaponIndex(0); }},
           {"dao", [this] { setWeaponIndex(1); }},
           {"zhang", [this] { setWeaponIndex(2); }},
           {"qiang_suoding", weaponIsLocked},
           {"dao_suoding", weaponIsLocked},
           {"zhang_suoding", weaponIsLocked},
           {"jinbi", &FightSpriteUI::upgradeForm},
           {"yuanbao", &FightSpriteUI::upgradeForm},
           {"bd_lv", &FightSpriteUI::upgradeSkill},
           {"jinbiicons", &FightSpriteUI::itemDetail},
           {"jia", [this] { ui["cr1"].show(); }},
           {"0", &FightSpriteUI::dropBoost},
           {"#", &FightSpriteUI::chooseBoost}});
    onReply({{kSpiritData, &FightSpriteUI::onData},
             {kFormUpgraded, &FightSpriteUI::onFormUpgraded, &FightSpriteUI::dropBoost},
             {spiritLooks::kSkillUpgraded, &FightSpriteUI::onSkillUpgraded},
             {kMainSkillChanged, &FightSpriteUI::onMainSkillChanged}});
    // Weapon types count from 1 and forms from 0, so type 2 opens form 1. Without a hero or a
    // weapon the first form stays chosen. The forms are not known yet, so onData() checks the
    // range.
    if (const User* const hero = running::hero(); hero && hero->getWeaponType() > 0)
        curForm_ = static_cast<std::size_t>(hero->getWeaponType() - 1);
    ui["cr1"].hide();  // until "jia" opens it
    setCubeExp();
    showWeaponLocks();
    scheduleUpdate();
    awaitFirstData(kSpiritData, KXSenderHandler::getFightSpriteDataUI);
    return true;
}

void FightSpriteUI::update(float) {
    // Frames pass before the first data comes, and updateExp() would index an empty vector.
    if (!forms_.empty()) updateExp();
}

FightSpriteSkill& FightSpriteUI::curSkill() {
    // A slot without a skill in this form falls back to the main one. The fallback is stored, so
    // whatever reads selectedSlot_ afterwards agrees with the skill returned.
    if (!form().skillAt(selectedSlot_)) selectedSlot_ = FightSpriteUIData::kMainSlot;
    return *form().skillAt(selectedSlot_);
}

FightSpriteSkill* FightSpriteUI::getFightSpriteSkill(std::size_t formIndex, int slot) {
    return formIndex < forms_.size() ? forms_[formIndex].skillAt(slot) : nullptr;
}

s64 FightSpriteUI::getCurrentBBTCountByPack() { return spiritLooks::allItemNum(kLollipopTemplate); }

/// The server's count is as old as the form's last upgrade, so the bag's counts too.
bool FightSpriteUI::lacksFormMaterial() {
    // The larger count decides: with 3 told by the server, 5 in the bag and a cost of 4, nothing
    // is lacking.
    return std::max<s64>(form().ownedCount, spiritLooks::allItemNum(form().costItemId)) < form().costItemCount;
}

// ---- Replies ----

void FightSpriteUI::onData(NetDataPackage* package) {
    // Both lists are read into locals, so a broken package leaves the old forms and options whole.
    std::vector<FightSpriteUIData> forms;
    std::vector<sFightSpriteBBTData> options;
    // Here the id stands before the other fields of a form; the reply to an upgrade carries none.
    readList<u8>(package, forms, [package](FightSpriteUIData& entry) { readFields(package, entry.formId, entry); });
    readList<u8>(package, options);
    if (package->failed() || forms.empty()) {
        // Only a failure of the first data closes the panel. A later one keeps what is already
        // shown.
        if (forms_.empty()) setClosed();
        return;
    }
    forms_ = std::move(forms);
    boostOptions_ = std::move(options);
    // The index may come from the hero's weapon type and lie beyond the forms received.
    if (curForm_ >= forms_.size()) curForm_ = 0;
    selectedSlot_ = FightSpriteUIData::kMainSlot;
    resetUI();
    ui["diban"].show();
    reveal();
}

void FightSpriteUI::onFormUpgraded(NetDataPackage* package) {
    // Dropped before anything is read, so even a broken reply clears the boost.
    dropBoost();
    u8 kind = 0;
    u32 value = 0;
    u8 number = 0;
    FightSpriteUIData upgraded;
    readFields(package, kind, value, number, upgraded);
    // The number counts from 1: number 2 means forms_[1], and 0 has to be refused before the
    // subtraction.
    if (package->failed() || number < 1 || number > forms_.size()) return;
    FightSpriteUIData& known = forms_[number - 1];
    // The reply does not tell the id, and without this copy the next request would carry the id of
    // an empty record.
    upgraded.formId = known.formId;
    known = std::move(upgraded);
    // Forms can share a material, while the reply tells the count for one of them. If it falls
    // from 30 to 25, each form with that material must say 25, since lacksFormMaterial() takes the
    // larger of this count and the bag's.
    for (FightSpriteUIData& other : forms_)
        if (other.costItemId == known.costItemId) other.ownedCount = known.ownedCount;
    resetUI();
    // Comes after the new data is in place, because the star effect is played on the star that
    // litStars() now names.
    showUpgradeResult(kind, value);
}

void FightSpriteUI::onSkillUpgraded(NetDataPackage* package) {
    u8 number = 0;
    u8 slot = 0;
    readFields(package, number, slot);
    // An unknown form or an empty slot gives null, and the reply is dropped.
    FightSpriteSkill* const known = number >= 1 ? getFightSpriteSkill(number - 1u, slot) : nullptr;
    if (!known) return;
    // The copy keeps the fields an upgrade does not tell, and it replaces the known skill only
    // once the package has been read without failure.
    FightSpriteSkill upgraded = *known;
    upgraded.readUpgrade(package);
    if (package->failed()) return;
    *known = std::move(upgraded);
    resetUI();
}

void FightSpriteUI::onMainSkillChanged(NetDataPackage* package) {
    if (forms_.empty()) return;
    FightSpriteSkill& skill = form().mainSkill;
    // The id comes first, then param2 ahead of param1. Values for another skill than the shown
    // form's main one are not taken over.
    if (package->popU32() == skill.skillId) readWhole(package, skill.param2, skill.param1);
    resetUI();
}

/// The bag's notice may follow the reply of an upgrade.
void FightSpriteUI::onBagChanged() {
    if (forms_.empty()) return;
    // Only the parts that depend on the bag are drawn again. resetUI() would also drop the boost
    // the player has just chosen, by way of setSkillShow().
    showCost();
    initBBTData();
}

// ---- Taps ----

void FightSpriteUI::onAnyTap() { ui["cr1"].hide(); }

void FightSpriteUI::setWeaponIndex(std::size_t index) {
    if (index == curForm_) return;
    if (index < forms_.size()) {
        curForm_ = index;
        selectedSlot_ = FightSpriteUIData::kMainSlot;
    }
    // Runs even if there is no form for the tapped weapon: the choice stays as it was, and
    // setWeaponButton() checks the tab of the form still shown.
    resetUI();
}

void FightSpriteUI::showSkill(int slot) {
    const FightSpriteSkill* const skill = getFightSpriteSkill(curForm_, slot);
    if (!skill) return;
    if (slot != FightSpriteUIData::kMainSlot) {  // the finishing skill leads back to the form itself
        // A slot counts as empty without a skill id, and also when its skill has neither a
        // material nor a level.
        if (skill->skillId == 0 || (skill->costItemId == 0 && skill->level == 0)) return warn(kNoSuchSkillYet);
        if (form().isLocked(*skill))
            return warn(spiritLooks::requirement(SpiritLevel::ofProgress(skill->needProgress)));
    }
    // Set first, because both calls below find their skill or icon through it.
    selectedSlot_ = slot;
    setSkillShow();
    setSelectedEffect();
}

void FightSpriteUI::showSkillPopup(const engine::Point& from) {
    if (forms_.empty() || skillPopupOpen_) return;
    engine::Node* const popup = FightSpriteSkillDetailShow::node(curSkill(), form(), this, from);
    // If the layout failed to load the flag stays false, so a later call can try again.
    skillPopupOpen_ = popup != nullptr;
    Widget(this).add(popup);
}

void FightSpriteUI::itemDetail() {
    // The main skill has no material of its own here: with it selected, the cost shown is that of
    // the form.
    const u32 material = curSkill().isMain ? form().costItemId : curSkill().costItemId;
    if (material != 0) showItemDetail(material, Reward::kByTemplate);
}

void FightSpriteUI::upgradeForm() {
    if (lacksFormMaterial()) return warn(kLacksSpiritMaterial(form().costItemName));
    // boostId_ is 0 unless chooseBoost() has set it since the last drop.
    request(kFormUpgraded, [this] { KXSenderHandler::upGradeFightSprite(form().formId, boostId_); });
}

void FightSpriteUI::upgradeSkill() {
    request(spiritLooks::kSkillUpgraded, [this] { KXSenderHandler::upGradeSkill(form().formId, curSkill().index); });
}

void FightSpriteUI::chooseBoost(int position) {
    // Option 0 is not offered as a button, so with four options only positions 1 to 3 pass.
    // std::ssize keeps the comparison signed.
    if (position < 1 || position >= std::ssize(boostOptions_)) return;
    const sFightSpriteBBTData& option = boostOptions_[static_cast<std::size_t>(position)];
    if (getCurrentBBTCountByPack() < option.needCount) {
        // A choice the bag cannot pay also cancels an earlier one, so the next upgrade goes
        // without a boost.
        dropBoost();
        if (GameScene* const scene = GameScene::getInstance()) scene->showShareLollipopUI();
        return;
    }
    boostId_ = option.id;
    ui["cgl2"].setText("+" + std::to_string(option.bonus) + "%").show();
}

void FightSpriteUI::dropBoost() {
    boostId_ = 0;
    ui["cgl2"].setText("").hide();
}
