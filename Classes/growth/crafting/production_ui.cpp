#include "Classes/growth/crafting/production_ui.h"

#include <algorithm>

#include "Classes/growth/growth_looks.h"
#include "Classes/items/item_show.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/leave_parent.h"
#include "Classes/ui/kit/common_texts.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/ui/text/scroll_message.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/units/effects/effect_cartoon.h"
#include "Classes/world/functions.h"
#include "VarskMobileCom/Ui/ui_edit/simple_animat.h"
#include "engine/nodes/sprite.h"
#include "engine/run/action.h"

namespace {

const PanelLayout kProductionLayout{
    "pelk_shengchan/ui_shengchan_1.gui.xml",
    {"backBtn", "gundong", "a1", "kuang1", "page_1", "gundong1", "huad", "dj", "zz", "zz1", "qzz", "t1"}};
const PanelOpener kProductionOpener{
    "ProductionUI", [](const OpenerArgs& args) { return ProductionUI::node(static_cast<u32>(args.wide(0))); }};

enum ProductionCode : u16 { kCraftList = 0x7A0C, kProduced = 0x7A0E, kProducedByBar = 0x7A10 };

constexpr TextId kLacksCraftMaterials{1, 266};

constexpr char kProductionBar[] = "pelkui/res/picture/hecheng1/JD2.png";
constexpr float kBarTickSeconds = 0.01f;
constexpr int kBarTickPercent = 2;
constexpr float kBarReplySeconds = 10;
constexpr float kFinishEffectSeconds = 3;

template <class Entry>
const Entry* entryAt(const std::vector<Entry>& entries, std::size_t index) {
    return index < entries.size() ? &entries[index] : nullptr;
}

/// The index stays as it is when the entry has gone.
template <class Entry, class Id>
void follow(std::size_t& index, const Entry* former, const std::vector<Entry>& entries, Id Entry::*id) {
    const auto found = former ? std::ranges::find(entries, former->*id, id) : entries.end();
    if (found != entries.end()) index = static_cast<std::size_t>(found - entries.begin());
}

}  // namespace

bool ProductionUI::init() {
    if (!openFunction(kProductionLayout, kCraftingFunction)) return false;
    setGrowing();
    onTap({{"a11", &ProductionUI::selectSkill},
           {"b1", &ProductionUI::selectCategory},
           {"xuanz1", &ProductionUI::selectRecipe},
           {"3jianniu", &ProductionUI::pickCategory},
           {"3jianniu1", &ProductionUI::pickRecipe},
           {"zz", &ProductionUI::produce},
           {"zz1", &ProductionUI::explainLack},
           {"qzz", &ProductionUI::produceByBar}});
    onReply({{kCraftList, &ProductionUI::onSkills},
             {kProduced, &ProductionUI::onProduced},
             {kProducedByBar, &ProductionUI::onProducedByBar, &ProductionUI::onBarAnswered}});
    ui.hideAll({"copy", "copy1", "a1", "page_1", "huad", "t"});
    for (const char* const pane : {"gundong", "gundong1"})
        ui[pane].scrollVertically().showSideBar(false).bounce(false).enable();
    ui["1ceng1"].show();
    ui["gggg"].hideSamples();
    showDetail();
    KXSenderHandler::getProductionSkill();
    return true;
}

// ---- The selection ----

const P_Skill* ProductionUI::skill() const { return entryAt(skills_, skillIndex_); }

const P_Category* ProductionUI::category() const {
    return skill() ? entryAt(skill()->categories, categoryIndex_) : nullptr;
}

const P_Recipe* ProductionUI::recipe() const {
    return category() ? entryAt(category()->recipes, recipeIndex_) : nullptr;
}

