#pragma once

#include "Classes/ui/kit/panel.h"
#include "Classes/ui/text/text_link_listener.h"

/// The rules of the war-god tower. Their links open in the browser.
class KXWizardHelpUI : public Panel, private TextLinkListener {
  public:
    static KXWizardHelpUI* node() { return initPanel(new KXWizardHelpUI); }
    bool init() override;

  private:
    void textLink(const std::string& link, engine::Point) override;
};
