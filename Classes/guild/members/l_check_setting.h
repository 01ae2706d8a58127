#pragma once

#include <optional>

#include "Classes/ui/kit/panel.h"

/// The rules for those who apply: two switches and a number, which the server keeps and applies.
class LCheckSetting : public Panel {
  public:
    static LCheckSetting* create() { return initPanel(new LCheckSetting); }
    bool init() override;
    void setClosedEvent() override { setClosed(); }

  private:
    void showInfo(NetDataPackage* package);
    void setValue(u32 value);
    void chooseValue();
    void save();
    void onSaved();

    std::optional<u32> settingValue_;  // none until the server has told the rules
};
