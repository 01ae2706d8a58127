/*
 * Shows the figures of one record and asks the server to raise the guild. node() writes the
 * figures whether the panel was open already or is new, and a good reply brings another record
 * that goes through the same updateUpLevelInfo, so the panel stays open with the new figures. The
 * request takes no arguments.
 */
#include "Classes/guild/growth/kx_legion_up_level.h"

#include "Classes/guild/guild_widgets.h"
#include "Classes/net/records/guild/legion_requests.h"
#include "Classes/net/records/guild/legion_responses.h"

namespace {

const PanelLayout kGuildLevelLayout{"pelk_zongmen/ui_zongmenshengji-1.gui.xml",
                                    {"icon1", "icon2", "p2", "xh2", "sj1", "gb"}};
constexpr TextId kGuildRaised{24, 216};
constexpr TextId kGuildNotRaised{5, 141};
constexpr engine::Size kLevelGlowSize{254, 233};

}  // namespace

KXLegionUpLevel* KXLegionUpLevel::node(const sLegionUpLevelInfo& info) {
    KXLegionUpLevel* const panel = getInstance() ? getInstance() : initPanel(new KXLegionUpLevel);
    // A panel that couldn't be set up has no widgets to fill, and the caller gets null.
    if (panel) panel->updateUpLevelInfo(info);
    return panel;
}

bool KXLegionUpLevel::init() {
    if (!openWindow(kGuildLevelLayout)) return false;
    ui["kuang1"].disable();
    onTap({{"gb", &Panel::setClosedEvent},
           {"sj1", [this] { requestQuietly(LLegionUpLevelResponse::kCode, [] { LLegionUpLevelRequest().send(); }); }}});
    onReply({{LLegionUpLevelResponse::kCode, &KXLegionUpLevel::onRaised}});
    return true;
}

void KXLegionUpLevel::updateUpLevelInfo(const sLegionUpLevelInfo& info) const {
    ui["zmtext1"].setText(info.firstValue);
    ui["icon1"].setPicture(guildPicture("zongmen/", info.currentIconId));
    ui["tex3"].setText(info.currentText);
    ui["d4"].setText(info.currentNumber);
    ui["icon2"].setPicture(guildPicture("zongmen/", info.nextIconId));
    ui["next2"].setText(info.nextText);
    ui["c4"].setText(info.nextNumber);
    ui["xh2"].setText(info.lastValue);
}

void KXLegionUpLevel::onRaised(NetDataPackage* package) const {
    const auto& reply = readLegionReply<LLegionUpLevelResponse>(package);
    // The notice depends on reply.ok alone, while the figures below also need a package that was
    // read whole.
    warn(reply.ok ? kGuildRaised : kGuildNotRaised);
    if (!reply.ok || package->failed()) return;
    updateUpLevelInfo(reply.body);
    const Widget card = ui["p2"];
    engine::Node* const glow = card.playUiEffect("shuxingkuang_glow").node();
    if (!glow) return;
    // The effect is stretched from its own 254 by 233 to the size of the card, each way by itself:
    // a card 508 wide and 233 high gives the scales 2 and 1.
    glow->setScaleX(card.size().width / kLevelGlowSize.width);
    glow->setScaleY(card.size().height / kLevelGlowSize.height);
}
