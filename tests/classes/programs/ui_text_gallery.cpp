// Texts as the game's panels have them: a story with links, an item's description, a number that rolls, characters on a
// wave, effects, notices that fall through the screen, and the small dialog that asks for a name.

#include "Classes/ui/text/cc_label_dynamic_sin.h"
#include "Classes/ui/text/common_input_component.h"
#include "Classes/ui/text/scroll_message.h"
#include "Classes/ui/text/text_link_listener.h"
#include "Classes/ui/text/text_show_parse.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/ui/util/ui_functions.h"
#include "VarskMobileCom/Ui/ui_edit/canvas.h"
#include "VarskMobileCom/Ui/ui_edit/panel_layout.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "VarskMobileCom/Ui/ui_edit/text_input.h"
#include "engine/base/log.h"
#include "engine/nodes/digit_label.h"
#include "kxtek/base/string_format.h"
#include "tests/classes/running_game.h"
#include "tests/kxtek/programs/show_alone.h"

namespace {

constexpr int kInk = 0x2A1A16;
const Color kNoOutline(0, 0, 0, 1);

constexpr const char* kStory =
    "<a color=ff2a1a16 size=21>"
    "<f size=26 color=ff7d2220>The gardener<p/><f color=ff2c6656>and the well</f></f><br/>"
    "<f>One night a lantern fell into</f><p/><l link='place=7|' color=ff3a5fa0>the old well</l><f>.</f><br/>"
    "<f>It burns on below the water. A cup costs</f><br/>"
    "<f img='txtimg/jb.png'>.</f><p/><f>50 and lets you see in the dark.</f><br/>"
    "<f>Ask</f><p/><l link='npc=12|' color=ffc23b2e>Lin the gardener</l><f>. 问问林师傅。</f></a>";

constexpr const char* kItem =
    "<color=0xF2973F|Fan of the Phoenix><br>Found by <id=12|the old well>.<br>Burns <color=0xE2452F|twice "
    "<color=0xEEBF55|as hot> at night>.<br>Sold for:<money=12500|x><exp=300|x><coupons=4|x>";

// Fills in the texts of the shared input panel and hands what was typed to a callback. The
// gallery's callback captures the gallery, which therefore has to outlive the dialog.
class NameDialog : public CommonInputComponent {
  public:
    explicit NameDialog(std::function<void(const std::string&)> take) : take_(std::move(take)) {}
    using CommonInputComponent::onTouchInUE;
    void onTouchInUE(const std::string& widget, UIBaseComponent*) override {
        // Touches on other widgets are ignored, so the callback runs for the button alone.
        if (widget != "button1") return;
        // The text is read and passed on before closing is requested, while the input node is
        // certainly there. An empty text is passed on as it is.
        take_(getInputNode()->getText());
        setClosedEvent();
    }
    std::string getTitle() override { return "Your name"; }
    std::string getDescription() override { return "What shall we write on your lantern?"; }
    std::string getButtonName() override { return "OK"; }
    std::string getPlaceHolder() override { return "A name"; }

  private:
    std::function<void(const std::string&)> take_;
};

// The names under which the gallery looks up its canvases; a new canvas needs its name here as
// well as in the layout.
const PanelLayout kBoard{"pelk_gallery/ui_texts.gui.xml",
                         {"story", "item", "festival", "score", "time", "halo", "prize", "answer"}};

// Listens to the board, which reports touched widgets by name, and to the texts, which report
// links. The constructor opens the board first because every text is hung into one of its
// canvases.
class Gallery : public engine::Node, public UIEditTouchListener, public TextLinkListener {
  public:
    Gallery() {
        // Mirroring and the shift by 640 together put y = 0 at the top edge: a y of 10 in the
        // layer becomes 630 in the node above it.
        game_.uiLayer->setScaleY(-1);
        game_.uiLayer->setPosition({0, 640});
        addChild(game_.uiLayer.get());
        surface_ = kBoard.open(this);
        game_.uiLayer->put(surface_, kPanelLayer);
        addStory();
        addItem();
        addFestival();
        addEffects();
        answer_ = addText("answer", KXTextShow::node(480, 0, kNoOutline));
        answer_->setText("Tap a link.", kInk);
        answer_->setTouch(this);
        // 3725 seconds are 1 hour, 2 minutes and 5 seconds, so no part of the time is zero.
        uiSetText(surface_, "time", numTimeToString2(3725, true));
        uiSetQualityColor(surface_, "time", 3);
        scheduleUpdate();
    }

