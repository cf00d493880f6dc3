/*
 * Finds what features have registered by name and runs it. A call turns an alias into the module's
 * own name, looks the member up there and invokes it; frame handlers and scripts are looked up
 * directly, without aliases. The maps are filled through the friend class Features, and here only
 * the record of failed calls changes. Found entries come back as pointers into the maps, valid
 * while the entry stays registered.
 */
#include "core/Registry.h"

#include "base/Guard.h"
#include "base/Log.h"

namespace vuro {

namespace {

template <class T>
const T* find(const Registry::ByName<T>& map, std::string_view name) {
    const auto found = map.find(name);
    return found == map.end() ? nullptr : &found->second;
}

template <class Callables>
Value namesOf(const Callables& callables) {
    Value names = Value::table();
    for (const auto& [name, callable] : callables) names.set(name, Value::opaque(callable));
    return names;
}

}  // namespace

Registry& Registry::instance() {
    static Registry* const registry = new Registry;
    return *registry;
}

// One step only: an alias that leads to another alias is not followed. The view points into
// aliases_ or at the caller's own text, so it must not outlive them.
std::string_view Registry::resolveAlias(std::string_view name) const {
    const std::string* real = find(aliases_, name);
    return real ? *real : name;
}

const Registry::Module* Registry::findModule(std::string_view nameOrAlias) const {
    return find(modules_, resolveAlias(nameOrAlias));
}

std::vector<std::string> Registry::windowNames() const {
    std::vector<std::string> names;
    for (const auto& [name, module] : modules_) {
        if (module.window) names.push_back(name);
    }
    return names;
}

bool Registry::has(std::string_view module, std::string_view member) const {
    const Module* found = findModule(module);
    return found && found->members.contains(member);
}

Value Registry::call(std::string_view module, std::string_view member, const Arguments& arguments) {
    const Module* found = findModule(module);
    if (const Member* function = found ? find(found->members, member) : nullptr) return (*function)(arguments);
    // Reached when the exact member is absent, so a "*" member keeps other unknown names of its
    // module out of the log.
    if (has(module, "*")) return {};      // a placeholder
    constexpr size_t kMostLogged = 1000;  // the names may come from outside
    // The size is tested first: once 1000 failures are kept, new ones are neither stored nor
    // logged.
    if (loggedAsMissing_.size() < kMostLogged &&
        loggedAsMissing_.emplace(valueToString(module, ",", member), true).second) {
        cclogex(found ? "**" : "***", " UIManager:callUIFunction(", module, ",", member, ") error, ",
                found ? "function not found." : "config not found.");
    }
    return {};
}

const Registry::FrameHandler* Registry::findFrameHandler(std::string_view handlerName) const {
    return find(frames_, handlerName);
}

const Registry::Script* Registry::findScript(std::string_view name) const { return find(scripts_, name); }

void Registry::runResets() {
    for (const auto& [stage, reset] : resets_) guarded("a relogin reset", reset);
}

Value Registry::describe() const {
    Value all, scripts = namesOf(scripts_);
    for (const auto& [name, module] : modules_) all.set(name.empty() ? "functions" : name, namesOf(module.members));
    for (const auto& [name, script] : scripts_) {
        if (script.route) scripts.set(name, script.route->window + "." + script.route->method);
    }
    return all.set("frames", namesOf(frames_)).set("scripts", scripts);
}

}  // namespace vuro
