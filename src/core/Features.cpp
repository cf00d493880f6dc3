#include "core/Features.h"

#include "base/Guard.h"

namespace vuro {

namespace {

void reportTaken(const std::string& name) { reportError("registering " + name, "the name is taken"); }

template <class Callables>
Value namesOf(const Callables& callables) {
    Value names = Value::table();
    for (const auto& [name, callable] : callables) names.set(name, Value::opaque(callable));
    return names;
}

}  // namespace

Registry::Module& Features::moduleNamed(std::string name) {
    Registry::Module& module = registry_.modules_[name];
    module.name = std::move(name);
    return module;
}

Registry::Module& Features::addWindow(std::string name, std::function<NamedWindow&()> window,
                                      std::function<bool()> hasInstance) {
    Registry::Module& module = moduleNamed(std::move(name));
    if (module.window) reportTaken(module.name);
    module.window = window;
    module.hasInstance = std::move(hasInstance);
    module.members["IsShow"] = [window](const Arguments&) { return Value(window().IsShow()); };
    module.members["Show"] = byName::wrap<void>([window] { window().showByName(); });
    module.members["Close"] = byName::wrap<void>([window] { window().closeByName(); });
    return module;
}

void Features::addFunction(std::string name, Registry::Member function) {
    if (!moduleNamed("").members.try_emplace(name, std::move(function)).second) reportTaken(name);
}

void Features::alias(std::string name, std::string realName) {
    registry_.aliases_[std::move(name)] = std::move(realName);
}

void Features::frame(std::string handlerName, Registry::FrameHandler handler) {
    if (!registry_.frames_.try_emplace(handlerName, std::move(handler)).second) reportTaken(handlerName);
}

void Features::script(std::string name, Registry::ScriptHandler handler) {
    registry_.scripts_[std::move(name)].handlers.push_back(std::move(handler));
}

void Features::script(std::string name, std::string window, std::string method) {
    registry_.scripts_[std::move(name)].routes.push_back({std::move(window), std::move(method)});
}

void Features::reset(ResetStage stage, std::function<void()> reset) {
    registry_.resets_.emplace(stage, std::move(reset));
}

void Features::start(std::function<void()> start) { starts_.push_back(std::move(start)); }

void Features::runStarts() {
    for (const auto& start : std::exchange(starts_, {})) guarded("a feature's start", start);
}

Value Features::describe() const {
    Value all, scripts = namesOf(registry_.scripts_);
    for (const auto& [name, module] : registry_.modules_)
        all.set(name.empty() ? "functions" : name, namesOf(module.members));
    for (const auto& [name, script] : registry_.scripts_) {
        for (const Registry::ScriptRoute& route : script.routes) scripts.set(name, route.window + "." + route.method);
    }
    return all.set("frames", namesOf(registry_.frames_)).set("scripts", scripts);
}

}  // namespace vuro
