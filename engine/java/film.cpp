#include "engine/java/film.h"

#include "engine/nodes/label.h"
#include "engine/nodes/layer.h"
#include "engine/run/director.h"

namespace engine::java {
namespace {

constexpr float kSeconds = 3;
constexpr int kOrder = 1 << 20;
constexpr float kLineHeight = 3;

class Film : public ColorLayer {
  public:
    inline static Film* shown = nullptr;

    Film(const std::string& name, std::function<void()> ended) : ended_(std::move(ended)) {
        shown = this;
        setColor({12, 12, 14});
        const Size size = getContentSize();
        addLine("Film: " + name, 28, {size.width / 2, size.height / 2 + 16});
        addLine("Touch the screen to go on.", 18, {size.width / 2, size.height / 2 - 20});
        line_ = ColorLayer::create({235, 191, 85, 255}, {size.width, kLineHeight});
        line_->setAnchorPoint({0, 0});
        line_->setScaleX(0);
        addChild(line_.get());
        scheduleUpdate();
    }

    ~Film() override {
        if (shown == this) shown = nullptr;
    }

    void update(float dt) override {
        seconds_ += dt;
        line_->setScaleX(seconds_ / kSeconds);
        if (seconds_ < kSeconds && !isTouched()) return;
        const Ref<Film> self(this);
        removeFromParent();
        ended_();
    }

  private:
    void addLine(const std::string& text, float size, const Point& place) {
        Label* const label = Label::create(text, "Helvetica-Bold", size);
        label->setPosition(place);
        addChild(label);
    }

    /// The scene below takes all touches, so they are only watched. The one that brought the film doesn't count.
    bool isTouched() {
        const TouchDispatcher& touches = Director::get().touches();
        const bool lifted = touches.isTouchUp();
        if (!lifted && !touches.isCurTouchDown()) waitsForTouch_ = true;
        return lifted && waitsForTouch_;
    }

    const std::function<void()> ended_;
    Ref<ColorLayer> line_;
    float seconds_ = 0;
    bool waitsForTouch_ = false;
};

}  // namespace

void showFilm(const std::string& name, std::function<void()> ended) {
    stopFilm();
    if (Scene* const scene = Director::get().getRunningScene())
        scene->addChild(autoreleased(new Film(name, std::move(ended))), kOrder);
}

void stopFilm() {
    if (Film::shown) Film::shown->removeFromParent();
}

}  // namespace engine::java
