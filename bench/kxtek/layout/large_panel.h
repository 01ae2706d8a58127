#pragma once

#include <algorithm>
#include <string>

#include "kxtek/files/load_data.h"

/// The layout of a panel of 300 widgets: the gallery of all kinds, over and over.
inline const std::string& largePanel() {
    constexpr int kWidgets = 300;
    static const std::string kPanel = [] {
        const LoadedFile file("res://pelkui/pelk_gallery/ui_gallery.gui.xml");
        const std::string gallery(file.data(), file.size());
        const std::size_t start = gallery.find("<childs>") + 8, end = gallery.rfind("</childs>");
        std::string text = gallery.substr(0, start);
        int widgets = 1;
        for (std::size_t at = start; widgets < kWidgets;) {
            // One widget of the root, with all that it holds.
            const std::size_t next = gallery.find("\n    <com.", at + 1);
            const std::string one = gallery.substr(at, std::min(next, end) - at);
            for (std::size_t tag = one.find("<com."); tag != std::string::npos; tag = one.find("<com.", tag + 1))
                ++widgets;
            text += one;
            at = next < end ? next : gallery.find("\n    <com.", start);
        }
        return text + gallery.substr(end);
    }();
    return kPanel;
}
