#pragma once

#include <optional>

#include "Classes/ui/kit/panel.h"
#include "Classes/welfare/achievements/achievement_page.h"
#include "Classes/welfare/achievements/title_page.h"

/// The screen of achievements and titles. It opens on the achievements that the store holds.
class KXAchievementAndTitle : public Panel, public OneOfAKind<KXAchievementAndTitle> {
  public:
    enum eATType { kAchievements, kTitles };

    /// The open one, or a new one in the pool; null without its layout.
    static KXAchievementAndTitle* node();

    bool init() override;
    /// Shows a page, drawn anew.
    void updateListData(eATType page);
    using Panel::onTouchInUE;
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;

  private:
    KXAchievementAndTitle() = default;
    void markShownPage() const;
    void onAchievements(NetDataPackage* package);
    void onTitles(NetDataPackage* package);

    // Both are there once the layout is.
    std::optional<AchievementPage> achievements_;
    std::optional<TitlePage> titles_;
};
