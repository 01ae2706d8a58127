#pragma once

#include <string>

/// The platform's SDK, as the whole game calls it. Texts are empty when the SDK has none.
class ThirdSdkMgr {
  public:
    [[nodiscard]] static std::string getIDFA();       // the advertising id
    [[nodiscard]] static std::string getlongitude();  // degrees as decimal text
    [[nodiscard]] static std::string getlatitude();
    [[nodiscard]] static std::string getCityName();
};
