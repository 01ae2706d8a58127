#pragma once

#include "kxtek/base/strings.h"
#include "kxtek/files/xml_node.h"
#include "kxtek/layout/component.h"
#include "kxtek/layout/edit.h"
#include "kxtek/texture/engine_hooks.h"
#include "kxtek/texture/texture_2d_manager.h"
#include "tests/kxtek/files/file_places.h"
#include "tests/kxtek/ui/ui_test.h"
#include "tests/support/sounds.h"

/// A stage for widgets, and a loader of the sample's layouts.
class LayoutTest : public UITest {
  protected:
    LayoutTest() {
        installKxtekHooks();
        KXTexture2DManager::getInstance()->listSupportCompressedFormats();
    }

    /// Elements go by their short names: "<UELabel text='x'/>".
    static std::unique_ptr<XMLNode> parsed(const std::string& text) {
        const std::string package = "com.v2q.studio.ui.edit.gui.UE";
        return XMLNode::parseFromText(stringReplace(stringReplace(text, "</UE", "</" + package), "<UE", "<" + package));
    }
    /// A widget of one element, on the stage.
    template <class Widget = KXUIEComponent>
    engine::Ref<Widget> shown(const std::string& text) {
        const engine::Ref<Widget> widget = dynamic_cast<Widget*>(edit_.readInternal(*parsed(text)));
        EXPECT_TRUE(widget) << text;
        if (widget) stage_->addChild(widget.get());
        return widget;
    }

    FilePlaces places_;
    HeardSounds sounds_;
    KXUIEdit edit_{"res://pelkui", nullptr};
};
