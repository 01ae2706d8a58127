/*
 * Fills the upgrade page with skills, those the guild researches first and those a member studies
 * after them. Opening the page asks for the lists, and HandleLookSkills turns the answer into rows
 * whose buttons call researchSkill or studySkill. Their replies don't change a row themselves but
 * ask for the lists again, so prices and states come from the server each time.
 */
#include "Classes/guild/hall/legion_skills.h"

#include "Classes/net/records/guild/legion_requests.h"
#include "Classes/net/records/guild/legion_responses.h"

bool LegionSkills::init() {
    if (!LegionUpgradePage::init()) return false;
    onReply({{LLookSKillResponse::kCode, &LegionSkills::HandleLookSkills},
             {LResearchSKillResponse::kCode, &LegionSkills::lookSkills},
             {LStudySKillResponse::kCode, &LegionSkills::lookSkills}});
    lookSkills();
    return true;
}

void LegionSkills::lookSkills() {
    request(LLookSKillResponse::kCode, [] { LLookSkillRequest().send(); });
}

// While the list is awaited, its rows show prices that are past.

void LegionSkills::researchSkill(u32 skillId) {
    if (requests.isWaiting(LLookSKillResponse::kCode)) return;
    request(LResearchSKillResponse::kCode, [skillId] { LResearchSKillRequest(skillId).send(); });
}

void LegionSkills::studySkill(u32 skillId) {
    if (requests.isWaiting(LLookSKillResponse::kCode)) return;
    request(LStudySKillResponse::kCode, [skillId] { LStudySKillRequest(skillId).send(); });
}

void LegionSkills::HandleLookSkills(NetDataPackage* package) {
    static constexpr const char* kOwnCostKey[] = {"210"};
    const RowKind research{"3", "ResearchSKillItem", "5", kGuildCostKeys,
                           std::bind_front(&LegionSkills::researchSkill, this)};
    const RowKind study{"4", "StudySkillItem", "6", kOwnCostKey, std::bind_front(&LegionSkills::studySkill, this)};
    const LegionSkillLists& lists = readLegionReply<LLookSKillResponse>(package).body;
    // After a failed reply the rows that show are left as they are.
    if (package->failed()) return;
    const std::size_t researched = lists.research.size();
    // Both lists share one run of rows: with 3 to research and 2 to study, rows 0 to 2 are
    // research and row 3 is study[0].
    for (std::size_t i = 0; const Widget& row : ShowPage(lists.figures, researched + lists.study.size())) {
        if (i < researched)
            fillRow(row, lists.research[i], research);
        else
            fillRow(row, lists.study[i - researched], study);
        ++i;
    }
}
