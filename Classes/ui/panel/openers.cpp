/*
 * Keeps one table from panel name to factory, which PanelOpener objects fill when constructed and
 * clear when destroyed. makePanel looks up a name and calls its factory, and openPanel passes the
 * result on to the panels' manager.
 */
#include "Classes/ui/panel/openers.h"

#include <cassert>
#include <map>

#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/menu_manage.h"
#include "engine/base/log.h"

namespace {

/// Made on first use: openers register before main.
std::map<std::string_view, PanelOpener::Factory>& factoriesByName() {
    // Finished before the first opener's constructor ends, the table is also destroyed after that
    // opener, whose destructor still needs it.
    static std::map<std::string_view, PanelOpener::Factory> factories;
    return factories;
}

}  // namespace

PanelOpener::PanelOpener(std::string_view name, Factory factory) : name_(name) {
    [[maybe_unused]] const bool isNew = factoriesByName().emplace(name, std::move(factory)).second;
    assert(isNew && "two openers of one name");
}

PanelOpener::~PanelOpener() { factoriesByName().erase(name_); }

std::vector<std::string_view> PanelOpener::names() {
    std::vector<std::string_view> all;
    for (const auto& [name, factory] : factoriesByName()) all.push_back(name);
    return all;
}

MenuController* makePanel(std::string_view name, const OpenerArgs& args) {
    const auto found = factoriesByName().find(name);
    if (found != factoriesByName().end()) return found->second(args);
    engine::logInfo("no feature opens %.*s", static_cast<int>(name.size()), name.data());
    return nullptr;
}

MenuController* openPanel(std::string_view name, const OpenerArgs& args, bool closeCurrent, bool toFront) {
    MenuManage* const panels = running::panels();
    // Asked before makePanel, so that no factory runs when there is no manager to take the panel.
    if (!panels) return nullptr;
    MenuController* const panel = makePanel(name, args);
    panels->setMenuController(panel, closeCurrent, toFront);
    return panel;
}
