/*
 * Passes the address of a new app package to the Java side and logs the result that comes back.
 */
#include "Classes/download/update_controller.h"

#include "engine/base/log.h"
#include "engine/java/java_side.h"

namespace {
constexpr char kUpdater[] = "com/pelk/tools/KXUpdate";
}  // namespace

void UpdateController::doUpdate(const std::string& url) {
    // A false result means that the call failed, and is only logged; the caller learns nothing of
    // it.
    if (!engine::java::callVoid(kUpdater, "updateApk", "(Ljava/lang/String;)V", url))
        engine::logWarning("error to get methodInfo : KXUpdate.updateApk()");
}

/// The Java side tells how an update went, on any thread.
extern "C" void Java_com_pelk_tools_KXUpdate_updateFinish(int result) {
    engine::logInfo("call Java_com_pelk_tools_KXUpdate_updateFinish  result:%d", result);
}

namespace {
// The signature stands for one int and no result, and has to stay in step with the function.
const engine::java::Methods kUpdaterCallbacks{
    {kUpdater, "updateFinish", "(I)V", Java_com_pelk_tools_KXUpdate_updateFinish}};
}  // namespace
