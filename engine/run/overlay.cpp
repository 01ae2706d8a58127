/*
 * Draws the statistics lines and the message box with ordinary nodes that belong to no scene: they
 * are visited directly, after the scene. Since this happens each frame, the nodes are kept and
 * their texts or trees are renewed only when the figures are due or the wording has changed.
 */
#include "engine/run/overlay.h"

#include <algorithm>
#include <cstdio>

#include "engine/gl/batch.h"
#include "engine/nodes/label.h"
#include "engine/nodes/layer.h"
#include "engine/run/director.h"

namespace engine {
namespace {

constexpr float kRefreshTime = 0.5f;
constexpr float kMargin = 16;

Label* lineAt(float y) {
    Label* const line = Label::create("", "Arial", 16);
    line->setAnchorPoint({0, 0});
    line->setPosition({4, y});
    return line;
}

Ref<Node> makeBox(const MessageBoxText& box) {
    const Size window = Director::get().getWinSize();
    TextStyle style;
    style.box.width = window.width * 0.6f;
    style.hAlign = HAlign::Left;
    Label* const text = Label::create(box.text, style);
    style.color = 0xFFE0C060;
    Label* const title = Label::create(box.title, style);

    const float titleHeight = title->getContentSize().height + kMargin;
    // With a text 100 high and a title 20 high, titleHeight is 36 and the panel 168 high. The
    // height stops at the window's, so an overlong text runs out at the bottom and the title stays
    // in view.
    const Size size{style.box.width + 2 * kMargin,
                    std::min(text->getContentSize().height + titleHeight + 2 * kMargin, window.height)};
    Node* const panel = ColorLayer::create({40, 44, 52, 240}, size);
    panel->setPosition({(window.width - size.width) / 2, (window.height - size.height) / 2});
    for (Label* const label : {title, text}) {
        // Anchored at the top left, so that both labels hang down from the positions set below.
        label->setAnchorPoint({0, 1});
        panel->addChild(label);
    }
    title->setPosition({kMargin, size.height - kMargin});
    // In the same example the title's top is at 152 and the text's at 116, which leaves the margin
    // of 16 under the text.
    text->setPosition({kMargin, size.height - kMargin - titleHeight});

    Ref<Node> shade = ColorLayer::create({0, 0, 0, 120});
    shade->addChild(panel);
    return shade;
}

}  // namespace

Overlay::Overlay() : statistics_(lineAt(22)), debugInfo_(lineAt(4)) {}
Overlay::~Overlay() = default;

void Overlay::drawStatistics(float dt, const std::string& debugInfo) {
    time_ += dt;
    ++frames_;
    if (time_ >= kRefreshTime) {
        // The director resets the counts before the scene is visited and draws the overlay after
        // it, so the overlay's own lines aren't in them.
        const Batch::Counts counts = Batch::counts();
        char line[96];
        // 30 frames in 0.5 s give 60.0.
        std::snprintf(line, sizeof line, "%.1f frames/s  %u calls  %u quads", static_cast<double>(frames_ / time_),
                      counts.calls, counts.quads);
        statistics_->setString(line);
        time_ = 0;
        frames_ = 0;
    }
    statistics_->visit();
    if (debugInfo != debugInfo_->getString()) debugInfo_->setString(debugInfo);
    debugInfo_->visit();
}

void Overlay::drawMessageBox(const MessageBoxText& box) {
    // Compared by wording, so a following box with the same title and text reuses the nodes.
    if (!box_ || box.text != boxText_.text || box.title != boxText_.title) {
        box_ = makeBox(box);
        boxText_ = box;
    }
    box_->visit();
}

}  // namespace engine
