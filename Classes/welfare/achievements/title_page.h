#pragma once

#include "Classes/ui/kit/requests.h"
#include "Classes/ui/kit/widget.h"

namespace engine {
class DigitLabel;
}
struct sTitleInfo;

/// The titles, the hero who wears one, and the finger that leads a role to its first. Drawn from the store. The panel,
/// its widgets and its requests outlive the page.
class TitlePage {
  public:
    TitlePage(Widget panel, Widget ui, Requests& requests);

    /// The player has asked for the page.
    void onTabTouched() const;
    void updateTitleList();

  private:
    void fillRow(Widget row, const sTitleInfo& title);
    void showHero() const;
    void showWornPicture(u32 pictureId);
    void updateTitleInfo(u32 titleId);
    void mutexCheckState(u32 titleId) const;
    void showWearToggle() const;
    void showAgreed() const;
    void wearOrTakeOff();
    void activeTitle(NetDataPackage* package);
    void CheckFirst() const;
    void onTitleObtained(NetDataPackage* package) const;

    const Widget panel_;
    const Widget ui_;
    const Widget wearToggle_;  // rows have widgets of these two names too
    const Widget wornPicture_;
    Requests& requests_;
    engine::DigitLabel* const digits_;  // in the layout; null without their picture
    u32 chosenId_ = 0;
    u32 wornPictureId_ = 0;  // 0 at first: the layout's own picture
};
