// What no button of the item detail leads to.
#include <stdexcept>

#include "Classes/items/detail/item_detail.h"
#include "Classes/items/detail/paged_view.h"
#include "Classes/ui/helper/running.h"
#include "tests/journeys/program/step.h"

namespace {

// The layout and the widgets it is opened with; "content" and "tz1" are filled below.
const PanelLayout kPagedDetailLayout{"pelk_gallery/ui_paged_detail.gui.xml", {"content", "hd1", "tz1", "tz11"}};

// Searches from the panel manager and throws when no detail is found, so the steps that use it
// need one opened first.
ItemDetail& openDetail() {
    ItemDetail* const detail = ItemDetail::nearestOf(running::panels());
    if (!detail) throw std::runtime_error("no detail is open");
    return *detail;
}

// Shows the record of an open detail once more in the paged layout, with a made-up set so that the
// part about sets has something to show.
class PagedDetailPanel : public Panel {
  public:
    explicit PagedDetailPanel(const ItemDetail& detail) {
        // A reference to the detail's own record: the made-up set stays in it after this panel is
        // gone. The item must be equipment, as record.equip is written to.
        YQPropItemDetailInfoReponse& record = *detail.getPropItemDetailInfo();
        record.equip->suitName = "Storm set";
        // Agrees with the parts below, of which one is marked 1 and the other 0.
        record.equip->suitWornNum = 1;
        record.equip->suitParts = {{"Storm Sword", 1}, {"Storm Cap", 0}};
        record.equip->suitEffects = {{"Attack +20", 0, 2}};
        // The layout has to be opened before ui is asked for its widgets.
        itemDetail::PagedView pages(open(kPagedDetailLayout));
        pages.createContent(ui["content"], record);
        pages.createSuit(record, 276);
        pages.createMenu(ui["tz1"], 0, itemDetail::kFromObtained, {detail.getDisplay(), &record});
    }
};

const JourneyStep kDetailAction{"detail_action", [](const Json::Value& args) {
                                    openDetail().doFunction(args["action"].asInt());
                                    return Json::Value();
                                }};

const JourneyStep kDetailList{
    "detail_list", [](const Json::Value& args) {
        // The code is cut to 16 signed bits, while the id keeps its full 64.
        showPanel(ItemDetail::itemListNode(static_cast<s16>(args["code"].asInt()), args["id"].asUInt64(), 0));
        return Json::Value();
    }};

const JourneyStep kAuctionDetail{"auction_detail", [](const Json::Value& args) {
                                     ItemDetail* const detail = ItemDetail::itemListNode(ItemDetail::kOnSale, 1, 0);
                                     // Carries the same id 1 as the detail made above. The offer
                                     // is set before the panel is shown.
                                     detail->setAuctionOffer({.id = 1, .price = args["price"].asUInt()});
                                     showPanel(detail);
                                     return Json::Value();
                                 }};

const JourneyStep kPagedDetail{"paged_detail", [](const Json::Value&) {
                                   // openDetail() runs first, so without a detail it throws and no
                                   // panel is made.
                                   showPanel(engine::autoreleased(new PagedDetailPanel(openDetail())));
                                   return Json::Value();
                               }};

}  // namespace
