/*
 * Hands tasks to Java's worker threads and runs them when Java calls back. The task travels as a
 * number holding its address, so the object must stay alive until nativeRun() has finished with
 * it.
 */
#include "kxtek/platform/kx_thread.h"

#include <cstdint>

#include "engine/base/log.h"
#include "engine/java/java_side.h"

namespace java = engine::java;

namespace {

constexpr char kBridge[] = "com/pelk/engine/KXThreadBridge";

/// Called on a worker thread, once for each accepted task.
void nativeRun(std::int64_t address, const std::string& name, bool autoDelete, bool cancelled) {
    auto* const task = reinterpret_cast<Runnable*>(address);
    if (cancelled)
        engine::logDebug("the task \"%s\" was cancelled", name.c_str());
    else
        task->run(name);
    // Cancelled tasks pass through here as well, so this one place frees both kinds.
    if (autoDelete) delete task;
}

const java::Methods kNative{{kBridge, "nativeRun", "(JLjava/lang/String;ZZ)V", nativeRun}};

}  // namespace

KXThread* KXThread::getInstance() {
    static KXThread runner;
    return &runner;
}

ThreadRunning KXThread::run(Runnable* task, const std::string& name, bool autoDelete, int value) {
    constexpr char kSignature[] = "(JLjava/lang/String;ZI)I";
    const auto address = reinterpret_cast<std::int64_t>(task);
    // An id of 0 means that nothing was started; the task then still belongs to the caller, even
    // with `autoDelete`.
    return {java::call<int>(kBridge, "executeTask", kSignature, address, name, autoDelete, value).value_or(0), this};
}

bool KXThread::cancelThread(const ThreadRunning* running) {
    return running && java::call<bool>(kBridge, "cancelTask", "(I)Z", running->taskId).value_or(false);
}

void KXThread::sleep(unsigned int milliseconds) {
    if (milliseconds > 0) java::callVoid("java/lang/Thread", "sleep", "(J)V", std::int64_t{milliseconds});
}
