/*
 * Declares a panel that takes a packet for its list and one parsed announcement for its page, and
 * hears taps on links itself. The listener is a private base, so outside code can't use the panel
 * as one.
 */
#pragma once

#include <vector>

#include "Classes/ui/kit/steady_panel.h"
#include "Classes/ui/text/text_link_listener.h"
#include "Classes/welfare/activities/announcements.h"

/// The board of the server's announcements, a tab for each.
class AnnouncementUI : public SteadyPanel, private TextLinkListener {
  public:
    static AnnouncementUI* node() { return initPanel(new AnnouncementUI); }

    bool init() override;
    void onExit() override;

  private:
    AnnouncementUI() = default;
    void showList(NetDataPackage* package);
    void showNotify(const stAnnoucement& announcement);
    void textLink(const std::string& link, engine::Point) override;
};
