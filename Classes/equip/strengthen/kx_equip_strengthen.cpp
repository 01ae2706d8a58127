/*
 * Lets the player feed bag items to one part and shows the result before the server confirms it.
 * Choosing a part copies its record into curPartInfo_; a change of selection_ leads to
 * showPrediction, which puts the forecast into prePartInfo_. Ticks in the open list wait in
 * cacheMatItems_ until "yes" moves them into the selection. The strengthen button goes through the
 * warnings to reqEquipStrengthen, which sends the request, takes the materials from the local bag
 * and shows the forecast as current. The store's part records change only in onStrengthened, so
 * undoStrengthen can go back to them after a refusal.
 */
#include "Classes/equip/strengthen/kx_equip_strengthen.h"

#include <algorithm>
#include <cmath>

#include "Classes/app/main_controller.h"
#include "Classes/equip/growth_replies.h"
#include "Classes/equip/kx_equip_enhance.h"
#include "Classes/equip/strengthen/body_refining.h"
#include "Classes/equip/strengthen/prediction.h"
#include "Classes/growth/growth_looks.h"
#include "Classes/items/character/role_bag.h"
#include "Classes/items/detail/item_detail.h"
#include "Classes/items/item_codes.h"
#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/common_texts.h"
#include "Classes/ui/kit/controls.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/popup/yq_pop_up_show.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/world/game_world.h"
#include "kxtek/ui/scroll_node.h"

namespace {

const PanelLayout kStrengthenLayout{
    "pelk_chengzhang/ui_chengzhang_zbqianghua_1.gui.xml",
    {"2cengb", "tykuang6", "qianghuaexp1", "qianghuabtn", "djkuang5", "wupinban", "huadong", "clkuang1", "lianti_xq"}};
const PanelLayout kValuableLayout{"pelk_chengzhang/ui_chengzhang_tanchu.gui.xml",
                                  {"di_neirong", "mszb", "qqpy", "jxqh", "cha"}};

constexpr TextId kPartCannotGrow{1, 80};
constexpr TextId kLevelCaption{1, 1019};
constexpr TextId kChooseMaterials{1, 2040};
constexpr TextId kNoMaterials{1, 2041};
constexpr TextId kHundredsLacking{1, 5043};
constexpr TextId kTooDearToStrengthen{5, 148};
constexpr TextId kValuableWarnings[] = {{5, 300}, {5, 301}, {5, 302}};  // by Worth
enum StrengthenCode : u16 { kStrengthened = 0x7903, kStrengthPreview = 0x790F };

constexpr int kStrengthenRedPoints = 1320;
// The order in which firstPartToShow tries the parts. Its lookup dereferences growthPartOf for
// these numbers, so one added here has to be known there too.
constexpr u8 kPartsByUrgency[] = {3, 1, 5, 8, 4, 7};
// The list offers at most this many units, which makes eight rows of five cells.
constexpr std::size_t kMaterialCells = 40;
constexpr int kFirstTierLevel = 5;
constexpr char kRefiningHinted[] = "zbqianghua";
constexpr Reward kRefiningReward{.id = 500011, .iconId = 8016, .quality = 3, .detail = Reward::kNoDetail};
constexpr float kLightSpeed = 500;  // points a second

struct ExperienceBar {
    const char* picture;
    int tag;
};
// The first is drawn first, so it lies below.
constexpr ExperienceBar kPredictedBar{"pelkui/res/picture/beibao1/TYJINGYAN2_1.png", 1};
constexpr ExperienceBar kReachedBar{"pelkui/res/picture/beibao1/TYJINGYAN2.png", 2};

/// Full at the top level, which needs no experience.
void fillBar(Widget trough, const ExperienceBar& bar, u32 exp, u32 maxExp) {
    constexpr int kSteps = 10000;
    // Testing exp >= maxExp first also keeps a maxExp of 0 away from the division. The product is
    // taken in 64 bits because 32 would overflow from 429,497 experience on. With 250 of 1000 the
    // bar gets 2500 of 10000 steps.
    const int filled = exp >= maxExp ? kSteps : static_cast<int>(u64{exp} * kSteps / maxExp);
    updateProgress(filled, kSteps, trough.node(), bar.picture, bar.tag);
}

Text levelText(int level) { return markup("LV.{0%d}", level); }

// Red points are numbered by slot and not by part: slot 3 asks for point 1323.
bool asksForStrength(const GrowthPart& part) { return hasRedPoint(kStrengthenRedPoints + part.slot); }

/// Null while the store has none that grows.
const sPartStrengthInfo* firstPartToShow() {
    const auto& records = store().partStrengthMap;
    // Two passes over the same order: first only parts with a red point, then whichever the store
    // has. If 8 alone has a point it is shown before 3, although 3 comes first in the list.
    for (const bool urgentOnly : {true, false})
        for (const u8 part : kPartsByUrgency)
            if (records.contains(part) && (!urgentOnly || asksForStrength(*growthPartOf(part))))
                return &records.at(part);
    return nullptr;
}

bool isStrengthenGuided() { return KXEquipEnhance::getInstance() && KXEquipEnhance::getInstance()->isQianghuaGuide(); }

// Clears the training tab's red point only if the hub exists and finds no part worth training;
// without a hub the point stays as it is.
void clearTrainPoint() {
    const KXEquipEnhance* const hub = KXEquipEnhance::getInstance();
    if (hub && !hub->isAnyPartWorthTraining()) RedPoints::funcRedClicked(kTrainFunction);
}

}  // namespace

