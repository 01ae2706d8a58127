#pragma once

#include "kxtek/layout/component.h"

class KXUIScrollNode;

/// A list: the widgets that it holds stand in a scroll node of its own.
class UIEScrollPan : public KXUIEComponent {
  public:
    UIEScrollPan();
    ~UIEScrollPan() override;

    /// Null before the layout was read.
    [[nodiscard]] KXUIScrollNode* getUIScrollView() const { return uiScrollView_.get(); }
    /// Gives another pan a scroll node like this one's, without its content.
    virtual void copyTo(engine::Node* target) const;

    void setSize(u16 width, u16 height) override;
    void setSupportNativeAlpha(bool on) override;
    void onParseEdit(KXUIEdit& edit, const XMLNode& element) override;
    bool verifyNode(const engine::Node* node) const override;

    // These act on the scroll node's content.
    void addComponent(engine::Node* node) override;
    void removeComponent(engine::Node* node, bool cleanup) override;
    const Children& getComponents() const override;

  protected:
    /// A scroll node that leaves `border` free on all sides. In the pool.
    virtual KXUIScrollNode* createScrollView(float border) const;
    void fit(KXUIScrollNode& view, float border) const;  // gives it that size and place

  private:
    void setScrollView(KXUIScrollNode* view);

    engine::Ref<KXUIScrollNode> uiScrollView_;
    float borderSize_ = 0;
};
