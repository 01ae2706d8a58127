#pragma once

#include <initializer_list>
#include <string>
#include <vector>

class TopUIEditNode;
class UIEditTouchListener;

/// A panel class says in one line which layout it shows and what it can't do without:
///
///     const PanelLayout kMailLayout{"pelk_youjian/ui_youjian.gui.xml", {"list", "readAll", "deleteAll", "close"}};
///
/// A test opens all layouts that are declared like this.
class PanelLayout {
  public:
    /// All texts are literals.
    PanelLayout(const char* file, std::initializer_list<const char*> widgets);
    ~PanelLayout();
    PanelLayout(const PanelLayout&) = delete;
    PanelLayout& operator=(const PanelLayout&) = delete;

    /// Opens the layout, and the listener hears of its touches. The surface is in the pool, for the panel to add. Null,
    /// with a line in the log, when the file can't be read or lacks one of the widgets.
    [[nodiscard]] TopUIEditNode* open(UIEditTouchListener* listener) const;

    [[nodiscard]] const char* file() const { return file_; }
    /// All there are, in no order.
    [[nodiscard]] static std::vector<const PanelLayout*> all();

  private:
    const char* const file_;
    const std::vector<const char*> widgets_;
    PanelLayout* next_;
};
