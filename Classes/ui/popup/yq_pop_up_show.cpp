/*
 * Keeps the game's pop-up dialogs as children of one node and lets at most one of them show.
 * Opening first refuses a question that is asked already, then adds the new dialog hidden, and
 * showUI picks whose turn it is. Closing only marks a dialog: the next update removes the marked
 * ones, together with those answered along with them, picks again, and releases the node when no
 * open dialog is left. The static instance_ doesn't own the node; its parent does, or
 * betweenScenes while no scene holds it.
 */
#include "Classes/ui/popup/yq_pop_up_show.h"

#include "Classes/ui/popup/pop_info.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"

namespace {

constexpr int kBlackScreenTag = 78;

/// Who still asks while there is no game scene.
PerRole<engine::Ref<YQPopUpShow>> betweenScenes;
const ForgottenWith kQuestionsOfLogin{Lifetime::Login, [] { YQPopUpShow::endThoseOf(Lifetime::Login); }};

}  // namespace

YQPopUpShow* YQPopUpShow::node() { return engine::autoreleased(new YQPopUpShow); }

// The new node is only in the pool. Unless the caller gives it a parent before the pool is
// emptied, it dies and the destructor sets instance_ back to null.
void YQPopUpShow::initPopUpNode() {
    if (!instance_) instance_ = node();
}

YQPopUpShow::YQPopUpShow() { scheduleUpdate(); }

YQPopUpShow::~YQPopUpShow() {
    // A released node can die after its successor was made, and must not clear the pointer to that
    // one.
    if (instance_ == this) instance_ = nullptr;
}

void YQPopUpShow::release() {
    // Cleared before the listeners hear of the closing, so that a listener that asks anew gets a
    // new instance and not this one.
    YQPopUpShow* const released = std::exchange(instance_, nullptr);
    if (!released) return;
    // It leaves with the next tick, and its callers may die before that.
    released->setVisible(false);
    released->eachDialog([](YQPopComponent* dialog) { dialog->closeForGood(); });
    released->unscheduleUpdate();
    released->safeRemoveFromParent();
}

void YQPopUpShow::setCreateFutureVisiable(bool on) {
    // Kept apart from the node, so it also holds while there is none; onEnter applies it to the
    // next.
    createFutureVisible_ = on;
    if (instance_) instance_->setVisible(on);
}

// ---- From map to map ----

void YQPopUpShow::endThoseOf(Lifetime lifetime) {
    if (!instance_) return;
    instance_->eachDialog([=](YQPopComponent* dialog) {
        // A larger Lifetime ends sooner, so this takes the given one and all that are shorter.
        if (dialog->getLifetime() >= lifetime) dialog->closeForGood();
    });
}

void YQPopUpShow::leaveScene() {
    endThoseOf(Lifetime::Map);
    // Listeners were told just now and may have released the node, hence the second look at
    // instance_.
    if (!instance_ || instance_->isEmpty()) return release();
    // The reference must be taken before the node leaves its parent, which may hold the last one.
    betweenScenes = engine::Ref<YQPopUpShow>(instance_);
    // Hidden dialogs make showUI find no former one in the next scene, so the first grows anew
    // there.
    instance_->eachDialog([](YQPopComponent* dialog) { dialog->setVisible(false); });
    instance_->removeFromParent(/*cleanup=*/false);
}

void YQPopUpShow::onEnter() {
    setVisible(createFutureVisible_);
    UIComponent::onEnter();
    // Only a node that waited between scenes has dialogs to show on entering. `self` holds the
    // reference until showUI is done.
    if (const engine::Ref<YQPopUpShow> self = betweenScenes.take()) showUI();
}

template <class Use>
void YQPopUpShow::eachDialog(Use use) const {
    // The black screen is a child too; the cast leaves it out. Closed dialogs that aren't removed
    // yet are still passed on.
    eachChild([&](engine::Node* child) {
        if (auto* const dialog = dynamic_cast<YQPopComponent*>(child)) use(dialog);
    });
}

