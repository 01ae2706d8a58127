#pragma once

#include <string>

#include "Classes/login/login_layer.h"
#include "VarskMobileCom/Ui/base_ui/action.h"
#include "kxtek/ui/text/ime_listener.h"

class TextInputUI;

/// Who plays? With a platform's SDK it has buttons for the SDK's ways to log in, else two lines for account and
/// password.
class N_InputAccount : public LoginLayer, public IMEListener, public ActionListener {
  public:
    static N_InputAccount* layer();  // in the pool; null without its layout
    ~N_InputAccount() override;
    bool init() override;
    /// Each time the layer is shown. The platform may log the player in without asking him.
    void inputonEnter(bool autoLogin);

    using UIEditTouchListener::onTouchInUE;
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;
    bool attachWithIME(UIBaseComponent* input) override;
    bool detachWithIME(UIBaseComponent* /*input*/) override { return true; }
    void itemAction(UIComponent* source, ActionEvent* event) override;

    // Only kept: nothing in the game calls these.
    /// At least six letters and digits, and nothing else.
    [[nodiscard]] static bool isCorrectInput(const std::string& text);

    // Mark an input that is empty or not correct.
    void showCheckAccount();
    void showCheckPass();

    [[nodiscard]] virtual TextInputUI* getMFuserName() const { return userName_; }
    virtual void setMFuserName(TextInputUI* input) { userName_ = input; }
    [[nodiscard]] virtual TextInputUI* getMFpassWord() const { return password_; }
    virtual void setMFpassWord(TextInputUI* input) { password_ = input; }

  private:
    struct InputMarks;

    bool initInputs();
    TextInputUI* addInput(const char* canvas, int characters, int tag);
    void confirm();
    void loginWithButton();
    void updateTime(float dt);
    void showCheck(const TextInputUI& input, const InputMarks& marks);

    // Of the layout for accounts; null on the others.
    TextInputUI* userName_ = nullptr;
    TextInputUI* password_ = nullptr;
    bool canLogin_ = true;
    float lockTime_ = 0;  // seconds until the SDK's button works again
};
