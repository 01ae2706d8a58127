/*
 * Puts the library's gauge into Fading and adds nothing itself.
 */
#pragma once

#include "VarskMobileCom/Ui/ui_edit/widget_ext.h"
#include "kxtek/layout/gauge.h"

class KXGaugeExt : public Fading<KXGauge> {};
