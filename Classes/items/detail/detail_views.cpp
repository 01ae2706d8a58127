#include "Classes/items/detail/detail_views.h"

#include "Classes/items/detail/detail_inner.h"
#include "Classes/items/detail/recipe_view.h"
#include "Classes/store/pack.h"
#include "Classes/store/user_data.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/run/director.h"

namespace {

const PanelLayout kItemDetailLayout{"pelk_jiaose/ui_wupin1.gui.xml", {"name", "icon", "gundongqu", "close", "btn1"}};
const PanelLayout kEquipDetailLayout{"pelk_jiaose/ui_zhuangbei1.gui.xml",
                                     {"name", "icon", "score", "gundongqu", "close", "btn1"}};
const PanelLayout kAuctionDetailLayout{"pelk_paimai/ui_goumai.gui.xml",
                                       {"name", "icon", "gundongqu", "close", "goumai"}};
const PanelLayout kCompareDetailLayout{"pelk_jiaose/ui_zhuangbei_duibi.gui.xml", {"tips1", "tips2", "totalcontainers"}};
const PanelLayout kStallDetailLayout{"pelk_baitan/ui_shangjiachushou.gui.xml",
                                     {"name", "icon", "gundongqu", "close", "shuliang_1", "zuo", "you", "shangjia"}};

constexpr int kCraftingFunction = 11;
constexpr int kGrowthFunction = 131;
constexpr float kYInMarketPanel = 102;

}  // namespace

DetailViews::~DetailViews() {
    for (const auto& node : priorityTouchNodes_) engine::Director::get().touches().removePriorityTouchNode(node.get());
}

// ---- The layout ----

const PropItemDisplay* DetailViews::wornRival() const {
    const EQUIP_DETAIL* const piece = detail_.detailInfo_->equip.get();
    const Pack* const worn = store().getEquipPack();
    if (!piece || !worn) return nullptr;
    const PropItemDisplay* const rival = worn->getItem(detail_.display_ ? detail_.display_->part : piece->part);
    return rival && rival->getDetailInfo() && rival->getDetailInfo()->equip ? rival : nullptr;
}

ItemDetail::Form DetailViews::formFor(bool compared) const {
    if (compared && wornRival()) return Form::Compare;
    if (detail_.marketKind_ == ItemDetail::kAuctionPurchase) return Form::Auction;
    return detail_.detailInfo_->equip ? Form::Equipment : Form::Item;
}

bool DetailViews::load(Form form, bool useBase1) {
    constexpr const PanelLayout* kLayouts[] = {nullptr,
                                               &kItemDetailLayout,
                                               &kEquipDetailLayout,
                                               &kAuctionDetailLayout,
                                               &kCompareDetailLayout,
                                               &kStallDetailLayout};
    if (form_ != Form::None) return true;
    const Widget ui = detail_.open(*kLayouts[static_cast<int>(form)]);
    if (!ui) {
        detail_.dismiss();
        return false;
    }
    form_ = form;
    pages = itemDetail::PagedView(ui);
    card_ = itemDetail::Card(form == Form::Compare ? ui["tips2"] : ui,
                             form == Form::Stall ? itemDetail::Card::kStall : itemDetail::Card::kPopUp);
    if (form == Form::Stall) {
        listing.emplace(ui, *detail_.detailInfo_);
        return true;
    }
    if (form == Form::Compare) {
        wornCard_ = itemDetail::Card(ui["tips1"]);
        ui["tips1"].hideAll({"chanchu", "close", "btn", "base1"});
        const bool onSale = useBase1 && detail_.marketKind_ == ItemDetail::kAuctionPurchase;
        card_["base1"].show(onSale);
        card_["base"].show(!onSale);
    }
    placeInMarketPanel();
    return true;
}

/// As a child of the market's dialog it stands beside that one's window, and leaves all touches to it.
void DetailViews::placeInMarketPanel() const {
    auto* const market = dynamic_cast<Panel*>(detail_.getParent());
    if (!market || !detailHooks::isMarketDetail(market)) return;
    const Widget ui = detail_.ui;
    detail_.getSurface()->setTouchListener(market);
    Widget(&detail_).disable();
    Widget(detail_.getSurface()->getMainRoot()).disable();
    ui["totalcontainers"].disable();
    card_["close"].hide();
    const float ownLeft = detail_.detailInfo_->equip
                              ? ui["top"].position().x
                              : ui["totalcontainers"].position().x - KXUIEditDecode::getRealZeroPositon().x;
    detail_.setPosition(
        {market->widgets()["jiemian"].position().x - ownLeft - ui["top"].size().width, kYInMarketPanel});
}

