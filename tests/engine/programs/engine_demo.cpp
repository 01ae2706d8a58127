// Everything that the engine layer draws and hears, on one screen. Run it and touch things.

#include <algorithm>
#include <cmath>
#include <string>

#include "engine/base/log.h"
#include "engine/base/message_box.h"
#include "engine/gl/state.h"
#include "engine/host/host.h"
#include "engine/nodes/digit_label.h"
#include "engine/nodes/layer.h"
#include "engine/nodes/menu.h"
#include "engine/nodes/particle_node.h"
#include "engine/nodes/progress_timer.h"
#include "engine/nodes/text_field.h"
#include "engine/run/action.h"
#include "engine/run/application.h"
#include "engine/run/director.h"

namespace {

using namespace engine;

constexpr const char* kGem = "demo/gem.png";

/// Nodes on the flipped screen stand on their heads unless they are flipped back.
template <class T>
T* upright(T* node, Point position) {
    // The flip is undone by negating the scale that the node already has, so an icon scaled to 0.4
    // beforehand ends at -0.4 in y. Set the scale first: a later setScaleY() with a positive value
    // would turn the node over again, and so would a second call of this.
    node->setScaleY(-node->getScaleY());
    node->setPosition(position);
    return node;
}

// The anchor is the middle of the left edge, so a label's position says where its text begins,
// whatever its length.
Label* line(const std::string& text, float size = 20) {
    Label* const label = Label::create(text, "Arial", size);
    label->setAnchorPoint({0, 0.5f});
    return label;
}

// The transform runs through the parents too, so the flip of the screen is included. List clips
// and tests touches with this same box, which keeps the visible area and the touchable one alike.
Rect worldBox(const Node& node) { return node.nodeToWorldTransform().apply(Rect({}, node.getContentSize())); }

/// A window onto more rows than fit. One finger moves them.
class List : public Node {
  public:
    List(Size size, int rows) {
        setContentSize(size);
        for (int i = 0; i < rows; ++i) {
            // Centre of the row: 16 for the first, 48 for the second. Icon and label sit on it,
            // while the stripe starts half a row before it.
            const float middle = (static_cast<float>(i) + 0.5f) * kRow;
            Node* const stripe =
                ColorLayer::create(i % 2 ? Color4{60, 70, 90, 255} : Color4{45, 52, 68, 255}, {size.width, kRow});
            // A plain colour looks the same upside down, so the stripe needs no upright().
            stripe->setPosition({0, middle - kRow / 2});
            rows_->addChild(stripe);
            Sprite* const icon = Sprite::create(kGem);
            icon->setScale(0.4f);
            rows_->addChild(upright(icon, {20, middle}));
            rows_->addChild(upright(line("Row " + std::to_string(i + 1), 18), {44, middle}));
        }
        // The farthest way to scroll: 30 rows of 32 in a height of 300 give 960 - 300 = 660. The
        // rows must at least fill the height, because std::clamp() below needs a lower bound that
        // isn't above 0.
        longest_ = static_cast<float>(rows) * kRow - size.height;
        addChild(rows_.get());
    }

    void visit() override {
        // The scope has to live until Node::visit() returns, since the rows are drawn in there.
        const ClipScope clip(worldBox(*this));
        Node::visit();
    }
    Node* on_ccTouchBegan(Touch* touch) override {
        return worldBox(*this).contains(touch->getLocation()) ? this : nullptr;
    }
    void on_ccTouchMoved(Touch* touch) override {
        // View coordinates grow downwards like those of the flipped screen, so the difference is
        // added without a change of sign. A finger going up by 50 takes the rows from 0 to -50;
        // the clamp stops them at -longest_ and at 0.
        const float way = touch->getLocationInView().y - touch->getPreviousLocationInView().y;
        rows_->setPosition({0, std::clamp(rows_->getPosition().y + way, -longest_, 0.0f)});
    }
    void on_ccTouchEnded(Touch*) override {
        logInfo("demo: list at %.0f", static_cast<double>(-rows_->getPosition().y));
    }

