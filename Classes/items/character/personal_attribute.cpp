/*
 * Fills a page with the hero's experience, life and mana bars, and lets the player pick a title.
 * Opening it asks the server for the attributes and starts a half-second timer that redraws the
 * bars from the hero on the map. The title list comes by its own request, is kept in titles_ and
 * is shown in a part that is made afresh each time. A choice appears at once and can be taken
 * back, while the details button leads to a separate panel built from one reply.
 */
#include "Classes/items/character/personal_attribute.h"

#include <algorithm>

#include "Classes/items/character/peresonal_detail.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/character/personal_detail_response.h"
#include "Classes/net/records/character/title_list_response.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/units/hero/user.h"
#include "Classes/welfare/welfare_codes.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "engine/nodes/sprite.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kAttributePageLayout{"shuxing/ui_shuxing.gui.xml",
                                       {"expshow", "hpshow", "spshow", "titleshow", "totalcontainers"}};
const PanelLayout kTitleListLayout{"shuxing/ui_chenghaoliebiao.gui.xml", {"kuang", "gun", "kuang1", "pindao"}};
constexpr TextId kNoTitles{6, 215};
constexpr u16 kDetailedAttributes = 0x3522;
constexpr float kTitleListHeight = 300;
constexpr float kTitleListMargin = 5;

/// At the row's upper left corner.
void markTitle(Widget row) {
    engine::Sprite* const mark = UIResourcesManage::spriteWithFile("pelkui/res/big_picture/icon/icon12.png");
    if (!mark) return;
    // The negative scale mirrors the picture about its anchor, so scale, anchor and offset belong
    // together: changing one alone moves the mark off the corner.
    mark->setScaleY(-1);
    mark->setAnchorPoint({0, 1});
    mark->setPosition({-6, -2});
    row.add(mark);
}

}  // namespace

PersonalAttribute::PersonalAttribute() = default;

PersonalAttribute::~PersonalAttribute() = default;

bool PersonalAttribute::init() {
    if (!open(kAttributePageLayout)) return false;
    KXSenderHandler::getRoleAttr();
    // This layer takes taps only while the title list is open, when a tap on it closes the list.
    ui["totalcontainers"].disable();
    ui["yscz"].show(store().getAvator() != 2);
    ui["hscz"].show(store().getAvator() == 2);
    onTap({{"totalcontainers", &PersonalAttribute::closeSelect},
           {"titleshow", [this] { requestQuietly(kTitleList, KXSenderHandler::titleList, [this] { showSelect(); }); }},
           {"b1", [this] { request(kDetailedAttributes, KXSenderHandler::attributInfo); }}});
    onReply({{kTitleList, &PersonalAttribute::onTitles}, {kDetailedAttributes, &PersonalAttribute::onDetails}});
    SetLegionInfo();
    updateInfo();
    refresh_.every(0.5f, [this] { updateInfo(); });
    return true;
}

void PersonalAttribute::SetLegionInfo() { ui["legionshow"].setText(store().guildName); }

void PersonalAttribute::updateInfo() {
    const User* const hero = running::world() ? running::world()->getUser() : nullptr;
    if (!hero) return;
    showBar("roleexp", "expshow", hero->getExp(), hero->getMaxExp());
    // For avatar 2 only the experience bar is kept up to date.
    if (store().getAvator() == 2) return;
    showBar("rolehp", "hpshow", hero->getHP(), hero->getMaxHP());
    showBar("rolesp", "spshow", hero->getMP(), hero->getMaxMP());
}

void PersonalAttribute::showBar(const char* label, const char* bar, s64 value, s64 maximum) {
    ui[label].setText(markup("{0%d}/{1%d}", value, maximum));
    // A maximum of 0 gives an empty bar instead of a division by zero.
    setShowBarSize(bar, maximum > 0 ? static_cast<double>(value) / static_cast<double>(maximum) : 0);
}

/// A bar is a canvas that is cut off.
void PersonalAttribute::setShowBarSize(const char* bar, double share) {
    const Widget canvas = ui[bar];
    // The full width is remembered at the first call, because the resize below changes what the
    // canvas reports. Read anew, a bar of 200 at one half would become 100, then 50, then 25.
    const float whole = barWidths_.try_emplace(bar, canvas.size().width).first->second;
    if (auto* const component = canvas.as<UIBaseComponent>()) component->setClipBounds(true);
    canvas.resize(whole * static_cast<float>(std::clamp(share, 0.0, 1.0)), canvas.size().height);
}

void PersonalAttribute::onDetails(NetDataPackage* reply) {
    PersonalDetailResponse details;
    // The record lives only for this call, so the panel has to take its values while it is being
    // made.
    details.read(reply);
    showPanel(PeresonalDetail::node(details));
}

// ---- Titles ----

void PersonalAttribute::onTitles(NetDataPackage* reply) {
    titles_ = engine::Ref<TitleListResponse>::adopt(new TitleListResponse);
    titles_->read(reply);
    showSelect();
}

/// Of the last list that came.
void PersonalAttribute::showSelect() {
    if (!titles_) return;
    if (titles_->titles.empty()) return warn(kNoTitles);
    // An open list has to go first, or its nodes would stay behind when titleList_ is overwritten.
    // It also disables the layer, so the enabling comes after it.
    closeSelect();
    titleList_ = openPart(kTitleListLayout);
    if (!titleList_) return;
    ui["totalcontainers"].enable();

    const Widget frame = titleList_["kuang"], pane = titleList_["gun"], button = ui["titleshow"];
    const float rowsHeight = titleList_["kuang1"].size().height * static_cast<float>(titles_->titles.size());
    // With rows 40 high, 3 titles give a pane of 120 in a frame of 130; 10 titles would need 400
    // and are held to 290 in a frame of 300.
    const float height = std::min(rowsHeight, kTitleListHeight - 2 * kTitleListMargin);
    const float width = frame.size().width;
    frame.resize(width, height + 2 * kTitleListMargin);
    pane.enable().moveTo(0, kTitleListMargin).resize(width, height);
    if (frame && button)
        frame.node()->setPosition(
            frame.parent().node()->convertToNodeSpace(button.node()->convertToWorldSpace({0, button.size().height})));

    const auto fill = [this](Widget row, const TitleListResponse::Title& title) {
        // The title is copied into the handler, since a newer reply replaces titles_ while these
        // rows may still be there.
        row["pindao"].onTap([this, title] { chooseTitle(title.id, title.name); });
        row.setRichText(Text(title.name), {.anchor = TEXT_ANCHOR_CENTER, .middle = true});
        if (title.state != 0) markTitle(row);
    };
    const std::vector<Widget> rows = fillRows(pane, titleList_["kuang1"], titles_->titles, fill);
    if (!rows.empty()) rows.back()["xian"].hide();
}

void PersonalAttribute::closeSelect() {
    if (const Widget list = std::exchange(titleList_, {})) list.node()->removeFromParent();
    ui["totalcontainers"].disable();
}

void PersonalAttribute::chooseTitle(u32 id, const std::string& name) {
    const auto putBack = [this, name, former = ui["titleshow"].text()] {
        // The old title returns only if the label still shows this choice, so a later one is not
        // overwritten.
        if (ui["titleshow"].text() == name) ui["titleshow"].setText(former);
    };
    if (requestQuietly(
            kTitleChanged, id, [id] { KXSenderHandler::changeTitle(id); }, putBack))
        ui["titleshow"].setText(name);
    // This comes last: name may belong to the tap handler of a row that is removed here.
    closeSelect();
}
