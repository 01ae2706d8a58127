#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "Classes/hud/parts/hud_nodes.h"
#include "Classes/world/red_points.h"

namespace engine {
class Label;
}

/// The two rows of buttons at the minimap, each of which is there only while it is of use. The first holds those of
/// dungeons, four in a line; the second those that ask for an answer. They stand in the order of their coming, from the
/// right.
class FunctionRows : public HudPart {
  public:
    enum Button {
        kTempBag,
        kFeats,
        kScore,
        kBuffs,
        kQuitDungeon,
        kDungeonRank,
        kMail,  // the first of the second row
        kAuction,
        kInvitation,
        kWeaponUnlock,
        kButtonCount
    };

    using HudPart::HudPart;

    void createFunctionBtn();
    [[nodiscard]] ImageButton* button(Button which) const { return buttons_[which]; }  // null where the map has none
    [[nodiscard]] engine::Size buttonSize() const { return funcBtnSize_; }
    /// Its top right corner on the HUD; (0, 0) without it.
    [[nodiscard]] engine::Point placeOf(Button which) const;

    /// Does what the button of this action does, whether it is there or not. False when none has it.
    bool press(std::string_view action);

    void setFunctionBtnVisible(ImageButton* button, bool visible);
    void functionBtnMove(bool expanded);

    void checkTeamAuctionBtn();  // each frame
    /// Below 0 there is no auction; at 0 it has no time to show.
    void showAuctionTime(int seconds);
    void updateWeaponUnlockState();
    void toggleDungeonRank();
    void addQuitDungeon();  // unless it is there
    /// A count that has grown waits for the spoils to land: updateTeampBagNum.
    void setTempBagNum(int count);
    void updateTeampBagNum();

  private:
    struct Row {
        engine::Node* node = nullptr;
        std::vector<ImageButton*> shown;
    };
    struct RowPlaces {
        engine::Point first;
        engine::Point second;
    };

    ImageButton* add(Button which);
    void createMailBtn();
    void createTeamAuction();
    void createTeamInvite();
    void createQuitDungeon();
    void createDungeonRank();
    void createTempBag();
    void createBigWorldButtons();
    void resortFunctionBtn(const Row& row, bool wrap) const;
    [[nodiscard]] RowPlaces rowPlaces(bool expanded) const;
    void resetBtnNodePostion(bool expanded);

    std::array<ImageButton*, kButtonCount> buttons_{};
    Row funcBtnRow1_;
    Row funcBtnRow2_;
    engine::Size funcBtnSize_;
    engine::Point bigWorldHelpPos_;
    engine::Label* auctionTime_ = nullptr;
    int auctionSeconds_ = -1;
    RedPointHost mailPoint_;
    RedPointHost scorePoint_;
};