KXEquipStrengthen::KXEquipStrengthen() {
    // playStrengthEffect dereferences growthPartOf for this part, so it has to be a known one from
    // the start. Later changes keep that, since showPart turns unknown parts away.
    curPartInfo_.part = kGrowthParts.front().part;  // also when the store knows of none
}

KXEquipStrengthen::~KXEquipStrengthen() {
    // The dialogs hold this tab as their listener, so they have to close before it is gone; a
    // later "OK" would otherwise reach a destroyed object.
    if (YQPopUpShow* const dialogs = YQPopUpShow::getInstance()) dialogs->closeByActionListener(this);
    if (!MainController::userData) return;
    // reqEquipStrengthen has already taken the materials from the local bag. With the tab goes
    // undoStrengthen, which would have fetched the bag after a refusal, so it is fetched here in
    // any case.
    if (requests.isWaiting(kStrengthened)) KXSenderHandler::getPacksack();  // nobody would hear a refusal
}

bool KXEquipStrengthen::init() {
    if (!openTab(kStrengthenLayout)) return false;
    prepareWidgets();
    listen();
    showPower(store().equipEnhanceValue);
    ShowGuideShouZhi();
    // With no part to show the tab still opens, but without a part's values, and the reward gets
    // no tap handler.
    if (const sPartStrengthInfo* const first = firstPartToShow()) {
        updateEquipPartProp(*first);
        showReward(ui["ck_ll"].show(), kRefiningReward);
        ui["ck_ll"].onTap([this] {
            ui["lianti_xq"].hide();
            showPanel(ItemDetail::compareAwardNode(-1, kRefiningReward.id));
        });
    }
    return true;
}

void KXEquipStrengthen::prepareWidgets() {
    for (const auto& [part, record] : store().partStrengthMap) {
        const GrowthPart* const known = growthPartOf(part);
        if (!known) continue;
        preparePartFrame(*known, kStrengthenRedPoints, [this, known] { choosePart(known->part); });
        showPartLevel(record);
    }
    // Widgets count from 1 and entries from 0, so "btn1_1" empties entry 0.
    for (int entry = 0; entry < MaterialSelection::kEntries; ++entry)
        ui[kxStringFormat("btn{0%d}_1", entry + 1)].onTap([this, entry] { deleteSelectMat(entry); });
    showItemBoard(false);
    fillSelectMat();
    showGain({}, {});
    ui.hideAll({"sx1", "sx1_1", "bw1", "bw1_1", "lianti_xq"});
    ui["gun"].scrollVertically().showSideBar(false).bounce(false).enable();
    if (KXUIScrollNode* const materials = ui["huadong"].scrollNode()) materials->setViewPortAlignPage(true);
}

