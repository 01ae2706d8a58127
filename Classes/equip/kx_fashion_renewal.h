#pragma once

#include "Classes/store/growth_records.h"
#include "Classes/ui/kit/panel.h"

struct sRenewealSelect {
    u64 id = 0;
    u8 place = 0;  // 1 in the bag, else 2
};

/// Offers the three cheapest periods for which a fashion piece can be renewed, as the store has them when it opens.
class KXFashionRenewal : public Panel, public OneOfAKind<KXFashionRenewal> {
  public:
    /// The open one, now for this piece, or a new one in the pool; null without its layout.
    static KXFashionRenewal* createFashionRenewal(sRenewealSelect select);
    void setClosedEvent() override { setClosed(); }

  private:
    bool init() override;
    void renew();

    sRenewealSelect select_;
    std::vector<sFashionReneweal> options_;
};
