#pragma once

#include "VarskMobileCom/Ui/ui_edit/named_widgets.h"
#include "VarskMobileCom/Ui/ui_edit/widget_ext.h"
#include "kxtek/layout/file_node.h"

class KXImageBoxExt;
class UIEScrollPanExt;

/// A nested layout with its own names. Its widgets' touches go to those who listen to the surface.
class KXUIFileNodeExt : public Fading<KXUIFileNode>, public NamedWidgets {
  public:
    [[nodiscard]] KXUIEComponent* getUENode(const std::string& name) const;  // any widget

    void onTouchEnded(const UETouchEvent* event) override;

    // Only kept: nothing in the game calls these.
    [[nodiscard]] UIEScrollPanExt* getUIScrollPan(const std::string& name) const;
    [[nodiscard]] KXImageBoxExt* getImageBox(const std::string& name) const;

  protected:
    engine::Node* readContent(KXUIEdit& edit, const std::string& fileName) override;
};