void KXEquipStrengthen::listen() {
    const auto showRefining = [this] {
        ui["ltsx"].showFinger(false);
        AcupointInfoShow(ui);
    };
    // "no" forgets the ticks, while "close1" only hides the list and leaves them in
    // cacheMatItems_, so that the next opening ticks them again.
    const auto dropTicks = [this] {
        cacheMatItems_.clear();
        closeMaterialList();
    };
    // "button2" is checked to silence the warnings, hence the negation. "jxqh" accepts the item
    // just warned of and resumes the same check one entry further: after a warning about entry 2
    // it goes on at entry 3.
    onTap({
        {"btn#", &KXEquipStrengthen::createStrengthenMaterialList},
        {"yes", &KXEquipStrengthen::updateSelectItem},
        {"no", dropTicks},
        {"close1", &KXEquipStrengthen::closeMaterialList},
        {"zidongtianjia", &KXEquipStrengthen::addByItself},
        {"qianghuabtn", &KXEquipStrengthen::strengthen},
        {"avatar1", showRefining},
        {"ltsx", showRefining},
        {"button2", [](Widget silenced) { store().strengthenCheckAttr = !silenced.isChecked(); }},
        {"mszb", &KXEquipStrengthen::wearInstead},
        {"qqpy", &KXEquipStrengthen::trainInstead},
        {"jxqh", [this] { checkEquipAttribute(underCheck_.checkStage, underCheck_.checkMatIndex + 1); }},
        {"cha", [this] { popUpNode_.hide(); }},
    });
    const auto hidePopUp = [this] { popUpNode_.hide(); };
    onReply({
        {kStrengthened, &KXEquipStrengthen::onStrengthened, &clearTrainPoint},
        {kStrengthPreview, &KXEquipStrengthen::onPreview},
        {kEquipReply, hidePopUp, hidePopUp},
        {kNewBag, &KXEquipStrengthen::onNewBag},
    });
}

/// What a refusal gives back comes with it, a frame after the message.
void KXEquipStrengthen::onNewBag() {
    // Only an open list is rebuilt. A closed one needs nothing, as it is filled from the bag each
    // time it opens.
    newBag_.after(0, [this] {
        if (ui["wupinban"].isShown()) createStrengthenMaterialList();
    });
}

void KXEquipStrengthen::onTouchInUE(const std::string& name, UIBaseComponent* widget) {
    // The refining details close at a touch anywhere but on the two named widgets. This comes
    // before the base class handles the touch, so whatever that does has the last word.
    if (name != "gun" && name != "gun2") ui["lianti_xq"].hide();
    GrowthTab::onTouchInUE(name, widget);
}

void KXEquipStrengthen::itemAction(UIComponent*, ActionEvent* event) {
    // Goes past checkEquipAttribute straight to the request. An event without an action, or with
    // another word, is ignored.
    if (event && event->action && event->action->toString() == kOkWord.str()) reqEquipStrengthen();
}

// ---- The part ----

void KXEquipStrengthen::choosePart(u8 part) {
    ShowGuideShouZhi2();
    // The record is looked up at the tap and not captured when the frames were prepared, because
    // onStrengthened replaces records in between.
    const auto found = store().partStrengthMap.find(part);
    if (found != store().partStrengthMap.end()) updateEquipPartProp(found->second);
}

