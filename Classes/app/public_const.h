#pragma once

#include <memory>
#include <string>

#include "kxtek/base/int_types.h"

class IniSimpleToolA;

/// What holds for the whole process: which build this is, and where it was installed from.
class PublicConst {
  public:
    /// Made on first use.
    static PublicConst* getInstance();
    virtual ~PublicConst();

    [[nodiscard]] virtual s16 getCocode() const { return channelCode_; }
    virtual void setCocode(s16 code) { channelCode_ = code; }
    [[nodiscard]] virtual int getPlatform() const { return platform_; }
    virtual void setPlatform(int platform) { platform_ = platform; }
    /// The stamp of the sources that this build was made from.
    [[nodiscard]] virtual std::string getSVN() const { return sourceRevision_; }
    virtual void setSVN(const std::string& revision) { sourceRevision_ = revision; }
    /// How animations look that are asked for by number: "config/animconfig.ini", read on first use. Null without it.
    [[nodiscard]] const IniSimpleToolA* getAnimConfig();

  private:
    PublicConst();

    s16 channelCode_ = 0;
    int platform_ = 0;
    std::string sourceRevision_ = "null";
    std::unique_ptr<IniSimpleToolA> animConfig_;
};
