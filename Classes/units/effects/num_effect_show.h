#pragma once

#include "kxtek/ui/node.h"

class DamagedData;

/// A number or a word that rises over a unit and is gone: a hit, a miss, a recovery, a gain. Its y points up.
class NumEffectShow : public KXNode {
  public:
    static NumEffectShow* getNode(const DamagedData* damage);  // in the pool; null for kinds that show nothing

  private:
    bool setNumEffect(const DamagedData& damage);
    void showHit(const DamagedData& damage);
    void showWord(const DamagedData& damage);
    void showRecovery(const DamagedData& damage);
    void showGain(const DamagedData& damage);
    void append(engine::Node* element, float& x);
    void finishAfter(float seconds);
    void finishShow(float dt);
};
