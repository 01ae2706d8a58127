#pragma once

#include <utility>

/// What ends a value that isn't the store's own. Each kind ends those after it as well; only the first ends alone.
enum class Lifetime {
    Player,  // until another role plays: a broken link, or a way through the login, is no new player
    Role,    // until the login scene forgets the role
    Login,   // until the server lets a role in, after a broken link too
    Map,     // until the next map begins
};

/// Of whatever a static value is made, it begins anew when its lifetime ends.
class LastingBase {
  public:
    /// Sets every value of this lifetime, and of those that it ends as well, to what it was at the start.
    static void end(Lifetime lifetime) {
        const Lifetime last = lifetime == Lifetime::Player ? lifetime : Lifetime::Map;
        for (LastingBase* each = first_; each; each = each->next_)
            if (each->lifetime_ >= lifetime && each->lifetime_ <= last) each->beginAnew();
    }
    LastingBase(const LastingBase&) = delete;
    LastingBase& operator=(const LastingBase&) = delete;

  protected:
    explicit LastingBase(Lifetime lifetime) : lifetime_(lifetime), next_(std::exchange(first_, this)) {}
    ~LastingBase() = default;  // static objects only: nobody asks for them after the end

  private:
    virtual void beginAnew() = 0;

    inline static constinit LastingBase* first_ = nullptr;
    Lifetime lifetime_;
    LastingBase* next_;
};

/// A static value that says how long it counts, and is used as a plain one:
///
///     inline static PerMap<bool> isExist = false;  // the jump's overlay is open
///
/// State of the player goes into the groups of UserData; this is for what a feature keeps to itself.
template <Lifetime kLifetime, class Value>
class Lasting final : LastingBase {
  public:
    Lasting(Value start = {}) : LastingBase(kLifetime), start_(start), value_(std::move(start)) {}
    Lasting& operator=(Value value) {
        value_ = std::move(value);
        return *this;
    }
    Lasting& operator=(const Lasting& other) { return *this = other.value_; }
    operator Value&() { return value_; }
    operator const Value&() const { return value_; }
    /// The value, which begins anew.
    Value take() { return std::exchange(value_, start_); }

  private:
    void beginAnew() override { value_ = start_; }

    const Value start_;
    Value value_;
};

/// For what isn't one value: a function that forgets it.
class ForgottenWith final : LastingBase {
  public:
    ForgottenWith(Lifetime lifetime, void (*forget)()) : LastingBase(lifetime), forget_(forget) {}

  private:
    void beginAnew() override { forget_(); }

    void (*forget_)();
};

template <class Value>
using PerMap = Lasting<Lifetime::Map, Value>;
template <class Value>
using PerLogin = Lasting<Lifetime::Login, Value>;
template <class Value>
using PerRole = Lasting<Lifetime::Role, Value>;
template <class Value>
using PerPlayer = Lasting<Lifetime::Player, Value>;
