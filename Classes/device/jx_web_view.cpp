#include "Classes/device/jx_web_view.h"

#include "engine/base/log.h"
#include "engine/java/java_side.h"
#include "engine/run/director.h"

namespace java = engine::java;

namespace {

constexpr char kWebView[] = "com/pelk/tools/JXWebView";

template <class... Arguments>
void tell(std::int64_t view, const char* method, const char* signature, const Arguments&... arguments) {
    if (view == 0) return;
    if (!java::isDefined(kWebView, method, signature)) return engine::logError("jni:%s is undefined.", method);
    java::callVoid(kWebView, method, signature, view, arguments...);
}

}  // namespace

std::int64_t getJXWebView() {
    return java::call<std::int64_t>(kWebView, "getJXWebView", "()Ljava/lang/Object;").value_or(0);
}

JXWebView::~JXWebView() { removeWebView(); }

engine::Rect JXWebView::inPixels(const engine::Rect& place) {
    const engine::Director& director = engine::Director::get();
    const engine::Size& design = director.getWinSize();
    const engine::Size& screen = director.getUISize();
    const engine::Point scale = director.getViewScale();
    const float unitsPerPixel = design.height / screen.height;
    // The design lies in the middle of the screen.
    const float marginX = (screen.width / scale.x - design.width) / 2;
    const float marginY = (screen.height / scale.y - design.height) / 2;
    return {(place.origin.x + marginX) / unitsPerPixel, (place.origin.y + marginY) / unitsPerPixel,
            place.size.width / unitsPerPixel, place.size.height / unitsPerPixel};
}

void JXWebView::showWebView(const std::string& url, float x, float y, float width, float height) {
    const engine::Rect place = inPixels({x, y, width, height});
    const std::int64_t view = getJXWebView();
    tell(view, "displayWebView", "(IIII)V", static_cast<int>(place.origin.x), static_cast<int>(place.origin.y),
         static_cast<int>(place.size.width), static_cast<int>(place.size.height));
    tell(view, "updateURL", "(Ljava/lang/String;)V", url);
}

void JXWebView::updateURL(const std::string& url) { tell(getJXWebView(), "updateURL", "(Ljava/lang/String;)V", url); }

void JXWebView::removeWebView() { tell(getJXWebView(), "removeWebView", "()V"); }
