/*
 * Builds a bar out of a panel's canvases: each is hidden in the panel and a copy goes under the
 * bar's root. Two chains of actions drive it, where the end of one action calls the next step: the
 * flag leads to its picture, the middle boards and the listener, the bottom board to the back
 * button. The building steps do nothing until both barRoot and barSurface are set, and amounts can
 * be updated only after addMoneyPanel() has made their labels.
 */
#include "Classes/ui/helper/money_bar.h"

#include "Classes/app/main_controller.h"
#include "Classes/store/running.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/util/ui_functions.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "VarskMobileCom/Ui/ui_edit/canvas.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/label.h"
#include "engine/nodes/label.h"
#include "engine/run/action.h"

namespace {

// Children of the bar's root.
constexpr int kBottomTag = 10002;
constexpr int kFlagTag = 10006;
constexpr int kAmountsTag = 10007;

/// One amount: where a panel shows it, the strip behind that, and its tag in the bar.
struct Amount {
    const char* label;
    const char* strip;
    int tag;
    u32 (UserData::*balance)() const;
};
constexpr Amount kMoney{"jinqianshuzhi", "tiao3", 10003, &UserData::getMoney};
constexpr Amount kDiamond{"yuanbaoshuzhi", "tiao1", 10004, &UserData::getDiamond};
constexpr Amount kCrystal{"bdyuanbaoshuzhi", "tiao2", 10005, &UserData::getCrystal};
constexpr Amount kScore{"jifenshuzhi", "tiao4", 10008, &UserData::getScore};

// Asks the store at the moment of the call; the text doesn't follow later changes by itself.
std::string balance(const Amount& amount) { return std::to_string((store().*amount.balance)()); }

}  // namespace

MoneyBar::MoneyBar() = default;

MoneyBar::~MoneyBar() = default;

void MoneyBar::initMoneyPanelData(TopUIEditNode* surface) const {
    // The score isn't among them; only the bar shows it.
    for (const Amount& amount : {kMoney, kDiamond, kCrystal}) uiSetText(surface, amount.label, balance(amount));
}

// ---- The amounts ----

/// Narrow screens are higher than the panels.
float MoneyBar::bandHeight() const {
    // Half of what exceeds a height of 640, plus 1: 960 x 720 gives 41. At 960 x 640 the ratio is
    // just 1.5 and the result 0.
    return usedSize.width / usedSize.height < 1.5f ? (usedSize.height - 640) / 2 + 1 : 0;
}

/// A canvas of the panel, hidden there and built anew for the bar.
KXUICanvasExt* MoneyBar::takeCanvas(const std::string& name) {
    // The caller must have checked barSurface. The original is hidden before it is copied, so the
    // copy is made visible explicitly. The result is null when there is no such canvas or the copy
    // is of another type.
    uiShowNode(barSurface.get(), name, false);
    engine::Node* const copy = KXUIEditDecode::getInstance()->copyWithSurface(barSurface.get(), name, 0);
    if (copy) copy->setVisible(true);
    return dynamic_cast<KXUICanvasExt*>(copy);
}

void MoneyBar::addMoneyPanel() {
    if (!showMoneyBar || !barRoot || !barSurface) return;
    // Kept as a member because setAmount() looks for the labels among its children.
    amountHolder_ = takeCanvas("dingweikuang");
    if (!amountHolder_) return;
    amountHolder_->setPosition({zeroPos.x, zeroPos.y + bandHeight()});
    barRoot->addChild(amountHolder_.get(), kAmountsTag, kAmountsTag);
    for (const Amount& amount : {kMoney, kDiamond, kCrystal, kScore}) {
        const KXUIPLabelExt* const place = barSurface->getUILabel(amount.label);
        const KXUICanvasExt* const strip = barSurface->getUICanvas(amount.strip);
        // An amount that the panel has no label or strip for is left out, and later updates of it
        // find no label and do nothing.
        if (!place || !strip) continue;
        engine::Label* const label =
            engine::Label::create(balance(amount), place->getContentSize(), engine::HAlign::Center, "FONTNAME_HEI", 20);
        // The label is turned over about its anchor. With the anchor at {0, 1} it then reaches
        // from its position towards higher y, so scale and anchor have to be changed together.
        label->setScaleY(-1);
        label->setAnchorPoint({0, 1});
        // The label's place counts within its strip, so the strip's own is added: a strip at 100
        // and a label at 20 give 120.
        label->setPosition(
            {strip->getPositionX() + place->getPositionX(), strip->getPositionY() + place->getPositionY()});
        amountHolder_->addChild(label, 0, amount.tag);
    }
}

void MoneyBar::setAmount(int tag, int amount) {
    // Without a holder, or without a child of that tag, the cast yields null and the update is
    // dropped.
    auto* const label = dynamic_cast<engine::Label*>(amountHolder_ ? amountHolder_->getChildByTag(tag) : nullptr);
    if (label) label->setString(std::to_string(amount));
}

void MoneyBar::updateMoney(int amount) { setAmount(kMoney.tag, amount); }
void MoneyBar::updateDiamond(int amount) { setAmount(kDiamond.tag, amount); }
void MoneyBar::updateBindDiamond(int amount) { setAmount(kCrystal.tag, amount); }
void MoneyBar::updateGiftScore(int amount) { setAmount(kScore.tag, amount); }

