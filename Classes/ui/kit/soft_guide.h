#pragma once

#include "Classes/store/role_file.h"
#include "Classes/ui/kit/widget.h"

/// A finger that points at a widget until the role has used it often enough:
///
///     constexpr SoftGuide kFoundingGuide{"legion"};
///     kFoundingGuide.pointAt(ui["createBtn"]);  ...  kFoundingGuide.used(ui["createBtn"]);
struct SoftGuide {
    const char* key;
    int times = 1;
    const char* section = "SoftGuideTimes";
    const char* file = "FirstAction.ini";  // of the role

    [[nodiscard]] int count() const { return RoleFile(file).getInt(section, key); }
    [[nodiscard]] bool isDue() const { return count() < times; }
    void pointAt(Widget widget) const { widget.showFinger(isDue()); }
    /// Counts one use, and takes the finger away.
    void used(Widget widget = {}) const {
        if (const int uses = count(); uses < times) RoleFile(file).setInt(section, key, uses + 1);
        widget.showFinger(false);
    }
};
