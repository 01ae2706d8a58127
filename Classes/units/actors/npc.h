#pragma once

#include <string>

#include "Classes/units/unit.h"

struct BigWorldShopTime;
class IniSimpleToolA;

/// Somebody to talk to. It stands, does something else every few seconds, and shows the state of its tasks.
class Npc : public Unit {
  public:
    static Npc* initNpc();  // in the pool
    bool init() override;

    u32 templateId = 0;  // before setShow: it picks the sounds
    /// Variants 0 to 3 are other sprites of the model's sheet.
    void setShow(u16 variant, u16 model);
    [[nodiscard]] int getModelId() const { return model_; }
    [[nodiscard]] const std::string& getNpcName() const { return name_; }
    void setNpcName(const std::string& name) { name_ = name; }
    void setTitle(const std::string& title) { title_ = title; }
    void setShowName(bool show) override;

    /// What it offers, and how its tasks stand.
    [[nodiscard]] u32 getUse() const { return use_; }
    void setUse(u32 word);
    [[nodiscard]] int getNpcQuestShow() const;  // the icon for that; -1: none
    void showIcon(bool show);                   // false changes nothing

    void setAction(int action);                           // nothing without a sheet
    [[nodiscard]] static int getNextTime() { return 5; }  // seconds between its special animations
    [[nodiscard]] static const IniSimpleToolA& getNpcActionSoundConfig();

    /// The big world's merchant: counts down to his arrival, and asks the server for his times.
    void upData_BigWorldShopTime(float dt);

    void update(float dt) override;
    void onEnter() override;
    void doInGameAnimation() override;

    inline static int touchHeight = 140;

    // Only kept: nothing in the game calls these.
    // For sheets with several idle rows: the first looks at the sheet, the second picks what comes next.
    void getAI();
    void doAI();
    [[nodiscard]] const std::string& getTitle() const { return title_; }
    [[nodiscard]] int getAction() const { return action_; }

  private:
    enum class IdleRows { Unknown, None, Two, Three };
    void changeAct(float dt);
    [[nodiscard]] float headY() const;
    void showShopLabel(const std::string& text, int rgb);
    bool countDownToArrival(BigWorldShopTime& shop, s64 now);

    std::string name_;
    std::string title_;
    u32 use_ = 0;
    int model_ = 0;
    int action_ = 0;
    int actionSounds_[2] = {};
    IdleRows idleRows_ = IdleRows::Unknown;
    int idleSteps_ = 0;
    bool shopTimerActive_ = true;
    inline static float sinceShopTimeAsked_ = 0;  // all merchants count together
};
