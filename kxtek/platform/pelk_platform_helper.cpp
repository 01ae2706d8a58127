/*
 * Forwards two requests, one for a notification and one for the state of the resource download, to
 * their Java classes, and keeps neither state nor results of its own on this side.
 */
#include "kxtek/platform/pelk_platform_helper.h"

#include "engine/java/java_side.h"

bool PelkPlatformHelper::setNotification(const std::string& text1, const std::string& text2, const std::string& text3,
                                         int value1, int value2) {
    constexpr char kSignature[] = "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;II)Z";
    return engine::java::callVoid("com/pelk/tools/YQNotification", "setNotification", kSignature, text1, text2, text3,
                                  value1, value2);
}

void PelkPlatformHelper::startCheckDownLoadState() {
    engine::java::callVoid("com/pelk/tools/DownLoadResources", "startCheckDownLoadState", "()V");
}