/// Shows it without materials.
void KXEquipStrengthen::updateEquipPartProp(const sPartStrengthInfo& record) {
    // An unknown part is turned away before anything is reset, so the part on show keeps its
    // selection.
    if (!growthPartOf(record.part)) return;
    // What may be fed depends on the part, so a selection cannot be carried over to another one
    // and starts empty.
    selection_ = MaterialSelection(record.part);
    cacheMatItems_.clear();
    closeMaterialList();
    popUpNode_.hide();
    showPart(record);
    fillSelectMat();
}

void KXEquipStrengthen::showPart(const sPartStrengthInfo& record) {
    const GrowthPart* const known = growthPartOf(record.part);
    if (!known) return;
    // Forecast and current state start out equal. selection_ is left alone here, which lets
    // onStrengthened refresh the values without losing materials chosen for the next round.
    prePartInfo_ = curPartInfo_ = record;
    writeTips(known->tipText, record.exp, record.maxExp);
    ui["qhlv3"].setText(record.text);
    ui["qhlv3Level"].setText(kLevelCaption);
    ui["qhlv1"].setText(markup(" LV.{0%d} ", record.level));
    ui["shuxing1"].setText("+" + std::to_string(record.attrValue));
    ui["shuziexp"].setText(std::to_string(record.exp) + "/" + std::to_string(record.maxExp));
    ui["xiaohao_namber"].setText(0);
    // Both bars get the same length, so the predicted one is hidden behind the reached one until
    // materials are chosen.
    for (const ExperienceBar& bar : {kPredictedBar, kReachedBar})
        fillBar(ui["qianghuaexp1"], bar, record.exp, record.maxExp);
    showGain({}, {});
    showPartLevel(record);
    highlight(*known);
}

void KXEquipStrengthen::writeTips(int tipText, u32 exp, u32 maxExp) const {
    ui["wz_miaoshu2"].setText(TextId{1, tipText});
    ui["wz_miaoshu1"].setText(kHundredsLacking(hundredsLacking(exp, maxExp)));
}

void KXEquipStrengthen::showPartLevel(const sPartStrengthInfo& record) const {
    if (const GrowthPart* const known = growthPartOf(record.part))
        partFrame(*known)["lv"].setText(levelText(record.level));
}

// The two gains are independent: an empty value hides its own arrow and number. Experience short
// of the next level therefore need not show any level.
void KXEquipStrengthen::showGain(std::optional<int> level, std::optional<u32> attribute) const {
    ui.showAll({"jiantouLevel", "qhlv2"}, level.has_value());
    ui.showAll({"jiantou", "shuxing2"}, attribute.has_value());
    if (level) ui["qhlv2"].setText(levelText(*level));
    if (attribute) ui["shuxing2"].setText(" +" + std::to_string(*attribute));
}

// ---- The materials ----

/// Of the ticks that were kept, those stay that still have a cell and an entry.
void KXEquipStrengthen::createStrengthenMaterialList() {
    // The ticks are taken out first and return one by one through tick, which applies the limit
    // again. Each kept id is used up by one cell: if a stack of three had two ticks, its first two
    // cells are ticked and the third is not.
    std::vector<u64> kept = std::exchange(cacheMatItems_, {});
    const auto fill = [&](Widget cell, const PropItemDisplay* unit) {
        const Widget box = createSelectedItem(cell, *unit);
        const auto former = std::ranges::find(kept, unit->unitId);
        if (former == kept.end()) return;
        kept.erase(former);
        tick(box.check(), unit->unitId);
    };
    fillRows(ui["huadong"], ui["clkuang1"], selection_.filterItems(kMaterialCells), fill,
             {.columns = 5, .gap = {11, 20}, .origin = ui["clkuang1"].position()});
    ui["huadong"].scrollTo(0, 0);
    ui["yeshu2"].setText(MaterialSelection::kEntries);
    ui["zudangceng"].enable();
    // tick has counted only where a tick was restored; this covers a list without any.
    countChosen();
    showItemBoard(true);
}

