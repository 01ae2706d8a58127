#pragma once

#include "Classes/ui/kit/panel.h"

/// Explains one group of attributes: 0 those of the fight, 1 the basic ones, 2 the sins. It grows from the last touch.
class EquipAttributeShow : public Panel, public OneOfAKind<EquipAttributeShow> {
  public:
    static EquipAttributeShow* node(int page) { return initPanel(new EquipAttributeShow(page)); }

    void setUIAppearEffect() override;

  private:
    explicit EquipAttributeShow(int page) : page_(page) {}
    bool init() override;

    const int page_;
};
