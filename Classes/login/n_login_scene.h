#pragma once

/// The scene in which the player logs in and chooses his role.
class N_LoginScene {
  public:
    /// Null while there is none.
    [[nodiscard]] static N_LoginScene* getInstance() { return instance_; }
    /// What it does next; 1 asks for the account.
    virtual void setState(int state) = 0;

  protected:
    ~N_LoginScene() = default;
    inline static N_LoginScene* instance_ = nullptr;
};
