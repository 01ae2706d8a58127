/*
 * Looks up widgets of a nested layout by name and class, and links the layout to the loader that
 * fills it and to the listeners that hear its touches.
 */
#include "VarskMobileCom/Ui/ui_edit/file_node.h"

#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/image_box.h"
#include "VarskMobileCom/Ui/ui_edit/scroll_pan.h"
#include "engine/base/message_box.h"

KXUIEComponent* KXUIFileNodeExt::getUENode(const std::string& name) const {
    return dynamic_cast<KXUIEComponent*>(findNode(name));
}
UIEScrollPanExt* KXUIFileNodeExt::getUIScrollPan(const std::string& name) const {
    return dynamic_cast<UIEScrollPanExt*>(findNode(name));
}
KXImageBoxExt* KXUIFileNodeExt::getImageBox(const std::string& name) const {
    return dynamic_cast<KXImageBoxExt*>(findNode(name));
}

void KXUIFileNodeExt::onTouchEnded(const UETouchEvent* event) {
    KXUIFileNode::onTouchEnded(event);
    reportTouch(this, WidgetTouch::Ended, event);
}

// Needs the loader that can fill a name map, hence the cast. The nested widgets go into this
// node's own map, so their names don't mix with those of the layout around it.
engine::Node* KXUIFileNodeExt::readContent(KXUIEdit& edit, const std::string& fileName) {
    if (auto* const loader = dynamic_cast<KXUIEditDecode*>(&edit))
        return loader->fileNodeCreateFromFile(getNodeMap(), fileName);
    engine::assertionFailed("VarskMobileCom/Ui/ui_edit/UIEditTL", "onParseEdit", 2078);
    return nullptr;
}
