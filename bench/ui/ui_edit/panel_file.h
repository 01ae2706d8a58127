/*
 * Writes the panel's layout and pictures into a temporary folder at the first call and returns the
 * same name from then on. That call also redirects the engine's writable folder for the rest of
 * the process, and it needs the app package to be open.
 */
#pragma once

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <string>

#include "bench/kxtek/layout/large_panel.h"
#include "engine/files/package.h"

/// The layout of the large panel, for KXUIEditDecode: it lies in the writable folder, with its pictures.
inline const std::string& panelFile() {
    static const std::string kName = [] {
        engine::setWritableFolder((std::filesystem::temp_directory_path() / "pelk_bench/").string());
        const std::string folder = engine::writableFolder() + "pelkui/";
        std::filesystem::create_directories(folder + "res/ui");
        std::ofstream(folder + "panel.gui.xml") << largePanel();
        for (const char* const file :
             {"res/ui/common.xml", "res/ui/frame.png", "res/ui/button.png", "res/ui/icon.png"}) {
            const engine::Bytes bytes =
                engine::AppPackage::read(std::string("pelkui/") + file).value_or(engine::Bytes());
            // A picture that the package lacks becomes an empty file.
            std::ofstream out(folder + file, std::ios::binary);
            std::copy(bytes.begin(), bytes.end(), std::ostreambuf_iterator<char>(out));
        }
        return std::string("save://panel.gui.xml");
    }();
    return kName;
}
