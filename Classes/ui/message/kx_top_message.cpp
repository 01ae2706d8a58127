/*
 * Draws messages above the game, with y counted downwards, and covers the screen with a
 * touch-taking layer while a server wait shows its sign. Warnings run as action sequences that
 * remove their own line, the single notice is driven step by step from update, and stacked notices
 * and drop lines are kept in vectors from which their places are computed. Waits go through
 * ServerWait, whose current sign showWaiting brings to the present instance. The delays of
 * warnings, the waits and the spinner advance only through update.
 */
#include "Classes/ui/message/kx_top_message.h"

#include <algorithm>

#include "Classes/settings/colours.h"
#include "Classes/ui/helper/coloured_text.h"
#include "Classes/ui/kit/common_texts.h"
#include "Classes/ui/text/kx_text_show.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/ui/util/ui_functions.h"
#include "VarskMobileCom/Ui/base_ui/component.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/base/log.h"
#include "engine/nodes/label.h"
#include "engine/run/action.h"
#include "kxtek/base/strings.h"

namespace {

using engine::Point;

constexpr const char* kFont = "Helvetica-Bold";
constexpr int kNameColour = 0xF5DC07;
constexpr int kInfoColour = 0xFFFF00;
const Color kLineGround(0, 0, 0, 166 / 255.0f);  // behind lines that lie on the map
const Color kWarningGround{0, 0, 0, 0.8f};       // they lie on anything, such as red buttons and other lines
constexpr float kLineShare = 0.7f;               // of the screen's width
constexpr float kSecondsBetweenWarnings = 0.8f;
constexpr std::size_t kMostDropLines = 3;

/// Where the used part of the screen begins.
Point corner() { return KXUIEditDecode::getRealZeroPositon(); }

/// Texts of the battlefield ask for more time with this beginning, which isn't shown.
constexpr std::string_view kFlag = "fromMoba";

Text withoutFlag(const Text& text) {
    // Cuts the same eight characters from the plain text and from the markup source, so both have
    // to begin with the flag.
    return {text.str().substr(kFlag.size()), Markup(text.markup().source().substr(kFlag.size()))};
}

float flaggedSeconds() {
    s32 tenths = 0;
    stringToInt(KXUtilExt::getInstance()->getStringByConfig("willback", "MOBATIPDELAY", "delay", "0"), tenths);
    // The setting is in tenths of a second: 25 gives 2.5 seconds more.
    return static_cast<float>(tenths) / 10;
}

/// Makes a line no wider than its text.
void fitToText(KXTextShow* line) {
    // To be called after the text is set, since the width is measured from it. Lines from addLine
    // have their anchor in the middle, so narrowing leaves them centred.
    TextLayer* const layer = line->getLayer();
    line->setContentSize({layer->getContentWidth(), layer->getHeight()});
    layer->setWidth(layer->getContentWidth());
}

}  // namespace

KXTopMessage* KXTopMessage::node() {
    if (instance_) {
        // Held because leaving the parent may release the last other reference while it is still
        // in use here.
        const engine::Ref<KXTopMessage> former(instance_);
        former->closeNetWaiting();
        former->removeAllChildren();
        former->removeFromParent();
    }
    instance_ = engine::autoreleased(new KXTopMessage);
    return instance_;
}

KXTopMessage* KXTopMessage::getInstance() { return instance_ ? instance_ : node(); }

KXTopMessage::KXTopMessage()
    : usedSize_(KXUIEditDecode::getRealUsedScreenSize()),
      waitingLayer_(UIComponent::node(static_cast<u16>(usedSize_.width), static_cast<u16>(usedSize_.height))),
      iconHolder_(KXNode::node()) {
    scheduleUpdate();
    waitingLayer_->setEnable(true);
    waitingLayer_->setPosition(corner());
    waitingLayer_->setVisible(false);
    iconHolder_->setPosition(usedSize_.width / 2, usedSize_.height / 2);
    waitingLayer_->addChild(iconHolder_.get());
    addChild(waitingLayer_.get());
    // Flips the node so that y counts from the top down: with a height of 640, a child at y 160
    // stands 480 above the bottom. The spinner and its label are flipped once more to stand
    // upright.
    setScaleY(-1);
    setPositionY(usedSize_.height);
}

