/*
 * Shows the guild's record and lets the player rewrite its announcement. A tap sends a request,
 * and the handler of the reply opens a panel or asks for the record anew, which comes back through
 * onInfo into updateLegionInfo. The announcement has a state of its own: the area's text,
 * shownNotice_ as last received, and writing_ while the keyboard is open. hasDraft() weighs the
 * three, so that a new record doesn't wipe out what he writes.
 */
#include "Classes/guild/window/kx_legion_info.h"

#include "Classes/guild/growth/kx_legion_donate.h"
#include "Classes/guild/growth/kx_legion_manager.h"
#include "Classes/guild/growth/kx_legion_up_level.h"
#include "Classes/guild/legion_help.h"
#include "Classes/net/records/guild/legion_requests.h"
#include "Classes/net/records/guild/legion_responses.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/text/combox_text_input_area.h"
#include "engine/base/utf8.h"

namespace {

const PanelLayout kGuildInfoLayout{"pelk_zongmen/ui_zongmenxinxi-1.gui.xml",
                                   {"icon", "text2", "comment", "sl1", "xggg", "sj", "zjgx", "zongmenjiangli",
                                    "huoyuepaihang", "huoyuedi1", "paimchakan", "gundong101", "diaoyong101"}};
constexpr TextId kNoticeChanged{24, 109};
constexpr std::size_t kNoticeBytes = 200;
enum InfoPageCode : u16 { kDonationOffer = 0x38AF, kGuildAward = 0x38B8 };

void openBuildings(NetDataPackage* package) {
    sLegionManagerData buildings;
    buildings.read(package);
    if (package->failed()) return;
    KXLegionManager* const panel = KXLegionManager::node();
    showPanel(panel);
    if (panel) panel->updateManagerData(buildings);
}

void openDonation(NetDataPackage* package) {
    sLegionContributeInfo offer = readLegionDonation(package);
    if (package->failed()) return;
    // The offer goes to the store first, since neither an open panel nor a new one is handed it.
    store().legionContribute = std::move(offer);
    if (KXLegionDonate* const open = KXLegionDonate::getInstance()) return open->updateDonateInfo();
    showPanel(KXLegionDonate::node());
}

void openLevelUp(NetDataPackage* package) {
    const sLegionUpLevelInfo& info = readLegionReply<LPreLegionUpLevelResponse>(package).body;
    if (!package->failed()) showPanel(KXLegionUpLevel::node(info));
}

}  // namespace

KXLegionInfo::~KXLegionInfo() {
    // init() gave the area a bare pointer to this page; an area that outlives the page must not
    // call through it.
    if (notice_) notice_->inputListener = nullptr;
}

bool KXLegionInfo::init() {
    if (!openPart(kGuildInfoLayout)) return false;
    ui["nrk"].disable();
    onTap({{"xggg", &KXLegionInfo::sendNotice},
           {"sj", [] { KXSenderHandler::reqLegionManagerInfo(); }},
           {"zjgx", [] { KXSenderHandler::reqLegionContributeInfo(); }},
           {"zongmenjiangli", [this] { requestQuietly(kGuildAward, KXSenderHandler::reqLegionAward); }}});
    const auto askAnew = [](NetDataPackage* reply) {  // for the funds, the level and the hero's merit
        if (reply->getResult() == 0) LGetInfoRequest().send();
    };
    onReply({{KXLegionDonate::kReply, askAnew},
             {LUpdateDemesneResponse::kCode, askAnew},
             {LLegionUpLevelResponse::kCode, askAnew},
             {LModifyAnnounResponse::kCode, &KXLegionInfo::onNoticeStored},
             {LGetInfoResponse::kCode, &KXLegionInfo::onInfo},
             {kGuildAward, &KXLegionInfo::onAward},
             {LLookDemesneResponse::kCode, &openBuildings},
             {kDonationOffer, &openDonation},
             {LPreLegionUpLevelResponse::kCode, &openLevelUp}});
    notice_ = addTextArea(ui["comment"], kParchment);
    if (notice_) notice_->inputListener = this;
    // Locked until a record says that he may edit; updateLegionInfo unlocks it.
    Widget(notice_).disable();
    keyboard_.watch(notice_, [this](bool open) {
        // This falls before the text is sent, so that onNoticeStored may show the stored text when
        // the reply comes.
        writing_ = open;
        if (!open) sendNotice();
    });
    ui["sl3"].setText(kNoticeBytes);
    ranking_.attach(ui, requests);
    return true;
}

