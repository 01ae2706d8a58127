/*
 * Shows a loading layer whose tips come from lists and texts in a made app package, and checks
 * their order and their outline.
 */
#include "Classes/download/loading_layer.h"

#include "Classes/settings/text_parse.h"
#include "engine/nodes/label.h"
#include "kxtek/files/zip_archive.h"
#include "tests/classes/own_package.h"
#include "tests/support/gl_surface.h"

namespace {

struct Loading : LoadingLayer {
    Loading() : LoadingLayer("loading") { addTip({0, 0}); }
    using LoadingLayer::updateBG;
    [[nodiscard]] std::string tip() const {
        for (const auto& child : getChildren())
            if (const auto* const label = dynamic_cast<engine::Label*>(child.get())) return label->getString();
        return "no tip";
    }
};

using LoadingLayerTest = GLSurface;

TEST_F(LoadingLayerTest, GivesItsTipsOneAfterAnother) {
    const FilePlaces places;
    const struct {
        const char* list;
        // After the last tip the first follows again. An empty list gives empty tips, and a
        // missing one a placeholder text.
        std::vector<std::string> tips;  // the first one, and one for each picture after it
    } kCases[] = {
        {"index=3,5,9", {"three", "five", "nine", "three"}},
        {"index=5", {"five", "five"}},
        {"index=", {"", ""}},
        {"other=1", {" null text 18:-1"}},
    };
    for (const auto& c : kCases) {
        openPackageWith(places, {{"config/showtip.ini", std::string("[loading]\n") + c.list + "\n"},
                                 {"txt/loadingstring.yq", ZipArchive::zipTextData("3=three\n5=five\n9=nine\n")}});
        // The parsed texts outlive a package, so they are dropped before each case reads its own,
        // and once more at the end for the tests that follow.
        TextParse::release();
        const auto layer = engine::Ref<Loading>::adopt(new Loading);
        for (const std::string& tip : c.tips) {
            EXPECT_EQ(layer->tip(), tip) << c.list;
            layer->updateBG(10);
        }
    }
    TextParse::release();
}

TEST_F(LoadingLayerTest, OutlinesItsTexts) {
    const FilePlaces places;
    const auto layer = engine::Ref<Loading>::adopt(new Loading);
    // The tip was added last, so it is the last child; the cast to a reference throws if that is
    // no label.
    EXPECT_GT(dynamic_cast<const engine::Label&>(*layer->getChildren().back()).getStyle().outline, 0);
    EXPECT_EQ(layer->getLoadWordImg(), "res://load/2.png");
}

}  // namespace
