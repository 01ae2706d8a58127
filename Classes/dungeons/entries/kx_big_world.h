#pragma once

#include "Classes/dungeons/entries/entrance_list.h"

/// The way to the big world.
class KXBigWorld : public EntranceList {
  public:
    static KXBigWorld* node() { return initPanel(new KXBigWorld); }

    bool init() override;

  private:
    void onEntrances(NetDataPackage* package);
};
