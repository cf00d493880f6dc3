#pragma once

#include <concepts>
#include <functional>
#include <string>
#include <utility>

#include "core/Registry.h"

namespace vuro {

namespace byName {

// An argument of a call by name, as the type that the member takes. Numbers, texts, flags and optionals of them are
// read tolerantly; any other type travels as Value::opaque and is default-made when something else came.
template <class T>
T read(const Arguments& arguments, size_t index) {
    const Value value = index < arguments.size() ? arguments[index] : Value();
    if constexpr (std::same_as<T, Value>) {
        return value;
    } else if constexpr (std::same_as<T, bool>) {
        return value.isTruthy();
    } else if constexpr (std::integral<T> || std::is_enum_v<T>) {
        return static_cast<T>(sizeof(T) > sizeof(int) ? value.toInt64() : value.toInt());
    } else if constexpr (std::floating_point<T>) {
        return static_cast<T>(value.toNumber());
    } else if constexpr (std::same_as<T, std::string>) {
        return value.toText();
    } else if constexpr (requires(T maybe) { maybe.has_value(), maybe = std::nullopt; }) {
        return value.isNothing() ? T() : T(read<typename T::value_type>(arguments, index));
    } else {
        const T* carried = value.opaqueAs<T>();
        return carried ? *carried : T{};
    }
}

template <class T>
using Held = std::conditional_t<std::same_as<std::decay_t<T>, std::string_view>, std::string, std::decay_t<T>>;

template <class Result, class... Parameters, class Call, size_t... Index>
Value invoke(const Call& call, [[maybe_unused]] const Arguments& arguments, std::index_sequence<Index...>) {
    if constexpr (std::is_void_v<Result>) {
        call(read<Held<Parameters>>(arguments, Index)...);
        return {};
    } else if constexpr (std::convertible_to<Result, Value>) {
        return call(read<Held<Parameters>>(arguments, Index)...);
    } else {
        return Value::opaque(call(read<Held<Parameters>>(arguments, Index)...));
    }
}

template <class Result, class... Parameters, class Call>
Registry::Member wrap(Call call) {
    return [call](const Arguments& arguments) {
        return invoke<Result, Parameters...>(call, arguments, std::index_sequence_for<Parameters...>());
    };
}

template <class Result, class... Parameters>
Registry::Member member(Result (*function)(Parameters...)) {
    return wrap<Result, Parameters...>(function);
}

template <class Lambda>
requires std::is_class_v<Lambda> Registry::Member member(Lambda lambda) { return member(+lambda); }

void add(Registry::Module& module, const std::string& name, Registry::Member member);

}  // namespace byName

// Adds members to a registered window or module.
template <class Class>
class Members {
public:
    explicit Members(Registry::Module& module) : module_(module) {}

    // A method, called on Class::getInstance(). Arguments that the caller leaves out arrive as 0, "" or nullopt.
    template <class Result, class Owner, class... Parameters>
    Members& method(std::string name, Result (Owner::*function)(Parameters...)) {
        return onInstance<Result, Parameters...>(std::move(name), function);
    }
    template <class Result, class Owner, class... Parameters>
    Members& method(std::string name, Result (Owner::*function)(Parameters...) const) {
        return onInstance<Result, Parameters...>(std::move(name), function);
    }

    // A plain function, or a lambda without captures.
    template <class Function>
    Members& function(std::string name, Function function) {
        byName::add(module_, name, byName::member(function));
        return *this;
    }

    // A method or function that opens the window, or tells it what to open on: the only members that code may call by
    // name. All others are there for the server, links and the tutorial.
    template <class Function>
    Members& opener(std::string name, Function function) {
        module_.openers.insert(name);
        if constexpr (std::is_member_function_pointer_v<Function>) {
            return method(std::move(name), function);
        } else {
            return this->function(std::move(name), function);
        }
    }

private:
    template <class Result, class... Parameters, class Method>
    Members& onInstance(std::string name, Method function) {
        const auto call = [function](Parameters... values) -> Result {
            return (Class::getInstance().*function)(values...);
        };
        byName::add(module_, name, byName::wrap<Result, Parameters...>(call));
        return *this;
    }

    Registry::Module& module_;
};

// What a feature's one registration function is handed. Taking a name twice is an error: where two features
// hear one message, one handles it and signals.
class Features {
public:
    explicit Features(Registry& registry) : registry_(registry) {}

    template <std::derived_from<NamedWindow> Window>
    Members<Window> window(std::string name) {
        return Members<Window>(addWindow(
            std::move(name), []() -> NamedWindow& { return Window::getInstance(); }, &Window::hasInstance));
    }
    Registry::Module& addWindow(std::string name, std::function<NamedWindow&()> window,
                                std::function<bool()> hasInstance);

    // A model or service. Several features may add members to the same one.
    template <class Class = void>
    Members<Class> module(std::string name) {
        return Members<Class>(moduleNamed(std::move(name)));
    }

    template <class Function>
    void function(std::string name, Function function) {
        byName::add(moduleNamed(""), name, byName::member(function));
    }

    void alias(std::string name, std::string realName);

    // By the handler name of the protocol table, or "On_" and the message's name where the table gives none.
    void frame(std::string handlerName, Registry::FrameHandler handler);
    void script(std::string name, Registry::ScriptHandler handler);
    void script(std::string name, std::string window, std::string method);

    // Runs at every relogin.
    void reset(ResetStage stage, std::function<void()> reset);

    // Runs once, when all features have registered. One that fails is reported, and the next one runs.
    void start(std::function<void()> start);
    void runStarts();

private:
    Registry::Module& moduleNamed(std::string name);

    Registry& registry_;
    std::vector<std::function<void()>> starts_;
};

}  // namespace vuro
