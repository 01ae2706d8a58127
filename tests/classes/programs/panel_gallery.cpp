// A game without a world: panels that lie over one another, dialogs of three priorities, warnings and notices, a net
// wait that nobody answers, and the keypad. The buttons at the foot of the screen begin it all.

#include "Classes/app/main_controller.h"
#include "Classes/store/cool_down.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/num_input_ui.h"
#include "Classes/ui/message/kx_top_message.h"
#include "Classes/ui/panel/menu_controller.h"
#include "Classes/ui/popup/pop_info.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/ui/util/ui_functions.h"
#include "VarskMobileCom/Ui/ui_edit/panel_layout.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/base/log.h"
#include "engine/host/host.h"
#include "engine/nodes/sprite.h"
#include "engine/run/application.h"
#include "engine/run/director.h"
#include "kxtek/base/string_format.h"
#include "kxtek/texture/engine_hooks.h"
#include "tests/classes/running_game.h"

namespace {

constexpr int kRed = 0xD86262;

const PanelLayout kYard{"pelk_gallery/ui_yard.gui.xml", {"bag", "ask", "quit", "warn", "tell", "wait"}};
const PanelLayout kBag{"pelk_gallery/ui_bag.gui.xml", {"close", "count", "sell", "trade"}};
const PanelLayout kTrader{"pelk_gallery/ui_trader.gui.xml", {"close", "buy1"}};

// Opens on top of the bag. A touch on a "buy" widget puts up a dialog whose answer comes back
// through itemAction, long after onTouchInUE has returned.
class Trader : public MenuController, public UIEditTouchListener, public ActionListener {
  public:
    Trader() {
        setBackGound(true);
        addChild(kTrader.open(this));
    }
    ~Trader() override {
        // A dialog may still be open with this panel as its listener, so it is closed before the
        // panel goes. The dialogs themselves may already be gone, hence the test.
        if (YQPopUpShow* const dialogs = YQPopUpShow::getInstance()) dialogs->closeByActionListener(this);
    }
    void setUIAppearEffect() override { growFromMiddle(); }
    void onTouchInUE(const std::string& widget, UIBaseComponent*) override {
        if (widget == "close") return setClosedEvent();
        // The layout's "buy1" passes, and so would further goods named in the same way.
        if (!widget.starts_with("buy")) return;
        // The dialog is given the address of info_, and itemAction reads the tick from it later.
        // That is why it is a member and not a local.
        info_.text = "Buy it for 5 coins & a smile?";
        GameScene::getInstance()->getPopUpNode()->createPopUpConsumeUI(
            "buy", "leave", &info_, this, 0, DialogEvent::None, nullptr, nullptr, false, kRed);
    }
    void itemAction(UIComponent*, ActionEvent* event) override {
        engine::logInfo("gallery: %s%s", event->action->toString().c_str(), info_.selected ? " and don't ask" : "");
    }

  private:
    _PopInfo info_;
};

// Stays open beneath what it opens: the trader and the keypad are handed to the same menu manager
// as further panels. The keypad's number returns through getInputNum.
class Bag : public MenuController, public UIEditTouchListener, public UINumInputListener {
  public:
    Bag() : surface_(kBag.open(this)) {
        addChild(surface_);
        // Touches are caught over the whole window, not just over the panel's own widgets, so they
        // do not reach what lies below.
        setInterceptTouch(true, engine::Director::get().getWinSize());
        KXUtilExt::getInstance()->initMoneyPanelData(surface_);
    }
    void setUIAppearEffect() override { growFromMiddle(); }
    void onTouchInUE(const std::string& widget, UIBaseComponent*) override {
        if (widget == "close") setClosedEvent();
        if (widget == "trade")
            getControllerMenuManage()->setMenuController(engine::autoreleased(new Trader), false, true);
        if (widget != "sell") return;
        NumInputUI* const keypad = NumInputUI::node(this, 7, 99, 1);
        getControllerMenuManage()->setMenuController(keypad, false, true);
        keypad->initNum(1);
    }
    // Called by the keypad with the chosen number, which is written into the bag's own layout.
    void getInputNum(int num, unsigned char) override {
        uiSetText(surface_, "count", kxStringFormat("You sell {0%d} peaches.", num));
    }

  private:
    TopUIEditNode* surface_;  // a child
};

/// Where it all begins, with the backdrop that the HUD would have.
class Yard : public engine::Node, public UIEditTouchListener, public ActionListener, public WaitingListener {
  public:
    explicit Yard(RunningGame& game) : game_(game) {
        scheduleUpdate();
        backdrop_->setScale(2);
        backdrop_->setPosition({480, 320});
        addChild(backdrop_.get());
        // The buttons go into the game's UI layer and not below this node, so that they share
        // their layers with the panels that open over them.
        game.uiLayer->put(kYard.open(this), kPanelLayer);
    }
    // Keeps the panels going, frame by frame. The HUD merely notes whether a backdrop is wanted;
    // the sprite is here, so the note is applied here, after the panels have had their turn to
    // change it.
    void update(float dt) override {
        game_.panels.update(dt);
        backdrop_->setVisible(game_.hud.backdropShown);
    }

