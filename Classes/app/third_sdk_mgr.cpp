/*
 * Asks the Java side for device texts through one helper, which takes no arguments and turns a
 * call without a result into an empty text.
 */
#include "Classes/app/third_sdk_mgr.h"

#include "engine/java/java_side.h"

namespace {

std::string askSdk(const char* method) {
    return engine::java::call<std::string>("com/pelk4/vRm/pelkRm", method, "()Ljava/lang/String;").value_or("");
}

}  // namespace

std::string ThirdSdkMgr::getIDFA() { return askSdk("getIDFA"); }
std::string ThirdSdkMgr::getlongitude() { return askSdk("getlongitude"); }
std::string ThirdSdkMgr::getlatitude() { return askSdk("getlatitude"); }
// The Java method is spelled in lower case, and the compiler can't check that name.
std::string ThirdSdkMgr::getCityName() { return askSdk("getcityname"); }
