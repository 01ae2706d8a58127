#pragma once

#include "Classes/ui/popup/dialog_event.h"

/// Hears that the time of a dialog has run out, by what it asked.
class PopUpTimeOverListener {
  public:
    virtual void timeOver(DialogEvent event) = 0;

  protected:
    ~PopUpTimeOverListener() = default;
};
