#pragma once

#include "Classes/ui/kit/panel.h"

/// Holds the start-up's download back while the device is on mobile data: until the player agrees, or there is Wi-Fi.
class DownloadTip : public PanelPart {
  public:
    /// In the pool, for the download scene's layer. Null without its layout.
    static DownloadTip* node(const std::string& sizeText) { return initPanel(new DownloadTip(sizeText)); }

    bool init() override;
    void update(float dt) override;

    using PanelPart::onTouchInUE;
    void onTouchInUE(TopUIEditNode* box, KXUIEComponent* widget) override;

  private:
    explicit DownloadTip(std::string sizeText) : sizeText_(std::move(sizeText)) {}

    void addBackground();
    void confirm();
    void letDownloadBegin();

    const std::string sizeText_;
};
