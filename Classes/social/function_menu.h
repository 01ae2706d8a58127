#pragma once

#include <string>
#include <vector>

#include "Classes/net/records/guild/legion_member.h"
#include "Classes/ui/kit/panel.h"
#include "Classes/ui/panel/close_child.h"
#include "Classes/ui/panel/panel_listener.h"

struct FunctionMenuItem {
    int id = 0;
    std::string actionName;  // not empty: the menu's listener carries the entry out
    std::string caption;     // never shown
    int value = -1;          // what the listener gets as action data; with -1 the id
};

/// The list of actions that pops up on another player:
///
///     using enum FunctionMenu::Function;
///     showAbove(FunctionMenu::ofPlayer(FunctionMenu::kOfChat, {kChat, kLookAt, kInvite}, roleId, name, touchPoint));
///
/// Who needs more begins with node(), adds entries, calls createMenu, and then names the player and places the box.
class FunctionMenu : public Panel, public ActionListener, private CloseChildListner {
  public:
    /// An entry's label is the text 10000 + id of table 0. Other ids only close the menu.
    enum Function {
        kChat = 0,
        kLookAt = 1,
        kWriteMail = 2,
        kBefriend = 3,
        kBlacklist = 4,
        kInvite = 5,
        kDeleteFriend = 6,  // for the listener
        kDismiss = 7,
        kMakeLeader = 8,
        kUnblock = 10,  // for the listener
        kCallIntoUnderCity = 11,
        kNotice = 12,
        kLeaveUnderCity = 13,
        kKickFromGuild = 17,
        kHandOverGuild = 18,
        kOpenFriends = 20,
        kOpenSocialWindow = 21,
        kQuitGuild = 22,
        kAddFoe = 23,
        kRemoveFoe = 24,
        kInviteToRunBusiness = 26,
        kTrace = 37,
        kFollowLeader = 38,
        kQuitTeam = 39,
        kAppoint = 40,
        kSummon = 42,
        kSendLocation = 43,
        kLookAtMate = 44,
    };
    enum Type : char { kOfFriends = 1, kOfChat = 3, kOfUnderCity, kOfMap, kOfStrangers, kOfMembers, kOfFoes };

    static FunctionMenu* node();  // in the pool
    /// Built, and placed at a world point.
    static FunctionMenu* ofPlayer(Type type, const std::vector<int>& entries, u32 roleId, const std::string& name,
                                  const engine::Point& at);
    ~FunctionMenu() override;

    void addMenu(int id, const std::string& actionName = "");
    /// Shows the entries added so far. The listener may be null; unless it is a panel, it outlives the menu.
    void createMenu(char type, ActionListener* listener);

    void setName(const std::string& name) { name_ = name; }
    void setId(u32 roleId) { id_ = roleId; }
    void setLegionMemberData(const ME& member) { legionMember_ = member; }
    /// The post of the hero, which the first button of the appointment menu hands over.
    void updateMasterMenuName(const std::string& text) { masterMenuName_ = text; }

    /// The box's upper left corner goes to a world point, as far as the right and the lower edge allow.
    void setXY(const engine::Point& point);
    /// The middle of its upper edge goes to a point, counted from the screen's upper left.
    void setLayerCenter(const engine::Point& point) { placeBox(point, 0.5f); }

    void doFunction(int id);
    void itemAction(UIComponent* source, ActionEvent* event) override;
    void setClosedEvent() override;

    // Only kept: nothing in the game calls these.
    void setLayerLeft(const engine::Point& point) { placeBox(point, 0); }  // the left end of that edge
    void addMenuCustom(int id, const std::string& caption, const std::string& actionName, u16 value);
    [[nodiscard]] int getOptionCount() const { return static_cast<int>(items_.size()); }
    void setUnitId(u64 /*id*/) {}
    void setMenuManage(MenuManage* /*manage*/) {}

  private:
    FunctionMenu();
    void addRow(Widget row, std::size_t index);
    void placeBox(const engine::Point& point, float anchorX) const;
    void choose(FunctionMenuItem item);
    void tellListener(const std::string& actionName, int data);
    void closed(void* data) override;

    bool actOnPlayer(int id);
    bool actOnTeam(int id);
    bool actOnGuild(int id);
    void blacklist();
    void addFoe();
    void writeMail();
    void appoint();
    void confirm(const Text& question, const char* yes);
    bool answer(const std::string& actionName);
    void kickFromGuild();

    void onTraced(NetDataPackage* reply);

    std::vector<FunctionMenuItem> items_;
    PanelListener<ActionListener> listener_{nullptr};
    std::string name_;
    std::string masterMenuName_;
    ME legionMember_;
    u32 id_ = 0;
    char menuType_ = 0;
};
