/*
 * Prepares the hooks and texture formats that figures need, hangs a map layer under the root, and
 * takes it all down after the test.
 */
#pragma once

#include "kxtek/resource/resource_manager.h"
#include "kxtek/texture/engine_hooks.h"
#include "kxtek/texture/texture_2d_manager.h"
#include "tests/kxtek/files/file_places.h"
#include "tests/kxtek/ui/ui_test.h"

/// A running scene with a map layer, and the sample's figures and effects.
class UnitsTest : public UITest {
  protected:
    UnitsTest() {
        installKxtekHooks();
        KXTexture2DManager::getInstance()->listSupportCompressedFormats();
        root_->addChild(map_.get());
    }
    ~UnitsTest() override {
        // Nodes go before the resource manager: the pool is drained first to end those it still
        // holds.
        director_.releaseScenes();
        map_->removeAllChildren();
        engine::AutoreleasePool::drainInnermost();
        YQResourceManager::release();
    }

    void show(engine::Node* node) { map_->addChild(node); }
    // Twenty of these make one second.
    void ticks(int count) { frames(count, 0.05f); }  // of units

    FilePlaces places_;
    engine::Ref<KXNode> map_ = KXNode::node();
};
