#pragma once

#include <set>
#include <string>
#include <vector>

/// Makes up names of players, for lines about what others have won. GL thread.
class RandomNameConfig {
  public:
    /// Made on first use, which reads the lists. Whoever deletes it lets the next call read them again.
    static RandomNameConfig* getInstance();
    virtual ~RandomNameConfig();
    RandomNameConfig(const RandomNameConfig&) = delete;
    RandomNameConfig& operator=(const RandomNameConfig&) = delete;

    /// Another one each time; empty when there is none left, or no list.
    std::string getRandomName();

  private:
    RandomNameConfig() { rendConfigFile(); }
    void rendConfigFile();

    inline static RandomNameConfig* instance_ = nullptr;

    std::set<std::string> used_;
    std::vector<std::string> firstNames_;
    std::vector<std::string> secondNames_;
};
