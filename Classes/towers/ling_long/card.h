#pragma once

#include "engine/nodes/node.h"

/// Two faces, pictures or texts, of which one shows. It begins face down.
class Card : public engine::Node {
  public:
    /// In the pool. The faces become its children.
    static Card* create(engine::Node* front, engine::Node* back) { return engine::autoreleased(new Card(front, back)); }

    /// One face turns away and then the other turns in, in 0.8 seconds together.
    void opencard(bool open);
    /// For a card that lies face down.
    void setFront(engine::Node* front);

  private:
    Card(engine::Node* front, engine::Node* back);

    engine::Node* front_ = nullptr;
    engine::Node* const back_;
};

using TCard = Card;  // one with texts for faces