KXTopMessage::~KXTopMessage() {
    // A former node can die after its successor was set, and must not clear that one.
    if (instance_ == this) instance_ = nullptr;
}

void KXTopMessage::update(float dt) {
    warningDelay_ = std::max(warningDelay_ - dt, 0.0f);
    ServerWait::countDown(dt);
    turnSpinner(dt);
    unfoldInfo(dt);
}

/// A line in the middle of the screen's width.
KXTextShow* KXTopMessage::addLine(int border, float y, int fontSize) {
    KXTextShow* const line = KXTextShow::node(static_cast<int>(usedSize_.width * kLineShare), border, {0, 0, 0, 1});
    line->setFont(fontSize, kFont);
    line->setAnchorPoint({0.5f, 0});
    line->setPosition(corner().x + usedSize_.width / 2, corner().y + y);
    addChild(line);
    return line;
}

// ---- Warnings ----

void KXTopMessage::setWarning(const Text& text, int rgb, int extraDelay, int fontSize) {
    engine::logInfo("%s", text.str().c_str());
    if (text.empty() || text.str() == lastWarning_) return;
    lastWarning_ = text.str();
    // Three different warnings in one frame get 0, 0.8 and 1.6 seconds, and update works the wait
    // off again. An extraDelay counts for this warning alone and doesn't hold up the next ones.
    const float delay = static_cast<float>(extraDelay) + warningDelay_;
    engine::logInfo("=====================delay time=%f", delay);
    const bool flagged = text.str().starts_with(kFlag);
    showWarning({.text = flagged ? withoutFlag(text) : text,
                 .rgb = rgb,
                 .fontSize = fontSize,
                 .y = drawWarningY_,
                 .delay = delay,
                 .rise = 80,
                 .riseSeconds = 0.2f,
                 .stay = 1 + (flagged ? flaggedSeconds() : 0),
                 .liftsOthers = true});
    warningDelay_ += kSecondsBetweenWarnings;
}

void KXTopMessage::setMiddleWarning(const Text& text, int rgb, int delay, float stay, int y) {
    if (text.empty()) return;
    showWarning({.text = text,
                 .rgb = rgb,
                 .fontSize = 20,
                 .y = y,
                 .delay = static_cast<float>(delay),
                 .rise = 30,
                 .riseSeconds = 0.1f,
                 .stay = stay,
                 .liftsOthers = false});
}

void KXTopMessage::showWarning(const Warning& warning) {
    using namespace engine;
    KXTextShow* const line = addLine(8, static_cast<float>(warning.y), 20);
    addColouredText(line, warning.text, warning.rgb, warning.fontSize, TEXT_ANCHOR_CENTER);
    line->setBG(kWarningGround);
    fitToText(line);
    FiniteTimeAction* const appear =
        spawn({moveBy(warning.riseSeconds, {0, -warning.rise}), scaleBy(0.1f, 1.5f, 1.5f)});
    // The flag is copied because the warning is a temporary of the caller and gone by the time the
    // action runs.
    const auto lift = [this, line, others = warning.liftsOthers] {
        if (others) liftWarnings(line);
    };
    const auto end = [this, line] {
        // Middle warnings aren't in warnings_, so this does nothing for them, but their end clears
        // lastWarning_ too.
        std::erase(warnings_, line);
        line->removeFromParent();
        lastWarning_.clear();
    };
    // Lifting waits until the line shows, so warnings still in their delay don't push visible
    // ones. An unflagged setWarning then lasts 0.2 + 0.1 + 1 + 1 = 2.3 seconds, longer than the
    // 0.8 between two, so neighbours overlap.
    line->runAction(sequence({hide(), delay(warning.delay), show(), callFunction(lift), appear, scaleTo(0.1f, 1),
                              delay(warning.stay), moveBy(1, {0, -30}), callFunction(end)}));
}

/// Warnings come faster than they go: the new one would cover the one before it.
void KXTopMessage::liftWarnings(KXTextShow* newest) {
    warnings_.emplace_back(newest);
    // Offsets are counted anew from the newest line, with its height for all: three lines and a
    // height of 30 give -60, -30 and 0.
    const float height = newest->getContentSize().height;
    for (std::size_t i = 0; i < warnings_.size(); ++i)
        warnings_[i]->setDrawPosition(0, -height * static_cast<float>(warnings_.size() - 1 - i));
}