  private:
    static constexpr float kRow = 32;
    Ref<Node> rows_ = Node::create();
    float longest_;
};

/// A gem that one finger moves and two fingers stretch. It hears what no node took.
class Pinched : public Sprite, public StandardTouchDelegate {
  public:
    // The temporary sprite is there to load the picture. Its Ref holds it until the statement
    // ends, by which time the texture has been handed over.
    Pinched() { setTexture(Ref<Sprite>(Sprite::create(kGem))->getTexture()); }
    // Registration follows the time on stage. This and onExit() must stay a pair, or the
    // dispatcher would go on calling a gem that has left.
    void onEnter() override {
        Sprite::onEnter();
        Director::get().touches().addStandardDelegate(this, 0);
    }
    void onExit() override {
        Director::get().touches().removeDelegate(this);
        Sprite::onExit();
    }
    // Expects at least one touch in the set. With more than two, the first two count.
    void ccTouchesMoved(const Touches& touches) override {
        const Touch& first = *touches.front();
        if (touches.size() == 1) {
            setPosition(getPosition() + first.getLocationInView() - first.getPreviousLocationInView());
            return;
        }
        const Touch& second = *touches[1];
        const float before = distance(first.getPreviousLocation(), second.getPreviousLocation());
        const float now = distance(first.getLocation(), second.getLocation());
        // The scale grows with the distance between the fingers: from 100 to 150 apart, a scale of
        // 1 becomes 1.5. The lower bound of 1 on the old distance prevents a division by zero when
        // both fingers were on one spot.
        const float scale = std::clamp(getScaleX() * now / std::max(before, 1.0f), 0.5f, 4.0f);
        setScaleX(scale);
        // The y scale stays negative to keep the gem upright on the flipped screen. That is also
        // why the old scale is read from x.
        setScaleY(-scale);
    }
    void ccTouchesEnded(const Touches&) override { logInfo("demo: gem %.2f wide", static_cast<double>(getScaleX())); }
};

// Builds its whole content in the constructor, under a node that mirrors the y axis, so that
// positions count from the top left corner. Afterwards update() drives the timers and the digits,
// which is why those are kept in members.
class DemoScene : public Scene {
  public:
    DemoScene() {
        const Size window = getContentSize();
        addChild(ColorLayer::create({24, 28, 38, 255}));
        ui_->setScaleY(-1);
        // The mirror alone would put the content below the window. Shifted up by the window's
        // height, a child at y 40 appears 40 below the top edge.
        ui_->setPosition({0, window.height});
        addChild(ui_.get());
        addLabels();
        addTimers();
        addActions();
        // adopt() takes over the reference that new starts with, so once this Ref is gone the list
        // belongs to the node tree.
        const auto list = Ref<List>::adopt(new List({260, 300}, 30));
        // The list itself stays flipped, which makes its rows run downwards. It turns its icons
        // and labels back one by one.
        list->setPosition({680, 60});
        ui_->addChild(list.get());
        const auto pinched = Ref<Pinched>::adopt(new Pinched);
        ui_->addChild(upright(pinched.get(), {480, 500}));
        addButton();
        addTextField();
        ParticleNode* const fountain = ParticleNode::create("demo/fountain.plist");
        ui_->addChild(upright(fountain, {860, 600}));
        scheduleUpdate();
    }

    void update(float dt) override {
        time_ += dt;
        // Twenty percent a second, starting over after five: at 6 s the product is 120 and the
        // share 20.
        const float share = std::fmod(time_ * 20, 100.0f);
        for (const auto& timer : timers_) timer->setPercentage(share);
        // Counts tenths of a second, so 12.34 s shows as 123.
        digits_->setString(std::to_string(static_cast<int>(time_ * 10)));
    }

  private:
    void addLabels() {
        ui_->addChild(upright(line("Plain 朴素文字", 28), {20, 40}));
        Label* const boxed =
            Label::create("Centred in a box, broken between words", {220, 60}, HAlign::Center, "song", 20);
        // Anchored at its top left corner, so the box reaches from y 70 down to 130.
        boxed->setAnchorPoint({0, 1});
        boxed->setColor({150, 220, 150});
        ui_->addChild(upright(boxed, {20, 70}));
        TextStyle style;
        style.font = "Helvetica-Bold";
        style.size = 32;
        style.color = 0xFFE080;
        style.outline = 8;
        style.outlineColor = 0xFF803010;
        Label* const outlined = Label::create("Outlined 描边", style);
        outlined->setAnchorPoint({0, 0.5f});
        ui_->addChild(upright(outlined, {20, 160}));
        Label* const underlined = line("Underlined", 22);
        underlined->setUnderline(0xFF60A0FF);
        ui_->addChild(upright(underlined, {20, 205}));
        digits_ = DigitLabel::create("0", "demo/digits.png", 16, 24, '0');
        ui_->addChild(upright(digits_.get(), {20, 256}));
    }

