#pragma once

#include "Classes/net/records/guild/legion_records.h"
#include "Classes/ui/kit/pager.h"

/// Who has been most active: an overlay of the guild's first page, and a member of that.
class VitalityRanking {
  public:
    void attach(Widget ui, Requests& requests);

  private:
    void open();
    void ask(u8 mode);
    void onPage(NetDataPackage* package);
    void updateLegionVitalityRank(const sLegionVitalityRank& rank);
    void keepMode();
    void showMode() const;

    Widget ui_;
    Requests* requests_ = nullptr;
    Pager pages_;
    u8 mode_ = 0;  // of the rows that show
    u8 askedMode_ = 0;
    bool opening_ = false;
};
