#pragma once

#include "Classes/guild/legion_notify_center.h"
#include "Classes/guild/window/legion_page.h"
#include "Classes/net/records/guild/legion_responses.h"
#include "Classes/ui/kit/pager.h"

/// The guild's members, twelve to a page. A tap on one offers what the server lets the player do with him.
class LegionMembers : public LegionPage, public OneOfAKind<LegionMembers>, private ILegionUIHandler {
  public:
    static LegionMembers* node(LegionNotifyCenter* center) { return initPanel(new LegionMembers(center)); }
    bool init() override;
    void setUIAppearEffect() override;
    void refresh() override { pages_.refresh(); }

    void MembersPage(int page) { pages_.fetch(page); }
    /// The name of the player's own post; empty until a page has had his row.
    [[nodiscard]] const std::string& getLegionMasterPosStr() const { return ownPost_; }
    [[nodiscard]] static Text presenceOf(const ME& member);

    // Only kept: nothing in the game calls these.
    void updateMemberCheck() {}  // of those who wait for an answer: the page's red point tells
    void ReloadMembers() { MembersPage(1); }

  private:
    explicit LegionMembers(LegionNotifyCenter* center) : news_(center, this) {}
    void onUIHandler(_LegionUIType type, int value) override;
    [[nodiscard]] bool may(LegionMembersPage::Right right) const { return rights_[right] != 0; }

    void HandleMembersPage(NetDataPackage* package);
    void ShowPageEx(const LegionMembersPage& page);
    void CreateLegionItem(Widget row, const ME& member);
    void showRights() const;
    void resetItemCheckState() const;
    void showBattleChoice() const;
    void showBattleMark(Widget row) const;
    void openApplicants();
    void openInvitation();
    void askToLeave();
    void choose(const ME& member, Widget toggle) const;
    void createMenuTop(const ME& member, const engine::Point& at) const;
    void onAppointed(NetDataPackage* package);

    LegionSubscription news_;
    Pager pages_;
    std::array<u8, 7> rights_{};
    std::string ownPost_;
};
