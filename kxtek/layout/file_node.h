#pragma once

#include "kxtek/layout/edit_root.h"

/// Holds another layout file, and is as large as that one's root.
class KXUIFileNode : public KXUIEComponent {
  public:
    void onParseEdit(KXUIEdit& edit, const XMLNode& element) override;

    // Only kept: nothing in the game calls this.
    /// Null when the file can't be read.
    [[nodiscard]] KXUIEditRoot* getContent() const { return content_.get(); }

  protected:
    /// Finds the layout for a "fileName".
    virtual engine::Node* readContent(KXUIEdit& edit, const std::string& fileName);

  private:
    engine::Ref<KXUIEditRoot> content_;
};
