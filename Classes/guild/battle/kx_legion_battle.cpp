/*
 * Lists the cities of the guild battle, shows the chosen one in detail and switches between two
 * help texts. The window asks the server once, in init, and the answer fills info_, from which all
 * later views are drawn. Taps on a city or a help tab therefore need no new request. Rows and
 * cities are paired by index alone, so the list must keep the order of info_.cities.
 */
#include "Classes/guild/battle/kx_legion_battle.h"

#include "Classes/guild/guild_widgets.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/ui/kit/controls.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/welfare/activites_ui.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kGuildBattleLayout{"pelk_zongmenzhan/ui_zongmenzhan.gui.xml",
                                     {"xiatuokuang", "diaoyong1", "jinruzhanchang", "chakanjiangli", "bangzhudi",
                                      "guizeanniu", "jianglianniu", "wenzijieshao", "guanbianniu"}};
const PanelOpener kGuildBattleOpener{"KXLegionBattle", [](const OpenerArgs&) { return KXLegionBattle::node(); }};
enum GuildBattleCode : u16 { kBattleCities = 0x387E, kBattleEntered = 0x3883 };

/// In place of what the layout has there.
void showCityPicture(Widget widget, const std::string& kind, u32 id, const std::string& suffix = "") {
    widget.clearFrame().setPicture(guildPicture("zongmenzhan/" + kind + "_", id, suffix));
}

void showAttackers(Widget ui, const char* label, const std::array<sLegionBattleCityData::Attacker, 3>& attackers) {
    for (int number = 1; const auto& attacker : attackers)
        ui.at(label, number++).setColor(attacker.marked ? kWarningRed : kGuildGrey).setText(attacker.name);
}

}  // namespace

KXLegionBattle::~KXLegionBattle() { ActivitesUI::childClosed(); }

bool KXLegionBattle::init() {
    if (!openWindow(kGuildBattleLayout)) return false;
    ui["dikuangtu"].disable();
    // The first is the pattern for the rows, the second appears only for one's own city, and the
    // third waits for a tap.
    ui.hideAll({"diaoyong1", "jinruzhanchang", "bangzhudi"});
    ui["xiatuokuang"].scrollVertically();
    ui.makeTabs({"guizeanniu", "jianglianniu"});
    onTap({{"guanbianniu", &Panel::setClosedEvent},
           {"chakanjiangli", [this] { ui["bangzhudi"].show().enable(); }},
           {"bangzhuguanbi", [this] { ui["bangzhudi"].hide(); }},
           {"guizeanniu", [this] { updateHelpInfo(kRules); }},
           {"jianglianniu", [this] { updateHelpInfo(kRewards); }},
           {"jinruzhanchang", [] { KXSenderHandler::reqLegionBattle(); }}});
    // The handlers are set before the request goes out, so its answer finds them in place.
    onReply({{kBattleCities, &KXLegionBattle::updateBattleCityInfo}, {kBattleEntered}});
    KXSenderHandler::reqLegionBattleInfo();
    return true;
}

void KXLegionBattle::updateBattleCityInfo(NetDataPackage* package) {
    // A failed read leaves info_ and the view drawn from it unchanged.
    sLegionBattleInfo info;
    info.read(package);
    if (package->failed()) return;
    info_ = std::move(info);
    std::size_t index = 0;
    const auto fillCity = [&](Widget row, const sLegionBattleCityData& city) {
        row.rename("cityItem" + std::to_string(index + 1));
        showCityPicture(row["tianyun1"], "cityName", city.listImageId);
        row["zhanling"].setText(city.defender);
        // Each row keeps its own copy of the index, counted from 0, while its name counts from 1:
        // the third row is cityItem3 and selects city 2. The increment has to stay after the
        // rename, which uses the old value.
        withoutPressEffect(row["chengchitupian1"]).onTap([this, own = index++] { updateSelectBattleCityInfo(own); });
    };
    const Widget pattern = ui["diaoyong1"];
    fillRows(ui["xiatuokuang"], pattern, info_.cities, fillCity, {.origin = pattern.position()});
    // The server counts cities from 1, and 0 means none. With five cities, 3 selects index 2,
    // while 0 or 6 falls back to the first one.
    const bool hasOwn = info_.battleCityIndex > 0 && info_.battleCityIndex <= info_.cities.size();
    updateSelectBattleCityInfo(hasOwn ? info_.battleCityIndex - 1 : 0);
    updateHelpInfo(kRules);
}

void KXLegionBattle::updateSelectBattleCityInfo(std::size_t index) const {
    // This also covers an empty list, for which updateBattleCityInfo still asks for index 0.
    if (index >= info_.cities.size()) return;
    const sLegionBattleCityData& city = info_.cities[index];
    showCityPicture(ui["chengshiming"], "mainCityName", city.cityImageId);
    showCityPicture(ui["tianyunzhuc"], "mainCityIcon", city.cityImageId);
    showCityPicture(ui["tianwai1"], "leftCity", city.cityImageId);
    showCityPicture(ui["tianwai2"], "rightCity", city.cityImageId);
    ui["fangshoufang"].setText(city.defender);
    showAttackers(ui, "zuogong", city.leftAttackers);
    showAttackers(ui, "yougong", city.rightAttackers);
    ui["xitongzhuangtai"].setText(city.status);
    // One side counts from 1 and the other from 0: an own city of 3 offers the entry only at index
    // 2, and only if canEnter is set.
    ui["jinruzhanchang"].show(info_.canEnter && info_.battleCityIndex == index + 1);
    mutexCheckedState(index);
}

void KXLegionBattle::mutexCheckedState(std::size_t selected) const {
    // The picture call advances i, after checked was computed from it. Selecting index 1 of three
    // rows gives the suffixes _2, _1, _2.
    for (std::size_t i = 0; const Widget& row : rowsOf(ui["xiatuokuang"])) {
        const bool checked = i == selected;
        showCityPicture(row["chengchitupian1"].check(checked), "licon", info_.cities[i++].cityImageId,
                        checked ? "_1" : "_2");
    }
}

void KXLegionBattle::updateHelpInfo(eHelpIndex index) const {
    ui["guizeanniu"].check(index == kRules);
    ui["jianglianniu"].check(index == kRewards);
    ui["wenzijieshao"].setText(index == kRules ? info_.rulesText : info_.rewardsText);
}
