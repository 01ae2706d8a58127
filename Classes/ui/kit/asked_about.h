#pragma once

#include <utility>

#include "Classes/ui/kit/attached.h"

/// What a dialog with named buttons asks about. It hangs on the dialog, so an answer is for what the player has read,
/// whatever has come since, and a dialog that doesn't open leaves nothing behind:
///
///     hangOn(askPlayer({.text = question, .named = {"slicedDownload", "cancel"}}), MissingPacks{names});
///
/// A question without names captures the same in its actions, see question.h.
template <class Record>
class AskedAbout : public Attached {
  public:
    explicit AskedAbout(Record asked) : record(std::move(asked)) {}

    Record record;
};

/// Null is a dialog that wasn't opened.
template <class Record>
void hangOn(engine::Node* dialog, Record asked) {
    attach<AskedAbout<Record>>(dialog, std::move(asked));
}

/// Null when the dialog, or whatever was pressed, asks about nothing of this kind.
template <class Record>
[[nodiscard]] const Record* askedAbout(const engine::Node* dialog) {
    const auto* const asked = childOfClass<AskedAbout<Record>>(dialog);
    return asked ? &asked->record : nullptr;
}