Widget KXEquipStrengthen::createSelectedItem(Widget cell, const PropItemDisplay& unit) {
    const Widget box = cell["gouxuan1"];
    showIconBehind(cell, unit.iconId, unit.quality, /*count=*/1, unit.advanceTag);
    cell.rename(std::to_string(unit.unitId));
    // The handler keeps the id and not the unit, since the item may have left the bag by the time
    // of the tap.
    return box.onTap([this, box, id = unit.unitId] { tick(box, id); });
}

void KXEquipStrengthen::closeMaterialList() const {
    ui["zudangceng"].disable();
    showItemBoard(false);
}

void KXEquipStrengthen::tick(Widget box, u64 id) {
    // The box has already changed when this runs. Confirmed entries and ticks share the five
    // places: with two entries filled a fourth tick does not fit, and its box is unchecked again.
    if (!box.isChecked()) {
        earseCacheMatItem(id);
    } else if (selection_.getVecSelectedUIDSize() + std::ssize(cacheMatItems_) < MaterialSelection::kEntries) {
        cacheMatItems_.push_back(id);
    } else {
        box.check(false);
    }
    countChosen();
}

void KXEquipStrengthen::earseCacheMatItem(u64 id) {
    const auto ticked = std::ranges::find(cacheMatItems_, id);
    if (ticked != cacheMatItems_.end()) cacheMatItems_.erase(ticked);
}

void KXEquipStrengthen::countChosen() const {
    ui["yeshu1"].setText(selection_.getVecSelectedUIDSize() + std::ssize(cacheMatItems_));
}

void KXEquipStrengthen::updateSelectItem() {
    // setVecSelectedUID silently skips an id for which there is no empty entry or no free unit
    // left in the bag.
    for (const u64 id : std::exchange(cacheMatItems_, {})) selection_.setVecSelectedUID(id);
    countStrongCost();
}

void KXEquipStrengthen::addByItself() {
    ShowGuideShouZhi3();
    selection_.selectMaxSameTypeMaterial();
    // Entries chosen by hand stay and only the empty ones are filled. The warning therefore means
    // that nothing at all is selected, not merely that nothing was added.
    if (selection_.getVecSelectedUIDSize() == 0) return warn(kNoMaterials);
    countStrongCost();
}

void KXEquipStrengthen::deleteSelectMat(int entry) {
    selection_.earseMatItem(entry);
    countStrongCost();
}

/// After a choice of materials.
void KXEquipStrengthen::countStrongCost() {
    popUpNode_.hide();  // its checks were of other materials
    closeMaterialList();
    showPrediction();
}

/// Shows the materials, their cost and what they would bring.
void KXEquipStrengthen::showPrediction() {
    // Vanished items go first, so that experience and cost count only what can still be fed. The
    // pop-up may be about one of them, so it closes too.
    if (selection_.dropMissing()) popUpNode_.hide();
    // The forecast starts from curPartInfo_ and never from the last forecast, or the same
    // materials would count twice.
    const std::optional<sPartStrengthInfo> after =
        predictStrength(curPartInfo_, selection_.selectMatExp(), store().level);
    // Without a forecast the selection is emptied, and prePartInfo_ falls back to the current
    // record. The steps below then show no gain and a cost of 0.
    if (!after) {
        warn(kPartCannotGrow);
        selection_.clearVecSelectedUID();
        popUpNode_.hide();
    }
    prePartInfo_ = after.value_or(curPartInfo_);
    const bool rises = prePartInfo_.level > curPartInfo_.level;
    showGain(rises ? std::optional(prePartInfo_.level) : std::nullopt,
             prePartInfo_.attrValue > curPartInfo_.attrValue ? std::optional(prePartInfo_.attrValue) : std::nullopt);
    // When the level rises, the remaining experience belongs to the new level and could be shorter
    // than the reached bar lying above it. Going from 80/100 to 10/200 would give 5% behind 80%,
    // so the predicted bar is drawn full instead.
    fillBar(ui["qianghuaexp1"], kPredictedBar, rises ? prePartInfo_.maxExp : prePartInfo_.exp, prePartInfo_.maxExp);
    ui["xiaohao_namber"].setText(selection_.cost(store().strengthenRate));
    fillSelectMat();
}

