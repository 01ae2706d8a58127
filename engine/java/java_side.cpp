#include "engine/java/java_side.h"

#include <memory>
#include <mutex>
#include <unordered_map>

#include "engine/base/log.h"

namespace engine::java {
namespace {

struct Definition {
    const Methods* owner;
    std::shared_ptr<const Function> function;  // shared with the calls under way
};

struct Table {
    std::mutex mutex;
    std::unordered_map<std::string, std::vector<Definition>> methods;  // the latest definition last
};

// Never destroyed: static objects and worker threads use it until the very end.
Table& table() {
    static Table* const all = new Table;
    return *all;
}

std::string keyOf(const std::string& className, const std::string& method, const std::string& signature) {
    return className + "." + method + signature;
}

std::shared_ptr<const Function> find(const std::string& key) {
    const std::lock_guard lock(table().mutex);
    const auto found = table().methods.find(key);
    const bool hidden = found == table().methods.end() || !*found->second.back().function;
    return hidden ? nullptr : found->second.back().function;
}

}  // namespace

std::optional<Value> invoke(const char* className, const char* method, const char* signature,
                            const std::vector<Value>& arguments) {
    const std::string key = keyOf(className, method, signature);
    if (const auto function = find(key)) return (*function)(arguments);
    logError("java: there is no method %s", key.c_str());
    return std::nullopt;
}

bool isDefined(const char* className, const char* method, const char* signature) {
    return find(keyOf(className, method, signature)) != nullptr;
}

Methods::Methods(std::initializer_list<Method> methods) {
    const std::lock_guard lock(table().mutex);
    for (const Method& method : methods)
        table().methods[keyOf(method.className, method.name, method.signature)].push_back(
            {this, std::make_shared<const Function>(method.function)});
}

Methods::~Methods() {
    const std::lock_guard lock(table().mutex);
    for (auto entry = table().methods.begin(); entry != table().methods.end();) {
        std::erase_if(entry->second, [this](const Definition& definition) { return definition.owner == this; });
        entry = entry->second.empty() ? table().methods.erase(entry) : std::next(entry);
    }
}

}  // namespace engine::java
