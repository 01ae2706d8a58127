// Opens layouts, one above the other, and tells in the log what is done to their widgets.
//
//     layout_viewer [letterbox] FILE... [options of the host]
//
// The design follows the shape of the window as in the game; with "letterbox" it stays 960 x 640. "close" buttons ask
// first. The menu key opens and closes everything 200 times and tells what that left in memory.

#include <GLES2/gl2.h>

#include <string>
#include <vector>

#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/simple_message_box.h"
#include "engine/base/log.h"
#include "engine/host/host.h"
#include "engine/nodes/layer.h"
#include "engine/run/application.h"
#include "engine/run/director.h"
#include "kxtek/layout/component.h"
#include "kxtek/texture/engine_hooks.h"
#include "tests/support/heap_bytes.h"

namespace {

// Shows the layouts and is at the same time the listener for their touches and their named events.
// A touch on "close" puts up a message box whose buttons report to the same listener, so
// onTouchInUE tells the two apart by their surface. The menu key starts reopen, which then runs
// from the scheduler until its countdown is over.
class Viewer : public engine::Layer, public UIEditTouchListener, public UiListener {
  public:
    explicit Viewer(std::vector<std::string> files) : files_(std::move(files)) {
        setKeypadEnabled(true);
        // y points down in the UI.
        ui_->setScaleY(-1);
        // Together with the scale of -1 this puts the origin in the upper left corner: a child at
        // y 10 appears 10 below the upper edge.
        ui_->setPosition({0, getContentSize().height});
        addChild(ui_.get());
        KXUIEditDecode::ms_pTouchListener = this;
        open();
    }
    // The pointer is static and would go on pointing to a viewer that is gone.
    ~Viewer() override { KXUIEditDecode::ms_pTouchListener = nullptr; }

    using UIEditTouchListener::onTouchInUE;
    void onTouchBeganInUE(TopUIEditNode*, KXUIEComponent* widget) override { tell("press", *widget); }
    void onTouchMovedIUE(TopUIEditNode*, KXUIEComponent* widget, const UETouchEvent*) override {
        tell("move", *widget);
    }
    void onTouchInUE(TopUIEditNode* surface, KXUIEComponent* widget) override {
        const std::string name = widget->getName();
        // While a question is open, its surface is compared first. A touch on any of its widgets
        // but the left button counts as no.
        if (surface == question_) return answer(name == SimpleMessageBox::getLeftBtnName());
        if (name == "close") ask(surface);
    }
    void uiEventCallBack(std::string file, std::string widget, std::string event) override {
        engine::logInfo("viewer: %s of %s: %s", widget.c_str(), file.c_str(), event.c_str());
    }

    void keyMenuClicked() override {
        left_ = kOpenings;
        engine::setLogLevel(engine::LogLevel::Warning);  // the script keeps what is logged
        schedule(&Viewer::reopen);
    }

  private:
    static constexpr int kOpenings = 200;
    // The first 20 openings aren't measured, so that what the caches keep for good isn't taken for
    // growth.
    static constexpr int kWarmUp = 20;  // caches fill

    void open() {
        KXUIEditDecode* const loader = KXUIEditDecode::getInstance();
        for (const std::string& file : files_) {
            TopUIEditNode* const surface = loader->createFromFile(file);
            if (!surface) {
                engine::logError("viewer: can't open %s", file.c_str());
                continue;
            }
            // The call names no surface, so it has to come right after the createFromFile it is
            // meant for.
            loader->setTouchListener(this);
            // Compares addresses, not names, so a file given twice is still touchable just once,
            // in its first place.
            surface->setTouchEnable(&file == &files_.front());  // or the others would lie in the first one's way
            ui_->addChild(surface);
        }
    }

