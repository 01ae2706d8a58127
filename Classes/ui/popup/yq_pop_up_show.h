#pragma once

#include <string>

#include "Classes/settings/colours.h"
#include "Classes/store/lasting.h"
#include "Classes/ui/kit/text.h"
#include "Classes/ui/popup/dialog_event.h"
#include "VarskMobileCom/Ui/base_ui/component.h"

class YQPopComponent;
struct _PopInfo;

/// The pop-up dialogs of the game; whoever asks the player takes a `Question` for it. Of all that are open only the one
/// of the highest priority shows; it can lie over a black screen. The node makes room for itself when the last one has
/// closed.
///
/// A listener that dies calls closeByActionListener(this): then no dialog knows it any more.
class YQPopUpShow : public UIComponent {
  public:
    /// Null while no dialog is open, but for the frame in which one was refused.
    [[nodiscard]] static YQPopUpShow* getInstance() { return instance_; }
    static void initPopUpNode();  // makes the instance when there is none; the caller adds it to the scene
    static YQPopUpShow* node();   // in the pool
    /// Closes all dialogs at once. A new instance can be made right away.
    static void release();
    /// Closes the dialogs that last no longer than this, as a map does for those of the map.
    static void endThoseOf(Lifetime lifetime);
    /// Its scene ends. Who asks beyond the map waits out of sight for the next game scene, and the time runs on.
    static void leaveScene();
    YQPopUpShow();
    ~YQPopUpShow() override;

    /// Off: dialogs wait out of sight, those too that open from now on.
    static void setCreateFutureVisiable(bool on);

    /// Null when nothing was opened: for an empty text, and when the same is asked already, see DialogEvent. What the
    /// dialog asks about hangs on it, as an Attached; the listener hears of the answer with the dialog as the source.
    /// The listener knows the buttons by their names, and an empty name hides its button. It may be null. The colour is
    /// 0xRRGGBB, of the text and of the second line, `extraText`.
    YQPopComponent* createPopUpUI(const std::string& okName, const std::string& cancelName, const Text& content,
                                  ActionListener* listener, char priority, DialogEvent event, void* dataA, void* dataB,
                                  bool blackScreen, int colour, const Text& extraText, bool finger);
    /// With a check box. The record belongs to the caller and outlives the dialog, or the listener takes itself out.
    YQPopComponent* createPopUpConsumeUI(const std::string& okName, const std::string& cancelName, _PopInfo* info,
                                         ActionListener* listener, char priority, DialogEvent event, void* dataA,
                                         void* dataB, bool blackScreen, int colour);

    // These close all that fit, which then go with the next frame.
    void closeEvent(DialogEvent event);
    void closeEvent(DialogEvent event, const void* dataA);  // the same may be asked anew at once
    void closeByActionListener(ActionListener* listener);   // it hears imClosed() within the call, and nothing later
    [[nodiscard]] YQPopComponent* getPopUIByEvent(DialogEvent event) const;  // the first, or null

    /// Shows the dialog that comes first and hides the others.
    void showUI();
    void createBlackScreen(bool show);
    // Which dialogs go together, by their event.
    /// Whether one more may open.
    [[nodiscard]] bool checkUI(DialogEvent event, void* dataA) const;
    [[nodiscard]] static bool checkUserData(DialogEvent event, const void* heldA, const void* newA);
    /// Closes those that close with this one.
    void checkClose(YQPopComponent* closed);
    [[nodiscard]] static bool checkUIClose(const YQPopComponent* closed, const YQPopComponent* other);

    void update(float dt) override;
    void onEnter() override;

    // Only kept: nothing in the game calls these.
    void closePriority(char priority);  // the one that shows, or none: the player hasn't seen the others
    void closePListener(void* owner);   // as closeByActionListener
    /// On: the newest dialog shows, whatever the priorities.
    static void setOrderByCreateTime(bool on) { orderByCreateTime_ = on; }

  private:
    YQPopComponent* open(YQPopComponent* dialog, char priority, DialogEvent event, void* dataA, void* dataB,
                         bool blackScreen);
    [[nodiscard]] bool isEmpty() const;
    void removeClosed();
    template <class Use>
    void eachDialog(Use use) const;  // in the order of their opening
    template <class Fits>
    [[nodiscard]] YQPopComponent* findFirst(Fits fits) const;

    inline static YQPopUpShow* instance_ = nullptr;
    inline static PerMap<bool> createFutureVisible_ = true;
    inline static PerMap<bool> orderByCreateTime_ = false;
};

/// Lets one reference go. The static release() would close the dialogs instead.
template <>
inline engine::Ref<YQPopUpShow>::~Ref() {
    if (object_) object_->Object::release();
}