/// What a recipe lacked may have been bought or found. After a production the list is asked for anyway.
void ProductionUI::onBagChanged() {
    if (bar_.awaited.isRunning() || requests.isWaiting(kProduced) || requests.isWaiting(kCraftList)) return;
    askedForBag_ =
        requests.requestQuietly(kCraftList, KXSenderHandler::getProductionSkill, [this] { askedForBag_ = false; });
}

void ProductionUI::onSkills(NetDataPackage* package) {
    const bool wasForBag = std::exchange(askedForBag_, false);
    std::vector<P_Skill> skills;
    readList<u16>(package, skills);
    if (package->failed()) return;
    std::erase_if(skills, [](const P_Skill& entry) { return entry.categories.empty(); });
    replaceSkills(std::move(skills));
    settleSelection();
    showList();

    if (!bar_.autoOn || bar_.awaited.isRunning()) return;
    if (!recipe() || recipe()->recipeId != bar_.recipeId || recipe()->makeableCount == 0) return stopBar();
    if (!wasForBag) autoroundPro();
}

/// The player stays on his recipe, wherever it stands in the new list.
void ProductionUI::replaceSkills(std::vector<P_Skill> skills) {
    const P_Skill* const formerSkill = skill();
    const P_Category* const formerCategory = category();
    const P_Recipe* const formerRecipe = recipe();
    skills_.swap(skills);  // the former ones live on until the end
    follow(skillIndex_, formerSkill, skills_, &P_Skill::skillId);
    if (skill()) follow(categoryIndex_, formerCategory, skill()->categories, &P_Category::categoryId);
    if (category()) follow(recipeIndex_, formerRecipe, category()->recipes, &P_Recipe::recipeId);
}

void ProductionUI::settleSelection() {
    for (std::size_t i = 0; i < skills_.size() && pendingCategoryId_ != 0; ++i) {
        const std::vector<P_Category>& categories = skills_[i].categories;
        const auto found = std::ranges::find(categories, pendingCategoryId_, &P_Category::categoryId);
        if (found == categories.end()) continue;
        skillIndex_ = i;
        categoryIndex_ = static_cast<std::size_t>(found - categories.begin());
        pendingCategoryId_ = 0;
    }
    if (!skill()) skillIndex_ = 0;
    if (!category()) categoryIndex_ = 0;
    if (!recipe()) recipeIndex_ = 0;
}

void ProductionUI::selectSkill(int index) {
    if (std::cmp_equal(index, skillIndex_)) return;
    skillIndex_ = static_cast<std::size_t>(index);
    categoryIndex_ = recipeIndex_ = 0;
    showList2();
    ui["gundong1"].scrollTo(0, 0);
}

void ProductionUI::selectCategory(int index) {
    if (std::cmp_equal(index, categoryIndex_)) return;
    categoryIndex_ = static_cast<std::size_t>(index);
    settleSelection();
    placePages(/*folding=*/true);
    bindCategory();
    ui["gundong1"].scrollTo(0, 0);
}

void ProductionUI::selectRecipe(int index) {
    recipeIndex_ = static_cast<std::size_t>(index);
    showDetail();
}

void ProductionUI::pickCategory(Widget button) {
    if (const Widget former = pickedCategoryButton_.get(); former.node() != button.node())
        former.check(false).parent()["zs1"].hide();
    pickedCategoryButton_ = button.node();
    button.parent()["zs1"].show();
    categoryIndex_ = static_cast<std::size_t>(button.tag());
    recipeIndex_ = 0;
    settleSelection();
    showList2();
}

void ProductionUI::pickRecipe(Widget button) {
    if (pickedRecipeButton_.get() != button.node()) Widget(pickedRecipeButton_.get()).check(false);
    pickedRecipeButton_ = button.node();
    selectRecipe(button.tag());
}

// ---- Producing ----

void ProductionUI::produce() {
    if (!recipe()) return;
    request(kProduced, [this] { order(/*all=*/false); });
}

void ProductionUI::order(bool all) {
    order_ = {recipe()->recipeId, skill()->level};
    KXSenderHandler::getRroductionCombine(order_.recipeId, all);
}