// ---- The shows ----

void DetailViews::prepare(bool compared) {
    if (detail_.detailInfo_ && load(formFor(compared))) detail_.ui.hide();
}

void DetailViews::showDetail(bool withButtons) {
    if (load(formFor(/*compared=*/false))) fill(withButtons);
}

void DetailViews::showCompareDetail(bool withButtons, bool useBase1) {
    if (load(formFor(/*compared=*/true), useBase1)) fill(withButtons);
}

void DetailViews::showStallDetail() {
    if (load(Form::Stall)) fill(/*withButtons=*/false);
}

void DetailViews::showWithMaterials() {
    if (!detail_.detailInfo_ || !load(Form::Item)) return;
    fill(/*withButtons=*/true);
    if (detail_.detailInfo_->compose) fillMaterials();
}

itemDetail::Situation DetailViews::situation() const {
    return {.context = detail_.contextCode_,
            .inBag = detail_.isBag_,
            .locked = detail_.display_ && detail_.display_->locked,
            .craftingUnlocked = itemDetail::isExistUnlockFuncWithHeadFunc(kCraftingFunction),
            .growthUnlocked = itemDetail::isExistUnlockFuncWithHeadFunc(kGrowthFunction),
            .strengthening = detailHooks::isStrengthening(),
            .hasItem = detail_.display_ != nullptr,
            .obtainEquip = detail_.inner_->errand.as<ObtainedItem>().isEquipment};
}

void DetailViews::fill(bool withButtons) {
    YQPropItemDetailInfoReponse& record = *detail_.detailInfo_;
    const itemDetail::Situation now = situation();
    if (detail_.bundleFix_ && form_ != Form::Stall) record.bindState = itemDetail::kIsBound;
    const bool asEquipment = record.equip && form_ != Form::Item;
    if (asEquipment) {
        card_.createEquipDetailHead(record, now.locked);
        card_.createEquipDetailContent(record);
    } else {
        card_.createItemDetailHead(record);
        card_.createItemDetailContent(record);
    }
    if (form_ == Form::Stall)
        card_.createStallDetailBottom(/*forSale=*/true);
    else if (asEquipment)
        card_.createEquipDetailBottom(record, now, withButtons);
    else
        card_.createItemDetailBottom(record, now, withButtons);
    if (form_ != Form::Stall) card_.showMarketBtn(detail_.marketKind_, form_ == Form::Compare);
    if (const auto* const offer = std::get_if<AuctionOffer>(&detail_.inner_->errand))
        card_["jiage"].setText(offer->price);
    if (form_ == Form::Compare) fillWornHalf();
    reveal();
}

void DetailViews::fillWornHalf() const {
    const PropItemDisplay* const worn = wornRival();
    if (!detail_.ui["tips1"].show(worn).isShown()) return;
    wornCard_.createEquipDetailHead(*worn->getDetailInfo(), worn->locked);
    wornCard_.showWornMark();
    wornCard_.createEquipDetailContent(*worn->getDetailInfo());
}

void DetailViews::fillMaterials() const {
    itemDetail::LineStack lines(card_["gundongqu"]);
    itemDetail::createMaterialContent(
        lines, *detail_.detailInfo_,
        [&actions = detail_.inner_->actions](const char* name, int index) { actions.tell(name, index); });
    itemDetail::createMarketInfo(lines, detail_.contextCode_, detail_.inner_->errand);
}

void DetailViews::reveal() {
    detail_.ui.show();
    detail_.setVisible(true);
    setPriorityTouch();
}

void DetailViews::setPriorityTouch() {
    if (priorityTouchNodes_.empty()) return;
    engine::TouchDispatcher& touches = engine::Director::get().touches();
    if (engine::Node* const menu = detail_.ui["tz1"].node(); menu && priorityTouchNodes_.front().get() != menu)
        priorityTouchNodes_.emplace(priorityTouchNodes_.begin(), menu);
    for (const auto& node : priorityTouchNodes_) touches.addPriorityTouchNode(node.get());
}

void DetailViews::setPriorityTouchNode(engine::Node* node) {
    const auto isIt = [node](const auto& listed) { return listed.get() == node; };
    if (node && std::none_of(priorityTouchNodes_.begin(), priorityTouchNodes_.end(), isIt))
        priorityTouchNodes_.emplace_back(node);
}
