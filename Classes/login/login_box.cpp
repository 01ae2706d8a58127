/*
 * Makes the login's message boxes out of SimpleMessageBox and lays them over a layer under a tag,
 * by which closeLoginMessages() finds them again.
 */
#include "Classes/login/login_box.h"

#include "Classes/login/login_texts.h"
#include "Classes/settings/text_parse.h"
#include "Classes/ui/kit/common_texts.h"
#include "VarskMobileCom/Ui/ui_edit/simple_message_box.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"

namespace {

// Of SimpleMessageBox.
constexpr u16 kOneButton = 1;
constexpr u16 kTwoButtons = 3;

constexpr int kBoxOrder = 15;

}  // namespace

void showLoginBox(engine::Node* layer, UIEditTouchListener* listener, int tag, const std::string& text,
                  const std::string& ok, const std::string& cancel) {
    // The button texts have to be set first, since showMessageBox() isn't given them.
    SimpleMessageBox::setOkCancelText(ok, cancel);
    TopUIEditNode* const box = SimpleMessageBox::showMessageBox(text.empty() ? kServerIsSilent.str() : text,
                                                                cancel.empty() ? kOneButton : kTwoButtons, listener);
    if (!box) return;
    if (layer->getPosition() != engine::Point()) box->resetScreenAdaptPosition();
    layer->addChild(box, kBoxOrder, tag);
}

void showLoginMessage(engine::Node* layer, UIEditTouchListener* listener, int tag, const std::string& text) {
    showLoginBox(layer, listener, tag, text, kCloseWord.str());
}

void closeLoginMessages(engine::Node* layer) {
    // A layer can hold several boxes with one tag, as showLoginBox() doesn't look for an older
    // one; hence the loop. Boxes with the download and quit tags stay.
    for (const int tag : {kTimeoutBox, kRefusalBox})
        while (layer->getChildByTag(tag)) layer->removeChildByTag(tag, /*cleanup=*/true);
}
