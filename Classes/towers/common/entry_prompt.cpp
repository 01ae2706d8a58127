/*
 * Fills a two-button prompt from the price it was built with; "qx" and "close" share one handler,
 * while "qd" is left to the derived class's confirm.
 */
#include "Classes/towers/common/entry_prompt.h"

namespace {

const PanelLayout kEntryPromptLayout{"pelk_pata/ui_tishi.gui.xml", {"ceng", "jinbi", "dengji", "text3", "qd", "qx"}};

}  // namespace

bool EntryPrompt::init() {
    if (!open(kEntryPromptLayout)) return false;
    const auto close = [this] { setClosed(); };
    onTap({{"qd", &EntryPrompt::confirm}, {"qx", close}, {"close", close}});
    ui["ceng"].setText(price_.floor);
    ui["jinbi"].setText(price_.money);
    ui["dengji"].setText(price_.freeLevel);
    ui["text3"].setText(price_.diamonds);
    return true;
}
