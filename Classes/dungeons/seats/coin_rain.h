#pragma once

#include "Classes/ui/kit/widget.h"

/// Coins rain over a full-screen panel, the amount shows in its middle, and a spark carries it to the balance.
void showMoneyAction(engine::Node& panel, u32 amount, Widget balance);
