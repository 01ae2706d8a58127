#pragma once

#include <optional>

#include "Classes/ui/kit/panel.h"

/// Which channels the server delivers, and whose voice messages play by themselves. The first it keeps when "close" is
/// tapped; the second goes into a file of the device however the panel closes.
class ChannelSetting : public Panel {
  public:
    static ChannelSetting* node() { return initPanel(new ChannelSetting); }

    // Between the file and the chat model.
    static void loadVoiceConfig();
    static void saveVoiceConfig();

    void onExit() override;

  private:
    ChannelSetting() = default;
    bool init() override;
    void onSettings(NetDataPackage* reply);
    void onStored(NetDataPackage* reply);
    void updateImage(bool shown) const;
    void setVoiceButton() const;
    void colourLabel(int number) const;
    void storeSwitches();

    std::optional<u32> channelMask_;  // none until the server has told it
    bool extraSwitch_ = false;
};
