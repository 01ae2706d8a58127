#pragma once

#include "Classes/net/records/guild/legion_member.h"
#include "Classes/ui/kit/panel.h"

class LegionMembers;

/// Those who want to join, to be approved or refused. A child of the members' page.
class LegionCheck : public PanelPart {
  public:
    static LegionCheck* node(LegionMembers* owner) { return initPanel(new LegionCheck(owner)); }
    bool init() override;

    static void CheckPage();  // asks for the list
    // The row goes at once; a refusal brings the list anew.
    void Approve(u32 roleId) { decide(roleId, /*approve=*/true); }
    void refuse(u32 roleId) { decide(roleId, /*approve=*/false); }
    void AllApprove();
    void AllRefuse();

  private:
    explicit LegionCheck(LegionMembers* owner) : owner_(owner) {}
    void GetPageNode();
    void CreateLegionItem(Widget row, const ME& applicant);
    void decide(u32 roleId, bool approve);
    void close();

    void HandleCheckPage(NetDataPackage* package);
    void HandleApprove(NetDataPackage* package);
    static void HandleAll(NetDataPackage* package);

    LegionMembers* const owner_;
    std::vector<ME> applicants_;  // who haven't been answered
};
