#pragma once

#include <type_traits>
#include <utility>

template <class Signature>
class Hook;

/// A call from a lower floor to a higher one. The caller's header declares it, and the feature that serves it fills it
/// from a file of its own:
///
///     inline constinit Hook<void(Npc*)> showNpcMenu;                                  // in the world
///     const HookFilling kNpcMenuHook{showNpcMenu, [](Npc* npc) { open(npc); }};       // in tasks/
///
/// An empty hook does nothing and answers a zero of its result.
template <class Result, class... Args>
class Hook<Result(Args...)> {
  public:
    using Function = Result (*)(Args...);

    Result operator()(Args... args) const { return function_ ? function_(std::forward<Args>(args)...) : Result(); }
    explicit operator bool() const { return function_ != nullptr; }

  private:
    template <class>
    friend class HookFilling;
    Function function_ = nullptr;
};

/// Fills a hook for as long as it lives; then the hook has again what it had.
template <class Signature>
class HookFilling {
  public:
    HookFilling(Hook<Signature>& hook, std::type_identity_t<Signature*> function)
        : hook_(hook), before_(std::exchange(hook.function_, function)) {}
    ~HookFilling() { hook_.function_ = before_; }
    HookFilling(const HookFilling&) = delete;
    HookFilling& operator=(const HookFilling&) = delete;

  private:
    Hook<Signature>& hook_;
    Signature* before_;
};
