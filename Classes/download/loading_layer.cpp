/*
 * Shows a picture under rippling water and a tip line, and replaces both every ten seconds. The
 * derived scene drives it by calling updateBG once a frame; loadingBGIM then brings the next
 * picture while the old one fades out. Random drops and touches both end in ripple, which does
 * nothing while there is no picture. Touches arrive only between onEnter and onExit.
 */
#include "Classes/download/loading_layer.h"

#include "Classes/download/scene_kit.h"
#include "Classes/settings/colours.h"
#include "Classes/settings/text_parse.h"
#include "engine/nodes/label.h"
#include "engine/nodes/ripple_sprite.h"
#include "engine/run/action.h"
#include "engine/run/director.h"
#include "kxtek/base/random.h"
#include "kxtek/base/strings.h"
#include "kxtek/files/ini.h"

namespace {

constexpr int kTouchPriority = 200;
constexpr int kBehind = -10;
constexpr int kPictures = 3;
constexpr float kPictureSeconds = 10;
constexpr float kFadeSeconds = 2;
constexpr int kFramesBetweenDrops = 30;
constexpr float kMeshWidth = 8;
constexpr int kTipTable = 18;

}  // namespace

LoadingLayer::LoadingLayer(std::string tipList) : tipList_(std::move(tipList)) {
    fillScreen(this);
    loadingBGIM();
}

LoadingLayer::~LoadingLayer() = default;

void LoadingLayer::onEnter() {
    Layer::onEnter();
    engine::Director::get().touches().addTargetedDelegate(this, kTouchPriority, /*swallows=*/true);
}

void LoadingLayer::onExit() {
    Layer::onExit();
    engine::Director::get().touches().removeDelegate(this);
}

// ---- Pictures under water ----

std::string LoadingLayer::GetLoadBG() const { return "res://load/bg" + intToString(bgIndex_ % kPictures + 1) + ".jpg"; }

// The numbers run one ahead of the pictures: for bgIndex_ 4 the picture is bg2.jpg and the
// lettering 3.png.
std::string LoadingLayer::getLoadWordImg() const {
    return "res://load/" + intToString(bgIndex_ % kPictures + 2) + ".png";
}

void LoadingLayer::loadingBGIM() {
    background_ = engine::RippleSprite::create(GetLoadBG(), kMeshWidth);
    if (!background_) return;
    coverArea(background_.get(), getContentSize());
    addChild(background_.get(), kBehind);
}

void LoadingLayer::updateBG(float dt) {
    // The count is tested before it grows, so the first drop falls in the first frame and the next
    // in the 31st.
    if (frameCount_++ % kFramesBetweenDrops == 0) getRandomShow();
    bgTime_ -= dt;
    if (bgTime_ > 0) return;
    // Set anew rather than added to, so one very long frame changes the picture only once.
    bgTime_ = kPictureSeconds;
    ++bgIndex_;
    // Has to run before loadingBGIM, which puts the new picture in background_. The old one stays
    // a child of the layer for the two seconds of its fade and then removes itself.
    if (background_)
        background_->runAction(engine::sequence(
            {engine::fadeOut(kFadeSeconds), engine::callWithNode([](engine::Node* old) { old->removeFromParent(); })}));
    loadingBGIM();
    if (background_) {
        background_->setOpacity(0);
        background_->runAction(engine::fadeIn(kFadeSeconds));
    }
    if (tipLabel_) tipLabel_->setString(getShowString());
}

void LoadingLayer::ripple(const engine::Point& place, float depth, float radius) {
    if (background_) background_->touch(convertToWorldSpace(place), depth, radius);
}

void LoadingLayer::getRandomShow() {
    const engine::Size& size = getContentSize();
    const int x = getRandomInt(0, static_cast<int>(size.width));
    const int y = getRandomInt(0, static_cast<int>(size.height));
    ripple({static_cast<float>(x), static_cast<float>(y)}, 256, 10);
}

// Handled as a move, so that a tap without any motion ripples too. Returning true claims the
// touch, and its moves follow.
bool LoadingLayer::ccTouchBegan(engine::Touch* touch) {
    ccTouchMoved(touch);
    return true;
}

void LoadingLayer::ccTouchMoved(engine::Touch* touch) { ripple(convertTouchToNodeSpace(*touch), 512, 20); }

// ---- Tips ----

void LoadingLayer::addTip(const engine::Point& place) {
    tipLabel_ = sceneLabel(getShowString(), "Helvetica-Bold", 22, kGoldYellow);
    tipLabel_->setScaleY(-1);
    tipLabel_->setAnchorPoint({0.5f, 0});
    tipLabel_->setPosition(place);
    addChild(tipLabel_.get());
}

// Reads the list anew on each call and remembers only the position. For "7,9,12" successive calls
// take 7, 9, 12 and then 7 again; the empty list must return before the index is used.
std::string LoadingLayer::getShowString() {
    IniSimpleToolA tips;
    tips.LoadFile("res://config/showtip.ini");
    const std::vector<std::string> list = stringSplit(tips.GetString(tipList_, "index"), ",");
    if (list.empty()) return {};
    if (tipIndex_ >= list.size()) tipIndex_ = 0;
    return TextParse::getString(kTipTable, stringToInt(list[tipIndex_++]));
}