void KXLegionInfo::onInfo(NetDataPackage* package) {
    if (refused(package)) return;
    const sLegionInfo& info = readLegionReply<LGetInfoResponse>(package).body;
    if (!package->failed()) updateLegionInfo(info);
}

void KXLegionInfo::updateLegionInfo(const sLegionInfo& info) {
    ui["zhezhao"].hide();
    ui["icon"].setPicture(guildPicture("zongmen1/", info.iconId));
    ui["text2"].setText(info.name);
    ui["text8"].setText(info.secondText);
    ui["text10"].setText(info.thirdText);
    ui["text12"].setText(info.firstCount);
    ui["text14"].setText(info.secondCount);
    // The values are crosswise, unlike the counts above: text16 takes the second and text18 the
    // first.
    ui["text16"].setText(info.secondValue);
    ui["text18"].setText(info.firstValue);
    ui["zmzmiaoshu"].setText(info.description);
    ui["zmzmiaoshu222"].setText(info.secondDescription);
    ui["sj"].show(info.canLevelUp);
    ui["zongmenjiangli"].show(info.hasReward);
    // A record also comes after a donation or an award, so a draft stays, and its byte count with
    // it.
    if (!hasDraft()) showNotice(info.announcement);
    const bool mayEdit = info.canEditAnnouncement != 0;
    Widget(notice_).enable(mayEdit);
    ui["xggg"].show(mayEdit);
}

void KXLegionInfo::onAward(NetDataPackage* package) {
    // The name lies before the count in the package. As two arguments of one call, the order of
    // the reads would be open.
    const ServerText name = package->popString();
    const u32 count = package->popU32();
    ask({.text = kGuildWorkPaid(name, count), .okOnly = true, .priority = 2});
    LGetInfoRequest().send();  // it tells whether there is another award
}

// ---- The announcement ----

bool KXLegionInfo::hasDraft() const { return writing_ || (notice_ && notice_->getString() != shownNotice_); }

void KXLegionInfo::showNotice(const std::string& text) {
    ui["sl1"].setText(text.size());
    if (!notice_) return;
    notice_->setString(text);
    // Read back from the area, because a text that it holds differently would otherwise pass for a
    // draft.
    shownNotice_ = notice_->getString();
}

void KXLegionInfo::textChange() {
    const std::string text = notice_->getString();
    // The limit counts bytes, not characters: 200 plain letters fit, but of three-byte characters
    // only 66, which make 198.
    const std::string kept(engine::utf8::firstBytes(text, kNoticeBytes));
    if (kept.size() < text.size()) notice_->setString(kept);
    ui["sl1"].setText(kept.size());
}

/// The keyboard closes with the page, and that stores what he has changed. Nobody hears it any more.
void KXLegionInfo::onExit() {
    // writing_ is cleared first because it alone would make hasDraft() true. What is left to send
    // is a text that differs from shownNotice_, and only while he has a guild.
    if (std::exchange(writing_, false) && store().guildId != 0 && hasDraft()) sendNotice();
    LegionPage::onExit();
}

// Sends what the area holds, empty or unchanged as well. shownNotice_ waits for the reply.
void KXLegionInfo::sendNotice() const {
    if (notice_) LModifyAnnounRequest(notice_->getString()).send();
}

void KXLegionInfo::onNoticeStored(NetDataPackage* package) {
    const std::string& stored = readLegionReply<LModifyAnnounResponse>(package).body;
    // If he is writing again by now, his text stays and shownNotice_ keeps the older one.
    if (!package->failed() && !writing_) showNotice(stored);
    warn(kNoticeChanged);
}
