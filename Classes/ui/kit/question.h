#pragma once

#include <functional>
#include <optional>

#include "Classes/ui/kit/text.h"
#include "Classes/ui/popup/dialog_event.h"
#include "engine/base/object.h"

class YQPopComponent;

/// A dialog and what its answers do. What the player confirms is what the actions have captured, so they capture ids,
/// counts and prices by value:
///
///     ask({.text = kReallySell(price), .yes = [id, count] { KXSenderHandler::reqPackSaleItem(id, count); }});
struct Question {
    Text text{};
    std::function<void()> yes{};
    std::function<void()> no{};
    bool okOnly = false;  // no button to say no
    int color = kParchment;
    Text secondLine{};
    // As YQPopUpShow counts them.
    char priority = 0;
    DialogEvent event = DialogEvent::None;
    /// With a time it closes by itself, and then calls `timeOver`.
    float seconds = 0;
    std::function<void()> timeOver{};
    /// With a state it has a check box; `onChecked` gets the last state before either answer is acted on.
    std::optional<bool> checked{};
    std::function<void(bool)> onChecked{};
    bool finger = false;
};

/// For those who are no panel: the dialog stays until it is answered. Null when none was opened.
YQPopComponent* askPlayer(Question question);

/// Holds one question at a time: the next takes its place, and it closes with this object.
class OneQuestion {
  public:
    OneQuestion();
    ~OneQuestion();

    YQPopComponent* ask(Question question);  // null when none was opened
    void close();

  private:
    engine::Ref<YQPopComponent> dialog_;
};
