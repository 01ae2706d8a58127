#pragma once

#include <string>

#include "Classes/ui/kit/panel.h"

/// The bag, out of which an item's detail puts a link into the open room's input.
class SelectItem : public Panel {
  public:
    /// Details open with the manager.
    static SelectItem* node(MenuManage* manage) { return initPanel(new SelectItem(manage)); }

    // Both close the picker, also when no room is open.
    void addItem(u64 id, const std::string& name, int rgb, bool worn);
    void addPet(u64 id, const std::string& name, int rgb);

  private:
    explicit SelectItem(MenuManage* manage) : manage_(manage) {}
    bool init() override;

    MenuManage* const manage_;
};