    void addTimers() {
        float x = 310;
        for (const ProgressType type : {ProgressType::Radial, ProgressType::FromLeft, ProgressType::FromRight}) {
            ProgressTimer* const timer = ProgressTimer::create(Sprite::create(kGem));
            timer->setType(type);
            timers_.emplace_back(timer);
            ui_->addChild(upright(timer, {x, 60}));
            x += 80;
        }
    }

    void addActions() {
        // Each motion ends where it began, so endless rounds don't drift. Negative y is up on this
        // screen, hence the jump height of -40. The two orbits turn the gem edge-on, then go on
        // from 270 degrees, which skips its back.
        FiniteTimeAction* const motions[] = {
            jumpBy(1, {0, 0}, -40, 2),
            sequence({moveBy(0.5f, {0, 30}), easeBounceOut(moveBy(0.5f, {0, -30}))}),
            rotateBy(1, 360),
            sequence({fadeOut(0.5f), fadeIn(0.5f)}),
            sequence({orbitCamera(0.5f, 0, 90, 0, 0), orbitCamera(0.5f, 270, 90, 0, 0)}),
        };
        float x = 300;
        for (FiniteTimeAction* const motion : motions) {
            Sprite* const gem = Sprite::create(kGem);
            gem->setColor({255, 200, 220});
            gem->runAction(repeatForever(motion));
            ui_->addChild(upright(gem, {x, 180}));
            x += 72;
        }
    }

    void addButton() {
        MenuItemImage* const button = MenuItemImage::create(kGem, "demo/spark.png", [](Node*) {
            logInfo("demo: button pressed");
            messageBox("The button was pressed. A tap closes this box.", "Demo");
        });
        // The flip goes on the menu, and the button inside follows its parent.
        ui_->addChild(upright(Menu::create(button), {60, 340}));
        ui_->addChild(upright(line("Button"), {110, 340}));
    }

    /// Typing goes on while the scene lives.
    void addTextField() {
        TextField* const field = TextField::textFieldWithPlaceHolder("Type something", "Arial", 24);
        field->setAnchorPoint({0, 0.5f});
        ui_->addChild(upright(field, {20, 560}));
        field->attachWithIME();
    }

    // Created before the constructor's body runs, which adds to it at once.
    Ref<Node> ui_ = Node::create();
    Ref<DigitLabel> digits_;
    std::vector<Ref<ProgressTimer>> timers_;
    float time_ = 0;
};

/// Hears the keys.
class Keys : public Layer {
  public:
    Keys() { setKeypadEnabled(true); }
    void keyBackClicked() override { Director::get().end(); }
    void keyMenuClicked() override {
        // Static, so the setting doesn't depend on one layer's life. The assignment in the call
        // flips it and passes the new value; the first press turns the display on.
        static bool shown = false;
        Director::get().setDisplayStats(shown = !shown);
    }
};

class Demo : public Application {
  public:
    bool applicationDidFinishLaunching() override {
        Director& director = Director::get();
        // The scene's fixed positions are meant for this design size: the list, for one, starts at
        // x 680 and ends at 940 of 960.
        director.setViewPort({960, 640}, 2, 1);
        Scene* const scene = autoreleased(new DemoScene);
        scene->addChild(autoreleased(new Keys));
        director.runWithScene(scene);
        return true;
    }
    void applicationDidEnterBackground() override {
        logInfo("demo: in the background");
        Director::get().pause();
    }
    void applicationWillEnterForeground() override { Director::get().resume(); }
};

}  // namespace

int main(int argc, char** argv) {
    // Lives in main(), so it outlasts the host loop that works with it.
    Demo demo;
    return engine::runHost(argc, argv, demo);
}
