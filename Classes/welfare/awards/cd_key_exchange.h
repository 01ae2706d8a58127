#pragma once

#include "Classes/ui/kit/requests.h"
#include "Classes/ui/kit/timer.h"
#include "Classes/ui/text/common_input_component.h"

/// Takes a gift code in an NPC's dialogue. It has no button to close it: it goes with the panel that it was opened
/// over.
class CDKeyExchange : public CommonInputComponent {
  public:
    static CDKeyExchange* node();  // in the pool; null without its layout

    bool init() override;
    void setFather(MenuController* father) override;
    void onReceived(NetDataPackage* package) override;
    using CommonInputComponent::onTouchInUE;
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;

    [[nodiscard]] std::string getTitle() override;
    [[nodiscard]] std::string getPlaceHolder() override;
    [[nodiscard]] std::string getDescription() override;
    [[nodiscard]] std::string getButtonName() override;

  private:
    CDKeyExchange() = default;

    Requests requests_;
    Timer dialogueWatch_;
};
