#pragma once

#include "VarskMobileCom/Ui/ui_edit/hit_mask.h"
#include "VarskMobileCom/Ui/ui_edit/image_box.h"

/// A region of a map. Layouts get it for image boxes whose name begins with "dalu".
class KXUIMapNode : public WithHitMask<KXImageBoxExt> {};
