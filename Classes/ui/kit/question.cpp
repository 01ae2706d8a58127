#include "Classes/ui/kit/question.h"

#include "Classes/app/game_scene.h"
#include "Classes/ui/kit/attached.h"
#include "Classes/ui/popup/pop_info.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/ui/popup/yq_pop_up_show.h"

namespace {

/// Lives in its dialog.
class Answers : public Attached, public ActionListener, public PopUpTimeOverListener {
  public:
    explicit Answers(Question question) : asked_(std::move(question)) {}

    YQPopComponent* open(YQPopUpShow& dialogs) {
        const char* const cancel = asked_.okOnly ? "" : "cancel";
        if (!asked_.checked)
            return dialogs.createPopUpUI("ok", cancel, asked_.text, this, asked_.priority, asked_.event, nullptr,
                                         nullptr, /*blackScreen=*/false, asked_.color, asked_.secondLine,
                                         asked_.finger);
        box_.text = asked_.text;
        box_.selected = *asked_.checked;
        return dialogs.createPopUpConsumeUI("ok", cancel, &box_, this, asked_.priority, asked_.event, nullptr, nullptr,
                                            /*blackScreen=*/false, asked_.color);
    }

  private:
    void itemAction(UIComponent*, ActionEvent* event) override {
        if (asked_.onChecked) asked_.onChecked(box_.selected);
        if (const auto& action = event->action->toString() == "ok" ? asked_.yes : asked_.no) action();
    }
    void timeOver(DialogEvent) override {
        if (asked_.timeOver) asked_.timeOver();
    }

    const Question asked_;
    _PopInfo box_;
};

}  // namespace

YQPopComponent* askPlayer(Question question) {
    GameScene* const scene = GameScene::getInstance();
    if (!scene || question.text.empty()) return nullptr;
    const float seconds = question.seconds;
    Answers* const answers = engine::autoreleased(new Answers(std::move(question)));
    YQPopComponent* const dialog = answers->open(*scene->getPopUpNode());
    if (!dialog) return nullptr;
    dialog->addChild(answers);
    if (seconds > 0) dialog->setTime(seconds, answers, /*closeOnTimeOut=*/true);
    return dialog;
}

OneQuestion::OneQuestion() = default;

OneQuestion::~OneQuestion() { close(); }

YQPopComponent* OneQuestion::ask(Question question) {
    close();
    dialog_ = askPlayer(std::move(question));
    return dialog_.get();
}

void OneQuestion::close() {
    const engine::Ref<YQPopComponent> dialog = std::move(dialog_);
    if (!dialog) return;
    dialog->closeForGood();
}
