/*
 * Turns each kind of motion into a function that is built from the node's state when the action
 * starts and then called with a progress. The factories wrap such a function in an Interval, and
 * the combining ones wrap whole actions in a Sequence, Spawn, Ease or RepeatForever. Time enters
 * through step(), which makes a progress of it; Sequence, Spawn and Ease hand on update() only, so
 * their inner actions count no time themselves. startWithTarget() has to come before update(),
 * since it makes the motion. stop() clears the target, which is how a combining action notices
 * that an inner one has ended it.
 */
#include "engine/run/action.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/nodes/camera.h"
#include "engine/nodes/colored.h"
#include "engine/nodes/sprite.h"

namespace engine {
namespace {

using Motion = std::function<void(float progress)>;
using Begin = std::function<Motion(Node&)>;
using Steps = std::vector<Ref<FiniteTimeAction>>;

/// An action told as one function: it looks at the node in the first step and returns what each progress does to it.
class Interval final : public FiniteTimeAction {
  public:
    Interval(float duration, Begin begin) : FiniteTimeAction(duration), begin_(std::move(begin)) {}
    // Copies the recipe but not motion_, which is bound to the node of the current run.
    FiniteTimeAction* copy() const override { return new Interval(getDuration(), begin_); }
    void startWithTarget(Node* target) override {
        FiniteTimeAction::startWithTarget(target);
        // Made anew at every start, so an action that runs again measures from where the node
        // stands then.
        motion_ = begin_(*target);
    }
    void update(float progress) override { motion_(progress); }

  private:
    Begin begin_;
    Motion motion_;
};

FiniteTimeAction* interval(float duration, Begin begin) {
    return autoreleased(new Interval(duration, std::move(begin)));
}

// Duration 0 makes the first step pass progress 1, so `act` runs once per start. The motion refers
// to the `act` inside begin_, which lives as long as the Interval does.
FiniteTimeAction* instant(std::function<void(Node&)> act) {
    return interval(0, [act = std::move(act)](Node& node) { return [&act, &node](float) { act(node); }; });
}

/// Several actions told as one. A step may remove the whole from its node: then nothing of it goes on.
class Group : public FiniteTimeAction {
  protected:
    /// The steps are moved in here, not by the caller: he counts their time in the same call.
    Group(float duration, Steps&& steps) : FiniteTimeAction(duration), steps_(std::move(steps)) {}

    // copy() returns an object that already counts one reference for the caller; adopt() takes
    // that one over instead of adding another.
    [[nodiscard]] Steps copySteps() const {
        Steps copies;
        for (const auto& step : steps_) copies.push_back(Ref<FiniteTimeAction>::adopt(step->copy()));
        return copies;
    }
    void stop() override {
        // Steps without a target have not begun or are already over. The check also matters for
        // repeat(), which lists one action several times: it is stopped once.
        for (const auto& step : steps_)
            if (step->getTarget()) step->stop();
        FiniteTimeAction::stop();
    }

    Steps steps_;
};

// Runs the steps one after another. Between updates only the current step has a target.
class Sequence final : public Group {
  public:
    explicit Sequence(Steps steps) : Group(totalOf(steps), std::move(steps)) {}
    FiniteTimeAction* copy() const override { return new Sequence(copySteps()); }

    void startWithTarget(Node* target) override {
        Group::startWithTarget(target);
        current_ = 0;
        begin_ = 0;
    }

    void update(float progress) override {
        const float time = progress * getDuration();
        // One update may finish several steps. With steps of 1 and 3 seconds, progress 0.5 is time
        // 2: the first step gets 1 and is stopped, then the second starts and gets (2 - 1) / 3.
        while (current_ < steps_.size()) {
            FiniteTimeAction& step = *steps_[current_];
            // Started only when its turn comes, so a "by" step measures from where the steps
            // before it have left the node.
            if (!step.getTarget()) step.startWithTarget(getTarget());
            const float end = begin_ + step.getDuration();
            // At progress 1 every remaining step is finished, even if rounding puts the summed
            // ends slightly past the total. A step of length 0 counts as over here, which keeps
            // the division below from dividing by zero.
            const bool over = progress >= 1 || time >= end;
            step.update(over ? 1 : std::max(0.0f, (time - begin_) / step.getDuration()));
            // The update may have removed the whole sequence; stop() has then run already, and
            // going on would start the next step without a node.
            if (!over || !getTarget()) return;
            step.stop();
            begin_ = end;
            ++current_;
        }
    }

