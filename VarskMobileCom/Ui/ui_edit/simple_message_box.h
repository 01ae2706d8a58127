#pragma once

#include <string>
#include <vector>

#include "VarskMobileCom/Ui/ui_edit/touch_listener.h"
#include "engine/gl/image.h"
#include "kxtek/base/int_types.h"

class KXUIEditDecode;
class TopUIEditNode;

/// The message box of the scenes around the game: a text with one button in the middle, or with two.
///
///     TopUIEditNode* box = SimpleMessageBox::showMessageBox(text, 3, this);  // two buttons
///     if (!box) return;
///     box->setTag(kQuitBox);
///     addChild(box);
///     ... onTouchInUE(name, widget): if (name == SimpleMessageBox::getLeftBtnName()) ...
///     SimpleMessageBox::cleanMessageBox();
class SimpleMessageBox : public UIEditTouchListener {
  public:
    /// The application makes it at launch; without it no box is shown.
    static SimpleMessageBox* getInstance();
    static void destroy();

    void setConfigName(const std::string& layout) { configName_ = layout; }
    /// What the widgets are called in the layout. The first names given stay.
    void setUEName(const std::string& left, const std::string& right, const std::string& centre,
                   const std::string& content, const std::string& title);
    // For the next boxes.
    static void setOkCancelText(const std::string& ok, const std::string& cancel);

    // The names of the buttons, to be compared with the touched widget's.
    [[nodiscard]] static std::string getLeftBtnName() { return ueName(Left); }
    [[nodiscard]] static std::string getRightBtnName() { return ueName(Right); }
    [[nodiscard]] static std::string getCenterBtnName() { return ueName(Centre); }

    /// A new surface for the caller to add to a node, or null when the layout can't be read or lacks a widget. Flags 3:
    /// two buttons, OK and Cancel; others: OK alone. Without a listener any touch closes the box. An empty text leaves
    /// what the layout has. The last box shown is the one that cleanMessageBox closes.
    static TopUIEditNode* showMessageBox(const std::string& content, const std::string& title, u16 flags,
                                         UIEditTouchListener* listener, KXUIEditDecode* loader = nullptr);
    static TopUIEditNode* showMessageBox(const std::string& content, u16 flags, UIEditTouchListener* listener,
                                         KXUIEditDecode* loader = nullptr) {
        return showMessageBox(content, "", flags, listener, loader);
    }
    static TopUIEditNode* showMessageBox(const std::string& content, const std::string& title,
                                         KXUIEditDecode* loader = nullptr) {
        return showMessageBox(content, title, 1, nullptr, loader);
    }
    static TopUIEditNode* showMessageBox(const std::string& content, KXUIEditDecode* loader = nullptr) {
        return showMessageBox(content, "", 1, nullptr, loader);
    }
    static void cleanMessageBox();
    static void cleanMessageBox(TopUIEditNode* box);

    using UIEditTouchListener::onTouchInUE;
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;

    // Only kept: nothing in the game calls this.
    static void setContentAlign(engine::HAlign alignment);

  private:
    enum Name { Left, Right, Centre, Content, Title };
    [[nodiscard]] static std::string ueName(Name which);
    [[nodiscard]] bool fill(const TopUIEditNode& box, const std::string& content, const std::string& title,
                            u16 flags) const;

    KXUIEditDecode* loader_ = nullptr;
    int surfaceId_ = -1;  // of the last box; -1 when it was closed
    std::string surfaceName_;
    std::string configName_;
    std::string okText_ = "Ok";
    std::string cancelText_ = "Cancel";
    engine::HAlign contentAlign_ = engine::HAlign::Left;
    std::vector<std::string> ueNames_;
};
