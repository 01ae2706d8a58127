#pragma once

struct LoginData;
class UserData;

/// The application controller. It owns the records below; both are null until it has built them.
class MainController {
  public:
    inline static LoginData* loginData = nullptr;
    inline static UserData* userData = nullptr;
};
