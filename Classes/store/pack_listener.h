#pragma once

class PropItemDisplay;

/// Hears of every change of a pack, once the pack has it. The item is the one that the server named.
class PackListener {
  public:
    virtual void updateItem(char op, PropItemDisplay* item, char packKind) = 0;

  protected:
    ~PackListener() = default;
};
