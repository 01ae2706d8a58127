/*
 * Turns paths into resource units and keeps them. A path is looked up first; on a miss readFile()
 * parses the file into records, createUnit() wraps them and units_ owns the result. A background
 * load runs the same readFile() on a worker and posts the rest to the GL thread, so the two maps
 * need no lock.
 */
#include "kxtek/resource/res_manager.h"

#include <functional>

#include "engine/base/gl_thread.h"
#include "engine/base/log.h"
#include "engine/base/message_box.h"
#include "kxtek/files/load_data.h"
#include "kxtek/files/xml_node.h"
#include "kxtek/platform/kx_thread.h"
#include "kxtek/resource/binary_reader.h"
#include "kxtek/resource/resource_unit.h"
#include "kxtek/resource/xml_reader.h"

namespace {

using Records = std::shared_ptr<const KXReaderBase>;

/// Null when there is no such file or it is damaged.
Records readFile(const std::string& path) {
    Records records;
    // A path with neither ending leaves the records null and so counts as a failed load.
    if (path.ends_with("bin")) {
        if (const LoadedFile file(path); file) records = std::make_shared<YQBNReader>(file.data(), file.size(), path);
    } else if (path.ends_with("xml")) {
        if (const auto root = XMLNode::parseFromFile(path))
            records = std::make_shared<YQXMLReader>(*root, path);
        else
            engine::messageBox(path, "initCellResourceXML failed");
    }
    return records && records->isOk() ? records : nullptr;
}

class LoadResourceTask : public Runnable {
  public:
    using Done = std::function<void(Records)>;
    explicit LoadResourceTask(Done done) : done_(std::move(done)) {}
    void run(const std::string& path) override {
        // The capture is evaluated here, on the worker, so the slow parsing is over before
        // anything is posted. Only done() runs on the GL thread.
        engine::postToGLThread([done = done_, records = readFile(path)] { done(records); });
    }

  private:
    Done done_;
};

}  // namespace

YQResManager::YQResManager() = default;
YQResManager::~YQResManager() = default;

std::unique_ptr<KXResourceUnit> YQResManager::createUnit(Records records, bool deferLoad) {
    return std::make_unique<KXResourceUnit>(std::move(records), deferLoad);
}

KXResourceUnit* YQResManager::find(const std::string& path) const {
    const auto found = units_.find(path);
    return found == units_.end() ? nullptr : found->second.get();
}

KXResourceUnit* YQResManager::load(const std::string& path, bool deferLoad) {
    if (KXResourceUnit* const unit = find(path)) return unit;
    engine::logInfo("### create new resource : %s", path.c_str());
    return add(path, readFile(path), deferLoad);
}

KXResourceUnit* YQResManager::add(const std::string& path, Records records, bool deferLoad) {
    if (!records) {
        engine::logWarning("no resource file %s", path.c_str());
        return nullptr;
    }
    // Assigning over an existing entry would destroy its unit and all that was handed out from it.
    // Both callers therefore look the path up first.
    return (units_[path] = createUnit(std::move(records), deferLoad)).get();
}

KXResourceUnit* YQResManager::addResource(const std::string& path) { return load(path, /*deferLoad=*/false); }
KXResourceUnit* YQResManager::cacheResource(const std::string& path) { return load(path, /*deferLoad=*/true); }
KXResourceUnit* YQResManager::getResource(const std::string& path) { return find(path); }
bool YQResManager::destoryResource(const std::string& path) { return units_.erase(path) > 0; }
void YQResManager::destoryAll() { units_.clear(); }

u64 YQResManager::getMemSize() const {
    u64 bytes = 0;
    for (const auto& [path, unit] : units_) bytes += unit->getMemSize();
    return bytes;
}

void YQResManager::loadResourceAsync(const std::string& path, const std::shared_ptr<AtomicReference>& holder) {
    auto& waiting = (*loads_)[path];
    waiting.push_back(holder);
    // Only the first request starts a read. Three calls for one path before it ends make one read
    // and three holders to fill.
    if (waiting.size() > 1) return;
    // The manager may be gone when this runs. Its loads_ die with it, so a failed lock() means
    // that `this` must not be touched.
    const auto done = [this, path, alive = std::weak_ptr(loads_)](const Records& records) {
        const auto loads = alive.lock();
        if (!loads) return;
        KXResourceUnit* unit = getResource(path);  // somebody may have loaded it meanwhile
        if (!unit) unit = add(path, records, /*deferLoad=*/false);
        const auto load = loads->extract(path);
        for (const auto& waits : load.mapped()) waits->store(unit);
    };
    auto task = std::make_unique<LoadResourceTask>(done);
    // A refused task runs right here and is still owned by this function. Its result is posted all
    // the same, so the holder is never filled within this call.
    if (KXThread::getInstance()->run(task.get(), path, /*autoDelete=*/true, 0))
        (void)task.release();  // the thread's now
    else
        task->run(path);
}

bool YQResManager::isLoading(const std::string& path) const { return loads_->contains(path); }
