#pragma once

#include <optional>
#include <string>

#include "Classes/dungeons/choice/dungeon_comments.h"
#include "Classes/ui/kit/steady_panel.h"
#include "kxtek/ui/text/ime_listener.h"

class KXTextShow;
class TextInputUI;

/// The board where players say what they think of a dungeon. It opens over the choice of dungeons.
class DungeonCommentUI : public SteadyPanel, public OneOfAKind<DungeonCommentUI>, private IMEListener {
  public:
    static DungeonCommentUI* node(u32 dungeonId);
    ~DungeonCommentUI() override;

    bool init() override;
    void onExit() override;
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;

  private:
    bool attachWithIME(UIBaseComponent*) override;
    bool detachWithIME(UIBaseComponent*) override;

    void addInput(Widget box);
    void stopTyping();
    void compose(std::string text);
    void addFace(Widget button);
    void post();
    void onPosted();

    std::optional<DungeonComments> comments_;
    // In the layout; null when that has no box to write in.
    TextInputUI* textInput_ = nullptr;
    KXTextShow* previewText_ = nullptr;
    bool typing_ = false;  // the input has the text, with its faces as codes
    std::string composedText_;
    std::string lastSentText_;
};