  private:
    static float totalOf(const Steps& steps) {
        float total = 0;
        for (const auto& step : steps) total += step->getDuration();
        return total;
    }

    std::size_t current_ = 0;
    float begin_ = 0;  // when the current step began
};

// Runs the steps side by side and lasts as long as the longest; all start at once, so each
// measures from the same state of the node.
class Spawn final : public Group {
  public:
    explicit Spawn(Steps steps) : Group(longestOf(steps), std::move(steps)) {}
    FiniteTimeAction* copy() const override { return new Spawn(copySteps()); }

    void startWithTarget(Node* target) override {
        Group::startWithTarget(target);
        for (const auto& step : steps_) step->startWithTarget(target);
    }

    void update(float progress) override {
        const float time = progress * getDuration();
        for (const auto& step : steps_) {
            if (!step->getTarget()) continue;  // over before
            const bool over = progress >= 1 || time >= step->getDuration();
            step->update(over ? 1 : time / step->getDuration());
            if (!getTarget()) return;
            // Shorter steps end here, and the lost target keeps them from being updated again. The
            // longest ones stay started until stop() ends the whole.
            if (over && step->getDuration() < getDuration()) step->stop();
        }
    }

  private:
    static float longestOf(const Steps& steps) {
        float longest = 0;
        for (const auto& step : steps) longest = std::max(longest, step->getDuration());
        return longest;
    }
};

// Bends the progress on its way to the inner action; the duration stays the inner one's.
class Ease final : public FiniteTimeAction {
  public:
    using Curve = float (*)(float progress, float rate);
    Ease(Ref<FiniteTimeAction> inner, Curve curve, float rate)
        : FiniteTimeAction(inner->getDuration()), inner_(std::move(inner)), curve_(curve), rate_(rate) {}
    FiniteTimeAction* copy() const override {
        return new Ease(Ref<FiniteTimeAction>::adopt(inner_->copy()), curve_, rate_);
    }
    void startWithTarget(Node* target) override {
        FiniteTimeAction::startWithTarget(target);
        inner_->startWithTarget(target);
    }
    void stop() override {
        inner_->stop();
        FiniteTimeAction::stop();
    }
    // The end bypasses the curve, so the inner action gets exactly 1 whatever the curve would
    // round to.
    void update(float progress) override { inner_->update(progress >= 1 ? 1 : curve_(progress, rate_)); }

  private:
    Ref<FiniteTimeAction> inner_;
    Curve curve_;
    float rate_;
};

// Drives its inner action through step() rather than update(), because it has no length and so no
// progress of its own. Not being a FiniteTimeAction, it can't be put into a sequence or a spawn.
class RepeatForever final : public Action {
  public:
    explicit RepeatForever(Ref<FiniteTimeAction> inner) : inner_(std::move(inner)) {}
    Action* copy() const override { return new RepeatForever(Ref<FiniteTimeAction>::adopt(inner_->copy())); }
    void startWithTarget(Node* target) override {
        Action::startWithTarget(target);
        inner_->startWithTarget(target);
    }
    void stop() override {
        inner_->stop();
        Action::stop();
    }
    void step(float dt) override {
        inner_->step(dt);
        // Without a target the step has just removed this action, and starting the next round
        // would revive it.
        if (!getTarget() || !inner_->isDone()) return;
        const float duration = inner_->getDuration();
        // The time past the end goes into the next round to keep the rhythm: a round of 1 second
        // that has reached 1.25 hands on 0.25. fmod() needs the check for length 0.
        const float over = duration > 0 ? std::fmod(inner_->getElapsed(), duration) : 0;
        inner_->stop();
        inner_->startWithTarget(getTarget());
        if (duration > 0) inner_->step(over);  // a round without length takes one frame
    }
    bool isDone() const override { return false; }

