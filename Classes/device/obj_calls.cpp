#include "Classes/device/obj_calls.h"

#include "engine/java/java_side.h"

void ObjCalls::OpenURL(const std::string& address) {
    engine::java::callVoid("com/pelk/tools/ObjCallsURL", "openURL", "(Ljava/lang/String;)V", address);
}
