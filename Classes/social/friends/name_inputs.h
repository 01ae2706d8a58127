/*
 * Declares the shared input window for player names and its two forms. The base owns the request
 * and the closing; a subclass supplies the title, the code of the reply to wait for and the call
 * that sends the name.
 */
#pragma once

#include "Classes/ui/kit/panel.h"
#include "Classes/ui/text/common_input_component.h"

/// Asks for a player's name and sends it. It closes when the server has accepted it.
class PlayerNameInput : public CommonInputComponent {
  public:
    bool init() override;
    using CommonInputComponent::onTouchInUE;
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;

    [[nodiscard]] std::string getTitle() override { return title_.str(); }
    [[nodiscard]] std::string getDescription() override { return ""; }
    [[nodiscard]] std::string getButtonName() override;
    [[nodiscard]] std::string getPlaceHolder() override;

  protected:
    PlayerNameInput(TextId title, u16 reply) : title_(title), reply_(reply) {}
    // Called with a name that isn't empty, from within the tap on the button.
    virtual void send(const std::string& playerName) = 0;
    // Gets the server's text when the result isn't 0. The window stays open, and unless a subclass
    // overrides this the text is dropped.
    virtual void showRefusal(const std::string& /*reason*/) {}

  private:
    const TextId title_;
    const u16 reply_;
    // Tells an answer to this window's own request from others that carry the same code.
    Requests requests_;
};

class FriendNameInput final : public PlayerNameInput {
  public:
    static FriendNameInput* node(char listKind) { return initPanel(new FriendNameInput(listKind)); }

  private:
    explicit FriendNameInput(char listKind);
    void send(const std::string& playerName) override;
    void showRefusal(const std::string& reason) override;

    const u8 listKind_;
};

class FoeNameInput final : public PlayerNameInput {
  public:
    static FoeNameInput* node() { return initPanel(new FoeNameInput); }

  private:
    FoeNameInput();
    void send(const std::string& playerName) override;
};
