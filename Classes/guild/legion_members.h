#pragma once

/// The panel of the guild's members.
class LegionMembers {
  public:
    /// Null while the panel isn't open.
    [[nodiscard]] static LegionMembers* getInstance() { return instance_; }
    /// Looks again at who waits for an answer.
    virtual void updateMemberCheck() = 0;

  protected:
    ~LegionMembers() = default;
    inline static LegionMembers* instance_ = nullptr;
};
