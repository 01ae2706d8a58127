#pragma once

#include "kxtek/ui/base_component.h"

class KXTextShow;
class ShowMissionNode;
class TaskListNotifyMission;

class ShowMissionNodeListener {
  public:
    /// The line is null when nobody tapped it.
    virtual void clickEvent(TaskListNotifyMission* task, ShowMissionNode* line) = 0;

  protected:
    ~ShowMissionNodeListener() = default;
};

/// One task as a line that can be tapped: its name, its state and what is to be done. It holds the task.
class ShowMissionNode : public UIBaseComponent {
  public:
    enum Mode { kTracker, kTaskPanel, kNpcDialogue };

    /// In the pool: as large as `sizeTemplate`, or without one `width` wide. The listener may be null; it isn't held
    /// and outlives the line.
    static ShowMissionNode* node(TaskListNotifyMission* task, int index, ShowMissionNodeListener* listener,
                                 const UIBaseComponent* sizeTemplate, float width, Mode mode);
    ~ShowMissionNode() override;

    void fillData(TaskListNotifyMission* task);
    [[nodiscard]] KXTextShow* getText() const { return text_; }
    /// Between top and bottom, for an owner that has given the line its height.
    void centreText();
    /// Adds the picture that shows while the line is pressed.
    void addPic();

    void onTouchBegan(const UETouchEvent* event) override;
    void onTouchMoved(const UETouchEvent* event) override;
    void onTouchEnded(const UETouchEvent* event) override;
    void onTouchCancelled(const UETouchEvent* event) override;

    // Only kept: nothing in the game calls these.
    [[nodiscard]] TaskListNotifyMission* getNotifyMission() const { return task_.get(); }
    [[nodiscard]] int getIndex() const { return index_; }

  private:
    ShowMissionNode(int index, ShowMissionNodeListener* listener, Mode mode);
    void setPressed(bool pressed);

    engine::Ref<TaskListNotifyMission> task_;
    ShowMissionNodeListener* const listener_;
    const int index_;
    const Mode mode_;
    // Its own nodes.
    engine::Node* holder_ = nullptr;
    KXTextShow* text_ = nullptr;
    engine::Node* pressPicture_ = nullptr;  // null without addPic
};