// ---- The boards ----

void MoneyBar::handleTopPanelAction(const engine::Point& to) {
    if (!barRoot || !barSurface) return;
    if (KXUICanvasExt* const board = barSurface->getUICanvas("shangdiban")) board->runAction(engine::moveTo(0.3f, to));
    // Called outright, so the flag appears while the board is still sliding. The bottom board, in
    // contrast, has its next step wait for the end of the slide.
    addTopFlag();
}

void MoneyBar::callBackTopPanelAction() { addTopFlag(); }

void MoneyBar::handlBottomPanelAction(const engine::Point& to) {
    if (!barRoot || !barSurface) return;
    const auto bounceTo = [](const engine::Point& place) { return engine::easeBounceOut(engine::moveTo(0.7f, place)); };
    // The back button hangs on this sequence: a panel without the bottom board gets none.
    if (KXUICanvasExt* const board = barSurface->getUICanvas("xiadiban"))
        board->runAction(
            engine::sequence({bounceTo(to), engine::callMember(this, &MoneyBar::callBackBottomPanelAction)}));
    if (engine::Node* const bottom = barRoot->getChildByTag(kBottomTag))
        bottom->runAction(bounceTo({zeroPos.x, usedSize.height + zeroPos.y}));
}

void MoneyBar::callBackBottomPanelAction() { addBackBtn(); }

void MoneyBar::addTopFlag() {
    if (!barRoot || !barSurface) return;
    KXUICanvasExt* const flag = takeCanvas("gndiban");
    if (!flag) return;
    const bool isNarrow = usedSize.width / usedSize.height <= 1.5f;
    // The height is first converted to a width of 960: 1024 x 768 becomes 720 high, and half of
    // the 80 beyond 640 is 40. At a ratio of exactly 1.5 this gives 0, the same as for wide
    // screens.
    const float y = isNarrow ? (usedSize.height / (usedSize.width / 960) - 640) / 2 : 0;
    const engine::Point place{zeroPos.x, zeroPos.y + y};
    flag->setAnchorPoint({0, 0});
    flag->setPosition(place);
    barRoot->addChild(flag, kFlagTag, kFlagTag);
    // The flag already stands at this place, so the move only serves as a wait of 0.2 seconds
    // before the callback.
    flag->runAction(
        engine::sequence({engine::moveTo(0.2f, place), engine::callMember(this, &MoneyBar::callBackFlagAction)}));
    // The panel's touches and lookups go to the copy.
    rename("backBtn", flag->findChild("backBtn", /*recursive=*/true));
}

void MoneyBar::callBackFlagAction() {
    if (!barRoot || !barSurface) return;
    engine::Node* const flag = barRoot->getChildByTag(kFlagTag);
    engine::Sprite* const picture = UIResourcesManage::spriteWithFile(flagImage);
    const KXUICanvasExt* const board = barSurface->getUICanvas("gndiban");
    if (flag && picture && board) {
        // The picture starts at half its size and grows to full size below. Its vertical scale is
        // negative at both ends, so it stays turned over all the while.
        picture->setScaleX(0.5f);
        picture->setScaleY(-0.5f);
        picture->setPosition({board->getContentSize().width / 2, board->getContentSize().height / 2 - 5});
        flag->addChild(picture);
        picture->runAction(engine::scaleTo(0.05f, 1, -1));
    }
    // Outside the block above, so a missing picture holds up neither the middle boards nor the
    // listener.
    if (playMiddleAction) showMiddlePanleAction();
    if (panelListener) panelListener->actionFinished();
}

void MoneyBar::addBackBtn() {
    if (!barRoot || !barSurface) return;
    KXUICanvasExt* const back = takeCanvas("backCanvas");
    if (!back) return;
    const engine::Size& size = back->getContentSize();
    // The button ends 10 short of the right edge: with a width of 960 and a canvas 80 wide, x is
    // zeroPos.x + 870.
    back->setPosition(zeroPos.x + usedSize.width - size.width - 10,
                      zeroPos.y + usedSize.height - bandHeight() - size.height);
    // The number is only the z-order here, not a tag, so a search for kAmountsTag still finds the
    // amounts.
    barRoot->addChild(back, kAmountsTag);
    rename("backCanvas", back);
}

void MoneyBar::rename(const std::string& name, KXUIEComponent* widget) {
    // When a copy lacks the widget, the panel's own one keeps the name.
    if (!widget) return;
    // The former holder gives the name up before the map gets the new one, so that the two don't
    // share it.
    if (KXUIEComponent* const former = barSurface->getUINode(name)) former->changeName("");
    KXUIEditDecode::addComponentToMap2(barSurface->getNodeMap(), name, widget);
}

void MoneyBar::showMiddlePanleAction() {
    const auto slide = [](const engine::Point& to) { return engine::easeBounceOut(engine::moveTo(0.3f, to)); };
    // Either board may be missing. The callback hangs on the second one, so without middleB it
    // isn't called.
    if (middleA) middleA->runAction(slide(middleTargetA));
    if (middleB)
        middleB->runAction(
            engine::sequence({slide(middleTargetB), engine::callMember(this, &MoneyBar::callBackMiddlePanelAction)}));
}
