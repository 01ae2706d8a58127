#pragma once

#include <array>
#include <string>
#include <vector>

class KXUIEComponent;
class NetDataPackage;
class TopUIEditNode;
struct sRandomBuffListData;

/// The board under the hero's portrait with his timed buffs: those of the slot machine, and the others. The surface
/// outlives it.
class BuffLists {
  public:
    enum List { kRandom, kOther, kLists };

    explicit BuffLists(TopUIEditNode& surface);

    /// A reply that brings one list.
    void read(List list, NetDataPackage* package);
    void showButtonEffect(bool on);
    void askAgainIfOpen();
    /// False for widgets that aren't its own.
    bool touched(const std::string& widget);
    /// Counts the stored times down. A list in which one has run out is asked for again.
    void update(float dt);

  private:
    void showBuffList(List list);
    void fill(List list);
    KXUIEComponent* makeRow(const sRandomBuffListData& buff, int index);
    void countDown(List list);

    TopUIEditNode& surface_;
    /// By the index of their buff; null where no time runs.
    std::array<std::vector<KXUIEComponent*>, kLists> timedRows_;
    float sinceTick_ = 0;
};
