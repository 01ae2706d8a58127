#pragma once

#include <string>

#include "engine/base/object.h"
#include "kxtek/base/int_types.h"

class KXAutoFightSetResponse;
struct KXDefendItem;

/// Drinks the hero's potions for him, and keeps the settings of this and of the auto-fight. The server has them too.
class DefendSelfAI {
  public:
    DefendSelfAI();
    virtual ~DefendSelfAI();
    DefendSelfAI(const DefendSelfAI&) = delete;
    DefendSelfAI& operator=(const DefendSelfAI&) = delete;

    void start();  // not in the offline prologue
    void stop() { running_ = false; }
    [[nodiscard]] bool isRunning() const { return running_; }
    /// Asks for a potion where a bar has fallen to its threshold: at most once a second for each.
    void update(float dt);

    /// The record that the server's answer is read into.
    [[nodiscard]] KXAutoFightSetResponse* getAutoFightSetResponse() const { return settings_.get(); }
    /// Sends the settings when one has changed since the last time.
    void saveSet();

    // The potion slots: 0 for HP, 1 for MP. Another number means none, and null.
    [[nodiscard]] KXDefendItem* getItem(int slot) const;
    void setItem(int slot, u32 itemId, u32 iconId, u32 quality);
    void setItemProportion(int slot, int percent);
    void setItemCD(int slot);               // the whole cool-down
    void setItemCD(int slot, int seconds);  // at least so long

    void setRepairFunction(bool on);
    [[nodiscard]] bool getWarfreeFunction() const;
    void setWarfreeFunction(bool on);
    [[nodiscard]] bool getChatFunction() const;
    void setChatFunction(bool on);
    [[nodiscard]] const std::string& getChatInfo() const;
    void setChatInfo(const std::string& text);
    // Which drops the hero picks up.
    [[nodiscard]] bool getPuWhiteFunction() const;
    void setPuWhiteFunction(bool on);
    [[nodiscard]] bool getpuGreenFunction() const;
    void setPuGreenFunction(bool on);
    [[nodiscard]] bool getPuBuleFunction() const;
    void setPuBuleFunction(bool on);
    [[nodiscard]] bool getpuPurpleFunction() const;
    void setPuPurpleFunction(bool on);
    [[nodiscard]] bool getAutoReliveState() const;
    void setAutoReliveState(bool on);
    // These two reach a running auto-fight at once. The second is saved along with another change only.
    [[nodiscard]] bool getFightFunction() const;  // with the war spirit's skill
    void setFightFunction(bool on);
    [[nodiscard]] bool getCanUseSkill() const;
    void setCanUseSkill(bool on);

  private:
    void doAI(float dt, int slot);
    template <class Option>
    void change(Option& option, const Option& value) {
        option = value;
        changed_ = true;
    }

    bool changed_ = false;
    engine::Ref<KXAutoFightSetResponse> settings_;  // never null
    bool running_ = false;
};
