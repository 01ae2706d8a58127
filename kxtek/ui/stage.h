#pragma once

#include <set>
#include <vector>

#include "engine/gl/state.h"
#include "kxtek/graphics/shapes.h"
#include "kxtek/ui/node.h"

namespace engine {
struct KeyboardInfo;
}  // namespace engine
class UIBaseComponent;

/// Hears of every drag and drop on a stage.
class KXDragListener {
  public:
    virtual void onStartDragDrop(UIBaseComponent* dragged) = 0;
    /// `receiver` is null when nobody took it.
    virtual void onStopDragDrop(UIBaseComponent* receiver, UIBaseComponent* dragged) = 0;

  protected:
    ~KXDragListener() = default;
};

/// The root of a tree of components. It keeps the one that has the focus, carries what is dragged from one to another,
/// and clips. Stages may stand in one another.
class UIStage : public KXNode {
  public:
    UIStage();
    ~UIStage() override;

    /// Tells the former one, even when it is the same; null takes the focus away.
    void setFocuse(UIBaseComponent* component);
    /// For components that leave: ends the focus and the drag of this one without a call.
    void clearFocuse(const UIBaseComponent* component);

    // Drag and drop. Components call these; the touch may be null: then the last one counts.
    /// Begins a drag or, while one goes on, moves what is dragged.
    void startDragDrop(UIBaseComponent* component, const engine::Touch* touch);
    /// Gives it to the topmost component under the touch that accepts it. Without a touch nobody gets it.
    void stopDragDrop(const engine::Touch* touch, UIBaseComponent* component);
    [[nodiscard]] UIBaseComponent* getDraggedObject() const { return draggedObject_.get(); }
    [[nodiscard]] float getDragDropDuration() const { return dragDropDuration_; }
    // Not owned; a listener that dies takes itself out.
    void addDragDropListener(KXDragListener* listener) { dragListeners_.insert(listener); }
    void removeDragDropListener(KXDragListener* listener) { dragListeners_.erase(listener); }

    // The clip, in world points. It never reaches beyond the one that is in force around the stage. A node's rectangle
    // is given in its own space, y down.
    virtual void pushClip();
    virtual void popClip();
    virtual void clipRect(const engine::Node* node, float x, float y, float width, float height);  // narrows it
    virtual void setClip(const engine::Node* node, float x, float y, float width, float height);   // replaces it
    /// What the stage begins each frame with; the whole view at first.
    void setClip(const KXRect& world) { clip_ = world; }
    [[nodiscard]] const KXRect& getClip() const { return clip_; }

    // Told when a text input takes the keyboard and when it leaves it.
    virtual void startIMEInput(engine::Node* /*input*/, const engine::KeyboardInfo&) {}
    virtual void stopIMEInput(engine::Node* /*input*/) {}

    void visit() override;

    // Only kept: nothing in the game calls these.
    [[nodiscard]] UIBaseComponent* getFocuse() const { return focus_.get(); }
    /// How far a touch moves before a drag begins; 16 at start.
    void setDragDropDuration(float distance) { dragDropDuration_ = distance; }

  protected:
    virtual void scissorWorld(const KXRect& world);

  private:
    bool tryAcceptDragDrop(const engine::Touch* touch, engine::Node* node, UIBaseComponent* dragged,
                           engine::Ref<UIBaseComponent>& receiver);
    void drawDraggedObject();

    engine::Ref<UIBaseComponent> focus_;
    engine::Ref<UIBaseComponent> draggedObject_;
    KXPoint dragPoint_;
    float dragDropDuration_ = 16;
    std::set<KXDragListener*> dragListeners_;
    std::vector<KXRect> clipStack_;
    KXRect clip_;
    engine::gl::Scissor outerScissor_;  // in force around the stage while it is drawn
    bool drawsDraggedObject_ = false;
};