// ---- Lines ----

void KXTopMessage::setInfo(const Text& text, const Point& offset) {
    if (text.empty()) return;
    if (infoLine_) infoLine_->removeFromParent();
    infoLine_ = addLine(0, offset.y + usedSize_.height / 2, 24);
    infoLine_->setPositionX(infoLine_->getPositionX() + offset.x);
    infoLine_->setBG({0, 0, 0, 100 / 255.0f});
    infoLine_->setText(text.str(), kInfoColour, TEXT_ANCHOR_CENTER);
    fitToText(infoLine_.get());
    infoLine_->setScaleX(0);
    infoTimeLeft_ = 3;
    infoScale_ = 0;
    infoClosing_ = false;
}

void KXTopMessage::unfoldInfo(float dt) {
    // Beyond this check infoLine_ is set, as time left or infoClosing_ implies a line. The second
    // condition keeps a line unfolding that was closed early and has no time left.
    if (infoTimeLeft_ <= 0 && !infoClosing_) return;
    if (infoScale_ < 1) {
        infoScale_ = std::min(infoScale_ + 0.25f, 1.0f);
        infoLine_->setScaleX(infoScale_);
        if (infoClosing_) closeInfo();
    }
    infoTimeLeft_ -= dt;
    if (infoTimeLeft_ <= 0) closeInfo();
}

void KXTopMessage::closeInfo() {
    infoTimeLeft_ = 0;
    // Asked to close at scale 0.5, the line first unfolds over two more updates, a quarter each,
    // and goes at 1.
    infoClosing_ = infoLine_ && infoScale_ < 1;
    if (infoClosing_ || !infoLine_) return;
    infoLine_->removeFromParent();
    infoLine_ = nullptr;
}

void KXTopMessage::addInfo(const Text& text, int seconds) {
    if (text.empty()) return;
    KXTextShow* const line = addLine(0, 0, 24);
    line->setBG(kLineGround);
    line->setText(text.str(), kInfoColour, TEXT_ANCHOR_CENTER);
    fitToText(line);
    infoLines_.emplace_back(line);
    // Lines may have different times, so the action passes the one that is due instead of taking
    // the oldest.
    line->runAction(engine::sequence({engine::delay(static_cast<float>(seconds)),
                                      engine::callWithNode([this](engine::Node* gone) { removeInfo(gone); })}));

    const float height = line->getContentSize().height;
    const std::size_t half = infoLines_.size() / 2;
    float y = corner().y + usedSize_.height / 2 - static_cast<float>(half + 1) * height;
    for (const auto& each : infoLines_) {
        each->setPositionY(y);
        y += height;
    }
}

void KXTopMessage::removeInfo(engine::Node* line) {
    std::erase_if(infoLines_, [line](const auto& each) { return each.get() == line; });
    line->removeFromParent();
}

void KXTopMessage::addDropInfo(const Text& first, const Text& second, int quality, int mode) {
    if (first.empty()) return;
    KXTextShow* const line = addLine(0, 0, 24);
    line->setBG(kLineGround);
    const auto add = [line](const Text& text, int rgb) { addColouredText(line, text, rgb, 0, TEXT_ANCHOR_LEFT); };
    if (mode == 0) {
        add(first + TextId{5, 108}, kNameColour);
        add(second, getQualityColor(quality));
    } else if (mode == 1) {
        add(first, kNameColour);
    }
    fitToText(line);
    // Removes the front line instead of naming its own. That fits because all lines wait the same
    // five seconds, so the oldest is due first.
    line->runAction(engine::sequence({engine::delay(5), engine::callFunction([this] { removeDropInfo(); })}));

    // Room is made first, and the new line is stored before dropLineY reads its height from
    // dropLines_.
    if (dropLines_.size() == kMostDropLines) removeDropInfo();
    dropLines_.emplace_back(line);
    line->setPositionY(dropLineY(dropLines_.size() - 1));
}

float KXTopMessage::dropLineY(std::size_t place) const {
    return corner().y + usedSize_.height * 0.22f +
           static_cast<float>(place) * dropLines_[place]->getContentSize().height;
}

