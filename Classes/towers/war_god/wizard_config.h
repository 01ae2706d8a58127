#pragma once

#include <vector>

#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

class XMLNode;

struct dropItem {
    int id = 0;  // of the template; in a daily reward 0 stands for tower points
    int icon = 0;
    u16 quality = 0;
    ServerText name;
    int num = 1;
};

/// A floor of the war-god tower.
struct guanqia {
    std::vector<dropItem> diaoluoList;       // what it drops
    std::vector<dropItem> meirijiangliList;  // its daily reward
    std::vector<dropItem> huodeList;         // what a skip over it yields
    int monsterId = 0;
    int jifen = 0;   // points
    int zhanli = 0;  // combat power
};

struct firstWin {
    std::vector<dropItem> items;
};

/// The war-god tower's data, from "gamedata/wizard.xml". Records live until the next map is entered.
class WizardConfig {
  public:
    struct jump {
        int from = 0;
        int zhanli = 0;
        int to = 0;
    };

    /// With `clear` it forgets all; without, it reads the file unless it has tried before. Never null.
    static WizardConfig* getInstance(bool clear);

    // Both add to what it has, and getInstance() doesn't read the file after them.
    void rendConfigFile();
    void read(const XMLNode& root);
    void clearAllData() { *this = {}; }

    // Both count from 1. Null when there is none.
    [[nodiscard]] const guanqia* getguanqiaItem(int floor) const;
    [[nodiscard]] const firstWin* getshoutong(int number) const;
    [[nodiscard]] const dropItem* firstDropOf(int floor) const;
    [[nodiscard]] int getWizardTotal() const { return static_cast<int>(guanqiaMap_.size()); }
    /// The highest floor with a monster; those above are won in matches.
    [[nodiscard]] int lastPveFloor() const { return getWizardTotal() - static_cast<int>(expList.size()) + 1; }

    std::vector<int> expList;  // what each floor needs, from the last one with a monster on
    std::vector<jump> jumpList;

  private:
    void readEntry(const XMLNode& entry);
    void readJumps(const XMLNode& rows);

    // Both by their number, less 1.
    std::vector<guanqia> guanqiaMap_;
    std::vector<firstWin> firstWinMap_;
    bool isLoaded_ = false;
};
