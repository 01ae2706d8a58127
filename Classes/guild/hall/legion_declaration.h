#pragma once

#include "Classes/guild/legion_notify_center.h"
#include "Classes/ui/kit/panel.h"
#include "Classes/ui/text/text_input_area_ui.h"

class ComboxTextInputArea;

/// What the guild says of itself, as its NPC keeps it.
class LegionDeclaration : public Panel, private TextInputUIListener, private ILegionUIHandler {
  public:
    /// It shows itself.
    static LegionDeclaration* node(bool editable, const std::string& text, u64 npcId, LegionNotifyCenter* center);
    ~LegionDeclaration() override;
    bool init() override;
    void setClosedEvent() override;

  private:
    LegionDeclaration(u64 npcId, LegionNotifyCenter* center) : npcId_(npcId), news_(center, this) {}
    void onUIHandler(_LegionUIType type, int value) override;
    void textChange() override { UpdatePageInfo(); }
    void doDeleteBackward() override { UpdatePageInfo(); }
    void showText(const std::string& text);
    void UpdatePageInfo();
    void ModifyDecla();
    void HandleModifyDecla(NetDataPackage* package);

    const u64 npcId_;
    LegionSubscription news_;
    ComboxTextInputArea* area_ = nullptr;
    std::string sent_;  // the last text that was to be stored
};
