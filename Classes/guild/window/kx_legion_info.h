#pragma once

#include "Classes/guild/guild_widgets.h"
#include "Classes/guild/window/legion_page.h"
#include "Classes/guild/window/vitality_ranking.h"
#include "Classes/ui/text/text_input_area_ui.h"

/// The first page of the guild's window: its figures and its announcement, and the ways to buildings and donations.
class KXLegionInfo : public LegionPage, public OneOfAKind<KXLegionInfo>, private TextInputUIListener {
  public:
    static KXLegionInfo* node() { return getInstance() ? getInstance() : initPanel(new KXLegionInfo); }
    ~KXLegionInfo() override;
    bool init() override;
    void onExit() override;

    void updateLegionInfo(const sLegionInfo& info);

  private:
    void textChange() override;
    void doDeleteBackward() override { textChange(); }
    void showNotice(const std::string& text);
    /// The player has an announcement that isn't stored: he writes it, or it was refused.
    [[nodiscard]] bool hasDraft() const;
    void sendNotice() const;

    void onNoticeStored(NetDataPackage* package);
    void onInfo(NetDataPackage* package);
    void onAward(NetDataPackage* package);

    ComboxTextInputArea* notice_ = nullptr;  // null where the layout has no room for it
    std::string shownNotice_;                // the last one from the server, as the area holds it
    bool writing_ = false;
    KeyboardWatch keyboard_;
    VitalityRanking ranking_;
};
