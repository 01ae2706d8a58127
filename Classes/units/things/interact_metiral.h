#pragma once

#include <string>
#include <vector>

#include "Classes/net/records/server_text.h"
#include "Classes/units/unit.h"

/// One kind of item that a gatherable holds.
struct MetiralInfo {
    u32 itemId = 0;
    u16 count = 0;  // that are left
    u16 value = 0;  // shown beside the count
};

/// Something on the map that the hero can gather or use: a herb, a chest, a lever.
class InteractMetiral : public Unit {
  public:
    enum Kind : s8 {
        kSpent = -1,
        kPlain = 0,    // goes when it was gathered, and comes back
        kLocking = 1,  // the hero can't break off
        kStocked = 2,  // gives what `entries` lists
    };

    static InteractMetiral* initInteractMetiral();  // in the pool
    bool init() override;

    [[nodiscard]] s8 getAniType() const { return aniType_; }
    void setAniType(s8 kind) { aniType_ = kind; }
    /// After setAniType. Qualities 4 and 5 glow; -1 keeps the quality.
    void setShow(u32 model, int quality);
    [[nodiscard]] u32 getMaterialQuality() const { return materialQuality_; }
    [[nodiscard]] u32 getModeId() const { return modeId_; }  // of its template
    void setModeId(u32 id) { modeId_ = id; }
    [[nodiscard]] const std::string& getInteractName() const { return interactName_; }
    void setInteractName(const std::string& name) { interactName_ = name; }
    [[nodiscard]] const std::string& getInteractDis() const { return interactDis_; }  // on the bar while he gathers
    void setInteractDis(const std::string& caption) { interactDis_ = caption; }
    [[nodiscard]] float getInteractTime() const { return interactTime_; }  // seconds
    void setInteractTime(float seconds) { interactTime_ = seconds; }
    [[nodiscard]] bool getIsShowShouZhi() const { return showShouZhi_; }  // a finger points at it
    void setIsShowShouZhi(bool on) { showShouZhi_ = on; }
    void setShowName(bool show) override;  // in dungeons the name stays

    std::vector<MetiralInfo> entries;
    // The entry that the hero is gathering.
    ServerText itemName;
    u32 itemCount = 0;
    u32 itemValue = 0;

    void setHasGet(bool gathered) { hasGet_ = gathered; }
    [[nodiscard]] bool canGet() const;
    [[nodiscard]] bool canChoose() const override { return canGet(); }
    void setInteract(bool usable);
    // It is seen while it is there and the map shows such things.
    void setThere(bool there);
    void setVisible(bool shown) override;

    void setAction(int row);  // nothing without a sheet
    void resetMatirial();

    void update(float dt) override;
    void onEnter() override;

    // Only kept: nothing in the game calls these.
    [[nodiscard]] bool isInteract() const { return interact_; }
    void setHide(float seconds);  // then it is usable again; a locking one stays spent
    [[nodiscard]] int getActionIndex() const { return actionIndex_; }
    void doInteract();
    void doAfterInteract();

  private:
    s8 aniType_ = kPlain;
    bool hasGet_ = false;
    bool there_ = true;
    bool shown_ = true;
    bool interact_ = false;
    bool showShouZhi_ = false;
    int actionIndex_ = 0;
    float interactTime_ = 0;
    float hideTime_ = 0;
    u32 modeId_ = 0;
    u32 materialQuality_ = 0;
    std::string interactName_;
    std::string interactDis_;
};