template <class Fits>
YQPopComponent* YQPopUpShow::findFirst(Fits fits) const {
    YQPopComponent* found = nullptr;
    eachDialog([&](YQPopComponent* dialog) {
        if (!found && !dialog->getIsClosed() && fits(dialog)) found = dialog;
    });
    return found;
}

bool YQPopUpShow::isEmpty() const {
    return !findFirst([](const YQPopComponent*) { return true; });
}

// ---- Opening ----

YQPopComponent* YQPopUpShow::createPopUpUI(const std::string& okName, const std::string& cancelName,
                                           const Text& content, ActionListener* listener, char priority,
                                           DialogEvent event, void* dataA, void* dataB, bool blackScreen, int colour,
                                           const Text& extraText, bool finger) {
    // Asked before the dialog is built, so a refusal costs no layout. If the node was made just
    // for this question, the next update releases it.
    if (content.empty() || !checkUI(event, dataA)) return nullptr;
    YQPopComponent* const dialog =
        YQPopComponent::createPopUpUI(okName, cancelName, content, listener, colour, extraText, finger);
    return open(dialog, priority, event, dataA, dataB, blackScreen);
}

YQPopComponent* YQPopUpShow::createPopUpConsumeUI(const std::string& okName, const std::string& cancelName,
                                                  _PopInfo* info, ActionListener* listener, char priority,
                                                  DialogEvent event, void* dataA, void* dataB, bool blackScreen,
                                                  int colour) {
    if (!info || !checkUI(event, dataA)) return nullptr;
    YQPopComponent* const dialog = YQPopComponent::createPopUpConsumeUI(okName, cancelName, info, listener, colour);
    return open(dialog, priority, event, dataA, dataB, blackScreen);
}

YQPopComponent* YQPopUpShow::open(YQPopComponent* dialog, char priority, DialogEvent event, void* dataA, void* dataB,
                                  bool blackScreen) {
    if (!dialog) return nullptr;
    dialog->setUIEvent(event);
    // The cast makes a priority of -1 the highest one, 255. closePriority casts in the same way,
    // so the two still match.
    dialog->setUIPriority(orderByCreateTime_ ? 2 : static_cast<u8>(priority));
    dialog->setActionDataA(dataA);
    dialog->setActionDataB(dataB);
    dialog->setBlackScreen(blackScreen);
    const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize();
    const engine::Point corner = KXUIEditDecode::getRealZeroPositon();
    // The middle of the usable screen: with a corner at (40, 0) and a size of 880 x 640 it is
    // (480, 320).
    dialog->setPosition(corner.x + screen.width / 2, corner.y + screen.height / 2);
    dialog->setAnchorPoint({0.5f, 0.5f});
    // Hidden before showUI runs, which would otherwise take it for the one that showed already and
    // skip its growing.
    dialog->setVisible(false);
    addChild(dialog);
    showUI();
    return dialog;
}

bool YQPopUpShow::checkUI(DialogEvent event, void* dataA) const {
    // Only an open dialog with the same event and the same A stands in the way, and only if the
    // event is asked once. With A = p open, another p is refused and a q may open. Two nulls count
    // as the same.
    return !findFirst([=](const YQPopComponent* held) {
        return held->getUIEvent() == event && !checkUserData(event, held->getActionDataA(), dataA);
    });
}

bool YQPopUpShow::checkUserData(DialogEvent event, const void* heldA, const void* newA) {
    return heldA != newA || !isAskedOnce(event);
}

// ---- Which one shows ----

void YQPopUpShow::showUI() {
    YQPopComponent* former = nullptr;
    YQPopComponent* first = nullptr;
    eachDialog([&](YQPopComponent* dialog) {
        if (dialog->isVisible()) former = dialog;
        dialog->setVisible(false);
        // The comparison is strict, so among equals the one opened first stays: of the priorities
        // 2, 5, 5 the second dialog wins. By creation time each later one replaces the one before,
        // and the last wins.
        if (!first || orderByCreateTime_ || dialog->getUIPriority() > first->getUIPriority()) first = dialog;
    });
    // No dialog of lower priority steps in for one that is held back; all stay hidden.
    if (!first || first->getVisiableCheck()) return createBlackScreen(/*show=*/false);
    // Only a change of turn starts the growing. The dialog that showed before keeps its size when
    // another opens behind it.
    if (first != former) first->setPopUIScale(0);
    first->setVisible(true);
    createBlackScreen(first->isBlackScreen());
}

