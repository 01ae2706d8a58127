#pragma once

#include <atomic>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "kxtek/base/int_types.h"

class KXReaderBase;
class KXResourceUnit;

/// The loaded resource files by path. It owns the units. Files whose names end in "bin" are read in the binary form,
/// those in "xml" in the XML form. GL thread.
class YQResManager {
  public:
    YQResManager();
    virtual ~YQResManager();
    YQResManager(const YQResManager&) = delete;
    YQResManager& operator=(const YQResManager&) = delete;

    /// Loads the file on first use. Null when that fails; the next call tries again.
    virtual KXResourceUnit* addResource(const std::string& path);
    /// The same, but a new unit stays without its textures until its first reload().
    KXResourceUnit* cacheResource(const std::string& path);
    /// Null when the file isn't loaded.
    virtual KXResourceUnit* getResource(const std::string& path);
    virtual void destoryAll();
    [[nodiscard]] u64 getMemSize() const;  // bytes of texture memory now
    [[nodiscard]] std::size_t countOfFiles() const { return units_.size(); }

    using AtomicReference = std::atomic<KXResourceUnit*>;

    // Only kept: nothing in the game calls these.
    bool destoryResource(const std::string& path);
    /// Reads the file on a worker thread. When that is done, in a later frame, the holder gets the unit or null.
    void loadResourceAsync(const std::string& path, const std::shared_ptr<AtomicReference>& holder);
    [[nodiscard]] bool isLoading(const std::string& path) const;

  protected:
    using Records = std::shared_ptr<const KXReaderBase>;

    /// The kind of unit that this manager keeps.
    [[nodiscard]] virtual std::unique_ptr<KXResourceUnit> createUnit(Records records, bool deferLoad);

    std::map<std::string, std::unique_ptr<KXResourceUnit>> units_;

  private:
    [[nodiscard]] KXResourceUnit* find(const std::string& path) const;
    KXResourceUnit* load(const std::string& path, bool deferLoad);
    KXResourceUnit* add(const std::string& path, Records records, bool deferLoad);

    /// Background loads by path, with those who wait. They end when the manager does.
    using Loads = std::map<std::string, std::vector<std::shared_ptr<AtomicReference>>>;
    std::shared_ptr<Loads> loads_ = std::make_shared<Loads>();
};