  private:
    Ref<FiniteTimeAction> inner_;
};

float mix(float from, float to, float k) { return std::lerp(from, to, k); }
Point mix(Point from, Point to, float k) { return {mix(from.x, to.x, k), mix(from.y, to.y, k)}; }
// Rounds to the nearest value instead of cutting off: from 0 to 255 at 0.5 is 127.5 and gives 128.
std::uint8_t mix(std::uint8_t from, std::uint8_t to, float k) {
    return static_cast<std::uint8_t>(std::lround(std::lerp(static_cast<float>(from), static_cast<float>(to), k)));
}

/// `path` gives the position from where the node stands in the first step.
FiniteTimeAction* travel(float duration, std::function<Point(Point start, float progress)> path) {
    return interval(duration, [path = std::move(path)](Node& node) {
        // The start is taken once and each position is worked out from it, so errors don't add up
        // from frame to frame.
        return [&path, &node, start = node.getPosition()](float k) { node.setPosition(path(start, k)); };
    });
}

// The fraction of the current jump goes through 4x(1 - x), which is 0 at both ends and 1 in the
// middle. With 2 jumps of height 10, progress 0.25 is halfway through the first and gives 10;
// progress 1 gives 0, so the node lands.
Point jumpOffset(float progress, float height, int jumps) {
    const float part = progress * static_cast<float>(jumps);
    const float inJump = part - std::floor(part);
    return {0, height * 4 * inJump * (1 - inJump)};
}

// A cubic Bézier curve: the four weights add up to 1, leaving `start` alone at k = 0 and `end`
// alone at k = 1.
Point onCurve(Point start, const BezierConfig& curve, float k) {
    const float left = 1 - k;
    return start * (left * left * left) + curve.control1 * (3 * left * left * k) + curve.control2 * (3 * left * k * k) +
           curve.end * (k * k * k);
}

/// For nodes with colour and opacity; any other only waits.
FiniteTimeAction* recolor(float duration, std::function<Motion(Colored&)> begin) {
    return interval(duration, [begin = std::move(begin)](Node& node) {
        auto* const colored = dynamic_cast<Colored*>(&node);
        return colored ? begin(*colored) : [](float) {};
    });
}

// The rate is there only to fit Ease::Curve. k must not exceed 1, where the last arc ends. For k =
// 0.5 the second arc applies: 7.5625 * 0.04545² + 0.75 is about 0.766.
float bounce(float k, float) {
    // Four parabolas; each begins where the one before has landed.
    constexpr float kSteepness = 7.5625f;
    constexpr struct {
        float end, middle, floor;
    } kArcs[] = {{1 / 2.75f, 0, 0},
                 {2 / 2.75f, 1.5f / 2.75f, 0.75f},
                 {2.5f / 2.75f, 2.25f / 2.75f, 0.9375f},
                 {1, 2.625f / 2.75f, 0.984375f}};
    const auto* arc = kArcs;
    while (k > arc->end) ++arc;
    return kSteepness * (k - arc->middle) * (k - arc->middle) + arc->floor;
}

/// What a camera at these angles sees of the plane that the node lies in.
AffineTransform seenFrom(float angleZ, float angleX) {
    constexpr float kRadians = std::numbers::pi_v<float> / 180;
    // The direction from the node to the eye, of length 1. Angles 60 and 0 give (0.866, 0, 0.5)
    // with `level` 1, so the node is seen at half its width and full height.
    const float eyeX = std::sin(angleZ * kRadians) * std::cos(angleX * kRadians);
    const float eyeY = std::sin(angleZ * kRadians) * std::sin(angleX * kRadians);
    const float eyeZ = std::cos(angleZ * kRadians);
    const float level = std::hypot(eyeX, eyeZ);
    if (level < 1e-6f) return {};  // straight above or below there is no upright picture
    // The picture's axes: `right` is level, `up` stands on it and on the line of sight.
    return {eyeZ / level, -eyeX * eyeY / level, 0, level, 0, 0};
}

Steps held(const std::vector<FiniteTimeAction*>& steps) { return {steps.begin(), steps.end()}; }

}  // namespace

void FiniteTimeAction::startWithTarget(Node* target) {
    Action::startWithTarget(target);
    elapsed_ = 0;
}

void FiniteTimeAction::step(float dt) {
    elapsed_ += dt;
    // A late frame can't overshoot, as the progress stops at exactly 1. elapsed_ itself runs on
    // past the duration, and RepeatForever relies on that.
    update(elapsed_ < duration_ ? elapsed_ / duration_ : 1);
}

FiniteTimeAction* moveTo(float duration, Point position) {
    return travel(duration, [=](Point start, float k) { return mix(start, position, k); });
}

FiniteTimeAction* moveBy(float duration, Point offset) {
    return travel(duration, [=](Point start, float k) { return start + offset * k; });
}

FiniteTimeAction* jumpTo(float duration, Point position, float height, int jumps) {
    return travel(duration,
                  [=](Point start, float k) { return mix(start, position, k) + jumpOffset(k, height, jumps); });
}

FiniteTimeAction* jumpBy(float duration, Point offset, float height, int jumps) {
    return travel(duration, [=](Point start, float k) { return start + offset * k + jumpOffset(k, height, jumps); });
}

FiniteTimeAction* bezierTo(float duration, const BezierConfig& curve) {
    return travel(duration, [=](Point start, float k) { return onCurve(start, curve, k); });
}

FiniteTimeAction* bezierBy(float duration, const BezierConfig& curve) {
    // The curve is computed from the origin because its points are offsets; the start is added
    // afterwards.
    return travel(duration, [=](Point start, float k) { return start + onCurve({}, curve, k); });
}

FiniteTimeAction* scaleTo(float duration, float scale) { return scaleTo(duration, scale, scale); }

FiniteTimeAction* scaleTo(float duration, float scaleX, float scaleY) {
    return interval(duration, [=](Node& node) {
        return [=, &node, fromX = node.getScaleX(), fromY = node.getScaleY()](float k) {
            node.setScaleX(mix(fromX, scaleX, k));
            node.setScaleY(mix(fromY, scaleY, k));
        };
    });
}

FiniteTimeAction* scaleBy(float duration, float factorX, float factorY) {
    return interval(duration, [=](Node& node) {
        return [=, &node, fromX = node.getScaleX(), fromY = node.getScaleY()](float k) {
            // The factor grows from 1, not from 0: a scale of 2 with factor 3 is 4 halfway and 6
            // at the end.
            node.setScaleX(fromX * mix(1, factorX, k));
            node.setScaleY(fromY * mix(1, factorY, k));
        };
    });
}

FiniteTimeAction* rotateTo(float duration, float degrees) {
    return interval(duration, [=](Node& node) {
        // remainder() brings the turn into -180 to 180. From 350 to 10 the difference of -340
        // becomes 20, so `from` is -10, the same direction as 350, and the node turns 20 degrees
        // forward.
        const float from = degrees - std::remainder(degrees - node.getRotation(), 360.0f);
        return [=, &node](float k) { node.setRotation(mix(from, degrees, k)); };
    });
}

FiniteTimeAction* rotateBy(float duration, float degrees) {
    return interval(duration, [=](Node& node) {
        return [=, &node, from = node.getRotation()](float k) { node.setRotation(from + degrees * k); };
    });
}

FiniteTimeAction* fadeTo(float duration, std::uint8_t opacity) {
    return recolor(duration, [=](Colored& colored) {
        return [=, &colored, from = colored.getOpacity()](float k) { colored.setOpacity(mix(from, opacity, k)); };
    });
}

FiniteTimeAction* fadeIn(float duration) {
    return recolor(duration, [](Colored& colored) {
        // Starts from 0 whatever the opacity was, unlike fadeTo(), so a visible node vanishes
        // first.
        return [&colored](float k) { colored.setOpacity(mix(std::uint8_t{0}, std::uint8_t{255}, k)); };
    });
}

FiniteTimeAction* fadeOut(float duration) { return fadeTo(duration, 0); }

FiniteTimeAction* delay(float duration) {
    return interval(duration, [](Node&) { return [](float) {}; });
}

FiniteTimeAction* show() {
    return instant([](Node& node) { node.setVisible(true); });
}

FiniteTimeAction* hide() {
    return instant([](Node& node) { node.setVisible(false); });
}

FiniteTimeAction* place(Point position) {
    return instant([=](Node& node) { node.setPosition(position); });
}

FiniteTimeAction* callFunction(std::function<void()> call, Ref<Object> keepAlive) {
    // The call never uses keepAlive; being captured, it is held as long as the action or a copy of
    // it exists.
    return instant([call = std::move(call), keepAlive = std::move(keepAlive)](Node&) { call(); });
}

FiniteTimeAction* callWithNode(std::function<void(Node*)> call, Ref<Object> keepAlive) {
    return instant([call = std::move(call), keepAlive = std::move(keepAlive)](Node& node) { call(&node); });
}

FiniteTimeAction* sequence(std::initializer_list<FiniteTimeAction*> steps) {
    return sequence(std::vector<FiniteTimeAction*>(steps));
}

FiniteTimeAction* sequence(const std::vector<FiniteTimeAction*>& steps) {
    return autoreleased(new Sequence(held(steps)));
}

FiniteTimeAction* spawn(std::initializer_list<FiniteTimeAction*> together) {
    return autoreleased(new Spawn(held(together)));
}

FiniteTimeAction* repeat(FiniteTimeAction* action, unsigned times) {
    // The same object is listed `times` times. That works because Sequence stops a step before it
    // starts the next. With 0 the sequence is empty and is done in its first step.
    return sequence(std::vector<FiniteTimeAction*>(times, action));
}

Action* repeatForever(FiniteTimeAction* action) { return autoreleased(new RepeatForever(action)); }

FiniteTimeAction* easeIn(FiniteTimeAction* inner, float rate) {
    // A rate above 1 starts slowly: with rate 2, progress 0.5 becomes 0.25. easeOut() takes the
    // inverse power, so there 0.25 becomes 0.5.
    return autoreleased(new Ease(
        inner, [](float k, float power) { return std::pow(k, power); }, rate));
}

FiniteTimeAction* easeOut(FiniteTimeAction* inner, float rate) { return easeIn(inner, 1 / rate); }

FiniteTimeAction* easeBounceOut(FiniteTimeAction* inner) { return autoreleased(new Ease(inner, bounce, 0)); }

FiniteTimeAction* orbitCamera(float duration, float angleZ, float deltaAngleZ, float angleX, float deltaAngleX) {
    return interval(duration, [=](Node& node) {
        // Each run gives the node a new camera. The motion shares it and changes only its view;
        // nothing here takes it off the node at the end.
        const auto camera = Ref<Camera>::adopt(new Camera);
        node.setCamera(camera.get());
        return [=](float k) { camera->view = seenFrom(angleZ + deltaAngleZ * k, angleX + deltaAngleX * k); };
    });
}

FiniteTimeAction* animate(const std::vector<SpriteFrame*>& frames, float frameTime, unsigned rounds) {
    const std::vector<Ref<SpriteFrame>> shown(frames.begin(), frames.end());
    const std::size_t total = shown.size() * rounds;
    return interval(frameTime * static_cast<float>(total), [=](Node& node) -> Motion {
        auto* const sprite = dynamic_cast<Sprite*>(&node);
        // Also keeps `total - 1` below from wrapping round when there are no frames or no rounds.
        if (!sprite || total == 0) return [](float) {};
        // `total` is no valid index, so the first update always shows a frame. Later ones act only
        // when the index changes.
        return [=, current = total](float k) mutable {
            // Progress 1 would give `total` and is held at the last frame. With 3 frames and 2
            // rounds, progress 0.5 gives index 3, which is frame 0 of the second round.
            const auto next = std::min(static_cast<std::size_t>(k * static_cast<float>(total)), total - 1);
            if (next == current) return;
            current = next;
            sprite->setDisplayFrame(shown[next % shown.size()].get());
        };
    });
}

}  // namespace engine