void KXEquipStrengthen::fillSelectMat() const {
    // The number has to advance for empty entries too, so that each icon stays at its own entry.
    // It is raised at its last use in the loop.
    for (int number = 1; const PropItemDisplay* const item : selection_.items()) {
        if (item)
            showIconBehind(ui.at("djkuang", number), item->iconId, item->quality, /*count=*/1, item->advanceTag);
        else
            removeIcon(ui.at("djkuang", number));
        // An empty entry shows the button that opens the list, a filled one the button that takes
        // its item out.
        ui.at("btn", number).show(!item);
        withoutPressEffect(ui[kxStringFormat("btn{0%d}_1", number++)]).show(item);
    }
    ui.showAll({"expmiaoshu", "expmiaoshu1"}, selection_.getVecSelectedUIDSize() > 0);
    ui["expmiaoshu1"].setText(" +" + std::to_string(selection_.selectMatExp()));
}

// ---- Warnings ----

void KXEquipStrengthen::checkEquipAttribute(Worth firstCheck, int firstEntry) {
    popUpNode_.hide();
    const KXEquipEnhance* const hub = KXEquipEnhance::getInstance();
    // Warnings need all three: not silenced, a hub, and training open. Otherwise the request goes
    // out directly.
    if (store().strengthenCheckAttr && hub && hub->isTrainOpen()) {
        const auto valuable = findValuable(selection_.items(), firstCheck, firstEntry, hub->getCheckAttrList());
        // Each call stops at the first valuable item from the given stage and entry on. Once none
        // is left, or if the pop-up has no layout, control falls through to the request.
        if (valuable && showMessagge()) return setMsgContent(*valuable);
    }
    reqEquipStrengthen();
}

bool KXEquipStrengthen::showMessagge() {
    if (!popUpNode_) popUpNode_ = open(kValuableLayout).holdTouches();
    return static_cast<bool>(popUpNode_);
}

void KXEquipStrengthen::setMsgContent(const Valuable& valuable) {
    underCheck_ = valuable;
    // Not null here: findValuable has just found the item in this selection, and nothing has
    // changed the bag since. itemUnderCheck reads underCheck_, so that has to be set first.
    const PropItemDisplay& item = *itemUnderCheck();
    // The stage is the index into the warnings, so its values have to run from 0 to 2 in the order
    // of that table.
    const TextId& warning = kValuableWarnings[static_cast<int>(valuable.checkStage)];
    popUpNode_["di_neirong"].setRichText(warning(itemName(item.name, qualityOf(item)), valuable.attribute));
    popUpNode_["mszb"].show(valuable.checkStage == Worth::Score);
    popUpNode_["qqpy"].show(valuable.checkStage != Worth::Score);
    popUpNode_.show();
}

const PropItemDisplay* KXEquipStrengthen::itemUnderCheck() const {
    // Looks the entry up in the bag anew, so it is null once the item has gone or the entry was
    // emptied.
    return selection_.items()[static_cast<std::size_t>(underCheck_.checkMatIndex)];
}

void KXEquipStrengthen::wearInstead() {
    constexpr int kOnTheBag = 2;
    // Fetched before deleteSelectMat empties the entry, after which itemUnderCheck would answer
    // null.
    const PropItemDisplay* const piece = itemUnderCheck();
    deleteSelectMat(underCheck_.checkMatIndex);
    if (!piece) return;
    if (!RoleBag::getInstance()) {
        openPanel("RoleBag", {kOnTheBag}, /*closeCurrent=*/true);
    } else if (KXEquipEnhance* const hub = KXEquipEnhance::getInstance()) {
        hub->setClosedEvent();
    }
    sendAndWait(kEquipReply, [piece] { KXSenderHandler::equipSelf(piece->slot, piece->unitId); });
}

