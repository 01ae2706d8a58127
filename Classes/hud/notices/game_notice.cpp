/*
 * Runs a banner across which one line of text after another scrolls, some with a red packet to
 * grab. postMessage() queues a line, showStart() fades the banner in, and prePostAction() takes
 * the next line, which update() moves until stopMsg() ends it and calls prePostAction() again.
 * With nothing left, the banner fades out and showEndCB() looks for lines that came meanwhile.
 * running_ spans this whole cycle, so it can't be started twice.
 */
#include "Classes/hud/notices/game_notice.h"

#include <algorithm>

#include "Classes/hud/main_ui.h"
#include "Classes/login/sprite_node_actions.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/packet_age.h"
#include "Classes/social/gifts/rob_money_date.h"
#include "Classes/ui/text/cc_label_ttf_packed.h"
#include "Classes/units/effects/kx_blink_skill.h"
#include "Classes/units/figures/frame_effect_node.h"
#include "VarskMobileCom/Ui/base_ui/image_button.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "engine/gl/state.h"
#include "engine/run/action.h"

namespace {

// Applied once a frame whatever the frame time, so the speed follows the frame rate.
constexpr float kNoticeStep = 2;  // pixels a frame
constexpr float kNoticeFade = 0.3f;
constexpr float kStaleSeconds = 120;
constexpr std::ptrdiff_t kMostPlayerLines = 5;  // that wait, beside red packets
constexpr int kLinkButtonTag = 20150525;
constexpr const char* kGrabAction = "robRedEnvelopes";

/// Cuts its children at its ends, and leaves them room above and below.
class NoticeStrip : public engine::Node {
  public:
    // The clip takes world coordinates, hence the transform, and holds until the function ends. At
    // a height of 30 it reaches from -12 to 42.
    void visit() override {
        const auto [width, height] = getContentSize();
        const engine::ClipScope clip(
            nodeToWorldTransform().apply(engine::Rect(0, -0.4f * height, width, 1.8f * height)));
        Node::visit();
    }
};

}  // namespace

// The arguments count only for the first call; while a banner exists, later ones get it unchanged.
GameNotice* GameNotice::getInstanceWithColorWidthHeight(const engine::Color4& color, float width, float height) {
    if (instance_) return instance_;
    instance_ = postWithColorWidthHeight(color, width, height, "Helvetica-Bold", 22, {53, 193, 233});
    instance_->setScaleY(-1);
    return instance_;
}

// Makes a banner of its own, which does not become the shared instance.
GameNotice* GameNotice::postWithColorWidthHeight(const engine::Color4& color, float width, float height,
                                                 const std::string& font, float fontSize,
                                                 const engine::Color3& textColor) {
    GameNotice* const banner = engine::autoreleased(new GameNotice);
    banner->initWithColorWidthHeight(color, width, height, font, fontSize, textColor);
    return banner;
}

void GameNotice::initWithColorWidthHeight(const engine::Color4& color, float width, float height,
                                          const std::string& font, float fontSize, const engine::Color3& textColor) {
    font_ = font;
    fontSize_ = fontSize;
    textColor_ = textColor;
    setContentSize({width, height});
    setAnchorPoint({0.5f, 0.5f});

    background_ = UIResourcesManage::spriteWithFile("pelkui/res/picture/mainui1/gonggao.png");
    // The picture may be missing. The banner then works without it, and the colour and opacity
    // methods below cope with that.
    if (background_) {
        background_->setPosition({width / 2, height / 2});
        background_->setScaleX(width / background_->getContentSize().width);
        background_->setScaleY(height / background_->getContentSize().height);
        addChild(background_);
    }
    setColor({color.r, color.g, color.b});
    // Starts transparent and hidden; showStart() makes it visible and fades it in.
    setOpacity(0);
    setVisible(false);

    strip_ = engine::autoreleased(new NoticeStrip);
    strip_->setContentSize({width, height});
    addChild(strip_);
}

GameNotice::~GameNotice() {
    if (instance_ == this) instance_ = nullptr;
}

void GameNotice::onEnter() {
    Node::onEnter();
    scheduleUpdate();
}

// ---- One notice after another ----

void GameNotice::postMessage(const std::string& text, RedPacket redPacket, bool ofPlayer) {
    if (PacketAge::seconds() > kStaleSeconds) return;  // the chat has it
    // The queue keeps all other lines ahead of those of players, so this is the border between the
    // two groups.
    const auto firstOfPlayers = std::ranges::find_if(queue_, &NoticDate::ofPlayer);
    if (ofPlayer) {
        const auto waiting =
            std::count_if(firstOfPlayers, queue_.end(), [](const NoticDate& line) { return !line.redPacket; });
        // With five plain player lines waiting, a sixth is dropped; one with a red packet always
        // gets in.
        if (redPacket || waiting < kMostPlayerLines) queue_.push_back({text, redPacket, ofPlayer});
    } else {
        // Behind the other lines of its group, ahead of every player's.
        const auto place = queue_.insert(firstOfPlayers, NoticDate{text, redPacket});
        // A player's line on the banner gives way. With P1 shown and P2 waiting, S makes the queue
        // S, P1, P2; stopMsg() then brings S at once, and P1 later runs again from its start.
        if (label_ && shown_.ofPlayer) {
            queue_.insert(place + 1, shown_);
            stopMsg();
        }
    }
    showStart();
}

void GameNotice::showStart() {
    // A line posted during the fade-out also ends here; showEndCB() picks it up.
    if (running_) return;
    running_ = !queue_.empty();
    setVisible(running_);
    if (running_)
        runAction(
            engine::sequence({engine::fadeTo(kNoticeFade, 255), engine::callFunction([this] { prePostAction(); })}));
}

