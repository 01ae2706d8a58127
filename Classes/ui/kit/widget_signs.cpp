// What a widget shows by itself, for as long as it lives: effects, the finger, a red point, a countdown.
#include "Classes/ui/kit/attached.h"
#include "Classes/ui/kit/widget.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/units/figures/frame_effect_node.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/ui_edit/simple_animat.h"
#include "kxtek/base/saturate.h"

namespace {

// Later calls find the finger by this tag alone, so no other child of the widget may carry it.
constexpr int kFingerTag = 998;

class RedPoint : public Attached {
  public:
    explicit RedPoint(int id) : functionId(id) {}
    void onEnter() override {
        Attached::onEnter();
        // The base class goes first on entering and last on leaving, so registering and erasing
        // mirror each other. Both use the same id and parent, which is why functionId is const.
        GameWorld::addFuncRedPoint(functionId, getParent());
    }
    void onExit() override {
        GameWorld::eraseFuncRedPoint(functionId, getParent());
        Attached::onExit();
    }

    const int functionId;
};

class Countdown : public Attached {
  public:
    Countdown(const CoolDown& time, std::function<void()> onEnd, std::function<Text(int)> format)
        : time_(time), onEnd_(std::move(onEnd)), format_(std::move(format)) {
        scheduleUpdate();
    }

    [[nodiscard]] int left() const { return saturated<int>(time_.begunSeconds()); }
    void refresh() {
        const int seconds = left();
        // As shown_ starts at -1, a first count of 0 still writes its text. After that the text is
        // set only when the second changes.
        if (seconds == shown_) return;
        shown_ = seconds;
        Widget(getParent()).setText(format_ ? format_(seconds) : Text(clockText(seconds)));
    }
    void update(float) override {
        refresh();
        if (shown_ > 0) return;
        // Taking the node out of its parent can drop the last reference to it, so it is held until
        // onEnd_ has run. It leaves before the call, so that a new countdown started by onEnd_
        // isn't the one taken away.
        const engine::HeldFamily held(this);
        removeFromParent();
        if (onEnd_) onEnd_();
    }

  private:
    const CoolDown time_;
    const std::function<void()> onEnd_;
    const std::function<Text(int)> format_;
    int shown_ = -1;
};

}  // namespace

Widget Widget::playEffect(const std::string& file, const std::string& sprite, bool loop) const {
    return KXUtilExt::getInstance()->addCompentEffect(node_, file, sprite, loop);
}

Widget Widget::playUiEffect(const std::string& name, bool loop) const {
    return playEffect(uiEffectFile(name), name, loop);
}

Widget Widget::showFinger(bool shown) const {
    // Nothing to do without a node, or when the finger is already as wanted; a second call
    // therefore adds no second finger.
    if (!node_ || shown == (node_->getChildByTag(kFingerTag) != nullptr)) return *this;
    if (!shown) {
        node_->removeChildByTag(kFingerTag);
        return *this;
    }
    FrameEffectNode* const finger = FrameEffectNode::spriteWithNULL(nullptr);
    finger->loadAnimation(uiEffectFile("shouzhi"), "shouzhi", /*pinned=*/true, 100);
    finger->setAction(0, /*restart=*/true);
    finger->schedule(&FrameEffectNode::updateFrame, 0.05f);
    finger->setPosition(middle());
    node_->addChild(finger, 1000, kFingerTag);
    return *this;
}

Widget Widget::showRedPoint(int functionId) const {
    const RedPoint* const former = childOfClass<RedPoint>(node_);
    // The same id keeps the present point and its registration. Another id needs a new object, as
    // the id of one can't change.
    if (!former || former->functionId != functionId) attach<RedPoint>(node_, functionId);
    return *this;
}

Widget Widget::countDown(const CoolDown& time, std::function<void()> onEnd, std::function<Text(int)> format) const {
    // The first text stands at once instead of at the next update. A time that is already over
    // shows 0 here, but onEnd waits for update(), so it never runs inside this call.
    if (Countdown* const made = attach<Countdown>(node_, time, std::move(onEnd), std::move(format))) made->refresh();
    return *this;
}

Widget Widget::stopCountDown() const {
    detach<Countdown>(node_);
    return *this;
}

int Widget::secondsLeft() const {
    const Countdown* const running = childOfClass<Countdown>(node_);
    return running ? running->left() : 0;
}
