#pragma once

#include <initializer_list>
#include <memory>
#include <type_traits>
#include <vector>

#include "VarskMobileCom/Ui/ui_edit/widget_ext.h"
#include "kxtek/layout/switch_button.h"

namespace engine {
class Array;
}  // namespace engine
class KXUIEditDecode;
class TopUIEditNode;

/// A toggle that reports its touches. Several can form a radio group: checking one unchecks the others, and touches on
/// the checked one do nothing.
class KXUISwitchButtonExt : public Fading<KXUISwitchButton> {
  public:
    ~KXUISwitchButtonExt() override;

    [[nodiscard]] bool getSelected() const { return getIsChecked(); }
    /// On: a checked button ignores touches.
    void setSelectedTouchInvalid(bool on) { selectedTouchInvalid_ = on; }

    // Form a radio group; a former group of a member is left. Of several checked ones the last stays so. Null buttons
    // and objects that are no toggles are passed over.
    static void mutexCheckedState(std::initializer_list<KXUISwitchButtonExt*> buttons);
    static void formGroup(const std::vector<KXUISwitchButtonExt*>& buttons);
    static void mutexCheckedState(const engine::Array* buttons);
    static void mutexCheckedState(const std::vector<engine::Array*>& buttons);
    template <class T>
    static void mutexCheckedState(const engine::Array* buttons, T* target,
                                  void (std::type_identity_t<T>::*callback)(engine::Node*)) {
        const std::vector<KXUISwitchButtonExt*> members = togglesOf(buttons);
        for (KXUISwitchButtonExt* const member : members) member->setTouchSelectMutexCallBack(target, callback);
        formGroup(members);
    }
    /// Called with the button when a touch has checked it as a member of a group. The target isn't held and outlives
    /// the button.
    template <class T>
    void setTouchSelectMutexCallBack(T* target, void (std::type_identity_t<T>::*callback)(engine::Node*)) {
        mutexTarget_ = target;
        mutexCallback_ = static_cast<MutexCallback>(callback);
    }

    void setChecked(bool checked) override;
    void onTouchBegan(const UETouchEvent* event) override;
    void onTouchMoved(const UETouchEvent* event) override;
    void onTouchEnded(const UETouchEvent* event) override;

    // Only kept: nothing in the game calls these.
    void setSelected(bool selected) { setChecked(selected); }
    /// For a button that was made in code: its touches go to those who listen to the surface. Without a loader it is
    /// the one and only.
    void setMySurface(const TopUIEditNode* surface, KXUIEditDecode* loader = nullptr);

  private:
    using MutexCallback = void (engine::Object::*)(engine::Node*);
    using Group = std::vector<KXUISwitchButtonExt*>;  // all members; each takes itself out

    static std::vector<KXUISwitchButtonExt*> togglesOf(const engine::Array* buttons);
    void joinGroup(const std::shared_ptr<Group>& group);

    std::shared_ptr<Group> group_;
    engine::Object* mutexTarget_ = nullptr;
    MutexCallback mutexCallback_ = nullptr;
    bool selectedTouchInvalid_ = false;
};