void ProductionUI::explainLack() {
    if (YQPopComponent* const dialog = ask({.text = kLacksCraftMaterials, .okOnly = true})) dialog->setTouchUnable();
}

void ProductionUI::produceByBar() {
    if (!recipe() || bar_.awaited.isRunning()) return;
    if (std::cmp_less(store().money, recipe()->cost)) return warn(kLacksMoney);
    if (recipe()->makeableCount == 0) return;
    bar_.recipeId = recipe()->recipeId;
    autoroundPro();
}

void ProductionUI::autoroundPro() {
    bar_.autoOn = true;
    bar_.autoPercent = 0;
    bar_.tick.every(kBarTickSeconds, [this] { autoSendMessage(); });
    ui["t3"].setText(growthLooks::fraction(++bar_.autoCount, 1));
    ui["t"].show();
}

void ProductionUI::stopBar() {
    bar_.autoOn = false;
    bar_.autoCount = 0;
    bar_.tick.stop();
    ui["t1"].setProgress(0, 100, kProductionBar);
    ui["t"].hide();
}

void ProductionUI::autoSendMessage() {
    bar_.autoPercent += kBarTickPercent;
    ui["t1"].setProgress(bar_.autoPercent % 100, 100, kProductionBar);
    if (bar_.autoPercent < 100) return;
    bar_.tick.stop();
    bar_.awaited.after(kBarReplySeconds, [this] { stopBar(); });
    order(/*all=*/true);
}

void ProductionUI::onProducedByBar(NetDataPackage* package) {
    onBarAnswered();
    onProduced(package);
}

void ProductionUI::onBarAnswered() {
    bar_.awaited.stop();
    stopBar();
}

void ProductionUI::onProduced(NetDataPackage* package) {
    std::vector<P_ProductItem> products;
    u8 level = 0;
    readList<u16>(package, products);
    readField(package, level);
    if (package->failed()) return;
    for (const P_ProductItem& product : products) {
        if (ScrollMessage* const lines = ScrollMessage::getInstance())
            lines->addInfo(markup("{0%s} {1%s}X{2%u}", kReceivedWord, product.name, product.count), 24, kLeafGreen, 0);
    }
    playFinishAction(products.size() > 1, level);
    request(kCraftList, KXSenderHandler::getProductionSkill);
}

void ProductionUI::playFinishAction(bool many, u8 level) {
    const Order done = std::exchange(order_, {});
    EffectCartoon::announce(many ? Cartoon::ComposedMany : Cartoon::Composed, EffectCartoon::kUpper);
    if (done.recipeId != 0 && level > done.craftLevel)
        EffectCartoon::announce(Cartoon::Upgraded, EffectCartoon::kUpper);
    if (recipe() && recipe()->recipeId == done.recipeId) showProduct();
}

void ProductionUI::showProduct() {
    finishCalback();
    finishEffect_ = addSimpleAnimat(ui["dj"].node(), "uieffect/fazhen_shousuo/output/fazhen_shousuo.xml",
                                    "fazhen_shousuo", /*loop=*/false);
    finishEffectEnd_.after(kFinishEffectSeconds, [this] { finishCalback(); });
    flyMaterials();
}

void ProductionUI::finishCalback() {
    if (const engine::Ref<engine::Node> effect = std::move(finishEffect_)) effect->removeFromParent();
}

void ProductionUI::flyMaterials() const {
    for (ItemShow* const slot : materialShows_) {
        engine::Sprite* const icon = slot->copySprite();
        if (!icon) continue;
        const Widget canvas = slot->getParent();
        icon->setAnchorPoint({0, 1});
        icon->setPosition(canvas.position());
        canvas.parent().add(icon);
        icon->runAction(engine::sequence({engine::moveTo(1, ui["dj"].position()), leaveParent()}));
    }
}