void YQPopUpShow::createBlackScreen(bool show) {
    if (!show) return removeChildByTag(kBlackScreenTag);
    if (getChildByTag(kBlackScreenTag)) return;
    // At -1 it lies beneath the dialogs. The tag is how it is found again, so there is never a
    // second one.
    addChild(KXUtilExt::getInstance()->createMaskLayer(255), -1, kBlackScreenTag);
}

// ---- Closing ----

void YQPopUpShow::update(float dt) {
    // A listener called from a dialog's update may release this node; the reference keeps it alive
    // to the end of the function.
    const engine::Ref<YQPopUpShow> self(this);
    bool anyClosed = false;
    eachDialog([&](YQPopComponent* dialog) {
        // Hidden dialogs are updated as well, so their time runs while they wait.
        dialog->update(dt);
        anyClosed |= dialog->getIsClosed();
    });
    if (anyClosed) removeClosed();
    // If a listener has released this node, instance_ is null or a new node, which release() would
    // close by mistake.
    if (instance_ == this && isEmpty()) release();  // or the only one was refused
}

// Marks first and removes afterwards, so that dialogs closed along with another one go in the same
// frame. One pass of marking is enough, because all that close together share the same event and
// A.
void YQPopUpShow::removeClosed() {
    eachDialog([this](YQPopComponent* dialog) {
        if (dialog->getIsClosed()) checkClose(dialog);
    });
    eachDialog([this](YQPopComponent* dialog) {
        if (dialog->getIsClosed()) removeChild(dialog);
    });
    showUI();
}

void YQPopUpShow::checkClose(YQPopComponent* closed) {
    eachDialog([closed](YQPopComponent* other) {
        if (other != closed && checkUIClose(closed, other)) other->setIsClosed(true);
    });
}

bool YQPopUpShow::checkUIClose(const YQPopComponent* closed, const YQPopComponent* other) {
    return isAnsweredTogether(closed->getUIEvent()) && closed->getUIEvent() == other->getUIEvent() &&
           closed->getActionDataA() == other->getActionDataA();
}

void YQPopUpShow::closePriority(char priority) {
    // Since at most one dialog is visible, the priority only decides whether that one closes.
    const auto fits = [=](const YQPopComponent* held) {
        return held->isVisible() && held->getUIPriority() == static_cast<u8>(priority);
    };
    if (YQPopComponent* const dialog = findFirst(fits)) dialog->setIsClosed(true);
}

YQPopComponent* YQPopUpShow::getPopUIByEvent(DialogEvent event) const {
    return findFirst([=](const YQPopComponent* held) { return held->getUIEvent() == event; });
}

void YQPopUpShow::closeEvent(DialogEvent event) {
    eachDialog([=](YQPopComponent* dialog) {
        if (dialog->getUIEvent() == event) dialog->setIsClosed(true);
    });
}

void YQPopUpShow::closeEvent(DialogEvent event, const void* dataA) {
    // A is compared by its address and never read. Null fits the dialogs that have no A.
    eachDialog([=](YQPopComponent* dialog) {
        if (dialog->getUIEvent() == event && dialog->getActionDataA() == dataA) dialog->closeForGood();
    });
}

void YQPopUpShow::closeByActionListener(ActionListener* listener) {
    // Null would fit every dialog without a listener.
    eachDialog([=](YQPopComponent* dialog) {
        if (dialog->getActionListener() == listener) dialog->closeForGood();
    });
}

void YQPopUpShow::closePListener(void* owner) {
    // Dialogs have no owner until setPListener is called, so null would close all of those.
    eachDialog([=](YQPopComponent* dialog) {
        if (dialog->getPListener() == owner) dialog->closeForGood();
    });
}
