#pragma once

/// Hears that the time of a dialog has run out, by the dialog's event.
class PopUpTimeOverListener {
  public:
    virtual void timeOver(int event) = 0;

  protected:
    ~PopUpTimeOverListener() = default;
};
