#pragma once

/// The character panel.
class RoleBag {
  public:
    /// Null while the panel isn't open.
    [[nodiscard]] static RoleBag* getInstance() { return instance_; }
    /// 0: the bag is shown whole.
    [[nodiscard]] virtual int getFilterType() const = 0;

  protected:
    ~RoleBag() = default;
    inline static RoleBag* instance_ = nullptr;
};
