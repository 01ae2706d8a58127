#include "Classes/device/jx_web_view.h"

#include <gtest/gtest.h>

#include "engine/java/java_side.h"
#include "engine/run/director.h"

namespace {

namespace java = engine::java;

TEST(JXWebView, CountsInPixelsOfTheScreen) {
    engine::Director& director = engine::Director::get();
    const engine::Size screen = director.getUISize();
    const engine::Size design = director.getWinSize();
    std::string shown;
    const java::Methods web{
        {"com/pelk/tools/JXWebView", "displayWebView", "(IIII)V",
         [&shown](std::int64_t, int x, int y, int width, int height) {
             for (const int value : {x, y, width, height}) shown += std::to_string(value) + " ";
         }},
        {"com/pelk/tools/JXWebView", "updateURL", "(Ljava/lang/String;)V",
         [&shown](std::int64_t, const std::string& url) { shown += url + " "; }},
    };
    {
        JXWebView view;
        director.setSurfaceSize({1920, 1080});
        director.setViewPort({960, 640}, 2, 1);
        // The scale is the smaller of 1920/960 and 1080/640, that is 1.6875, so 960 becomes 1620
        // and (1920 - 1620) / 2 leaves 150 at the left. At scale 1 below, fractions are cut off.
        view.showWebView("a", 0, 0, 960, 640);
        director.setSurfaceSize({960, 640});
        view.showWebView("b", 10.9f, 20, 300, 200.5f);
    }
    EXPECT_EQ(shown, "150 0 1620 1080 a 10 20 300 200 b ");
    // The director is shared, so later tests need its old sizes back.
    director.setSurfaceSize(screen);
    director.setViewPort(design, 2, 1);
}

}  // namespace