/// The oldest one goes, and the others close up.
void KXTopMessage::removeDropInfo() {
    if (dropLines_.empty()) return;
    dropLines_.front()->removeFromParent();
    dropLines_.erase(dropLines_.begin());
    for (std::size_t i = 0; i < dropLines_.size(); ++i)
        dropLines_[i]->runAction(engine::moveTo(0.3f, {dropLines_[i]->getPositionX(), dropLineY(i)}));
}

// ---- Waiting for the server ----

void KXTopMessage::setNetWaiting(WaitingListener* listener, int timeout, int code, bool showIconNow) {
    startWaiting(showIconNow ? ServerWait::Sign::AtOnce : ServerWait::Sign::Late, listener, timeout, code);
}

void KXTopMessage::setNetConnecting(WaitingListener* listener, int timeout, int code) {
    startWaiting(ServerWait::Sign::Connecting, listener, timeout, code);
}

void KXTopMessage::startWaiting(ServerWait::Sign sign, WaitingListener* listener, int timeout, int code) {
    listener_ = listener;
    msgId = code;
    // The callback reads listener_ when the time runs out, not now, so removeListener can still
    // keep it from reaching a dead one.
    wait_.begin(sign, code, timeout > 0 ? static_cast<float>(timeout) : ServerWait::kSeconds, [this] {
        if (listener_) listener_->overTimeResult();
    });
}

void KXTopMessage::closeNetWaiting() {
    wait_.end();
    ServerWait::hideSign();
}

void KXTopMessage::removeListener(const WaitingListener* listener) {
    if (listener_ == listener) listener_ = nullptr;
}

bool KXTopMessage::getIsNetWaitting() const { return waitingLayer_->isVisible(); }

void KXTopMessage::showWaiting() {
    if (instance_) instance_->showSign(ServerWait::sign());
}

void KXTopMessage::showSign(ServerWait::Sign sign) {
    using enum ServerWait::Sign;
    // Has to be asked before the layer is made visible below. A late sign blocks touches at once
    // and brings the spinner after a second; if a sign shows already, its spinner isn't hidden
    // again.
    if (sign == Late && !getIsNetWaitting()) {
        iconDelay_ = 1;
        iconHolder_->setVisible(false);
    }
    waitingLayer_->setVisible(sign != None);
    if (sign == AtOnce || sign == Connecting) showSpinner();
    showConnectingLabel(sign == Connecting);
}

void KXTopMessage::showSpinner() {
    iconDelay_ = 0;
    iconHolder_->setVisible(true);
    if (waitingIcon_) return;
    waitingIcon_ = engine::Sprite::create("res://uiimage/2.png");
    if (!waitingIcon_) return;
    waitingIcon_->setScaleY(-1);
    iconHolder_->addChild(waitingIcon_.get());
}

void KXTopMessage::showConnectingLabel(bool shown) {
    if (shown == static_cast<bool>(connectingLabel_)) return;
    if (!shown) {
        connectingLabel_->removeFromParent();
        connectingLabel_ = nullptr;
        return;
    }
    engine::TextStyle style;
    style.font = kFont;
    style.color = kInfoColour;
    style.outline = 8;
    connectingLabel_ = engine::Label::create(TextId{6, 3000}.str(), style);
    connectingLabel_->setScaleY(-1);
    connectingLabel_->setAnchorPoint({0.5f, 1});
    // Relies on showSpinner having run first, since the picture gives the offset: one 60 high puts
    // the label 30 below the centre.
    connectingLabel_->setPosition({0, waitingIcon_ ? waitingIcon_->getContentSize().height / 2 : 0});
    iconHolder_->addChild(connectingLabel_.get());
}

void KXTopMessage::turnSpinner(float dt) {
    if (!getIsNetWaitting()) return;
    if (iconDelay_ > 0) {
        iconDelay_ -= dt;
        if (iconDelay_ <= 0) showSpinner();
    }
    // A fixed step for each update, whatever dt is, so the speed follows the frame rate.
    if (waitingIcon_ && iconHolder_->isVisible()) waitingIcon_->setRotation(waitingIcon_->getRotation() - 10);
}

void KXTopMessage::setShowPosition(int x, int y) {
    // The holder is a child of waitingLayer_, which itself stands at the corner, so that is taken
    // off: x 100 with a corner at 20 gives 80.
    iconHolder_->setPosition(static_cast<float>(x) - corner().x, static_cast<float>(y) - corner().y);
}