    // Does one opening per call. Calls with left_ from 200 down to 1 rebuild everything, and the
    // one that finds 0 stops the schedule and reports.
    void reopen(float) {
        glFinish();  // the driver frees late
        // True when left_ is 180, after 20 openings. Like the last measurement it is taken at the
        // start of a call, with one set of layouts open, so the two can be compared.
        if (left_ == kOpenings - kWarmUp) bytesBefore_ = heapBytes();
        if (left_-- > 0) {
            ui_->removeAllChildren();
            return open();
        }
        unschedule(&Viewer::reopen);
        // The sizes are made signed before subtracting, as the heap may have shrunk and an
        // unsigned difference would wrap round.
        const long grown = static_cast<long>(heapBytes()) - static_cast<long>(bytesBefore_);
        // Has to come before the report, which is itself of level Info and would be dropped.
        engine::setLogLevel(engine::LogLevel::Info);
        engine::logInfo("viewer: %d openings left %ld bytes", kOpenings - kWarmUp, grown);
    }
    void ask(TopUIEditNode* surface) {
        question_ = SimpleMessageBox::showMessageBox("Close this layout?", "Viewer", 3, this);
        asked_ = surface;
        if (question_) ui_->addChild(question_.get());
    }
    // Takes the box away first, then empties asked_ into a local Ref, which keeps the surface
    // alive until setClose has returned.
    void answer(bool yes) {
        SimpleMessageBox::cleanMessageBox();
        question_ = nullptr;
        const engine::Ref<TopUIEditNode> surface = std::exchange(asked_, nullptr);
        if (yes) surface->setClose(true);
    }

    static void tell(const char* what, const KXUIEComponent& widget) {
        engine::logInfo("viewer: %s %s", what, widget.getName().c_str());
    }

    std::vector<std::string> files_;
    engine::Ref<engine::Node> ui_ = engine::Node::create();
    // Null while no question is open; onTouchInUE relies on that to recognise the box.
    engine::Ref<TopUIEditNode> question_;
    engine::Ref<TopUIEditNode> asked_;
    int left_ = 0;
    std::size_t bytesBefore_ = 0;
};

// Sets up the message box and the scene once the engine is running. The hooks are installed in the
// constructor, so they are in place before runHost gets the program.
class Program : public engine::Application {
  public:
    Program(bool letterbox, std::vector<std::string> files) : letterbox_(letterbox), files_(std::move(files)) {
        installKxtekHooks();
    }

    bool applicationDidFinishLaunching() override {
        SimpleMessageBox::getInstance()->setConfigName("res://ui_messageBox.gui.xml");
        SimpleMessageBox::getInstance()->setUEName("msgbox_leftbtn", "msgbox_rightbtn", "msgbox_centerbtn", "neikuang",
                                                   "title");
        SimpleMessageBox::setOkCancelText("Yes", "No");
        engine::Director& director = engine::Director::get();
        director.setViewPort(design(director.getUISize()), 2, 1);
        engine::Scene* const scene = engine::Scene::create();
        scene->addChild(engine::ColorLayer::create({24, 28, 38, 255}));
        scene->addChild(engine::autoreleased(new Viewer(files_)));
        director.runWithScene(scene);
        return true;
    }
    // Ends the message box and the loader, two singletons that belong to no scene.
    void applicationWillTerminate() override {
        SimpleMessageBox::destroy();
        KXUIEditDecode::destoryInstance();
    }

  private:
    // Fixes one side and stretches the other, so the design never gets smaller than 960 x 640. A
    // screen of 1024 x 768 is narrower than 3:2 and gives 960 x 720; one of 1280 x 720 is wider
    // and gives about 1138 x 640. At exactly 3:2 both formulas give 960 x 640.
    [[nodiscard]] engine::Size design(const engine::Size& screen) const {
        if (letterbox_) return {960, 640};
        if (screen.width <= 1.5f * screen.height) return {960, 960 * screen.height / screen.width};
        return {640 * screen.width / screen.height, 640};
    }

    bool letterbox_;
    std::vector<std::string> files_;
};

}  // namespace

int main(int argc, char** argv) {
    std::vector<std::string> files;
    int options = 1;
    // Everything before the first argument with a dash is a file, or the word "letterbox" at any
    // place among them.
    for (; options < argc && argv[options][0] != '-'; ++options) files.emplace_back(argv[options]);
    const bool letterbox = std::erase(files, "letterbox") > 0;
    Program program(letterbox, files);
    // The host expects a program name in front of its options, so the last argument used up is
    // overwritten with it. For "layout_viewer a b -x", options is 3 and the host gets 2 arguments,
    // the name and "-x". The files were copied into strings before, so they don't suffer.
    argv[options - 1] = argv[0];
    return engine::runHost(argc - options + 1, argv + options - 1, program);
}
