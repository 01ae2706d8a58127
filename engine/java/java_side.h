#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <initializer_list>
#include <optional>
#include <string>
#include <type_traits>
#include <variant>
#include <vector>

/// The app's Java side as the desktop has it: a table from (class, method, signature) to a function that stands in.
/// Both directions go through it, for a native method of a Java class is a method of that class.
///
///     std::string name = java::call<std::string>(kHelper, "getProductName", "()Ljava/lang/String;").value_or("");
///
///     const java::Methods kSharing{
///         {"com/pelk4/vRm/pelkRm", "setZoneId", "(I)V", [](int zone) { logInfo("zone %d", zone); }},
///     };
///
/// Any thread may call; a method runs on its caller's thread. An answer that a call causes is posted with
/// postToGLThread, so that it arrives in a later frame and never inside the call.
namespace engine::java {

/// Nothing stands for a null text and for the result of a void method. Java objects travel as 64-bit numbers, 0 for
/// null; an object's own methods take it as their first argument.
using Value = std::variant<std::monostate, bool, std::int32_t, std::int64_t, std::string>;
using Function = std::function<Value(const std::vector<Value>&)>;

/// Empty when the method is missing, with an error line in the log.
std::optional<Value> invoke(const char* className, const char* method, const char* signature,
                            const std::vector<Value>& arguments);
[[nodiscard]] bool isDefined(const char* className, const char* method, const char* signature);

template <class T>
Value toValue(const T& value) {
    if constexpr (std::is_same_v<T, bool>)
        return value;
    else if constexpr (std::is_enum_v<T> || (std::is_integral_v<T> && sizeof(T) < 8))
        return static_cast<std::int32_t>(value);
    else if constexpr (std::is_integral_v<T>)
        return static_cast<std::int64_t>(value);
    else
        return std::string(value);
}
inline Value toValue(const char* text) { return text ? Value(std::string(text)) : Value(); }

/// A value of another kind reads as 0, false or the empty text.
template <class T>
T fromValue(const Value& value) {
    if constexpr (std::is_arithmetic_v<T>) {
        if (const auto* flag = std::get_if<bool>(&value)) return static_cast<T>(*flag);
        if (const auto* number = std::get_if<std::int32_t>(&value)) return static_cast<T>(*number);
        if (const auto* number = std::get_if<std::int64_t>(&value)) return static_cast<T>(*number);
        return T();
    } else {
        const auto* text = std::get_if<std::string>(&value);
        return text ? T(*text) : T();
    }
}

/// Calls a method that returns something. Empty when the method is missing.
template <class Result, class... Arguments>
std::optional<Result> call(const char* className, const char* method, const char* signature,
                           const Arguments&... arguments) {
    const std::optional<Value> result = invoke(className, method, signature, {toValue(arguments)...});
    return result ? std::optional<Result>(fromValue<Result>(*result)) : std::nullopt;
}
/// Calls a void method. False when it is missing.
template <class... Arguments>
bool callVoid(const char* className, const char* method, const char* signature, const Arguments&... arguments) {
    return invoke(className, method, signature, {toValue(arguments)...}).has_value();
}

struct Method {
    /// The function takes numbers, flags and texts in the order of the signature.
    template <class F>
    Method(const char* itsClass, const char* itsName, const char* itsSignature, F stand)
        : className(itsClass), name(itsName), signature(itsSignature), function(wrap(std::function(stand))) {}
    /// Hides the method: it is missing.
    Method(const char* itsClass, const char* itsName, const char* itsSignature, std::nullptr_t)
        : className(itsClass), name(itsName), signature(itsSignature) {}

    std::string className;
    std::string name;
    std::string signature;
    Function function;

  private:
    template <class Result, class... Parameters>
    static Function wrap(std::function<Result(Parameters...)> stand) {
        return [stand](const std::vector<Value>& arguments) {
            return unpack(stand, arguments, std::index_sequence_for<Parameters...>());
        };
    }
    template <class Result, class... Parameters, std::size_t... I>
    static Value unpack(const std::function<Result(Parameters...)>& stand,
                        [[maybe_unused]] const std::vector<Value>& arguments, std::index_sequence<I...>) {
        if (arguments.size() != sizeof...(I)) return {};
        if constexpr (std::is_void_v<Result>) {
            stand(fromValue<std::decay_t<Parameters>>(arguments[I])...);
            return {};
        } else {
            return toValue(stand(fromValue<std::decay_t<Parameters>>(arguments[I])...));
        }
    }
};

/// Methods that exist as long as this object lives. A later definition hides an earlier one of the same method, so a
/// test puts its own in front.
class Methods {
  public:
    Methods(std::initializer_list<Method> methods);
    ~Methods();
    Methods(const Methods&) = delete;
    Methods& operator=(const Methods&) = delete;
};

}  // namespace engine::java
