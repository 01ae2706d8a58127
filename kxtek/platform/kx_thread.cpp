#include "kxtek/platform/kx_thread.h"

#include "engine/java/java_side.h"

namespace {

constexpr const char* kBridge = "com/pelk/engine/KXThreadBridge";

void nativeRun(std::int64_t address, const std::string& name, bool autoDelete, bool cancelled) {
    auto* const task = reinterpret_cast<Runnable*>(address);
    if (!cancelled) task->run(name);
    if (autoDelete) delete task;
}

const engine::java::Methods kNative{{kBridge, "nativeRun", "(JLjava/lang/String;ZZ)V", nativeRun}};

}  // namespace

KXThread* KXThread::getInstance() {
    static KXThread runner;
    return &runner;
}

int KXThread::run(Runnable* task, const std::string& name, bool autoDelete, int value) {
    constexpr const char* kSignature = "(JLjava/lang/String;ZI)I";
    const auto address = reinterpret_cast<std::int64_t>(task);
    return engine::java::call<int>(kBridge, "executeTask", kSignature, address, name, autoDelete, value).value_or(0);
}
