/*
 * Asks the server for the list of gifts, shows it in a fixed window and offers either the claim or
 * the download, whichever the reply permits. The panel requests the list as it opens and fills its
 * slots when the answer arrives. A confirmed download puts the list of packs into the store and
 * changes to the download scene; the reply to a claim closes the panel.
 */
#include "Classes/download/sliced_down_reward.h"

#include "Classes/app/main_controller.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/panel/openers.h"

namespace {

// The first digit is the slot, 1 to 6, and the second the widget in it: "42" and "43" belong to
// slot 4. onUpdateUI() computes the same names.
const PanelLayout kDownloadGiftLayout{
    "kuang/ui_gengxinyouli.gui.xml",
    {"12", "13", "22", "23", "32", "33", "42", "43", "52", "53", "62", "63", "b1", "b2", "close"}};
constexpr int kGiftSlots = 6;
constexpr TextId kLoadForAGift{0, 228};
enum GiftCode : u16 { kGiftDetail = 0x5319, kGiftClaimed = 0x531B };

const PanelOpener kDownloadGiftOpener{"SlicedDownReward", [](const OpenerArgs&) { return SlicedDownReward::create(); }};

}  // namespace

void SlicedDownItem::read(NetDataPackage* package) {
    // The fields are read in the order of the arguments, which therefore has to match the packet.
    readFields(package, number1, number2, byte1, number3, byte2, text);
}

void SlicedDownRewardDetail::read(NetDataPackage* package) {
    accessState = package->popAnByte();
    items.clear();
    // Stops at the first failed read. Otherwise a cut-off packet with a count of 60000 would add
    // that many empty items.
    for (u16 left = package->popU16(); left > 0 && !package->failed(); --left) items.emplace_back().read(package);
}

bool SlicedDownReward::init() {
    if (!openWindow(kDownloadGiftLayout)) return false;
    // Neither button may be touched before the reply tells which one applies. A state other than 0
    // or 1 leaves both hidden.
    ui.hideAll({"b1", "b2"});
    onTap({{"b1", &SlicedDownReward::reqClaimReward}, {"b2", &SlicedDownReward::offerDownload}});
    onReply({{kGiftDetail, &SlicedDownReward::onDetail}, {kGiftClaimed, &SlicedDownReward::setClosedEvent}});
    reqRewardDetail();
    return true;
}

void SlicedDownReward::reqRewardDetail() { request(kGiftDetail, KXSenderHandler::reqSlicedDownList); }

void SlicedDownReward::reqClaimReward() { request(kGiftClaimed, KXSenderHandler::reqSlicedDownClaim); }

void SlicedDownReward::onDetail(NetDataPackage* package) {
    SlicedDownRewardDetail detail;
    detail.read(package);
    if (!package->failed()) onUpdateUI(detail);
}

void SlicedDownReward::onUpdateUI(const SlicedDownRewardDetail& detail) {
    ui["b1"].show(detail.isClaimAccess());
    ui["b2"].show(detail.isDownloadAccess());
    for (int slot = 1; const SlicedDownItem& item : detail.items) {
        ui.at("", slot * 10 + 2).clearAll();
        ui.at("", slot * 10 + 3).setText(item.text);
        // Further items are dropped, since the layout has no widgets for a seventh slot.
        if (++slot > kGiftSlots) break;
    }
}

void SlicedDownReward::offerDownload() {
    const s64 bytes = store().needToDownloadAllOthersRes();
    if (bytes == 0) return;
    // The list is copied when the question is asked and put back on yes, so that what is fetched
    // is what the size in the text was meant for.
    ask({.text = kLoadForAGift(bytes >> 20), .yes = [packs = store().downloadResList] {
             store().downloadResList = packs;
             MainController::getInstance()->changeToSlicedDownloadScene();
         }});
}