void KXEquipStrengthen::trainInstead() {
    KXEquipEnhance* const hub = KXEquipEnhance::getInstance();
    if (!hub) return;
    if (!itemUnderCheck()) return countStrongCost();  // it has left the bag
    // Part, piece and origin are handed to the hub before the tab is asked for, so they are in
    // place when it opens.
    hub->setTrainEquipPosWithRoleBag(curPartInfo_.part);
    hub->setTrainEquipDetailWithRoleBag(itemUnderCheck()->getDetailInfo());
    hub->setIsTrainEquipBySteng(true);
    hub->askForTab(INTENSIFY_TRAIN);
}

// ---- The request ----

void KXEquipStrengthen::strengthen() {
    ShowGuideShouZhi4();
    // Only confirmed materials are fed; ticks still waiting in the list are dropped.
    cacheMatItems_.clear();
    // If something has vanished, the new forecast and cost are shown and the player has to press
    // again.
    if (selection_.dropMissing()) return countStrongCost();
    checkEquipAttribute(Worth::Score, 0);
}

/// The materials go and the prediction shows at once; the reply corrects both.
void KXEquipStrengthen::reqEquipStrengthen() {
    if (selection_.getVecSelectedUIDSize() == 0) return warn(kChooseMaterials);
    // Checked again because "jxqh" and the "OK" of a dialog come here without passing through
    // strengthen, perhaps long after the choice.
    if (selection_.dropMissing()) return countStrongCost();
    if (selection_.cost(store().strengthenRate) > store().getMoney()) return warn(kTooDearToStrengthen);
    const auto send = [this] {
        KXSenderHandler::reqPartStrengthenMat(curPartInfo_.part, static_cast<u16>(selection_.getVecSelectedUIDSize()),
                                              selection_.ids());
    };
    // The part is captured by value: when the refusal comes, curPartInfo_ may already be another
    // one.
    if (!requests.requestEach(kStrengthened, send, [this, part = curPartInfo_.part] { undoStrengthen(part); })) return;
    // The order matters. The effect reads the chosen items from the bag, so it runs before they
    // are taken, and takeFromBag needs the ids that updateEquipPartProp then clears.
    playStrengthEffect();
    selection_.takeFromBag();
    // Passes a copy, because showPart overwrites prePartInfo_ while it still uses the record.
    updateEquipPartProp(sPartStrengthInfo(prePartInfo_));
}

void KXEquipStrengthen::playStrengthEffect() const {
    const Widget layer = ui["2cengb"];
    const engine::Point to = growthLooks::middleIn(layer, partFrame(*growthPartOf(curPartInfo_.part)));
    for (int number = 1; const PropItemDisplay* const item : selection_.items()) {
        // The number advances before the empty entry is skipped, so each light starts from its own
        // cell.
        const engine::Point from = growthLooks::middleIn(layer, ui.at("dingwei", number++));
        if (!item) continue;
        // The speed is the same for all lights, so nearer ones arrive earlier: 300 points across
        // and 400 down are 500, which takes one second.
        const float seconds = std::hypot(to.x - from.x, to.y - from.y) / kLightSpeed;
        if (const Widget ball = throwLight(layer, from, to, seconds, {"lt_faguang"})) ball.node()->setScale(0.8f);
    }
}

/// After a refusal, or without a reply: the server knows what the bag still holds. What he has chosen meanwhile for
/// another part stays.
void KXEquipStrengthen::undoStrengthen(u8 refused) {
    KXSenderHandler::getPacksack();
    // The frames may show predicted levels, so each is written again from the store. The open part
    // is reset, with its selection, only if it is the refused one.
    for (const auto& [part, record] : store().partStrengthMap) {
        showPartLevel(record);
        if (part == refused && part == curPartInfo_.part) updateEquipPartProp(record);
    }
}

