#pragma once

#include <functional>
#include <string>

#include "engine/nodes/node.h"

namespace engine {

class Sprite;

/// A picture that is pressed: shows its second one while a finger is on it and calls when that is lifted there.
/// Anchor (0.5, 0.5), as large as its first picture.
class MenuItemImage : public Node {
  public:
    using Callback = std::function<void(Node* item)>;
    /// Null when the first picture can't be loaded; without the second the first stays.
    static MenuItemImage* create(const std::string& normal, const std::string& selected, Callback callback);
    ~MenuItemImage() override;

    void draw() override;
    Node* on_ccTouchBegan(Touch* touch) override;
    void on_ccTouchMoved(Touch* touch) override;
    void on_ccTouchEnded(Touch* touch) override;
    void on_ccTouchForceCancel() override { pressed_ = false; }

  private:
    MenuItemImage(Sprite* normal, Sprite* selected, Callback callback);
    [[nodiscard]] bool isUnder(const Touch& touch) const;

    Ref<Sprite> normal_;
    Ref<Sprite> selected_;
    Callback callback_;
    bool pressed_ = false;
};

/// Places one item: its position is where the item's anchor lies.
class Menu : public Node {
  public:
    static Menu* create(MenuItemImage* item);
};

}  // namespace engine
