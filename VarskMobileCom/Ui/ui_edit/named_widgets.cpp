/*
 * Finds a layout's widgets by name and hands them out under the class that the caller expects. The
 * typed getters all go through findNode and cast its answer, and since dynamic_cast passes null
 * on, an unknown name and a wrong class end alike. The casts need the complete widget classes,
 * which is why their headers are included here and only declared in the header.
 */
#include "VarskMobileCom/Ui/ui_edit/named_widgets.h"

#include "VarskMobileCom/Ui/ui_edit/button.h"
#include "VarskMobileCom/Ui/ui_edit/canvas.h"
#include "VarskMobileCom/Ui/ui_edit/check_box.h"
#include "VarskMobileCom/Ui/ui_edit/edit_root.h"
#include "VarskMobileCom/Ui/ui_edit/file_node.h"
#include "VarskMobileCom/Ui/ui_edit/gauge.h"
#include "VarskMobileCom/Ui/ui_edit/label.h"
#include "VarskMobileCom/Ui/ui_edit/switch_button.h"
#include "VarskMobileCom/Ui/ui_edit/text_box.h"
#include "VarskMobileCom/Ui/ui_edit/text_input.h"

// Defined here, as the header only declares engine::Node while making and destroying a map of Refs
// to it may need the whole class.
NamedWidgets::NamedWidgets() = default;
NamedWidgets::~NamedWidgets() = default;

engine::Node* NamedWidgets::findNode(const std::string& name) const {
    // Uses find, as operator[] would enter an empty Ref for each unknown name. The pointer is
    // borrowed: the map keeps its hold.
    const auto found = nodeMap_.find(name);
    return found == nodeMap_.end() ? nullptr : found->second.get();
}

KXUICanvasExt* NamedWidgets::getUICanvas(const std::string& name) const {
    return dynamic_cast<KXUICanvasExt*>(findNode(name));
}
KXUIPLabelExt* NamedWidgets::getUILabel(const std::string& name) const {
    return dynamic_cast<KXUIPLabelExt*>(findNode(name));
}
KXUIFileNodeExt* NamedWidgets::getUIFileNode(const std::string& name) const {
    return dynamic_cast<KXUIFileNodeExt*>(findNode(name));
}
KXUIButtonExt* NamedWidgets::getUIButton(const std::string& name) const {
    return dynamic_cast<KXUIButtonExt*>(findNode(name));
}
KXUISwitchButtonExt* NamedWidgets::getSwichButton(const std::string& name) const {
    return dynamic_cast<KXUISwitchButtonExt*>(findNode(name));
}
KXGaugeExt* NamedWidgets::getGauge(const std::string& name) const { return dynamic_cast<KXGaugeExt*>(findNode(name)); }
KXCheckBoxExt* NamedWidgets::getCheckBox(const std::string& name) const {
    return dynamic_cast<KXCheckBoxExt*>(findNode(name));
}
KXUITextInputExt* NamedWidgets::getUITextInput(const std::string& name) const {
    return dynamic_cast<KXUITextInputExt*>(findNode(name));
}
KXUITextBoxExt* NamedWidgets::getUITextBox(const std::string& name) const {
    return dynamic_cast<KXUITextBoxExt*>(findNode(name));
}
KXUIEditRootExt* NamedWidgets::getUIEidtRoot(const std::string& name) const {
    return dynamic_cast<KXUIEditRootExt*>(findNode(name));
}
