/*
 * Shows the guild's skills as cards in two columns and lets the player learn them. The window
 * opens without cards: its opener puts the list into the player store and then calls
 * updateSkillItems. After that, a reply about a learnt skill alters only the balance and that
 * skill's card.
 */
#include "Classes/guild/welfare/kx_legion_skill.h"

#include "Classes/guild/guild_widgets.h"
#include "Classes/guild/welfare/kx_legion_welfare.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/rows.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"

namespace {

const PanelLayout kGuildSkillsLayout{"pelk_zongmenkeji/ui_zongmenwuxue.gui.xml",
                                     {"ziyuanshu10", "gundong10", "jutiwuxue", "guanbianniu"}};
constexpr u16 kGuildSkillLearnt = 0x38AD;
constexpr float kLearntEffectLift = 80;

// Holds just what learning changes, so that the full list and the reply to learning write the same
// three labels.
void showSkillLevel(Widget card, u8 level, u32 cost, const std::string& levelText) {
    card["wuxuedengji2"].setText(level);
    card["ziyuanshuliang1"].setText(cost);
    card["wuxuemiaoshu2"].setText(levelText);
}

void fillSkillCard(Widget card, const sLegionSkillItem& skill) {
    // The id by which updateSkillItem finds this card when the reply comes.
    setRowId(card, skill.skillId);
    card["wuxuetupian1"].clearFrame().setPicture(guildPicture("zongmenkeji1/wuxue_", skill.iconId));
    card["wuxueming1"].setText(skill.name);
    card["wuxuemiaoshu1"].setText(skill.descText);
    card["xuexianniu1"].onTap([id = skill.skillId] { KXSenderHandler::reqLegionSkillGet(id); });
    showSkillLevel(card, skill.level, skill.cost, skill.levelText);
}

}  // namespace

bool KXLegionSkill::init() {
    if (!openWindow(kGuildSkillsLayout)) return false;
    ui.disableAll({"wuxuejiemian", "shangpindi10"});
    ui["gundong10"].scrollVertically();
    onTap({{"guanbianniu", &Panel::setClosedEvent}});
    onReply({{kGuildSkillLearnt, &KXLegionSkill::onLearnt}});
    // The level comes from the welfare data in the store, not from the skill list, so it can be
    // written before any cards exist.
    ui["wuxuedengji1"].setText(getSkillLevel());
    return true;
}

u8 KXLegionSkill::getSkillLevel() { return KXLegionWelfare::levelOf(KXLegionWelfare::kSkills); }

void KXLegionSkill::updateSkillItems() const {
    ui["ziyuanshu10"].setText(store().legionSkill.balance);
    const Widget pattern = ui["jutiwuxue"];
    fillRows(ui["gundong10"], pattern, store().legionSkill.skills, fillSkillCard,
             {.columns = 2, .origin = pattern.position()});
}

void KXLegionSkill::updateSkillItem(u32 skillId, u8 level, u32 cost, const std::string& levelText) const {
    showSkillLevel(rowWithId(ui["gundong10"], skillId), level, cost, levelText);
}

void KXLegionSkill::onLearnt(NetDataPackage* package) const {
    u32 balance = 0;
    // Only partly filled: the reply has no name, picture or description, so the record can't be
    // used to fill a whole card.
    sLegionSkillItem skill;
    readFields(package, balance, skill.skillId, skill.level, skill.cost, skill.levelText);
    // Checked before any label is touched, so a broken reply changes nothing and plays no effect.
    if (package->failed()) return;
    ui["ziyuanshu10"].setText(balance);
    updateSkillItem(skill.skillId, skill.level, skill.cost, skill.levelText);
    // Centred across, and 80 off half the height of the screen area in use: a height of 640 gives
    // 240.
    ui.playUiEffect("levelup_sucess")
        .moveTo(ui.middle().x, KXUIEditDecode::getRealUsedScreenSize().height / 2 - kLearntEffectLift);
}
