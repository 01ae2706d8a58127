#pragma once

#include <string>
#include <vector>

#include "engine/base/geometry.h"
#include "engine/base/object.h"
#include "kxtek/base/int_types.h"

/// An animation in its most compact form: modules cut from a picture, frames that place them, and acts that list
/// frames. Whoever draws it checks the numbers: they are as the file has them. Only kept: nothing in the game uses it.
class CCAnimInfo : public engine::Object {
  public:
    struct Cut {
        s16 module;
        s16 x, y;
        s16 transform;  // see stringToTrans
    };
    using Frame = std::vector<Cut>;
    using Act = std::vector<s16>;

    /// In the pool; null when the file is missing or ends too early.
    static CCAnimInfo* animInfoWithFile(const std::string& path);
    /// False, and nothing changes, when the file can't be read.
    bool initWithFileName(const std::string& path);

    std::vector<engine::Rect> modules;
    std::vector<Frame> frames;
    std::vector<Act> acts;

    void showInLog() const;
};