    using UIEditTouchListener::onTouchInUE;
    void onTouchInUE(const std::string& widget, UIBaseComponent*) override {
        if (widget == "notices") {
            // The three notices differ in kind: plain words, digits, and angle brackets with
            // Chinese characters, which must not be mistaken for markup.
            for (const char* const gift :
                 {"You receive a lantern", "You receive 12 coins x3", "Level <7> reached 升级"})
                ScrollMessage::getInstance()->addInfo(gift, 24, 0xA3F08B, static_cast<int>(0xC0161F27));
        } else if (widget == "name") {
            auto* const dialog =
                engine::autoreleased(new NameDialog([this](const std::string& typed) { greet(typed); }));
            // The dialog is autoreleased, so if init fails it is simply not shown, and the pool
            // lets go of it.
            if (dialog->init()) game_.panels.setMenuController(dialog, false, true);
        }
    }

    // Links from the story, the item and the answer all arrive here, as each was given this object
    // as its listener. A tap on the name in the greeting thus replaces the greeting.
    void textLink(const std::string& link, engine::Point) override {
        engine::logInfo("gallery: link %s", link.c_str());
        answer_->clearText();
        answer_->setText("You chose " + link, kInk);
    }

    void update(float dt) override {
        game_.panels.update(dt);
        // Adds a tenth of what is left, rounded up: 0 goes to 2026, then to 3850. Rounding up
        // keeps the step at 1 or more, so the score reaches 20260 exactly and never passes it;
        // rounding down would stop it 9 short.
        if (score_ < kScore) score_ += (kScore - score_ + 9) / 10;
        updateLabelNum(surface_->getUICanvas("score"), "demo/digits.png", 1, score_)->setPosition({75, 38});
    }

  private:
    static constexpr int kScore = 20260;

    // Returns the text with its own type, so that callers can go on to fill it or move it.
    template <class Text>
    Text* addText(const char* canvas, Text* text) {
        text->setPosition(12, 10);
        surface_->getUICanvas(canvas)->addChild(text);
        return text;
    }

    void addStory() {
        KXTextShow* const story = addText("story", KXTextShow::node(406, 0, kNoOutline));
        story->addText(markup(kStory));
        story->setTouch(this);
    }

    void addItem() {
        TextShowParse* const item = addText("item", TextShowParse::node(406, 4, kNoOutline));
        item->parseTxt(kItem, 0xE0D8C7);
        item->setTouch(this);
        // The amounts belong to the parsed text, and their place depends on its height, so
        // parseTxt has to come first. With a height of 90 they stand at 10 + 90 + 6 = 106,
        // replacing the position that addText gave them.
        UIComponent* const amounts = addText("item", item->createOtherData(nullptr));
        amounts->setPositionY(item->getPositionY() + item->getContentSize().height + 6);
    }

    /// A wave that stands still, so that pictures of it are alike.
    void addFestival() {
        engine::Node* const canvas = surface_->getUICanvas("festival");
        auto* const text = CCLabelDynamicSin::labelWithStr("Festival of lanterns 灯会", 1, 14, 0, "Arial", 25, true);
        // The layer is mirrored, so the label is mirrored once more to stand upright. Its x leaves
        // equal room on both sides: a text 300 wide on a canvas of 400 starts at 50.
        text->setScaleY(-1);
        text->setPosition({(canvas->getContentSize().width - text->getContentSize().width) / 2, 54});
        text->startAction();
        canvas->addChild(text);
    }

    void addEffects() {
        const KXUtilExt* const util = KXUtilExt::getInstance();
        util->addRoleBottomHaloEffect(surface_->getUICanvas("halo"), 0.9f);
        util->addAvengeFireBuffEffect(surface_->getUICanvas("halo"));
        util->drawPrizeAnim(surface_->getUICanvas("prize"), 3);
        updateIcon(surface_->getUICanvas("prize"), "demo/gem.png", 4, false, true);
    }

    // The typed name takes the place of {0%s} and becomes a link itself. The old answer is cleared
    // first because addText adds to what is there.
    void greet(const std::string& typed) {
        answer_->clearText();
        answer_->addText(
            markup("<a color=ff2a1a16><f>Good evening,</f><p/><l link='name' color=ffc23b2e>{0%s}</l></a>", typed));
    }

    // Declared first, so it is built before the constructor uses it and destroyed after the other
    // members. surface_ and answer_ are plain pointers to nodes that the tree keeps.
    RunningGame game_;
    TopUIEditNode* surface_;
    KXTextShow* answer_;
    int score_ = 0;
};

}  // namespace

int main(int argc, char** argv) { return showAlone<Gallery>(argc, argv); }
