/*
 * Fetches the player's VIP figures and draws them above a list of articles. askForFigures sends
 * the request, onFigures stores the answer in figures_, and resetUI draws everything from there.
 * The layout is opened only by the first readable answer, so until then ui is empty. answered_
 * separates a silent server from one that replied or refused.
 */
#include "Classes/shop/recharge/recharge_ui.h"

#include <cmath>

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/shop/recharge/recharge_confirm.h"
#include "Classes/ui/kit/common_texts.h"
#include "Classes/ui/kit/rows.h"
#include "engine/base/log.h"

namespace {

const PanelLayout kVipLayout{"pelk_chongzhi/ui_chongzhi.gui.xml",
                             {"backBtn", "dangqianvip", "xiajievip", "exptiao", "end", "biaoqian1"}};
constexpr u16 kVipFigures = 0x7608;

void fillArticle(Widget cell, const RechargeArticleInfo& article) {
    cell["biaoti1"].setText(article.title);
    cell["jiage1"].setText(article.price);
    cell["miaoshu1"].setText(article.description);
    cell["icon1"].setPicture(kxStringFormat("pelkui/res/pelk_picture/mijing/mj_{0%d}.png", article.iconId));
    // 0 hides the mark and 1 shows it; a higher value leaves it as it was.
    if (article.showMark <= 1) cell["iconss"].show(article.showMark == 1);
    cell["xiangou"].setText(markup("limit {0%d} times", int{article.buyLimit})).show(article.buyLimit != 0);
}

}  // namespace

void RechargeArticleInfo::read(NetDataPackage* package) {
    readFields(package, articleId, title, iconId, price, description, showMark, buyLimit);
}

void RechargeDateInfo::read(NetDataPackage* package) {
    readFields(package, vipLevel, vipExp, vipExpNext);
    readList<u8>(package, articles);
}

bool RechargeDate::readInfo(NetDataPackage* package) {
    // Reading goes into a local record first, so a packet that breaks off cannot leave info half
    // overwritten.
    RechargeDateInfo fresh;
    fresh.read(package);
    if (package->failed()) return false;
    info = std::move(fresh);
    return true;
}

bool RechargeUI::init() {
    const auto showPrivileges = [] { showPanel(RechargeConfirm::create()); };
    onTap({{"backBtn", [this] { setClosed(); }}, {"chakantequan", showPrivileges}, {"chakantequan#", showPrivileges}});
    const auto onRefused = [this] {
        // A refusal counts as an answer, which keeps the timeout from warning about silence. A
        // panel that is already open stays, with its former figures.
        answered_ = true;
        if (!ui) setClosed();  // it has no button yet
    };
    onReply({{kVipFigures, &RechargeUI::onFigures, onRefused}});
    askForFigures();
    return true;
}

void RechargeUI::askForFigures() {
    answered_ = false;
    request(kVipFigures, KXSenderHandler::ReuqestRechargeInfo, [this] {
        if (!answered_) overTimeResult();
    });
}

void RechargeUI::overTimeResult() {
    warn(kServerIsSilent);
    setClosed();
}

void RechargeUI::onFigures(NetDataPackage* reply) {
    answered_ = true;
    const bool isRead = figures_.readInfo(reply);
    // Without a layout, an unreadable packet or a failed opening closes the panel. With one
    // already open, an unreadable packet just redraws the old figures.
    if (!ui && !(isRead && openFullScreen(kVipLayout))) return setClosed();
    resetUI();
}

void RechargeUI::resetUI() {
    const RechargeDateInfo& info = figures_.info;
    ui["dangqianvip"].setText(markup("VIP.{0%d}", info.vipLevel));
    ui["xiajievip"].setText(markup("VIP.{0%d}", info.vipLevel + 1));
    ui["expshuzi"].setText(markup("{0%d}/{1%d}", info.vipExp, info.vipExpNext));
    // The values are unsigned, so the smaller one is subtracted to prevent wrapping: 300 of 1000
    // leaves 700, and 1200 of 1000 leaves 0.
    ui["miaoshu2"].setText(info.vipExpNext - std::min(info.vipExp, info.vipExpNext));
    // At the highest level the bar is given 1 of 1, so it is full and its maximum is not zero.
    const bool atTop = info.vipExpNext == 0;
    ui["exptiao"].setProgress(atTop ? 1 : info.vipExp, atTop ? 1 : info.vipExpNext,
                              "pelkui/res/pelk_picture/jiaose/new_37.png");

    const Widget list = ui["end"];
    const engine::Size cell = ui["biaoqian1"].size();
    // Each cell plus its gap takes half the list in both directions: a list 600 wide with cells of
    // 280 gets a gap of 20.
    fillRows(list.showSideBar(false), ui["biaoqian1"], info.articles, fillArticle,
             {2, {std::trunc(list.size().width / 2) - cell.width, std::trunc(list.size().height / 2) - cell.height}});
}
