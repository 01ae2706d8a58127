// Rich text and both text inputs. A letter that scrolls, with links, pictures and Chinese; its last link closes it from
// inside the tap. A name and a message to type.

#include <string>

#include "engine/base/log.h"
#include "kxtek/ui/base_rect.h"
#include "kxtek/ui/stage.h"
#include "kxtek/ui/text/simple_text_box.h"
#include "kxtek/ui/text/simple_text_input.h"
#include "kxtek/ui/text/simple_text_input_area.h"
#include "kxtek/ui/text/simple_text_layer.h"
#include "tests/kxtek/programs/show_alone.h"

namespace {

const Color kBoard(0.16f, 0.2f, 0.27f, 1);
const Color kLine(0.35f, 0.42f, 0.55f, 1);
const Color kWhite(1, 1, 1, 1);
const TextAttribute kNote(kWhite, 20, "Arial", "", "", "");

// Gives the component a frame, a place and the stage as its parent, and returns it with its own
// type, so that calls such as initFromFile can follow at once.
template <class Component>
Component* placed(UIStage& stage, Component* component, float x, float y) {
    auto frame = UIBaseRect::createWithColor(kBoard, kLine);
    frame->setBorderSize(1);
    component->setBaseRect(std::move(frame));
    component->setPosition({x, y});
    component->setEnable(true, 0, true);
    stage.addChild(component);
    return component;
}

class Letter : public SimpleTextBox {
  public:
    explicit Letter(SimpleTextLayer* chosen) : SimpleTextBox(430, 300), chosen_(chosen) {}

    void onTextClicked(const UETouchEvent*, const TextLayerClickInfo* info) override {
        const std::string& link = info->attribute.link;
        // Plain text has no link to follow and leaves the last choice standing.
        if (link.empty()) return;
        engine::logInfo("gallery: link %s", link.c_str());
        chosen_->clearText();
        chosen_->appendText(AttributedString(StringConvert::utf8ToKXString("You chose 你选了 " + link), kNote));
        // Has to stay the last step: leaving the parent may destroy this letter, and nothing may
        // touch its members or link after that.
        if (link == "close") removeFromParent();
    }

  private:
    // The reference keeps the layer alive for as long as the letter may write to it.
    engine::Ref<SimpleTextLayer> chosen_;
};

// Shows the letter, the anchored lines and both inputs on one stage, and listens to the inputs
// itself, so it can tell when the keyboard opens and closes for them.
class Gallery : public UIStage, public IMEListener {
  public:
    Gallery() {
        // The flip together with the move to the full height makes y run downwards: a child at y =
        // 20 lies 20 below the top.
        setScaleY(-1);
        setPosition({0, getContentSize().height});
        addAnchoredLines();
        addInputs();
        // Made before the letter, whose constructor takes it.
        SimpleTextLayer* const chosen = SimpleTextLayer::node();
        chosen->setAnchor(TEXT_ANCHOR_CENTER);
        chosen->setPosition({235, 330});
        chosen->appendText(AttributedString(U"Tap a link 点一个链接", kNote));
        addChild(chosen);
        const auto letter = engine::Ref<Letter>::adopt(new Letter(chosen));
        placed(*this, letter.get(), 20, 20)->initFromFile("res://demo/letter.xml");
    }

    bool attachWithIME(UIBaseComponent* input) override {
        tell("opens", input);
        return true;
    }
    bool detachWithIME(UIBaseComponent* input) override {
        tell("closes", input);
        // The typed name is logged only once its input closes; the message's text isn't logged.
        if (input == name_.get()) engine::logInfo("gallery: name %s", name_->getText().c_str());
        return true;
    }

  private:
    void tell(const char* what, const UIBaseComponent* input) const {
        // Only two inputs have this listener, so what isn't the name is the message.
        engine::logInfo("gallery: keyboard %s for the %s", what, input == name_.get() ? "name" : "message");
    }

    /// Left, centred and right; smooth and with hard edges; outlined; half faded.
    void addAnchoredLines() {
        float y = 370;
        for (const TextAnchor anchor : {TEXT_ANCHOR_LEFT, TEXT_ANCHOR_CENTER, TEXT_ANCHOR_RIGHT}) {
            SimpleTextBox* const box = placed(*this, SimpleTextBox::node(210, 78), 20, y);
            TextLayer* const layer = box->getTextLayer();
            layer->setAnchor(anchor);
            layer->setAntialias(anchor != TEXT_ANCHOR_CENTER);
            if (anchor == TEXT_ANCHOR_RIGHT) layer->setBorder(6, {0.5f, 0.1f, 0, 1});
            box->setAlpha(anchor == TEXT_ANCHOR_LEFT ? 0.5f : 1);
            box->appendText(AttributedString(U"Anchored 对齐\nlines", {kWhite, 22, "Arial", "", "", ""}));
            // Rows of 78 at 370, 456 and 542 leave a gap of 8.
            y += 86;
        }
        SimpleTextLayer* const scaled = SimpleTextLayer::node();
        scaled->getTextLayer()->setAntialias(false);
        scaled->appendText(AttributedString(U"大字 big", {{1, 0.85f, 0.3f, 1}, 16, "Arial", "", "", ""}));
        scaled->setPosition({250, 380});
        scaled->setScale(3);
        addChild(scaled);
    }

    void addInputs() {
        // Kept as a member because the listener's methods compare their input with it and read its
        // text; the message is needed only here.
        name_ = engine::Ref<SimpleTextInput>::adopt(new SimpleTextInput("Your name 名字", "Arial", 24));
        name_->setMaxCharCount(8);
        name_->setSize(440, 50);
        placed(*this, name_.get(), 490, 20)->addIMEListener(this);
        SimpleTextInputArea* const message = placed(*this, SimpleTextInputArea::node(440, 250), 490, 90);
        message->setTextStyle({{0.8f, 0.9f, 1, 1}, 22, "Arial", "", "", ""});
        message->SetMaxCount(120);
        message->addIMEListener(this);
    }

    engine::Ref<SimpleTextInput> name_;
};

}  // namespace

int main(int argc, char** argv) { return showAlone<Gallery>(argc, argv); }
