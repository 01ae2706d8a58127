#include "Classes/hud/panels/portrait/buff_lists.h"

#include "Classes/hud/panels/hud_layout.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/text/kx_text_show.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/ui/util/ui_functions.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/scroll_pan.h"
#include "kxtek/base/strings.h"
#include "kxtek/graphics/image.h"
#include "kxtek/ui/base_rect.h"
#include "kxtek/ui/scroll_node.h"

namespace {

constexpr struct {
    const char* tab;
    const char* page;
    const char* rows;
    std::vector<sRandomBuffListData> UserData::*buffs;
    void (*ask)();
} kBuffPages[BuffLists::kLists] = {
    {"sjbuff", "buff1", "content", &UserData::randomBuffList1, KXSenderHandler::reqGetRandomBuffList},
    {"djbuff", "buff2", "content_buff", &UserData::randomBuffList2, KXSenderHandler::reqGetRandomBuffList1},
};

constexpr int kFirstBuffRowTag = 1000;
constexpr int kBuffButtonEffectTag = 10009;
constexpr int kBuffFontSize = 18;

void showTimeLeft(KXUIEComponent* row, u32 seconds) {
    uiSetText2(row, "time_number",
               kxStringFormat("{0%02d}:{1%02d}:{2%02d}", seconds / 3600, seconds / 60 % 60, seconds % 60));
}

}  // namespace

BuffLists::BuffLists(TopUIEditNode& surface) : surface_(surface) {
    for (const char* const name : {"buff_ban", "cc", "come_on"}) uiShowNode(&surface, name, false);
}

bool BuffLists::touched(const std::string& widget) {
    if (widget == "buff") {
        uiShowNode(&surface_, "buff_ban", true);
        showBuffList(kRandom);
        for (const auto& page : kBuffPages) page.ask();
    } else if (widget == "close") {
        uiShowNode(&surface_, "buff_ban", false);
    } else if (widget == kBuffPages[kRandom].tab) {
        showBuffList(kRandom);
    } else if (widget == kBuffPages[kOther].tab) {
        showBuffList(kOther);
    } else {
        return false;
    }
    return true;
}

void BuffLists::showBuffList(List list) {
    for (const List each : {kRandom, kOther}) {
        uiShowNode(&surface_, kBuffPages[each].page, each == list);
        uiSelectBtn(&surface_, kBuffPages[each].tab, each == list);
    }
}

void BuffLists::askAgainIfOpen() {
    if (!surface_.getUINode("buff_ban")->isVisible()) return;
    kBuffPages[kRandom].ask();
    uiShowNode(&surface_, "come_on", false);
}

void BuffLists::showButtonEffect(bool on) {
    engine::Node* const button = surface_.getUINode("buff");
    if (on && !button->getChildByTag(kBuffButtonEffectTag))
        KXUtilExt::getInstance()->addCompentEffect(button, "uieffect/kuangsmall_zhuan/output/kuangsmall_zhuan.xml",
                                                   "kuangsmall_zhuan", true, 0, {}, kBuffButtonEffectTag, nullptr,
                                                   nullptr, false);
    if (engine::Node* const effect = button->getChildByTag(kBuffButtonEffectTag)) effect->setVisible(on);
}

// ---- Rows ----

void BuffLists::read(List list, NetDataPackage* package) {
    std::vector<sRandomBuffListData> buffs;
    readList<u16>(package, buffs,
                  [package](sRandomBuffListData& buff) { readFields(package, buff.id, buff.text, buff.seconds); });
    const bool canDraw = package->popAnByte() != 0;
    if (package->failed()) return;
    store().*kBuffPages[list].buffs = std::move(buffs);
    if (list == kRandom) uiShowNode(&surface_, "come_on", canDraw);
    fill(list);
}

void BuffLists::fill(List list) {
    UIEScrollPanExt* const pan = surface_.getScrollPanel(kBuffPages[list].rows);
    KXUIScrollNode* const view = pan ? pan->getUIScrollView() : nullptr;
    if (!view) return;
    timedRows_[list].clear();
    view->removeAllComponent(true);
    float y = 0;
    for (const sRandomBuffListData& buff : store().*kBuffPages[list].buffs) {
        KXUIEComponent* const row = makeRow(buff, static_cast<int>(timedRows_[list].size()));
        if (!row) break;
        row->setPosition(0, y);
        y += row->getContentSize().height;
        view->addComponent(row);
        timedRows_[list].push_back(buff.seconds != 0 ? row : nullptr);
    }
    pan->setVisible(!timedRows_[list].empty());
    view->resetBounds();
    view->setCameraAt(0, 0, false);
}

KXUIEComponent* BuffLists::makeRow(const sRandomBuffListData& buff, int index) {
    constexpr u16 kIconSize = 70;
    auto* const row = dynamic_cast<KXUIEComponent*>(
        KXUIEditDecode::getInstance()->copyWithSurface(&surface_, "cc", kFirstBuffRowTag + index));
    if (!row) return nullptr;
    row->setVisible(true);
    if (KXUIEComponent* const icon = row->findChild("buff_icon", true))
        if (auto picture = KXImage::createFromFile(kxStringFormat("buff_icon/buff_{0%d}.png", buff.id)))
            icon->setBaseRect(
                UIBaseRect::createWithImage(std::move(picture), UIBaseStyle::IMAGE_STYLE_BACK_4, kIconSize));
    if (KXUIEComponent* const room = row->findChild("miaoshu", true)) {
        KXTextShow* const text = KXTextShow::node(room->getWidth(), 0, Color(0, 0, 0, 1));
        text->setFont(kBuffFontSize, "Helvetica-Bold");
        text->addText(kxStringFormat("<f size=\"{0%d}\">{1%s}</f>", kBuffFontSize, buff.text));
        text->setAnchorPoint({0, 0});
        room->addChild(text);
    }
    for (const char* const name : {"time_name", "time_number"}) uiShowNode2(row, name, buff.seconds != 0);
    uiShowNode2(row, "time", buff.seconds == 0);
    showTimeLeft(row, buff.seconds);
    return row;
}

void BuffLists::update(float dt) {
    for (sinceTick_ += dt; sinceTick_ >= 1; --sinceTick_)
        for (const List list : {kRandom, kOther}) countDown(list);
}

void BuffLists::countDown(List list) {
    std::vector<sRandomBuffListData>& buffs = store().*kBuffPages[list].buffs;
    bool expired = false;
    for (std::size_t i = 0; i < std::min(buffs.size(), timedRows_[list].size()); ++i) {
        KXUIEComponent*& row = timedRows_[list][i];
        if (!row) continue;
        if (buffs[i].seconds != 0) {
            showTimeLeft(row, --buffs[i].seconds);
        } else {
            row = nullptr;
            expired = true;
        }
    }
    if (expired) kBuffPages[list].ask();
}