void KXEquipStrengthen::onStrengthened(NetDataPackage* reply) {
    clearTrainPoint();
    sPartStrengthInfo record;
    sEquipAcupoint acupoint;
    // The fields have to be read in the order in which they arrive. The store is touched only
    // after failed() has been asked, so a bad reply leaves it unchanged.
    readRecord(reply, record);
    readRecord(reply, acupoint);
    readFields(reply, record.extraValue, record.power);
    if (reply->failed()) return undoStrengthen(curPartInfo_.part);

    // A reply without attributes keeps the stored acupoint record.
    if (!acupoint.curAttrs.empty()) store().equipAcupoint = std::move(acupoint);
    store().partStrengthMap[record.part] = record;
    showPartLevel(record);
    showPower(record.power);
    // With two requests under way, the first reply updates the store and the part's frame, and the
    // last one also redraws the open part.
    if (record.part == curPartInfo_.part && !requests.isWaiting(kStrengthened)) {  // else it shows more already
        showPart(record);
        showPrediction();  // he may have chosen the next materials
    }
    // Comes after the store is updated, as it reads the levels from there.
    hintAtBodyRefining();
}

void KXEquipStrengthen::onPreview(NetDataPackage* reply) {
    u8 levelNow = 0, levelAfter = 0;
    u32 gain = 0;
    readFields(reply, levelNow, levelAfter, gain);
    if (reply->failed()) return;
    // An unchanged level or a gain of 0 hides that arrow: from 4 to 4 with a gain of 12, only the
    // attribute shows.
    showGain(levelAfter != levelNow ? std::optional(levelAfter) : std::nullopt,
             gain ? std::optional(gain) : std::nullopt);
    closeMaterialList();
    fillSelectMat();
}

// ---- The guide ----

void KXEquipStrengthen::ShowGuideShouZhi() const {
    const GrowthPart* weakest = nullptr;
    // Only parts with a red point count. The comparison is strict, so of equally weak ones the
    // first in kGrowthParts wins; without a red point no finger appears.
    for (const GrowthPart& part : kGrowthParts)
        if (asksForStrength(part) && (!weakest || strengthLevelOf(part.part) < strengthLevelOf(weakest->part)))
            weakest = &part;
    if (weakest) pointAt(ui.at("buweidi", weakest->slot));
}

void KXEquipStrengthen::ShowGuideShouZhi2() const { pointAt(ui["zidongtianjia"]); }

void KXEquipStrengthen::ShowGuideShouZhi3() const { pointAt(ui["qianghuabtn"]); }

void KXEquipStrengthen::ShowGuideShouZhi4() const {
    // The finger goes before the step is saved, because pointAt does nothing once the hub no
    // longer reports the guide.
    pointAt({});
    if (KXEquipEnhance* const hub = KXEquipEnhance::getInstance()) hub->saveThird_qianghua();
}

/// The guide has one finger.
void KXEquipStrengthen::pointAt(Widget next) const {
    // Outside the guide no finger is touched. Within it, each place where one may stand is cleared
    // before the next is shown.
    if (!isStrengthenGuided()) return;
    for (const GrowthPart& part : kGrowthParts) ui.at("buweidi", part.slot).showFinger(false);
    for (const char* const button : {"zidongtianjia", "qianghuabtn"}) ui[button].showFinger(false);
    next.showFinger();
}

void KXEquipStrengthen::hintAtBodyRefining() const {
    const auto isLow = [](const GrowthPart& part) { return strengthLevelOf(part.part) < kFirstTierLevel; };
    // One part at level 4 is enough to hold the hint back, and so is a part without a record,
    // which counts as level 0. The saved flag makes the hint appear only once.
    if (std::any_of(kGrowthParts.begin(), kGrowthParts.end(), isLow) || GameWorld::loadFirstAction(kRefiningHinted))
        return;
    ui["ltsx"].showFinger();
    GameWorld::saveFirstAction(kRefiningHinted, true);
}
