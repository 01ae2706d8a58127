#pragma once

#include <vector>

#include "Classes/ui/kit/requests.h"
#include "Classes/ui/kit/widget.h"

struct sAchievementSubInfo;

/// The achievements of one category, drawn from the store. The panel, its widgets and its requests outlive the page.
class AchievementPage {
  public:
    AchievementPage(Widget panel, Widget ui, Requests& requests);

    void updateAchievementList(bool toTop = true);

  private:
    void askForCategory(u32 id);
    void markShownCategory() const;
    void renew();
    void updateAchievementMainTypeTip() const;
    void fillRow(Widget row, const sAchievementSubInfo& achievement);
    void claim(u32 subId);
    void onClaimed(NetDataPackage* package);

    const Widget panel_;
    const Widget ui_;
    Requests& requests_;
    std::vector<Widget> categories_;  // their tabs, whose user tags are the ids
};
