#include "Classes/download/download_aside.h"

#include "Classes/ui/text/cc_label_ttf_packed.h"
#include "engine/gl/state.h"
#include "engine/run/action.h"

namespace {
constexpr float kSeconds = 27;
constexpr float kGap = 2;
}  // namespace

DownloadAside* DownloadAside::daWithWidthHeight(const std::vector<std::string>& lines, float width, float height) {
    return engine::autoreleased(new DownloadAside(lines, width, height));
}

DownloadAside::DownloadAside(const std::vector<std::string>& lines, float width, float height)
    : column_(engine::Node::create()) {
    setContentSize({width, height});
    column_->setContentSize({width, height});
    column_->setScaleY(-1);
    addChild(column_.get());
    float y = 0;  // upwards: the last line is the lowest
    for (auto line = lines.rbegin(); line != lines.rend(); ++line) {
        auto* const label = CCLabelTTFPacked::labelTTFPackedWithStr(*line, {255, 255, 0}, "Helvetica-Bold", 22, 1, 8);
        label->setAnchorPoint({0.5f, 0});
        label->setPosition({width / 2, y});
        column_->addChild(label);
        y += label->getContentSize().height + kGap;
    }
    setMoveSeq(engine::sequence({engine::place({0, y + height}), engine::moveBy(kSeconds, {0, -height - y})}));
    restartPlay();
}

DownloadAside::~DownloadAside() = default;

void DownloadAside::setMoveSeq(engine::Action* movement) { moveSeq_ = movement; }

void DownloadAside::restartPlay() {
    column_->stopAllActions();
    if (moveSeq_) column_->runAction(moveSeq_.get());
}

void DownloadAside::visit() {
    const engine::ClipScope clip(nodeToWorldTransform().apply(engine::Rect({}, getContentSize())));
    Layer::visit();
}