    void onTouchInUE(const std::string& widget, UIBaseComponent*) override {
        KXTopMessage& top = *KXTopMessage::getInstance();
        // A new bag for every touch. It is autoreleased, so the panels have to take hold of it.
        if (widget == "bag") game_.panels.setMenuController(engine::autoreleased(new Bag), false, true);
        if (widget == "ask") {
            // Three dialogs at once, with the priorities 0, 2 and 1, so that the order of asking
            // differs from the order of rank. The last one also gets a time of 9.5 seconds.
            ask("yes", "later", "Do you want to rest by the fire?", 0, "");
            ask("help", "no", "Ann <of the west hill> asks for help. Will you go?", 2, "It is a long way.");
            ask("join", "", "Bob's team is full.", 1, "")->setTime(CoolDown(9.5f), nullptr, true);
        }
        if (widget == "quit") ask("netclose", "reconnect", "The connection is lost.", 3, "", true);
        if (widget == "warn")
            for (const char* const text : {"Your bag is full.", "You are too far away.", "There is no way there."})
                top.setWarning(text, kRed, 0, 20);
        if (widget == "tell") {
            top.setInfo("The gates of the town have opened.", {0, 60});
            top.addInfo("You gained 50 experience.", 2);
            top.addInfo("You gained 5 coins.", 2);
            top.addDropInfo("Ann", "Sword of the river", 5, 0);
            top.addDropInfo("Bob <the tall>", "Straw hat", 2, 0);
            top.addDropInfo("The feast begins in an hour.", "", 0, 1);
        }
        // Nobody answers this wait, so it ends in overTimeResult.
        if (widget == "wait") top.setNetConnecting(this, 2, 0x2101);
    }
    void itemAction(UIComponent*, ActionEvent* event) override {
        engine::logInfo("gallery: %s", event->action->toString().c_str());
    }
    void overTimeResult() override { engine::logInfo("gallery: no answer to %X", unsigned(KXTopMessage::msgId)); }

  private:
    // Fills in what the dialogs of the yard have in common, with the yard as their listener, so
    // the answers arrive in itemAction. The component is returned for further settings, such as
    // setTime above. Priority 2 also switches on the last argument.
    YQPopComponent* ask(const char* ok, const char* cancel, const char* text, char priority, const char* more,
                        bool black = false) {
        return GameScene::getInstance()->getPopUpNode()->createPopUpUI(ok, cancel, text, this, priority,
                                                                       DialogEvent::None, nullptr, nullptr, black,
                                                                       0xE0D8C7, more, priority == 2);
    }

    // Owned by Program; update reads it every frame.
    RunningGame& game_;
    engine::Ref<engine::Sprite> backdrop_ = engine::Sprite::create("pelkui/res/picture/gnzhankai/bg.png");
};

class Program : public engine::Application {
  public:
    // Done on construction, which main finishes before the host starts to run the program.
    Program() { installKxtekHooks(); }
    bool applicationDidFinishLaunching() override {
        engine::Director& director = engine::Director::get();
        director.setViewPort({960, 640}, 2, 1);
        // Set before the game and its panels are made, so they find a player from the start.
        MainController::userData = &player_;
        player_.money = 12000;
        player_.diamond = 250;
        player_.crystal = 7;
        game_ = std::make_unique<RunningGame>();
        // The layer's origin lies at the upper left corner of the 960 by 640 view.
        game_->uiLayer->setPosition({0, 640});
        engine::Scene* const scene = engine::Scene::create();
        scene->addChild(engine::ColorLayer::create({86, 110, 96, 255}));
        scene->addChild(engine::autoreleased(new Yard(*game_)));
        // Added after the yard, so the panels lie over its backdrop. The messages at 1001 come
        // above the panels, and the game's scene at 1004 above both.
        scene->addChild(game_->uiLayer.get());
        scene->addChild(game_->topMessage.get(), 1001);
        scene->addChild(game_->scene.get(), 1004);
        director.runWithScene(scene);
        return true;
    }
    void applicationWillTerminate() override {
        // The game goes first, while userData still leads to the player, in case something reads
        // it on the way out.
        game_ = nullptr;
        MainController::userData = nullptr;
    }

  private:
    // Declared before game_, so it is destroyed after it.
    UserData player_;
    std::unique_ptr<RunningGame> game_;
};

}  // namespace

int main(int argc, char** argv) {
    // Lives in main, and so longer than the host's run that uses it.
    Program program;
    return engine::runHost(argc, argv, program);
}
