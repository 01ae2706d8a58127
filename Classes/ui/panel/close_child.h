#pragma once

#include "engine/nodes/node.h"

class CloseChildListner {
  public:
    virtual void closed(void* data) = 0;

  protected:
    ~CloseChildListner() = default;
};

/// Closes what no panel manager holds, such as the menus inside a panel.
class CloseChild : public engine::Node {
  public:
    static CloseChild* node();  // in the pool
    /// The node vanishes in the next frame, and the listener, if any, gets the data. Then the node leaves its parent,
    /// or with `remove` false has its size again. The listener must live until then.
    static void closeChild(engine::Node* node, void* data, CloseChildListner* listener, bool remove);

  private:
    void finish(engine::Node* node);

    CloseChildListner* listener_ = nullptr;
    void* data_ = nullptr;
    bool remove_ = false;
};
