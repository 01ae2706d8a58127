#pragma once

#include "Classes/hud/main_ui.h"
#include "Classes/hud/parts/hud_parts.h"
#include "Classes/net/kx_sender_handler.h"
#include "engine/nodes/digit_label.h"
#include "engine/nodes/label.h"
#include "tests/classes/world/world_test.h"

/// The game on the meadow, with its HUD.
class HudTest : public WorldTest {
  protected:
    HudTest() { GameScene::getInstance()->setVisible(false); }  // nothing here looks at pixels

    static MainUI& hud() { return *MainUI::getInstance(); }

    /// As the scene's pump does it: the world, then the listeners.
    static void hear(u16 code, const WireText& body, u8 result = 0) {
        const auto package = receivedPackage(code, result, body.bytes);
        world().processMess(package.get());
        KXSenderHandler::checkPackages(package.get());
    }

    static void setLevel(u16 level) { hero().setLevel(store().level = level); }

    /// A second HUD in place of the scene's, for the store as it is now.
    static void rebuildHud() {
        MainUI* const built = MainUI::node();
        built->init();
        GameScene::getInstance()->put(built, kWorldLayer);
    }
    static void enterDungeon(u32 subKind, u32 instance) {
        store().mapKind = 1;
        store().mapSubKind = subKind;
        store().mapInstance = instance;
        rebuildHud();
    }

    /// What plain labels and picture digits show below a node, parted by bars.
    static std::string labelsIn(const engine::Node* node) {
        if (!node || !node->isVisible()) return "";
        std::string shown;
        if (const auto* const label = dynamic_cast<const engine::Label*>(node)) shown = label->getString();
        if (const auto* const digits = dynamic_cast<const engine::DigitLabel*>(node)) shown = digits->getString();
        if (!shown.empty()) shown += '|';
        for (const auto& child : node->getChildren()) shown += labelsIn(child.get());
        return shown;
    }
};
