#pragma once

#include <functional>
#include <optional>
#include <string>

#include "Classes/store/lasting.h"
#include "Classes/ui/kit/text.h"
#include "Classes/ui/popup/dialog_event.h"
#include "engine/base/object.h"
#include "kxtek/base/int_types.h"

class YQPopComponent;

/// A dialog and what its answers do. What the player confirms is what the actions have captured, so they capture ids,
/// counts and prices by value:
///
///     ask({.text = kReallySell(price), .yes = [id, count] { KXSenderHandler::reqPackSaleItem(id, count); }});
struct Question {
    Text text{};
    std::function<void()> yes{};
    std::function<void()> no{};
    /// In place of these two, by name: what the world does that runs when the button is pressed, or its HUD. An empty
    /// name hides its button.
    struct {
        std::string ok{};
        std::string cancel{};
        bool ofHud = false;
    } named{};
    bool okOnly = false;  // no button to say no
    int color = kWarningRed;
    Text secondLine{};
    // As YQPopUpShow counts them.
    char priority = 0;
    DialogEvent event = DialogEvent::None;
    u32 about = 0;  // the player or the dungeon, which named buttons hear too
    /// How long it waits. Beyond the map its actions capture no panel, world or other part of a scene.
    Lifetime lasts = Lifetime::Map;
    /// With a time it closes by itself, and then calls `timeOver`.
    float seconds = 0;
    std::function<void()> timeOver{};
    /// With a state it has a check box; `onChecked` gets the last state before either answer is acted on.
    std::optional<bool> checked{};
    std::function<void(bool)> onChecked{};
    bool finger = false;
};

/// For those who are no panel. Null when none was opened.
YQPopComponent* askPlayer(Question question);
/// Takes the open ones back.
void closeQuestions(DialogEvent event);
void closeQuestions(DialogEvent event, u32 about);  // only these

/// Holds one question at a time: the next takes its place, and it closes with this object.
class OneQuestion {
  public:
    OneQuestion();
    ~OneQuestion();

    YQPopComponent* ask(Question question);  // null when none was opened
    void close();
    [[nodiscard]] bool isOpen() const;

  private:
    engine::Ref<YQPopComponent> dialog_;
};
