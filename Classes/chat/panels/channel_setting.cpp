/*
 * Lets the player choose which channels reach him and which voice messages play by themselves. The
 * two halves take separate paths. The channel switches start hidden, are filled from the server's
 * mask in onSettings, and go back as one mask when "close" is tapped; the panel then waits for
 * onStored. The voice switches write straight into ChatData's autoPlay, which is read from an ini
 * file in init and written back in onExit.
 */
#include "Classes/chat/panels/channel_setting.h"

#include "Classes/chat/chat_data.h"
#include "Classes/combat/panels/auto_fight_ui.h"
#include "Classes/net/kx_sender_handler.h"
#include "kxtek/files/file_control.h"
#include "kxtek/files/ini.h"
#include "kxtek/layout/component.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kChannelSettingLayout{"talking/ui_liaotian_shezhi-1.gui.xml",
                                        {"dicheng", "button2", "bofang1", "close"}};

enum ChannelSettingCode : u16 { kChannelsStored = 0x4401, kChannelSettings = 0x4403 };
constexpr TextId kTheSettings{0, 57};
constexpr TextId kAreStored{0, 58};
constexpr TextId kAreNotStored{0, 59};

// The switches "buttonN".
constexpr int kFirstSwitch = 2;
constexpr int kExtraSwitch = 6;

constexpr char kVoiceFile[] = "save://autovoiceplayset.ini";
constexpr char kAutoPlaySection[] = "AUTOPLAY";
constexpr struct {
    ChatChannel channel;
    const char* key;
} kAutoPlayKeys[] = {{kWorldChannel, "CHANNELTAG_WORLD"},     {kLineChannel, "CHANNELTAG_LINE"},
                     {kRegionChannel, "CHANNELTAG_MAP"},      {kTeamChannel, "CHANNELTAG_TEAM"},
                     {kPrivateChannel, "CHANNELTAG_PRIVATE"}, {kSectChannel, "CHANNELTAG_ZONGMEN"},
                     {kNationChannel, "CHANNELTAG_NATION"}};

/// A switch's user tag counts from the top bit.
u32 maskBitOf(Widget toggle) { return 0x80000000u >> (toggle.as<KXUIEComponent>()->getEditUserTag() & 31); }

}  // namespace

// A key that the file lacks counts as on for each listed channel but the world channel, which
// starts off. The writable location holds for this scope only.
void ChannelSetting::loadVoiceConfig() {
    const UserLocationScope location(kWritableLocation);
    IniSimpleToolA file;
    file.LoadFile(kVoiceFile);
    for (const auto& [channel, key] : kAutoPlayKeys)
        ChatData::getInstance()->autoPlay[channel] = file.GetBoolValue(kAutoPlaySection, key, channel != kWorldChannel);
}

void ChannelSetting::saveVoiceConfig() {
    const UserLocationScope location(kWritableLocation);
    IniSimpleToolA file;
    // The file is read before it is changed, so that entries other than these keys are still there
    // when it is saved.
    file.LoadFile(kVoiceFile);
    for (const auto& [channel, key] : kAutoPlayKeys)
        file.SetBoolValue(kAutoPlaySection, key, ChatData::getInstance()->autoPlay[channel]);
    file.SaveFile(kVoiceFile);
}

bool ChannelSetting::init() {
    if (!open(kChannelSettingLayout)) return false;
    loadVoiceConfig();
    // The mask isn't known yet, so the switches stay hidden until onSettings shows them with real
    // values.
    updateImage(/*shown=*/false);
    setVoiceButton();
    const auto switched = [this](int number) {
        colourLabel(number);
        AutoFightUI::showTickEffect(ui.at("button", number));
    };
    onTap({{"close", &ChannelSetting::storeSwitches}, {"button#", switched}});
    onReply({{kChannelSettings, &ChannelSetting::onSettings}, {kChannelsStored, &ChannelSetting::onStored}});
    KXSenderHandler::getChannelSetting();
    return true;
}

void ChannelSetting::setVoiceButton() const {
    for (std::size_t channel = kWorldChannel; channel <= kSectChannel; ++channel) {
        // The number in "bofangN" is the channel's own enum value, so the loop depends on the
        // order of ChatChannel.
        const Widget toggle = ui.at("bofang", static_cast<int>(channel));
        toggle.check(ChatData::getInstance()->autoPlay[channel]);
        toggle.onTap([toggle, channel] { ChatData::getInstance()->autoPlay[channel] = toggle.isChecked(); });
    }
}

void ChannelSetting::onExit() {
    saveVoiceConfig();
    Panel::onExit();
}

void ChannelSetting::onSettings(NetDataPackage* reply) {
    const u32 mask = reply->popU32();
    extraSwitch_ = reply->popAnByte() != 0;
    // Both values are popped first, because only then does failed() tell whether the reply was
    // long enough. A short one leaves the mask as it was, and the switches aren't shown.
    if (reply->failed()) return;
    channelMask_ = mask;
    updateImage(/*shown=*/true);
}

void ChannelSetting::updateImage(bool shown) const {
    ui["dicheng"].show(shown);
    // The switches end at the first number without a widget, so the layout must number them
    // without a gap. A switch with user tag 3 stands for bit 0x10000000. The extra switch has no
    // bit and takes its state from its own flag.
    for (int number = kFirstSwitch; const Widget toggle = ui.at("button", number); ++number) {
        toggle.show(shown).check(number == kExtraSwitch ? extraSwitch_
                                                        : (channelMask_.value_or(0) & maskBitOf(toggle)) != 0);
        ui.at("label", number).show(shown);
        colourLabel(number);
    }
}

void ChannelSetting::colourLabel(int number) const {
    ui.at("label", number).setColor(ui.at("button", number).isChecked() ? kLeafGreen : kParchment);
}

/// Channels without a switch stay as they are.
void ChannelSetting::storeSwitches() {
    // Without a mask from the server there is nothing to change, and sending one would overwrite
    // the stored settings with zeros.
    if (!channelMask_) return setClosedEvent();
    u32& mask = *channelMask_;
    for (int number = kFirstSwitch; const Widget toggle = ui.at("button", number); ++number) {
        if (number == kExtraSwitch)
            extraSwitch_ = toggle.isChecked();
        else
            mask = toggle.isChecked() ? mask | maskBitOf(toggle) : mask & ~maskBitOf(toggle);
    }
    // The panel stays open here; onStored closes it. The cast keeps the bit pattern, also when the
    // top bit is set.
    KXSenderHandler::setChannelSetting(static_cast<s32>(mask), extraSwitch_);
}

// Result 0 means stored. After another result the panel stays open, so that the player can try
// again.
void ChannelSetting::onStored(NetDataPackage* reply) {
    const bool stored = reply->getResult() == 0;
    warn(kTheSettings() + (stored ? kAreStored : kAreNotStored));
    if (stored) setClosed();
}
