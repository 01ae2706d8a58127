#pragma once

#include <map>
#include <string>

#include "engine/base/object.h"

namespace engine {
class Node;
}  // namespace engine
class KXCheckBoxExt;
class KXGaugeExt;
class KXUIButtonExt;
class KXUICanvasExt;
class KXUIEditRootExt;
class KXUIFileNodeExt;
class KXUIPLabelExt;
class KXUISwitchButtonExt;
class KXUITextBoxExt;
class KXUITextInputExt;

/// The widgets of one layout by name. Of several with one name it is the first in the file. It holds them: a widget
/// that was taken off the panel is still found.
using WidgetMap = std::map<std::string, engine::Ref<engine::Node>>;

/// Looks widgets up. All answer null for an unknown name and for a widget of another class.
class NamedWidgets {
  public:
    [[nodiscard]] WidgetMap& getNodeMap() { return nodeMap_; }
    [[nodiscard]] const WidgetMap& getNodeMap() const { return nodeMap_; }

    [[nodiscard]] KXUICanvasExt* getUICanvas(const std::string& name) const;
    [[nodiscard]] KXUIPLabelExt* getUILabel(const std::string& name) const;
    [[nodiscard]] KXUIButtonExt* getUIButton(const std::string& name) const;  // pixel buttons too
    [[nodiscard]] KXUISwitchButtonExt* getSwichButton(const std::string& name) const;
    [[nodiscard]] KXUITextInputExt* getUITextInput(const std::string& name) const;

    // Only kept: nothing in the game calls these.
    [[nodiscard]] KXUIFileNodeExt* getUIFileNode(const std::string& name) const;
    [[nodiscard]] KXGaugeExt* getGauge(const std::string& name) const;
    [[nodiscard]] KXCheckBoxExt* getCheckBox(const std::string& name) const;
    [[nodiscard]] KXUITextBoxExt* getUITextBox(const std::string& name) const;
    [[nodiscard]] KXUIEditRootExt* getUIEidtRoot(const std::string& name) const;

  protected:
    NamedWidgets();
    ~NamedWidgets();
    [[nodiscard]] engine::Node* findNode(const std::string& name) const;  // of any class

  private:
    WidgetMap nodeMap_;
};
