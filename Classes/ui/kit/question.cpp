/*
 * Opens a dialog for a question and carries out the answer. askPlayer() moves the question into an
 * Answers node, which becomes the dialog's listener and then its child, so the captured actions
 * stay with the dialog. An answer runs its action, or goes by name to the world or the HUD.
 * OneQuestion keeps hold of one such dialog and closes it before it asks the next.
 */
#include "Classes/ui/kit/question.h"

#include "Classes/app/game_scene.h"
#include "Classes/hud/main_ui.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/attached.h"
#include "Classes/ui/popup/pop_info.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/ui/popup/yq_pop_up_show.h"
#include "Classes/world/game_world.h"

namespace {

/// Lives in its dialog.
class Answers : public Attached, public ActionListener, public PopUpTimeOverListener {
  public:
    explicit Answers(Question question) : asked_(std::move(question)) {}

    YQPopComponent* open(YQPopUpShow& dialogs) {
        // One name is enough to leave "ok" and "cancel" aside: with named.ok set and named.cancel
        // empty, the second button gets an empty name, whatever okOnly says.
        const bool isNamed = hasNames();
        const std::string ok = isNamed ? asked_.named.ok : "ok";
        const std::string cancel = isNamed ? asked_.named.cancel : asked_.okOnly ? "" : "cancel";
        // A number in the shape of a pointer; closeQuestions() makes the same one from its `about`
        // to pick the dialogs.
        void* const about = reinterpret_cast<void*>(std::uintptr_t{asked_.about});
        if (!asked_.checked)
            return dialogs.createPopUpUI(ok, cancel, asked_.text, this, asked_.priority, asked_.event, about, about,
                                         /*blackScreen=*/false, asked_.color, asked_.secondLine, asked_.finger);
        box_.text = asked_.text;
        box_.selected = *asked_.checked;
        return dialogs.createPopUpConsumeUI(ok, cancel, &box_, this, asked_.priority, asked_.event, about, about,
                                            /*blackScreen=*/false, asked_.color);
    }

  private:
    [[nodiscard]] bool hasNames() const { return !asked_.named.ok.empty() || !asked_.named.cancel.empty(); }
    void itemAction(UIComponent* dialog, ActionEvent* event) override {
        if (asked_.checked && asked_.onChecked) asked_.onChecked(box_.selected);
        if (hasNames()) {
            // The listener is looked up at the press, not when the question is asked; with none
            // running the answer has no effect.
            if (ActionListener* const listener = whoKnowsTheNames()) listener->itemAction(dialog, event);
        } else if (const auto& action = event->action->toString() == "ok" ? asked_.yes : asked_.no) {
            action();
        }
    }
    [[nodiscard]] ActionListener* whoKnowsTheNames() const {
        if (asked_.named.ofHud) return running::hud();
        return running::world();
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
    if (!scene) return nullptr;
    // Both are read before the question is moved away.
    const float seconds = question.seconds;
    const Lifetime lifetime = question.lasts;
    Answers* const answers = engine::autoreleased(new Answers(std::move(question)));
    YQPopComponent* const dialog = answers->open(*scene->getPopUpNode());
    if (!dialog) return nullptr;
    dialog->addChild(answers);
    dialog->setLifetime(lifetime);
    if (seconds > 0) dialog->setTime(CoolDown(seconds), answers, /*closeOnTimeOut=*/true);
    return dialog;
}

void closeQuestions(DialogEvent event) {
    if (YQPopUpShow* const dialogs = YQPopUpShow::getInstance()) dialogs->closeEvent(event);
}

void closeQuestions(DialogEvent event, u32 about) {
    if (YQPopUpShow* const dialogs = YQPopUpShow::getInstance())
        dialogs->closeEvent(event, reinterpret_cast<void*>(std::uintptr_t{about}));
}

OneQuestion::OneQuestion() = default;

OneQuestion::~OneQuestion() { close(); }

YQPopComponent* OneQuestion::ask(Question question) {
    // The former question goes even if the new one can't be opened.
    close();
    dialog_ = askPlayer(std::move(question));
    return dialog_.get();
}

void OneQuestion::close() {
    // The local reference holds the dialog until closeForGood() has returned.
    const engine::Ref<YQPopComponent> dialog = std::move(dialog_);
    if (!dialog) return;
    dialog->closeForGood();
}

// A dialog that has been answered may still be referred to here, so the reference alone doesn't
// mean open.
bool OneQuestion::isOpen() const { return dialog_ && !dialog_->getIsClosed(); }
