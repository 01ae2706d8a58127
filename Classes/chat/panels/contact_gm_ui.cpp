/*
 * Takes a message in a text area and sends it to the game masters. init fits the input into the
 * layout's "annex", and send passes on what it holds and closes the panel.
 */
#include "Classes/chat/panels/contact_gm_ui.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/ui/kit/common_texts.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/text/text_input_area_ui.h"
#include "Classes/ui/util/kx_util_ext.h"

namespace {

const PanelLayout kContactLayout{"pelk_shezhi/ui_lianxi_gm.gui.xml", {"speak", "close"}, {"annex"}};
const PanelOpener kContactOpener{"ContactGMUI", [](const OpenerArgs&) { return ContactGMUI::node(); }};

constexpr int kLongestWordsForGM = 100;

}  // namespace

bool ContactGMUI::init() {
    constexpr int kMargin = 10;
    if (!openWindow(kContactLayout)) return false;
    const Widget paper = ui["annex"];
    // The margin is taken off twice, once for each side: a paper 400 wide gets an input 380 wide,
    // placed at 10.
    input_ = TextInputAreaUI::node(static_cast<int>(paper.size().width) - 2 * kMargin,
                                   static_cast<int>(paper.size().height) - 2 * kMargin);
    input_->setStyle(KXUtilExt::getInstance()->getColor(kParchment, 255), "Helvetica-Bold", 20, TEXT_ANCHOR_LEFT);
    input_->setTextSize(kLongestWordsForGM);
    paper.add(Widget(input_).moveTo(kMargin, kMargin).enable().node());
    onTap({{"speak", &ContactGMUI::send}, {"close", [this] { setClosed(true); }}});
    return true;
}

void ContactGMUI::send() {
    const std::string words = input_->getString();
    // An empty message only brings up a hint. The panel stays open, and nothing is sent.
    if (words.empty()) return warn(kWriteFirst);
    KXSenderHandler::reqContactGm(words);
    setClosed(true);
}
