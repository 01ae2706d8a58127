#pragma once

#include "Classes/ui/kit/panel.h"

class PersonalDetailResponse;

/// The hero's detailed attributes, as one reply brought them.
class PeresonalDetail : public Panel {
  public:
    static PeresonalDetail* node(const PersonalDetailResponse& details);

  private:
    PeresonalDetail() = default;
    bool init() override;
    void showInfo(const PersonalDetailResponse& details) const;
};