void GameNotice::prePostAction() {
    if (queue_.empty()) {
        runAction(engine::sequence({engine::fadeTo(kNoticeFade, 0), engine::callFunction([this] { showEndCB(); })}));
        return;
    }
    shown_ = std::move(queue_.front());
    queue_.pop_front();
    label_ = CCLabelTTFPacked::labelTTFPackedWithStr(shown_.text, textColor_, font_, fontSize_, 1, 8);
    label_->setAnchorPoint({0, 0.5f});
    // The left end of the text starts at the right edge of the banner.
    label_->setPosition({getContentSize().width, getContentSize().height / 2});
    strip_->addChild(label_);
    // Called for lines without a packet too, since that removes the button of the line before.
    offerRedPacket(shown_.redPacket);
}

void GameNotice::update(float) {
    if (!label_) return;
    label_->setPosition(label_->getPosition() - engine::Point{kNoticeStep, 0});
    // The line ends when its right end has passed the left edge. On a banner 600 wide a text of
    // 300 goes from 600 to below -300, which takes 451 frames.
    if (label_->getPosition().x < -label_->getContentSize().width) stopMsg();
}

void GameNotice::stopMsg() {
    if (!label_) return;
    // The pointer is cleared before the next line is fetched, because prePostAction() sets it
    // anew.
    std::exchange(label_, nullptr)->removeFromParent();
    prePostAction();
}

void GameNotice::showEndCB() {
    offerRedPacket({});
    // Has to come before showStart(), which would otherwise return at once. With an empty queue
    // that call hides the banner.
    running_ = false;
    showStart();
}

// ---- Red packets ----

void GameNotice::offerRedPacket(RedPacket packet) {
    redPacket_ = packet;
    if (!packet) {
        if (linkButton_) std::exchange(linkButton_, nullptr)->removeFromParent();
        return;
    }
    rainIngots();
    // Two packets in a row share the button; redPacket_ already names the new one.
    if (linkButton_) return;
    const auto picture = [] { return UIResourcesManage::spriteWithFile("face/btn2.png"); };
    ImageButton* const button = ImageButton::buttonWithCCNode(picture(), picture(), {100, 100});
    if (!button) return;
    const engine::Size& banner = getContentSize();
    // Cancels the flip that the shared banner has.
    button->setScaleY(-1);
    button->setAnchorPoint({0.5f, 0.5f});
    button->setPosition(banner.width + button->getButtonSprite()->getContentSize().width, banner.height / 2);
    button->setAction(kGrabAction, this);
    addChild(button, 1, kLinkButtonTag);
    linkButton_ = button;
}

// Lays a grid of effects over the screen, 400 by 300 apart: 1000 by 600 takes three columns and
// three rows, so nine. They go into the parent, as inside the banner they would share its place
// and flip, and each removes itself after 2.5 seconds.
void GameNotice::rainIngots() const {
    if (!getParent()) return;
    const engine::Rect screen = MainUI::screen();
    for (float x = 0; x <= screen.size.width; x += 400) {
        for (float y = 0; y <= screen.size.height; y += 300) {
            KXBlinkSkill* const rain = KXBlinkSkill::initBlinkSKill()->setIsBuff(true);
            rain->setShowByPath("uieffect/yuanbao_rain/output/yuanbao_rain.xml", "yuanbao_rain");
            rain->setAnchorPoint({0, 0});
            getParent()->addChild(rain);
            rain->setPosition(screen.origin + engine::Point{x + 100, y + 100});
            rain->getBody()->runAction(engine::sequence({engine::delay(2), SpriteNodeFadeOut::create(0.5f)}));
            rain->runAction(engine::sequence(
                {engine::delay(2.5f), engine::callWithNode([](Node* over) { over->removeFromParent(); })}));
        }
    }
}

void GameNotice::itemAction(UIComponent*, ActionEvent* event) {
    if (!linkButton_ || !event->action || event->action->toString() != kGrabAction) return;
    // Taking the packet out of the field makes the grab happen once. Further lines for the same
    // packet at the head of the queue are dropped below, as they would offer it again.
    const RedPacket packet = std::exchange(redPacket_, {});
    if (!packet) return;  // a second tap, while the banner goes
    if (packet.ofGuild)
        KXSenderHandler::robLegionRedpack(packet.id);
    else if (RobMoneyDate* const grabbed = RobMoneyDate::getInstence())
        grabbed->checkNumber(packet.id);
    while (!queue_.empty() && queue_.front().redPacket == packet) queue_.pop_front();
    // Ends at -1 in y, which keeps the button's flip.
    linkButton_->runAction(engine::sequence({engine::scaleTo(0.1f, 1.5f, -1.5f), engine::scaleTo(0.1f, 1, -1)}));
    // Put off through an action, because stopMsg() may remove the very button whose tap is being
    // handled.
    runAction(engine::callFunction([this] { stopMsg(); }));
}

// ---- The background's colour ----

void GameNotice::setColor(const engine::Color3& color) {
    if (background_) background_->setColor(color);
}

const engine::Color3& GameNotice::getColor() const {
    // Static, since a reference is returned and must outlive the call.
    static constexpr engine::Color3 kWhite;
    return background_ ? background_->getColor() : kWhite;
}

std::uint8_t GameNotice::getOpacity() const { return background_ ? background_->getOpacity() : 255; }

void GameNotice::setOpacity(std::uint8_t opacity) {
    // The fades of the banner arrive here and reach the background alone; the text keeps its own
    // opacity.
    if (background_) background_->setOpacity(opacity);
}
