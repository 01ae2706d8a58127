/*
 * Turns a "fileName" attribute into a nested layout and takes over its root's size; a subclass can
 * find the layout another way through readContent().
 */
#include "kxtek/layout/file_node.h"

#include "kxtek/layout/edit.h"
#include "kxtek/layout/reader.h"
#include "kxtek/ui/base_rect.h"

void KXUIFileNode::onParseEdit(KXUIEdit& edit, const XMLNode& element) {
    KXUIEComponent::onParseEdit(edit, element);
    setClipBounds(false);
    setEnable(false);
    setEnableChildren(true);
    setBaseRect(nullptr);
    const LayoutReader read(edit, element);
    // A root that isn't a KXUIEditRoot gives null too, and then nothing is added.
    content_ = dynamic_cast<KXUIEditRoot*>(readContent(edit, read.text("fileName")));
    if (!content_) return;
    addComponent(content_.get());
    setSize(content_->getWidth(), content_->getHeigh());
}

engine::Node* KXUIFileNode::readContent(KXUIEdit& edit, const std::string& fileName) {
    return edit.createFromFile(fileName);
}
