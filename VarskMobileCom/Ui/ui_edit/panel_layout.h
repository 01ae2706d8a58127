#pragma once

#include <initializer_list>
#include <string>
#include <vector>

class TopUIEditNode;
class UIEditTouchListener;

/// A panel class says in one line which layout it shows and which of its widgets it uses:
///
///     const PanelLayout kMailLayout{"pelk_youjian/ui_youjian.gui.xml", {"list", "readAll", "deleteAll", "close"}};
///
/// Another layout may lack some of them, and what they are for is skipped then. A test opens all layouts that are
/// declared like this, and looks for all the widgets.
class PanelLayout {
  public:
    /// All texts are literals. The needed widgets are those without which there is no such panel.
    PanelLayout(const char* file, std::initializer_list<const char*> widgets,
                std::initializer_list<const char*> needed = {});
    ~PanelLayout();
    PanelLayout(const PanelLayout&) = delete;
    PanelLayout& operator=(const PanelLayout&) = delete;

    /// Opens the layout, and the listener hears of its touches. The surface is in the pool, for the panel to add. Null,
    /// with a line in the log, when the file can't be read or lacks a needed widget.
    [[nodiscard]] TopUIEditNode* open(UIEditTouchListener* listener) const;

    [[nodiscard]] const char* file() const { return file_; }
    /// Those of the widgets that a surface lacks.
    [[nodiscard]] std::vector<std::string> missingIn(const TopUIEditNode& surface) const;
    /// All there are, in no order.
    [[nodiscard]] static std::vector<const PanelLayout*> all();

  private:
    const char* const file_;
    const std::vector<const char*> widgets_;
    const std::vector<const char*> needed_;
    PanelLayout* next_;
};
