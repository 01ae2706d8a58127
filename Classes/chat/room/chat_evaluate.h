#pragma once

#include "VarskMobileCom/Ui/base_ui/action.h"
#include "VarskMobileCom/Ui/base_ui/component.h"

/// The buttons that like and dislike another player's line, and afterwards the mark of the choice.
class ChatEvaluate : public UIComponent, private ActionListener {
  public:
    static ChatEvaluate* create(u32 sendId, u64 localId, int evaluated);  // in the pool
    ~ChatEvaluate() override;

    [[nodiscard]] u64 getLocalId() const { return localId_; }
    void setEvaluated(int evaluation);

    // Only kept: nothing in the game calls these.
    [[nodiscard]] u32 getSendId() const { return sendId_; }
    /// 0 not yet, 1 liked, else disliked.
    [[nodiscard]] int getEvaluated() const { return evaluated_; }
    /// Of the buttons; a mark stays.
    void setEvaluatedVisable(bool visible);

  private:
    enum Tag { kLikeButton = 1, kDislikeButton, kLikedMark, kDislikedMark };

    ChatEvaluate(u32 sendId, u64 localId, int evaluated);
    engine::Node* addButton(const char* picture, const char* action, Tag tag);
    void setDisplayByState();
    void itemAction(UIComponent* button, ActionEvent*) override;

    const u32 sendId_;
    const u64 localId_;
    int evaluated_;
    bool evaluateVisible_ = true;
};
