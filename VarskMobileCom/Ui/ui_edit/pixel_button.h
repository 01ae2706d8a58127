#pragma once

#include "VarskMobileCom/Ui/ui_edit/button.h"
#include "VarskMobileCom/Ui/ui_edit/hit_mask.h"

/// A button of a map. Layouts get it for buttons whose name begins with "ditu".
class UEPPixelButton : public WithHitMask<KXUIButtonExt> {};
