#pragma once

#include <vector>

#include "Classes/growth/crafting/production_data.h"
#include "Classes/growth/growth_panel.h"
#include "Classes/items/bag/bag_watch.h"
#include "Classes/ui/kit/timer.h"

class ItemShow;

/// Crafting: the player's crafts, the categories of one as pages that fold open around their recipes, and the selected
/// recipe with its materials.
class ProductionUI : public GrowthPanel {
  public:
    /// It opens on the category, unless that is 0.
    static ProductionUI* node(u32 categoryId) { return initPanel(new ProductionUI(categoryId)); }
    bool init() override;

  private:
    /// The production that waits for its bar to fill.
    struct BarRun {
        bool autoOn = false;
        u32 recipeId = 0;
        int autoCount = 0;  // of its rounds
        int autoPercent = 0;
        Timer tick;
        Timer awaited;  // runs while its request is out
    };

    /// What the server is making. The player may turn to another recipe or craft before it is done.
    struct Order {
        u32 recipeId = 0;  // 0: nothing
        u8 craftLevel = 0;
    };

    explicit ProductionUI(u32 categoryId) : pendingCategoryId_(categoryId) {}
    // What is selected; null when there is no such thing.
    [[nodiscard]] const P_Skill* skill() const;
    [[nodiscard]] const P_Category* category() const;
    [[nodiscard]] const P_Recipe* recipe() const;

    void onBagChanged();
    void onSkills(NetDataPackage* package);
    void replaceSkills(std::vector<P_Skill> skills);
    void settleSelection();
    void onAnyTap() override { stopBar(); }
    void selectSkill(int index);
    void selectCategory(int index);
    void selectRecipe(int index);
    void pickCategory(Widget button);
    void pickRecipe(Widget button);

    void produce();
    void order(bool all);
    void explainLack();
    void produceByBar();
    void autoroundPro();  // a round of the bar begins
    void stopBar();
    void autoSendMessage();
    void onProduced(NetDataPackage* package);
    void onProducedByBar(NetDataPackage* package);
    void onBarAnswered();
    void playFinishAction(bool many, u8 level);
    void showProduct();
    void finishCalback();  // the effect on the product leaves
    void flyMaterials() const;

    // In production_lists.cpp.
    void showList();
    void showList2();
    void placePages(bool folding);
    void bindCategory();
    void showDetail();
    void showMaterials(const std::vector<P_Stuff>& stuffs);

    std::vector<P_Skill> skills_;  // each has a category
    std::size_t skillIndex_ = 0;
    std::size_t categoryIndex_ = 0;
    std::size_t recipeIndex_ = 0;
    u32 pendingCategoryId_;
    engine::Ref<engine::Node> pickedCategoryButton_;
    engine::Ref<engine::Node> pickedRecipeButton_;
    std::vector<ItemShow*> materialShows_;  // they live as long as the layout
    engine::Ref<engine::Node> finishEffect_;
    Timer finishEffectEnd_;
    Timer foldEnd_;
    BarRun bar_;
    bool askedForBag_ = false;  // the awaited list is for a change of the bag
    Order order_;
    const BagWatch bagWatch_{[this] { onBagChanged(); }};
};
