#pragma once

/// Who wants to hear of new mail.
class NewMailListener {
  public:
    virtual void getNewMail() = 0;

  protected:
    ~NewMailListener() = default;
};
