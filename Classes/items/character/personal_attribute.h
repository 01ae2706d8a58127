#pragma once

#include <map>

#include "Classes/ui/kit/panel.h"
#include "Classes/ui/kit/timer.h"

class TitleListResponse;

/// A page with the hero's experience, life and mana as bars, his guild, a list to choose his title from, and the way to
/// his detailed attributes.
class PersonalAttribute : public PanelPart {
  public:
    static PersonalAttribute* node() { return initPanel(new PersonalAttribute); }
    ~PersonalAttribute() override;

    void SetLegionInfo();

    // Only kept: nothing in the game calls this.
    [[nodiscard]] static std::string getProString(u8 profession) { return TextId{3, profession}.str(); }

  private:
    PersonalAttribute();
    bool init() override;
    void updateInfo();
    void showBar(const char* label, const char* bar, s64 value, s64 maximum);
    void setShowBarSize(const char* bar, double share);
    void onTitles(NetDataPackage* reply);
    void showSelect();
    void closeSelect();
    void chooseTitle(u32 id, const std::string& name);
    void onDetails(NetDataPackage* reply);

    engine::Ref<TitleListResponse> titles_;  // null before the first list
    Widget titleList_;                       // while it is open
    std::map<std::string, float> barWidths_;
    Timer refresh_;
};
