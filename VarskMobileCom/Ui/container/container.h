#pragma once

#include <memory>
#include <type_traits>

#include "VarskMobileCom/Ui/base_ui/component.h"
#include "engine/base/geometry.h"
#include "engine/gl/state.h"
#include "engine/nodes/colored.h"

namespace engine {
class Touch;
}  // namespace engine

enum uiContainerMoveType {
    uiContainerMoveNone,  // the first touch makes it a click target
    uiContainerMoveClick,
    uiContainerMoveVertical,
    uiContainerMoveHorizontal,
    uiContainerMoveFree,
};

/// Groups nodes. It can have a colour behind them, cut them to its box, act as one button, or let the finger drag them
/// as far as there is something to see. It arranges nothing: the children stand where they were put.
///
/// A dragged container follows the finger also while one of its children has the touch.
class KXUIContainer : public UIComponent, public engine::Colored {
  public:
    // In the pool. Null when there is no such node, file or frame.
    static KXUIContainer* node();
    static KXUIContainer* containerWithSize(float width, float height);
    static KXUIContainer* containerWithNode(engine::Node* node, int tag);  // around a node
    static KXUIContainer* containerWithImage(const char* file);
    static KXUIContainer* containerWithSpriteFrame(const char* frame);
    KXUIContainer();
    ~KXUIContainer() override;
    bool init() override { return true; }
    virtual bool initWithSize(float width, float height);
    virtual bool initWithNode(engine::Node* node, int tag);
    virtual bool initWithImage(const char* file);
    virtual bool initWithSpriteFrame(const char* frame);

    /// Drag modes also cut the children to the box. The priority has no effect.
    void setMoveType(uiContainerMoveType type, int priority);
    void setMoveType(int type, int priority) { setMoveType(static_cast<uiContainerMoveType>(type), priority); }
    [[nodiscard]] uiContainerMoveType getMoveType() const { return moveType_; }

    // The colour behind the children; there is none until it is set.
    void setColor(const engine::Color3& color) override;
    [[nodiscard]] const engine::Color3& getColor() const override { return color_; }
    void setOpacity(std::uint8_t opacity) override { opacity_ = opacity; }
    [[nodiscard]] std::uint8_t getOpacity() const override { return opacity_; }
    virtual void setIsDrawBackColor(bool on) { drawBackColor_ = on; }
    [[nodiscard]] virtual bool getIsDrawBackColor() const { return drawBackColor_; }
    void setOpacityModifyRGB(bool) override {}
    [[nodiscard]] bool isOpacityModifyRGB() const override { return false; }
    /// Cuts what the children show, and where they take touches, to the box.
    virtual void setIsScissor(bool on) { setClipBounds(on); }
    [[nodiscard]] virtual bool getUiPosition() const { return uiPosition_; }

    // Dragging. The content is what the visible children cover.
    /// Whether the present touch has moved the content.
    [[nodiscard]] virtual bool getInMoveState() const { return inMoveState_; }
    /// Measures again. Call it after showing, hiding or moving children.
    void childMoveNotify();

    void onEnter() override;
    void onExit() override;
    void draw() override;
    engine::Node* on_ccTouchBegan(engine::Touch* touch) override;
    void onTouchBegan(const UETouchEvent*) override {}
    void onTouchMoved(const UETouchEvent* event) override;
    void onTouchEnded(const UETouchEvent* event) override;
    void onTouchCancelled(const UETouchEvent* event) override;
    bool doCacheTouch(const UETouchEvent& event) override;

    // Only kept: nothing in the game calls these.
    /// `container->setSelectHandle(this, &Panel::onSlot)`: called with the container in place of its action. The target
    /// isn't held and outlives the container.
    template <class T>
    void setSelectHandle(T* target, void (std::type_identity_t<T>::*handler)(engine::Object*)) {
        selectTarget_ = target;
        selectHandler_ = static_cast<SelectHandler>(handler);
    }
    /// On: only one container at a time has a touch.
    static void setMoveStaticOneMode(bool on);
    [[nodiscard]] virtual bool getIsScissor() const { return isClipBounds(); }
    /// On, as at start: the children are laid out with y down, so the end of the content is where y is greatest.
    virtual void setUiPosition(bool on) { uiPosition_ = on; }
    void changeWidthAndHeight(float width, float height) { setContentSize({width, height}); }

    // Kept for their owner.
    virtual void setIsDrawBorder(bool on) { drawBorder_ = on; }
    [[nodiscard]] virtual bool getIsDrawBorder() const { return drawBorder_; }
    virtual void setBlendFunc(engine::gl::Blend blend) { blend_ = blend; }
    [[nodiscard]] virtual engine::gl::Blend getBlendFunc() const { return blend_; }
    void setName(const std::string& /*containerName*/) {}  // nobody asks for it

    /// How many generations of descendants count: the children alone with 1, as at start, all with 0.
    void setMoveNodeDepth(short depth);
    /// Takes one of the children for the whole content from now on.
    void setMoveOuterNode(engine::Node* node);

    // How far inside the box the content may end: at its beginning and at its end.
    void setMoveMinYOffet(float distance);
    void setMoveMaxYOffet(float distance);
    void moveToOffetY(float dy);  // by so much, as far as the content allows
    void moveToEndY();

    // The way that the content went since the beginning, and its size. 0 for containers that can't be dragged.
    [[nodiscard]] float getMovePositionX() const;
    [[nodiscard]] float getMovePositionY() const;
    [[nodiscard]] float getMoveWidth() const;
    [[nodiscard]] float getMoveHeight() const;

  private:
    using SelectHandler = void (engine::Object::*)(engine::Object*);
    struct Content;
    class Follower;

    Content& content();
    [[nodiscard]] bool isDragType() const { return moveType_ >= uiContainerMoveVertical; }
    [[nodiscard]] bool hasTouch() const;
    void follow(engine::Node* holder);
    void followOn(float dt);
    void stopFollowing();
    void drag(const UETouchEvent& event);
    void moveContent(KXPoint way);

    uiContainerMoveType moveType_ = uiContainerMoveNone;
    engine::Object* selectTarget_ = nullptr;
    SelectHandler selectHandler_ = nullptr;
    std::unique_ptr<Content> content_;    // while it can be dragged
    std::unique_ptr<Follower> follower_;  // while a child has the touch that drags
    engine::Ref<engine::Touch> touch_;    // the last one that it or a child took
    KXPoint lastTouchPoint_;
    engine::gl::Blend blend_;
    engine::Color3 color_{0, 0, 0};
    std::uint8_t opacity_ = 255;
    bool drawBackColor_ = false;
    bool drawBorder_ = false;
    bool uiPosition_ = true;
    bool inMoveState_ = false;
};
