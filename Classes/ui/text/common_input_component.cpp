/*
 * Fills a small input dialog with the texts that derived classes give. Two layouts share the same
 * widget names, so the getters below work on either. They go through surface_, which init sets, so
 * they may be called only after init has returned true.
 */
#include "Classes/ui/text/common_input_component.h"

#include "Classes/ui/kit/controls.h"
#include "Classes/ui/kit/widget.h"
#include "VarskMobileCom/Ui/ui_edit/label.h"
#include "VarskMobileCom/Ui/ui_edit/panel_layout.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "VarskMobileCom/Ui/ui_edit/text_input.h"
#include "engine/run/director.h"
#include "kxtek/ui/text/simple_text_input.h"

namespace {

const PanelLayout kLayout{"pelk_tongyong/ui_tongyong_shurukuang.gui.xml", {"bt", "tx", "tx0", "sr", "button1"}};
const PanelLayout kGiftCodeLayout{"cdkey/ui_cdkey.gui.xml", {"bt", "tx", "tx0", "sr", "button1"}};
constexpr int kMostCharacters = 40;

}  // namespace

bool CommonInputComponent::init() {
    // The choice is made once, here: a later setCDKeyParent swaps no layout.
    surface_ = (getCDKeyParent() ? kGiftCodeLayout : kLayout).open(this);
    if (!surface_) return false;
    addChild(surface_);
    // Covers the whole window, so that what lies beneath doesn't react while the dialog is open.
    if (!getCDKeyParent()) setInterceptTouch(true, engine::Director::get().getWinSize());
    Widget(getTitleNode()).setText(getTitle());
    Widget(getDescriptionNode()).setText(getDescription());
    // Without a text field the dialog still opens, only with no limit and no placeholder.
    if (SimpleTextInput* const input = textFieldOf(getInputNode())) {
        input->setMaxCharCount(kMostCharacters);
        input->getTextField()->setPlaceHolder(getPlaceHolder());
    }
    return true;
}

KXUIPLabelExt* CommonInputComponent::getTitleNode() const { return surface_->getUILabel("bt"); }
KXUIPLabelExt* CommonInputComponent::getDescriptionNode() const { return surface_->getUILabel("tx"); }
KXUIPLabelExt* CommonInputComponent::getResultNode() const { return surface_->getUILabel("tx0"); }
std::string CommonInputComponent::typedText() const { return Widget(getInputNode()).text(); }

KXUIButtonExt* CommonInputComponent::getButtonNode() const { return surface_->getUIButton("button1"); }
KXUITextInputExt* CommonInputComponent::getInputNode() const { return surface_->getUITextInput("sr"); }
