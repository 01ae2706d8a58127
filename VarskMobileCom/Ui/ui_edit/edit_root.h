#pragma once

#include "kxtek/layout/edit_root.h"

/// The root of a surface's layout.
class KXUIEditRootExt : public KXUIEditRoot {};
